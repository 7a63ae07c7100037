#include "platform/windows/mainwindow.h"

#include "platform/windows/host.h"

#include <QApplication>
#include <QScreen>
#include <QThread>

namespace windows {

MainWindow::MainWindow(const QString &name, const QString &caption)
    : Form(name), host_(std::make_unique<Host>())
{
    this->caption(caption);
    host_->resize((host_->screen()->availableSize() * 0.9).boundedTo(QSize(1280, 960)));
}

MainWindow::~MainWindow() = default;

Form *MainWindow::top() const
{
    Form *top = host_->top();
    return top == this ? nullptr : top;
}

void MainWindow::closeAsked()
{
    endWaits([this] { close(espCancelado); });
}

void MainWindow::closed()
{
    while (Form *inner = top())
        inner->close(Inside::stateAtEnd(*inner));
    // Without a running program (in a test) nobody would take the order back.
    if (QThread::currentThread()->loopLevel() > 0)
        QApplication::exit();
}

} // namespace windows
