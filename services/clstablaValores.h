#pragma once

#include <QString>

#include <optional>

namespace services {

class clsConexionBD;
class clsServApp;

// A table of codes, read anew at each question: its access definition finds rows by CODIGO, its
// records have a DESCRIPCION. Lives no longer than the services object that made it.
class clstablaValores {
public:
    clstablaValores(QString strNombre, clsServApp &servApp)
        : strNombre_(std::move(strNombre)), servApp_(servApp)
    {
    }

    // In the database given, or else in that of the definitions.
    bool booExisteCodigo(const QString &strCodigo, clsConexionBD *objBD = nullptr) const
    {
        return strDescripcion(strCodigo, objBD).has_value();
    }
    // No value when the code does not exist.
    std::optional<QString> strDescripcion(const QString &strCodigo,
                                          clsConexionBD *objBD = nullptr) const;

private:
    QString strNombre_;
    clsServApp &servApp_;
};

} // namespace services
