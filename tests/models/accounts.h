#pragma once

#include "models/pagemodels.h"
#include "platform/core/numbers.h"
#include "tests/models/openreturn.h"

namespace test {

// A return whose account pages are computed and checked, one after the other.
class Accounts : public OpenReturn {
protected:
    void SetUp() override
    {
        OpenReturn::SetUp();
        record("DECLARACION").strValor("MODELO", "200");
        record("VOLUMEN_OPER_G").booValor("MARCA", true);
    }

    // "VENTAS=100 DEBE_200.GAS_EXT=3.25": a bare name belongs to the record of the item before it.
    // Items without an amount get 1, 2, 4, 8 ..., so that a sum tells which of them it holds.
    struct Box {
        models::Item item;
        core::Currency amount;
    };
    static std::vector<Box> boxes(const QString &text, QString holder)
    {
        std::vector<Box> result;
        core::Currency next = 1;
        for (const QString &pair : text.split(u' ', Qt::SkipEmptyParts)) {
            Box box{pair.section(u'=', 0, 0), core::storedAmount(pair.section(u'=', 1))};
            if (!pair.contains(u'=')) {
                box.amount = next;
                next = next + next;
            }
            if (box.item.record.isEmpty())
                box.item.record = holder;
            holder = box.item.record;
            result.push_back(box);
        }
        return result;
    }

    // Computes and checks a page on a return that holds only what is given. The notes come as
    // "FIELD code", those on the page as a whole with their record.
    QStringList check(const QString &page, const QString &typed)
    {
        const QString own = firstRecord(page);
        for (const Box &box : boxes(typed, own))
            record(box.item.record).impValor(box.item.name, box.amount);
        models::clsValidacionInforme report;
        models::PageContext context(*control.Decla(), page, {}, &report);
        EXPECT_TRUE(models::modelo(page)->booCalcular(context));
        const bool ok = models::modelo(page)->booValidar(context);
        EXPECT_EQ(ok, report.intCount() == 0);
        QStringList notes;
        for (const auto &note : report)
            if (note.intRegistro == 0) // the rows of its lists have their own
                notes.append((note.strCampo.isEmpty() ? note.strEntidad : note.strCampo) + ' ' +
                             note.strCodigo);
        return notes;
    }
    void expect(const QString &page, const QString &computed)
    {
        for (const Box &box : boxes(computed, firstRecord(page)))
            EXPECT_EQ(record(box.item.record).impValor(box.item.name), box.amount)
                << box.item.name.toStdString();
    }
    void clear(const QString &typed, const QString &page)
    {
        for (const Box &box : boxes(typed, firstRecord(page)))
            record(box.item.record).impValor(box.item.name, 0);
    }

    struct Case {
        const char *page, *typed, *computed, *notes;
    };
    void run(const std::vector<Case> &cases)
    {
        for (const Case &c : cases) {
            SCOPED_TRACE(std::string(c.page) + ": " + c.typed);
            EXPECT_EQ(check(c.page, c.typed).join(u' '), c.notes);
            expect(c.page, c.computed);
            clear(c.typed, c.page);
        }
    }

    // An active company has something in its account, an inactive one nothing on any of its pages.
    void expectContentCheck(const QString &page, const QString &notes)
    {
        EXPECT_EQ(check(page, {}), QStringList(notes + " 31"));
        record("REG_FIS").booValor("ENT_INAT", true);
        EXPECT_EQ(check(page, {}), QStringList());
        for (const auto &item : *record(page).objDefinicion()) {
            if (!models::modelos().contains(item.strNombre))
                continue;
            services::clsRegistro &detail = record(item.strNombre);
            const QString first = detail.objDefinicion()->begin()->strNombre;
            detail.impValor(first, core::storedAmount("0.01"));
            EXPECT_EQ(check(page, {}), QStringList(notes + " 32")) << item.strNombre.toStdString();
            detail.impValor(first, 0);
        }
    }

    void expectDividendsWithDate(const QString &page, const QString &dividends, const QString &date)
    {
        const struct {
            int amount;
            QDate day;
            const char *code;
        } cases[] = {
            {500, {}, "45"},         {500, {2002, 12, 31}, "46"},
            {500, {2003, 1, 1}, ""}, {500, {2600, 1, 1}, "44"},
            {-500, {}, ""},          {0, {2004, 3, 15}, ""},
        };
        services::clsRegistro &uses = record(firstRecord(page));
        for (const auto &c : cases) {
            SCOPED_TRACE(QString("%1 %2").arg(c.amount).arg(c.day.toString()).toStdString());
            uses.impValor(dividends, c.amount);
            uses.impValor("REMANENTE", -c.amount);
            uses.datValor(date, c.day);
            EXPECT_EQ(check(page, {}).join(u' '), *c.code ? date + ' ' + c.code : QString());
        }
    }

private:
    static QString firstRecord(const QString &page)
    {
        static const std::map<QString, QString> several = {
            {"PYG_200", "DEBE_200"},           {"BAL_200", "ACTIVO_200"},
            {"DIS_200", "BAS_REPARTO_200"},    {"PYG_200A", "CTA_TEC_NOVIDA_200A"},
            {"BAL_200A", "ACTIVO_200A"},       {"DIS_200A", "DISTRIBUCION_200A"},
            {"PYG_200B", "DEBE_200B"},         {"BAL_200B", "ACTIVO_200B"},
            {"DIS_200B", "DISTRIBUCION_200B"}, {"PYG_201", "DEBE_201"},
            {"BAL_201", "ACTIVO_201"},         {"DIS_201", "BASE_REPARTO_201"},
        };
        const auto found = several.find(page);
        return found == several.end() ? page : found->second;
    }
};

} // namespace test
