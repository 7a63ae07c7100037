#pragma once

#include "platform/core/currency.h"

#include <QStringList>

namespace ZP200 {

// A foreign entity whose income the company has to declare, with its administrators.
struct clsTFI {
    QString strNombre;
    QString strDomicilio;
    QString strCodPais;
    core::Currency curImporteRenta;
    QStringList colAdministradores;
};

} // namespace ZP200
