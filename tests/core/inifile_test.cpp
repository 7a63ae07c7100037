#include "platform/core/bytefile.h"
#include "platform/core/codepage.h"
#include "platform/core/filelock.h"
#include "platform/core/files.h"
#include "platform/core/inifile.h"
#include "tests/support/environment.h"

#include <sys/wait.h>
#include <unistd.h>

using namespace core;

namespace {

const char original[] = "; Configuración de la campaña\r\n"
                        "[General]\r\n"
                        "CARPETA = \"/datos/año 2003\"\r\n"
                        "Vacio=\r\n"
                        ";Idioma=EUS\r\n"
                        "Idioma=CAS\r\n"
                        "sin igual\r\n"
                        "\r\n"
                        "[Otra]\r\n"
                        "Idioma=  dos  \r\n"
                        "[general]\r\n"
                        "Idioma=tres\r\n";

class IniTest : public support::Test {
protected:
    IniTest() { write(toAnsi(original)); }

    void write(const QByteArray &bytes)
    {
        ByteFile file(path, ByteFile::Mode::Replace);
        file.append(bytes);
        file.commit();
    }
    QString text() const { return fromAnsi(ByteFile(path).readAll()); }

    const QString path = machine.path("a.ini");
    const IniFile ini{machine.path("A.INI")};
};

} // namespace

TEST_F(IniTest, ReadsInAnyLetterCase)
{
    EXPECT_EQ(ini.value("GENERAL", "carpeta"), "/datos/año 2003");
    EXPECT_EQ(ini.value("General", "Idioma"), "CAS");
    EXPECT_EQ(ini.value("Otra", "idioma"), "dos");
    EXPECT_EQ(ini.value("Otra", "idioma", {}, Blanks::Kept), "  dos  ");
    EXPECT_EQ(ini.value("General", "Vacio", "x"), "");
    EXPECT_EQ(ini.value("General", "Falta", "x"), "x");
    EXPECT_EQ(ini.value("Falta", "Idioma", "x"), "x");
    EXPECT_EQ(IniFile(machine.path("falta.ini")).value("a", "b", "x"), "x");
    EXPECT_EQ(ini.read().keys("general"), QStringList({"CARPETA", "Vacio", "Idioma"}));
    EXPECT_EQ(ini.read().sections(), QStringList({"General", "Otra", "general"}));
    EXPECT_FALSE(ini.read().hasSection("Falta"));
}

TEST_F(IniTest, ChangesNothingElse)
{
    const QString folder = "/" + QString("ñ").repeated(400);
    EXPECT_TRUE(ini.write("GENERAL", "IDIOMA", folder));
    EXPECT_EQ(text(), QString(original).replace("Idioma=CAS", "Idioma=" + folder));
    EXPECT_EQ(ini.value("General", "Idioma"), folder);

    write(toAnsi(original));
    EXPECT_TRUE(ini.change([](IniContent &content) {
        content.set("General", "Nueva", "1");
        content.set("Última", "Nueva", "2");
        content.remove("otra", "idioma");
    }));
    EXPECT_EQ(text(), QString(original)
                              .replace("sin igual\r\n", "sin igual\r\nNueva=1\r\n")
                              .replace("Idioma=  dos  \r\n", "") +
                          "[Última]\r\nNueva=2\r\n");
}

TEST_F(IniTest, KeepsPathsThatTheCodePageLacks)
{
    EXPECT_TRUE(ini.write("General", "Carpeta", "/home/Łukasz/año"));
    EXPECT_EQ(ini.value("General", "Carpeta"), "/home/Łukasz/año");
    EXPECT_EQ(ini.read().lines().first(), "; Configuración de la campaña");
    EXPECT_TRUE(ini.write("General", "Carpeta", "\"/datos/año 2003\""));
    EXPECT_EQ(text(), QString(original).replace("CARPETA = ", "CARPETA ="));
}

// A copy of returns has a section for each.
TEST_F(IniTest, FindsItsWayInALongList)
{
    IniContent list;
    for (int n = 1; n <= 20'000; ++n)
        list.set("File" + QString::number(n), "Fichero", QString::number(n));
    const IniContent read(list.lines());
    for (int n = 1; n <= 20'000; ++n)
        ASSERT_EQ(read.value("FILE" + QString::number(n), "fichero"), QString::number(n));
}

TEST_F(IniTest, SaysWhenItCannotWrite)
{
    EXPECT_FALSE(ini.write("General", "Idioma", "a\r\n[Otra]"));
    EXPECT_FALSE(ini.write("General", "a=b", "c"));
    EXPECT_FALSE(ini.write("General", ";a", "c"));
    EXPECT_FALSE(ini.write("Gene]ral", "a", "c"));
    EXPECT_EQ(text(), original);
    EXPECT_FALSE(IniFile(machine.path("falta/a.ini")).write("a", "b", "c"));
    createFolder(machine.path("carpeta.ini"));
    EXPECT_FALSE(IniFile(machine.path("carpeta.ini")).write("a", "b", "c"));
}

TEST_F(IniTest, LosesNothingToASecondWriter)
{
    const auto writeAll = [this](const QString &section) {
        int written = 0;
        for (int key = 0; key < 10; ++key)
            written += ini.write(section, QString::number(key), "x");
        return written;
    };
    const pid_t other = fork();
    if (other == 0)
        _exit(writeAll("Suya"));
    EXPECT_EQ(writeAll("Mia"), 10);
    int status = 0;
    waitpid(other, &status, 0);
    EXPECT_EQ(WEXITSTATUS(status), 10);
    EXPECT_EQ(ini.read().keys("Suya").size(), 10);
    EXPECT_EQ(ini.read().keys("Mia").size(), 10);
}

TEST_F(IniTest, OfAProgramStartsFromTheInstalledOne)
{
    machine.installIn(".");
    const IniFile settings = settingsIni("a.ini");
    EXPECT_EQ(settings.value("General", "Idioma"), "CAS");
    EXPECT_TRUE(settings.write("General", "Idioma", "EUS"));
    EXPECT_EQ(text(), original);
    EXPECT_EQ(settings.value("General", "Idioma"), "EUS");
    EXPECT_EQ(settings.value("General", "Carpeta"), "/datos/año 2003");
}
