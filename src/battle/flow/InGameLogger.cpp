/*
 * Tallies one battle's events by id and by element and works out totals from those records.
 * CountOne does the bookkeeping for all four lists. The totals are summed anew at each call and
 * not stored, so they can't drift away from the records.
 */
#include "battle/flow/InGameLogger.h"

#include <algorithm>
#include <numeric>

#include "battle/units/Character.h"

namespace game::battle {

namespace {

// One more of those that have this value in the field.
template <class Record, class Field, class Value>
void CountOne(std::vector<Record>& records, Field Record::*field, const Value& value) {
    // Looks for a record whose field equals the value and adds a new one at the end if there is
    // none. The ids a, b, a give a with 2 and b with 1.
    const auto found = std::ranges::find(records, Field(value), field);
    if (found != records.end()) {
        ++found->DestroyCount;
        return;
    }
    Record record;
    record.*field = value;
    record.DestroyCount = 1;
    records.push_back(std::move(record));
}

template <class Record>
int Sum(const std::vector<Record>& records) {
    return std::accumulate(records.begin(), records.end(), 0,
                           [](int sum, const Record& record) { return sum + record.DestroyCount; });
}

}  // namespace

int InGameLogger::DeadEnemyCount() const { return Sum(_counts.DeadEnemyCountsById); }
int InGameLogger::BreakObjectCount() const { return Sum(_counts.BreakObjectCountsById); }
int InGameLogger::DiscoveredHideCount() const {
    return _counts.DiscoveredHideBreakableObjectCount + _counts.DiscoveredHideEnemyCount +
           _counts.DiscoveredHideCoinCount;
}

void InGameLogger::AddCoin(int add) {
    _counts.Coin += add;
    ++_counts.CoinCount;
}

void InGameLogger::AddCube(int rank) {
    // The total takes any rank, so a cube outside 1 to 5 shows up only there. Ranks 4 and 5 share
    // one counter.
    ++_counts.CubeTotal;
    switch (rank) {
        case 1:
            ++_counts.CubeC;
            break;
        case 2:
            ++_counts.CubeUC;
            break;
        case 3:
            ++_counts.CubeR;
            break;
        case 4:
        case 5:
            ++_counts.CubeSR;
            break;
        default:
            break;
    }
}

void InGameLogger::AddDeadEnemyCount(const std::string& characterId, EnumElementType elementType,
                                     const std::string& uniqueId) {
    // A defeat goes into both lists, so DeadEnemyCount sums just one of them; adding both would
    // count it twice.
    CountOne(_counts.DeadEnemyCountsById, &data::DestroyEnemy::CharacterId, characterId);
    CountOne(_counts.DeadEnemyCountsByType, &data::DestroyEnemyElement::ElementType, elementType);
    if (!uniqueId.empty()) _counts.DeadEnemyUniqueIds.push_back(uniqueId);
}

void InGameLogger::AddBreakObjectCount(const std::string& ornamentId, EnumElementType elementType) {
    CountOne(_counts.BreakObjectCountsById, &data::DestroyFieldBreakable::OrnamentId, ornamentId);
    CountOne(_counts.BreakObjectCountsByType, &data::DestroyFieldBreakableElement::ElementType, elementType);
}

Ptr<BaseCharacterController> InGameLogger::GetLastDeadUserCharacter() const {
    const auto& deaths = _counts.DeadUserCharacterControllers;
    return deaths.empty() ? nullptr : deaths.back().DeadUserCharacterController;
}
// Null means either that nobody has died or that the last death had no character behind it.
Ptr<BaseCharacterController> InGameLogger::GetLastUserCharacterKiller() const {
    const auto& deaths = _counts.DeadUserCharacterControllers;
    return deaths.empty() ? nullptr : deaths.back().AttackerCharacterController;
}

}  // namespace game::battle
