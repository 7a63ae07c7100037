#include "main/return-window/clsGestorErrores.h"

#include "models/return/tables.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/windows/controls.h"
#include "platform/windows/form.h"
#include "platform/windows/look.h"
#include "services/clsServApp.h"

namespace returnwindow {

using core::inLanguage;
using core::notices;

namespace {

QString clave(const QString &strNombre)
{
    return core::upper(core::trimmed(strNombre));
}

windows::Control *buscar(const windows::Form &formulario, const QString &strNombre, int intIndex)
{
    windows::Control *control = formulario.findControl(strNombre, intIndex);
    if (!control)
        notices().inform({}, inLanguage("No se pudo encontrar el control ",
                                        "Ezin izan da kontrol hau aurkitu: ") +
                                 QStringLiteral("%1(%2)").arg(strNombre).arg(intIndex));
    return control;
}

} // namespace

bool clsGestorErrores::booCargar()
{
    core::Steps pasos("booCargar");
    pasos.run([&] {
        services::clsAccesoBD acceso = models::accessTo(objSApp_, "GE_APARTADO");
        acceso.intClaveActiva(1);
        acceso.lngValorClave("ORDEN", -1);
        acceso.SQLOperador("ORDEN", services::SQLWhereDistinto);
        acceso.booOrderBy("ORDEN", true);
        const auto apartados = models::installedRows(objSApp_, acceso);
        for (const auto &fila : *apartados) {
            const QString strNombre = clave(fila->strValor("NOMBRE"));
            if (!apartados_.contains(strNombre)) {
                apartados_.add({strNombre, fila}, strNombre);
                continue;
            }
            notices().plain(inLanguage("Apartado duplicado: '%1'.", "Atala bikoiztuta dago: '%1'.")
                                .arg(strNombre));
            pasos.fail();
        }
        const auto controles =
            models::installedRows(objSApp_, models::accessTo(objSApp_, "GE_CONTROL"));
        for (const auto &fila : *controles) {
            if (Apartado *apartado = apartados_.find(clave(fila->strValor("APARTADO"))))
                apartado->controles.push_back({fila->strValor("NOMBRE"), fila->lngValor("INDEX"),
                                               clave(fila->strValor("TIPO")) == u"CAPTION"});
        }
        const auto registros =
            models::installedRows(objSApp_, models::accessTo(objSApp_, "GE_REGISTRO"));
        for (const auto &fila : *registros) {
            const QString strApartado = clave(fila->strValor("APARTADO"));
            const QString strNombre = fila->strValor("NOMBRE");
            if (!apartados_.contains(strApartado))
                continue;
            if (!registros_.contains(strNombre)) {
                registros_.add(strApartado, strNombre);
                continue;
            }
            notices().plain(
                inLanguage("Registro Duplicado: '%1'", "Erregistroa bikoiztuta dago: '%1'")
                    .arg(strNombre));
            pasos.fail();
        }
    });
    return pasos.ok();
}

void clsGestorErrores::HabilitarApartados(const QString &strModelo, windows::Form &formulario)
{
    const QString strForma = clave(strModelo);
    if (strForma.isEmpty())
        return;
    core::Steps pasos("HabilitarApartados");
    for (Apartado &apartado : apartados_) {
        pasos.run([&] {
            const bool booHabilitado = clave(apartado.datos->strValor(strForma)) == u"X";
            for (const Control &item : apartado.controles) {
                windows::Control *control = buscar(formulario, item.strNombre, item.intIndex);
                if (!control)
                    continue;
                control->enabled(booHabilitado);
                if (item.booCaption)
                    apartado.strCaption = control->caption();
            }
        });
    }
}

void clsGestorErrores::MarcarApartadosErroneos(const models::clsValidacionInforme &informe,
                                               windows::Form &formulario)
{
    core::Steps pasos("HabilitarFormulario");
    for (Apartado &apartado : apartados_)
        apartado.booActivo = true;
    for (const models::clsValidacionNota &nota : informe) {
        const int intIndice = intIndiceApartado(strApartadoDeUnRegistro(nota.strBloque));
        if (intIndice > 0)
            apartados_[intIndice].booActivo = false;
    }
    for (const Apartado &apartado : apartados_) {
        for (const Control &item : apartado.controles) {
            if (!item.booCaption)
                continue;
            pasos.run([&] {
                auto *etiqueta = dynamic_cast<windows::Label *>(
                    buscar(formulario, item.strNombre, item.intIndex));
                if (!etiqueta)
                    return;
                etiqueta->colors(apartado.booActivo ? windows::Color() : windows::look::DarkRed,
                                 {});
                etiqueta->underlined(!apartado.booActivo);
            });
            break;
        }
    }
}

bool clsGestorErrores::booAccesoPermitido(const QString &strApartado) const
{
    for (const Apartado &apartado : apartados_) {
        if (apartado.strNombre == clave(strApartado))
            return true;
        if (apartado.booActivo)
            continue;
        notices().inform(objSApp_.strMensaje("DECLARACION", "2"),
                         objSApp_.strMensaje("DECLARACION", "1") + "\r\n" + apartado.strCaption);
        return false;
    }
    return true;
}

QString clsGestorErrores::strApartadoDeUnRegistro(const QString &strRegistro) const
{
    if (const QString *apartado = registros_.find(strRegistro))
        return *apartado;
    notices().inform({}, inLanguage("Registro no asociado a ningún apartado genérico '%1'",
                                    "Erregistro hau ez dago atal orokor bati lotuta: '%1'")
                             .arg(strRegistro));
    return {};
}

int clsGestorErrores::intIndiceApartado(const QString &strApartado) const
{
    const int intIndice = apartados_.position(clave(strApartado));
    if (intIndice == 0)
        notices().inform({}, inLanguage("Apartado Genérico no encontrado: '%1'.",
                                        "Atal orokorra ez da aurkitu: '%1'.")
                                 .arg(strApartado));
    return intIndice;
}

} // namespace returnwindow
