#include "main/pages/frmFP.h"

#include "main/pages/PlantillaPagina.h"
#include "main/pages/hooks.h"

namespace pages {

using windows::OptionButton;

namespace {

OptionButton &domiciliacion(const windows::Form &form)
{
    return form.control<OptionButton>("opb", 0);
}

// The account counts for a direct debit only.
class Cuenta : public Hook {
    void configured(PlantillaPagina &pagina) override
    {
        const bool cuenta = !pagina.registro("DATOS_BAN").booVacio("BANCO");
        pagina.control<OptionButton>("opb", cuenta ? 0 : 1).chosen(true);
    }

    void shown(PlantillaPagina &pagina) override
    {
        for (const auto &item : pagina.defPantalla()) {
            if (item.strAsociado.isEmpty())
                continue;
            pagina.control(item).enabled(domiciliacion(pagina).chosen());
            if (!item.strControlEtiqueta.isEmpty())
                pagina.etiqueta(item.strOrigenDato).enabled(domiciliacion(pagina).chosen());
        }
    }
};

class frmFP : public PlantillaPagina {
public:
    explicit frmFP(Program &program) : PlantillaPagina(program, "FP", Kind::Dialog) { size(80, 0); }

protected:
    void addCommands() override
    {
        PlantillaPagina::addCommands();
        control<windows::Button>("cmd", 0).onClick = [this] {
            if (domiciliacion(*this).chosen())
                accept();
            else
                close(windows::espAceptado);
        };
    }
};

} // namespace

std::unique_ptr<Hook> formaPago()
{
    return std::make_unique<Cuenta>();
}

FormaPago elegirFormaPago(Program &program)
{
    const auto cuenta = program.objControlMain().Decla()->objRegistro("DATOS_BAN")->objCopia();
    frmFP ventana(program);
    ventana.AgregarRegistro(cuenta);
    ventana.show();
    if (ventana.wait() != windows::espAceptado)
        return {};
    if (!domiciliacion(ventana).chosen())
        return {FormaPago::CartaDePago, {}};
    return {FormaPago::Domiciliacion, cuenta};
}

} // namespace pages
