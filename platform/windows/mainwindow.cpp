#include "platform/windows/mainwindow.h"

#include "platform/windows/host.h"
#include "platform/windows/look.h"

#include <QApplication>
#include <QScreen>
#include <QThread>

namespace windows {

MainWindow::MainWindow(const QString &name, const QString &caption)
    : Form(name), host_(std::make_unique<Host>())
{
    this->caption(caption);
    // As large as a page needs, with room for the frame that the desktop draws.
    host_->resize((host_->screen()->availableSize() - QSize(look::units(6), look::units(9)))
                      .boundedTo(QSize(look::units(366), look::units(274))));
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
