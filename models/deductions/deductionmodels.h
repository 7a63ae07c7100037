#pragma once

#include "models/frame/model.h"

#include <functional>

// The pages of deductions that compute or check more than a table can say.
namespace models {

// The investment in new assets from which the deduction needs no further condition: 60,101.2104.
inline constexpr core::Currency ENOUGH_INVESTMENT = core::Currency::scaled(601'012'104);

// The investment of the year in new tangible fixed assets, by accounts of the chart of accounts.
class clsACT_FIJ_MAT_NUE_G : public PageModel {
public:
    clsACT_FIJ_MAT_NUE_G();

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// This year's deductions by concept, with a limit on the quota and without one.
class clsDED_CON_LIM_DT : public PageModel {
public:
    clsDED_CON_LIM_DT();

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};
class clsDED_SIN_LIM_DT : public PageModel {
public:
    clsDED_SIN_LIM_DT();

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// Everything that is deducted with a limit, and without one. Both work with the liquidation of the
// company's kind, which holds the caps by then.
class clsDED_CON_LIM_G : public PageModel {
public:
    clsDED_CON_LIM_G();

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};
class clsDED_SIN_LIM_G : public PageModel {
public:
    clsDED_SIN_LIM_G();

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// The lines of one kind of deduction, and how they are applied. What the user says of the kind is
// written into its record at once.
class clsDeducciones : public PageModel {
public:
    clsDeducciones();

protected:
    void calcular(PageContext &c) const override;
    void referencias(References &names) const override;
};

// One of these lines.
class clsDeduccionesMNT : public PageModel {
public:
    clsDeduccionesMNT();

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// A page of ten numbered rows, filled from the first one on without a gap. It shows one fault.
class TenRows : public PageModel {
public:
    struct RowFault {
        int code = 0;
        QString item; // without the number of the row
    };
    using Check = std::function<RowFault(const services::clsRegistro &page, const QString &row)>;

    // The items of a row without its number, the year first, and the check of a row that is not
    // empty.
    TenRows(const QStringList &items, const Check &check, const std::vector<int> &codes);

protected:
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;

private:
    QStringList items_;
    Check check_;
    std::vector<int> codes_;
};
TenRows reinvestedProfits();
TenRows deductedExpenses();

// A list of deductions that come from elsewhere, with the sum of this year's.
class OtherDeductions : public PageModel {
public:
    using PageModel::PageModel;

protected:
    void calcular(PageContext &c) const override;
    void referencias(References &names) const override;
};

extern const Pages LISTED_DEDUCTIONS; // of the class OtherDeductions
extern const Pages OTHER_DEDUCTIONS;

} // namespace models
