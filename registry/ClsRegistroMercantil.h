#pragma once

#include "files/clsProcesadorFicheros.h"
#include "printing/helpers/printrun.h"
#include "registry/ClsRegistroMaestro.h"

#include <map>
#include <variant>

namespace registry {

// The accounts of a company: what two returns say, this year's and last year's, and the items that
// the registry wants to know. Items are asked for by the counter of their place on paper.
class ClsRegistroMercantil {
public:
    // A fault by its message code, with what it is about. One of a damaged record has a text of its
    // own in place of a message.
    static constexpr int REGISTRO_ERRONEO = -1;
    struct Error {
        int lngCodigo = 0;
        QString strTexto;
    };
    struct Ano {
        QString strFichero;
        std::map<int, std::variant<core::Currency, QString>> valores; // by printed box number
        std::vector<ClsRegistroMaestro> maestro;
        std::vector<Error> errores;
    };

    explicit ClsRegistroMercantil(helpers::PrintRun &run) : run_(run) {}

    // Reads the data files; last year's may be missing. The type is "N" normal or "A" abridged. A
    // cancelled run ends it.
    bool booCargarDeclaraciones(const QString &p_strTipo, const QString &p_strFicheroActual,
                                const QString &p_strFicheroAnterior);

    const QString &strNif() const { return strNif_; }
    const QString &strTipo() const { return strTipo_; }
    bool booPesetas() const { return strMoneda_ == u"P"; }
    const Ano &actual() const { return actual_; }
    const Ano &anterior() const { return anterior_; }

    // Nothing is printed for an amount of 0.
    QString strValorImpreso(int p_lngContador) const;
    core::Currency curValorCurrency(int p_lngContador) const;

private:
    // Numbers of the header, which have no box.
    enum Cabecera {
        NIF = -999,
        RAZON_SOCIAL = -998,
        DOMICILIO = -997,
        MUNICIPIO = -996,
        PROVINCIA = -995,
        CODIGO_POSTAL = -994,
        TELEFONO = -993,
        ACTIVIDAD = -992,
        EJERCICIO = -990,
        EJERCICIO_ANTERIOR = -989,
        REFERENCIA = -986
    };

    bool booCargarMaestro(Ano &ano, int ejercicio, ClsRegistroMaestro::Columna columna);
    bool booCargarDeclaracion(Ano &ano);
    // The last line of a file that was cut is not finished.
    bool booComprobarFormatoRegistro(Ano &ano, const QString &registro, int linea, bool terminada);
    bool booIdentificar(Ano &ano, const QString &registro);
    void AddValorPartidaSociedades(Ano &ano, const QString &registro, const QString &tipo);
    QString campo(const QString &registro, const char *nombre) const;
    const ClsRegistroMaestro *buscar(int contador, const Ano *&ano) const;
    static core::Currency curAplicarCalculos(const Ano &ano, const ClsRegistroMaestro &partida);
    static core::Currency curValorRM(const Ano &ano, int partida);

    helpers::PrintRun &run_;
    Ano actual_;
    Ano anterior_;
    QString strTipo_;
    QString strModelo_;
    QString strNif_;
    QString strMoneda_;
    int intEjercicio_ = 0;
    files::clsProcesadorFicheros procesador_;
};

} // namespace registry
