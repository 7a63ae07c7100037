#include "general/basVAL_GEN.h"
#include "models/frame/places.h"
#include "models/people/people.h"
#include "platform/core/text.h"

namespace models {

namespace {

const QString PROPIO = "PR";
const QString ARRENDADO = "AR";

QString clave(const PageContext &c)
{
    return core::trimmed(c.registro().strValor("CLAVE"));
}

// What only some keys ask for, and then always.
Items::Check needed(const std::function<bool(const QString &clave)> &asks,
                    const Items::Check &check)
{
    return [=](const PageContext &c, const QString &item) -> Finding {
        if (!asks(clave(c)))
            return {};
        if (c.registro().booVacio(item))
            return {1, c.descripcion(item)};
        return check(c, item);
    };
}

bool cedido(const QString &clave)
{
    return clave != PROPIO;
}

bool arrendado(const QString &clave)
{
    return clave == ARRENDADO;
}

Finding nif(const PageContext &c, const QString &item)
{
    bool formato = false;
    return c.registro().booValor("MARCA") ||
                   general::booValidarNif_Cif(c.registro().strValor(item), {}, formato)
               ? 0
               : 8;
}

Finding lugar(const PageContext &c, const QString &item)
{
    static const Items::Check resident = listed(6, provincia);
    static const Items::Check foreign = listed(7, pais);
    return c.registro().booValor("MARCA") ? foreign(c, item) : resident(c, item);
}

Finding renta(const PageContext &c, const QString &item)
{
    return c.importe(item) > MAX_AMOUNT ? 9 : 0;
}

} // namespace

clsDAT_EST_G::clsDAT_EST_G()
    : PageModel(
          {.records = {"REL_EST_LST"},
           .items = {
               {.checks = {{"SIGLAS", listed(4, &clsListasCodigos::booValidarSiglas)},
                           {"PROVINCIA_EST", listed(6, provincia)},
                           {"CLAVE", listed(2, &clsListasCodigos::booValidarClavesEstablecimiento)},
                           {"NIF", needed(cedido, nif)},
                           {"PROVINCIA", needed(cedido, lugar)},
                           {"IMPORTE_ALQ", needed(arrendado, renta)}}}}})
{
}

void clsDAT_EST_G::calcular(PageContext &c) const
{
    auto &fila = c.registro();
    codigoLugar(c.declaracion(), fila, "PROVINCIA_EST", "COD_PRO_EST", "LISTAPROVINCIAS", "00");
    codigoLugar(c.declaracion(), fila, "PROVINCIA", "COD_PRO",
                fila.booValor("MARCA") ? "LISTAPAISES" : "LISTAPROVINCIAS");
    if (clave(c) == PROPIO)
        fila.strValor("COD_PRO", "000");
}

// What the key does not ask for goes only once the row is right: until then the user may be trying
// keys.
void clsDAT_EST_G::validar(PageContext &c) const
{
    const int antes = c.informe()->intCount();
    PageModel::validar(c);
    if (c.informe()->intCount() > antes)
        return;
    auto &fila = c.registro();
    if (!arrendado(clave(c)))
        fila.impValor("IMPORTE_ALQ", 0);
    if (cedido(clave(c)))
        return;
    fila.strValor("NIF", {});
    fila.strValor("PROVINCIA", {});
    fila.booValor("MARCA", false);
}

void clsDAT_EST_G::referencias(References &names) const
{
    for (const char *item : {"COD_PRO", "COD_PRO_EST", "MARCA"})
        names.item(item);
    for (int code : {2, 4, 6, 7, 8, 9})
        names.note({}, code);
}

} // namespace models
