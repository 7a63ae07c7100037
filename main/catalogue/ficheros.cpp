#include "main/catalogue/ficheros.h"

#include "general/General.h"
#include "general/KVG_COMUN.h"
#include "general/taxreturn.h"
#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/program/Mainbas.h"
#include "models/return/partidas.h"
#include "platform/core/clock.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/windows/pointer.h"

#include <optional>

namespace catalogue {

using core::Answer;
using core::Database;
using core::inLanguage;
namespace partida = models::partida;

QString strPlantilla()
{
    return core::joinPath(core::programFolder(), "_NEW/NEW.MDB");
}

void Abrir(Database &bd, const QString &strFichero, Database::Access acceso)
{
    if (const auto opening = bd.open(strFichero, acceso); opening != Database::Opening::Opened)
        throw core::Error(core::Error::Database, Database::description(opening, strFichero));
}

void Adjuntar(Database &bd, const QString &strFichero, const QString &strNombre)
{
    if (const auto opening = bd.attach(strFichero, strNombre); opening != Database::Opening::Opened)
        throw core::Error(core::Error::Database, Database::description(opening, strFichero));
}

void CopiarTabla(Database &bd, const QString &strTabla, const QString &strOrigen,
                 const QString &strDestino)
{
    const QStringList origen = bd.columns(strTabla, strOrigen);
    QStringList comunes;
    for (const QString &columna : bd.columns(strTabla, strDestino))
        if (origen.contains(columna, Qt::CaseInsensitive))
            comunes.append(Database::quoted(columna));
    if (comunes.isEmpty())
        throw core::Error(
            core::Error::Database,
            inLanguage("No se encuentra la tabla '%1'", "Ez da '%1' taula aurkitu").arg(strTabla));
    const QString lista = comunes.join(", ");
    const QString tabla = '.' + Database::quoted(strTabla);
    bd.execute("INSERT INTO " + strDestino + tabla + " (" + lista + ") SELECT " + lista + " FROM " +
               strOrigen + tabla);
}

QString strIlegible(const QString &strFichero)
{
    return inLanguage("'%1', que no se puede leer", "'%1', irakurri ezin dena")
        .arg(core::fileName(strFichero));
}

QString strRecuperarPartida(Database &bd, int lngPartida, const QString &strOrigen)
{
    const core::Rows filas = bd.query(
        "SELECT VALOR FROM " + strOrigen + ".PARTIDAS WHERE CONTADORPARTIDA = ?", {lngPartida});
    return filas.isEmpty() ? QString() : core::trimmed(filas[1].value("VALOR").toText());
}

void GrabarPartida(Database &bd, int lngPartida, const QString &strValor)
{
    const QString valor = core::trimmed(strValor);
    bd.execute("DELETE FROM PARTIDAS WHERE CONTADORPARTIDA = ?", {lngPartida});
    if (!valor.isEmpty())
        bd.execute("INSERT INTO PARTIDAS (CONTADORPARTIDA, VALOR) VALUES (?, ?)",
                   {lngPartida, valor});
}

void GrabarModelo(Database &bd, const QString &strModelo)
{
    GrabarPartida(bd, partida::MODELO, strModelo);
    GrabarPartida(bd, partida::BANCO, strModelo == u"200B" ? "1" : "");
    GrabarPartida(bd, partida::ASEGURADORA, strModelo == u"200A" ? "1" : "");
}

void GrabarModelo(const QString &strFichero, const QString &strModelo)
{
    Database bd;
    Abrir(bd, strFichero, Database::Access::Exclusive);
    GrabarModelo(bd, strModelo);
}

QString strReservarNombre(const QString &strCarpeta)
{
    while (true) {
        QString nombre = QString::number(general::TAX_YEAR);
        for (int n = 1; n <= 4; ++n)
            nombre += QChar('A' + static_cast<int>(core::clock().random() % 26));
        const QString ruta = core::joinPath(strCarpeta, nombre);
        if (core::fileExists(ruta + ".S03") || core::fileExists(ruta + ".TMP"))
            continue;
        try {
            core::createFile(ruta + ".TMP");
            return ruta;
        } catch (const core::Error &) {
            if (!core::fileExists(ruta + ".TMP")) // else somebody was faster
                throw;
        }
    }
}

void MoverSinReemplazar(const QString &strDe, const QString &strA)
{
    core::createFile(strA);
    try {
        Database::replace(strDe, strA);
    } catch (const core::Error &) {
        // A server may have done it although its answer was lost.
        if (core::fileSize(strA) > 0)
            return;
        core::deleteFile(strA);
        throw;
    }
}

void SepararNombres(const QString &strCarpeta)
{
    for (const QString &fichero : core::listFiles(strCarpeta, "*.S03")) {
        const QString ruta = core::joinPath(strCarpeta, fichero);
        // As the catalogue writes it.
        const QString conocido =
            core::nativePath(core::joinPath(strCarpeta, core::upper(core::trimmed(fichero))));
        // Some folders find a file in any letter case.
        if (core::fileName(conocido) == fichero || core::sameFile(conocido, ruta))
            continue;
        // Nobody works on it while its name changes.
        Database bd;
        if (bd.open(ruta, Database::Access::Exclusive) != Database::Opening::Opened)
            continue;
        const QString libre = strReservarNombre(strCarpeta);
        core::Steps::silent().run([&] { MoverSinReemplazar(ruta, libre + ".S03"); });
        core::deleteFile(libre + ".TMP");
    }
}

void BorrarRestos(const QString &strCarpeta, const QString &strPatron)
{
    const QDateTime ayer = core::clock().now().addDays(-1);
    for (const QString &fichero : core::listFiles(strCarpeta, strPatron))
        core::Steps::silent().run([&] {
            const QString ruta = core::joinPath(strCarpeta, fichero);
            // One in use may bear the time of what it was copied from.
            if (core::fileTime(ruta) >= ayer || core::FileLock::heldByAnybody(ruta + "-lock"))
                return;
            // With a journal left behind the next file of that name would be damaged.
            for (const char *con : {"-journal", "-lock", ""})
                core::deleteFile(ruta + con);
        });
}

namespace {

// 0 for a file without one, or whose own is damaged. One that only could not be read now may be of
// a later version.
int intVersion(Database &bd)
{
    if (!bd.columns("VERSION").contains("NUMERO", Qt::CaseInsensitive))
        return 0;
    core::Steps lectura = core::Steps::silent();
    const int version = lectura.value([&] {
        return bd.query("SELECT max(CAST(NUMERO AS REAL)) AS N FROM VERSION")[1].value("N").toInt();
    });
    if (!lectura.ok() && bd.state() != Database::State::Damaged)
        throw core::Error(*lectura.error());
    return version;
}

// Takes the place of a file and leaves it as it was under another name. It is there at every
// moment.
bool booSustituir(Database &bd, const QString &strFichero, const QString &strTemporal,
                  const QString &strCopia, const QString &strTitulo)
{
    const auto paso = [&](const QString &strDe, const QString &strA, auto &&hacer) {
        core::Steps pasos = core::Steps::silent();
        if (pasos.run(hacer))
            return true;
        core::notices().inform(
            strTitulo,
            inLanguage("Error al renombrar: ", "Errorea izena aldatzean: ") + "\r\n" + strDe +
                "\r\n" + strA + "\r\n\r\n" + pasos.error()->description() + "\r\n\r\n" +
                inLanguage("La declaración sigue como estaba.", "Aitorpena lehen bezala dago."));
        return false;
    };
    return paso(strFichero, strCopia, [&] { bd.copyTo(strCopia); }) &&
           paso(strTemporal, strFichero, [&] {
               bd.close();
               Database::replace(strTemporal, strFichero);
           });
}

// What a later version added would be lost.
bool booAceptarPerdida(const QString &strTitulo, const QString &strCopia)
{
    return core::notices().show(
               {strTitulo,
                inLanguage("Esta declaración fue confeccionada con una versión posterior del "
                           "programa, y esta versión no conoce todos sus datos.\r\n\r\n"
                           "¿Desea convertirla y perder los que no conoce? La original quedará "
                           "en '%1'.",
                           "Aitorpen hau programaren bertsio berriago batekin egin zen, eta "
                           "bertsio honek ez ditu haren datu guztiak ezagutzen.\r\n\r\n"
                           "Bihurtu nahi duzu, ezagutzen ez dituenak galduko badira ere? "
                           "Jatorrizkoa hemen geratuko da: '%1'.")
                    .arg(core::fileName(strCopia)),
                core::Icon::Warning, core::Buttons::YesNo, Answer::No}) == Answer::Yes;
}

bool booActualizar(Database &bd, const QString &strFichero, bool booPosterior)
{
    const QString titulo = inLanguage("Actualizar Declaración", "Eguneratu aitorpena");
    const QString copia = general::strCopiaApartada(strFichero);
    if (booPosterior) {
        if (!booAceptarPerdida(titulo, copia))
            return false;
    } else {
        core::notices().inform(
            titulo, inLanguage("Esta declaración fue confeccionada con una versión anterior del "
                               "programa.\r\nA continuación se procederá a su actualización",
                               "Aitorpen hau programaren aurreko bertsio batekin egin zen.\r\n"
                               "Jarraian eguneratu egingo da"));
    }
    const windows::WaitPointer espera;
    const QString temporal = general::strCambiarExtension(strFichero, "TMP");
    core::Steps pasos(titulo);
    pasos.run([&] {
        core::copyFile(strPlantilla(), temporal);
        Adjuntar(bd, temporal, "NUEVA");
        core::Transaction todo(bd);
        const QStringList antiguas = bd.tables();
        for (const auto fila :
             bd.query("SELECT name FROM NUEVA.sqlite_schema WHERE type = 'table' AND "
                      "name <> 'VERSION' AND substr(name, 1, 7) <> 'sqlite_'")) {
            const QString tabla = fila[1].toText();
            if (!antiguas.contains(tabla, Qt::CaseInsensitive))
                continue;
            // The first one that fails ends it: on a full disk all others would fail too.
            core::Steps traspaso = core::Steps::silent();
            if (!traspaso.run([&] { CopiarTabla(bd, tabla, "main", "NUEVA"); }))
                throw core::Error(core::Error::Database,
                                  inLanguage("No se pudieron traspasar los datos de la tabla '%1'.",
                                             "Ezin izan dira '%1' taulako datuak eraman.")
                                          .arg(core::upper(tabla)) +
                                      "\r\n" + traspaso.error()->description());
        }
        todo.commit();
        bd.detach("NUEVA");
    });
    const bool actual = pasos.ok() && booSustituir(bd, strFichero, temporal, copia, titulo);
    core::Steps::silent().run([&] { core::deleteFile(temporal); });
    return actual;
}

// Statements have missed rows of such a file: what was saved since may hold some that were deleted.
void RepararIndices(program::Mainbas &programa, Database &bd, const QString &strFichero)
{
    if (bd.state() == Database::State::WrongIndexes && bd.reindex())
        core::notices().inform(inLanguage("Comprobar BD", "DB egiaztatu"),
                               programa.strMensaje("COPIA_RESTAURAR", "T19").arg(strFichero));
}

} // namespace

bool booComprobarVersion(program::Mainbas &programa, const QString &strFichero)
{
    const QString titulo = inLanguage("Comprobar BD", "DB egiaztatu");
    const QString ruta = core::joinPath(programa.strCarpetaDatos(), strFichero);
    // Nobody else opens it until it is up to date.
    Database bd;
    auto opening = bd.open(ruta, Database::Access::Exclusive);
    // Others read it for a moment, to show it in their lists.
    for (int intento = 0; opening == Database::Opening::InUse && intento < 10; ++intento) {
        general::Parar(50);
        opening = bd.open(ruta, Database::Access::Exclusive);
    }
    if (opening == Database::Opening::Opened &&
        !bd.tables().contains("PARTIDAS", Qt::CaseInsensitive))
        opening = Database::Opening::Foreign;
    if (opening != Database::Opening::Opened) {
        core::notices().inform(
            titulo,
            opening == Database::Opening::InUse
                ? inLanguage(
                      "No se puede acceder de forma exclusiva al archivo de la declaración: ",
                      "Ezin da aitorpenaren fitxategira modu esklusiboan sartu: ") +
                      "\r\n" + ruta
            : opening == Database::Opening::Damaged
                ? Database::description(opening, ruta) + ".\r\n" +
                      inLanguage("Restaure la declaración desde una copia de seguridad.",
                                 "Berreskuratu aitorpena segurtasun-kopia batetik.")
                : Database::description(opening, ruta));
        return false;
    }
    RepararIndices(programa, bd, strFichero);
    core::Steps pasos(titulo);
    int version = 0;
    const int actual = pasos.value([&] {
        version = intVersion(bd);
        Database nueva;
        Abrir(nueva, strPlantilla(), Database::Access::ReadOnly);
        return intVersion(nueva);
    });
    return pasos.ok() && (version == actual || booActualizar(bd, ruta, version > actual));
}

namespace {

QString strDescripcionDeclaracion(const services::clsRegistro &declaracion,
                                  const QString &strFichero)
{
    const QString nombre = declaracion.strValor("NIF") + " - " + declaracion.strValor("NOMBRE");
    return QString(5, ' ') + (nombre == u" - " ? core::fileName(strFichero) : nombre) + "\r\n" +
           QString(10, ' ') + inLanguage("con última modificación  ", "azken aldaketa:  ") +
           declaracion.strValor("FECHA") + ' ' + declaracion.strValor("HORA");
}

Answer reemplazar(program::Mainbas &programa, const QString &strOrigen, const QString &strDestino)
{
    const auto definicion = programa.objServApp().objGetDefRegistro("CABECERA_DECLARACION");
    const auto descripcion = [&](const QString &fichero) -> std::optional<QString> {
        const auto declaracion = definicion->objCrearRegistro();
        if (!programa.objGestorDeclaraciones().booRecuperarValores(*declaracion, fichero))
            return {};
        return strDescripcionDeclaracion(*declaracion, fichero);
    };
    const auto nueva = descripcion(strOrigen);
    if (!nueva) {
        core::notices().inform(
            inLanguage("Copiar Declaración", "Kopiatu aitorpena"),
            inLanguage("No se pueden leer los datos de la declaración '%1', y no se copia.",
                       "Ezin dira '%1' aitorpenaren datuak irakurri, eta ez da kopiatuko.")
                .arg(strOrigen));
        return Answer::No;
    }
    const QString existente =
        descripcion(strDestino).value_or(QString(5, ' ') + strIlegible(strDestino));
    return core::notices().show(
        {inLanguage("Reemplazar Declaración", "Ordeztu aitorpena"),
         inLanguage("¿Desea reemplazar la declaración existente \r\n\r\n%1\r\n\r\n por esta otra? "
                    "\r\n\r\n%2",
                    "Lehendik dagoen aitorpen hau \r\n\r\n%1\r\n\r\n beste honekin ordeztu nahi "
                    "duzu? \r\n\r\n%2")
                 .arg(existente, *nueva) +
             // A company may have several returns.
             "\r\n\r\n" + inLanguage("Fichero: ", "Fitxategia: ") + core::fileName(strDestino),
         core::Icon::Question, core::Buttons::YesNoCancel, Answer::No});
}

// Through the database: a return that is open keeps its locks, and one that others work on is not
// replaced.
void copiar(const QString &strOrigen, const QString &strDestino, bool booReparable)
{
    Database origen;
    Abrir(origen, strOrigen, Database::Access::ReadOnly);
    const auto estado = origen.state();
    // It would take the place of a good one.
    if (estado != Database::State::Sound &&
        !(booReparable && estado == Database::State::WrongIndexes))
        throw core::Error(core::Error::Database, Database::description(estado, strOrigen));
    origen.copyTo(strDestino);
}

} // namespace

Copiada booCopiarDec(program::Mainbas &programa, const QString &strOrigen,
                     const QString &strDestino)
{
    const QString titulo = inLanguage("Copiar Declaración", "Kopiatu aitorpena");
    if (core::sameFile(strOrigen, strDestino)) {
        core::notices().inform(titulo,
                               inLanguage("La declaración '%1' no se puede copiar sobre sí misma.",
                                          "'%1' aitorpena ezin da bere buruaren gainean kopiatu.")
                                   .arg(strOrigen));
        return Copiada::No;
    }
    // One that comes into this program is repaired when it is opened.
    const bool llega = core::sameFile(core::folderName(strDestino), programa.strCarpetaDatos());
    QDateTime vista;
    while (true) {
        Answer respuesta = Answer::Yes;
        core::Steps pasos = core::Steps::silent();
        pasos.run([&] {
            // Another user may change the one that is to be replaced while a question stands.
            while (respuesta == Answer::Yes && !core::fileMissing(strDestino) &&
                   core::fileTime(strDestino) != vista) {
                vista = core::fileTime(strDestino);
                respuesta = reemplazar(programa, strOrigen, strDestino);
            }
            if (respuesta == Answer::Yes)
                copiar(strOrigen, strDestino, llega);
        });
        if (respuesta != Answer::Yes)
            return respuesta == Answer::No ? Copiada::No : Copiada::Terminar;
        if (pasos.ok()) {
            programa.objGestorDeclaraciones().DeclaracionGuardada(core::fileName(strDestino));
            return Copiada::Si;
        }
        respuesta =
            core::notices().show({titulo, pasos.error()->description(), core::Icon::Information,
                                  core::Buttons::AbortRetryIgnore, Answer::Retry});
        if (respuesta != Answer::Retry)
            return respuesta == Answer::Ignore ? Copiada::No : Copiada::Terminar;
    }
}

} // namespace catalogue
