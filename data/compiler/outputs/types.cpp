#include "data/compiler/outputs/outputs.h"

namespace data {

void makeTypes(const Sheets &sheets, Databases &made)
{
    Table &databaseTypes = made.definitions.add("TiposBD", "CLAVE INDICE#");
    int order = 0;
    for (const char *key : {"TX", "NE", "ND", "NB"})
        databaseTypes.rows.push_back({key, ++order});

    Table &storageTypes = made.definitions.add("TiposPrivados", "CLAVE CLAVETIPOBD INDICE#");
    order = 0;
    for (const StorageKind &kind : allStorageKinds())
        storageTypes.rows.push_back({kind.kind, kind.database, ++order});

    static const QString settings =
        "LONGITUD# ENTEROS# DECIMALES# SEPARADORDECIMAL SEPARADORMILES SEPARADOR FORMATO CONSIGLO "
        "MASCARA MAYUSCULAS CARACTERES SIGNO RELLENOIZQ MAXIMO MOSTRARCERO LISTAVALORES LISTAFIJA "
        "TABLAVALORES";
    for (const char *name : {"TiposTexto", "TiposNumericos", "TiposFecha", "TiposObjeto"})
        made.definitions.add(name, "CLAVE CLAVETIPOPRIVADO INDICE# " + settings);
    order = 0;
    for (const Type &type : sheets.types) {
        const StorageKind &kind = *storageKind(type.kind);
        std::vector<core::Value> row = {type.key, type.kind, ++order};
        for (QString name : settings.split(u' ')) {
            const bool whole = name.endsWith(u'#');
            if (whole)
                name.chop(1);
            QString value = type.setting(name);
            if (name == u"SEPARADORDECIMAL" && value.isEmpty() &&
                QLatin1String(kind.types) == QLatin1String("TiposNumericos"))
                value = ",";
            row.push_back(whole && !value.isEmpty() ? core::Value(value.toInt())
                                                    : core::Value(value));
        }
        made.definitions.find(kind.types)->rows.push_back(std::move(row));
    }
}

} // namespace data
