#include "platform/windows/application.h"

#include "platform/core/paths.h"
#include "platform/windows/caller.h"
#include "platform/windows/host.h"
#include "platform/windows/inside.h"
#include "platform/windows/logoff.h"
#include "platform/windows/look.h"
#include "platform/windows/translations.h"

#include <QApplication>
#include <QFile>
#include <QPainter>
#include <QPixmapCache>
#include <QSvgRenderer>

// Nobody else asks the linker for the icons.
static void keepIcons()
{
    Q_INIT_RESOURCE(windows);
}

namespace windows {

static QPixmap drawn(const QString &svg, int size)
{
    QPixmap pixmap(size, size);
    pixmap.fill(Qt::transparent);
    QPainter painter(&pixmap);
    QSvgRenderer(svg).render(&painter);
    return pixmap;
}

// Drawn in each size that desktops show: a large picture made smaller would be a blur.
static QIcon programIcon()
{
    QIcon icon;
    for (const int size : {16, 24, 32, 48, 64, 128, 256})
        icon.addPixmap(drawn(":/windows/icons/program.svg", size));
    return icon;
}

// On Wayland the window of a program that another one waits for can go behind that one, which then
// seems to hang. Its desktops have X11 as well.
static std::unique_ptr<QApplication> started(int &argc, char **argv)
{
    const char platform[] = "QT_QPA_PLATFORM";
    const bool chosen = !qEnvironmentVariableIsEmpty(platform);
    if (!chosen)
        qputenv(platform, "xcb;wayland");
    auto application = std::make_unique<QApplication>(argc, argv);
    if (!chosen)
        qunsetenv(platform); // programs that it starts choose for themselves
    return application;
}

Application::Application(int &argc, char **argv, const QString &title, const QString &basque)
    : application_(started(argc, argv)), translations_(std::make_unique<Translations>()),
      logOff_(std::make_unique<LogOff>()), caller_(std::make_unique<Caller>()),
      boxes_(title, basque), noticesScope_(boxes_)
{
    keepIcons();
    application_->setProperty("title", title);
    look::apply();
    QApplication::setWindowIcon(programIcon());
    QApplication::installTranslator(translations_.get());
    // What is typed in a list is one word also for who looks for each key.
    QApplication::setKeyboardInputInterval(1000);
    // Those of some desktops replace a file without a question and go behind the window that waits.
    QApplication::setAttribute(Qt::AA_DontUseNativeDialogs);
    // Forms wait for one another and close their windows meanwhile.
    QApplication::setQuitOnLastWindowClosed(false);
}

Application::~Application()
{
    // On Wayland Qt may wait for its own threads for ever here, and so would the program that waits
    // for this one. What it still holds goes with the process.
    if (QGuiApplication::platformName().startsWith(u"wayland"))
        static_cast<void>(application_.release());
}

int Application::run()
{
    // The program may have been told to end while it was still starting.
    const Host *host = Host::current();
    if (!host || logOff_->early())
        return 0;
    int code = 0;
    while (host->isVisible()) // a log-off may end the loop before the program has closed
        code = QApplication::exec();
    return code;
}

QIcon iconNamed(const QString &name)
{
    QPixmap pixmap;
    const QString key = "windows/" + name;
    if (!QPixmapCache::find(key, &pixmap)) {
        const QString file = ":/windows/icons/" + name + ".svg";
        if (!QFile::exists(file))
            return QIcon(core::nativePath(name));
        pixmap = drawn(file, 128);
        QPixmapCache::insert(key, pixmap);
    }
    return QIcon(pixmap);
}

} // namespace windows
