#pragma once

#include "ZP200/return/clsDeclaracionSociedades.h"
#include "ZP200/run/contexto.h"

#include <vector>

namespace ZP200 {

// Works out what the printed forms say beyond the data file: values of the object "CABECERA" and
// members of the return.
class clsCalculos {
public:
    clsCalculos(const Contexto &contexto, clsDeclaracionSociedades &objDec)
        : contexto_(contexto), objDec_(objDec)
    {
    }

    struct Firma {
        QString strLocalidad;
        QString strDia;
        QString strMes;
        QString strAno;
    };
    // From the record of identification, once it is stored.
    void CalculosRegistro1(const Firma &firma, const QString &version);

    // To pay or to be refunded. False when the amount has more digits than the forms.
    bool booCalcularPartidasRdoDeclaracion(bool booInternet);

private:
    void booEstablecerDatosAsesoria();
    QString strFirma(const Firma &firma) const;

    const Contexto &contexto_;
    clsDeclaracionSociedades &objDec_;
};

// "1842" is printed "1 842".
QString strTransformarEpigrafe(const QString &epigrafe);

// The kinds of copy: for the administration, for the company, and loose sheets.
enum class Ejemplar { Administracion, Interesado, Hojas };

// The values that only one kind of copy has: they come back when the object ends.
class ValoresImpresion {
public:
    ValoresImpresion(const Contexto &contexto, clsDeclaracionSociedades &objDec, Ejemplar ejemplar);
    ~ValoresImpresion();
    ValoresImpresion(const ValoresImpresion &) = delete;
    ValoresImpresion &operator=(const ValoresImpresion &) = delete;

    bool ok() const { return ok_; }

private:
    void cabecera(const QString &propiedad, const QString &valor);
    void partida(int contador, const QString &valor);

    clsDeclaracionSociedades &objDec_;
    std::vector<std::pair<QString, QString>> cabecera_;
    std::vector<std::pair<int, QString>> partidas_;
    bool ok_ = true;
};

} // namespace ZP200
