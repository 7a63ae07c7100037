#pragma once

#include "files/clsProcesadorFicheros.h"
#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/textfile.h"
#include "tests/main/program.h"
#include "tests/support/windows/recorded.h"

#include <QDir>

#include <sys/stat.h>

namespace test {

// The main program in a folder whose name is hard to pass on, with scripts in the place of the
// programs that it starts. Nothing opens a document there.
class StandIn : public MainProgram {
protected:
    void SetUp() override
    {
        const QString folder = "programa de año";
        machine.installIn(folder);
        // Folders in which a script may stand are made anew, or it would replace the real program.
        const QStringList own = {"MODIMP", "REGMER", "_PGC"};
        for (const QString &inside : QStringList{"."} + own) {
            const QDir installed(QString(PROGRAM_FOLDER "/") + inside);
            const QDir made(machine.path(folder + '/' + inside));
            QDir().mkpath(made.path());
            for (const QString &name : installed.entryList(QDir::AllEntries | QDir::NoDotAndDotDot))
                if (!own.contains(name))
                    QFile::link(installed.filePath(name), made.filePath(name));
        }
        qputenv("PATH", machine.path("").toLocal8Bit());
        MainProgram::SetUp();
    }
    void TearDown() override { qputenv("PATH", path); }

    // A program of that path. $parameters is its parameter file, of which a copy is kept, and
    // "value KEY" prints a value of it.
    QString script(const QString &name, const QString &commands)
    {
        const QString file = machine.path("programa de año/" + name);
        QFile::remove(file); // where it is a link to the real one
        QDir().mkpath(QFileInfo(file).path());
        core::ByteFile content(file, core::ByteFile::Mode::Replace);
        content.append(("#!/bin/sh\nPATH=/usr/bin:/bin\n"
                        "value() { sed -n \"s/^$1=//p\" \"$parameters\" | tr -d '\\r'; }\n"
                        "parameters=$1\ncp \"$1\" '" +
                        machine.path("parameters.ini") + "'\n" + commands + '\n')
                           .toUtf8());
        content.commit();
        chmod(file.toLocal8Bit(), 0700);
        return file;
    }
    QString parameter(const QString &section, const QString &key) const
    {
        return core::IniFile(machine.path("parameters.ini")).value(section, key);
    }

    // Commands that leave an error file with these codes and types.
    using Errors = std::vector<std::pair<const char *, const char *>>;
    QString writing(const Errors &errors) const
    {
        files::clsProcesadorFicheros formats;
        EXPECT_TRUE(formats.booFormatos_Cargar(PROGRAM_FOLDER "/MODIMP/_TAB/F_LOG_200.TXT"));
        QStringList lines;
        for (const auto &[code, type] : errors) {
            lines.append(formats.strGenerarRegistroValDefecto("ERROR"));
            const std::pair<const char *, QString> fields[] = {
                {"CODIGO_ERROR", code},
                {"TIPO_ERROR", type},
                {"DESCRIPCION_ERROR", "Texto " + QString(code)}};
            for (const auto &[field, value] : fields)
                formats.booFTO_AsignarValor(lines.back(), value, field, {}, 0, "ERROR");
        }
        core::writeLines(machine.path("errors"), lines);
        return "cp '" + machine.path("errors") + "' \"$(value FICHEROERRORES)\"\n";
    }

    // Another user, who makes this file anew while the first question about it stands. That one is
    // answered with yes, and the others with no.
    struct Rival : core::Notices {
        explicit Rival(QString file) : file_(std::move(file)) { core::writeLines(file_, {"uno"}); }
        core::Answer show(const core::Notice &notice) override
        {
            if (notice.buttons == core::Buttons::Ok)
                return core::Answer::Ok;
            if (++questions > 1)
                return core::Answer::No;
            core::writeLines(file_, {"otro"});
            core::fileTime(file_, QDateTime(QDate(2004, 7, 5), QTime(12, 30)));
            return core::Answer::Yes;
        }
        int questions = 0;

    private:
        QString file_;
        core::NoticesScope scope_{*this};
    };

    const QByteArray path = qgetenv("PATH");
    support::RecordedPrinters printers;
    windows::PrintersScope printersScope{printers};
};

} // namespace test
