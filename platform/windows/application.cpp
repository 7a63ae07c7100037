#include "platform/windows/application.h"

namespace windows {

Application::Application(int &argc, char **argv, const QString &title) : application_(argc, argv)
{
    QApplication::setApplicationDisplayName(title);
}

int Application::run()
{
    return QApplication::exec();
}

} // namespace windows
