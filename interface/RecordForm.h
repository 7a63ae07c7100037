#pragma once

#include "interface/clsAgenteInterface.h"
#include "interface/edText.h"
#include "interface/layout.h"

namespace interface {

// Asks whether a window may close with what the user typed there and did not accept.
bool descartar(const QString &strTitulo);

// A window that edits records. It lays itself out from its screen definition: title, fields, a line
// that describes the current one, "Aceptar" and "Cancelar".
//
// Its opener makes it, adds the records, shows it, waits for it, and takes the records back when
// its state is espAceptado.
class RecordForm : public windows::Form {
public:
    RecordForm(services::clsServApp &objServApp, clsAgenteInterface &objAgenteInterface,
               const QString &strPantalla, Kind kind = Kind::Inner);

    // Under the name of its definition, if no other one is given.
    void AgregarRegistro(const std::shared_ptr<services::clsRegistro> &registro,
                         const QString &strClave = {});
    const Registros &colRegistros() const { return colRegistros_; }

    // Works out what follows from the records.
    virtual void Calcular() {}
    // From the records to the screen.
    virtual void Mem_Pan();
    // From the screen to the records, which are computed and shown. False when a value could not be
    // stored.
    virtual bool Pan_Mem();

    const QString &strPantalla() const { return name(); }
    const services::clsDefPantalla &defPantalla() const { return *defPantalla_; }
    // The control of an item of the screen, or the first one that shows this item of a record.
    using Form::control;
    template<class Type = windows::Control>
    Type &control(const services::clsDefPantaItem &item) const
    {
        return control<Type>(item.strControl, item.intIndex);
    }
    edText &campo(const QString &strOrigenDato, const QString &strAsociado = {}) const;
    // For items that are no fields.
    windows::Control &controlDe(const QString &strOrigenDato,
                                const QString &strAsociado = {}) const;
    // The label in front of it.
    windows::Control &etiqueta(const QString &strOrigenDato, const QString &strAsociado = {}) const;

protected:
    void load() override;
    // Escape and the close box ask before they drop what was typed; "Cancelar" does not.
    void closeAsked() override;
    void escaped() override { closeAsked(); }
    bool mayEnd() override;
    // The buttons at the foot of the window.
    virtual void addCommands();
    windows::Button &addButton(const QString &nombre, int index, const QString &texto,
                               std::function<void()> hacer);

    // As Pan_Mem, but shows nothing.
    bool Guardar();
    // Ends the window, unless a value could not be stored, a field did not take all of it, or it
    // refuses.
    void accept();

    // The items in bold.
    virtual Totals totals() const { return {}; }
    // Holds what is only shown here and belongs to none of the records.
    virtual std::shared_ptr<services::clsRegistro> regDeclaracion() const { return {}; }

    // The controls are there, and nothing is computed yet.
    virtual void configured() {}
    // The records are on the screen.
    virtual void shown() {}
    // The screen is in the records, and they will be computed.
    virtual void stored() {}
    // A field was left; if it was changed, the screen is stored and computed already.
    virtual void left(const services::clsDefPantaItem &, bool /*changed*/) {}
    // The user changed a tick, an option or the choice of a list. The screen is stored and computed
    // afterwards.
    virtual void changed(const services::clsDefPantaItem &) {}
    // The user pressed a button among the fields.
    virtual void pressed(const services::clsDefPantaItem &) {}
    // Whether the small button of a field picks the code from a table of values, or its text.
    virtual bool picksCode(const services::clsDefPantaItem &) const { return false; }
    // False keeps the window open.
    virtual bool accepted() { return true; }

private:
    const services::clsDefPantaItem &item(const QString &strOrigenDato,
                                          const QString &strAsociado) const;
    bool completa();
    void markObligatory();
    void connectControls();
    void leave(const services::clsDefPantaItem &item);
    void pick(const services::clsDefPantaItem &item);
    void choose(const services::clsDefPantaItem &item);

    services::clsServApp &objServApp_;
    clsAgenteInterface &objAgenteInterface_;
    std::shared_ptr<const services::clsDefPantalla> defPantalla_;
    Registros colRegistros_;
    bool booCambiada_ = false; // by the user; what was computed does not count
};

} // namespace interface
