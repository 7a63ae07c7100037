#pragma once

#include "platform/core/database.h"

namespace program {
class Mainbas;
}

namespace catalogue {

// Turns what was still to be compensated, deducted or deferred at the end of last year into lines
// of this year's lists. The new return has that of last year attached as ORIGEN. Rows that the
// catalogue of deductions does not know are listed in DEDUCCIONES.TXT, under the name of the
// return. False, after a message, when a row could not be read or written.
bool booImportarDeducciones(program::Mainbas &programa, core::Database &bd);

// That list lies among the settings of the program and is of a run, which may take over many
// returns: emptied before it, and offered to the user at its end if it holds anything.
void VaciarDeduccionesNoImportadas();
void OfrecerDeduccionesNoImportadas();

} // namespace catalogue
