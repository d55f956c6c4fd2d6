#pragma once

namespace platform {

// To be called before any file is opened. From now on, what the program writes to a standard stream that is
// closed, or that nobody reads any more, goes nowhere.
void GuardStandardStreams();

}  // namespace platform
