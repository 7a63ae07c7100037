#pragma once

#include "main/fields/clsListView.h"
#include "platform/windows/form.h"

namespace program {
class Mainbas;
}

namespace catalogue {

// The returns of another folder, of which the user ticks those to bring into the folder DATOS. It
// ends as accepted once he has confirmed: the catalogue may have changed then.
class frmDecLisImportar : public windows::Form {
public:
    explicit frmDecLisImportar(program::Mainbas &programa)
        : Form("frmDecLisImportar", Kind::Dialog), programa_(programa)
    {
    }

protected:
    void load() override;
    void closed() override;

private:
    QString strTexto(const char *strCodigo) const;
    void ElegirCarpeta();
    void Listar();
    void Importar();

    program::Mainbas &programa_;
    QString strCarpeta_;
    fields::clsListView lista_;
};

} // namespace catalogue
