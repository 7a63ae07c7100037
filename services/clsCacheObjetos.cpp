#include "services/clsCacheObjetos.h"

namespace services {

void clsCacheObjetos::Add(std::shared_ptr<void> objeto, const QString &strClave, Tipo tipo)
{
    if (objetos_.contains(strClave))
        return;
    if (Count() < lngMaxNumObjetosCache() || booHacerSitio(tipo) || tipo == Registro)
        objetos_.add({std::move(objeto), tipo}, strClave);
}

bool clsCacheObjetos::clsObjetoCache::booEnUso() const
{
    return static_cast<const clsDefRegistro *>(objeto.get())->lngDependenciasActivas() > 0;
}

// Of record definitions the newest goes, of others the oldest.
bool clsCacheObjetos::booHacerSitio(Tipo tipo)
{
    const int count = Count();
    for (int i = 1; i <= count; ++i) {
        const int position = tipo == Registro ? count + 1 - i : i;
        const clsObjetoCache &entry = objetos_[position];
        if (entry.tipo != tipo || (tipo == Registro && entry.booEnUso()))
            continue;
        objetos_.remove(position);
        return true;
    }
    return false;
}

} // namespace services
