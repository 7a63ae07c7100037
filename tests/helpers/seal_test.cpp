#include "platform/core/bytefile.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "printing/helpers/clsKvaMD5.h"
#include "printing/helpers/clsMD5.h"
#include "tests/support/environment.h"

#include <QCryptographicHash>

using namespace helpers;

namespace {

class Seal : public support::Test {
protected:
    QString file(const QByteArray &data)
    {
        const QString path = machine.path("datos.txt");
        core::ByteFile target(path, core::ByteFile::Mode::Replace);
        target.append(data);
        target.commit();
        return path;
    }
    static QByteArray content(const QString &path) { return core::ByteFile(path).readAll(); }
    static QString digestOf(const QByteArray &data)
    {
        return QCryptographicHash::hash(data, QCryptographicHash::Md5).toHex().toUpper();
    }
};

} // namespace

TEST_F(Seal, DigestsAreThoseOfTheStandard)
{
    clsMD5 digest;
    EXPECT_EQ(digest.DigestStrToHexStr("Año"), digestOf("A\xF1o"));
    for (const int size : {0, 1, 55, 56, 63, 64, 65, 70000}) {
        const QByteArray data(size, 'x');
        const QString path = file(data);
        EXPECT_EQ(digest.DigestFileToHexStr(path), digestOf(data)) << size;
        EXPECT_EQ(digest.DigestFileToHexStr(path, 0, QString("CLAVE")),
                  digestOf(QByteArray("CLAVE").leftJustified(64, ' ') + data))
            << size;
        EXPECT_TRUE(digest.booProcesoOK());
    }
    qint32 word = qint32(0x80000001);
    qint32 bits = 33;
    EXPECT_EQ(clsMD5::LongLeftRotate(word, bits), 3);
    EXPECT_EQ(bits, 1);
    digest.DigestFileToHexStr(machine.path("falta.txt"));
    EXPECT_GT(digest.intError(), 0);
    EXPECT_NE(digest.strError(), "");
}

TEST_F(Seal, ProvesThatAFileIsUnchanged)
{
    const QString path = file("<R0>1234,50\r\n");
    EXPECT_TRUE(clsKvaMD5().booCodificarFichero(path)) << "with the key of the installation";
    machine.installIn("nothing");
    clsKvaMD5 seal;
    EXPECT_FALSE(seal.booCodificarFichero(path)) << "without a key";
    EXPECT_GT(seal.intError(), 0);

    core::IniFile settings(core::joinPath(core::sharedSettingsFolder(), "KVA.INI"));
    ASSERT_TRUE(settings.write("Sello", "Clave", "UNA CLAVE DE PRUEBA"));
    clsKvaMD5 other;
    ASSERT_TRUE(other.booCodificarFichero(path));
    const QString sealed = other.strFicheroCodificado();
    EXPECT_EQ(content(path), "<R0>1234,50\r\n");
    EXPECT_EQ(content(sealed), content(path) + "Z" + other.strMD5().toLatin1() + "\r\n");
    EXPECT_TRUE(other.booDeCodificarFichero(sealed));

    other.strClave(QString(65, u'x')); // refused: the key stays
    EXPECT_EQ(machine.notices.last().title, "KVA");
    EXPECT_TRUE(other.booDeCodificarFichero(sealed));
    other.strClave("otra");
    EXPECT_FALSE(other.booDeCodificarFichero(sealed));
    EXPECT_TRUE(other.booClaveIncorrecta());

    clsKvaMD5 again;
    QByteArray changed = content(sealed);
    changed[4] = '9';
    EXPECT_FALSE(again.booDeCodificarFichero(file(changed)));
    EXPECT_EQ(again.intError(), -2);
    EXPECT_FALSE(again.booDeCodificarFichero(file("corto")));
    EXPECT_GT(again.intError(), 0);
}
