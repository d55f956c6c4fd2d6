/*
 * Turns the digit strings of a ground into two flat arrays of equal size, one of cell flags and
 * one of assign flags, both indexed by x + y * Size.x. The constructor checks the strings, fills
 * the arrays and may turn them half round; afterwards the lookups only read them. The searches
 * share FindCells, whose column order decides which cell counts as the first.
 */
#include "data/mapgen/Ground.h"

#include <algorithm>

#include "platform/object/Exception.h"

namespace game::data::mapgen {

namespace {

std::optional<int> DigitOf(char c) { return c >= '0' && c <= '9' ? std::optional(c - '0') : std::nullopt; }

}  // namespace

Ground::Ground(std::string modelName, int overrideForbiddenStartCount, int overrideForbiddenEndCount,
               const std::vector<std::string>& hits, int attractRange, GroundRotateType groundRotateType,
               const std::vector<std::string>& assigns)
    : ModelName(std::move(modelName)),
      OverrideForbiddenStartCount(overrideForbiddenStartCount),
      OverrideForbiddenEndCount(overrideForbiddenEndCount),
      AttractRange(attractRange) {
    if (groundRotateType != GroundRotateType::R_0 && groundRotateType != GroundRotateType::R_180)
        throw ArgumentOutOfRangeException("groundRotateType");
    if (hits.empty() || hits.front().empty()) throw FormatException("A ground has no Hits");
    const auto width = hits.front().size();
    // Rows may be longer than the first one, and what lies beyond its width is ignored. A shorter
    // row would be read past its end below.
    for (const auto& row : hits) {
        if (row.size() < width) throw FormatException("A row of the ground's Hits is too short: " + row);
    }

    Size = {static_cast<int>(width), static_cast<int>(hits.size())};
    // Equal sizes also mean that assigns isn't empty here, so front() is valid.
    const bool hasAssigns = assigns.size() == hits.size() && assigns.front().size() == width;
    for (size_t y = 0; y < hits.size(); ++y) {
        for (size_t x = 0; x < width; ++x) {
            const auto hit = static_cast<GroundFlag>(DigitOf(hits[y][x]).value_or(0));
            const bool isOnRoute =
                hit == GroundFlag::Start || hit == GroundFlag::End || hit == GroundFlag::Route;
            // A later assigns row may still be shorter than the first; its absent cells fall back
            // like non-digits, to _ALL on the route and None elsewhere.
            const auto assign = hasAssigns && x < assigns[y].size() ? DigitOf(assigns[y][x]) : std::nullopt;
            _hits.push_back(hit);
            _assigns.push_back(assign      ? static_cast<GroundPreferentiallyAssignFlag>(*assign)
                               : isOnRoute ? GroundPreferentiallyAssignFlag::_ALL
                                           : GroundPreferentiallyAssignFlag::None);
        }
    }

    if (groundRotateType == GroundRotateType::R_180) return;
    Rotation = {0, 180, 0};
    // Reversing a flat array is a half turn: in a ground of 3 by 2, cell (0, 0) at index 0 moves
    // to index 5, which is (2, 1). Both arrays have to turn together.
    std::reverse(_hits.begin(), _hits.end());
    std::reverse(_assigns.begin(), _assigns.end());
    // After the half turn the route's ends face the other way, so Start and End change places.
    for (auto& hit : _hits) {
        if (hit == GroundFlag::Start)
            hit = GroundFlag::End;
        else if (hit == GroundFlag::End)
            hit = GroundFlag::Start;
    }
}

std::optional<GroundFlag> Ground::GetFlags(int x, int y) const {
    if (x < 0 || y < 0 || x >= Size.x || y >= Size.y) return std::nullopt;
    return _hits[x + y * Size.x];
}

template <class Match>
std::vector<Vector2Int> Ground::FindCells(Match match) const {
    std::vector<Vector2Int> cells;
    for (int x = 0; x < Size.x; ++x) {
        for (int y = 0; y < Size.y; ++y) {
            if (match(x + y * Size.x)) cells.push_back({x, y});
        }
    }
    return cells;
}

std::vector<Vector2Int> Ground::GetIndexList(GroundFlag flag) const {
    return FindCells([&](int i) { return _hits[i] == flag; });
}

std::vector<Vector2Int> Ground::GetIndexList(GroundPreferentiallyAssignFlag flag) const {
    const int wanted = static_cast<int>(flag);
    // A cell of 7 matches EncloseEnemy, as 7 & 4 is 4. None matches every cell, since nothing is
    // wanted.
    return FindCells([&](int i) { return (static_cast<int>(_assigns[i]) & wanted) == wanted; });
}

bool Ground::TryGetIndex(GroundFlag flag, Vector2Int& outPosition) const {
    const auto cells = GetIndexList(flag);
    // (0, 0) can also be a real hit, so only the return value tells whether one was found.
    outPosition = cells.empty() ? Vector2Int() : cells.front();
    return !cells.empty();
}

GroundList::GroundList(std::vector<std::shared_ptr<const Ground>> grounds) : Grounds(std::move(grounds)) {
    for (const auto& ground : Grounds) {
        if (std::find(ModelNames.begin(), ModelNames.end(), ground->ModelName) == ModelNames.end())
            ModelNames.push_back(ground->ModelName);
    }
}

}  // namespace game::data::mapgen
