#include "tests/ZP200/run.h"

#include "platform/core/inifile.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

QStringList RunTest::run(const DataFile &file, const QStringList &parameters)
{
    const core::IniFile ini(machine.path("run.ini"));
    const QString errors = machine.path("errors.txt");
    const auto set = [&](const QString &key, const QString &value) {
        ini.write("Parametros", key, value);
    };
    set("KVA", "S");
    set("FICHERODATOS", file.write(machine.path("data.txt")));
    set("FICHEROERRORES", errors);
    set("COPIASINTERESADO", "1");
    set("COPIASADMINISTRACION", "1");
    set("IMPRESORA", "HP");
    for (const QString &parameter : parameters)
        set(parameter.section(u'=', 0, 0), parameter.section(u'=', 1));
    ZP200::clsMain().RealizarDeclaracion(ini.path());

    codes_.clear();
    lines_ = core::readLines(errors);
    for (const QString &line : lines_)
        if (const QString code = line.mid(28, 3); code != u"000")
            codes_ += code;
    return codes_.mid(1, codes_.size() - 2);
}

QString RunTest::text(const QString &code) const
{
    QString result;
    for (const QString &line : lines_)
        if (line.mid(28, 3) == code)
            result += core::trimmedRight(line.mid(38));
    return result;
}
