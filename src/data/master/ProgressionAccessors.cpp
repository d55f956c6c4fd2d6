/*
 * Looks up items, tutorials, campaigns, passes, missions and roulettes in the master tables,
 * adding the type, order and period checks that a plain Get does not make. The current time is
 * passed in by the caller, so the results depend only on the arguments and the tables. Failed
 * look-ups mostly give null or an empty list, but some methods return a usable default instead.
 */
#include "data/master/ProgressionAccessors.h"

#include "data/rows/AllRows.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::data {

// Null when the row is empty or of another type. A row without an item type counts as FreeDiamond,
// so it is found only when that type is asked for.
const Item* MstItems::Get(EnumItemType type, const std::string& masterId) const {
    const auto* row = Get(masterId);
    return !row->IsEmpty() && row->ItemType.value_or(EnumItemType::FreeDiamond) == type ? row : nullptr;
}

const Item* MstItems::GetCoin() const {
    return GetAll().First([](const auto& row) { return row.Id == Item::MoneyCoinItemId; });
}

// An item that is missing or of another type gives an empty name.
std::string MstItems::GetIconName(EnumItemType type, const std::string& masterId) const {
    const auto* row = Get(type, masterId);
    return row ? row->IconId : "";
}

const AmountConvertItem* MstAmountConvertItems::GetFromBaseItemId(const std::string& baseItemId) const {
    return GetAll().First([&](const auto& row) { return row.BaseItemId == baseItemId; });
}

// Reaching the target is enough: with a target of order 5, an achieved order of 5 or 6 gives true
// and 4 gives false. An unknown target is never achieved.
bool MstTutorials::IsAchieved(const std::string& masterId, const std::string& achievedMasterId) const {
    const auto* target = Get(masterId);
    return !target->IsEmpty() && Get(achievedMasterId)->Order >= target->Order;
}

// Stricter than IsAchieved: the current tutorial must have a higher order, so a tutorial is not
// finished while it is the current one.
bool MstTutorials::IsFinished(const std::string& targetId, const std::string& currentId) const {
    return Get(targetId)->Order < Get(currentId)->Order;
}

Found<TutorialTips> MstTutorialTips::GetAllPageOfTargetTutorial(EnumTutorialType tutorialType,
                                                                const std::string& tutorialIdIndex) const {
    return GetAll().Where([&](const auto& row) {
        return row.TutorialType == tutorialType && row.TutorialId == tutorialIdIndex;
    });
}

Found<ActionLog> MstActionLogs::Gets(net::EnumActionLogType type) const {
    return GetAll().Where([&](const auto& row) { return row.Type == type; });
}

const RewardScenario* MstRewardScenarios::GetByScenarioId(const std::string& scenarioId) const {
    return Master<RewardScenarioMasterData>().GetAll().First(
        [&](const auto& row) { return row.ScenarioId == scenarioId; });
}

Found<Campaign> MstCampaign::Get(EnumCampaignType type, const DateTimeOffset& now) const {
    return GetAll().Where(
        [&](const auto& row) { return row.CampaignType == type && IsInPeriod(now, row.StartAt, row.EndAt); });
}

// CampaignTarget1 holds area ids separated by commas. When several running campaigns name the
// area, the first one found is used.
const Campaign* MstCampaign::GetStaminaCampaign(const DateTimeOffset& now, const std::string& areaId) const {
    for (const auto* row : Get(EnumCampaignType::Stamina, now)) {
        for (const auto& part : Split(row->CampaignTarget1, ",")) {
            if (part == areaId) return row;
        }
    }
    return nullptr;
}

// Gives 1 both when no campaign applies and when its value cannot be read as a number.
int MstCampaign::GetStaminaDiscountFraction(const DateTimeOffset& now, const std::string& areaId) const {
    const auto* row = GetStaminaCampaign(now, areaId);
    return row ? TryParse<int32_t>(row->CampaignValue).value_or(1) : 1;
}

Found<Campaign> MstCampaign::GetByAreaId(const std::string& areaId, const DateTimeOffset& now) const {
    return GetAll().Where([&](const auto& row) {
        if (!IsInPeriod(now, row.StartAt, row.EndAt)) return false;
        for (const auto& part : Split(row.CampaignTarget1, ",")) {
            // Spaces around an id are ignored, so "A1, A2" matches "A2".
            if (Trim(part) == areaId) return true;
        }
        return false;
    });
}

// If the periods of two passes of one type overlap, the first in the table is returned.
const FundPass* MstFundPasses::Find(EnumFundPassType type, const DateTimeOffset& now) const {
    return GetAll().First(
        [&](const auto& row) { return row.PassType == type && IsInPeriod(now, row.StartAt, row.EndAt); });
}

Found<FundPassLevel> MstFundPassLevels::GetByGroupId(const std::string& groupId) const {
    return GetAll().Where([&](const auto& row) { return row.GroupId == groupId; });
}

// A group that exists still gives null when the date lies outside its period.
const MissionGroup* MstMissionGroups::GetByDate(const std::string& masterId,
                                                const DateTimeOffset& date) const {
    const auto* row = Get(masterId);
    return IsInPeriod(date, row->StartAt, row->EndAt) ? row : nullptr;
}

const Roulette* MstRoulette::GetByGroupId(const std::string& groupId) const {
    const auto* row = GetAll().First([&](const auto& each) { return each.EngagementGroupId == groupId; });
    // Never null: callers get the shared empty row when no roulette has the group.
    return row ? row : &Roulette::Empty;
}

}  // namespace game::data
