#include "backup/clsGestorCS.h"

#include "backup/F_CS.h"
#include "backup/copia.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/files.h"
#include "platform/windows/pointer.h"
#include "platform/windows/progress.h"
#include "services/clsServApp.h"

#include <QDir>

namespace backup {

using core::Answer;

namespace {

const QString HACER = QStringLiteral("COPIA_HACER");
const QString RESTAURAR = QStringLiteral("COPIA_RESTAURAR");

QString strDescripcion(const Declaracion &declaracion)
{
    return declaracion.strNombre.isEmpty() ? declaracion.strFichero : declaracion.strNombre;
}

// Tells which return the work has come to.
class Avance {
public:
    Avance(const QString &strTitulo, std::size_t total) : total_(static_cast<int>(total))
    {
        ventana_.title(strTitulo);
    }
    void paso(const Declaracion &declaracion)
    {
        ventana_.message(strDescripcion(declaracion));
        ventana_.value(100 * hechas_++ / total_);
    }

private:
    windows::Progress ventana_;
    int total_;
    int hechas_ = 0;
};

} // namespace

QString clsGestorCS::strTexto(const QString &strBloque, const QString &strClave) const
{
    return servicios_.strMensaje(strBloque, strClave);
}

QString clsGestorCS::strCarpetaDatos() const
{
    return core::joinPath(strRutaDatos(), "DATOS");
}

void clsGestorCS::HacerCopiaSeguridad(const services::clsListaRegistros &lstDeclaraciones,
                                      const QString &strCarpeta)
{
    std::vector<Declaracion> declaraciones;
    for (const auto &registro : lstDeclaraciones)
        declaraciones.push_back({0, registro->strValor("NIF"), registro->strValor("NOMBRE"),
                                 registro->strValor("MODELO"), registro->strValor("FICHERO")});
    F_CS ventana(
        "F_HacerCS", [this](const QString &clave) { return strTexto(HACER, clave); },
        std::move(declaraciones));
    ventana.onHacer = [&](const std::vector<Declaracion> &elegidas) {
        const auto carpeta =
            windows::fileDialogs().folder({strTexto(HACER, "T9"), QDir::homePath()});
        // Whoever names the older copy itself wants the new one in its place, not inside it.
        if (carpeta)
            Copiar(elegidas, core::sameText(core::fileName(*carpeta), strCarpeta)
                                 ? *carpeta
                                 : core::joinPath(*carpeta, strCarpeta));
    };
    ventana.show();
    ventana.wait();
}

void clsGestorCS::Copiar(const std::vector<Declaracion> &elegidas, const QString &strCarpeta) const
{
    const QString titulo = strTexto(HACER, "T1");
    const windows::WaitPointer espera;
    const Declaracion *actual = nullptr;
    bool hecha = false;
    core::Steps pasos = core::Steps::silent();
    pasos.run([&] {
        CopiaNueva copia(strCarpeta);
        if (copia.booExisteAnterior() && !booSustituir(strCarpeta, elegidas.size()))
            return;
        Avance avance(titulo, elegidas.size());
        copia.Empezar();
        for (const Declaracion &declaracion : elegidas) {
            actual = &declaracion;
            avance.paso(declaracion);
            copia.Guardar(declaracion, strCarpetaDatos());
        }
        actual = nullptr;
        copia.Terminar();
        hecha = true;
    });
    if (hecha) {
        core::notices().inform(titulo, strTexto(HACER, "T12"));
    } else if (pasos.error()) {
        QString motivo = pasos.error()->description();
        // Where the copy goes, not where it is packed.
        if (pasos.error()->number() == core::Error::DiskFull && motivo.contains(strCarpeta))
            motivo += "\r\n\r\n" + strTexto(HACER, "T19");
        QString texto = actual ? strTexto(HACER, "T14").arg(strDescripcion(*actual), motivo)
                               : strTexto(HACER, "T18").arg(motivo);
        if (actual && elegidas.size() > 1)
            texto += "\r\n\r\n" + strTexto(HACER, "T21").arg(elegidas.size());
        core::notices().inform(titulo, texto);
    }
}

// Who copies one return anew must not take the others for kept.
bool clsGestorCS::booSustituir(const QString &strCarpeta, std::size_t nuevas) const
{
    const Lista anterior = LeerLista(strCarpeta);
    const QString pregunta =
        QStringList{
            strTexto(HACER, "T15").arg(core::fileName(strCarpeta)),
            strTexto(HACER, "T16").arg(core::trimmed(anterior.strFecha + ' ' + anterior.strHora)),
            strTexto(HACER, "T17").arg(anterior.intNumFiles), strTexto(HACER, "T20").arg(nuevas),
            strTexto(HACER, "T13")}
            .join("\r\n");
    return core::notices().show({strTexto(HACER, "T1"), pregunta, core::Icon::Question,
                                 core::Buttons::YesNo, Answer::No}) == Answer::Yes;
}

// Asks again for a folder without a copy.
QString clsGestorCS::strElegirCopia(const QString &strCarpeta) const
{
    QString inicio = QDir::homePath();
    while (true) {
        const auto carpeta = windows::fileDialogs().folder({strTexto(RESTAURAR, "T13"), inicio});
        const QString copia = carpeta ? strBuscarCopia(*carpeta, strCarpeta) : QString();
        if (!carpeta || !copia.isEmpty())
            return copia;
        core::notices().inform(strTexto(RESTAURAR, "T1"), strTexto(RESTAURAR, "T16"));
        inicio = *carpeta;
    }
}

QStringList clsGestorCS::RecuperarCopiaSeguridad(const QString &strCarpeta)
{
    QStringList restauradas;
    const QString copia = strElegirCopia(strCarpeta);
    if (copia.isEmpty())
        return restauradas;
    F_CS ventana(
        "F_RecuperarCS", [this](const QString &clave) { return strTexto(RESTAURAR, clave); },
        LeerLista(copia).declaraciones);
    ventana.onHacer = [&](const std::vector<Declaracion> &elegidas) {
        Restaurar(elegidas, copia, restauradas);
    };
    ventana.show();
    ventana.wait();
    return restauradas;
}

void clsGestorCS::Restaurar(const std::vector<Declaracion> &elegidas, const QString &strCopia,
                            QStringList &colRestauradas) const
{
    const QString titulo = strTexto(RESTAURAR, "T1");
    const windows::WaitPointer espera;
    const auto momento = [](const QDateTime &hora) { return hora.toString("dd/MM/yyyy HH:mm:ss"); };
    const qsizetype antes = colRestauradas.size();
    {
        Avance avance(titulo, elegidas.size());
        for (const Declaracion &declaracion : elegidas) {
            core::Steps pasos = core::Steps::silent();
            pasos.run([&] {
                avance.paso(declaracion);
                Recuperada recuperada(strCopia, declaracion, strCarpetaDatos());
                const QString &fichero = recuperada.strFichero();
                // Another user may change it while the question stands.
                for (QDateTime vista;
                     !core::fileMissing(fichero) && core::fileTime(fichero) != vista;) {
                    vista = core::fileTime(fichero);
                    const QString pregunta =
                        QStringList{strTexto(RESTAURAR, "T10").arg(core::fileName(fichero)),
                                    strDescripcion(declaracion),
                                    {},
                                    strTexto(RESTAURAR, "T17").arg(momento(vista)),
                                    strTexto(RESTAURAR, "T18")
                                        .arg(momento(core::fileTime(recuperada.strTemporal()))),
                                    {},
                                    strTexto(RESTAURAR, "T11")}
                            .join("\r\n");
                    if (core::notices().show({titulo, pregunta, core::Icon::Question,
                                              core::Buttons::YesNo, Answer::No}) != Answer::Yes)
                        return;
                }
                recuperada.Colocar();
                colRestauradas += core::fileName(fichero);
                if (recuperada.booReparada())
                    core::notices().inform(titulo,
                                           strTexto(RESTAURAR, "T19").arg(core::fileName(fichero)));
            });
            if (pasos.error()) {
                QString texto = strTexto(RESTAURAR, "T12")
                                    .arg(strDescripcion(declaracion), pasos.error()->description());
                const auto quedan = &elegidas.back() - &declaracion + 1;
                if (quedan > 1)
                    texto += "\r\n\r\n" + strTexto(RESTAURAR, "T20").arg(quedan);
                core::notices().inform(titulo, texto);
                return;
            }
        }
    }
    // Where the user kept all that he had nothing was restored.
    if (colRestauradas.size() > antes)
        core::notices().inform(titulo, strTexto(RESTAURAR, "T9"));
}

} // namespace backup
