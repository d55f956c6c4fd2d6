#pragma once

#include <sys/resource.h>

#include <csignal>

namespace test {

// No file may grow beyond this size while it lives.
class FullDisk {
public:
    explicit FullDisk(rlim_t room) : _oldHandler(std::signal(SIGXFSZ, SIG_IGN)) {
        getrlimit(RLIMIT_FSIZE, &_old);
        const rlimit full{room, _old.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    FullDisk(const FullDisk&) = delete;
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &_old);
        std::signal(SIGXFSZ, _oldHandler);
    }

private:
    rlimit _old;
    void (*_oldHandler)(int);
};

}  // namespace test
