#include "ZP200/checks/clsConceptoGestor.h"

#include "general/FuncConversionYColecciones.h"
#include "general/descomponerRegistro.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

#include <algorithm>

namespace ZP200 {
namespace {

constexpr int CAMPOS = 20;

} // namespace

bool clsConceptoGestor::booCargarFichero(const QString &p_strFichero)
{
    colConceptos_.clear();
    core::Steps steps("Cargar Fichero para el gestor de conceptos");
    steps.run([&] {
        QString claveAnterior;
        QString claseAnterior;
        for (const QString &linea : core::readLines(p_strFichero)) {
            const QString texto = core::upper(core::trimmed(linea));
            if (texto.isEmpty() || texto.startsWith(u'#'))
                continue;
            const QStringList campos = general::descomponerRegistro(texto, "|", CAMPOS);
            const QString &clave = campos[2];
            QString claseEF = campos[5];
            if (clave != claveAnterior || claseEF != claseAnterior) {
                claveAnterior = clave;
                claseAnterior = claseEF;
                if (claseEF == u"I" || claseEF == u"N")
                    claseEF = clave.right(1);
                if (claseEF != u"E" && claseEF != u"F")
                    core::notices().plain("Error en la carga del campo E/F del concepto '" + clave +
                                          "'");
                colConceptos_.add({campos[3],
                                   campos[4],
                                   claseEF,
                                   core::Currency(core::leadingNumber(campos[6])),
                                   {}},
                                  clave);
            }
            const auto numero = [&](int campo) { return general::lngPAN_MEM(campos[campo]); };
            colConceptos_[clave].colEjercicios.push_back(
                {numero(7), numero(8), numero(9), numero(10)});
        }
    });
    return steps.ok();
}

bool clsConceptoGestor::booExisteConcepto(const QString &p_strClave) const
{
    return colConceptos_.contains(core::trimmed(p_strClave));
}

QString clsConceptoGestor::strDescripcion(const QString &p_strClave,
                                          const QString &p_strIdioma) const
{
    const Concepto *concepto = colConceptos_.find(core::trimmed(p_strClave));
    if (!concepto)
        return {};
    return p_strIdioma == u"E" ? concepto->strDesEus : concepto->strDesCas;
}

clsConceptoGestor::Validez clsConceptoGestor::validar(const Linea &linea) const
{
    const Concepto *concepto = colConceptos_.find(core::trimmed(linea.strConcepto));
    if (!concepto)
        return Validez::SinConcepto;
    if (concepto->strEF != linea.strEF)
        return Validez::OtraNormativa;
    const bool vale = std::ranges::any_of(concepto->colEjercicios, [&](const Ejercicio &ejercicio) {
        return ejercicio.lngEjercicio == linea.lngEjercicio &&
               (clase_ == Clase::Deduccion ||
                ejercicio.lngPrimerEjercicio == linea.lngPrimerEjercicio);
    });
    return vale ? Validez::Correcto : Validez::OtroEjercicio;
}

} // namespace ZP200
