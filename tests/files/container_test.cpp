#include "files/braces.h"
#include "files/clsFicheroMultiple.h"
#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "tests/support/environment.h"

using namespace files;

namespace {

class ContainerTest : public support::Test {
protected:
    QString write(const QString &name, const QByteArray &bytes)
    {
        core::ByteFile file(machine.path(name), core::ByteFile::Mode::Replace);
        file.append(bytes);
        file.commit();
        return machine.path(name);
    }
    QByteArray read(const QString &name) { return core::ByteFile(machine.path(name)).readAll(); }

    clsFicheroMultiple container;
};

} // namespace

TEST(Braces, SeparateValues)
{
    EXPECT_EQ(strComponerLlaves({"12", " a b ", ""}), "{12},{a b},{}");
    const struct {
        const char *line;
        QStringList values;
    } cases[] = {{"{12},{a b},{}", {"12", "a b", ""}},
                 {"{ a } , { b }", {"a", "b"}},
                 {"{a}{b}", {"a"}},
                 {"{a}b},{c}", {"a", "c"}},
                 {"{a{b}", {"a{b"}},
                 {"{a},{b", {"a"}},
                 {"", {}}};
    for (const auto &[line, values] : cases)
        EXPECT_EQ(descomponerLlaves(line), values) << line;
}

TEST_F(ContainerTest, GivesBackItsFilesByteForByte)
{
    QByteArray bytes;
    for (int i = 0; i < 12345; ++i)
        bytes += static_cast<char>(i % 251);
    const QString source = write("a.txt", bytes);
    ASSERT_TRUE(container.booCrear(machine.path("pack")));
    EXPECT_EQ(container.lngItemNumero(), 0);
    ASSERT_TRUE(container.booAgregarFichero(source, "Fact"));
    ASSERT_TRUE(container.booAgregarFichero(write("vacío.txt", {}), ""));
    EXPECT_TRUE(read("pack").startsWith("000000024 {12345},{a.txt},{Fact}\r\n"));
    EXPECT_EQ(container.lngItemPosicion(1), 35);
    EXPECT_EQ(container.lngItemTamaño(1), 12345);
    EXPECT_EQ(container.strItemDescripcion(1), "Fact");
    EXPECT_EQ(container.strItemNombre(2), "vacío.txt");
    EXPECT_EQ(container.strItemNombre(3), "");

    QString folder = machine.path("out");
    core::createFolder(folder);
    ASSERT_TRUE(container.booExtraerFichero(0, folder));
    EXPECT_EQ(read("out/a.txt"), bytes);
    EXPECT_EQ(read("out/vacío.txt"), "");
    ASSERT_TRUE(container.booExtraerFichero(1, folder = "", "b.txt"));
    EXPECT_EQ(read("b.txt"), bytes);
    EXPECT_EQ(machine.notices.count(), 0);

    // A source that is missing leaves the container as it was.
    const qint64 length = core::fileSize(container.strNombre());
    EXPECT_FALSE(container.booAgregarFichero(machine.path("missing"), ""));
    EXPECT_EQ(core::fileSize(container.strNombre()), length);
    EXPECT_EQ(container.lngItemNumero(), 2);
    EXPECT_FALSE(clsFicheroMultiple().booAgregarFichero(source, ""));
}

TEST_F(ContainerTest, WritesNothingOutsideTheFolder)
{
    const struct {
        const char *name;
        const char *written; // or the box
    } cases[] = {
        {"..\\..\\x", "x"},
        {"/tmp/../y", "y"},
        {"..", "El nombre del fichero no es válido."},
        {"a\\", "El nombre del fichero no es válido."},
        {"pack", "No se puede escribir sobre el propio contenedor."},
    };
    for (const auto &[name, result] : cases) {
        const QByteArray entry = "{3},{" + QByteArray(name) + "},{}\r\n";
        const QByteArray packed =
            QByteArray::number(entry.size()).rightJustified(9, '0') + ' ' + entry + "abc";
        ASSERT_TRUE(container.booAbrir(write("pack", packed))) << name;
        QString folder;
        machine.notices.clear();
        if (container.booExtraerFichero(1, folder))
            EXPECT_EQ(read(result), "abc") << name;
        else
            EXPECT_EQ(machine.notices.last().text, result) << name;
        EXPECT_EQ(read("pack"), packed);
    }
}

TEST_F(ContainerTest, RefusesADamagedDirectory)
{
    for (const char *bytes :
         {"000000015 {-5},{a},{b}\r\n", "000000015 {99},{a},{b}\r\n", "-00000015 {0},{a},{b}\r\n",
          "999999999 {0},{a},{b}\r\n", "000000010 {0},{a}\r\n", "000000014 {0},{a},{b}\r\n0000"}) {
        machine.notices.clear();
        EXPECT_FALSE(container.booAbrir(write("pack", bytes))) << bytes;
        ASSERT_EQ(machine.notices.count(), 1) << bytes;
        EXPECT_EQ(machine.notices.last().title, "Cargar");
        EXPECT_EQ(machine.notices.last().text, "El contenedor está dañado.");
        EXPECT_EQ(container.strNombre(), "");
    }
    machine.notices.clear();
    EXPECT_FALSE(container.booAbrir(write("pack", "short")));
    EXPECT_EQ(machine.notices.count(), 0);
}
