#include "platform/core/inifile.h"
#include "services/clsDefRegistro.h"
#include "services/clsListaRegistros.h"
#include "tests/support/environment.h"

namespace services {
namespace {

using core::Currency;
using core::Error;

template<class Action>
int errorOf(Action &&action)
{
    try {
        action();
    } catch (const Error &error) {
        return error.number();
    }
    return 0;
}

class Records : public support::Test {
protected:
    static std::shared_ptr<clsDefRegistro> definition(const QString &name, const char *kinds)
    {
        const auto digits = std::make_shared<DigitosImporte>(DigitosImporte{12, 2});
        auto made = std::make_shared<clsDefRegistro>();
        made->strNombre(name);
        for (const QString &kind : QString(kinds).split(u' '))
            made->AddDefItem({.strNombre = kind + "_1",
                              .objTipo = std::make_shared<clsTipoPrivado>(kind, nullptr, digits)});
        return made;
    }

    std::shared_ptr<clsDefRegistro> all = definition("TODO", "TX NE ND NB IM FE BO OBJ REG LREG");
    std::shared_ptr<clsRegistro> record = all->objCrearRegistro();
};

TEST_F(Records, StartEmpty)
{
    EXPECT_EQ(record->strValor("TX_1"), "");
    EXPECT_EQ(record->lngValor("ne_1"), 0);
    EXPECT_FALSE(record->datValor(QString("FE_1")).isValid());
    EXPECT_FALSE(record->booValor("BO_1"));
    EXPECT_EQ(record->objSubLista("LREG_1"), nullptr);
    for (int i = 1; i <= all->intCount(); ++i)
        EXPECT_TRUE(record->booNulo(i) && record->booVacio(i)) << i;
    EXPECT_FALSE(record->booChanged());
}

TEST_F(Records, FindItemsInAnyLetterCaseAndEncoding)
{
    all->AddDefItem({.strNombre = "TAMAÑO", .objTipo = std::make_shared<clsTipoPrivado>("NE")});
    const auto sized = all->objCrearRegistro();
    sized->lngValor("tamaño", 3);
    EXPECT_EQ(sized->lngValor(QString("Tamaño")), 3);
    EXPECT_EQ(sized->lngValor(u"TAMAÑO"), 3);
    EXPECT_EQ(sized->lngValor(11), 3);
    all->AddDefItem({.strNombre = "Tamaño"});
    EXPECT_EQ(all->intCount(), 11);
}

TEST_F(Records, RefuseWrongKindsAndUnknownItems)
{
    EXPECT_EQ(errorOf([&] { record->strValor("NE_1", "5"); }), Error::TypeMismatch);
    EXPECT_EQ(errorOf([&] { record->impValor("ND_1", 5); }), Error::TypeMismatch);
    EXPECT_EQ(errorOf([&] { record->objSubRegistro("LREG_1"); }), Error::TypeMismatch);
    EXPECT_EQ(errorOf([&] { record->curValor("NADA"); }), Error::NoObject);
    EXPECT_EQ(errorOf([&] { record->curValor(0); }), Error::NoObject);
    EXPECT_EQ(errorOf([&] { record->booVacio(11); }), Error::NoObject);
    EXPECT_FALSE(record->booChanged());
    EXPECT_FALSE(record->booNegativo("NADA"));
}

TEST_F(Records, ConvertNumbers)
{
    record->dblValor("NE_1", 2.5);
    EXPECT_EQ(record->lngValor("NE_1"), 2);
    record->dblValor("NE_1", 3.5);
    EXPECT_EQ(record->lngValor("NE_1"), 4);
    EXPECT_TRUE(record->booChanged());

    record->impValor("IM_1", Currency(12.3456));
    EXPECT_EQ(record->curValor("IM_1"), Currency(12.35));
    record->curValor("IM_1", Currency(12.3456));
    EXPECT_EQ(record->curValor("IM_1"), Currency(12.3456));
    EXPECT_EQ(record->impValor("IM_1"), Currency(12.35));

    // More than a double holds to the ten-thousandth.
    const auto largest = Currency::scaled(6653080843193100);
    record->impValor("IM_1", largest);
    EXPECT_EQ(record->impValor("IM_1"), largest);
}

TEST_F(Records, TakeDatabaseValues)
{
    record->AsignarValorCampo("FE_1", "20031231");
    record->AsignarValorCampo("BO_1", "1");
    record->AsignarValorCampo("IM_1", 12.5);
    record->AsignarValorCampo("TX_1", "O'Neil");
    for (const char *untouched : {"FE_1", "BO_1", "IM_1", "TX_1"})
        record->AsignarValorCampo(untouched, core::Null());
    record->AsignarValorCampo("FE_1", "");
    EXPECT_EQ(record->datValor("FE_1"), QDate(2003, 12, 31));
    EXPECT_TRUE(record->booValor("BO_1"));
    EXPECT_EQ(record->curValor("IM_1"), Currency(12.5));
    EXPECT_EQ(record->strValor("TX_1"), "O'Neil");
    EXPECT_EQ(errorOf([&] { record->AsignarValorCampo("NE_1", "año"); }), Error::TypeMismatch);
}

TEST_F(Records, ShareWhatTheyHoldWithTheirCopies)
{
    record->objSubLista("LREG_1", definition("FILA", "TX")->objCrearListaRegistros());
    record->strValor("TX_1", "antes");
    const auto copy = record->objCopia();
    EXPECT_FALSE(copy->booChanged());
    copy->strValor("TX_1", "después");
    copy->objSubLista("LREG_1")->objAddRegistro();
    EXPECT_EQ(record->strValor("TX_1"), "antes");
    EXPECT_EQ(record->objSubLista("LREG_1")->intCount(), 1);

    record->objRegistro(*copy);
    EXPECT_EQ(record->strValor("TX_1"), "después");
    record->objRegistro(*definition("OTRO", "TX")->objCrearRegistro());
    EXPECT_EQ(record->strValor("TX_1"), "después");
}

TEST_F(Records, CopyValuesByPosition)
{
    const auto source = definition("ORIGEN", "IM TX FE")->objCrearRegistro();
    source->curValor("IM_1", Currency(-0.5));
    source->strValor("TX_1", "12,9");
    source->datValor("FE_1", QDate(2003, 12, 31));
    record->AsignarValores(*source);
    EXPECT_EQ(record->strValor("TX_1"), "-.5");
    EXPECT_EQ(record->lngValor("NE_1"), 12);
    EXPECT_EQ(record->curValor("ND_1"), 20031231);
}

TEST_F(Records, TellWhatIsMissingOrHasTheWrongSign)
{
    for (const char *name : {"TX_1", "BO_1", "IM_1"})
        all->objDefItem(name)->booObligatorio = true;
    all->objDefItem("IM_1")->strSigno = "+";
    all->objDefItem("ND_1")->strSigno = "-";
    record->strValor("TX_1", "  ");
    record->curValor("IM_1", -1);
    record->curValor("ND_1", 1);

    QStringList missing;
    EXPECT_FALSE(record->booValObligatorios(&missing));
    EXPECT_EQ(missing, QStringList{"TX_1"});
    missing.clear();
    EXPECT_FALSE(record->booValObligatorios(&missing, true));
    EXPECT_EQ(missing, (QStringList{"TX_1", "BO_1"}));

    QStringList positive;
    QStringList negative;
    EXPECT_FALSE(record->booValSigno());
    EXPECT_FALSE(record->booValSigno(&positive, &negative));
    EXPECT_EQ(positive, QStringList{"IM_1"});
    EXPECT_EQ(negative, QStringList{"ND_1"});

    record->strValor("TX_1", "texto");
    EXPECT_FALSE(record->booNegativo("TX_1") || record->booPositivo("TX_1"));
}

TEST_F(Records, AreFoundByTheirRoute)
{
    const auto row = definition("FILA", "TX");
    const auto page = definition("PAGINA", "TX LREG");
    const auto root = definition("RAIZ", "TX REG LREG");
    page->objDefItem("LREG_1")->objSubDefinicion = row;
    root->objDefItem("REG_1")->objSubDefinicion = page;
    page->booCargaRecursiva(true);
    root->booCargaRecursiva(true);
    root->colRuta(std::make_shared<Rutas>(Rutas{{"PAGINA", {{"REG_1"}}},
                                                {"FILAS", {{"REG_1"}, {"LREG_1", true}}},
                                                {"DENTRO", {{"LREG_1", true}, {"X"}}}}));
    const auto declaration = root->objCrearRegistro();

    const auto found = declaration->objRutaRegistro("pagina");
    ASSERT_NE(found, nullptr);
    EXPECT_EQ(found, declaration->objSubRegistro("REG_1"));
    EXPECT_EQ(declaration->objRutaListaRegistros("FILAS"), found->objSubLista("LREG_1"));
    EXPECT_EQ(declaration->objRutaListaRegistros("PAGINA"), nullptr);
    EXPECT_EQ(machine.notices.count(), 0);

    EXPECT_EQ(declaration->objRutaRegistro("DENTRO"), nullptr);
    EXPECT_EQ(machine.notices.count(), 1);
    EXPECT_EQ(declaration->objRutaRegistro("NADA"), nullptr);
    EXPECT_EQ(machine.notices.count(), 3);
    EXPECT_EQ(machine.notices.last().text, "No se pudo acceder al registro 'NADA'");
}

TEST_F(Records, AreWrittenToIniFiles)
{
    const QString path = machine.path("registros.ini");
    const auto list = definition("FILA", "TX IM LREG")->objCrearListaRegistros();
    list->objAddRegistro()->strValor("TX_1", "año");
    list->objAddRegistro()->curValor("IM_1", Currency(1.5));
    EXPECT_FALSE(list->SaveToFile(path, regSaveXML));
    EXPECT_TRUE(list->SaveToFile(path));
    const core::IniFile file(path);
    EXPECT_EQ(file.value("FILA", "NUMREGISTROS"), "2");
    EXPECT_EQ(file.value("Registro 1", "TX_1"), "año");
    EXPECT_EQ(file.value("Registro 2", "IM_1"), "1.5");
    EXPECT_EQ(file.value("Registro 2", "LREG_1", "?"), "");
}

class Lists : public Records {
protected:
    std::shared_ptr<clsListaRegistros> listOf(const std::vector<int> &numbers)
    {
        auto list = row->objCrearListaRegistros();
        for (const int number : numbers)
            list->objAddRegistro()->lngValor("NE_1", number);
        list->booChanged(false);
        return list;
    }
    static std::vector<int> numbers(const clsListaRegistros &list)
    {
        std::vector<int> found;
        for (const auto &entry : list)
            found.push_back(entry->lngValor("NE_1"));
        return found;
    }
    using Numbers = std::vector<int>;

