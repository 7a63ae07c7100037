#pragma once

#include <QByteArray>
#include <QString>

// What file servers do differently from a disk. Not for other folders.
namespace core {

// Whether a file or folder lies on a server, or on anything else that may lose its connection; also
// when the system cannot tell.
bool onServer(const QString &path);

// Whether an open file lies on an SMB server. The name of a file that is removed there comes free
// only when nobody has it open any more, and the server may remember a lost connection for long.
bool onSmb(int handle);

// Whether an open file still answers. When a lost connection has cost it its server, Linux goes on
// with what it remembers, and grants locks that nobody else hears of.
bool answers(int handle);

// Lets the database engine use files on servers, with calls of ours in place of its own. False, and
// a line in the log, when it does not take one of them.
bool letEngineUseServers();

// Gives a complete file the name of another one, which is replaced, if there is one. Answers like
// the system's rename.
int takePlace(const QByteArray &made, const QByteArray &name);
// On some servers the old file waits meanwhile under a name that begins like this, followed by a
// number, "-" and its own name. It stays there when the program is killed.
inline constexpr char asideOf[] = ".old-";

} // namespace core
