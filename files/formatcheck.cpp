/*
 * Loads a format file through a processor and gathers everything wrong with it as a list of texts.
 * For the whole run the boxes of the library go to a collector instead of the screen, and the
 * checks empty it at set points so that a message is put down to the right format. Each loaded
 * format has its fields checked, then its record of defaults, and, where records are recognised by
 * content, whether its records find their way back to it and whether its names for values are
 * unique.
 */
#include "files/formatcheck.h"

#include "files/ClsFormato.h"
#include "files/clsProcesadorFicheros.h"
#include "platform/core/notices.h"

#include <set>

namespace files {
namespace {

// Every box that the library shows is a fault.
class Collector : public core::Notices {
public:
    core::Answer show(const core::Notice &notice) override
    {
        texts_ += notice.text;
        // The preset answer lets the library go on without anybody being asked.
        return notice.preset;
    }
    // Hands over the texts and leaves the list empty, so no box is counted twice.
    QStringList take() { return std::exchange(texts_, {}); }

private:
    QStringList texts_;
};

class Check {
public:
    Check(clsProcesadorFicheros &procesador, Recognition recognition)
        : procesador_(procesador), recognition_(recognition)
    {
    }

    QStringList run(const QString &fichero)
    {
        // Must live until the end of the run, because the later checks also read their faults from
        // the boxes.
        const core::NoticesScope scope(boxes_);
        // The result is not needed: the faults arrive as boxes, and the formats that did load are
        // still checked.
        procesador_.booFormatos_Cargar(fichero);
        faults_ += boxes_.take();
        for (const ClsFormato &formato : procesador_.colFormatos()) {
            formato_ = &formato;
            const qsizetype before = faults_.size();
            checkFields();
            // A bad field would spoil the record of defaults too and be reported again, so the
            // record is tried only when the fields of this format gave no fault.
            if (faults_.size() == before)
                checkDefaults();
            if (recognition_ == Recognition::ByContent) {
                checkRecognition();
                checkUnique();
            }
        }
        return faults_;
    }

private:
    void note(const QString &field, const QString &fault)
    {
        faults_ += formato_->strNombre() + ": " + (field.isEmpty() ? "" : field + ": ") + fault;
    }

    void checkField(const ClsCampo &campo)
    {
        Values errores;
        ClsCampo::booValidarCampo(campo.propiedades(), errores);
        for (const core::Value &error : errores)
            note(campo.strNombreCampo(), Values::asCollection(error).text("MENSAJE"));
    }

    void checkFields()
    {
        for (const auto &item : formato_->colCampos()) {
            if (const auto *campo = std::get_if<ClsCampo>(&item)) {
                checkField(*campo);
                continue;
            }
            const auto &tabla = std::get<clsTabla>(item);
            if (tabla.lngFilas() == 0)
                note(tabla.strNombre(), "the table has no rows");
            // The number falls by one with each field line: a table announced with 5 fields and
            // followed by 3 still expects 2.
            if (tabla.intCamposEsperados() > 0)
                note(tabla.strNombre(), "the table lacks fields");
            for (const ClsCampo &campo : tabla.colCampos())
                checkField(campo);
        }
    }

    // Builds a record from defaults alone and has the format verify it. Boxes come first, then the
    // errors of the verification, then the length; a later source is used only when the earlier
    // ones are silent, so one cause is not listed several times.
    void checkDefaults()
    {
        const QString record = formato_->strConstruirRegistro({}, TipoMaestro::VAC);
        Values errores;
        formato_->booVerificarRegistro(record, errores);
        QStringList faults = boxes_.take();
        if (faults.isEmpty())
            for (const core::Value &error : errores)
                faults += error.toText();
        if (faults.isEmpty() && record.size() != formato_->lnglongitud())
            faults += "it has another length than the format";
        for (const QString &fault : faults)
            note({}, "the record of defaults: " + fault);
    }

    void checkRecognition()
    {
        // A single format has no other to be confused with.
        if (procesador_.colFormatos().count() == 1)
            return;
        bool identified = false;
        // One and the same field must both define the type and have a fixed value, and fields
        // inside tables do not count.
        for (const auto &item : formato_->colCampos())
            if (const auto *campo = std::get_if<ClsCampo>(&item))
                identified |= campo->booDefineTipo() && campo->booValorFijo();
        if (!identified)
            note({}, "no field with a constant identifies its records");

        const QString record = formato_->strConstruirRegistro({}, TipoMaestro::VAC);
        // Boxes from building this record are dropped, or they would turn up under the next format
        // whose defaults are checked.
        boxes_.take();
        const ClsFormato *owner = nullptr;
        // The first match in load order wins, as when the processor is given no format name. If an
        // earlier format also accepts this record, the later one never gets it.
        for (const ClsFormato &other : procesador_.colFormatos())
            if (!owner && other.booIdentificarRegistro(record))
                owner = &other;
        if (!owner)
            note({}, "its own records are not recognised");
        else if (owner != formato_)
            note({}, "its records are claimed by " + owner->strNombre());
    }

    // Counters and properties share one set without clashing, because a property key contains a
    // point and a counter is a plain integer.
    void checkUnique()
    {
        std::set<QString> keys;
        for (const auto &item : formato_->colCampos()) {
            const auto *campo = std::get_if<ClsCampo>(&item);
            if (!campo)
                continue;
            const QString counter = QString::number(campo->lngContador());
            // Counter 0 may be repeated; it is not entered in the set.
            if (campo->lngContador() != 0 && !keys.insert(counter).second)
                note(campo->strNombreCampo(), "the counter " + counter + " is used twice");
            const QString property = campo->strObjeto() + u'.' + campo->strPropiedad();
            if (campo->booConObjeto() && !keys.insert(property).second)
                note(campo->strNombreCampo(), "the property " + property + " is used twice");
        }
    }

    clsProcesadorFicheros &procesador_;
    Recognition recognition_;
    Collector boxes_;
    QStringList faults_;
    // Points into the collection of the processor and is null until run sets it, so note and the
    // checks work only from within its loop.
    const ClsFormato *formato_ = nullptr;
};

} // namespace

QStringList formatFaults(clsProcesadorFicheros &procesador, const QString &fichero,
                         Recognition recognition)
{
    // The loading is done by the processor of the caller, which still holds the formats
    // afterwards.
    return Check(procesador, recognition).run(fichero);
}

} // namespace files
