#pragma once

#include "data/records/Social.h"
#include "data/user/RecordStore.h"
#include "platform/object/Object.h"

// The player's missions between two requests.
namespace game::data {

// Those of the mission screen: a group for each tab.
class UserMissionGroups final : public Object {
public:
    using Shared = std::shared_ptr<UserMissionGroup>;

    void Put(std::vector<UserMissionGroup> groups) {
        _userMissionGroups.SetAll(std::move(groups), &UserMissionGroup::Id);
    }
    void Put(UserMissionGroup group) { _userMissionGroups.Set(group.Id, std::move(group)); }
    std::vector<Shared> GetAll() const { return _userMissionGroups.GetAll(); }
    Shared Get(const std::string& missionGroupId) const { return _userMissionGroups.Get(missionGroupId); }
    std::vector<Shared> GetByType(int tabIndex) const;
    bool HasStartedFirstTimeMission() const;  // the very first one, whose reward waits

private:
    RecordStore<UserMissionGroup> _userMissionGroups;
};

class UserSevenDaysMissions final : public Object {
public:
    using Shared = std::shared_ptr<UserSevenDaysMission>;

    void Put(std::vector<UserSevenDaysMission> missions);
    void Put(UserSevenDaysMission mission) { _missions.Set(mission.Id, std::move(mission)); }
    Shared Get(const std::string& userSevenDaysMissionId) const {
        return _missions.Get(userSevenDaysMissionId);
    }
    std::vector<Shared> GetAll(const std::string& sevenDaysMissionGroupId) const;
    std::vector<std::string> GetReceivableMissionIdByDay(const std::string& sevenDaysMissionGroupId,
                                                         int day) const;
    int GetMostAdvancedDay(const std::string& sevenDaysMissionGroupId) const;

private:
    RecordStore<UserSevenDaysMission> _missions;
};

// Which campaign of seven days runs, and when.
class SevenDaysMissionParameterStore final : public Object {
public:
    void Update(const std::optional<SevenDaysMissionParameter>& parameter) {  // an empty one changes nothing
        if (parameter && !parameter->IsEmpty()) _sevenDaysMissionParameter = parameter;
    }
    const std::optional<SevenDaysMissionParameter>& Get() const { return _sevenDaysMissionParameter; }

private:
    std::optional<SevenDaysMissionParameter> _sevenDaysMissionParameter;
};

}  // namespace game::data
