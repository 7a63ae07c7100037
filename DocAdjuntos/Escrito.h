#pragma once

#include <QString>

namespace interface {
class clsAgenteInterface;
}

namespace services {
class clsServApp;
}

namespace DocAdjuntos {

// What is known of a letter before it is written.
struct Escrito {
    enum Tipo { Requerimiento, Rectificacion, Recurso, TIPOS };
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
    // Those of the open return; without one they are empty.
    Persona contribuyente{};
    Persona representante{};
    QString strEjercicio{};
    bool booSimplificado = false; // it is about a simplified return
    bool booPruebas = false;      // prints drafts
};

// Shows the main window of the letter and returns when it is closed. Letters are kept in this file.
void MostrarEscrito(const Escrito &datos, services::clsServApp &objServApp,
                    interface::clsAgenteInterface &objAgenteInterface, const QString &strFichero);

} // namespace DocAdjuntos
