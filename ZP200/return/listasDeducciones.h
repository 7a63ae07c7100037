#pragma once

#include <array>

namespace ZP200 {

// The lists of deductions, deferrals and negative bases ("A101" to "A107"): where each has its
// values. 0 is none.
struct ListaDeducciones {
    // Generated, applied and pending.
    using Importes = std::array<int, 3>;

    const char *tipo;

    // Its columns, by their counters, as far as they are checked.
    struct {
        int ejercicio;
        int normativa;
        int concepto;
        int primerEjercicio;
        int ultimoEjercicio;
        Importes importes;
    } columnas;

    // The boxes with what arose this year, and with the totals of all years. Where a row of the
    // data file holds this year's, its rule, concept and last year have boxes too.
    Importes actual;
    std::array<int, 3> datosActual;
    Importes total;
    // Those that this year's boxes add up, where no page fills them.
    int sumandos[3][4];
};

inline constexpr ListaDeducciones LISTAS_DEDUCCIONES[] = {
    {"A101", {5200, 0, 5301, 0, 0, {5202, 5203, 5204}}, {}, {}, {1816, 1817, 1818}, {}},
    {"A102",
     {5205, 5206, 5302, 0, 0, {5208, 5209, 5210}},
     {1795, 1796, 1797},
     {1793, 1898, 1794},
     {1798, 1799, 1800},
     {}},
    {"A103",
     {5211, 5212, 6026, 0, 0, {5214, 5215, 5216}},
     {1809, 1810, 1811},
     {1807, 1899, 1808},
     {1812, 1813, 1814},
     {}},
    {"A104",
     {5217, 5218, 5219, 0, 5221, {5222, 5223, 5224}},
     {1831, 1832, 1833},
     {},
     {1871, 1872, 1873},
     {{619, 1184, 509, 506}, {620, 1185, 510, 507}, {621, 1186, 511, 508}}},
    {"A105",
     {5225, 5226, 5227, 0, 5228, {5229, 5230, 5231}},
     {1842, 1843, 1844},
     {},
     {1845, 1846, 1847},
     {{648}, {649}, {650}}},
    {"A106", {5232, 5233, 5234, 5236, 5237, {5238, 5239, 5240}}, {}, {}, {1857, 1858, 1859}, {}},
    {"A107", {5241, 5242, 5243, 5244, 5245, {5246, 5247, 5248}}, {}, {}, {1868, 1869, 1870}, {}},
};

} // namespace ZP200
