#include "tests/ZP200/run.h"

class Faults : public RunTest {};

// Each of them is named with its code, and nothing is printed.
TEST_F(Faults, StopAReturn)
{
    EXPECT_EQ(run(ordinaryReturn()), QStringList());
    EXPECT_EQ(end(), "098");
    EXPECT_EQ(run(simplifiedReturn()), QStringList());
    EXPECT_EQ(end(), "098");
}
