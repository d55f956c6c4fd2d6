#pragma once

#include "data/records/Notices.h"
#include "data/records/OtherShip.h"
#include "data/records/User.h"
#include "data/rows/EventRows.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/RecordStore.h"
#include "platform/object/Object.h"

// Small pieces of the player's data, each with one holder that responses fill and screens read.
namespace game::data {

// Who plays, as the login has told.
struct UserAccount {
    std::string UserId;
    std::string UserName;
    std::string PlayerCode;
};

namespace device {
// What the device remembers of the account. Its file bears the name.
struct AccountInfo {
    std::string PlayerCode;
    std::string UserId;
    FIELDS(AccountInfo, PlayerCode, UserId)
};
}  // namespace device

class UserFriendParameters final : public Object {
public:
    void SetData(int friendAmount, int friendLimitAmount) {
        _friendAmount = friendAmount;
        _friendLimitAmount = friendLimitAmount;
    }
    bool IsFriendMax() const { return _friendAmount >= _friendLimitAmount; }

private:
    int _friendAmount = 0;
    int _friendLimitAmount = 0;
};

// The pages of the present box that were asked for.
class UserPresentGroups final : public Object {
public:
    void Put(std::vector<UserPresent> presents) { _userPresents = std::move(presents); }
    void Add(const std::vector<UserPresent>& presents) {
        _userPresents.insert(_userPresents.end(), presents.begin(), presents.end());
    }
    std::vector<UserPresent> GetCountPresents(int count) const;  // the first ones, as many as there are

private:
    std::vector<UserPresent> _userPresents;
};

class UserFixedLocationQuestses final : public Object {
public:
    using Shared = std::shared_ptr<UserFixedLocationQuest>;

    Shared Get(const std::string& id) const;
    std::vector<Shared> GetAll() const { return Table().GetAll(); }
    void AddAndUpdate(const std::vector<UserFixedLocationQuest>& quests);  // who holds one sees the new state
    Shared GetByFixedLcationQuestId(const std::string& previousQuestId) const;

private:
    static RecordStore<UserFixedLocationQuest>& Table();
};

class UserOtherShips final : public Object {
public:
    const HashMap<std::string, OtherShip>& GetAll() const;  // by user
};

// What fixed schedules change at the moment, by schedule.
class UserFixedScheduleContents final : public Object {
public:
    using Contents = std::vector<FixedScheduleContent>;

    void Load(const Contents& contents);  // an empty list changes nothing
    Contents GetById(const std::string& id) const { return _fixedScheduleContents.GetOr(id); }
    std::vector<Contents> GetAll() const;

private:
    HashMap<std::string, Contents> _fixedScheduleContents;
};

class UserStoreInfoStore final : public Object {
public:
    const std::optional<UserStoreInfo>& Get() const { return _userStoreInfo; }
    void Set(std::optional<UserStoreInfo> userStoreInfo) { _userStoreInfo = std::move(userStoreInfo); }

private:
    std::optional<UserStoreInfo> _userStoreInfo;
};

class LotLandmarkInfo final : public Object {
public:
    std::vector<LotLandmark> GetAll() const { return _lotLandmarks; }
    void Set(std::vector<LotLandmark> lotLandmarks) { _lotLandmarks = std::move(lotLandmarks); }

private:
    std::vector<LotLandmark> _lotLandmarks;
};

// Friends who have begun to play after an invitation, and how the player's own invitation does.
class NotifyInviteFriend final : public Object {
public:
    bool IsInviteFriendClears = false;
    std::vector<std::string> InviteFriendClearNames;
    std::string InviteId;
    int Progress = 0;
    int Limit = 0;
};

class LastChallengedAreaHolder final : public Object {
public:
    const std::string& LastAreaId() const { return _lastAreaId; }
    void Update(std::string areaId) { _lastAreaId = std::move(areaId); }

private:
    std::string _lastAreaId;
};

// An entry of the list of environments that a client may play in.
struct Env {
    std::string env;
    std::string name;
    std::string description;
    std::string api_url;
    std::string master_url;
    std::string asset_url;
    std::string banner_url;
    std::string information_url;
    std::string web_url;
    std::string dungeon_screenshot_url;
    bool is_end = false;
    FIELDS(Env, env, name, description, api_url, master_url, asset_url, banner_url, information_url, web_url,
           dungeon_screenshot_url, is_end)
};

EXCEPTION(GachaTransitionInvalidTutorialProgressException, Exception);

}  // namespace game::data
