#pragma once

#include "models/frame/model.h"
#include "models/return/clsControlDeducciones.h"
#include "models/return/entityDeclaracion.h"

namespace models {

// One kind of deduction as a page that others run inside themselves. Its key is the name of its
// record.
class clsDeduccion : public iModeloPagina {
public:
    bool booCalcular(PageContext &contexto) const override
    {
        return contexto.declaracion().controlDeducciones().booCalcular(contexto,
                                                                       contexto.strPagina());
    }
    // Its lines are checked when they are typed.
    bool booValidar(PageContext &) const override { return true; }
    References referencias(const QString &strPagina) const override
    {
        return References({strPagina});
    }
};

} // namespace models
