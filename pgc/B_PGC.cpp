/*
 * Loads account balances from a text file into a table, and writes a second file with one computed
 * box per formula. Reading picks the lines of type "A03IM", checks number and amount, and stores
 * them in the caller's ClsTablaPartidas. Writing compiles each formula with ClsExpresion and
 * evaluates it against such a table, so the balances must be loaded first. Faults leave as
 * core::Error, with a text put together from the numbered messages of Mensajes.
 */
#include "pgc/B_PGC.h"

#include "pgc/ClsExpresion.h"
#include "platform/core/numbers.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

namespace pgc {

using core::Currency;

namespace {

const QString REGISTRO = "A03IM";

bool digitos(const QString &texto)
{
    return !texto.isEmpty() && core::allDigits(texto);
}

QString tipo(const QString &registro)
{
    return core::trimmed(registro.left(REGISTRO.size()));
}

// A last line without its end may have lost digits of its amount, or more.
bool booCortada(const QString &linea)
{
    const QString resto = tipo(core::upper(core::trimmed(linea)));
    return !resto.isEmpty() && REGISTRO.startsWith(resto);
}

// Cents times 100 are the ten-thousandths that Currency::scaled gets: "12345" becomes 1234500,
// which is 123.45. Digits that don't fit 64 bits, before or after the product, throw Overflow.
Currency importe(const QString &centimos, bool negativo)
{
    bool cabe = false;
    const qint64 valor = centimos.toLongLong(&cabe);
    qint64 resultado = 0;
    if (!cabe || __builtin_mul_overflow(valor, 100, &resultado))
        throw core::Error(core::Error::Overflow);
    return Currency::scaled(negativo ? -resultado : resultado);
}

QString linea(int partida, Currency valor)
{
    // Box 12 with 123.45 gives "A03IM", "0012" and "+00000000012345": without its decimal comma
    // the amount reads as cents.
    const QString importe = core::patternText(valor, "+000000000000.00");
    return REGISTRO + core::fit(QString::number(partida), 4, core::Side::Right, u'0') +
           QString(importe).remove(u',');
}

} // namespace

void CargarFicheroEntrada(const QString &strFichero, const Mensajes &mensajes,
                          ClsTablaPartidas &partidas)
{
    core::LastLineEnd final;
    const QStringList lineas = core::readLines(strFichero, core::Encoding::Ansi, &final);
    // A last line that starts like a record is refused even when it looks complete, because a
    // missing digit wouldn't show. Other text there is let through.
    if (final == core::LastLineEnd::Omitted && booCortada(lineas.last()))
        throw core::Error(core::Error::InvalidCall, mensajes.strMensaje(37, "F_PGC") + "\r\n" +
                                                        mensajes.strMensaje(33, "F_PGC") + ' ' +
                                                        lineas.last());
    for (const QString &leida : lineas) {
        const QString registro = core::upper(core::trimmed(leida));
        if (tipo(registro) != REGISTRO)
            continue;
        const QString cuenta = core::trimmed(registro.mid(5, 4));
        const QString centimos = core::trimmed(registro.mid(10));
        const auto rechazar = [&](int codigo) {
            throw core::Error(core::Error::InvalidCall,
                              mensajes.strMensaje(codigo, "F_PGC") + ' ' + cuenta + "\r\n" +
                                  mensajes.strMensaje(33, "F_PGC") + ' ' + registro);
        };
        if (!digitos(cuenta))
            rechazar(31);
        if (!digitos(centimos))
            rechazar(32);
        // A sign other than "-" counts as positive. Lines before a faulty one are already in the
        // table when that one throws.
        partidas.curValor(cuenta.toInt(), importe(centimos, registro.mid(9, 1) == u"-"));
    }
}

void GenerarFicheroSalida(const QString &strFichero, const std::vector<Formula> &formulas,
                          const Mensajes &mensajes, const ClsTablaPartidas &partidas)
{
    QStringList lineas;
    ClsExpresion expresion(mensajes);
    for (const Formula &formula : formulas) {
        const auto rechazar = [&](const QString &motivo) {
            throw core::Error(
                core::Error::InvalidCall,
                mensajes.strMensaje(34, "F_PGC") + "\r\n" + mensajes.strMensaje(35, "F_PGC") + ' ' +
                    QString::number(formula.PARTIDA) + "\r\n" + mensajes.strMensaje(36, "F_PGC") +
                    ' ' + formula.CALCULO + "\r\n" + motivo);
        };
        expresion.strCadena(formula.CALCULO);
        if (!expresion.booCompilada())
            rechazar(expresion.strMsgError());
        try {
            lineas += linea(formula.PARTIDA, expresion.curEvaluarExpresion(partidas));
        } catch (const core::Error &error) {
            rechazar(error.description());
        }
    }
    // Written after the loop, so that a throw in it comes before the file is touched.
    core::writeLines(strFichero, lineas);
}

} // namespace pgc
