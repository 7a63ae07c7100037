#pragma once

#include "main/pages/hook.h"

#include <map>
#include <vector>

namespace pages {

// What a page needs besides its sheet and its model. Most need nothing and have no row here.
struct PageRow {
    // Records of the return that it works on directly, never on copies.
    std::vector<QString> live = {};
    MakeHook hook = nullptr;
};

const PageRow &pageRow(const QString &strPantalla);

} // namespace pages
