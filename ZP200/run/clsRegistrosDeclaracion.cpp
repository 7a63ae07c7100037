#include "ZP200/run/clsRegistrosDeclaracion.h"

#include "ZP200/return/clsDeclaracionSociedades.h"
#include "files/ClsFormato.h"
#include "files/clsProcesadorFicheros.h"
#include "platform/core/text.h"

#include <algorithm>
#include <numeric>

namespace ZP200 {
namespace {

// The boxes and the free texts are checked when they are loaded.
const QStringList sinSubtipos = {"A03", "A09"};

// The kinds of records that the data file has of a type: "2A1" and others of "A04", an empty one
// where the type alone says it. None for an unknown type.
QStringList subtipos(const files::clsProcesadorFicheros &formatos, const QString &tipo)
{
    QStringList result;
    for (const files::ClsFormato &formato : formatos.colFormatos())
        if (formato.strNombre().startsWith(tipo))
            result += formato.strNombre().sliced(tipo.size());
    return result;
}

} // namespace

bool clsRegistrosDeclaracion::booAlmacenarRegistro(clsDeclaracionSociedades &p_Dec,
                                                   const files::clsProcesadorFicheros &p_Formatos,
                                                   const QString &p_strRegistro)
{
    const QString tipo = p_strRegistro.size() > 2 ? p_strRegistro.left(3) : QString();
    if (tipo.isEmpty() || tipo == u"REM")
        return true;
    const QStringList conocidos = subtipos(p_Formatos, tipo);
    const int numero = tipo.sliced(1).toInt();
    if (conocidos.isEmpty() || numero < 1 || numero > TIPOS) {
        p_Dec.ColeccionarError("215", u'(' + tipo + u')');
        return false;
    }
    const QString subtipo =
        core::upper(core::trimmed(p_strRegistro.mid(3, conocidos.first().size())));
    if (!sinSubtipos.contains(tipo) && !conocidos.contains(subtipo)) {
        p_Dec.ColeccionarError("216", u'(' + tipo + u'/' + subtipo + u')');
        return false;
    }
    registros_[static_cast<std::size_t>(numero - 1)] += p_strRegistro;
    return true;
}

const QStringList &clsRegistrosDeclaracion::Registros(int p_intTipo) const
{
    static const QStringList ninguno;
    return p_intTipo >= 1 && p_intTipo <= TIPOS
               ? registros_[static_cast<std::size_t>(p_intTipo - 1)]
               : ninguno;
}

int clsRegistrosDeclaracion::lngTotalRegistros() const
{
    return std::accumulate(
        registros_.begin(), registros_.end(), 0,
        [](int total, const QStringList &tipo) { return total + static_cast<int>(tipo.size()); });
}

bool clsRegistrosDeclaracion::booMarca(const QString &registro) const
{
    return std::ranges::any_of(Registros(3), [&](const QString &caja) {
        return core::upper(core::trimmed(caja)) == registro;
    });
}

} // namespace ZP200
