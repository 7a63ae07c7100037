// Ships, dealings with tax havens, and foreign companies.
#include "models/international/international.h"

#include "main/pages/hooks.h"
#include "main/pages/places.h"
#include "platform/core/notices.h"

namespace pages {

using services::clsDefPantaItem;
using services::clsRegistro;

namespace {

QString mensaje(const PlantillaPagina &pagina, const char *bloque, const char *codigo)
{
    return pagina.program().objServApp().strMensaje(bloque, codigo);
}

// A ship has no name.
class Buques : public Hook {
    QString named(PlantillaPagina &pagina, const clsDefPantaItem &,
                  const clsRegistro &buque) override
    {
        const auto dato = [&](const char *codigo, const char *item) {
            return mensaje(pagina, "LISTA_BUQUES", codigo) + " = " +
                   QString::number(buque.lngValor(item));
        };
        return mensaje(pagina, "LISTA_BUQUES", "1") + ": #" +
               QString::number(buque.lngValor("NUMERO")) + ' ' + dato("2", "TONELADAS") + ' ' +
               dato("3", "DIAS");
    }
};

// The name of a country is completed from the list of its field.
class ConPais : public Hook {
protected:
    void left(PlantillaPagina &pagina, const clsDefPantaItem &item, bool) override
    {
        if (item.strOrigenDato == u"PAIS")
            completarLugar(pagina, item, item.objTipoDato->strTablaValores());
    }
};

// Bonds have no share in anybody.
class ValorParaiso : public ConPais {
    void shown(PlantillaPagina &pagina) override
    {
        const bool participa = pagina.registro("TEN_VAL_PARA_FISC_LST").strValor("TIPO") != u"C";
        pagina.campo("PORC_PARTICIPACION").visible(participa);
        pagina.etiqueta("PORC_PARTICIPACION").visible(participa);
    }
};

// The list of companies. An administrator goes with his company, also with one that was not added
// in the end.
class EmpresasExtranjeras : public Hook {
    void shown(PlantillaPagina &pagina) override
    {
        const clsRegistro &registro = pagina.registro("TRANS_FIS_INT");
        models::removeLeftAdministrators(*registro.objSubLista("REL_EMP"),
                                         *registro.objSubLista("LIST_ADM_EMP"));
    }

    bool adding(PlantillaPagina &pagina, const clsDefPantaItem &) override
    {
        if (pagina.program().objControlMain().Decla()->booTfInternacional())
            return true;
        core::notices().inform(pagina.caption(), mensaje(pagina, "TRANS_FIS_INT", "10"));
        return false;
    }

    // A company may have lost its last administrator in a window that was cancelled.
    bool accepted(PlantillaPagina &pagina) override
    {
        const clsRegistro &registro = pagina.registro("TRANS_FIS_INT");
        for (const auto &empresa : *registro.objSubLista("REL_EMP")) {
            if (models::hasAdministrator(*empresa, *registro.objSubLista("LIST_ADM_EMP")))
                continue;
            const QString falta =
                pagina.program().objServApp().strMensaje("REL_EMP", "5", {}, "MENSAJES_VALIDACION");
            core::notices().inform(pagina.caption(),
                                   falta + "\n\n => " + empresa->strValor("NOMBRE"));
            return false;
        }
        return true;
    }
};

// One company, with a list of its own administrators out of those of all companies.
class EmpresaExtranjera : public ConPais {
    void configured(PlantillaPagina &pagina) override
    {
        const auto temporal =
            pagina.program().objServApp().objGetDefRegistro("ADM_TEMPORAL")->objCrearRegistro();
        suyos_ = todos(pagina)->objDefinicion()->objCrearListaRegistros();
        for (const auto &administrador : *todos(pagina))
            if (suyo(pagina, *administrador))
                suyos_->intAddRegistro(0, administrador);
        temporal->objSubLista("ADM_EMPRESA", suyos_);
        pagina.AgregarRegistro(temporal);
    }

    // Whatever happened to his list is so in the return.
    void shown(PlantillaPagina &pagina) override
    {
        const auto lista = todos(pagina);
        for (int n = lista->intCount(); n > 0; --n)
            if (suyo(pagina, *lista->objRegistro(n)))
                lista->intRemove(n);
        for (const auto &administrador : *suyos_) {
            administrador->strValor("CLAVE_INSERCION2", clave(pagina));
            lista->intAddRegistro(0, administrador);
        }
    }

    static std::shared_ptr<services::clsListaRegistros> todos(const PlantillaPagina &pagina)
    {
        return pagina.program().objControlMain().Decla()->objLista("LIST_ADM_EMP");
    }
    static QString clave(const PlantillaPagina &pagina)
    {
        return pagina.registro("REL_EMP").strValor("CLAVE_INSERCION");
    }
    static bool suyo(const PlantillaPagina &pagina, const clsRegistro &administrador)
    {
        return administrador.strValor("CLAVE_INSERCION2") == clave(pagina);
    }

    std::shared_ptr<services::clsListaRegistros> suyos_;
};

} // namespace

std::unique_ptr<Hook> buques()
{
    return std::make_unique<Buques>();
}

std::unique_ptr<Hook> conPais()
{
    return std::make_unique<ConPais>();
}

std::unique_ptr<Hook> valorParaiso()
{
    return std::make_unique<ValorParaiso>();
}

std::unique_ptr<Hook> empresasExtranjeras()
{
    return std::make_unique<EmpresasExtranjeras>();
}

std::unique_ptr<Hook> empresaExtranjera()
{
    return std::make_unique<EmpresaExtranjera>();
}

} // namespace pages
