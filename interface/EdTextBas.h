#pragma once

#include <QString>

#include <optional>

// What the keys do in a field, for each kind of field.
namespace interface {

enum Caracteres {
    carTodos = 0,
    carSinNumeros = 1,
    carNumeros = 2,
    carSinSignos = 3, // letters and digits
};

struct typFiltroTexto {
    int Caracteres = carTodos;
    bool Mayusculas = false;
};

struct typFiltroNumero {
    bool Signo = true;
    int Enteros = 0; // digits before the separator; 0: no limit
    int Decimales = 0;
    QChar SeparadorDecimal = u',';
    bool Miles = true; // shown with points between its thousands
};

struct typFiltroFecha {
    QChar SeparadorFecha = u'/';
    QString Mascara = QStringLiteral("##/##/####"); // "#" for a digit
};

// What was typed behind digits and is not in the text. A blank keeps those that follow apart as a
// point does, "1 415"; any other sign or letter ends the number: "12/14".
enum class Corte { Ninguno, Blanco, Signo };

// A text that is being edited, with what is selected in it or where the caret stands.
struct Edicion {
    QString texto{};
    int inicio = 0;
    int longitud = 0;
    // Its last point was typed, and can still be one or the other: "1.41" is 1,41 until another
    // digit makes it 1.415.
    bool punto = false;
    Corte corte = Corte::Ninguno;
};

// The caret stands behind a digit and a sign or letter that was not taken.
bool cortada(const Edicion &edicion);

// The text after a key or a paste, which take the place of what is selected; none when they are
// refused.
std::optional<Edicion> teclear(const typFiltroTexto &filtro, const Edicion &antes, QChar tecla);
std::optional<Edicion> teclear(const typFiltroNumero &filtro, const Edicion &antes, QChar tecla);
std::optional<Edicion> teclear(const typFiltroFecha &filtro, const Edicion &antes, QChar tecla);
std::optional<Edicion> pegar(const typFiltroTexto &filtro, const Edicion &antes, QString texto);
std::optional<Edicion> pegar(const typFiltroNumero &filtro, const Edicion &antes, QString texto);
std::optional<Edicion> pegar(const typFiltroFecha &filtro, const Edicion &antes, QString texto);

// The number after Backspace, or Delete; none when it is refused. What is between digits, and would
// make the amount a hundred times as large, is not deleted.
std::optional<Edicion> borrar(const typFiltroNumero &filtro, Edicion antes, bool atras);

// A number that is being edited may hold points between its thousands. They say nothing.
QString sinMiles(const typFiltroNumero &filtro, QString texto);
// Nor do the signs in the number of a person.
QString sinSignos(const typFiltroTexto &filtro, QString texto);

// A date laid out on its mask, without the digits that are selected.
Edicion preparada(const typFiltroFecha &filtro, const Edicion &antes);

// A date from which characters were deleted at the caret: blanks take their place, so that the
// others keep theirs.
QString completar(const typFiltroFecha &filtro, const QString &texto, int cursor);

} // namespace interface
