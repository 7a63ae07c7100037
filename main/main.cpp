#include "main/startup/Mainbas.h"
#include "main/startup/frmMsgInformativo.h"
#include "platform/core/text.h"
#include "platform/windows/application.h"

int main(int argc, char **argv)
{
    windows::Application application(argc, argv, startup::TITULO);
    if (core::upper(core::trimmed(QString::fromLocal8Bit(argc > 1 ? argv[1] : ""))) ==
        u"AYUDA_TELEMATICA") {
        startup::frmMsgInformativo("C").Mostrar();
        return 0;
    }
    startup::Mainbas programa;
    return programa.Main() ? application.run() : 1;
}
