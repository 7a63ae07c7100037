#pragma once

#include "models/frame/clsValidacionInforme.h"
#include "models/frame/page.h"
#include "services/clsListaRegistros.h"
#include "services/clsRegistro.h"

#include <memory>

namespace models {

class entityDeclaracion;

using services::Registros;

// What a page model works on, for one call: a page of the open return, and perhaps copies of its
// records that a window edits. Whatever cannot be reached or read throws, which ends the operation.
class PageContext {
public:
    // Without records of its own the page works on those of the return.
    PageContext(entityDeclaracion &declaracion, const QString &strPagina,
                const Registros &colRegistros = {}, clsValidacionInforme *informe = nullptr);

    const QString &strPagina() const { return strPagina_; }
    entityDeclaracion &declaracion() const { return *declaracion_; }
    // Only in a validation.
    clsValidacionInforme *informe() const { return informe_; }

    // The number of a message that a calculation has for its window; 0 for none.
    int intMensaje = 0;
    // Which row of its list is checked with the whole return; 0 in the window of a row.
    int intFila = 0;

    // The page's own record of that name, else the return's. Without a name: the page's first.
    services::clsRegistro &registro(const QString &nombre = {}) const;
    services::clsListaRegistros &lista(const QString &nombre) const;
    // The page's own records.
    const Registros &colRegistros() const { return colRegistros_; }
    // Whether the page is one of the return as it stands, and not of a window.
    bool booSinVentana() const { return colRegistros_.count() == 0; }

    // An amount; a bare name belongs to the page's first record.
    core::Currency importe(const Item &item) const;
    // Bare names belong to the given record, or to the page's first.
    core::Currency suma(const Terms &terms, const QString &registro = {}) const;

    // Whether a condition holds: `if (c.holds(naviera() && !form("201")))`.
    bool holds(const Condition &condition) const { return condition.holds(*this); }

    // Whether a record holds any value, as the page sees it, or one below it.
    bool booConDatos(const QString &registro) const;
    // Empties a record of the return with its lists, and if asked to the records below it.
    void vaciar(const QString &registro, bool recursivo = false) const;

    // The parts of a page, for models with code of their own.
    void sumas(const Sums &sums) const;
    // Once a rule stopped, the rules of later groups are skipped too.
    void reglas(const Rules &rules, bool firstFaultOnly = false);
    void signos(const Sign &sign) const;
    void partidas(const Items &items) const;
    void contenido(const Content &content) const;
    // The rows of its lists, each completed and checked as by its window.
    void filas();
    // What a row is called: the values of these items, with blanks between their names.
    static QString nombreFila(const services::clsRegistro &fila, const QString &items);
    bool booDetenido() const { return detenido_; }

    // Adds a note on an item, or on the page as a whole. A bare name belongs to the first record.
    // Its text stands under the item's record unless a block is named.
    void nota(int code, const Item &field = {}, const QString &tag = {},
              const QString &block = {}) const;
    // The tag that names an item on a line of its own.
    QString descripcion(const Item &item) const;

    // The context for another page's model inside this one: it works on the named records as this
    // page sees them, and on the return.
    PageContext dentro(const QString &strPagina, const std::vector<QString> &registros) const;
    // Runs another page's model in that context, which adds to the same report. Its failure is this
    // page's too.
    void calcular(const QString &strPagina, const std::vector<QString> &registros = {});
    void validar(const QString &strPagina, const std::vector<QString> &registros = {});

private:
    friend class PageModel;

    std::shared_ptr<services::clsRegistro> objRegistro(const QString &nombre) const;
    bool broken(const Rule &rule) const;
    void add(const Rule &rule) const;

    entityDeclaracion *declaracion_;
    QString strPagina_;
    Registros colRegistros_;
    clsValidacionInforme *informe_;
    std::vector<QString> propios_; // the names of the page's records
    bool detenido_ = false;
    bool fallo_ = false; // an inner page failed
};

// The tag that tells between which days a date must lie. There may be no last one.
QString entreFechas(QDate primera, QDate ultima);

} // namespace models
