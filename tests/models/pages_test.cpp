#include "models/deductions/kinds.h"
#include "models/pagemodels.h"
#include "platform/core/textfile.h"
#include "services/clsDefPantalla.h"
#include "tests/models/openreturn.h"

#include <functional>
#include <utility>

using core::Currency;
using namespace models;

namespace {

class Pages : public test::OpenReturn {
protected:
    // How a record or list of the return is defined; none for an unknown name.
    std::shared_ptr<services::clsDefRegistro> definition(const QString &name)
    {
        if (isList(name))
            return control.Decla()->objLista(name)->objDefinicion();
        return routes().contains(name) ? record(name).objDefinicion()
                                       : sapp.objGetDefRegistro(name);
    }
    bool isList(const QString &name)
    {
        const auto route = routes().find(name);
        return route != routes().end() && route->second.back().booLista;
    }

    // What the window of a row would hand over: a new row under the name of its list. Deductions
    // have windows of their own kind.
    Registros rows(const References &names)
    {
        Registros own = deductionRecords(*control.Decla(), "CON_LIMITE", false);
        for (const auto &name : names.records)
            if (!own.contains(name) && (isList(name) || !routes().contains(name)))
                own.add(definition(name)->objCrearRegistro(), name);
        return own;
    }

private:
    const services::Rutas &routes()
    {
        return *control.Decla()->regDeclaracion()->objDefinicion()->colRuta();
    }
};

// A slip in the table of a page is found here, and not by a user.
TEST_F(Pages, NameOnlyWhatTheDefinitionsHold)
{
    for (const auto &[key, page] : modelos()) {
        SCOPED_TRACE(key.toStdString());
        const References names = page->referencias(key);
        for (const auto &list : names.lists)
            EXPECT_TRUE(isList(list)) << list.toStdString();
        for (const auto &name : names.records)
            EXPECT_TRUE(definition(name)) << name.toStdString();
        for (const auto &[name, item] : names.items)
            EXPECT_TRUE(definition(name) && definition(name)->booExisteItem(item))
                << (name + '.' + item).toStdString();
        for (const auto &[block, code] : names.notes)
            EXPECT_NE(sapp.strMensaje(block, QString::number(code), {}, "MENSAJES_VALIDACION"), "")
                << (block + ' ' + QString::number(code)).toStdString();
    }
}

// Whoever opens a page or a row without one is told that there is no way in.
TEST_F(Pages, HaveARowInATableOfModels)
{
    core::Database data;
    ASSERT_EQ(data.open(sapp.objAppBD().strOrigenDatos(), core::Database::Access::ReadOnly),
              core::Database::Opening::Opened);
    for (const auto row : data.query("SELECT dpNombre FROM DefPantallas WHERE dpPagina = 'S' UNION "
                                     "SELECT dpPantalla FROM DefPantallas WHERE "
                                     "dpTipoControl = 'LSV' AND dpPantalla <> '' UNION "
                                     "SELECT dmAccion FROM DefMenus WHERE "
                                     "dmMenu = 'mnuPU_OTRAS_DEDUCCIONES'"))
        EXPECT_TRUE(modelo(row[1].toText())) << row[1].toText().toStdString();
}

// Otherwise its window refuses a fault, and the return is printed with it: after "Cancel", or when
// it came with another return.
TEST_F(Pages, AreCheckedWithTheWholeReturn)
{
    std::set<QString> checked;
    const std::function<void(const QString &)> check = [&](const QString &key) {
        if (checked.insert(key).second)
            for (const QString &inner : modelo(key)->referencias(key).pages)
                check(inner);
    };
    core::Database data;
    ASSERT_EQ(data.open(sapp.objAppBD().strOrigenDatos(), core::Database::Access::ReadOnly),
              core::Database::Opening::Opened);
    for (const auto step : data.query("SELECT DEFCALCULO FROM CALCULO"))
        check(step[1].toText());
    for (const QString descriptions : {"INC_PER_BEN_DESC", "OTRAS_CORR_G"})
        EXPECT_TRUE(checked.insert(descriptions).second) << descriptions.toStdString();
    for (const auto &[key, page] : modelos())
        EXPECT_TRUE(!sapp.objGetDefPantalla(key)->booPagina || checked.contains(key))
            << "data/order/calculo.txt has no calculate line for " << key.toStdString();
}

// What the sheet of a page marks is checked only when the row of the page says so too.
TEST_F(Pages, CheckWhatTheirSheetsMark)
{
    for (const auto &[key, page] : modelos()) {
        const auto notes = page->referencias(key).notes;
        for (const auto &field : *sapp.objGetDefPantalla(key)) {
            const auto holder = sapp.objGetDefRegistro(field.strAsociado);
            if (field.booDeSalida || !holder || !holder->booExisteItem(field.strOrigenDato))
                continue;
            const auto &item = *holder->objDefItem(field.strOrigenDato);
            const auto checks = [&](int code) {
                return notes.contains({field.strAsociado, code}) || notes.contains({key, code});
            };
            EXPECT_TRUE(!item.booObligatorio || checks(1))
                << key.toStdString() << ": .items for " << item.strNombre.toStdString();
            EXPECT_TRUE(item.strSigno.isEmpty() || checks(50))
                << key.toStdString() << ": .signs for " << item.strNombre.toStdString();
        }
    }
}

// The printed forms mark what is taken off a sum: in its caption, or by their sheet of signs.
TEST_F(Pages, TakeOffWhatThePrintedFormsMarkSo)
{
    std::set<QString> marked;
    for (const QString &line :
         core::readLines(SHEETS_FOLDER "/forms/signos.txt", core::Encoding::Utf8))
        for (const QString &sign : line.section('|', 2).split(' '))
            if (sign.startsWith('-'))
                marked.insert(line.section('|', 1, 1).trimmed() + '.' + sign.sliced(1));
    std::set<QString> taken;
    for (const auto &[key, page] : modelos())
        for (const auto &[item, sum] : page->referencias(key).takenOff) {
            taken.insert(item);
            const QString holder = item.section('.', 0, 0);
            const QString caption =
                definition(holder)->objDefItem(item.section('.', 1))->strDescripcion;
            if (sum == holder + ".TOTAL" && !caption.endsWith("-)")) {
                EXPECT_TRUE(marked.contains(item)) << item.toStdString();
            }
        }
    for (const QString &item : marked) {
        const QString detail = item.section('.', 1) + ".TOTAL"; // of a summary
        EXPECT_TRUE(taken.contains(item) || taken.contains(detail)) << item.toStdString();
    }
}

// Typed with the minus of one's own papers, it would be added.
TEST_F(Pages, TakeOffNothingThatIsTypedWithAMinus)
{
    // A tax or a result may stand on either side, and the losses have a rule of their own.
    const std::set<QString> either = {"CTA_NOTEC_200A.IMP_BENEF", "LIQ_RDO_G.IMP_DEC_ORIG",
                                      "PASIVO_201.RESUL_NEG_ANT"};
    std::set<QString> taken;
    for (const auto &[key, page] : modelos())
        for (const auto &[item, sum] : page->referencias(key).takenOff)
            if (!item.startsWith("DEBE_")) // this side has a sum too
                taken.insert(item);
    for (const auto &[key, page] : modelos())
        for (const auto &field : *sapp.objGetDefPantalla(key)) {
            const QString item = field.strAsociado + '.' + field.strOrigenDato;
            if (field.booDeSalida || either.contains(item) ||
                !(taken.contains(item) || field.strAsociado == u"DISMINUCIONES_G"))
                continue;
            const auto &box = *definition(field.strAsociado)->objDefItem(field.strOrigenDato);
            EXPECT_TRUE(!field.objTipoDato->booConSigno() || box.strSigno == u"+" ||
                        box.strDescripcion.endsWith("(+/-)"))
                << item.toStdString();
        }
}

TEST_F(Pages, AnEmptyReturnIsComputedWithoutAnError)
{
    for (const char *form : {"200", "200A", "200B", "201"}) {
        control.Decla()->regDeclaracion()->strValor("MODELO", form);
        for (const auto &[key, page] : modelos()) {
            SCOPED_TRACE(form + (' ' + key.toStdString()));
            clsValidacionInforme report;
            PageContext context(*control.Decla(), key, rows(page->referencias(key)), &report);
            EXPECT_TRUE(page->booCalcular(context));
            const bool ok = page->booValidar(context);
            EXPECT_EQ(ok, report.intCount() == 0);
            EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
            machine.notices.clear();
        }
    }
}

// The partners' shares need the tax base, which needs their percentages.
TEST_F(Pages, ACalculationReadsNothingFromADatabase)
{
    record("REG_FIS").booValor("PEQ_EMP", true);
    control.booCalcular();
    machine.notices.clear();
    ASSERT_TRUE(sapp.objAppBD().booCerrar());
    ASSERT_TRUE(control.objWBD()->booCerrar());
    EXPECT_TRUE(control.booCalcular());
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
    sapp.strMensaje("ACTIVIDAD", "12");
    EXPECT_GT(machine.notices.count(), 0) << "reading would not have been noticed";
}

TEST_F(Pages, ASecondCalculationChangesOnlyThePartnersShares)
{
    QStringList values;
    const std::function<void(const services::clsRegistro &)> read = [&](const auto &holder) {
        for (const auto &item : *holder.objDefinicion())
            if (item.kind() == services::kind::Record) {
                if (item.strNombre != u"SOCIOS")
                    read(*holder.objSubRegistro(item.intIndice));
            } else if (item.kind() != services::kind::Records) {
                values.append(holder.objDefinicion()->strNombre() + '.' + item.strNombre + ' ' +
                              holder.strXValor(item.intIndice));
            }
    };
    const std::function<void(services::clsRegistro &)> fill = [&](auto &holder) {
        for (const auto &item : *holder.objDefinicion())
            if (item.kind() == services::kind::Record)
                fill(*holder.objSubRegistro(item.intIndice));
            else if (item.kind() == services::kind::Amount)
                holder.impValor(item.intIndice, item.lngContador % 100);
    };
    auto &root = *control.Decla()->regDeclaracion();
    for (const char *form : {"200", "200A", "200B", "201"})
        for (const char *kind : {"PEQ_EMP", "SOC_PATR", "REG_TRIB_EMP_TR_MAR", "AIE", "COOP_PROT",
                                 "TRIB_CONJ_EST", "ENT_GRP_SOC"}) {
            SCOPED_TRACE(form + std::string(kind));
            root.strValor("MODELO", form);
            record("REG_FIS").booValor(kind, true);
            fill(root);
            control.booCalcular();
            read(root);
            const QStringList first = std::exchange(values, {});
            control.booCalcular();
            read(root);
            for (qsizetype n = 0; n < first.size(); ++n)
                EXPECT_EQ(values[n], first[n]);
            values.clear();
            record("REG_FIS").booValor(kind, false);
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
        if (note.strBloque == u"PER_INM_G" || note.strBloque == u"BENEF_ENAJEN_G")
            faults.append(note.strBloque + ' ' + note.strCampo + ' ' + note.strCodigo);
    EXPECT_EQ(faults,
              (QStringList{"PER_INM_G INMO_MAT_NETO 52", "BENEF_ENAJEN_G CAR_GRP_NETO 53"}));
}

} // namespace
