#include "platform/log/CrashReport.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <csignal>
#include <cstdint>
#include <cstdio>
#include <cstring>

namespace platform {

namespace {

constexpr int c_mostCalls = 64;
constexpr unsigned c_patience = 30;  // seconds; a program that is broken may hang on the way
const char* s_program = "";
const char* s_commit = "";

// Memory may be in any state, so nothing here asks for some.
template <class... Args>
void Print(const char* format, Args... args) {
    char text[512];
    const int size = std::snprintf(text, sizeof text, format, args...);
    if (write(STDERR_FILENO, text, std::min<size_t>(size, sizeof text - 1)) < 0) return;
}

// Reads the line tables of the libraries, a place for each call.
void PrintLines(void* const* calls, int count) {
    static std::array<char[512], c_mostCalls> s_places;
    static std::array<char*, c_mostCalls + 4> s_arguments;
    char name[] = "llvm-symbolizer-19", isShort[] = "--pretty-print", isGnu[] = "--output-style=GNU";
    size_t used = 0;
    for (char* argument : {name, isShort, isGnu}) s_arguments[used++] = argument;
    for (int i = 0; i < count; ++i) {
        Dl_info place{};
        if (!dladdr(calls[i], &place) || !place.dli_fname) continue;
        const auto offset = static_cast<char*>(calls[i]) - static_cast<char*>(place.dli_fbase);
        std::snprintf(s_places[i], sizeof s_places[i], "\"%s\" %#tx", place.dli_fname, offset - 1);
        s_arguments[used++] = s_places[i];
    }
    s_arguments[used] = nullptr;
    posix_spawn_file_actions_t toLog;
    posix_spawn_file_actions_init(&toLog);
    posix_spawn_file_actions_adddup2(&toLog, STDERR_FILENO, STDOUT_FILENO);
    pid_t process = 0;
    if (posix_spawnp(&process, name, &toLog, nullptr, s_arguments.data(), environ) == 0)
        waitpid(process, nullptr, 0);
}

void Report(int signal) {
    alarm(c_patience);  // what follows may wait for a lock that the crash has left
    Print("%s (%s) has crashed: %s. Where it was stands below.\n", s_program, s_commit, strsignal(signal));
    static void* s_calls[c_mostCalls];
    const int count = backtrace(s_calls, c_mostCalls);
    backtrace_symbols_fd(s_calls, count, STDERR_FILENO);
    PrintLines(s_calls, count);
    raise(signal);  // now it ends as it would have
}

}  // namespace

void ReportCrashes(const char* program, const char* commit) {
    s_program = program;
    s_commit = commit;
    void* first = nullptr;
    backtrace(&first, 1);  // loads what it needs

    // An endless recursion leaves no room on the stack itself.
    static char s_stack[256 * 1024];
    const stack_t stack{.ss_sp = s_stack, .ss_flags = 0, .ss_size = sizeof s_stack};
    sigaltstack(&stack, nullptr);
    struct sigaction action {};
    action.sa_handler = Report;
    action.sa_flags = SA_ONSTACK | static_cast<int>(SA_RESETHAND);
    for (const int signal : {SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL}) sigaction(signal, &action, nullptr);
}

}  // namespace platform
