#include "models/return/entityDeclaracion.h"

#include "general/taxreturn.h"
#include "models/return/boxes.h"
#include "models/return/clsControlDeducciones.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "services/clsConexionBD.h"
#include "services/clsDefRegistro.h"
#include "services/clsServApp.h"

#include <algorithm>

namespace models {

using services::clsListaRegistros;
using services::clsRegistro;

namespace {

// Runs a routine of the return. What it throws is shown once, with the name of the routine; what it
// calls has shown its own errors when it answers false.
template<class Routine>
auto told(const QString &nombre, Routine &&routine)
{
    core::Steps steps = core::Steps::silent();
    const auto answer = steps.value(std::forward<Routine>(routine));
    if (steps.error())
        core::notices().inform("Error", steps.error()->description() + "\r\nen entityDeclaracion." +
                                            nombre + ".\r\n");
    return answer;
}

// What lies at the end of a route. The record model shows a message for a name that has none, but
// whoever asks here shows the error.
template<class Type>
std::shared_ptr<Type> reached(const std::shared_ptr<clsRegistro> &root, QAnyStringView nombre,
                              std::shared_ptr<Type> (clsRegistro::*ruta)(QAnyStringView) const)
{
    const auto rutas = root ? root->objDefinicion()->colRuta() : nullptr;
    auto found = rutas && rutas->contains(nombre) ? (*root.*ruta)(nombre) : nullptr;
    if (!found)
        throw core::Error(core::Error::InvalidCall,
                          "No se pudo acceder al registro '" + nombre.toString() + "'");
    return found;
}

} // namespace

entityDeclaracion::entityDeclaracion(services::clsServApp &objSApp)
    : objSApp_(&objSApp), listas_(objSApp)
{
}

clsControlDeducciones &entityDeclaracion::controlDeducciones() const
{
    if (!controlDeducciones_)
        throw core::Error(core::Error::NoObject);
    return *controlDeducciones_;
}

bool entityDeclaracion::Crear(clsControlDeducciones *controlDeducciones)
{
    completa_ = false;
    colCamposPartidaValor(nullptr);
    lrgPartidaValor(nullptr);
    if (controlDeducciones && !controlDeducciones->booInicializar())
        return false;
    return told("Load", [&] {
        const auto definicion = objSApp_->objGetDefRegistro(objSApp_->strRegistroInicial(), true);
        if (!definicion)
            throw core::Error(core::Error::NoObject);
        regDeclaracion_ = definicion->objCrearRegistro();
        controlDeducciones_ = controlDeducciones;
        if (controlDeducciones)
            controlDeducciones->ConfigurarDeducciones(*regDeclaracion_);
        return true;
    });
}

bool entityDeclaracion::Load(clsControlDeducciones &controlDeducciones,
                             const clsControlDefRegistros &controlDefRegistros,
                             services::clsConexionBD &bd, iActividad *actividad,
                             bool booCargarListas)
{
    if (!Crear(&controlDeducciones))
        return false;
    if (actividad)
        actividad->strMensaje(objSApp_->strMensaje("ACTIVIDAD", "12"));
    const bool ok = told("Load", [&] {
        return Boxes(*this, controlDefRegistros, bd, actividad).load(booCargarListas);
    });
    completa_ = ok && booCargarListas;
    return ok;
}

Guardada entityDeclaracion::guardar(const clsControlDefRegistros &controlDefRegistros,
                                    services::clsConexionBD &bd, iActividad *actividad)
{
    return told("booSave", [&] {
        if (!completa_)
            throw core::Error(
                core::Error::InvalidCall,
                core::inLanguage("La declaración no se leyó completa: guardarla borraría "
                                 "datos del fichero",
                                 "Aitorpena ez zen osorik irakurri: gordez gero, "
                                 "fitxategiko datuak galduko lirateke"));
        return Boxes(*this, controlDefRegistros, bd, actividad).save();
    });
}

std::shared_ptr<clsRegistro> entityDeclaracion::objRegistro(QAnyStringView nombre) const
{
    if (regDeclaracion_ && core::TextEqual()(nombre, regDeclaracion_->objDefinicion()->strNombre()))
        return regDeclaracion_;
    return reached(regDeclaracion_, nombre, &clsRegistro::objRutaRegistro);
}

std::shared_ptr<clsListaRegistros> entityDeclaracion::objLista(QAnyStringView nombre) const
{
    return reached(regDeclaracion_, nombre, &clsRegistro::objRutaListaRegistros);
}

QString entityDeclaracion::strModelo() const
{
    return core::upper(
        core::trimmed(objRegistro(objSApp_->strRegistroInicial())->strValor("MODELO")));
}

QString entityDeclaracion::strTitular() const
{
    return QString::number(general::TAX_YEAR) + u' ' +
           objRegistro("DAT_IDEN_EMP_G")->strValor("CIF");
}

bool entityDeclaracion::booTipo(const QString &nombre,
                                const std::function<bool(const clsRegistro &)> &cumple)
{
    if (!core::Steps::silent().run([&] { objRegistro("REG_FIS"); })) {
        core::notices().plain("No se pudo obtener el registro: 'REG_FIS'.");
        return false;
    }
    return core::Steps(nombre).met([&] { return cumple(*objRegistro("REG_FIS")); });
}

bool entityDeclaracion::booMarcada(const QString &nombre, std::span<const char *const> marcas)
{
    return booTipo(nombre, [marcas](const clsRegistro &regimen) {
        return std::ranges::any_of(marcas,
                                   [&](const char *marca) { return regimen.booValor(marca); });
    });
}

bool entityDeclaracion::booPatrimonial()
{
    return booMarcada("booPatrimonial", PATRIMONIAL);
}

bool entityDeclaracion::booTransparente()
{
    return booMarcada("booTransparente", TRANSPARENTE);
}

bool entityDeclaracion::booTfEuropea()
{
    return booMarcada("booTfEuropea", TF_EUROPEA);
}

bool entityDeclaracion::booTfInternacional()
{
    return booMarcada("booTfInternacional", TF_INTERNACIONAL);
}

bool entityDeclaracion::booNaviera()
{
    return booMarcada("booNaviera", NAVIERA);
}

bool entityDeclaracion::booIIC_Uno()
{
    return booTipo("booIIC_Uno",
                   [](const clsRegistro &regimen) { return regimen.curValor(TIPO_IIC) == 1; });
}

} // namespace models
