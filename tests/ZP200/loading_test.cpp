/*
 * Feeds single records to the loader and checks what the return holds afterwards: box values,
 * header fields, rows of lists, foreign entities and errors. Lines pass through the cleaning
 * first, which is why the expected texts are in capitals without accents. Definitions are read
 * once for the whole suite, while each test gets its own return and loader. Within a test these
 * are not reset between loads, so rows, errors and record numbers go on counting from one load to
 * the next.
 */
#include "ZP200/FuncionesBasicas.h"
#include "ZP200/return/clsCargador.h"
#include "platform/core/text.h"
#include "tests/ZP200/datafile.h"
#include "tests/support/environment.h"

using namespace ZP200;

class Loading : public support::Test {
protected:
    static void SetUpTestSuite()
    {
        // This has to happen before the first fixture is built, because the members below
        // dereference the pointer in their initialisers.
        definiciones = std::make_unique<clsDefiniciones>();
        ASSERT_TRUE(definiciones->booCargar(PROGRAM_FOLDER "/MODIMP"));
    }
    static void TearDownTestSuite() { definiciones.reset(); }

    void SetUp() override
    {
        dec.strModelo("200");
        ASSERT_TRUE(dec.booNuevo());
    }
    // Cleaned as the run cleans them. True when all records are right.
    bool load(const DataFile &file)
    {
        bool ok = true;
        // A copy of each line, because the cleaning changes it in place.
        for (QString line : file.lines()) {
            booConvertir_Cadena_HOST(line);
            // The call stands left of && so that it is made even after a failure; the other way
            // round, the records behind the first bad one would not be loaded.
            ok = cargador.booCargar(line) && ok;
        }
        return ok;
    }
    QString row(const QString &object, const QString &property, int at = 0) const
    {
        // Object and property together lead to a counter, and the value is read from that
        // counter's column at a row counted from 0.
        return dec.colListados.strValor(definiciones->Objetos.lngContador(object, property), at);
    }
    QString errors() const
    {
        QStringList result;
        // The separator belongs to the error: with a colon the text reads "095: NIF", without one
        // "514 [B24681355 HIJA]".
        for (const auto &error : dec.colErrores)
            result += error.strCodigo + error.strSeparador + ' ' + error.strTexto;
        return result.join(u';');
    }

    static inline std::unique_ptr<clsDefiniciones> definiciones;
    // Declared before the loader, which is built with this return and so needs it to exist
    // already.
    clsDeclaracionSociedades dec{definiciones->Objetos};
    // The last argument is the word that stands before the record number in messages, as in
    // "[Registro 7]".
    clsCargador cargador{dec, *definiciones, "Registro"};
};

TEST_F(Loading, AReturnKnowsItsReferenceAndItsKind)
{
    EXPECT_EQ(dec.strReferenciaKVA(), "A03103000/011");
    // X and the empty text are not taken over as they are: reading gives 2 after each of them.
    for (const char *other : {"2", "X", ""}) {
        dec.strProcedencia(other);
        EXPECT_EQ(dec.strProcedencia(), "2");
    }
    // The mark of a bank turns the form into 200B. Choosing 201 afterwards clears the mark, so the
    // letter falls back to N.
    dec.booBanco(true);
    EXPECT_EQ(dec.strFormulario(), "200B");
    EXPECT_FALSE(dec.booOrdinariaNormal());
    dec.strModelo("201"); // has no credit institutions
    EXPECT_EQ(dec.strFormulario(), "201N");
    EXPECT_FALSE(dec.booBanco() || dec.booOrdinariaNormal());
    // Blanks around a value are cut off, and a box that was never set reads as empty.
    dec.strPartida(33, " AB12 ");
    EXPECT_EQ(dec.strPartida(33) + dec.strPartida(34), "AB12");
}

