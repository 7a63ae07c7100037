#include "main/program/Mainbas.h"

#include "dialogs/iFennow.h"
#include "general/KVG_COMUN.h"
#include "general/taxreturn.h"
#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/catalogue/ficheros.h"
#include "main/catalogue/importarDeducciones.h"
#include "main/filing/clsImpresion.h"
#include "main/program/ClsConfInstalacion.h"
#include "main/program/boundaryMain.h"
#include "main/program/version.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/return-window/clsGestorErrores.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/log.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/process.h"
#include "platform/core/steps.h"
#include "platform/windows/pointer.h"
#include "platform/windows/progress.h"

#include <QElapsedTimer>

namespace program {

using core::inLanguage;
using core::joinPath;

namespace {

const QString PROGRAMA = QStringLiteral("JV200_2003");
const QString BD_ESCRITURA = QStringLiteral("JV200W03.MDB");
const QString BD_RED = QStringLiteral("QK03RED.mdb");
const QString BD_LECTURA = QStringLiteral("JV200R03.MDB");
// "S" while the returns of last year are being taken over.
const QString RECUPERANDO = QStringLiteral("RecuperandoEjAnterior");

} // namespace

// The steps of the start, with the window that names them when they take long. After a failed one
// the others are left out.
class Mainbas::Inicio {
public:
    Inicio()
    {
        ventana_.title(QStringLiteral("Ardeniako Kontseilua Sociedades %1").arg(general::TAX_YEAR));
        if (version().booPruebas())
            ventana_.overall(version().strMensajeVersion());
    }

