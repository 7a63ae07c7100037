#include "tests/support/definitions.h"

#include "data/compiler/compiler.h"

#include <gtest/gtest.h>

namespace support {

void compileSheets(const QString &text, const QString &folder)
{
    data::Compiler compiler;
    compiler.readBase(SHEETS_FOLDER);
    compiler.readText("test", text);
    EXPECT_TRUE(compiler.write(folder)) << compiler.faults().join('\n').toStdString();
}

} // namespace support
