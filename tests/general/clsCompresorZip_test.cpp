#include "general/clsCompresorZip.h"
#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/textfile.h"
#include "tests/support/environment.h"

using namespace general;

class Zip : public support::Test {
protected:
    Zip()
    {
        core::writeLines(machine.path("uno.txt"), {"1"});
        core::writeLines(machine.path("dos.txt"), {"2"});
        core::createFolder(machine.path("destino"));
    }

    const QString path = machine.path("copia.zip");
    const QString target = machine.path("destino");
    clsCompresorZip zip;
};

TEST_F(Zip, UnpacksWhatItPacked)
{
    zip.AddFile(" " + machine.path("UNO.TXT") + " ");
    zip.AddFile(" ");
    zip.AddFile(machine.path("dos.txt"));
    EXPECT_TRUE(zip.booComprimir(path));
    EXPECT_TRUE(zip.colFiles().isEmpty());
    EXPECT_FALSE(zip.booComprimir(path));

    EXPECT_TRUE(zip.booDescomprimir(path, target));
    EXPECT_EQ(zip.colFiles(), QStringList({"uno.txt", "dos.txt"}));
    EXPECT_EQ(core::readLines(zip.strArchivo(2)), QStringList("2"));
    EXPECT_EQ(zip.strArchivo(0), "");
    EXPECT_EQ(zip.strArchivo(3), "");

    zip.AddFile(machine.path("falta.txt"));
    EXPECT_FALSE(zip.booComprimir(path));
    EXPECT_TRUE(zip.booDescomprimir(path, target));
    EXPECT_FALSE(zip.booDescomprimir(machine.path("falta.zip"), target));
    EXPECT_EQ(zip.strArchivo(1), "");
}

TEST_F(Zip, WritesNothingOutsideTheFolder)
{
    for (const QByteArray name : {"../x.txt", "..\\x.txt", "/tmp/x.t"}) {
        // Packed under a harmless name of the same length, which is then written over.
        const QByteArray harmless(name.size(), 'n');
        core::copyFile(machine.path("uno.txt"), machine.path(harmless));
        zip.colFiles({machine.path("dos.txt"), machine.path(harmless)});
        ASSERT_TRUE(zip.booComprimir(path));
        const QByteArray bytes = core::ByteFile(path).readAll().replace(harmless, name);
        core::ByteFile file(path, core::ByteFile::Mode::Replace);
        file.append(bytes);
        file.commit();

        EXPECT_FALSE(zip.booDescomprimir(path, target)) << name.constData();
        EXPECT_TRUE(core::listFiles(target).isEmpty()) << name.constData();
        EXPECT_FALSE(core::fileExists(machine.path("x.txt"))) << name.constData();
    }
}
