#pragma once

// The boxes that are read or written in the file of a return that is not loaded. They are named
// like their items, if they have one.
namespace models::partida {

enum Partida : int {
    CIF = 1,
    APEL_NOM = 2,
    COD_PRO = 12,
    PER_FIJO = 16,
    ENT_TRAN_FIS = 27,
    BANCO = 37,
    ASEGURADORA = 38,
    FECHA_1 = 69,
    FECHA_2 = 70,
    FECHA_3 = 71,
    PROVINCIA = 76,
    TRANSPARENCIA_1 = 88, // only of a transparent entity
    BASE_IMPONIBLE = 437, // of last year's return
    FECHA_INI = 482,
    FECHA_FIN = 483,
    DET1_EJER_ANT1 = 637, // last year's return has these three one box further on
    DET2_EJER_ANT1 = 641,
    TOTAL_EJER_ANT1 = 645,
    MODELO = 1213,
    TRANSPARENCIA_2 = 1214, // only of a transparent entity
    PRINT_FECHA = 1221,
    FICHERO_ANTERIOR = 1229,
    PRINT_HORA = 1346,
    APLICACION_BASES = 1887, // "A" when the lines are applied automatically
    APLICACION_DOBLE_IMPOSICION = 1888,
};

} // namespace models::partida
