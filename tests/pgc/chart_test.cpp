#include "pgc/ClsExpresion.h"
#include "pgc/Formulas.h"
#include "platform/core/folders.h"
#include "platform/core/numbers.h"
#include "tests/models/openreturn.h"

using core::Currency;
using namespace pgc;

namespace {

using Balances = std::map<int, Currency>;

// Balances of accounts, through the installed formulas into a return that is computed.
class Chart : public test::OpenReturn {
protected:
    void form(const char *name)
    {
        model = name;
        control.Decla()->regDeclaracion()->strValor("MODELO", model);
        const QString tool = core::programFolder() + "/_PGC/LT03.MDB";
        Formulas installed(tool, machine.path("none"), "C");
        ASSERT_TRUE(installed.booConectar());
        formulas = installed.todas(model);
        signs = {};
        for (const int account : installed.cuentasConSigno(model))
            signs.booAddPartida(account);
        boxes.clear();
        core::Database definitions;
        ASSERT_EQ(definitions.open(core::programFolder() + "/JV200R03.MDB",
                                   core::Database::Access::ReadOnly),
                  core::Database::Opening::Opened);
        for (const auto &row :
             definitions.query("SELECT PARTIDA,NOMBRE,CAMPO FROM LST_MAESTRO WHERE MODELO=?",
                               {model == u"201" ? "201" : "200N"}))
            boxes[row["PARTIDA"].toInt()] = {row["NOMBRE"].toText(), row["CAMPO"].toText()};
    }
    void import(const Balances &balances)
    {
        ClsTablaPartidas accounts(signs);
        for (const auto &[account, balance] : balances)
            accounts.curValor(account, balance);
        ClsExpresion expression(messages);
        for (const Formula &formula : formulas) {
            expression.strCadena(formula.CALCULO);
            const auto &[holder, item] = boxes.at(formula.PARTIDA);
            record(holder).impValor(item, expression.curEvaluarExpresion(accounts));
        }
        control.booCalcular();
    }
    Currency box(const QString &name)
    {
        return record(name.section('.', 0, 0)).impValor(name.section('.', 1));
    }
    Currency difference()
    {
        return box("ACTIVO_" + model + ".TOTAL") - box("PASIVO_" + model + ".TOTAL");
    }

    QString model;
    Mensajes messages;
    std::vector<Formula> formulas;
    clsMaestro signs;
    std::map<int, std::pair<QString, QString>> boxes;
};

std::vector<int> accounts(const QString &ranges)
{
    std::vector<int> result;
    for (const QString &range : ranges.split(' '))
        for (int n = range.section('-', 0, 0).toInt(); n <= range.section('-', -1).toInt(); ++n)
            result.push_back(n);
    return result;
}

const char DEBIT[] =
    "121 190-196 198 199 200-202 210-215 217 219-229 230-233 237 239-247 250-254 256-258 260 265 "
    "270-272 300 301 310 311 320-322 325-328 330 331 340 341 350 351 360 361 365 366 368 369 406 "
    "407 430-433 435 440 441 445 449 460 470-474 480 530-537 540-548 557 558 565 566 570 571 580 "
    "600-602 607 620-629 631 633-635 637 640-643 649-651 659 661-674 678-682 690-699 708 709";
const char CREDIT[] =
    "100-102 110-120 122 130 131 135-138 140-145 150 151 155 160-165 170-174 180 185 248 249 259 "
    "281 282 291-298 390-396 400-403 410 411 419 436 437 465 475-477 479 485 490 493 494 499-501 "
    "505 506 509-517 520 521 523-527 538 539 549 556 560 561 585 593-598 608 609 636 638 639 "
    "700-705 730-733 737 740 741 751-755 759-763 765 766 768-775 778 779 790-799";
const char EITHER[] = "551 552 553 555 573 574 575 610 611 612 630 632 710 711 712 713";

} // namespace

TEST_F(Chart, EachAccountKeepsTheBalance)
{
    // Their page wants the price and the book value of what was sold.
    const auto sale = [](int account) {
        return (account >= 670 && account <= 673) || (account >= 770 && account <= 773);
    };
    std::vector<std::pair<int, int>> cases;
    for (const int account : accounts(QString(DEBIT) + ' ' + CREDIT + ' ' + EITHER))
        for (const int balance : {1000, -1000}) // also on the side that is not the usual one
            cases.emplace_back(account, balance);
    for (const char *name : {"200", "201"}) {
        form(name);
        for (const auto &[account, balance] : cases) {
            import({{account, balance}, { 572, -balance }});
            EXPECT_EQ(difference() == 0, !sale(account))
                << name << ' ' << account << ' ' << balance;
        }
        // Rounding left a cent over.
        import({{410, 1000}, { 572, core::storedAmount("-1000.01") }});
        EXPECT_EQ(core::plainText(difference()), "-0.01");
    }
}

