#include "platform/log/CallStack.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <pthread.h>

#include <cstdint>
#include <cstdio>
#include <cstdlib>

namespace platform {

namespace {

struct StackBounds {
    uintptr_t low = 0;
    uintptr_t high = 0;
    StackBounds() {
        pthread_attr_t attributes;
        if (pthread_getattr_np(pthread_self(), &attributes) != 0) return;
        void* base = nullptr;
        size_t size = 0;
        if (pthread_attr_getstack(&attributes, &base, &size) == 0) {
            low = reinterpret_cast<uintptr_t>(base);
            high = low + size;
        }
        pthread_attr_destroy(&attributes);
    }
};

std::string NameOfCall(const void* address) {
    Dl_info place{};
    if (!dladdr(address, &place) || !place.dli_sname) return {};
    int status = 0;
    char* readable = abi::__cxa_demangle(place.dli_sname, nullptr, nullptr, &status);
    std::string name = status == 0 ? readable : place.dli_sname;
    std::free(readable);
    return name;
}

}  // namespace

// Each frame begins with the address of its caller's frame, followed by the place to return to. Frames of
// libraries that don't keep to that end the walk, since a frame must lie further up the same stack.
__attribute__((noinline, no_sanitize("address", "undefined"))) CallStack CallStack::Capture() {
    static thread_local const StackBounds bounds;
    CallStack stack;
    auto frame = reinterpret_cast<uintptr_t>(__builtin_frame_address(0));
    while (stack._count < c_mostCalls) {
        if (frame < bounds.low || frame + 2 * sizeof(void*) > bounds.high || frame % sizeof(void*)) break;
        const auto* words = reinterpret_cast<void* const*>(frame);
        if (!words[1]) break;
        stack._addresses[stack._count++] = words[1];
        const auto next = reinterpret_cast<uintptr_t>(words[0]);
        if (next <= frame) break;
        frame = next;
    }
    return stack;
}

std::string CallStack::Text() const {
    std::string text;
    for (int i = 0; i < _count; ++i) {
        const auto name = NameOfCall(_addresses[i]);
        char address[32];
        std::snprintf(address, sizeof address, "%p", _addresses[i]);
        text += (name.empty() ? std::string(address) : name) + "\n";
    }
    return text;
}

}  // namespace platform
