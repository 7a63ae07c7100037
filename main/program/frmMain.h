#pragma once

#include "platform/windows/mainwindow.h"

namespace program {

class Mainbas;

// The window that everything else lies in, with the menus of the program.
class frmMain : public windows::MainWindow {
public:
    explicit frmMain(Mainbas &programa);

    // Closes it and ends the program, after the open return was closed.
    void Descargar() { MainWindow::closeAsked(); }

protected:
    void load() override;
    void closeAsked() override;

private:
    Mainbas &programa_;
};

} // namespace program
