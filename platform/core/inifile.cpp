#include "platform/core/inifile.h"

#include "platform/core/bytefile.h"
#include "platform/core/codepage.h"
#include "platform/core/error.h"
#include "platform/core/filelock.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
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

IniContent::IniContent(const QStringList &lines)
{
    for (const QString &line : lines) {
        if (const auto name = sectionName(line))
            add(line, name->toString());
        else
            (sections_.empty() ? before_ : sections_.back().lines).append(line);
    }
}

QStringList IniContent::lines() const
{
    QStringList all = before_;
    for (const Section &section : sections_)
        all << section.head << section.lines;
    return all;
}

IniContent::Section &IniContent::add(const QString &head, const QString &name)
{
    places_.try_emplace(name, sections_.size());
    return sections_.emplace_back(Section{head, name});
}

const IniContent::Section *IniContent::find(const QString &section) const
{
    const auto place = places_.find(bare(section));
    return place == places_.end() ? nullptr : &sections_[place->second];
}

qsizetype IniContent::Section::find(const QString &key) const
{
    for (qsizetype line = 0; line < lines.size(); ++line) {
        const auto found = keyName(lines[line]);
        if (found && sameText(*found, bare(key)))
            return line;
    }
    return -1;
}

QStringList IniContent::sections() const
{
    QStringList names;
    for (const Section &section : sections_)
        names.append(section.name);
    return names;
}

bool IniContent::hasSection(const QString &section) const
{
    return find(section) != nullptr;
}

QStringList IniContent::keys(const QString &section) const
{
    QStringList names;
    if (const Section *found = find(section))
        for (const QString &line : found->lines)
            if (const auto name = keyName(line))
                names.append(name->toString());
    return names;
}

std::optional<QString> IniContent::value(const QString &section, const QString &key,
                                         Blanks blanks) const
{
    const Section *found = find(section);
    const qsizetype line = found ? found->find(key) : -1;
    if (line < 0)
        return {};
    const QString &text = found->lines[line];
    const QStringView all = QStringView(text).sliced(text.indexOf(u'=') + 1);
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

    const auto place = places_.find(bare(section));
    Section &changed = place == places_.end() ? add("[" + section + "]", bare(section).toString())
                                              : sections_[place->second];
    const qsizetype line = changed.find(key);
    if (line >= 0) {
        QString &text = changed.lines[line];
        text = text.left(text.indexOf(u'=') + 1) + value;
        return;
    }
    // Blank lines that part the section from the next one stay behind the new key.
    qsizetype end = changed.lines.size();
    while (end > 0 && bare(changed.lines[end - 1]).isEmpty())
        --end;
    changed.lines.insert(end, key + "=" + value);
}

void IniContent::remove(const QString &section, const QString &key)
{
    const auto place = places_.find(bare(section));
    if (place == places_.end())
        return;
    Section &changed = sections_[place->second];
    if (const qsizetype line = changed.find(key); line >= 0)
        changed.lines.removeAt(line);
}

IniFile::IniFile(QString path, QString installed)
    : path_(std::move(path)), installed_(std::move(installed))
{
}

IniContent IniFile::mustRead() const
{
    if (!fileMissing(path_))
        return load(path_);
    return fileExists(installed_) ? load(installed_) : IniContent();
}

IniContent IniFile::read() const
{
    return Steps::silent().value([this] { return mustRead(); });
}

QString IniFile::value(const QString &section, const QString &key, const QString &otherwise,
                       Blanks blanks) const
{
    return read().value(section, key, blanks).value_or(otherwise);
}

bool IniFile::change(const std::function<void(IniContent &)> &changes) const
{
    return Steps::silent().run([&] { mustChange(changes); });
}

void IniFile::mustChange(const std::function<void(IniContent &)> &changes) const
{
    FileLock writing;
    const QString lock = joinPath(folderName(path_), "." + fileName(path_) + ".lock");
    if (!writing.take(lock, FileLock::Kind::Exclusive, 5000))
        throw Error(Error::FileFailure, {}, path_);
    IniContent content = mustRead();
    const QStringList before = content.lines();
    changes(content);
    if (content.lines() != before)
        save(path_, content);
}

bool IniFile::write(const QString &section, const QString &key, const QString &value) const
{
    return Steps::silent().run([&] { mustWrite(section, key, value); });
}

void IniFile::mustWrite(const QString &section, const QString &key, const QString &value) const
{
    mustChange([&](IniContent &content) { content.set(section, key, value); });
}

IniFile settingsIni(const QString &name, const QString &program)
{
    return IniFile(joinPath(settingsFolder(program), name), joinPath(programFolder(), name));
}

} // namespace core
