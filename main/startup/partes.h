#pragma once

#include <QStringList>

#include <memory>

// Parts of the suite that the main program calls without knowing them. One that is not there yet is
// none: its commands then say so and change nothing.
namespace startup {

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
    std::unique_ptr<Letters> letters{};
};

// Tells that a command has nothing behind it yet.
void noDisponible(const QString &strCaption);

} // namespace startup
