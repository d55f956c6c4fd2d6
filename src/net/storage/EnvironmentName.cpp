/*
 * Lets a name through unchanged if it has only ASCII letters, digits, "-" and "_", so that "a/b"
 * or ".." can't lead a path elsewhere.
 */
#include "net/storage/EnvironmentName.h"

#include <algorithm>

#include "platform/object/Exception.h"

namespace game::net {

std::string CheckedEnvironmentName(std::string_view name) {
    // all_of is true for an empty range, which lets an empty name pass.
    const bool isPlain = std::all_of(name.begin(), name.end(), [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' ||
               c == '_';
    });
    if (!isPlain) {
        throw platform::ArgumentException("An environment's name has only letters, digits, \"-\" and \"_\".");
    }
    return std::string(name);
}

}  // namespace game::net
