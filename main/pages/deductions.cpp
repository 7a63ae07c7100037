#include "main/pages/PlantillaPagina.h"
#include "main/pages/hooks.h"
#include "models/deductions/deductionmodels.h"
#include "models/deductions/kinds.h"
#include "platform/windows/table.h"

namespace pages {

using services::clsDefPantaItem;
using services::clsRegistro;

namespace {

// Not every kind has all fields.
void quitarSalvo(PlantillaPagina &pagina, const QString &strOrigenDato, bool hay)
{
    if (hay)
        return;
    pagina.controlDe(strOrigenDato).leaveOut();
    pagina.etiqueta(strOrigenDato).leaveOut();
}

// The return and the records of the window.
models::PageContext contexto(const PlantillaPagina &pagina)
{
    return {*pagina.program().objControlMain().Decla(), pagina.strPantalla(),
            pagina.colRegistros()};
}

// What a kind is called in the language of now: the return keeps that in which it was opened.
QString strTitulo(const PlantillaPagina &pagina, const models::DeductionKind &clase)
{
    return pagina.program().objServApp().objGetDefRegistro(clase.strMaestro)->strDescripcion();
}

// The window of the lines of one kind has what this kind needs.
class Deducciones : public Hook {
    void configured(PlantillaPagina &pagina) override
    {
        const auto c = contexto(pagina);
        const models::DeductionKind clase(c);
        const QString titulo = strTitulo(pagina, clase);
        pagina.caption(titulo);
        pagina.control("lblTitulo").caption(titulo);

        pagina.controlDe("AUTOMATICA")
            .visible(!clase.booDobleImposicion() || !c.holds(models::patrimonial()));
        quitarSalvo(pagina, "LIMITE", clase.booBases());
        const auto *especial = pagina.defPantalla().objDefItemByOrigenDato("IMPORTE01");
        pagina.control("fraPanel", especial->intPanel).visible(clase.strDeduccion == u"CBP_GR1");

        auto &tabla = pagina.control<windows::Table>("lsv");
        for (int columna = 1; columna <= tabla.columnCount(); ++columna) {
            const QString &dato = tabla.column(columna).key;
            const bool sobra = (dato == u"DES_TIPO" && !clase.booDobleImposicion()) ||
                               (dato == u"DES_NORMATIVA" && clase.booDobleImposicion()) ||
                               (dato == u"PRIMER_EJERCICIO" && !clase.booDiferimiento) ||
                               (dato == u"ULTIMO_EJERCICIO" && clase.booBases());
            tabla.columnVisible(columna, !sobra);
        }
    }

    void shown(PlantillaPagina &pagina) override
    {
        const bool automatica = pagina.registro("DED_TEMPORAL").booValor("AUTOMATICA");
        pagina.campo("LIMITE").booDeSalida(!automatica);
    }
};

// The window of one line offers what the catalogue has for its kind.
class LineaDeduccion : public Hook {
    void configured(PlantillaPagina &pagina) override
    {
        const auto c = contexto(pagina);
        const models::DeductionKind clase(c);
        const clsRegistro &maestro = c.registro(clase.strMaestro);
        pagina.caption(strTitulo(pagina, clase));
        for (const char *item : {"NORMATIVA", "TIPO", "CONCEPTO", "EJERCICIO", "PRIMER_EJERCICIO",
                                 "ULTIMO_EJERCICIO", "GENERADO"})
            dynamic_cast<windows::Label &>(pagina.etiqueta(item)).obligatory(true);
        if (!clase.booBases()) // not the dividend or the expense that gave it
            pagina.etiqueta("GENERADO")
                .caption(core::inLanguage("Deducción disponible, no su base",
                                          "Kenkari erabilgarria, ez oinarria"));
        quitarSalvo(pagina, "TIPO", clase.booDobleImposicion());
        quitarSalvo(pagina, "NORMATIVA", !clase.booDobleImposicion());
        quitarSalvo(pagina, "PRIMER_EJERCICIO", clase.booDiferimiento);
        quitarSalvo(pagina, "ULTIMO_EJERCICIO", !clase.booBases());
        quitarSalvo(pagina, "APLICADO", !models::clsControlDeducciones::booAutomatica(maestro));
    }

