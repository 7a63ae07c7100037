#include "ZP200/checks/deducciones.h"

#include "ZP200/return/clsDeclaracionSociedades.h"
#include "ZP200/return/listasDeducciones.h"
#include "general/FuncConversionYColecciones.h"
#include "general/taxreturn.h"

namespace ZP200 {

bool booValidarDatosRegA10(const Contexto &contexto, clsDeclaracionSociedades &objDec,
                           const QString &registro)
{
    const int clave = registro.mid(3).toInt();
    const auto &lista = LISTAS_DEDUCCIONES[clave - 1].columnas;
    const auto texto = [&](int contador) { return objDec.colListados.strUltimo(contador); };
    const auto importe = [&](int contador) { return general::curPAN_MEM(texto(contador), 2); };
    const auto ano = [&](int contador) { return general::lngPAN_MEM(texto(contador)); };
    const auto &[columnaGenerado, columnaAplicado, columnaPendiente] = lista.importes;
    const core::Currency generado = importe(columnaGenerado);
    const core::Currency aplicado = importe(columnaAplicado);
    const int ejercicio = ano(lista.ejercicio);
    const int primero = ano(lista.primerEjercicio);
    const int ultimo = ano(lista.ultimoEjercicio);

    const bool diferimiento = lista.primerEjercicio != 0;
    const clsConceptoGestor &conceptos =
        diferimiento ? contexto.conceptosDiferimiento : contexto.conceptosDeduccion;
    const QString concepto = texto(lista.concepto);
    const QString nombre = conceptos.strDescripcion(concepto, contexto.run.strIdioma());

    bool booCorrecto = true;
    const auto prohibir = [&](bool fallo, const char *codigo) {
        if (!fallo)
            return;
        booCorrecto = false;
        objDec.ColeccionarError(
            codigo, QString("[%1 - %2]").arg(ejercicio).arg(nombre.isEmpty() ? concepto : nombre));
    };
    if (generado <= core::Currency())
        prohibir(true, "230");
    else if (aplicado > generado)
        prohibir(true, "231");
    else
        prohibir(generado - aplicado != importe(columnaPendiente), "232");
    if (clave == 1)
        return booCorrecto;

    if (diferimiento) {
        prohibir(ejercicio > primero, "237");
        prohibir(primero > ultimo, "238");
    } else if (lista.ultimoEjercicio) {
        prohibir(ejercicio > ultimo, "236");
    } else {
        prohibir(ejercicio > general::TAX_YEAR, "229");
    }
    prohibir(lista.ultimoEjercicio && ultimo < general::TAX_YEAR, "239");

    const auto validez = conceptos.validar({concepto, texto(lista.normativa), ejercicio, primero});
    using Validez = clsConceptoGestor::Validez;
    prohibir(validez == Validez::SinConcepto, diferimiento ? "228" : "227");
    prohibir(validez == Validez::OtraNormativa, diferimiento ? "509" : "508");
    prohibir(validez == Validez::OtroEjercicio, diferimiento ? "511" : "510");
    if (lista.ultimoEjercicio) // only these lists have a column for it
        objDec.colListados.intGuardar(objDec.colFilas.back().strObjeto, "DESCRIPCION", nombre);
    return booCorrecto;
}

} // namespace ZP200
