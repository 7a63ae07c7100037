/*
 * Enters the partners of a transparent entity and follows their shares into the tax. A partner at
 * home takes a part of the tax base, one from abroad takes none, and the tax is checked in memory,
 * after saving and after reopening. The last step changes the tax base and expects shares and tax
 * to follow without the partners being touched.
 */
#include "platform/core/database.h"
#include "tests/suite/accounts.h"

namespace {

class Partners : public test::Accounts {
protected:
    void partner(const char *nif, const char *name, const char *place, const char *share,
                 bool abroad = false)
    {
        // The window opens with Alt+N below, so its work is registered first.
        user.when("SOCIOS_LST", [=, this] {
            if (abroad)
                user.click("chk(0)");
            user.type("edText(0)", nif);
            // The kind of partner is typed just for those from abroad.
            if (abroad)
                user.type("edText(1)", "J");
            type({{2, name}, {3, place}, {4, share}});
            user.press("Alt+A");
        });
        user.press("Alt+N");
    }
};

} // namespace

TEST_F(Partners, ATransparentEntityIsChargedForWhomItDoesNotKnow)
{
    newReturn("200");
    identify("Talleres Ardenia, SL", "B24681355");
    accept("cmdApartado(14)", "COR_G", {{18, "100000"}});
    program->objControlMain().Decla()->objRegistro("REG_FIS")->booValor("ENT_TRAN_FIS", true);
    // The flag was set in the data and not in a window, so the form has to take it over from
    // memory.
    dynamic_cast<returnwindow::frmDeclaracion &>(user.form()).Mem_Pan();
    user.when("SOCIOS", [&] {
        partner("45127836L", "Gil Ana", "ARDENIA", "30");
        partner("FR123", "Ateliers", "FRANCIA", "25", true);
        // Two partners, 30 % at home, 25 % abroad and the remaining 45 % unknown.
        EXPECT_EQ(user.read("edText(3)") + ' ' + user.read("edText(0)") + ' ' +
                      user.read("edText(1)") + ' ' + user.read("edText(2)"),
                  "2 30,00 25,00 45,00");
        const auto &table = user.form().control<windows::Table>("lsv");
        // Two cells joined: 30.000,00 is 30 % of 100.000, and 0,00 belongs to the partner abroad.
        EXPECT_EQ(table.cell(1, 5) + table.cell(2, 5), "30.000,000,00");
        user.click("chk(0)");
        user.press("Escape");
    });
    user.click("cmdApartado(9)");
    EXPECT_EQ(user.form().name(), "frmDeclaracion");
    EXPECT_EQ(amount("LIQ_CUO_EFE_G", "CUO_INT"), core::Currency(39'475));

    const QString file = program->objControlMain().objWBD()->strOrigenDatos();
    user.click("cmd(0)");
    core::Database saved;
    ASSERT_EQ(saved.open(file, core::Database::Access::ReadOnly), core::Database::Opening::Opened);
    // Sorted by NIF, digits come before letters, so the partner at home is first.
    EXPECT_EQ(saved.query("SELECT COD_PROVINCIA FROM SOCIOS ORDER BY NIF")[1][1].toText(), "53");
    EXPECT_EQ(saved.query("SELECT COD_PROVINCIA FROM SOCIOS ORDER BY NIF")[2][1].toText(), "001");
    saved.close();

    // The same after it was opened anew, and when the tax base changes after the partners.
    start();
    program->bouMain().Ejecutar("ABRIR_MENU_01");
    // Looks the list up on each call, so it also sees the values after a new calculation.
    const auto share = [&] {
        return program->objControlMain()
            .Decla()
            ->objLista("SOCIOS_LST")
            ->impValor(1, "BASE_IMPONIBLE");
    };
    EXPECT_EQ(share(), core::Currency(30'000));
    EXPECT_EQ(amount("LIQ_CUO_EFE_G", "CUO_INT"), core::Currency(39'475));
    accept("cmdApartado(14)", "COR_G", {{18, "200000"}});
    // 30 % of 200.000. The tax doubles along with the base.
    EXPECT_EQ(share(), core::Currency(60'000));
    EXPECT_EQ(amount("LIQ_CUO_EFE_G", "CUO_INT"), core::Currency(78'950));
}
