#include "services/clsListaRegistros.h"

#include "platform/core/inifile.h"
#include "platform/core/steps.h"
#include "services/clsDefRegistro.h"

#include <algorithm>

namespace services {

clsListaRegistros::clsListaRegistros(std::shared_ptr<clsDefRegistro> objDefinicion)
    : objDefinicion_(std::move(objDefinicion))
{
}

std::shared_ptr<clsRegistro> clsListaRegistros::objRegistro(int intIndex) const
{
    return intIndex >= 1 && intIndex <= intCount() ? registros_[intIndex - 1] : nullptr;
}

clsRegistro &clsListaRegistros::registro(int posicion) const
{
    if (posicion < 1 || posicion > intCount())
        throw core::Error(core::Error::NoObject, {}, QString::number(posicion));
    return *registros_[posicion - 1];
}

int clsListaRegistros::intDefIndice(const Clave &clave) const
{
    return item(clave).intIndice;
}

std::shared_ptr<const clsTipoPrivado> clsListaRegistros::objTipo(const Clave &clave) const
{
    return item(clave).objTipo;
}

const clsDefRegistroItem &clsListaRegistros::item(const Clave &clave) const
{
    const clsDefRegistroItem *found = objDefinicion_ ? objDefinicion_->objDefItem(clave) : nullptr;
    return found ? *found : throw core::Error(core::Error::NoObject);
}

int clsListaRegistros::intAddRegistro(int intIndice, std::shared_ptr<clsRegistro> objRegistro)
{
    if (intIndice < 0)
        throw core::Error(core::Error::InvalidCall);
    if (!objRegistro)
        objRegistro = objDefinicion_->objCrearRegistro();
    else if (!objRegistro->objDefinicion() ||
             objRegistro->objDefinicion()->strNombre() != objDefinicion_->strNombre())
        throw core::Error(core::Error::TypeMismatch);

    const int position = intIndice == 0 || intIndice > intCount() ? intCount() + 1 : intIndice;
    registros_.insert(registros_.begin() + position - 1, std::move(objRegistro));
    booChanged_ = true;
    return position;
}

std::shared_ptr<clsRegistro> clsListaRegistros::objAddRegistro(int intIndice)
{
    return registros_[intAddRegistro(intIndice) - 1];
}

int clsListaRegistros::intRemove(int intIndice)
{
    if (intIndice < 1)
        throw core::Error(core::Error::InvalidCall);
    if (intIndice > intCount())
        return 0;
    registros_.erase(registros_.begin() + intIndice - 1);
    booChanged_ = true;
    return intIndice;
}

void clsListaRegistros::Clear()
{
    registros_.clear();
}

int clsListaRegistros::intBuscar(const Clave &clave, const core::Value &valor) const
{
    const auto found = std::ranges::find_if(
        registros_, [&](const auto &record) { return record->varValorItem(clave) == valor; });
    return found == registros_.end() ? 0 : static_cast<int>(found - registros_.begin()) + 1;
}

void clsListaRegistros::Ordenar(const Clave &clave, bool booDescendente)
{
    if (registros_.empty() || item(clave).kind() & kind::Reference)
        return;
    const auto before = [&](const auto &a, const auto &b) {
        const auto order = a->varValorItem(clave) <=> b->varValorItem(clave);
        return booDescendente ? order > 0 : order < 0;
    };
    if (std::ranges::is_sorted(registros_, before))
        return;
    std::ranges::stable_sort(registros_, before);
    booChanged_ = true;
}

std::shared_ptr<clsListaRegistros> clsListaRegistros::objCopia() const
{
    auto copy = std::make_shared<clsListaRegistros>(objDefinicion_);
    copy->registros_.reserve(registros_.size());
    for (const auto &record : registros_)
        copy->registros_.push_back(record->objCopia());
    return copy;
}

void clsListaRegistros::AsignarValores(const clsListaRegistros &lrgDatos)
{
    const auto taken = lrgDatos.registros_;
    Clear();
    booChanged_ = true;
    for (const auto &record : taken)
        core::Steps::silent().run([&] { intAddRegistro(0, record); });
}

bool clsListaRegistros::SaveToFile(const QString &strFile, regSaveModo modo) const
{
    return modo == regSaveINI && core::IniFile(strFile).change([&](core::IniContent &content) {
        content.set(objDefinicion_->strNombre(), QStringLiteral("NUMREGISTROS"),
                    QString::number(intCount()));
        for (int i = 1; i <= intCount(); ++i)
            registro(i).escribir(content, QStringLiteral("Registro %1").arg(i));
    });
}

} // namespace services
