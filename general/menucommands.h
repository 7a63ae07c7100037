#pragma once

#include <string_view>

namespace general {

// What the entry of a menu can do besides opening a page: the commands of the main program, as the
// sheets name them.
inline constexpr std::string_view MENU_COMMANDS[] = {
    "ABRIR",          "ABRIR_MENU_01", "ABRIR_MENU_02",
    "ABRIR_MENU_03",  "ABRIR_MENU_04", "ABRIR_MENU_05",
    "ABRIR_MENU_06",  "ATCONSULTAS",   "CERRAR-DECLARACION",
    "GUARDARCOPIA",   "IDIOMACAS",     "IDIOMAEUS",
    "RECTIFICACION",  "RECURSO",       "REQUERIMIENTO",
    "RESTAURARCOPIA", "SALIR",         "VENTANA_INFORMATIVA"};

} // namespace general
