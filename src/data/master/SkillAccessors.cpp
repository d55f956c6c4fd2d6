/*
 * Finds skill rows by id and rank. A skill has one row for each rank it is defined at, and ranks
 * may have gaps, so the usable lookups go through the pickers, which settle for the nearest rank
 * below. The pickers take their rows as an argument and touch no table themselves; the accessors
 * hand them the loaded master rows. The remaining searches scan the table for an exact match.
 */
#include "data/master/SkillAccessors.h"

#include <algorithm>

#include "data/master/RowSearch.h"
#include "data/rows/AllRows.h"

namespace game::data {

// With rows at ranks 1, 3 and 5, rank 4 gives the row of rank 3 and rank 0 gives the shared empty
// row. The result refers to a row in dataList, so it must not outlive those rows.
const LeaderSkill& LeaderSkillPicker::PickLowNearLeaderSkill(const std::string& leaderSkillId, int rank,
                                                             const Rows<LeaderSkill>& dataList) {
    const auto* row = HighestRank(
        dataList, [&](const auto& each) { return each.LeaderSkillId == leaderSkillId && each.Rank <= rank; });
    return row ? *row : LeaderSkill::Empty;
}

const DiscoverySkill& DiscoverySkillPicker::PickDiscoverySkill(const std::string& discoverySkillGroupId,
                                                               int rank,
                                                               const Rows<DiscoverySkill>& dataList) {
    const auto* row = HighestRank(dataList, [&](const auto& each) {
        return each.DiscoverySkillGroupId == discoverySkillGroupId && each.Rank <= rank;
    });
    return row ? *row : DiscoverySkill::Empty;
}

// There is no step down to a lower rank here: a rank without its own row gives nullptr.
const LeaderSkill* MstLeaderSkills::Get(const std::string& leaderSkillId, int rank) const {
    return Master<LeaderSkillMasterData>().GetAll().First(
        [&](const auto& row) { return row.LeaderSkillId == leaderSkillId && row.Rank == rank; });
}

// Takes the address of a reference, so the result is never nullptr; test for the empty row
// instead.
const LeaderSkill* MstLeaderSkills::GetUsable(const std::string& leaderSkillId, int rank) const {
    return &LeaderSkillPicker::PickLowNearLeaderSkill(leaderSkillId, rank,
                                                      Master<LeaderSkillMasterData>().GetAll());
}

// The pointer found turns into a bool, so one row of any rank is enough.
bool MstLeaderSkills::CanObtainLeaderSkill(const std::string& masterDataLeaderSkillId) const {
    return Master<LeaderSkillMasterData>().GetAll().First(
        [&](const auto& row) { return row.LeaderSkillId == masterDataLeaderSkillId; });
}

// Keeps the smallest rank above the given one, whatever the row order. With ranks 5, 1 and 3, rank
// 1 gives 3, and rank 5 gives no value.
std::optional<int> MstLeaderSkills::GetNextObtainableLeaderSkillRank(
    const std::string& masterDataLeaderSkillId, int rank) const {
    std::optional<int> next;
    for (const auto& row : Master<LeaderSkillMasterData>().GetAll()) {
        if (row.LeaderSkillId == masterDataLeaderSkillId && row.Rank > rank)
            next = std::min(next.value_or(row.Rank), row.Rank);
    }
    return next;
}

const DiscoverySkill* MstDiscoverySkills::GetUsable(const std::string& discoverySkillGroupId,
                                                    int rank) const {
    return &DiscoverySkillPicker::PickDiscoverySkill(discoverySkillGroupId, rank, GetAll());
}

Found<SkillObjectActionEffectFilter> MstSkillObjectActionEffectFilters::GetFilters(
    const std::string& filterId) const {
    return GetAll().Where([&](const auto& row) { return row.FilterId == filterId; });
}

// Despite its name, masterId is compared with SkillSequenceId, so several rows can match.
Found<SkillSequenceGroup> MstSkillSequenceGroups::FindBySequenceId(const std::string& masterId) const {
    return GetAll().Where([&](const auto& row) { return row.SkillSequenceId == masterId; });
}

}  // namespace game::data
