#pragma once

#include "models/frame/context.h"
#include "models/frame/references.h"

namespace models {

// Computes and checks one page. Keeps nothing between calls.
class iModeloPagina {
public:
    virtual ~iModeloPagina() = default;
    // True when nothing failed.
    virtual bool booCalcular(PageContext &contexto) const = 0;
    // True when nothing failed and no note was added.
    virtual bool booValidar(PageContext &contexto) const = 0;
    // Everything that the model of this page names.
    virtual References referencias(const QString &strPagina) const = 0;
};

// The model of a page; none, without a message, when there is none.
std::shared_ptr<const iModeloPagina> modelo(const QString &strPagina);

// A page that is a table. A page with logic of its own derives from it and overrides one step or
// both; what these throw ends the operation with one message, and what was written stays.
class PageModel : public iModeloPagina {
public:
    PageModel(Page page = {}) : page_(std::move(page)) {}

    bool booCalcular(PageContext &contexto) const final;
    bool booValidar(PageContext &contexto) const final;
    References referencias(const QString &strPagina) const final;

protected:
    // As the table says.
    virtual void calcular(PageContext &contexto) const;
    virtual void validar(PageContext &contexto) const;
    // Adds what is named outside the table: groups of rules, notes.
    virtual void referencias(References &) const {}

    const Page &page() const { return page_; }

private:
    void begin(PageContext &contexto) const;

    Page page_;
};

// Holds back the note of a page that shows one fault at most: the first one counts, unless a later
// one takes its place. Added at the end, behind the notes of inner pages.
class Fault {
public:
    void set(int code, const Item &field = {}, const QString &tag = {})
    {
        if (!code_)
            replace(code, field, tag);
    }
    void replace(int code, const Item &field = {}, const QString &tag = {})
    {
        code_ = code;
        field_ = field;
        tag_ = tag;
    }
    explicit operator bool() const { return code_; }
    // Adds the note, if there is a fault.
    void nota(const PageContext &contexto) const
    {
        if (code_)
            contexto.nota(code_, field_, tag_);
    }

private:
    int code_ = 0;
    Item field_;
    QString tag_;
};

} // namespace models
