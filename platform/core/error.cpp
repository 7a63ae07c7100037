#include "platform/core/error.h"

namespace core {
namespace {

Language currentLanguage = Language::Spanish;

QString descriptionOf(int number, const QString &source)
{
    const QString file = source.isEmpty() ? QString() : ": " + source;
    switch (number) {
    case Error::InvalidCall:
        return inLanguage("El elemento o el valor indicado no existe o no es válido",
                          "Adierazitako elementua edo balioa ez da existitzen edo ez da baliozkoa");
    case Error::Overflow:
        return inLanguage("El número es demasiado grande", "Zenbakia handiegia da");
    case Error::TypeMismatch:
        return inLanguage("El valor no es del tipo esperado", "Balioa ez da espero zen motakoa");
    case Error::FileNotFound:
        return inLanguage("No se ha encontrado el fichero", "Ez da fitxategia aurkitu") + file;
    case Error::DiskFull:
        return inLanguage("No queda espacio en el disco", "Ez da lekurik geratzen diskoan");
    case Error::FileFailure:
        return inLanguage("No se ha podido acceder al fichero o a la carpeta",
                          "Ezin izan da fitxategira edo karpetara sartu") +
               file;
    case Error::NoObject:
        return inLanguage("Falta el objeto con el que se quiere trabajar",
                          "Erabili nahi den objektua falta da");
    case Error::InvalidNull:
        return inLanguage("El valor no puede ser nulo", "Balioa ezin da nulua izan");
    case Error::KeyExists:
        return inLanguage("Ya existe un elemento con esa clave",
                          "Badago gako hori duen elementu bat");
    case Error::DuplicateRow:
        return inLanguage("Ya existe una fila con los mismos datos clave",
                          "Badago gako-datu berberak dituen errenkada bat");
    case Error::Database:
        return inLanguage("Ha fallado el acceso a la base de datos",
                          "Datu-basera sartzeak huts egin du");
    default:
        return inLanguage("Error inesperado", "Ustekabeko errorea");
    }
}

} // namespace

Language language()
{
    return currentLanguage;
}

void setLanguage(Language language)
{
    currentLanguage = language;
}

Error::Error(int number, const QString &description, const QString &source)
    : number_(number),
      description_(description.isEmpty() ? descriptionOf(number, source) : description),
      source_(source), what_(QString("[%1]:%2").arg(number_).arg(description_).toUtf8())
{
}

Error Error::keyNotFound(const QString &key)
{
    return Error(InvalidCall,
                 inLanguage("No existe el elemento '%1'", "Ez dago '%1' elementurik").arg(key));
}

Error Error::keyExists(const QString &key)
{
    return Error(KeyExists,
                 inLanguage("Ya existe el elemento '%1'", "'%1' elementua badago").arg(key));
}

} // namespace core
