#include "ZP200/checks/deducciones.h"

#include "ZP200/return/clsDeclaracionSociedades.h"
#include "general/FuncConversionYColecciones.h"
#include "general/taxreturn.h"

namespace ZP200 {
namespace {

// The columns of a list by their counters; 0 for none.
struct ListaA10 {
    const char *objeto;
    int generado, aplicado, pendiente;
    int ejercicio, primerEjercicio, ultimoEjercicio;
    int normativa, concepto;
};
constexpr ListaA10 listas[] = {{"", 5202, 5203, 5204, 5200, 0, 0, 0, 5301},
                               {"", 5208, 5209, 5210, 5205, 0, 0, 5206, 5302},
                               {"", 5214, 5215, 5216, 5211, 0, 0, 5212, 6026},
                               {"DED_CON_LIM", 5222, 5223, 5224, 5217, 0, 5221, 5218, 5219},
                               {"DED_SIN_LIM", 5229, 5230, 5231, 5225, 0, 5228, 5226, 5227},
                               {"DIF_CON_LIM", 5238, 5239, 5240, 5232, 5236, 5237, 5233, 5234},
                               {"DIF_SIN_LIM", 5246, 5247, 5248, 5241, 5244, 5245, 5242, 5243}};

} // namespace

bool booValidarDatosRegA10(const Contexto &contexto, clsDeclaracionSociedades &objDec,
                           const QString &registro, int numRegistro)
{
    const int clave = registro.mid(3).toInt();
    const ListaA10 &lista = listas[clave - 1];
    const auto texto = [&](int contador) { return objDec.colListados.strUltimo(contador); };
    const auto importe = [&](int contador) { return general::curPAN_MEM(texto(contador), 2); };
    const auto ano = [&](int contador) { return general::lngPAN_MEM(texto(contador)); };
    const core::Currency generado = importe(lista.generado);
    const core::Currency aplicado = importe(lista.aplicado);
    const int ejercicio = ano(lista.ejercicio);
    const int primero = ano(lista.primerEjercicio);
    const int ultimo = ano(lista.ultimoEjercicio);

    bool booCorrecto = true;
    const auto prohibir = [&](bool fallo, const char *codigo) {
        if (!fallo)
            return;
        booCorrecto = false;
        objDec.ColeccionarError(
            codigo, QString("[A10: Clave = %1 - Registro %2]").arg(clave).arg(numRegistro));
    };
    if (generado <= core::Currency())
        prohibir(true, "230");
    else if (aplicado > generado)
        prohibir(true, "231");
    else
        prohibir(generado - aplicado != importe(lista.pendiente), "232");
    if (clave == 1)
        return booCorrecto;

    const bool diferimiento = lista.primerEjercicio != 0;
    if (diferimiento) {
        prohibir(ejercicio > primero, "237");
        prohibir(primero > ultimo, "238");
    } else if (lista.ultimoEjercicio) {
        prohibir(ejercicio > ultimo, "236");
    } else {
        prohibir(ejercicio > general::TAX_YEAR, "229");
    }
    prohibir(lista.ultimoEjercicio && ultimo < general::TAX_YEAR, "239");

    QString descripcion;
    const clsConceptoGestor &conceptos =
        diferimiento ? contexto.conceptosDiferimiento : contexto.conceptosDeduccion;
    const auto validez =
        conceptos.validar({texto(lista.concepto), texto(lista.normativa), ejercicio, primero},
                          contexto.run.strIdioma(), descripcion);
    using Validez = clsConceptoGestor::Validez;
    prohibir(validez == Validez::SinConcepto, diferimiento ? "228" : "227");
    prohibir(validez == Validez::OtraNormativa, diferimiento ? "509" : "508");
    prohibir(validez == Validez::OtroEjercicio, diferimiento ? "511" : "510");
    if (*lista.objeto)
        objDec.colListados.intGuardar(lista.objeto, "DESCRIPCION", descripcion);
    return booCorrecto;
}

} // namespace ZP200
