#pragma once

#include "platform/windows/form.h"

namespace windows {

class Host;

// The window that a program opens first. While it lives, inner forms show themselves in it, one on
// top of the other: no key or access key reaches a lower one. There is one at a time.
class MainWindow : public Form {
public:
    explicit MainWindow(const QString &name, const QString &caption = {});
    ~MainWindow() override;

    // The inner form on top, or none.
    Form *top() const;

protected:
    // Ends all forms that are waited for and then closes itself. One that has something to save
    // first, or may refuse, does its own.
    void closeAsked() override;
    // Closes the inner forms that are still open, and ends the program.
    void closed() override;

private:
    std::unique_ptr<Host> host_;
};

} // namespace windows
