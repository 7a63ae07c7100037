#pragma once

#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "main/program/frmMain.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/return-window/frmDeclaracion.h"
#include "tests/models/openreturn.h"
#include "tests/support/environment.h"
#include "tests/support/windows/user.h"

namespace test {

// The main program after its start, and somebody who uses it.
class MainProgram : public support::Test {
protected:
    void SetUp() override { start(); }

    // Ends the program, if it runs, and starts it again.
    void start()
    {
        if (core::settingsIni("JV200_2003.INI", "JV200_2003").value("Instalacion", "PrimeraVez") !=
            u"N") // the first start
            user.when("INSTALACION", [&] { user.press("Return"); });
        program.reset();
        program = std::make_unique<program::Mainbas>();
        ASSERT_TRUE(program->Main());
    }

    // Makes an empty return of form "201", "200", "200B" or "200A" in the windows of the catalogue,
    // which open it.
    void newReturn(const QString &form)
    {
        user.when("frmDeclaracionNueva", [&] {
            user.click("opbModo(0)");
            user.click("cmd(1)");
            user.click(QString("opbModelo(%1)")
                           .arg(QStringList{"201", "200", "200B", "200A"}.indexOf(form)));
            user.click("cmd(1)");
        });
        user.when("frmMsgInformativo", [&] { user.press("Return"); });
        program->bouMain().Ejecutar("ABRIR");
        user.click("cmd(0)");
        ASSERT_EQ(user.form().name(), "frmDeclaracion");
    }
    struct Item {
        const char *record;
        const char *name;
        const char *value; // as it is stored
    };
    void answer(const std::vector<Item> &items)
    {
        for (const auto &[record, name, value] : items)
            program->objControlMain().Decla()->objRegistro(record)->strXValor(name, value);
    }
    // Says what is still open of the company, of those who act for it and of its lists.
    void completeIdentification()
    {
        static const std::vector<Item> common = {
            {"DAT_IDEN_EMP_G", "CIF", "B24681355"},
            {"DAT_IDEN_EMP_G", "APEL_NOM", "TALLERES PEÑA"},
            {"DAT_IDEN_EMP_G", "SIGLAS", "CL"},
            {"DAT_IDEN_EMP_G", "VIA", "MAYOR"},
            {"DAT_IDEN_EMP_G", "NUMERO", "7"},
            {"DAT_IDEN_EMP_G", "PROVINCIA", "ARDENIA"},
            {"DAT_IDEN_EMP_G", "COD_PRO", "053"},
            {"DAT_IDEN_EMP_G", "CP", "53001"},
            {"DAT_IDEN_EMP_G", "MUNICIPIO", "ALVERUNDA"},
            {"DAT_IDEN_EMP_G", "COD_MUN", "001"},
            {"DAT_IDEN_EMP_G", "TELEFONO", "900123456"},
            {"DAT_IDEN_DEC_G", "FECHA_INI", "20030101"},
            {"DAT_IDEN_DEC_G", "FECHA_FIN", "20031231"},
            {"DAT_IDEN_DEC_G", "PER_FIJO", "2"},
            {"PERSONA_CON", "NIF", "45127836L"},
            {"PERSONA_CON", "APEL_NOM", "GIL PEÑA ANA"},
            {"PERSONA_CON", "TELEFONO", "900123457"},
            {"ACTIVIDADES", "EPI_PRINC", "1842"},
            {"ACTIVIDADES", "DES_PRINC", "TALLER"},
            {"DATOS_BAN", "BANCO", "1234"},
            {"DATOS_BAN", "SUCURSAL", "5678"},
            {"DATOS_BAN", "DIG_CONT", "01"},
            {"DATOS_BAN", "NUM_CTA", "0123456789"},
            {"REP_LEGALES", "NIF_1", "45127836L"},
            {"REP_LEGALES", "APEL_NOM_1", "GIL PEÑA ANA"},
            {"REP_LEGALES", "FECHA_1", "20010305"},
            {"REP_LEGALES", "NOTARIA_1", "RUIZ"},
        };
        for (const Item &item : common)
            if (program->objControlMain().Decla()->objRegistro(item.record)->booVacio(item.name))
                answer({item});
        test::answerLists(*program->objControlMain().Decla());
    }
    // Fills the open return so that it has no fault: a small company with 24.000,00 to pay on form
    // 200 or 600,00 to be refunded on form 201. Whoever asks more of a new return answers it here.
    void completeReturn()
    {
        static const std::vector<Item> ordinary = {
            {"REG_FIS", "SOC_NOR_ARD", "1"},
            {"ACTIVO_200", "TESORERIA", "270000"},
            {"FONDOS_PROP_200", "CAPITAL_SUS", "200000"},
            {"IMP_NET_CIF_200", "VENTAS", "500000"},
            {"IMP_NET_CIF_200", "NEG_NAC", "500000"},
            {"APROVISIONAR_200", "CON_MER", "400000"},
            {"DEBE_200", "IMP_SOC", "30000"},
            {"DISTRIBUCION_200", "DIS_RES_VOL", "70000"},
            {"LIQ_RDO_G", "RET_ING_FIN", "1000"},
            {"LIQ_RDO_G", "PAG_FRAC", "5000"},
        };
        static const std::vector<Item> simplified = {
            {"ACTIVO_201", "TESORERIA", "10000"},   {"PASIVO_201", "CAPITAL", "3000"},
            {"HABER_201", "IMPORTE_NETO", "60000"}, {"DEBE_201", "CONSUMOS", "50000"},
            {"DEBE_201", "IMPUESTO_SOC", "3000"},   {"DISTRIBUCION_201", "RES_VOL", "7000"},
            {"LIQ_RDO_G", "RET_ING_FIN", "3600"},
        };
        completeIdentification();
        answer({{"REG_FIS", "PEQ_EMP", "1"}, {"VOLUMEN_OPER_G", "MARCA", "1"}});
        answer(program->objControlMain().Decla()->strModelo() == u"201" ? simplified : ordinary);
        auto &window = dynamic_cast<returnwindow::frmDeclaracion &>(user.form());
        window.Calcular();
        window.Calcular();
        window.Mem_Pan();
        models::clsValidacionInforme faults;
        program->objControlMain().booCalcular(&faults);
        for (int i = 1; i <= faults.intCount(); ++i)
            ADD_FAILURE() << "The new return has a fault: "
                          << (faults.Item(i).strBloque + ' ' + faults.Item(i).strCodigo + ' ' +
                              faults.Item(i).strEntidad + ' ' + faults.Item(i).strCampo)
                                 .toStdString();
    }
    services::clsRegistro &company() const
    {
        return *program->objControlMain().Decla()->objRegistro("DAT_IDEN_EMP_G");
    }

    std::unique_ptr<program::Mainbas> program;
    support::User user;
};

} // namespace test
