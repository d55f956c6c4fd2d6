#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>

#include "platform/object/Type.h"

namespace platform {

template <class T>
concept TextLike = std::convertible_to<const T&, std::string_view>;
template <class T>
concept ObjectReference = requires(const T& key) {
    key.GetLife();
};

// How keys are hashed and compared unless a collection says otherwise. Text is found by any kind of text,
// object references by identity, also after the object's destruction. A record can state its own GetHashCode.
struct KeyHash {
    template <class T>
    size_t operator()(const T& key) const {
        if constexpr (TextLike<T>) {
            return std::hash<std::string_view>()(key);
        } else if constexpr (ObjectReference<T>) {
            return std::hash<const void*>()(key.GetLife());
        } else if constexpr (requires { key.GetHashCode(); }) {
            return static_cast<size_t>(key.GetHashCode());
        } else if constexpr (requires { std::tuple_size<T>::value; }) {
            return std::apply(
                [this](const auto&... parts) {
                    size_t hash = 17;
                    ((hash = (hash ^ (hash >> 29)) * 0x9E3779B97F4A7C15u + (*this)(parts)), ...);
                    return hash;
                },
                key);
        } else {
            return std::hash<T>()(key);
        }
    }
};

struct KeyEqual {
    template <class A, class B>
    bool operator()(const A& a, const B& b) const {
        if constexpr (TextLike<A> && TextLike<B>) {
            return std::string_view(a) == std::string_view(b);
        } else if constexpr (ObjectReference<A> && ObjectReference<B>) {
            return a.GetLife() == b.GetLife();
        } else {
            return a == b;
        }
    }
};

// For messages.
template <class K>
std::string DescribeKey(const K& key) {
    if constexpr (TextLike<K>) {
        return "\"" + std::string(std::string_view(key)) + "\"";
    } else if constexpr (std::is_enum_v<K>) {
        return std::to_string(static_cast<int64_t>(key));
    } else if constexpr (std::is_arithmetic_v<K>) {
        return std::to_string(key);
    } else {
        return "of type " + std::string(TypeOf<K>().Name());
    }
}

}  // namespace platform
