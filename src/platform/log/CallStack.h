#pragma once

#include <array>
#include <string>

namespace platform {

// Where the program was. Taken as bare addresses, which costs next to nothing; the names come when somebody
// reads them.
class CallStack {
public:
    CallStack() = default;
    static CallStack Capture();  // of the caller

    bool IsEmpty() const { return _count == 0; }
    std::string Text() const;  // a line a call, the innermost first

private:
    static constexpr int c_mostCalls = 16;

    std::array<void*, c_mostCalls> _addresses;
    int _count = 0;
};

}  // namespace platform
