#pragma once

#include "screens/missions/MissionDescriber.h"

namespace game::data {
class MstEventSummaries;
class MstMissionGroups;
class MstMissions;
class UserMissionGroups;
struct UserMissionGroup;
}  // namespace game::data
namespace game::world {
struct IRotationDuelBattleHeldInfoGetter;
}

namespace game::screens {

// Makes the mission screen's rows of what the player's missions were when the server last told.
class MissionGroupViewModelCreator final : public Object {
public:
    static constexpr int BeginnerPriorityNum = 2;

    UIMissionGroupViewModel CreateUIMissionGroupModels() const;
    // What can be taken comes first, then the next steps of a beginner; what was taken is at the end.
    static std::vector<UIMissionViewModel> SortMissions(std::vector<UIMissionViewModel> missions);
    std::string GetRemainTimeString(const data::UserMissionGroup& userGroup) const;
    // Missions of a rotating duel end when its results are counted. None for others.
    std::optional<DateTimeOffset> GetRotationEventAggregateStartAt(
        const data::UserMissionGroup& userGroup) const;

private:
    MissionDescriber _describer;
    Inject<data::MstMissions> _mstMissions;
    Inject<data::MstMissionGroups> _mstMissionGroups;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<data::UserMissionGroups> _userMissionGroups;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<world::IRotationDuelBattleHeldInfoGetter> _rotationDuelBattleHeldInfoGetter;
};

}  // namespace game::screens
