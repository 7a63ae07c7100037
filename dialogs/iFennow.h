#pragma once

#include "platform/core/property.h"

#include <QString>

namespace windows {
class Form;
}

namespace dialogs {

enum itfMensajeEstilo {
    itfmeAceptar = 0,
    itfmeAceptarCancelar = 1,
    itfmeReintentarCancelar = 2,
    itfmesino = 3,
    itfmeSiNoCancelar = 4,
    itfmeSiNoSiaTodo = 5
};

enum itfMensajeIcono {
    itfmiNone = 0,
    itfmiInforma = 1,
    itfmiPregunta = 2,
    itfmiAviso = 3,
    itfmiError = 4
};

// The button that closed a box, and the one that Enter presses.
enum itfMensajeBoton {
    itfmbNone = 0,
    itfmbDefault = 1,
    itfmbAceptar = 2,
    itfmbCancelar = 3,
    itfmbSi = 4,
    itfmbNo = 5,
    itfmbReintentar = 6,
    itfmbSiaTodo = 7
};

// The message boxes of the main program.
namespace iFennow {

// "EUS" is Basque, anything else Spanish.
void itfIdiomaMensajes(const QString &p_strIdioma);

// A default button that the style lacks gives its last one. Closed without a button it answers
// itfmbNone. The language holds for this box alone; a blank one is the language of all.
itfMensajeBoton ItfMensaje(const QString &p_strMensaje, const QString &p_strTitulo,
                           itfMensajeEstilo p_Estilo = itfmeAceptar,
                           itfMensajeIcono p_Icono = itfmiNone,
                           itfMensajeBoton p_intDefaultBoton = itfmbDefault,
                           const QString &p_strIdioma = {});

itfMensajeBoton ItfMenAviso(const QString &p_strMensaje, const QString &p_strTitulo);
itfMensajeBoton itfMenError(const QString &p_strMensaje, const QString &p_strTitulo);
itfMensajeBoton itfMenInforma(const QString &p_strMensaje, const QString &p_strTitulo);

// Puts a window above those of all programs.
void itfSetTopMost(windows::Form &form);

} // namespace iFennow

// A message box that is set up property by property.
class clsFormMensajes {
public:
    core::Property<QString> strIdioma;
    core::Property<QString> strMensaje;
    core::Property<QString> strTitulo;
    core::Property<itfMensajeIcono> Icono;
    core::Property<itfMensajeEstilo> Estilo;
    core::Property<itfMensajeBoton> intDefaultBoton;

    // Returns when the user has closed it.
    void Show();
    itfMensajeBoton Resultado() const { return resultado_; }

private:
    itfMensajeBoton resultado_ = itfmbNone;
};

} // namespace dialogs
