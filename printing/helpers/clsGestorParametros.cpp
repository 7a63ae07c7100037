#include "printing/helpers/clsGestorParametros.h"

#include "general/descomponerRegistro.h"
#include "platform/core/inifile.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"
#include "platform/core/value.h"
#include "platform/windows/printer.h"
#include "printing/helpers/frmCargarParametros.h"

namespace helpers {
namespace {

constexpr int FIELDS = 9;

bool booKVA(const QString &nombre)
{
    return core::sameText(core::trimmed(nombre), u"KVA");
}

ParametroEjecucion parametro(const QString &line)
{
    const QStringList fields = general::descomponerRegistro(line, "|", FIELDS);
    return {.booObligatorio = fields[0] == "S",
            .strControl = core::upper(fields[1]),
            .strSeccion = fields[2],
            .strEntrada = fields[3],
            .strNombre = fields[4],
            .intContador = core::toInt32(core::leadingNumber(fields[5])),
            .strDefecto = fields[7],
            .strCampo = fields[8]};
}

// What is wrong with a value; empty when nothing is.
QString fault(const ParametroEjecucion &parametro, const QString &valor)
{
    const auto text = [&](const char *espera) {
        return QString("Error en Fichero de Parámetros. %1 en la entrada '%2' de la sección '%3'")
            .arg(QString::fromUtf8(espera), parametro.strEntrada, parametro.strSeccion);
    };
    if (parametro.strControl == "NUM") {
        if (!valor.isEmpty() && !core::strictNumber(valor))
            return text("No hay un dato numérico");
        if (parametro.booObligatorio && core::leadingNumber(valor) <= 0)
            return text("Se espera un valor numérico mayor que 0");
    }
    if (parametro.strControl == "TXT" && parametro.booObligatorio && valor.isEmpty())
        return text("Se espera un valor");
    return {};
}

} // namespace

bool clsGestorParametros::booCargar_FicConfiguracion(const QString &p_strFichero)
{
    colConfiguracion_.clear();
    core::Steps steps("Cargar Configuración");
    steps.run([&] {
        for (const QString &line : core::readLines(p_strFichero)) {
            if (core::blank(line))
                continue;
            const ParametroEjecucion nuevo = parametro(line);
            if (booKVA(nuevo.strNombre)) {
                core::notices().plain("No se puede utilizar KVA como parámetro");
                return steps.fail();
            }
            colConfiguracion_.add(nuevo, nuevo.strNombre);
        }
    });
    return steps.ok();
}

bool clsGestorParametros::booCargar_FicParametros(const QString &p_strFichero, bool &p_booAceptado)
{
    p_booAceptado = true;
    colParametros_.clear();
    core::Steps steps("Cargar Parámetros");
    steps.run([&] {
        QString fichero = p_strFichero;
        if (fichero.isEmpty()) {
            frmCargarParametros dialogo(colConfiguracion_);
            dialogo.show();
            dialogo.wait();
            p_booAceptado = dialogo.booAceptar();
            fichero = dialogo.strFicheroINI();
        }
        strFicheroParametros(fichero);

        const core::IniContent valores = core::IniFile(fichero).read();
        for (const ParametroEjecucion &parametro : colConfiguracion_) {
            QString valor =
                valores.value(parametro.strSeccion, parametro.strEntrada).value_or(QString());
            if (valor.isEmpty())
                valor = core::sameText(core::trimmed(parametro.strDefecto), u"$(PRINTER)")
                            ? windows::printers().preset()
                            : parametro.strDefecto;
            colParametros_.add(valor, parametro.strNombre);
        }
    });
    return steps.ok();
}

bool clsGestorParametros::booValidarParametros(QString &p_strError) const
{
    p_strError.clear();
    for (const ParametroEjecucion &parametro : colConfiguracion_) {
        const QString *valor = colParametros_.find(parametro.strNombre);
        p_strError = fault(parametro, valor ? *valor : QString());
        if (!p_strError.isEmpty())
            return false;
    }
    return true;
}

QString clsGestorParametros::strParametro(const QString &p_strNombre) const
{
    if (booKVA(p_strNombre))
        return BooKva() ? "S" : "N";
    core::Steps steps("strParametro");
    return steps.value([&] { return colParametros_[p_strNombre]; });
}

void clsGestorParametros::strParametro(const QString &p_strNombre, const QString &p_strValor)
{
    core::Steps steps("Establecer valor Parámetro");
    steps.run([&] { colParametros_.remove(p_strNombre); });
    steps.run([&] { colParametros_.add(p_strValor, p_strNombre); });
}

int clsGestorParametros::lngParametro(const QString &p_strNombre) const
{
    core::Steps steps("lngParametro");
    return steps.value([&] { return core::Value(strParametro(p_strNombre)).toInt(); });
}

QString clsGestorParametros::strParametroCont(int p_intContador) const
{
    for (const ParametroEjecucion &parametro : colConfiguracion_)
        if (parametro.intContador == p_intContador)
            return strParametro(parametro.strNombre);
    return {};
}

bool clsGestorParametros::BooKva() const
{
    if (core::blank(strFicheroParametros())) {
        core::notices().plain("No se puede recuperar KVA antes de cargar el fichero de parámetros");
        return false;
    }
    return core::Steps::silent().met([&] {
        const core::IniFile fichero(strFicheroParametros());
        return core::sameText(fichero.value("Parametros", "KVA"), u"S");
    });
}

} // namespace helpers
