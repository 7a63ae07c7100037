#include "printing/objects/clsDefinicionObjeto.h"

#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "printing/objects/formas.h"

namespace objects {
namespace {

struct Columna {
    const char *nombre;
    const char *titulo; // of the box that tells why it cannot be read
};

constexpr Columna columnas[] = {
    {"OBJETO", ""},
    {"ORDEN", ""},
    {"CAMPO", "Propiedad"},
    {"DES_CAS", "Descripcion"},
    {"DES_EUS", "Descripcion"},
    {"TIPO", "Tipo Memoria"},
    {"OBLIGATORIO", "Obligatorio"},
    {"VAL_DEF", "Valor por defecto"},
    {"NUM", "Longitud del campo"},
    {"TAG", "Tag"},
    {"CONTADOR", "Contador"},
    {"PARTIDA", "Partida"},
    {"SUBPARTIDA", "SubPartida"},
    {"TIPO_DATO", "Tipo Dato"},
    {"DECIMALES", "Decimales"},
    {"TIPO_EXT", "Tipo Externo"},
    {"LON_EXT", "Longitud externa del campo"},
    {"TIPO_SAL", "Tipo Salida"},
    {"LON_SAL", "Longitud salida del campo"},
    {"ADMITE_NEG", "Admite Negativo"},
    {"CONTADOR_ALTERNATIVO", "Contador"},
    {"MODALIDAD", "Modalidad"},
};

core::Steps pasos(Dato dato)
{
    return core::Steps(columnas[static_cast<int>(dato)].titulo);
}

QString normal(const QString &texto)
{
    return core::upper(core::trimmed(texto));
}

} // namespace

const QStringList &clsDefinicionObjeto::campos()
{
    static const QStringList nombres = [] {
        QStringList result;
        for (const Columna &columna : columnas)
            result += columna.nombre;
        return result;
    }();
    return nombres;
}

bool clsDefinicionObjeto::booCargarPropiedad(const QStringList &fila)
{
    return core::Steps("Cargar Propiedad").run([&] {
        if (fila.size() < std::ssize(columnas))
            throw core::Error(core::Error::InvalidCall, {}, strNombre_);
        propiedades_.add(fila, fila[static_cast<int>(Dato::CAMPO)]);
    });
}

const QString &clsDefinicionObjeto::valor(Dato dato, const QString &propiedad) const
{
    return propiedades_[propiedad][static_cast<int>(dato)];
}

QString clsDefinicionObjeto::texto(Dato dato, const QString &propiedad) const
{
    return pasos(dato).value([&] { return normal(valor(dato, propiedad)); });
}

qint32 clsDefinicionObjeto::numero(Dato dato, const QString &propiedad) const
{
    return pasos(dato).value([&] {
        const QString texto = core::trimmed(valor(dato, propiedad));
        if (dato == Dato::DECIMALES)
            return core::toInt32(core::leadingNumber(texto));
        return dato == Dato::PARTIDA && texto.isEmpty() ? 0 : core::Value(texto).toInt();
    });
}

bool clsDefinicionObjeto::marcado(Dato dato, const QString &propiedad) const
{
    return texto(dato, propiedad) == (dato == Dato::SUBPARTIDA ? u"X" : u"S");
}

QString clsDefinicionObjeto::strDescripcion(const QString &propiedad, const QString &idioma) const
{
    return pasos(Dato::DES_CAS).value([&] {
        return valor(normal(idioma) == u"E" ? Dato::DES_EUS : Dato::DES_CAS, propiedad);
    });
}

QString clsDefinicionObjeto::strPropiedad(int posicion) const
{
    return pasos(Dato::CAMPO).value([&] {
        return normal(propiedades_[posicion][static_cast<int>(Dato::CAMPO)]);
    });
}

QStringList clsDefinicionObjeto::ListaPropiedades() const
{
    QStringList result;
    for (const QStringList &fila : propiedades_)
        result += fila[static_cast<int>(Dato::CAMPO)];
    return result;
}

core::Value clsDefinicionObjeto::varValorDefecto(const QString &propiedad) const
{
    return pasos(Dato::VAL_DEF).value([&]() -> core::Value {
        const QString defecto = core::trimmed(valor(Dato::VAL_DEF, propiedad));
        const QString tipo = texto(Dato::TIPO, propiedad);
        if (tipo == u"CUR")
            return core::Currency(core::leadingNumber(defecto));
        if (tipo == u"LNG")
            return core::toInt32(core::leadingNumber(defecto));
        if (tipo == u"BOO")
            return defecto == u"S";
        return tipo == u"STR" ? defecto : QString();
    });
}

bool clsDefinicionObjeto::booCrearObjeto(Instancia &objeto) const
{
    objeto.clear();
    core::Steps steps("Crear Objeto");
    bool ok = true;
    for (const QString &propiedad : ListaPropiedades()) {
        const QString tipo = texto(Dato::TIPO, propiedad);
        if (QStringList{"CUR", "LNG", "BOO", "STR"}.contains(tipo))
            ok = steps.run([&] { objeto.add(varValorDefecto(propiedad), propiedad); }) && ok;
        else
            core::notices().inform("Crear Objeto",
                                   QString("Propiedad de tipo desconocido '%1'").arg(tipo));
    }
    return ok;
}

QString clsDefinicionObjeto::strValor(Forma forma, const QString &propiedad,
                                      const Instancia &objeto, bool conTextos) const
{
    static constexpr const char *titulos[] = {"Valor PAN", "Valor FIC", "Valor Tabla Partidas"};
    const QString titulo = titulos[static_cast<int>(forma)];
    const QString tipo = texto(Dato::TIPO_DATO, propiedad);
    const Conversion conversion = buscarConversion(tipo, forma);
    if (!conversion) {
        core::notices().inform(
            titulo, QString("La propiedad '%1' del objeto '%2' tiene un tipo desconocido '%3'")
                        .arg(propiedad, strNombre_, tipo));
        return {};
    }
    core::Steps steps(titulo);
    const core::Value *found = nullptr;
    if (!steps.run([&] { found = &objeto[propiedad]; }))
        return {};
    const int decimales = numero(Dato::DECIMALES, propiedad);
    const int cifras = tipo == u"CODIGO" && forma == Forma::PAN ? numero(Dato::NUM, propiedad) : 0;
    // A file has a number in every field of that kind.
    return steps.value(
        [&] {
            return conversion({*found, decimales, cifras, conTextos});
        },
        forma == Forma::FIC && esNumerico(tipo) ? "0" : QString());
}

bool clsDefinicionObjeto::booObtenerMAC(Forma forma, const Instancia &objeto, files::Values &mac,
                                        bool contadorAlternativo) const
{
    const Dato clave = contadorAlternativo ? Dato::CONTADOR_ALTERNATIVO : Dato::CONTADOR;
    core::Steps steps(forma == Forma::PAN ? "Obtener MAC" : "Obtener MAC FIC");
    bool ok = true;
    for (int i = 1; i <= propiedades_.count(); ++i) {
        const QString propiedad = strPropiedad(i);
        if (const int contador = numero(clave, propiedad))
            ok = steps.run([&] {
                mac.add(strValor(forma, propiedad, objeto), QString("K_%1").arg(contador));
            }) && ok;
    }
    return ok;
}

bool clsDefinicionObjeto::booObtenerTablaPartidas(const Instancia &objeto, files::Values &tabla,
                                                  bool conTextos) const
{
    core::Steps steps("Obtener Tabla de Partidas");
    bool ok = true;
    for (int i = 1; i <= propiedades_.count(); ++i) {
        const QString propiedad = strPropiedad(i);
        const int partida = numero(Dato::PARTIDA, propiedad);
        if (partida <= 0 || (!conTextos && texto(Dato::TIPO, propiedad) == u"STR"))
            continue;
        const QString valor = strValor(Forma::Partidas, propiedad, objeto, conTextos);
        if (valor.isEmpty())
            continue;
        ok = steps.run([&] {
            files::Values &registro = tabla.addInner(QString("K_%1").arg(partida));
            registro.add(QString::number(partida), "PARTIDA");
            registro.add(valor, "VALOR");
        }) && ok;
    }
    return ok;
}

} // namespace objects
