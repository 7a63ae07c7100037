#include "platform/core/textfile.h"
#include "printing/objects/clsgestorObjetos.h"
#include "tests/support/environment.h"

using namespace objects;
using core::Currency;
using core::Value;

namespace {

// The definitions of one object "O": "CAMPO TIPO" and other columns as "NAME=value".
class Tabla : public Almacenamiento {
public:
    explicit Tabla(QStringList propiedades) : propiedades_(std::move(propiedades)) {}

    bool booRecuperarDatos(const QStringList &campos, const QStringList &, const QStringList &,
                           std::vector<QStringList> &filas) override
    {
        if (campos.size() == 1)
            filas.push_back({"O"});
        else
            for (const QString &propiedad : propiedades_)
                filas.push_back(fila(propiedad, campos));
        return true;
    }

private:
    static QStringList fila(const QString &propiedad, const QStringList &campos)
    {
        QStringList result(campos.size());
        const QStringList palabras = propiedad.split(u' ');
        const auto poner = [&](const QString &campo, const QString &valor) {
            result[campos.indexOf(campo)] = valor;
        };
        for (const char *numero : {"NUM", "CONTADOR", "CONTADOR_ALTERNATIVO"})
            poner(numero, "0");
        poner("OBJETO", "O");
        poner("CAMPO", palabras[0]);
        poner("TIPO", palabras[1]);
        for (const QString &otra : palabras.mid(2))
            poner(otra.section(u'=', 0, 0), otra.section(u'=', 1));
        return result;
    }

    QStringList propiedades_;
};

class Objects : public support::Test {
protected:
    bool cargar(const QStringList &propiedades)
    {
        Tabla tabla(propiedades);
        return gestor.booCargarGestorObjetos(tabla) && gestor.booCrearObjeto("O", objeto);
    }

    clsgestorObjetos gestor;
    Instancia objeto;
};

} // namespace

TEST_F(Objects, ValuesHaveThreeForms)
{
    const QString unlisted = "!"; // the kind has no such form
    const struct {
        QString tipo;
        Value valor;
        QString pantalla;
        QString fichero;
        QString partida;
    } cases[] = {
        {"CUR TIPO_DATO=IMPORTE", Currency(), "", "0", ""},
        {"CUR TIPO_DATO=IMPORTE", Currency(1234567.891), "1.234.567,89", "1234567.89", "123456789"},
        {"CUR TIPO_DATO=IMPORTE", Currency(-0.5), "-0,50", "-0.50", "-050"},
        {"CUR TIPO_DATO=IMPORTE", Currency(2.445), "2,45", "2.45", "245"},
        {"CUR TIPO_DATO=IMPORTE", Currency(-2.445), "-2,45", "-2.45", "-245"},
        {"CUR TIPO_DATO=IMPORTE", Currency(0.004), "0,00", "0.00", "000"},
        {"CUR TIPO_DATO=ENTERO_EDIT", Currency(1234.5), "1.235", "1235", "1235"},
        {"CUR TIPO_DATO=REAL DECIMALES=3", Currency(12.3456), "12,346", "12.346", "12346"},
        {"CUR TIPO_DATO=PORCENTAJE DECIMALES=6", Currency(12.3456), "12,3456", "12.3456",
         "12345600"},
        {"LNG TIPO_DATO=CODIGO NUM=5", 42, "00042", "42", "42"},
        {"LNG TIPO_DATO=CODIGO NUM=5", 0, "00000", "0", ""},
        {"LNG TIPO_DATO=CODIGO NUM=2", 12345, "12345", "12345", "12345"},
        {"LNG TIPO_DATO=ENTERO", 0, "", "0", ""},
        {"LNG TIPO_DATO=ENTERO", 7, "7", "7", "7"},
        {"BOO TIPO_DATO=LOGICO", true, "X", "X", "1"},
        {"BOO TIPO_DATO=LOGICO", false, "", "", ""},
        {"STR TIPO_DATO=FECHA", "05032003", "05-03-2003", "20030305", "20030305"},
        {"STR TIPO_DATO=FECHA", "5/3/03", "05-03-2003", "20030305", ""},
        {"STR TIPO_DATO=FECHA", "31132003", "", "", "20031331"},
        {"STR TIPO_DATO=TEXTO", "  Ñu  ", "Ñu", "Ñu", "Ñu"},
        {"STR TIPO_DATO=MARCA", "X", "X", "X", unlisted},
        {"STR TIPO_DATO=OTRO", "X", unlisted, unlisted, unlisted},
    };
    for (const auto &test : cases) {
        SCOPED_TRACE(test.tipo.toStdString() + " " + test.valor.toText().toStdString());
        machine.notices.clear();
        gestor = {};
        ASSERT_TRUE(cargar({"P " + test.tipo + " CONTADOR=7 PARTIDA=12"}));
        ASSERT_TRUE(gestor.AsignarValor("o", "p", test.valor, objeto));
        files::Values imp, fic, partidas;
        EXPECT_TRUE(gestor.booObtenerMAC_IMP(objeto, "O", imp));
        EXPECT_TRUE(gestor.booObtenerMAC_FIC(objeto, "O", fic));
        EXPECT_TRUE(gestor.booObtenerTablaPartidas(objeto, "O", partidas, true));
        int boxes = 0;
        const auto expected = [&](QString text) {
            boxes += text == unlisted;
            return text.remove(unlisted);
        };
        EXPECT_EQ(imp.text("K_7"), expected(test.pantalla));
        EXPECT_EQ(fic.text("K_7"), expected(test.fichero));
        const QString partida = expected(test.partida);
        ASSERT_EQ(partidas.count(), partida.isEmpty() ? 0 : 1);
        for (const Value &registro : partidas)
            EXPECT_EQ(files::Values::asCollection(registro).text("VALOR"), partida);
        EXPECT_EQ(machine.notices.count(), boxes);
    }
}

