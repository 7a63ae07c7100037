#include "ZP200/barcode/clsRegistrosPDF.h"

#include "ZP200/barcode/campos.h"
#include "general/FuncConversionYColecciones.h"
#include "general/General.h"
#include "general/taxreturn.h"
#include "platform/core/dates.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

namespace ZP200 {
namespace {

// The tonnage regime. What has no box is 0.
constexpr struct {
    const char *propiedad;
    int partida;
    int digitos;
} buques[] = {
    {"NUM_BUQUES", 2054, 9},   {"NUM_BUQUES_1", 2027, 9}, {"NUM_BUQUES_2", 2030, 9},
    {"NUM_BUQUES_3", 2033, 9}, {"NUM_BUQUES_4", 2036, 9}, {"TONELADAS_1", 2028, 15},
    {"TONELADAS_2", 2031, 15}, {"TONELADAS_3", 2034, 15}, {"TONELADAS_4", 2037, 15},
    {"DIAS_1", 2029, 9},       {"DIAS_2", 2032, 9},       {"DIAS_3", 2035, 9},
    {"DIAS_4", 2038, 9},       {"BASE_IMP", 2039, 15},    {"TRAN_BUQUES", 0, 15},
    {"COMPENSACION", 0, 15},   {"BASE_RDO", 0, 15},
};

// The formats of a list's record: "A042A1" becomes S04 and S042A1.
QStringList formatosDe(const QString &tipo)
{
    if (tipo == u"A05")
        return {"S05"};
    if (tipo == u"A09INCPB")
        return {"S08", "S08I"};
    if (tipo == u"A09OTCOR")
        return {"S08", "S08C"};
    if (tipo == u"A09OBSER")
        return {"S08", "S08O"};
    if (tipo.startsWith("A10"))
        return {"S09", "S09" + tipo.sliced(3)};
    return {u'S' + tipo.sliced(1, 2), u'S' + tipo.sliced(1)};
}

// The companies that make up the volume of operations share records of their own.
bool booGrupo(const QString &tipo)
{
    return tipo == u"A111" || tipo == u"A112";
}

// "310103" of 31/01/2003, or turned round.
QString strFecha(const QString &texto, const QString &forma)
{
    const QDate fecha = core::readDate(texto);
    if (!fecha.isValid())
        throw core::Error(core::Error::TypeMismatch, {}, texto);
    return fecha.toString(forma);
}

} // namespace

bool clsRegistrosPDF::booGenerar(bool booInternet)
{
    core::Steps steps("Generar Registros PDF");
    steps.run([&] {
        generarCabecera(booInternet);
        for (const clsApartado &apartado :
             definiciones_.Apartados.colApartados(dec_.strFormulario()))
            if (apartado.strApartado != u"NAV")
                generarPartidas(apartado);
        // Lists of deductions come behind all others, each with its totals.
        for (const clsDeclaracionSociedades::Fila &fila : dec_.colFilas)
            if (!fila.strTipo.startsWith("A1"))
                generarFila(fila);
        for (const ListaDeducciones &lista : LISTAS_DEDUCCIONES) {
            for (const clsDeclaracionSociedades::Fila &fila : dec_.colFilas)
                if (fila.strTipo == QLatin1String(lista.tipo))
                    generarFila(fila);
            if (dec_.booExisteApartado(lista.tipo))
                generarTotales(lista);
        }
        generarGrupos();
        for (const clsDeclaracionSociedades::Fila &fila : dec_.colFilas)
            if (fila.strTipo.startsWith("A11") && !booGrupo(fila.strTipo))
                generarFila(fila);
        if (dec_.booMarcada(1886))
            generarBuques();
    });
    return steps.ok();
}

void clsRegistrosPDF::guardar(const QString &propiedad, const QString &valor)
{
    if (!dec_.AsignarValor("PDF", propiedad, valor))
        throw core::Error(core::Error::InvalidCall, {}, propiedad);
}

files::Values clsRegistrosPDF::valores(const QString &objeto) const
{
    files::Values mac;
    if (!dec_.booObtenerMAC_FIC(mac, objeto))
        throw core::Error(core::Error::InvalidCall, {}, objeto);
    return mac;
}

QString clsRegistrosPDF::strRegistro(const QStringList &formatos, const files::Values &mac) const
{
    QString registro;
    for (const QString &formato : formatos) {
        const QString parte = definiciones_.FormatosPDF.strMAC_FTO(formato, mac);
        if (parte.isEmpty())
            throw core::Error(core::Error::InvalidCall, {}, formato);
        registro += parte;
    }
    return registro;
}

void clsRegistrosPDF::generarCabecera(bool booInternet)
{
    const auto cabecera = [&](const char *propiedad) {
        return dec_.strValor("CABECERA", propiedad);
    };
    const bool local =
        dec_.strPartida(12) == QString::number(general::ARDENIA_CODE).rightJustified(3, u'0');
    guardar("TIPO_OPER", "3");
    guardar("COD_APL", dec_.strModelo() == u"200" ? "C0" : "C2");
    guardar("ELEMENTOS", cabecera("ESCALERA_ENT") + cabecera("PISO_ENT") + cabecera("MANO_ENT"));
    guardar("TIP_MUN", local ? " " : "/");
    guardar("CGO_MUN", local ? dec_.strPartida(484) : QString());
    guardar("IMP_ING_DEV", strValorNoEmpaquetado(strConSigno(dec_.strRdoPdf(), 11)));
    dec_.booAlmacenarPDF(strRegistro({"S01"}, valores()));

    guardar("FECHA_DESDE", strFecha(cabecera("FECHA_INI"), "yyMMdd"));
    guardar("FECHA_HASTA", strFecha(cabecera("FECHA_FIN"), "yyMMdd"));
    guardar("OR_GRAV", booInternet ? "2" : "1");
    guardar("LEIDO_PDF", booInternet ? "" : "S");
    guardar("OR_GRAV_PDF", dec_.strProcedencia());
    guardar("VERSION", QString::number(version_.mayor));
    guardar("SUB_VERSION", QString::number(version_.menor));
    guardar("GRUPO", core::upper(dec_.strPartida(33)));
}

// The number that the bar code has for a box; empty for none.
QString clsRegistrosPDF::strValorCaja(const clsApartado::Caja &caja) const
{
    const QString valor = dec_.strPartida(caja.contador);
    if (caja.strTipo == u"MR")
        return valor == u"X" ? "1" : "";
    if (caja.strTipo == u"FE")
        return valor.isEmpty() ? QString() : strFecha(valor, "ddMMyy");
    // On paper some have two decimals.
    const bool decimales = caja.strTipo == u"N3" || caja.strTipo == u"PR";
    const QString cifras = general::strQuitarDecimalesYMiles(
        decimales ? general::strCurrencyMEM_PAN(general::curPAN_MEM(valor, 3), false, 3) : valor);
    return booCero(cifras) ? QString() : cifras;
}

void clsRegistrosPDF::generarPartidas(const clsApartado &apartado)
{
    const bool numeros = apartado.strApartado == u"000";
    const QString formato = numeros ? "S02" : "S03";
    const int digitos = numeros ? 8 : 14;
    const auto entrada = [&](int partida, const QString &valor) {
        return strValorEmpaquetado(strConSigno(QString::number(partida), 4)) +
               strValorEmpaquetado(strConSigno(valor, digitos));
    };
    QStringList entradas;
    for (const clsApartado::Caja &caja : apartado.colCajas)
        if (const QString valor = strValorCaja(caja); !valor.isEmpty())
            entradas += entrada(definiciones_.Contadores.intPartida(caja.contador), valor);
    if (entradas.isEmpty())
        return;

    const QString vacia = entrada(0, "0");
    const qsizetype filas =
        definiciones_.FormatosPDF.lngLongitudCampo(
            formato, {}, numeros ? "TABLA_PARTIDAS_NUM" : "TABLA_PARTIDAS_IMP") /
        vacia.size();
    while (entradas.size() % filas != 0)
        entradas += vacia;
    guardar("NUM_HOJA", apartado.strApartado);
    const files::Values mac = valores();
    for (qsizetype primera = 0; primera < entradas.size(); primera += filas)
        dec_.booAlmacenarPDF(strRegistro({formato + "I"}, mac) +
                             entradas.sliced(primera, filas).join(QString()) +
                             strRegistro({formato + "II"}, mac));
}

void clsRegistrosPDF::generarFila(const clsDeclaracionSociedades::Fila &fila)
{
    const objects::clsgestorObjetos &objetos = definiciones_.Objetos;
    const QString &objeto = fila.strObjeto;
    files::Values mac = valores();
    for (const QString &propiedad : objetos.ObtenerListaPropiedades(objeto)) {
        if (!objetos.booSubPartida(objeto, propiedad))
            continue;
        const int contador = objetos.lngContador(objeto, propiedad);
        const int longitud = objetos.lngLongitudSalida(objeto, propiedad);
        const QString salida = objetos.strTipoSalida(objeto, propiedad);
        QString valor = dec_.colListados.strValor(contador, fila.intFila);
        if (salida == u"E")
            valor = strValorEmpaquetado(strConSigno(valor, longitud));
        else if (salida == u"D")
            valor = general::strAlinNumeroDer(general::strQuitarDecimalesYMiles(valor), longitud);
        mac.add(valor, QString("K_%1").arg(contador));
    }
    dec_.booAlmacenarPDF(strRegistro(formatosDe(fila.strTipo), mac));
}

void clsRegistrosPDF::generarTotales(const ListaDeducciones &lista)
{
    const auto generar = [&](const ListaDeducciones::Importes &importes,
                             const std::array<int, 3> &datos, const QString &ejercicio) {
        if (std::ranges::all_of(importes,
                                [&](int partida) { return dec_.curPartida(partida) == 0; }))
            return;
        guardar("CLAVE", QString(lista.tipo).last(1));
        guardar("EJ_ORIGEN", ejercicio);
        static constexpr const char *textos[] = {"TOT_NORM", "TOT_CONC", "TOT_ULT_ANO"};
        static constexpr const char *totales[] = {"TOT_IM_INICIAL", "TOT_IM_APLICADO",
                                                  "TOT_IM_PENDIENTE"};
        for (std::size_t i = 0; i < importes.size(); ++i) {
            guardar(textos[i], dec_.strPartida(datos[i]));
            guardar(totales[i], strValorEmpaquetado(strConSigno(dec_.strPartida(importes[i]), 15)));
        }
        dec_.booAlmacenarPDF(strRegistro({"S09", "S09T"}, valores()));
    };
    generar(lista.actual, lista.datosActual, QString::number(general::TAX_YEAR));
    generar(lista.total, {}, "9999");
}

// The volume of operations, with the companies of the group that make it up: five a record, those
// of the first list before those of the second.
void clsRegistrosPDF::generarGrupos()
{
    constexpr int nifs = 5;
    const auto generar = [&](const QString &lista, const QStringList &empresas) {
        guardar("VOLUMEN",
                strValorEmpaquetado(strConSigno(dec_.strPartida(general::GROUP_VOLUME), 15)));
        guardar("LISTA", lista);
        for (int i = 0; i < nifs; ++i)
            guardar(QString("NIF_%1").arg(i + 1), empresas.value(i));
        dec_.booAlmacenarPDF(strRegistro({"S10"}, valores()));
    };
    bool alguna = false;
    for (const auto &[lista, contador] : {std::pair("1", 5249), std::pair("2", 5250)})
        if (const QStringList *empresas = dec_.colListados.buscar(contador))
            for (qsizetype i = 0; i < empresas->size(); i += nifs, alguna = true)
                generar(lista, empresas->mid(i, nifs));
    if (!alguna && dec_.curPartida(general::GROUP_VOLUME) != 0)
        generar("1", {});
}

void clsRegistrosPDF::generarBuques()
{
    for (const auto &[propiedad, partida, digitos] : buques)
        guardar(propiedad, strValorNoEmpaquetado(strConSigno(dec_.strPartida(partida), digitos)));
    dec_.booAlmacenarPDF(strRegistro({"SA"}, valores()));
}

} // namespace ZP200
