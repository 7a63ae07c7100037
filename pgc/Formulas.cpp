#include "pgc/Formulas.h"

#include "general/KVG_COMUN.h"
#include "pgc/Mensajes.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"

namespace pgc {

using core::Database;

// What the user changed, one text a row. The file is a copy of the installed one all the same:
// older programs read all formulas there, and take it for damaged without them.
static const QString CAMBIOS = "SELECT MODELO,CONTADOR,COLUMNA,VALOR FROM CAMBIOS";
static const QString COPIA = "SELECT MODELO,PARTIDA,DES_CAS,DES_EUS,CALCULO FROM CORRESPONDENCIA";

bool booConectar(Database &bd, const QString &strFichero, Database::Access acceso)
{
    for (;;) {
        const auto apertura = bd.open(strFichero, acceso);
        if (apertura == Database::Opening::Opened)
            return true;
        if (core::notices().show({"Base de Datos", Database::description(apertura, strFichero),
                                  core::Icon::Warning, core::Buttons::RetryCancel,
                                  core::Answer::Cancel}) != core::Answer::Retry)
            return false;
    }
}

bool Formulas::booConectar()
{
    if (!booRetirarDañada() ||
        !pgc::booConectar(instaladas_, strInstalada_, Database::Access::ReadOnly))
        return false;
    if (core::fileMissing(strPropia_))
        return true;
    if (!pgc::booConectar(propias_, strPropia_, Database::Access::Shared))
        return false;
    TomarDeLaCopia();
    return true;
}

bool Formulas::booConCambios()
{
    return propias_.tables().contains("CAMBIOS");
}

// Older programs wrote into the copy what the user changed. That is what differs, unless it was
// corrected since. The printed number of a box was its stored one too.
void Formulas::TomarDeLaCopia()
{
    if (booConCambios())
        return;
    core::Transaction todo(propias_);
    if (booConCambios()) // another program of his was faster
        return;
    propias_.complete(instaladas_);
    for (const auto &fila : propias_.query(COPIA))
        for (const char *columna : {"DES_CAS", "DES_EUS", "CALCULO"})
            guardar(fila["MODELO"].toInt(), fila["PARTIDA"].toInt(), columna,
                    fila.value(columna).toText());
    for (const auto &corregida : instaladas_.query(
             "SELECT MODELO,CONTADOR,INICIAL FROM CORRESPONDENCIA WHERE INICIAL IS NOT NULL"))
        propias_.execute("DELETE FROM CAMBIOS WHERE MODELO=? AND CONTADOR=? AND VALOR=?",
                         {corregida[1], corregida[2], corregida[3]});
    todo.commit();
}

// Damaged formulas of the user would stop every run. False when he keeps them all the same.
bool Formulas::booRetirarDañada()
{
    if (core::fileMissing(strPropia_) || !booDañada())
        return true;
    propias_.close();
    const QString copia = general::strCopiaApartada(strPropia_);
    const QString pregunta =
        core::inLanguage(
            "Sus fórmulas del Plan General Contable están dañadas y no se pueden "
            "usar.\r\n¿Desea volver a las instaladas? El fichero dañado se guardará "
            "como '%1'.",
            "Kontabilitate Plan Orokorrerako dituzun formulak hondatuta daude eta ezin "
            "dira erabili.\r\nInstalatutakoetara itzuli nahi duzu? Hondatutako "
            "fitxategia honela gordeko da: '%1'.")
            .arg(copia);
    if (core::notices().show({TITULO, pregunta, core::Icon::Question, core::Buttons::YesNo,
                              core::Answer::No}) != core::Answer::Yes)
        return false;
    // It may only have been out of reach for a moment.
    if (!booDañada())
        return true;
    propias_.close();
    core::moveFile(strPropia_, copia);
    return true;
}

// One that somebody else uses, or that may not be read, is none.
bool Formulas::booDañada()
{
    const auto apertura = propias_.open(strPropia_);
    if (apertura != Database::Opening::Opened)
        return apertura == Database::Opening::Foreign || apertura == Database::Opening::Damaged;
    const auto estado = propias_.state();
    if (estado == Database::State::WrongIndexes ? !propias_.reindex()
                                                : estado == Database::State::Damaged)
        return true;
    return !core::Steps::silent().run([&] { propias_.query(booConCambios() ? CAMBIOS : COPIA); });
}

std::vector<Formula> Formulas::todas(const QString &strModelo)
{
    std::vector<Formula> formulas;
    for (const auto &fila :
         instaladas_.query("SELECT CONTADOR," + strDescripcion_ +
                               ",PARTIDA,CALCULO FROM CORRESPONDENCIA WHERE MODELO=? "
                               "ORDER BY PARTIDA",
                           {strModelo.toInt()}))
        formulas.push_back({fila.value("CONTADOR").toInt(), strModelo,
                            fila.value(strDescripcion_).toText(), fila.value("PARTIDA").toInt(),
                            fila.value("CALCULO").toText()});
    if (!propias_.isOpen())
        return formulas;
    for (const auto &cambio : propias_.query(CAMBIOS + " WHERE MODELO=?", {strModelo.toInt()}))
        for (Formula &formula : formulas) {
            if (formula.CONTADOR != cambio["CONTADOR"].toInt())
                continue;
            const QString columna = cambio["COLUMNA"].toText();
            if (columna == strDescripcion_)
                formula.strDescripcion = cambio["VALOR"].toText();
            else if (columna == u"CALCULO")
                formula.CALCULO = cambio["VALOR"].toText();
        }
    return formulas;
}

std::vector<int> Formulas::cuentasConSigno(const QString &strModelo)
{
    std::vector<int> cuentas;
    for (const auto &fila :
         instaladas_.query("SELECT PARTIDA FROM [MAESTRO PGC] WHERE MODELO=? AND "
                           "UPPER(TRIM(SIGNO))='S' ORDER BY PARTIDA",
                           {strModelo.toInt()}))
        cuentas.push_back(fila.value("PARTIDA").toInt());
    return cuentas;
}

void Formulas::guardar(const Formula &formula)
{
    if (!propias_.isOpen()) {
        if (core::fileMissing(strPropia_))
            instaladas_.copyTo(strPropia_);
        if (const auto apertura = propias_.open(strPropia_); apertura != Database::Opening::Opened)
            throw core::Error(core::Error::Database, Database::description(apertura, strPropia_));
        TomarDeLaCopia();
    }
    core::Transaction todo(propias_);
    const int modelo = formula.MODELO.toInt();
    guardar(modelo, formula.CONTADOR, strDescripcion_, formula.strDescripcion);
    guardar(modelo, formula.CONTADOR, "CALCULO", formula.CALCULO);
    propias_.execute("UPDATE CORRESPONDENCIA SET " + strDescripcion_ +
                         "=?,CALCULO=? WHERE MODELO=? AND PARTIDA=?",
                     {formula.strDescripcion, formula.CALCULO, modelo, formula.PARTIDA});
    todo.commit();
}

// Only what differs from the installed one, which a later program may correct.
void Formulas::guardar(int intModelo, int intContador, const QString &strColumna,
                       const QString &strValor)
{
    propias_.execute("DELETE FROM CAMBIOS WHERE MODELO=? AND CONTADOR=? AND COLUMNA=?",
                     {intModelo, intContador, strColumna});
    const auto instalada = instaladas_.query(
        "SELECT " + strColumna + " FROM CORRESPONDENCIA WHERE MODELO=? AND CONTADOR=?",
        {intModelo, intContador});
    if (!instalada.isEmpty() && instalada[1][1].toText() != strValor)
        propias_.execute("INSERT INTO CAMBIOS VALUES (?,?,?,?)",
                         {intModelo, intContador, strColumna, strValor});
}

} // namespace pgc
