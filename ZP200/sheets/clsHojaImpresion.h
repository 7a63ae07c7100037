#pragma once

#include "ZP200/return/clsDeclaracionSociedades.h"
#include "ZP200/sheets/clsDefHojas.h"
#include "printing/print/clsCampoImpresion.h"

namespace ZP200 {

// What can stand on a sheet.
struct ValoresHoja {
    const clsDeclaracionSociedades &objDec;
    files::Values colMAC_IMP; // of the objects, by counter ("K_5401")
};

// One sheet of a form with its values at their places.
class clsHojaImpresion {
public:
    // Where a list goes on, or the blocks of foreign entities.
    struct Desde {
        int contador = 0; // of the list; 0 on the first sheet
        int lineas = 0;   // already printed
        std::size_t entidad = 0;
        std::size_t administrador = 0;
    };
    struct Continuacion {
        QString strPagina;
        Desde desde;
    };

    clsHojaImpresion(const clsDefHoja &definicion, const ValoresHoja &valores)
        : clsHojaImpresion(definicion, valores, Desde())
    {
    }
    clsHojaImpresion(const clsDefHoja &definicion, const ValoresHoja &valores, const Desde &desde);

    const clsDefHoja &definicion() const { return definicion_; }
    // Whether it says something that is worth a sheet.
    bool booImprimible() const { return booImprimible_; }
    const std::vector<print::CeldaAnexo> &colDatosImpresion() const { return celdas_; }
    const std::vector<Continuacion> &colOtrasPaginas() const { return otras_; }

private:
    void agregar(const CampoHoja &campo, const QString &valor, int bajada = 0);
    void lista(std::size_t numero, const Desde &desde);
    void entidades(const std::vector<const CampoHoja *> &bloques, const Desde &desde);
    void continuar(std::size_t lista, const Desde &desde);

    const clsDefHoja &definicion_;
    const ValoresHoja &valores_;
    std::vector<print::CeldaAnexo> celdas_;
    std::vector<Continuacion> otras_;
    bool booImprimible_ = false;
};

} // namespace ZP200
