#pragma once

#include "files/clsFPFormato.h"

namespace files {

class clsProcesadorFicheros;

// Custom record formats, kept in an INI file that can be edited key by key. Fields and formats are
// plain data: change them and save.
class clsFPFichero {
public:
    QString strDescripcionCAS;
    QString strDescripcionEUS;
    core::Collection<clsFPFormato> colFormatos; // by name

    // The file of the last load that succeeded in full.
    const QString &strFichero() const { return strFichero_; }

    bool booCargar(const QString &fichero);
    // Counts the formats and their fields, after they were changed by hand.
    void GenerarDatosCalculados();
    // Sections that are no longer used stay in the file.
    bool booGuardar(const QString &fichero);
    bool booGuardarCampo(const QString &formato, const QString &campo) const;
    // Puts the field in the place of that with the same name, also in the loaded file.
    bool booModificarCampo(const QString &formato, const clsFPCampo &campo);

    // The values of a record, by the named format or by the first that recognises it, whose name is
    // answered. The error collection is optional.
    bool booRecuperarValoresRegistro(const QString &registro, Values &valores, QString &formato,
                                     bool validar, bool noImportables = false,
                                     Values *errores = nullptr, bool porContador = false) const;
    bool booFTO_MAC(const QString &registro, Values &valores, QString &formato, bool validar,
                    bool noImportables = false, Values *errores = nullptr) const
    {
        return booRecuperarValoresRegistro(registro, valores, formato, validar, noImportables,
                                           errores, true);
    }
    QString strGenerarRegistro(const QString &formato, const Values &valores) const;

    // Copies formats of a catalogue: the ones listed, by name or position, or all of them from the
    // last to the first. Types other than TXT and NUM arrive as TXT; formats with tables are left
    // out.
    bool booImportarFormato(const clsProcesadorFicheros &procesador,
                            const Values *formatos = nullptr);

    void ObtenerDatosFormato(const QString &formato, Values &datos) const;

private:
    // Writes one field into the loaded file.
    void guardarCampo(const QString &formato, const QString &campo) const;

    QString strFichero_;
};

} // namespace files
