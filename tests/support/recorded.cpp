#include "tests/support/recorded.h"

namespace support {

core::Answer RecordedNotices::show(const core::Notice &notice)
{
    shown_.push_back(notice);
    if (notice.buttons == core::Buttons::Ok)
        return core::Answer::Ok;
    if (answers_.empty()) {
        ADD_FAILURE() << "unexpected question: " << notice.title.toStdString() << ": "
                      << notice.text.toStdString();
        return notice.preset;
    }
    const core::Answer answer = answers_.front();
    answers_.pop_front();
    return answer;
}

} // namespace support
