#pragma once

#include "ZP200/clsMain.h"
#include "tests/ZP200/datafile.h"
#include "tests/support/environment.h"
#include "tests/support/windows/recorded.h"

// A run of the module with the files that the main program would give it.
class RunTest : public support::Test {
protected:
    // Answers the codes of the error file, without the first and the last.
    QStringList run(const DataFile &file, const QStringList &parameters = {});
    // What the run said of its end: 098 good, 099 failed.
    QString end() const { return codes_.value(codes_.size() - 1); }
    // The texts of the messages with a code.
    QString text(const QString &code) const;

    support::RecordedPrinters paper;
    windows::PrintersScope scope{paper};

private:
    QStringList codes_;
    QStringList lines_;
};
