#include "printing/helpers/clsGestor_XML.h"

#include "general/FuncConversionYColecciones.h"
#include "general/clsCompresorZip.h"
#include "general/descomponerRegistro.h"
#include "platform/core/bytefile.h"
#include "platform/core/clock.h"
#include "platform/core/codepage.h"
#include "platform/core/dates.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"
#include "printing/helpers/clsKvaMD5.h"

namespace helpers {
namespace {

constexpr int FIELDS = 10;
const QString LINE_END = QStringLiteral("\r\n");

QString linea(const clsCampo_XML &campo, const QString &valor, bool cabecera)
{
    const auto flag = [](bool on) { return on ? QStringLiteral("S") : QStringLiteral("N"); };
    const QString tag = cabecera ? campo.strNombre : QStringLiteral("CMP");
    const QString atributos = cabecera ? QString()
                                       : " ID='" + campo.strNombre + "' IMP='" +
                                             flag(campo.booImprimible) + "' PRC='" +
                                             flag(campo.booTratable) + "'";
    if (core::blank(valor))
        return "<" + tag + atributos + " />";
    return "<" + tag + atributos + ">" + valor + "</" + tag + ">";
}

// A temporary file with tax data, gone with the object.
class Temporary {
public:
    explicit Temporary(const QByteArray &content) : path_(core::createTemporaryFile("KVA"))
    {
        core::ByteFile(path_, core::ByteFile::Mode::Change).append(content);
    }
    ~Temporary()
    {
        core::Steps::silent().run([&] { core::deleteFile(path_); });
    }
    Temporary(const Temporary &) = delete;
    Temporary &operator=(const Temporary &) = delete;

