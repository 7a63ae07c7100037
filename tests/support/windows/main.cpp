#include "platform/windows/application.h"
#include "tests/support/windows/user.h"

#include <QApplication>
#include <QFont>

#include <gtest/gtest.h>

windows::Application *support::program = nullptr;

// The main() of tests with windows. FONT=150 makes all texts larger, as some desktops do.
int main(int argc, char **argv)
{
    testing::InitGoogleTest(&argc, argv);
    windows::Application application(argc, argv, "Impuesto sobre Sociedades");
    support::program = &application;
    if (const int percent = qEnvironmentVariableIntValue("FONT")) {
        QFont font = QApplication::font();
        font.setPointSizeF(font.pointSizeF() * percent / 100);
        QApplication::setFont(font);
    }
    return RUN_ALL_TESTS();
}
