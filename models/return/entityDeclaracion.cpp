#include "models/return/entityDeclaracion.h"

#include "models/frame/context.h"
#include "platform/core/steps.h"
#include "services/clsDefRegistro.h"
#include "services/clsServApp.h"

namespace models {

entityDeclaracion::entityDeclaracion(services::clsServApp &objSApp,
                                     clsControlDeducciones *controlDeducciones)
    : objSApp_(&objSApp), controlDeducciones_(controlDeducciones)
{
}

clsControlDeducciones &entityDeclaracion::controlDeducciones() const
{
    if (!controlDeducciones_)
        throw core::Error(core::Error::NoObject);
    return *controlDeducciones_;
}

} // namespace models
