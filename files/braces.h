#pragma once

#include <QStringList>

// Lines of values in braces: {12},{name},{text}. Values lose outer blanks; a "}" ends its value,
// and what stands between it and the next comma is lost.
namespace files {

QString strComponerLlaves(const QStringList &valores);
QStringList descomponerLlaves(const QString &linea);

} // namespace files
