#pragma once

#include "interface/EdTextBas.h"
#include "platform/core/property.h"
#include "platform/windows/textbox.h"
#include "services/clsTipoPublico.h"

namespace interface {

enum TipoDato { edtTexto = 0, edtNumero = 1, edtFecha = 2 };

// The field of a page. It takes only what fits its kind of data and shows it in two forms: the one
// of the screen ("1.234,50"), and the one that is edited ("1234,50") while it has the focus. What
// is not here, such as text and maxLength, belongs to every text box.
class edText : public windows::TextBox {
public:
    explicit edText(const windows::Place &place);

    // Enter moves on as Tab does.
    core::Property<bool> EnterAsTab = false;
    core::Property<int> lngTag = 0;
    core::Property<QString> strNombreCampo;
    core::Property<bool> SelOnFocus = true;

    // Changing it empties the field.
    int TipoDato() const { return tipoDato_; }
    void TipoDato(int tipo);
    core::Property<int> Caracteres = static_cast<int>(carTodos);
    core::Property<bool> Mayusculas = false;
    core::Property<bool> Signo = true;
    core::Property<int> Enteros = 0;
    core::Property<int> Decimales = 0;
    core::Property<QString> SeparadorDecimal;
    core::Property<QString> SeparadorFecha;
    core::Property<QString> Mascara;

    // Turns the form of the screen into the edited one and back; without it there is one form only.
    core::Property<std::shared_ptr<const services::clsTipoPublico>> objTipo;
    // What it holds in the form of the screen, also while it is edited. Writing it is no change by
    // the user.
    QString strPValor() const;
    void strPValor(const QString &texto);

    // The text was changed, by the user or by text(), since this was last set to false. Who leaves
    // it as it was has changed nothing.
    core::Property<bool> booChanged = false;
    // It was left without all that had been typed there, and is marked.
    core::Property<bool> booIncompleto = false;
    // Reads once more what was typed there, by a type and characters that have changed since.
    void releer();

    // Shows strDescripcion while the field has the focus.
    core::Property<windows::Control *> ssDescripcion = nullptr;
    core::Property<QString> strDescripcion;

    // Shows a value and takes none.
    bool booDeSalida() const { return booDeSalida_; }
    void booDeSalida(bool salida);

protected:
    void typed(QChar character) override;
    void pasted(const QString &text) override;
    bool keyDown(windows::Key key) override;
    void changed() override;
    void pointed() override;
    void clicked() override { falta_ = false; } // the list gives what was typed in vain
    void leaving() override;
    void left() override;
    void entered() override;
    bool takesEnter() const override { return EnterAsTab(); }

private:
    typFiltroTexto filtroTexto() const { return {Caracteres(), Mayusculas()}; }
    typFiltroNumero filtroNumero() const;
    typFiltroFecha filtroFecha() const;

    Edicion edicion() const { return {text(), selStart(), selLength(), punto_, blanco_}; }
    bool teclearCifras(const Edicion &antes, QChar character);
    bool cambiar(const std::optional<Edicion> &despues);
    QString leido(const QString &editado) const;
    bool cabe(const QString &editado) const;
    void mostrar(const QString &texto);
    void editar(const QString &strPValor);
    void resaltar(bool resaltado);

    int tipoDato_ = edtTexto;
    bool booDeSalida_ = false;
    bool resaltado_ = false;
    bool editando_ = false; // the text is in the edited form
    bool punto_ = false;    // as in Edicion
    bool blanco_ = false;   // as in Edicion
    bool interno_ = false;  // the text changes its form, not its content
    bool falta_ = false;    // something that was typed or pasted found no place
    int cortado_ = -1;      // where the number ends, because a sign was typed there: "12-14"
    QString mostrado_;      // what it was last given to show
    QString escrito_;       // what was typed, before it took the form of the screen
};

} // namespace interface
