#include "platform/collection/Changes.h"

#include "platform/object/Exception.h"

namespace platform {

void ThrowChangedDuringWalk() {
    throw InvalidOperationException("Collection was modified; the walk can't go on.");
}

void ThrowKeyNotFound(const std::string& key) {
    throw KeyNotFoundException("The key " + key + " is not present.");
}

void ThrowDuplicateKey(const std::string& key) {
    throw ArgumentException("The key " + key + " is present already.");
}

void ThrowIndexOutOfRange(long long index, size_t count) {
    throw ArgumentOutOfRangeException("Index " + std::to_string(index) + " is outside a list of " +
                                      std::to_string(count) + ".");
}

}  // namespace platform
