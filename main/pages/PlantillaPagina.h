#pragma once

#include "interface/edText.h"
#include "main/pages/hook.h"
#include "main/pages/program.h"
#include "models/frame/model.h"
#include "platform/windows/form.h"

namespace pages {

// The window of a page. It lays itself out from its screen definition and edits the records that it
// is given; its model computes them after every field that was changed, and checks them when the
// user accepts.
//
// Its opener makes it, adds the records, shows it, waits for it, and takes the records back when
// its state is espAceptado.
class PlantillaPagina : public windows::Form {
public:
    PlantillaPagina(Program &program, const QString &strPantalla, Kind kind = Kind::Inner);
    ~PlantillaPagina() override;

    // Under the name of its definition, if no other one is given.
    void AgregarRegistro(const std::shared_ptr<services::clsRegistro> &registro,
                         const QString &strClave = {});
    const models::Registros &colRegistros() const { return colRegistros_; }

    void Calcular();
    // From the records to the screen.
    virtual void Mem_Pan();
    // From the screen to the records, which are computed and shown. False when a value could not be
    // stored.
    virtual bool Pan_Mem();

    // For hooks.
    Program &program() const { return program_; }
    const QString &strPantalla() const { return name(); }
    const services::clsDefPantalla &defPantalla() const { return *defPantalla_; }
    // One of its own records, or of the return.
    services::clsRegistro &registro(const QString &nombre) const;
    // The control of an item of the screen, or the first one that shows this item of a record.
    using Form::control;
    template<class Type = windows::Control>
    Type &control(const services::clsDefPantaItem &item) const
    {
        return control<Type>(item.strControl, item.intIndex);
    }
    interface::edText &campo(const QString &strOrigenDato, const QString &strAsociado = {}) const;
    // For items that are no fields.
    windows::Control &controlDe(const QString &strOrigenDato,
                                const QString &strAsociado = {}) const;
    // The label in front of it.
    windows::Control &etiqueta(const QString &strOrigenDato, const QString &strAsociado = {}) const;

protected:
    void load() override;
    // The buttons at the foot of the page.
    virtual void addCommands();
    windows::Button &addButton(const QString &nombre, int index, const QString &texto,
                               std::function<void()> hacer);

    // As Pan_Mem, but shows nothing.
    bool Guardar();
    // Ends the page, unless its model or its hook refuses.
    void accept();

private:
    const services::clsDefPantaItem &item(const QString &strOrigenDato,
                                          const QString &strAsociado) const;
    void markObligatory();
    void connectControls();
    void leave(const services::clsDefPantaItem &item);
    void ImportarDatosPorNif(const services::clsDefPantaItem &item);
    void pick(const services::clsDefPantaItem &item);
    void choose(const services::clsDefPantaItem &item);
    void press(const services::clsDefPantaItem &item);
    void open(const services::clsDefPantaItem &item);
    void MostrarCaracterControl(const services::clsDefPantaItem &item);
    bool Validar();
    void informar() const;
    models::PageContext contexto(models::clsValidacionInforme *informe = nullptr) const;

    Program &program_;
    std::shared_ptr<const models::iModeloPagina> modelo_;
    std::unique_ptr<Hook> hook_;
    std::shared_ptr<const services::clsDefPantalla> defPantalla_;
    models::Registros colRegistros_;
    int intMensaje_ = 0; // what the last computing has to say when the page is accepted
};

// Shows the first note of a report and puts the focus on its field.
void MostrarMensajeValidacion(Program &program, windows::Form &form,
                              const services::clsDefPantalla &defPantalla,
                              const models::clsValidacionInforme &informe, QString strTitulo = {});

} // namespace pages
