#include "ZP200/return/clsDeclaracionSociedades.h"

#include "ZP200/FuncionesBasicas.h"
#include "general/FuncConversionYColecciones.h"
#include "general/taxreturn.h"
#include "platform/core/clock.h"
#include "platform/core/text.h"

#include <algorithm>

namespace ZP200 {

clsDeclaracionSociedades::clsDeclaracionSociedades(const objects::clsgestorObjetos &gestor)
    : strEjercicio(QString::number(general::TAX_YEAR)), colListados(gestor), gestor_(gestor)
{
    strReferenciaKVA_ = QString("A%1%2/%3%4")
                            .arg(general::TAX_YEAR % 100, 2, 10, QChar(u'0'))
                            .arg(core::clock().now().toString("hhmmss"))
                            .arg(core::clock().random() % 100, 2, 10, QChar(u'0'))
                            .arg(strProcedencia_);
}

void clsDeclaracionSociedades::strProcedencia(const QString &valor)
{
    strProcedencia_ = core::trimmed(valor) == u"1" ? "1" : "2";
}

bool clsDeclaracionSociedades::booNuevo()
{
    objetos_.clear();
    for (const objects::clsDefinicionObjeto &definicion : gestor_.Objetos()) {
        objects::Instancia valores;
        if (!definicion.booCrearObjeto(valores))
            return false;
        objetos_.add(std::move(valores), definicion.strNombre());
    }
    return true;
}

const objects::Instancia &clsDeclaracionSociedades::instancia(const QString &objeto) const
{
    static const objects::Instancia ninguna;
    const objects::Instancia *found = objetos_.find(objeto);
    return found ? *found : ninguna;
}

QString clsDeclaracionSociedades::strValor(const QString &objeto, const QString &propiedad) const
{
    QString valor;
    RecuperarValor(objeto, propiedad, valor);
    return valor;
}

core::Currency clsDeclaracionSociedades::curValor(const QString &objeto,
                                                  const QString &propiedad) const
{
    core::Currency valor;
    RecuperarValor(objeto, propiedad, valor);
    return valor;
}

bool clsDeclaracionSociedades::AsignarValor(const QString &objeto, const QString &propiedad,
                                            const core::Value &valor)
{
    objects::Instancia ninguna;
    objects::Instancia *found = objetos_.find(objeto);
    return gestor_.AsignarValor(objeto, propiedad, valor, found ? *found : ninguna);
}

bool clsDeclaracionSociedades::booErrorDatoObligatorio(const QString &objeto,
                                                       const QString &propiedad) const
{
    return gestor_.booErrorDatoObligatorio(objeto, propiedad, instancia(objeto));
}

bool clsDeclaracionSociedades::booHayDatosBancarios() const
{
    return std::ranges::any_of(
        CUENTA, [&](const char *parte) { return !booCero(strValor("CABECERA", parte)); });
}

bool clsDeclaracionSociedades::booQuitarCuenta()
{
    bool ok = true;
    for (const char *parte : CUENTA)
        ok = AsignarValor("CABECERA", parte, QString()) && ok;
    return ok;
}

QString clsDeclaracionSociedades::strPartida(int contador) const
{
    const auto found = partidas_.find(contador);
    return found == partidas_.end() ? QString() : found->second;
}

core::Currency clsDeclaracionSociedades::curPartida(int contador) const
{
    return general::curPAN_MEM(strPartida(contador), 2);
}

void clsDeclaracionSociedades::strPartida(int contador, const QString &valor)
{
    partidas_[contador] = core::trimmed(valor);
}

bool clsDeclaracionSociedades::booMarcada(int contador) const
{
    return core::upper(strPartida(contador)) == u"X";
}

bool clsDeclaracionSociedades::booExisteApartado(const QString &tipo) const
{
    return std::ranges::find(colFilas, tipo, &Fila::strTipo) != colFilas.end();
}

bool clsDeclaracionSociedades::booObtenerMAC_IMP(files::Values &mac) const
{
    mac.clear();
    for (const objects::clsDefinicionObjeto &definicion : gestor_.Objetos())
        if (!gestor_.booObtenerMAC_IMP(instancia(definicion.strNombre()), definicion.strNombre(),
                                       mac))
            return false;
    return true;
}

bool clsDeclaracionSociedades::booObtenerMAC_FIC(files::Values &mac, const QString &objeto) const
{
    mac.clear();
    for (const QString &nombre : {QString("CABECERA"), QString("PDF"), core::trimmed(objeto)})
        if (!nombre.isEmpty() && !gestor_.booObtenerMAC_FIC(instancia(nombre), nombre, mac))
            return false;
    return true;
}

} // namespace ZP200
