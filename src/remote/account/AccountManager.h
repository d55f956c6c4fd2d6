#pragma once

#include "data/user/UserHolders.h"
#include "data/user/UserItems.h"
#include "framework/core/Singleton.h"
#include "platform/container/Inject.h"
#include "remote/account/UserModels.h"

namespace game {
class CodeBlockObserver;
}
namespace game::data {
struct IGameSessionStore;
class SevenDaysMissionParameterStore;
class UserFundPasses;
class UserQuickDigs;
class UserRouletteList;
}  // namespace game::data

namespace game::remote {

class UserRemoteLogic;
class VersionNoticeDataLocal;
struct INotifyWorldMapFlags;
struct INotifyWorldMapIds;
struct IRotationDuelBattleHeldInfoSetupper;
struct IShipDataStorage;
struct ITutorialStatusSetter;
struct IWorldMapBannerHolder;

// The player's account until the next reboot. A login fills the stores that the game works with.
class AccountManager : public Singleton<AccountManager> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    // What keeps the player's items between a login and the loading of all data.
    void SetInterface(Ref<data::UserItemData::Repository> repositoryUserItemData);

    const data::UserAccount& UserAccount() const { return _userAccount; }
    void SetUserName(std::string userName) { _userAccount.UserName = std::move(userName); }
    bool IsLoggedIn() const { return !_userAccount.UserId.empty(); }

    // An account that this login has created is logged in once more. The observer may be missing.
    Task<UserLoginPostDefaultModel> LoginAccount(CodeBlockObserver* codeBlockObserver = nullptr);
    Task<bool> SigninAccount(CancellationToken token);
    Task<> UpdateIdToken(std::string idToken, CancellationToken cancellationToken);

    // Whether the title is to look once for a save under the player's platform account.
    bool IsCheckAutoDataLink() const { return _isCheckAutoDataLink; }
    void CheckedAutoDataLink() { _isCheckAutoDataLink = false; }

private:
    void StoreWorld(const data::UserWorldInfoModel& world);
    void StoreSession(const UserLoginPostDefaultModel& model);
    void StoreAccount(const UserLoginPostDefaultModel& model);
    void StoreNotices(const UserLoginPostDefaultModel& model);
    void StoreCampaigns(const UserLoginPostDefaultModel& model);

    data::UserAccount _userAccount;
    bool _isCheckAutoDataLink = false;

    Inject<UserRemoteLogic> _userRemoteLogic;
    Inject<IShipDataStorage> _shipDataStorage;
    Inject<data::IGameSessionStore> _gameSessionStore;
    Inject<data::UserStoreInfoStore> _userStoreInfo;
    Inject<data::LotLandmarkInfo> _lotLandmarkInfo;
    Inject<VersionNoticeDataLocal> _versionNotice;
    Inject<INotifyWorldMapFlags> _notifyWorldMapFlags;
    Inject<INotifyWorldMapIds> _notifyWorldMapIds;
    Inject<data::NotifyInviteFriend> _notifyInviteFriend;
    Inject<ITutorialStatusSetter> _tutorial;
    Inject<data::UserFixedLocationQuestses> _userFixedLocationQuests;
    Inject<IWorldMapBannerHolder> _worldMapBanners;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<data::UserFixedScheduleContents> _userFixedScheduleContents;
    Inject<data::SevenDaysMissionParameterStore> _sevenDaysMissionParameter;
    Inject<IRotationDuelBattleHeldInfoSetupper> _rotationDuelBattle;
    Inject<data::UserRouletteList> _userRouletteList;
    Inject<data::UserQuickDigs> _userQuickDigs;
    Inject<data::LastChallengedAreaHolder> _lastChallengedArea;
};

}  // namespace game::remote
