#include "general/clsMiniGesObj.h"
#include "tests/support/environment.h"

using namespace general;

class clsMiniGesObjTest : public support::Test {
protected:
    clsMiniGesObjTest()
    {
        store.booAgregarObjeto(" cuenta ", "Cuenta", "CUENTAS");
        store.booAgregarPropiedad("CUENTA", "nombre", "Nombre", " str", true);
        store.booAgregarPropiedad("Cuenta", "saldo", "Saldo", "CUR", true, "1,5", "SALDO_BD");
        store.booAgregarPropiedad("Cuenta", "orden", "", "Lng", true, " ");
        store.booAgregarPropiedad("Cuenta", "activa", "Activa", "BOO", true, " x ");
        store.booCrearObjeto("cuenta", values);
    }

    clsMiniGesObj store;
    clsMiniGesObj::Values values;
};

TEST_F(clsMiniGesObjTest, FillsValuesWithDefaults)
{
    EXPECT_EQ(values.count(), 4);
    EXPECT_EQ(store.strValor(values, "cuenta", "nombre"), "");
    EXPECT_EQ(store.curValor(values, "cuenta", "saldo"), core::Currency(1.5));
    EXPECT_EQ(store.lngValor(values, "cuenta", "orden"), 0);
    EXPECT_TRUE(store.booValor(values, "cuenta", "activa"));
    EXPECT_EQ(store.colObjetos["CUENTA"].colPropiedades["NOMBRE"].strCampoBD, "NOMBRE");
    EXPECT_EQ(store.colObjetos["CUENTA"].colPropiedades["NOMBRE"].strSeparadorBD, "'");
    store.strValor(values, "cuenta", "nombre", " O'Neill ");
    EXPECT_EQ(store.strValorSQL(values, "cuenta", "nombre"), "O''Neill");
    EXPECT_EQ(store.strValorSQL(values, "cuenta", "saldo"), "1.5");
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(clsMiniGesObjTest, ChecksTypesAndNames)
{
    store.strValor(values, "cuenta", "orden", "uno");
    EXPECT_EQ(machine.notices.last().text, "El tipo de la propiedad 'ORDEN' del objeto 'CUENTA' es "
                                           "'LNG' y pretende utilizarla como 'STR'");
    EXPECT_EQ(store.lngValor(values, "cuenta", "orden"), 0);
    EXPECT_FALSE(store.booAgregarPropiedad("otro", "x", "", "STR", false));
    EXPECT_FALSE(store.booAgregarPropiedad("cuenta", "x", "", "INT", false));
    EXPECT_FALSE(store.booAgregarPropiedad("cuenta", "x", "", "LNG", false, "abc"));
    EXPECT_FALSE(store.booAgregarPropiedad("cuenta", "NOMBRE", "", "STR", false));
    EXPECT_FALSE(store.booCrearObjeto("otro", values));
    EXPECT_EQ(values.count(), 0);
    EXPECT_EQ(machine.notices.count(), 6);
}

TEST_F(clsMiniGesObjTest, FindsMissingObligatoryValues)
{
    std::vector<clsMiniGesObj::Fault> faults;
    store.curValor(values, "cuenta", "saldo", core::Currency(0.5));
    store.booValor(values, "cuenta", "activa", false);
    EXPECT_FALSE(store.booValidarDatosObligatorios("cuenta", values, faults));
    ASSERT_EQ(faults.size(), 2);
    EXPECT_EQ(faults[0].strCampo, "NOMBRE");
    clsMiniGesObj::MostrarError("Cuenta", faults[0]);
    EXPECT_EQ(machine.notices.last().text, "Campo: Nombre\r\nError: Falta dato obligatorio.");
    clsMiniGesObj::MostrarError("Cuenta", faults[1]);
    EXPECT_EQ(machine.notices.last().text, "Error: Falta dato obligatorio.");

    store.strValor(values, "cuenta", "nombre", "Ane");
    store.lngValor(values, "cuenta", "orden", 1);
    EXPECT_TRUE(store.booValidarDatosObligatorios("cuenta", values, faults));
    EXPECT_FALSE(store.booValidarDatosObligatorios("otro", values, faults));
}
