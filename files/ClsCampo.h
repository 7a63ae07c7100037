#pragma once

#include "files/fieldtype.h"
#include "files/values.h"

namespace files {

// How the values of a record travel in a collection, and where they are sought when one is built.
enum class TipoMaestro {
    COL,   // in record order
    MAC,   // by counter: "K_612"
    MAO,   // by object, then by property
    MAP,   // a list of OBJETO, PROPIEDAD, VALOR
    CAMPO, // by field name: a list of CAMPO, VALOR; the rows of a table when a record is built
    VAC    // nowhere: every field has its default
};

// The text of a field, always complete, and whether it holds the value asked for.
struct TextoCampo {
    QString texto;
    bool aceptado;
};

// One field of a record format. Rows are counted from 1; outside tables the row is 0.
class ClsCampo {
public:
    // Takes a definition: the items 2 to 12 of a line, or those with the keys CPO_CON to CPO_VIS.
    void AsignarPropiedades(const Values &datos, bool conClave);
    // Checks a definition with keys. Each fault is a collection of CAMPO and MENSAJE.
    static bool booValidarCampo(const Values &datos, Values &errores);
    // The field's own definition, with keys.
    Values propiedades() const;

    const QString &strNombreCampo() const { return strNombreCampo_; }
    const QString &strTipoCampo() const { return strTipoCampo_; }
    const QString &strTipoVisor() const { return strTipoVisor_; }
    const QString &strCampoCiego() const { return strCampoCiego_; }
    bool booValorFijo() const; // the blind value is one, and not empty or FILLER
    const QString &strCampoDescripcion() const { return strCampoDescripcion_; }
    const QString &strObjeto() const { return strObjeto_; }
    const QString &strPropiedad() const { return strPropiedad_; }
    int intLongCampo() const { return intLongCampo_; }
    int lngContador() const { return lngContador_; }
    bool booDefineTipo() const { return booDefineTipo_; }
    bool booObligatorio() const { return booObligatorio_; }
    bool booConObjeto() const { return !strObjeto_.isEmpty() && !strPropiedad_.isEmpty(); }
    // What their viewer type says of them, and whether it does not say filler or hidden.
    QStringList ObtenerAtributosTipoVisor() const;
    bool booImportable() const;

    // Its place in the record, counted from 1.
    bool booAgregar_LngIni_Campos(bool enTabla, qsizetype &inicial, qsizetype longitudFila);
    qsizetype lngPosicionInicial(int fila) const;
    qsizetype lngPosicionFinal(int fila) const // behind its last character
    {
        return lngPosicionInicial(fila) + lngLongRealCampo();
    }
    qsizetype lngLongRealCampo() const;

    // Reading and changing a record.
    QString strExtraerValor(const QString &registro, int fila) const;
    bool BooAsignarValor(QString &registro, const QString &valor, int fila) const;
    bool booVerificarRegistro(const QString &registro, int fila, Values &errores) const;
    bool booCargar_Maestro(const QString &registro, int fila, Values &datos,
                           TipoMaestro modo) const;

    // Building a record: its text from the values, or from its default. The position is that among
    // the items of the format.
    TextoCampo strValorFichero(const Values &datos, TipoMaestro modo, int posicion) const;

    // Texts that describe the field.
    QString strLineaGrid() const;
    QString strResumenPropiedades() const;
    QString strLineaInforme(int numero, int fila) const;
    void ObtenerDatosCampo(int numero, int fila, Values &datos) const;
    bool booFicheroFormato(const QString &formato, const QString &separador, Values &lineas) const;

private:
    const FieldType &tipo() const;
    QString strValorPorDefecto() const;
    QString strClaveContador() const;
    QString strFaltaValor() const;
    TextoCampo strFormatearValorFichero(const QString &valor) const;
    const core::Value *buscar(const Values &datos, TipoMaestro modo, int posicion) const;

    QString strNombreCampo_;
    QString strTipoCampo_ = " ";
    const FieldType *tipo_ = nullptr; // nothing for an unknown one
    QString strTipoVisor_;
    QString strCampoCiego_;
    QString strCampoDescripcion_;
    QString strObjeto_;
    QString strPropiedad_;
    int intLongCampo_ = 0;
    int lngContador_ = 0;
    bool booDefineTipo_ = false;
    bool booObligatorio_ = false;

    bool booCampoTabla_ = false;
    qsizetype lngPosicionInicial_ = 0;
    qsizetype lngLongitudFila_ = 0;
};

} // namespace files
