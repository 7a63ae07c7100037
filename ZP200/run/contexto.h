#pragma once

#include "ZP200/FuncionesBasicas.h"
#include "ZP200/checks/clsConceptoGestor.h"
#include "ZP200/checks/clsJustificantes.h"
#include "ZP200/return/clsDefiniciones.h"
#include "ZP200/sheets/clsDefHojas.h"
#include "printing/helpers/clsGestorParametros.h"
#include "printing/helpers/printrun.h"

namespace ZP200 {

// What all returns of a run share: its course, and what is installed for the module.
struct Contexto {
    // An installed file of the module: fichero("_PRN/DEDUC.PRN").
    static QString fichero(const QString &nombre);

    Version version;
    helpers::PrintRun run{"KVA"};
    helpers::clsGestorParametros parametros;
    QStringList colOpciones;      // the loose sheets that were asked for: "4", "A1"
    int intNumeroDeclaracion = 0; // the return in work, from 1 on

    clsDefiniciones definiciones;
    clsDefHojas hojas;
    clsConceptoGestor conceptosDeduccion{clsConceptoGestor::Clase::Deduccion};
    clsConceptoGestor conceptosDiferimiento{clsConceptoGestor::Clase::Diferimiento};
    clsJustificantes justificantes;
};

} // namespace ZP200
