#include "files/clsFPFormato.h"

#include "files/inisections.h"

namespace files {

QString clsFPFormato::strClaveFormatoINI() const
{
    return numberedSection("Formato", lngNumero);
}

void clsFPFormato::GenerarDatosCalculados()
{
    numberItems(colCampos);
}

bool clsFPFormato::booGuardarCampo(const QString &fichero, const clsFPCampo &campo) const
{
    core::Steps steps("Guardar Campo");
    steps.run([&] {
        const QString seccion = numberedSection(strClaveFormatoINI() + "_Campo", campo.lngNumero);
        core::IniFile(fichero).mustChange([&](auto &ini) { campo.Guardar(ini, seccion); });
    });
    return steps.ok();
}

bool clsFPFormato::booCargar(const core::IniContent &ini, const QString &seccion)
{
    const auto value = [&](const char *key, const char *otherwise) {
        return ini.value(seccion, key).value_or(otherwise);
    };
    core::Steps steps("Cargar Formato Personalizado");
    strNombre = value("NOMBRE", "");
    strDescripcionCAS = value("DES_CAS", "");
    strDescripcionEUS = value("DES_EUS", "@");
    loadItems(steps, ini, value("NUM_CAMPOS", "0"), seccion + "_Campo", colCampos);
    return steps.ok();
}

void clsFPFormato::Guardar(core::IniContent &ini, const QString &seccion) const
{
    ini.set(seccion, "NOMBRE", strNombre);
    ini.set(seccion, "DES_CAS", strDescripcionCAS);
    ini.set(seccion, "DES_EUS", strDescripcionEUS);
    ini.set(seccion, "NUM_CAMPOS", QString::number(colCampos.count()));
    saveItems(ini, seccion + "_Campo", colCampos);
}

qint64 clsFPFormato::lnglongitud() const
{
    qint64 length = 0;
    for (const clsFPCampo &campo : colCampos)
        length = qMax(length, campo.lngPosicionFinal());
    return length;
}

bool clsFPFormato::booIdentificarRegistro(const QString &registro) const
{
    bool identified = false;
    for (const clsFPCampo &campo : colCampos) {
        if (!campo.booClave)
            continue;
        if (campo.strValorClave(campo.strExtraerValor(registro)) !=
            campo.strValorClave(campo.strValorDefecto))
            return false;
        identified = true;
    }
    return identified;
}

void clsFPFormato::ObtenerValores(const QString &registro, Values &valores, bool noImportables,
                                  bool conNombre) const
{
    valores.clear();
    core::Steps steps("Obtener Valores");
    for (const clsFPCampo &campo : colCampos) {
        const bool wanted = campo.booImportable || noImportables;
        const QString value = wanted ? campo.strExtraerValor(registro) : QString();
        steps.run([&] {
            if (conNombre)
                valores.add(value, campo.strNombre);
            else if (campo.lngContador > 0)
                valores.add(value, "K_" + QString::number(campo.lngContador));
        });
    }
}

bool clsFPFormato::booValidar(const Values &datos, Values &errores, bool noImportables,
                              bool obligatorios) const
{
    core::Steps steps("Validar Registro Tipo '" + strNombre + "'.");
    for (const clsFPCampo &campo : colCampos) {
        if (!campo.booImportable && !noImportables)
            continue;
        steps.run([&] {
            const QString value = datos.text(campo.strNombre);
            bool missing = false;
            bool wrongType = false;
            if (campo.booValidar(value, missing, wrongType))
                return;
            steps.fail();
            if (missing && obligatorios)
                errores.add("Campo obligatorio vacío: '" + campo.strNombre + "'.");
            if (wrongType)
                errores.add("El campo '" + campo.strNombre +
                            "' es numérico, pero tiene contenido alfanumérico: '" + value + "'.");
        });
    }
    return steps.ok();
}

QString clsFPFormato::strGenerarRegistro(const Values &valores) const
{
    QString record(lnglongitud(), u' ');
    for (const clsFPCampo &campo : colCampos) {
        if (campo.lngPosicionInicial < 1)
            throw core::Error(core::Error::InvalidCall);
        // The text of an unknown type may be longer than its field.
        const QString text = campo.strObtenerValorSalida(valores).left(qMax(0, campo.lnglongitud));
        record.replace(campo.lngPosicionInicial - 1, text.size(), text);
    }
    return record;
}

void clsFPFormato::ObtenerDatosFormato(Values &datos) const
{
    for (int i = 1; i <= colCampos.count(); ++i) {
        Values &row = datos.addInner();
        row.add(strNombre);
        row.add(i);
        colCampos[i].ObtenerDatosCampo(row);
    }
}

} // namespace files
