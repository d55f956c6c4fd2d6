#include "tests/support/ErrorWatch.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <gtest/gtest.h>

#include <array>
#include <cstring>
#include <mutex>

#include "platform/log/Log.h"
#include "platform/object/Implements.h"

extern "C" void __sanitizer_symbolize_pc(void* address, const char* format, char* text, size_t size)
    __attribute__((weak));

namespace test {

namespace {

// An optimised program knows its functions, and not their lines.
std::string FunctionAt(void* address) {
    Dl_info info;
    if (!dladdr(static_cast<char*>(address) - 1, &info) || !info.dli_sname) return {};
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : info.dli_sname;
}

struct Stack {
    const void* thrown = nullptr;
    int depth = 0;
    std::array<void*, 40> addresses;

    void Take() { depth = backtrace(addresses.data(), int(addresses.size())); }
    // Only what stands in the project.
    std::vector<std::string> Lines() const {
        std::vector<std::string> lines;
        for (int i = 0; i < depth && !__sanitizer_symbolize_pc; ++i) {
            const auto name = FunctionAt(addresses[i]);
            if (name.starts_with("game::")) lines.push_back(name.substr(0, name.find('(')));
        }
        for (int i = 0; i < depth && __sanitizer_symbolize_pc; ++i) {
            char text[400] = "";
            __sanitizer_symbolize_pc(static_cast<char*>(addresses[i]) - 1, "%s:%l %f", text, sizeof text);
            std::string line = text;
            for (const char* folder : {"src/", "tests/", "tools/", "server/"}) {
                const auto at = line.find(folder);
                const bool isOwn =
                    at != line.npos && at < line.find(' ') && line.find("ErrorWatch") == line.npos;
                if (!isOwn) continue;
                lines.push_back(line.substr(at));
                break;
            }
        }
        return lines;
    }
};

// Of the latest exceptions on all threads.
std::mutex s_stackLock;
std::array<Stack, 64> s_stacks;
size_t s_nextStack = 0;

void KeepStack(const void* thrown) {
    std::lock_guard guard(s_stackLock);
    auto& stack = s_stacks[s_nextStack++ % s_stacks.size()];
    stack.thrown = thrown;
    stack.Take();
}

}  // namespace

std::vector<std::string> StackOf(const std::exception_ptr& error) {
    const void* thrown = nullptr;
    std::memcpy(&thrown, &error, sizeof thrown);
    std::lock_guard guard(s_stackLock);
    for (size_t i = 1; i <= s_stacks.size(); ++i) {  // an address may come again: the latest counts
        const auto& stack = s_stacks[(s_nextStack + s_stacks.size() - i) % s_stacks.size()];
        if (stack.thrown == thrown) return stack.Lines();
    }
    return {};
}

class ErrorWatch::Handler final : public platform::Object,
                                  public platform::Implements<platform::ILogHandler> {
public:
    explicit Handler(platform::Ref<platform::ILogHandler> next) : _next(std::move(next)) {}

    void Handle(platform::LogEntry entry) override {
        const bool isError = entry.type != platform::LogType::Log && entry.type != platform::LogType::Warning;
        if (isError && !IsExpected(entry.Text())) Fail(entry);
        _next->Handle(std::move(entry));
    }
    const platform::Ref<platform::ILogHandler>& Next() const { return _next; }
    void Expect(std::string mention, const Line& line) {
        std::lock_guard guard(_lock);
        _expected.push_back({std::move(mention), line});
    }
    void FailForMissing() {
        std::lock_guard guard(_lock);
        for (const auto& [mention, line, hasCome] : _expected) {
            if (!hasCome)
                ADD_FAILURE_AT(line.file_name(), int(line.line()))
                    << "No error mentions \"" << mention << "\".";
        }
    }

private:
    struct Expected {
        std::string mention;
        Line line;
        bool hasCome = false;
    };

    bool IsExpected(const std::string& text) {
        std::lock_guard guard(_lock);
        for (auto& expected : _expected) {
            if (text.find(expected.mention) != text.npos) return expected.hasCome = true;
        }
        return false;
    }
    static void Fail(const platform::LogEntry& entry) {
        auto stack = entry.exception ? StackOf(entry.exception) : std::vector<std::string>();
        if (stack.empty()) {
            Stack here;
            here.Take();
            stack = here.Lines();
        }
        std::string text = entry.Text();
        for (const auto& line : stack) text += "\n    " + line;
        const std::string first = stack.empty() ? "" : stack.front();
        const auto colon = first.find(".cpp:") == first.npos ? first.npos : first.find(':');
        const std::string file = colon == first.npos ? "log" : first.substr(0, colon);
        ADD_FAILURE_AT(file.c_str(), colon == first.npos ? 0 : std::atoi(first.c_str() + colon + 1))
            << "An error was logged. " << text;
    }

    platform::Ref<platform::ILogHandler> _next;
    std::mutex _lock;
    std::vector<Expected> _expected;
};

ErrorWatch::ErrorWatch() : _handler(platform::New<Handler>(platform::Log::Handler())) {
    platform::Log::SetHandler(_handler);
}

ErrorWatch::~ErrorWatch() {
    _handler->FailForMissing();
    const bool isOurs = platform::Log::Handler().Get() == static_cast<platform::ILogHandler*>(_handler.Get());
    if (isOurs) platform::Log::SetHandler(_handler->Next());
}

void ErrorWatch::Expect(std::string mention, Line line) { _handler->Expect(std::move(mention), line); }

}  // namespace test

// Every throw of the program comes here first.
extern "C" __attribute__((noreturn)) void __cxa_throw(void* thrown, std::type_info* type,
                                                      void (*destroy)(void*)) {
    using Throw = void (*)(void*, std::type_info*, void (*)(void*));
    static const auto next = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
    test::KeepStack(thrown);
    next(thrown, type, destroy);
    __builtin_unreachable();
}
