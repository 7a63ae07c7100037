#include "platform/core/process.h"

#include "platform/core/paths.h"
#include "platform/core/text.h"

#include <QEventLoop>
#include <QFileInfo>
#include <QProcess>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QTimer>

#include <cerrno>
#include <memory>
#include <signal.h>

namespace core {
namespace {

// Without a limit when the time is negative.
void waitForEnd(QProcess &process, int milliseconds = -1)
{
    QEventLoop waiting;
    QObject::connect(&process, &QProcess::stateChanged, &waiting, [&](QProcess::ProcessState now) {
        if (now == QProcess::NotRunning)
            waiting.quit();
    });
    if (milliseconds >= 0)
        QTimer::singleShot(milliseconds, &waiting, &QEventLoop::quit);
    if (process.state() != QProcess::NotRunning)
        waiting.exec();
}

// A name without a folder is sought where the system has its programs.
QString executable(const QString &program)
{
    const bool located = program.contains(u'/') || program.contains(u'\\');
    return located ? nativePath(program) : program;
}

} // namespace

ProcessEnd runProgram(const QString &program, const QStringList &arguments, const QString &folder)
{
    if (blank(program))
        return {};
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedChannels);
    process.setInputChannelMode(QProcess::ForwardedInputChannel);
    process.setWorkingDirectory(nativePath(folder));
    process.start(executable(program), arguments);
    waitForEnd(process);
    // The loop also ends when this program is told to quit; the other one still has its work to do.
    process.waitForFinished(-1);

    if (process.error() == QProcess::FailedToStart)
        return {ProcessEnd::NotStarted};
    if (process.exitStatus() == QProcess::CrashExit)
        return {ProcessEnd::Crashed};
    return {ProcessEnd::Finished, process.exitCode()};
}

bool startProgram(const QString &program, const QStringList &arguments, const QString &folder)
{
    return blank(program) ||
           QProcess::startDetached(executable(program), arguments, nativePath(folder));
}

bool processRunning(qint64 id)
{
    return id > 0 && (kill(static_cast<pid_t>(id), 0) == 0 || errno == EPERM);
}

Opened openDocument(const QString &document)
{
    static const QRegularExpression address("^[A-Za-z][A-Za-z0-9+.-]+:");
    QString target = document;
    if (!address.match(document).hasMatch()) {
        target = QFileInfo(nativePath(document)).absoluteFilePath();
        if (blank(document) || !QFileInfo::exists(target))
            return Opened::Missing;
    }
    const QString opener = QStandardPaths::findExecutable("xdg-open");
    if (opener.isEmpty())
        return Opened::NoProgram;

    auto process = std::make_unique<QProcess>();
    process->setStandardOutputFile(QProcess::nullDevice());
    process->setStandardErrorFile(QProcess::nullDevice());
    process->start(opener, {target});
    waitForEnd(*process, 3000);
    if (process->state() != QProcess::NotRunning) {
        // On some desktops the opener lives as long as the program that it started. The object is
        // given up, because deleting it would end that program.
        QObject::connect(process.get(), &QProcess::finished, process.get(), &QObject::deleteLater);
        process.release();
        return Opened::Yes;
    }
    if (process->error() == QProcess::FailedToStart || process->exitStatus() == QProcess::CrashExit)
        return Opened::Failed;
    switch (process->exitCode()) {
    case 0:
        return Opened::Yes;
    case 2:
        return Opened::Missing;
    case 3:
        return Opened::NoProgram;
    default:
        return Opened::Failed;
    }
}

} // namespace core
