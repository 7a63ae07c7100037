#pragma once

#include <QByteArray>
#include <QString>

namespace windows {

// Hands a PDF document on A4 to a printer of the print system, with what was set for it there: both
// sides, a tray. Throws, with the reason, unless all of it was taken; nothing is printed then. A
// printer that is paused prints it later.
void sendToPrinter(const QString &printer, const QString &title, const QByteArray &pdf);

} // namespace windows
