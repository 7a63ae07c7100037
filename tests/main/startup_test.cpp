#include "main/filing/funciones.h"
#include "main/program/clsGestorUltimasDec.h"
#include "main/program/frmMsgInformativo.h"
#include "main/program/version.h"
#include "platform/core/files.h"
#include "platform/windows/form.h"
#include "platform/windows/menu.h"
#include "tests/support/environment.h"
#include "tests/support/windows/user.h"

using program::clsGestorUltimasDec;
using program::Version;

TEST(Version, OnlyATestBuildShowsItsRevision)
{
    EXPECT_EQ((Version{1, 2, 0}.strMensajeVersion()), "v1.2");
    EXPECT_EQ((Version{1, 2, 5}.strMensajeVersion()), "v1.2.5(Pruebas)");
}

TEST(Number, IsSplitIntoFixedDigits)
{
    const struct {
        const char *value;
        int whole;
        int decimals;
        QStringList parts;
    } cases[] = {{"1234,5", 6, 2, {"+", "001234", "50"}},
                 {"1234,5", 3, 2, {"+", "234", "50"}},
                 {"-7.125", 0, 2, {"-", "7", "12"}},
                 {"", 2, 0, {"+", "00", ""}}};
    for (const auto &[value, whole, decimals, parts] : cases) {
        const auto number = filing::DescomponerNumero(value, whole, decimals);
        EXPECT_EQ(QStringList({number.strSigno, number.strEnteros, number.strDecimales}), parts)
            << value;
    }
}

class RecentReturns : public support::Test {
protected:
    struct Menu : windows::Form {
        Menu() : Form("frmMain")
        {
            for (int i = 2; i <= 8; ++i)
                addMenu("mnuDeclaracion", i);
        }
        QStringList entries()
        {
            QStringList shown;
            for (int i = 2; i <= 7; ++i)
                if (control("mnuDeclaracion", i).visible())
                    shown.append(control("mnuDeclaracion", i).caption());
            return shown;
        }
    };

    void SetUp() override
    {
        core::createFolder(folder);
        for (const char letter : QByteArray("ABCDEFG"))
            core::createFile(folder + "/2003" + letter + ".S03");
    }

    const QString folder = machine.path("DATOS");
    const core::IniFile ini{machine.path("JV200_2003.INI")};
};

TEST_F(RecentReturns, SixStandInTheMenuTheLatestFirst)
{
    Menu menu;
    {
        clsGestorUltimasDec recent(ini, folder);
        recent.CargarMenu(menu);
        EXPECT_TRUE(menu.entries().isEmpty());
        EXPECT_FALSE(menu.control("mnuDeclaracion", 8).visible());

        for (const char letter : QByteArray("ABCDEFG"))
            recent.RegistrarDeclaracion(QString("2003%1.S03").arg(letter),
                                        QString("Empresa %1").arg(letter));
        recent.RegistrarDeclaracion(" 2003c.s03 ", "Uno & Dos");
        recent.RegistrarDeclaracion("2003B.S03", ""); // without a name it stays where it is
        recent.CargarMenu(menu);
        EXPECT_EQ(menu.entries(),
                  QStringList({"&1.- Uno && Dos", "&2.- Empresa G", "&3.- Empresa F",
                               "&4.- Empresa E", "&5.- Empresa D", "&6.- Empresa B"}));
        EXPECT_EQ(recent.strObtenerDeclaracion(1), "2003C.S03");
        EXPECT_EQ(recent.strObtenerDeclaracion(0), "");
        EXPECT_EQ(recent.strObtenerDeclaracion(12), "");
    }
    // The next start has six of them, without those whose file is gone.
    core::deleteFile(folder + "/2003G.S03");
    clsGestorUltimasDec recent(ini, folder);
    recent.CargarMenu(menu);
    EXPECT_EQ(menu.entries(), QStringList({"&1.- Uno && Dos", "&2.- Empresa F", "&3.- Empresa E",
                                           "&4.- Empresa D", "&5.- Empresa B"}));
    EXPECT_TRUE(menu.control("mnuDeclaracion", 8).visible());
    recent.EliminarEntrada(1);
    recent.EliminarEntrada(5);
    EXPECT_EQ(recent.ObtenerDatos(1).strDescripcion, "Empresa F");
    EXPECT_EQ(recent.ObtenerDatos(5).strFichero, "");
}

TEST_F(RecentReturns, StayWhenTheSettingsCouldNotBeRead)
{
    clsGestorUltimasDec(ini, folder).RegistrarDeclaracion("2003A.S03", "Empresa A");
    const QString aside = machine.path("aside");
    core::moveFile(ini.path(), aside);
    ASSERT_TRUE(QFile::link(ini.path(), ini.path()));
    {
        const clsGestorUltimasDec recent(ini, folder);
        core::moveFile(aside, ini.path());
    }
    EXPECT_EQ(clsGestorUltimasDec(ini, folder).strObtenerDeclaracion(1), "2003A.S03");
}

using InformationWindow = support::Test;

TEST_F(InformationWindow, StaysAwayOnceTheUserSaidSo)
{
    support::User user;
    user.when("frmMsgInformativo", [&] {
        user.click("chk");
        user.press("Return");
    });
    program::frmMsgInformativo("C").Mostrar(true);
    program::frmMsgInformativo again("C");
    again.Mostrar(true);
    EXPECT_EQ(again.Estado(), windows::espSinCargar);
}
