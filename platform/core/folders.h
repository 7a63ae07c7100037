#pragma once

#include "platform/core/error.h"

#include <QString>

// The folders by their role. Those that the programs write to are made when they are first asked
// for, open to their owner alone.
namespace core {

// What is installed, read only: the folder of the main program. Programs that lie in a folder of
// their own below it find it too, and add the name of their folder.
QString programFolder();

// The settings of one program: the running one, or the one named.
QString settingsFolder(const QString &program = {});
QString sharedSettingsFolder();

// Where returns and catalogue lie unless the user moved them elsewhere.
QString workingFolder();

// What the user takes elsewhere, in a folder that he sees among his documents.
QString documentsFolder();

// One a run, removed with all its files when the program ends, or by the next one after a sudden
// end: a file that another program is to read later belongs elsewhere. An Error when the folder
// cannot be made.
QString temporaryFolder();

// A file that belongs to a program, for reading: its own copy in the settings folder or, while
// there is none, the installed one. It is always written to the settings folder.
QString settingsFile(const QString &name, const QString &program = {});

} // namespace core
