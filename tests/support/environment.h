#pragma once

#include "tests/support/recorded.h"

#include <QByteArray>
#include <QTemporaryDir>

#include <map>

namespace support {

// What every test that touches the machine starts with: empty settings, working and temporary
// folders of its own, a fixed clock and recorded notices. All of it ends with the object. What is
// installed is the tree that the build makes.
class Environment {
public:
    Environment();
    ~Environment();

    RecordedNotices notices;
    FixedClock clock;

    // A path in the test's own folder.
    QString path(const QString &name) const { return folder_.filePath(name); }

    // Another folder in place of the installed programs and data, below the test's own.
    void installIn(const QString &folder) { move("JV200_PROGRAM", path(folder)); }

private:
    void move(const char *variable, const QString &folder);

    QTemporaryDir folder_;
    std::map<QByteArray, QByteArray> previous_;
    core::NoticesScope noticesScope_;
    core::ClockScope clockScope_;
};

// The fixture of tests that need nothing else.
class Test : public testing::Test {
protected:
    Environment machine;
};

} // namespace support
