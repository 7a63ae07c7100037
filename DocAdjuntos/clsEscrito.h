#pragma once

#include "DocAdjuntos/Escrito.h"
#include "platform/core/database.h"
#include "services/clsAccesoBD.h"
#include "services/clsDefPantalla.h"
#include "services/clsListaRegistros.h"

#include <optional>
#include <vector>

namespace DocAdjuntos {

// A form of the letter, and how many lines of the two long texts stand on it.
struct Hoja {
    int intCodigo;
    int intAlegacion;
    int intDocumentacion;
};

// What tells the kinds of letters apart.
struct Clase {
    QString strTabla;
    QString strPantalla; // the main window
    std::vector<Hoja> hojas;
    int intAncho;        // characters in a line of the forms
    int intMensajeLista; // title of the printed list; the next message counts its rows
};

// One letter in the file of letters, with the persons that it names: the records ESCRITO,
// CONTRIBUYENTE and REPRESENTANTE. What fails throws, and nothing stored has changed then.
class clsEscrito {
public:
    clsEscrito(services::clsServApp &objServApp, Escrito datos);

    // Tells why it cannot, and tries again as long as the user wants to.
    bool booAbrir(const QString &strFichero);

    const Escrito &datos() const { return datos_; }
    const Clase &clase() const;
    services::clsServApp &objServApp() const { return objServApp_; }

    // Its number among those of its kind; 0 until it is saved for the first time.
    int lngSecuencia() const { return lngSecuencia_; }
    // Goes on with a stored letter.
    void Retomar(int lngSecuencia);

    // As it is stored. What is not there yet is empty.
    services::Registros Cargar();
    // Until a letter has its persons they are those of the return.
    void ProponerPersonas(const services::Registros &registros) const;
    // Fills what is still empty of a person from what is stored of whoever bears this number. Saved
    // without it, he would lose it in all other letters.
    void CompletarPersona(services::clsRegistro &persona);
    // Stores these items of the letter, and its persons if they are among the records. All other
    // items stay as somebody else may have stored them meanwhile.
    void Guardar(const services::Registros &registros, const QStringList &colCampos);

    // The stored letters of this kind: those of the company, if there is one, or all.
    std::shared_ptr<services::clsListaRegistros> Lista(bool booPorNIF);

private:
    std::shared_ptr<services::clsRegistro> registro(const char *strNombre) const;
    services::clsAccesoBD acceso(const QString &strNombre) const;
    bool booLeer(services::clsRegistro &registro, const QString &strAcceso);
    std::shared_ptr<services::clsRegistro> escrito();
    int intEjecutar(const services::clsAccesoBD::Sentencia &sentencia);
    void GuardarPersona(const services::clsRegistro &persona, const char *strAcceso);

    services::clsServApp &objServApp_;
    Escrito datos_;
    core::Database base_;
    int lngSecuencia_ = 0;
    bool booConPersonas_ = false;
};

// The first thing that the user must put right in the items that a screen shows.
struct Falta {
    QString strMensaje;
    QString strCampo;
    QString strRegistro;
};
std::optional<Falta> faltaEn(const services::clsDefPantalla &defPantalla,
                             const services::Registros &registros,
                             services::clsServApp &objServApp);

} // namespace DocAdjuntos
