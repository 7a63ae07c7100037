#pragma once

#include "main/pages/hook.h"

#include <map>
#include <vector>

namespace pages {

// What a page needs besides its sheet and its model. Most need nothing and have no row here.
struct PageRow {
    // It closes whatever is wrong on it; the list of errors tells.
    bool sinValidar = false;
    MakeHook hook = nullptr;
};

const PageRow &pageRow(const QString &strPantalla);

} // namespace pages
