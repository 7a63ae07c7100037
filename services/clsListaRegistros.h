#pragma once

#include "services/clsRegistro.h"

#include <memory>
#include <vector>

namespace services {

// Records of one definition in order, counted from 1. Made by the definition
// (clsDefRegistro::objCrearListaRegistros).
//
// booChanged tells of records added and removed, not of changes within them.
class clsListaRegistros : public core::Object {
public:
    explicit clsListaRegistros(std::shared_ptr<clsDefRegistro> objDefinicion = {});

    bool booChanged() const { return booChanged_; }
    void booChanged(bool changed) { booChanged_ = changed; }
    const std::shared_ptr<clsDefRegistro> &objDefinicion() const { return objDefinicion_; }
    int intDefIndice(const Clave &clave) const;
    std::shared_ptr<const clsTipoPrivado> objTipo(const Clave &clave) const;

    int intCount() const { return static_cast<int>(registros_.size()); }
    // None for a position that does not exist.
    std::shared_ptr<clsRegistro> objRegistro(int intIndex) const;
    auto begin() const { return registros_.begin(); }
    auto end() const { return registros_.end(); }

    // Adds a record, or a new one, before a position; 0 and positions past the end append. Answers
    // its position. A record of another definition is error 13.
    int intAddRegistro(int intIndice = 0, std::shared_ptr<clsRegistro> objRegistro = {});
    std::shared_ptr<clsRegistro> objAddRegistro(int intIndice = 0);
    // Answers the position, or 0 past the end.
    int intRemove(int intIndice);
    void Clear();

    // The first record whose item has this value; 0 when none has.
    int intBuscar(const Clave &clave, const core::Value &valor) const;
    // Records with equal values keep their order.
    void Ordenar(const Clave &clave, bool booDescendente = false);

    // With copies of the records, which share their sub-records and sub-lists.
    std::shared_ptr<clsListaRegistros> objCopia() const;
    // Takes the records of another list, the very same ones, in place of its own.
    void AsignarValores(const clsListaRegistros &lrgDatos);

    // Into an INI file, one section a record. False when nothing was written.
    bool SaveToFile(const QString &strFile, regSaveModo modo = regSaveINI) const;

    // The items of a record, as clsRegistro gives them; error 91 for a position that does not
    // exist.
    QString strValor(int n, const Clave &c) const { return registro(n).strValor(c); }
    void strValor(int n, const Clave &c, const QString &valor) { registro(n).strValor(c, valor); }
    qint32 lngValor(int n, const Clave &c) const { return registro(n).lngValor(c); }
    void lngValor(int n, const Clave &c, qint32 valor) { registro(n).lngValor(c, valor); }
    core::Currency curValor(int n, const Clave &c) const { return registro(n).curValor(c); }
    void curValor(int n, const Clave &c, core::Currency v) { registro(n).curValor(c, v); }
    double dblValor(int n, const Clave &c) const { return registro(n).dblValor(c); }
    void dblValor(int n, const Clave &c, double valor) { registro(n).dblValor(c, valor); }
    core::Currency impValor(int n, const Clave &c) const { return registro(n).impValor(c); }
    void impValor(int n, const Clave &c, core::Currency v) { registro(n).impValor(c, v); }
    QDate datValor(int n, const Clave &c) const { return registro(n).datValor(c); }
    void datValor(int n, const Clave &c, QDate valor) { registro(n).datValor(c, valor); }
    bool booValor(int n, const Clave &c) const { return registro(n).booValor(c); }
    void booValor(int n, const Clave &c, bool valor) { registro(n).booValor(c, valor); }
    QString strXValor(int n, const Clave &c) const { return registro(n).strXValor(c); }
    void strXValor(int n, const Clave &c, const QString &v) { registro(n).strXValor(c, v); }
    auto objObjeto(int n, const Clave &c) const { return registro(n).objValor(c); }
    void objObjeto(int n, const Clave &c, std::shared_ptr<core::Object> objeto)
    {
        registro(n).objValor(c, std::move(objeto));
    }
    auto objSubLista(int n, const Clave &c) const { return registro(n).objSubLista(c); }
    void objSubLista(int n, const Clave &c, std::shared_ptr<clsListaRegistros> lista)
    {
        registro(n).objSubLista(c, std::move(lista));
    }
    auto objSubRegistro(int n, const Clave &c) const { return registro(n).objSubRegistro(c); }
    void objSubRegistro(int n, const Clave &c, std::shared_ptr<clsRegistro> sub)
    {
        registro(n).objSubRegistro(c, std::move(sub));
    }
    bool booVacio(int n, const Clave &c) const { return registro(n).booVacio(c); }

private:
    clsRegistro &registro(int posicion) const;
    const clsDefRegistroItem &item(const Clave &clave) const;

    std::shared_ptr<clsDefRegistro> objDefinicion_;
    std::vector<std::shared_ptr<clsRegistro>> registros_;
    bool booChanged_ = false;
};

} // namespace services
