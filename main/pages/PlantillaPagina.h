#pragma once

#include "interface/RecordForm.h"
#include "main/pages/ListaFilas.h"
#include "main/pages/hook.h"
#include "main/pages/program.h"
#include "models/frame/model.h"

namespace pages {

// The window of a page of the open return. Its model computes the records after every field that
// was changed, and checks them when the user accepts.
class PlantillaPagina : public interface::RecordForm {
public:
    PlantillaPagina(Program &program, const QString &strPantalla, Kind kind = Kind::Inner);
    ~PlantillaPagina() override;

    void Calcular() override;

    // For hooks.
    Program &program() const { return program_; }
    // One of its own records, or of the return.
    services::clsRegistro &registro(const QString &nombre) const;

    // For its lists.
    Hook &hook() const { return *hook_; }
    using RecordForm::Guardar;

protected:
    interface::Totals totals() const override;
    std::shared_ptr<services::clsRegistro> regDeclaracion() const override;

    void configured() override;
    void shown() override;
    void stored() override { hook_->stored(*this); }
    void left(const services::clsDefPantaItem &item, bool changed) override;
    void changed(const services::clsDefPantaItem &item) override { hook_->changed(*this, item); }
    void pressed(const services::clsDefPantaItem &item) override;
    bool picksCode(const services::clsDefPantaItem &item) const override;
    bool accepted() override;

    // Those whose rows can be edited.
    using Listas = std::vector<std::unique_ptr<ListaFilas>>;
    const Listas &listas() const { return listas_; }

private:
    void ImportarDatosPorNif(const services::clsDefPantaItem &item);
    void open(const services::clsDefPantaItem &item);
    void MostrarCaracterControl(const services::clsDefPantaItem &item);
    bool Validar();
    void informar() const;
    models::PageContext contexto(models::clsValidacionInforme *informe = nullptr) const;

    Program &program_;
    std::shared_ptr<const models::iModeloPagina> modelo_;
    std::unique_ptr<Hook> hook_;
    Listas listas_;
    int intMensaje_ = 0; // what the last computing has to say when the page is accepted
};

// Where in a window a fault is mended: a field, or the button on the way to it; or nowhere.
const services::clsDefPantaItem *dondeSeCorrige(Program &program,
                                                const services::clsDefPantalla &pantalla,
                                                const models::clsValidacionNota &nota);

// Shows the first note of a report and puts the focus on its field.
void MostrarMensajeValidacion(Program &program, windows::Form &form,
                              const services::clsDefPantalla &defPantalla,
                              const models::clsValidacionInforme &informe, QString strTitulo = {});

} // namespace pages
