#include "platform/core/inifile.h"

#include "platform/core/bytefile.h"
#include "platform/core/codepage.h"
#include "platform/core/error.h"
#include "platform/core/filelock.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

namespace core {
namespace {

// Code page files are the rule. A text that the code page lacks, such as a path in another script,
// must come back whole: then the file is in UTF-8 and says so.
const QByteArray utf8Mark = "\xEF\xBB\xBF";

IniContent load(const QString &path)
{
    const QByteArray bytes = ByteFile(path).readAll();
    return IniContent(linesOf(bytes.startsWith(utf8Mark)
                                  ? QString::fromUtf8(bytes.sliced(utf8Mark.size()))
                                  : fromAnsi(bytes)));
}

void save(const QString &path, const IniContent &content)
{
    const QString text = content.lines().join("\r\n") + "\r\n";
    const bool ansi = ansiText(text) == text.normalized(QString::NormalizationForm_C);
    ByteFile file(path, ByteFile::Mode::Replace);
    file.append(ansi ? toAnsi(text) : utf8Mark + text.toUtf8());
    file.commit();
}

QStringView bare(QStringView text)
{
    const auto outer = [](QChar character) { return character == u' ' || character == u'\t'; };
    while (!text.isEmpty() && outer(text.front()))
        text = text.sliced(1);
    while (!text.isEmpty() && outer(text.back()))
        text.chop(1);
    return text;
}

// The name in the head of a section; nothing on all other lines.
std::optional<QStringView> sectionName(QStringView line)
{
    const QStringView head = bare(line);
    const qsizetype end = head.indexOf(u']');
    if (!head.startsWith(u'[') || end < 0)
        return {};
    return bare(head.sliced(1, end - 1));
}

// What stands before the "="; nothing on comments and lines without one.
std::optional<QStringView> keyName(QStringView line)
{
    const qsizetype end = line.indexOf(u'=');
    if (end < 0 || bare(line).startsWith(u';'))
        return {};
    return bare(line.first(end));
}

// Refuses what would come back as something else.
void check(bool good, const QString &text)
{
    if (!good || text.contains(u'\r') || text.contains(u'\n'))
        throw Error(Error::InvalidCall, inLanguage("'%1' no se puede guardar en un fichero INI",
                                                   "'%1' ezin da INI fitxategi batean gorde")
                                            .arg(text));
}

} // namespace

std::optional<IniContent::Range> IniContent::find(const QString &section) const
{
    for (qsizetype head = 0; head < lines_.size(); ++head) {
        const auto name = sectionName(lines_[head]);
        if (!name || !sameText(*name, bare(section)))
            continue;
        qsizetype end = head + 1;
        while (end < lines_.size() && !sectionName(lines_[end]))
            ++end;
        return Range{head + 1, end};
    }
    return {};
}

qsizetype IniContent::find(Range range, const QString &key) const
{
    for (qsizetype line = range.begin; line < range.end; ++line) {
        const auto name = keyName(lines_[line]);
        if (name && sameText(*name, bare(key)))
            return line;
    }
    return -1;
}

QStringList IniContent::sections() const
{
    QStringList names;
    for (const QString &line : lines_)
        if (const auto name = sectionName(line))
            names.append(name->toString());
    return names;
}

bool IniContent::hasSection(const QString &section) const
{
    return find(section).has_value();
}

QStringList IniContent::keys(const QString &section) const
{
    QStringList names;
    const Range range = find(section).value_or(Range{0, 0});
    for (qsizetype line = range.begin; line < range.end; ++line)
        if (const auto name = keyName(lines_[line]))
            names.append(name->toString());
    return names;
}

std::optional<QString> IniContent::value(const QString &section, const QString &key,
                                         Blanks blanks) const
{
    const auto range = find(section);
    const qsizetype line = range ? find(*range, key) : -1;
    if (line < 0)
        return {};
    const QStringView all = QStringView(lines_[line]).sliced(lines_[line].indexOf(u'=') + 1);
    if (blanks == Blanks::Kept)
        return all.toString();
    const QStringView value = bare(all);
    const bool quoted = value.size() > 1 && value.front() == value.back() &&
                        (value.front() == u'"' || value.front() == u'\'');
    return (quoted ? value.sliced(1, value.size() - 2) : value).toString();
}

void IniContent::set(const QString &section, const QString &key, const QString &value)
{
    check(!section.contains(u']'), section);
    check(!bare(key).isEmpty() && !key.contains(u'=') && !bare(key).startsWith(u';') &&
              !sectionName(key + "="),
          key);
    check(true, value);

    auto range = find(section);
    if (!range) {
        lines_.append("[" + section + "]");
        range = Range{lines_.size(), lines_.size()};
    }
    const qsizetype line = find(*range, key);
    if (line >= 0) {
        lines_[line] = lines_[line].left(lines_[line].indexOf(u'=') + 1) + value;
        return;
    }
    // Blank lines that part the section from the next one stay behind the new key.
    while (range->end > range->begin && bare(lines_[range->end - 1]).isEmpty())
        --range->end;
    lines_.insert(range->end, key + "=" + value);
}

void IniContent::remove(const QString &section, const QString &key)
{
    const auto range = find(section);
    const qsizetype line = range ? find(*range, key) : -1;
    if (line >= 0)
        lines_.removeAt(line);
}

IniFile::IniFile(QString path, QString installed)
    : path_(std::move(path)), installed_(std::move(installed))
{
}

IniContent IniFile::load() const
{
    if (fileExists(path_))
        return core::load(path_);
    return fileExists(installed_) ? core::load(installed_) : IniContent();
}

IniContent IniFile::read() const
{
    return Steps::silent().value([this] { return load(); });
}

QString IniFile::value(const QString &section, const QString &key, const QString &otherwise,
                       Blanks blanks) const
{
    return read().value(section, key, blanks).value_or(otherwise);
}

bool IniFile::change(const std::function<void(IniContent &)> &changes) const
{
    return Steps::silent().run([&] {
        FileLock writing;
        const QString lock = joinPath(folderName(path_), "." + fileName(path_) + ".lock");
        if (!writing.take(lock, FileLock::Kind::Exclusive, 5000))
            throw Error(Error::FileFailure);
        IniContent content = load();
        const QStringList before = content.lines();
        changes(content);
        if (content.lines() != before)
            save(path_, content);
    });
}

bool IniFile::write(const QString &section, const QString &key, const QString &value) const
{
    return change([&](IniContent &content) { content.set(section, key, value); });
}

IniFile settingsIni(const QString &name, const QString &program)
{
    return IniFile(joinPath(settingsFolder(program), name), joinPath(programFolder(), name));
}

} // namespace core
