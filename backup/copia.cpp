#include "backup/copia.h"

#include "platform/core/archive.h"
#include "platform/core/bytefile.h"
#include "platform/core/codepage.h"
#include "platform/core/database.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <QDir>
#include <QScopeGuard>

namespace backup {

using core::Database;
using core::inLanguage;
using core::joinPath;

namespace {

// A return that opens may still be damaged inside, and would take the place of the last good copy.
void Abrir(Database &bd, const QString &strRuta)
{
    const QString nombre = core::fileName(strRuta);
    if (const auto apertura = bd.open(strRuta, Database::Access::ReadOnly);
        apertura != Database::Opening::Opened)
        throw core::Error(core::Error::Database, Database::description(apertura, nombre));
    if (const auto estado = bd.state(); estado != Database::State::Sound)
        throw core::Error(core::Error::Database, Database::description(estado, nombre));
}

// Makes wrong indexes anew; the return keeps the date of its last change.
bool booReparar(Database &bd, const QString &strRuta)
{
    const QDateTime cambio = core::fileTime(strRuta);
    const bool reparada = bd.open(strRuta) == Database::Opening::Opened && bd.reindex();
    core::fileTime(strRuta, cambio);
    return reparada;
}

core::Error errorAjena(const QString &strFichero)
{
    return core::Error(core::Error::Database,
                       inLanguage("'%1' no es una declaración de este programa",
                                  "'%1' ez da programa honen aitorpen bat")
                           .arg(strFichero));
}

// No name that a user would give a folder of his own.
const QString NUEVA = QStringLiteral("COPIA.NUEVA");

// The list is the last file of a copy.
bool booCompleta(const QString &strCopia)
{
    return !core::fileMissing(joinPath(strCopia, FICHERO_LISTA));
}

void Borrar(const QString &strCarpeta)
{
    core::Steps::silent().run([&] { core::deleteFolder(strCarpeta); });
}

} // namespace

CopiaNueva::CopiaNueva(const QString &strCopia)
    : strCopia_(strCopia), strNueva_(joinPath(strCopia, NUEVA)),
      soporte_(core::folderName(strCopia))
{
    core::Steps bloqueo = core::Steps::silent();
    // Some media know no locks.
    if (!bloqueo.met([&] { return enCurso_.take(strCopia_ + ".NUEVA-lock"); }) && !bloqueo.error())
        throw core::Error(core::Error::FileFailure,
                          inLanguage("Otro usuario está haciendo una copia en '%1'",
                                     "Beste erabiltzaile bat kopia bat egiten ari da hemen: '%1'")
                              .arg(core::folderName(strCopia_)));
    if (core::fileExists(strCopia_))
        throw core::Error(
            core::Error::FileFailure,
            inLanguage("'%1' no es una carpeta", "'%1' ez da karpeta bat").arg(strCopia_));
    if (booCompleta(strNueva_))
        Cambiar();
    else if (core::folderExists(strNueva_))
        Descartar();
    if (booExisteAnterior()) // it may be a link to another medium
        soporte_ = core::Medium(strCopia_);
}

CopiaNueva::~CopiaNueva()
{
    if (booEmpezada_)
        Descartar();
}

bool CopiaNueva::booExisteAnterior() const
{
    return booCompleta(strCopia_) || core::folderExists(strCopia_);
}

// Can be interrupted at any point and begun again: the list of the new copy goes last.
void CopiaNueva::Cambiar() const
{
    const Lista nueva = LeerLista(strNueva_);
    for (const Declaracion &una : nueva.declaraciones)
        if (const QString archivo = joinPath(strNueva_, una.strArchivo());
            !core::fileMissing(archivo)) // else it has its place already
            core::moveFile(archivo, joinPath(strCopia_, una.strArchivo()));
    for (const Declaracion &anterior : LeerLista(strCopia_).declaraciones)
        if (anterior.numero > nueva.intNumFiles)
            core::deleteFile(joinPath(strCopia_, anterior.strArchivo()));
    core::moveFile(joinPath(strNueva_, FICHERO_LISTA), joinPath(strCopia_, FICHERO_LISTA));
    Borrar(strNueva_);
}

// The folder of a first copy goes too, unless the user has put something there.
void CopiaNueva::Descartar() const
{
    Borrar(strNueva_);
    QDir().rmdir(core::nativePath(strCopia_));
}

void CopiaNueva::Empezar()
{
    soporte_.check();
    booEmpezada_ = true;
    core::createFolder(strNueva_);
}

void CopiaNueva::Guardar(Declaracion declaracion, const QString &strCarpetaDatos)
{
    const QString temporal = joinPath(core::temporaryFolder(), "copia");
    const auto limpiar = qScopeGuard([&] { Borrar(temporal); });
    core::createFolder(temporal);
    const QString fichero = joinPath(temporal, declaracion.strFichero);
    {
        // Never the file in use itself: who else reads it drops its locks.
        Database bd;
        Abrir(bd, joinPath(strCarpetaDatos, declaracion.strFichero));
        bd.copyTo(fichero);
    }
    declaracion.numero = static_cast<int>(guardadas_.size()) + 1;
    const QString comprimido = joinPath(temporal, declaracion.strArchivo());
    core::packFiles(comprimido, {fichero});

    const QString archivo = joinPath(strNueva_, declaracion.strArchivo());
    const core::ByteFile origen(comprimido);
    core::ByteFile destino(archivo, core::ByteFile::Mode::Replace);
    destino.append(origen, 0, origen.length());
    destino.commit();
    if (!core::sameContent(comprimido, archivo))
        throw core::Error(core::Error::FileFailure,
                          inLanguage("'%1' no se lee como se escribió: el soporte puede estar "
                                     "estropeado",
                                     "'%1' ez da idatzi zen bezala irakurtzen: baliteke euskarria "
                                     "hondatuta egotea")
                              .arg(archivo));
    guardadas_.push_back(std::move(declaracion));
}

void CopiaNueva::Terminar()
{
    soporte_.check();
    EscribirLista(strNueva_, guardadas_);
    booEmpezada_ = false; // it is whole, and the next run ends what fails now
    Cambiar();
}

QString strBuscarCopia(const QString &strCarpeta, const QString &strNombre)
{
    const QString copia = joinPath(strCarpeta, strNombre);
    // Earlier versions of the program exchanged whole folders.
    for (const QString &lugar : {strCarpeta, copia, copia + ".NUEVA", copia + ".ANTERIOR"}) {
        const QString nueva = joinPath(lugar, NUEVA);
        if (booCompleta(nueva))
            core::Steps::silent().run([&] { CopiaNueva interrumpida(lugar); });
        // On a medium that takes no changes the exchange stays as it was left.
        for (const QString &encontrada : {nueva, lugar})
            if (booCompleta(encontrada))
                return encontrada;
    }
    return {};
}

Recuperada::Recuperada(const QString &strCopia, const Declaracion &declaracion,
                       const QString &strCarpetaDatos)
{
    QString ruta = joinPath(strCopia, declaracion.strArchivo());
    if (core::fileName(strCopia) == NUEVA && core::fileMissing(ruta)) // already in its place
        ruta = joinPath(core::folderName(strCopia), declaracion.strArchivo());
    const core::Archive archivo(ruta);
    const QString nombre = archivo.names().value(0);
    // The list file knows fewer characters.
    if (archivo.names().size() != 1 || !core::isFileName(nombre) ||
        !core::sameText(core::extension(nombre), u"S03") ||
        !core::sameText(core::ansiText(nombre), declaracion.strFichero))
        throw core::Error(core::Error::FileFailure,
                          inLanguage("El fichero '%1' no contiene esa declaración",
                                     "'%1' fitxategian ez dago aitorpen hori")
                              .arg(ruta));
    strFichero_ = joinPath(strCarpetaDatos, nombre);
    strTemporal_ = core::createTemporaryFile({}, strCarpetaDatos);
    try {
        enUso_.take(strTemporal_ + "-lock", core::FileLock::Kind::Shared);
        archivo.extract(0, strTemporal_, [&](QByteArrayView comienzo) {
            if (!Database::recognises(comienzo))
                throw errorAjena(nombre);
        });
        Comprobar();
    } catch (...) {
        core::Steps::silent().run([&] { core::deleteFile(strTemporal_); });
        throw;
    }
}

Recuperada::~Recuperada()
{
    if (!strTemporal_.isEmpty())
        core::Steps::silent().run([&] { core::deleteFile(strTemporal_); });
}

void Recuperada::Comprobar()
{
    const QString nombre = core::fileName(strFichero_);
    Database bd;
    const auto apertura = bd.open(strTemporal_, Database::Access::ReadOnly);
    if (apertura == Database::Opening::Foreign ||
        (apertura == Database::Opening::Opened &&
         !bd.tables().contains("PARTIDAS", Qt::CaseInsensitive)))
        throw errorAjena(nombre);
    if (apertura != Database::Opening::Opened)
        throw core::Error(core::Error::Database, Database::description(apertura, nombre));
    const auto estado = bd.state();
    booReparada_ = estado == Database::State::WrongIndexes && booReparar(bd, strTemporal_);
    if (estado != Database::State::Sound && !booReparada_)
        throw core::Error(core::Error::Database,
                          Database::description(Database::State::Damaged, nombre));
}

void Recuperada::Colocar()
{
    Database::replace(strTemporal_, strFichero_);
    strTemporal_.clear();
}

} // namespace backup
