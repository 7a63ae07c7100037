#pragma once

#include "ZP200/return/clsCargador.h"
#include "ZP200/run/clsRegistrosDeclaracion.h"
#include "ZP200/run/contexto.h"
#include "ZP200/values/clsCalculos.h"
#include "printing/helpers/clsPDF.h"

namespace ZP200 {

// Takes one return from its records to paper. Whatever is wrong with it stands in its errors.
class clsZP200 {
public:
    clsZP200(Contexto &contexto, const clsRegistrosDeclaracion &registros,
             clsDeclaracionSociedades &objDec)
        : contexto_(contexto), registros_(registros), objDec_(objDec)
    {
    }

    bool booProcesarDeclaracion();

private:
    bool booComprobarFormatoRegistros();
    bool booTratarRegistros();
    bool booTratarTipo(clsCargador &cargador, int tipo);
    bool booTratarCabecera();
    bool booTratarResultado();
    bool booComprobar();
    bool booGenerarCodigo();
    bool booObtenerFicheroPDF();
    bool booPresentar();
    bool booImprimir();
    bool booImprimirDeclaracion(Ejemplar ejemplar, int copias);
    void AvanzarProgreso(int paso, const char *mensaje = nullptr);

    Contexto &contexto_;
    const clsRegistrosDeclaracion &registros_;
    clsDeclaracionSociedades &objDec_;
    bool booInternet_ = false;
    helpers::clsPDF objPDF_; // its pictures are there as long as it lives
    bool booPDFGenerado_ = false;
};

} // namespace ZP200
