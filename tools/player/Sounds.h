#pragma once

#include <string>

// Records what is heard on each errand, or on those that are named, and writes beside it what changed when.
// False when one could not be done.
bool HearErrands(const std::string& folder, const std::string& errands);
