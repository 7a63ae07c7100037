#include "pgc/Formulas.h"

#include "general/KVG_COMUN.h"
#include "pgc/Mensajes.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"

namespace pgc {

using core::Database;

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
    if (!booRetirarDañada())
        return false;
    const bool propia = core::fileExists(strPropia_);
    return pgc::booConectar(bd_, propia ? strPropia_ : strInstalada_,
                            propia ? Database::Access::Shared : Database::Access::ReadOnly);
}

// Damaged formulas of the user would stop every run. False when he keeps them all the same.
bool Formulas::booRetirarDañada()
{
    if (!core::fileExists(strPropia_) || !booDañada())
        return true;
    bd_.close();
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
    core::moveFile(strPropia_, copia);
    return true;
}

// One that somebody else uses, or that may not be read, is none.
bool Formulas::booDañada()
{
    const auto apertura = bd_.open(strPropia_);
    if (apertura != Database::Opening::Opened)
        return apertura == Database::Opening::Foreign || apertura == Database::Opening::Damaged;
    const auto estado = bd_.state();
    if (estado == Database::State::WrongIndexes ? !bd_.reindex()
                                                : estado == Database::State::Damaged)
        return true;
    return !core::Steps::silent().run([&] {
        todas("200");
        cuentasConSigno("200");
    });
}

std::vector<Formula> Formulas::todas(const QString &strModelo)
{
    std::vector<Formula> formulas;
    for (const auto &fila : bd_.query("SELECT CONTADOR,MODELO," + strDescripcion_ +
                                          ",PARTIDA,CALCULO FROM CORRESPONDENCIA WHERE MODELO=? "
                                          "ORDER BY PARTIDA",
                                      {strModelo.toInt()}))
        formulas.push_back({fila.value("CONTADOR").toInt(), strModelo,
                            fila.value(strDescripcion_).toText(), fila.value("PARTIDA").toInt(),
                            fila.value("CALCULO").toText()});
    return formulas;
}

std::vector<int> Formulas::cuentasConSigno(const QString &strModelo)
{
    std::vector<int> cuentas;
    for (const auto &fila : bd_.query("SELECT PARTIDA FROM [MAESTRO PGC] WHERE MODELO=? AND "
                                      "UPPER(TRIM(SIGNO))='S' ORDER BY PARTIDA",
                                      {strModelo.toInt()}))
        cuentas.push_back(fila.value("PARTIDA").toInt());
    return cuentas;
}

void Formulas::guardar(const Formula &formula)
{
    if (!core::fileExists(strPropia_)) {
        bd_.copyTo(strPropia_);
        if (const auto apertura = bd_.open(strPropia_); apertura != Database::Opening::Opened)
            throw core::Error(core::Error::Database, Database::description(apertura, strPropia_));
    }
    bd_.execute("UPDATE CORRESPONDENCIA SET " + strDescripcion_ + "=?,CALCULO=? WHERE CONTADOR=?",
                {formula.strDescripcion, formula.CALCULO, formula.CONTADOR});
}

} // namespace pgc
