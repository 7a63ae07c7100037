#include "platform/windows/logoff.h"

#include "platform/core/notices.h"
#include "platform/windows/host.h"
#include "platform/windows/inside.h"
#include "platform/windows/pointer.h"
#include "platform/windows/waits.h"

#include <QApplication>
#include <QSessionManager>
#include <QSocketNotifier>

#include <csignal>
#include <sys/socket.h>
#include <unistd.h>

namespace windows {

namespace {

constexpr int SIGNALS[] = {SIGTERM, SIGHUP, SIGINT};
int ends[2]; // a signal handler may do little more than write into it

void received(int)
{
    [[maybe_unused]] const auto written = write(ends[0], "", 1);
}

void handle(void (*handler)(int))
{
    struct sigaction action = {};
    action.sa_handler = handler;
    action.sa_flags = SA_RESTART;
    for (const int signal : SIGNALS)
        sigaction(signal, &action, nullptr);
}

bool mayEnd()
{
    bool mayEnd = false;
    Inside::guarded({}, [&] { mayEnd = waitsMayEnd(); });
    return mayEnd;
}

// Nobody is asked yet: where there is a question, something is typed.
bool nothingTyped()
{
    const core::Silence silence;
    return mayEnd();
}

} // namespace

LogOff::LogOff()
{
    qApp->installEventFilter(this);
    connect(qApp, &QGuiApplication::commitDataRequest, this, &LogOff::ask);
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
        return;
    auto *notifier = new QSocketNotifier(ends[1], QSocketNotifier::Read, this);
    connect(notifier, &QSocketNotifier::activated, this, [this] {
        char byte;
        if (read(ends[1], &byte, 1) == 1)
            closeProgram();
    });
    handle(received);
}

LogOff::~LogOff()
{
    handle(SIG_DFL);
    close(ends[0]);
    close(ends[1]);
}

// The desktop says beforehand that it is about to log off, while the user can still keep it from
// doing so.
void LogOff::ask(QSessionManager &desktop)
{
    // The next session would start it without its parameters.
    if (QCoreApplication::arguments().size() > 1)
        desktop.setRestartHint(QSessionManager::RestartNever);
    if (nothingTyped() || !myTurn(desktop))
        return;
    if (!mayEnd())
        desktop.cancel();
}

// Other programs may ask first, and the windows of this one stand still until then: what the user
// accepted there would not go on to be saved.
bool LogOff::myTurn(QSessionManager &desktop)
{
    const WaitPointer pointer;
    const OnlyInput none;
    waiting_ = true;
    const bool allowed = desktop.allowsInteraction();
    return std::exchange(waiting_, false) && allowed;
}

// Whatever is open ends first, without asking: nobody may be there to answer.
void LogOff::closeProgram()
{
    // Nothing else ends the wait for a turn. The program then runs again until it has closed.
    if (std::exchange(waiting_, false))
        QCoreApplication::exit();
    Waits::all().end(false, [this] {
        Host *host = Host::current();
        early_ = !host || !host->isVisible();
        if (!early_)
            host->close();
    });
}

bool LogOff::eventFilter(QObject *object, QEvent *event)
{
    if (object != qApp || event->type() != QEvent::Quit)
        return false;
    closeProgram();
    return true;
}

} // namespace windows
