#include "platform/windows/pointer.h"

#include <QApplication>

namespace windows {

WaitPointer::WaitPointer()
{
    QApplication::setOverrideCursor(Qt::WaitCursor);
}

WaitPointer::~WaitPointer()
{
    QApplication::restoreOverrideCursor();
}

} // namespace windows
