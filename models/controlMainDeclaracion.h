#pragma once

#include "general/iObservable.h"
#include "models/controlDeclaracion.h"
#include "models/return/entityDeclaracion.h"
#include "platform/core/property.h"

namespace models {

// The library as the main program sees it: one object, made when the services are ready, that holds
// the open return and whatever its pages share.
class controlMainDeclaracion : public general::iObservable {
public:
    explicit controlMainDeclaracion(services::clsServApp &objSApp);

    core::Property<bool> booAbierta;                                 // whether a return is open
    core::Property<std::shared_ptr<services::clsConexionBD>> objWBD; // to its file

    controlDeclaracion &ctrDeclaracion() { return ctrDeclaracion_; }
    clsControlDeducciones &controlDeducciones() { return ctrDeclaracion_.controlDeducciones(); }

    // The open return. Without one a new, empty one.
    std::shared_ptr<entityDeclaracion> Decla();
    void Decla(std::shared_ptr<entityDeclaracion> declaracion)
    {
        declaracion_ = std::move(declaracion);
    }

    // Reads and writes the open return with the connection to its file.
    bool Load(iActividad *actividad = nullptr, bool booCargarListas = true);
    Guardada guardar(iActividad *actividad = nullptr);
    bool booSave(iActividad *actividad = nullptr) { return guardar(actividad) == Guardada::Si; }
    // Computes and checks it.
    bool booCalcular(clsValidacionInforme *informe = nullptr, iActividad *actividad = nullptr,
                     const QString &strTitulo = {});

    // Whether a record of the return, or one below it, holds any value; perhaps emptying it.
    bool booCursorConInformacion(const QString &strCursor, bool booRecursivo = false,
                                 const Registros &colCursoresLocales = {}, bool booVaciar = false);
    // Copies a row of the import data into one of the records of a page.
    void VolcadoDatosImportacion(const Registros &colRegistro, const QString &strCursor,
                                 int intIndice);
    // Whether a text is an identification number, an entity's with a wrong control character
    // included. The kind is "NIF" for a person's, "CIF" for an entity's, and else empty.
    bool booTipoNif_Cif(const QString &strValor, QString &strTipo) const;
    // The first character of the company's identification number.
    QString strPrimeraLetra();

    // Kept for their callers.
    core::Property<std::shared_ptr<core::Object>> objRed; // the network manager
    core::Property<bool> booPersonalizar;
    QString strFichPar() const { return {}; }
    bool booDesarrollo() const { return false; }
    bool booTerminado() const { return false; }

private:
    services::clsServApp *objSApp_;
    controlDeclaracion ctrDeclaracion_;
    std::shared_ptr<entityDeclaracion> declaracion_;
};

} // namespace models
