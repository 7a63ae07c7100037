#include "platform/core/paths.h"
#include "services/clsDefRegistro.h"
#include "tests/main/program.h"

#include <functional>

namespace {

// Somebody fills in the accounts of a return, page by page.
class Accounts : public test::MainProgram {
protected:
    using Typed = std::vector<std::pair<int, const char *>>;

    void type(const Typed &fields)
    {
        for (const auto &[field, text] : fields)
            user.type(QString("edText(%1)").arg(field), text);
    }
    // Presses a button and accepts the page that it opens.
    void accept(const char *button, const char *page, std::function<void()> work)
    {
        user.when(page, [=, this] {
            work();
            user.press("Alt+A");
        });
        user.click(button);
    }
    void accept(const char *button, const char *page, const Typed &fields)
    {
        accept(button, page, [=, this] { type(fields); });
    }
    // A page that is not accepted says why, and leads to the field.
    void refused(const char *text, const char *field)
    {
        const int before = machine.notices.count();
        user.press("Alt+A");
        EXPECT_EQ(machine.notices.count(), before + 1);
        EXPECT_TRUE(machine.notices.last().text.startsWith(text))
            << machine.notices.last().text.toStdString();
        EXPECT_EQ(user.focused(), field);
    }

    // The key figures of the return window.
    QStringList summary(int first, int last) const
    {
        QStringList fields;
        for (int field = first; field <= last; ++field)
            fields.append(user.read(QString("edText(%1)").arg(field)));
        return fields;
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

TEST_F(Accounts, OfTheOrdinaryReturn)
{
    newReturn("200");
    accept("cmdApartado(11)", "PYG_200", [&] {
        accept("cmdPantalla(8)", "IMP_NET_CIF_200", [&] {
            type({{0, "100000"}, {1, "20000"}, {2, "5000"}, {5, "100000"}, {4, "14999,99"}});
            refused("El importe neto de la cifra de negocios no coincide", "edText(4)");
            type({{4, "15000"}});
        });
        EXPECT_EQ(user.read("edText(18)"), "115.000,00");
        accept("cmdPantalla(1)", "GAS_PERS_200",
               {{0, "30000"}, {1, "2000"}, {3, "9000"}, {4, "500"}, {5, "250"}});
        accept("cmdPantalla(0)", "APROVISIONAR_200", {{0, "40000"}});
        accept("cmdPantalla(2)", "DOTACIONES_200", {{2, "3250"}});
        type({{14, "10000"}});
        user.press("Alt+A");
        EXPECT_TRUE(machine.notices.last().text.startsWith("Comunicación del volumen"));
        accept("cmdPantalla(9)", "VOLUMEN_OPER_G", [&] { user.click("chk(0)"); });
        EXPECT_EQ(user.read("edText(17)"), "115.000,00");
        EXPECT_EQ(user.read("edText(33)"), "115.000,00");
    });
    accept("cmdApartado(12)", "BAL_200", [&] {
        type({{13, "43250"}});
        accept("cmdPantalla(1)", "INMOV_MAT_200", [&] {
            type({{1, "50000"}, {11, "50000,01"}});
            refused("La amortización acumulada de construcciones", "edText(11)");
            type({{11, "3250"}});
        });
        accept("cmdPantalla(6)", "FONDOS_PROP_200", {{0, "60000"}});
        EXPECT_EQ(user.read("edText(16)"), "80.000,00");
        accept("cmdPantalla(10)", "ACRE_CORTO_200", {{12, "10000"}});
    });
    accept("cmdApartado(13)", "DIS_200", {{5, "2000"}, {10, "18000"}});
    EXPECT_EQ(summary(0, 5),
              (QStringList{"20.000,00", "", "90.000,00", "90.000,00", "20.000,00", "20.000,00"}));
    expectToStay();
    EXPECT_EQ(machine.notices.count(), 3);
}

TEST_F(Accounts, OfTheSimplifiedReturnUpToItsResult)
{
    newReturn("201");
    accept("cmdApartado(11)", "PYG_201", [&] {
        type({{0, "40000"}, {4, "3250"}, {15, "5000"}, {20, "100000"}});
        accept("cmdPantalla(0)", "SUEL_SAL_201", {{0, "30000"}, {2, "2000"}});
        accept("cmdPantalla(1)", "CARGAS_SOC_201", {{0, "9000"}, {3, "500"}, {1, "250"}});
        EXPECT_EQ(user.read("edText(3)"), "41.750,00");
        EXPECT_EQ(user.read("edText(18)"), "10.000,00");
        accept("cmdPantalla(4)", "VOLUMEN_OPER_G", [&] { user.click("chk(0)"); });
    });
    accept("cmdApartado(12)", "BAL_201", [&] {
        type({{3, "50000"}, {13, "30000"}, {16, "60000"}, {31, "10000"}, {34, "0,01"}});
        refused("La reserva de revalorización por actualización", "edText(34)");
        type({{34, "0"}});
    });
    accept("cmdApartado(13)", "DIS_201", {{5, "1000"}, {8, "9000"}});
    EXPECT_EQ(summary(0, 5),
              (QStringList{"10.000,00", "", "80.000,00", "80.000,00", "10.000,00", "10.000,00"}));
    // The tax that was booked is added back, and 32.5 % are due.
    EXPECT_EQ(summary(6, 7), (QStringList{"10.000,00", "15.000,00"}));
    EXPECT_EQ(user.read("edText(9)"), "4.875,00");
    EXPECT_EQ(user.read("edText(15)"), "4.875,00");
    expectToStay();
    EXPECT_EQ(machine.notices.count(), 1);
}

} // namespace
