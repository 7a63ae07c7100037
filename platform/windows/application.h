#pragma once

#include <QApplication>

namespace windows {

// One a program, made first in main().
class Application {
public:
    Application(int &argc, char **argv, const QString &title);

    // Runs until the last window is closed.
    int run();

private:
    QApplication application_;
};

} // namespace windows
