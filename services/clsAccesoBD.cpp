#include "services/clsAccesoBD.h"

#include <QStringList>

namespace services {

using Item = clsDefAccesoBDItem;

namespace {

const char ClaveAjena[] = "El campo no pertenece a la clave activa.";
const char Origen[] = "[AccesoBD]";

const clsTipoBD &tipo(const Item &item)
{
    return item.objTipo ? item.objTipo->objTipoBD()
                        : throw core::Error(core::Error::NoObject, {}, item.strNombre);
}

// Leaves a "?" for each value and keeps the value for the statement.
auto en(clsAccesoBD::Sentencia &sentencia)
{
    return [&](const Item &item, const QString &strXValor) {
        sentencia.valores.push_back(tipo(item).varXtoSQLValor(strXValor));
        return QStringLiteral("?");
    };
}

} // namespace

clsAccesoBD::clsAccesoBD(std::shared_ptr<const clsDefAccesoBD> objDefinicion)
    : objDefinicion_(std::move(objDefinicion)), claves_(objDefinicion_->objDefRegistro()),
      usos_(objDefinicion_->intCount())
{
}

void clsAccesoBD::intClaveActiva(int intClave)
{
    if (intClave == intClaveActiva_)
        return;
    intClaveActiva_ = intClave;
    Clear();
}

void clsAccesoBD::Clear()
{
    ClearValorClaves();
    usos_.assign(objDefinicion_->intCount(), {});
}

void clsAccesoBD::ClearValorClaves()
{
    claves_.Clear();
}

void clsAccesoBD::ClearOrderBy()
{
    for (Uso &uso : usos_)
        uso.booOrdenar = uso.booDescendente = false;
}

void clsAccesoBD::ClearOperadores()
{
    for (Uso &uso : usos_)
        uso.strOperador.clear();
}

bool clsAccesoBD::booItemEnWhere(const Item &item) const
{
    return intClaveActiva_ > 0 && item.booEsClave(intClaveActiva_) &&
           usos_[item.intIndice - 1].booActivo;
}

clsAccesoBD::Uso &clsAccesoBD::usoEnWhere(const Clave &clave, const char *error)
{
    const Item *item = objDefinicion_->objDefItem(clave);
    if (!item || !booItemEnWhere(*item))
        throw core::Error(core::Error::TypeMismatch, error, Origen);
    return usos_[item->intIndice - 1];
}

clsRegistro &clsAccesoBD::clave(const Clave &clave)
{
    usoEnWhere(clave, ClaveAjena);
    return claves_;
}

QString clsAccesoBD::strXValorClave(const Clave &clave) const
{
    // A number that was never set is no 0.
    const QString valor = claves_.booNulo(clave) ? QString() : claves_.strXValor(clave);
    const Item *item = objDefinicion_->objDefItem(clave);
    return core::blank(valor) && item && item->booTieneValor() ? item->strValor : valor;
}

void clsAccesoBD::booItemClaveActivo(const Clave &clave, bool activo)
{
    if (intClaveActiva_ <= 0)
        return;
    const Item *item = objDefinicion_->objDefItem(clave);
    if (!item || !item->booEsClave(intClaveActiva_))
        throw core::Error(core::Error::TypeMismatch, ClaveAjena, Origen);
    usos_[item->intIndice - 1].booActivo = activo;
}

void clsAccesoBD::SQLOperador(const Clave &clave, sqlWhereOperador operador)
{
    static const char *const operadores[] = {" = ", " = ",  " <> ", " > ",
                                             " < ", " >= ", " <= ", " LIKE "};
    const bool conocido = operador >= SQLWhereDefault && operador <= SQLWhereLike;
    usoEnWhere(clave, "El campo clave no está activo").strOperador =
        operadores[conocido ? operador : SQLWhereDefault];
}

void clsAccesoBD::booOrderBy(const Clave &clave, bool ordenar)
{
    if (const Item *item = objDefinicion_->objDefItem(clave))
        usos_[item->intIndice - 1].booOrdenar = ordenar;
}

void clsAccesoBD::booOrderDesc(const Clave &clave, bool descendente)
{
    if (const Item *item = objDefinicion_->objDefItem(clave))
        usos_[item->intIndice - 1].booDescendente = descendente;
}

QString clsAccesoBD::strWhere(const Valor &valorDe, const Hueco &hueco) const
{
    QStringList condiciones;
    for (const Item &item : *objDefinicion_) {
        if (!booItemEnWhere(item))
            continue;
        QString operador = usos_[item.intIndice - 1].strOperador;
        if (operador.isEmpty())
            operador = item.strOperador.isEmpty() ? QStringLiteral(" = ") : item.strOperador;
        const QString valor = valorDe(item);
        // In SQL nothing is different from null, nor equal to it.
        if (!core::blank(valor))
            condiciones += item.strSQLField() + operador + hueco(item, valor);
        else if (core::trimmed(operador) == u"<>")
            condiciones += item.strSQLField() + " IS NOT NULL";
        else
            condiciones += item.strSQLField() + operador + "NULL";
    }
    return condiciones.isEmpty() ? QString() : " WHERE " + condiciones.join(" AND ");
}

QString clsAccesoBD::strColumnas() const
{
    QStringList columnas;
    for (const Item &item : *objDefinicion_)
        columnas += item.strSQLField();
    return columnas.join(u',');
}

QStringList clsAccesoBD::colOrderBy() const
{
    QStringList columnas;
    for (const Item &item : *objDefinicion_)
        if (const Uso &uso = usos_[item.intIndice - 1]; uso.booOrdenar)
            columnas += item.strSQLField() + (uso.booDescendente ? " DESC" : "");
    return columnas;
}

QString clsAccesoBD::strSQLPreWhere(const QString &strMarcaClave) const
{
    return strWhere([](const Item &item) { return item.strNombre; },
                    [&](const Item &, const QString &nombre) {
                        return strMarcaClave + nombre + strMarcaClave;
                    });
}

QString clsAccesoBD::strSQLPreSelect(const QString &strMarcaClave, bool booIncluirOrderBy) const
{
    const QStringList orden = booIncluirOrderBy ? colOrderBy() : QStringList();
    return "SELECT " + strColumnas() + " FROM " + strSQLTabla() + strSQLPreWhere(strMarcaClave) +
           (orden.isEmpty() ? QString() : " ORDER BY " + orden.join(u','));
}

// What an INSERT or UPDATE writes into a column.
QString clsAccesoBD::strXValorGuardado(const Item &item, const clsRegistro &registro) const
{
    if (item.booTieneValor())
        return item.strValor;
    const bool deClave = booItemEnWhere(item) && !booItemClaveVacio(item.strNombre);
    return (deClave ? claves_ : registro).strXValor(item.strNombre);
}

clsAccesoBD::Sentencia clsAccesoBD::sqlSelect(const clsRegistro *registro,
                                              const clsAccesoBD *accesoWhere) const
{
    Sentencia sentencia;
    const clsAccesoBD &clave = accesoWhere ? *accesoWhere : *this;
    const auto valor = [&](const Item &item) {
        const QString propio = clave.strXValorClave(item.strNombre);
        return core::blank(propio) && registro ? registro->strXValor(item.strNombre) : propio;
    };
    // Rows that the order leaves open come as they were stored, whatever index is used.
    sentencia.strSQL = "SELECT " + strColumnas() + " FROM " + strSQLTabla() +
                       clave.strWhere(valor, en(sentencia)) + " ORDER BY " +
                       (colOrderBy() << "rowid").join(u',');
    return sentencia;
}

clsAccesoBD::Sentencia clsAccesoBD::sqlInsert(const clsRegistro &registro,
                                              bool booOmitirRepetidos) const
{
    Sentencia sentencia;
    const auto poner = en(sentencia);
    QStringList valores;
    for (const Item &item : *objDefinicion_)
        valores += poner(item, strXValorGuardado(item, registro));
    sentencia.strSQL = QStringLiteral("INSERT ") + (booOmitirRepetidos ? "OR IGNORE " : "") +
                       "INTO " + strSQLTabla() + " (" + strColumnas() + ") VALUES (" +
                       valores.join(u',') + ")";
    return sentencia;
}

clsAccesoBD::Sentencia clsAccesoBD::sqlUpdate(const clsRegistro &registro) const
{
    Sentencia sentencia;
    const auto poner = en(sentencia);
    const auto valor = [&](const Item &item) { return strXValorGuardado(item, registro); };
    QStringList valores;
    for (const Item &item : *objDefinicion_)
        if (intClaveActiva_ <= 0 || !item.booEsClave(intClaveActiva_))
            valores += item.strSQLField() + "=" + poner(item, valor(item));
    if (valores.isEmpty()) { // the row is its key: finds whether it is there
        const QString clave = objDefinicion_->begin()->strSQLField();
        valores += clave + "=" + clave;
    }
    sentencia.strSQL = "UPDATE " + strSQLTabla() + " SET " + valores.join(u',');
    sentencia.strSQL += strWhere(valor, poner);
    return sentencia;
}

QString clsAccesoBD::strDelete(const Hueco &hueco) const
{
    const auto valor = [&](const Item &item) { return strXValorClave(item.strNombre); };
    return "DELETE FROM " + strSQLTabla() + strWhere(valor, hueco);
}

clsAccesoBD::Sentencia clsAccesoBD::sqlDelete() const
{
    if (intClaveActiva_ <= 0)
        throw core::Error(core::Error::InvalidCall);
    Sentencia sentencia;
    sentencia.strSQL = strDelete(en(sentencia));
    return sentencia;
}

QString clsAccesoBD::strSQLDelete() const
{
    return intClaveActiva_ <= 0 ? QString()
                                : strDelete([](const Item &item, const QString &strXValor) {
                                      return tipo(item).strXtoSQLValor(strXValor);
                                  });
}

void clsAccesoBD::LLenarRegistro(clsRegistro &registro, const core::Rows::Row &fila) const
{
    for (const Item &item : *objDefinicion_) {
        const clsDefRegistroItem *destino = registro.objDefinicion()->objDefItem(item.strNombre);
        if (!destino)
            continue;
        try {
            registro.AsignarValorCampo(destino->intIndice, fila[item.intIndice]);
        } catch (const core::Error &) {
            throw core::Error(core::Error::TypeMismatch,
                              "Error cargando Campo=" + item.strNombre + " Field=" + item.strField,
                              QStringLiteral("[ConexionBD]"));
        }
    }
}

} // namespace services
