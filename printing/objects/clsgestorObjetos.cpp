#include "printing/objects/clsgestorObjetos.h"

#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

namespace objects {
namespace {

// The title of the box for an object that does not exist.
QString tituloDe(Dato dato)
{
    switch (dato) {
    case Dato::TIPO:
        return "Tipo";
    case Dato::TIPO_EXT:
        return "Tipo externo";
    case Dato::TIPO_SAL:
        return "Tipo salida";
    case Dato::MODALIDAD:
        return "Modalidad";
    case Dato::TAG:
        return "TAG";
    case Dato::SUBPARTIDA:
        return "SubPartida";
    case Dato::CONTADOR:
        return "Contador";
    case Dato::NUM:
        return "Numero";
    case Dato::LON_EXT:
        return "Longitud externa";
    case Dato::LON_SAL:
        return "Longitud salida";
    case Dato::ADMITE_NEG:
    case Dato::CONTADOR_ALTERNATIVO:
        return "Comprobar Admite Negativos";
    default:
        return "Partida";
    }
}

bool mismoTipo(const core::Value &valor, const QString &tipo)
{
    return tipo == u"CUR"   ? valor.isCurrency()
           : tipo == u"LNG" ? valor.isInteger()
           : tipo == u"BOO" ? valor.isBoolean()
           : tipo == u"STR" ? valor.isText()
                            : true;
}

QString textoDe(const core::Value &valor)
{
    if (valor.isBoolean())
        return valor.toBool() ? "Verdadero" : "Falso";
    return valor.toText();
}

} // namespace

int clsgestorObjetos::VersionMajor()
{
    return VERSION_MAYOR;
}

int clsgestorObjetos::VersionMinor()
{
    return VERSION_MENOR;
}

int clsgestorObjetos::VersionRevision()
{
    return VERSION_REVISION;
}

QString clsgestorObjetos::VersionPath()
{
    return core::programFolder();
}

bool clsgestorObjetos::booCargarGestorObjetos(Almacenamiento &almacenamiento)
{
    const QStringList objeto = Campos().first(1);
    core::Steps steps("Cargar Gestor Objetos");
    steps.run([&] {
        std::vector<QStringList> filas;
        if (!almacenamiento.booRecuperarDatos(objeto, Campos_Origen(), objeto, filas))
            return steps.fail();
        for (const QStringList &fila : filas)
            if (!core::Steps("Crear Definición Objeto").run([&] {
                    objetos_.add(clsDefinicionObjeto(fila.value(0)), fila.value(0));
                }))
                return steps.fail();

        filas.clear();
        if (!almacenamiento.booRecuperarDatos(Campos(), Campos_Origen(), Campos_Orden(), filas))
            return steps.fail();
        for (const QStringList &fila : filas) {
            clsDefinicionObjeto &definicion = objetos_[fila.value(0)];
            const QString nombre = fila.value(static_cast<int>(Dato::CAMPO));
            if (!definicion.booCargarPropiedad(fila) ||
                !booAgregarIndice(definicion.numero(Dato::PARTIDA, nombre),
                                  {definicion.strNombre(), nombre}))
                return steps.fail();
        }
    });
    return steps.ok();
}

bool clsgestorObjetos::booAgregarIndice(int partida, const Propiedad &propiedad)
{
    if (partida == 0 || partidas_.emplace(partida, propiedad).second)
        return true;
    core::notices().inform(
        "Agregar Índice",
        QString("Hay dos propiedades con el mismo número de partida '%1'").arg(partida));
    return false;
}

const clsDefinicionObjeto *clsgestorObjetos::definicion(const QString &objeto,
                                                        const QString &titulo) const
{
    const clsDefinicionObjeto *found = nullptr;
    core::Steps(titulo).run([&] { found = &objetos_[objeto]; });
    return found;
}

QString clsgestorObjetos::texto(Dato dato, const QString &objeto, const QString &propiedad) const
{
    const auto *found = definicion(objeto, tituloDe(dato));
    return found ? found->texto(dato, propiedad) : QString();
}

qint32 clsgestorObjetos::numero(Dato dato, const QString &objeto, const QString &propiedad) const
{
    const auto *found = definicion(objeto, tituloDe(dato));
    return found ? found->numero(dato, propiedad) : 0;
}

bool clsgestorObjetos::marcado(Dato dato, const QString &objeto, const QString &propiedad) const
{
    const auto *found = definicion(objeto, tituloDe(dato));
    return found && found->marcado(dato, propiedad);
}

QString clsgestorObjetos::strDescripcion(const QString &objeto, const QString &propiedad,
                                         const QString &idioma) const
{
    const auto *found = definicion(objeto, "Obtener Descripción");
    return found ? found->strDescripcion(propiedad, idioma) : QString();
}

QStringList clsgestorObjetos::ObtenerListaPropiedades(const QString &objeto) const
{
    const auto *found = definicion(objeto, "Obtener Lista Propiedades");
    return found ? found->ListaPropiedades() : QStringList();
}

bool clsgestorObjetos::booObtenerObjetoyPropiedadPorPartida(int partida, QString &objeto,
                                                            QString &propiedad) const
{
    const auto found = partidas_.find(partida);
    const bool existe = found != partidas_.end();
    objeto = existe ? found->second.objeto : QString();
    propiedad = existe ? found->second.nombre : QString();
    return existe;
}

bool clsgestorObjetos::booCrearObjeto(const QString &objeto, Instancia &instancia) const
{
    const auto *found = definicion(objeto, "Crear Objeto");
    return found && found->booCrearObjeto(instancia);
}

core::Value clsgestorObjetos::varValorDefecto(const QString &objeto, const QString &propiedad) const
{
    const auto *found = definicion(objeto, "Valor Por defecto de una Propiedad");
    return found ? found->varValorDefecto(propiedad) : core::Value(QString());
}

bool clsgestorObjetos::AsignarValor(const QString &objeto, const QString &propiedad,
                                    const core::Value &valor, Instancia &instancia) const
{
    core::Value *guardado = nullptr;
    if (!core::Steps("Asignar Valor").run([&] { guardado = &instancia[propiedad]; }))
        return false;
    const auto *found = definicion(objeto, "Asignar Valor");
    if (!found)
        return false;
    const QString tipo = found->texto(Dato::TIPO, propiedad);
    if (!mismoTipo(valor, tipo)) {
        core::notices().inform("Asignar Valor",
                               QString("Intenta asignar a la propiedad '%1' del objeto '%2' una "
                                       "variable que no es del tipo '%3'")
                                   .arg(propiedad, objeto, tipo));
        return false;
    }
    *guardado = valor;
    return true;
}

const core::Value *clsgestorObjetos::buscarValor(const QString &objeto, const QString &propiedad,
                                                 const core::Value &muestra,
                                                 const Instancia &instancia) const
{
    const auto *found = definicion(objeto, "Recuperar Valor");
    if (!found)
        return nullptr;
    const QString tipo = found->texto(Dato::TIPO, propiedad);
    if (!mismoTipo(muestra, tipo)) {
        core::notices().inform("Recuperar Valor",
                               QString("Intenta recuperar la propiedad '%1' del objeto '%2' en una "
                                       "variable que no es del tipo '%3'")
                                   .arg(propiedad, objeto, tipo));
        return nullptr;
    }
    const core::Value *valor = nullptr;
    core::Steps("Recuperar Valor").run([&] { valor = &instancia[propiedad]; });
    return valor;
}

bool clsgestorObjetos::booVacio(const QString &objeto, const QString &propiedad,
                                const Instancia &instancia) const
{
    const QString tipo = strTipoMemoria(objeto, propiedad);
    if (tipo == u"BOO")
        return false;
    if (tipo == u"CUR" || tipo == u"LNG" || tipo == u"STR")
        return core::Steps("Comprobar campo vacío").met([&] {
            const core::Value &valor = instancia[propiedad];
            return valor.isText() ? core::blank(valor.toText()) : valor.toDouble() == 0;
        });
    core::notices().inform(
        "Gestor de Objetos",
        QString("La propiedad '%1' del objeto '%2' tiene un tipo desconocido '%3'")
            .arg(propiedad, objeto, tipo));
    return false;
}

bool clsgestorObjetos::booErrorDatoObligatorio(const QString &objeto, const QString &propiedad,
                                               const Instancia &instancia) const
{
    const auto *found = definicion(objeto, "Comprobar campo vacío");
    return found && found->marcado(Dato::OBLIGATORIO, propiedad) &&
           booVacio(objeto, propiedad, instancia);
}

bool clsgestorObjetos::booContador(const QString &objeto, const QString &propiedad,
                                   QString &clave) const
{
    const int contador = lngContador(objeto, propiedad);
    if (contador)
        clave = QString("K_%1").arg(contador);
    return contador != 0;
}

std::vector<clsgestorObjetos::ValorDescrito>
clsgestorObjetos::ListaValores(const QString &objeto, const Instancia &instancia,
                               const QString &idioma) const
{
    std::vector<ValorDescrito> lista;
    const auto *found = definicion(objeto, "Lista Valores");
    for (int i = 1; found && i <= found->Propiedades().count(); ++i) {
        const QString nombre = found->strPropiedad(i);
        core::Steps("Lista Valores").run([&] {
            lista.push_back({nombre, found->strDescripcion(nombre, idioma),
                             core::trimmed(textoDe(instancia[nombre]))});
        });
    }
    return lista;
}

void clsgestorObjetos::MostrarValoresObjeto(const QString &ruta, const Instancia &instancia,
                                            const QString &objeto) const
{
    QStringList lineas;
    for (const QString &nombre : ObtenerListaPropiedades(objeto))
        if (const core::Value *valor = instancia.find(nombre))
            lineas += nombre + u'=' + textoDe(*valor);
    core::Steps::silent().run(
        [&] { core::writeLines(core::joinPath(ruta, QString("KVA_%1.TXT").arg(objeto)), lineas); });
}

bool clsgestorObjetos::booCopiarObjeto(const QString &objeto, const Instancia &origen,
                                       Instancia &destino) const
{
    const Instancia copia = origen; // both may be the same
    destino.clear();
    const auto *found = definicion(objeto, "Copiar Objeto");
    if (!found) {
        core::notices().plain(
            QString("No se encuentra el objeto '%1' en la lista de objetos.").arg(objeto));
        return false;
    }
    if (!found->booCrearObjeto(destino))
        return false;
    for (const QString &nombre : found->ListaPropiedades()) {
        const core::Value *valor = nullptr;
        if (destino.contains(nombre) &&
            core::Steps("Recuperar Valor").run([&] { valor = &copia[nombre]; }))
            AsignarValor(objeto, nombre, *valor, destino);
    }
    return true;
}

bool clsgestorObjetos::booAgregarObjeto_Col(const QString &objeto, const files::Values &origen,
                                            files::Values &destino) const
{
    const QString titulo = "Agregar Objeto";
    const Instancia *fuente = nullptr;
    if (!core::Steps(titulo).run([&] { fuente = &origen.inner(objeto); })) {
        core::notices().inform(
            titulo, QString("No se encuentra el objeto '%1' en la colección origen de objetos.\r\n"
                            "Compruebe que lo ha insertado con la clave correspondiente: '%1'")
                        .arg(objeto));
        return false;
    }
    const auto copia = std::make_shared<Instancia>();
    if (!booCopiarObjeto(objeto, *fuente, *copia))
        return false;
    if (core::Steps(titulo).run([&] { destino.add(copia, objeto); }))
        return true;
    core::notices().inform(
        titulo, QString("No se pudo agregar el objeto '%1' a la colección destino de objetos.\r\n"
                        "Compruebe que no lo ha agregado antes.")
                    .arg(objeto));
    return false;
}

bool clsgestorObjetos::booObtenerMAC_IMP(const Instancia &instancia, const QString &objeto,
                                         files::Values &mac, bool contadorAlternativo) const
{
    const auto *found = definicion(objeto, "Obtener MAC_IMP");
    return found && found->booObtenerMAC(Forma::PAN, instancia, mac, contadorAlternativo);
}

bool clsgestorObjetos::booObtenerMAC_FIC(const Instancia &instancia, const QString &objeto,
                                         files::Values &mac, bool contadorAlternativo) const
{
    const auto *found = definicion(objeto, "Obtener MAC_FIC");
    return found && found->booObtenerMAC(Forma::FIC, instancia, mac, contadorAlternativo);
}

bool clsgestorObjetos::booObtenerTablaPartidas(const Instancia &instancia, const QString &objeto,
                                               files::Values &tabla, bool texto) const
{
    const auto *found = definicion(objeto, "Obtener Tabla de Partidas");
    return found && found->booObtenerTablaPartidas(instancia, tabla, texto);
}

} // namespace objects
