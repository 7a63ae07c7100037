#pragma once

#include <QString>

// What all programs know of the returns that they make.
namespace general {

// The year of the return.
inline constexpr int TAX_YEAR = 2003;

// The province whose administration takes it, with its code in the list of provinces.
inline const QString ARDENIA = QStringLiteral("ARDENIA");
inline constexpr int ARDENIA_CODE = 53;

// The box with the volume of operations of the company's group.
inline constexpr int GROUP_VOLUME = 1580;

} // namespace general
