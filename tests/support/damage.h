#pragma once

#include <QString>

#include <functional>

namespace support {

// Changes one bit in an index of a database file, so that it leads to one of its rows no longer.
void spoilIndex(const QString &file, const QString &index);

// Overwrites the first page of a table. The file opens all the same, but nothing is read from it.
void spoilTable(const QString &file, const QString &table);

// What a lost connection to a file server leaves: this process has the file open, but it answers no
// more, and its locks are gone.
void loseConnection(const QString &file);

// The next saving into a database is complete, but the answer of its server is lost, and something
// else happens at the same moment.
void loseAnswer(std::function<void()> meanwhile = {});

// The next read from a database fails, or one behind it, and no other one.
void failRead(int behind = 0);

} // namespace support
