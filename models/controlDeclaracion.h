#pragma once

#include "models/frame/clsValidacionInforme.h"
#include "models/pagemodels.h"
#include "models/return/clsControlDeducciones.h"
#include "models/return/clsControlDefRegistros.h"
#include "models/return/iActividad.h"
#include "services/clsListaRegistros.h"

namespace models {

// Computes and checks the whole return, page by page in the order of the table CALCULO.
class controlDeclaracion {
public:
    explicit controlDeclaracion(services::clsServApp &objSApp);

    clsControlDefRegistros &controlDefRegistros() { return controlDefRegistros_; }
    clsControlDeducciones &controlDeducciones() { return controlDeducciones_; }
    const std::shared_ptr<services::clsListaRegistros> &lstCalculos() const { return lstCalculos_; }

    // Reads the order, and where the import data of a return come from. False when a page has no
    // model.
    bool booCagarCalculos();

    // The title is the number of its text in the block ACTIVIDAD. False when a page is in error or
    // anything failed.
    bool booCalcular(entityDeclaracion &declaracion, clsValidacionInforme *informe = nullptr,
                     iActividad *actividad = nullptr, const QString &strTitulo = {});
    // One page; checked only when there is a report.
    bool booAplicarApartado(entityDeclaracion &declaracion, const QString &strCursor,
                            clsValidacionInforme *informe = nullptr);

    // The model of a page; none, after a message, when there is none.
    std::shared_ptr<const iModeloPagina> objObtenerObjeto(const QString &strDefinicion) const;

private:
    // Whether a row of the order concerns this return.
    bool booCorresponde(entityDeclaracion &declaracion, const services::clsRegistro &calculo) const;
    QString strPaso(const QString &strCursor) const;

    services::clsServApp *objSApp_;
    clsControlDefRegistros controlDefRegistros_;
    clsControlDeducciones controlDeducciones_;
    std::shared_ptr<services::clsListaRegistros> lstCalculos_;
    std::shared_ptr<services::clsListaRegistros> lstImportacion_;
};

} // namespace models