    std::shared_ptr<clsDefRegistro> row = definition("FILA", "NE TX BO REG");
};

TEST_F(Lists, InsertBeforeAPosition)
{
    const struct {
        int count;
        int position;
        int answered;
    } cases[] = {{0, 0, 1}, {0, 1, 1}, {3, 0, 4}, {3, 1, 1}, {3, 3, 3}, {3, 4, 4}, {3, 9, 4}};
    for (const auto &[count, position, answered] : cases) {
        const auto list = listOf(Numbers(count, 5));
        EXPECT_EQ(list->intAddRegistro(position), answered) << count << ' ' << position;
        EXPECT_EQ(list->lngValor(answered, "NE_1"), 0);
        EXPECT_TRUE(list->booChanged());
    }
    const auto list = listOf({1});
    EXPECT_EQ(errorOf([&] { list->intAddRegistro(-1); }), Error::InvalidCall);
    EXPECT_EQ(errorOf([&] { list->intAddRegistro(0, record); }), Error::TypeMismatch);
    EXPECT_EQ(list->intCount(), 1);
}

TEST_F(Lists, RemoveAndFindByPosition)
{
    const auto list = listOf({1, 2});
    EXPECT_EQ(list->intRemove(3), 0);
    EXPECT_FALSE(list->booChanged());
    EXPECT_EQ(errorOf([&] { list->intRemove(0); }), Error::InvalidCall);
    EXPECT_EQ(list->intRemove(1), 1);
    EXPECT_TRUE(list->booChanged());
    EXPECT_EQ(numbers(*list), Numbers{2});
    EXPECT_EQ(list->objRegistro(0), nullptr);
    EXPECT_EQ(list->objRegistro(2), nullptr);
    EXPECT_EQ(errorOf([&] { list->lngValor(2, "NE_1"); }), Error::NoObject);
}

TEST_F(Lists, SortAndKeepTheOrderOfEqualRecords)
{
    const auto list = listOf({3, 1, 2, 1});
    list->strValor(2, "TX_1", "first");
    list->Ordenar("NE_1");
    EXPECT_EQ(numbers(*list), (Numbers{1, 1, 2, 3}));
    EXPECT_EQ(list->strValor(1, "TX_1"), "first");
    EXPECT_TRUE(list->booChanged());
    list->Ordenar("NE_1", true);
    EXPECT_EQ(numbers(*list), (Numbers{3, 2, 1, 1}));
    EXPECT_EQ(list->strValor(3, "TX_1"), "first");

    list->booChanged(false);
    list->Ordenar("NE_1", true);
    list->Ordenar("REG_1");
    EXPECT_FALSE(list->booChanged());
    EXPECT_EQ(errorOf([&] { list->Ordenar("NADA"); }), Error::NoObject);

    list->booValor(2, "BO_1", true); // true is -1
    list->Ordenar("BO_1");
    EXPECT_EQ(numbers(*list), (Numbers{2, 3, 1, 1}));
}

TEST_F(Lists, FindValuesAsTheyAreHeld)
{
    const auto list = listOf({4, 5});
    list->strValor(2, "TX_1", "5");
    EXPECT_EQ(list->intBuscar("NE_1", 5), 2);
    EXPECT_EQ(list->intBuscar("NE_1", Currency(5)), 2);
    EXPECT_EQ(list->intBuscar("TX_1", 5), 0);
    EXPECT_EQ(list->intBuscar("TX_1", "5"), 2);
    EXPECT_EQ(list->intBuscar("TX_1", {}), 1);
}

TEST_F(Lists, GiveAndTakeBackEditedCopies)
{
    const auto list = listOf({1, 2, 3});
    const auto copy = list->objCopia();
    EXPECT_FALSE(copy->booChanged());
    copy->intRemove(1);
    copy->lngValor(1, "NE_1", 20);
    EXPECT_EQ(numbers(*list), (Numbers{1, 2, 3}));

    list->AsignarValores(*copy);
    EXPECT_EQ(numbers(*list), (Numbers{20, 3}));
    EXPECT_EQ(list->objRegistro(1), copy->objRegistro(1));
    list->AsignarValores(*list);
    EXPECT_EQ(list->intCount(), 2);
}

} // namespace
} // namespace services
