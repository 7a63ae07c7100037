#include "main/filing/clsImpresion02.h"

#include "general/taxreturn.h"
#include "platform/core/error.h"
#include "platform/core/text.h"

namespace filing {

using services::clsListaRegistros;
using services::clsRegistro;

namespace {

constexpr ListaImpresa listas[] = {
    {"REL_ADM_LST", "A042A1"},
    {"REL_PAR_DEC_LST", "A042B1"},
    {"REL_PAR_OTR_LST", "A042B2"},
    {"SOCIOS_LST", "A044E1"},
    {"REL_EST_LST", "A05"},
    {"OP_PARA_FISC_LST", "A063C1"},
    {"TEN_VAL_PARA_FISC_LST", "A063C2"},
    {"DESAFECTACION_INV_LST", "A07170"},
    {"REG_ESP_SOC_ABS_ESC_LST", "A07172"},
    {"DED_BAS_IMP_NEG_ANT_LST", "A07173"},
    {"REG_ESP_TRAN_FIS_LST", "A07174"},
    {"REL_EMP", "A08S"},
    {"INC_PER_DESC_G", "A09INCPB"},
    {"OTRAS_CORR_G", "A09OTCOR"},
    {"OBSERVACIONES", "A09OBSER"},
    {"DETALLE_CB", "A101"},
    {"DETALLE_CB_GR1", "A101"},
    {"DETALLE_CB_GR2", "A101"},
    {"DETALLE_CB_GR3", "A101"},
    {"DETALLE_CB_GR4", "A101"},
    {"DETALLE_DI", "A102"},
    {"DETALLE_DI", "A103"},
    {"DETALLE_DCL", "A104"},
    {"DETALLE_DSL", "A105"},
    {"DETALLE_FCL", "A106"},
    {"DETALLE_FSL", "A107"},
    {"VOLUMEN_OPER_LSTG_G", "A111"},
    {"VOLUMEN_OPER_LSTNR_G", "A112"},
};

// "A102" holds the deductions for double taxation within the country, "A103" the others.
bool pertenece(const QString &strTipo, const clsRegistro &fila)
{
    return (strTipo != u"A102" && strTipo != u"A103") ||
           fila.strValor("TIPO") == (strTipo == u"A102" ? u"I" : u"N");
}

} // namespace

const std::span<const ListaImpresa> LISTAS = listas;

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
                    core::inLanguage(
                        "Error al Generar Registro A10 para imprimir la declaración:  "
                        "\r\n\r\nConcepto: %1\r\nNormativa: %2\r\nEjercicio: %3\r\n\r\nERROR: %4",
                        "Errorea aitorpena inprimatzeko A10 erregistroa sortzean:  "
                        "\r\n\r\nKontzeptua: %1\r\nAraudia: %2\r\nEkitaldia: %3\r\n\r\nERROREA: %4")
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

// A line that is empty or begins with a blank would lose that on its way: a "<" stands for it. One
// that begins with "<" itself says so.
bool clsImpresion02::booGenerarA09_Observaciones(const clsRegistro &regDeclaracion)
{
    return generar("BooGenerarA09_Observaciones", [&] {
        for (const auto &observacion : *regDeclaracion.objSubLista("OBSERVACIONES")) {
            QString texto = observacion->strValor("TEXTO").replace('\t', ' ');
            Linea linea(objGesFic_, "A09OBSER");
            linea.asignar(u"F9E_LITERAL", texto.startsWith('<') ? "X" : "");
            if (texto.isEmpty() || texto.startsWith(' '))
                texto.replace(0, 1, '<');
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
            std::size_t intLlenos = 0;
            for (const Campo &campo : A02) {
                const auto *item =
                    definicion.objDefItem(campo.strItems.toString() + QString::number(n));
                if (!item)
                    return;
                if (registro.booVacio(item->intIndice))
                    continue;
                linea.asignar(campo, registro, *item);
                ++intLlenos;
            }
            // The second may be missing where there is a third one.
            if (intLlenos == A02.size())
                colLineas_.append(linea.strTexto());
            else if (intLlenos > 0)
                return;
        }
    });
}

} // namespace filing
