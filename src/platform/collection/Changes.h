#pragma once

#include <string>

namespace platform {

// A cursor was moved after its collection had changed.
[[noreturn]] void ThrowChangedDuringWalk();
[[noreturn]] void ThrowKeyNotFound(const std::string& key);
[[noreturn]] void ThrowDuplicateKey(const std::string& key);
[[noreturn]] void ThrowIndexOutOfRange(long long index, size_t count);

}  // namespace platform
