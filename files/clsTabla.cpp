/*
 * Builds up a repeating group of fields from the lines of a format file, settles where its fields
 * stand, and writes its part of a record or of a saved format. The TAB line must be taken before
 * the field lines, because it sets how many of them are accepted. Positions come after the last
 * field, since they depend on the length of a whole row.
 */
#include "files/clsTabla.h"

#include "files/texts.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

namespace files {

void clsTabla::AsignarPropiedades(const Values &datos)
{
    core::Steps steps("Asignar Propiedades");
    // An unreadable or negative number of rows becomes 0; such a table takes no room and writes
    // nothing into a record.
    steps.run([&] { lngFilas_ = qMax(0, wholeNumber(datos.text(4)).value_or(0)); });
    steps.run([&] { strNombre_ = core::trimmed(core::upper(datos.text(3))); });
    steps.run([&] { intCamposEsperados_ = core::toInt32(core::leadingNumber(datos.text(5))); });
}

void clsTabla::AgregarCampo(const Values &datos)
{
    if (intCamposEsperados_ <= 0) {
        core::notices().inform("Gestor Ficheros",
                               "La tabla '" + strNombre_ + "' ya tiene los campos que necesita.");
        return;
    }
    // The place is used up before the field is read, so a field line that fails still counts as
    // one of the announced ones.
    --intCamposEsperados_;
    core::Steps steps("Agregar Campo");
    steps.run([&] {
        ClsCampo campo;
        campo.AsignarPropiedades(datos, false);
        // The name is fetched first because the next call moves the field away.
        const QString name = campo.strNombreCampo();
        colCampos_.add(std::move(campo), name);
    });
}

qsizetype clsTabla::lngLongitudFila() const
{
    qsizetype length = 0;
    for (const ClsCampo &campo : colCampos_)
        length += campo.lngLongRealCampo();
    return length;
}

bool clsTabla::booAgregar_LngIni_Campos(qsizetype &inicial)
{
    // The row length is the distance between two rows, so it must be complete before the first
    // field gets its position.
    const qsizetype row = lngLongitudFila();
    for (ClsCampo &campo : colCampos_)
        if (!campo.booAgregar_LngIni_Campos(true, inicial, row))
            return false;
    // A table without fields is reported and takes no room.
    core::Steps steps("Longitud Inicial Campo");
    // The item after the table starts behind all rows, not just the first: with the first field at
    // 11 and 3 rows of 8 characters, at 11 + 8 * 3 = 35.
    steps.run([&] { inicial = colCampos_[1].lngPosicionInicial(1) + row * lngFilas_; });
    return true;
}

TextoCampo clsTabla::strValorFichero(const Values &datos, TipoMaestro modo) const
{
    static const Values none;
    const Values *rows = &none;
    if (modo != TipoMaestro::VAC) {
        core::Steps steps("Fichero Datos");
        if (!steps.run([&] { rows = &datos.inner(strNombre_); })) {
            core::notices().inform("Valor Fichero", "No se encuentra la Tabla '" + strNombre_ +
                                                        "' en el objeto '" + strNombre_ + "'.");
            // A missing collection refuses the whole table, while missing rows inside a collection
            // do not.
            return {{}, false};
        }
    }

    TextoCampo text{{}, true};
    for (int fila = 1; fila <= lngFilas_; ++fila) {
        // With 2 rows given for a table of 5, rows 3 to 5 are built from the empty collection;
        // given rows beyond the fifth are ignored.
        const Values &row = fila <= rows->count() ? rows->inner(fila) : none;
        for (const ClsCampo &campo : colCampos_) {
            const TextoCampo field =
                campo.strValorFichero(row, modo == TipoMaestro::VAC ? modo : TipoMaestro::CAMPO, 0);
            text.texto += field.texto;
            // One refused field marks the whole table as refused, but the loop goes on and writes
            // the others.
            text.aceptado &= field.aceptado;
        }
    }
    return text;
}

bool clsTabla::booFicheroFormato(const QString &formato, const QString &separador,
                                 Values &lineas) const
{
    // The items stand where AsignarPropiedades reads them back: name third, rows fourth, fields
    // fifth. The last is the number of fields held, not the number still expected.
    if (!addFormatLine(lineas, separador,
                       {{"FOR_NOM", formato.leftJustified(5)},
                        {"CPO_CON", "TAB "},
                        {"CPO_NOM", strNombre_.leftJustified(32)},
                        {"CPO_LON", numberColumn(lngFilas_, 3) + u' '},
                        {"CPO_LON", numberColumn(colCampos_.count(), 2)}}))
        return false;
    for (const ClsCampo &campo : colCampos_)
        if (!campo.booFicheroFormato(formato, separador, lineas))
            return false;
    return true;
}

} // namespace files
