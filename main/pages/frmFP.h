#pragma once

#include "main/pages/program.h"

namespace pages {

// How a return filed over the Internet is paid.
struct FormaPago {
    enum Modo { Cancelada, CartaDePago, Domiciliacion };
    Modo modo = Cancelada;
    std::shared_ptr<services::clsRegistro> cuenta; // as DATOS_BAN, of a direct debit
};

// Asks the user, who may change the account of the return there; the return itself stays as it is.
FormaPago elegirFormaPago(Program &program);

} // namespace pages
