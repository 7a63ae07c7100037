#include "platform/windows/application.h"
#include "platform/windows/mainwindow.h"

int main(int argc, char **argv)
{
    const QString title = "Impuesto sobre Sociedades - Modelo 200/201";
    windows::Application application(argc, argv, title);
    windows::MainWindow window("frmMain", title);
    window.show();
    return application.run();
}
