#pragma once

#include "models/frame/model.h"

// The pages of the tax that compute or check more than a table can say.
namespace models {

// From the accounting result to the tax base before compensation.
class clsCOR_G : public PageModel {
public:
    clsCOR_G();

protected:
    void calcular(PageContext &c) const override;
};

// Negative bases of other years change their place with the kind of company: those of one record go
// to another one, all or those of some concepts, and are applied there as they were. A record is
// named by its group, "GR1" to "GR4", or by nothing.
void moveBases(const PageContext &c, const QString &from, const QString &to,
               const QStringList &conceptos = {});

// The quota of a company that is not patrimonial. It takes back the negative bases that the page of
// patrimonial companies keeps in groups, and empties that page.
class clsLIQ_CUO_EFE_G : public PageModel {
public:
    clsLIQ_CUO_EFE_G() : PageModel({.signs = {{}}}) {}

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// The quota of a patrimonial company; it does the same the other way round.
class clsLIQ_CUO_EFE_PATR : public PageModel {
public:
    clsLIQ_CUO_EFE_PATR() : PageModel({.signs = {{}}}) {}

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// From the effective quota to the amount to pay or to be refunded.
class clsLIQ_RDO_G : public PageModel {
public:
    clsLIQ_RDO_G();

protected:
    void calcular(PageContext &c) const override;
    void referencias(References &names) const override;
};

// How the tax is shared out among administrations.
class ClsTRIB_CONJ_G : public PageModel {
public:
    ClsTRIB_CONJ_G();

protected:
    void calcular(PageContext &c) const override;
};

// What a transparent entity passes on to its partners.
class clsPORCENTAJE_TRIBUTACION : public PageModel {
public:
    clsPORCENTAJE_TRIBUTACION();

protected:
    void calcular(PageContext &c) const override;
};

// The ships under the tonnage regime.
class clsBuques : public PageModel {
protected:
    void calcular(PageContext &c) const override;
};

// One of them.
class clsBuque : public PageModel {
public:
    clsBuque() : PageModel({.records = {"BUQUES_LST"}}) {}

protected:
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// The tax base that follows from the ships.
class ClsBAS_IMP_DER_NAV_G : public PageModel {
protected:
    void calcular(PageContext &c) const override;
};

// The gains and losses of a patrimonial company, one page for each of two periods.
class ClsGAN_PER_PATR : public PageModel {
public:
    // With the item and the record of the losses of other years that are compensated.
    ClsGAN_PER_PATR(const QString &strPagina, const QString &compensacion,
                    const QString &deduccion);

protected:
    void calcular(PageContext &c) const override;

private:
    QString deduccion_;
    Sums compensada_;
};

// The patronage of a patrimonial company.
class ClsACT_MEC_PATR : public PageModel {
public:
    ClsACT_MEC_PATR();

protected:
    void calcular(PageContext &c) const override;
};

extern const Pages CORRECTIONS;
extern const Pages DISPOSALS;

} // namespace models
