#include "screens/missions/MissionGroupViewModelCreator.h"

#include <set>

#include "data/master/EventAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/EventRows.h"
#include "data/user/UserMissions.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"
#include "world/map/WorldMapContracts.h"

namespace game::screens {

UIMissionGroupViewModel MissionGroupViewModelCreator::CreateUIMissionGroupModels() const {
    std::vector<UIMissionViewModel> missions;
    for (const auto& userGroup : _userMissionGroups->GetAll()) {
        const auto* group = _mstMissionGroups->GetByDate(userGroup->Id, _timeProvider->TimeOffset());
        if (!group) continue;
        for (const auto& userMission : userGroup->MissionList) {
            const auto* mission = _mstMissions->Get(userMission.MissionId);
            if (!mission || mission->IsEmpty()) continue;
            auto& row = missions.emplace_back(_describer.Describe(userMission, *mission));
            row.RemainTime = GetRemainTimeString(*userGroup);
            row.MissionTagType = group->TagType;
            row.MissionTabType = static_cast<EnumMissionTabType>(group->MissionListType);
        }
    }
    return {SortMissions(std::move(missions))};
}

std::vector<UIMissionViewModel> MissionGroupViewModelCreator::SortMissions(
    std::vector<UIMissionViewModel> missions) {
    std::set<std::string> nextSteps;
    for (const auto& mission : missions) {
        if (nextSteps.size() == BeginnerPriorityNum) break;
        if (!mission.IsReceived && mission.MissionTagType == data::EnumMissionTagType::Beginner)
            nextSteps.insert(mission.Id);
    }
    const auto order = [&](const UIMissionViewModel& mission) {
        return std::tuple(mission.IsReceived, !mission.IsReceivable, !nextSteps.contains(mission.Id));
    };
    StableSort(missions, [&](const auto& a, const auto& b) { return order(a) < order(b); });
    return missions;
}

std::string MissionGroupViewModelCreator::GetRemainTimeString(const data::UserMissionGroup& userGroup) const {
    const auto reset = userGroup.ResetAtOffset();
    if (reset <= _timeProvider->TimeOffset()) return _describer.RemainTimeUntil(reset);
    return _describer.RemainTimeUntil(GetRotationEventAggregateStartAt(userGroup).value_or(reset));
}

std::optional<DateTimeOffset> MissionGroupViewModelCreator::GetRotationEventAggregateStartAt(
    const data::UserMissionGroup& userGroup) const {
    const auto* group = _mstMissionGroups->Get(userGroup.Id);
    const auto* summary = group ? _mstEventSummaries->Get(group->EventSummaryId) : nullptr;
    if (!summary || summary->Type != "rotation-pvp") return std::nullopt;
    return _rotationDuelBattleHeldInfoGetter->AggregateStartAt();
}

}  // namespace game::screens
