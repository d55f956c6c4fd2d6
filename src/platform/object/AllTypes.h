#pragma once

#include <vector>

#include "platform/object/Type.h"

namespace platform {

// All types that were described so far, in the order of their full names.
std::vector<const Type*> AllTypes();

}  // namespace platform
