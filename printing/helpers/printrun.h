#pragma once

#include "platform/core/notices.h"
#include "printing/helpers/ClsGestorErrores.h"
#include "printing/helpers/clsGestorMensajes.h"
#include "printing/helpers/clsGestorProgreso.h"
#include "printing/helpers/runprinters.h"

#include <optional>

namespace helpers {

// What a message is about: a return by its place in the data file, 0 for the whole run.
struct About {
    int intNumero = 0;
    QString strReferencia = {};
};

// A run of a print program, from the parameter file that its caller wrote to the error file that
// the caller reads afterwards:
//
//   PrintRun run("KVA");
//   if (!run.open(PrintRun::commandLine()) || !run.booCargarMensajes(fichero))
//       return; // the error file tells that the run stopped halfway
//   run.ColeccionarError("501", "GRV");
//   run.end(PrintRun::End::Failed);
//
// The last record says how the run ended: 098 good, 099 failed, 504 cancelled. One that stops
// halfway leaves a grave error instead. As soon as there is an error file, what a message box would
// tell goes there too: the run does not wait for somebody to read it. Questions are still asked.
class PrintRun : core::Notices {
public:
    enum class End { Good, Failed, Cancelled };

    // Copies of the files of a run stay in the program's settings folder, for whoever has to find
    // out what went wrong. Their names begin alike. The parameter COPIADEBUG names another folder,
    // or says "N" for none.
    explicit PrintRun(QString copies) : copies_(std::move(copies)) {}
    ~PrintRun() override;
    PrintRun(const PrintRun &) = delete;
    PrintRun &operator=(const PrintRun &) = delete;

    // The path of the parameter file: all arguments of the program, joined with blanks.
    static QString commandLine();

    // Takes the error file from the parameter file, and deletes that of an earlier run.
    bool open(const QString &parameterFile);
    const QString &strFicheroErrores() const { return errores_.strFicheroErrores(); }
    // False for one that has failed.
    bool copy(const QString &source, const QString &name) const;

    // "E" is Basque, any other Spanish.
    const QString &strIdioma() const { return strIdioma_; }
    void strIdioma(const QString &idioma);
    bool booCargarMensajes(const QString &fichero);
    QString strMensaje(const QString &codigo, const QString &tipo = "MEN") const
    {
        return mensajes_.strMensaje(codigo, tipo, strIdioma_);
    }
    // In Spanish and Basque, with "/" between them.
    QString strEnAmbosIdiomas(const QString &codigo) const
    {
        return mensajes_.strMensaje(codigo, "MEN", "C") + u'/' +
               mensajes_.strMensaje(codigo, "MEN", "E");
    }

    // Kept until the end of the run. The separator stands between the message and a further text.
    void ColeccionarError(const QString &codigo, const QString &tipo, const About &sobre = {},
                          const QString &texto = {}, const QString &separador = {});
    // An error without a message of its own.
    void fail(const QString &descripcion, const About &sobre = {}, const QString &codigo = "097");
    // Something is missing on the paper, and no error says why.
    void failPrinting();
    const std::vector<ErrorEjecucion> &colErrores() const { return colErrores_; }
    QStringList colGraves() const; // the texts of the grave ones

    // The user said so, in the progress window or where he was asked for something.
    bool booCancelado() const { return cancelled_ || progreso.booCancelado(); }
    void cancel() { cancelled_ = true; }

    // Nobody wants the run: no file tells of it.
    void giveUp() { ended_ = true; }
    void end(End end, const About &sobre = {});

    clsGestorProgreso progreso;
    RunPrinters impresoras;

private:
    core::Answer show(const core::Notice &notice) override;
    void write();

    QString copies_;
    QString copyFolder_;
    QString strIdioma_ = "C";
    ClsGestorErrores errores_;
    clsGestorMensajes mensajes_;
    std::vector<ErrorEjecucion> colErrores_;
    bool cancelled_ = false;
    bool ended_ = false;
    core::Notices &boxes_ = core::notices();
    std::optional<core::NoticesScope> scope_;
};

} // namespace helpers
