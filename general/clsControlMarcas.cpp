#include "general/clsControlMarcas.h"

#include <algorithm>
#include <iterator>

namespace general {
namespace {

struct Row {
    int box;
    const char *cells; // one a box, in the order of the rows
};

// S: may stand together, N: exclude each other. Only the cells right of the diagonal count.
constexpr Row rows[] = {
    {18, "XNNNNNNNSSSSNSSNNNNSSSNNNNNN"},   {19, "XXNNNNNNSSSSNSSNNNNSSSNNNNNN"},
    {20, "XXXNNNNNSSSSNSSNNNNNNNNNNNNN"},   {21, "XXXXNNNNSNSSNSSNNSNNNNNNNNNN"},
    {23, "XXXXXSSNSSSSSSSNNNNNNNSNNNNN"},   {24, "XXXXXXSNSSSSSSSNSSSNNNSNNNNS"},
    {25, "XXXXXXXNSSSSSSSNSSSSSSSSSSNS"},   {27, "XXXXXXXXSSSSSSSNNNNSSSSNNNNN"},
    {28, "XXXXXXXXXSSSSSSSSSSSSSSSSSSS"},   {29, "XXXXXXXXXXSSSSSNSSSNNNNSSSNS"},
    {30, "XXXXXXXXXXXNSSSSSSSSSSSSSSSS"},   {31, "XXXXXXXXXXXXSSSSSSSSSSSSSSSS"},
    {32, "XXXXXXXXXXXXXSSSSSSSSSSSSSSS"},   {34, "XXXXXXXXXXXXXXSSSSSSSSSSSSSS"},
    {35, "XXXXXXXXXXXXXXXSSSSSSSSSSSSS"},   {36, "XXXXXXXXXXXXXXXXSNNNNNNNNNNN"},
    {37, "XXXXXXXXXXXXXXXXXNNSSSSNNNNN"},   {38, "XXXXXXXXXXXXXXXXXXNSSSSNNNNN"},
    {39, "XXXXXXXXXXXXXXXXXXXNNNSNNNNN"},   {40, "XXXXXXXXXXXXXXXXXXXXNNNNNNNS"},
    {41, "XXXXXXXXXXXXXXXXXXXXXNNNNNNS"},   {42, "XXXXXXXXXXXXXXXXXXXXXXNNNNSS"},
    {1353, "XXXXXXXXXXXXXXXXXXXXXXXSSSSS"}, {1882, "XXXXXXXXXXXXXXXXXXXXXXXXNNNS"},
    {1883, "XXXXXXXXXXXXXXXXXXXXXXXXXNNS"}, {1884, "XXXXXXXXXXXXXXXXXXXXXXXXXXNS"},
    {1885, "XXXXXXXXXXXXXXXXXXXXXXXXXXXN"}, {1886, "XXXXXXXXXXXXXXXXXXXXXXXXXXXX"},
};

} // namespace

int clsControlMarcas::intCount() const
{
    return static_cast<int>(std::size(rows));
}

int clsControlMarcas::lngContador(int position) const
{
    return position >= 1 && position <= intCount() ? rows[position - 1].box : -1;
}

bool clsControlMarcas::booCompruebaIncomp(int box1, int box2) const
{
    const auto find = [](int box) { return std::ranges::find(rows, box, &Row::box); };
    const auto row = find(std::min(box1, box2));
    const auto column = find(std::max(box1, box2));
    if (box1 == box2 || row == std::end(rows) || column == std::end(rows))
        return true;
    return row->cells[column - std::begin(rows)] == 'S';
}

} // namespace general
