#pragma once

#include "platform/windows/inside.h"

#include <QStackedWidget>

namespace windows {

// The window in which the main window and the inner forms lie on top of each other.
class Host : public QStackedWidget {
public:
    Host();
    ~Host() override;

    // The one of this program, or none.
    static Host *current();

    void push(Form &form);
    void pop(Form &form);
    bool holds(const Form &form) const;
    Form *top() const { return forms_.empty() ? nullptr : forms_.back(); }
    const std::vector<Form *> &forms() const { return forms_; }
    void showCaption();

protected:
    void closeEvent(QCloseEvent *event) override;

private:
    std::vector<Form *> forms_; // the main window first
};

} // namespace windows
