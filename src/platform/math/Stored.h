#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "platform/math/Bounds.h"
#include "platform/math/Color.h"
#include "platform/math/Curve.h"
#include "platform/math/Quaternion.h"
#include "platform/math/Rect.h"
#include "platform/math/Vector3Int.h"
#include "platform/record/Fields.h"

// How the values of this folder stand in records: vectors, rotations and rectangles as lists of their numbers
// in order, a colour as a text that a person can read ("#ff8800", "red"), a curve as the list of its keys.
namespace platform {

namespace detail {

[[noreturn]] void ThrowWrongCount(size_t count, size_t expected);

// A struct of nothing but numbers.
template <class T, class Number>
struct StoredNumbers {
    using Form = std::vector<Number>;
    static constexpr size_t c_count = sizeof(T) / sizeof(Number);

    static T Read(const Form& numbers) {
        if (numbers.size() != c_count) ThrowWrongCount(numbers.size(), c_count);
        T value;
        std::copy(numbers.begin(), numbers.end(), reinterpret_cast<Number*>(&value));
        return value;
    }
    static Form Write(const T& value) {
        const auto* first = reinterpret_cast<const Number*>(&value);
        return Form(first, first + c_count);
    }
};

}  // namespace detail

template <>
struct StoredAs<Vector2> : detail::StoredNumbers<Vector2, float> {};
template <>
struct StoredAs<Vector3> : detail::StoredNumbers<Vector3, float> {};
template <>
struct StoredAs<Vector4> : detail::StoredNumbers<Vector4, float> {};
template <>
struct StoredAs<Quaternion> : detail::StoredNumbers<Quaternion, float> {};
template <>
struct StoredAs<Rect> : detail::StoredNumbers<Rect, float> {};
// Centre, then extents.
template <>
struct StoredAs<Bounds> : detail::StoredNumbers<Bounds, float> {};
template <>
struct StoredAs<Vector2Int> : detail::StoredNumbers<Vector2Int, int32_t> {};
template <>
struct StoredAs<Vector3Int> : detail::StoredNumbers<Vector3Int, int32_t> {};
template <>
struct StoredAs<RectInt> : detail::StoredNumbers<RectInt, int32_t> {};

template <>
struct StoredAs<Color> {
    using Form = std::string;
    static Color Read(const std::string& text);
    static std::string Write(const Color& color);
};

template <>
struct StoredAs<Curve> {
    using Form = std::vector<CurveKey>;
    static Curve Read(Form keys) { return Curve(std::move(keys)); }
    static Form Write(const Curve& curve) { return curve.Keys(); }
};

}  // namespace platform
