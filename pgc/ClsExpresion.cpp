/*
 * Turns the text of a formula into a list of operands, and computes it from the balances in a
 * table. strCadena has to come first: it runs compilar, which calls extraer for one operand after
 * another, and goes into brackets by calling itself. A fault in the text is thrown as a Fallo
 * inside and kept as message and position. Evaluation walks the stored operands without changing
 * them, so one compiled formula can be computed against several tables.
 */
#include "pgc/ClsExpresion.h"

#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/text.h"

namespace pgc {

using core::Currency;

namespace {

constexpr int LONGITUD_MAXIMA = 255;
constexpr int PARTIDA_MAXIMA = 9999;

bool contiene(const char *letras, QChar c)
{
    return QLatin1StringView(letras).contains(c);
}

// The number at the beginning, 0 without one.
int numero(const QString &texto)
{
    // Stops once the value is past 9999, so a long row of digits can't overflow: "1234567" gives
    // 12345, which leer then refuses.
    int resultado = 0;
    for (const QChar c : texto) {
        if (!core::isDigit(c) || resultado > PARTIDA_MAXIMA)
            break;
        resultado = resultado * 10 + c.digitValue();
    }
    return resultado;
}

} // namespace

void ClsExpresion::strCadena(const QString &strCadena)
{
    // What an earlier text left is cleared first. When compilar throws, operandos_ stays empty,
    // and the message alone marks the failure.
    operandos_.clear();
    strMsgError_.clear();
    intPosError_ = 0;
    const QString texto = core::upper(core::trimmed(strCadena));
    try {
        if (texto.size() > LONGITUD_MAXIMA)
            throw Fallo{core::inLanguage("La fórmula tiene más de 255 caracteres",
                                         "Formulak 255 karaktere baino gehiago ditu"),
                        LONGITUD_MAXIMA + 1};
        operandos_ = compilar(texto);
    } catch (const Fallo &fallo) {
        strMsgError_ = fallo.mensaje;
        intPosError_ = fallo.posicion;
    }
    booCompilada_ = strMsgError_.isEmpty();
}

// A fault inside an operand stands as far behind its beginning as it says.
ClsExpresion::Operandos ClsExpresion::compilar(const QString &texto) const
{
    Operandos operandos;
    for (int posicion = 1; posicion <= texto.size();) {
        const int inicio = posicion;
        Operando operando = extraer(texto, posicion);
        // evaluar applies a product to the term before it, so the first operand of a text or of a
        // bracket has to start a term. An empty text gives no operands and evaluates to 0.
        if (operandos.empty() && operando.booProducto())
            throw Fallo{core::inLanguage("El primer operando de una expresión no puede ser un "
                                         "producto o una división",
                                         "Adierazpen baten lehen eragigaia ezin da biderketa edo "
                                         "zatiketa izan"),
                        inicio - 1};
        operandos.push_back(std::move(operando));
    }
    return operandos;
}

ClsExpresion::Operando ClsExpresion::extraer(const QString &texto, int &posicion) const
{
    const int inicio = posicion;
    // Positions count from 1. Past the end comes a null character, which stops the skipping of
    // blanks.
    const auto caracter = [&](int p) { return p <= texto.size() ? texto[p - 1] : QChar(); };
    const auto saltarBlancos = [&] {
        while (caracter(posicion) == u' ')
            ++posicion;
    };

    Operando operando;
    saltarBlancos();
    if (contiene("+-*/", caracter(posicion)) && posicion <= texto.size()) {
        // The operator is kept with the operand behind it: "430-436" becomes +430 and -436.
        // Without one, the '+' of a new Operando stays.
        operando.operacion = caracter(posicion).toLatin1();
        ++posicion;
        saltarBlancos();
    } else if (posicion > texto.size() ||
               !(core::isDigit(caracter(posicion)) || contiene("PNA(", caracter(posicion)))) {
        throw Fallo{core::inLanguage("Carácter erróneo en la cadena", "Karaktere okerra katean"),
                    posicion};
    }

    if (caracter(posicion) == u'(') {
        int fin = posicion;
        // Counts brackets to find the partner of the first. In "(100+200)*2V" fin ends at 10, one
        // past the ")", and the 7 characters between the brackets are compiled.
        for (int profundidad = 0;;) {
            if (fin > texto.size())
                throw Fallo{core::inLanguage("No se encontró el carácter ')'",
                                             "Ez da ')' karakterea aurkitu"),
                            posicion};
            const QChar c = caracter(fin++);
            profundidad += c == u'(' ? 1 : c == u')' ? -1 : 0;
            if (profundidad == 0)
                break;
        }
        operando.clase = Operando::Expresion;
        try {
            operando.interior = compilar(core::trimmed(texto.mid(posicion, fin - posicion - 2)));
        } catch (const Fallo &fallo) {
            throw Fallo{fallo.mensaje, inicio + fallo.posicion - 1};
        }
        posicion = fin;
        return operando;
    }

    QString argumento;
    // Blanks inside an operand vanish, so "4 30" is account 430. A "V" still belongs to the
    // operand and closes it; another operator closes it too, but is left for the next call.
    for (; posicion <= texto.size(); ++posicion) {
        const QChar c = caracter(posicion);
        if (contiene("+-*/", c))
            break;
        if (c == u' ')
            continue;
        if (!core::isDigit(c) && !contiene(",PNAV", c))
            throw Fallo{
                core::inLanguage("Carácter erróneo en la cadena", "Karaktere okerra katean"),
                posicion};
        argumento += c;
        if (c == u'V') {
            ++posicion;
            break;
        }
    }
    if (argumento.isEmpty())
        throw Fallo{core::inLanguage("Falta un operando en la expresión",
                                     "Eragigai bat falta da adierazpenean"),
                    posicion};
    leer(operando, argumento, inicio);
    return operando;
}

void ClsExpresion::leer(Operando &operando, const QString &texto, int inicio) const
{
    const QChar primera = texto.front();
    const bool clase = contiene("APN", primera);
    // A leading "A", "P" or "N" wins over a final "V". The text of a constant is not checked as a
    // number until evaluar reads it.
    if (!clase && texto.endsWith(u'V')) {
        operando.clase = Operando::Valor;
        operando.valor = texto.chopped(1);
        return;
    }
    operando.clase = primera == u'A'   ? Operando::Absoluto
                     : primera == u'P' ? Operando::Positiva
                     : primera == u'N' ? Operando::Negativa
                                       : Operando::Partida;
    operando.partida = numero(texto.mid(clase ? 1 : 0));
    if (operando.partida > PARTIDA_MAXIMA)
        throw Fallo{mensajes_->strMensaje(4, "OPERANDO"), inicio};
}

Currency ClsExpresion::curEvaluarExpresion(const ClsTablaPartidas &partidas) const
{
    if (!booCompilada_)
        throw core::Error(core::Error::InvalidCall, mensajes_->strMensaje(4, "GLOBAL"));
    return evaluar(operandos_, partidas);
}

Currency ClsExpresion::evaluar(const Operandos &operandos, const ClsTablaPartidas &partidas) const
{
    // Products and divisions change the last term, from left to right, before the terms are added.
    // With 430 at 100 and 570 at 50, "430+570*2V" starts with the terms 100 and 50, doubles the
    // second and gives 200. back() needs a term, which compilar guarantees.
    std::vector<Currency> terminos;
    for (const Operando &operando : operandos) {
        if (operando.booProducto()) {
            terminos.back() = aplicar(operando, terminos.back(), partidas);
            continue;
        }
        const Currency valor = evaluar(operando, partidas);
        terminos.push_back(operando.operacion == '-' ? -valor : valor);
    }
    Currency suma;
    for (const Currency termino : terminos)
        suma += termino;
    return suma;
}

Currency ClsExpresion::evaluar(const Operando &operando, const ClsTablaPartidas &partidas) const
{
    if (operando.clase == Operando::Expresion)
        return evaluar(operando.interior, partidas);
    if (operando.clase == Operando::Valor) {
        // "430+V" compiles to a constant without text.
        if (operando.valor.isEmpty())
            return 0;
        if (const auto valor = core::strictAmount(operando.valor))
            return *valor;
        throw core::Error(core::Error::TypeMismatch,
                          core::inLanguage("\"%1\" no es un número", "\"%1\" ez da zenbaki bat")
                              .arg(operando.valor));
    }
    // The table has already settled the sign, and the classes work on that result: at -30, "A"
    // gives 30, "P" gives 0 and "N" gives -30.
    const Currency valor = partidas.curValor(operando.partida);
    switch (operando.clase) {
    case Operando::Absoluto:
        return valor < 0 ? -valor : valor;
    case Operando::Positiva:
        return valor < 0 ? Currency() : valor;
    case Operando::Negativa:
        return valor > 0 ? Currency() : valor;
    default:
        return valor;
    }
}

Currency ClsExpresion::aplicar(const Operando &operando, Currency antes,
                               const ClsTablaPartidas &partidas) const
{
    const Currency valor = evaluar(operando, partidas);
    if (operando.operacion == '*')
        return antes * valor;
    if (valor != 0)
        return Currency(antes / valor);
    // The 0 replaces the term so far, and the calculation goes on: with 570 at 0, "430/570+100V"
    // gives 100.
    core::notices().show({mensajes_->strMensaje(2, "OPERANDO"),
                          mensajes_->strMensaje(5, "OPERANDO"), core::Icon::Warning});
    return 0;
}

} // namespace pgc
