#pragma once

#include "DocAdjuntos/clsEscrito.h"
#include "platform/windows/form.h"

namespace DocAdjuntos {

// One of the two long texts of a letter: the item ALEGACION or DOCUMENTACION. It is stored when the
// user accepts it.
class F_ALEG_DOCU : public windows::Form {
public:
    F_ALEG_DOCU(clsEscrito &escrito, std::shared_ptr<services::clsRegistro> registro,
                QString strCampo)
        : Form("F_ALEG_DOCU"), escrito_(escrito), registro_(std::move(registro)),
          strCampo_(std::move(strCampo))
    {
    }

protected:
    void load() override;
    void closeAsked() override;
    void escaped() override { closeAsked(); }
    bool mayEnd() override;

private:
    void Aceptar();

    clsEscrito &escrito_;
    std::shared_ptr<services::clsRegistro> registro_;
    QString strCampo_;
    QString strGuardado_;
    QString strInicial_; // the same as the field gives it back
};

} // namespace DocAdjuntos