TEST_F(Loading, HeaderAndBoxes)
{
    const DataFile file = ordinaryReturn();
    EXPECT_TRUE(load(file));
    EXPECT_EQ(errors(), "");
    EXPECT_EQ(dec.strValor("CABECERA", "RAZON_SOCIAL"), "PEÑA Y GOÑI, S.L.");
    EXPECT_EQ(dec.strValor("CABECERA", "TELEFONO_CON"), "943123457");
    EXPECT_EQ(dec.strValor("CABECERA", "NOMBRE_REP_1"), "ANE GOÑI");
    EXPECT_EQ(dec.strValor("CABECERA", "FECHA_REP_1"), "05/03/2001");
    EXPECT_EQ(dec.strReferenciaErrores(), "REF-2003");
    // An IM amount is in cents in the file and is kept as formatted text, so 27000000 becomes
    // 270.000,00.
    EXPECT_EQ(dec.strPartida(272), "270.000,00");
    EXPECT_EQ(dec.strPartida(14), "1842");
    EXPECT_EQ(dec.strPartida(30), "X") << "the small company is 22 on the form";
    // The letters behind A03 decide how a number is written: N0 stays without a thousands point,
    // N3 gets one and two decimals, PR keeps three decimals. Values are asked for by counter,
    // which can differ from the number on the form: 5903 is found under 16.
    EXPECT_TRUE(
        load(DataFile()
                 .add("A03N0", {"PARTIDA=2757", "SIGNO=+", "VALOR=2001"})
                 .add("A03N3",
                      {"PARTIDA=5903", "SIGNO=+", "PENTERA=1002", "SEPARADOR=.", "PDECIMAL=500"})
                 .add("A03PR", {"PARTIDA=2212", "PENTERA=32", "SEPARADOR=.", "PDECIMAL=500"})));
    EXPECT_EQ(dec.strPartida(2757), "2001") << "a year";
    EXPECT_EQ(dec.strPartida(16), "1.002,50") << "workers";
    EXPECT_EQ(dec.strPartida(2212), "32,500") << "a percentage";
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Loading, ARowOfEachList)
{
    // Amounts join their sign, so 150050 with a minus becomes -1.500,50, and a first year of 0
    // becomes empty. Province 99 is shown as 00 but keeps 99 in the joined code 99000. A name that
    // begins like a number, 9E999, and a street number such as 2001 must come through as plain
    // text.
    const struct {
        QString type;
        QStringList fields;
        QString object;
        QStringList expected;
    } cases[] = {
        {"A042A1",
         {"NIF=45127836L", "FJ=F", "NOMBRE_RS=Ane Peña", "NOM_PROV=ARDENIA", "COD_PROV=53"},
         "ADMINISTRADORES",
         {"NIF=45127836L", "TIPO_PERS=F", "NOMBRE=ANE PEÑA", "PROVINCIA=ARDENIA", "COD_PR=53",
          "COD_PR_PDF=53", "COD_PROV_PAIS_PDF=53000"}},
        {"A042B1",
         {"NIF=B24681355", "FJ=J", "NOMBRE_RS=Hija", "COD_PROV=99", "SIGNO=-", "IMPORTE=150050",
          "PARTICIPACION=025.500"},
         "PARTICIPACIONESB1",
         {"IMP_NOMINAL=-1.500,50", "PORC_PART=25,500", "COD_PR_PDF=00", "COD_PROV_PAIS_PDF=99000"}},
        {"A042B2",
         {"NIF=B24681355", "FJ=J", "NOMBRE_RS=9E999 Nieta", "COD_PROV=53", "SIGNO=+", "IMPORTE=1",
          "PARTICIPACION=100.000"},
         "PARTICIPACIONESB2",
         {"NOMBRE=9E999 NIETA", "IMP_NOMINAL=0,01", "PORC_PART=100,000"}},
        {"A044E1",
         {"NIF=45127836L", "FJ=F", "RX=X", "NOMBRE_RS=Socia", "COD_PROV=99", "SIGNO=+",
          "IMPORTE=100", "PARTICIPACION=050.000"},
         "SOCIOS",
         {"RES_EXT=X", "BASE_IMP=1,00", "PORC_PART=50,000"}},
        {"A05",
         {"LOCAL=AR", "SIGLAS=CL", "VIA_PUBLICA=Mayor", "NUMERO=2001", "ELEMENTOS=3 B",
          "MUNICIPIO=KORBEL", "NIF_ARR=45127836L", "COD_PROV_ARR=53", "DES_PROV_ARR=ARDENIA",
          "SIGNO_ARR=+", "IMPORTE_ARR=1200000"},
         "ESTABLECIMIENTOS",
         {"CLAVE=AR", "NUMERO=2001", "IMP_ALQ=12.000,00", "COD_PROV=53", "APARTADO=3D1"}},
        {"A063C1",
         {"DESCRIPCION=Compra", "FJ=J", "NOMBRE=Isla", "DES_PAIS=NIUE", "COD_PAIS=838", "SIGNO=-",
          "IMPORTE=5"},
         "OPER_PAR_FISC",
         {"IMPORTE=-0,05", "COD_PAIS=838", "CLAVE_PDF=1"}},
        {"A063C2",
         {"TIPO_ENTIDAD=C", "NOMBRE=Isla", "DES_PAIS=NIUE", "COD_PAIS=838", "SIGNO=+",
          "IMPORTE=500", "PARTICIPACION=000.000"},
         "TEN_PAR_FISC",
         {"TIPO=C", "VAL_ADQUI=5,00", "CLAVE_PDF=2"}},
        {"A07172",
         {"CIF=B24681355", "RAZON=Absorbida", "CONCEPTO=Escisión", "EJERCICIO_DETALLE=2001",
          "SIGNO=+", "IMPORTE=100"},
         "SOC_ABS",
         {"EJERCICIO_DETALLE=2001", "IMP_DED=1,00", "APARTADO=172", "CLAVE_PDF=R"}},
        {"A09OBSER",
         {"COMENTARIO=<Segunda línea"},
         "OBSERVACIONES",
         {"COMENTARIO= SEGUNDA LINEA", "ORDEN=0001"}},
        {"A104",
         {"EJ_ORIGEN=2001", "NORMATIVA=F", "CONCEPTO=DF01", "PORCENTAJE=45000", "PRIMER_ANYO=0",
          "ULTIMO_ANYO=2016", "IM_INICIAL=10000", "IM_APLICADO=3000", "IM_PENDIENTE=7000"},
         "DED_CON_LIM",
         {"EJ_ORIGEN=2001", "LIMITE=45,000", "PRIMER_ANYO=", "ULTIMO_ANYO=2016",
          "IM_INICIAL=100,00", "IM_PENDIENTE=70,00"}},
        {"A111", {"NIF=B24681355"}, "COM_VOL_OPER", {"NIF=B24681355"}},
        {"A112", {"NIF=B24681355"}, "VOL_OPER_NO_RES", {"NIF=B24681355"}},
    };
    int record = 0;
    for (const auto &[type, fields, object, expected] : cases) {
        SCOPED_TRACE(type.toStdString());
        EXPECT_TRUE(load(DataFile().add(type, fields)));
        // Errors pile up in the return, so one left by this case would spoil the check of the
        // cases behind it; the test stops here instead.
        ASSERT_EQ(errors(), "");
        // Only the first row is read, which works because no two cases fill the same object.
        // Blanks at the end are not compared.
        for (const QString &value : expected)
            EXPECT_EQ(core::trimmedRight(row(object, value.section(u'=', 0, 0))),
                      value.section(u'=', 1));
        // Every record adds exactly one entry, in the order of loading.
        ASSERT_EQ(dec.colFilas.size(), static_cast<std::size_t>(++record));
        EXPECT_EQ(dec.colFilas.back().strTipo, type);
        EXPECT_EQ(dec.colFilas.back().strObjeto, object);
    }
    // A leading '<' was turned into a blank in the case above; LITERAL=X keeps it. This is the
    // second remark, hence row 1.
    EXPECT_TRUE(load(DataFile().add("A09OBSER", {"COMENTARIO=<5 empleados", "LITERAL=X"})));
    EXPECT_EQ(core::trimmedRight(row("OBSERVACIONES", "COMENTARIO", 1)), "<5 EMPLEADOS");
    // The rows loaded so far decide which pages are printed. Annex 1 and page 25 stay off because
    // no A102 row and no foreign entity has been loaded.
    EXPECT_TRUE(dec.booImp200Pag5() && dec.booImp200Pag23() && dec.booImprimirAnexo2() &&
                dec.booImprimirAnexo3() && dec.booImprimirAnexo4());
    EXPECT_FALSE(dec.booImprimirAnexo1() || dec.booImp200Pag25());
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Loading, AdministratorsFollowTheirForeignEntity)
{
    // An administrator with no entity before it is refused and leaves nothing behind, as the two
    // entities counted below show.
    EXPECT_FALSE(load(DataFile().add("A08A", {"RAZON_SOCIAL=Nadie"})));
    EXPECT_TRUE(load(DataFile()
                         .add("A08S", {"RAZON_SOCIAL=Isla", "DOMICILIO_SOCIAL=Puerto",
                                       "COD_PAIS=038", "SIGNO=-", "IMPORTE=12345"})
                         .add("A08A", {"RAZON_SOCIAL=Uno"})
                         .add("A08A", {"RAZON_SOCIAL=Dos"})
                         .add("A08S", {"RAZON_SOCIAL=Otra", "SIGNO=+", "IMPORTE=0"})));
    ASSERT_EQ(dec.colTFI.size(), 2u);
    const clsTFI &isla = dec.colTFI.front();
    EXPECT_EQ(isla.strCodPais, "38");
    EXPECT_EQ(isla.curImporteRenta, core::Currency(-123.45));
    // An A08A record goes to the entity read last, so the order of these records carries meaning:
    // both names stand before Otra and belong to Isla.
    EXPECT_EQ(isla.colAdministradores, QStringList({"UNO", "DOS"}));
    EXPECT_TRUE(dec.booImp200Pag25());
}

