#include "tests/support/damage.h"

#include "platform/core/database.h"

#include <QFile>

#include <gtest/gtest.h>

void support::spoilIndex(const QString &file, const QString &index)
{
    core::Database database;
    ASSERT_EQ(database.open(file), core::Database::Opening::Opened);
    const auto place = database.query("SELECT rootpage * page_size - 1 FROM sqlite_schema, "
                                      "pragma_page_size WHERE name = ?",
                                      {index});
    ASSERT_EQ(place.count(), 1);
    database.close();
    // The first entry ends with the page.
    QFile bytes(file);
    ASSERT_TRUE(bytes.open(QFile::ReadWrite) && bytes.seek(place[1][1].toInt()));
    char last = 0;
    ASSERT_TRUE(bytes.getChar(&last) && bytes.seek(place[1][1].toInt()));
    ASSERT_TRUE(bytes.putChar(static_cast<char>(last ^ 1)));
}
