#include "DocAdjuntos/F_ESCRITO.h"

#include "DocAdjuntos/F_ALEG_DOCU.h"
#include "DocAdjuntos/F_LISTA.h"
#include "DocAdjuntos/F_SECCION.h"
#include "DocAdjuntos/imprimir.h"
#include "platform/core/notices.h"
#include "services/clsServApp.h"

#include <algorithm>

namespace DocAdjuntos {

using core::inLanguage;
using services::clsDefPantaItem;

namespace {

const QString TEXTO = QStringLiteral("F_ALEG_DOCU");

} // namespace

F_ESCRITO::F_ESCRITO(clsEscrito &escrito, interface::clsAgenteInterface &objAgenteInterface)
    : RecordForm(escrito.objServApp(), objAgenteInterface, escrito.clase().strPantalla),
      escrito_(escrito), objAgenteInterface_(objAgenteInterface)
{
}

void F_ESCRITO::addCommands()
{
    intSecciones_ = static_cast<int>(
        std::ranges::count_if(defPantalla(), [](const auto &item) { return item.booEsBoton(); }));
    addButton("cmd", intSecciones_ + 2, inLanguage("Escritos &guardados", "&Gordetako idazkiak"),
              [this] { Escoger(); });
    addButton("cmd", intSecciones_, inLanguage("&Imprimir", "&Inprimatu"), [this] { Imprimir(); });
    addButton("cmd", intSecciones_ + 1, inLanguage("&Salir", "I&rten"), [this] {
        close(windows::espCancelado);
    }).answersEscape();
}

void F_ESCRITO::configured()
{
    for (int i = 1; i <= intSecciones_; ++i)
        control("cmd", i).enabled(false);
}

void F_ESCRITO::Habilitar(bool booTodo, int intSeccion)
{
    for (int i = 0; i <= intSecciones_; ++i)
        if (booTodo || i == intSeccion)
            control("cmd", i).enabled(true);
    control("cmd", intSeccion).focus();
}

void F_ESCRITO::pressed(const clsDefPantaItem &item)
{
    if (booEditar(item))
        Habilitar(item.strPantalla == u"F_PERSONAS", item.intIndex + 1);
}

bool F_ESCRITO::booEditar(const clsDefPantaItem &item)
{
    const services::Registros registros = escrito_.Cargar();
    if (item.strPantalla == TEXTO) {
        F_ALEG_DOCU texto(escrito_, registros["ESCRITO"], item.strArgumento);
        texto.show();
        return texto.wait() == windows::espAceptado;
    }
    F_SECCION seccion(escrito_, objAgenteInterface_, item.strPantalla);
    if (item.strPantalla == u"F_PERSONAS")
        escrito_.ProponerPersonas(registros);
    for (const QString &strNombre :
         escrito_.objServApp().objGetDefPantalla(item.strPantalla)->colRegistros)
        seccion.AgregarRegistro(registros[strNombre]);
    seccion.show();
    return seccion.wait() == windows::espAceptado;
}

void F_ESCRITO::Escoger()
{
    F_LISTA lista(escrito_, objAgenteInterface_);
    lista.show();
    if (lista.wait() != windows::espAceptado)
        return;
    escrito_.Retomar(lista.lngSecuencia());
    Habilitar(true);
}

void F_ESCRITO::Imprimir()
{
    const services::Registros registros = escrito_.Cargar();
    for (const clsDefPantaItem &item : defPantalla()) {
        if (!item.booEsBoton() || item.strPantalla == TEXTO)
            continue;
        const auto pantalla = escrito_.objServApp().objGetDefPantalla(item.strPantalla);
        if (const auto falta = faltaEn(*pantalla, registros, escrito_.objServApp())) {
            core::notices().inform(pantalla->strTitulo, falta->strMensaje);
            control(item).focus();
            return;
        }
    }
    ImprimirEscrito(escrito_, registros);
}

void MostrarEscrito(const Escrito &datos, services::clsServApp &objServApp,
                    interface::clsAgenteInterface &objAgenteInterface, const QString &strFichero)
{
    clsEscrito escrito(objServApp, datos);
    if (!escrito.booAbrir(strFichero))
        return;
    F_ESCRITO ventana(escrito, objAgenteInterface);
    ventana.show();
    ventana.wait();
}

} // namespace DocAdjuntos
