#include "ZP200/clsMain.h"
#include "platform/windows/application.h"

// QKM03 parameters.ini     prints the return whose data file the parameter file names
int main(int argc, char **argv)
{
    const windows::Application application(argc, argv, "QKM03");
    ZP200::clsMain().RealizarDeclaracion(helpers::PrintRun::commandLine());
}
