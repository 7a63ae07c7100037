#pragma once

#include "ZP200/clsMain.h"
#include "main/filing/clsImpresion.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "platform/core/textfile.h"
#include "services/clsDefRegistro.h"
#include "tests/main/program.h"
#include "tests/support/windows/recorded.h"

#include <functional>

namespace test {

// Somebody fills in the accounts of a return, page by page.
class Accounts : public MainProgram {
protected:
    using Typed = std::vector<std::pair<int, const char *>>;

    void type(const Typed &fields)
    {
        for (const auto &[field, text] : fields)
            user.type(QString("edText(%1)").arg(field), text);
    }
    // Presses a button and accepts the page that it opens.
    void accept(const QString &button, const char *page, std::function<void()> work)
    {
        user.when(page, [=, this] {
            work();
            user.press("Alt+A");
        });
        user.click(button);
    }
    void accept(const QString &button, const char *page, const Typed &fields)
    {
        accept(button, page, [=, this] { type(fields); });
    }
    // The detail pages of a summary, each with its button and its total.
    struct Detail {
        int button;
        const char *page;
        Typed fields;
        int total;
    };
    void accept(const std::vector<Detail> &details)
    {
        for (const auto &[button, page, fields, total] : details) {
            accept(QString("cmdPantalla(%1)").arg(button), page, fields);
            EXPECT_EQ(amount(page, "TOTAL"), core::Currency(total)) << page;
        }
    }
    core::Currency amount(const char *record, const char *item) const
    {
        return program->objControlMain().Decla()->objRegistro(record)->impValor(item);
    }

    // A company under the province's own rules, with further ticks of the regime page.
    void identify(const char *name, const char *cif, const QStringList &ticks = {})
    {
        accept("cmdApartado(0)", "DAT_IDEN_EMP_G",
               {{0, cif}, {1, name}, {3, "PG"}, {10, "ARD"}, {12, "ALVERUNDA"}});
        accept("cmdApartado(1)", "REG_FIS", [=, this] {
            for (const QString &tick : QStringList{"chk(20)"} + ticks)
                user.click(tick);
        });
    }

    // A page that is not accepted says why, and leads to the field if it is the fault of one.
    void refused(const char *text, const char *field = nullptr)
    {
        const int before = machine.notices.count();
        user.press("Alt+A");
        EXPECT_EQ(machine.notices.count(), before + 1);
        EXPECT_TRUE(machine.notices.last().text.startsWith(text))
            << machine.notices.last().text.toStdString();
        if (field) {
            EXPECT_EQ(user.focused(), field);
        }
    }

    // The key figures of the return window.
    QStringList summary(int first, int last) const
    {
        QStringList fields;
        for (int field = first; field <= last; ++field)
            fields.append(user.read(QString("edText(%1)").arg(field)));
        return fields;
    }

    // The codes of the faults that the error list shows of the accounts.
    QStringList faults() const
    {
        models::clsValidacionInforme report;
        program->objControlMain().booCalcular(&report);
        QStringList result;
        for (const auto &note : report)
            if (note.strBloque.contains("_20") || note.strBloque == u"VOLUMEN_OPER_G")
                result.append(note.strBloque + ' ' + note.strCodigo);
        return result;
    }

    // What has no fault here passes the print module.
    void expectToPrint()
    {
        completeIdentification();
        answer({{"DATOS_IMPRESIÓN", "IDIOMA", "C"}});
        program->objControlMain().booCalcular();
        const QString data = machine.path("data.txt");
        const QString errors = machine.path("errors.txt");
        ASSERT_TRUE(program->objGesImpresion().booGenerarFicheroImpresion(
            data, *program->objControlMain().Decla()->regDeclaracion()));
        const core::IniFile run(machine.path("run.ini"));
        for (const auto &[key, value] : {std::pair("FICHERODATOS", data),
                                         {"FICHEROERRORES", errors},
                                         {"COPIASINTERESADO", "1"},
                                         {"IMPRESORA", "HP"}})
            run.write("Parametros", key, value);
        support::RecordedPrinters printers;
        const windows::PrintersScope scope(printers);
        ZP200::clsMain().RealizarDeclaracion(run.path());
        EXPECT_FALSE(printers.drawn.empty());
        const QStringList said = core::readLines(errors);
        EXPECT_EQ(said.size(), 2) << said.join(u'\n').toStdString();
    }

    // What the whole return holds.
    QStringList boxes() const
    {
        QStringList result;
        const std::function<void(const services::clsRegistro &)> read = [&](const auto &record) {
            for (const auto &item : *record.objDefinicion())
                if (item.kind() == services::kind::Record)
                    read(*record.objSubRegistro(item.intIndice));
                else if (item.kind() != services::kind::Records)
                    result.append(record.objDefinicion()->strNombre() + '.' + item.strNombre + ' ' +
                                  record.strXValor(item.intIndice));
        };
        read(*program->objControlMain().Decla()->regDeclaracion());
        return result;
    }

    // The same after a second calculation, and after saving, closing and opening.
    void expectToStay()
    {
        const QStringList before = boxes();
        EXPECT_TRUE(program->objControlMain().booCalcular());
        EXPECT_EQ(boxes(), before);
        user.click("cmd(0)");
        const QString file = program->objControlMain().objWBD()->strOrigenDatos();
        user.press("Alt+D, C");
        EXPECT_FALSE(program->objControlMain().booAbierta());
        EXPECT_TRUE(program->bouMain().booAbrir(core::fileName(file)));
        EXPECT_EQ(boxes(), before);
    }
};

} // namespace test
