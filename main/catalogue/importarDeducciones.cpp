#include "main/catalogue/importarDeducciones.h"

#include "general/KVG_COMUN.h"
#include "general/taxreturn.h"
#include "main/catalogue/ficheros.h"
#include "main/program/Mainbas.h"
#include "models/return/clsControlDeducciones.h"
#include "models/return/partidas.h"
#include "platform/core/bytefile.h"
#include "platform/core/clock.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"

#include <QScopeGuard>

#include <map>

namespace catalogue {

using core::inLanguage;
using services::clsRegistro;
namespace partida = models::partida;

namespace {

constexpr int EJERCICIO_ANTERIOR = general::TAX_YEAR - 1;

// One run: a table of last year with what it holds for this one.
struct Tabla {
    int tipo; // 1 negative bases, 2 double taxation, 3 with and without limit
    bool booDiferimiento;
    int lngPartida; // tells that the lines are applied automatically; 0 for none
    const char *marca;
    QString sql;
};

// What can still be applied this year.
QString vigentes(const char *ultimo)
{
    return QStringLiteral(" AND PENDIENTE IS NOT NULL AND CAST(%1 AS INTEGER) >= %2")
        .arg(QLatin1String(ultimo))
        .arg(general::TAX_YEAR);
}

const Tabla TABLAS[] = {
    {1, false, partida::APLICACION_BASES, "X1",
     "SELECT 'COMPENSACION_BASES' AS DEDUCCION, coalesce(NORMATIVA, '') || 'CB' AS CONCEPTO, "
     "EJE AS EJERCICIO, 0 AS ULTIMOANO, 0 AS PRIMEREJERCICIO, PTE AS PENDIENTE "
     "FROM ORIGEN.COMPENSACION_BASES WHERE PTE IS NOT NULL"},
    {2, false, partida::APLICACION_DOBLE_IMPOSICION, "X2",
     "SELECT DEDUCCION, CONCEPTO, EJERCICIO, ULTIMOANO, 0 AS PRIMEREJERCICIO, PENDIENTE "
     "FROM ORIGEN.DEDUCCIONES_VALORES WHERE DEDUCCION = 'DOBLE_IMPOSICION'" +
         vigentes("ULTIMOANO")},
    {3, false, 0, "X3",
     "SELECT DEDUCCION, CONCEPTO, EJERCICIO, ULTIMOANO, 0 AS PRIMEREJERCICIO, PENDIENTE "
     "FROM ORIGEN.DEDUCCIONES_VALORES WHERE DEDUCCION IN ('CON_LIMITE', 'SIN_LIMITE')" +
         vigentes("ULTIMOANO")},
    {3, true, 0, "X4",
     "SELECT DEDUCCION, CONCEPTO, EJERCICIO, ULTIMOEJERCICIO AS ULTIMOANO, PRIMEREJERCICIO, "
     "PENDIENTE FROM ORIGEN.DIFERIMIENTOS_VALORES WHERE DEDUCCION IN ('CON_LIMITE', 'SIN_LIMITE')" +
         vigentes("ULTIMOEJERCICIO")},
};

// The concepts that have another code this year.
QString strConceptoActual(int tipo, const QString &strConcepto)
{
    static const std::map<QString, QString> bases = {{"FCB", "BF01"}, {"ECB", "BE01"}};
    static const std::map<QString, QString> dobleImposicion = {
        {"IN_NF", "DF01"}, {"IN_E", "DE01"}, {"INAL_E", "IE01"}, {"INAL_NF", "IF01"}};
    if (tipo == 3)
        return strConcepto;
    const auto &conceptos = tipo == 1 ? bases : dobleImposicion;
    const auto found = conceptos.find(strConcepto);
    return found == conceptos.end() ? strConcepto : found->second;
}

// The run of somebody else in a shared folder does not empty it.
QString strFicheroNoImportadas()
{
    return core::joinPath(core::settingsFolder(), "DEDUCCIONES.TXT");
}

// Last year's row; all of it is text.
struct Fila {
    explicit Fila(const core::Rows::Row &fila) : fila_(fila) {}