TEST_F(Chart, ATrialBalanceFillsTheAccounts)
{
    const Balances balances = [] {
        Balances result;
        const QString text =
            "100 -30000 112 -3000 121 2000 170 -24000 215 1800 223 80000 226 6000 281 -600 "
            "2823 -20000 2826 -1200 300 12000 400 -18500 430 27350.40 435 1200 473 900 475 "
            "-6145.20 "
            "476 -1850 490 -1200 553 -5000 570 350.25 5720 -2500 600 110000 608 -2000 610 -3000 "
            "621 9600 628 4200.30 631 450 640 48000 642 15360 662 1440 681 600 682 8600 694 1200 "
            "700 -201555.75 705 -12000 708 1500";
        const QStringList words = text.split(' ');
        for (int n = 0; n + 1 < words.size(); n += 2)
            result[words[n].toInt()] = core::storedAmount(words[n + 1]);
        return result;
    }();
    const auto sums = [&] { // as some programs write them: with those of groups
        Balances result = balances;
        for (const auto &[account, balance] : balances)
            for (int group = account / 10; group > 0; group /= 10)
                result[group] += balance;
        return result;
    }();
    const auto unsignedOnes = [&] {
        Balances result = balances;
        for (auto &[account, balance] : result)
            if (account != 553 && account != 610 && account != 5720 && balance < 0)
                balance = -balance;
        return result;
    }();
    const std::vector<std::pair<const char *, std::vector<std::pair<const char *, const char *>>>>
        cases = {{"200",
                  {{"ACTIVO_200.TOTAL", "106600.65"},
                   {"PASIVO_200.TOTAL", "106600.65"},
                   {"DEBE_200.BENEFICIO", "17605.45"},
                   {"DEBE_200.TOTAL", "212055.75"},
                   {"INMOV_MAT_200.TOTAL", "64800"},
                   {"DEUDORES_200.TOTAL", "28250.4"},
                   {"ACTIVO_200.TESORERIA", "350.25"},
                   {"ACRE_CORTO_200.PRESTAMOS", "2500"},
                   {"APROVISIONAR_200.CON_MER", "105000"},
                   {"FONDOS_PROP_200.TOTAL", "48605.45"}}},
                 {"201",
                  {{"ACTIVO_201.TOTAL", "106600.65"},
                   {"PASIVO_201.TOTAL", "106600.65"},
                   {"DEBE_201.RESULTADO", "17605.45"},
                   {"DEBE_201.TOTAL", "212055.75"},
                   {"PASIVO_201.FONDOS", "48605.45"},
                   {"ACTIVO_201.INMO_MAT", "64800"},
                   {"ACTIVO_201.DEUDORES", "28250.4"},
                   {"PASIVO_201.ACRE_CPZ", "33995.2"},
                   {"DEBE_201.CONSUMOS", "105000"}}}};
    for (const auto &[name, values] : cases) {
        form(name);
        for (const Balances &written : {balances, sums, unsignedOnes}) {
            import(written);
            for (const auto &[item, value] : values)
                EXPECT_EQ(core::plainText(box(item)), value) << name << ' ' << item;
        }
        Balances sold = balances;
        sold[771] = -2000;
        sold[5720] = -500;
        import(sold);
        EXPECT_EQ(difference(), Currency(2000)) << name;
        // What was sold is entered on its page.
        record("BENEF_ENAJEN_G").impValor("INMO_MAT_TRAN", 5000);
        record("BENEF_ENAJEN_G").impValor("INMO_MAT_NETO", 3000);
        control.booCalcular();
        EXPECT_EQ(difference(), Currency()) << name;
        EXPECT_EQ(core::plainText(box(values[2].first)), "19605.45") << name;
        record("BENEF_ENAJEN_G").impValor("INMO_MAT_TRAN", Currency());
        record("BENEF_ENAJEN_G").impValor("INMO_MAT_NETO", Currency());
    }
}
