#include "platform/log/StandardStreams.h"

#include <fcntl.h>
#include <unistd.h>

#include <csignal>

namespace platform {

void GuardStandardStreams() {
    // The next file that is opened takes the place of a stream that was never there, and would get its text.
    int file = open("/dev/null", O_RDWR);
    while (file >= 0 && file <= STDERR_FILENO) file = dup(file);
    if (file >= 0) close(file);
    // Writing to a reader that has gone just fails. Not ignored, since a browser would inherit that.
    std::signal(SIGPIPE, [](int) {});
}

}  // namespace platform