    const QString &path() const { return path_; }

private:
    QString path_;
};

} // namespace

clsGestor_XML::clsGestor_XML() : strKVANET(core::joinPath(core::settingsFolder(), "KVANET.TXT")) {}

bool clsGestor_XML::booCargarFormato(const QString &p_strNF)
{
    core::Steps steps("Cargar formatos");
    steps.run([&] {
        QString grupo;
        for (const QString &line : core::readLines(p_strNF)) {
            const QStringList fields = general::descomponerRegistro(line, "|", FIELDS);
            if (colFormatos_.isEmpty() || fields[0] != grupo) {
                grupo = fields[0];
                colFormatos_.add({}, grupo);
            }
            colFormatos_[colFormatos_.count()].push_back(
                {.strNombre = fields[1],
                 .lngContador = general::lngPAN_MEM(fields[2]),
                 .strVDefecto = fields[3],
                 .booImprimible = general::booPAN_MEM(fields[7]),
                 .booTratable = general::booPAN_MEM(fields[6]),
                 .strObjeto = fields[4],
                 .strPropiedad = fields[5],
                 .strFTO_XML = fields[8],
                 .lngLongitud = general::lngPAN_MEM(fields[9])});
        }
    });
    return steps.ok();
}

QString clsGestor_XML::strValor(const clsCampo_XML &campo, const files::Values *datos,
                                const QString &digest)
{
    if (campo.strVDefecto == "V")
        return {};
    if (!campo.strVDefecto.isEmpty())
        return campo.strVDefecto;
    if (campo.strNombre == "FCREAC")
        return core::dateDigits(core::clock().today());
    if (campo.strNombre == "HCREAC")
        return core::clock().now().toString("HHmmss");
    if (campo.strNombre == "HASH")
        return digest;
    const QString clave = QString("K_%1").arg(campo.lngContador);
    if (datos && datos->contains(clave))
        return datos->text(clave);
    if (!booDesarrollo())
        core::notices().inform("Generar Sección", "Elemento no tratado:" + campo.strNombre);
    return {};
}

QStringList clsGestor_XML::seccion(const QString &grupo, Forma forma, const files::Values *datos,
                                   const QString &digest)
{
    const QString tag = grupo.startsWith(u"RP") ? QStringLiteral("RP") : grupo;
    QStringList lineas{"<" + tag + ">"};
    core::Steps steps("Generar sección");
    steps.run([&] {
        for (const clsCampo_XML &campo : colFormatos_[grupo])
            lineas += linea(campo, strValor(campo, datos, digest), forma == Forma::Cabecera);
    });
    booFallo_ = booFallo_ || !steps.ok();
    return lineas += "</" + tag + ">";
}

void clsGestor_XML::AddDeclaracion(const files::Values &p_Datos, const QStringList &p_colPDF,
                                   bool p_booPresentador)
{
    const int numero = static_cast<int>(colRegistros_.size()) + (p_booPresentador ? 0 : 1);
    declaraciones_ += QString("<DECLAR NAME='%1'>").arg(numero);
    declaraciones_ += seccion("RI", Forma::Cabecera, &p_Datos);
    declaraciones_ += seccion(strNomRegistroP(), Forma::Elemento, &p_Datos);
    declaraciones_ += QStringLiteral("</DECLAR>");
    colRegistros_.push_back(p_colPDF);
}

// What the digest covers, from "<R0>" to "</DATOS>" without a line end.
QByteArray clsGestor_XML::cuerpo(const files::Values &datos, bool presentador)
{
    const int primero = presentador ? 0 : 1;
    const auto cuantas = static_cast<int>(colRegistros_.size());
    QStringList lineas = seccion("R0", Forma::Cabecera, &datos);
    lineas += QString("<RD NUMERO='%1'>").arg(cuantas - 1 + primero);
    lineas += declaraciones_;
    lineas += {"</RD>", "<DATOS>"};
    for (int i = 0; i < cuantas; ++i) {
        lineas += QString("<REG NAME='%1'>").arg(i + primero);
        int orden = 0;
        for (const QString &registro : colRegistros_[static_cast<std::size_t>(i)])
            lineas += QString("<SUBREG ORDEN='%1'>").arg(++orden) + registro + "</SUBREG>";
        lineas += QStringLiteral("</REG>");
    }
    lineas += QStringLiteral("</DATOS>");
    return core::toAnsi(lineas.join(LINE_END));
}

bool clsGestor_XML::booGenerarFichero(const QString &p_strFichero, const files::Values &p_colDatos,
                                      bool p_booPresentador)
{
    if (static_cast<int>(colRegistros_.size()) > lngMaxDeclaraciones()) {
        strCodigoError("E1");
        return false;
    }
    core::Steps steps("Generar fichero");
    const bool creado = steps.met([&] {
        const QByteArray datos = cuerpo(p_colDatos, p_booPresentador);
        return !booFallo_ && booCrearFichero(p_strFichero, datos);
    });
    return creado;
}

// The digest; empty after a message when there is none.
QString clsGestor_XML::strSellar(const QByteArray &cuerpo)
{
    const Temporary fichero(cuerpo);
    clsKvaMD5 sello;
    sello.booUtilizarTemporal(false);
    if (sello.booCodificarFichero(fichero.path()))
        return sello.strMD5();
    core::notices().show({"Generar fichero",
                          core::inLanguage("Error al generar el MD5: ", "Errorea MD5a sortzean: ") +
                              sello.strError(),
                          core::Icon::Critical});
    return {};
}

bool clsGestor_XML::booCrearFichero(const QString &fichero, const QByteArray &cuerpo)
{
    const QString digest = strSellar(cuerpo);
    if (digest.isEmpty())
        return false;

    QStringList cabecera{"<ENVIO>"};
    cabecera += seccion("RC", Forma::Cabecera, nullptr, digest);
    if (booFallo_)
        return false;
    const Temporary sobre(core::toAnsi(cabecera.join(LINE_END) + LINE_END) + cuerpo +
                          core::toAnsi(LINE_END + "</ENVIO>" + LINE_END));
    // The readable copy is a convenience: filing does not depend on it.
    core::Steps::silent().run([&] { core::copyFile(sobre.path(), strKVANET()); });

    general::clsCompresorZip compresor;
    compresor.AddFile(sobre.path());
    if (!compresor.booComprimir(fichero)) {
        core::notices().inform(
            "Crear Fichero",
            core::inLanguage("Error al comprimir fichero: ", "Errorea fitxategia konprimatzean: ") +
                compresor.strError());
        return false;
    }
    if (core::fileSize(fichero) <= lngMaxTamaño())
        return true;
    strCodigoError("E2");
    core::deleteFile(fichero);
    return false;
}

} // namespace helpers
