#pragma once

#include "platform/windows/panel.h"
#include "services/clsDefPantalla.h"

#include <set>

namespace interface {

// The items that sum others, each behind its record.
using Totals = std::set<std::pair<QString, QString>>;

// Makes the controls of a screen and puts them where its definition says: cards below or beside one
// another, in each a grid with the labels at the left and the columns of fields behind them.
// Columns of amounts stand in line through the whole page.
void layOut(windows::Panel &area, const services::clsDefPantalla &defPantalla,
            const Totals &totals = {});

} // namespace interface
