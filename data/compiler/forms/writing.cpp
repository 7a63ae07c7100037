#include "data/compiler/forms/forms.h"
#include "data/compiler/forms/look.h"
#include "platform/core/files.h"
#include "platform/core/textfile.h"

#include <QDir>
#include <QFileInfo>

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
    const bool always = !page.ofReturn && page.condition == u"SIEMPRE";
    return QString("P@%1@%2@%1.SVG@%3@%4")
        .arg(code)
        .arg(title, always ? "S" : "N", page.width > page.height ? "APAISADA" : "");
}

static QString valueLine(const FormPage &page, int code, const PrintedValue &value)
{
    const QStringList name = value.name.split(u'.');
    // Other documents know only values that are a reason to print a page, and those that are none.
    const char use = page.ofReturn ? value.use : value.use == 'N' || value.use == 'B' ? 'N' : 'S';
    // They would cut a text at the end of its place. Without an alignment it is printed whole.
    const bool whole = !page.ofReturn && value.type == 'T' && value.alignment == 'I';
    return QStringList{"C",
                       QString::number(code),
                       QString::number(value.y),
                       QString::number(value.x),
                       "",
                       QString::number(value.counter),
                       "",
                       "",
                       QString(QLatin1Char(value.type)),
                       whole ? QString() : QString(QLatin1Char(value.alignment)),
                       QString(QLatin1Char(use)),
                       name.value(0),
                       name.value(1),
                       QString::number(value.characters),
                       QString(value.description).replace(u'\n', u' ').remove(u'@'),
                       value.use == 'L' ? "S" : "N"}
        .join(u'@');
}

void writeForms(const FormDocument &document, const QString &folder)
{
    const QDir drawings(QDir(folder).filePath(document.drawings));
    const QString definition = QDir::cleanPath(drawings.filePath(document.definition));
    core::createFolder(drawings.path());
    core::createFolder(QFileInfo(definition).path());
    QStringList lines;
    for (const FormPage &page : document.pages) {
        const auto add = [&](int code, const QString &title, const QStringList &texts,
                             bool withValues) {
            core::writeLines(drawings.filePath(QString("%1.SVG").arg(code)), drawing(page, texts));
            lines += pageLine(page, code, title);
            if (withValues)
                for (const PrintedValue &value : page.values)
                    lines += valueLine(page, code, value);
        };
        add(page.code, page.titles.spanish, page.spanish, true);
        // The print module brings the values of a Basque page, other programs find them there.
        if (document.basque)
            add(page.code + document.basque, page.titles.basque, page.basque, !page.ofReturn);
    }
    core::writeLines(definition, lines);
    for (const auto &[name, content] : document.others)
        core::writeLines(QFileInfo(definition).dir().filePath(name), content);
}

} // namespace data
