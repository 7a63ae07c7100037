#include "pgc/Main03.h"

#include "pgc/B_PGC.h"
#include "pgc/F_PGC.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/progress.h"

#include <QFileInfo>

namespace pgc {

namespace {

const char PARAMETROS[] = "PARAMETROS";
const char CONFIGURACION[] = "CONFIGURACION";

QString carpeta()
{
    return core::joinPath(core::programFolder(), "_PGC");
}

// What a setting means: it may begin with the folder of the tool or that of the shared settings.
QString strTraducirMacros(const QString &ruta)
{
    for (const auto &[macro, folder] :
         {std::pair(QString("($APP.PATH)"), carpeta()),
          std::pair(QString("($WINDIR)"), core::sharedSettingsFolder())})
        if (ruta.startsWith(macro, Qt::CaseInsensitive))
            return core::joinPath(folder, ruta.mid(macro.size()));
    return ruta;
}

// A copy that is only made where somebody asks for one. The run does not depend on it.
void CopiarFichero(const QString &origen, const QString &destino)
{
    if (!core::blank(origen) && !core::blank(destino) && !core::sameFile(origen, destino))
        core::Steps::silent().run([&] { core::copyFile(origen, destino); });
}

class Ejecucion {
public:
    explicit Ejecucion(const QString &strComando) : parametros_(core::trimmed(strComando)) {}

    void run()
    {
        core::Steps steps("Main");
        steps.run([&] {
            if (!preparar())
                return;
            if (strAccion_ == u"CONVERTIR")
                convertir();
            else
                configurar();
        });
    }

private:
    QString parametro(const QString &clave) const { return parametros_.value(PARAMETROS, clave); }
    QString ruta(const QString &clave) const
    {
        return strTraducirMacros(configuracion_.value(CONFIGURACION, clave).value_or(QString()));
    }
    void avisar(const QString &texto, const QString &detalle) const
    {
        core::notices().show({TITULO, texto + "\r\n" + detalle, core::Icon::Warning});
    }

    // What is wrong with the parameters; nothing when all is well.
    QString cargarParametros()
    {
        if (parametros_.path().isEmpty())
            return "No se ha especificado el fichero de parámetros";
        core::Steps vaciar = core::Steps::silent();
        if (!vaciar.run([&] { parametros_.mustWrite(PARAMETROS, "FicheroObtenido", {}); }))
            return vaciar.error()->description();
        strIdioma_ = parametro("IDIOMA");
        if (strIdioma_ != u"C" && strIdioma_ != u"E")
            return "IDIOMA incorrecto";
        core::setLanguage(strIdioma_ == u"E" ? core::Language::Basque : core::Language::Spanish);
        strModelo_ = parametro("MODELO");
        if (strModelo_ != u"200" && strModelo_ != u"201")
            return "MODELO incorrecto";
        strAccion_ = parametro("ACCION");
        if (strAccion_ != u"CONVERTIR" && strAccion_ != u"CONFIGURAR")
            return "ACCION incorrecta";
        if (strAccion_ == u"CONVERTIR" && parametro("FicheroEntrada").isEmpty())
            return "Si desea CONVERTIR un fichero es obligatorio consignar el FICHERO de ENTRADA";
        return {};
    }

    // Everything that both actions need.
    bool preparar()
    {
        if (const QString detalle = cargarParametros(); !detalle.isEmpty()) {
            avisar("Error relacionado con el fichero de parámetros: ", detalle);
            return false;
        }
        // Whoever starts the tool may hand its settings over with the parameters. Read at once: one
        // that is missed would leave out the formulas of the user.
        configuracion_ = parametros_.mustRead();
        if (configuracion_.value(CONFIGURACION, "COPYRIGHT").value_or(QString()).isEmpty())
            configuracion_ = core::IniFile(core::joinPath(carpeta(), "LT03.INI")).mustRead();
        CopiarFichero(parametros_.path(), ruta("FicheroParamBAK"));

        core::Database textos;
        if (!booConectar(textos, ruta("CONFIGURACION"), core::Database::Access::ReadOnly))
            return false;
        mensajes_ = Mensajes(textos, strIdioma_);
        textos.close();
        formulas_.emplace(ruta("CONFIGURACION"), ruta("BASEDATOS"), strIdioma_);
        return formulas_->booConectar();
    }

    void convertir()
    {
        windows::Progress progreso;
        progreso.title(TITULO);
        clsMaestro maestro;
        for (const int cuenta : formulas_->cuentasConSigno(strModelo_))
            maestro.booAddPartida(cuenta);
        ClsTablaPartidas partidas(maestro);

        const QString entrada = parametro("FicheroEntrada");
        progreso.message(core::inLanguage("Cargando fichero de entrada ...",
                                          "Sarrerako fitxategia kargatzen ..."));
        if (!paso(
                1, [&] { CargarFicheroEntrada(entrada, mensajes_, partidas); }, entrada,
                "FicheroEntradaBAK"))
            return;

        QString salida = parametro("FicheroSalida");
        if (salida.isEmpty())
            salida = core::createTemporaryFile(
                "KVA", QFileInfo(core::nativePath(parametros_.path())).absolutePath());
        progreso.message(core::inLanguage("Generando fichero de salida ...",
                                          "Irteerako fitxategia sortzen ..."));
        paso(
            2,
            [&] {
                GenerarFicheroSalida(salida, formulas_->todas(strModelo_), mensajes_, partidas);
                parametros_.mustWrite(PARAMETROS, "FicheroObtenido", salida);
            },
            salida, "FicheroSalidaBAK");
    }

    // One half of the conversion. Its file is kept where the settings say so, also when it failed.
    template<class Trabajo>
    bool paso(int codigo, Trabajo &&trabajo, const QString &fichero, const QString &claveCopia)
    {
        core::Steps steps = core::Steps::silent();
        steps.run(trabajo);
        CopiarFichero(fichero, ruta(claveCopia));
        if (!steps.ok())
            avisar(mensajes_.strMensaje(codigo, "MAIN"), steps.error()->description());
        return steps.ok();
    }

    void configurar()
    {
        F_PGC ventana(*formulas_, mensajes_, strModelo_);
        ventana.show();
        ventana.wait();
    }

    core::IniFile parametros_;
    core::IniContent configuracion_;
    QString strIdioma_;
    QString strModelo_;
    QString strAccion_;
    Mensajes mensajes_;
    std::optional<Formulas> formulas_;
};

} // namespace

void Main(const QString &strComando)
{
    Ejecucion(strComando).run();
}

} // namespace pgc
