#include "platform/windows/caller.h"

#include "platform/windows/host.h"

#include <QApplication>
#include <QPlatformSurfaceEvent>

namespace windows {

static constexpr const char *variable = "JV200_WINDOW";

Caller::Caller()
{
    const WId id = qEnvironmentVariable(variable).toULongLong();
    // Other platforms know no windows of other programs.
    if (id && QGuiApplication::platformName() == u"xcb")
        window_.reset(QWindow::fromWinId(id));
    if (window_)
        QCoreApplication::instance()->installEventFilter(this);
}

Caller::~Caller() = default;

void Caller::announce()
{
    const QWidget *dialog = QApplication::activeModalWidget();
    if (const QWidget *window = dialog ? dialog : Host::current())
        qputenv(variable, QByteArray::number(window->winId()));
}

bool Caller::eventFilter(QObject *object, QEvent *event)
{
    auto *window = qobject_cast<QWindow *>(object);
    // A program with a main window of its own is one beside the other.
    if (event->type() != QEvent::PlatformSurface || !window || window == window_.get() ||
        !window->isTopLevel() || window->transientParent() || Host::current())
        return false;
    QWindow *lower = window_.get();
    for (QWindow *shown : QGuiApplication::topLevelWindows())
        if (shown->isVisible() && shown != window)
            lower = shown;
    window->setTransientParent(lower);
    return false;
}

} // namespace windows
