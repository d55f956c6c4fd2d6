#pragma once

#include <array>

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"

namespace game::data {

// Tells which owned copies of one kind could rise a rank now. A base of rank r needs r more copies of its
// rank, which may first be made of lower ones. From rank 5 on it takes another copy, and two more of any
// kind, all of the same rank.
class RankUpUtility {
public:
    void Clear() { *this = RankUpUtility(); }
    void Add(const std::string& itemId, int rank, bool canBeMaterial);

    // Of a base that may itself be spent as a material, or may not.
    bool CanRankUp(const std::string& itemId, int rank, bool baseCanUseMaterial) const;
    bool CanRankUpAny() const { return CanAnyBelow(TopRank); }  // with a copy that may be spent
    bool CanRankUpAnyUnder5() const { return CanAnyBelow(HighRank); }

    static constexpr int HighRank = 5;  // where the other rule begins
    static constexpr int TopRank = 7;

private:
    struct Copies {
        std::array<int, TopRank> usable{};  // by rank
        std::array<int, TopRank> kept{};    // may not be spent
    };

    static bool CanRankUp(const Copies& copies, int rank, bool baseCanUseMaterial);
    bool CanRankUpHigh(const Copies& copies, int rank) const;
    bool CanAnyBelow(int rankEnd) const;

    HashMap<std::string, Copies> _copies;
    std::array<int, TopRank> _allUsable{};
};

}  // namespace game::data
