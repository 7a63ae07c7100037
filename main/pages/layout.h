#pragma once

#include "platform/windows/panel.h"
#include "services/clsDefPantalla.h"

namespace pages {

// Makes the controls of a screen and puts them where its definition says: panels below or beside
// one another, in each a grid with the labels at the left and the columns of fields behind them.
void layOut(windows::Panel &area, const services::clsDefPantalla &defPantalla);

} // namespace pages
