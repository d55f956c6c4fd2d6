#pragma once

#include "screens/missions/MissionDescriber.h"

namespace game::data {
class MstSevenDaysMissionGroups;
class MstSevenDaysMissions;
class SevenDaysMissionParameterStore;
class UserSevenDaysMissions;
struct SevenDaysMission;
struct UserSevenDaysMission;
}  // namespace game::data
namespace game::usecases {
class SevenDayMissionUseCase;
}

namespace game::screens {

// The page of the missions of a player's first days. Each day is a tab of its own.
struct SevenDayMissionViewModel {
    UIMissionGroupViewModel Missions;
    std::string Title;
    std::string Deadline;
    std::string Description;              // names the best reward of the first day
    std::vector<int> ChallengeMedalDays;  // on which a medal was won; days count from 1

    // By tab, which counts from 0. A day without missions hasn't come yet.
    bool IsObtainChallengeMedal(int i) const;
    bool IsLock(int i) const { return Missions.SelectMissionByTabType(i).empty(); }
};

class SevenDayMissionGroupViewModelCreator final : public Object {
public:
    using UserMissions = std::vector<std::shared_ptr<data::UserSevenDaysMission>>;

    SevenDayMissionViewModel CreateSevenDayMissionGroupModel() const;
    UIMissionGroupViewModel CreateUIMissionGroupModels(const UserMissions& userMissions) const;
    // None for a mission that nobody knows.
    std::optional<UIMissionViewModel> CreateUIMissionViewModel(
        const data::UserSevenDaysMission& userMission) const;
    std::string CreateDynamicDescription(const std::string& groupId) const;
    std::vector<int> GetChangeMedalGetDays(const UserMissions& userMissions) const;

private:
    std::string GetFeaturedRewardItemName(const data::SevenDaysMission& mission) const;
    std::string GetDeadline() const;

    MissionDescriber _describer;
    Inject<data::UserSevenDaysMissions> _userSevenDaysMissions;
    Inject<data::MstSevenDaysMissions> _mstSevenDaysMissions;
    Inject<data::MstSevenDaysMissionGroups> _mstSevenDaysMissionGroups;
    Inject<data::SevenDaysMissionParameterStore> _parameterStore;
    Inject<usecases::SevenDayMissionUseCase> _useCase;
    Inject<usecases::ItemIconNameGetter> _itemNames;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
