#include "ZP200/values/clsCalculos.h"

#include "general/FuncConversionYColecciones.h"
#include "platform/core/clock.h"
#include "platform/core/numbers.h"
#include "platform/core/text.h"

#include <algorithm>

namespace ZP200 {
namespace {

const QString CABECERA = QStringLiteral("CABECERA");
// Boxes.
constexpr int RESULTADO = 480;
constexpr int COMPLEMENTARIA = 44;

} // namespace

void clsCalculos::CalculosRegistro1(const Firma &firma, const QString &version)
{
    const auto texto = [&](const char *propiedad) { return objDec_.strValor(CABECERA, propiedad); };
    const auto numero = [&](const char *propiedad) {
        int valor = 0;
        objDec_.RecuperarValor(CABECERA, propiedad, valor);
        return QString::number(valor);
    };
    objDec_.strProcedencia(numero("ORIGEN"));
    objDec_.strReferenciaErrores(texto("REFERENCIA"));
    objDec_.strIdioma(texto("IDIOMA"));
    objDec_.strEjercicio(numero("EJERCICIO"));
    objDec_.strModelo(texto("MODELO"));

    QStringList fechas;
    for (const char *propiedad : {"FECHA_INI", "FECHA_FIN"}) {
        fechas += general::strFormatearFecha(texto(propiedad), u'/', general::Meses::De31Dias);
        objDec_.AsignarValor(CABECERA, propiedad, fechas.last());
    }
    objDec_.AsignarValor(CABECERA, "DUR_EJER", fechas.join(" - "));

    const bool aplazada = texto("MARCA_DEU_APLAZA") == u"X";
    objDec_.booReconocimientoDeuda(aplazada);
    objDec_.booSolicitudAplazamiento(aplazada);
    objDec_.AsignarValor(CABECERA, "FIRMA", strFirma(firma));
    booEstablecerDatosAsesoria();
    objDec_.strReferenciaLibre(texto("REF_IMPRESION"));
    objDec_.AsignarValor(CABECERA, "VERSION", version);
}

QString clsCalculos::strFirma(const Firma &firma) const
{
    if (core::blank(firma.strLocalidad) || core::leadingNumber(firma.strAno) == 0 ||
        core::blank(firma.strMes) || core::leadingNumber(firma.strDia) == 0)
        return {};
    const QStringList fecha = objDec_.strIdioma() == u"E"
                                  ? QStringList{firma.strAno, firma.strMes, firma.strDia}
                                  : QStringList{firma.strDia, firma.strMes, firma.strAno};
    return firma.strLocalidad + u',' + fecha.join(u' ');
}

void clsCalculos::booEstablecerDatosAsesoria()
{
    const auto texto = [&](const char *propiedad) { return objDec_.strValor(CABECERA, propiedad); };
    QString pago;
    if (texto("MARCA_PAGO_ADEU") == u"X")
        pago = contexto_.run.strMensaje("512") + QString(25, u' ') +
               QString(" (%1-%2-%3-%4)")
                   .arg(texto("BANCO"), texto("SUCURSAL"), texto("DIG_CONT"), texto("NUM_CTA"));
    else if (texto("MARCA_PAGO_EFEC") == u"X")
        pago = contexto_.run.strMensaje("513");
    objDec_.AsignarValor(CABECERA, "DATOS_ASE", pago);
    objDec_.strEfectivoCuenta(pago);
}

bool clsCalculos::booCalcularPartidasRdoDeclaracion(bool booInternet)
{
    const core::Currency cero;
    const core::Currency resultado = objDec_.curPartida(RESULTADO);
    const auto marca = [](bool marcada) { return QString(marcada ? "X" : ""); };
    objDec_.strRdoPdf(objDec_.strPartida(RESULTADO));
    objDec_.AsignarValor(CABECERA, "RES_POS", marca(resultado > cero));
    objDec_.AsignarValor(CABECERA, "RES_DEV", marca(resultado < cero));
    objDec_.AsignarValor(CABECERA, "RES_NEG", marca(resultado == cero));
    objDec_.AsignarValor(CABECERA, "IMPORTE_RES_POS", std::max(resultado, cero));
    objDec_.AsignarValor(CABECERA, "IMPORTE_RES_DEV", std::min(resultado, cero));
    objDec_.AsignarValor(CABECERA, "CONTRAVALOR", QString());
    // On paper an account is for refunds only.
    if (resultado == cero || (resultado > cero && !booInternet))
        objDec_.booQuitarCuenta();

    static const core::Currency mayor = core::Currency::scaled(9'999'999'999'900);
    return resultado <= mayor && -resultado <= mayor;
}

QString strTransformarEpigrafe(const QString &epigrafe)
{
    return epigrafe.size() > 1 ? epigrafe.left(1) + u' ' + epigrafe.sliced(1) : QString();
}

ValoresImpresion::ValoresImpresion(const Contexto &contexto, clsDeclaracionSociedades &objDec,
                                   Ejemplar ejemplar)
    : objDec_(objDec)
{
    const auto texto = [&](const char *propiedad) { return objDec_.strValor(CABECERA, propiedad); };
    const auto mensaje = [&](const char *codigo) { return contexto.run.strMensaje(codigo); };
    for (const int contador : objDec_.epigrafes())
        if (const QString epigrafe = objDec_.strPartida(contador); !epigrafe.isEmpty())
            partida(contador, strTransformarEpigrafe(epigrafe));

    if (!objDec_.booHayDatosBancarios())
        for (const char *parte : objDec_.CUENTA)
            cabecera(parte, {});
    for (const char *propiedad : {"FAX_ENT", "TELEFONO_ENT", "TELEFONO_CON"})
        if (booCero(texto(propiedad)))
            cabecera(propiedad, {});

    cabecera("FECHA_IMP", core::clock().today().toString("dd/MM/yyyy"));
    cabecera("MARCA_DEU_APLAZA", objDec_.booReconocimientoDeuda()     ? mensaje("524")
                                 : objDec_.booSolicitudAplazamiento() ? mensaje("525")
                                                                      : QString());
    if (!objDec_.strPartida(COMPLEMENTARIA).isEmpty())
        cabecera("MARCA_COMP", mensaje("521"));

    const bool interesado = ejemplar == Ejemplar::Interesado;
    const bool prueba = contexto.version.borrador();
    cabecera("DATOS_ASE", interesado ? objDec_.strEfectivoCuenta() : QString());
    if (ejemplar == Ejemplar::Hojas) {
        cabecera("TIPO_EJEM", mensaje("530"));
        return;
    }
    cabecera("REF_IMPRESION", interesado ? objDec_.strReferenciaLibre() : QString());
    cabecera("TIPO_EJEM", interesado ? (prueba ? "I-PRUEBA" : mensaje("519"))
                                     : (prueba ? "A-PRUEBA" : mensaje("520")));
}

ValoresImpresion::~ValoresImpresion()
{
    for (const auto &[propiedad, valor] : cabecera_)
        objDec_.AsignarValor(CABECERA, propiedad, valor);
    for (const auto &[contador, valor] : partidas_)
        objDec_.strPartida(contador, valor);
}

void ValoresImpresion::cabecera(const QString &propiedad, const QString &valor)
{
    QString anterior;
    ok_ = objDec_.RecuperarValor(CABECERA, propiedad, anterior) &&
          objDec_.AsignarValor(CABECERA, propiedad, valor) && ok_;
    cabecera_.emplace_back(propiedad, anterior);
}

void ValoresImpresion::partida(int contador, const QString &valor)
{
    partidas_.emplace_back(contador, objDec_.strPartida(contador));
    objDec_.strPartida(contador, valor);
}

} // namespace ZP200
