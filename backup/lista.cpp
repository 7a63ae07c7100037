#include "backup/lista.h"

#include "platform/core/clock.h"
#include "platform/core/files.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

namespace backup {
namespace {

const QString GENERAL = QStringLiteral("General");
const QString SECCION = QStringLiteral("File");

} // namespace

Lista LeerLista(const QString &strCarpeta)
{
    const QString ruta = core::joinPath(strCarpeta, FICHERO_LISTA);
    const core::IniContent lista(core::fileMissing(ruta) ? QStringList() : core::readLines(ruta));
    const auto valor = [&](const QString &seccion, const char *clave) {
        return core::trimmed(lista.value(seccion, clave).value_or(QString()));
    };
    Lista leida{valor(GENERAL, "Fecha"), valor(GENERAL, "Hora"),
                valor(GENERAL, "Archivos").toInt()};
    for (const QString &seccion : lista.sections()) {
        const int numero =
            seccion.startsWith(SECCION, Qt::CaseInsensitive) ? seccion.sliced(4).toInt() : 0;
        const QString fichero = numero > 0 ? valor(seccion, "Fichero") : QString();
        if (!fichero.isEmpty())
            leida.declaraciones.push_back({numero, valor(seccion, "Nif"), valor(seccion, "Nombre"),
                                           valor(seccion, "Modelo"), fichero});
    }
    return leida;
}

void EscribirLista(const QString &strCarpeta, const std::vector<Declaracion> &declaraciones)
{
    core::IniContent lista;
    const QDateTime ahora = core::clock().now();
    lista.set(GENERAL, "Programa", "Sociedades");
    lista.set(GENERAL, "Fecha", ahora.toString("dd/MM/yyyy"));
    lista.set(GENERAL, "Hora", ahora.toString("HH:mm:ss"));
    lista.set(GENERAL, "Archivos", QString::number(declaraciones.size()));
    for (const Declaracion &declaracion : declaraciones) {
        const QString seccion = SECCION + QString::number(declaracion.numero);
        lista.set(seccion, "Nif", core::trimmed(declaracion.strNif.left(9)));
        lista.set(seccion, "Nombre", core::trimmed(declaracion.strNombre.left(40)));
        lista.set(seccion, "Modelo", core::trimmed(declaracion.strModelo.left(5)));
        lista.set(seccion, "Fichero", declaracion.strFichero);
    }
    core::writeLines(core::joinPath(strCarpeta, FICHERO_LISTA), lista.lines());
}

} // namespace backup
