#include "data/user/UserMissions.h"

#include <algorithm>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/model/GeneralRows.h"
#include "data/model/ProgressionRows.h"

namespace game::data {

void UserMissionGroups::Put(UserMissionGroup group) {
    const auto known = std::ranges::find(_userMissionGroups, group.Id, &UserMissionGroup::Id);
    if (known == _userMissionGroups.end()) {
        _userMissionGroups.push_back(std::move(group));
    } else {
        *known = std::move(group);
    }
}
const UserMissionGroup* UserMissionGroups::Get(const std::string& missionGroupId) const {
    const auto found = std::ranges::find(_userMissionGroups, missionGroupId, &UserMissionGroup::Id);
    return found == _userMissionGroups.end() ? nullptr : &*found;
}
std::vector<UserMissionGroup> UserMissionGroups::GetByType(int tabIndex) const {
    std::vector<UserMissionGroup> groups;
    std::ranges::copy_if(_userMissionGroups, std::back_inserter(groups),
                         [&](const UserMissionGroup& group) { return group.MissionListType == tabIndex; });
    return groups;
}
bool UserMissionGroups::HasStartedFirstTimeMission() const {
    const Const* constant = Master<ConstMasterData>().Get("FIRST_TUTORIAL_MISSION_ID");
    const std::string id = constant->IsEmpty() ? "Mission_00_Beginner_01_001" : constant->Value;
    for (const auto& group : _userMissionGroups) {
        for (const auto& mission : group.MissionList) {
            if (mission.MissionId == id && !mission.IsReceived) return true;
        }
    }
    return false;
}

void UserSevenDaysMissions::Put(std::vector<UserSevenDaysMission> missions) {
    for (auto& mission : missions) Put(std::move(mission));
}
void UserSevenDaysMissions::Put(UserSevenDaysMission mission) {
    const std::string id = mission.Id;
    _missions.Set(id, std::move(mission));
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
