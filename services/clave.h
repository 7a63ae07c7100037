#pragma once

#include <QAnyStringView>

#include <concepts>

namespace services {

// Which item of a record: its name, in any letter case, or its position from 1. Lives no longer
// than the text it was made from.
class Clave {
public:
    Clave(std::integral auto posicion) : posicion_(static_cast<int>(posicion)) {}
    template<class Text>
    requires(std::constructible_from<QAnyStringView, const Text &> && !std::integral<Text>)
        Clave(const Text &nombre)
        : nombre_(nombre), porNombre_(true)
    {
    }

    bool porNombre() const { return porNombre_; }
    QAnyStringView nombre() const { return nombre_; }
    int posicion() const { return posicion_; }

private:
    QAnyStringView nombre_;
    int posicion_ = 0;
    bool porNombre_ = false;
};

} // namespace services
