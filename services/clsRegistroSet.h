#pragma once

#include "platform/core/database.h"
#include "services/clsAccesoBD.h"
#include "services/clsRegistro.h"

#include <memory>
#include <optional>

namespace services {

enum bdRstTipoLectura { bdRstUniDireccional, bdRstBiDireccional };

// The rows of a query, one at a time: the caller's record is filled again from each row. Made by
// clsConexionBD::objCrearRegistroSet; after a failed query everything but Cerrar is error 91.
//
//     for (auto filas = conexion.objCrearRegistroSet(registro, acceso); !filas.Eof();
//     filas.MoveNext())
//         mostrar(*registro);
class clsRegistroSet {
public:
    clsRegistroSet(std::shared_ptr<clsRegistro> registro, clsAccesoBD acceso,
                   std::optional<core::Rows> filas, bdRstTipoLectura tipo);

    int lngCurrentReg() const { return lngCurrentReg_; } // from 1; 0 when there were no rows
    const std::shared_ptr<clsRegistro> &objRegistro() const { return objRegistro_; }
    bool Bof() const;
    bool Eof() const;

    // Past the last row, or before the first, the record is empty.
    void MoveNext();
    void MovePrevious();
    void Move(int lngRow);
    // These leave the record as it is until the next move.
    void MoveFirst();
    void MoveLast();
    void Cerrar();

private:
    const core::Rows &filas() const;
    void ir(int fila);

    std::shared_ptr<clsRegistro> objRegistro_;
    clsAccesoBD acceso_;
    std::optional<core::Rows> filas_;
    bdRstTipoLectura tipo_;
    int fila_ = 0; // where the rows stand
    int lngCurrentReg_ = 0;
};

} // namespace services
