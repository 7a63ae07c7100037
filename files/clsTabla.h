#pragma once

#include "files/ClsCampo.h"

namespace files {

// A group of fields inside a record format that repeats, row after row.
class clsTabla {
public:
    // Takes the items of a TAB line: 3 the name, 4 the rows, 5 the fields that follow.
    void AsignarPropiedades(const Values &datos);
    void AgregarCampo(const Values &datos); // the items of a field line
    // Fields that the TAB line announced and that have not come yet.
    int intCamposEsperados() const { return intCamposEsperados_; }

    const QString &strNombre() const { return strNombre_; }
    int lngFilas() const { return lngFilas_; }
    const core::Collection<ClsCampo> &colCampos() const { return colCampos_; }
    qsizetype lngLongitudFila() const;
    qsizetype lngLongRealTabla() const { return lngLongitudFila() * lngFilas_; }

    bool booAgregar_LngIni_Campos(qsizetype &inicial);

    // Its part of a record. The values stand under its name: a collection of rows, each with its
    // values by field name. Rows that are missing have their defaults.
    TextoCampo strValorFichero(const Values &datos, TipoMaestro modo) const;

    bool booFicheroFormato(const QString &formato, const QString &separador, Values &lineas) const;

private:
    QString strNombre_;
    int lngFilas_ = 0;
    int intCamposEsperados_ = 0;
    core::Collection<ClsCampo> colCampos_;
};

} // namespace files
