#include "ZP200/run/clsRegistrosDeclaracion.h"

#include "ZP200/return/clsDeclaracionSociedades.h"
#include "platform/core/text.h"

#include <algorithm>
#include <numeric>

namespace ZP200 {
namespace {

// The kinds of records of a type; none when the type alone says it.
struct Tipo {
    const char *tipo;
    QStringList subtipos;
};

const std::vector<Tipo> &tipos()
{
    static const std::vector<Tipo> todos = {
        {"A01", {}},
        {"A02", {}},
        {"A03", {}},
        {"A04", {"2A1", "4E1", "2B1", "2B2"}},
        {"A05", {}},
        {"A06", {"3C1", "3C2"}},
        {"A07", {"170", "172", "173", "174"}},
        {"A08", {"A", "S"}},
        {"A09", {}},
        {"A10", {"1", "2", "3", "4", "5", "6", "7"}},
        {"A11", {"1", "2"}},
    };
    return todos;
}

} // namespace

bool clsRegistrosDeclaracion::booAlmacenarRegistro(clsDeclaracionSociedades &p_Dec,
                                                   const QString &p_strRegistro)
{
    const QString tipo = p_strRegistro.size() > 2 ? p_strRegistro.left(3) : QString();
    if (tipo.isEmpty() || tipo == u"REM")
        return true;
    const auto found = std::ranges::find_if(
        tipos(), [&](const Tipo &conocido) { return tipo == QLatin1String(conocido.tipo); });
    if (found == tipos().end()) {
        p_Dec.ColeccionarError("215", u'(' + tipo + u')');
        return false;
    }
    if (!found->subtipos.isEmpty()) {
        const QString subtipo =
            core::upper(core::trimmed(p_strRegistro.mid(3, found->subtipos.first().size())));
        if (!found->subtipos.contains(subtipo)) {
            p_Dec.ColeccionarError("216", u'(' + tipo + u'/' + subtipo + u')');
            return false;
        }
    }
    registros_[static_cast<std::size_t>(found - tipos().begin())] += p_strRegistro;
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
