#pragma once

#include "ZP200/FuncionesBasicas.h"
#include "ZP200/return/clsDeclaracionSociedades.h"
#include "ZP200/return/clsDefiniciones.h"
#include "ZP200/return/listasDeducciones.h"

namespace ZP200 {

// The records in which bar code and filing file carry a return: its header, its boxes by section,
// its lists row by row, their totals, the groups of companies and the ships.
class clsRegistrosPDF {
public:
    clsRegistrosPDF(clsDeclaracionSociedades &dec, const clsDefiniciones &definiciones,
                    const Version &version)
        : dec_(dec), definiciones_(definiciones), version_(version)
    {
    }

    // Adds all of them to the return. False when one could not be written.
    bool booGenerar(bool booInternet);

private:
    void generarCabecera(bool booInternet);
    void generarPartidas(const clsApartado &apartado);
    void generarFila(const clsDeclaracionSociedades::Fila &fila);
    void generarTotales(const ListaDeducciones &lista);
    void generarGrupos();
    void generarBuques();

    QString strValorCaja(const clsApartado::Caja &caja) const;
    QString strRegistro(const QStringList &formatos, const files::Values &valores) const;
    files::Values valores(const QString &objeto = {}) const;
    void guardar(const QString &propiedad, const QString &valor);

    clsDeclaracionSociedades &dec_;
    const clsDefiniciones &definiciones_;
    const Version &version_;
};

} // namespace ZP200
