#include "main/pages/hooks.h"
#include "main/pages/places.h"
#include "platform/core/notices.h"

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

    void left(PlantillaPagina &pagina, const clsDefPantaItem &item, bool changed) override
    {
        if (item.strOrigenDato.startsWith(u"NIF_"))
            nombrarRepresentante(pagina, item);
        else if (esEpigrafe(item))
            describirActividad(pagina, item, changed);
    }

    // Mostly the contact person is a representative too, whose name is not typed twice.
    static void nombrarRepresentante(PlantillaPagina &pagina, const clsDefPantaItem &item)
    {
        const auto &contacto = pagina.registro("PERSONA_CON");
        interface::edText &nombre = pagina.campo("APEL_NOM" + item.strOrigenDato.mid(3));
        if (contacto.booVacio("NIF") || !core::blank(nombre.strPValor()) ||
            pagina.registro(item.strAsociado).strValor(item.strOrigenDato) !=
                contacto.strValor("NIF"))
            return;
        nombre.strPValor(contacto.strValor("APEL_NOM"));
        pagina.Pan_Mem();
    }

    // The description of an activity follows its heading, unless the user wrote his own beside it.
    static void describirActividad(PlantillaPagina &pagina, const clsDefPantaItem &item,
                                   bool changed)
    {
        interface::edText &campo = pagina.campo("DES" + item.strOrigenDato.mid(3));
        if (!changed && !core::blank(campo.strPValor()))
            return;
        QString codigo = pagina.control<interface::edText>(item).strPValor();
        QString descripcion;
        pagina.program().objControlMain().Decla()->listas().booObtenerValorLista(
            codigo, descripcion, pagina.program().objServApp().strIdioma(), "LISTAEPIGRAFES");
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

    void left(PlantillaPagina &pagina, const clsDefPantaItem &item, bool) override
    {
        if (item.strOrigenDato == u"PROVINCIA")
            completarLugar(pagina, item, "LISTAPROVINCIAS");
        else if (item.strOrigenDato == u"MUNICIPIO" && enArdenia(pagina))
            completarLugar(pagina, item, "LISTAMUNICIPIOS");
        else if (item.strOrigenDato == u"CP")
            completarCodigoPostal(pagina);
    }

    // A return that was made from another client's holds his account, to which a refund would go.
    bool accepted(PlantillaPagina &pagina) override
    {
        const auto &antes =
            *pagina.program().objControlMain().Decla()->objRegistro("DAT_IDEN_EMP_G");
        const QString cif = pagina.registro("DAT_IDEN_EMP_G").strValor("CIF");
        const QString numero = cuenta(pagina);
        if (antes.booVacio("CIF") || antes.strValor("CIF") == cif || numero.isEmpty())
            return true;
        const QString pregunta =
            pagina.program()
                .objServApp()
                .strMensaje("DAT_IDEN_EMP_G", "1")
                .arg(numero, antes.strValor("APEL_NOM"), antes.strValor("CIF"), cif);
        const auto respuesta =
            core::notices().show({pagina.caption(), pregunta, core::Icon::Question,
                                  core::Buttons::YesNo, core::Answer::No});
        if (respuesta == core::Answer::No)
            pagina.registro("DATOS_BAN").Clear();
        return respuesta != core::Answer::Closed;
    }

    static QString cuenta(const PlantillaPagina &pagina)
    {
        QStringList partes;
        for (const char *item : {"BANCO", "SUCURSAL", "DIG_CONT", "NUM_CTA"})
            partes.append(pagina.registro("DATOS_BAN").strValor(item));
        partes.removeAll(QString());
        return partes.join(' ');
    }

    static bool enArdenia(PlantillaPagina &pagina)
    {
        return core::sameText(pagina.campo("PROVINCIA").strPValor(), ARDENIA);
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
