#include "ZP200/return/clsApartados.h"

#include "general/FuncConversionYColecciones.h"
#include "general/descomponerRegistro.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

#include <algorithm>

namespace ZP200 {
namespace {

// The forms that know the boxes of a line.
QStringList formulariosDe(const QString &modelo, const QString &tipo)
{
    if (modelo == u"201")
        return {"201N"};
    if (modelo != u"200")
        return {};
    if (tipo == u"A" || tipo == u"B")
        return {modelo + tipo};
    return tipo == u"N" || tipo == u"*" ? QStringList{"200N", "200A", "200B"} : QStringList();
}

} // namespace

bool clsApartados::booCargar(const QString &fichero)
{
    formularios_.clear();
    tipos_.clear();
    core::Steps steps("Cargar Partidas Apartados");
    steps.run([&] {
        for (const QString &linea : core::readLines(fichero)) {
            const QStringList campos = general::descomponerRegistro(linea, "@", 5);
            const QString tipo = core::upper(campos[2]);
            const int contador = general::lngPAN_MEM(campos[3]);
            if (contador == 0)
                continue;
            for (const QString &formulario : formulariosDe(campos[0], tipo))
                tipos_.try_emplace({formulario, contador}, campos[4]);

            std::vector<clsApartado> &apartados = formularios_[campos[0] + tipo];
            if (apartados.empty() || apartados.back().strApartado != campos[1])
                apartados.push_back({campos[1], {}});
            auto &cajas = apartados.back().colCajas;
            if (std::ranges::find(cajas, contador, &clsApartado::Caja::contador) == cajas.end())
                cajas.push_back({contador, campos[4]});
        }
    });
    return steps.ok();
}

const std::vector<clsApartado> &clsApartados::colApartados(const QString &formulario) const
{
    static const std::vector<clsApartado> ninguno;
    const auto found = formularios_.find(formulario);
    return found == formularios_.end() ? ninguno : found->second;
}

QString clsApartados::strTipoPartida(int contador, const QString &formulario) const
{
    const auto found = tipos_.find({formulario, contador});
    return found == tipos_.end() ? QString() : found->second;
}

} // namespace ZP200