    QString texto(const char *columna) const
    {
        return core::upper(core::trimmed(fila_.value(columna).toText()));
    }
    int entero(const char *columna) const
    {
        bool valido = false;
        const int numero = texto(columna).toInt(&valido);
        if (!valido)
            throw core::Error(core::Error::TypeMismatch,
                              inLanguage("El ejercicio de un importe pendiente no es un año: %1",
                                         "Aplikatzeke dagoen zenbateko baten ekitaldia ez da urte "
                                         "bat: %1")
                                  .arg(strDescripcion()));
        return numero;
    }
    core::Currency curPendiente() const { return general::curBAS_VAL(texto("PENDIENTE"), "E"); }
    QString strDescripcion() const
    {
        return texto("DEDUCCION") + " - " + texto("CONCEPTO") + " - " + texto("EJERCICIO");
    }

private:
    core::Rows::Row fila_;
};

// What becomes of the rows of all tables.
struct Resultado {
    std::shared_ptr<services::clsListaRegistros> lineas;
    QStringList noImportadas;
};

class Importacion {
public:
    Importacion(program::Mainbas &programa, core::Database &bd, const Tabla &tabla,
                Resultado &resultado)
        : deducciones_(programa.objControlMain().controlDeducciones()), bd_(bd), tabla_(tabla),
          resultado_(resultado),
          strSello_(core::clock().now().toString("yyyyMMddHHmmss") +
                    QStringLiteral("_%1_").arg(tabla.tipo, 2, 10, QChar('0')) + tabla.marca +
                    QStringLiteral("%1").arg(core::clock().random() % 99 + 1, 3, 10, QChar('0')))
    {
    }

    void Ejecutar()
    {
        if (tabla_.lngPartida > 0)
            GrabarPartida(bd_, tabla_.lngPartida, "A");
        int posicion = 0;
        for (const auto leida : bd_.query(tabla_.sql)) {
            ++posicion;
            const Fila fila(leida);
            if (fila.curPendiente() <= core::Currency(0))
                continue;
            bool booImportada = false;
            const auto anotar = qScopeGuard([&] {
                if (!booImportada)
                    resultado_.noImportadas += fila.strDescripcion();
            });
            booImportada = booImportar(fila, posicion);
        }
        if (tabla_.tipo == 1)
            ImportarBaseAnterior();
    }

private:
    bool booImportar(const Fila &fila, int posicion)
    {
        const QString deduccion = fila.texto("DEDUCCION");
        const QString concepto = strConceptoActual(tabla_.tipo, fila.texto("CONCEPTO"));
        return booAgregarLinea(deduccion, concepto, fila.entero("EJERCICIO"),
                               fila.entero("PRIMEREJERCICIO"),
                               core::toInt32(core::leadingNumber(fila.texto("ULTIMOANO"))),
                               fila.curPendiente(), posicion, true);
    }

    // The loss of last year itself: it stood in no list yet.
    void ImportarBaseAnterior()
    {
        const core::Currency base =
            general::curBAS_VAL(strRecuperarPartida(bd_, partida::BASE_IMPONIBLE, "ORIGEN"), "E");
        if (base < core::Currency(0))
            booAgregarLinea("COMPENSACION_BASES", "BF01", EJERCICIO_ANTERIOR, 0, 0, -base, 0,
                            false);
    }

