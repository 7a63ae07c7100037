#include "main/pages/hooks.h"
#include "main/pages/places.h"
#include "models/frame/places.h"

namespace pages {

using services::clsDefPantaItem;

namespace {

class Declaracion : public Hook {
    // The simplified return has two activities.
    void configured(PlantillaPagina &pagina) override
    {
        if (pagina.program().objControlMain().Decla()->strModelo() != u"201")
            return;
        for (const char *item : {"EPI_OTRA_2", "DES_OTRA_2", "EPI_OTRA_3", "DES_OTRA_3"}) {
            pagina.campo(item).buttonVisible(false);
            pagina.campo(item).booDeSalida(true);
        }
        pagina.etiqueta("EPI_OTRA_2").enabled(false);
        pagina.etiqueta("EPI_OTRA_3").enabled(false);
    }

    // The description of an activity follows its heading.
    void left(PlantillaPagina &pagina, const clsDefPantaItem &item) override
    {
        if (!esEpigrafe(item))
            return;
        QString codigo = pagina.control<interface::edText>(item).strPValor();
        QString descripcion;
        pagina.program().objControlMain().Decla()->listas().booObtenerValorLista(
            codigo, descripcion, pagina.program().objServApp().strIdioma(), "LISTAEPIGRAFES");
        interface::edText &campo = pagina.campo("DES" + item.strOrigenDato.mid(3));
        if (campo.strPValor() == descripcion)
            return;
        campo.strPValor(descripcion);
        pagina.Pan_Mem();
    }

    static bool esEpigrafe(const clsDefPantaItem &item)
    {
        return item.strOrigenDato.startsWith(u"EPI_");
    }
};

class Empresa : public Hook {
    void shown(PlantillaPagina &pagina) override
    {
        pagina.campo("MUNICIPIO").buttonVisible(enArdenia(pagina));
    }

    // The codes follow the names. Without a province they stay.
    void stored(PlantillaPagina &pagina) override
    {
        auto &empresa = pagina.registro("DAT_IDEN_EMP_G");
        const QString provincia = core::trimmed(empresa.strValor("PROVINCIA"));
        if (provincia.isEmpty())
            return;
        const auto codigo = [&](const QString &nombre, const QString &lista) {
            return models::codigoLugar(*pagina.program().objControlMain().Decla(), nombre, lista)
                .rightJustified(3, u'0');
        };
        empresa.strValor("COD_PRO", codigo(provincia, "LISTAPROVINCIAS"));
        empresa.strValor("COD_MUN", provincia == ARDENIA
                                        ? codigo(empresa.strValor("MUNICIPIO"), "LISTAMUNICIPIOS")
                                        : QString());
    }

    void left(PlantillaPagina &pagina, const clsDefPantaItem &item) override
    {
        if (item.strOrigenDato == u"PROVINCIA")
            completarLugar(pagina, item, "LISTAPROVINCIAS");
        else if (item.strOrigenDato == u"MUNICIPIO" && enArdenia(pagina))
            completarLugar(pagina, item, "LISTAMUNICIPIOS");
        else if (item.strOrigenDato == u"CP")
            completarCodigoPostal(pagina);
    }

    static bool enArdenia(PlantillaPagina &pagina)
    {
        return pagina.campo("PROVINCIA").strPValor() == ARDENIA;
    }

    // The beginning of a postal code is the province: what is missing stands at its end.
    static void completarCodigoPostal(PlantillaPagina &pagina)
    {
        interface::edText &campo = pagina.campo("CP");
        const QString codigo = core::trimmed(campo.strPValor());
        if (codigo.isEmpty() || codigo.size() >= campo.maxLength())
            return;
        campo.strPValor(codigo.leftJustified(campo.maxLength(), u'0'));
        pagina.Pan_Mem();
    }
};

} // namespace

std::unique_ptr<Hook> identificacionDeclaracion()
{
    return std::make_unique<Declaracion>();
}

std::unique_ptr<Hook> identificacionEmpresa()
{
    return std::make_unique<Empresa>();
}

} // namespace pages
