#include "models/frame/context.h"

#include "models/frame/model.h"
#include "models/return/content.h"
#include "models/return/entityDeclaracion.h"
#include "platform/core/dates.h"
#include "platform/core/text.h"
#include "services/clsDefPantalla.h"
#include "services/clsDefRegistro.h"
#include "services/clsServApp.h"

#include <algorithm>

namespace models {

using core::Currency;
using services::clsRegistro;

namespace {

const iModeloPagina &objModelo(const QString &strPagina)
{
    const auto found = modelo(strPagina);
    if (!found)
        throw core::Error::keyNotFound(strPagina);
    return *found;
}

} // namespace

PageContext::PageContext(entityDeclaracion &declaracion, const QString &strPagina,
                         const Registros &colRegistros, clsValidacionInforme *informe)
    : declaracion_(&declaracion), strPagina_(strPagina), colRegistros_(colRegistros),
      informe_(informe), propios_{strPagina}
{
}

std::shared_ptr<clsRegistro> PageContext::objRegistro(const QString &nombre) const
{
    const QString &wanted = nombre.isEmpty() ? propios_.front() : nombre;
    const auto *own = colRegistros_.find(wanted);
    return own ? *own : declaracion_->objRegistro(wanted);
}

clsRegistro &PageContext::registro(const QString &nombre) const
{
    return *objRegistro(nombre);
}

services::clsListaRegistros &PageContext::lista(const QString &nombre) const
{
    // The copy of a record that a list page edits may hold a list of its own.
    for (const auto &own : colRegistros_) {
        const auto *item = own->objDefinicion()->objDefItem(nombre);
        if (item && item->kind() == services::kind::Records)
            return *own->objSubLista(item->intIndice);
    }
    return *declaracion_->objLista(nombre);
}

Currency PageContext::importe(const Item &item) const
{
    return registro(item.record).impValor(item.name);
}

Currency PageContext::suma(const Terms &terms, const QString &registro) const
{
    Currency sum;
    for (const auto &term : terms) {
        Currency value = term.number;
        if (term.kind == Terms::Term::Rows)
            value = lista(term.item.name).intCount();
        else if (term.kind == Terms::Term::Value)
            value = this->registro(term.item.record.isEmpty() ? registro : term.item.record)
                        .impValor(term.item.name);
        sum += term.minus ? -value : value;
    }
    return sum;
}

bool PageContext::booConDatos(const QString &registro) const
{
    return content(objRegistro(registro), true, colRegistros_);
}

void PageContext::vaciar(const QString &registro, bool recursivo) const
{
    content(declaracion_->objRegistro(registro), recursivo, {}, true);
}

void PageContext::sumas(const Sums &sums) const
{
    for (const auto &row : sums) {
        if (!holds(row.when))
            continue;
        const QString &record = row.target.record;
        Currency result = suma(row.terms, record) - suma(row.less, record);
        if (!row.opposite.name.isEmpty()) {
            registro(row.opposite.record)
                .impValor(row.opposite.name, std::max(-result, Currency()));
            result = std::max(result, Currency());
        } else if (row.floor) {
            result = std::max(result, Currency());
        }
        registro(record).impValor(row.target.name, result);
    }
}

void PageContext::reglas(const Rules &rules, bool firstFaultOnly)
{
    bool reached = false;
    for (const auto &rule : rules) {
        reached = rule.always || (rule.joined && reached) || !detenido_;
        if (!reached || !broken(rule))
            continue;
        add(rule);
        detenido_ = detenido_ || rule.stops || firstFaultOnly;
    }
}

bool PageContext::broken(const Rule &rule) const
{
    if (!holds(rule.when))
        return false;
    if (rule.left.isEmpty() && rule.right.isEmpty())
        return true;
    const Currency left = suma(rule.left);
    const Currency right = suma(rule.right);
    switch (rule.comparison) {
    case Differs:
        return left != right;
    case Exceeds:
        return left != 0 && left > right;
    case Greater:
        break;
    }
    return left > right;
}

void PageContext::add(const Rule &rule) const
{
    const Item field = rule.noteField(propios_);
    const auto &holder = *registro(field.record).objDefinicion();
    const QString block = rule.record.isEmpty() ? holder.strNombre() : rule.record;
    const QString tag = rule.describe  ? descripcion(field)
                        : rule.explain ? rule.explain(*this)
                                       : QString();
    // A page as a whole is mended where the first of its amounts comes from.
    const auto first = std::ranges::find_if(rule.left, [this](const Terms::Term &term) {
        return term.kind == Terms::Term::Value && !term.item.record.isEmpty() &&
               importe(term.item) != 0;
    });
    const QString entity = !field.name.isEmpty()      ? holder.strNombre()
                           : first == rule.left.end() ? block
                                                      : first->item.record;
    informe_->AddNota(entity, 0, field.name, block, QString::number(rule.code), tag);
}

void PageContext::signos(const Sign &sign) const
{
    const auto &record = registro(sign.record);
    const auto &definition = *record.objDefinicion();
    QStringList negative;
    record.booValSigno(&negative);
    for (const auto &name : negative)
        informe_->AddNota(definition.strNombre(), 0, name,
                          sign.block.isEmpty() ? definition.strNombre() : sign.block,
                          QString::number(sign.code), definition.objDefItem(name)->strDescripcion);
}

void PageContext::partidas(const Items &items) const
{
    const auto &record = registro(items.record);
    const auto &definition = *record.objDefinicion();
    for (const auto &item : definition) {
        Finding finding;
        if (items.obligatory && item.booObligatorio && record.booVacio(item.intIndice))
            finding = {items.obligatory, descripcion({items.record, item.strNombre})};
        else if (const auto check = items.checks.find(item.strNombre); check != items.checks.end())
            finding = check->second(*this, item.strNombre);
        if (finding.code)
            nota(finding.code, {items.record, item.strNombre}, finding.tag);
    }
}

void PageContext::contenido(const Content &content) const
{
    if (content.container.isEmpty())
        return;
    const bool filled = booConDatos(content.container);
    if (filled == registro("REG_FIS").booValor("ENT_INAT"))
        nota(filled ? 32 : 31, {content.record, {}});
}

void PageContext::filas()
{
    for (const auto &control : *declaracion_->objSApp().objGetDefPantalla(strPagina_)) {
        if (!control.booEsListView() || control.strPantalla.isEmpty())
            continue;
        const iModeloPagina &ventana = objModelo(control.strPantalla);
        const auto lista = declaracion_->objLista(control.strOrigenDato);
        for (int n = 1; n <= lista->intCount(); ++n) {
            Registros fila;
            fila.add(lista->objRegistro(n), lista->objDefinicion()->strNombre());
            clsValidacionInforme informe;
            PageContext contexto(*declaracion_, control.strPantalla, fila, &informe);
            contexto.intFila = n;
            const bool calculada = ventana.booCalcular(contexto);
            const bool valida = ventana.booValidar(contexto);
            if (!calculada || (!valida && informe.intCount() == 0))
                fallo_ = true;
            for (clsValidacionNota nota : informe) {
                nota.intRegistro = n;
                nota.strFila = nombreFila(*fila[1], control.strArgumento);
                informe_->Add(std::move(nota));
            }
        }
    }
}

QString PageContext::nombreFila(const clsRegistro &fila, const QString &items)
{
    QStringList valores;
    for (const QString &item : items.split(u' ', Qt::SkipEmptyParts))
        if (!fila.booVacio(item))
            valores.append(core::trimmed(fila.strXValor(item)));
    return valores.join(" - ");
}

void PageContext::nota(int code, const Item &field, const QString &tag, const QString &block) const
{
    const QString record = registro(field.record).objDefinicion()->strNombre();
    informe_->AddNota(record, 0, field.name, block.isEmpty() ? record : block,
                      QString::number(code), tag);
}

QString PageContext::descripcion(const Item &item) const
{
    const auto *known = registro(item.record).objDefinicion()->objDefItem(item.name);
    return known ? "\r\n" + core::trimmed(known->strDescripcion) : QString();
}

PageContext PageContext::dentro(const QString &strPagina,
                                const std::vector<QString> &registros) const
{
    Registros records;
    for (const auto &name : registros)
        records.add(objRegistro(name), name);
    return {*declaracion_, strPagina, records, informe_};
}

QString entreFechas(QDate primera, QDate ultima)
{
    const QString desde = core::fullDate(primera);
    return " : [" +
           (ultima.isValid() ? desde + " / " + core::fullDate(ultima)
                             : core::inLanguage("desde ", "hasiera: ") + desde) +
           ']';
}

void PageContext::calcular(const QString &strPagina, const std::vector<QString> &registros)
{
    PageContext inner = dentro(strPagina, registros);
    if (!objModelo(strPagina).booCalcular(inner))
        fallo_ = true;
}

void PageContext::validar(const QString &strPagina, const std::vector<QString> &registros)
{
    PageContext inner = dentro(strPagina, registros);
    const int before = informe_->intCount();
    if (!objModelo(strPagina).booValidar(inner) && informe_->intCount() == before)
        fallo_ = true;
}

} // namespace models
