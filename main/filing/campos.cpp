#include "main/filing/campos.h"

#include "files/clsProcesadorFicheros.h"
#include "general/KVG_COMUN.h"
#include "general/taxreturn.h"
#include "main/filing/funciones.h"
#include "platform/core/error.h"
#include "platform/core/notices.h"
#include "platform/core/text.h"

namespace filing {

using core::Currency;
using services::clsDefRegistroItem;
using services::clsRegistro;

namespace {

QStringList texto(const clsRegistro &r, const clsDefRegistroItem &i)
{
    return {r.strValor(i.intIndice)};
}

QStringList textoRecortado(const clsRegistro &r, const clsDefRegistroItem &i)
{
    return {core::trimmed(r.strValor(i.intIndice))};
}

QStringList entero(const clsRegistro &r, const clsDefRegistroItem &i)
{
    return {QString::number(r.lngValor(i.intIndice))};
}

// Many a house has no number.
QStringList enteroONada(const clsRegistro &r, const clsDefRegistroItem &i)
{
    return r.lngValor(i.intIndice) == 0 ? QStringList(QString()) : entero(r, i);
}

QStringList enteroConSigno(const clsRegistro &r, const clsDefRegistroItem &i)
{
    const qint64 valor = r.lngValor(i.intIndice);
    return {valor < 0 ? "-" : "+", QString::number(std::abs(valor))};
}

QStringList marca(const clsRegistro &r, const clsDefRegistroItem &i)
{
    return {r.booValor(i.intIndice) ? "X" : ""};
}

QStringList fecha(const clsRegistro &r, const clsDefRegistroItem &i)
{
    return {r.datValor(i.intIndice).toString("dd/MM/yyyy")};
}

QStringList fechaSinSeparadores(const clsRegistro &r, const clsDefRegistroItem &i)
{
    const QDate valor = r.datValor(i.intIndice);
    return {valor.isNull() ? "00000000" : valor.toString("ddMMyyyy")};
}

// The field has room for twelve digits before the cents.
QStringList importe(const clsRegistro &r, const clsDefRegistroItem &i)
{
    const Currency valor = r.curValor(i.intIndice);
    const Currency absoluto = valor < 0 ? -valor : valor;
    if (absoluto >= Currency(1'000'000'000'000)) {
        core::notices().inform(
            {}, core::inLanguage("No se puede generar esta declaración. Importe demasiado "
                                 "grande:\r\n\r\nCampo: '%1'.\r\nApartado: '%2'.\r\nValor: '%3'.",
                                 "Ezin da aitorpen hau sortu. Zenbatekoa handiegia da:\r\n\r\n"
                                 "Eremua: '%1'.\r\nAtala: '%2'.\r\nBalioa: '%3'.")
                    .arg(i.strDescripcion, r.objDefinicion()->strDescripcion(),
                         general::strCurrencyVAL_PAN(valor, "E")));
        throw Rechazado();
    }
    const qint64 centimos = absoluto.scaled() / 100;
    return {valor < 0 ? "-" : "+", QString::number(centimos).rightJustified(14, u'0')};
}

QStringList centimos(const clsRegistro &r, const clsDefRegistroItem &i)
{
    return {QString::number(r.curValor(i.intIndice).scaled() / 100)};
}

// The parts of a stored number, with three decimals.
NumeroDescompuesto partes(const clsRegistro &r, const clsDefRegistroItem &i)
{
    return DescomponerNumero(r.strXValor(i.intIndice), 0, 3);
}

QStringList decimal(const clsRegistro &r, const clsDefRegistroItem &i)
{
    const NumeroDescompuesto numero = partes(r, i);
    return {numero.strEnteros, ".", numero.strDecimales};
}

QStringList decimalConSigno(const clsRegistro &r, const clsDefRegistroItem &i)
{
    return QStringList(partes(r, i).strSigno) + decimal(r, i);
}

QStringList participacion(const clsRegistro &r, const clsDefRegistroItem &i)
{
    const NumeroDescompuesto numero = partes(r, i);
    return {numero.strEnteros.rightJustified(3, u'0') + '.' + numero.strDecimales};
}

QStringList limite(const clsRegistro &r, const clsDefRegistroItem &i)
{
    const NumeroDescompuesto numero = partes(r, i);
    return {numero.strEnteros.rightJustified(2, u'0') + numero.strDecimales};
}

QStringList cif(const clsRegistro &r, const clsDefRegistroItem &i)
{
    return {r.strValor(i.intIndice), QStringLiteral("Ref-%1").arg(general::TAX_YEAR)};
}

QStringList municipio(const clsRegistro &r, const clsDefRegistroItem &i)
{
    const QString codigo = r.strValor(i.intIndice);
    return {core::blank(codigo) ? "000" : codigo};
}

// Non-residents have the code of a country there.
QStringList provincia(const clsRegistro &r, const clsDefRegistroItem &i)
{
    const auto &definicion = *r.objDefinicion();
    const bool booNoResidente = definicion.booExisteItem("MARCA_NO_RESI")
                                    ? r.strValor("MARCA_NO_RESI") == u"X"
                                    : r.booValor("MARCA");
    return {booNoResidente ? "99" : r.strValor(i.intIndice)};
}

constexpr Campo tablaA01[] = {
    {u"MODELO", u"F1E_MODELO", texto},
    {u"FECHA_INI", u"F1E_FECHA_INICIO", fechaSinSeparadores},
    {u"FECHA_FIN", u"F1E_FECHA_FIN", fechaSinSeparadores},
    {u"CIF", u"F1E_DEC_CIF F1E_REFERENCIA", cif},
    {u"APEL_NOM", u"F1E_RAZON_SOCIAL", texto, u"DAT_IDEN_EMP_G"},
    {u"APEL_NOM", u"F1E_PER_NOM", texto, u"PERSONA_CON"},
    {u"ANAGRAMA", u"F1E_ANAGRAMA", texto},
    {u"SIGLAS", u"F1E_SIGLAS", texto},
    {u"VIA", u"F1E_VIA_PUBLICA", texto},
    {u"NUMERO", u"F1E_NUMERO", entero},
    {u"LETRA", u"F1E_LETRA", texto},
    {u"ESCALERA", u"F1E_ESCALERA", texto},
    {u"PISO", u"F1E_PISO", texto},
    {u"MANO", u"F1E_MANO", texto},
    {u"TELEFONO", u"F1E_TELEFONO", texto, u"DAT_IDEN_EMP_G"},
    {u"TELEFONO", u"F1E_PER_TELEFONO", texto, u"PERSONA_CON"},
    {u"FAX", u"F1E_FAX", texto},
    {u"MUNICIPIO", u"F1E_NOM_MUN", texto},
    {u"COD_MUN", u"F1E_COD_MUN", municipio},
    {u"PROVINCIA", u"F1E_NOM_PROV", texto},
    {u"CP", u"F1E_COD_POSTAL", texto},
    {u"NIF", u"F1E_PER_NIF", texto},
    {u"DES_PRINC", u"F1E_ACT_DES_PRI", texto},
    {u"DES_OTRA", u"F1E_ACT_DES_OTR", texto},
    {u"DES_OTRA_2", u"F1E_ACT_DES_3", texto},
    {u"DES_OTRA_3", u"F1E_ACT_DES_4", texto},
    {u"BANCO", u"F1E_CPD_ENTIDAD", texto},
    {u"DIG_CONT", u"F1E_CPD_DC", texto},
    {u"SUCURSAL", u"F1E_CPD_SUCURSAL", texto},
    {u"NUM_CTA", u"F1E_CPD_CUENTA", texto},
    {u"LOCALIDAD", u"F1E_FIR_LOCALIDAD", texto},
    {u"FEC_DIA", u"F1E_FIR_DIA", texto},
    {u"FEC_MES", u"F1E_FIR_MES", texto},
    {u"FEC_AÑO", u"F1E_FIR_ANO", texto},
    {u"IDIOMA", u"F1E_IDIOMA", texto},
};

constexpr Campo tablaA02[] = {
    {u"NIF_", u"F2E_NIF", texto},
    {u"APEL_NOM_", u"F2E_NOMBRE", texto},
    {u"FECHA_", u"F2E_FECHA", fechaSinSeparadores},
    {u"NOTARIA_", u"F2E_NOTARIA", texto},
};

constexpr Campo tablaA03[] = {
    {u"EP", u"EPIGRAFE", textoRecortado},
    {u"MR", u"MARCA", marca},
    {u"IM", u"SIGNO VALOR", importe},
    {u"N0 NE", u"SIGNO VALOR", enteroConSigno},
    {u"N3", u"SIGNO PENTERA SEPARADOR PDECIMAL", decimalConSigno},
    {u"PR", u"PENTERA SEPARADOR PDECIMAL", decimal},
    {u"FE", u"FECHA", fecha},
    {u"TX", u"DESC_PARTIDA", textoRecortado},
};

constexpr Campo tablaA04[] = {
    {u"NIF CIF", u"F4E_NIF", texto},
    {u"FJ F_J", u"F4E_FJ", texto},
    {u"MARCA_NO_RESI", u"F4E_RX", texto},
    {u"NOMBRE SOC_PAR", u"F4E_NOMBRE_RS", texto},
    {u"PROVINCIA", u"F4E_NOM_PROV", texto, u"A042A1"},
    {u"COD_PRO COD_PROVINCIA", u"F4E_COD_PROV", provincia},
    {u"NOMINAL BASE_IMPONIBLE", u"F4E_SIGNO F4E_IMPORTE", importe},
    {u"PARTICIPACION PORC_PARTICIP", u"F4E_PARTICIPACION", participacion},
};

constexpr Campo tablaA05[] = {
    {u"SIGLAS", u"F5E_SIGLAS", texto},
    {u"VIA", u"F5E_VIA_PUBLICA", texto},
    {u"NUMERO", u"F5E_NUMERO", enteroONada},
    {u"ESC_PISO_MANO", u"F5E_ELEMENTOS", texto},
    {u"MUNICIPIO", u"F5E_MUNICIPIO", texto},
    {u"CLAVE", u"F5E_LOCAL", texto},
    {u"NIF", u"F5E_NIF_ARR", texto},
    {u"PROVINCIA", u"F5E_DES_PROV_ARR", texto},
    {u"COD_PRO", u"F5E_COD_PROV_ARR", provincia},
    {u"IMPORTE_ALQ", u"F5E_SIGNO_ARR F5E_IMPORTE_ARR", importe},
};

constexpr Campo tablaA06[] = {
    {u"TIPO", u"F6E_TIPO_ENTIDAD", texto},
    {u"DESC_OPER", u"F6E_DESCRIPCION", texto},
    {u"F_J", u"F6E_FJ", texto},
    {u"NOMBRE ENTIDAD", u"F6E_NOMBRE", texto},
    {u"PAIS", u"F6E_DES_PAIS", texto},
    {u"COD_PAIS", u"F6E_COD_PAIS", texto},
    {u"IMPORTE_OPERACION VALOR_ADQUIS", u"F6E_SIGNO F6E_IMPORTE", importe},
    {u"PORC_PARTICIPACION", u"F6E_PARTICIPACION", participacion},
};

constexpr Campo tablaA07[] = {
    {u"NIF", u"F7E_CIF", texto},
    {u"CONCEPTO", u"F7E_CONCEPTO", texto},
    {u"RAZON_SOCIAL", u"F7E_RAZON", texto},
    {u"IMPORTE_DED", u"F7E_SIGNO F7E_IMPORTE", importe},
    {u"EJERCICIO", u"F7E_EJERCICIO_DETALLE", entero},
};

constexpr Campo tablaA08[] = {
    {u"NOMBRE ADMINISTRADORES", u"F8E_RAZON_SOCIAL", texto},
    {u"VIA", u"F8E_DOMICILIO_SOCIAL", texto},
    {u"COD_PAIS", u"F8E_COD_PAIS", texto},
    {u"IMPORTE_RENT", u"F8E_SIGNO F8E_IMPORTE", importe},
};

constexpr Campo tablaA10[] = {
    {u"EJERCICIO", u"F10E_EJ_ORIGEN", entero},
    {u"NORMATIVA", u"F10E_NORMATIVA", texto},
    {u"CONCEPTO", u"F10E_CONCEPTO", texto},
    {u"LIMITE", u"F10E_PORCENTAJE", limite, u"A104 A106"},
    {u"PRIMER_EJERCICIO", u"F10E_PRIMER_ANYO", entero},
    {u"ULTIMO_EJERCICIO", u"F10E_ULTIMO_ANYO", entero, u"A102 A103 A104 A105 A106 A107"},
    {u"GENERADO", u"F10E_IM_INICIAL", centimos},
    {u"APLICADO", u"F10E_IM_APLICADO", centimos},
    {u"PENDIENTE", u"F10E_IM_PENDIENTE", centimos},
};

constexpr Campo tablaA11[] = {
    {u"NIF", u"F11E_NIF", texto},
};

bool contiene(QStringView strNombres, QStringView strNombre)
{
    for (const QStringView nombre : qTokenize(strNombres, u' '))
        if (nombre == strNombre)
            return true;
    return false;
}

} // namespace

const Campos A01 = tablaA01, A02 = tablaA02, A03 = tablaA03, A04 = tablaA04, A05 = tablaA05,
             A06 = tablaA06, A07 = tablaA07, A08 = tablaA08, A10 = tablaA10, A11 = tablaA11;

const Campo *buscarCampo(Campos campos, QStringView strItem, QStringView strRegistro)
{
    for (const Campo &campo : campos)
        if (contiene(campo.strItems, strItem) &&
            (campo.strSolo.isEmpty() || contiene(campo.strSolo, strRegistro)))
            return &campo;
    return nullptr;
}

Linea::Linea(const files::clsProcesadorFicheros &procesador, const QString &strFormato)
    : procesador_(procesador), strFormato_(strFormato),
      strTexto_(procesador.strGenerarRegistroValDefecto(strFormato))
{
    if (strTexto_.isEmpty())
        throw Rechazado();
}

void Linea::asignar(QStringView strClave, const QString &strValor)
{
    if (!procesador_.booFTO_AsignarValor(strTexto_, strValor, strClave.toString(), {}, 0,
                                         strFormato_))
        throw Rechazado();
}

void Linea::asignar(const Campo &campo, const clsRegistro &registro, const clsDefRegistroItem &item)
{
    const QStringList valores = campo.forma(registro, item);
    qsizetype i = 0;
    for (const QStringView clave : qTokenize(campo.strClaves, u' '))
        asignar(clave, valores[i++]);
}

void Linea::asignar(Campos campos, const clsRegistro &registro, QStringView strRegistro)
{
    for (const clsDefRegistroItem &item : *registro.objDefinicion())
        if (const Campo *campo = buscarCampo(campos, item.strNombre, strRegistro))
            asignar(*campo, registro, item);
}

} // namespace filing
