#pragma once

#include "files/clsProcesadorFicheros.h"
#include "main/pages/program.h"
#include "main/program/clsGestorRed.h"
#include "platform/core/error.h"
#include "platform/core/filelock.h"
#include "platform/core/inifile.h"

#include <optional>

namespace catalogue {
class clsGestorDeclaraciones;
}

namespace filing {
class clsImpresion;
}

namespace returnwindow {
class clsGestorErrores;
}

namespace program {

class boundaryMain;

// The title of the program's boxes, in both languages.
inline const QString TITULO = QStringLiteral("Impuesto sobre Sociedades - Modelo 200/201");
inline const QString TITULO_EUSKERA = QStringLiteral("Sozietateen gaineko Zerga - 200/201 eredua");
inline QString strTitulo()
{
    return core::inLanguage(TITULO, TITULO_EUSKERA);
}

// What the whole program shares. Made in main() and handed on to whatever needs it; its end closes
// everything.
class Mainbas final : public pages::Program {
public:
    Mainbas();
    ~Mainbas() override;

    // The start: opens the databases and loads what the main window needs, which is shown then.
    // False, after the user was told why, when the program cannot run.
    bool Main();

    // The settings of this program.
    const core::IniFile &ficheroINI() const { return ficheroINI_; }
    // Where catalogue and returns lie; the returns themselves in its folder DATOS.
    const QString &strCarpetaTrabajo() const { return strCarpetaTrabajo_; }
    QString strCarpetaDatos() const;
    // Where the files for other programs go: the user's documents, or the folder that he shares.
    QString strCarpetaSalidas() const;

    services::clsServApp &objServApp() override { return objServApp_; }
    services::clsConexionBD &objBDEscritura() { return objBDEscritura_; }
    interface::clsAgenteInterface &objAgenteInterface() override { return objAgenteInterface_; }
    // The open return, with the connection to its file.
    models::controlMainDeclaracion &objControlMain() override { return *objControlMain_; }
    bool booPruebas() const override;
    // The returns of this year and of the last one.
    catalogue::clsGestorDeclaraciones &objGestorDeclaraciones() { return *objGestorDeclaraciones_; }
    catalogue::clsGestorDeclaraciones &objGestorDeclaracionesAnterior()
    {
        return *objGestorDeclaracionesAnterior_;
    }
    returnwindow::clsGestorErrores &objGestorErrores() { return *objGestorErrores_; }
    files::clsProcesadorFicheros &objGesFic() { return objGesFic_; }
    // The users of the working folder.
    clsGestorRed &objGestorRed() { return *objGestorRed_; }
    // The way to the programs that print the return.
    filing::clsImpresion &objGesImpresion() { return *objGesImpresion_; }
    // The commands of the main window.
    boundaryMain &bouMain() { return *bouMain_; }

    // A command on the open return.
    void Ejecutar(const pages::Accion &accion) override;
    void Guardar() override;

    // The language of everything that the program says. Unknown ones change nothing.
    void strIdioma(const QString &strIdioma);
    // A text of the table "Mensajes".
    QString strMensaje(const QString &strBloque, const QString &strCodigo);
    // What belongs to the installation: telephones and addresses.
    static QString strInstalacion(const QString &strSeccion, const QString &strClave);
    // Opens a file with the program that the desktop has for it. False, after a box that names the
    // file, when nothing was opened.
    static bool AbrirConProgramaAsociado(const QString &strFichero);

private:
    class Inicio;
    class Motivo;

    bool booUnicaInstancia();
    bool booInstalar();
    bool booIniciar();
    void PrepararDatos();
    QString strReparar(const QString &strBase) const;
    bool booAbrirBaseLectura();
    bool booAbrirBaseEscritura();
    bool booCargarDeclaraciones(Inicio &inicio);
    void RecuperarDeclaracionesEjAnterior(Inicio &inicio);
    void ConfigurarRed();

    core::IniFile ficheroINI_;
    core::FileLock instancia_;
    QString strCarpetaTrabajo_;
    bool booPrimeraVez_ = false;
    bool booCatalogoNuevo_ = false; // this start had to make the catalogue anew
    bool booRecuperadas_ = false;   // this start took over returns of last year
    services::clsServApp objServApp_;
    services::clsConexionBD objBDEscritura_;
    interface::clsAgenteInterface objAgenteInterface_;
    files::clsProcesadorFicheros objGesFic_;
    std::shared_ptr<clsGestorRed> objGestorRed_;
    std::unique_ptr<filing::clsImpresion> objGesImpresion_;
    std::optional<models::controlMainDeclaracion> objControlMain_;
    std::unique_ptr<catalogue::clsGestorDeclaraciones> objGestorDeclaraciones_;
    std::unique_ptr<catalogue::clsGestorDeclaraciones> objGestorDeclaracionesAnterior_;
    std::unique_ptr<returnwindow::clsGestorErrores> objGestorErrores_;
    std::unique_ptr<boundaryMain> bouMain_;
};

} // namespace program
