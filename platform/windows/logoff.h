#pragma once

#include <QObject>

namespace windows {

// When the user logs off, the desktop tells so with an event or a signal; Ctrl+C in a terminal is
// one too. Then all forms that somebody waits for end by themselves, and the main window does what
// its close box does, so that nothing is lost.
class LogOff : public QObject {
public:
    LogOff();
    ~LogOff() override;

protected:
    bool eventFilter(QObject *object, QEvent *event) override;
};

} // namespace windows
