#include "pgc/Formulas.h"

#include "platform/core/files.h"
#include "platform/core/notices.h"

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
    const bool propia = core::fileExists(strPropia_);
    return pgc::booConectar(bd_, propia ? strPropia_ : strInstalada_,
                            propia ? Database::Access::Shared : Database::Access::ReadOnly);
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
