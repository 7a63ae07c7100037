#include "platform/core/textfile.h"

#include <QDirIterator>
#include <QRegularExpression>

#include <gtest/gtest.h>
#include <set>

// Every message that the print module names is installed, and none is without use.
TEST(Messages, AreThoseThatTheProgramNames)
{
    // Records and sections of the data file look alike.
    const std::set<QString> others = {"000", "050", "090", "092", "093",
                                      "097", "170", "172", "173", "174"};
    std::set<QString> named;
    static const QRegularExpression code("\"(\\d{3})\"");
    for (const char *folder : {"/../../ZP200", "/../../printing"}) {
        QDirIterator sources(TEST_FOLDER + QString(folder), {"*.cpp", "*.h"}, QDir::Files,
                             QDirIterator::Subdirectories);
        while (sources.hasNext())
            for (const QString &line : core::readLines(sources.next(), core::Encoding::Utf8))
                for (auto found = code.globalMatch(line); found.hasNext();)
                    if (const QString one = found.next().captured(1); !others.contains(one))
                        named.insert(one);
    }
    std::set<QString> installed;
    for (const QString &line : core::readLines(PROGRAM_FOLDER "/MODIMP/_TAB/MENSAJES_200.TXT"))
        installed.insert(line.section(u'|', 0, 0));
    for (const QString &one : named)
        EXPECT_TRUE(installed.contains(one)) << one.toStdString() << " is not installed";
    for (const QString &one : installed)
        EXPECT_TRUE(named.contains(one)) << one.toStdString() << " is never said";
}
