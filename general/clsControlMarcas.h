#pragma once

namespace general {

// Which ticks of the tax regimes may stand together. A tick is known by its box.
class clsControlMarcas {
public:
    int intCount() const;
    int lngContador(int position) const; // the box at a position from 1; -1 for none
    // A box that the table lacks excludes no other.
    bool booCompruebaIncomp(int box1, int box2) const; // true: both may be ticked
};

} // namespace general
