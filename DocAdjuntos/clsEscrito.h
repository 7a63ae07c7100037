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
    void ProponerPersonas(const services::Registros &registros);
    // Brings what is known of whoever bears the number that was typed. A first number only fills
    // what is empty. After another one nothing stays that came with that one.
    void CompletarPersona(services::clsRegistro &persona);
    // Stores what was changed since Cargar in these items of the letter, and in its persons if they
    // are among the records; all else stays as somebody else may have stored it meanwhile. Asks
    // before it replaces what somebody else changed too, and then answers whether it is stored.
    bool Guardar(const services::Registros &registros, const QStringList &colCampos);

    // The stored letters of this kind: those of the company, if there is one, or all.
    std::shared_ptr<services::clsListaRegistros> Lista(bool booPorNIF);

private:
    // Some items of a record that is to be stored.
    struct Parte {
        QString strRegistro;
        QStringList colCampos;
    };
    // An item that two users changed, as the other one stored it.
    struct Choque {
        QString strRegistro;
        QString strCampo;
        QString strXValor;
    };

    std::shared_ptr<services::clsRegistro> registro(const QString &strNombre) const;
    services::clsAccesoBD acceso(const QString &strNombre) const;
    bool booLeer(services::clsRegistro &registro, const QString &strAcceso);
    std::shared_ptr<services::clsRegistro> escrito();
    bool booLeerPersona(services::clsRegistro &persona);
    void Proponer(services::clsRegistro &persona) const;
    int intEjecutar(const services::clsAccesoBD::Sentencia &sentencia);
    std::shared_ptr<services::clsRegistro>
    combinar(const Parte &parte, const services::clsRegistro &nuevo, std::vector<Choque> &choques);
    void GuardarPersona(const services::clsRegistro &persona);
    void GuardarEscrito(services::clsRegistro &fila);
    std::vector<Choque> intentarGuardar(const services::Registros &registros,
                                        const std::vector<Parte> &partes);
    bool booReemplazar(const std::vector<Choque> &choques) const;

    services::clsServApp &objServApp_;
    Escrito datos_;
    core::Database base_;
    int lngSecuencia_ = 0;
    bool booConPersonas_ = false;
    // The records of the section that is open: as they were stored when it was opened, and what it
    // shows without the user having typed it.
    services::Registros leidos_;
    services::Registros mostrados_;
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
