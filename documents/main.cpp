#include "platform/windows/application.h"
#include "platform/windows/printer.h"

#include <QFile>

// document-printer PAGE.html DOCUMENT.pdf
int main(int argc, char **argv)
{
    if (argc != 3)
        return 2;
    const windows::Application application(argc, argv, "document-printer");
    QFile page(QString::fromLocal8Bit(argv[1]));
    if (!page.open(QFile::ReadOnly))
        return 1;
    const auto printer = windows::printers().open({.file = QString::fromLocal8Bit(argv[2])});
    printer->html(QString::fromUtf8(page.readAll()));
    return printer->endDocument() ? 0 : 1;
}
