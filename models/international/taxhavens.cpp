#include "models/frame/places.h"
#include "models/international/international.h"
#include "services/clsServApp.h"

namespace models {

using services::clsRegistro;

namespace {

constexpr char HAVENS[] = "LISTAPARAISOS";

Items::Check haven(int code)
{
    return [code](const PageContext &c, const QString &item) -> Finding {
        QString strCodigo;
        entityDeclaracion &declaracion = c.declaracion();
        return declaracion.listas().booValidarParaisosFiscales(
                   c.registro().strValor(item), strCodigo, declaracion.objSApp().strIdioma())
                   ? 0
                   : code;
    };
}

Finding checkPerson(const PageContext &c, const QString &item)
{
    const QString persona = c.registro().strValor(item);
    return persona == u"F" || persona == u"J" ? 0 : 2;
}

Finding checkKind(const PageContext &c, const QString &item)
{
    entityDeclaracion &declaracion = c.declaracion();
    return declaracion.listas().booValidarTipoParaisos(c.registro().strValor(item),
                                                       declaracion.objSApp().strIdioma())
               ? 0
               : 3;
}

// Who holds part of an entity says how much.
Finding checkShare(const PageContext &c, const QString &item)
{
    const clsRegistro &valor = c.registro();
    const QString tipo = valor.strValor("TIPO");
    if ((tipo != u"A" && tipo != u"B") || !valor.booVacio(item))
        return 0;
    return {1, c.descripcion(item)};
}

} // namespace

void CountedRows::calcular(PageContext &c) const
{
    c.registro().lngValor(strCuenta_, c.lista(strLista_).intCount());
}

void CountedRows::referencias(References &names) const
{
    names.item(strCuenta_);
    names.lists.insert(strLista_);
}

void CountryRow::calcular(PageContext &c) const
{
    codigoLugar(c.declaracion(), c.registro(), "PAIS", "COD_PAIS", strLista_);
    PageModel::calcular(c);
}

void CountryRow::referencias(References &names) const
{
    names.add(Terms("PAIS COD_PAIS"));
}

clsOP_PARA_FISC_DET::clsOP_PARA_FISC_DET()
    : CountryRow(HAVENS, {.items = {{.checks = {{"F_J", checkPerson}, {"PAIS", haven(3)}}}}})
{
}

clsTEN_VAL_PARA_FISC_DET::clsTEN_VAL_PARA_FISC_DET()
    : CountryRow(HAVENS, {.items = {{.checks = {{"TIPO", checkKind},
                                                {"PAIS", haven(2)},
                                                {"PORC_PARTICIPACION", checkShare}}}}})
{
}

void clsTEN_VAL_PARA_FISC_DET::calcular(PageContext &c) const
{
    CountryRow::calcular(c);
    if (c.registro().strValor("TIPO") == u"C")
        c.registro().strXValor("PORC_PARTICIPACION", {});
}

} // namespace models
