#pragma once

#include "models/return/clsControlDefRegistros.h"
#include "models/return/entityDeclaracion.h"
#include "models/return/iActividad.h"
#include "services/clsAccesoBD.h"

#include <optional>

namespace models {

// Moves a return between memory and its file. A value with a box number is a row of PARTIDAVALOR,
// a list has a table of its own; records that do not belong to the form stay out.
//
// False means that a message told why; what else goes wrong throws.
class Boxes {
public:
    Boxes(entityDeclaracion &declaracion, const clsControlDefRegistros &reglas,
          services::clsConexionBD &bd, iActividad *actividad);

    bool load(bool booCargarListas);
    // All of it, or nothing.
    Guardada save();

private:
    enum class Belongs { Yes, No, Unknown };
    Belongs belongs(const services::clsRegistro &registro) const;
    void show(const services::clsRegistro &registro) const;
    // How the rows of a list are found in its table.
    std::optional<services::clsAccesoBD> access(const QString &nombreLista,
                                                const services::clsListaRegistros &lista) const;

    bool loadBoxes();
    // Empty for a box without a row.
    QString strValorPartida(int numero) const;
    bool load(services::clsRegistro &registro, bool booCargarListas);
    bool load(services::clsListaRegistros &lista, const QString &nombre);
    bool save(const services::clsRegistro &registro, services::clsListaRegistros &boxes);
    bool save(const services::clsListaRegistros &lista, const QString &nombre);
    // The rows of the boxes, or none after a failure.
    std::shared_ptr<services::clsListaRegistros> saveAll();

    entityDeclaracion &declaracion_;
    const clsControlDefRegistros &reglas_;
    services::clsConexionBD &bd_;
    iActividad *actividad_;
    QString modelo_;
};

} // namespace models
