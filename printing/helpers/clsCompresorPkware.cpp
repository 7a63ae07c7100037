#include "printing/helpers/clsCompresorPkware.h"

#include "platform/core/bytefile.h"
#include "platform/core/steps.h"
#include "printing/helpers/compression.h"

namespace helpers {
namespace {

template<class Convert>
bool convert(const QString &source, const QString &target, Convert conversion)
{
    core::Steps steps{QString()};
    steps.run([&] {
        const QByteArray result = conversion(core::ByteFile(source).readAll());
        core::ByteFile file(target, core::ByteFile::Mode::Replace);
        file.append(result);
        file.commit();
    });
    return steps.ok();
}

} // namespace

bool clsCompresorPkware::bPKWExtract(const QString &sSource, const QString &sDestiny) const
{
    return convert(sSource, sDestiny, [](const QByteArray &data) { return expand(data); });
}

bool clsCompresorPkware::bPKWCompress(const QString &sSource, const QString &sDestiny) const
{
    return convert(sSource, sDestiny, [](const QByteArray &data) { return compress(data); });
}

} // namespace helpers
