#pragma once

#include "ZP200/return/clsDeclaracionSociedades.h"

namespace ZP200 {

// The documents that have to accompany a return.
class clsJustificantes {
public:
    // The installed catalogue: "J02 | Spanish | Basque" a line.
    bool booCargarJustificantes(const QString &fichero);

    // Finds out which of them a return needs, puts their texts into its boxes for the printed form,
    // and writes them in its language into files, one a line.
    bool booCalcularJustificantesNecesarios(clsDeclaracionSociedades &dec,
                                            const QStringList &ficheros) const;

private:
    struct Textos {
        QString castellano;
        QString euskera;
    };

    std::map<QString, Textos> colJustificantes_;
};

} // namespace ZP200