TEST_F(Objects, NewOnesHaveTheirDefaults)
{
    ASSERT_TRUE(cargar({"A LNG VAL_DEF=2.5", "B CUR VAL_DEF=12.75", "C BOO VAL_DEF=S",
                        "D STR VAL_DEF=x", "E XYZ", "F BOO VAL_DEF=s", "G lng VAL_DEF=12abc"}));
    EXPECT_EQ(machine.notices.last().text, "Propiedad de tipo desconocido 'XYZ'");
    EXPECT_EQ(objeto.count(), 6);
    EXPECT_EQ(objeto["A"], Value(2));
    EXPECT_EQ(objeto["B"], Value(Currency(12.75)));
    EXPECT_TRUE(objeto["C"].toBool());
    EXPECT_EQ(objeto["D"], Value("x"));
    EXPECT_FALSE(objeto["F"].toBool());
    EXPECT_EQ(objeto["G"], Value(12));

    gestor.MostrarValoresObjeto(machine.path({}), objeto, "O");
    EXPECT_EQ(core::readLines(machine.path("KVA_O.TXT")),
              QStringList({"A=2", "B=12,75", "C=Verdadero", "D=x", "F=Falso", "G=12"}));
}

TEST_F(Objects, ValuesKeepTheirType)
{
    ASSERT_TRUE(cargar({"A LNG OBLIGATORIO=s", "B CUR", "C STR OBLIGATORIO=N"}));
    EXPECT_TRUE(gestor.booErrorDatoObligatorio("O", "A", objeto));
    EXPECT_TRUE(gestor.AsignarValor("O", "A", 5, objeto));
    EXPECT_FALSE(gestor.booErrorDatoObligatorio("O", "A", objeto));
    EXPECT_FALSE(gestor.AsignarValor("O", "A", "6", objeto));
    EXPECT_EQ(machine.notices.last().text, "Intenta asignar a la propiedad 'A' del objeto 'O' una "
                                           "variable que no es del tipo 'LNG'");
    EXPECT_FALSE(gestor.AsignarValor("O", "Z", 6, objeto));
    int numero = 0;
    EXPECT_TRUE(gestor.RecuperarValor("O", "A", numero, objeto));
    EXPECT_EQ(numero, 5);
    QString texto = "igual";
    EXPECT_FALSE(gestor.RecuperarValor("O", "B", texto, objeto));
    EXPECT_EQ(texto, "igual");
    EXPECT_TRUE(gestor.AsignarValor("O", "C", "   ", objeto));
    EXPECT_TRUE(gestor.booVacio("O", "C", objeto));
    EXPECT_FALSE(gestor.booErrorDatoObligatorio("O", "C", objeto));

    files::Values origen, destino;
    EXPECT_FALSE(gestor.booAgregarObjeto_Col("O", origen, destino));
    EXPECT_TRUE(gestor.booCopiarObjeto("O", objeto, origen.addInner("O")));
    EXPECT_TRUE(gestor.booAgregarObjeto_Col("O", origen, destino));
    EXPECT_TRUE(gestor.AsignarValor("O", "A", 9, origen.inner("O")));
    EXPECT_EQ(destino.inner("O")["A"], Value(5));
    EXPECT_FALSE(gestor.booAgregarObjeto_Col("O", origen, destino));
    EXPECT_TRUE(machine.notices.last().text.startsWith("No se pudo agregar el objeto 'O'"));
}

