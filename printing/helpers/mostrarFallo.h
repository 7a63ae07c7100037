#pragma once

#include <QStringList>

namespace helpers {

// Tells the user why a run has failed, each sentence once: in a text that the desktop opens, or in
// a box where it has no program for one. The text is made anew and may be read after this program
// has ended.
void mostrarFallo(QStringList frases, const QString &texto, const QString &titulo = {});

} // namespace helpers
