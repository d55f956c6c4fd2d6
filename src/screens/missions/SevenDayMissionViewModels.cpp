#include "screens/missions/SevenDayMissionViewModels.h"

#include <algorithm>

#include "data/master/ProgressionAccessors.h"
#include "data/user/UserMissions.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"
#include "usecases/battles/SevenDayMissionUseCase.h"
#include "usecases/common/Items.h"

namespace game::screens {

bool SevenDayMissionViewModel::IsObtainChallengeMedal(int i) const {
    return std::ranges::find(ChallengeMedalDays, i + 1) != ChallengeMedalDays.end();
}

SevenDayMissionViewModel SevenDayMissionGroupViewModelCreator::CreateSevenDayMissionGroupModel() const {
    const auto parameter = _parameterStore->Get();
    const auto groupId = parameter ? parameter->SevenDaysMissionGroupId : std::string();
    const auto userMissions = _userSevenDaysMissions->GetAll(groupId);
    const auto* group = _mstSevenDaysMissionGroups->Get(groupId);
    return {.Missions = CreateUIMissionGroupModels(userMissions),
            .Title = group && !group->IsEmpty() ? Localization::Get(group->TitleTextId) : std::string(),
            .Deadline = GetDeadline(),
            .Description = CreateDynamicDescription(groupId),
            .ChallengeMedalDays = GetChangeMedalGetDays(userMissions)};
}

std::string SevenDayMissionGroupViewModelCreator::GetDeadline() const {
    const auto end = _useCase->GetEndDate();
    if (end == DateTimeOffset::MinValue) return {};
    return TimeUtility::FormatRemainingTimeForSevenDayMissionPage(_timeProvider->TimeOffset(), end);
}

UIMissionGroupViewModel SevenDayMissionGroupViewModelCreator::CreateUIMissionGroupModels(
    const UserMissions& userMissions) const {
    UIMissionGroupViewModel model;
    for (const auto& userMission : userMissions) {
        if (auto mission = CreateUIMissionViewModel(*userMission))
            model.Missions.push_back(std::move(*mission));
    }
    StableSort(model.Missions, [](const auto& a, const auto& b) { return a.IsReceived < b.IsReceived; });
    return model;
}

std::optional<UIMissionViewModel> SevenDayMissionGroupViewModelCreator::CreateUIMissionViewModel(
    const data::UserSevenDaysMission& userMission) const {
    const auto* mission = _mstSevenDaysMissions->Get(userMission.MissionId);
    if (!mission || mission->IsEmpty() || !mission->VignetteVariant) return std::nullopt;
    auto model = _describer.Describe(userMission, *mission);
    model.MissionTagType = data::EnumMissionTagType::SevenDays;
    model.MissionTabType = static_cast<EnumMissionTabType>(mission->Day - 1);
    return model;
}

// Of several with the highest priority the first one counts.
std::string SevenDayMissionGroupViewModelCreator::CreateDynamicDescription(const std::string& groupId) const {
    const data::SevenDaysMission* featured = nullptr;
    for (const auto& mission : _mstSevenDaysMissions->GetAll()) {
        if (mission.SevenDaysMissionGroupId != groupId || mission.Day != 1) continue;
        if (!featured || mission.Priority > featured->Priority) featured = &mission;
    }
    if (!featured) return {};
    const int count = featured->RewardItemNum;
    return Localization::Get("seven_day_mission_description_template", GetFeaturedRewardItemName(*featured),
                             count == 1 ? std::string() : "×" + std::to_string(count));
}
std::string SevenDayMissionGroupViewModelCreator::GetFeaturedRewardItemName(
    const data::SevenDaysMission& mission) const {
    const auto& reward = mission.VignetteVariant;
    return reward ? _itemNames->GetItemLocalizeName(reward->GetItemTypeOrDefault(), reward->ItemId)
                  : std::string();
}

std::vector<int> SevenDayMissionGroupViewModelCreator::GetChangeMedalGetDays(
    const UserMissions& userMissions) const {
    std::vector<int> days;
    for (const auto& userMission : userMissions) {
        const auto* mission = _mstSevenDaysMissions->Get(userMission->MissionId);
        if (!userMission->IsReceived || !mission || !mission->IsChallengeMedalMission) continue;
        if (std::ranges::find(days, mission->Day) == days.end()) days.push_back(mission->Day);
    }
    return days;
}

}  // namespace game::screens
