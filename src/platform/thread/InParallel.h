#pragma once

#include <type_traits>

namespace platform {

namespace detail {
void RunInParallel(int count, void (*work)(void* context, int index), void* context);
}

// Calls work(0) to work(count - 1) on this thread and on helpers, and returns when all of it is done. For
// short work that needs the processor and throws nothing; it allocates nothing.
template <class Work>
void InParallel(int count, Work&& work) {
    using Type = std::remove_reference_t<Work>;
    detail::RunInParallel(
        count, [](void* context, int index) { (*static_cast<Type*>(context))(index); },
        const_cast<std::remove_const_t<Type>*>(&work));
}

}  // namespace platform
