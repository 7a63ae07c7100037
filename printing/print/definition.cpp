#include "printing/print/definition.h"

#include "general/descomponerRegistro.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

namespace print {

std::vector<DefinitionLine> readDefinition(const QString &path, const QString &separator)
{
    constexpr int fieldsOfALine = 25;
    std::vector<DefinitionLine> result;
    for (const QString &line : core::readLines(path)) {
        QStringList fields = general::descomponerRegistro(line, separator, fieldsOfALine);
        const QString kind = core::upper(fields.first());
        if (kind == u"P" || kind == u"C")
            result.push_back(
                {kind == u"P" ? DefinitionLine::Page : DefinitionLine::Field, std::move(fields)});
    }
    return result;
}

} // namespace print
