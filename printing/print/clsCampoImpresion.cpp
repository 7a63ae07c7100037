#include "printing/print/clsCampoImpresion.h"

#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <limits>

namespace print {
namespace {

constexpr int twipsARow = 200;

QString normal(const QString &text)
{
    return core::upper(core::trimmed(text));
}

bool si(const QString &text)
{
    return normal(text) == u"S";
}

} // namespace

clsCampoImpresion clsCampoImpresion::deLinea(const DefinitionLine &linea)
{
    clsCampoImpresion campo;
    campo.strDescripcion_ = linea.field(15);
    campo.strPagina_ = normal(linea.field(2));
    campo.strTag_ = normal(linea.field(7));
    campo.strAlineacion_ = normal(linea.field(10));
    campo.strObjeto_ = normal(linea.field(12));
    campo.strPropiedad_ = normal(linea.field(13));
    campo.booVital_ = si(linea.field(11));
    campo.booTabla_ = si(linea.field(16));
    core::Steps steps("Asignar Propiedades");
    const auto numero = [&](int field) {
        return steps.value([&] { return core::Value(linea.field(field)).toInt(); });
    };
    campo.lngPy_ = numero(3);
    campo.lngPx_ = numero(4);
    campo.lngContador_ = numero(6);
    campo.lngLongitud_ = numero(14);
    campo.tipo(linea.field(9));
    return campo;
}

clsCampoImpresion clsCampoImpresion::deAnexo(const CeldaAnexo &celda)
{
    clsCampoImpresion campo;
    campo.lngPx_ = celda.lngPx;
    campo.lngPy_ = celda.lngPy;
    campo.strAlineacion_ = normal(celda.strAlineacion);
    campo.lngLongitud_ = celda.lngLongitud;
    campo.tipo(celda.strTipo);
    return campo;
}

void clsCampoImpresion::tipo(const QString &letra)
{
    const QString una = normal(letra);
    if (una == u"N" || una == u"%" || una == u"Q")
        tipo_ = Tipo::Numero;
    else if (una == u"I" || una == u"$")
        tipo_ = Tipo::Importe;
    else if (una == u"B")
        tipo_ = Tipo::Imagen;
    else if (una != u"T")
        core::notices().plain(
            QString("El fichero tiene un campo de tipo no tratable '%1'").arg(letra));
}

bool clsCampoImpresion::buscarValor(const files::Values &datos, const QString &titulo,
                                    QString &valor) const
{
    core::Steps steps(titulo);
    return steps.run([&] {
        const core::Value *found = datos.find(QString("K_%1").arg(lngContador_));
        if (!found)
            throw core::Error(core::Error::InvalidCall,
                              QString("%1 Contador '%2'")
                                  .arg(core::Error(core::Error::InvalidCall).description())
                                  .arg(lngContador_));
        valor = tipo_ == Tipo::Imagen ? found->toText() : ajustar(found->toText());
    });
}

QString clsCampoImpresion::strValor(const files::Values &datos) const
{
    QString valor;
    buscarValor(datos, "Valor Campo", valor);
    return valor;
}

QString clsCampoImpresion::ajustar(const QString &valor) const
{
    const int libres = lngLongitud_ - static_cast<int>(valor.size());
    if (lngLongitud_ < 0 || lngLongitud_ > std::numeric_limits<qint16>::max())
        return valor;
    // A number that lost digits would be another number.
    if (libres < 0 && tipo_ != Tipo::Texto && lngLongitud_ > 0)
        return valor;
    if (strAlineacion_ == u"D")
        return core::fit(valor, lngLongitud_, core::Side::Right);
    if (strAlineacion_ == u"I" || (strAlineacion_ == u"C" && libres <= 0))
        return core::fit(valor, lngLongitud_);
    if (strAlineacion_ == u"C")
        return core::fit(valor + QString(core::toInt32(libres / 2.0), u' '), lngLongitud_,
                         core::Side::Right);
    return valor;
}

bool clsCampoImpresion::imprimir(Documento &documento, const QString &valor, int fila) const
{
    const windows::Twips lugar{double(lngPx_), lngPy_ + double(fila - 1) * twipsARow};
    return tipo_ == Tipo::Imagen ? documento.imagen(lugar, valor)
                                 : documento.texto(lugar, valor, lngLongitud_);
}

bool clsCampoImpresion::ImprimirCampo(Documento &documento, const files::Values &datos,
                                      int fila) const
{
    QString valor;
    return buscarValor(datos, "Valor Campo", valor) && imprimir(documento, valor, fila);
}

bool clsCampoImpresion::ImprimirAnexo(Documento &documento, const QString &valor) const
{
    // Nothing that is declared may be missing on paper.
    const QString entero = core::trimmedRight(valor);
    const bool largo = lngLongitud_ > 0 && entero.size() > lngLongitud_;
    return imprimir(documento, tipo_ == Tipo::Imagen ? valor : largo ? entero : ajustar(valor));
}

bool clsCampoImpresion::ImprimirCampoPrueba(Documento &documento) const
{
    return tipo_ == Tipo::Imagen || imprimir(documento, StrDatoPrueba());
}

QString clsCampoImpresion::StrDatoPrueba() const
{
    const QString contador = QString::number(lngContador_);
    const int longitud = std::max(0, lngLongitud_);
    return contador.size() > longitud ? QString(longitud, u'X')
                                      : core::fit(contador, longitud, core::Side::Left, u'X');
}

QString clsCampoImpresion::strPropiedadesGrid() const
{
    return QStringList{strDescripcion_, QString::number(lngPx_), QString::number(lngPy_),
                       QString::number(lngContador_), booVital_ ? "S" : "N"}
        .join(u'\t');
}

} // namespace print
