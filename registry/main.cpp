#include "platform/windows/application.h"
#include "printing/helpers/printrun.h"
#include "registry/Main_Codigo.h"

// QKMREG03 parameters.ini     prints or files the annual accounts; without a file it asks for all
int main(int argc, char **argv)
{
    const windows::Application application(argc, argv, "QKMREG03");
    registry::Main(helpers::PrintRun::commandLine());
}
