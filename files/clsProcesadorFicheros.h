#pragma once

#include "files/values.h"
#include "platform/core/currency.h"
#include "platform/core/lineprinter.h"

namespace files {

class ClsFormato;
enum class TipoMaestro;

// Builds, recognises, checks, reads and changes text records of fixed width, by the names of their
// fields. The layouts come from a format file:
//
//   clsProcesadorFicheros procesador;
//   if (!procesador.booFormatos_Cargar(fichero))
//       return false;
//   QString registro = procesador.strGenerarRegistroValDefecto("A03IM");
//   bool ok = procesador.booFTO_AsignarValor(registro, "612", "PARTIDA", {}, 0, "A03IM");
//
// A value that its field refuses leaves zeros in the record, shows a box and answers False: whoever
// writes a file must then give up the whole file.
//
// A member that takes a format name works with that format; without a name it takes the first
// format in load order that recognises the record. Faults are texts in a collection of the caller,
// which is never emptied.
//
// What the author of a format file must know and format-check cannot tell:
// - Readers trim lines, and strFTO_ExtraerCampo gives an empty text when the last character of a
//   field is missing. A text read by name must not stand last in its format, unless it always fills
//   its width.
// - Whatever a person types freely (telephone, account, postal code) is TXT. Number types are for
//   values that the program writes as digits: one refused value costs the whole record.
// - TXT fields are at least as long as the screens allow.
// - Constants are stored in capitals.
// - booFTO_MAC, booFTO_MAP and strMAC_FTO pass tables over or need them by name: use none in files
//   that are read or written so.
class clsProcesadorFicheros {
public:
    clsProcesadorFicheros();
    ~clsProcesadorFicheros();
    clsProcesadorFicheros(const clsProcesadorFicheros &) = delete;
    clsProcesadorFicheros &operator=(const clsProcesadorFicheros &) = delete;

    // The catalogue. strSeparador is "|" unless set before loading.
    const QString &strSeparador() const { return strSeparador_; }
    void strSeparador(const QString &separador) { strSeparador_ = separador; }
    core::Collection<ClsFormato> &colFormatos() { return colFormatos_; }
    const core::Collection<ClsFormato> &colFormatos() const { return colFormatos_; }
    QString strNombreFormato(int formato) const;

    bool booFormatos_Cargar(const QString &fichero);
    bool booFormatos_Guardar(const QString &fichero);
    bool booTratarFicheroFor(const QString &fichero);
    bool booFicheroFor_GuardarCambios();
    bool booFicheroFor_Guardar(const QString &fichero);

    bool booAgregarFormato(const QString &formato);
    bool booBorrarFormato(const QString &formato);
    bool booModificarFormato(const QString &viejo, const QString &nuevo);
    // Deletes, changes or (without a field name) appends a field. After an edit the positions are
    // old until the next load.
    bool booABM_Campo(const QString &formato, const QString &campo, const Values &datos,
                      bool borrar);
    void InsertarCampoVacio(const QString &formato, const QString &campo);
    bool booValidarCampo(const Values &datos, Values &errores) const;

    void ColeccionFormato(Values &datos) const;
    bool booFormat_Con_Sin_Tabla(Values &datos) const;
    bool booGridCampos_Formato(const QString &formato, Values &lista) const;
    void ResumenFormatos(Values &lista) const;
    void ListaTiposDeCampo(Values &tipos) const;
    void ObtenerDatosFormato(const QString &formato, Values &datos) const;
    int lngLongitudCampo(const QString &formato, const QString &tabla, const QString &campo) const;
    int lngContadorCampo(const QString &formato, const QString &campo) const;
    int lngNumFilasTabla(const QString &formato, const QString &tabla) const;

    // Single fields. Fields outside tables are asked with an empty table name and row 0. Texts are
    // what stands in the record, with all fillings and marks.
    QString strFTO_ExtraerCampo(const QString &registro, const QString &campo,
                                const QString &tabla = {}, int fila = 0,
                                const QString &formato = {}) const;
    int lngFTO_ExtraerCampo(const QString &registro, const QString &campo,
                            const QString &tabla = {}, int fila = 0) const;
    bool booFTO_ExtraerCampo(const QString &registro, const QString &campo,
                             const QString &tabla = {}, int fila = 0) const;
    core::Currency curFTO_ExtraerCampo(const QString &registro, const QString &campo,
                                       const QString &tabla, int fila, bool centimos) const;
    core::Currency curFTO_ExtraerCampoDecimal(const QString &registro, const QString &campo,
                                              const QString &tabla = {}, int fila = 0) const;
    bool booFTO_AsignarValor(QString &registro, const QString &valor, const QString &campo,
                             const QString &tabla = {}, int fila = 0,
                             const QString &formato = {}) const;

