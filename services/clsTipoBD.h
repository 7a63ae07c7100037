#pragma once

#include "platform/core/value.h"

#include <QString>

namespace services {

// How a value is written into a database, by its key: "TX" text, "NE" whole number, "ND" and "NB"
// numbers with decimals.
class clsTipoBD {
public:
    explicit clsTipoBD(QString strClave = {}) : strClave_(std::move(strClave)) {}

    const QString &strClave() const { return strClave_; }

    // The SQL literal of a value in stored text form; NULL for a blank one.
    QString strXtoSQLValor(const QString &strXValor) const;
    // The same value for a "?" of a statement; error 13 for a number that is none.
    core::Value varXtoSQLValor(const QString &strXValor) const;

private:
    QString strClave_;
};

} // namespace services
