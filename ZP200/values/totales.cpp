#include "ZP200/values/totales.h"

#include "ZP200/return/listasDeducciones.h"
#include "general/FuncConversionYColecciones.h"

namespace ZP200 {
namespace {

void guardar(clsDeclaracionSociedades &dec, int partida, core::Currency importe)
{
    dec.strPartida(partida, general::strCurrencyMEM_PAN(importe, true, 2));
}

// What a list has of this year, generated, applied or pending.
core::Currency curActual(clsDeclaracionSociedades &dec, const ListaDeducciones &lista,
                         std::size_t importe)
{
    const auto &sumandos = lista.sumandos[importe];
    if (sumandos[0] == 0)
        return dec.curPartida(lista.actual[importe]);
    core::Currency suma;
    for (const int sumando : sumandos)
        suma += dec.curPartida(sumando);
    guardar(dec, lista.actual[importe], suma);
    return suma;
}

} // namespace

void calcularTotales(clsDeclaracionSociedades &dec)
{
    for (const ListaDeducciones &lista : LISTAS_DEDUCCIONES) {
        // This year's double taxation has boxes of its own, whether older rows follow or not.
        const bool sinFilas = lista.datosActual[0] != 0;
        if (!dec.booExisteApartado(lista.tipo) && !sinFilas)
            continue;
        for (std::size_t i = 0; i < lista.total.size(); ++i) {
            core::Currency total = curActual(dec, lista, i);
            if (const QStringList *valores = dec.colListados.buscar(lista.columnas.importes[i]))
                for (const QString &valor : *valores)
                    total += general::curPAN_MEM(valor, 2);
            guardar(dec, lista.total[i], total);
        }
    }
}

} // namespace ZP200
