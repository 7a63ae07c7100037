#pragma once

#include "files/clsProcesadorFicheros.h"

#include <QStringList>

// Data files of returns as the main program writes them, made from the formats that are installed.
class DataFile {
public:
    DataFile();

    // A record with some of its fields: add("A042A1", {"NIF=12345678Z", "FJ=F"}).
    DataFile &add(const QString &type, const QStringList &fields = {});
    // A record as it stands in the file.
    DataFile &line(const QString &record);
    // An amount in cents, by the number of its box on the form.
    DataFile &amount(int box, qint64 cents);
    // Another value in the first record of a type.
    DataFile &change(const QString &type, const QString &field);
    DataFile &append(const DataFile &other)
    {
        lines_ += other.lines_;
        return *this;
    }
    // Without the records that begin so.
    DataFile &remove(const QString &beginning);

    const QStringList &lines() const { return lines_; }
    QString write(const QString &path) const;

private:
    static void put(QString &record, const QString &type, const QString &field);
    static const files::clsProcesadorFicheros &formats();

    QStringList lines_;
};

// A small company: 270.000 in its bank, 70.000 earned, 24.000 to pay.
DataFile ordinaryReturn();
// 7.000 earned; 600 come back to its account.
DataFile simplifiedReturn();