    void shown(PlantillaPagina &pagina) override
    {
        const auto c = contexto(pagina);
        const bool nueva = models::booLineaNueva(c);
        const clsRegistro &linea = pagina.registro("DETALLE_DEDUCCION");
        for (const models::Eleccion &eleccion : models::elecciones(c)) {
            auto &lista = dynamic_cast<windows::ComboBox &>(pagina.controlDe(eleccion.strCampo));
            lista.items({});
            for (const models::Opcion &opcion : eleccion.opciones)
                lista.add(opcion.strValor, opcion.strCodigo);
            if (!lista.selectKey(linea.strXValor(eleccion.strCampo)))
                lista.select(0);
            lista.enabled(nueva);
        }
    }
};

// A date that only a ticked page has.
class FechaConMarca : public Hook {
public:
    FechaConMarca(const QString &registro, const QString &marca, const QString &fecha)
        : registro_(registro), marca_(marca), fecha_(fecha)
    {
    }

    void stored(PlantillaPagina &pagina) override
    {
        if (!marcada(pagina))
            pagina.registro(registro_).datValor(fecha_, {});
    }

    void shown(PlantillaPagina &pagina) override
    {
        pagina.campo(fecha_).booDeSalida(!marcada(pagina));
        pagina.etiqueta(fecha_).enabled(marcada(pagina));
    }

private:
    bool marcada(const PlantillaPagina &pagina) const
    {
        return pagina.registro(registro_).booValor(marca_);
    }

    QString registro_;
    QString marca_;
    QString fecha_;
};

class ConLimite : public FechaConMarca {
public:
    ConLimite() : FechaConMarca("ART_452NF", "MARCA", "FEC_SOLICITUD") {}

    void configured(PlantillaPagina &pagina) override
    {
        if (pagina.program().objControlMain().Decla()->strModelo() != u"201")
            return;
        pagina.campo("AGRP_INT_ECO_BASE").booDeSalida(true);
        pagina.etiqueta("AGRP_INT_ECO_BASE").enabled(false);
    }
};

// The two articles exclude each other. The second one is for small investments only.
class ActivosNuevos : public FechaConMarca {
public:
    ActivosNuevos() : FechaConMarca("ACT_FIJ_MAT_NUE_G", "MARCA_376", "FEC_COMU_ADM") {}

    void changed(PlantillaPagina &pagina, const clsDefPantaItem &item) override
    {
        if (!pagina.control<windows::CheckBox>(item).ticked())
            return;
        const char *otra = item.strOrigenDato == u"MARCA_376" ? "MARCA_375" : "MARCA_376";
        dynamic_cast<windows::CheckBox &>(pagina.controlDe(otra)).ticked(false);
    }

    void stored(PlantillaPagina &pagina) override
    {
        FechaConMarca::stored(pagina);
        if (!pequeña(pagina))
            pagina.registro("ACT_FIJ_MAT_NUE_G").booValor("MARCA_375", false);
    }

    void shown(PlantillaPagina &pagina) override
    {
        FechaConMarca::shown(pagina);
        pagina.controlDe("MARCA_375").visible(pequeña(pagina));
    }

private:
    static bool pequeña(const PlantillaPagina &pagina)
    {
        return pagina.registro("ACT_FIJ_MAT_NUE_G").curValor("PGC_TOTAL_IMP_INV") <=
               models::ENOUGH_INVESTMENT;
    }
};

} // namespace

std::unique_ptr<Hook> deducciones()
{
    return std::make_unique<Deducciones>();
}

std::unique_ptr<Hook> lineaDeduccion()
{
    return std::make_unique<LineaDeduccion>();
}

std::unique_ptr<Hook> deduccionesConLimite()
{
    return std::make_unique<ConLimite>();
}

std::unique_ptr<Hook> deduccionesSinLimite()
{
    return std::make_unique<FechaConMarca>("ART_452NF", "MARCA", "FEC_SOLICITUD");
}

std::unique_ptr<Hook> activosNuevos()
{
    return std::make_unique<ActivosNuevos>();
}

} // namespace pages
