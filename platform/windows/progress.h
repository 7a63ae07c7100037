#pragma once

#include <QString>

#include <chrono>
#include <functional>
#include <memory>

namespace windows {

// Tells the user how far a piece of work has come. Its window appears once the work has lasted a
// while and repaints itself; the work never waits for it, and the only input it takes is its own
// Cancel button.
class Progress {
public:
    explicit Progress(const QString &title = {},
                      std::chrono::milliseconds patience = std::chrono::milliseconds(300));
    ~Progress();
    Progress(const Progress &) = delete;
    Progress &operator=(const Progress &) = delete;

    void title(const QString &text);
    void message(const QString &text);
    void value(int percent);

    // With a Cancel button. The work asks now and then whether it was pressed.
    void cancellable(const QString &question = {});
    bool cancelled() const;

private:
    struct Window;

    void refresh();

    std::unique_ptr<Window> window_;
};

} // namespace windows
