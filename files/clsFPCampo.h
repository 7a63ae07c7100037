#pragma once

#include "files/values.h"
#include "platform/core/inifile.h"

namespace files {

// One field of a custom format. Its type is "TXT" or "NUM"; a field of any other type takes every
// value as it is.
struct clsFPCampo {
    QString strNombre;
    QString strDescripcionCAS;
    QString strDescripcionEUS = "@"; // not translated yet
    QString strTipo = "TXT";
    int lngPosicionInicial = 0; // counted from 1
    int lnglongitud = 0;
    int lngLongitudMaxima = -1;
    QString strValorDefecto; // that of a key field identifies the format
    QString strTag;
    bool booImportable = false; // its value is extracted and checked
    bool booModificable = true;
    bool booObligatorio = false;
    bool booClave = false;
    int lngContador = 0; // 0 for none
    int lngNumero = 0;   // its place in the format, as last counted

    qint64 lngPosicionFinal() const { return qint64(lngPosicionInicial) + lnglongitud - 1; }

    bool booCargar(const core::IniContent &ini, const QString &seccion);
    void Guardar(core::IniContent &ini, const QString &seccion) const;

    QString strExtraerValor(const QString &registro) const;
    // A value in the form in which key fields are compared.
    QString strValorClave(const QString &valor) const;
    bool booValidar(const QString &valor, bool &errorObligatorio, bool &errorTipo) const;
    // Its text in a record, from values by name.
    QString strObtenerValorSalida(const Values &valores) const;
    void ObtenerDatosCampo(Values &datos) const;
};

} // namespace files
