#pragma once

#include "models/return/clsListasCodigos.h"
#include "platform/core/collection.h"
#include "platform/core/property.h"
#include "services/clsListaRegistros.h"
#include "services/clsRegistro.h"

#include <QAnyStringView>

#include <functional>
#include <memory>
#include <span>

namespace services {
class clsConexionBD;
class clsServApp;
} // namespace services

namespace models {

class clsControlDeducciones;
class clsControlDefRegistros;
class iActividad;

// The ticks of REG_FIS that make a kind of company, and the item with the rate of an investment
// institution. Tables read them before the program starts, so they must be constants.
inline constexpr const char *PATRIMONIAL[] = {"SOC_PATR"};
inline constexpr const char *TRANSPARENTE[] = {"AEIE", "AIE", "UTE", "ENT_TRAN_FIS"};
inline constexpr const char *TF_EUROPEA[] = {"AEIE"};
inline constexpr const char *TF_INTERNACIONAL[] = {"ENT_TRAN_FIS_INT"};
inline constexpr const char *NAVIERA[] = {"REG_TRIB_EMP_TR_MAR"};
inline constexpr const char *TIPO_IIC = "INST_INV_COL_POR";

// What became of the saving of a return.
enum class Guardada {
    No,       // a message told why
    Si,       // its file holds all of it
    Cambiada, // its file holds the work of others, which stays
    Superada  // the same, and nothing is new here
};

// The open return: the record DECLARACION with all records and lists below it. The name of a record
// or list is unique in it.
class entityDeclaracion {
public:
    explicit entityDeclaracion(services::clsServApp &objSApp);

    services::clsServApp &objSApp() const { return *objSApp_; }
    // The engine that applies its deductions; error when the return was made without one.
    clsControlDeducciones &controlDeducciones() const;

    // Codes of places, activities and the like, read once for all pages.
    clsListasCodigos &listas() { return listas_; }

    // Starts an empty return, its deductions tied to the catalogue of the engine.
    bool Crear(clsControlDeducciones *controlDeducciones = nullptr);
    // Reads a return file into memory. After a failure, or without its lists, the return cannot be
    // saved: the file would lose what is missing here.
    bool Load(clsControlDeducciones &controlDeducciones,
              const clsControlDefRegistros &controlDefRegistros, services::clsConexionBD &bd,
              iActividad *actividad = nullptr, bool booCargarListas = true);
    // Writes everything that belongs to its form, or else leaves the file as it was. Nothing is
    // written over what others have changed since the connection read or wrote the file.
    Guardada guardar(const clsControlDefRegistros &controlDefRegistros, services::clsConexionBD &bd,
                     iActividad *actividad = nullptr);
    bool booSave(const clsControlDefRegistros &controlDefRegistros, services::clsConexionBD &bd,
                 iActividad *actividad = nullptr)
    {
        return guardar(controlDefRegistros, bd, actividad) == Guardada::Si;
    }

    const std::shared_ptr<services::clsRegistro> &regDeclaracion() const { return regDeclaracion_; }
    // The live record or list of that name. Unlike the routes of the record model these never
    // answer none: a name that leads nowhere is an error, for the caller to end with.
    std::shared_ptr<services::clsRegistro> objRegistro(QAnyStringView nombre) const;
    std::shared_ptr<services::clsListaRegistros> objLista(QAnyStringView nombre) const;

    // The form: "200", "200A", "200B" or "201".
    QString strModelo() const;
    // Whose return of which year it is, for the names of files: "2003 B24681355".
    QString strTitular() const;

    // Kinds of company, after the ticks of REG_FIS. False, after a message, when that cannot be
    // read; a page model asks its context instead, which then ends the operation.
    bool booPatrimonial();
    bool booTransparente();
    bool booTfEuropea();
    bool booTfInternacional();
    bool booNaviera();
    bool booIIC_Uno(); // an investment institution taxed at 1 %

    // The stored values of the boxes as they were read, each under "K_" and its number; and their
    // rows as they were read or written last. None before, and of a file without boxes.
    core::Property<std::shared_ptr<core::Collection<QString>>> colCamposPartidaValor;
    core::Property<std::shared_ptr<services::clsListaRegistros>> lrgPartidaValor;

    // Persons and companies that were typed somewhere in the return, to be offered elsewhere; and
    // the rows that tell which records they come from and which items make their columns.
    core::Property<std::shared_ptr<services::clsListaRegistros>> lrgDatosImportacion;
    core::Property<std::shared_ptr<services::clsListaRegistros>> lrgTablaImportacion;

private:
    bool booTipo(const QString &nombre,
                 const std::function<bool(const services::clsRegistro &)> &cumple);
    bool booMarcada(const QString &nombre, std::span<const char *const> marcas);

    services::clsServApp *objSApp_;
    clsListasCodigos listas_;
    clsControlDeducciones *controlDeducciones_ = nullptr;
    std::shared_ptr<services::clsRegistro> regDeclaracion_;
    bool completa_ = false; // everything that its file holds is here
};

} // namespace models