TEST_F(Objects, NumbersBelongToOnePropertyEach)
{
    EXPECT_FALSE(cargar({"A LNG PARTIDA=12", "B LNG PARTIDA=12", "C LNG PARTIDA=13"}));
    EXPECT_EQ(machine.notices.last().text,
              "Hay dos propiedades con el mismo número de partida '12'");
    QString nombre = "x", propiedad;
    EXPECT_TRUE(gestor.booObtenerObjetoyPropiedadPorPartida(12, nombre, propiedad));
    EXPECT_EQ(nombre + propiedad, "OA");
    EXPECT_FALSE(gestor.booObtenerObjetoyPropiedadPorPartida(13, nombre, propiedad));
    EXPECT_EQ(nombre, "");

    gestor = {};
    ASSERT_TRUE(cargar({"A LNG CONTADOR=3 TIPO_DATO=ENTERO VAL_DEF=1",
                        "B LNG CONTADOR=3 TIPO_DATO=ENTERO VAL_DEF=2",
                        "C LNG CONTADOR_ALTERNATIVO=7 TIPO_DATO=ENTERO VAL_DEF=3",
                        "D LNG CONTADOR=4 TIPO_DATO=ENTERO VAL_DEF=4"}));
    files::Values mac, otros;
    EXPECT_FALSE(gestor.booObtenerMAC_IMP(objeto, "O", mac));
    EXPECT_EQ(machine.notices.last().title, "Obtener MAC");
    EXPECT_EQ(mac.count(), 2);
    EXPECT_EQ(mac.text("K_3") + mac.text("K_4"), "14");
    EXPECT_TRUE(gestor.booObtenerMAC_FIC(objeto, "O", otros, true));
    EXPECT_EQ(otros.text("K_7"), "3");
}

TEST_F(Objects, GettersAnswerForWhatIsMissing)
{
    ASSERT_TRUE(cargar({"A cur DES_CAS=Uno DES_EUS=Bat SUBPARTIDA=x ADMITE_NEG=S NUM=", "b STR"}));
    EXPECT_EQ(gestor.strTipoMemoria("O", "A"), "CUR");
    EXPECT_EQ(gestor.strDescripcion("O", "A", " e "), "Bat");
    EXPECT_EQ(gestor.strDescripcion("O", "A", "EUS"), "Uno");
    EXPECT_TRUE(gestor.booSubPartida("O", "A") && gestor.booAdmiteNegativo("O", "A"));
    EXPECT_EQ(gestor.Objetos()["O"].strPropiedad(2), "B");
    EXPECT_EQ(gestor.ObtenerListaPropiedades("O"), QStringList({"A", "b"}));
    EXPECT_EQ(gestor.lngPartida("O", "A") + gestor.intDecimales("O", "A"), 0);
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_EQ(gestor.lngNumero("O", "A"), 0);
    EXPECT_EQ(machine.notices.last().title, "Longitud del campo");
    EXPECT_FALSE(gestor.booAdmiteNegativo("O", "Z"));
    EXPECT_EQ(gestor.strTag("Z", "A"), "");
    EXPECT_EQ(machine.notices.last().title, "TAG");
}
