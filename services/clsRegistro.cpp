#include "services/clsRegistro.h"

#include "general/General.h"
#include "platform/core/inifile.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "services/clsDefRegistro.h"
#include "services/clsListaRegistros.h"

namespace services {
namespace {

constexpr unsigned AnyKind = ~0U;

// Nothing has no sign, nor has a text that is no number.
std::partial_ordering comparedWithZero(const core::Value &value)
{
    if (value.isText()) {
        const auto number = core::strictNumber(value.toText());
        return number ? *number <=> 0.0 : std::partial_ordering::unordered;
    }
    return value <=> core::Value(0);
}

// An amount with the decimals of the currency and nothing below them. A double alone would leave a
// ten-thousandth on amounts of hundreds of thousands of millions, and equal sums would differ.
core::Currency rounded(double amount, const clsDefRegistroItem &item)
{
    const int decimals = item.objTipo->bytDecimalesImporte();
    return general::curRound(core::Currency(general::dblRound(amount, decimals)), decimals);
}

// The live record or list at the end of a route; none when the other kind lies there.
template<class Type>
std::shared_ptr<Type> follow(const clsRegistro &root, const Ruta &route)
{
    const clsRegistro *holder = &root;
    std::shared_ptr<clsRegistro> reached;
    for (auto step = route.begin(); step != route.end() - 1; ++step) {
        reached = holder->objSubRegistro(step->strCampo);
        if (!reached)
            throw core::Error(core::Error::NoObject, {}, step->strCampo);
        holder = reached.get();
    }
    return holder->varValorItem(route.back().strCampo).template toObject<Type>();
}

template<class Type>
std::shared_ptr<Type> find(const clsRegistro &root, QAnyStringView name, const QString &routine)
{
    const auto fail = [&](const core::Error &error) {
        core::notices().inform(QStringLiteral("Error"),
                               error.description() + "\nen clsRegistro." + routine + ".\n");
    };
    const auto &routes = root.objDefinicion() ? root.objDefinicion()->colRuta() : nullptr;
    const auto route = routes ? routes->find(name) : Rutas::const_iterator();
    if (!routes || route == routes->end()) {
        fail(core::Error::keyNotFound(name.toString()));
        core::notices().plain("No se pudo acceder al registro '" + name.toString() + "'");
        return nullptr;
    }
    try {
        return follow<Type>(root, route->second);
    } catch (const core::Error &error) {
        fail(error);
        return nullptr;
    }
}

} // namespace

clsRegistro::clsRegistro(std::shared_ptr<clsDefRegistro> objDefinicion)
    : objDefinicion_(std::move(objDefinicion))
{
    Clear();
}

const clsDefRegistroItem &clsRegistro::item(const Clave &clave, unsigned kinds) const
{
    const clsDefRegistroItem *item = objDefinicion_ ? objDefinicion_->objDefItem(clave) : nullptr;
    if (!item)
        throw core::Error(core::Error::NoObject, {},
                          clave.porNombre() ? clave.nombre().toString()
                                            : QString::number(clave.posicion()));
    if (kinds != AnyKind && !(item->kind() & kinds))
        throw core::Error(core::Error::TypeMismatch, {}, item->strNombre);
    return *item;
}

const core::Value &clsRegistro::leer(const Clave &clave, unsigned kinds) const
{
    return valores_.at(item(clave, kinds).intIndice - 1);
}

void clsRegistro::guardar(const Clave &clave, unsigned kinds, core::Value valor)
{
    valores_.at(item(clave, kinds).intIndice - 1) = std::move(valor);
    booChanged_ = true;
}

int clsRegistro::intDefIndice(const Clave &clave) const
{
    return item(clave, AnyKind).intIndice;
}

core::Currency clsRegistro::impValor(const Clave &clave) const
{
    const clsDefRegistroItem &amount = item(clave, kind::Amount);
    return rounded(leer(amount.intIndice, kind::Amount).toDouble(), amount);
}

void clsRegistro::impValor(const Clave &clave, core::Currency valor)
{
    const clsDefRegistroItem &amount = item(clave, kind::Amount);
    guardar(amount.intIndice, kind::Amount, rounded(valor.toDouble(), amount));
}

std::shared_ptr<core::Object> clsRegistro::objValor(const Clave &clave) const
{
    return leer(clave, kind::Object).toObject<core::Object>();
}

void clsRegistro::objValor(const Clave &clave, std::shared_ptr<core::Object> objeto)
{
    guardar(clave, kind::Object, std::move(objeto));
}

std::shared_ptr<clsListaRegistros> clsRegistro::objSubLista(const Clave &clave) const
{
    return leer(clave, kind::Records).toObject<clsListaRegistros>();
}

void clsRegistro::objSubLista(const Clave &clave, std::shared_ptr<clsListaRegistros> lista)
{
    guardar(clave, kind::Records, std::move(lista));
}

std::shared_ptr<clsRegistro> clsRegistro::objSubRegistro(const Clave &clave) const
{
    return leer(clave, kind::Record).toObject<clsRegistro>();
}

void clsRegistro::objSubRegistro(const Clave &clave, std::shared_ptr<clsRegistro> registro)
{
    guardar(clave, kind::Record, std::move(registro));
}

QString clsRegistro::strXValor(const Clave &clave) const
{
    const clsDefRegistroItem &found = item(clave, AnyKind);
    return found.objTipo ? found.objTipo->strToXValor(valores_.at(found.intIndice - 1)) : QString();
}

void clsRegistro::strXValor(const Clave &clave, const QString &strXValor)
{
    const clsDefRegistroItem &found = item(clave, AnyKind);
    guardar(found.intIndice, AnyKind,
            found.objTipo ? found.objTipo->varXValorTo(strXValor) : core::Value());
}

const core::Value &clsRegistro::varValorItem(const Clave &clave) const
{
    static const core::Value nothing;
    const clsDefRegistroItem *found = objDefinicion_ ? objDefinicion_->objDefItem(clave) : nullptr;
    return found ? valores_.at(found->intIndice - 1) : nothing;
}

void clsRegistro::AsignarValorCampo(const Clave &clave, const core::Value &valor)
{
    const clsDefRegistroItem &found = item(clave, AnyKind);
    if (valor.isEmpty() || valor.isNull() || found.kind() & kind::Reference)
        return;
    const auto converted = [&]() -> core::Value {
        switch (found.kind()) {
        case kind::Text:
            return valor.toText();
        case kind::Integer:
            return valor.toInt();
        case kind::Amount:
        case kind::Decimal:
            return valor.toCurrency();
        case kind::Double:
            return valor.toDouble();
        case kind::Truth:
            return valor.toText() == u"1";
        default:
            return found.objTipo->varXValorTo(valor.toText());
        }
    };
    if (found.kind() == kind::Date && core::blank(valor.toText()))
        return;
    guardar(found.intIndice, AnyKind, converted());
}

void clsRegistro::objRegistro(const clsRegistro &registro)
{
    if (objDefinicion_ && registro.objDefinicion_ &&
        objDefinicion_->strNombre() == registro.objDefinicion_->strNombre())
        valores_ = registro.valores_;
}

void clsRegistro::AsignarValores(const clsRegistro &regDatos)
{
    if (!regDatos.objDefinicion_)
        return;
    for (const clsDefRegistroItem &source : *regDatos.objDefinicion_)
        if (!(source.kind() & (kind::Record | kind::Records)))
            core::Steps::silent().run(
                [&] { strXValor(source.intIndice, regDatos.strXValor(source.intIndice)); });
}

void clsRegistro::Clear()
{
    valores_.assign(objDefinicion_ ? objDefinicion_->intCount() : 0, {});
}

std::shared_ptr<clsRegistro> clsRegistro::objCopia() const
{
    auto copy = std::make_shared<clsRegistro>(*this);
    copy->booChanged_ = false;
    return copy;
}

bool clsRegistro::booNulo(const Clave &clave) const
{
    const core::Value &value = leer(clave, AnyKind);
    return value.isEmpty() || value.isNull() ||
           (value.isObject() && !value.toObject<core::Object>());
}

bool clsRegistro::booVacio(const Clave &clave) const
{
    if (booNulo(clave))
        return true;
    const core::Value &value = leer(clave, AnyKind);
    switch (item(clave, AnyKind).kind()) {
    case kind::Text:
        return core::blank(value.toText());
    case kind::Integer:
        return value.toInt() == 0;
    case kind::Amount:
    case kind::Decimal:
        return value.toCurrency() == 0;
    case kind::Double:
        return value.toDouble() == 0;
    case kind::Date:
        return !value.toDate().isValid();
    case kind::Truth:
        return !value.toBool();
    case kind::Records:
        return objSubLista(clave)->intCount() == 0;
    case kind::Record:
        return false;
    default:
        throw core::Error(core::Error::TypeMismatch);
    }
}

bool clsRegistro::booNegativo(const Clave &clave) const
{
    return comparedWithZero(varValorItem(clave)) < 0;
}

bool clsRegistro::booPositivo(const Clave &clave) const
{
    return comparedWithZero(varValorItem(clave)) > 0;
}

bool clsRegistro::booValObligatorios(QStringList *colCampos, bool booValTodos) const
{
    core::Steps steps = core::Steps::silent();
    steps.run([&] {
        for (const clsDefRegistroItem &mandatory : *objDefinicion_) {
            if (!mandatory.booObligatorio || !booVacio(mandatory.intIndice))
                continue;
            steps.fail();
            if (colCampos)
                colCampos->append(mandatory.strNombre);
            if (!booValTodos)
                return;
        }
    });
    return steps.ok();
}

bool clsRegistro::booValSigno(QStringList *colPositivos, QStringList *colNegativos) const
{
    bool ok = true;
    for (const clsDefRegistroItem &signedItem : *objDefinicion_) {
        const bool wrongNegative = signedItem.strSigno == u"+" && booNegativo(signedItem.intIndice);
        const bool wrongPositive = signedItem.strSigno == u"-" && booPositivo(signedItem.intIndice);
        if (!wrongNegative && !wrongPositive)
            continue;
        ok = false;
        if (QStringList *names = wrongNegative ? colPositivos : colNegativos)
            names->append(signedItem.strNombre);
    }
    return ok;
}

bool clsRegistro::SaveToFile(const QString &strFile, const QString &strRegNombre,
                             regSaveModo modo) const
{
    return modo == regSaveINI && core::IniFile(strFile).change([&](core::IniContent &content) {
        escribir(content, strRegNombre);
    });
}

void clsRegistro::escribir(core::IniContent &contenido, const QString &seccion) const
{
    for (const clsDefRegistroItem &saved : *objDefinicion_)
        contenido.set(seccion, saved.strNombre, strXValor(saved.intIndice));
}

std::shared_ptr<clsRegistro> clsRegistro::objRutaRegistro(QAnyStringView strNombreRegistro) const
{
    return find<clsRegistro>(*this, strNombreRegistro, QStringLiteral("objRutaRegistro"));
}

std::shared_ptr<clsListaRegistros>
clsRegistro::objRutaListaRegistros(QAnyStringView strNombre) const
{
    return find<clsListaRegistros>(*this, strNombre, QStringLiteral("objRutaListaRegistros"));
}

} // namespace services
