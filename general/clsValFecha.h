#pragma once

#include "general/clsValidacion.h"

#include <QStringList>

namespace general {

enum tipFormatoFecha {
    tipffDDMMAAAA = 0, // day, month, year
    tipffaaaammdd = 1  // year, month, day
};

// Tells whoever gave no date how one is typed.
QString strComoSeEscribe(tipFormatoFecha format, bool booEuskera);

// Checks a typed date, with or without separators, and writes it in fixed forms. Years of one digit
// are 200x, those of two digits 2000 to 2029 or 1930 to 1999. Three digits are no year.
//
// intError, wrong shape: 1 day, 2 month, 3 year, 4 text behind the date. No date: 10 day, 11 month,
// 12 year too high, 13 year too low, 14 day 31 or 15 day 30 that the month lacks, 16 no leap year.
// A text of the right shape that is no date has its parts and forms all the same.
class clsValFecha : public clsValidacion {
public:
    using clsValidacion::strValor;
    void strValor(const QString &text);

    // Settings. A change analyses the text again.
    tipFormatoFecha Formato() const { return format_; }
    void Formato(tipFormatoFecha format);
    // Each character is a valid separator; without any, whatever is not a digit.
    const QString &strSeparadores_Validos() const { return separators_; }
    void strSeparadores_Validos(const QString &separators);
    // Bounds between 1500 and 2500 that stay in their order; others are ignored.
    int intAno_Menor_Valido() const { return firstYear_; }
    void intAno_Menor_Valido(int year);
    int intAno_Mayor_Valido() const { return lastYear_; }
    void intAno_Mayor_Valido(int year);

    // The parts as typed.
    const QString &strDia() const { return found_.day; }
    const QString &strMes() const { return found_.month; }
    const QString &strAno() const { return found_.year; }
    int intDia() const { return strDia().toInt(); }
    int intMes() const { return strMes().toInt(); }
    int intAno() const { return strAno().toInt(); }
    int intNum_Digitos_Dia() const { return static_cast<int>(strDia().size()); }
    int intNum_Digitos_Mes() const { return static_cast<int>(strMes().size()); }
    int intNum_Digitos_Ano() const { return static_cast<int>(strAno().size()); }
    bool booHay_Separador() const { return booFmt_Correcto() && strSeparador() != "0"; }
    const QString &strSeparador() const { return found_.separator; } // "0" for none

    // The parts in full.
    QString strDia_dd() const { return twoDigits(strDia()); }
    QString strMes_mm() const { return twoDigits(strMes()); }
    QString strAno_aa() const { return strAno_con_Siglo().right(2); }
    QString strAno_aaaa() const { return strAno_con_Siglo(); }
    const QString &strAno_con_Siglo() const { return found_.fullYear; }
    int intAno_con_siglo() const { return strAno_con_Siglo().toInt(); }

    QString strFecha_ddmmaa() const { return strDia_dd() + strMes_mm() + strAno_aa(); }
    QString strFecha_ddmmaaaa() const { return strDia_dd() + strMes_mm() + strAno_aaaa(); }
    QString strFecha_aammdd() const { return strAno_aa() + strMes_mm() + strDia_dd(); }
    QString strFecha_aaaammdd() const { return strAno_aaaa() + strMes_mm() + strDia_dd(); }
    QString strFecha() const; // with the full year, in the order of Formato

    // The same with a separator: the one given, else the one typed, else "/".
    QString strFechaS_ddmmaa(const QString &separator = {}) const;
    QString strFechaS_ddmmaaaa(const QString &separator = {}) const;
    QString strFechaS_aammdd(const QString &separator = {}) const;
    QString strFechaS_aaaammdd(const QString &separator = {}) const;
    QString strFechaS() const;

private:
    struct Found {
        QString day;
        QString month;
        QString year;
        QString fullYear;
        QString separator;
    };
    int analyse(Found &found) const;
    int calendarError() const;
    bool isSeparator(QChar character) const;
    void analyseAgain() { strValor(QString(strValor())); }
    QString separated(const QStringList &parts, const QString &separator) const;
    static QString twoDigits(const QString &part)
    {
        return part.isEmpty() ? part : part.rightJustified(2, u'0');
    }

    tipFormatoFecha format_ = tipffDDMMAAAA;
    QString separators_ = QStringLiteral("/-.");
    int firstYear_ = 1500;
    int lastYear_ = 2500;
    Found found_;
};

} // namespace general
