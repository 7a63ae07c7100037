#pragma once

#include "platform/core/property.h"
#include "printing/objects/almacenamiento.h"
#include "printing/objects/clsDefinicionObjeto.h"

#include <map>

namespace objects {

// The objects of a return and their properties, by name:
//
//   clsgestorObjetos gestor;
//   Instancia cabecera;
//   if (gestor.booCargarGestorObjetos(almacen) && gestor.booCrearObjeto("CABECERA", cabecera))
//       gestor.AsignarValor("CABECERA", "NUMERO", 12, cabecera);
//
// Names are found in any letter case. Whatever cannot be done shows a box.
class clsgestorObjetos {
public:
    struct ValorDescrito {
        QString strPropiedad;
        QString strDescripcion;
        QString strValor;
    };

    // Of this library, and the folder in which it lies.
    static int VersionMajor();
    static int VersionMinor();
    static int VersionRevision();
    static QString VersionPath();

    // What is asked of the storage: columns, tables and order.
    core::Property<QStringList> Campos = clsDefinicionObjeto::campos();
    core::Property<QStringList> Campos_Origen = QStringList{"OBJETOS"};
    core::Property<QStringList> Campos_Orden = QStringList{"OBJETO", "ORDEN"};

    // Once. After a failure the definitions before the fault stay.
    bool booCargarGestorObjetos(Almacenamiento &almacenamiento);
    const core::Collection<clsDefinicionObjeto> &Objetos() const { return objetos_; }
    void Objetos(core::Collection<clsDefinicionObjeto> objetos) { objetos_ = std::move(objetos); }

    QString strTipoMemoria(const QString &o, const QString &p) const
    {
        return texto(Dato::TIPO, o, p);
    }
    QString strTipoDato(const QString &o, const QString &p) const
    {
        return texto(Dato::TIPO_DATO, o, p);
    }
    QString strTipoExterno(const QString &o, const QString &p) const
    {
        return texto(Dato::TIPO_EXT, o, p);
    }
    QString strTipoSalida(const QString &o, const QString &p) const
    {
        return texto(Dato::TIPO_SAL, o, p);
    }
    QString strModalidad(const QString &o, const QString &p) const
    {
        return texto(Dato::MODALIDAD, o, p);
    }
    QString strTag(const QString &o, const QString &p) const { return texto(Dato::TAG, o, p); }
    qint32 lngContador(const QString &o, const QString &p) const
    {
        return numero(Dato::CONTADOR, o, p);
    }
    qint32 lngContadorAlternativo(const QString &o, const QString &p) const
    {
        return numero(Dato::CONTADOR_ALTERNATIVO, o, p);
    }
    qint32 lngPartida(const QString &o, const QString &p) const
    {
        return numero(Dato::PARTIDA, o, p);
    }
    qint32 intDecimales(const QString &o, const QString &p) const
    {
        return numero(Dato::DECIMALES, o, p);
    }
    qint32 lngNumero(const QString &o, const QString &p) const { return numero(Dato::NUM, o, p); }
    qint32 lngLongitudExterna(const QString &o, const QString &p) const
    {
        return numero(Dato::LON_EXT, o, p);
    }
    qint32 lngLongitudSalida(const QString &o, const QString &p) const
    {
        return numero(Dato::LON_SAL, o, p);
    }
    bool booSubPartida(const QString &o, const QString &p) const
    {
        return marcado(Dato::SUBPARTIDA, o, p);
    }
    bool booAdmiteNegativo(const QString &o, const QString &p) const
    {
        return marcado(Dato::ADMITE_NEG, o, p);
    }
    QString strDescripcion(const QString &objeto, const QString &propiedad,
                           const QString &idioma) const;
    QStringList ObtenerListaPropiedades(const QString &objeto) const;

    // Who holds a box of the form.
    bool booObtenerObjetoyPropiedadPorPartida(int partida, QString &objeto,
                                              QString &propiedad) const;
    bool booExisteNumeroPartida(int partida) const { return partidas_.contains(partida); }

    // All properties with their default values.
    bool booCrearObjeto(const QString &objeto, Instancia &instancia) const;
    core::Value varValorDefecto(const QString &objeto, const QString &propiedad) const;
    // A value must have the type of its property: an amount, a whole number, a truth value or a
    // text. One that is refused leaves the old value.
    bool AsignarValor(const QString &objeto, const QString &propiedad, const core::Value &valor,
                      Instancia &instancia) const;
    template<class Tipo>
    bool RecuperarValor(const QString &objeto, const QString &propiedad, Tipo &valor,
                        const Instancia &instancia) const
    {
        const core::Value *found = buscarValor(objeto, propiedad, core::Value(Tipo()), instancia);
        if (!found)
            return false;
        if constexpr (std::is_same_v<Tipo, core::Currency>)
            valor = found->toCurrency();
        else if constexpr (std::is_same_v<Tipo, bool>)
            valor = found->toBool();
        else if constexpr (std::is_same_v<Tipo, QString>)
            valor = found->toText();
        else
            valor = found->toInt();
        return true;
    }
    bool booVacio(const QString &objeto, const QString &propiedad,
                  const Instancia &instancia) const;
    bool booErrorDatoObligatorio(const QString &objeto, const QString &propiedad,
                                 const Instancia &instancia) const;
    // "K_" and the counter, when the property has one.
    bool booContador(const QString &objeto, const QString &propiedad, QString &clave) const;

    std::vector<ValorDescrito> ListaValores(const QString &objeto, const Instancia &instancia,
                                            const QString &idioma) const;
    // Writes KVA_OBJETO.TXT into a folder.
    void MostrarValoresObjeto(const QString &ruta, const Instancia &instancia,
                              const QString &objeto) const;
    bool booCopiarObjeto(const QString &objeto, const Instancia &origen, Instancia &destino) const;
    // From one collection of instances by object name to another.
    bool booAgregarObjeto_Col(const QString &objeto, const files::Values &origen,
                              files::Values &destino) const;

    // Texts by counter ("K_612") for printed forms and for files, and by box.
    bool booObtenerMAC_IMP(const Instancia &instancia, const QString &objeto, files::Values &mac,
                           bool contadorAlternativo = false) const;
    bool booObtenerMAC_FIC(const Instancia &instancia, const QString &objeto, files::Values &mac,
                           bool contadorAlternativo = false) const;
    bool booObtenerTablaPartidas(const Instancia &instancia, const QString &objeto,
                                 files::Values &tabla, bool texto = false) const;

private:
    struct Propiedad {
        QString objeto;
        QString nombre;
    };

    QString texto(Dato dato, const QString &objeto, const QString &propiedad) const;
    qint32 numero(Dato dato, const QString &objeto, const QString &propiedad) const;
    bool marcado(Dato dato, const QString &objeto, const QString &propiedad) const;
    // The definition; without one a box with this title, and nothing.
    const clsDefinicionObjeto *definicion(const QString &objeto, const QString &titulo) const;
    const core::Value *buscarValor(const QString &objeto, const QString &propiedad,
                                   const core::Value &muestra, const Instancia &instancia) const;
    bool booAgregarIndice(int partida, const Propiedad &propiedad);

    core::Collection<clsDefinicionObjeto> objetos_;
    std::map<int, Propiedad> partidas_;
};

} // namespace objects
