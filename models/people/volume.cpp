#include "general/basVAL_GEN.h"
#include "models/people/people.h"
#include "platform/core/text.h"

namespace models {

clsVolumenFila::clsVolumenFila(const QString &registro, const QString &clave, const QString &tipo)
    : PageModel(
          {.records = {registro},
           .items = {{.checks = {{"NIF",
                                  [tipo](const PageContext &c, const QString &item) -> Finding {
                                      bool formato = false;
                                      if (general::booValidarNif_Cif(c.registro().strValor(item),
                                                                     tipo, formato))
                                          return {};
                                      return formato ? 2 : 3;
                                  }}}}}}),
      clave_(clave)
{
}

void clsVolumenFila::calcular(PageContext &c) const
{
    c.registro().strValor("CLAVE_INSERCION", clave_);
}

void clsVolumenFila::validar(PageContext &c) const
{
    const int antes = c.informe()->intCount();
    PageModel::validar(c);
    if (c.informe()->intCount() > antes)
        return;
    const int primera = c.lista(page().records.front())
                            .intBuscar("NIF", core::trimmed(c.registro().strValor("NIF")));
    if (primera != 0 && primera != c.intFila)
        c.nota(4, "NIF");
}

void clsVolumenFila::referencias(References &names) const
{
    names.lists.insert(page().records.front());
    names.item("CLAVE_INSERCION");
    for (int code : {2, 3, 4})
        names.note({}, code);
}

} // namespace models
