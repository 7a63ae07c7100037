#include "main/catalogue/clsGestorDeclaraciones.h"

#include "general/taxreturn.h"
#include "main/catalogue/copiarDatos.h"
#include "main/catalogue/ficheros.h"
#include "main/program/Mainbas.h"
#include "models/return/partidas.h"
#include "platform/core/clock.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"

#include <QSet>

#include <algorithm>
#include <array>
#include <map>

namespace catalogue {

using core::inLanguage;
using services::clsRegistro;
namespace partida = models::partida;

namespace {

const QString CABECERA = QStringLiteral("CABECERA_DECLARACION");
const QString GESTOR = QStringLiteral("GestorDeclaraciones");

// A row of the catalogue tells date and time in this form.
QString strFecha(const QDateTime &momento)
{
    return momento.toString("yyyy/MM/dd");
}

QString strHora(const QDateTime &momento)
{
    return momento.toString("HH:mm:ss");
}

QString strNombre(const QString &strFichero)
{
    return core::upper(core::trimmed(strFichero));
}

} // namespace

bool clsGestorDeclaraciones::booEjActual() const
{
    return lngEjercicio_ == general::TAX_YEAR;
}

QString clsGestorDeclaraciones::strTipoFichero() const
{
    return booEjActual() ? "A" : "B";
}

bool clsGestorDeclaraciones::booInicializar(int lngEjercicio)
{
    core::Steps pasos("Inicializar");
    lngEjercicio_ = lngEjercicio;
    strRutaDeclaraciones_.clear();
    return pasos.met([&] {
        lstDeclaraciones_ =
            programa_.objServApp().objGetDefRegistro(CABECERA)->objCrearListaRegistros();
        if (booEjActual()) {
            strRutaDeclaraciones_ = programa_.strCarpetaDatos();
            core::createFolder(strRutaDeclaraciones_);
            return true;
        }
        // All programs of the series tell there where they are installed.
        const QString clave = QStringLiteral("QK%1").arg(lngEjercicio % 100, 2, 10, QChar('0'));
        const QString programa =
            core::IniFile(core::joinPath(core::sharedSettingsFolder(), "KVA.INI"))
                .value("Programas de Ayuda", clave);
        const QString carpeta = core::joinPath(core::folderName(programa), "DATOS");
        if (!core::fileExists(programa) || !core::folderExists(carpeta))
            return false;
        strRutaDeclaraciones_ = carpeta;
        return true;
    });
}

bool clsGestorDeclaraciones::booRecuperarDeclaraciones()
{
    core::Steps pasos(GESTOR + ":RecuperarDeclaraciones");
    const bool leidas = pasos.met([&] {
        auto acceso = programa_.objServApp().objGetDefAccesoBD(CABECERA)->objCrearAccesoBD();
        acceso.intClaveActiva(2);
        acceso.strValorClave("TIPO_FICHERO", strTipoFichero());
        acceso.booOrderBy("FICHERO", true);
        if (!programa_.objBDEscritura().intLoadListaRegistros(*lstDeclaraciones_, acceso))
            return false;
        // A catalogue from elsewhere leads to no file outside of the folder.
        for (int n = lstDeclaraciones_->intCount(); n >= 1; --n)
            if (!core::isFileName(lstDeclaraciones_->objRegistro(n)->strValor("FICHERO")))
                lstDeclaraciones_->intRemove(n);
        return true;
    });
    RefrescarDeclaraciones();
    return leidas;
}

void clsGestorDeclaraciones::Refresh()
{
    // Its server may have stopped answering while one was replaced.
    if (!strRutaDeclaraciones_.isEmpty())
        core::Steps::silent().run([&] { core::undoReplacements(strRutaDeclaraciones_); });
    RefrescarDeclaraciones();
    lngActualizarDirectorio();
}

void clsGestorDeclaraciones::RefrescarDeclaraciones()
{
    // With a shared folder that has gone for a while no return is lost, nor the note of its print.
    if (!strRutaDeclaraciones_.isEmpty() && !core::folderExists(strRutaDeclaraciones_))
        return;
    std::vector<std::shared_ptr<clsRegistro>> cambiadas;
    std::vector<std::shared_ptr<clsRegistro>> perdidas;
    // What cannot be read now is tried again at the next refresh.
    core::Steps::silent().run([&] {
        for (int n = lstDeclaraciones_->intCount(); n >= 1; --n) {
            const auto declaracion = lstDeclaraciones_->objRegistro(n);
            const QString ruta =
                core::joinPath(strRutaDeclaraciones_, declaracion->strValor("FICHERO"));
            // Of a long list the server is only asked for those that seem to be missing.
            if (!core::fileExists(ruta) && core::fileMissing(ruta)) {
                perdidas.push_back(declaracion);
                lstDeclaraciones_->intRemove(n);
            } else if (booCambiada(*declaracion, ruta)) {
                const auto nueva = declaracion->objCopia();
                if (!booRecuperarValores(*nueva))
                    continue;
                declaracion->objRegistro(*nueva);
                cambiadas.push_back(declaracion);
            }
        }
    });
    if (cambiadas.empty() && perdidas.empty())
        return;
    // Nobody needs to hear of a failure: the files hold the same, and are read again next time.
    const core::Silence silencio;
    services::clsConexionBD &bd = programa_.objBDEscritura();
    if (!bd.booBeginTrans())
        return;
    const bool guardadas =
        std::ranges::all_of(
            cambiadas, [&](const auto &declaracion) { return booGuardarLeida(*declaracion); }) &&
        std::ranges::all_of(perdidas, [&](const auto &declaracion) {
            return booGuardarDeclaracion(*declaracion, true);
        });
    if (guardadas)
        bd.booCommitTrans();
    else
        bd.booRollBack();
}

bool clsGestorDeclaraciones::booCambiada(const clsRegistro &declaracion, const QString &strRuta)
{
    const QDateTime momento = core::fileTime(strRuta);
    return declaracion.lngValor("TAMAÑO") != core::fileSize(strRuta) ||
           declaracion.strValor("FECHA") != strFecha(momento) ||
           declaracion.strValor("HORA") != strHora(momento);
}

int clsGestorDeclaraciones::lngActualizarDirectorio()
{
    colIlegibles_.clear();
    if (strRutaDeclaraciones_.isEmpty())
        return 0;
    core::Steps pasos(GESTOR + ":ActualizarDirectorio");
    std::vector<std::shared_ptr<clsRegistro>> nuevas;
    pasos.run([&] {
        if (booEjActual())
            SepararNombres(strRutaDeclaraciones_);
        QSet<QString> conocidos;
        for (const auto &declaracion : *lstDeclaraciones_)
            conocidos.insert(declaracion->strValor("FICHERO"));
        for (const QString &fichero :
             core::listFiles(strRutaDeclaraciones_, booEjActual() ? "*.S03" : "*.MDB")) {
            if (conocidos.contains(strNombre(fichero)))
                continue;
            const auto declaracion = lstDeclaraciones_->objDefinicion()->objCrearRegistro();
            declaracion->strValor("FICHERO", strNombre(fichero));
            declaracion->strValor("TIPO_FICHERO", strTipoFichero());
            if (booRecuperarValores(*declaracion))
                nuevas.push_back(declaracion);
            else
                colIlegibles_ += fichero;
        }
    });
    // All of them or none: they come back at the next time.
    services::clsConexionBD &bd = programa_.objBDEscritura();
    if (nuevas.empty() || !bd.booBeginTrans())
        return 0;
    const bool guardadas = std::ranges::all_of(
        nuevas, [&](const auto &declaracion) { return booGuardarLeida(*declaracion); });
    if (!guardadas)
        bd.booRollBack();
    if (!guardadas || !bd.booCommitTrans())
        return 0;
    for (const auto &declaracion : nuevas)
        lstDeclaraciones_->intAddRegistro(0, declaracion);
    return static_cast<int>(nuevas.size());
}

services::clsAccesoBD clsGestorDeclaraciones::acceso(const clsRegistro &declaracion) const
{
    auto acceso = programa_.objServApp().objGetDefAccesoBD(CABECERA)->objCrearAccesoBD();
    acceso.intClaveActiva(1);
    for (const char *clave : {"FICHERO", "TIPO_FICHERO"})
        acceso.strValorClave(clave, declaracion.strValor(clave));
    return acceso;
}

// Another program of a shared folder may have printed the return since, and an older copy of it
// that was restored does not tell that.
bool clsGestorDeclaraciones::booGuardarLeida(clsRegistro &declaracion)
{
    const auto impresion = [](const clsRegistro &fila) {
        return std::array{fila.strValor("PRINT_FECHA"), fila.strValor("PRINT_HORA"),
                          fila.strValor("PRINT_TIPO")};
    };
    const auto guardada = declaracion.objDefinicion()->objCrearRegistro();
    if (!programa_.objBDEscritura().intLoadRegistro(*guardada, acceso(declaracion)))
        return false;
    if (impresion(*guardada) > impresion(declaracion))
        for (const char *item : {"PRINT_FECHA", "PRINT_HORA", "PRINT_TIPO"})
            declaracion.strValor(item, guardada->strValor(item));
    return booGuardarDeclaracion(declaracion);
}

bool clsGestorDeclaraciones::booGuardarDeclaracion(const clsRegistro &declaracion, bool booBorrar)
{
    core::Steps pasos(GESTOR + ":booGuardarDeclaracion");
    return pasos.met([&] {
        services::clsConexionBD &bd = programa_.objBDEscritura();
        return booBorrar ? bd.intDeleteRegistros(acceso(declaracion)).has_value()
                         : bd.intSaveRegistro(declaracion, acceso(declaracion),
                                              services::accbdInsertSinoUpdate)
                               .has_value();
    });
}

std::shared_ptr<clsRegistro> clsGestorDeclaraciones::objDeclaracion(const QString &strFichero) const
{
    return lstDeclaraciones_->objRegistro(
        lstDeclaraciones_->intBuscar("FICHERO", strNombre(strFichero)));
}

// As the returns of the year write a date; empty when the text is too short for one.
QString clsGestorDeclaraciones::strConvertirFecha(const QString &strTexto) const
{
    if (lngEjercicio_ >= general::TAX_YEAR)
        return strTexto.size() < 8
                   ? QString()
                   : strTexto.first(4) + '/' + strTexto.sliced(4, 2) + '/' + strTexto.sliced(6, 2);
    return strTexto.size() < 10
               ? QString()
               : strTexto.sliced(6, 4) + '/' + strTexto.sliced(3, 2) + '/' + strTexto.first(2);
}

// None for a return that does not tell how it was printed.
QString clsGestorDeclaraciones::strMedio(const QString &strDestino) const
{
    return strDestino.isEmpty()
               ? QString()
               : programa_.strMensaje("DECLARACIONES", strDestino == u"I" ? "1" : "2");
}

bool clsGestorDeclaraciones::booRecuperarValores(clsRegistro &declaracion,
                                                 const QString &strFichero) const
{
    return core::Steps::silent().run([&] {
        const QString ruta = strFichero.isEmpty() ? core::joinPath(strRutaDeclaraciones_,
                                                                   declaracion.strValor("FICHERO"))
                                                  : strFichero;
        if (!core::fileExists(ruta))
            return;
        const QDateTime momento = core::fileTime(ruta);
        declaracion.lngValor("TAMAÑO", static_cast<qint32>(core::fileSize(ruta)));
        declaracion.strValor("FECHA", strFecha(momento));
        declaracion.strValor("HORA", strHora(momento));
        LeerCabecera(declaracion, ruta);
    });
}

void clsGestorDeclaraciones::LeerCabecera(clsRegistro &declaracion, const QString &strFichero) const
{
    core::Database bd;
    Abrir(bd, strFichero, core::Database::Access::ReadOnly);
    constexpr int NUMEROS[] = {
        partida::CIF,         partida::APEL_NOM,    partida::BANCO,
        partida::ASEGURADORA, partida::FECHA_INI,   partida::FECHA_FIN,
        partida::MODELO,      partida::PRINT_FECHA, partida::FICHERO_ANTERIOR,
        partida::PRINT_HORA};
    const core::Database::Values numeros(std::begin(NUMEROS), std::end(NUMEROS));
    std::map<int, QString> partidas;
    for (const auto fila :
         bd.query("SELECT CONTADORPARTIDA, VALOR FROM PARTIDAS WHERE CONTADORPARTIDA IN (?" +
                      QStringLiteral(", ?").repeated(numeros.size() - 1) + ')',
                  numeros))
        partidas[fila[1].toInt()] = core::trimmed(fila.value("VALOR").toText());

    declaracion.strValor("NIF", partidas[partida::CIF]);
    declaracion.strValor("NOMBRE", partidas[partida::APEL_NOM]);
    declaracion.strValor("MODELO", partidas[partida::MODELO]);
    declaracion.strValor("FICHERO_ANTERIOR", partidas[partida::FICHERO_ANTERIOR]);
    const auto marcada = [&](int numero) {
        return QStringList{"1", "X", "S"}.contains(partidas[numero]);
    };
    declaracion.strValor("TIPO_MODELO", marcada(partida::ASEGURADORA) ? "A"
                                        : marcada(partida::BANCO)     ? "B"
                                                                      : "N");

    // What the file does not tell stays as the row has it.
    const auto siHay = [&](const char *item, const QString &valor) {
        if (!valor.isEmpty())
            declaracion.strValor(item, valor);
    };
    const QString inicio = strConvertirFecha(partidas[partida::FECHA_INI]);
    siHay("PERIODO_INICIO", inicio);
    siHay("EJERCICIO", inicio.left(4));
    siHay("PERIODO_FIN", strConvertirFecha(partidas[partida::FECHA_FIN]));

    // The later print counts: this may be an older copy that was restored.
    QString &impresa = partidas[partida::PRINT_FECHA];
    const QString fecha = strConvertirFecha(booEjActual() ? impresa.remove('/') : impresa);
    const QString &hora = partidas[partida::PRINT_HORA];
    const QString anterior =
        declaracion.strValor("PRINT_FECHA") + declaracion.strValor("PRINT_HORA");
    if (!fecha.isEmpty() && fecha + hora > anterior) {
        declaracion.strValor("PRINT_FECHA", fecha);
        declaracion.strValor("PRINT_HORA", hora);
        declaracion.strValor("PRINT_TIPO", booEjActual() ? strMedio(impresa.sliced(8)) : QString());
    }
}

void clsGestorDeclaraciones::DeclaracionGuardada(const QString &strFichero)
{
    const auto declaracion = objDeclaracion(strFichero);
    if (!declaracion)
        return;
    declaracion->strValor("HORA", {});
    // Who reads of a failure here takes the return itself for lost.
    const core::Silence silencio;
    booGuardarLeida(*declaracion);
}

void clsGestorDeclaraciones::RegistrarFechaHora(const QString &strFichero,
                                                const QString &strDestino)
{
    core::Steps("RegistrarFechaHora").run([&] {
        // A new return has no row until somebody looks at the list.
        if (!objDeclaracion(strFichero))
            lngActualizarDirectorio();
        const auto declaracion = objDeclaracion(strFichero);
        if (!declaracion)
            return;
        const QDateTime ahora = core::clock().now();
        declaracion->strValor("PRINT_FECHA", strFecha(ahora));
        declaracion->strValor("PRINT_HORA", strHora(ahora));
        declaracion->strValor("PRINT_TIPO", strMedio(strDestino));
        booGuardarDeclaracion(*declaracion);
    });
}

QString NuevaDeclaracion::strModelo() const
{
    if (lngModo == Vacia)
        return QStringList{"201", "200", "200B", "200A"}.value(lngModelo);
    if (!objDeclaracionBase)
        return {};
    if (objDeclaracionBase->strValor("MODELO") == u"201")
        return "201";
    const QString tipo = objDeclaracionBase->strValor("TIPO_MODELO");
    return tipo == u"A" || tipo == u"B" ? "200" + tipo : "200";
}

bool clsGestorDeclaraciones::booNuevaDeclaracion(const NuevaDeclaracion &nueva, QString &strFichero)
{
    strFichero.clear();
    if (!core::fileExists(strPlantilla())) {
        core::notices().inform(
            {}, inLanguage("Error de instalación del programa, no se encuentra el archivo '%1'.\r\n"
                           "Este archivo es necesario para realizar una nueva declaración",
                           "Programaren instalazio-errorea, ez da aurkitzen '%1' fitxategia.\r\n"
                           "Fitxategi hori beharrezkoa da aitorpen berri bat egiteko")
                    .arg(strPlantilla()));
        return false;
    }
    core::Steps pasos("booNuevaDeclaracion");
    QString temporal;
    const bool creada = pasos.met([&] {
        if (nueva.strModelo().isEmpty())
            throw core::Error(core::Error::InvalidCall,
                              inLanguage("No se puede crear la declaración, clave de modelo "
                                         "incorrecta: '%1'.",
                                         "Ezin da aitorpena sortu, ereduaren gakoa ez da zuzena: "
                                         "'%1'.")
                                  .arg(nueva.lngModelo));
        const QString ruta = strReservarNombre(programa_.strCarpetaDatos());
        temporal = ruta + ".TMP";
        core::copyFile(strPlantilla(), temporal);
        if (nueva.lngModo == NuevaDeclaracion::Vacia)
            GrabarModelo(temporal, nueva.strModelo());
        else if (!booCopiarDatos(programa_, nueva.strFichero, temporal, nueva.strModelo(),
                                 nueva.lngModo == NuevaDeclaracion::EjercicioAnterior))
            return false;
        MoverSinReemplazar(temporal, ruta + ".S03");
        strFichero = core::fileName(ruta) + ".S03";
        return true;
    });
    if (!creada) {
        if (!temporal.isEmpty())
            core::Steps::silent().run([&] { core::deleteFile(temporal); });
        core::notices().inform({}, inLanguage("No se puede crear la nueva declaración",
                                              "Ezin da aitorpen berria sortu"));
    }
    return creada;
}

} // namespace catalogue
