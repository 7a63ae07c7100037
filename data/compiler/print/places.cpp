#include "data/compiler/print/places.h"

#include "platform/core/files.h"
#include "platform/core/textfile.h"

#include <QDir>

namespace data {

void writeProvinces(Tables &definitions, const QString &folder)
{
    QStringList lines{"DESCRIPCION|CODIGO"};
    if (const Table *provinces = definitions.find("LISTAPROVINCIAS"))
        for (const std::vector<core::Value> &row : provinces->rows)
            lines += row[0].toText() + u'|' + row[1].toText();
    core::createFolder(QDir(folder).filePath("REGMER/_TAB"));
    core::writeLines(QDir(folder).filePath("REGMER/_TAB/LST_PRO.TXT"), lines);
}

} // namespace data
