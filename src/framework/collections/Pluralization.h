/*
 * Holds either one value in place or a shared array that is not changed once made, and lets
 * callers go through both in the same way with begin() and end(). A null _multi means the single
 * value counts; otherwise the array does, even with no or one element. The Create functions turn
 * missing input into nullopt, and CallAction accepts that and does nothing.
 */
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "framework/objects/Validity.h"

namespace game {

// One value or an array of them: for operations that usually have one subject and sometimes several.
template <class T>
class Pluralization {
public:
    using Array = std::shared_ptr<const std::vector<T>>;

    // Starts as an array without values, so Size() is 0 and not 1.
    Pluralization() : _multi(NoValues()) {}

    // None for a value that isn't there and for no array.
    static std::optional<Pluralization> Create(T single) {
        // Types that can't be compared with nullptr, such as int, skip the check and always give a
        // value.
        if constexpr (requires { single == nullptr; }) {
            if (single == nullptr) return std::nullopt;
        }
        return Pluralization(nullptr, std::move(single));
    }
    static std::optional<Pluralization> Create(std::optional<T> single) {
        return single ? Create(*std::move(single)) : std::nullopt;
    }
    // An empty array is still an array: the result has a value, with Size() 0.
    static std::optional<Pluralization> Create(Array multi) {
        return multi ? std::optional(Pluralization(std::move(multi), T())) : std::nullopt;
    }

    bool IsMulti() const { return _multi != nullptr; }
    const Array& Multi() const { return _multi; }
    const T& Single() const { return _single; }
    int Size() const { return _multi ? static_cast<int>(_multi->size()) : 1; }
    const T* begin() const { return _multi ? _multi->data() : &_single; }
    const T* end() const { return begin() + Size(); }

    // Appends the other's values; copies made before keep theirs.
    void Add(const Pluralization& target) {
        if (target.Size() == 0) return;
        // Only nothing plus one value gets here, and the result is a single again. A single 7 plus
        // the array {8, 9} makes 3 and goes on to a new array {7, 8, 9}.
        if (Size() + target.Size() == 1) {
            _single = *target.begin();
            _multi = nullptr;
            return;
        }
        std::vector<T> all(begin(), end());
        all.insert(all.end(), target.begin(), target.end());
        _multi = std::make_shared<const std::vector<T>>(std::move(all));
    }

private:
    static const Array& NoValues() {
        static const auto none = std::make_shared<const std::vector<T>>();
        return none;
    }
    Pluralization(Array multi, T single) : _multi(std::move(multi)), _single(std::move(single)) {}

    Array _multi;
    T _single{};
};

template <class T>
using PluralizationStructS = Pluralization<T>;
template <class T>
using PluralizationStructC = Pluralization<T>;

template <class T>
void CallAction(const std::optional<Pluralization<T>>& pluralization,
                const std::type_identity_t<std::function<void(const T&)>>& action) {
    if (!pluralization || !action) return;
    // The copy keeps the values alive while the action changes or drops the original.
    const auto kept = *pluralization;
    for (const auto& value : kept) action(value);
}

}  // namespace game
