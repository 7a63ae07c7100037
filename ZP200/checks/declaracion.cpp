#include "ZP200/checks/declaracion.h"

#include "general/clsValBanco.h"
#include "general/clsValNIF.h"
#include "general/taxreturn.h"
#include "platform/core/dates.h"
#include "platform/core/error.h"
#include "platform/core/text.h"

#include <algorithm>

namespace ZP200 {
namespace {

// The boxes with the totals of the accounts, by kind of company. Insurers have no totals of debit
// and credit; their result is one box, loss included, and the profit is repeated in its
// distribution.
struct Cuentas {
    int activo, pasivo, debe, haber, beneficio, perdida;
};
constexpr Cuentas banco = {694, 731, 775, 805, 774, 804};
constexpr Cuentas aseguradora = {897, 940, 0, 0, 1034, 1345};
constexpr Cuentas ordinaria = {272, 251, 306, 337, 305, 336};
constexpr int resultadoContable = 394;

class Comprobacion {
public:
    Comprobacion(clsDeclaracionSociedades &dec, Salida salida) : dec_(dec), salida_(salida) {}

    bool booValidar()
    {
        comprobarCuentas();
        comprobarEntidad();
        comprobarModelo();
        comprobarPeriodo();
        comprobarCuentaBancaria();
        comprobarActividad();
        return booCorrecto_;
    }

private:
    void error(const QString &codigo, const QString &texto = {}, const QString &separador = {})
    {
        booCorrecto_ = false;
        dec_.ColeccionarError(codigo, texto, separador);
    }
    void exigir(bool cumplida, const QString &codigo)
    {
        if (!cumplida)
            error(codigo);
    }
    QString strCabecera(const char *propiedad) const
    {
        return core::trimmed(dec_.strValor("CABECERA", propiedad));
    }

    void comprobarCuentas()
    {
        const auto valor = [&](int partida) { return dec_.curPartida(partida); };
        const core::Currency resultado = valor(resultadoContable);
        if (dec_.booAseguradora()) {
            const core::Currency total = valor(aseguradora.beneficio);
            exigir(valor(aseguradora.activo) == valor(aseguradora.pasivo), "200");
            exigir(valor(aseguradora.perdida) == std::max(total, core::Currency()), "217");
            return exigir(resultado == total, "202");
        }
        const Cuentas &cuentas = dec_.booBanco() ? banco : ordinaria;
        const core::Currency beneficio = valor(cuentas.beneficio);
        const core::Currency perdida = valor(cuentas.perdida);
        exigir(valor(cuentas.activo) == valor(cuentas.pasivo), "200");
        exigir(valor(cuentas.debe) == valor(cuentas.haber), "201");
        exigir(beneficio == 0 || perdida == 0, "217");
        exigir(beneficio == 0 || beneficio == resultado, "202");
        exigir(perdida == 0 || -perdida == resultado, "202");
        exigir(beneficio >= 0, "218");
    }

    void comprobarEntidad()
    {
        const QString nif = core::upper(strCabecera("NIF_ENT"));
        exigir(!dec_.booSimplificada() || !nif.startsWith(u'F'), "203");
        comprobarBolsa(nif);
        exigir(dec_.strPartida(77) == u"X" || dec_.booExisteApartado("A042A1"), "204");
        exigir(dec_.curPartida(461) == 0 || dec_.booMarcada(18), "219");

        general::clsValNIF validador;
        validador.strValor(nif);
        exigir(validador.booPJ() && (validador.booVal_Correcto() || validador.booFmt_Correcto()),
               "010");
    }

    // Companies of the stock exchange.
    void comprobarBolsa(const QString &nif)
    {
        constexpr int bolsa = 650;
        constexpr std::pair<int, int> incompatibles[] = {
            {18, 10}, {20, 12}, {21, 13}, {29, 21}, {36, 27}};
        if (!dec_.booMarcada(1353))
            return;
        exigir(!nif.startsWith(u'F') && !nif.startsWith(u'B'), "225");
        for (const auto &[partida, marca] : incompatibles)
            if (dec_.booMarcada(partida))
                error("214", QString("(%1,%2).").arg(bolsa).arg(marca));
    }

    void comprobarModelo()
    {
        const bool simplificada = dec_.booSimplificada();
        exigir(!simplificada || std::ranges::none_of(dec_.colFilas,
                                                     [](const auto &fila) {
                                                         return fila.strTipo.startsWith("A06");
                                                     }),
               "205");
        exigir(!simplificada || dec_.colTFI.empty(), "206");
        exigir(!simplificada || !dec_.booExisteApartado("A044E1"), "207");
        exigir(simplificada || dec_.strModelo() == u"200", "005");
        if (dec_.strIdioma() != u"E")
            dec_.strIdioma("C");
        if (salida_ == Salida::Internet) {
            exigir(dec_.curPartida(1440) == 0, "233");
            exigir(dec_.curPartida(1441) == 0, "234");
        }
    }

    void comprobarPeriodo()
    {
        if (dec_.strEjercicio() != QString::number(general::TAX_YEAR))
            return error("004");
        const QDate inicio = core::readDate(strCabecera("FECHA_INI"));
        const QDate fin = core::readDate(strCabecera("FECHA_FIN"));
        // A year and a day; from 29 February on the year may hold that day too.
        const bool bisiesto = fin.month() > 2 || (fin.month() == 2 && fin.day() == 29);
        exigir(inicio.isValid() && fin.isValid() && inicio.year() == general::TAX_YEAR &&
                   fin >= inicio && fin.year() <= general::TAX_YEAR + 1 &&
                   inicio.daysTo(fin) <= (bisiesto ? 367 : 366),
               "006");
    }

    void comprobarCuentaBancaria()
    {
        const bool hay = dec_.booHayDatosBancarios();
        general::clsValBanco cuenta;
        cuenta.strEntidad(strCabecera("BANCO"));
        cuenta.strSucursal(strCabecera("SUCURSAL"));
        cuenta.strDC(strCabecera("DIG_CONT"));
        cuenta.strCuenta(strCabecera("NUM_CTA"));
        const bool obligatoria =
            salida_ == Salida::Internet
                ? dec_.curPartida(480) != 0
                : salida_ == Salida::Impresos && core::upper(strCabecera("RES_DEV")) == u"X";
        if (hay)
            exigir(cuenta.booValidar(), "025");
        else
            exigir(!obligatoria, "026");
    }

    void comprobarActividad()
    {
        if (dec_.booMarcada(34) || dec_.booMarcada(20))
            return;
        const QString epigrafe = dec_.strPartida(14);
        if (epigrafe.isEmpty())
            error("095", core::inLanguage("Epígrafe", "Epigrafea"), ":");
        else if (!QStringView(u"01239").contains(epigrafe[0]))
            error("022");
        else if (epigrafe.size() == 1)
            error("023");
        exigir(!strCabecera("ACT_PRIN").isEmpty(), "024");
    }

    clsDeclaracionSociedades &dec_;
    Salida salida_;
    bool booCorrecto_ = true;
};

} // namespace

bool booValidarDeclaracion(clsDeclaracionSociedades &dec, Salida salida)
{
    return Comprobacion(dec, salida).booValidar();
}

} // namespace ZP200
