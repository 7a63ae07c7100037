#pragma once

#include "platform/core/database.h"
#include "services/clsDefAccesoBD.h"
#include "services/clsRegistro.h"

#include <QString>

#include <functional>
#include <memory>
#include <vector>

namespace services {

enum sqlWhereOperador {
    SQLWhereDefault,
    SQLWhereIgual,
    SQLWhereDistinto,
    SQLWhereMayor,
    SQLWhereMenor,
    SQLWhereMayorOIgual,
    SQLWhereMenorOIgual,
    SQLWhereLike
};

// Which rows of its table a statement touches: the key in use with its values and comparisons, and
// the order of the rows. Made by clsDefAccesoBD::objCrearAccesoBD.
//
// Key values belong to the items of the key in use: choose it first, a change clears everything.
class clsAccesoBD {
public:
    explicit clsAccesoBD(std::shared_ptr<const clsDefAccesoBD> objDefinicion);

    const std::shared_ptr<const clsDefAccesoBD> &objDefinicion() const { return objDefinicion_; }

    // The key by which rows are found; 0 for all rows.
    int intClaveActiva() const { return intClaveActiva_; }
    void intClaveActiva(int intClave);
    void Clear();
    void ClearValorClaves();
    void ClearOrderBy();
    void ClearOperadores();

    QString strValorClave(const Clave &c) const { return claves_.strValor(c); }
    void strValorClave(const Clave &c, const QString &valor) { clave(c).strValor(c, valor); }
    qint32 lngValorClave(const Clave &c) const { return claves_.lngValor(c); }
    void lngValorClave(const Clave &c, qint32 valor) { clave(c).lngValor(c, valor); }
    core::Currency curValorClave(const Clave &c) const { return claves_.curValor(c); }
    void curValorClave(const Clave &c, core::Currency valor) { clave(c).curValor(c, valor); }
    bool booValorClave(const Clave &c) const { return claves_.booValor(c); }
    void booValorClave(const Clave &c, bool valor) { clave(c).booValor(c, valor); }
    QDate datValorClave(const Clave &c) const { return claves_.datValor(c); }
    void datValorClave(const Clave &c, QDate valor) { clave(c).datValor(c, valor); }
    // The stored text form; when blank, the fixed value of the column.
    QString strXValorClave(const Clave &c) const;
    void strXValorClave(const Clave &c, const QString &strXValor)
    {
        claves_.strXValor(c, strXValor);
    }
    bool booItemClaveVacio(const Clave &c) const { return claves_.booVacio(c); }

    // Whether an item of the key in use takes part in finding rows, and how it is compared.
    void booItemClaveActivo(const Clave &clave, bool activo);
    void SQLOperador(const Clave &clave, sqlWhereOperador operador);

    // Rows are sorted by the items chosen here, in the order of the definition; by none, they come
    // as they were stored.
    void booOrderBy(const Clave &clave, bool ordenar);
    void booOrderDesc(const Clave &clave, bool descendente);

    // Parts of a statement with a name between two marks in place of each value.
    QString strSQLTabla() const { return objDefinicion_->strSQLTabla(); }
    QString strSQLPreWhere(const QString &strMarcaClave) const;
    QString strSQLPreSelect(const QString &strMarcaClave, bool booIncluirOrderBy = true) const;

    // Statements ready to run. An item of the key in use takes its key value, if there is one, and
    // all others that of the record.
    struct Sentencia {
        QString strSQL;
        core::Database::Values valores;
    };
    // By the key of another query object, if there is one.
    Sentencia sqlSelect(const clsRegistro *registro, const clsAccesoBD *accesoWhere = {}) const;
    Sentencia sqlInsert(const clsRegistro &registro, bool booOmitirRepetidos = false) const;
    Sentencia sqlUpdate(const clsRegistro &registro) const;
    // Without a key in use everything would go: error 5.
    Sentencia sqlDelete() const;
    // The same with the values in it; empty without a key in use.
    QString strSQLDelete() const;

    // From a row of the SELECT. Items that the record lacks are left out; a value that does not fit
    // its item is error 13.
    void LLenarRegistro(clsRegistro &registro, const core::Rows::Row &fila) const;

private:
    // How an item takes part in the statements.
    struct Uso {
        bool booActivo = true;
        QString strOperador;
        bool booOrdenar = false;
        bool booDescendente = false;
    };
    // The stored text of an item, and what stands for it in a statement.
    using Valor = std::function<QString(const clsDefAccesoBDItem &)>;
    using Hueco = std::function<QString(const clsDefAccesoBDItem &, const QString &strXValor)>;

    bool booItemEnWhere(const clsDefAccesoBDItem &item) const;
    Uso &usoEnWhere(const Clave &clave, const char *error);
    clsRegistro &clave(const Clave &clave);
    QString strXValorGuardado(const clsDefAccesoBDItem &item, const clsRegistro &registro) const;
    QString strColumnas() const;
    QStringList colOrderBy() const;
    QString strWhere(const Valor &valorDe, const Hueco &hueco) const;
    QString strDelete(const Hueco &hueco) const;

    std::shared_ptr<const clsDefAccesoBD> objDefinicion_;
    clsRegistro claves_;
    std::vector<Uso> usos_;
    int intClaveActiva_ = 0;
};

} // namespace services
