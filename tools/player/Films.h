#pragma once

#include <string>

// Draws what errands look like while they are run, ten pictures a second but for what stands still, in sheets
// from left to right. False when one didn't get to its end.
bool FilmErrands(const std::string& folder, const std::string& errands);
