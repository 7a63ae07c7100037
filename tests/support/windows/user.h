#pragma once

#include "platform/windows/form.h"

#include <QObject>
#include <QRect>

#include <map>

class QTreeView;

namespace windows {
class Application;
}

namespace support {

// The one that runs the tests.
extern windows::Application *program;

// Works with the windows of a program as a user does: through the window system, so that nothing
// reaches a control that a user could not reach. Controls are named "edText(3)", or "cmd" for index
// 0; they are those of the form in front.
//
// An opener waits for its form. What the user does there is told before:
//   user.when("EXISTENCIAS_200", [&] { user.type("edText(0)", "1000"); user.click("cmd(0)"); });
//   user.click("cmdPantalla(3)");
//
// With PICTURES=folder every window that appears is photographed, to be looked at, and what is cut
// off there is written on the terminal.
class User : public QObject {
public:
    User();
    ~User() override;

    // The form that takes input now.
    windows::Form &form() const;

    void click(const QString &control);
    void doubleClick(const QString &control);
    // The small button at the end of a field.
    void clickButton(const QString &field);
    // Rows and columns of a table count from 1.
    void clickRow(const QString &table, int row);
    void openRow(const QString &table, int row); // by double click
    void clickColumn(const QString &table, int column);
    // Clicks a field, replaces what it holds and stays there.
    void type(const QString &control, const QString &text);
    // "Tab", "Alt+A", "Escape" or "Return", or several with commas between them.
    void press(const QString &keys);
    void keys(const QString &text);
    // The button in the frame of the window.
    void closeWindow();
    void resizeWindow(int width, int height);
    QString read(const QString &control) const;
    QString focused() const;
    // It is seen and enabled, and so is everything around it.
    bool canUse(const windows::Control &control) const;
    // What a user cannot read in the window in front: texts that have too little room, and parts
    // that are only reached by scrolling.
    QStringList cutOff() const;
    // Where everything stands in the window in front.
    std::vector<QRect> places() const;

    // Runs an action when a form or pop-up menu of this name appears; the oldest one first.
    void when(const QString &name, std::function<void()> action);
    // In a pop-up menu.
    void choose(const QString &caption);

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    windows::Control &control(const QString &name) const;
    QTreeView *view(const QString &table) const;
    void mouse(QWidget *widget, QPoint place, bool twice = false);
    void settle() const;
    void photograph(const windows::Form &form) const;

    const QString pictures_ = qEnvironmentVariable("PICTURES");
    std::multimap<QString, std::function<void()>> actions_;
};

} // namespace support
