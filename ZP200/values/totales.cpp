#include "ZP200/values/totales.h"

#include "general/FuncConversionYColecciones.h"

namespace ZP200 {
namespace {

// A box, the column of the list and the boxes whose sum it holds. Later rows use earlier ones.
struct Total {
    const char *lista;
    int partida;
    int columna;
    int sumandos[4] = {};
};
constexpr Total totales[] = {
    {"A101", 1816, 5202},
    {"A101", 1817, 5203},
    {"A101", 1818, 5204},
    {"A102", 1798, 5208, {1795}},
    {"A102", 1799, 5209, {1796}},
    {"A102", 1800, 5210, {1797}},
    {"A103", 1812, 5214, {1809}},
    {"A103", 1813, 5215, {1810}},
    {"A103", 1814, 5216, {1811}},
    {"A104", 1831, 0, {619, 1184, 509, 506}},
    {"A104", 1832, 0, {620, 1185, 510, 507}},
    {"A104", 1833, 0, {621, 1186, 511, 508}},
    {"A104", 1871, 5222, {1831}},
    {"A104", 1872, 5223, {1832}},
    {"A104", 1873, 5224, {1833}},
    {"A105", 1842, 0, {648}},
    {"A105", 1843, 0, {649}},
    {"A105", 1844, 0, {650}},
    {"A105", 1845, 5229, {1842}},
    {"A105", 1846, 5230, {1843}},
    {"A105", 1847, 5231, {1844}},
    {"A106", 1857, 5238},
    {"A106", 1858, 5239},
    {"A106", 1859, 5240},
    {"A107", 1868, 5246},
    {"A107", 1869, 5247},
    {"A107", 1870, 5248},
};

// This year's double taxation has boxes of its own, whether older rows follow or not.
bool booSinFilas(const QString &lista)
{
    return lista == u"A102" || lista == u"A103";
}

} // namespace

void calcularTotales(clsDeclaracionSociedades &dec)
{
    for (const auto &[lista, partida, columna, sumandos] : totales) {
        if (!dec.booExisteApartado(lista) && !booSinFilas(lista))
            continue;
        core::Currency total;
        if (const QStringList *valores = dec.colListados.buscar(columna))
            for (const QString &valor : *valores)
                total += general::curPAN_MEM(valor, 2);
        for (const int sumando : sumandos)
            total += dec.curPartida(sumando);
        dec.strPartida(partida, general::strCurrencyMEM_PAN(total, true, 2));
    }
}

} // namespace ZP200
