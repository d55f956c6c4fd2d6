#pragma once

#include <concepts>
#include <cstdint>
#include <cstring>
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

inline uint64_t HashText(std::string_view text) {
    const auto read = [&]<class Part>(Part part, size_t at) {
        std::memcpy(&part, text.data() + at, sizeof(part));
        return uint64_t{part};
    };
    const auto mix = [](uint64_t bits) {
        const auto product = static_cast<unsigned __int128>(bits) * 0x9E3779B97F4A7C15u;
        return static_cast<uint64_t>(product >> 64) ^ static_cast<uint64_t>(product);
    };
    const auto size = text.size();
    uint64_t hash = size;
    if (size >= 8) {
        for (size_t at = 0; at + 8 < size; at += 8) hash = mix(hash ^ read(uint64_t{}, at)) + 1;
        return mix(hash ^ read(uint64_t{}, size - 8));
    }
    if (size >= 4) return mix(hash ^ read(uint32_t{}, 0) << 32 ^ read(uint32_t{}, size - 4));
    for (const char c : text) hash = hash << 8 | static_cast<uint8_t>(c);
    return mix(hash + 1);
}

// How keys are hashed and compared unless a collection says otherwise. Text is found by any kind of text,
// object references by identity, also after the object's destruction. A record can state its own GetHashCode.
struct KeyHash {
    template <class T>
    size_t operator()(const T& key) const {
        if constexpr (TextLike<T>) {
            return HashText(key);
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
