#include "main/catalogue/copiarDatos.h"

#include "main/catalogue/ficheros.h"
#include "main/catalogue/importarDeducciones.h"
#include "main/program/Mainbas.h"
#include "models/return/clsListasCodigos.h"
#include "models/return/partidas.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/numbers.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"

#include <map>

namespace catalogue {

using core::Database;
namespace partida = models::partida;

namespace {

// Ticks of last year's lists, by table.
const std::map<QString, QString> MARCAS = {{"ADMINISTRADORES", "EXTRANJERO"},
                                           {"ESTABLECIMIENTOS", "ARR_EXTRANJERO"},
                                           {"PARTICIPACIONESB1", "EXTRANJERO"},
                                           {"PARTICIPACIONESB2", "EXTRANJERO"},
                                           {"SOCIOS", "PREGUNTA"}};

// The path to read an earlier return by. Of one with wrong indexes some rows would be missed: that
// is a repaired copy, which goes with the temporary folder.
QString strSana(const QString &strFichero)
{
    Database bd;
    Abrir(bd, strFichero, Database::Access::ReadOnly);
    const auto estado = bd.state();
    if (estado == Database::State::Sound)
        return strFichero;
    if (estado == Database::State::WrongIndexes) {
        const QString copia = core::createTemporaryFile();
        bd.copyTo(copia);
        Abrir(bd, copia, Database::Access::Exclusive);
        if (bd.reindex())
            return copia;
    }
    throw core::Error(core::Error::Database,
                      Database::description(Database::State::Damaged, strFichero));
}

// The new return, with the earlier one attached as ORIGEN and the definitions as DEFINICIONES.
class Copia {
public:
    Copia(program::Mainbas &programa, const QString &strFicheroOrigen,
          const QString &strFicheroDestino)
        : programa_(programa)
    {
        Abrir(bd_, strFicheroDestino, Database::Access::Exclusive);
        Adjuntar(bd_, strSana(strFicheroOrigen), "ORIGEN");
        Adjuntar(bd_, programa.objServApp().objAppBD().strOrigenDatos(), "DEFINICIONES");
        for (const auto fila : bd_.query("SELECT TABLA FROM DEFINICIONES.TABLA_IMPORTACION"))
            tablas_.append(core::upper(core::trimmed(fila[1].toText())));
    }

    Database &bd() { return bd_; }

    void CopiarTablas()
    {
        for (const QString &tabla : tablas_) {
            bd_.execute("DELETE FROM main." + Database::quoted(tabla));
            CopiarTabla(bd_, tabla, "ORIGEN", "main");
        }
        bd_.execute("UPDATE SOCIOS SET BASE = 0");
    }

    void CopiarPartidas(bool booEjAnterior)
    {
        QStringList categorias{"SIEMPRE", "VITAL", "FILIACION", "CARACTER"};
        if (booEjAnterior)
            categorias.append("PLANTILLA");
        categorias.append(tablas_);
        const Database::Values valores(categorias.cbegin(), categorias.cend());
        const QString donde =
            " WHERE CONTADORPARTIDA IN (SELECT CONTADOR FROM DEFINICIONES.[PARTIDAS MAESTRO] WHERE "
            "RECUPERAR IN (?" +
            QStringLiteral(", ?").repeated(categorias.size() - 1) + "))";
        bd_.execute("DELETE FROM main.PARTIDAS" + donde, valores);
        bd_.execute("INSERT INTO main.PARTIDAS (CONTADORPARTIDA, VALOR) SELECT CONTADORPARTIDA, "
                    "VALOR FROM ORIGEN.PARTIDAS" +
                        donde,
                    valores);
    }

