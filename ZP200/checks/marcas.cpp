#include "ZP200/checks/marcas.h"

#include "general/clsControlMarcas.h"

namespace ZP200 {

bool booComprobarMarcas(clsDeclaracionSociedades &dec)
{
    // Box 33 is the number of the group, between the marks.
    const auto partida = [](int marca) { return marca < 25 ? marca + 8 : marca + 9; };
    const general::clsControlMarcas marcas;
    bool compatibles = true;
    for (int una = 10; una <= 33; ++una)
        for (int otra = una + 1; otra <= 33; ++otra)
            if (dec.strPartida(partida(una)) == u"X" && dec.strPartida(partida(otra)) == u"X" &&
                !marcas.booCompruebaIncomp(partida(una), partida(otra))) {
                compatibles = false;
                dec.ColeccionarError("214", QString("(%1,%2).").arg(una).arg(otra));
            }
    return compatibles;
}

} // namespace ZP200
