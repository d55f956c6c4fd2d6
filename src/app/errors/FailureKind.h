#pragma once

#include <exception>

namespace game::app {

// Whether a failure is of one of the types, or of one that extends it.
template <class... Types>
bool IsAnyOf(const std::exception& failure) {
    return (dynamic_cast<const Types*>(&failure) || ...);
}
template <class... Types>
bool IsAnyOf(const std::exception_ptr& failure) {
    try {
        if (failure) std::rethrow_exception(failure);
    } catch (const std::exception& thrown) {
        return IsAnyOf<Types...>(thrown);
    } catch (...) {
    }
    return false;
}

}  // namespace game::app
