#include "platform/core/files.h"
#include "tests/models/openreturn.h"
#include "tests/support/damage.h"

#include <functional>

using core::Currency;

namespace {

QByteArray bytes(const QString &path)
{
    QFile file(path);
    EXPECT_TRUE(file.open(QFile::ReadOnly));
    return file.readAll();
}

class Storage : public test::OpenReturn {
protected:
    void SetUp() override
    {
        OpenReturn::SetUp();
        control.Decla()->regDeclaracion()->strValor("MODELO", "200");
        record("REG_FIS").booValor("PEQ_EMP", true);
        record("REG_FIS").impValor("INST_INV_COL_POR", Currency::scaled(325000));
        auto lines = control.Decla()->objLista("DETALLE_CB_GR2");
        for (int year : {2001, 1999}) {
            auto line = lines->objAddRegistro();
            line->strValor("CONCEPTO", "BF02");
            line->lngValor("EJERCICIO", year);
            line->strValor("CLAVE", "of the list from which it was moved");
        }
        ASSERT_TRUE(control.booSave());
        ASSERT_EQ(machine.notices.count(), 0);
    }

    void expectSaved()
    {
        EXPECT_EQ(control.Decla()->strModelo(), "200");
        EXPECT_TRUE(record("REG_FIS").booValor("PEQ_EMP"));
        EXPECT_EQ(record("REG_FIS").impValor("INST_INV_COL_POR"), Currency::scaled(325000));
        EXPECT_EQ(control.Decla()->objLista("DETALLE_CB")->intCount(), 0);
        const auto lines = control.Decla()->objLista("DETALLE_CB_GR2");
        ASSERT_EQ(lines->intCount(), 2);
        EXPECT_EQ(lines->lngValor(1, "EJERCICIO"), 2001);
        EXPECT_EQ(lines->lngValor(2, "EJERCICIO"), 1999);
    }
};

TEST_F(Storage, SavingAndReopeningGivesEverythingBack)
{
    ASSERT_TRUE(open());
    expectSaved();

    const auto belongs = [&](const services::clsRegistro &holder) {
        return control.ctrDeclaracion().controlDefRegistros().booPerteneceAlModelo(
            holder.objDefinicion()->strNombre(), control.Decla()->strModelo());
    };
    const auto fill = [](services::clsRegistro &holder, const services::clsDefRegistroItem &item) {
        const int number = item.lngContador % 97 + item.intIndice;
        if (item.strNombre == u"MODELO" || item.strNombre == u"CLAVE_INSERCION")
            return;
        if (item.kind() == services::kind::Truth)
            holder.booValor(item.intIndice, true);
        else if (item.kind() == services::kind::Date)
            holder.datValor(item.intIndice, QDate(2003, 1, 1).addDays(number));
        else if (item.kind() == services::kind::Amount)
            holder.curValor(item.intIndice, Currency::scaled(-number * 100));
        else
            holder.strXValor(item.intIndice, QString::number(number));
    };
    // Fills a record with all below it, or notes what it holds.
    std::function<void(services::clsRegistro &, QStringList *)> walk = [&](auto &holder,
                                                                           QStringList *held) {
        if (!belongs(holder))
            return;
        for (const auto &item : *holder.objDefinicion())
            if (item.kind() == services::kind::Record) {
                // The totals of a kind of deduction are worked out from its lines.
                if (holder.objSubRegistro(item.intIndice)->objDefinicion()->strNombre() !=
                    u"DATOS_DEDUCCION")
                    walk(*holder.objSubRegistro(item.intIndice), held);
            } else if (item.kind() == services::kind::Records) {
                const auto rows = holder.objSubLista(item.intIndice);
                if (!held)
                    for (rows->Clear(); rows->intCount() < 3;) {
                        const auto row = rows->objAddRegistro();
                        for (const auto &cell : *row->objDefinicion())
                            fill(*row, cell);
                        // Equal lines of a deduction become one.
                        if (rows->objDefinicion()->strNombre() == u"DETALLE_DEDUCCION")
                            row->lngValor("EJERCICIO", 2000 + rows->intCount());
                    }
                for (const auto &row : *rows)
                    for (const auto &cell : *row->objDefinicion())
                        if (held && cell.strNombre != u"CLAVE")
                            held->append(item.strNombre + '.' + cell.strNombre + ' ' +
                                         row->strXValor(cell.intIndice));
            } else if (item.strNombre.startsWith(u"LIMITE_")) {
                continue; // follows from the quota
            } else if (held) {
                held->append(holder.objDefinicion()->strNombre() + '.' + item.strNombre + ' ' +
                             holder.strXValor(item.intIndice));
            } else {
                fill(holder, item);
            }
    };
    for (const char *form : {"200", "200A", "200B", "201"}) {
        SCOPED_TRACE(form);
        auto root = control.Decla()->regDeclaracion();
        root->strValor("MODELO", form);
        walk(*root, nullptr);
        ASSERT_TRUE(control.booSave());
        QStringList before, after;
        walk(*root, &before);
        ASSERT_TRUE(open());
        walk(*control.Decla()->regDeclaracion(), &after);
        ASSERT_EQ(after.size(), before.size());
        for (qsizetype n = 0; n < before.size(); ++n)
            EXPECT_EQ(after[n], before[n]);
    }
}

TEST_F(Storage, KeepsTheRowsOfTheBoxesForWhoAsks)
{
    ASSERT_TRUE(open());
    const auto &values = control.Decla()->colCamposPartidaValor;
    const auto &rows = control.Decla()->lrgPartidaValor;
    const auto form = [&] {
        return rows()->strValor(rows()->intBuscar("CONTADOR", 1213), "VALOR");
    };
    EXPECT_EQ((*values())["K_1213"], "200");
    EXPECT_EQ(values()->count(), rows()->intCount());
    control.Decla()->regDeclaracion()->strValor("MODELO", "200B");
    EXPECT_EQ(form(), "200");
    ASSERT_TRUE(control.booSave());
    EXPECT_EQ(form(), "200B");
    EXPECT_EQ((*values())["K_1213"], "200");

    ASSERT_TRUE(control.objWBD()->intSQLEjecutar("DELETE FROM PARTIDAS"));
    ASSERT_TRUE(open());
    EXPECT_FALSE(control.Decla()->colCamposPartidaValor() || control.Decla()->lrgPartidaValor());
}

// A list and boxes are changed, and nothing of it may reach the file.
TEST_F(Storage, AFailedSaveLeavesTheFileAsItWas)
{
    const std::pair<const char *, std::function<void()>> failures[] = {
        {"one row refused",
         [&] {
             control.objWBD()->intSQLEjecutar(
                 "CREATE INDEX refuse ON PARTIDAS (json('no' || VALOR)) WHERE VALOR = '7'");
         }},
        {"disk full", [&] { control.objWBD()->intSQLEjecutar("PRAGMA max_page_count = 1"); }},
        {"read only",
         [&] {
             control.objWBD()->booCerrar();
             control.objWBD()->booSoloLectura(true);
             control.objWBD()->booAbrir();
         }},
    };
    for (const auto &[name, arrange] : failures) {
        SCOPED_TRACE(name);
        arrange();
        const QByteArray before = bytes(file);
        record("PER_INM_G").impValor("INMO_MAT_TRAN", 7);
        record("REG_FIS").booValor("PEQ_EMP", false);
        auto lines = control.Decla()->objLista("DETALLE_CB_GR2");
        lines->Clear();
        for (int n = 0; n < 500; ++n)
            lines->objAddRegistro()->strValor("DES_CONCEPTO", QString(500, u'x'));

        EXPECT_FALSE(control.booSave());
        EXPECT_EQ(machine.notices.count(), 1);
        machine.notices.clear();
        EXPECT_EQ(bytes(file), before);
        ASSERT_TRUE(open());
        expectSaved();
        control.objWBD()->intSQLEjecutar("DROP INDEX IF EXISTS refuse");
    }
}

// A machine that was away finds its locks gone, and others in its files.
TEST_F(Storage, TheWorkOfOthersStays)
{
    using models::Guardada;
    const auto here = [&](int amount) { record("PER_INM_G").impValor("INMO_MAT_TRAN", amount); };
    const auto elsewhere = [&](const char *sql) {
        core::Database other;
        ASSERT_EQ(other.open(file), core::Database::Opening::Opened);
        other.execute(sql);
    };
    const char *change = "UPDATE PARTIDAS SET VALOR = 'theirs' WHERE VALOR = '7'";
    const struct {
        const char *what;
        std::function<void()> happens;
        Guardada end;
    } cases[] = {
        {"nothing", [] {}, Guardada::Si},
        {"something new here", [&] { here(8); }, Guardada::Si},
        {"a lost connection, and nobody noticed",
         [&] {
             here(8);
             support::loseConnection(file);
         },
         Guardada::Si},
        {"something new elsewhere", [&] { elsewhere(change); }, Guardada::Superada},
        {"both",
         [&] {
             here(8);
             elsewhere(change);
         },
         Guardada::Cambiada},
        {"the same in both",
         [&] {
             here(8);
             ASSERT_TRUE(control.booSave());
             elsewhere("UPDATE PARTIDAS SET VALOR = VALOR");
         },
         Guardada::Si},
        {"another file in its place, with as many changes",
         [&] {
             core::copyFile(file, file + ".new");
             here(8);
             ASSERT_TRUE(control.booSave());
             here(9);
             support::loseConnection(file);
             support::loseConnection(file + "-lock");
             core::Database::replace(file + ".new", file);
             elsewhere(change);
         },
         Guardada::Cambiada},
    };
    for (const auto &[what, happens, end] : cases) {
        SCOPED_TRACE(what);
        here(7);
        ASSERT_TRUE(control.booSave());
        happens();
        const QByteArray theirs = bytes(file);
        EXPECT_EQ(control.guardar(), end);
        if (end != Guardada::Si) {
            EXPECT_EQ(bytes(file), theirs);
        }
        EXPECT_EQ(machine.notices.count(), 0);
        ASSERT_TRUE(open());
    }
}

TEST_F(Storage, IsSavedAlsoWhenTheAnswerOfTheServerIsLost)
{
    const auto change = [&](int amount) { record("PER_INM_G").impValor("INMO_MAT_TRAN", amount); };
    change(7);
    support::loseAnswer();
    EXPECT_TRUE(control.booSave());
    EXPECT_EQ(machine.notices.count(), 0);

    // It does not answer afterwards either: whether it is saved shows when it is back.
    change(8);
    support::loseAnswer([&] { core::moveFile(file, file + "-away"); });
    EXPECT_FALSE(control.booSave());
    EXPECT_EQ(machine.notices.count(), 1);
    core::moveFile(file + "-away", file);
    change(9);
    EXPECT_TRUE(control.booSave());
    EXPECT_EQ(machine.notices.count(), 1);
    ASSERT_TRUE(open());
    EXPECT_EQ(record("PER_INM_G").impValor("INMO_MAT_TRAN"), 9);
}

TEST_F(Storage, AReadThatFailsForAMomentIsNotTheWorkOfOthers)
{
    const auto connection = std::make_shared<services::clsConexionBD>();
    connection->strOrigenDatos(file);
    ASSERT_TRUE(connection->booAbrir());
    control.objWBD(connection);
    support::failRead();
    ASSERT_TRUE(control.Load());
    record("PER_INM_G").impValor("INMO_MAT_TRAN", 7);
    EXPECT_EQ(control.guardar(), models::Guardada::Si);
}

TEST_F(Storage, AFileThatIsNoWholeReturnIsRefused)
{
    for (const char *fault : {"DROP TABLE PARTIDAS", "DROP TABLE DEDUCCION_VALOR"}) {
        SCOPED_TRACE(fault);
        ASSERT_TRUE(open());
        ASSERT_TRUE(control.objWBD()->intSQLEjecutar(fault));
        const QByteArray before = bytes(file);
        machine.notices.clear();
        EXPECT_FALSE(open());
        EXPECT_EQ(machine.notices.count(), 1);
        EXPECT_FALSE(control.booSave());
        EXPECT_EQ(bytes(file), before);
        machine.notices.clear();
        QFile::remove(file);
        SetUp();
    }
}

TEST_F(Storage, ADamagedFileIsRefused)
{
    const QByteArray whole = bytes(file);
    QByteArray torn = whole; // its head is sound
    torn.replace(4096, torn.size() - 4096, QByteArray(torn.size() - 4096, '\x7f'));
    for (const QByteArray &damaged :
         {QByteArray(), QByteArray("No es una declaración"), whole.first(whole.size() / 2), torn}) {
        SCOPED_TRACE(damaged.size());
        control.objWBD(nullptr);
        QFile written(file);
        ASSERT_TRUE(written.open(QFile::WriteOnly));
        written.write(damaged);
        written.close();
        machine.notices.clear();
        EXPECT_FALSE(open());
        EXPECT_EQ(machine.notices.count(), 1);
        EXPECT_FALSE(control.booSave());
        EXPECT_EQ(bytes(file), damaged);
    }
}

TEST_F(Storage, AReturnWithoutItsListsCannotBeSaved)
{
    control.Decla(nullptr);
    ASSERT_TRUE(control.Load(nullptr, false));
    EXPECT_TRUE(record("REG_FIS").booValor("PEQ_EMP"));
    EXPECT_FALSE(control.booSave());
    EXPECT_EQ(machine.notices.count(), 1);
    ASSERT_TRUE(open());
    expectSaved();
}

// Every file names its form, but an older one may not: nothing of it is lost then.
TEST_F(Storage, AFileWithoutAFormIsASimplifiedReturn)
{
    for (const char *change : {"DELETE FROM PARTIDAS", "UPDATE PARTIDAS SET VALOR = ''"}) {
        SCOPED_TRACE(change);
        ASSERT_TRUE(
            control.objWBD()->intSQLEjecutar(change + QString(" WHERE CONTADORPARTIDA = 1213")));
        ASSERT_TRUE(open());
        EXPECT_EQ(control.Decla()->strModelo(), "201");
        ASSERT_TRUE(control.booSave());
        ASSERT_TRUE(open());
        EXPECT_TRUE(record("REG_FIS").booValor("PEQ_EMP"));
    }
}

TEST_F(Storage, AReturnOfAnUnknownFormIsRefused)
{
    ASSERT_TRUE(control.objWBD()->intSQLEjecutar(
        "UPDATE PARTIDAS SET VALOR = '999' WHERE CONTADORPARTIDA = 1213"));
    EXPECT_FALSE(open());
    EXPECT_TRUE(machine.notices.last().text.contains("'999'"));
    EXPECT_FALSE(control.booSave());
}

} // namespace
