#pragma once

#include <QObject>

class QSessionManager;

namespace windows {

// When the user logs off, the desktop tells so with an event or a signal; Ctrl+C in a terminal is
// one too. Then all forms that somebody waits for end by themselves, and the main window does what
// its close box does, so that nothing is lost. A desktop that lets programs ask first has heard by
// then that typed text may go.
class LogOff : public QObject {
public:
    LogOff();
    ~LogOff() override;

    // The user logged off before there was a main window that could be closed.
    bool early() const { return early_; }

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    void ask(QSessionManager &desktop);
    bool myTurn(QSessionManager &desktop);
    void closeProgram();

    bool early_ = false;
    bool waiting_ = false; // for its turn to ask
};

} // namespace windows
