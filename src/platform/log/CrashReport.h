#pragma once

namespace platform {

// From now on a program that ends by a fault writes to the standard error stream where that happened, with
// files and lines where this machine can tell them, and which commit it was built from.
void ReportCrashes(const char* program, const char* commit);

}  // namespace platform
