#pragma once

#include "services/clsDefPantalla.h"
#include "services/clsRegistro.h"

#include <memory>

namespace pages {

class PlantillaPagina;

// What a page does beyond its sheet and its model. Each window has a hook of its own, which may
// keep state. An error is shown, and the page goes on.
//
//     struct RegimenFiscal : Hook {
//         void changed(PlantillaPagina &page, const services::clsDefPantaItem &item) override
//         {
//             if (item.strOrigenDato == u"ENT_GRP_SOC")
//                 page.campo("GRUPO").booDeSalida(!page.control<CheckBox>(item).ticked());
//         }
//     };
class Hook {
public:
    virtual ~Hook() = default;

    // The controls are there, and nothing is computed yet: first values, fields that are locked.
    virtual void configured(PlantillaPagina &) {}
    // The records are on the screen, at first and after every computing.
    virtual void shown(PlantillaPagina &) {}
    // The screen is in the records, and the page will be computed: values that no field holds.
    virtual void stored(PlantillaPagina &) {}
    // A field was left, whether it was changed or not.
    virtual void left(PlantillaPagina &, const services::clsDefPantaItem &, bool /*changed*/) {}
    // The user changed a tick or an option. The screen is stored and computed afterwards.
    virtual void changed(PlantillaPagina &, const services::clsDefPantaItem &) {}
    // The user pressed a button that opens no page. The screen is stored and computed afterwards.
    virtual void pressed(PlantillaPagina &, const services::clsDefPantaItem &) {}
    // The user wants a new row in one of the lists. False refuses, after a word about why.
    virtual bool adding(PlantillaPagina &, const services::clsDefPantaItem &) { return true; }
    // What a row is called in the question before it is deleted. Without an answer its sheet tells.
    virtual QString named(PlantillaPagina &, const services::clsDefPantaItem &,
                          const services::clsRegistro &)
    {
        return {};
    }
    // The page was accepted and has passed its check. False keeps it open.
    virtual bool accepted(PlantillaPagina &) { return true; }
};

// For the table of pages: {"REG_FIS", {.hook = hook<RegimenFiscal>}}
using MakeHook = std::unique_ptr<Hook> (*)();
template<class Type>
std::unique_ptr<Hook> hook()
{
    return std::make_unique<Type>();
}

} // namespace pages
