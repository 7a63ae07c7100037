#pragma once

#include "models/frame/model.h"

// Dealings with tax havens, and the foreign companies whose income counts here.
namespace models {

// The page of a list that says how many rows it has.
class CountedRows : public PageModel {
public:
    CountedRows(const QString &strCuenta, const QString &strLista)
        : strCuenta_(strCuenta), strLista_(strLista)
    {
    }

protected:
    void calcular(PageContext &c) const override;
    void referencias(References &names) const override;

private:
    QString strCuenta_;
    QString strLista_;
};

// A row with a country, whose code follows its name.
class CountryRow : public PageModel {
public:
    CountryRow(const QString &strLista, const Page &page) : PageModel(page), strLista_(strLista) {}

protected:
    void calcular(PageContext &c) const override;
    void referencias(References &names) const override;

private:
    QString strLista_;
};

// A dealing with somebody in a tax haven.
class clsOP_PARA_FISC_DET : public CountryRow {
public:
    clsOP_PARA_FISC_DET();
};

// A security that has to do with one. Bonds have no share in anybody.
class clsTEN_VAL_PARA_FISC_DET : public CountryRow {
public:
    clsTEN_VAL_PARA_FISC_DET();

protected:
    void calcular(PageContext &c) const override;
};

// The foreign companies, with what the positive and the negative incomes come to.
class clsTRANS_FIS_INT : public PageModel {
protected:
    void calcular(PageContext &c) const override;
    void referencias(References &names) const override;
};

// One of them. It needs an administrator.
class clsREL_EMP : public CountryRow {
public:
    clsREL_EMP();

protected:
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// The administrators of all foreign companies stand in one list, each with the key of its company.
bool hasAdministrator(const services::clsRegistro &company,
                      const services::clsListaRegistros &administrators);

// Removes those whose company is not there any more.
void removeLeftAdministrators(const services::clsListaRegistros &companies,
                              services::clsListaRegistros &administrators);

extern const Pages FOREIGN_ADMINISTRATORS;

} // namespace models
