#include "main/filing/clsGestorPGC.h"

#include "general/KVG_COMUN.h"
#include "main/filing/clsImpresion.h"
#include "main/filing/ejecucion.h"
#include "main/filing/funciones.h"
#include "main/program/Mainbas.h"
#include "main/return-window/frmDeclaracion.h"
#include "models/return/tables.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"

#include <QScopeGuard>

#include <algorithm>

namespace filing {

using core::inLanguage;
using core::joinPath;
using core::notices;
using services::clsListaRegistros;
using services::clsRegistro;

namespace {

const QString TITULO = QStringLiteral("PGC");

// How a line with an account begins, and how long it is with all its digits.
const QString CUENTA = QStringLiteral("A03IM");
constexpr qsizetype LARGO_CUENTA = 24;

bool booEsEmpresa(const QString &linea)
{
    return linea.startsWith(u"P01");
}

bool booEsCuenta(const QString &linea)
{
    return linea.startsWith(CUENTA);
}

// An export that broke off ends within a line, and the amount there would be a wrong one. A file
// may also leave zeros out, but then not in its last line alone.
bool booCortado(const QStringList &lineas, bool booTerminado)
{
    if (!booTerminado && CUENTA.startsWith(lineas.last()))
        return true;
    const auto corta = [](const QString &linea) {
        return linea.size() < LARGO_CUENTA && (booEsCuenta(linea) || CUENTA.startsWith(linea));
    };
    return lineas.size() > 1 && corta(lineas.last()) &&
           std::none_of(lineas.begin(), lineas.end() - 1, corta);
}

// The lines of a file as they are compared: in capitals, without blanks around them, and as long as
// the longest record, because a field at the end may be shorter than it could be.
QStringList lineas(const QString &strFichero, bool *booTerminado = nullptr)
{
    core::LastLineEnd final;
    const QStringList leidas = core::readLines(strFichero, core::Encoding::Foreign, &final);
    QStringList todas;
    for (const QString &linea : leidas)
        if (!core::blank(linea))
            todas.append(core::upper(core::trimmed(linea)));
    const bool booConFinal = final == core::LastLineEnd::Written || core::blank(leidas.last());
    if (booTerminado)
        *booTerminado = booConFinal;
    if (booCortado(todas, booConFinal))
        throw core::Error(core::Error::InvalidCall,
                          inLanguage("El fichero está incompleto. Su última línea es: ",
                                     "Fitxategia osatu gabe dago. Azken lerroa hau da: ") +
                              todas.last());
    for (QString &linea : todas)
        linea = linea.leftJustified(72);
    return todas;
}

} // namespace

bool clsGestorPGC::booInicializar()
{
    const QString strFichero = joinPath(core::programFolder(), "_TAB/F_ENT_PGC.TXT");
    if (formatos_.booFormatos_Cargar(strFichero))
        return true;
    notices().inform({}, inLanguage("No se pudo cargar el fichero de los formatos de importación "
                                    "para el Plan General Contable: ",
                                    "Ezin izan da kargatu Kontabilitate Plan Orokorra inportatzeko "
                                    "formatuen fitxategia: ") +
                             "\r\n" + strFichero);
    return false;
}

QString clsGestorPGC::strCampo(const QString &strLinea, const char *strFormato,
                               const char *strNombre) const
{
    return core::trimmed(formatos_.strFTO_ExtraerCampo(strLinea, strNombre, {}, 0, strFormato));
}

std::shared_ptr<clsRegistro> clsGestorPGC::objCrearEmpresa() const
{
    services::clsServApp &servicios = programa_.objServApp();
    auto empresa = models::newList(servicios, "PGC_EMPRESA")->objAddRegistro();
    for (const char *lista : {"PARTIDAS_PGC", "PARTIDAS_SOC"})
        empresa->objSubLista(lista, models::newList(servicios, "PGC_PARTIDA"));
    return empresa;
}

std::shared_ptr<clsListaRegistros> clsGestorPGC::objEmpresas(const QString &strFichero) const
{
    core::Steps pasos("booCargarDatos PGC");
    return pasos.value([&] {
        auto empresas = models::newList(programa_.objServApp(), "PGC_EMPRESA");
        for (const QString &linea : lineas(strFichero)) {
            if (!booEsEmpresa(linea))
                continue;
            const auto empresa = objCrearEmpresa();
            for (const char *campo : {"NIF", "RAZON_SOCIAL"})
                empresa->strValor(campo, strCampo(linea, "P01", campo));
            empresas->intAddRegistro(0, empresa);
        }
        return empresas;
    });
}

bool clsGestorPGC::booCargarCuentas(const QString &strFichero, clsRegistro &empresa) const
{
    core::Steps pasos("booCargarDatos PGC");
    return pasos.met([&] {
        auto cuentas = models::newList(programa_.objServApp(), "PGC_PARTIDA");
        const QString strNIF = empresa.strValor("NIF");
        bool booSuya = strNIF.isEmpty();
        bool booTerminado = true;
        const QStringList todas = lineas(strFichero, &booTerminado);
        for (const QString &linea : todas)
            if (booEsEmpresa(linea))
                booSuya = strNIF.isEmpty() || strCampo(linea, "P01", "NIF") == strNIF;
            else if (booSuya && booEsCuenta(linea))
                cuentas->intAddRegistro(0, objPartida(linea));
        if (!booTerminado && booSuya && booEsCuenta(todas.last()) &&
            !booEntera(*cuentas->objRegistro(cuentas->intCount())))
            return false;
        empresa.objSubLista("PARTIDAS_PGC", cuentas);
        return true;
    });
}

// A file that was cut ends in a smaller amount, and one that was written by hand often lacks the
// same line end.
bool clsGestorPGC::booEntera(const clsRegistro &cuenta) const
{
    const QString strPregunta = programa_.strMensaje("PGC", "13")
                                    .arg(cuenta.lngValor("NUMERO"))
                                    .arg(core::spanishText(cuenta.curValor("IMPORTE")));
    return notices().show({programa_.strMensaje("PGC", "6"), strPregunta, core::Icon::Question,
                           core::Buttons::YesNo, core::Answer::No}) == core::Answer::Yes;
}

// An amount that cannot be read is shown as none; the tool refuses the line.
std::shared_ptr<clsRegistro> clsGestorPGC::objPartida(const QString &strLinea) const
{
    auto partida = models::newList(programa_.objServApp(), "PGC_PARTIDA")->objAddRegistro();
    partida->strValor("REGISTRO", core::trimmedRight(strLinea));
    partida->lngValor("NUMERO", strCampo(strLinea, "A03", "PARTIDA").toInt());
    for (const char *campo : {"SIGNO", "VALOR"})
        partida->strValor(campo, strCampo(strLinea, "A03", campo));
    const qint64 centimos = partida->strValor("VALOR").toLongLong();
    const bool booNegativo = partida->strValor("SIGNO") == u"-";
    partida->curValor("IMPORTE",
                      core::Currency::scaled((booNegativo ? -centimos : centimos) * 100));
    return partida;
}

bool clsGestorPGC::booConvertirPGC_SOC(clsRegistro &empresa) const
{
    const auto partidas = models::newList(programa_.objServApp(), "PGC_PARTIDA");
    if (!booEjecutar(empresa.objSubLista("PARTIDAS_PGC").get(), partidas.get()))
        return false;
    empresa.objSubLista("PARTIDAS_SOC", partidas);
    return true;
}

void clsGestorPGC::Configurar() const
{
    booEjecutar(nullptr, nullptr);
}

// Without accounts the tool opens the window in which its formulas are changed.
bool clsGestorPGC::booEjecutar(const clsListaRegistros *cuentas, clsListaRegistros *partidas) const
{
    core::Steps pasos("booConvertirPGC_SOC");
    QStringList colTemporales;
    const auto alTerminar = qScopeGuard([&] { returnwindow::BorrarFicheros(colTemporales); });
    return pasos.met([&] {
        const QString strCarpeta = joinPath(core::programFolder(), "_PGC");
        const QString strParametros = strCrearFicheroTemporal(colTemporales);
        const QString strEntrada = strCrearFicheroTemporal(colTemporales);
        const QString strSalida = strCrearFicheroTemporal(colTemporales);
        if (!general::booCopiarFichero(joinPath(strCarpeta, "LT03.INI"), strParametros))
            return false;
        if (cuentas) {
            QStringList registros;
            for (const auto &cuenta : *cuentas)
                registros.append(cuenta->strValor("REGISTRO"));
            core::writeLines(strEntrada, registros);
        }
        const core::IniFile parametros(strParametros);
        const QString strSeccion = "PARAMETROS";
        parametros.mustChange([&](core::IniContent &contenido) {
            const std::pair<const char *, QString> valores[] = {
                {"Idioma", programa_.objServApp().strIdioma() == u"CAS" ? "C" : "E"},
                {"Modelo",
                 programa_.objControlMain().Decla()->strModelo() == u"201" ? "201" : "200"},
                {"Accion", cuentas ? "CONVERTIR" : "CONFIGURAR"},
                {"FicheroEntrada", strEntrada},
                {"FicheroSalida", strSalida},
                {"FicheroObtenido", {}},
            };
            for (const auto &[clave, valor] : valores)
                contenido.set(strSeccion, clave, valor);
        });
        if (!booLanzarProceso(joinPath(strCarpeta, "LT03"), {strParametros}))
            return false;
        if (!cuentas)
            return true;
        // The tool names its result only when all went well.
        const QString strObtenido = parametros.value(strSeccion, "FicheroObtenido");
        if (!core::fileExists(strObtenido)) {
            notices().inform(
                TITULO,
                inLanguage("No se pudo realizar la conversión del Plan General Contable a "
                           "Sociedades",
                           "Ezin izan da Kontabilitate Plan Orokorra Sozietateetara bihurtu"));
            return false;
        }
        for (const QString &linea : lineas(strObtenido))
            if (booEsCuenta(linea)) {
                const auto partida = objPartida(linea);
                Describir(*partida);
                partidas->intAddRegistro(0, partida);
            }
        return true;
    });
}

void clsGestorPGC::Describir(clsRegistro &partida) const
{
    const auto maestro = programa_.objGesImpresion().objDatoMaestro_PorPartida(
        programa_.objControlMain().Decla()->strModelo(), partida.lngValor("NUMERO"));
    if (!maestro)
        return;
    partida.strValor(
        "DESCRIPCION",
        maestro->strValor(programa_.objServApp().strIdioma() == u"CAS" ? "DES_CAS" : "DES_EUS"));
    partida.lngValor("CONTADOR", maestro->lngValor("CONTADOR"));
    partida.strValor("OBJETO", maestro->strValor("NOMBRE"));
    partida.strValor("PROPIEDAD", maestro->strValor("CAMPO"));
}

bool clsGestorPGC::booImportar(const clsListaRegistros &partidas) const
{
    core::Steps pasos("booImportar");
    const clsRegistro &raiz = *programa_.objControlMain().Decla()->regDeclaracion();
    for (const auto &partida : partidas) {
        const QString strObjeto = partida->strValor("OBJETO");
        const auto registro = pasos.value([&] { return raiz.objRutaRegistro(strObjeto); });
        if (!registro) {
            notices().inform({}, inLanguage("No se pudo recuperar el Registro '%1'",
                                            "Ezin izan da '%1' erregistroa berreskuratu")
                                     .arg(strObjeto));
            continue;
        }
        const QString strPropiedad = partida->strValor("PROPIEDAD");
        if (!pasos.run([&] { registro->impValor(strPropiedad, partida->impValor("IMPORTE")); }))
            notices().inform({}, inLanguage("No se pudo dar valor al campo '%1' del Registro '%2'",
                                            "Ezin izan zaio '%2' erregistroko '%1' eremuari "
                                            "baliorik eman")
                                     .arg(strPropiedad, strObjeto));
    }
    return pasos.ok();
}

} // namespace filing
