#include "platform/windows/application.h"

#include <gtest/gtest.h>

// The main() of tests with windows.
int main(int argc, char **argv)
{
    testing::InitGoogleTest(&argc, argv);
    windows::Application application(argc, argv, "Impuesto sobre Sociedades");
    return RUN_ALL_TESTS();
}
