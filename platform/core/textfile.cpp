#include "platform/core/textfile.h"

#include "platform/core/bytefile.h"
#include "platform/core/codepage.h"
#include "platform/core/error.h"

#include <QStringDecoder>

namespace core {

QStringList linesOf(const QString &text)
{
    QStringList lines;
    qsizetype begin = 0;
    for (qsizetype at = 0; at < text.size(); ++at) {
        if (text[at] != u'\r' && text[at] != u'\n')
            continue;
        lines.append(text.sliced(begin, at - begin));
        if (text[at] == u'\r' && at + 1 < text.size() && text[at + 1] == u'\n')
            ++at;
        begin = at + 1;
    }
    if (begin < text.size())
        lines.append(text.sliced(begin));
    return lines;
}

namespace {

QString readText(const QString &path, Encoding encoding)
{
    const QByteArray bytes = ByteFile(path).readAll();
    if (encoding == Encoding::Ansi)
        return fromAnsi(bytes);
    QStringDecoder decoder(
        encoding == Encoding::Foreign
            ? QStringConverter::encodingForData(bytes).value_or(QStringDecoder::Utf8)
            : QStringDecoder::Utf8);
    const QString text = decoder.decode(bytes);
    if (decoder.hasError() && encoding == Encoding::Foreign)
        return fromAnsi(bytes);
    if (decoder.hasError())
        throw Error(
            Error::FileFailure,
            inLanguage("'%1' no es un texto en UTF-8", "'%1' ez da UTF-8 testu bat").arg(path));
    return text;
}

} // namespace

QStringList readLines(const QString &path, Encoding encoding, LastLineEnd *last)
{
    const QString text = readText(path, encoding);
    if (last)
        *last = text.isEmpty() || text.endsWith(u'\r') || text.endsWith(u'\n')
                    ? LastLineEnd::Written
                    : LastLineEnd::Omitted;
    return linesOf(text);
}

void writeLines(const QString &path, const QStringList &lines, LastLineEnd last)
{
    QString text = lines.join("\r\n");
    if (last == LastLineEnd::Written && !lines.isEmpty())
        text += "\r\n";
    ByteFile file(path, ByteFile::Mode::Replace);
    file.append(toAnsi(text));
    file.commit();
}

void appendLine(const QString &path, const QString &line)
{
    ByteFile(path, ByteFile::Mode::Change).append(toAnsi(line) + "\r\n");
}

} // namespace core
