#pragma once

#include <compare>
#include <string>

#include "framework/Platform.h"

namespace game::ui {

// Where an item stands in a list.
struct RZUIIndexPath {
    int Section = 0;
    int Row = 0;

    static const RZUIIndexPath Zero, One;  // One leads from an item to the next

    auto operator<=>(const RZUIIndexPath&) const = default;
    friend RZUIIndexPath operator+(RZUIIndexPath a, RZUIIndexPath b) {
        return {a.Section + b.Section, a.Row + b.Row};
    }
    int GetHashCode() const { return Section << 16 ^ Row; }
    std::string ToString() const { return "(" + std::to_string(Section) + ", " + std::to_string(Row) + ")"; }
};
inline constexpr RZUIIndexPath RZUIIndexPath::Zero{};
inline constexpr RZUIIndexPath RZUIIndexPath::One{0, 1};

}  // namespace game::ui
