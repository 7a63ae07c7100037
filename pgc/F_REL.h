#pragma once

#include "pgc/Formulas.h"
#include "pgc/Mensajes.h"
#include "platform/windows/form.h"

namespace pgc {

// One formula and the description of its box. Ends as espAceptado when there is something to store.
class F_REL : public windows::Form {
public:
    F_REL(const Mensajes &mensajes, const Formula &registro)
        : Form("F_REL", Kind::Dialog), mensajes_(mensajes), registro_(registro)
    {
    }

    // As the user changed it.
    const Formula &registro() const { return registro_; }

protected:
    void load() override;
    void closeAsked() override { cancelar(); }

private:
    windows::TextBox &campo(int index) const { return control<windows::TextBox>("Txt", index); }
    bool booCambios() const;
    bool booValidarDatos();
    void aceptar();
    void cancelar();

    const Mensajes &mensajes_;
    Formula registro_;
};

} // namespace pgc
