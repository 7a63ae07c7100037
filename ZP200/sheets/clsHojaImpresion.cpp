#include "ZP200/sheets/clsHojaImpresion.h"

#include "general/FuncConversionYColecciones.h"
#include "platform/core/text.h"

#include <algorithm>

namespace ZP200 {
namespace {

// In twips.
constexpr int FILA = 200;
constexpr int ADMINISTRADOR = 180;

// A block of an entity: name, address, country, income, administrators.
constexpr std::size_t CAMPOS_BLOQUE = 5;
constexpr std::size_t ADMINISTRADORES_BLOQUE = 6;

} // namespace

clsHojaImpresion::clsHojaImpresion(const clsDefHoja &definicion, const ValoresHoja &valores,
                                   const Desde &desde)
    : definicion_(definicion), valores_(valores)
{
    std::vector<const CampoHoja *> bloques;
    for (const CampoHoja &campo : definicion.colCampos) {
        if (campo.uso == u'P' || campo.uso == u'B')
            agregar(campo, valores.objDec.strPartida(campo.contador));
        else if (campo.uso == u'S' || campo.uso == u'N')
            agregar(campo, valores.colMAC_IMP.text(QString("K_%1").arg(campo.contador)));
        else if (campo.uso == u'T')
            bloques.push_back(&campo);
    }
    for (std::size_t numero = 0; numero < definicion.colListas.size(); ++numero)
        lista(numero, desde);
    if (!bloques.empty())
        entidades(bloques, desde);
}

void clsHojaImpresion::agregar(const CampoHoja &campo, const QString &valor, int bajada)
{
    if (core::blank(valor))
        return;
    celdas_.push_back(
        {campo.px, campo.py + bajada, campo.alineacion, valor, campo.longitud, campo.tipo});
    booImprimible_ = booImprimible_ || campo.esRazon();
}

void clsHojaImpresion::lista(std::size_t numero, const Desde &desde)
{
    const clsDefHoja::Lista &lista = definicion_.colListas[numero];
    // A sheet that continues a list has nothing of the others.
    if (desde.contador != 0 && desde.contador != lista.contador)
        return;
    int filas = 0;
    for (const CampoHoja &campo : definicion_.colCampos) {
        if (campo.lista != static_cast<int>(numero))
            continue;
        const int todas = valores_.objDec.colListados.intFilas(campo.contador);
        filas = std::max(filas, todas);
        for (int fila = desde.lineas; fila < std::min(todas, desde.lineas + lista.lineas); ++fila)
            agregar(campo, valores_.objDec.colListados.strValor(campo.contador, fila),
                    (fila - desde.lineas) * FILA);
    }
    if (filas > desde.lineas + lista.lineas)
        continuar(numero, {lista.contador, desde.lineas + lista.lineas, 0, 0});
}

void clsHojaImpresion::entidades(const std::vector<const CampoHoja *> &bloques, const Desde &desde)
{
    const std::vector<clsTFI> &todas = valores_.objDec.colTFI;
    std::size_t entidad = desde.entidad;
    std::size_t administrador = desde.administrador;
    bool empieza = true; // on this sheet
    for (std::size_t campo = 0; entidad < todas.size(); campo += CAMPOS_BLOQUE) {
        if (campo + CAMPOS_BLOQUE > bloques.size())
            return continuar(0, {bloques.front()->contador, 0, entidad, administrador});
        const clsTFI &tfi = todas[entidad];
        agregar(*bloques[campo], tfi.strNombre);
        if (empieza) {
            agregar(*bloques[campo + 1], tfi.strDomicilio);
            agregar(*bloques[campo + 2], tfi.strCodPais);
            agregar(*bloques[campo + 3], general::strCurrencyMEM_PAN(tfi.curImporteRenta, true, 2));
        }
        const auto nombres = static_cast<std::size_t>(tfi.colAdministradores.size());
        for (std::size_t k = 0; k < ADMINISTRADORES_BLOQUE && administrador < nombres; ++k)
            agregar(*bloques[campo + 4],
                    tfi.colAdministradores[static_cast<qsizetype>(administrador++)],
                    static_cast<int>(k) * ADMINISTRADOR);
        empieza = administrador >= nombres;
        if (empieza) {
            ++entidad;
            administrador = 0;
        }
    }
}

void clsHojaImpresion::continuar(std::size_t lista, const Desde &desde)
{
    if (lista < definicion_.colListas.size())
        otras_.push_back({definicion_.colListas[lista].strPaginaSiguiente, desde});
}

} // namespace ZP200
