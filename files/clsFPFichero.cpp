#include "files/clsFPFichero.h"

#include "files/ClsFormato.h"
#include "files/clsProcesadorFicheros.h"
#include "files/inisections.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

namespace files {
namespace {

template<class Type>
int positionOf(const core::Collection<Type> &items, const QString &key)
{
    const int position = items.position(key);
    return position > 0 ? position : throw core::Error::keyNotFound(key);
}

clsFPCampo converted(const ClsCampo &campo, const QString &formato)
{
    clsFPCampo result;
    result.strNombre = campo.strNombreCampo();
    result.booClave = campo.booDefineTipo();
    result.booObligatorio = campo.booObligatorio();
    result.lnglongitud = static_cast<int>(campo.lngLongRealCampo());
    result.lngPosicionInicial = static_cast<int>(campo.lngPosicionInicial(0));
    result.strDescripcionCAS = campo.strCampoDescripcion();
    result.booModificable = !campo.booDefineTipo();
    result.booImportable = campo.booImportable();
    result.strValorDefecto = campo.strCampoCiego();
    result.lngContador = campo.lngContador();
    if (campo.strTipoCampo() == "NUM")
        result.strTipo = "NUM";
    else if (campo.strTipoCampo() != "TXT")
        core::notices().plain("Campo de tipo no convertible '" + campo.strTipoCampo() +
                              "', se asume TEXTO.\n Formato: " + formato +
                              "\n Campo: " + result.strNombre);
    return result;
}

} // namespace

bool clsFPFichero::booCargar(const QString &fichero)
{
    core::Steps steps("Cargar Formato");
    steps.run([&] {
        const core::IniContent ini = core::IniFile(fichero).read();
        strDescripcionCAS = ini.value("General", "DES_CAS").value_or("");
        strDescripcionEUS = ini.value("General", "DES_EUS").value_or("");
        loadItems(steps, ini, ini.value("General", "NUM_FORMATOS").value_or(""), "Formato",
                  colFormatos);
        for (const clsFPFormato &formato : colFormatos)
            if (formato.lnglongitud() > longestRecord) {
                const QString name = formato.strNombre;
                colFormatos.clear();
                refuseLength(name);
            }
    });
    if (steps.ok())
        strFichero_ = fichero;
    return steps.ok();
}

void clsFPFichero::GenerarDatosCalculados()
{
    numberItems(colFormatos);
    for (clsFPFormato &formato : colFormatos)
        formato.GenerarDatosCalculados();
}

bool clsFPFichero::booGuardar(const QString &fichero)
{
    GenerarDatosCalculados();
    core::Steps steps("Guardar Formato");
    steps.run([&] {
        core::IniFile(fichero).mustChange([&](core::IniContent &ini) {
            ini.set("General", "DES_CAS", strDescripcionCAS);
            ini.set("General", "DES_EUS", strDescripcionEUS);
            ini.set("General", "NUM_FORMATOS", QString::number(colFormatos.count()));
            saveItems(ini, "Formato", colFormatos);
        });
    });
    return steps.ok();
}

bool clsFPFichero::booGuardarCampo(const QString &formato, const QString &campo) const
{
    const QString title = "Guardar Campo: '" + campo + "' del Formato '" + formato + "'.";
    if (strFichero_.isEmpty()) {
        core::notices().inform(title,
                               "No se puede guardar un campo sin haber cargado antes el fichero.");
        return false;
    }
    core::Steps steps(title);
    steps.run([&] { guardarCampo(formato, campo); });
    return steps.ok();
}

bool clsFPFichero::booModificarCampo(const QString &formato, const clsFPCampo &campo)
{
    core::Steps steps("Modificar Campo");
    clsFPFormato *found = nullptr;
    if (!steps.run([&] { found = &colFormatos[formato]; })) {
        core::notices().plain("No se pudo hallar el formato '" + formato + "'.");
        return false;
    }
    if (!steps.run([&] { found->colCampos[campo.strNombre] = campo; })) {
        core::notices().plain("No se pudo encontrar el campo '" + campo.strNombre +
                              "' del formato '" + formato + "'.");
        return false;
    }
    found->GenerarDatosCalculados();
    if (!strFichero_.isEmpty())
        steps.run([&] { guardarCampo(formato, campo.strNombre); });
    return steps.ok();
}

void clsFPFichero::guardarCampo(const QString &formato, const QString &campo) const
{
    const int formatPosition = positionOf(colFormatos, formato);
    const auto &fields = colFormatos[formatPosition].colCampos;
    const int position = positionOf(fields, campo);
    core::IniFile(strFichero_).mustChange([&](core::IniContent &ini) {
        fields[position].Guardar(
            ini, numberedSection(numberedSection("Formato", formatPosition) + "_Campo", position));
    });
}

bool clsFPFichero::booRecuperarValoresRegistro(const QString &registro, Values &valores,
                                               QString &formato, bool validar, bool noImportables,
                                               Values *errores, bool porContador) const
{
    Values dropped;
    Values &faults = errores ? *errores : dropped;
    core::Steps steps("Validar Registro");
    steps.run([&] {
        const clsFPFormato *found = formato.isEmpty() ? nullptr : &colFormatos[formato];
        for (const clsFPFormato &candidate : colFormatos)
            if (!found && candidate.booIdentificarRegistro(registro))
                found = &candidate;
        if (!found) {
            faults.add("El registro no pertenece a ninguno de los formatos posibles");
            return steps.fail();
        }
        formato = found->strNombre;
        found->ObtenerValores(registro, valores, noImportables, true);
        if (validar && !found->booValidar(valores, faults))
            steps.fail();
        if (porContador)
            found->ObtenerValores(registro, valores, noImportables);
    });
    return steps.ok();
}

QString clsFPFichero::strGenerarRegistro(const QString &formato, const Values &valores) const
{
    core::Steps steps("Generar Registro");
    return steps.value([&] {
        return colFormatos[core::trimmed(core::upper(formato))].strGenerarRegistro(valores);
    });
}

bool clsFPFichero::booImportarFormato(const clsProcesadorFicheros &procesador,
                                      const Values *formatos)
{
    const auto &catalogue = procesador.colFormatos();
    Values wanted;
    if (formatos)
        wanted = *formatos;
    else
        for (int i = catalogue.count(); i > 0; --i)
            wanted.add(i);

    core::Steps steps("Importar Formato");
    for (const core::Value &which : wanted)
        steps.run([&] {
            const ClsFormato &source =
                which.isText() ? catalogue[which.toText()] : catalogue[which.toInt()];
            if (source.booTieneTabla())
                return core::notices().plain("No se puede importar el formato '" +
                                             source.strNombre() + "' ya que contiene tablas.");
            clsFPFormato formato;
            formato.strNombre = source.strNombre();
            for (const ClsFormato::Item &item : source.colCampos())
                steps.run([&] {
                    const clsFPCampo campo = converted(std::get<ClsCampo>(item), formato.strNombre);
                    formato.colCampos.add(campo, campo.strNombre);
                });
            formato.GenerarDatosCalculados();
            colFormatos.add(formato, formato.strNombre);
        });
    return steps.ok();
}

void clsFPFichero::ObtenerDatosFormato(const QString &formato, Values &datos) const
{
    core::Steps steps("Obtener datos Formato");
    steps.run([&] { colFormatos[formato].ObtenerDatosFormato(datos); });
}

} // namespace files
