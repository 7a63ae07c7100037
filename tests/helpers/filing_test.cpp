#include "general/clsCompresorZip.h"
#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "platform/core/textfile.h"
#include "printing/helpers/clsGestor_XML.h"
#include "printing/helpers/clsMD5.h"
#include "tests/support/environment.h"

using namespace helpers;

namespace {

class Filing : public support::Test {
protected:
    Filing()
    {
        const core::IniFile settings(core::joinPath(core::sharedSettingsFolder(), "KVA.INI"));
        settings.write("Sello", "Clave", "CLAVE");
        datos.add(" 12,50", "K_125");
        datos.add("Año <1>", "K_7");
    }
    QString layout(const QStringList &lines = {})
    {
        const QString path = machine.path("formato.txt");
        core::writeLines(path,
                         QStringList{"RC|FCREAC|0|", "RC|HCREAC", "RC|HASH", "R0|VER||1.0",
                                     "RI|NOMBRE|7", "RP_200|TOTAL|125||||S|s|", "RP_200|NADA|9|V"} +
                             lines);
        return path;
    }
    void prepare(clsGestor_XML &gestor)
    {
        gestor.strNomRegistroP("RP_200");
        ASSERT_TRUE(gestor.booCargarFormato(layout()));
        gestor.AddDeclaracion(datos, {"A01", "A02"});
    }

    files::Values datos;
    QString target = machine.path("envio.zip");
};

} // namespace

TEST_F(Filing, HoldsTheReturnInASealedEnvelope)
{
    clsGestor_XML gestor;
    prepare(gestor);
    ASSERT_TRUE(gestor.booGenerarFichero(target, datos));
    EXPECT_EQ(machine.notices.count(), 0);

    const QStringList lines = core::readLines(gestor.strKVANET());
    const QString digest = lines[4].sliced(6).chopped(7);
    EXPECT_EQ(lines, QStringList({"<ENVIO>",
                                  "<RC>",
                                  "<FCREAC>20040701</FCREAC>",
                                  "<HCREAC>103000</HCREAC>",
                                  "<HASH>" + digest + "</HASH>",
                                  "</RC>",
                                  "<R0>",
                                  "<VER>1.0</VER>",
                                  "</R0>",
                                  "<RD NUMERO='1'>",
                                  "<DECLAR NAME='1'>",
                                  "<RI>",
                                  "<NOMBRE>Año <1></NOMBRE>",
                                  "</RI>",
                                  "<RP>",
                                  "<CMP ID='TOTAL' IMP='S' PRC='S'> 12,50</CMP>",
                                  "<CMP ID='NADA' IMP='N' PRC='N' />",
                                  "</RP>",
                                  "</DECLAR>",
                                  "</RD>",
                                  "<DATOS>",
                                  "<REG NAME='1'>",
                                  "<SUBREG ORDEN='1'>A01</SUBREG>",
                                  "<SUBREG ORDEN='2'>A02</SUBREG>",
                                  "</REG>",
                                  "</DATOS>",
                                  "</ENVIO>"}));

    const QByteArray text = core::ByteFile(gestor.strKVANET()).readAll();
    const qsizetype begin = text.indexOf("<R0>");
    const qsizetype end = text.indexOf("</DATOS>") + 8;
    clsMD5 md5;
    md5.MD5Update(QByteArray("CLAVE").leftJustified(64, ' '));
    md5.MD5Update(QByteArray(text.sliced(begin, end - begin)));
    md5.MD5Final();
    EXPECT_EQ(md5.GetValues(), digest);

    core::createFolder(machine.path("fuera"));
    general::clsCompresorZip zip;
    ASSERT_TRUE(zip.booDescomprimir(target, machine.path("fuera")));
    EXPECT_EQ(core::ByteFile(zip.strArchivo(1)).readAll(), text);
    EXPECT_EQ(core::listFiles(core::temporaryFolder()), QStringList()) << "tax data stayed behind";
}

TEST_F(Filing, LeavesNoArchiveThatLacksSomething)
{
    {
        clsGestor_XML many;
        prepare(many);
        many.AddDeclaracion(datos, {});
        many.lngMaxDeclaraciones(1);
        EXPECT_FALSE(many.booGenerarFichero(target, datos));
        EXPECT_EQ(many.strCodigoError(), "E1");
    }
    {
        clsGestor_XML large;
        prepare(large);
        large.lngMaxTamaño(10);
        EXPECT_FALSE(large.booGenerarFichero(target, datos));
        EXPECT_EQ(large.strCodigoError(), "E2");
        EXPECT_FALSE(core::fileExists(target));
    }
    core::createFile(target); // of an earlier run
    {
        clsGestor_XML incomplete;
        prepare(incomplete);
        incomplete.strNomRegistroP("RP_201");
        incomplete.AddDeclaracion(datos, {});
        EXPECT_FALSE(incomplete.booGenerarFichero(target, datos));
        EXPECT_EQ(incomplete.strCodigoError(), "");
        EXPECT_EQ(machine.notices.last().title, "Generar sección");
    }
    EXPECT_TRUE(core::fileExists(target));

    clsGestor_XML twice;
    EXPECT_FALSE(twice.booCargarFormato(layout({"R0|OTRO"})));
    EXPECT_EQ(machine.notices.last().title, "Cargar formatos");
}
