#include "pgc/Main03.h"
#include "platform/windows/application.h"

int main(int argc, char **argv)
{
    const windows::Application application(argc, argv, "P.G.C. 2003");
    pgc::Main(QString::fromLocal8Bit(argc > 1 ? argv[1] : ""));
    return 0;
}
