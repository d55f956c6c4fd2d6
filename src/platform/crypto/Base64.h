#pragma once

#include <string>
#include <string_view>

#include "platform/file/Bytes.h"

namespace platform {

std::string ToBase64(ByteView data);
// Blanks and line ends between the characters don't count. Throws FormatException.
Bytes FromBase64(std::string_view text);

}  // namespace platform
