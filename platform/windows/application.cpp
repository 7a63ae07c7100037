#include "platform/windows/application.h"

#include "platform/core/paths.h"
#include "platform/windows/inside.h"
#include "platform/windows/logoff.h"
#include "platform/windows/translations.h"

#include <QApplication>
#include <QFile>
#include <QPainter>
#include <QPixmapCache>
#include <QStyleFactory>
#include <QSvgRenderer>

// Nobody else asks the linker for the icons.
static void keepIcons()
{
    Q_INIT_RESOURCE(windows);
}

namespace windows {

namespace {

// The same light colours on every desktop: fields, faults and results have colours of their own
// that must stay readable.
QPalette lightPalette()
{
    QPalette palette(QColor(0xe9e9ec), QColor(0xf2f2f4));
    palette.setColor(QPalette::Base, Qt::white);
    palette.setColor(QPalette::AlternateBase, QColor(0xf3f6fa));
    palette.setColor(QPalette::WindowText, Qt::black);
    palette.setColor(QPalette::Text, Qt::black);
    palette.setColor(QPalette::ButtonText, Qt::black);
    palette.setColor(QPalette::Highlight, QColor(0x2f6db5));
    palette.setColor(QPalette::HighlightedText, Qt::white);
    palette.setColor(QPalette::ToolTipBase, QColor(0xffffe1));
    palette.setColor(QPalette::ToolTipText, Qt::black);
    palette.setColor(QPalette::Link, QColor(0x0033a0));
    palette.setColor(QPalette::PlaceholderText, QColor(0x707070));
    for (const auto role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        palette.setColor(QPalette::Disabled, role, QColor(0x767676));
    palette.setColor(QPalette::Disabled, QPalette::Base, QColor(0xebebee));
    return palette;
}

} // namespace

Application::Application(int &argc, char **argv, const QString &title)
    : application_(std::make_unique<QApplication>(argc, argv)),
      translations_(std::make_unique<Translations>()), logOff_(std::make_unique<LogOff>()),
      boxes_(title), noticesScope_(boxes_)
{
    keepIcons();
    application_->setProperty("title", title);
    QApplication::setStyle("Fusion");
    QApplication::setPalette(lightPalette());
    QApplication::installTranslator(translations_.get());
    // Forms wait for one another and close their windows meanwhile.
    QApplication::setQuitOnLastWindowClosed(false);
}

Application::~Application() = default;

int Application::run()
{
    return QApplication::exec();
}

QIcon iconNamed(const QString &name)
{
    QPixmap pixmap;
    const QString key = "windows/" + name;
    if (!QPixmapCache::find(key, &pixmap)) {
        const QString file = ":/windows/icons/" + name + ".svg";
        if (!QFile::exists(file))
            return QIcon(core::nativePath(name));
        pixmap = QPixmap(128, 128);
        pixmap.fill(Qt::transparent);
        QPainter painter(&pixmap);
        QSvgRenderer(file).render(&painter);
        painter.end();
        QPixmapCache::insert(key, pixmap);
    }
    return QIcon(pixmap);
}

} // namespace windows
