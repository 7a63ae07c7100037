#include "models/return/boxes.h"

#include "models/return/clsControlDeducciones.h"
#include "models/return/partidas.h"
#include "models/return/tables.h"
#include "services/clsConexionBD.h"

namespace models {

using services::clsListaRegistros;
using services::clsRegistro;

static QString strClave(int numero)
{
    return "K_" + QString::number(numero);
}

// The lines of all kinds of deductions.
static const QString LINEAS = QStringLiteral("DETALLE_DEDUCCION");

Boxes::Boxes(entityDeclaracion &declaracion, const clsControlDefRegistros &reglas,
             services::clsConexionBD &bd, iActividad *actividad)
    : declaracion_(declaracion), reglas_(reglas), bd_(bd), actividad_(actividad)
{
}

Boxes::Belongs Boxes::belongs(const clsRegistro &registro) const
{
    const QString &nombre = registro.objDefinicion()->strNombre();
    if (!reglas_.objDefRegistro(nombre))
        return Belongs::Unknown;
    return reglas_.booPerteneceAlModelo(nombre, modelo_) ? Belongs::Yes : Belongs::No;
}

void Boxes::show(const clsRegistro &registro) const
{
    if (actividad_)
        actividad_->strMensaje(registro.objDefinicion()->strDescripcion());
}

std::optional<services::clsAccesoBD> Boxes::access(const QString &nombreLista,
                                                   const clsListaRegistros &lista) const
{
    const QString &nombre = lista.objDefinicion()->strNombre();
    if (nombre == LINEAS) {
        const QString clave = declaracion_.controlDeducciones().strClaveLista(nombreLista);
        if (clave.isEmpty())
            return std::nullopt;
        auto acceso = accessTo(declaracion_.objSApp(), "DEDUCCION_VALOR");
        acceso.intClaveActiva(1);
        acceso.strValorClave("CLAVE", clave);
        return acceso;
    }
    // The key of every row is filled, so these are all rows.
    auto acceso = accessTo(declaracion_.objSApp(), nombre);
    acceso.intClaveActiva(1);
    for (const auto &item : *acceso.objDefinicion())
        if (item.booEsClave(1))
            acceso.SQLOperador(item.strNombre, services::SQLWhereDistinto);
    return acceso;
}

bool Boxes::load(bool booCargarListas)
{
    clsRegistro &root = *declaracion_.regDeclaracion();
    // Before the first row is read: what others write meanwhile is theirs.
    if (booCargarListas)
        bd_.strHuellaConocida(bd_.strHuella());
    if (!loadBoxes() || !load(root, booCargarListas))
        return false;
    // Without this a file that does not name its form would lose all records of it when saved.
    root.strValor("MODELO", modelo_);
    return true;
}

bool Boxes::loadBoxes()
{
    const auto filas = newList(declaracion_.objSApp(), "PARTIDAVALOR");
    if (!bd_.intLoadListaRegistros(*filas, accessTo(declaracion_.objSApp(), "PARTIDAVALOR")))
        return false;
    if (filas->intCount() > 0) {
        const auto valores = std::make_shared<core::Collection<QString>>();
        for (const auto &fila : *filas)
            if (const QString clave = strClave(fila->lngValor("CONTADOR"));
                !valores->contains(clave)) // else the file lacks its index
                valores->add(fila->strValor("VALOR"), clave);
        declaracion_.colCamposPartidaValor(valores);
        declaracion_.lrgPartidaValor(filas);
    }
    modelo_ = strValorPartida(partida::MODELO);
    if (core::blank(modelo_))
        modelo_ = "201";
    // No record belongs to another form: saving the return would lose them all.
    static const QStringList forms{"200", "200A", "200B", "201"};
    if (!forms.contains(core::trimmed(modelo_), Qt::CaseInsensitive))
        throw core::Error(core::Error::InvalidCall,
                          core::inLanguage("La declaración es de un modelo desconocido: '%1'",
                                           "Aitorpena eredu ezezagun batekoa da: '%1'")
                              .arg(modelo_));
    return true;
}

QString Boxes::strValorPartida(int numero) const
{
    const auto &valores = declaracion_.colCamposPartidaValor();
    const QString *valor = valores ? valores->find(strClave(numero)) : nullptr;
    return valor ? *valor : QString();
}

bool Boxes::load(clsRegistro &registro, bool booCargarListas)
{
    show(registro);
    const Belongs place = belongs(registro);
    if (place != Belongs::Yes)
        return place == Belongs::No;
    for (const auto &item : *registro.objDefinicion()) {
        const int n = item.intIndice;
        if (item.kind() == services::kind::Record) {
            if (!load(*registro.objSubRegistro(n), booCargarListas))
                return false;
        } else if (item.kind() == services::kind::Records) {
            if (booCargarListas && !load(*registro.objSubLista(n), item.strNombre))
                return false;
        } else if (item.lngContador >= 1) {
            registro.strXValor(n, strValorPartida(item.lngContador));
        }
    }
    return true;
}

bool Boxes::load(clsListaRegistros &lista, const QString &nombre)
{
    const auto acceso = access(nombre, lista);
    if (!acceso || !bd_.intLoadListaRegistros(lista, *acceso))
        return false;
    if (lista.objDefinicion()->strNombre() == LINEAS)
        clsControlDeducciones::UnirLineas(lista);
    return true;
}

bool Boxes::save(const clsListaRegistros &lista, const QString &nombre)
{
    const auto acceso = access(nombre, lista);
    if (!acceso)
        return false;
    // A row without a key would not be found again.
    if (lista.objDefinicion()->booExisteItem("CLAVE_INSERCION"))
        for (int n = 1; n <= lista.intCount(); ++n)
            if (lista.objRegistro(n)->booVacio("CLAVE_INSERCION"))
                lista.objRegistro(n)->strValor("CLAVE_INSERCION", "K_" + QString::number(n));
    return bool(bd_.intSaveListaRegistros(lista, *acceso, services::accbdDeleteInsert));
}

// The connection does not say why a transaction fails.
static core::Error noEscrito(const services::clsConexionBD &bd)
{
    return core::Error(
        core::Error::FileFailure,
        core::inLanguage("No se ha podido escribir en el fichero '%1'. Puede que otro programa lo "
                         "esté usando, que ya no exista, que el disco esté lleno o que se haya "
                         "perdido la conexión con su carpeta.",
                         "Ezin izan da '%1' fitxategian idatzi. Baliteke beste programa bat hura "
                         "erabiltzen egotea, jada ez existitzea, diskoa beteta egotea edo haren "
                         "karpetarekiko konexioa galdu izana.")
            .arg(bd.strOrigenDatos()));
}

Guardada Boxes::save()
{
    if (!bd_.booBeginTrans())
        throw noEscrito(bd_);
    // From now on nobody else writes. What was asked before may have found no answer in the
    // network.
    const QByteArray antes = bd_.strHuella();
    std::shared_ptr<clsListaRegistros> filas;
    try {
        filas = saveAll();
    } catch (...) {
        bd_.booRollBack();
        throw;
    }
    const QByteArray nueva = filas ? bd_.strHuella() : QByteArray();
    const bool legible = !antes.isEmpty() && !nueva.isEmpty();
    // A return that was only looked at keeps the date of its last change.
    const bool igual = nueva == antes;
    const bool ajena = antes != bd_.strHuellaConocida() && antes != bd_.strHuellaSinRespuesta();
    if (!legible || igual || ajena)
        bd_.booRollBack();
    if (!filas)
        return Guardada::No;
    if (!legible)
        throw noEscrito(bd_);
    if (ajena && !igual)
        return nueva == bd_.strHuellaConocida() ? Guardada::Superada : Guardada::Cambiada;
    bd_.strHuellaConocida(antes);
    bd_.strHuellaSinRespuesta(nueva);
    // A server may have done it although its answer was lost.
    if (!igual && !bd_.booCommitTrans() && bd_.strHuella() != nueva)
        throw noEscrito(bd_);
    bd_.strHuellaConocida(nueva);
    declaracion_.lrgPartidaValor(filas);
    return Guardada::Si;
}

std::shared_ptr<clsListaRegistros> Boxes::saveAll()
{
    modelo_ = declaracion_.strModelo();
    const auto boxes = newList(declaracion_.objSApp(), "PARTIDAVALOR");
    if (!save(*declaracion_.regDeclaracion(), *boxes))
        return nullptr;

    auto todas = accessTo(declaracion_.objSApp(), "PARTIDAVALOR");
    const auto sinClave = todas;
    todas.intClaveActiva(1);
    todas.lngValorClave("CONTADOR", -1);
    todas.SQLOperador("CONTADOR", services::SQLWhereDistinto);
    return bd_.intDeleteRegistros(todas) &&
                   bd_.intSaveListaRegistros(*boxes, sinClave, services::accbdInsert)
               ? boxes
               : nullptr;
}

bool Boxes::save(const clsRegistro &registro, clsListaRegistros &boxes)
{
    const Belongs place = belongs(registro);
    if (place != Belongs::Yes)
        return place == Belongs::No;
    show(registro);
    for (const auto &item : *registro.objDefinicion()) {
        const int n = item.intIndice;
        if (item.kind() == services::kind::Record) {
            if (!save(*registro.objSubRegistro(n), boxes))
                return false;
        } else if (item.kind() == services::kind::Records) {
            if (!save(*registro.objSubLista(n), item.strNombre))
                return false;
        } else if (item.lngContador >= 1) {
            const auto box = boxes.objAddRegistro();
            box->lngValor("CONTADOR", item.lngContador);
            box->strValor("VALOR", registro.strXValor(n));
        }
    }
    return true;
}

} // namespace models
