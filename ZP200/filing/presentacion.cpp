#include "ZP200/filing/presentacion.h"

#include "ZP200/FuncionesBasicas.h"
#include "general/FuncConversionYColecciones.h"
#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "printing/helpers/clsGestor_XML.h"

namespace ZP200 {
namespace {

constexpr qint64 LARGEST = 100000; // bytes that the receiver takes

// Values that only repeat a box.
constexpr struct {
    const char *objeto;
    const char *propiedad;
    int partida;
} partidas[] = {{"CABECERA", "DEC_COMP", 44},
                {"CABECERA", "NUM_GRUPO", 33},
                {"XML", "PER_FIJO", 16},
                {"XML", "PER_NO_FIJO", 17},
                {"XML", "NUMJUSTI", 1256}};
constexpr const char *actividades[] = {"EPI_PRIN", "EPI_OTRA", "EPI_OTRA_3", "EPI_OTRA_4"};
constexpr int justificantes = 7;

class Presentacion {
public:
    Presentacion(clsDeclaracionSociedades &dec, const objects::clsgestorObjetos &objetos)
        : dec_(dec), objetos_(objetos)
    {
    }

    bool booCalcularValoresXML()
    {
        for (const auto &[objeto, propiedad, partida] : partidas)
            poner(objeto, propiedad, dec_.strPartida(partida));
        const char *const *actividad = actividades;
        for (const int epigrafe : dec_.epigrafes())
            poner("CABECERA", *actividad++, dec_.strPartida(epigrafe));
        for (int n = 1; n <= justificantes; ++n) {
            const QString justificante = QString("JUSTI%1_").arg(n, 2, 10, QChar(u'0'));
            poner("XML", justificante + "C", dec_.strPartida(1255 + 2 * n));
            poner("XML", justificante + "E", dec_.strPartida(1256 + 2 * n));
        }
        cargarMarcas();
        poner("XML", "EJERCICIO", dec_.strEjercicio());
        poner("XML", "MODELO", dec_.strModelo());
        poner("XML", "COD_PERIODO", "0");
        calcularDomicilio();
        calcularResultado();
        return ok_;
    }

private:
    void poner(const QString &objeto, const QString &propiedad, const QString &valor)
    {
        ok_ = dec_.AsignarValor(objeto, propiedad, valor) && ok_;
    }
    QString strCabecera(const char *propiedad) const
    {
        return dec_.strValor("CABECERA", propiedad);
    }

    // The marks of the tax regimes, by their numbers on the form.
    void cargarMarcas()
    {
        for (int marca = 10; marca <= 45; ++marca) {
            QString objeto, propiedad;
            if (objetos_.booObtenerObjetoyPropiedadPorPartida(marca, objeto, propiedad))
                poner(objeto, propiedad, dec_.strPartida(objetos_.lngContador(objeto, propiedad)));
        }
    }

    void calcularDomicilio()
    {
        QStringList elementos;
        for (const char *elemento : {"LETRA_ENT", "ESCALERA_ENT", "PISO_ENT", "MANO_ENT"})
            if (const QString valor = strCabecera(elemento); !core::blank(valor))
                elementos += valor;
        poner("XML", "ELEMS_ENT", elementos.join(u' '));
        const QString telefono = strCabecera("TELEFONO_ENT");
        poner("XML", "TELEFONO", booCero(telefono) ? QString() : telefono);
        poner("XML", "DOMICILIO_FISCAL",
              core::trimmed(strCabecera("SIGLAS_ENT") + u' ' + strCabecera("DOM_FIS_ENT")));
    }

    void calcularResultado()
    {
        const bool cuenta = dec_.booHayDatosBancarios();
        if (!cuenta)
            ok_ = dec_.booQuitarCuenta() && ok_;

        const core::Currency ingreso = dec_.curValor("CABECERA", "IMPORTE_RES_POS");
        const core::Currency devolucion = dec_.curValor("CABECERA", "IMPORTE_RES_DEV");
        const bool nada = ingreso == 0 && devolucion == 0;
        poner("XML", "RDO", devolucion != 0 ? "4" : nada ? "2" : "3");
        poner("XML", "FP", nada ? "3" : cuenta ? "2" : "1");
        poner("XML", "IMPORTETOTAL",
              general::strCurrencyMEM_PAN(devolucion != 0 ? devolucion : ingreso, true, 2, true));
    }

    clsDeclaracionSociedades &dec_;
    const objects::clsgestorObjetos &objetos_;
    bool ok_ = true;
};

// "1234 - 5678 - 01 - 0123456789"; empty without an account.
QString strDomiciliacion(const clsDeclaracionSociedades &dec)
{
    constexpr int digitos[] = {4, 4, 2, 10};
    QStringList partes;
    for (const char *parte : dec.CUENTA)
        partes += core::trimmed(dec.strValor("CABECERA", parte))
                      .rightJustified(digitos[partes.size()], u'0');
    return dec.booHayDatosBancarios() ? partes.join(" - ") : QString();
}

} // namespace

bool booDeclaracionInternet(clsDeclaracionSociedades &dec, const clsDefiniciones &definiciones,
                            const QString &fichero, const QString &provisional)
{
    files::Values valores;
    helpers::clsGestor_XML gestor;
    gestor.lngMaxDeclaraciones(1);
    gestor.lngMaxTamaño(LARGEST);
    gestor.strNomRegistroP("RP_" + dec.strModelo());
    const bool preparada =
        Presentacion(dec, definiciones.Objetos).booCalcularValoresXML() &&
        dec.booObtenerMAC_IMP(valores) &&
        gestor.booCargarFormato(core::joinPath(definiciones.strCarpeta, "_TAB/F_XML_200.TXT"));
    if (preparada)
        gestor.AddDeclaracion(valores, dec.colRegistrosPDF());
    if (!preparada || !gestor.booGenerarFichero(provisional, valores)) {
        const QString motivo = gestor.strCodigoError();
        dec.ColeccionarError(motivo == u"E1" ? "222" : motivo == u"E2" ? "220" : "221");
        return false;
    }

    core::Steps steps("Declaración Internet");
    steps.run([&] {
        const auto poner = [&](const QString &propiedad, const QString &valor) {
            if (!dec.AsignarValor("INTERNET", propiedad, valor))
                steps.fail();
        };
        poner("FIC_NOM", fichero);
        poner("FIC_FEC", core::fileTime(provisional).toString("dd-MM-yyyy"));
        poner("FIC_TAM", core::groupDigits(QString::number(core::fileSize(provisional))));
        poner("DOMICILIACION", strDomiciliacion(dec));
    });
    return steps.ok();
}

} // namespace ZP200
