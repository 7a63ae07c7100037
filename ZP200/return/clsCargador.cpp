#include "ZP200/return/clsCargador.h"

#include "ZP200/FuncionesBasicas.h"
#include "ZP200/return/listasDeducciones.h"
#include "general/FuncConversionYColecciones.h"
#include "general/taxreturn.h"
#include "platform/core/numbers.h"
#include "platform/core/text.h"

#include <algorithm>

namespace ZP200 {
namespace {

// The fields with the sign of the amounts. Those of deductions bear it themselves.
const std::map<QString, QString> signos = {{"A04", "F4E_SIGNO"}, {"A05", "F5E_SIGNO_ARR"},
                                           {"A06", "F6E_SIGNO"}, {"A07", "F7E_SIGNO"},
                                           {"A08", "F8E_SIGNO"}, {"A11", "F11E_SIGNO"}};

// Properties that hold one of a few codes, or nothing.
const struct {
    QString clase; // empty: of any record
    QString propiedad;
    QStringList codigos;
    QString error;
} claves[] = {{"", "TIPO_PERS", {"F", "J"}, "514"},
              {"A06", "TIPO", {"A", "B", "C"}, "514"},
              {"A04", "RES_EXT", {"R", "X"}, "515"},
              {"", "SIGNO", {"+", "-"}, "516"},
              {"A05", "CLAVE", {"AR", "CE", "PR"}, "517"}};

// What a row of deductions holds besides its year.
constexpr const char *datosFila[] = {"NORMATIVA", "CONCEPTO", "ULTIMO_ANYO"};
constexpr const char *importesFila[] = {"IM_INICIAL", "IM_APLICADO", "IM_PENDIENTE"};

// What tells the rows of a list apart, as far as they have it.
constexpr const char *nombresFila[] = {"NIF",    "NOMBRE",   "RAZON",     "VIA_PUBLICA",
                                       "NUMERO", "CONCEPTO", "EJ_ORIGEN", "EJERCICIO_DETALLE"};

// Section and key of the special regimes in the bar code.
const struct {
    QString tipo;
    QString ordinaria;
    QString simplificada;
    QString clave;
} regimenes[] = {{"A07170", "170", "090", "D"},
                 {"A07172", "172", "092", "R"},
                 {"A07173", "173", "093", "P"},
                 {"A07174", "174", "094", "T"}};

QString strIdioma()
{
    return core::inLanguage("C", "E");
}

// The value of a box as it is printed.
QString strValorPartida(const QString &tipo, const QString &valor)
{
    const auto numero = [](core::Currency cantidad, int decimales) {
        return general::strCurrencyMEM_PAN(cantidad, true, decimales);
    };
    if (tipo == u"IM")
        return numero(general::curFIC_MEM(valor), 2);
    if (tipo == u"N0")
        return numero(general::curTextoACurrency(valor), 0);
    if (tipo == u"N3" || tipo == u"PR")
        return numero(general::curBAS_MEM(valor, 3), 3);
    return core::trimmed(valor);
}

} // namespace

QString clsCargador::Registro::strValor(const QString &propiedad) const
{
    const auto found = std::ranges::find(campos, propiedad, &Campo::propiedad);
    return found == campos.end() ? QString() : core::trimmed(found->valor);
}

clsCargador::Registro clsCargador::leer(const QString &texto) const
{
    const files::clsProcesadorFicheros &formatos = definiciones_.Formatos;
    Registro registro{texto, core::trimmed(formatos.strFTO_ExtraerCampo(texto, "TIPO_REG")), {}};
    files::Values datos;
    formatos.booFTO_MAP(texto, datos);
    for (const core::Value &dato : datos) {
        const files::Values &campo = files::Values::asCollection(dato);
        registro.campos.push_back(
            {campo.text("OBJETO"), campo.text("PROPIEDAD"), campo.text("VALOR")});
    }
    return registro;
}

bool clsCargador::booCargar(const QString &texto)
{
    ++intNumRegistro_;
    booCorrecto_ = true;
    const Registro registro = leer(texto);
    strClase_ = texto.left(3);
    strFila_ = strClase_ < u"A04" ? QString() : strFila(registro);
    if (strClase_ == u"A01")
        cargarCabecera(registro);
    else if (strClase_ == u"A02")
        cargarRepresentante(registro);
    else if (strClase_ == u"A03")
        cargarPartida(registro);
    else if (strClase_ == u"A08")
        cargarEntidad(registro);
    else if (booGenerado(registro))
        cargarGenerado(registro);
    else
        cargarFila(registro);
    return booCorrecto_;
}

void clsCargador::cargarCabecera(const Registro &registro)
{
    dec_.strReferenciaErrores(registro.strValor("REFERENCIA"));
    for (const Campo &campo : registro.campos)
        guardarObjeto(campo, campo.propiedad);
    if (booCero(registro.strValor("TELEFONO_CON")) &&
        !dec_.booErrorDatoObligatorio("CABECERA", "TELEFONO_CON"))
        errorFalta("CABECERA", "TELEFONO_CON");

    const auto avisar = [&](const QString &propiedad, const QStringList &valores,
                            const QString &codigo) {
        if (!valores.contains(registro.strValor(propiedad)))
            errorClave(codigo, "AVI");
    };
    avisar("ORIGEN", {"1", "2"}, "001");
    avisar("IDIOMA", {"C", "E"}, "002");
    avisar("MONEDA", {"E"}, "003");
}

void clsCargador::cargarRepresentante(const Registro &registro)
{
    const int numero = dec_.intNumRepresentante() + 1;
    dec_.intNumRepresentante(numero);
    for (Campo campo : registro.campos) {
        if (campo.propiedad == u"FECHA_REP_")
            campo.valor = general::strFormatearFecha(campo.valor, u'/', general::Meses::De31Dias);
        guardarObjeto(campo, campo.propiedad + QString::number(numero));
    }
}

void clsCargador::guardarObjeto(const Campo &campo, const QString &propiedad)
{
    const QString tipo = definiciones_.Objetos.strTipoMemoria(campo.objeto, propiedad);
    core::Value valor = core::trimmed(campo.valor);
    if (tipo == u"CUR")
        valor = general::curTextoACurrency(campo.valor);
    else if (tipo == u"LNG")
        valor = general::lngPAN_MEM(campo.valor);
    else if (tipo == u"BOO")
        valor = general::booMarcado(campo.valor);
    if (!dec_.AsignarValor(campo.objeto, propiedad, valor))
        booCorrecto_ = false;
    else if (dec_.booErrorDatoObligatorio(campo.objeto, propiedad))
        errorFalta(campo.objeto, propiedad);
}

void clsCargador::cargarPartida(const Registro &registro)
{
    // The number of the group is a text, and its box shows it as it is.
    static const QString grupo = "A03TX0044";
    constexpr int contadorGrupo = 33;
    if (registro.texto.startsWith(grupo))
        return dec_.strPartida(contadorGrupo, registro.texto.sliced(grupo.size()));

    const QString tipo = registro.tipo.sliced(3);
    files::Values campos;
    definiciones_.Formatos.booFTO_COL(registro.texto, campos);
    const int partida = general::lngPAN_MEM(campos.text(2));
    QString valor;
    for (int i = 3; i <= campos.count(); ++i)
        valor += campos.text(i);

    int contador = 0;
    definiciones_.Contadores.booObtenerContador(dec_.strTipo(), Partida{partida}, contador);
    const QString suyo = definiciones_.Apartados.strTipoPartida(contador, dec_.strFormulario());
    if (suyo.isEmpty())
        return errorDato("208", QString::number(partida));
    if (suyo != tipo)
        return errorDato("209", QString("%1 , %2 - %3").arg(partida).arg(tipo, suyo));

    valor = strValorPartida(tipo, valor);
    const QString formato = definiciones_.Contadores.strFormatoEspecial(contador);
    if (const auto numero = core::strictNumber(valor); numero && !formato.isEmpty())
        valor = core::patternText(core::Decimal(*numero), formato).right(formato.size());
    dec_.strPartida(contador, valor);
}

void clsCargador::cargarEntidad(const Registro &registro)
{
    for (const Campo &campo : registro.campos)
        comprobar(registro, campo);
    if (registro.tipo == u"A08A") {
        // Those of an entity follow it.
        if (dec_.colTFI.empty())
            booCorrecto_ = false;
        else
            dec_.colTFI.back().colAdministradores += registro.strValor("NOMBRE");
        return;
    }
    clsTFI entidad;
    for (const Campo &campo : registro.campos)
        if (campo.propiedad == u"IMP_RENTA")
            entidad.curImporteRenta = general::curFIC_MEM(strConvertir(registro, campo));
    entidad.strNombre = registro.strValor("NOMBRE");
    entidad.strDomicilio = registro.strValor("DOMICILIO");
    entidad.strCodPais = QString::number(general::lngPAN_MEM(registro.strValor("CLAVE_PAIS")));
    dec_.colTFI.push_back(std::move(entidad));
    dec_.booImp200Pag25(true);
}

bool clsCargador::booGenerado(const Registro &registro) const
{
    const QString concepto = registro.strValor("CONCEPTO");
    return (registro.tipo == u"A102" || registro.tipo == u"A103") &&
           registro.strValor("EJ_ORIGEN") == QString::number(general::TAX_YEAR) &&
           (concepto.startsWith("DF") || concepto.startsWith("IF")) &&
           concepto.sliced(2) == (dec_.booPatrimonial() ? u"02" : u"01");
}

// This year's deduction for double taxation has boxes instead of a row.
void clsCargador::cargarGenerado(const Registro &registro)
{
    const ListaDeducciones &lista = *std::ranges::find_if(LISTAS_DEDUCCIONES, [&](const auto &una) {
        return registro.tipo == QLatin1String(una.tipo);
    });
    for (std::size_t i = 0; i < lista.actual.size(); ++i) {
        dec_.strPartida(lista.datosActual[i], registro.strValor(datosFila[i]));
        dec_.strPartida(lista.actual[i], strValorPartida("IM", registro.strValor(importesFila[i])));
    }
}

void clsCargador::cargarFila(const Registro &registro)
{
    if (registro.campos.empty()) {
        booCorrecto_ = false;
        return;
    }
    int fila = 0;
    for (const Campo &campo : registro.campos) {
        comprobar(registro, campo);
        fila = dec_.colListados.intGuardar(campo.objeto, campo.propiedad,
                                           strConvertir(registro, campo), strClase_ != u"A09");
    }
    completarFila(registro, fila);
    elegirHojas(registro);
    dec_.colFilas.push_back({registro.tipo, registro.campos.front().objeto, fila});
}

// What only the bar code has of a row.
void clsCargador::completarFila(const Registro &registro, int fila)
{
    const auto guardar = [&](const QString &propiedad, const QString &valor) {
        dec_.colListados.intGuardar(registro.campos.front().objeto, propiedad, valor);
    };
    if (strClase_ == u"A04") {
        const QString provincia = registro.strValor("COD_PR");
        guardar("COD_PR_PDF", provincia == u"99" ? "00" : provincia);
        guardar("COD_PROV_PAIS_PDF", provincia + "000");
    } else if (strClase_ == u"A05") {
        guardar("APARTADO", dec_.booSimplificada() ? "2D1" : "3D1");
    } else if (strClase_ == u"A06") {
        guardar("CLAVE_PDF", registro.tipo == u"A063C1" ? "1" : "2");
    } else if (strClase_ == u"A09") {
        guardar("ORDEN", QString::number(fila + 1).rightJustified(4, u'0'));
    }
    for (const auto &[tipo, ordinaria, simplificada, clave] : regimenes)
        if (registro.tipo == tipo) {
            guardar("APARTADO", dec_.booSimplificada() ? simplificada : ordinaria);
            guardar("CLAVE_PDF", clave);
        }
}

void clsCargador::elegirHojas(const Registro &registro)
{
    if (registro.tipo == u"A044E1") {
        dec_.booImp200Pag5(true);
    } else if (strClase_ == u"A07") {
        dec_.booImp200Pag23(true);
        dec_.booImp201Pag12(true);
    } else if (registro.tipo == u"A09OBSER") {
        dec_.booImprimirAnexo4(true);
    } else if (strClase_ == u"A10") {
        if (registro.tipo <= u"A103")
            dec_.booImprimirAnexo1(true);
        else
            dec_.booImprimirAnexo2(true);
    } else if (strClase_ == u"A11") {
        dec_.booImprimirAnexo3(true);
    }
}

void clsCargador::comprobar(const Registro &registro, const Campo &campo)
{
    if (booFalta(registro, campo))
        errorFalta(campo.objeto, campo.propiedad);
    for (const auto &[clase, propiedad, codigos, error] : claves)
        if (campo.propiedad == propiedad && (clase.isEmpty() || clase == strClase_) &&
            !core::blank(campo.valor) && !codigos.contains(campo.valor))
            errorClave(error);
}

// Whether a value is missing, by its definition or by the rules of its record.
bool clsCargador::booFalta(const Registro &registro, const Campo &campo) const
{
    const objects::clsgestorObjetos &objetos = definiciones_.Objetos;
    const QString &propiedad = campo.propiedad;
    const bool vacio = core::blank(campo.valor);
    const bool cero = booCero(campo.valor);
    const bool conImportes = strClase_ == u"A04" || strClase_ == u"A06";
    if (const auto *objeto = objetos.Objetos().find(campo.objeto);
        objeto && objeto->marcado(objects::Dato::OBLIGATORIO, propiedad)) {
        const QString tipo = objetos.strTipoMemoria(campo.objeto, propiedad);
        if ((tipo == u"STR" && vacio) || (tipo == u"LNG" && cero) ||
            (tipo == u"CUR" && conImportes && cero))
            return true;
    }
    if (strClase_ == u"A04")
        return propiedad == u"IMP_NOMINAL" && cero;
    if (strClase_ == u"A06")
        return propiedad == u"PORC_PART" && cero && registro.strValor("TIPO") != u"C";
    if (strClase_ != u"A05")
        return false;
    // An establishment that is rented or lent has an owner.
    const QString local = registro.strValor("CLAVE");
    const bool ajeno = local == u"AR" || local == u"CE";
    if (propiedad == u"NIF_ARR" || propiedad == u"COD_PROV")
        return ajeno && vacio;
    if (propiedad == u"PROV_ARR")
        return ajeno && vacio && registro.strValor("COD_PROV") != u"99";
    return propiedad == u"IMP_ALQ" && local == u"AR" && cero;
}

// The value as the lists take it.
QString clsCargador::strConvertir(const Registro &registro, const Campo &campo) const
{
    const QString &valor = campo.valor;
    if (definiciones_.Objetos.strTipoDato(campo.objeto, campo.propiedad) == u"IMPORTE") {
        const auto signo = signos.find(strClase_);
        const bool negativo = signo != signos.end() && !booCero(valor) &&
                              core::trimmed(definiciones_.Formatos.strFTO_ExtraerCampo(
                                  registro.texto, signo->second)) == u"-";
        return negativo ? u'-' + valor : valor;
    }
    const bool ceroEsNada = campo.propiedad == u"PRIMER_ANYO" ||
                            (strClase_ == u"A05" && campo.propiedad == u"COD_PROV");
    if (ceroEsNada && booCero(valor))
        return {};
    if (registro.tipo == u"A09OBSER" && valor.startsWith(u'<') &&
        core::blank(definiciones_.Formatos.strFTO_ExtraerCampo(registro.texto, "F9E_LITERAL")))
        return u' ' + valor.sliced(1); // a blank line, or a line that is set in
    if (campo.propiedad == u"LIMITE") {
        const qint64 milesimas = general::lngPAN_MEM(valor);
        return general::strCurrencyMEM_PAN(core::Currency::scaled(milesimas * 10), true, 3);
    }
    return valor;
}

void clsCargador::errorDato(const QString &codigo, const QString &dato)
{
    booCorrecto_ = false;
    dec_.ColeccionarError(codigo, dato + u' ' + strLugar(), ":");
}

void clsCargador::errorFalta(const QString &objeto, const QString &propiedad)
{
    errorDato("095", definiciones_.Objetos.strDescripcion(objeto, propiedad, strIdioma()));
}

void clsCargador::errorClave(const QString &codigo, const QString &tipo)
{
    booCorrecto_ = booCorrecto_ && tipo == u"AVI";
    dec_.ColeccionarError(codigo, strLugar(), {}, tipo);
}

QString clsCargador::strFila(const Registro &registro) const
{
    QStringList nombres;
    for (const char *propiedad : nombresFila)
        if (const QString valor = registro.strValor(propiedad); valor.count(u'0') < valor.size())
            nombres += valor;
    // An administrator belongs to the entity before him.
    if (nombres.isEmpty() && registro.tipo == u"A08A" && !dec_.colTFI.empty())
        nombres += dec_.colTFI.back().strNombre;
    return nombres.join(u' ');
}

QString clsCargador::strLugar() const
{
    if (!strFila_.isEmpty())
        return u'[' + strFila_ + u']';
    const QString clase = strClase_ == u"A03" ? QString() : strClase_ + " - ";
    return QString("[%1%2 %3]").arg(clase, strRegistro_).arg(intNumRegistro_);
}

} // namespace ZP200
