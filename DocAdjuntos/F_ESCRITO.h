#pragma once

#include "DocAdjuntos/clsEscrito.h"
#include "interface/RecordForm.h"

namespace DocAdjuntos {

// The main window of a letter: a button for each section, the stored letters and the printer. An
// accepted section opens the way to the next one, and the persons open it to all.
class F_ESCRITO : public interface::RecordForm {
public:
    F_ESCRITO(clsEscrito &escrito, interface::clsAgenteInterface &objAgenteInterface);

protected:
    void addCommands() override;
    void configured() override;
    void pressed(const services::clsDefPantaItem &item) override;

private:
    bool booEditar(const services::clsDefPantaItem &item);
    void Habilitar(bool booTodo, int intSeccion = 0);
    void Escoger();
    void Imprimir();

    clsEscrito &escrito_;
    interface::clsAgenteInterface &objAgenteInterface_;
    int intSecciones_ = 0;
};

} // namespace DocAdjuntos
