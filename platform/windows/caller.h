#pragma once

#include <QObject>
#include <QWindow>

#include <memory>

namespace windows {

// A program often waits for another one that it has started. The windows of that one stay above its
// own, so that no question lies hidden behind a window that does not answer.
class Caller : public QObject {
public:
    Caller();
    ~Caller() override;

    // The programs started from now on stay above the window that the user is in.
    static void announce();

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    std::unique_ptr<QWindow> window_;
};

} // namespace windows
