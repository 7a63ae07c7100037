#pragma once

#include <QString>

#include <optional>

// What the keys do in a field, for each kind of field.
namespace interface {

enum Caracteres { carTodos = 0, carSinNumeros = 1, carNumeros = 2 };

struct typFiltroTexto {
    int Caracteres = carTodos;
    bool Mayusculas = false;
};

struct typFiltroNumero {
    bool Signo = true;
    int Enteros = 0; // digits before the separator; 0: no limit
    int Decimales = 0;
    QChar SeparadorDecimal = u',';
};

struct typFiltroFecha {
    QChar SeparadorFecha = u'/';
    QString Mascara = QStringLiteral("##/##/####"); // "#" for a digit
};

// A text that is being edited, with what is selected in it or where the caret stands.
struct Edicion {
    QString texto{};
    int inicio = 0;
    int longitud = 0;
};

// The text after a key or a paste, which take the place of what is selected; none when they are
// refused.
std::optional<Edicion> teclear(const typFiltroTexto &filtro, const Edicion &antes, QChar tecla);
std::optional<Edicion> teclear(const typFiltroNumero &filtro, const Edicion &antes, QChar tecla);
std::optional<Edicion> teclear(const typFiltroFecha &filtro, const Edicion &antes, QChar tecla);
std::optional<Edicion> pegar(const typFiltroTexto &filtro, const Edicion &antes, QString texto);
std::optional<Edicion> pegar(const typFiltroNumero &filtro, const Edicion &antes, QString texto);
std::optional<Edicion> pegar(const typFiltroFecha &filtro, const Edicion &antes, QString texto);

// A date from which characters were deleted at the caret: blanks take their place, so that the
// others keep theirs.
QString completar(const typFiltroFecha &filtro, const QString &texto, int cursor);

} // namespace interface
