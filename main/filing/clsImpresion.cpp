#include "main/filing/clsImpresion.h"

#include "files/clsProcesadorFicheros.h"
#include "general/taxreturn.h"
#include "main/filing/clsImpresion02.h"
#include "main/filing/funciones.h"
#include "models/return/tables.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/process.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"
#include "printing/helpers/mostrarFallo.h"
#include "services/clsConexionBD.h"
#include "services/clsServApp.h"

namespace filing {

using core::inLanguage;
using core::notices;
using services::clsRegistro;

namespace {

// The forms by their master: the official form, and the letter of the kind of company.
const struct {
    const char *strMaestro;
    const char *strModelo;
    const char *strTipo;
} MAESTROS[] = {
    {"200N", "200", "N"}, {"200B", "200", "B"}, {"200A", "200", "A"}, {"201", "201", "N"}};

QString maestro(const QString &strModelo)
{
    return strModelo == u"200" ? "200N" : strModelo;
}

// What a print program says in its error file.
struct Informe {
    Fin fin = Fin::Desconocido;
    QStringList colGraves{};
    QStringList colAvisos{}; // on a good print
};

// The forms came without bar code.
const QStringList AVISOS = {"526", "527", "528", "529"};

Informe leerInforme(const QString &strFicError)
{
    Informe informe;
    QString strUltimo;
    bool booGrave = false;
    const auto leido = core::Steps::silent().run([&] {
        files::clsProcesadorFicheros formatos;
        if (!formatos.booFormatos_Cargar(
                core::joinPath(core::programFolder(), "MODIMP/_TAB/F_LOG_200.TXT")))
            return;
        const int intAncho = formatos.lngLongitudCampo("ERROR", {}, "DESCRIPCION_ERROR");
        QStringList *textos = nullptr; // the last one goes on in the next record
        bool booPalabra = false;
        for (const QString &linea : core::readLines(strFicError)) {
            if (core::blank(linea))
                continue;
            const auto campo = [&](const QString &strCampo) {
                return core::trimmed(formatos.strFTO_ExtraerCampo(linea, strCampo));
            };
            const QString strCodigo = campo("CODIGO_ERROR");
            const QString strTipo = campo("TIPO_ERROR");
            if (strTipo != u"-----") {
                strUltimo = strCodigo;
                const bool booEsGrave = strTipo == u"GRV" || strTipo == u"GRAVE";
                booGrave |= booEsGrave;
                textos = booEsGrave                   ? &informe.colGraves
                         : AVISOS.contains(strCodigo) ? &informe.colAvisos
                                                      : nullptr;
                if (textos)
                    textos->append(QString());
            }
            if (!textos)
                continue;
            // It was cut at a blank, unless a word was longer than the field.
            const QString strTexto = campo("DESCRIPCION_ERROR");
            if (strTipo == u"-----" && !booPalabra)
                textos->back() += u' ';
            textos->back() += strTexto;
            booPalabra = strTexto.size() >= intAncho - 1 && !strTexto.contains(u' ');
        }
    });
    if (booGrave || strUltimo == u"099")
        informe.fin = Fin::Fallido;
    else if (leido && strUltimo == u"504")
        informe.fin = Fin::Cancelado;
    else if (leido && strUltimo == u"098")
        informe.fin = Fin::Correcto;
    return informe;
}

} // namespace

clsImpresion::clsImpresion(services::clsServApp &objServApp,
                           const files::clsProcesadorFicheros &objGesFic)
    : objServApp_(objServApp), objGesFic_(objGesFic)
{
}

bool clsImpresion::booComprobar() const
{
    return models::booLegibles(objServApp_,
                               {"APARTADOSPDF", "LST_MAESTRO", "TRADUCCION_REGISTROS"});
}

const clsImpresion::Tablas *clsImpresion::tablas() const
{
    if (!tablas_)
        core::Steps("booInicializar").run([&] {
            Tablas leidas;
            cargarApartados(leidas);
            for (const auto &[clave, modelo, tipo] : MAESTROS)
                cargarMaestro(leidas, clave);
            const auto traducciones = filas("TRADUCCION_REGISTROS",
                                            models::accessTo(objServApp_, "TRADUCCION_REGISTROS"));
            for (const auto &fila : *traducciones)
                leidas.traducciones.emplace(fila->strValor("DEFINICION"), fila->strValor("CAMPO"));
            tablas_ = std::move(leidas);
        });
    return tablas_ ? &*tablas_ : nullptr;
}

std::shared_ptr<services::clsListaRegistros>
clsImpresion::filas(const QString &strRegistro, const services::clsAccesoBD &acceso) const
{
    auto lista = models::newList(objServApp_, strRegistro);
    if (!objServApp_.objAppBD().intLoadListaRegistros(*lista, acceso))
        throw core::Error(core::Error::Database);
    return lista;
}

void clsImpresion::cargarApartados(Tablas &tablas) const
{
    const auto apartados = filas("APARTADO_PDF", models::accessTo(objServApp_, "APARTADOSPDF"));
    for (const auto &fila : *apartados)
        for (const auto &[clave, modelo, tipo] : MAESTROS)
            if (fila->strValor("MODELO") == QLatin1String(modelo) &&
                fila->strValor("TIPO") == QLatin1String(tipo))
                tablas.apartados[clave].insert(fila->lngValor("APARTADO"));
}

void clsImpresion::cargarMaestro(Tablas &tablas, const QString &strMaestro) const
{
    auto acceso = models::accessTo(objServApp_, "LST_MAESTRO");
    acceso.intClaveActiva(1);
    acceso.strValorClave("MODELO", strMaestro);
    acceso.booOrderBy("APARTADO", true);
    acceso.booOrderBy("PARTIDA", true);
    Maestro maestro{filas("LST_MAESTRO", acceso)};
    for (const auto &fila : *maestro.partidas) {
        maestro.porContador.emplace(fila->lngValor("CONTADOR"), fila);
        if (const int partida = fila->lngValor("PARTIDA"); partida > 0)
            maestro.porPartida.emplace(partida, fila);
    }
    tablas.maestros.emplace(strMaestro, std::move(maestro));
}

std::shared_ptr<clsRegistro> clsImpresion::objDatoMaestro_PorPartida(const QString &strModelo,
                                                                     int lngPartida) const
{
    const Tablas *leidas = tablas();
    if (!leidas)
        return nullptr;
    if (const auto encontrado = leidas->maestros.find(maestro(strModelo));
        encontrado != leidas->maestros.end())
        if (const auto fila = encontrado->second.porPartida.find(lngPartida);
            fila != encontrado->second.porPartida.end())
            return fila->second;
    notices().inform({}, inLanguage("No se pudo obtener el Contador de la Partida #%1 del modelo "
                                    "'%2'.",
                                    "Ezin izan da '%2' ereduko #%1 partidaren kontadorea lortu.")
                             .arg(lngPartida)
                             .arg(strModelo));
    return nullptr;
}

std::shared_ptr<clsRegistro> clsImpresion::objDatoMaestro_PorContador(const QString &strMaestro,
                                                                      int lngContador) const
{
    const Tablas *leidas = tablas();
    if (!leidas)
        return nullptr;
    if (const auto encontrado = leidas->maestros.find(strMaestro);
        encontrado != leidas->maestros.end())
        if (const auto fila = encontrado->second.porContador.find(lngContador);
            fila != encontrado->second.porContador.end())
            return fila->second;
    notices().inform({}, inLanguage("No se encuentra el Maestro correspondiente al contador '%1'",
                                    "Ez da '%1' kontadoreari dagokion maisu-erregistroa aurkitu")
                             .arg(lngContador));
    return nullptr;
}

bool clsImpresion::booGenerarFicheroImpresion(const QString &strFichero,
                                              const clsRegistro &regDeclaracion) const
{
    core::Steps pasos("booGenerarFicheroImpresion");
    pasos.run([&] {
        QStringList lineas;
        clsImpresion02 generador(objGesFic_, lineas);
        const auto lista = [&](const QString &strLista, const QString &strTipo) {
            if (strTipo == u"A09OBSER")
                return generador.booGenerarA09_Observaciones(regDeclaracion);
            if (strTipo.startsWith(u"A09"))
                return generador.BooGenerarA09(*regDeclaracion.objRutaRegistro(strLista), strTipo);
            return generador.booGenerarListaRegistros(
                strTipo, *regDeclaracion.objRutaListaRegistros(strLista), regDeclaracion);
        };
        bool booCompleto =
            generador.BooGenerarA01(regDeclaracion) &&
            generador.BooGenerarA02(*regDeclaracion.objRutaRegistro("REP_LEGALES")) &&
            booGenerarRegistrosA03(regDeclaracion, lineas);
        const services::Rutas &rutas = *regDeclaracion.objDefinicion()->colRuta();
        // Form 201 has no partners. The return may hold those of last year's.
        const bool booSocios = regDeclaracion.strValor("MODELO") != u"201";
        for (const auto &[strLista, strTipo] : LISTAS)
            if (booCompleto && rutas.contains(strLista) &&
                (booSocios || QLatin1String(strLista) != u"SOCIOS_LST"))
                booCompleto = lista(strLista, strTipo);
        if (booCompleto)
            core::writeLines(strFichero, lineas);
        else
            pasos.fail();
    });
    return pasos.ok();
}

bool clsImpresion::booGenerarRegistrosA03(const clsRegistro &regDeclaracion,
                                          QStringList &colLineas) const
{
    return generar("booGenerarRegistrosA03", [&] {
        const Tablas *leidas = tablas();
        if (!leidas)
            throw Rechazado();
        const QString strModelo = regDeclaracion.strValor("MODELO");
        const QString strMaestro = maestro(strModelo);
        const auto encontrado = leidas->maestros.find(strMaestro);
        if (encontrado == leidas->maestros.end())
            throw core::Error::keyNotFound(strMaestro);
        for (const auto &fila : *encontrado->second.partidas) {
            // The volume of the group has a section of its own in the accounts of insurers and
            // credit institutions.
            const bool booVolumen = fila->lngValor("CONTADOR") == general::GROUP_VOLUME;
            const int apartado = booVolumen && strModelo == u"200A"   ? 290
                                 : booVolumen && strModelo == u"200B" ? 230
                                                                      : fila->lngValor("APARTADO");
            if (!leidas->apartados.at(strMaestro).contains(apartado))
                throw core::Error(core::Error::InvalidCall,
                                  inLanguage("El apartado '%1' no es generable para el modelo '%2'",
                                             "'%1' atala ezin da '%2' eredurako sortu")
                                      .arg(apartado)
                                      .arg(strModelo));
            if (fila->lngValor("PARTIDA") > 0)
                GenerarA03(*leidas, *fila, regDeclaracion, colLineas);
        }
    });
}

// Nothing for an empty value.
void clsImpresion::GenerarA03(const Tablas &tablas, const clsRegistro &fila,
                              const clsRegistro &regDeclaracion, QStringList &colLineas) const
{
    QString strNombre = fila.strValor("NOMBRE");
    if (const auto otro = tablas.traducciones.find(strNombre); otro != tablas.traducciones.end())
        strNombre = otro->second;
    const bool booRaiz = strNombre == u"DECLARACION";
    const auto registro = booRaiz ? nullptr : regDeclaracion.objRutaRegistro(strNombre);
    if (!registro && !booRaiz)
        throw Rechazado();
    const clsRegistro &fuente = booRaiz ? regDeclaracion : *registro;
    const QString strCampo = fila.strValor("CAMPO");
    if (fuente.booVacio(strCampo))
        return;
    const QString strPartida = QString::number(fila.lngValor("PARTIDA"));
    const QString strTipo = fila.strValor("TIPO");
    const Campo *campo = buscarCampo(A03, strTipo, {});
    if (!campo)
        throw core::Error(core::Error::InvalidCall,
                          "Partida de tipo desconocido: " + strPartida + "-> '" + strTipo + "'.");
    Linea linea(objGesFic_, "A03" + (strTipo == u"NE" ? "N0" : strTipo));
    linea.asignar(u"PARTIDA", strPartida);
    linea.asignar(*campo, fuente, *fuente.objDefinicion()->objDefItem(strCampo));
    colLineas.append(linea.strTexto());
}

Fin clsImpresion::LanzarModuloImpresion(const Ejecucion &ejecucion, core::FileLock turno) const
{
    if (!core::fileExists(ejecucion.strPrograma)) {
        notices().inform(
            {},
            inLanguage("No se encuentra '%1'.", "Ez da '%1' aurkitu.").arg(ejecucion.strPrograma));
        return Fin::NoIniciado;
    }
    if (!booLanzarProceso(ejecucion.strPrograma, {ejecucion.strParametros}))
        return Fin::NoIniciado;
    turno.release();
    const Informe informe = leerInforme(ejecucion.strErrores);
    if (informe.fin == Fin::Correcto && !informe.colAvisos.isEmpty())
        notices().inform({}, informe.colAvisos.join("\r\n"));
    if (informe.fin != Fin::Fallido && informe.fin != Fin::Desconocido)
        return informe.fin;

    QStringList frases = informe.colGraves;
    if (frases.isEmpty())
        frases += informe.fin == Fin::Fallido
                      ? inLanguage("No se ha podido imprimir la declaración.",
                                   "Ezin izan da aitorpena inprimatu.")
                      : inLanguage("El programa de impresión ha terminado sin indicar si ha "
                                   "impreso la declaración.",
                                   "Inprimaketa-programa amaitu da, aitorpena inprimatu duen "
                                   "adierazi gabe.");
    if (!ejecucion.strFichero.isEmpty())
        frases.prepend(strSinFichero(ejecucion.strFichero));
    if (informe.fin == Fin::Fallido)
        helpers::mostrarFallo(frases, ejecucion.strTexto);
    else
        notices().inform({}, frases.join("\n\n"));
    return informe.fin;
}

} // namespace filing
