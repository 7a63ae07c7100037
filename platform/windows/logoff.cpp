#include "platform/windows/logoff.h"

#include "platform/windows/form.h"
#include "platform/windows/host.h"
#include "platform/windows/inside.h"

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
    if (!desktop.allowsInteraction())
        return;
    bool mayEnd = false;
    Inside::guarded({}, [&] { mayEnd = waitsMayEnd(); });
    if (!mayEnd)
        desktop.cancel();
}

// Whatever is open ends first, without asking: nobody may be there to answer.
void LogOff::closeProgram()
{
    endWaits([this] {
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