    template<class Hacer>
    void paso(const QString &strCastellano, const QString &strEuskera, Hacer &&hacer)
    {
        if (!pasos_.ok())
            return;
        ventana_.message(inLanguage(strCastellano, strEuskera));
        if (!pasos_.met(std::forward<Hacer>(hacer)))
            pasos_.fail();
        ventana_.value(ventana_.value() + 7);
    }
    void mensaje(const QString &strMensaje) { ventana_.message(strMensaje); }
    bool ok() const { return pasos_.ok(); }

private:
    windows::Progress ventana_;
    core::Steps pasos_{"Main"};
};

// Looks through the installed tables whole. With one damaged page most of the program would work,
// and lay the rest to the charge of good returns.
static bool booInstalacionSana()
{
    using core::Database;
    for (const QString &fichero :
         {joinPath(core::programFolder(), BD_LECTURA), strInstalado(BD_ESCRITURA),
          strInstalado(BD_RED), strInstalado("QKVX03.MDB"), strInstalado("NEW.MDB"),
          joinPath(core::programFolder(), "_PGC/LT03.MDB")}) {
        Database bd;
        const auto apertura = bd.open(fichero, Database::Access::ReadOnly);
        if (apertura == Database::Opening::Opened &&
            bd.state(Database::Check::Rows) == Database::State::Sound)
            continue;
        QString motivo = Database::description(
            apertura == Database::Opening::Opened ? Database::Opening::Damaged : apertura, fichero);
        if (apertura != Database::Opening::InUse)
            motivo += inLanguage(".\r\n\r\nEs parte del programa: vuelva a instalarlo. Sus "
                                 "declaraciones siguen como estaban.",
                                 ".\r\n\r\nProgramaren zati bat da: instalatu berriro. Zure "
                                 "aitorpenak lehen bezala daude.");
        core::notices().inform(strTitulo(), motivo);
        return false;
    }
    return true;
}

// Keeps to itself what a routine would tell the user. The first box gives the reason; those that
// follow only say that it failed.
class Mainbas::Motivo : core::Notices {
public:
    const QString &strMotivo() const { return strMotivo_; }

private:
    core::Answer show(const core::Notice &aviso) override
    {
        if (strMotivo_.isEmpty())
            strMotivo_ = aviso.text;
        return aviso.preset;
    }
    QString strMotivo_;
    core::NoticesScope ambito_{*this};
};

Mainbas::Mainbas() : ficheroINI_(core::settingsIni(PROGRAMA + ".INI", PROGRAMA)) {}

Mainbas::~Mainbas() = default;

bool Mainbas::Main()
{
    QElapsedTimer reloj;
    reloj.start();
    const windows::WaitPointer espera;
    core::setLanguage(ficheroINI_.value("Preferencias", "Idioma") == u"EUS"
                          ? core::Language::Basque
                          : core::Language::Spanish);
    if (!booUnicaInstancia() || !booInstalar() || !booIniciar())
        return false;
    core::log(QStringLiteral("start: %1 ms").arg(reloj.elapsed()));
    // Above the main window, which would cover the list.
    if (booRecuperadas_)
        catalogue::OfrecerDeduccionesNoImportadas();
    return true;
}

bool Mainbas::booIniciar()
{
    Inicio inicio;
    inicio.paso("Comprobando la instalación ...", "Instalazioa egiaztatzen ...", [&] {
        if (!booInstalacionSana())
            return false;
        PrepararDatos();
        return true;
    });
    inicio.paso("Abriendo base de datos de lectura ...", "Irakurketako datu-basea irekitzen ...",
                [&] { return booAbrirBaseLectura(); });
    inicio.paso("Abriendo base de datos de escritura ...", "Idazketako datu-basea irekitzen ...",
                [&] { return booAbrirBaseEscritura(); });
    inicio.paso(
        "Cargando servidor de aplicaciones ...", "Aplikazio-zerbitzaria kargatzen ...", [&] {
            // Without types and languages the program would save empty texts.
            if (!objServApp_.Abrir("DECLARACION") || objServApp_.lngErrNum() != 0)
                return false;
            strIdioma(ficheroINI_.value("Preferencias", "Idioma", "CAS", core::Blanks::Kept));
            return true;
        });
    inicio.paso("Cargando Agente Control ...", "Kontrol-agentea kargatzen ...", [&] {
        objControlMain_.emplace(objServApp_);
        return objControlMain_->controlDeducciones().booComprobar();
    });
    inicio.paso("Cargando Agente Boundary ...", "Boundary agentea kargatzen ...", [&] {
        bouMain_ = std::make_unique<boundaryMain>(*this);
        return true;
    });
    inicio.paso("Cargando Gestor de Ficheros ...", "Fitxategi-kudeatzailea kargatzen ...", [&] {
        return objGesFic_.booFormatos_Cargar(
            joinPath(core::programFolder(), "MODIMP/_TAB/F_ENT_200.TXT"));
    });
    inicio.paso("Cargando Gestor de Impresión ...", "Inprimaketa-kudeatzailea kargatzen ...", [&] {
        objGesImpresion_ = std::make_unique<filing::clsImpresion>(objServApp_, objGesFic_);
        return objGesImpresion_->booComprobar();
    });
    inicio.paso("Cargando Control de Cálculos ...", "Kalkuluen kontrola kargatzen ...",
                [&] { return objControlMain_->ctrDeclaracion().booCagarCalculos(); });
    inicio.paso("Cargando Gestor de Registros ...", "Erregistro-kudeatzailea kargatzen ...", [&] {
        return objControlMain_->ctrDeclaracion().controlDefRegistros().booCargar(
            objServApp_.objAppBD());
    });
    inicio.paso("Cargando Gestor Declaraciones ...", "Aitorpenen kudeatzailea kargatzen ...",
                [&] { return booCargarDeclaraciones(inicio); });
    inicio.paso("Cargando el gestor de errores ...", "Akats-kudeatzailea kargatzen ...", [&] {
        objGestorErrores_ = std::make_unique<returnwindow::clsGestorErrores>(objServApp_);
        return objGestorErrores_->booCargar();
    });
    inicio.paso("Abriendo el programa ...", "Programa irekitzen ...", [&] {
        ConfigurarRed();
        bouMain_->IniciarAplicacion();
        return true;
    });
    return inicio.ok();
}

QString Mainbas::strCarpetaDatos() const
{
    return joinPath(strCarpetaTrabajo_, "DATOS");
}

QString Mainbas::strCarpetaSalidas() const
{
    return ClsConfInstalacion(ficheroINI_).strTipoInstalacion() == u"LOCAL"
               ? core::documentsFolder()
               : strCarpetaTrabajo_;
}

// The lock ends with the process, however that ends.
bool Mainbas::booUnicaInstancia()
{
    core::Steps pasos("Main");
    if (pasos.met(
            [&] { return instancia_.take(joinPath(core::settingsFolder(PROGRAMA), "LOCK")); }))
        return true;
    if (pasos.ok())
        dialogs::iFennow::itfMenError(inLanguage("Error iniciando la aplicación.\r\n"
                                                 "Posiblemente la aplicación ya esté ejecutándose.",
                                                 "Errorea aplikazioa abiaraztean.\r\n"
                                                 "Baliteke aplikazioa dagoeneko martxan egotea."),
                                      strTitulo());
    return false;
}

bool Mainbas::booInstalar()
{
    ClsConfInstalacion instalacion(ficheroINI_);
    if (!instalacion.booCompletarInstalacion())
        return false;
    booPrimeraVez_ = instalacion.booPrimeraVez();
    strCarpetaTrabajo_ = instalacion.strCarpetaTrabajo();
    return true;
}

void Mainbas::PrepararDatos()
{
    core::createFolder(strCarpetaDatos());
    // Now, and not with the first print: those of programs that ended suddenly hold tax data.
    core::Steps::silent().run([] { core::temporaryFolder(); });
    for (const QString &carpeta : {strCarpetaTrabajo_, strCarpetaDatos()})
        core::Steps::silent().run([&] { core::undoReplacements(carpeta); });
    catalogue::BorrarRestos(strCarpetaTrabajo_, ".new-*");
    for (const char *resto : {".new-*", "*.TMP", "*.TMP-lock"})
        catalogue::BorrarRestos(strCarpetaDatos(), resto);
    // The returns tell themselves what their catalogue holds. The other one holds locks of programs
    // that run, and without it nobody could restore.
    const QString copia = strReparar(BD_ESCRITURA);
    booCatalogoNuevo_ = !copia.isEmpty();
    if (booCatalogoNuevo_)
        core::notices().inform(
            strTitulo(),
            inLanguage("El catálogo de declaraciones estaba dañado y se ha hecho de nuevo.\r\nLas "
                       "declaraciones no han cambiado. El catálogo dañado está en '%1'.",
                       "Aitorpenen katalogoa hondatuta zegoen, eta berriro egin da.\r\n"
                       "Aitorpenak ez dira aldatu. Hondatutako katalogoa hemen dago: '%1'.")
                .arg(copia));
    strReparar(BD_RED);
}

// Adds what a newer program needs of a file that an older one made. Puts the installed file in the
// place of one that is damaged, and answers where that is now.
QString Mainbas::strReparar(const QString &strBase) const
{
    using core::Database;
    const QString base = joinPath(strCarpetaTrabajo_, strBase);
    const core::FileLock preparando = PrepararCarpeta(strCarpetaTrabajo_);
    Database nueva;
    catalogue::Abrir(nueva, strInstalado(strBase), Database::Access::ReadOnly);
    Database bd;
    const auto sana = [&](Database::Access acceso) {
        const auto apertura = bd.open(base, acceso);
        if (apertura != Database::Opening::Opened)
            return apertura != Database::Opening::Foreign && apertura != Database::Opening::Damaged;
        if (bd.state() != Database::State::Sound)
            return false;
        bd.complete(nueva);
        return true;
    };
    // Alone only when it must be: others would take that for a copy in the making. One that they
    // use stays.
    if (sana(Database::Access::Shared) || sana(Database::Access::Exclusive))
        return {};
    bd.close();
    const QString copia = general::strCopiaApartada(base);
    for (const char *con : {"-journal", ""})
        if (!core::fileMissing(base + con))
            core::moveFile(base + con, copia + con);
    nueva.copyTo(base);
    return copia;
}

bool Mainbas::booAbrirBaseLectura()
{
    objServApp_.lngMaxNumObjetosCache(500);
    services::clsConexionBD &base = objServApp_.objAppBD();
    base.strNombre("QKr");
    base.strOrigenDatos(joinPath(core::programFolder(), BD_LECTURA));
    base.booSoloLectura(true);
    return base.booAbrir();
}

bool Mainbas::booAbrirBaseEscritura()
{
    objBDEscritura_.strNombre("QKW03");
    objBDEscritura_.strOrigenDatos(joinPath(strCarpetaTrabajo_, BD_ESCRITURA));
    objBDEscritura_.strPathDeTrabajo(strCarpetaTrabajo_);
    // Another one who is starting may have it for himself, to see whether it is damaged.
    const core::FileLock preparando = PrepararCarpeta(strCarpetaTrabajo_);
    return objBDEscritura_.booAbrir();
}

bool Mainbas::booCargarDeclaraciones(Inicio &inicio)
{
    const auto cargar = [](catalogue::clsGestorDeclaraciones &gestor, int lngEjercicio) {
        if (!gestor.booInicializar(lngEjercicio))
            return false;
        gestor.booRecuperarDeclaraciones();
        if (gestor.lngActualizarDirectorio() > 0)
            gestor.booRecuperarDeclaraciones();
        return true;
    };
    objGestorDeclaraciones_ = std::make_unique<catalogue::clsGestorDeclaraciones>(*this);
    if (!cargar(*objGestorDeclaraciones_, general::TAX_YEAR))
        return false;
    // The old catalogue had a row for them.
    if (const QStringList &perdidas = objGestorDeclaraciones_->colIlegibles();
        booCatalogoNuevo_ && !perdidas.isEmpty())
        core::notices().inform(
            strTitulo(),
            inLanguage("Estas declaraciones están dañadas y no aparecen en la lista. Restáurelas "
                       "desde una copia de seguridad.\r\n\r\n%1",
                       "Aitorpen hauek hondatuta daude, eta ez dira zerrendan agertzen. "
                       "Berreskuratu segurtasun-kopia batetik.\r\n\r\n%1")
                .arg(perdidas.join("\r\n")));
    // Last year's program need not be installed.
    objGestorDeclaracionesAnterior_ = std::make_unique<catalogue::clsGestorDeclaraciones>(*this);
    cargar(*objGestorDeclaracionesAnterior_, general::TAX_YEAR - 1);
    const bool vacia = objGestorDeclaraciones_->lstDeclaraciones().intCount() == 0;
    if ((booPrimeraVez_ && vacia) || ficheroINI_.value("Instalacion", RECUPERANDO) == u"S")
        RecuperarDeclaracionesEjAnterior(inicio);
    return true;
}

// One that cannot be taken over does not keep the others back. What is interrupted goes on at the
// next start.
void Mainbas::RecuperarDeclaracionesEjAnterior(Inicio &inicio)
{
    const catalogue::clsGestorDeclaraciones &anterior = *objGestorDeclaracionesAnterior_;
    if (anterior.lstDeclaraciones().intCount() == 0 && anterior.colIlegibles().isEmpty())
        return;
    if (ficheroINI_.value("Instalacion", RECUPERANDO) != u"S")
        catalogue::VaciarDeduccionesNoImportadas();
    ficheroINI_.write("Instalacion", RECUPERANDO, "S");
    QStringList perdidas;
    int numero = 0;
    for (const auto &declaracion : anterior.lstDeclaraciones()) {
        if (objGestorDeclaraciones_->lstDeclaraciones().intBuscar(
                "FICHERO_ANTERIOR", declaracion->strValor("FICHERO")) > 0)
            continue;
        inicio.mensaje(inLanguage("Importando declaración %1 ...", "%1. aitorpena inportatzen ...")
                           .arg(++numero));
        const Motivo motivo;
        QString fichero;
        if (!core::Steps("RecuperarDeclaracionesEjAnterior").met([&] {
                return objGestorDeclaraciones_->booNuevaDeclaracion(
                    {catalogue::NuevaDeclaracion::EjercicioAnterior, 0,
                     joinPath(anterior.strRutaDeclaraciones(), declaracion->strValor("FICHERO")),
                     declaracion},
                    fichero);
            }))
            perdidas += declaracion->strValor("NIF") + "  " + declaracion->strValor("NOMBRE") +
                        "\r\n" + motivo.strMotivo();
    }
    for (const QString &fichero : anterior.colIlegibles())
        perdidas += catalogue::strIlegible(fichero);
    ficheroINI_.write("Instalacion", RECUPERANDO, "N");
    booRecuperadas_ = true;
    if (!perdidas.isEmpty())
        core::notices().inform(
            strTitulo(),
            inLanguage("No se han podido traer estas declaraciones del ejercicio "
                       "anterior:\r\n\r\n%1",
                       "Aurreko ekitaldiko aitorpen hauek ezin izan dira ekarri:\r\n\r\n%1")
                .arg(perdidas.join("\r\n\r\n")));
}

// Without the network database the program works on, but makes and restores no copies.
void Mainbas::ConfigurarRed()
{
    objGestorRed_ = std::make_shared<clsGestorRed>();
    objControlMain_->objRed(objGestorRed_);
    if (!objGestorRed_->booInicializar(joinPath(strCarpetaTrabajo_, "_Usuarios")))
        return;
    objGestorRed_->strBD_RED(joinPath(strCarpetaTrabajo_, BD_RED));
    if (!objGestorRed_->booConectarAccesoCompartido())
        dialogs::iFennow::ItfMenAviso(
            objGestorRed_->apertura() == core::Database::Opening::InUse
                ? inLanguage("El programa está bloqueado por otro usuario.",
                             "Programa beste erabiltzaile batek blokeatuta dago.")
                : core::Database::description(objGestorRed_->apertura(),
                                              objGestorRed_->strBD_RED()),
            strMensaje("GENERAL", "00100"));
}

bool Mainbas::booPruebas() const
{
    return version().booPruebas();
}

void Mainbas::Ejecutar(const pages::Accion &accion)
{
    bouMain_->bouMainDeclaracion().Ejecutar(accion);
}

void Mainbas::Guardar()
{
    bouMain_->bouMainDeclaracion().GuardarAceptado();
}

void Mainbas::strIdioma(const QString &strIdioma)
{
    objServApp_.strIdioma(strIdioma);
    dialogs::iFennow::itfIdiomaMensajes(objServApp_.strIdioma());
}

QString Mainbas::strMensaje(const QString &strBloque, const QString &strCodigo)
{
    return objServApp_.strMensaje(strBloque, strCodigo);
}

QString Mainbas::strInstalacion(const QString &strSeccion, const QString &strClave)
{
    return core::settingsIni("INSTALACION.INI", PROGRAMA).value(strSeccion, strClave);
}

bool Mainbas::AbrirConProgramaAsociado(const QString &strFichero)
{
    if (core::openDocument(strFichero) == core::Opened::Yes)
        return true;
    core::notices().inform(
        inLanguage("Abrir con programa asociado", "Ireki lotutako programarekin"),
        inLanguage("No se ha podido abrir el fichero '%1'.", "Ezin izan da '%1' fitxategia ireki.")
            .arg(strFichero));
    return false;
}

} // namespace program
