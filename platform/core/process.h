#pragma once

#include <QString>
#include <QStringList>

namespace core {

struct ProcessEnd {
    enum How { Finished, NotStarted, Crashed };
    How how = Finished;
    int exitCode = 0;

    bool ok() const { return how == Finished && exitCode == 0; }
};

// Starts a program and waits for its end without a limit. Windows go on being painted meanwhile:
// the caller disables those that must not be used. A blank name starts nothing and is a success.
ProcessEnd runProgram(const QString &program, const QStringList &arguments = {},
                      const QString &folder = {});

// Starts a program that goes on by itself. False when it cannot be started.
bool startProgram(const QString &program, const QStringList &arguments = {},
                  const QString &folder = {});

bool processRunning(qint64 id);

// Opens a document, a folder or an address ("https:", "mailto:") with the program that the desktop
// has for it.
enum class Opened { Yes, Missing, NoProgram, Failed };
Opened openDocument(const QString &document);

} // namespace core
