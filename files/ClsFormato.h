#pragma once

#include "files/clsTabla.h"

#include <functional>
#include <variant>

namespace files {

// The layout of one kind of record: fields and tables, one behind the other.
class ClsFormato {
public:
    using Item = std::variant<ClsCampo, clsTabla>;

    const QString &strNombre() const { return strNombre_; }
    void strNombre(const QString &nombre);
    // By field or table name.
    const core::Collection<Item> &colCampos() const { return colCampos_; }
    // A field of the format or of one of its tables; a missing one is an error.
    const ClsCampo &campo(const QString &nombre, const QString &tabla = {}) const;
    qsizetype lnglongitud() const;
    // The file gives it a length that no record has.
    bool booDesmedido() const;
    bool booTieneTabla() const;
    int lngNumFilasTabla(const QString &tabla) const;

    // Editing. The positions of the fields follow only with booAgregar_LngIni_Campos.
    bool booAgregarCampo(const Values &datos, bool conClave, const QString &campoPosterior = {});
    void AgregarTabla(const clsTabla &tabla);
    // The number of fields that the table still expects.
    int AgregarCampoTabla(const QString &tabla, const Values &datos);
    void AgregarCampoVacio(const QString &campoPosterior);
    bool booBorrarCampo(const QString &nombre);
    bool booModificarCampo(const QString &campo, const Values &datos);
    bool booAgregar_LngIni_Campos();

    // Records.
    bool booIdentificarRegistro(const QString &registro) const;
    QString strExtraerCampo(const QString &registro, const QString &campo, const QString &tabla,
                            int fila) const;
    bool BooAsignarValor(QString &registro, const QString &valor, const QString &campo,
                         const QString &tabla, int fila) const;
    bool booVerificarRegistro(const QString &registro, Values &errores) const;
    bool booCargar_Maestro(const QString &registro, Values &datos, TipoMaestro modo) const;
    // Empty when a field refused its value.
    QString strConstruirRegistro(const Values &datos, TipoMaestro modo) const;

    // Listings.
    void ObtenerInforme(Values &lineas) const;
    void ObtenerResumen(Values &lineas) const;
    bool booGridCampos(Values &lineas) const;
    bool booLstbox_Maestro_For(const Values &maestro, Values &lineas) const;
    void ObtenerDatosFormato(Values &datos) const;
    bool booExiste_Si_No_Tabla(Values &datos) const;
    bool booFicheroFormato(const QString &separador, Values &lineas) const;

private:
    // A place of a record: the position of the item in the format and the row, 0 outside tables.
    struct Place {
        int item;
        int fila;
        friend bool operator==(const Place &, const Place &) = default;
    };
    enum class Tables {
        Skipped,
        Flat,   // like the other fields
        Grouped // each row in a collection of its own, kept unless it stays empty
    };
    enum class Failure { GoesOn, Stops };
    using Visit = std::function<bool(const ClsCampo &campo, Place place, Values &datos)>;

    // Visits the fields of a record in order. After a failure it goes on, or passes over the rest;
    // inside a table that is the rest of the row, and what follows the table.
    bool recorrer(Values &datos, Tables tables, Failure failure, const Visit &visit) const;
    const ClsCampo *buscarCampo(const QString &titulo, const QString &campo,
                                const QString &tabla) const;
    void cabecera(Values &lineas) const;

    QString strNombre_;
    core::Collection<Item> colCampos_;
    int intCamposVacios_ = 0;
};

} // namespace files
