#pragma once

#include "platform/core/collection.h"

#include <QString>

#include <memory>

namespace services {

class clsTipoPublico;

// A column of a grid, edit grid or list view.
struct clsDefGridItem {
    bool booEditable = true;
    int intIndex = 0; // position among all rows of the definition, from 1
    QString strOrigenDato{};
    std::shared_ptr<const clsTipoPublico> objTipoDato{};
    int lngAncho = 0;
    bool booFijo = false;
    bool booIndice = false; // shows the number of the row
    QString strEtiqueta{};
    bool booCabecera = false; // the header row of the definition, no column
    bool booDeSalida = false;
    int intMaxLong = 0;
};

// In order; the columns of an edit grid also by the item that they show.
using DefGrid = core::Collection<clsDefGridItem>;

} // namespace services
