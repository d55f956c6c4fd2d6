#pragma once

#include "data/model/Social.h"
#include "data/user/RecordStore.h"

// The player's missions between two requests.
namespace game::data {

// Those of the mission screen: a group for each tab.
class UserMissionGroups final : public Object {
public:
    void Put(std::vector<UserMissionGroup> groups) { _userMissionGroups = std::move(groups); }
    void Put(UserMissionGroup group);
    const std::vector<UserMissionGroup>& GetAll() const { return _userMissionGroups; }
    const UserMissionGroup* Get(const std::string& missionGroupId) const;  // none when missing
    std::vector<UserMissionGroup> GetByType(int tabIndex) const;
    bool HasStartedFirstTimeMission() const;  // the very first one, whose reward waits

private:
    std::vector<UserMissionGroup> _userMissionGroups;
};

class UserSevenDaysMissions final : public Object {
public:
    using Shared = std::shared_ptr<UserSevenDaysMission>;

    void Put(std::vector<UserSevenDaysMission> missions);
    void Put(UserSevenDaysMission mission);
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
