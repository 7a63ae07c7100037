#pragma once

#include <QObject>

namespace windows {

// When the user logs off, the desktop tells so with an event or a signal. Both do what the close
// box of the main window does, so that nothing is lost.
class LogOff : public QObject {
public:
    LogOff();
    ~LogOff() override;

protected:
    bool eventFilter(QObject *object, QEvent *event) override;
};

} // namespace windows
