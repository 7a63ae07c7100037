#include "pgc/ClsExpresion.h"
#include "platform/core/folders.h"
#include "platform/core/numbers.h"
#include "tests/support/environment.h"

using core::Currency;
using namespace pgc;

namespace {

class Expressions : public support::Test {
protected:
    void SetUp() override
    {
        core::Database texts;
        ASSERT_EQ(texts.open(core::programFolder() + "/_PGC/LT03.MDB"),
                  core::Database::Opening::Opened);
        messages = Mensajes(texts, "C");
        clsMaestro signs;
        for (const int account : {129, 572, 430})
            signs.booAddPartida(account);
        accounts = ClsTablaPartidas(signs);
        const std::pair<int, int> balances[] = {{2, 3},     {3, 7},       {50, 40},  {100, 1000},
                                                {129, -50}, {200, -300},  {430, 25}, {5720, -20},
                                                {5721, 5},  {5730, -400}, {0, 9}};
        for (const auto &[account, balance] : balances)
            accounts.curValor(account, balance);
    }
    // The value, or "position text" of the fault.
    QString result(const QString &formula)
    {
        ClsExpresion expression(messages);
        expression.strCadena(formula);
        return expression.booCompilada()
                   ? core::plainText(expression.curEvaluarExpresion(accounts))
                   : QString::number(expression.intPosError()) + ' ' + expression.strMsgError();
    }

    Mensajes messages;
    ClsTablaPartidas accounts;
};

} // namespace

TEST_F(Expressions, ComputeWhatTheySay)
{
    const std::pair<const char *, const char *> cases[] = {
        {"", "0"},
        {"  ", "0"},
        {"1 00 + 200", "1300"}, // a credit balance counts as positive
        {"100*2", "3000"},      // an account, not a number
        {"100*2v", "2000"},
        {"100-200*3V", "100"},
        {"100*20V/100V", "200"},
        {"(100+200)*0,5V", "650"},
        {"5V(100)", "1005"},
        {"5V3", "12"},
        {"(100)(200)", "1300"},
        {"( 100 )", "1000"},
        {"-n129+p129", "50"},
        {"A129", "50"},
        {"A", "9"},
        {"+V", "0"},
        {"9999", "0"},
        {"7P2", "0"},
        {"572", "-15"}, // the sum of what is in it
        {"P572", "0"},  // as a whole
        {"573", "400"}, // has no sign of its own
        {"43", "25"},   // a group has the sign of its accounts
        {"1V/3V", "0.3333"},
        {"-(129+A129)", "0"},
    };
    for (const auto &[formula, value] : cases)
        EXPECT_EQ(result(formula), value) << formula;
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Expressions, SayWhatIsWrongAndWhere)
{
    const QString start = "Carácter erróneo en la cadena";
    const QString inside = "Carácter erróneo en la cadena";
    const QString missing = "Falta un operando en la expresión";
    const QString open = "No se encontró el carácter ')'";
    const QString product =
        "El primer operando de una expresión no puede ser un producto o una división";
    const QString range = messages.strMensaje(4, "OPERANDO");
    const std::pair<QString, QString> cases[] = {
        {")100", "1 " + start},
        {"V100", "1 " + start},
        {"100)", "4 " + inside},
        {"100.5", "4 " + inside},
        {"100(200)", "4 " + inside},
        {"100+)", "5 " + inside},
        {"100+", "5 " + missing},
        {"100+*200", "5 " + missing},
        {"(100+200", "1 " + open},
        {"*100", "0 " + product},
        {"(*100)", "0 " + product},
        {"10000", "1 " + range},
        {"100 200", "1 " + range},
        {"100+10000", "4 " + range},
        {"100+(2.0)", "5 " + inside},
        {QString(10000, '('), "256 La fórmula tiene más de 255 caracteres"},
    };
    for (const auto &[formula, fault] : cases)
        EXPECT_EQ(result(formula), fault) << formula.left(20).toStdString();
}

TEST_F(Expressions, EndWithWhatCannotBeComputed)
{
    for (const char *formula : {"1P2V", "1,2,3V", "999999999999V*999999999999V"})
        EXPECT_THROW(result(formula), core::Error) << formula;
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_EQ(result("50+100/0V"), "40");
    EXPECT_EQ(machine.notices.count(), 1);
}

TEST_F(Expressions, AreInstalledWithoutAFault)
{
    core::Database installed;
    ASSERT_EQ(installed.open(core::programFolder() + "/_PGC/LT03.MDB"),
              core::Database::Opening::Opened);
    std::map<int, int> boxes;
    for (const auto &row : installed.query("SELECT MODELO,PARTIDA,CALCULO FROM CORRESPONDENCIA")) {
        ++boxes[row["MODELO"].toInt()];
        ClsExpresion expression(messages);
        expression.strCadena(row["CALCULO"].toText());
        EXPECT_TRUE(expression.booCompilada())
            << row["PARTIDA"].toInt() << ' ' << row["CALCULO"].toText().toStdString();
    }
    EXPECT_EQ(boxes, (std::map<int, int>{{200, 199}, {201, 54}}));
}
