#include "services/clsTiposLista.h"

#include "platform/core/log.h"
#include "platform/core/steps.h"

namespace services {
namespace {

// Runs a step of the catalogue; an error goes into the log.
template<class Step>
bool logged(const char *operation, Step &&step)
{
    core::Steps steps = core::Steps::silent();
    if (steps.run(std::forward<Step>(step)))
        return true;
    core::log(QStringLiteral("[TiposLista]%1: [%2]:%3")
                  .arg(QLatin1String(operation))
                  .arg(steps.error()->number())
                  .arg(steps.error()->description()));
    return false;
}

template<class Types>
typename Types::mapped_type find(const Types &types, const QString &key, const char *operation)
{
    const auto found = types.find(key);
    if (found != types.end())
        return found->second;
    logged(operation, [&] { throw core::Error::keyNotFound(key); });
    return nullptr;
}

template<class Types, class Type>
void add(Types &types, std::shared_ptr<Type> type, const char *operation)
{
    const QString key = type->strClave();
    if (!types.emplace(key, std::move(type)).second)
        logged(operation, [&] { throw core::Error::keyExists(key); });
}

std::optional<int> number(const core::Value &value)
{
    return value.isEmpty() ? std::nullopt : std::optional(value.toInt());
}

clsTipoPublico::Ajustes settings(const core::Rows::Row &row)
{
    const auto text = [&](const char *column) { return row.value(column).toText(); };
    const core::Value separator = row.value("SEPARADOR");
    return {.LONGITUD = number(row.value("LONGITUD")),
            .ENTEROS = number(row.value("ENTEROS")),
            .DECIMALES = number(row.value("DECIMALES")),
            .SEPARADORDECIMAL = text("SEPARADORDECIMAL"),
            .SEPARADORMILES = text("SEPARADORMILES"),
            .SEPARADOR = separator.isEmpty() ? std::nullopt : std::optional(separator.toText()),
            .FORMATO = text("FORMATO"),
            .CONSIGLO = text("CONSIGLO"),
            .MASCARA = text("MASCARA"),
            .MAYUSCULAS = text("MAYUSCULAS"),
            .CARACTERES = text("CARACTERES"),
            .SIGNO = text("SIGNO"),
            .RellenoIzq = text("RellenoIzq"),
            .Maximo = row.value("Maximo").toDouble(),
            .MostrarCero = text("MostrarCero"),
            .LISTAVALORES = text("LISTAVALORES"),
            .LISTAFIJA = text("LISTAFIJA"),
            .TABLAVALORES = text("TABLAVALORES")};
}

} // namespace

std::shared_ptr<const clsTipoBD> clsTiposLista::objTipoBD(const QString &clave) const
{
    return find(bd_, clave, "objTipoBD");
}

std::shared_ptr<const clsTipoPrivado> clsTiposLista::objTipoPrivado(const QString &clave) const
{
    return find(privados_, clave, "objTipoPrivado");
}

std::shared_ptr<const clsTipoPublico> clsTiposLista::objTipo(const QString &clave) const
{
    return find(publicos_, clave, "objTipo");
}

bool clsTiposLista::booCargarTiposBD(const core::Rows &filas)
{
    return logged("booCargarTiposBD", [&] {
        for (const auto &row : filas)
            add(bd_, std::make_shared<clsTipoBD>(core::trimmed(row.value("CLAVE").toText())),
                "AddTipoBD");
    });
}

bool clsTiposLista::booCargarTiposPrivados(const core::Rows &filas)
{
    return logged("booCargarTiposPrivados", [&] {
        for (const auto &row : filas) {
            const QString stored = row.value("CLAVETIPOBD").toText();
            add(privados_,
                std::make_shared<clsTipoPrivado>(row.value("CLAVE").toText(),
                                                 core::blank(stored) ? nullptr : objTipoBD(stored),
                                                 digitos_),
                "AddTipoPrivado");
        }
    });
}

bool clsTiposLista::booCargarTiposPublicos(const core::Rows &filas,
                                           const clsTipoPublico::Listas &listas)
{
    return logged("booCargarTiposPublicos", [&] {
        for (const auto &row : filas)
            add(publicos_,
                std::make_shared<clsTipoPublico>(
                    row.value("CLAVE").toText(),
                    objTipoPrivado(row.value("CLAVETIPOPRIVADO").toText()), settings(row), listas),
                "AddTipoPublico");
    });
}

} // namespace services
