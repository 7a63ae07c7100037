#include "general/clsColPropiedades.h"
#include "general/clsColeccion.h"
#include "general/clsFicheroTemporal.h"
#include "general/clsFicheroUnico.h"
#include "general/clsTextoIdioma.h"
#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "tests/support/environment.h"

using namespace general;
using core::Value;

TEST(PropertyBag, TellsAbsentNullAndEmptyApart)
{
    const auto row = std::make_shared<clsColPropiedades::Coleccion>();
    row->add(core::Null(), "nulo");
    row->add("", "vacio");
    row->add("12,5", "numero");
    const clsColPropiedades bag(row);
    const clsColPropiedades unset;

    const struct {
        const char *key;
        bool exists, hasValue;
    } cases[] = {{"NULO", true, false}, {"Vacio", true, true}, {"falta", false, false}};
    for (const auto &[key, exists, hasValue] : cases) {
        EXPECT_EQ(bag.booExiste(key), exists) << key;
        EXPECT_EQ(bag.booTieneValor(key), hasValue) << key;
        EXPECT_EQ(bag.strPropiedad(key), "") << key;
        EXPECT_FALSE(unset.booExiste(key)) << key;
    }
    EXPECT_TRUE(bag.Propiedad("nulo").isNull());
    EXPECT_EQ(bag.lngPropiedad("nulo"), 0);
    EXPECT_THROW(bag.lngPropiedad("vacio"), core::Error);
    EXPECT_THROW(bag.Propiedad("falta"), core::Error);
    EXPECT_EQ(bag.curPropiedad("numero"), core::Currency(12.5));
}

TEST(KeyedCollection, NeverFails)
{
    clsColeccion items;
    items.Add(1, "Uno");
    items.Add(2, "Dos");
    items.Add(9, "DOS");
    items.Add(3, "Tres");
    items.Add(4, " ");
    EXPECT_EQ(items.lngCount(), 4);
    items.Remove("dos");
    items.Remove("falta");
    items.Remove(7);
    EXPECT_EQ(items.lngIndice("TRES"), 2);
    EXPECT_EQ(items.strClave(2), "Tres");
    EXPECT_EQ(items.strClave(3), "");
    EXPECT_EQ(items.strClave(4), "");
    EXPECT_EQ(items.Item(3), Value(4));
    EXPECT_TRUE(items.Item("dos").isEmpty());
    EXPECT_EQ(items.lngIndice("dos"), 0);
}

TEST(LanguageText, KeepsTheFirstText)
{
    clsTextoIdioma text;
    text.Add("CAS", " Hola ");
    text.Add("cas", "Adiós");
    EXPECT_EQ(text.strTexto("cas"), "Hola");
    EXPECT_EQ(text.strTexto("EUS"), "");
    EXPECT_EQ(text.intCount(), 1);
}

using TemporaryFile = support::Test;

TEST_F(TemporaryFile, IsNewEachTime)
{
    clsFicheroTemporal file;
    EXPECT_FALSE(file.booReCrear());
    const QString first = file.strCrear();
    EXPECT_TRUE(core::fileName(first).startsWith("_$$"));
    EXPECT_NE(file.strCrear(machine.path("")), first);
    EXPECT_EQ(core::folderName(file.strNF_Temporal()), core::folderName(first));
    EXPECT_TRUE(core::fileExists(first));
    file.Borrar();
    EXPECT_FALSE(file.booCreado());

    const QString named = file.strCrear({}, "KVA", 255);
    EXPECT_EQ(core::fileName(named), "KVAff.tmp");
    EXPECT_FALSE(core::fileExists(named));
    EXPECT_TRUE(file.booReCrear());
    EXPECT_TRUE(core::fileExists(named));

    clsFicheroTemporal nowhere;
    EXPECT_EQ(nowhere.strCrear(machine.path("falta")), "");
    EXPECT_FALSE(nowhere.booCreado());
}

using UniqueFile = support::Test;

TEST_F(UniqueFile, TakesACodeWhileItIsHeld)
{
    clsFicheroUnico first;
    const QString name = first.strCrear(machine.path(""), "U", 5, "usr", 1);
    EXPECT_EQ(name, machine.path("U0001.usr"));
    EXPECT_EQ(first.strCrear(), "");
    {
        clsFicheroUnico second;
        second.strPath(machine.path(""));
        second.strPrefijo("U");
        second.intLongitud(5);
        second.strFileExt(".usr");
        second.strCrear({}, {}, {}, {}, 1);
        EXPECT_EQ(second.strCodigo(), "0002");
        EXPECT_EQ(second.strFileName(), "U0002.usr");

        // The first one's code is taken over while its owner still remembers it.
        EXPECT_TRUE(first.booCerrar());
        EXPECT_TRUE(core::fileExists(name));
        EXPECT_TRUE(second.booBorrar());
        EXPECT_EQ(second.strCrear({}, {}, {}, {}, 1), name);
        EXPECT_TRUE(first.booBorrar());
        EXPECT_TRUE(core::fileExists(name));
    }
    EXPECT_FALSE(core::fileExists(name));
    EXPECT_FALSE(first.booCerrar());
    EXPECT_FALSE(first.booBorrar());
    EXPECT_EQ(first.strCrear({}, {}, 1), "");
    EXPECT_EQ(first.strCrear(machine.path("falta"), {}, 5), "");
}
