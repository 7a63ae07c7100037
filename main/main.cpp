#include "main/program/Mainbas.h"
#include "main/program/frmMsgInformativo.h"
#include "platform/core/text.h"
#include "platform/windows/application.h"

int main(int argc, char **argv)
{
    windows::Application application(argc, argv, program::TITULO, program::TITULO_EUSKERA);
    if (core::upper(core::trimmed(QString::fromLocal8Bit(argc > 1 ? argv[1] : ""))) ==
        u"AYUDA_TELEMATICA") {
        program::frmMsgInformativo("C").Mostrar();
        return 0;
    }
    program::Mainbas programa;
    return programa.Main() ? application.run() : 1;
}
