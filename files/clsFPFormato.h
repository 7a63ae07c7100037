#pragma once

#include "files/clsFPCampo.h"

namespace files {

// A custom record format: fields that state their positions themselves.
struct clsFPFormato {
    QString strNombre;
    QString strDescripcionCAS;
    QString strDescripcionEUS;
    core::Collection<clsFPCampo> colCampos; // by name
    int lngNumero = 0;                      // its place in the file, as last counted

    QString strClaveFormatoINI() const; // its section there
    void GenerarDatosCalculados();      // counts the fields
    // Writes one of its fields.
    bool booGuardarCampo(const QString &fichero, const clsFPCampo &campo) const;

    // Its fields have sections of their own behind that of the format.
    bool booCargar(const core::IniContent &ini, const QString &seccion);
    void Guardar(core::IniContent &ini, const QString &seccion) const;

    qint64 lnglongitud() const; // of a record: the end of the last field
    // Only by key fields: without any no record is recognised.
    bool booIdentificarRegistro(const QString &registro) const;
    // By field name, or by counter ("K_15") without the fields that have none. Fields that are not
    // importable are empty unless asked for.
    void ObtenerValores(const QString &registro, Values &valores, bool noImportables = false,
                        bool conNombre = false) const;
    // Checks values by name.
    bool booValidar(const Values &datos, Values &errores, bool noImportables = false,
                    bool obligatorios = true) const;
    QString strGenerarRegistro(const Values &valores) const;
    void ObtenerDatosFormato(Values &datos) const;
};

} // namespace files
