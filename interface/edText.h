#pragma once

#include "interface/EdTextBas.h"
#include "platform/core/property.h"
#include "platform/windows/textbox.h"
#include "services/clsTipoPublico.h"

#include <vector>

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
    bool booChanged() const { return booChanged_; }
    void booChanged(bool cambiado);
    // It did not take all that was typed there. Once it is left, it is marked.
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
    void leaving() override;
    void left() override;
    void entered() override;
    bool takesEnter() const override { return EnterAsTab(); }

private:
    typFiltroTexto filtroTexto() const { return {Caracteres(), Mayusculas()}; }
    typFiltroNumero filtroNumero() const;
    typFiltroFecha filtroFecha() const;

    Edicion edicion() const;
    bool sigue(const Edicion &ahora) const;
    // What a step gives with the filter of its kind of data.
    template<class Paso>
    std::optional<Edicion> filtrar(Paso &&paso) const
    {
        return tipoDato_ == edtNumero  ? paso(filtroNumero())
               : tipoDato_ == edtFecha ? paso(filtroFecha())
                                       : paso(filtroTexto());
    }
    bool cambiar(const std::optional<Edicion> &despues);
    QString leido(const QString &editado) const;
    bool cabe(const QString &editado) const;
    void mostrar(const QString &texto);
    void editar(const QString &strPValor);
    void resaltar(bool resaltado);

    int tipoDato_ = edtTexto;
    bool booDeSalida_ = false;
    bool booChanged_ = false;
    bool resaltado_ = false; // it has the focus, and no key was pressed yet
    bool editando_ = false;  // the text is in the edited form
    bool interno_ = false;   // the text changes its form, not what it says
    QString mostrado_;       // what it holds until it is changed
    QString escrito_;        // what it holds, as it was written: with all signs
    Edicion ultima_;         // as the last key left it
    // A date before its first key, and as each one left it: Backspace takes back a key.
    std::vector<Edicion> fechas_;
};

} // namespace interface
