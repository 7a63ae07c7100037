#pragma once

#include "services/clsListaRegistros.h"
#include "services/clsRegistro.h"

#include <QAnyStringView>

#include <memory>

namespace services {
class clsServApp;
}

namespace models {

class clsControlDeducciones;

// The open return: the record DECLARACION with all records and lists below it. The name of a record
// or list is unique in it.
class entityDeclaracion {
public:
    // The engine that applies its deductions may be missing where no page needs it.
    explicit entityDeclaracion(services::clsServApp &objSApp,
                               clsControlDeducciones *controlDeducciones = nullptr);

    services::clsServApp &objSApp() const { return *objSApp_; }
    // Error when there is none.
    clsControlDeducciones &controlDeducciones() const;

    // Starts an empty return. Answers whether that worked.
    bool booCrear();

    const std::shared_ptr<services::clsRegistro> &regDeclaracion() const { return regDeclaracion_; }
    // The live record or list of that name. Unlike the routes of the record model these never
    // answer none: a name that leads nowhere is an error, for the caller to end with.
    std::shared_ptr<services::clsRegistro> objRegistro(QAnyStringView nombre) const;
    std::shared_ptr<services::clsListaRegistros> objLista(QAnyStringView nombre) const;

    // The form: "200", "200A", "200B" or "201".
    QString strModelo() const;

    // Kinds of company, after the ticks of REG_FIS. False, after a message, when that cannot be
    // read; a page model asks its context instead, which then ends the operation.
    bool booPatrimonial() const;
    bool booTransparente() const;
    bool booTfEuropea() const;
    bool booTfInternacional() const;
    bool booNaviera() const;
    bool booIIC_Uno() const; // an investment institution taxed at 1 %

private:
    services::clsServApp *objSApp_;
    clsControlDeducciones *controlDeducciones_;
    std::shared_ptr<services::clsRegistro> regDeclaracion_;
};

} // namespace models
