#include "dialogs/iFennow.h"

#include "dialogs/captions.h"
#include "platform/core/error.h"
#include "platform/core/notices.h"
#include "platform/core/text.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace dialogs {

namespace {

using core::Answer;
using core::Buttons;

struct Style {
    Buttons buttons;
    std::vector<itfMensajeBoton> results;
};

const Style &styleOf(itfMensajeEstilo estilo)
{
    static const Style accept{Buttons::Ok, {itfmbAceptar}};
    static const Style others[] = {
        {Buttons::OkCancel, {itfmbAceptar, itfmbCancelar}},
        {Buttons::RetryCancel, {itfmbReintentar, itfmbCancelar}},
        {Buttons::YesNo, {itfmbSi, itfmbNo}},
        {Buttons::YesNoCancel, {itfmbSi, itfmbNo, itfmbCancelar}},
        {Buttons::YesNoYesToAll, {itfmbSi, itfmbNo, itfmbSiaTodo}},
    };
    return estilo >= itfmeAceptarCancelar && estilo <= itfmeSiNoSiaTodo
               ? others[estilo - itfmeAceptarCancelar]
               : accept;
}

const std::pair<itfMensajeBoton, Answer> answers[] = {
    {itfmbNone, Answer::Closed},      {itfmbAceptar, Answer::Ok}, {itfmbCancelar, Answer::Cancel},
    {itfmbSi, Answer::Yes},           {itfmbNo, Answer::No},      {itfmbReintentar, Answer::Retry},
    {itfmbSiaTodo, Answer::YesToAll},
};

core::Icon iconOf(itfMensajeIcono icono)
{
    static const core::Icon icons[] = {core::Icon::None, core::Icon::Information,
                                       core::Icon::Question, core::Icon::Warning,
                                       core::Icon::Critical};
    return icono >= itfmiNone && icono <= itfmiError ? icons[icono] : core::Icon::None;
}

core::Language languageOf(const QString &idioma)
{
    return isBasque(idioma) ? core::Language::Basque : core::Language::Spanish;
}

} // namespace

void iFennow::itfIdiomaMensajes(const QString &p_strIdioma)
{
    core::setLanguage(languageOf(p_strIdioma));
}

itfMensajeBoton iFennow::ItfMensaje(const QString &p_strMensaje, const QString &p_strTitulo,
                                    itfMensajeEstilo p_Estilo, itfMensajeIcono p_Icono,
                                    itfMensajeBoton p_intDefaultBoton, const QString &p_strIdioma)
{
    const Style &style = styleOf(p_Estilo);
    const bool known = std::count(style.results.begin(), style.results.end(), p_intDefaultBoton);
    const itfMensajeBoton preset = known ? p_intDefaultBoton : style.results.back();
    const auto answerOf = std::find_if(std::begin(answers), std::end(answers),
                                       [&](const auto &pair) { return pair.first == preset; });

    const core::Language before = core::language();
    if (!core::blank(p_strIdioma))
        core::setLanguage(languageOf(p_strIdioma));
    const Answer answer = core::notices().show(
        {p_strTitulo, p_strMensaje, iconOf(p_Icono), style.buttons, answerOf->second});
    core::setLanguage(before);

    const auto result = std::find_if(std::begin(answers), std::end(answers),
                                     [&](const auto &pair) { return pair.second == answer; });
    return result == std::end(answers) ? itfmbNone : result->first;
}

itfMensajeBoton iFennow::ItfMenAviso(const QString &p_strMensaje, const QString &p_strTitulo)
{
    return ItfMensaje(p_strMensaje, p_strTitulo, itfmeAceptar, itfmiAviso);
}

itfMensajeBoton iFennow::itfMenError(const QString &p_strMensaje, const QString &p_strTitulo)
{
    return ItfMensaje(p_strMensaje, p_strTitulo, itfmeAceptar, itfmiError);
}

itfMensajeBoton iFennow::itfMenInforma(const QString &p_strMensaje, const QString &p_strTitulo)
{
    return ItfMensaje(p_strMensaje, p_strTitulo, itfmeAceptar, itfmiInforma);
}

void iFennow::itfSetTopMost(windows::Form &form)
{
    form.stayOnTop();
}

void clsFormMensajes::Show()
{
    resultado_ = iFennow::ItfMensaje(strMensaje(), strTitulo(), Estilo(), Icono(),
                                     intDefaultBoton(), isBasque(strIdioma()) ? "EUS" : "CAS");
}

} // namespace dialogs
