#pragma once

#include "platform/windows/messagebox.h"

#include <QString>

#include <memory>

class QApplication;

namespace windows {

class Caller;
class LogOff;
class Translations;

// One a program, made first in main(): the looks of all windows, and message boxes for notices.
class Application {
public:
    // The title is that of boxes without one of their own; in Basque, too, where it has words.
    Application(int &argc, char **argv, const QString &title, const QString &basque = {});
    ~Application();

    // Runs until the main window is closed.
    int run();

private:
    std::unique_ptr<QApplication> application_;
    std::unique_ptr<Translations> translations_;
    std::unique_ptr<LogOff> logOff_;
    std::unique_ptr<Caller> caller_;
    MessageBoxes boxes_;
    core::NoticesScope noticesScope_;
};

} // namespace windows
