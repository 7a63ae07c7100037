#include "ZP200/return/clsDefiniciones.h"

#include "platform/core/paths.h"
#include "printing/helpers/clsInterfazAlmac.h"

namespace ZP200 {

bool clsDefiniciones::booCargar(const QString &carpeta)
{
    strCarpeta = carpeta;
    const auto fichero = [&](const char *nombre) { return core::joinPath(carpeta, nombre); };
    helpers::clsInterfazAlmac almacen;
    almacen.strFicheroObjetos(fichero("_OBJ/OBJ_200.TXT"));
    almacen.strFicheroPropiedades(fichero("_OBJ/PRO_200.TXT"));
    return Objetos.booCargarGestorObjetos(almacen) &&
           Formatos.booFormatos_Cargar(fichero("_TAB/F_ENT_200.TXT")) &&
           FormatosPDF.booFormatos_Cargar(fichero("_TAB/F_PDF_200.TXT")) &&
           Contadores.booCargar(fichero("_PRN/PAR200.PRN")) &&
           Apartados.booCargar(fichero("_PRN/APARTAD.PRN"));
}

} // namespace ZP200
