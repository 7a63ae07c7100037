#include "models/registry.h"
#include "tests/models/openreturn.h"

using core::Currency;
using namespace models;

namespace {

using Pages = test::OpenReturn;

// A slip in the table of a page is found here, and not by a user.
TEST_F(Pages, NameOnlyWhatTheDefinitionsHold)
{
    const auto &routes = *control.Decla()->regDeclaracion()->objDefinicion()->colRuta();
    const auto lies = [&](const QString &name, bool asList) {
        const auto route = routes.find(name);
        return route != routes.end() && route->second.back().booLista == asList;
    };
    for (const auto &[key, page] : modelos()) {
        SCOPED_TRACE(key.toStdString());
        const References names = page->referencias(key);
        for (const auto &list : names.lists)
            EXPECT_TRUE(lies(list, true)) << list.toStdString();
        for (const auto &name : names.records)
            EXPECT_TRUE(lies(name, false)) << name.toStdString();
        for (const auto &[name, item] : names.items)
            EXPECT_TRUE(lies(name, false) && record(name).objDefinicion()->booExisteItem(item))
                << (name + '.' + item).toStdString();
        for (const auto &[block, code] : names.notes)
            EXPECT_NE(sapp.strMensaje(block, QString::number(code), {}, "MENSAJES_VALIDACION"), "")
                << (block + ' ' + QString::number(code)).toStdString();
    }
}

TEST_F(Pages, AnEmptyReturnIsComputedWithoutAnError)
{
    for (const char *form : {"200", "200A", "200B", "201"}) {
        control.Decla()->regDeclaracion()->strValor("MODELO", form);
        for (const auto &[key, page] : modelos()) {
            SCOPED_TRACE(form + key.toStdString());
            clsValidacionInforme report;
            PageContext context(*control.Decla(), key, {}, &report);
            EXPECT_TRUE(page->booCalcular(context));
            EXPECT_EQ(page->booValidar(context), report.intCount() == 0);
            EXPECT_EQ(machine.notices.count(), 0);
            machine.notices.clear();
        }
    }
}

TEST_F(Pages, DisposalsGiveGainsOrLosses)
{
    for (const char *page : {"BENEF_ENAJEN_G", "PER_INM_G"}) {
        record(page).impValor("INMO_MAT_TRAN", 12000);
        record(page).impValor("INMO_MAT_NETO", 9500);
        record(page).impValor("CAR_GRP_NETO", 100);
    }
    clsValidacionInforme report;
    EXPECT_FALSE(control.booCalcular(&report));
    EXPECT_EQ(record("BENEF_ENAJEN_G").impValor("INMO_MAT_BENEF"), 2500);
    EXPECT_EQ(record("BENEF_ENAJEN_G").impValor("TOTAL"), 2400);
    EXPECT_EQ(record("PER_INM_G").impValor("INMO_MAT_PER"), -2500);
    EXPECT_EQ(record("PER_INM_G").impValor("TOTAL"), -2400);
    QStringList faults;
    for (const auto &note : report)
        if (note.strBloque.endsWith("_G"))
            faults.append(note.strBloque + ' ' + note.strCampo + ' ' + note.strCodigo);
    EXPECT_EQ(faults,
              (QStringList{"PER_INM_G INMO_MAT_NETO 52", "BENEF_ENAJEN_G CAR_GRP_NETO 53"}));
}

} // namespace
