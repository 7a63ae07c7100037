#include "platform/core/notices.h"

#include <cstdio>

namespace core {
namespace {

class ErrorStreamNotices : public Notices {
public:
    Answer show(const Notice &notice) override
    {
        const QString line =
            notice.title.isEmpty() ? notice.text : notice.title + ": " + notice.text;
        std::fprintf(stderr, "%s\n", line.toLocal8Bit().constData());
        return notice.preset;
    }
};

} // namespace

Notices &notices()
{
    static ErrorStreamNotices errorStream;
    return NoticesScope::current(errorStream);
}

} // namespace core
