#pragma once

#include "ZP200/return/clsDeclaracionSociedades.h"
#include "ZP200/return/clsDefiniciones.h"

namespace ZP200 {

// Takes the records of the data file into a return, one after the other: header values into its
// objects, boxes, rows of its lists. Whatever is wrong with their data goes into its errors.
class clsCargador {
public:
    // "registro" is the word with which errors name a record.
    clsCargador(clsDeclaracionSociedades &dec, const clsDefiniciones &definiciones,
                QString registro)
        : dec_(dec), definiciones_(definiciones), strRegistro_(std::move(registro))
    {
    }

    // False when something is wrong. The rest of the record is loaded all the same, so that every
    // fault is found.
    bool booCargar(const QString &texto);

private:
    struct Campo {
        QString objeto;
        QString propiedad;
        QString valor;
    };
    struct Registro {
        QString texto;
        QString tipo; // "A044E1"
        std::vector<Campo> campos;

        QString clase() const { return tipo.left(3); }    // "A04"
        QString strValor(const QString &propiedad) const; // trimmed
    };

    Registro leer(const QString &texto) const;

    void cargarCabecera(const Registro &registro);
    void cargarRepresentante(const Registro &registro);
    void guardarObjeto(const Campo &campo, const QString &propiedad);
    void cargarPartida(const Registro &registro);
    void cargarEntidad(const Registro &registro);
    void cargarFila(const Registro &registro);
    void completarFila(const Registro &registro, int fila);
    void cargarGenerado(const Registro &registro);
    void elegirHojas(const Registro &registro);

    void comprobar(const Registro &registro, const Campo &campo);
    bool booFalta(const Registro &registro, const Campo &campo) const;
    bool booGenerado(const Registro &registro) const;
    QString strConvertir(const Registro &registro, const Campo &campo) const;

    void errorDato(const QString &codigo, const QString &dato);
    void errorFalta(const QString &objeto, const QString &propiedad);
    void errorClave(const QString &codigo, const QString &tipo = "GRV");
    QString strFila(const Registro &registro) const; // "B24681355 TALLERES PEÑA"
    QString strLugar() const;                        // in brackets; "A05 - Registro 12" if unnamed

    clsDeclaracionSociedades &dec_;
    const clsDefiniciones &definiciones_;
    QString strRegistro_;
    // Of the record being loaded.
    QString strClase_;
    QString strFila_;
    int intNumRegistro_ = 0;
    bool booCorrecto_ = true;
};

} // namespace ZP200
