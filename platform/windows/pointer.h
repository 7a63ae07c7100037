#pragma once

namespace windows {

// The waiting pointer, for as long as this object lives. It steps aside while a form waits for the
// user.
class WaitPointer {
public:
    WaitPointer();
    ~WaitPointer();
    WaitPointer(const WaitPointer &) = delete;
    WaitPointer &operator=(const WaitPointer &) = delete;
};

} // namespace windows
