#include "files/clsProcesadorFicheros.h"
#include "files/formatcheck.h"
#include "platform/core/textfile.h"
#include "tests/support/environment.h"

using namespace files;

using FormatCheckTest = support::Test;

TEST_F(FormatCheckTest, NamesWhatWouldFailLater)
{
    const QStringList base = core::readLines(TEST_FOLDER "/formats.txt");
    const auto faults = [&](QStringList lines, Recognition recognition = Recognition::ByContent) {
        core::writeLines(machine.path("formats"), lines);
        clsProcesadorFicheros procesador;
        return formatFaults(procesador, machine.path("formats"), recognition);
    };
    EXPECT_EQ(faults(base), QStringList());
    EXPECT_EQ(faults(QStringList("A03|-|TIPO|TXT|3|A03|S") + base),
              QStringList("A03IM: its records are claimed by A03"));

    const struct {
        QStringList lines;
        QStringList faults;
    } cases[] = {
        {{"A|-|X|TXT|1"}, {}},
        {{"A|-|X|TXT|1", "B|-|X|TXT|1|B|S"},
         {"A: no field with a constant identifies its records", "B: its records are claimed by A"}},
        {{"A|-|X|NUM|3|01|S", "B|-|X|TXT|1|B|S"}, {"A: its own records are not recognised"}},
        {{"A|-|X|NUN|1"}, {"A: X: No se encuentra el tipo del campo 'NUN'"}},
        {{"A|-|X|CENT|5|AB"},
         {"A: the record of defaults: Intenta asignar un valor incorrecto 'AB' en el campo 'X'"}},
        {{"A|7|X|TXT|1", "A|7|Y|TXT|1"}, {"A: Y: the counter 7 is used twice"}},
        {{"A|-|X|TXT|1|||||O|P", "A|-|Y|TXT|1|||||O|P"}, {"A: Y: the property O.P is used twice"}},
        {{"A|TAB|T||1", "A|-|X|TXT|1"}, {"A: T: the table has no rows"}},
        {{"A|TAB|T|2|2", "A|-|X|TXT|1", "A|TAB|U|2|1", "A|-|X|TXT|1"},
         {"A: T: the table lacks fields"}},
        {{"A|-|X|TXT|1", "A|-|X|TXT|1"}, {"Ya existe el elemento 'X'"}},
    };
    for (const auto &[lines, expected] : cases)
        EXPECT_EQ(faults(lines), expected) << lines.join(u'/').toStdString();

    EXPECT_EQ(faults({"A|7|X|TXT|1", "A|7|Y|TXT|1", "B|-|X|TXT|1"}, Recognition::ByName),
              QStringList());
    EXPECT_EQ(machine.notices.count(), 0);
}
