#include "main/return-window/frmUT_ListaErrores.h"

#include "main/program/Mainbas.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/clsImpresionPA.h"
#include "platform/windows/controls.h"
#include "platform/windows/panel.h"
#include "platform/windows/pointer.h"
#include "services/clsDefRegistro.h"

namespace returnwindow {

namespace {

constexpr int MAXIMO_NOTAS = 501;
constexpr int LINEAS_POR_PAGINA = 75;
constexpr int ANCHO_LINEA = 100;

// What follows a note's text may have several lines.
QString enUnaLinea(const QString &strTag)
{
    QStringList lineas;
    for (const QString &linea : strTag.split('\n'))
        if (const QString texto = linea.trimmed(); !texto.isEmpty())
            lineas += texto;
    return lineas.join(". ");
}

// A text that has a colon already gets the rest in brackets.
void anadir(QString &texto, const QString &strMas)
{
    if (strMas.isEmpty())
        return;
    texto = core::trimmedRight(texto);
    if (strMas.startsWith(':'))
        texto += strMas;
    else if (texto.endsWith(':') || strMas.startsWith('('))
        texto += ' ' + strMas;
    else
        texto += texto.contains(": ") ? " (" + strMas + ')' : ": " + strMas;
}

} // namespace

QStringList envolver(const QString &strTexto, int intAncho)
{
    QStringList lineas;
    QString resto = strTexto;
    QString sangria;
    while (resto.size() > intAncho) {
        const qsizetype blanco = resto.lastIndexOf(' ', intAncho - 1);
        const qsizetype corte = blanco < 0 ? intAncho : blanco + 1;
        lineas.append(sangria + resto.first(corte));
        resto = core::trimmed(resto.sliced(corte));
        if (sangria.isEmpty()) {
            sangria = "   ";
            intAncho -= 3;
        }
    }
    if (!resto.isEmpty() || lineas.isEmpty())
        lineas.append(sangria + resto);
    return lineas;
}

frmUT_ListaErrores::frmUT_ListaErrores(program::Mainbas &programa,
                                       const models::clsValidacionInforme &informe)
    : Form("frmUT_ListaErrores", Kind::Dialog), programa_(programa), informe_(informe)
{
}

QString frmUT_ListaErrores::strTitulo(const QString &strBloque) const
{
    const auto definicion = programa_.objServApp().objGetDefRegistro(strBloque);
    return definicion && !definicion->strDescripcion().isEmpty() ? definicion->strDescripcion()
                                                                 : "COD:" + strBloque;
}

frmUT_ListaErrores::Linea frmUT_ListaErrores::linea(const models::clsValidacionNota &nota) const
{
    services::clsServApp &servicios = programa_.objServApp();
    QString campo;
    if (!nota.strCampo.isEmpty() && !nota.strEntidad.isEmpty()) {
        const auto definicion = servicios.objGetDefRegistro(nota.strEntidad);
        const auto *item = definicion ? definicion->objDefItem(nota.strCampo) : nullptr;
        campo = item ? item->strDescripcion : QString();
    }
    if (nota.strBloque.isEmpty())
        return {campo + ": ", true};
    QString texto = servicios.strMensaje(nota.strBloque, nota.strCodigo, {}, "MENSAJES_VALIDACION");
    texto.replace('\r', ' ').replace('\n', ' ');
    const QString etiqueta = enUnaLinea(nota.strTag);
    if (etiqueta != core::trimmed(campo))
        anadir(texto, etiqueta);
    // Many texts name it themselves.
    if (core::trimmedRight(texto).endsWith(':') || !texto.contains(campo, Qt::CaseInsensitive))
        anadir(texto, campo);
    if (nota.intRegistro > 0)
        texto.prepend(QStringLiteral("%1(%2)%3: ")
                          .arg(programa_.strMensaje("ERRORES", "1"))
                          .arg(nota.intRegistro)
                          .arg(nota.strFila.isEmpty() ? QString() : u' ' + nota.strFila));
    return {texto};
}

void frmUT_ListaErrores::load()
{
    const windows::WaitPointer espera;
    core::Steps pasos("Form Load");
    pasos.run([&] {
        caption(programa_.strMensaje("INFORME_ERROR", "3"));
        size(140, 36);
        booLista_ ? crearLista() : crearArbol();
        windows::Panel &botones = area().row();
        auto &imprimir = botones.add<windows::Button>("cmd");
        imprimir.caption(core::inLanguage("&Imprimir", "&Inprimatu"));
        imprimir.icon("printer");
        imprimir.onClick = [this] { ImprimirLista(); };
        botones.space();
        auto &cerrar = botones.add<windows::Button>("cmd", 1);
        cerrar.caption(core::inLanguage("&Cerrar", "I&txi"));
        cerrar.answersEscape();
        cerrar.onClick = [this] { close(windows::espCancelado); };
    });
}

void frmUT_ListaErrores::crearLista()
{
    QString bloque;
    for (int n = 1; n <= std::min(informe_.intCount(), MAXIMO_NOTAS); ++n) {
        const models::clsValidacionNota &nota = informe_.Item(n);
        if (!nota.strBloque.isEmpty() && nota.strBloque != bloque) {
            bloque = nota.strBloque;
            lineas_.push_back({});
            lineas_.push_back({strTitulo(bloque), true, true});
        }
        lineas_.push_back(linea(nota));
    }

    auto &lista = area().add<windows::Table>("lsvInforme", 0, {.grow = true});
    auto &ayuda = area().add<windows::Label>("fraAyuda");
    filas_.strNombre("frmListaErrores");
    filas_.strFicheroConfiguracion(programa_.ficheroINI().path());
    filas_.Conectar(lista, true, false);
    filas_.booAgregarColumna(programa_.strMensaje("INFORME_ERROR", "5"));
    filas_.CargarConfiguracion();
    for (const Linea &linea : lineas_)
        filas_.booAgregarFila({linea.strTexto}, {}, linea.booTitulo ? "warning" : "",
                              linea.booNegrita);
    const auto elegida = [&lista] {
        return lista.selected() > 0 ? lista.cell(lista.selected(), 1) : QString();
    };
    lista.onSelect = [&ayuda, elegida] { ayuda.caption(elegida()); };
    if (lista.count() > 1)
        lista.select(2); // the first title
    lista.onOpen = [this, elegida] {
        if (!elegida().isEmpty())
            core::notices().inform(caption(), elegida());
    };
}

void frmUT_ListaErrores::crearArbol()
{
    auto &arbol = area().add<windows::Tree>("arbolErrores", 0, {.grow = true});
    QStringList bloques;
    for (int n = 1; n <= std::min(informe_.intCount(), MAXIMO_NOTAS); ++n) {
        const models::clsValidacionNota &nota = informe_.Item(n);
        if (!nota.strBloque.isEmpty() && !bloques.contains(nota.strBloque)) {
            bloques.append(nota.strBloque);
            arbol.add(nota.strBloque, strTitulo(nota.strBloque), {}, "warning");
        }
        arbol.add(QString::number(n), linea(nota).strTexto, nota.strBloque);
    }
    for (const QString &bloque : std::as_const(bloques))
        arbol.expand(bloque);
}

void frmUT_ListaErrores::closed()
{
    if (booLista_)
        filas_.GuardarConfiguracion();
}

void frmUT_ListaErrores::ImprimirLista() const
{
    core::Steps("frmUT_ListaErrores:ImprimirLista").run([&] {
        windows::clsImpresionPA impresion;
        impresion.strTitulo(caption());
        impresion.strTitular(programa_.objControlMain().Decla()->strTitular());
        if (!impresion.booIniciarImpresion())
            return;
        const windows::WaitPointer espera;
        const auto cabecera = [&] {
            const QString raya(110, '-');
            impresion.voidImprimirLinea(raya);
            impresion.voidImprimirLinea(QString(7, ' ') + caption(), true);
            impresion.voidImprimirLinea(raya);
            impresion.voidImprimirLinea(" ");
        };
        cabecera();
        qsizetype cuenta = 0;
        for (const Linea &linea : lineas_) {
            if (cuenta >= LINEAS_POR_PAGINA) {
                cuenta = 0;
                impresion.voidNuevaPagina();
                cabecera();
            }
            QStringList textos = envolver(linea.strTexto, ANCHO_LINEA);
            if (!linea.booTitulo && cuenta > 0)
                textos.prepend({});
            cuenta += textos.size();
            for (const QString &texto : std::as_const(textos))
                impresion.voidImprimirLinea(linea.booTitulo ? texto : "     " + texto,
                                            linea.booTitulo, linea.booTitulo);
        }
        impresion.voidFinalizarImpresion();
    });
}

} // namespace returnwindow
