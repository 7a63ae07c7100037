#pragma once

#include <QStringList>

#include <vector>

namespace objects {

// Where the definitions of objects and properties come from: files or a database.
class Almacenamiento {
public:
    virtual ~Almacenamiento() = default;

    // Adds the rows of the tables, each with the values of these columns in their order.
    virtual bool booRecuperarDatos(const QStringList &campos, const QStringList &tablas,
                                   const QStringList &orden, std::vector<QStringList> &filas) = 0;
};

} // namespace objects
