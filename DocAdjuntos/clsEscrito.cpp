#include "DocAdjuntos/clsEscrito.h"

#include "general/KVG_COMUN.h"
#include "general/clsValNIF.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "services/clsDefPantalla.h"
#include "services/clsServApp.h"

#include <QScopeGuard>

#include <limits>

namespace DocAdjuntos {

using core::inLanguage;
using services::clsRegistro;
using services::Registros;

namespace {

// The items of a letter that name its persons. The company comes last: it may act for itself, and
// more is asked of it than of a representative.
constexpr std::pair<const char *, const char *> PERSONAS[] = {{"REPRESENTANTE", "REP_NIF"},
                                                              {"CONTRIBUYENTE", "CON_NIF"}};

const QString ESCRITO = QStringLiteral("ESCRITO");

const Escrito::Persona &persona(const Escrito &datos, const QString &strRegistro)
{
    return strRegistro == u"CONTRIBUYENTE" ? datos.contribuyente : datos.representante;
}

Registros copia(const Registros &registros)
{
    Registros copia;
    for (const auto &registro : registros)
        copia.add(registro->objCopia(), registro->objDefinicion()->strNombre());
    return copia;
}

bool booIguales(const clsRegistro &uno, const clsRegistro &otro, const QString &strCampo)
{
    return uno.strXValor(strCampo) == otro.strXValor(strCampo) ||
           (uno.booVacio(strCampo) && otro.booVacio(strCampo));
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
    static_assert(std::size(clases) == Escrito::TIPOS);
    return clases[datos_.tipo];
}

static QString strInstalado()
{
    return core::joinPath(core::programFolder(), "_NEW/QKVX03.MDB");
}

// A file that is damaged inside may open all the same, and none of its letters could be reached.
// One that an older program made gets what it lacks.
static core::Database::Opening abrir(core::Database &base, const QString &strFichero)
{
    using core::Database;
    if (const auto apertura = base.open(strFichero); apertura != Database::Opening::Opened)
        return apertura;
    const Database::State estado = base.state();
    if (estado == Database::State::WrongIndexes)
        base.reindex();
    if (estado != Database::State::Damaged) {
        Database nueva;
        if (nueva.open(strInstalado(), Database::Access::ReadOnly) == Database::Opening::Opened)
            base.complete(nueva);
        return Database::Opening::Opened;
    }
    base.close();
    return Database::Opening::Damaged;
}

// A damaged file would keep the user from writing letters for good. False when he keeps it all the
// same.
static bool booEmpezarFichero(const QString &strTitulo, const QString &strFichero)
{
    const QString copia = general::strCopiaApartada(strFichero);
    const QString pregunta =
        inLanguage("El fichero donde se guardan los escritos está dañado y no se puede usar.\r\n"
                   "¿Desea empezar uno vacío? El fichero dañado se guardará como '%1'.",
                   "Idazkiak gordetzen dituen fitxategia hondatuta dago eta ezin da erabili.\r\n"
                   "Fitxategi huts bat sortu nahi duzu? Hondatutakoa honela gordeko da: '%1'.")
            .arg(copia);
    if (core::notices().show({strTitulo, pregunta, core::Icon::Question, core::Buttons::YesNo,
                              core::Answer::No}) != core::Answer::Yes)
        return false;
    // Another user may have answered before.
    if (core::Database base; abrir(base, strFichero) == core::Database::Opening::Opened)
        return true;
    core::copyFile(strFichero, copia);
    const QString nuevo = core::createTemporaryFile({}, core::folderName(strFichero));
    const auto resto =
        qScopeGuard([&] { core::Steps::silent().run([&] { core::deleteFile(nuevo); }); });
    core::copyFile(strInstalado(), nuevo);
    core::Database::replace(nuevo, strFichero);
    return true;
}

bool clsEscrito::booAbrir(const QString &strFichero)
{
    using core::Database;
    for (;;) {
        const Database::Opening apertura = abrir(base_, strFichero);
        if (apertura == Database::Opening::Opened)
            return true;
        const QString strTitulo = objServApp_.objGetDefPantalla(clase().strPantalla)->strTitulo;
        if (apertura == Database::Opening::Damaged || apertura == Database::Opening::Foreign) {
            if (!booEmpezarFichero(strTitulo, strFichero))
                return false;
            continue;
        }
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

std::shared_ptr<clsRegistro> clsEscrito::registro(const QString &strNombre) const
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
    const auto escrito = registro(ESCRITO);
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
        escrito->strValor("CONC_IMP", datos_.booSimplificado ? "S" : "O");
    return escrito;
}

bool clsEscrito::booLeerPersona(clsRegistro &persona)
{
    return !persona.booVacio("NIF") && booLeer(persona, persona.objDefinicion()->strNombre());
}

Registros clsEscrito::Cargar()
{
    Registros registros;
    registros.add(escrito(), ESCRITO);
    for (const auto &[strRegistro, strCampo] : PERSONAS) {
        const auto persona = registro(strRegistro);
        persona->strValor("NIF", registros[ESCRITO]->strValor(strCampo));
        booLeerPersona(*persona);
        registros.add(persona, strRegistro);
    }
    leidos_ = copia(registros);
    mostrados_ = copia(registros);
    return registros;
}

void clsEscrito::Proponer(clsRegistro &destino) const
{
    const Escrito::Persona &origen = persona(datos_, destino.objDefinicion()->strNombre());
    if (origen.strNombre.isEmpty() || !core::sameText(destino.strValor("NIF"), origen.strNIF))
        return;
    destino.strValor("NOM", origen.strNombre);
    if (!core::blank(origen.strTelefono))
        destino.strValor("TEL", core::trimmed(origen.strTelefono));
    // What the return lacks stays as it is stored. But a number belongs to its street, and a street
    // to its town: where these change, it goes.
    bool booOtroLugar = false;
    for (const auto &[campo, valor] : {std::pair("PRO", origen.strProvincia),
                                       {"MUN", origen.strMunicipio},
                                       {"VIA", origen.strDomicilio},
                                       {"NUM", origen.strNumero},
                                       {"PISO", origen.strPiso},
                                       {"CPO", origen.strCPO}}) {
        const QString propuesto = core::trimmed(valor);
        if (propuesto.isEmpty() && !booOtroLugar)
            continue;
        booOtroLugar = booOtroLugar || (!destino.booVacio(campo) &&
                                        !core::sameText(destino.strValor(campo), propuesto));
        destino.strValor(campo, propuesto);
    }
}

void clsEscrito::ProponerPersonas(const Registros &registros)
{
    for (const auto &[strRegistro, strCampo] : PERSONAS)
        if (!booConPersonas_ || registros[strRegistro]->booVacio("NOM"))
            Proponer(*registros[strRegistro]);
    mostrados_ = copia(registros);
}

void clsEscrito::CompletarPersona(clsRegistro &persona)
{
    if (persona.booVacio("NIF")) // the right number is still to come
        return;
    const QString &strRegistro = persona.objDefinicion()->strNombre();
    clsRegistro &mostrada = *mostrados_[strRegistro];
    const bool booPrimero = mostrada.booVacio("NIF");
    const bool booOtro = !booIguales(persona, mostrada, "NIF");
    const auto guardada = registro(strRegistro);
    guardada->strValor("NIF", persona.strValor("NIF"));
    if (booOtro)
        leidos_[strRegistro] = guardada;
    const bool booConocida = booLeerPersona(*guardada);
    const auto traida = guardada->objCopia();
    if (!booConocida)
        Proponer(*traida);

    const clsRegistro anterior = mostrada;
    if (booOtro)
        mostrada.Clear();
    for (const auto &item : *persona.objDefinicion()) {
        const QString &strCampo = item.strNombre;
        const bool booEscrito = !booConocida && !booIguales(persona, anterior, strCampo);
        if (!persona.booVacio(strCampo) && (!booOtro || booPrimero || booEscrito))
            continue;
        persona.strXValor(strCampo, traida->strXValor(strCampo));
        mostrada.strXValor(strCampo, traida->strXValor(strCampo));
    }
    mostrada.strValor("NIF", persona.strValor("NIF"));
}

// What is stored by now, with what the user changed in it.
std::shared_ptr<clsRegistro> clsEscrito::combinar(const Parte &parte, const clsRegistro &nuevo,
                                                  std::vector<Choque> &choques)
{
    const clsRegistro &leido = *leidos_[parte.strRegistro];
    const clsRegistro &mostrado = *mostrados_[parte.strRegistro];
    const auto fila = parte.strRegistro == ESCRITO ? escrito() : registro(parte.strRegistro);
    if (parte.strRegistro != ESCRITO) {
        fila->strValor("NIF", nuevo.strValor("NIF"));
        booLeerPersona(*fila);
    }
    for (const QString &strCampo : parte.colCampos) {
        if (booIguales(nuevo, leido, strCampo) || booIguales(nuevo, *fila, strCampo))
            continue;
        if (!booIguales(*fila, leido, strCampo)) {
            if (booIguales(nuevo, mostrado, strCampo)) // only proposed
                continue;
            choques.push_back({parte.strRegistro, strCampo, fila->strXValor(strCampo)});
        }
        fila->strXValor(strCampo, nuevo.strXValor(strCampo));
    }
    return fila;
}

void clsEscrito::GuardarPersona(const clsRegistro &persona)
{
    const services::clsAccesoBD fila = acceso(persona.objDefinicion()->strNombre());
    if (intEjecutar(fila.sqlInsert(persona, true)) == 0)
        intEjecutar(fila.sqlUpdate(persona));
}

void clsEscrito::GuardarEscrito(clsRegistro &fila)
{
    const services::clsAccesoBD tabla = acceso(clase().strTabla);
    if (lngSecuencia_ > 0) {
        intEjecutar(tabla.sqlUpdate(fila));
        return;
    }
    const core::Rows ultima =
        base_.query("SELECT COALESCE(MAX(SECUENCIA), 0) FROM " + tabla.strSQLTabla());
    const double dblUltima = ultima[1][1].toDouble();
    if (dblUltima >= std::numeric_limits<qint32>::max())
        throw core::Error(core::Error::Database,
                          inLanguage("El fichero de escritos está dañado: uno de ellos tiene el "
                                     "último número posible, y no se pueden guardar más.",
                                     "Idazkien fitxategia hondatuta dago: idazki batek azken "
                                     "zenbaki posiblea du, eta ezin da gehiago gorde."));
    fila.lngValor("SECUENCIA", static_cast<qint32>(dblUltima) + 1);
    intEjecutar(tabla.sqlInsert(fila));
}

// Stores nothing where two users changed the same.
std::vector<clsEscrito::Choque> clsEscrito::intentarGuardar(const Registros &registros,
                                                            const std::vector<Parte> &partes)
{
    core::Transaction todo(base_);
    std::vector<Choque> choques;
    for (const Parte &parte : partes)
        combinar(parte, *registros[parte.strRegistro], choques);
    if (!choques.empty())
        return choques;

    std::shared_ptr<clsRegistro> fila;
    for (const Parte &parte : partes) {
        // Read again: a company that acts for itself is two parts and one row.
        fila = combinar(parte, *registros[parte.strRegistro], choques);
        if (parte.strRegistro == ESCRITO)
            GuardarEscrito(*fila);
        else
            GuardarPersona(*fila);
    }
    todo.commit();
    lngSecuencia_ = fila->lngValor("SECUENCIA");
    return {};
}

bool clsEscrito::booReemplazar(const std::vector<Choque> &choques) const
{
    constexpr qsizetype MUESTRA = 500; // enough to know a long text again
    QString strCambios;
    for (const Choque &choque : choques) {
        const auto guardado = registro(choque.strRegistro);
        guardado->strXValor(choque.strCampo, choque.strXValor);
        const auto &item = *guardado->objDefinicion()->objDefItem(choque.strCampo);
        QString strTexto = item.kind() & services::kind::Amount
                               ? core::spanishText(guardado->curValor(choque.strCampo))
                               : choque.strXValor;
        if (strTexto.size() > MUESTRA)
            strTexto = strTexto.left(MUESTRA) + "...";
        strCambios +=
            QString("%1. %2: %3\r\n")
                .arg(guardado->objDefinicion()->strDescripcion(), item.strDescripcion, strTexto);
    }
    return core::notices().show(
               {objServApp_.objGetDefPantalla(clase().strPantalla)->strTitulo,
                inLanguage(
                    "Otro usuario ha cambiado entretanto lo mismo que usted, y ha guardado:"
                    "\r\n\r\n%1\r\n¿Desea reemplazarlo por lo que ha escrito usted?",
                    "Beste erabiltzaile batek zuk aldatutako gauza bera aldatu du bitartean, "
                    "eta hau gorde du:\r\n\r\n%1\r\nZuk idatzitakoarekin ordeztu nahi duzu?")
                    .arg(strCambios),
                core::Icon::Question, core::Buttons::YesNo, core::Answer::No}) == core::Answer::Yes;
}

bool clsEscrito::Guardar(const Registros &registros, const QStringList &colCampos)
{
    std::vector<Parte> partes;
    Parte escrito{ESCRITO, colCampos};
    bool booConPersonas = false;
    for (const auto &[strRegistro, strCampo] : PERSONAS)
        if (const auto *persona = registros.find(strRegistro)) {
            registros[ESCRITO]->strValor(strCampo, (*persona)->strValor("NIF"));
            escrito.colCampos += strCampo;
            booConPersonas = true;
            if ((*persona)->booVacio("NIF"))
                continue;
            Parte parte{strRegistro, {}};
            for (const auto &item : *(*persona)->objDefinicion())
                parte.colCampos += item.strNombre;
            partes.push_back(parte);
        }
    partes.push_back(escrito); // last: it gets its number

    for (;;) {
        const std::vector<Choque> choques = intentarGuardar(registros, partes);
        if (choques.empty())
            break;
        if (!booReemplazar(choques))
            return false;
        for (const Choque &choque : choques)
            leidos_[choque.strRegistro]->strXValor(choque.strCampo, choque.strXValor);
    }
    booConPersonas_ = booConPersonas_ || booConPersonas;
    return true;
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
            return falta("1", item.strAsociado, item.strOrigenDato, item.strEtiqueta);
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