    // Last year's program stored some values in another form, or under another number.
    void ConvertirEjAnterior(const QString &strFicheroOrigen)
    {
        bd_.execute("UPDATE main.PARTIDAS SET VALOR = '1' WHERE VALOR = 'X' AND CONTADORPARTIDA IN "
                    "(SELECT CONTADOR FROM DEFINICIONES.[PARTIDAS MAESTRO] WHERE TIPO = 'MR')");
        for (const int fecha : {partida::FECHA_1, partida::FECHA_2, partida::FECHA_3})
            GrabarPartida(bd_, fecha, strFechaEjAnterior(strRecuperarPartida(bd_, fecha)));
        ConvertirProvincia();
        for (const QString &tabla : tablas_)
            if (const auto marca = MARCAS.find(tabla); marca != MARCAS.end())
                bd_.execute("UPDATE main." + Database::quoted(tabla) + " SET " + marca->second +
                            " = CASE WHEN " + marca->second + " IN ('S', 's', '1') THEN '1' END");
        GrabarPartida(bd_, partida::FICHERO_ANTERIOR, core::fileName(strFicheroOrigen));

        for (const int ahora :
             {partida::DET1_EJER_ANT1, partida::DET2_EJER_ANT1, partida::TOTAL_EJER_ANT1}) {
            const int antes = ahora + 1;
            GrabarPartida(bd_, antes, {});
            GrabarPartida(bd_, ahora, strRecuperarPartida(bd_, antes, "ORIGEN"));
        }
        const QString plantilla = strRecuperarPartida(bd_, partida::TOTAL_EJER_ANT1);
        if (core::leadingNumber(plantilla) != 0)
            GrabarPartida(bd_, partida::PER_FIJO, plantilla);
    }

    void VaciarSiNoTransparente()
    {
        const QString transparente = core::upper(strRecuperarPartida(bd_, partida::ENT_TRAN_FIS));
        if (transparente != u"X" && transparente != u"S" && transparente != u"1")
            for (const int numero : {partida::TRANSPARENCIA_1, partida::TRANSPARENCIA_2})
                GrabarPartida(bd_, numero, {});
    }

private:
    // The province was stored by its name.
    void ConvertirProvincia()
    {
        QString nombre = strRecuperarPartida(bd_, partida::PROVINCIA, "ORIGEN");
        if (nombre.isEmpty())
            return;
        QString codigo;
        const bool encontrada = models::clsListasCodigos(programa_.objServApp())
                                    .booObtenerValorLista(codigo, nombre, "CAS", "LISTAPROVINCIAS");
        GrabarPartida(bd_, partida::COD_PRO,
                      encontrada ? codigo.rightJustified(3, '0') : QString());
    }

    program::Mainbas &programa_;
    Database bd_;
    QStringList tablas_;
};

} // namespace

QString strFechaEjAnterior(const QString &strTexto)
{
    QStringList partes = core::trimmed(strTexto).replace('-', '/').split('/');
    for (QString &parte : partes)
        parte.removeIf([](QChar c) { return !core::isDigit(c); });
    if (partes.last().isEmpty())
        partes.removeLast();
    if (partes.size() != 3)
        return {};
    if (partes[0].toInt() <= 31)
        std::swap(partes[0], partes[2]);
    return partes[0].rightJustified(4, '0') + partes[1].rightJustified(2, '0') +
           partes[2].rightJustified(2, '0');
}

bool booCopiarDatos(program::Mainbas &programa, const QString &strFicheroOrigen,
                    const QString &strFicheroDestino, const QString &strModelo, bool booEjAnterior)
{
    core::Steps pasos("GestorDeclaraciones:CopiarTablas");
    return pasos.met([&] {
        Copia copia(programa, strFicheroOrigen, strFicheroDestino);
        core::Transaction todo(copia.bd());
        copia.CopiarTablas();
        copia.CopiarPartidas(booEjAnterior);
        if (booEjAnterior)
            copia.ConvertirEjAnterior(strFicheroOrigen);
        GrabarModelo(copia.bd(), strModelo);
        copia.VaciarSiNoTransparente();
        if (booEjAnterior && !booImportarDeducciones(programa, copia.bd()))
            return false;
        todo.commit();
        return true;
    });
}

} // namespace catalogue
