#include "tests/models/accounts.h"

#include <QXmlStreamReader>

using namespace models;

namespace {

using Accounts = test::Accounts;

TEST_F(Accounts, DetailPagesAddUpAndCheckTheirLimits)
{
    run({
        {"APROVISIONAR_200", "CON_MER=-1 CON_MAT=5 GAS_EXT=2", "TOTAL=6", "CON_MER 50"},
        {"DOTACIONES_200", "AMO_GAST_EST=1 AMO_INMO_INMA=2 AMO_INMO_MAT=4", "TOTAL=7", ""},
        {"VAR_TRAF_200", "VAR_TRAF_EXT=-1 VAR_TRAF_PER=2 VAR_TRAF_OTRAS=4", "TOTAL=5", ""},
        {"VAR_INMO_200", "VAR_INMO_INMA=1 VAR_INMO_MAT=2 VAR_CART_GRUP=4 VAR_CART_ASOC=-8",
         "TOTAL=-1", ""},
        {"GAS_EXP_200",
         "OTROS=1 SUMINISTROS=1 PUB_PROP_REL=1 SER_BAN_SIM=1 PRI_SEG=1 TRANSPORTES=1 "
         "SER_PROF_IND=1 REPA_CONV=1 ARREN_CAN=1 GAS_INVES=1 TRIBUTOS=10 GAS_GEST_CORR=5 "
         "DOT_FOND=1",
         "SER_EXT=10 TOTAL=26", ""},
        {"GAS_FYA_200",
         "GAS_FIN_DEU_GRU=100 GAS_FIN_DEU_ASO=20 GAS_FIN_DEU_TER=300 PERD_INV_FINA=4 "
         "GAS_DIF_EUR=300",
         "TOTAL=424", ""},
        {"GAS_FYA_200", "GAS_FIN_DEU_GRU=-1 GAS_DIF_EUR=0.01", "TOTAL=-1",
         "GAS_FIN_DEU_GRU 50 GAS_DIF_EUR 51"},
        {"IMP_NET_CIF_200", "VENTAS=1000 PRES_SERV=200 DEV_RAP=50 NEG_NAC=1000 NEG_EXT=150",
         "TOTAL=1150", ""},
        {"IMP_NET_CIF_200", "VENTAS=10 DEV_RAP=40 NEG_NAC=-30.01", "TOTAL=-30", "NEG_EXT 1"},
        {"TRAB_INMO_200", "TRAB_INMO_INMA=1 TRAB_INMO_MAT=2 GAS_ESTYDEU=4", "TOTAL=7", ""},
        {"ING_EXP_200", "ING_ARR=10 ING_CED=20 ING_GES=30 SUBVENCIONES=5 EXCESO=1",
         "ING_ACC=60 TOTAL=66", ""},
        {"ING_PAR_200", "ING_PAR_GRUP=1 ING_PAR_ASOC=2 ING_PAR_GRUP_EXT=4", "TOTAL=7", ""},
        {"ING_OTROS_200", "ING_OTROS_GRUP=1 ING_OTROS_ASOC=2 ING_OTROS_GRUP_EXT=4", "TOTAL=7", ""},
        {"INT_ING_ASIM_200",
         "INT_ING_ASIM_GRUP=100 INT_ING_ASIM_ASOC=20 INT_OTROS=300 BENEFICIOS=-4 "
         "ING_DIF_EURO=300.01",
         "TOTAL=416", "BENEFICIOS 55 ING_DIF_EURO 50"},

        {"INMOV_INMAT_200", "FONDO=100 ANTICIPOS=100 PROVISIONES=80 AMO_INMAT=20",
         "AMORTIZACIONES=20 TOTAL=100", ""},
        {"INMOV_INMAT_200", "ANTICIPOS=9 AMO_GAS=1 AMO_DER=1 AMO_INMAT=1",
         "AMORTIZACIONES=3 TOTAL=6", "AMO_GAS 2 AMO_DER 3 AMO_INMAT 5 PROVISIONES 4"},
        {"INMOV_MAT_200", "TER_BIENES=9 CONSTRUCCIONES=50000 AMO_CONS=50000",
         "TER_CONS=50009 TOTAL=9", ""},
        {"INMOV_MAT_200", "TER_BIENES=9 CONSTRUCCIONES=50000 AMO_CONS=50000.01",
         "AMORTIZACIONES=50000.01 TOTAL=8.99", "AMO_CONS 6"},
        {"INMOV_MAT_200",
         "AMO_INST_TEC=1 AMO_OTRAS_INST=1 AMO_EQUIPOS=1 AMO_TRANS=1 AMO_INMOV_MAT=1 ANTICIPOS=4",
         "TOTAL=-1",
         "AMO_INST_TEC 7 AMO_OTRAS_INST 8 AMO_EQUIPOS 9 AMO_TRANS 10 AMO_INMOV_MAT 11 "
         "PROVISIONES 12"},
        {"INMOV_FIN_200",
         "PART_GRP=10 ADMINISTRACIONES=5 PROV_DEPREC_GRP=10 PROV_INSOL_GRP=1 PROV_DEPREC_ASOC=1 "
         "PROV_INSOL_ASOC=1 PROV_DEPREC_LPZ=1 PROV_INSOL_LPZ=1 PROV_DEP_FIN_LPZ=1",
         "PROVISIONES=16 TOTAL=-1",
         "PROV_INSOL_GRP 14 PROV_DEPREC_ASOC 15 PROV_INSOL_ASOC 16 PROV_DEPREC_LPZ 17 "
         "PROV_INSOL_LPZ 18 PROV_DEP_FIN_LPZ 19"},
        {"INV_FINAN_TEMP_200",
         "PART_GRP=-100 DEP_CPZ=2 PROV_INSOL_GRP=1 PROV_DEPREC_ASOC=1 PROV_INSOL_ASOC=1 "
         "PROV_OTRAS=3",
         "PROVISIONES=6 TOTAL=-104",
         "PROV_DEPREC_GRP 21 PROV_INSOL_GRP 22 PROV_DEPREC_ASOC 23 PROV_INSOL_ASOC 24 "
         "PROV_OTRAS 25"},
        {"EXISTENCIAS_200", "EXIST_COM=100 ANTICIPOS=100 PROVISIONES=150", "TOTAL=50",
         "PROVISIONES 42"},
        {"DEUDORES_200",
         "CLTES_VENTAS=300 DEU_VARIOS=200 EMPRESAS_GRP=1000 CLTES_DUD_COB=600 PROVISIONES=1500",
         "TOTAL=0", "CLTES_DUD_COB 20"},
        {"DEUDORES_200", "PERSONAL=5 PROVISIONES=6", "TOTAL=-1", "PROVISIONES 44"},
        {"ACRE_LARGO_200",
         "ACRE_OPER=1 DESEM_OTR=1 DESEM_ASOC=1 DESEM_GRP=1 ADMINISTRACIONES=1 FINANZAS_DEP=1 "
         "OTRAS_DEU=1 DEU_EFEC=1 DEU_ASOC=1 DEU_GRP=1 ACRE_ARREN=1 DEU_ENT_CRED=1 DEU_VAL_NEG=1 "
         "OBL_CONV=-5 OBL_NO_CONV=1",
         "TOTAL=9", ""},
        {"ACRE_CORTO_200", "PROVISIONES=10 AJUSTES_PER=5 ANTICI_EJER=1000 RESTOS=250",
         "TOTAL=15 TOT_ANTICI_EJER=1250", ""},
        {"ING_A_DISTRIB_200", "ING_FISCALES=1 OTROS_ING=2 DIF_POSITIVAS=4 SUBVENCIONES=8",
         "TOTAL=15", ""},
        {"PROV_RIES_GAS_200", "FONDO_REVER=1 OTRAS_PROV=2 PROV_IMP=4 PROV_PENSIONES=8", "TOTAL=15",
         ""},
        {"PROV_RIES_GAS_CPZ_200", "OTRAS=1 PROV_IMP=2 PROV_PENSIONES=4", "TOTAL=7", ""},

        {"SUEL_SAL_201", "SUEL_SAL=30000 INDEMNIZACIONES=2000", "TOTAL=32000", ""},
        {"CARGAS_SOC_201", "SEGURIDAD_SOC=9000 APORTACIONES=-500 GAS_SOC=250", "TOTAL=8750",
         "APORTACIONES 50"},
    });
}

TEST_F(Accounts, TheProfitAndLossAccountBalances)
{
    run({
        {"PYG_200", "GAS_EXT=10 GAS_PERS_200.TOTAL=20 HABER_200.ING_EXT=1030",
         "BENEFICIO=1000 TOTAL=1030 HABER_200.PERDIDAS=0 TOTAL=1030", ""},
        {"PYG_200", "IMP_SOC=250.50 PER_INM_G.TOTAL=100 BENEF_ENAJEN_G.TOTAL=100",
         "BENEFICIO=0 TOTAL=350.50 HABER_200.PERDIDAS=250.50 TOTAL=350.50", ""},
        {"PYG_200", "GAS_EXT=-1 HABER_200.SUBVENCIONES=-1", "BENEFICIO=0 HABER_200.PERDIDAS=0",
         "GAS_EXT 50 SUBVENCIONES 50"},
        {"PYG_200", "", "TOTAL=0", "DEBE_200 31"},

        {"PYG_201",
         "CONSUMOS=5 SUEL_SAL_201.TOTAL=10 CARGAS_SOC_201.TOTAL=20 HABER_201.IMPORTE_NETO=1000 "
         "OTROS_ING_EXP=35",
         "GAS_PER=30 RESULTADO=1000 TOTAL=1035 HABER_201.ING_EXP=1035 RESULTADO=0 TOTAL=1035", ""},
        {"PYG_201", "GAS_FIN=1000 GAS_REDONDEO=1000 HABER_201.ING_REDONDEO=0.01",
         "RESULTADO=0 TOTAL=1000 HABER_201.RESULTADO=1000 TOTAL=1000", "ING_REDONDEO 50"},
        {"PYG_201", "OTROS_IMPUESTOS=-5 GAS_REDONDEO=0.01 HABER_201.IMPORTE_NETO=-3",
         "RESULTADO=2 TOTAL=-3 HABER_201.TOTAL=-3", "GAS_REDONDEO 50 PYG_201 10 PYG_201 20"},
        {"PYG_201", "CONSUMOS=-1 HABER_201.ING_EXT=-1", "TOTAL=-1",
         "CONSUMOS 55 ING_EXT 55 PYG_201 10 PYG_201 20"},
    });

    record("REG_FIS").booValor("ENT_INAT", true);
    run({{"PYG_200", "", "TOTAL=0", ""},
         {"PYG_200", "INMOV_MAT_200.TOTAL=9 ING_EXP_200.ING_ARR=1", "TOTAL=0", "DEBE_200 32"},
         {"PYG_201", "HABER_201.IMPORTE_NETO=1", "RESULTADO=1", "DEBE_201 32"}});

    record("VOLUMEN_OPER_G").booValor("MARCA", false);
    run({{"PYG_200", "GAS_EXT=-1", "TOTAL=0", "GAS_EXT 50 VOLUMEN_OPER_G 1 DEBE_200 32"}});
    control.Decla()->objLista("VOLUMEN_OPER_LSTNR_G")->objAddRegistro();
    run({{"VOLUMEN_OPER_G", "", "", ""}});
    record("VOLUMEN_OPER_G").booValor("MARCA", true);
    run({{"VOLUMEN_OPER_G", "", "", "VOLUMEN_OPER_G 2"}});
}

// All rows of a group bear the same key.
TEST_F(Accounts, TheEntitiesOfAGroupAreStored)
{
    const auto group = [&] { return control.Decla()->objLista("VOLUMEN_OPER_LSTG_G"); };
    for (const char *nif : {"A00000001", "B00000002"}) {
        const auto row = group()->objAddRegistro();
        row->strValor("NIF", nif);
        row->strValor("CLAVE_INSERCION", "GRUPO");
    }
    for (int time = 0; time < 2; ++time) {
        ASSERT_TRUE(control.booSave());
        ASSERT_TRUE(open());
        ASSERT_EQ(group()->intCount(), 2);
        EXPECT_EQ(group()->strValor(1, "NIF") + group()->strValor(2, "NIF"), "A00000001B00000002");
    }
}

TEST_F(Accounts, EquityTakesTheResultOfTheYear)
{
    run({{"FONDOS_PROP_200",
          "DEBE_200.BENEFICIO=1500 FONDOS_PROP_200.CAPITAL_SUS=100 RESUL_NEG=1 DIVIDENDO=2 "
          "ACCI_PROP=4 PER_GAN=7",
          "PER_GAN=1500 TOTAL=1593", ""},
         {"FONDOS_PROP_200", "DEBE_200.BENEFICIO=1500 HABER_200.PERDIDAS=800",
          "PER_GAN=-800 TOTAL=-800", ""},
         {"FONDOS_PROP_200",
          "RES_REVAL=5 RES_REVAL_ACT=5 OTRAS_RES=3 RES_INV_PROD=1 TRIB_NAVIERAS=2", "TOTAL=8", ""},
         {"FONDOS_PROP_200",
          "RES_REVAL=5 RES_REVAL_ACT=5.01 OTRAS_RES=3 RES_INV_PROD=1 TRIB_NAVIERAS=2.01 "
          "CAPITAL_SUS=-1",
          "TOTAL=7", "CAPITAL_SUS 50 RES_REVAL_ACT 26 RES_INV_PROD 47"}});
    record("DECLARACION").strValor("MODELO", "200B");
    run({{"FONDOS_PROP_200", "DEBE_200.BENEFICIO=1500 HABER_200B.PERDIDAS=250", "PER_GAN=-250",
          ""}});
    record("DECLARACION").strValor("MODELO", "200A");
    run({{"FONDOS_PROP_200", "DEBE_200.BENEFICIO=1500 DEBE_200B.BENEFICIO=5", "PER_GAN=0", ""}});
}

TEST_F(Accounts, BothSidesOfTheBalanceAreEqual)
{
    run({
        {"BAL_200",
         "TESORERIA=40 INMOV_MAT_200.TOTAL=60 FONDOS_PROP_200.TOTAL=-10 ACRE_CORTO_200.TOTAL=110",
         "TOTAL=100 PASIVO_200.TOTAL=100", ""},
        {"BAL_200", "TESORERIA=-0.01 EXISTENCIAS_200.TOTAL=-1 FONDOS_PROP_200.TOTAL=-1",
         "TOTAL=-1.01 PASIVO_200.TOTAL=-1", "TESORERIA 50 ACTIVO_200 30"},

        {"BAL_201",
         "TESORERIA=750 PASIVO_201.CAPITAL=1505 RESUL_NEG_ANT=500 DIV_CUENTA=2 ACCI_PRO_REDUC=4 "
         "DIF_AJUS=1 HABER_201.RESULTADO=250 RESTO_201.ANTI_OTROS=1 ANTI_SUJ_IVA=2",
         "TOTAL=750 PASIVO_201.BENEF_PERD=-250 FONDOS=750 TOTAL=750 RESTO_201.TOTAL=3", ""},
        {"BAL_201",
         "TESORERIA=-1 PASIVO_201.CAPITAL=-2 RESUL_NEG_ANT=-500 RES_REV=1 RESERVAS=1 "
         "RESTO_201.ANTI_OTROS=-1 RES_REV=1.01 RES_INV=1.01",
         "PASIVO_201.FONDOS=500",
         "TESORERIA 53 CAPITAL 50 ANTI_OTROS 50 RESUL_NEG_ANT 52 RES_REV 40 RES_INV 45 BAL_201 50"},
    });
}

TEST_F(Accounts, TheResultIsDistributed)
{
    run({
        {"DIS_200", "FONDOS_PROP_200.PER_GAN=-500", "BAS_BENEF=0 TOTAL=0", ""},
        {"DIS_200",
         "BAS_REM=200 BAS_RES_VOL=300 FONDOS_PROP_200.PER_GAN=1000 REMANENTE=200 RESUL_NEG=1 "
         "OTRAS_RES=300 DISTRIBUCION_200.DIS_REM=1600 DIS_OTR_APL=-100",
         "BAS_BENEF=1000 TOTAL=1500 DISTRIBUCION_200.TOTAL=1500", ""},
        {"DIS_200", "BAS_RES_VOL=300 FONDOS_PROP_200.RES_REVAL_ACT=299.99", "", "BAS_RES_VOL 31"},
        {"DIS_200", "BAS_REM=50.01 FONDOS_PROP_200.REMANENTE=50", "", "BAS_REM 32"},
        {"DIS_200", "DISTRIBUCION_200.DIS_COM_PERD_ANT=1", "", "DIS_COM_PERD_ANT 33"},
        {"DIS_200", "DISTRIBUCION_200.DIS_INV_PROD=100", "", "DIS_INV_PROD 34"},
        {"DIS_200", "DISTRIBUCION_200.DIS_DIV=500 DIS_RES_LEG=1", "",
         "FEC_DIS_DIV 45 DIS_RES_LEG 51"},
        {"DIS_200", "FONDOS_PROP_200.PER_GAN=10 DISTRIBUCION_200.DIS_RES_VOL=9.99", "",
         "BAS_REPARTO_200 35"},
        {"DIS_200", "DISTRIBUCION_200.DIS_INV_PROD=-100 DIS_REM=100", "", "DIS_INV_PROD 47"},
        {"DIS_200", "BAS_RES_VOL=-5 BAS_OTR_RES=5", "", "BAS_RES_VOL 48"},
        {"DIS_200",
         "BAS_OTR_RES=5 FONDOS_PROP_200.RES_EST=5 RES_REVAL_ACT=5 "
         "DISTRIBUCION_200.DIS_REM=5",
         "", "BAS_OTR_RES 49"},
        {"DIS_200",
         "BAS_REM=50 FONDOS_PROP_200.REMANENTE=50 DISTRIBUCION_200.DIS_FON_RES=40 DIS_FON_EDU=10",
         "", "BAS_REM 50 DIS_FON_RES 52"},
        {"DIS_200", "DISTRIBUCION_200.DIS_RES_VOL=100 DIS_OTR_APL=-100", "", "DIS_RES_VOL 51"},
        {"DIS_200", "DISTRIBUCION_200.DIS_REM=50", "", "BAS_REPARTO_200 35"},
    });

    record("REG_FIS").booValor("COOP_PROT", true);
    run({{"DIS_200", "FONDOS_PROP_200.PER_GAN=20 DISTRIBUCION_200.DIS_FON_RES=10 DIS_FON_EDU=10",
          "", ""}});
    record("REG_FIS").booValor("SOC_PATR", true);
    run({{"DIS_200", "FONDOS_PROP_200.PER_GAN=20 DISTRIBUCION_200.DIS_INV_PROD=20", "",
          "DIS_INV_PROD 53"}});
    record("REG_FIS").impValor("INST_INV_COL_POR", 1);
    run({{"DIS_200", "DISTRIBUCION_200.DIS_INV_PROD=1", "", "DIS_INV_PROD 34 DIS_INV_PROD 35"}});
}

TEST_F(Accounts, DividendsHaveADate)
{
    const struct {
        int dividends;
        QDate date;
        const char *ordinary, *simplified;
    } cases[] = {
        {500, {}, "FEC_DIS_DIV 45", "FECHA_DIS 93"},
        {500, {2002, 12, 31}, "FEC_DIS_DIV 46", "FECHA_DIS 92"},
        {500, {2003, 1, 1}, "", ""},
        {-500, {}, "", ""},
        {0, {2004, 3, 15}, "FEC_DIS_DIV 94", "FECHA_DIS 94"},
        {0, {2002, 3, 15}, "FEC_DIS_DIV 94", "FECHA_DIS 94 FECHA_DIS 92"},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(QString("%1 %2").arg(c.dividends).arg(c.date.toString()).toStdString());
        record("FONDOS_PROP_200").impValor("PER_GAN", 500);
        record("DEBE_200").impValor("BENEFICIO", 500);
        record("DISTRIBUCION_200").impValor("DIS_DIV", c.dividends);
        record("DISTRIBUCION_200").impValor("DIS_REM", 500 - c.dividends);
        record("DISTRIBUCION_200").datValor("FEC_DIS_DIV", c.date);
        EXPECT_EQ(check("DIS_200", {}).join(u' '), c.ordinary);

        record("DEBE_201").impValor("RESULTADO", 500);
        record("DISTRIBUCION_201").impValor("DIVIDENDOS", c.dividends);
        record("DISTRIBUCION_201").impValor("REMANENTE", 500 - c.dividends);
        record("DISTRIBUCION_201").datValor("FECHA_DIS", c.date);
        EXPECT_EQ(check("DIS_201", {}).join(u' '), c.simplified);
    }
}

TEST_F(Accounts, TheSimplifiedDistributionIsCheckedAsAWhole)
{
    run({
        {"DIS_201",
         "REMANENTE=5 RES_VOL=600 PASIVO_201.REMANENTE=5 PRIMA=500 RESERVAS=100 "
         "DEBE_201.RESULTADO=1000 DISTRIBUCION_201.RES_LEGAL=605 RES_INV=1000",
         "PER_GAN=1000 TOTAL=1605 DISTRIBUCION_201.TOTAL=1605", ""},
        {"DIS_201", "REMANENTE=0.01 RES_VOL=1 DISTRIBUCION_201.COM_PER=1 RES_INV=1 DIVIDENDOS=100",
         "", "REMANENTE 60 RES_VOL 61 COM_PER 70 RES_INV 80 DISTRIBUCION_201 90"},
        {"DIS_201", "PASIVO_201.RESERVAS=-1", "", ""},
    });
}

// Whoever adds up a column sees where a sum stands in it, on the screen and on the printed form.
TEST_F(Accounts, SumsOfTheSimplifiedReturnStandOutOnPaper)
{
    const std::pair<const char *, const char *> sheets[] = {
        {"BAL_201", "20103"}, {"PYG_201", "20104"}, {"DIS_201", "20105"}};
    for (const auto &[page, sheet] : sheets) {
        QFile sheetFile(QString(PROGRAM_FOLDER "/MODIMP/_WMF/%1.SVG").arg(sheet));
        ASSERT_TRUE(sheetFile.open(QFile::ReadOnly));
        QStringList bold;
        for (QXmlStreamReader drawing(&sheetFile); !drawing.atEnd(); drawing.readNext())
            if (drawing.attributes().value("font-weight") == u"bold")
                bold += drawing.readElementText();
        for (const auto &[holder, item] : modelo(page)->referencias(page).totals) {
            const auto definition = record(holder).objDefinicion()->objDefItem(item);
            EXPECT_TRUE(bold.contains(definition->strDescripcion)) << item.toStdString();
        }
    }
}

} // namespace
