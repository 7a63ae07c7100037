#pragma once

#include <QStringList>

#include <memory>

// Parts of the suite that the main program calls without knowing them. One that is not there yet is
// none: its commands then say so and change nothing.
namespace startup {

// The kind of installation, local or in a network, and the working folder that comes with it.
class Installation {
public:
    virtual ~Installation() = default;
    // Asks the user on the first start. False ends the program.
    virtual bool booCompletarInstalacion() = 0;
    virtual QString strCarpetaTrabajo() const = 0;
};

// The users of a network installation. Without it there is one user, and he may do everything.
class Network {
public:
    virtual ~Network() = default;
    virtual bool booConectarAccesoCompartido() = 0;
    virtual bool booConectarAccesoExclusivo() = 0;
};

// Each shows its windows and returns when they are closed.
class Backup {
public:
    virtual ~Backup() = default;
    virtual void HacerCopiaSeguridad() = 0;
    virtual void RecuperarCopiaSeguridad() = 0;
};

// Returns on their way to and from other folders.
class Transfer {
public:
    virtual ~Transfer() = default;
    virtual void Exportar(const QStringList &colFicheros) = 0;
    virtual void Importar() = 0;
};

// A letter that accompanies a return.
struct Escrito {
    enum Tipo { Requerimiento, Rectificacion, Recurso };
    struct Persona {
        QString strNIF{};
        QString strNombre{};
        QString strDomicilio{};
        QString strNumero{};
        QString strPiso{};
        QString strCPO{};
        QString strMunicipio{};
        QString strProvincia{};
        QString strTelefono{};
    };

    Tipo tipo;
    QStringList colConceptos{}; // what it can be about; an appeal has none
    QString strOrgano{};        // the office it goes to
    Persona contribuyente{};
    Persona representante{};

    QString strIdioma{};
    QString strModelo = "200";
    bool booPruebas = false;
    QString strEjercicio{};
    QString strBaseDatos = "QKVX03.MDB";
};

class Letters {
public:
    virtual ~Letters() = default;
    virtual void Mostrar(const Escrito &escrito) = 0;
};

struct Partes {
    std::unique_ptr<Installation> installation{};
    std::unique_ptr<Network> network{};
    std::unique_ptr<Backup> backup{};
    std::unique_ptr<Transfer> transfer{};
    std::unique_ptr<Letters> letters{};
};

// Tells that a command has nothing behind it yet.
void noDisponible(const QString &strCaption);

} // namespace startup