    // False when the catalogue does not know it.
    bool booAgregarLinea(const QString &strDeduccion, const QString &strConcepto, int lngEjercicio,
                         int lngPrimerEjercicio, int lngUltimoEjercicio,
                         core::Currency curPendiente, int posicion, bool booOmitirError)
    {
        const bool diferimiento = tabla_.booDiferimiento;
        const auto deduccion =
            deducciones_.regDeduccion(strDeduccion, diferimiento, booOmitirError);
        const auto concepto = deduccion ? deducciones_.regConcepto(strDeduccion, diferimiento,
                                                                   strConcepto, booOmitirError)
                                        : nullptr;
        const auto detalle =
            concepto ? deducciones_.regDetalle(strDeduccion, diferimiento, strConcepto,
                                               lngEjercicio, lngPrimerEjercicio, booOmitirError)
                     : nullptr;
        if (!detalle)
            return false;
        const auto linea = resultado_.lineas->objAddRegistro();
        linea->strValor(
            "CLAVE_INSERCION",
            QStringLiteral("IMP_%1_%2").arg(strSello_).arg(posicion, 4, 10, QChar('0')));
        linea->strValor("CLAVE", deducciones_.strClaveLista(deduccion->strValor("OBJ_LISTA")));
        linea->strValor("NORMATIVA", concepto->strValor("NORMATIVA"));
        linea->strValor("TIPO", concepto->strValor("TIPO"));
        linea->strValor("CONCEPTO", concepto->strValor("COD_CONCEPTO"));
        linea->lngValor("EJERCICIO", detalle->lngValor("EJERCICIO"));
        linea->lngValor("PRIMER_EJERCICIO", lngPrimerEjercicio);
        linea->lngValor("ULTIMO_EJERCICIO", lngUltimoEjercicio);
        linea->curValor("GENERADO", curPendiente);
        linea->curValor("PENDIENTE", curPendiente);
        return true;
    }

    const models::clsControlDeducciones &deducciones_;
    core::Database &bd_;
    const Tabla &tabla_;
    Resultado &resultado_;
    QString strSello_; // begins the keys of the lines of this run
};

// Under the name of their return, as editors expect a text.
void AnotarNoImportadas(core::Database &bd, const QStringList &colNoImportadas)
{
    if (colNoImportadas.isEmpty())
        return;
    core::Steps::silent().run([&] {
        const QString texto = strRecuperarPartida(bd, partida::CIF, "ORIGEN") + "  " +
                              strRecuperarPartida(bd, partida::APEL_NOM, "ORIGEN") + '\n' +
                              colNoImportadas.join('\n') + "\n\n";
        core::ByteFile(strFicheroNoImportadas(), core::ByteFile::Mode::Change)
            .append(texto.toUtf8());
    });
}

} // namespace

void VaciarDeduccionesNoImportadas()
{
    core::Steps::silent().run([&] { core::writeLines(strFicheroNoImportadas(), {}); });
}

void OfrecerDeduccionesNoImportadas()
{
    const QString fichero = strFicheroNoImportadas();
    if (core::Steps::silent().value([&] { return core::fileSize(fichero); }) == 0)
        return;
    if (core::notices().show(
            {inLanguage("Declaraciones del ejercicio anterior", "Aurreko ekitaldiko aitorpenak"),
             inLanguage(
                 "Hay importes pendientes del ejercicio anterior que no se han podido traer, "
                 "porque su concepto o su año no existen en este ejercicio.\r\n\r\n"
                 "¿Desea abrir la lista de esos importes?",
                 "Aurreko ekitaldian aplikatzeke geratutako zenbait zenbateko ezin izan dira "
                 "ekarri, haien kontzeptua edo urtea ez baitago ekitaldi honetan.\r\n\r\n"
                 "Zenbateko horien zerrenda ireki nahi duzu?"),
             core::Icon::Question, core::Buttons::YesNo, core::Answer::Yes}) == core::Answer::Yes)
        program::Mainbas::AbrirConProgramaAsociado(fichero);
}

bool booImportarDeducciones(program::Mainbas &programa, core::Database &bd)
{
    core::Steps pasos("booImportarTablaDeduccion");
    return programa.objControlMain().controlDeducciones().booInicializar() && pasos.run([&] {
        services::clsServApp &servicios = programa.objServApp();
        Resultado resultado{
            servicios.objGetDefRegistro("DETALLE_DEDUCCION")->objCrearListaRegistros(), {}};
        const auto anotar = qScopeGuard([&] { AnotarNoImportadas(bd, resultado.noImportadas); });
        for (const Tabla &tabla : TABLAS)
            Importacion(programa, bd, tabla, resultado).Ejecutar();
        models::clsControlDeducciones::UnirLineas(*resultado.lineas);
        const auto acceso = servicios.objGetDefAccesoBD("DEDUCCION_VALOR")->objCrearAccesoBD();
        for (const auto &linea : *resultado.lineas) {
            const auto [sql, valores] = acceso.sqlInsert(*linea);
            bd.execute(sql, valores);
        }
    });
}

} // namespace catalogue
