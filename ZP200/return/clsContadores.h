#pragma once

#include <QString>

#include <map>

namespace ZP200 {

// A box has two numbers: the one on the printed form, by which the data file names it, and its
// counter, by which everything else here knows it.
enum class Partida : int {};

// Which counter a box has, by kind of company, and how its value is written: from the installed
// counters file.
class clsContadores {
public:
    bool booCargar(const QString &fichero);

    // "N" ordinary and simplified returns, "B" credit institutions, "A" insurers. False without
    // such a box.
    bool booObtenerContador(QChar tipo, Partida partida, int &contador) const;
    // The number on the form; 0 for none.
    int intPartida(int contador) const;
    // A pattern such as "0000"; empty for most boxes.
    QString strFormatoEspecial(int contador) const;

private:
    struct Caja {
        int partida;
        QString formato;
    };

    std::map<std::pair<char16_t, int>, int> contadores_;
    std::map<int, Caja> cajas_;
};

} // namespace ZP200