TEST_F(Loading, ThisYearsDoubleTaxationHasBoxes)
{
    // The origin is the year of the return itself, and the pending amount carries its own minus
    // sign inside the field.
    const auto deduction = [](const char *code) {
        return DataFile().add("A102", {"EJ_ORIGEN=2003", "NORMATIVA=F", QString("CONCEPTO=") + code,
                                       "ULTIMO_ANYO=2010", "IM_INICIAL=10000", "IM_APLICADO=0",
                                       "IM_PENDIENTE=-10000"});
    };
    EXPECT_TRUE(load(deduction("IF01")));
    EXPECT_EQ(dec.strPartida(1795), "100,00");
    EXPECT_EQ(dec.strPartida(1797), "-100,00");
    EXPECT_EQ(dec.strPartida(1898), "IF01");
    // IF01 fills boxes only and makes no row, so annex 1 is not needed. IF02 of the same year has
    // no such boxes and becomes a row of section A102, which turns the annex on.
    EXPECT_TRUE(dec.colFilas.empty() && !dec.booImprimirAnexo1());
    EXPECT_TRUE(load(deduction("IF02")));
    EXPECT_TRUE(dec.booExisteApartado("A102") && dec.booImprimirAnexo1());
}

TEST_F(Loading, TellsWhatIsWrong)
{
    // Free of faults as it stands. A case appends a field that is already there, and the later
    // value wins.
    const QStringList holding = {"NIF=B24681355", "FJ=J", "NOMBRE_RS=Hija", "SIGNO=+",
                                 "IMPORTE=100"};
    // Each case is one record and the loader keeps counting, so the fourth case is "Registro 4"; a
    // case put in before it would shift the numbers. A record is named by its own data if it has
    // any, as [MAYOR 4], otherwise by type and number. An amount of 0 counts as missing, and two
    // faults in one record are both told.
    const struct {
        DataFile file;
        QString errors;
    } cases[] = {
        {DataFile().add("A042A1", {"NIF=45127836L", "FJ=F", "NOM_PROV=ARDENIA"}),
         "095: Apellidos y nombre o razón social [45127836L]"},
        {DataFile().add("A042B1", holding + QStringList{"FJ=X", "IMPORTE=0"}),
         "514 [B24681355 HIJA];095: Valor nominal [B24681355 HIJA]"},
        {DataFile().add("A042B1", holding + QStringList{"SIGNO=/"}), "516 [B24681355 HIJA]"},
        {DataFile().add("A05", {"LOCAL=CE"}), "095: NIF del arrendador [A05 - Registro 4];"
                                              "095: Código de la provincia [A05 - Registro 4];"
                                              "095: Provincia del arrendador [A05 - Registro 4]"},
        {DataFile().add("A05", {"LOCAL=XX", "VIA_PUBLICA=Mayor", "NUMERO=4"}), "517 [MAYOR 4]"},
        {DataFile().add("A063C2", {"TIPO_ENTIDAD=A", "NOMBRE=Isla"}),
         "095: Porcentaje de participación [ISLA]"},
        {DataFile().amount(9999, 1), "208: 9999 [Registro 7]"},
        {DataFile().amount(14, 1), "209: 14 , IM - EP [Registro 8]"},
    };
    for (const auto &[file, expected] : cases) {
        // Errors of the case before would otherwise stand in front of the new ones.
        dec.colErrores.clear();
        EXPECT_FALSE(load(file));
        EXPECT_EQ(errors(), expected);
    }
}
