#include "registry/ClsRegistroMercantil.h"

#include "general/FuncConversionYColecciones.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/numbers.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

#include <algorithm>
#include <functional>

namespace registry {
namespace {

constexpr int PRIMER_EJERCICIO = 2001;
constexpr int ULTIMO_EJERCICIO = 3000;

bool booConValor(const QString &tipo)
{
    return tipo == u"A03IM" || tipo == u"A03N3" || tipo == u"A03PR";
}

// Of a return.
bool booCabecera(const QString &registro)
{
    return registro.startsWith(u"A01");
}

bool booConImportes(const ClsRegistroMercantil::Ano &ano)
{
    return std::ranges::any_of(ano.valores, [](const auto &valor) {
        return std::holds_alternative<core::Currency>(valor.second);
    });
}

QString tabla(const QString &carpeta, const QString &nombre)
{
    return core::joinPath(core::joinPath(core::programFolder(), carpeta + "/_TAB"), nombre);
}

core::Currency importe(const std::variant<core::Currency, QString> &valor)
{
    const auto *texto = std::get_if<QString>(&valor);
    return texto ? general::curPAN_MEM(*texto, 3) : std::get<core::Currency>(valor);
}

// Items that refer to each other in a circle have no value.
bool booCircular(const std::vector<ClsRegistroMaestro> &maestro)
{
    std::map<int, const ClsRegistroMaestro *> partidas;
    for (const ClsRegistroMaestro &partida : maestro)
        partidas.try_emplace(partida.lngPartida, &partida);
    std::map<int, bool> terminadas; // false while its references are followed
    const std::function<bool(int)> circular = [&](int numero) {
        const auto partida = partidas.find(numero);
        if (partida == partidas.end())
            return false;
        if (const auto [seen, first] = terminadas.try_emplace(numero, false); !first)
            return !seen->second;
        const bool result = std::ranges::any_of(
            partida->second->Calculos, [&](const ClsRegistroMaestro::Operando &operando) {
                return operando.booPartidaRM && circular(operando.lngNumero);
            });
        terminadas[numero] = true;
        return result;
    };
    return std::ranges::any_of(maestro, [&](const ClsRegistroMaestro &partida) {
        return partida.lngPartida != 0 && circular(partida.lngPartida);
    });
}

} // namespace

bool ClsRegistroMercantil::booCargarDeclaraciones(const QString &p_strTipo,
                                                  const QString &p_strFicheroActual,
                                                  const QString &p_strFicheroAnterior)
{
    actual_ = {};
    anterior_ = {};
    strTipo_ = core::upper(core::trimmed(p_strTipo));
    actual_.strFichero = core::trimmed(p_strFicheroActual);
    anterior_.strFichero = core::trimmed(p_strFicheroAnterior);
    const auto existe = [](Ano &ano) {
        const bool result = core::fileExists(ano.strFichero);
        if (!result)
            ano.errores.push_back({102, ano.strFichero});
        return result;
    };
    if (strTipo_ != u"A" && strTipo_ != u"N") {
        actual_.errores.push_back({101, strTipo_});
        return false;
    }
    if (!existe(actual_) || (!anterior_.strFichero.isEmpty() && !existe(anterior_)))
        return false;
    if (!procesador_.booFormatos_Cargar(tabla("MODIMP", "F_ENT_200.TXT"))) {
        actual_.errores.push_back({105, {}});
        return false;
    }
    if (!booCargarDeclaracion(actual_) ||
        (!anterior_.strFichero.isEmpty() && !booCargarDeclaracion(anterior_)))
        return false;
    actual_.valores[EJERCICIO] = QString::number(intEjercicio_);
    actual_.valores[EJERCICIO_ANTERIOR] = QString::number(intEjercicio_ - 1);
    return true;
}

bool ClsRegistroMercantil::booCargarMaestro(Ano &ano, int ejercicio,
                                            ClsRegistroMaestro::Columna columna)
{
    const QString fichero = QString("%1%2%3.TXT").arg(ejercicio).arg(strModelo_, strTipo_);
    return core::Steps("Registro Mercantil").met([&] {
        for (const QString &linea : core::readLines(tabla("REGMER", fichero)))
            if (!core::blank(linea))
                ano.maestro.push_back(ClsRegistroMaestro::deLinea(linea, columna));
        return !booCircular(ano.maestro);
    });
}

QString ClsRegistroMercantil::campo(const QString &registro, const char *nombre) const
{
    return core::trimmed(procesador_.strFTO_ExtraerCampo(registro, nombre, {}, 0));
}

// A record tells its first fault: in one that was cut, all fields behind it are wrong.
bool ClsRegistroMercantil::booComprobarFormatoRegistro(Ano &ano, const QString &registro, int linea,
                                                       bool terminada)
{
    // A value stands at the end: one that was cut off would be another number.
    const QString tipo = registro.left(5);
    const bool entero =
        terminada && (!booConValor(tipo) ||
                      registro.size() >= procesador_.strGenerarRegistroValDefecto(tipo).size());
    files::Values errores;
    if (procesador_.booVerificarRegistro(registro, errores) && entero)
        return true;
    const QString motivo = terminada && !errores.isEmpty()
                               ? errores.text(1)
                               : core::inLanguage("está incompleto", "osatu gabe dago");
    ano.errores.push_back({REGISTRO_ERRONEO, core::inLanguage("Registro erróneo en la línea %1: %2",
                                                              "Erregistro okerra %1. lerroan: %2")
                                                 .arg(linea)
                                                 .arg(motivo)});
    if (&ano == &actual_ && booCabecera(registro))
        strNif_ = core::upper(campo(registro, "F1E_DEC_CIF"));
    return false;
}

// The records of the company up to the next return.
bool ClsRegistroMercantil::booCargarDeclaracion(Ano &ano)
{
    run_.progreso.strProcesoEnCurso(run_.strMensaje("014") + ". " +
                                    run_.strMensaje(&ano == &actual_ ? "200" : "201"));
    bool cabecera = false;
    bool encontrada = false;
    core::Steps steps("Registro Mercantil");
    steps.run([&] {
        core::LastLineEnd final;
        const QStringList registros = core::readLines(ano.strFichero, core::Encoding::Ansi, &final);
        int linea = 0;
        for (const QString &registro : registros) {
            ++linea;
            if (run_.booCancelado())
                return;
            cabecera |= booCabecera(registro);
            const bool terminada = linea < registros.size() || final == core::LastLineEnd::Written;
            if (core::blank(registro) ||
                !booComprobarFormatoRegistro(ano, core::trimmed(registro), linea, terminada))
                continue;
            const QString tipo = registro.left(5);
            if (booCabecera(registro)) {
                if (encontrada)
                    return;
                encontrada = booIdentificar(ano, registro);
                if (!ano.errores.empty())
                    return;
            } else if (encontrada && booConValor(tipo)) {
                AddValorPartidaSociedades(ano, registro, tipo);
            }
        }
    });
    if (run_.booCancelado())
        return false;
    if (const auto &error = steps.error())
        ano.errores.push_back({0, error->description()});
    else if (!cabecera || (!encontrada && ano.errores.empty()))
        ano.errores = {{&ano == &actual_ ? 106 : 109, {}}};
    else if (ano.errores.empty() && !booConImportes(ano))
        ano.errores.push_back({&ano == &actual_ ? 110 : 112, {}});
    return ano.errores.empty();
}

bool ClsRegistroMercantil::booIdentificar(Ano &ano, const QString &registro)
{
    const auto mayusculas = [&](const char *nombre) {
        return core::upper(campo(registro, nombre));
    };
    if (&ano == &anterior_)
        return mayusculas("F1E_DEC_CIF") == strNif_ && campo(registro, "F1E_MODELO") == strModelo_;

    intEjercicio_ = general::lngPAN_MEM(campo(registro, "F1E_EJERCICIO"));
    strModelo_ = campo(registro, "F1E_MODELO");
    strNif_ = mayusculas("F1E_DEC_CIF");
    strMoneda_ = mayusculas("F1E_MONEDA");
    if (intEjercicio_ < PRIMER_EJERCICIO || intEjercicio_ > ULTIMO_EJERCICIO) {
        ano.errores.push_back(
            {111,
             QString("%1,(%2,%3)").arg(intEjercicio_).arg(PRIMER_EJERCICIO).arg(ULTIMO_EJERCICIO)});
        return false;
    }
    if (!booCargarMaestro(actual_, intEjercicio_, ClsRegistroMaestro::Columna::Actual) ||
        !booCargarMaestro(anterior_, intEjercicio_ - 1, ClsRegistroMaestro::Columna::Anterior)) {
        ano.errores.push_back({105, {}});
        return false;
    }
    ano.valores[NIF] = strNif_;
    ano.valores[RAZON_SOCIAL] = mayusculas("F1E_RAZON_SOCIAL");
    ano.valores[DOMICILIO] =
        core::trimmed(campo(registro, "F1E_SIGLAS") + u' ' + campo(registro, "F1E_VIA_PUBLICA"));
    const std::pair<Cabecera, const char *> otros[] = {{MUNICIPIO, "F1E_NOM_MUN"},
                                                       {PROVINCIA, "F1E_NOM_PROV"},
                                                       {CODIGO_POSTAL, "F1E_COD_POSTAL"},
                                                       {ACTIVIDAD, "F1E_ACT_DES_PRI"},
                                                       {REFERENCIA, "F1E_REFERENCIA"}};
    for (const auto &[numero, nombre] : otros)
        ano.valores[numero] = campo(registro, nombre);
    if (const QString telefono = campo(registro, "F1E_TELEFONO");
        core::leadingNumber(telefono) != 0)
        ano.valores[TELEFONO] = telefono;
    return true;
}

void ClsRegistroMercantil::AddValorPartidaSociedades(Ano &ano, const QString &registro,
                                                     const QString &tipo)
{
    const int partida = general::lngPAN_MEM(campo(registro, "PARTIDA"));
    // Percentages have no sign.
    const QString signo = tipo != u"A03PR" && campo(registro, "SIGNO") == u"-" ? "-" : "";
    if (tipo == u"A03IM") {
        const core::Currency valor = general::curFIC_MEM(signo + campo(registro, "VALOR"));
        if (valor != core::Currency())
            ano.valores[partida] = valor;
        return;
    }
    const core::Currency valor = general::curBAS_MEM(
        signo + campo(registro, "PENTERA") + u'.' + campo(registro, "PDECIMAL"), 3);
    if (valor != core::Currency())
        ano.valores[partida] = general::strCurrencyMEM_PAN(valor, false, 3);
}

const ClsRegistroMaestro *ClsRegistroMercantil::buscar(int contador, const Ano *&ano) const
{
    for (const Ano *uno : {&actual_, &anterior_}) {
        const auto found =
            std::ranges::find(uno->maestro, contador, &ClsRegistroMaestro::lngContador);
        if (found != uno->maestro.end()) {
            ano = uno;
            return &*found;
        }
    }
    return nullptr;
}

core::Currency ClsRegistroMercantil::curAplicarCalculos(const Ano &ano,
                                                        const ClsRegistroMaestro &partida)
{
    core::Currency suma;
    for (const ClsRegistroMaestro::Operando &operando : partida.Calculos) {
        const auto valor = ano.valores.find(operando.lngNumero);
        const core::Currency uno = operando.booPartidaRM ? curValorRM(ano, operando.lngNumero)
                                   : valor == ano.valores.end() ? core::Currency()
                                                                : importe(valor->second);
        suma += operando.booResta ? -uno : uno;
    }
    if (suma < core::Currency() && partida.booPositiva)
        return {};
    return suma > core::Currency() && partida.booValorEnNegativo ? -suma : suma;
}

core::Currency ClsRegistroMercantil::curValorRM(const Ano &ano, int partida)
{
    const auto found = std::ranges::find(ano.maestro, partida, &ClsRegistroMaestro::lngPartida);
    return found == ano.maestro.end() ? core::Currency() : curAplicarCalculos(ano, *found);
}

core::Currency ClsRegistroMercantil::curValorCurrency(int p_lngContador) const
{
    const Ano *ano = nullptr;
    const ClsRegistroMaestro *partida = buscar(p_lngContador, ano);
    return partida && partida->strTipoValor == u"CUR" ? curAplicarCalculos(*ano, *partida)
                                                      : core::Currency();
}

QString ClsRegistroMercantil::strValorImpreso(int p_lngContador) const
{
    const Ano *ano = nullptr;
    const ClsRegistroMaestro *partida = buscar(p_lngContador, ano);
    if (!partida)
        return {};
    if (partida->strTipoValor == u"CUR")
        return general::strCurrencyMEM_PAN(curAplicarCalculos(*ano, *partida), true,
                                           booPesetas() ? 0 : 2);
    const auto valor = ano->valores.find(partida->Calculos.front().lngNumero);
    if (valor == ano->valores.end())
        return {};
    const auto *texto = std::get_if<QString>(&valor->second);
    return texto ? *texto
                 : general::strCurrencyMEM_PAN(std::get<core::Currency>(valor->second), true, 2);
}

} // namespace registry
