#pragma once

#include "files/values.h"
#include "platform/core/property.h"

#include <QString>
#include <QStringList>

#include <vector>

namespace helpers {

// One element of the filing file, as the layout file describes it. The last four serve its readers.
struct clsCampo_XML {
    QString strNombre;
    int lngContador = 0; // its value is found under "K_" and this number
    QString strVDefecto; // "V": always empty; another text: always this value
    bool booImprimible = false;
    bool booTratable = false;
    QString strObjeto{};
    QString strPropiedad{};
    QString strFTO_XML{};
    int lngLongitud = 0;
};

// Writes the file for electronic filing: the data of one or more returns as tagged text, in an
// envelope with a keyed digest, packed into an archive.
//
// Values go into the file as they are: the receiver expects them unescaped. Whatever could not be
// written or was missing on the way makes booGenerarFichero answer false, and no archive is left.
class clsGestor_XML {
public:
    clsGestor_XML();

    core::Property<bool> booDesarrollo{false}; // values may be missing without a message
    core::Property<int> lngMaxDeclaraciones{100};
    core::Property<qint64> lngMaxTamaño{10000}; // of the archive, in bytes
    core::Property<QString> strNomRegistroP{"RP"};
    core::Property<QString> strCodigoError; // "E1" too many returns, "E2" archive too large
    core::Property<QString> strKVANET;      // where a readable copy stays

    bool booCargarFormato(const QString &p_strNF);
    // With "presentador" numbering starts at 0: the first return is that of who files the others.
    void AddDeclaracion(const files::Values &p_Datos, const QStringList &p_colPDF,
                        bool p_booPresentador = false);
    bool booGenerarFichero(const QString &p_strFichero, const files::Values &p_colDatos,
                           bool p_booPresentador = false);

private:
    enum class Forma { Cabecera, Elemento };

    QStringList seccion(const QString &grupo, Forma forma, const files::Values *datos,
                        const QString &digest = {});
    QString strValor(const clsCampo_XML &campo, const files::Values *datos, const QString &digest);
    QByteArray cuerpo(const files::Values &datos, bool presentador);
    bool booCrearFichero(const QString &fichero, const QByteArray &cuerpo);
    QString strSellar(const QByteArray &cuerpo);

    core::Collection<std::vector<clsCampo_XML>> colFormatos_;
    QStringList declaraciones_;             // the blocks of all returns, line by line
    std::vector<QStringList> colRegistros_; // the data records of each
    bool booFallo_ = false;
};

} // namespace helpers
