#pragma once

#include <QString>

namespace general {

// What all validators share. A text is analysed as soon as it is assigned; then the caller reads
// whether its shape is right, whether its value is right too, and the number of the fault (0 for
// none). Whatever else a validator finds reads as empty while the shape is wrong.
class clsValidacion {
public:
    const QString &strValor() const { return strValor_; }
    bool booFmt_Correcto() const { return formatCorrect_; }
    bool booVal_Correcto() const { return valueCorrect_; }
    int intError() const { return intError_; }

protected:
    clsValidacion() = default;
    ~clsValidacion() = default;

    // Takes a text of which nothing is known yet.
    void start(const QString &text);
    // Notes the number of a fault; always false.
    bool refuse(int error);
    // The shape is right. A right value leaves no error number behind.
    void accept(bool valueCorrect);

private:
    QString strValor_;
    bool formatCorrect_ = false;
    bool valueCorrect_ = false;
    int intError_ = 0;
};

// A number that was typed without its leading zeros gets them back: so many digits, a control
// letter behind them not counted. Behind a leading letter the zeros follow that letter.
QString padWithZeros(const QString &number, int digits);

} // namespace general
