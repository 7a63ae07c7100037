#include "interface/clsAgenteInterface.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/windows/pointer.h"
#include "platform/windows/printer.h"

#include <algorithm>

namespace interface {

using services::clsDefGridItem;
using windows::Align;

namespace {

const QString TITULO = QStringLiteral("Cargar Grid");

// Filled up with blanks to so many characters.
QString strAjustar(const QString &strTexto, qsizetype ancho, Align alineacion)
{
    const QString texto = core::trimmed(strTexto);
    const qsizetype faltan = ancho - texto.size();
    const qsizetype delante = alineacion == Align::Right    ? faltan
                              : alineacion == Align::Center ? faltan / 2
                                                            : 0;
    return QString(delante, ' ') + texto + QString(faltan - delante, ' ');
}

struct Columna {
    int posicion;
    Align alineacion;
    QString strEtiqueta;
    qsizetype ancho;
    bool booTotal;
    core::Currency total{};

    QString strTotal() const
    {
        return total == core::Currency(0) ? QString() : core::spanishText(total);
    }
};

// The columns that are seen, each as wide as the longest text in it.
std::vector<Columna> columnas(const windows::Table &tabla, const services::DefGrid &defGrid,
                              const QStringList &colTotales)
{
    std::vector<Columna> todas;
    int posicion = 0;
    for (const clsDefGridItem &item : defGrid) {
        if (item.booCabecera || !tabla.column(++posicion).visible)
            continue;
        const bool total = std::ranges::any_of(colTotales, [&](const QString &nombre) {
            return core::sameText(core::trimmed(nombre), core::trimmed(item.strOrigenDato));
        });
        Columna columna{posicion, tabla.column(posicion).align, item.strEtiqueta,
                        std::max<qsizetype>(item.intMaxLong, item.strEtiqueta.size()), total};
        for (int fila = 1; fila <= tabla.count(); ++fila) {
            const QString celda = tabla.cell(fila, posicion);
            columna.ancho = std::max(columna.ancho, celda.size());
            if (columna.booTotal && !core::blank(celda))
                core::Steps(TITULO).run([&] {
                    const auto importe = core::strictAmount(core::trimmed(celda));
                    columna.total +=
                        importe ? *importe : throw core::Error(core::Error::TypeMismatch);
                });
        }
        columna.ancho = std::max(columna.ancho, columna.strTotal().size());
        todas.push_back(columna);
    }
    return todas;
}

} // namespace

void clsAgenteInterface::ItfImprimirListView(const QString &strTitulo, const QString &strTitulo2,
                                             const windows::Table &listView,
                                             const services::DefGrid &defListView,
                                             bool booHorizontal, int lngTama,
                                             const QStringList &colTotales,
                                             const QString &strTitular)
{
    core::Steps(TITULO).run([&] {
        const auto impresora = windows::printers().open(
            {.title = strTitulo, .owner = strTitular, .landscape = booHorizontal});
        if (!impresora)
            return;
        const windows::WaitPointer espera;
        const std::vector<Columna> todas = columnas(listView, defListView, colTotales);
        const auto imprimir = [&](const QString &texto, bool negrita) {
            impresora->line(texto, {.points = static_cast<double>(lngTama), .bold = negrita});
        };
        const auto linea = [&](auto &&texto) {
            QString resultado;
            for (const Columna &columna : todas)
                resultado += ' ' + texto(columna);
            return resultado;
        };

        // Room for the number of the row in front.
        const qsizetype numero = std::max<qsizetype>(4, QString::number(listView.count()).size());
        const QString margen(numero + 1, ' ');
        const QString cabecera = linea([](const Columna &columna) {
            return strAjustar(columna.strEtiqueta, columna.ancho, columna.alineacion);
        });
        // A narrow list may have a long title.
        const QString raya(std::max({cabecera.size() + 10, strTitulo.size(), strTitulo2.size()}),
                           '-');
        imprimir(raya, true);
        if (!strTitulo.isEmpty()) {
            for (const QString &titulo : {strTitulo, strTitulo2})
                if (!titulo.isEmpty()) {
                    imprimir({}, true);
                    imprimir(strAjustar(core::upper(titulo), raya.size(), Align::Center), true);
                }
            imprimir({}, true);
        }
        imprimir(margen + cabecera, true);
        imprimir(raya, true);
        imprimir({}, true);
        for (int fila = 1; fila <= listView.count(); ++fila)
            imprimir(strAjustar(QString::number(fila), numero, Align::Right) + '.' +
                         linea([&](const Columna &columna) {
                             return strAjustar(listView.cell(fila, columna.posicion), columna.ancho,
                                               columna.alineacion);
                         }),
                     false);
        if (listView.count() > 0 && !colTotales.isEmpty()) {
            imprimir({}, true);
            imprimir(raya, true);
            imprimir(margen + linea([](const Columna &columna) {
                         return strAjustar(columna.strTotal(), columna.ancho, Align::Right);
                     }),
                     true);
            imprimir(raya, true);
        }
        if (!impresora->endDocument())
            throw core::Error(
                core::Error::FileFailure,
                core::inLanguage("No se ha podido imprimir la lista. Compruebe la impresora.",
                                 "Ezin izan da zerrenda inprimatu. Egiaztatu inprimagailua."));
    });
}

} // namespace interface
