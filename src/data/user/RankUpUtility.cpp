/*
 * Counts copies by kind and rank, spendable ones apart from kept ones, and answers from these
 * counts alone whether a rank-up is possible. Add has to see all copies first, since from rank 5
 * on the answer also depends on the other kinds.
 */
#include "data/user/RankUpUtility.h"

namespace game::data {

void RankUpUtility::Add(const std::string& itemId, int rank, bool canBeMaterial) {
    if (rank < 1 || rank >= TopRank) return;
    const auto place = static_cast<size_t>(rank);
    Copies& copies = _copies[itemId];
    ++(canBeMaterial ? copies.usable : copies.kept)[place];
    if (canBeMaterial) ++_allUsable[place];
}

// Carries copies upward, lower + 1 of a rank making one of the next: 4 of rank 1 make 2 of rank 2.
// A spendable base is itself counted in usable, hence the - 1; a kept one isn't.
bool RankUpUtility::CanRankUp(const Copies& copies, int rank, bool baseCanUseMaterial) {
    int made = 0;  // of the rank, out of lower copies
    for (int lower = 1; lower < rank; ++lower)
        made = (copies.usable[static_cast<size_t>(lower)] + made) / (lower + 1);
    const int usable = copies.usable[static_cast<size_t>(rank)] + made;
    return baseCanUseMaterial ? usable - 1 >= rank
                              : copies.kept[static_cast<size_t>(rank)] > 0 && usable >= rank;
}

bool RankUpUtility::CanRankUpHigh(const Copies& copies, int rank) const {
    const auto place = static_cast<size_t>(rank);
    // Both counts include the base, so 2 means one partner, and 4 leaves two more of whatever
    // kind.
    return copies.usable[place] >= 2 && _allUsable[place] >= 4;
}

bool RankUpUtility::CanRankUp(const std::string& itemId, int rank, bool baseCanUseMaterial) const {
    const Copies* copies = _copies.Find(itemId);
    if (!copies || rank < 1 || rank >= TopRank) return false;
    return rank < HighRank ? CanRankUp(*copies, rank, baseCanUseMaterial) : CanRankUpHigh(*copies, rank);
}

bool RankUpUtility::CanAnyBelow(int rankEnd) const {
    for (const auto& [itemId, copies] : _copies) {
        for (int rank = 1; rank < rankEnd; ++rank) {
            if (copies.usable[static_cast<size_t>(rank)] == 0) continue;
            if (CanRankUp(itemId, rank, true) || CanRankUp(itemId, rank, false)) return true;
        }
    }
    return false;
}

}  // namespace game::data
