#include "general/FuncConversionYColecciones.h"
#include "platform/core/folders.h"
#include "platform/core/numbers.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"
#include "registry/Impresion_General.h"
#include "registry/clsListaStrings.h"

#include <cmath>

namespace registry {

using helpers::PrintRun;

namespace {

QString tabla(const char *nombre)
{
    return core::joinPath(core::joinPath(core::programFolder(), "REGMER/_TAB"), nombre);
}

bool booPlantilla(const ClsRegistroMaestro &partida)
{
    return partida.lngPartida == 810100 || partida.lngPartida == 810110;
}

// Whole hundredths.
QString centesimas(core::Currency valor)
{
    return QString::number(std::abs(valor.scaled()) / 100);
}

class Escritor {
public:
    explicit Escritor(const ClsRegistroMercantil &cuentas) : cuentas_(cuentas)
    {
        if (!procesador_.booFormatos_Cargar(tabla("RM_ASC.TXT")))
            throw core::Error(core::Error::FileFailure, {}, tabla("RM_ASC.TXT"));
    }

    QString cabecera()
    {
        const auto valor = [&](int contador) { return cuentas_.strValorImpreso(contador); };
        clsListaStrings provincias;
        if (!provincias.booIniciar(tabla("LST_PRO.TXT")))
            throw core::Error(core::Error::FileFailure, {}, tabla("LST_PRO.TXT"));
        return registro("ASC1", {{"NIF", valor(10)},
                                 {"EJE", valor(1)},
                                 {"PRO", provincias.strString(valor(18))},
                                 {"NOM", valor(11)},
                                 {"VIA", valor(15)},
                                 {"MUN", valor(16)},
                                 {"CPO", valor(17)},
                                 {"TEL", valor(19)},
                                 {"ACT", valor(20)}});
    }

    QString partida(const ClsRegistroMaestro &actual, const ClsRegistroMaestro &anterior)
    {
        const auto valor = [&](const ClsRegistroMaestro &una) {
            return booPlantilla(una)
                       ? general::curPAN_MEM(cuentas_.strValorImpreso(una.lngContador), 3)
                       : cuentas_.curValorCurrency(una.lngContador);
        };
        const core::Currency importes[] = {valor(actual), valor(anterior)};
        const auto signo = [](core::Currency importe) {
            return QString(importe < core::Currency() ? "-" : "+");
        };
        return registro("ASC2", {{"CIF", cuentas_.strValorImpreso(10)},
                                 {"EJE", cuentas_.strValorImpreso(1)},
                                 {"COD", QString::number(actual.lngPartida)},
                                 {"SIG_ACT", signo(importes[0])},
                                 {"IMP_ACT", centesimas(importes[0])},
                                 {"SIG_ANT", signo(importes[1])},
                                 {"IMP_ANT", centesimas(importes[1])}});
    }

private:
    // A value that its field refuses would be another one.
    QString registro(const QString &formato,
                     std::initializer_list<std::pair<const char *, QString>> valores)
    {
        QString result = procesador_.strGenerarRegistroValDefecto(formato);
        for (const auto &[campo, valor] : valores)
            if (!procesador_.booFTO_AsignarValor(result, valor, campo, {}, 0, formato))
                throw core::Error(core::Error::Overflow, {}, campo);
        return result;
    }

    const ClsRegistroMercantil &cuentas_;
    files::clsProcesadorFicheros procesador_;
};

} // namespace

PrintRun::End ObtenerFicheroASC(clsControl &control, const ClsRegistroMercantil &cuentas,
                                const QString &p_strFichero)
{
    control.run.progreso.strProcesoEnCurso(control.run.strMensaje("202"));
    control.run.progreso.strProcesoGeneral(p_strFichero);
    core::Steps steps("Registro Mercantil");
    const bool ok = steps.run([&] {
        Escritor escritor(cuentas);
        QStringList lineas{escritor.cabecera()};
        const auto &actual = cuentas.actual().maestro;
        const auto &anterior = cuentas.anterior().maestro;
        for (std::size_t i = 0; i < actual.size() && !control.run.booCancelado(); ++i)
            if (actual[i].lngPartida > 0)
                lineas += escritor.partida(actual[i], anterior.at(i));
        if (!control.run.booCancelado())
            core::writeLines(p_strFichero, lineas);
    });
    return control.run.booCancelado() ? PrintRun::End::Cancelled
           : ok                       ? PrintRun::End::Good
                                      : PrintRun::End::Failed;
}

} // namespace registry
