#include "data/user/UserMissions.h"

#include <algorithm>

#include "data/master/Mst.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/ProgressionRows.h"

namespace game::data {

std::vector<UserMissionGroups::Shared> UserMissionGroups::GetByType(int tabIndex) const {
    return _userMissionGroups.Where(
        [&](const UserMissionGroup& group) { return group.MissionListType == tabIndex; });
}
// The map asks in every frame while a reward waits, so a world without the constant is no news.
bool UserMissionGroups::HasStartedFirstTimeMission() const {
    const auto* constant = Master<ConstMasterData>().Get("FIRST_TUTORIAL_MISSION_ID", true, true);
    const auto id = constant ? std::string_view(constant->Value) : "Mission_00_Beginner_01_001";
    return _userMissionGroups.First([&](const UserMissionGroup& group) {
        return std::ranges::any_of(group.MissionList, [&](const UserMission& mission) {
            return mission.MissionId == id && !mission.IsReceived;
        });
    }) != nullptr;
}

void UserSevenDaysMissions::Put(std::vector<UserSevenDaysMission> missions) {
    for (auto& mission : missions) Put(std::move(mission));
}
std::vector<UserSevenDaysMissions::Shared> UserSevenDaysMissions::GetAll(
    const std::string& sevenDaysMissionGroupId) const {
    return _missions.Where([&](const UserSevenDaysMission& mission) {
        return mission.MissionGroupId() == sevenDaysMissionGroupId;
    });
}
std::vector<std::string> UserSevenDaysMissions::GetReceivableMissionIdByDay(
    const std::string& sevenDaysMissionGroupId, int day) const {
    std::vector<std::string> ids;
    for (const auto& mission : GetAll(sevenDaysMissionGroupId)) {
        const SevenDaysMission& master = mission->Master();
        if (mission->IsReceivable() && !master.IsEmpty() && master.Day == day) ids.push_back(master.Id);
    }
    return ids;
}
int UserSevenDaysMissions::GetMostAdvancedDay(const std::string& sevenDaysMissionGroupId) const {
    int last = 1;
    for (const auto& mission : GetAll(sevenDaysMissionGroupId)) last = std::max(last, mission->Master().Day);
    return last;
}

}  // namespace game::data
