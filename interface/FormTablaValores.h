#pragma once

#include "interface/clsAgenteInterface.h"
#include "platform/core/property.h"

namespace interface {

// A table of codes and their descriptions, of which the user chooses one. Its first two columns are
// these, and its caption names the field.
class FormTablaValores : public windows::Form {
public:
    FormTablaValores(clsAgenteInterface &agente,
                     std::shared_ptr<const services::DefGrid> colDefinicion,
                     services::clsRegistroSet &valores);

    // What is selected at first: a code, or a description.
    core::Property<QString> strValor;
    core::Property<bool> booAsignarADescripcion = false;

    // The choice, once it ended as espAceptado.
    const QString &strCodigo() const { return strCodigo_; }
    const QString &strDescripcion() const { return strDescripcion_; }

protected:
    void load() override;

private:
    enum Columna { Codigo = 1, Descripcion = 2 };

    // The row to which typing this text leads: "aveni", for which the field had room, to "Avenida".
    // Or else the first one behind it in the order of the texts; 0 when there is none.
    int intBuscarValor(const QString &valor, Columna columna) const;
    void ordenar(Columna columna);
    void aceptar();

    clsAgenteInterface &agente_;
    std::shared_ptr<const services::DefGrid> colDefinicion_;
    services::clsRegistroSet &valores_;
    windows::Table *grid_ = nullptr;
    QString strCodigo_;
    QString strDescripcion_;
};

} // namespace interface
