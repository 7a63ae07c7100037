#include "main/pages/frmCAR_NIF.h"

#include "general/basVAL_GEN.h"
#include "interface/edText.h"
#include "interface/layout.h"
#include "platform/core/text.h"

namespace pages {

using interface::edText;

namespace {

constexpr int longitud = 8; // without the check character
constexpr char16_t letrasEntidad[] = u"ABCDEFGHPQSLKXT";

} // namespace

void frmCAR_NIF::load()
{
    size(84, 18); // has room for the messages
    const auto defPantalla = program_.objServApp().objGetDefPantalla(name());
    interface::layOut(area(), *defPantalla);
    auto &mensaje = area().add<windows::Label>("lblMensaje");
    mensaje.look(windows::Label::Look::Bold);
    program_.objAgenteInterface().ItfConfigurarPantalla(*this, *defPantalla);

    auto &numero = control<edText>("edText", 0);
    numero.maxLength(longitud);
    numero.width(longitud);
    control<edText>("edText", 1).width(3);
    numero.Mayusculas(true);
    numero.onChange = [this] { filtrar(); };
    numero.onGotFocus = [this] { mostrar({}, {}); };
    numero.onLostFocus = [this] { calcular(); };
    for (int opcion : {0, 1})
        control<windows::OptionButton>("opb", opcion).onClick = [this](windows::By) { calcular(); };

    footer().space();
    auto &cerrar = footer().add<windows::Button>("cmd");
    cerrar.caption(core::inLanguage("&Cerrar", "&Itxi"));
    cerrar.answersEscape();
    cerrar.onClick = [this] { close(windows::espAceptado); };
}

// Digits, and a letter in front of them. The last digit moves on, which tells the character.
void frmCAR_NIF::filtrar()
{
    auto &numero = control<edText>("edText", 0);
    const QString escrito = numero.text();
    QString admitido;
    for (const QChar caracter : escrito)
        if (core::isDigit(caracter) || (admitido.isEmpty() && caracter >= u'A' && caracter <= u'Z'))
            admitido += caracter;
    if (admitido != escrito)
        numero.text(admitido);
    else if (escrito.size() == longitud)
        control("opb", 0).focus();
}

void frmCAR_NIF::calcular()
{
    const QString numero = control<edText>("edText", 0).text();
    if (numero.isEmpty())
        return;
    const auto mensaje = [this](const char *codigo) {
        mostrar({}, program_.objServApp().strMensaje("CAR_NIF", codigo));
    };
    if (!core::isDigit(numero[0])) {
        if (!QStringView(letrasEntidad).contains(numero[0]))
            return mensaje("1");
        if (numero.size() < 2)
            return mensaje("2");
    }
    QString caracter;
    if (general::booObtenerDigControl(numero, control<windows::OptionButton>("opb", 1).chosen(),
                                      caracter))
        mostrar(caracter, {});
}

void frmCAR_NIF::mostrar(const QString &strCaracter, const QString &strMensaje)
{
    control<edText>("edText", 1).text(strCaracter);
    control("lblMensaje").caption(strMensaje);
}

} // namespace pages
