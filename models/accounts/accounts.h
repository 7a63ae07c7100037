#pragma once

#include "models/frame/page.h"

namespace models {

extern const Pages ACCOUNTS_200;
extern const Pages ACCOUNTS_201;

} // namespace models
