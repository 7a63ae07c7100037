#include "models/deductions/clsControlDeducciones.h"

namespace models {
void clsControlDeducciones::ConfigurarDeducciones(services::clsRegistro &) const {}
QString clsControlDeducciones::strClaveLista(const QString &list) const
{
    return "DED_" + list;
}
} // namespace models
