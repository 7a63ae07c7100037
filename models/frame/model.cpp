#include "models/frame/model.h"

#include "platform/core/steps.h"

namespace models {

bool PageModel::booCalcular(PageContext &contexto) const
{
    core::Steps steps("Calcular:" + contexto.strPagina());
    steps.run([&] {
        begin(contexto);
        calcular(contexto);
    });
    return steps.ok() && !contexto.fallo_;
}

bool PageModel::booValidar(PageContext &contexto) const
{
    core::Steps steps("Validar:" + contexto.strPagina() + ':' + contexto.strPagina());
    steps.run([&] {
        if (!contexto.informe())
            throw core::Error(core::Error::NoObject);
        begin(contexto);
        const int before = contexto.informe()->intCount();
        validar(contexto);
        // They may have come with another return, or what they are compared with has changed.
        if (contexto.booSinVentana())
            contexto.filas();
        if (contexto.informe()->intCount() > before)
            steps.fail();
    });
    return steps.ok() && !contexto.fallo_;
}

References PageModel::referencias(const QString &strPagina) const
{
    References names(page_.records.empty() ? std::vector<QString>{strPagina} : page_.records);
    names.add(page_);
    referencias(names);
    return names;
}

void PageModel::begin(PageContext &contexto) const
{
    if (!page_.records.empty())
        contexto.propios_ = page_.records;
    contexto.detenido_ = false;
    contexto.fallo_ = false;
    for (const auto &record : contexto.propios_)
        contexto.registro(record);
}

void PageModel::calcular(PageContext &contexto) const
{
    for (const auto &inner : page_.inner)
        contexto.calcular(inner);
    contexto.sumas(page_.sums);
    for (const auto &[mark, when] : page_.dropped)
        if (contexto.holds(when))
            contexto.registro().booValor(mark, false);
}

void PageModel::validar(PageContext &contexto) const
{
    for (const auto &sign : page_.signs)
        contexto.signos(sign);
    for (const auto &items : page_.items)
        contexto.partidas(items);
    for (const auto &inner : page_.inner)
        contexto.validar(inner);
    contexto.reglas(page_.rules, page_.firstFaultOnly);
    contexto.contenido(page_.content);
}

} // namespace models
