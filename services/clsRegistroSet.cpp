#include "services/clsRegistroSet.h"

#include "platform/core/steps.h"

namespace services {

clsRegistroSet::clsRegistroSet(std::shared_ptr<clsRegistro> registro, clsAccesoBD acceso,
                               std::optional<core::Rows> filas, bdRstTipoLectura tipo)
    : objRegistro_(std::move(registro)), acceso_(std::move(acceso)), filas_(std::move(filas)),
      tipo_(tipo)
{
    if (filas_ && !filas_->isEmpty())
        MoveNext();
    else
        fila_ = 1;
}

const core::Rows &clsRegistroSet::filas() const
{
    return filas_ ? *filas_ : throw core::Error(core::Error::NoObject);
}

bool clsRegistroSet::Bof() const
{
    return filas().isEmpty() || fila_ < 1;
}

bool clsRegistroSet::Eof() const
{
    return fila_ > filas().count();
}

void clsRegistroSet::ir(int fila)
{
    if (fila < fila_ && tipo_ == bdRstUniDireccional)
        throw core::Error(core::Error::InvalidCall);
    fila_ = qBound(0, fila, filas().count() + 1);
}

void clsRegistroSet::Move(int lngRow)
{
    const bool fuera = lngRow > 0 ? Eof() : lngRow < 0 && Bof();
    if (!fuera)
        ir(fila_ + lngRow);
    objRegistro_->Clear();
    if (fuera || fila_ < 1 || Eof())
        return;
    acceso_.LLenarRegistro(*objRegistro_, filas()[fila_]);
    lngCurrentReg_ = fila_;
}

void clsRegistroSet::MoveNext()
{
    core::Steps::silent().run([this] { Move(1); });
}

void clsRegistroSet::MovePrevious()
{
    core::Steps::silent().run([this] { Move(-1); });
}

void clsRegistroSet::MoveFirst()
{
    core::Steps::silent().run([this] { ir(1); });
}

void clsRegistroSet::MoveLast()
{
    core::Steps::silent().run([this] { ir(filas().count()); });
}

void clsRegistroSet::Cerrar()
{
    filas_.reset();
    objRegistro_.reset();
}

} // namespace services
