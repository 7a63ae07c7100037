#include "platform/core/database.h"
#include "platform/core/numbers.h"
#include "platform/core/textfile.h"
#include "tests/models/openreturn.h"

#include <QRegularExpression>

// The lines of the annual accounts for the registry, as its printer computes them from the boxes.
namespace {

struct Line {
    int number = 0;
    QString terms;
};

class AnnualAccounts : public test::OpenReturn, public testing::WithParamInterface<const char *> {
protected:
    // A different amount in every box; what is computed is then computed anew.
    void fill(const QString &model)
    {
        core::Database definitions;
        ASSERT_EQ(
            definitions.open(PROGRAM_FOLDER "/JV200R03.MDB", core::Database::Access::ReadOnly),
            core::Database::Opening::Opened);
        record("DECLARACION").strValor("MODELO", model);
        const auto rows = definitions.query(
            QString("SELECT PARTIDA, NOMBRE, CAMPO FROM LST_MAESTRO WHERE TIPO = 'IM' AND "
                    "PARTIDA > 0 AND MODELO = '%1'")
                .arg(model == u"200" ? "200N" : model));
        int next = 0;
        for (const core::Rows::Row &row : rows)
            record(row[2].toText()).impValor(row[3].toText(), ++next);
        EXPECT_TRUE(control.booCalcular());
        for (const core::Rows::Row &row : rows)
            boxes_[row[1].toInt()] = record(row[2].toText()).impValor(row[3].toText());
    }

    core::Currency value(const Line &line) const
    {
        static const QRegularExpression term("([+-]?)(\\d+)");
        core::Currency sum = 0;
        for (auto found = term.globalMatch(line.terms); found.hasNext();) {
            const auto match = found.next();
            const auto box = boxes_.find(match.captured(2).toInt());
            if (box != boxes_.end())
                sum = match.captured(1) == u"-" ? sum - box->second : sum + box->second;
        }
        return sum;
    }

private:
    std::map<int, core::Currency> boxes_; // by printed number
};

} // namespace

TEST_P(AnnualAccounts, AddUpOnEachSideAndInEachGroup)
{
    const QString master = GetParam();
    fill(master.first(3));
    std::map<int, core::Currency> totals; // of sides and groups
    std::map<int, core::Currency> sums;
    int before = 0;
    int group = 0;
    for (const QString &text :
         core::readLines(QString(PROGRAM_FOLDER "/REGMER/_TAB/2003%1.TXT").arg(master))) {
        const QStringList cells = text.split(u'|');
        const Line line{cells[1].toInt(), cells[6]};
        if (cells[3] != u"CUR" || line.terms.startsWith("RM")) // a sum of other lines
            continue;
        const bool ownSum = line.number / 10000 % 10 == 9; // among the parts it is one of them
        if (line.number % 1000 || (ownSum && before % 1000)) {
            sums[group] = sums[group] + value(line);
        } else {
            totals[line.number] = value(line);
            if (line.number % 100000) {
                const int side = line.number - line.number % 100000;
                sums[side] = sums[side] + value(line);
                group = line.number;
            }
        }
        before = line.number;
    }
    for (const int side : {100000, 200000, 300000, 400000, 500000, 600000})
        EXPECT_NE(totals[side], core::Currency(0)) << side;
    for (const auto &[number, sum] : sums) {
        const bool filled = sum != core::Currency(0); // the other form may have only the group
        EXPECT_EQ(filled ? sum : totals[number], totals[number]) << number;
    }
}

INSTANTIATE_TEST_SUITE_P(Masters, AnnualAccounts, testing::Values("200N", "200A", "201N", "201A"));
