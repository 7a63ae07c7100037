#include "models/return/clsListasCodigos.h"

#include "models/return/tables.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "services/clsConexionBD.h"
#include "services/clsServApp.h"

namespace models {

namespace {

// Positions of the texts in a list, behind the code.
int columna(const QString &strIdioma)
{
    return strIdioma == u"CAS" ? 2 : 3;
}

bool nombrada(const QString &strLista, const QString &titulo)
{
    if (!core::blank(strLista))
        return true;
    core::notices().inform(titulo, "Falta introducir Nombre del Cursor Lista");
    return false;
}

} // namespace

const clsListasCodigos::Lista &clsListasCodigos::lista(const QString &nombre)
{
    if (const auto known = listas_.find(nombre); known != listas_.end())
        return known->second;
    const auto acceso = accessTo(*objSApp_, nombre);
    const auto campo = [&](int posicion) {
        return acceso.objDefinicion()->objDefItem(posicion)->strNombre;
    };

    const auto filas = installedRows(*objSApp_, acceso);
    Lista leida;
    for (const auto &fila : *filas) {
        const auto valor = [&](int posicion) {
            return core::trimmed(fila->strValor(campo(posicion)));
        };
        for (int idioma : {0, 1}) {
            leida.texto[idioma].emplace(valor(1), valor(2 + idioma));
            leida.codigo[idioma].emplace(valor(2 + idioma), valor(1));
        }
    }
    return listas_.emplace(nombre, std::move(leida)).first->second;
}

bool clsListasCodigos::booObtenerValorLista(QString &strCodigo, QString &strDescripcion,
                                            const QString &strIdioma, const QString &strLista)
{
    const QString titulo = "Obtener Valor Lista";
    strCodigo = core::trimmed(strCodigo);
    strDescripcion = core::trimmed(strDescripcion);
    if ((strCodigo.isEmpty() && strDescripcion.isEmpty()) || !nombrada(strLista, titulo))
        return false;
    core::Steps steps(titulo);
    return steps.met([&] {
        if (!strCodigo.isEmpty() && !strDescripcion.isEmpty())
            throw core::Error(core::Error::InvalidCall);
        const bool porTexto = strCodigo.isEmpty();
        const Lista &valores = lista(strLista);
        const int idioma = columna(strIdioma) - 2;
        const Index &indice = porTexto ? valores.codigo[idioma] : valores.texto[idioma];
        const auto found = indice.find(porTexto ? strDescripcion : strCodigo);
        if (found == indice.end() || found->second.isEmpty())
            return false;
        (porTexto ? strCodigo : strDescripcion) = found->second;
        return true;
    });
}

bool clsListasCodigos::booBuscarDescripcion(QString &strDescripcion, const QString &strIdioma,
                                            const QString &strLista)
{
    const QString titulo = "Buscar Descripción";
    strDescripcion = core::trimmed(strDescripcion);
    if (strDescripcion.isEmpty() || !nombrada(strLista, titulo))
        return false;
    core::Steps steps(titulo);
    return steps.met([&] {
        auto acceso = accessTo(*objSApp_, strLista);
        const QString campo = acceso.objDefinicion()->objDefItem(columna(strIdioma))->strNombre;
        acceso.intClaveActiva(columna(strIdioma));
        acceso.strValorClave(campo, strDescripcion);
        acceso.SQLOperador(campo, services::SQLWhereMayorOIgual);
        acceso.booOrderBy(campo, true);
        const auto fila = newList(*objSApp_, strLista)->objAddRegistro();
        if (objSApp_->objAppBD().intLoadRegistro(*fila, acceso).value_or(0) == 0)
            return false;
        const QString primera = core::trimmed(fila->strValor(campo));
        if (!primera.startsWith(strDescripcion))
            return false;
        strDescripcion = primera;
        return true;
    });
}

bool clsListasCodigos::booCodigo(QString strCodigo, const QString &strIdioma,
                                 const QString &strLista)
{
    QString texto;
    return booObtenerValorLista(strCodigo, texto, strIdioma, strLista);
}

bool clsListasCodigos::booValidarSiglas(const QString &strCodigo, const QString &strIdioma)
{
    return booCodigo(strCodigo, strIdioma, "LISTASIGLAS");
}

bool clsListasCodigos::booValidarClavesEstablecimiento(const QString &strCodigo,
                                                       const QString &strIdioma)
{
    return booCodigo(strCodigo, strIdioma, "LISTACLAVESESTABLECIMIENTO");
}

bool clsListasCodigos::booValidarTipoParaisos(const QString &strCodigo, const QString &strIdioma)
{
    return booCodigo(strCodigo, strIdioma, "LISTATIPOPF");
}

bool clsListasCodigos::booValidarEpigrafes(const QString &strCodigo, const QString &strIdioma)
{
    return booCodigo(strCodigo, strIdioma, "LISTAEPIGRAFES");
}

bool clsListasCodigos::booValidarMunicipios(const QString &strNombre, const QString &strIdioma)
{
    QString codigo;
    QString nombre = strNombre;
    return booObtenerValorLista(codigo, nombre, strIdioma, "LISTAMUNICIPIOS");
}

bool clsListasCodigos::booLugar(QString strNombre, QString &strCodigo, int digitos,
                                const QString &strIdioma, const QString &strLista)
{
    QString codigo;
    if (!core::blank(strCodigo))
        codigo = QString::number(core::toInt64(core::leadingNumber(strCodigo)))
                     .rightJustified(digitos, u'0');
    if (!booObtenerValorLista(codigo, strNombre, strIdioma, strLista))
        return false;
    strCodigo = codigo;
    return true;
}

bool clsListasCodigos::booValidarProvincias(const QString &strNombre, QString &strCodigo,
                                            const QString &strIdioma)
{
    return booLugar(strNombre, strCodigo, 2, strIdioma, "LISTAPROVINCIAS");
}

bool clsListasCodigos::booValidarPaises(const QString &strNombre, const QString &strCodigo,
                                        const QString &strIdioma)
{
    QString codigo = strCodigo;
    return booLugar(strNombre, codigo, 3, strIdioma, "LISTAPAISES");
}

bool clsListasCodigos::booValidarParaisosFiscales(const QString &strNombre, QString &strCodigo,
                                                  const QString &strIdioma)
{
    return booLugar(strNombre, strCodigo, 3, strIdioma, "LISTAPARAISOS");
}

} // namespace models
