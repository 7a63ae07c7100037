#pragma once

#include "main/pages/hook.h"

// The hooks of the pages that have one, each in the file of its subject.
namespace pages {

// identification.cpp
std::unique_ptr<Hook> identificacionDeclaracion();
std::unique_ptr<Hook> identificacionEmpresa();
// regime.cpp
std::unique_ptr<Hook> regimenFiscal();
// liquidation.cpp
std::unique_ptr<Hook> correcciones();
std::unique_ptr<Hook> cuotaEfectiva();
std::unique_ptr<Hook> resultado();
// people.cpp
std::unique_ptr<Hook> persona();
std::unique_ptr<Hook> establecimiento();
std::unique_ptr<Hook> establecimientos();
std::unique_ptr<Hook> relacion();
std::unique_ptr<Hook> socios();
// deductions.cpp
std::unique_ptr<Hook> deducciones();
std::unique_ptr<Hook> lineaDeduccion();
std::unique_ptr<Hook> deduccionesConLimite();
std::unique_ptr<Hook> deduccionesSinLimite();
std::unique_ptr<Hook> activosNuevos();
// international.cpp
std::unique_ptr<Hook> buques();
std::unique_ptr<Hook> conPais();
std::unique_ptr<Hook> valorParaiso();
std::unique_ptr<Hook> empresasExtranjeras();
std::unique_ptr<Hook> empresaExtranjera();
// frmFP.cpp
std::unique_ptr<Hook> formaPago();

} // namespace pages
