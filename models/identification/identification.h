#pragma once

#include "models/frame/model.h"

// Who files the return, for which period and under which regime.
namespace models {

// The period, the person to contact, the activities, the representatives and the bank account.
class clsDAT_IDEN_DEC_G : public PageModel {
public:
    clsDAT_IDEN_DEC_G();

protected:
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// The company.
class clsDAT_IDEN_EMP_G : public PageModel {
public:
    clsDAT_IDEN_EMP_G();

protected:
    void calcular(PageContext &c) const override;
    void referencias(References &names) const override;
};

// What each tax regime needs. Which ones exclude each other is told in marks.h.
class clsREG_FIS : public PageModel {
public:
    clsREG_FIS() : PageModel({.records = {"REG_FIS", "TIP_ENT_TRAN"}}) {}

protected:
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// The records that hold data of a regime that is over, where no page shows it. Accepting the page
// of the regimes empties them; until then they are printed.
std::vector<QString> leftRecords(const PageContext &regimes);

extern const Pages IDENTIFICATION;

} // namespace models