    // Checks a record. The extended forms tell which format it belongs to.
    bool booFTO_Validar(const QString &registro, Values &errores) const;
    bool booFTO_Validar_Extendida(const QString &registro, Values &errores, QString &formato) const;
    bool booFTO_VerificarRegistro(const QString &registro, Values &errores,
                                  const QString &formato) const;
    bool booVerificarRegistro(const QString &registro, Values &errores) const
    {
        return booFTO_Validar(registro, errores);
    }
    bool booVerificarRegistro_Extendida(const QString &registro, Values &errores,
                                        QString &formato) const
    {
        return booFTO_Validar_Extendida(registro, errores, formato);
    }

    // From a record to a collection: all texts in order (COL; a table's rows as collections), by
    // counter (MAC: "K_612"), by object and property (MAO), or a list of OBJETO, PROPIEDAD, VALOR
    // (MAP).
    bool booFTO_COL(const QString &registro, Values &datos) const;
    bool booFTO_MAC(const QString &registro, Values &datos, QString &formato) const;
    bool booFTO_MAO(const QString &registro, Values &datos, QString &formato) const;
    bool booFTO_MAP(const QString &registro, Values &datos) const;
    // Appends an entry of CAMPO and VALOR for every field.
    bool booFTO_CamposValoresCOL(const QString &registro, Values &datos,
                                 const QString &formato = {}) const;
    bool booLstbox_Maestro_For(const QString &formato, const Values &maestro, Values &lista) const;
    bool booDescomponerRegistroDatos(const QString &registro, Values &datos) const
    {
        return booFTO_COL(registro, datos);
    }

    // From a collection to a record: by counter, by position or by object and property. A table's
    // rows are sought under its name, each with its values by field name. An empty text when the
    // format is unknown or refused a value.
    QString strMAC_FTO(const QString &formato, const Values &datos) const;
    QString strCOL_FTO(const QString &formato, const Values &datos) const;
    QString strMAO_FTO(const QString &formato, const Values &datos) const;
    QString strMAVAC_FTO(const QString &formato) const; // all fields at their defaults
    QString strGenerarRegistro(const QString &formato, const Values &datos) const
    {
        return strMAC_FTO(formato, datos);
    }
    QString strGenerarRegistroValDefecto(const QString &formato) const
    {
        return strMAVAC_FTO(formato);
    }

    // The items of a line with separators, trimmed, filled up to a number of fields.
    bool booFSP_COL(const QString &registro, Values &datos, const QString &separador,
                    int campos) const;
    bool booDescomponerRegistro(const QString &registro, Values &datos, const QString &separador,
                                int campos) const
    {
        return booFSP_COL(registro, datos, separador, campos);
    }

    // Values as files hold them.
    QString strCUR_FIC(core::Currency valor, int decimales,
                       const QString &separadorDecimales) const;
    QString strLNG_FIC(int valor) const { return QString::number(valor); }
    QString strBOO_FIC_SN(bool valor) const { return valor ? "S" : "N"; }
    QString strBOO_FIC_X(bool valor) const { return valor ? "X" : " "; }

    // Listings, on the printer or into text files. Without a format name all formats are listed.
    bool booObtenerInforme(const QString &formato, Values &informe) const;
    bool booFormato_A_Impresora(core::LinePrinter &impresora, const QString &formato) const;
    bool booFormato_A_Fichero(const QString &formato, const QString &fichero) const;
    bool booCOL_IMP(core::LinePrinter &impresora, const Values &lineas,
                    bool finalizarImpreso) const;
    bool booGenerarImpreso(core::LinePrinter &impresora, const Values &lineas,
                           bool finalizarImpreso) const
    {
        return booCOL_IMP(impresora, lineas, finalizarImpreso);
    }
    bool booCOL_FTX(const QString &fichero, const Values &lineas, bool sinSaltoFinal = false) const;
    bool booGenerarFichero(const QString &fichero, const Values &lineas) const
    {
        return booCOL_FTX(fichero, lineas);
    }
    // Lists the records of a data file whose kinds follow one another as they must.
    void TratarFicheroDatos(const QString &fichero, Values &contenedor) const;

private:
    // The named format or, without a name, the first that recognises the record; nothing when none
    // does.
    const ClsFormato *elegir(const QString &registro, const QString &formato) const;
    // Fills the collection and answers the name of a format that was not named.
    bool leer(const QString &titulo, TipoMaestro modo, const QString &registro, Values &datos,
              const QString &formato, QString *elegido = nullptr) const;
    QString construir(const QString &titulo, TipoMaestro modo, const QString &formato,
                      const Values &datos) const;
    bool cargarLinea(const QString &linea, QString &tablaAbierta);

    QString strSeparador_ = "|";
    core::Collection<ClsFormato> colFormatos_;
    QString ficheroCargado_; // empty until a load succeeded
};

} // namespace files
