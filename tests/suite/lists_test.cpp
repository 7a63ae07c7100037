/*
 * Checks that rows holding just the listed items pass through the print module. The rows are
 * written straight into the lists of an open return that is otherwise complete, and the return is
 * then printed once with all of them. Because they share one run, a failure does not tell by
 * itself which row caused it.
 */
#include "tests/suite/accounts.h"

namespace {

// What a window asks of a row is all that the print module asks of it.
class Lists : public test::Accounts {
protected:
    using Row = std::vector<std::pair<const char *, const char *>>;

    // Appends one record to the named list, so calling it twice for a list gives two rows. It goes
    // past the windows and their checks, which means that the items given here are the whole
    // content of the row.
    void add(const char *list, const Row &row)
    {
        const auto record = program->objControlMain().Decla()->objLista(list)->objAddRegistro();
        // The items are set one by one by name, so their order in the table does not matter.
        for (const auto &[item, value] : row)
            record->strXValor(item, value);
    }
};

} // namespace

TEST_F(Lists, ArePrintedWithWhatTheirWindowsAskFor)
{
    // REL_EST_LST stands here twice because its rows differ with CLAVE: the one with AR also
    // carries a NIF, a second province and a yearly amount. A list may have several entries, and a
    // new case needs just another line.
    const std::pair<const char *, Row> rows[] = {
        {"REL_EST_LST",
         {{"SIGLAS", "CL"},
          {"VIA", "MAYOR"},
          {"MUNICIPIO", "GETAFE"},
          {"PROVINCIA_EST", "ARDENIA"},
          {"COD_PRO_EST", "53"},
          {"CLAVE", "PR"}}},
        {"REL_EST_LST",
         {{"SIGLAS", "CL"},
          {"VIA", "MAYOR"},
          {"MUNICIPIO", "GETAFE"},
          {"PROVINCIA_EST", "ARDENIA"},
          {"COD_PRO_EST", "53"},
          {"CLAVE", "AR"},
          {"NIF", "45127836L"},
          {"PROVINCIA", "ARDENIA"},
          {"COD_PRO", "53"},
          {"IMPORTE_ALQ", "1200"}}},
        {"REL_PAR_DEC_LST",
         {{"CIF", "A24681355"},
          {"SOC_PAR", "HIJA"},
          {"PROVINCIA", "ARDENIA"},
          {"COD_PRO", "53"},
          {"NOMINAL", "1000"}}},
        {"REL_PAR_OTR_LST",
         {{"CIF", "45127836L"},
          {"FJ", "F"},
          {"SOC_PAR", "GIL PEÑA ANA"},
          {"PROVINCIA", "ARDENIA"},
          {"COD_PRO", "53"},
          {"NOMINAL", "1000"}}},
        {"SOCIOS_LST",
         {{"NIF", "45127836L"},
          {"F_J", "F"},
          {"NOMBRE", "GIL PEÑA ANA"},
          {"PROVINCIA", "ARDENIA"},
          {"COD_PROVINCIA", "53"},
          {"PORC_PARTICIP", "100"}}},
        {"DESAFECTACION_INV_LST",
         {{"NIF", "A24681355"},
          {"RAZON_SOCIAL", "ABSORBIDA"},
          {"CONCEPTO", "INVERSION"},
          {"EJERCICIO", "2001"},
          {"IMPORTE_DED", "100"}}},
        {"REG_ESP_SOC_ABS_ESC_LST",
         {{"NIF", "A24681355"},
          {"RAZON_SOCIAL", "ABSORBIDA"},
          {"CONCEPTO", "INVERSION"},
          {"EJERCICIO", "2001"},
          {"IMPORTE_DED", "100"}}},
        {"DED_BAS_IMP_NEG_ANT_LST",
         {{"NIF", "A24681355"},
          {"RAZON_SOCIAL", "ABSORBIDA"},
          {"CONCEPTO", "INVERSION"},
          {"EJERCICIO", "2001"},
          {"IMPORTE_DED", "100"}}},
        {"REG_ESP_TRAN_FIS_LST",
         {{"NIF", "A24681355"},
          {"RAZON_SOCIAL", "ABSORBIDA"},
          {"CONCEPTO", "INVERSION"},
          {"EJERCICIO", "2001"},
          {"IMPORTE_DED", "100"}}},
        {"DETALLE_DI",
         {{"TIPO", "I"},
          {"EJERCICIO", "2001"},
          {"NORMATIVA", "F"},
          {"CONCEPTO", "DF01"},
          {"PRIMER_EJERCICIO", "2001"},
          {"ULTIMO_EJERCICIO", "2016"},
          {"GENERADO", "100"},
          {"PENDIENTE", "100"}}},
        {"DETALLE_DCL",
         {{"EJERCICIO", "2001"},
          {"NORMATIVA", "F"},
          {"CONCEPTO", "CF05"},
          {"LIMITE", "45"},
          {"PRIMER_EJERCICIO", "2001"},
          {"ULTIMO_EJERCICIO", "2016"},
          {"GENERADO", "100"},
          {"PENDIENTE", "100"}}},
        {"VOLUMEN_OPER_LSTG_G", {{"NIF", "A24681355"}}},
        {"VOLUMEN_OPER_LSTNR_G", {{"NIF", "A24681355"}}},
        {"OBSERVACIONES", {{"TEXTO", "  Una línea"}}},
    };
    newReturn("200");
    // The rest of the return must be complete first, so that the added rows are what the printing
    // depends on.
    completeReturn();
    for (const auto &[list, row] : rows)
        add(list, row);
    expectToPrint();
}
