#include "models/return/clsControlDeducciones.h"

#include "models/return/keys.h"
#include "models/return/tables.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "services/clsServApp.h"

#include <algorithm>

namespace models {

using services::clsListaRegistros;
using services::clsRegistro;

namespace {

// The rows of one kind, by the key with this number.
services::clsAccesoBD acceso(services::clsServApp &sapp, const QString &nombre,
                             const QString &strTipo, int clave = 1)
{
    auto resultado = accessTo(sapp, nombre);
    resultado.intClaveActiva(clave);
    resultado.strValorClave("DEDUCCION", strTipo);
    return resultado;
}

// Fills a list of the catalogue from its table.
void leer(services::clsServApp &sapp, clsRegistro &registro, const char *item,
          const QString &nombre, const services::clsAccesoBD &acceso)
{
    const auto lista = newList(sapp, nombre);
    registro.objSubLista(item, lista);
    if (!sapp.objAppBD().intLoadListaRegistros(*lista, acceso))
        throw core::Error(core::Error::InvalidCall,
                          "No se pudo leer la lista de registros '" + nombre + "'.");
}

void agregar(Opciones &lista, const QString &strCodigo, const QString &strValor)
{
    if (!strCodigo.isEmpty() && !lista.contains(strCodigo))
        lista.add({strCodigo, strValor}, strCodigo);
}

QString ejercicio(const clsRegistro &detalle, const char *campo)
{
    return strEjercicio(detalle.lngValor(campo));
}

QString texto(services::clsServApp &sapp, const QString &strLista, const QString &strCodigo)
{
    const auto lista = sapp.objGetListaValores(strLista);
    return lista ? lista->strValorIntToTexto(strCodigo) : QString();
}

// What is found under a name, or none with a message.
std::shared_ptr<clsRegistro> encontrado(const std::shared_ptr<clsRegistro> *registro,
                                        bool booOmitirError, const QString &strDeduccion,
                                        bool booDiferimiento, const QString &strConcepto = {})
{
    if (registro)
        return *registro;
    if (!booOmitirError)
        core::notices().inform(
            {}, "No se pudo obtener: \r\n\r\nDeducción: '" + strDeduccion +
                    "'\r\n¿Diferimiento?: '" + (booDiferimiento ? "Sí" : "No") +
                    (strConcepto.isNull() ? QString() : "'\r\nConcepto: '" + strConcepto) + "'.");
    return nullptr;
}

QString item(const std::shared_ptr<clsRegistro> &registro, const char *campo)
{
    return registro ? registro->strValor(campo) : QString();
}

} // namespace

clsControlDeducciones::clsControlDeducciones(services::clsServApp &objSApp)
    : objSApp_(&objSApp), lregDeducciones_(std::make_shared<clsListaRegistros>())
{
}

bool clsControlDeducciones::booComprobar() const
{
    QStringList tablas;
    for (const char *nombre : {"DEDUCCION", "DIFER"})
        for (const char *parte : {"", "_CONCEPTO", "_CONCEPTO_EJERCICIO"})
            tablas += QLatin1String(nombre) + QLatin1String(parte);
    return booLegibles(*objSApp_, tablas);
}

bool clsControlDeducciones::booInicializar()
{
    if (leido_)
        return true;
    core::Steps steps("booInicializar");
    steps.run([&] {
        indices_.clear();
        claves_.clear();
        lregDeducciones_ = newList(*objSApp_, "DEDUCCION");
        const auto cargar = [&](const QString &strTipo, bool booDiferimiento,
                                const QString &strGrupo = {}) {
            if (!booCargarDeduccion(strTipo, booDiferimiento, strGrupo))
                steps.fail();
        };
        for (const char *tipo : {"DOBLE_IMPOSICION", "CON_LIMITE", "SIN_LIMITE"})
            cargar(tipo, false);
        for (const char *grupo : {"", "GR1", "GR2", "GR3", "GR4"})
            cargar("COMPENSACION_BASES", false, grupo);
        for (const char *tipo : {"CON_LIMITE", "SIN_LIMITE"})
            cargar(tipo, true);
    });
    leido_ = steps.ok();
    return leido_;
}

bool clsControlDeducciones::booCargarDeduccion(const QString &strTipo, bool booDiferimiento,
                                               const QString &strGrupo)
{
    core::Steps steps("booCargarDeduccion");
    steps.run([&] {
        const QString nombre = booDiferimiento ? "DIFER" : "DEDUCCION";
        const auto registro = lregDeducciones_->objAddRegistro();
        if (!objSApp_->objAppBD()
                 .intLoadRegistro(*registro, acceso(*objSApp_, nombre, strTipo))
                 .value_or(0))
            throw core::Error(core::Error::InvalidCall,
                              "No se pudo recuperar la definición de la deducción '" + strTipo +
                                  "'.");
        registro->booValor("DIFERIMIENTO", booDiferimiento);
        if (!strGrupo.isEmpty()) {
            registro->strValor("DEDUCCION", "CBP_" + strGrupo);
            for (const char *objeto : {"OBJ_LISTA", "OBJ_DATOS", "OBJ_MAESTRO"})
                registro->strValor(objeto, registro->strValor(objeto) + "_" + strGrupo);
        }
        const QString strDeduccion = registro->strValor("DEDUCCION");
        claves_.add((booDiferimiento ? "DIF_" : "DED_") + strDeduccion,
                    registro->strValor("OBJ_LISTA"));
        const QString clave = strClaveDeduccion(strDeduccion, booDiferimiento);
        indices_.add({registro, {}, {}}, clave);

        auto conceptos =
            acceso(*objSApp_, nombre + "_CONCEPTO", strTipo, strGrupo.isEmpty() ? 1 : 2);
        if (!strGrupo.isEmpty())
            conceptos.strValorClave("GRUPO", strGrupo);
        leer(*objSApp_, *registro, "CONCEPTOS", "CONCEPTO", conceptos);
        cargarEjercicios(indices_[clave], nombre + "_CONCEPTO_EJERCICIO", strTipo);
    });
    return steps.ok();
}

void clsControlDeducciones::cargarEjercicios(Entrada &entrada, const QString &strAcceso,
                                             const QString &strTipo) const
{
    std::vector<Detalle> detalles;
    auto filas = acceso(*objSApp_, strAcceso, strTipo);
    for (const auto &concepto : *entrada.registro->objSubLista("CONCEPTOS")) {
        const QString strConcepto = concepto->strValor("COD_CONCEPTO");
        entrada.conceptos.add(concepto, strConcepto);
        filas.strValorClave("CONCEPTO", strConcepto);
        leer(*objSApp_, *concepto, "DETALLES", "DEDUCCION_DETALLE", filas);
        for (const auto &detalle : *concepto->objSubLista("DETALLES"))
            detalles.push_back({concepto, detalle, detalle->lngValor("ORDEN")});
    }
    // Equal ones keep the order in which they were read.
    std::ranges::stable_sort(detalles, {}, &Detalle::orden);
    for (auto &detalle : detalles) {
        detalle.orden = entrada.detalles.count() + 1;
        entrada.detalles.add(detalle, strClaveDetalle(*detalle.detalle));
    }
}

const clsControlDeducciones::Entrada *clsControlDeducciones::entrada(const QString &strDeduccion,
                                                                     bool booDiferimiento) const
{
    return indices_.find(strClaveDeduccion(strDeduccion, booDiferimiento));
}

clsControlDeducciones::Registro clsControlDeducciones::regDeduccion(const QString &strDeduccion,
                                                                    bool booDiferimiento,
                                                                    bool booOmitirError) const
{
    const Entrada *kind = entrada(strDeduccion, booDiferimiento);
    return encontrado(kind ? &kind->registro : nullptr, booOmitirError, strDeduccion,
                      booDiferimiento);
}

clsControlDeducciones::Registro clsControlDeducciones::regConcepto(const QString &strDeduccion,
                                                                   bool booDiferimiento,
                                                                   const QString &strConcepto,
                                                                   bool booOmitirError) const
{
    const Entrada *kind = entrada(strDeduccion, booDiferimiento);
    if (!kind)
        return regDeduccion(strDeduccion, booDiferimiento, booOmitirError);
    return encontrado(kind->conceptos.find(strConcepto), booOmitirError, strDeduccion,
                      booDiferimiento, strConcepto);
}

clsControlDeducciones::Registro
clsControlDeducciones::regDetalle(const QString &strDeduccion, bool booDiferimiento,
                                  const QString &strConcepto, int lngEjercicio,
                                  int lngPrimerEjercicio, bool booOmitirError) const
{
    if (!regConcepto(strDeduccion, booDiferimiento, strConcepto, booOmitirError))
        return nullptr;
    const Detalle *found =
        entrada(strDeduccion, booDiferimiento)
            ->detalles.find(strClaveDetalle(strConcepto, lngEjercicio, lngPrimerEjercicio));
    return encontrado(found ? &found->detalle : nullptr, booOmitirError, strDeduccion,
                      booDiferimiento, strConcepto);
}

Opciones clsControlDeducciones::colListaTipos(const QString &strDeduccion, bool booDiferimiento,
                                              const QString &strCampo) const
{
    return core::Steps("colListaTipos").value([&] {
        Opciones lista;
        const auto kind = regDeduccion(strDeduccion, booDiferimiento);
        const auto valores = objSApp_->objGetListaValores("DEDUCCION_" + strCampo);
        if (!kind || !valores)
            return lista;
        // In the order of these values: that of the concepts tells which one is applied first.
        for (const auto &valor : *valores)
            if (kind->objSubLista("CONCEPTOS")->intBuscar(strCampo, valor.strValorExt) != 0)
                agregar(lista, valor.strValorExt, valor.strTexto);
        return lista;
    });
}

Opciones clsControlDeducciones::colListaConceptos(const QString &strDeduccion, bool booDiferimiento,
                                                  const QString &strCampo,
                                                  const QString &strValor) const
{
    return core::Steps("colListaConceptos").value([&] {
        Opciones lista;
        if (const auto kind = regDeduccion(strDeduccion, booDiferimiento))
            for (const auto &concepto : *kind->objSubLista("CONCEPTOS"))
                if (concepto->strValor(strCampo) == strValor)
                    agregar(lista, concepto->strValor("COD_CONCEPTO"), descripcion(*concepto));
        return lista;
    });
}

Opciones clsControlDeducciones::colListaEjercicios(const QString &strDeduccion,
                                                   bool booDiferimiento,
                                                   const QString &strConcepto) const
{
    return core::Steps("colListaEjercicios").value([&] {
        Opciones lista;
        if (const auto concepto = regConcepto(strDeduccion, booDiferimiento, strConcepto))
            for (const auto &detalle : *concepto->objSubLista("DETALLES")) {
                const QString año = ejercicio(*detalle, "EJERCICIO");
                agregar(lista, año, año);
            }
        return lista;
    });
}

Opciones clsControlDeducciones::colListaPrimerEjercicio(const QString &strDeduccion,
                                                        const QString &strConcepto,
                                                        int lngEjercicio) const
{
    return core::Steps("colListaPrimerEjercicio").value([&] {
        Opciones lista;
        if (const auto concepto = regConcepto(strDeduccion, true, strConcepto))
            for (const auto &detalle : *concepto->objSubLista("DETALLES"))
                if (detalle->lngValor("EJERCICIO") == lngEjercicio) {
                    const QString año = ejercicio(*detalle, "PRIMER_EJERCICIO");
                    agregar(lista, año, año);
                }
        return lista;
    });
}

QString clsControlDeducciones::descripcion(const clsRegistro &registro) const
{
    return registro.strValor(objSApp_->strIdioma() == u"EUS" ? "DES_EUS" : "DES_CAS");
}

QString clsControlDeducciones::strDeduccion_Descripcion(const QString &strDeduccion,
                                                        bool booDiferimiento) const
{
    const auto kind = regDeduccion(strDeduccion, booDiferimiento);
    return kind ? descripcion(*kind) : QString();
}

QString clsControlDeducciones::strConcepto_Descripcion(const QString &strDeduccion,
                                                       bool booDiferimiento,
                                                       const QString &strConcepto) const
{
    const auto concepto = regConcepto(strDeduccion, booDiferimiento, strConcepto);
    return concepto ? descripcion(*concepto) : QString();
}

QString clsControlDeducciones::strConcepto_Limite(const QString &strDeduccion, bool booDiferimiento,
                                                  const QString &strConcepto) const
{
    const auto concepto = regConcepto(strDeduccion, booDiferimiento, strConcepto);
    return concepto ? concepto->strXValor("LIMITE") : QString();
}

QString clsControlDeducciones::strTipo_Descripcion(const QString &strTipo) const
{
    return texto(*objSApp_, "DEDUCCION_TIPO", strTipo);
}

QString clsControlDeducciones::strNormativa_Descripcion(const QString &strNormativa) const
{
    return texto(*objSApp_, "DEDUCCION_NORMATIVA", strNormativa);
}

QString clsControlDeducciones::strDeduccion_ObjMAESTRO(const QString &strDeduccion,
                                                       bool booDiferimiento) const
{
    return item(regDeduccion(strDeduccion, booDiferimiento), "OBJ_MAESTRO");
}

QString clsControlDeducciones::strDeduccion_ObjDATOS(const QString &strDeduccion,
                                                     bool booDiferimiento) const
{
    return item(regDeduccion(strDeduccion, booDiferimiento), "OBJ_DATOS");
}

QString clsControlDeducciones::strDeduccion_ObjLISTA(const QString &strDeduccion,
                                                     bool booDiferimiento) const
{
    return item(regDeduccion(strDeduccion, booDiferimiento), "OBJ_LISTA");
}

void clsControlDeducciones::ConfigurarDeducciones(clsRegistro &regDeclaracion) const
{
    core::Steps steps("ConfigurarDeducciones");
    for (const auto &kind : indices_)
        steps.run([&] {
            const clsRegistro &catalogo = *kind.registro;
            const auto maestro = regDeclaracion.objSubRegistro(catalogo.strValor("OBJ_MAESTRO"));
            const auto datos =
                maestro ? maestro->objSubRegistro(catalogo.strValor("OBJ_DATOS")) : nullptr;
            if (!datos)
                throw core::Error(core::Error::NoObject);
            datos->strValor("DEDUCCION", catalogo.strValor("DEDUCCION"));
            datos->booValor("DIFERIMIENTO", catalogo.booValor("DIFERIMIENTO"));
        });
}

QString clsControlDeducciones::strClaveLista(const QString &strObjLista) const
{
    if (const QString *clave = claves_.find(strObjLista))
        return *clave;
    core::notices().inform("strClaveLista",
                           "No se encuentra la clave de la lista '" + strObjLista +
                               "', comprueba las tablas DEDUCCIONES y DIFERIMIENTOS de la base de "
                               "datos de lectura.");
    return {};
}

void clsControlDeducciones::UnirLineas(clsListaRegistros &lista)
{
    std::map<QString, Registro> primeras;
    for (int n = 1; n <= lista.intCount();) {
        const Registro linea = lista.objRegistro(n);
        const auto [entrada, nueva] =
            primeras.emplace(linea->strValor("CLAVE") + ' ' + strClaveDetalle(*linea), linea);
        if (nueva) {
            ++n;
            continue;
        }
        clsRegistro &primera = *entrada->second;
        for (const char *importe : {"GENERADO", "APLICADO", "PENDIENTE"})
            primera.curValor(importe, primera.curValor(importe) + linea->curValor(importe));
        lista.intRemove(n);
    }
}

} // namespace models
