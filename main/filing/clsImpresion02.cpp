#include "main/filing/clsImpresion02.h"

#include "general/taxreturn.h"
#include "platform/core/error.h"
#include "platform/core/text.h"

namespace filing {

using services::clsListaRegistros;
using services::clsRegistro;

namespace {

// "A102" holds the deductions for double taxation within the country, "A103" the others.
bool pertenece(const QString &strTipo, const clsRegistro &fila)
{
    return (strTipo != u"A102" && strTipo != u"A103") ||
           fila.strValor("TIPO") == (strTipo == u"A102" ? u"I" : u"N");
}

} // namespace

Campos camposDeLista(const QString &strTipo)
{
    static const std::pair<QStringView, Campos> tablas[] = {
        {u"A04", A04}, {u"A05", A05}, {u"A06", A06}, {u"A07", A07},
        {u"A08", A08}, {u"A10", A10}, {u"A11", A11},
    };
    for (const auto &[comienzo, campos] : tablas)
        if (strTipo.startsWith(comienzo))
            return campos;
    return {};
}

void clsImpresion02::fila(const QString &strTipo, Campos campos, const clsRegistro &registro)
{
    Linea linea(objGesFic_, strTipo);
    linea.asignar(campos, registro, strTipo);
    colLineas_.append(linea.strTexto());
}

bool clsImpresion02::booGenerarListaRegistros(const QString &strTipo,
                                              const clsListaRegistros &lista,
                                              const clsRegistro &regDeclaracion)
{
    return generar("booGenerarListaRegistros", [&] {
        const Campos campos = camposDeLista(strTipo);
        if (campos.empty())
            throw core::Error(core::Error::InvalidCall,
                              "Error Tipo de lista de registros desconocido '" + strTipo + "'.");
        const auto administradores =
            strTipo == u"A08S" ? regDeclaracion.objRutaListaRegistros("LIST_ADM_EMP") : nullptr;
        for (const auto &registro : lista) {
            if (!pertenece(strTipo, *registro))
                continue;
            try {
                fila(strTipo, campos, *registro);
            } catch (const core::Error &error) {
                if (!strTipo.startsWith(u"A10"))
                    throw;
                throw core::Error(
                    error.number(),
                    QStringLiteral("Error al Generar Registro A10 para imprimir la declaración:  "
                                   "\r\n\r\nConcepto: %1\r\nNormativa: %2\r\nEjercicio: "
                                   "%3\r\n\r\nERROR: %4")
                        .arg(registro->strXValor("DES_CONCEPTO"),
                             registro->strXValor("DES_NORMATIVA"), registro->strXValor("EJERCICIO"),
                             error.description()));
            }
            if (administradores)
                for (const auto &administrador : *administradores)
                    if (administrador->strValor("CLAVE_INSERCION2") ==
                        registro->strValor("CLAVE_INSERCION"))
                        fila("A08A", A08, *administrador);
        }
    });
}

bool clsImpresion02::BooGenerarA09(const clsRegistro &registro, const QString &strTipo)
{
    return generar("Detalle Descripciones A09", [&] {
        for (int i = 1;; ++i) {
            const QString item = "DESC_" + QString::number(i);
            if (!registro.objDefinicion()->booExisteItem(item))
                return;
            if (registro.booVacio(item))
                continue;
            Linea linea(objGesFic_, strTipo);
            linea.asignar(u"F9E_COMENTARIO", registro.strValor(item));
            colLineas_.append(linea.strTexto());
        }
    });
}

// A line that is empty or begins with a blank would lose that on its way.
bool clsImpresion02::booGenerarA09_Observaciones(const clsRegistro &regDeclaracion)
{
    return generar("BooGenerarA09_Observaciones", [&] {
        for (const auto &observacion : *regDeclaracion.objSubLista("OBSERVACIONES")) {
            QString texto = observacion->strValor("TEXTO");
            if (texto.isEmpty() || texto.startsWith(' '))
                texto.replace(0, 1, '<');
            Linea linea(objGesFic_, "A09OBSER");
            linea.asignar(u"F9E_COMENTARIO", texto);
            colLineas_.append(linea.strTexto());
        }
    });
}

bool clsImpresion02::BooGenerarA01(const clsRegistro &regDeclaracion)
{
    return generar("Detalle Descripciones A01", [&] {
        Linea linea(objGesFic_, "A01");
        linea.asignar(u"F1E_ORIGEN", "1");
        linea.asignar(u"F1E_MONEDA", "E");
        linea.asignar(u"F1E_EJERCICIO", QString::number(general::TAX_YEAR));
        linea.asignar(A01, regDeclaracion, u"DECLARACION");
        for (const char *nombre : {"DAT_IDEN_EMP_G", "DATOS_BAN", "DAT_IDEN_DEC_G", "PERSONA_CON",
                                   "ACTIVIDADES", "DATOS_IMPRESIÓN"})
            linea.asignar(A01, *regDeclaracion.objRutaRegistro(nombre), QString::fromUtf8(nombre));
        colLineas_.append(linea.strTexto());
    });
}

bool clsImpresion02::BooGenerarA02(const clsRegistro &registro)
{
    return generar("Generar A02", [&] {
        const services::clsDefRegistro &definicion = *registro.objDefinicion();
        for (int n = 1;; ++n) {
            Linea linea(objGesFic_, "A02");
            for (const Campo &campo : A02) {
                const auto *item =
                    definicion.objDefItem(campo.strItems.toString() + QString::number(n));
                if (!item || registro.booVacio(item->intIndice))
                    return;
                linea.asignar(campo, registro, *item);
            }
            colLineas_.append(linea.strTexto());
        }
    });
}

} // namespace filing
