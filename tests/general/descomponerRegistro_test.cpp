#include "general/descomponerRegistro.h"
#include "tests/support/environment.h"

TEST(DescomponerRegistro, DropsTheLastEmptyItemAndFillsUp)
{
    const struct {
        const char *line;
        int fields;
        QStringList items;
    } cases[] = {{"A|B|", 0, {"A", "B"}},
                 {"A||", 0, {"A", ""}},
                 {"A| ", 0, {"A", ""}},
                 {"|A", 0, {"", "A"}},
                 {" a |b|c", 2, {"a", "b", "c"}},
                 {"a\tb|c\r\n", 3, {"ab", "c", ""}},
                 {"", 3, {"", "", ""}}};
    for (const auto &[line, fields, items] : cases)
        EXPECT_EQ(general::descomponerRegistro(line, "|", fields), items) << line;
    EXPECT_EQ(general::descomponerRegistro("a||b", "||"), QStringList("a||b"));
}
