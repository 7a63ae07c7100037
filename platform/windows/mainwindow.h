#pragma once

#include <QString>

#include <memory>

class QMainWindow;

namespace windows {

// The window that a program opens first.
class MainWindow {
public:
    explicit MainWindow(const QString &title);
    ~MainWindow();

    void show();

private:
    std::unique_ptr<QMainWindow> window_;
};

} // namespace windows
