#pragma once

#include "platform/core/collection.h"

#include <QString>

namespace services {

struct clsDefMenuItem {
    QString strControl{};
    int intIndex = 0;
    QString strAccion{};
    QString strBoton{}; // key of its button on the tool bar
    QString strVista{}; // the view in which it applies, "*" for all
    bool booCheck = false;
    QString strEtiqueta{};
};

// The entries of each menu control, by control; within it by action.
using DefMenu = core::Collection<core::Collection<clsDefMenuItem>>;

} // namespace services
