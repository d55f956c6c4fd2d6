#pragma once

// From then on Ctrl-C and SIGTERM let the program tidy up: whatever runs looks at IsInterrupted() and ends. A
// second one ends it at once.
void HeedInterruption();
bool IsInterrupted();
