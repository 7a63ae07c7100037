#include "tests/models/openreturn.h"

#include <QFileInfo>

using core::Currency;

namespace {

using Storage = test::OpenReturn;

TEST_F(Storage, SavingAndReopeningGivesEverythingBack)
{
    EXPECT_EQ(control.Decla()->strModelo(), "201");
    control.Decla()->regDeclaracion()->strValor("MODELO", "200");
    record("REG_FIS").booValor("PEQ_EMP", true);
    record("REG_FIS").impValor("INST_INV_COL_POR", Currency::scaled(325000));
    record("BENEF_ENAJEN_G").impValor("INMO_MAT_TRAN", Currency::scaled(-12345600));
    auto lines = control.Decla()->objLista("DETALLE_CB_GR2");
    for (int year : {2001, 1999}) {
        auto line = lines->objAddRegistro();
        line->strValor("CONCEPTO", "BF02");
        line->lngValor("EJERCICIO", year);
        line->strValor("CLAVE", "of another list, from which it was moved");
    }
    ASSERT_TRUE(control.booSave());

    ASSERT_TRUE(open());
    EXPECT_EQ(control.Decla()->strModelo(), "200");
    EXPECT_TRUE(record("REG_FIS").booValor("PEQ_EMP"));
    EXPECT_EQ(record("REG_FIS").impValor("INST_INV_COL_POR"), Currency::scaled(325000));
    EXPECT_EQ(record("BENEF_ENAJEN_G").impValor("INMO_MAT_TRAN"), Currency::scaled(-12345600));
    lines = control.Decla()->objLista("DETALLE_CB_GR2");
    ASSERT_EQ(lines->intCount(), 2);
    EXPECT_EQ(lines->lngValor(1, "EJERCICIO"), 2001);
    EXPECT_EQ(lines->lngValor(2, "EJERCICIO"), 1999);
    EXPECT_EQ(control.Decla()->objLista("DETALLE_CB")->intCount(), 0);
    EXPECT_EQ(machine.notices.count(), 0);
}

} // namespace
