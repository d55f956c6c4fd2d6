#include "tools/player/Interruption.h"

#include <csignal>
#include <initializer_list>

namespace {

volatile std::sig_atomic_t s_isInterrupted = 0;

void Interrupt(int signal) {
    s_isInterrupted = 1;
    std::signal(signal, SIG_DFL);
}

}  // namespace

void HeedInterruption() {
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, Interrupt);
}
bool IsInterrupted() { return s_isInterrupted != 0; }
