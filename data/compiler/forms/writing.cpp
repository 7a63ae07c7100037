#include "data/compiler/forms/forms.h"
#include "data/compiler/forms/look.h"
#include "platform/core/files.h"
#include "platform/core/textfile.h"

#include <QDir>

namespace data {

static QStringList drawing(const FormPage &page, const QStringList &texts)
{
    QStringList result{QString("<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 %1 %2\">")
                           .arg(page.width)
                           .arg(page.height)};
    result += QString("<g stroke=\"#000\" stroke-width=\"%1\">").arg(thin);
    result += page.frames;
    result += QString("</g><g font-family=\"%1\">").arg(QLatin1String(formFont));
    result += texts;
    result += "</g></svg>";
    return result;
}

static QString pageLine(const FormPage &page, int code, const QString &title)
{
    return QString("P@%1@%2@%1.SVG@N@%3")
        .arg(code)
        .arg(title, page.width > page.height ? "APAISADA" : "");
}

static QString valueLine(const FormPage &page, const PrintedValue &value)
{
    const QStringList name = value.name.split(u'.');
    return QStringList{"C",
                       QString::number(page.code),
                       QString::number(value.y),
                       QString::number(value.x),
                       "",
                       QString::number(value.counter),
                       "",
                       "",
                       QString(QLatin1Char(value.type)),
                       QString(QLatin1Char(value.alignment)),
                       QString(QLatin1Char(value.use)),
                       name.value(0),
                       name.value(1),
                       QString::number(value.characters),
                       QString(value.description).replace(u'\n', u' ').remove(u'@'),
                       value.use == 'L' ? "S" : "N"}
        .join(u'@');
}

void writeForms(const std::vector<FormPage> &pages, const QString &folder)
{
    const QDir target(folder);
    core::createFolder(target.filePath("_WMF"));
    core::createFolder(target.filePath("_PRN"));
    QStringList definition;
    for (const FormPage &page : pages) {
        const auto draw = [&](int code, const QStringList &texts) {
            core::writeLines(target.filePath(QString("_WMF/%1.SVG").arg(code)),
                             drawing(page, texts));
        };
        draw(page.code, page.spanish);
        draw(page.basqueCode(), page.basque);
        definition += pageLine(page, page.code, page.titles.spanish);
        for (const PrintedValue &value : page.values)
            definition += valueLine(page, value);
        definition += pageLine(page, page.basqueCode(), page.titles.basque);
    }
    core::writeLines(target.filePath("_PRN/DEF_IMP_200.TXT"), definition);
}

} // namespace data
