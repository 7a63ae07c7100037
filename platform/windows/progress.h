#pragma once

#include <QString>

#include <chrono>
#include <memory>

namespace windows {

// Tells the user how far a piece of work has come. Its window appears once the work has lasted a
// while and repaints itself when the work tells something new; the work never waits for it, and the
// only input that is taken meanwhile is its own Cancel button.
class Progress {
public:
    explicit Progress(std::chrono::milliseconds patience = std::chrono::milliseconds(300));
    ~Progress();
    Progress(const Progress &) = delete;
    Progress &operator=(const Progress &) = delete;

    void title(const QString &text);
    void message(const QString &text);
    void overall(const QString &text); // a second line, for work of several steps
    void icon(const QString &file);    // of the window; one that cannot be read changes nothing

    int value() const;
    void value(int percent);

    // Shows a button that asks this question. The work looks now and then whether the user said
    // yes.
    void cancellable(const QString &question);
    void cancelCaption(const QString &text);
    bool cancelled() const;

private:
    struct Window;

    void refresh();

    std::unique_ptr<Window> window_;
};

} // namespace windows
