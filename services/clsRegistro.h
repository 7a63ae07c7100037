#pragma once

#include "platform/core/collection.h"
#include "platform/core/value.h"
#include "services/clave.h"
#include "services/clsTipoPrivado.h"

#include <QString>
#include <QStringList>

#include <memory>
#include <vector>

namespace core {
class IniContent;
}

namespace services {

class clsDefRegistro;
struct clsDefRegistroItem;
class clsListaRegistros;

enum regSaveModo { regSaveINI = 1, regSaveXML = 2 };

// One set of values, laid out by a definition, which makes it (clsDefRegistro::objCrearRegistro).
//
// Each accessor takes certain kinds of items, else error 13; an item that the definition does not
// know is error 91. Reading converts as core::Value does. Every store sets booChanged, also when
// the value stays the same. Copies share sub-records, sub-lists and objects.
class clsRegistro : public core::Object {
public:
    explicit clsRegistro(std::shared_ptr<clsDefRegistro> objDefinicion = {});

    bool booChanged() const { return booChanged_; }
    void booChanged(bool changed) { booChanged_ = changed; }
    const std::shared_ptr<clsDefRegistro> &objDefinicion() const { return objDefinicion_; }
    int intDefIndice(const Clave &clave) const;

    QString strValor(const Clave &clave) const { return leer(clave, kind::Text).toText(); }
    void strValor(const Clave &clave, const QString &valor) { guardar(clave, kind::Text, valor); }

    // Any number, converted to the accessor's type.
    qint32 lngValor(const Clave &clave) const { return leer(clave, kind::Number).toInt(); }
    void lngValor(const Clave &clave, qint32 valor) { guardar(clave, kind::Number, valor); }
    core::Currency curValor(const Clave &c) const { return leer(c, kind::Number).toCurrency(); }
    void curValor(const Clave &c, core::Currency valor) { guardar(c, kind::Number, valor); }
    double dblValor(const Clave &clave) const { return leer(clave, kind::Number).toDouble(); }
    void dblValor(const Clave &clave, double valor) { guardar(clave, kind::Number, valor); }

    // Amounts only, rounded to the decimals of the currency when stored and when read.
    core::Currency impValor(const Clave &clave) const;
    void impValor(const Clave &clave, core::Currency valor);

    QDate datValor(const Clave &clave) const { return leer(clave, kind::Date).toDate(); }
    void datValor(const Clave &clave, QDate valor) { guardar(clave, kind::Date, valor); }
    bool booValor(const Clave &clave) const { return leer(clave, kind::Truth).toBool(); }
    void booValor(const Clave &clave, bool valor) { guardar(clave, kind::Truth, valor); }

    std::shared_ptr<core::Object> objValor(const Clave &clave) const;
    void objValor(const Clave &clave, std::shared_ptr<core::Object> objeto);
    std::shared_ptr<clsListaRegistros> objSubLista(const Clave &clave) const;
    void objSubLista(const Clave &clave, std::shared_ptr<clsListaRegistros> lista);
    std::shared_ptr<clsRegistro> objSubRegistro(const Clave &clave) const;
    void objSubRegistro(const Clave &clave, std::shared_ptr<clsRegistro> registro);

    // The stored text form, for items of every kind.
    QString strXValor(const Clave &clave) const;
    void strXValor(const Clave &clave, const QString &strXValor);

    // The value as held; empty for an unknown item.
    const core::Value &varValorItem(const Clave &clave) const;
    // From a database column; an empty one leaves the item as it is.
    void AsignarValorCampo(const Clave &clave, const core::Value &valor);

    // Takes the values of a record of the same definition; of another one, nothing.
    void objRegistro(const clsRegistro &registro);
    // Takes the plain values by position, whatever the definitions.
    void AsignarValores(const clsRegistro &regDatos);
    void Clear();
    std::shared_ptr<clsRegistro> objCopia() const;

    bool booNulo(const Clave &clave) const;
    // Also a blank text, 0, no date, false and a list without records.
    bool booVacio(const Clave &clave) const;
    bool booNegativo(const Clave &clave) const;
    bool booPositivo(const Clave &clave) const;

    // Whether all obligatory items have a value. Adds the names of the empty ones: the first, or
    // all.
    bool booValObligatorios(QStringList *colCampos = nullptr, bool booValTodos = false) const;
    // Whether all items keep their sign. Adds the names of those that must be positive, negative.
    bool booValSigno(QStringList *colPositivos = nullptr,
                     QStringList *colNegativos = nullptr) const;

    // One entry an item into a section of an INI file. False when nothing was written.
    bool SaveToFile(const QString &strFile, const QString &strRegNombre,
                    regSaveModo modo = regSaveINI) const;

    // Called on the root record of a return: one of its records or lists by name, the live one. An
    // unknown name gives nothing, after a message.
    std::shared_ptr<clsRegistro> objRutaRegistro(QAnyStringView strNombreRegistro) const;
    std::shared_ptr<clsListaRegistros> objRutaListaRegistros(QAnyStringView strNombre) const;

private:
    friend class clsListaRegistros;
    void escribir(core::IniContent &contenido, const QString &seccion) const;
    const clsDefRegistroItem &item(const Clave &clave, unsigned kinds) const;
    const core::Value &leer(const Clave &clave, unsigned kinds) const;
    void guardar(const Clave &clave, unsigned kinds, core::Value valor);

    std::shared_ptr<clsDefRegistro> objDefinicion_;
    std::vector<core::Value> valores_;
    bool booChanged_ = false;
};

// Records by the name of their definition.
using Registros = core::Collection<std::shared_ptr<clsRegistro>>;

} // namespace services
