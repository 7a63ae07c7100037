#pragma once

#include "DocAdjuntos/clsEscrito.h"
#include "interface/RecordForm.h"

namespace DocAdjuntos {

// A section of a letter: its header, its persons, the act against which it appeals, the guarantee.
// When the user accepts, what it shows is checked and stored.
class F_SECCION : public interface::RecordForm {
public:
    F_SECCION(clsEscrito &escrito, interface::clsAgenteInterface &objAgenteInterface,
              const QString &strPantalla)
        : RecordForm(escrito.objServApp(), objAgenteInterface, strPantalla), escrito_(escrito),
          objAgenteInterface_(objAgenteInterface)
    {
    }

protected:
    void configured() override;
    void left(const services::clsDefPantaItem &item, bool changed) override;
    bool accepted() override;

private:
    clsEscrito &escrito_;
    interface::clsAgenteInterface &objAgenteInterface_;
};

} // namespace DocAdjuntos
