#include "DocAdjuntos/clsEscrito.h"

#include "general/clsValNIF.h"
#include "platform/core/notices.h"
#include "services/clsDefPantalla.h"
#include "services/clsServApp.h"

namespace DocAdjuntos {

using core::inLanguage;
using services::clsRegistro;
using services::Registros;

namespace {

// The items of a letter that name its persons. The company comes last: it may act for itself, and
// more is asked of it than of a representative.
constexpr std::pair<const char *, const char *> PERSONAS[] = {{"REPRESENTANTE", "REP_NIF"},
                                                              {"CONTRIBUYENTE", "CON_NIF"}};

const Escrito::Persona &persona(const Escrito &datos, const QString &strRegistro)
{
    return strRegistro == u"CONTRIBUYENTE" ? datos.contribuyente : datos.representante;
}

} // namespace

clsEscrito::clsEscrito(services::clsServApp &objServApp, Escrito datos)
    : objServApp_(objServApp), datos_(std::move(datos))
{
}

const Clase &clsEscrito::clase() const
{
    static const Clase clases[] = {
        {"REQUERIMIENTO", "F_REQUER", {{20001, 17, 6}}, 100, 5},
        {"RECTIFICACION", "F_RECTIF", {{20002, 17, 6}}, 100, 7},
        {"RECURSO", "F_RECURSO", {{20003, 14, 0}, {20004, 0, 16}}, 95, 9},
    };
    return clases[datos_.tipo];
}

bool clsEscrito::booAbrir(const QString &strFichero)
{
    using core::Database;
    for (;;) {
        const Database::Opening apertura = base_.open(strFichero);
        if (apertura == Database::Opening::Opened)
            return true;
        const QString strTitulo = objServApp_.objGetDefPantalla(clase().strPantalla)->strTitulo;
        if (core::notices().show({strTitulo, Database::description(apertura, strFichero),
                                  core::Icon::Warning, core::Buttons::RetryCancel,
                                  core::Answer::Cancel}) != core::Answer::Retry)
            return false;
    }
}

void clsEscrito::Retomar(int lngSecuencia)
{
    lngSecuencia_ = lngSecuencia;
    booConPersonas_ = true;
}

std::shared_ptr<clsRegistro> clsEscrito::registro(const char *strNombre) const
{
    const auto definicion = objServApp_.objGetDefRegistro(strNombre);
    return definicion ? definicion->objCrearRegistro() : throw core::Error::keyNotFound(strNombre);
}

services::clsAccesoBD clsEscrito::acceso(const QString &strNombre) const
{
    const auto definicion = objServApp_.objGetDefAccesoBD(strNombre);
    if (!definicion)
        throw core::Error::keyNotFound(strNombre);
    services::clsAccesoBD acceso = definicion->objCrearAccesoBD();
    acceso.intClaveActiva(1);
    return acceso;
}

int clsEscrito::intEjecutar(const services::clsAccesoBD::Sentencia &sentencia)
{
    return base_.execute(sentencia.strSQL, sentencia.valores);
}

// The row with the key that the record holds.
bool clsEscrito::booLeer(clsRegistro &registro, const QString &strAcceso)
{
    const services::clsAccesoBD fila = acceso(strAcceso);
    const auto sentencia = fila.sqlSelect(&registro);
    const core::Rows filas = base_.query(sentencia.strSQL, sentencia.valores);
    if (!filas.isEmpty())
        fila.LLenarRegistro(registro, filas[1]);
    return !filas.isEmpty();
}

std::shared_ptr<clsRegistro> clsEscrito::escrito()
{
    const auto escrito = registro("ESCRITO");
    if (lngSecuencia_ > 0) {
        escrito->lngValor("SECUENCIA", lngSecuencia_);
        if (!booLeer(*escrito, clase().strTabla))
            throw core::Error(core::Error::Database, inLanguage("El escrito ya no está guardado.",
                                                                "Idazkia jada ez dago gordeta."));
        return escrito;
    }
    for (const auto &[strRegistro, strCampo] : PERSONAS)
        escrito->strValor(strCampo, persona(datos_, strRegistro).strNIF);
    escrito->strValor("EJERCICIO", datos_.strEjercicio);
    if (datos_.tipo != Escrito::Recurso)
        escrito->strValor("CONC_IMP",
                          objServApp_.objGetListaValores("CONCEPTO_IMPOSITIVO")->strValorInt(1));
    return escrito;
}

Registros clsEscrito::Cargar()
{
    Registros registros;
    registros.add(escrito(), "ESCRITO");
    for (const auto &[strRegistro, strCampo] : PERSONAS) {
        const auto persona = registro(strRegistro);
        persona->strValor("NIF", registros["ESCRITO"]->strValor(strCampo));
        if (!persona->booVacio("NIF"))
            booLeer(*persona, strRegistro);
        registros.add(persona, strRegistro);
    }
    return registros;
}

void clsEscrito::ProponerPersonas(const Registros &registros) const
{
    for (const auto &[strRegistro, strCampo] : PERSONAS) {
        clsRegistro &destino = *registros[strRegistro];
        const Escrito::Persona &origen = persona(datos_, strRegistro);
        const bool booSuya = core::sameText(destino.strValor("NIF"), origen.strNIF);
        if (origen.strNombre.isEmpty() || !booSuya || (booConPersonas_ && !destino.booVacio("NOM")))
            continue;
        destino.strValor("NOM", origen.strNombre);
        if (origen.strMunicipio.isEmpty()) // the return says nothing of where he lives
            continue;
        for (const auto &[campo, valor] : {std::pair("VIA", origen.strDomicilio),
                                           {"NUM", origen.strNumero},
                                           {"PISO", origen.strPiso},
                                           {"CPO", origen.strCPO},
                                           {"MUN", origen.strMunicipio},
                                           {"PRO", origen.strProvincia},
                                           {"TEL", origen.strTelefono}})
            destino.strValor(campo, core::trimmed(valor));
    }
}

void clsEscrito::CompletarPersona(clsRegistro &persona)
{
    const QString &strRegistro = persona.objDefinicion()->strNombre();
    const auto guardada = persona.objDefinicion()->objCrearRegistro();
    guardada->strValor("NIF", persona.strValor("NIF"));
    if (persona.booVacio("NIF") || !booLeer(*guardada, strRegistro))
        return;
    for (const auto &item : *persona.objDefinicion())
        if (persona.booVacio(item.strNombre))
            persona.strXValor(item.strNombre, guardada->strXValor(item.strNombre));
}

void clsEscrito::GuardarPersona(const clsRegistro &persona, const char *strAcceso)
{
    const services::clsAccesoBD fila = acceso(strAcceso);
    if (!persona.booVacio("NIF") && intEjecutar(fila.sqlInsert(persona, true)) == 0)
        intEjecutar(fila.sqlUpdate(persona));
}

void clsEscrito::Guardar(const Registros &registros, const QStringList &colCampos)
{
    core::Transaction todo(base_);
    const auto fila = escrito();
    for (const QString &strCampo : colCampos)
        fila->strXValor(strCampo, registros["ESCRITO"]->strXValor(strCampo));
    bool booConPersonas = false;
    for (const auto &[strRegistro, strCampo] : PERSONAS)
        if (const auto *persona = registros.find(strRegistro)) {
            fila->strValor(strCampo, (*persona)->strValor("NIF"));
            GuardarPersona(**persona, strRegistro);
            booConPersonas = true;
        }

    const services::clsAccesoBD tabla = acceso(clase().strTabla);
    if (lngSecuencia_ > 0) {
        intEjecutar(tabla.sqlUpdate(*fila));
    } else {
        const core::Rows ultima =
            base_.query("SELECT COALESCE(MAX(SECUENCIA), 0) FROM " + tabla.strSQLTabla());
        fila->lngValor("SECUENCIA", ultima[1][1].toInt() + 1);
        intEjecutar(tabla.sqlInsert(*fila));
    }
    todo.commit();
    lngSecuencia_ = fila->lngValor("SECUENCIA");
    booConPersonas_ = booConPersonas_ || booConPersonas;
}

std::shared_ptr<services::clsListaRegistros> clsEscrito::Lista(bool booPorNIF)
{
    const QString &strNIF = datos_.contribuyente.strNIF;
    const core::Rows filas = base_.query(
        "SELECT E.SECUENCIA, E.CON_NIF AS NIF, P.NOM, P.MUN, E.EJERCICIO, E.NUM_REQ FROM " +
            acceso(clase().strTabla).strSQLTabla() +
            " AS E LEFT JOIN PERSONAS AS P ON P.NIF = E.CON_NIF"
            " WHERE ? IN ('', E.CON_NIF) ORDER BY " +
            (booPorNIF ? "E.CON_NIF, P.NOM" : "P.NOM, E.CON_NIF") + ", E.SECUENCIA",
        {strNIF});
    const auto lista = objServApp_.objGetDefRegistro("ESCRITO_GUARDADO")->objCrearListaRegistros();
    for (const auto fila : filas) {
        const auto escrito = lista->objAddRegistro();
        for (const QString &columna : fila.names())
            escrito->AsignarValorCampo(columna, fila[columna]);
    }
    return lista;
}

std::optional<Falta> faltaEn(const services::clsDefPantalla &defPantalla,
                             const Registros &registros, services::clsServApp &objServApp)
{
    const auto falta = [&](const char *strCodigo, const QString &strRegistro,
                           const QString &strCampo, QString strDato = {}) {
        if (strDato.isEmpty())
            strDato = registros[strRegistro]->objDefinicion()->objDefItem(strCampo)->strDescripcion;
        return Falta{objServApp.strMensaje("ESCRITOS", strCodigo) + ' ' + strDato, strCampo,
                     strRegistro};
    };
    for (const services::clsDefPantaItem &item : defPantalla) {
        const auto *registro =
            item.strOrigenDato.isEmpty() ? nullptr : registros.find(item.strAsociado);
        if (registro && (*registro)->booVacio(item.strOrigenDato) &&
            (*registro)->objDefinicion()->objDefItem(item.strOrigenDato)->booObligatorio)
            return falta("1", item.strAsociado, item.strOrigenDato);
    }
    if (!defPantalla.objDefItemByOrigenDato("NIF", "CONTRIBUYENTE"))
        return {};

    // Of the company's number only shape and kind are checked, and more of the representative's.
    general::clsValNIF numero;
    const QString strContribuyente = registros["CONTRIBUYENTE"]->strValor("NIF");
    numero.strValor(strContribuyente);
    if (!numero.booFmt_Correcto() || !(numero.booPF() || numero.booPJ()))
        return falta("2", "CONTRIBUYENTE", "NIF", strContribuyente);
    const clsRegistro &representante = *registros["REPRESENTANTE"];
    if (representante.booVacio("NIF")) {
        // Without it he would not be kept.
        for (const auto &item : *representante.objDefinicion())
            if (!representante.booVacio(item.strNombre))
                return falta("1", "REPRESENTANTE", "NIF");
        return {};
    }
    numero.strValor(representante.strValor("NIF"));
    if (!numero.booVal_Correcto())
        return falta("2", "REPRESENTANTE", "NIF", representante.strValor("NIF"));
    return {};
}

} // namespace DocAdjuntos
