/*
 * Checks the cleaning of a data line, which puts one character in place of each character and so
 * keeps the line's length, and the version text.
 */
#include "ZP200/FuncionesBasicas.h"
#include "tests/support/environment.h"

using namespace ZP200;

TEST(Conversions, CleansADataLine)
{
    const struct {
        const char *written, *clean;
    } cases[] = {{"Año: «Peña»¿", "AÑO:  PEÑA  "},
                 {"a|b\"c'd*e[f]g{h}~", "A B C D E F G H  "},
                 {"àÉîÖü ç€£ \\_@#<&", "AEIOU CEL \\_@#<&"}};
    for (const auto &[written, clean] : cases) {
        QString line = QString::fromUtf8(written);
        EXPECT_TRUE(booConvertir_Cadena_HOST(line));
        EXPECT_EQ(line, QString::fromUtf8(clean));
    }
}

TEST(Conversions, Version)
{
    // An empty list gives 1.1, and a blank year drops the dash.
    EXPECT_EQ(strVersionAplicacion({}, true, "2003"), "V1.1 1-2003");
    EXPECT_EQ(strVersionAplicacion({1, 2, 3}, false, " "), "V1.2.3 2");
}
