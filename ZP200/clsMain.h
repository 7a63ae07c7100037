#pragma once

#include "ZP200/return/clsDeclaracionSociedades.h"
#include "ZP200/run/clsRegistrosDeclaracion.h"
#include "ZP200/run/contexto.h"

namespace ZP200 {

// A run of the module: reads the data file, treats one return after the other, and says how it went
// in the error file.
class clsMain {
public:
    // The parameter file; without one the user is asked for the parameters.
    void RealizarDeclaracion(const QString &parametros);

private:
    struct Declaracion {
        explicit Declaracion(const Contexto &contexto)
            : objDec(std::make_unique<clsDeclaracionSociedades>(contexto.definiciones.Objetos))
        {
        }

        clsRegistrosDeclaracion registros;
        std::unique_ptr<clsDeclaracionSociedades> objDec;
        bool booCompleta = true; // no record was refused
    };

    bool booInicializarObjetos(const QString &parametros);
    bool booCargarParametros(const QString &parametros);
    bool booCargarDefiniciones();
    bool booComprobarFicheroDatos();
    bool booProcesarDatos();
    bool booTratarDeclaracion(Declaracion &declaracion);

    Contexto contexto_;
    QString strReferenciaErrores_;
};

} // namespace ZP200
