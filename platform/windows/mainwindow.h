#pragma once

#include "platform/windows/form.h"

namespace windows {

// The window that a program opens first. While it is open, inner forms show themselves in it, one
// on top of the other: no key or access key reaches a lower one. There is one at a time.
class MainWindow : public Form {
public:
    explicit MainWindow(const QString &name, const QString &caption = {});
    ~MainWindow() override;

    // The inner form on top, or none.
    Form *top() const;

protected:
    // Ends all forms that are waited for and closes the others before it closes itself.
    void closeAsked() override;
};

} // namespace windows
