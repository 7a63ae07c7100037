#include "platform/windows/mainwindow.h"

#include <QMainWindow>

namespace windows {

MainWindow::MainWindow(const QString &title) : window_(std::make_unique<QMainWindow>())
{
    window_->setWindowTitle(title);
    window_->resize(1000, 680);
}

MainWindow::~MainWindow() = default;

void MainWindow::show()
{
    window_->show();
}

} // namespace windows
