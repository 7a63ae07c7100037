#include "registry/ClsRegistroMaestro.h"

#include "general/descomponerRegistro.h"
#include "platform/core/error.h"
#include "platform/core/text.h"

#include <QRegularExpression>

namespace registry {
namespace {

constexpr int CAMPOS = 15;

int numero(const QString &texto)
{
    bool valido = false;
    const int result = texto.toInt(&valido);
    if (!valido)
        throw core::Error(core::Error::TypeMismatch, {}, texto);
    return result;
}

// "2101+2102-RM10"
std::vector<ClsRegistroMaestro::Operando> operandos(QString calculo)
{
    static const QRegularExpression uno("\\G([+-]?)(RM(?=\\d))?(\\d+)");
    std::vector<ClsRegistroMaestro::Operando> result;
    calculo = core::upper(calculo.section(u';', 0, 0).remove(u' '));
    qsizetype fin = 0;
    for (auto found = uno.globalMatch(calculo); found.hasNext();) {
        const auto match = found.next();
        if (match.capturedStart() > 0 && match.captured(1).isEmpty())
            break;
        result.push_back(
            {match.captured(1) == u"-", !match.captured(2).isEmpty(), numero(match.captured(3))});
        fin = match.capturedEnd();
    }
    if (fin != calculo.size())
        throw core::Error(core::Error::TypeMismatch, {}, calculo);
    return result;
}

} // namespace

ClsRegistroMaestro ClsRegistroMaestro::deLinea(const QString &linea, Columna columna)
{
    const QStringList campos = general::descomponerRegistro(linea, "|", CAMPOS);
    const int contadores[] = {numero(campos[4]), numero(campos[5])};
    ClsRegistroMaestro result;
    result.lngPartida = numero(campos[1]);
    result.booPositiva = core::sameText(campos[2], u"S");
    result.strTipoValor = core::upper(campos[3]);
    result.lngContador = contadores[columna == Columna::Anterior];
    result.booValorEnNegativo = core::sameText(campos[7], u"N");
    result.strDescripcion = campos[8];
    // A text names one value of the header, which have numbers below 0.
    if (result.strTipoValor == u"STR")
        result.Calculos = {{false, false, numero(campos[6])}};
    else
        result.Calculos = operandos(campos[6]);
    return result;
}

} // namespace registry
