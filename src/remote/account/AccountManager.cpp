/*
 * Runs the player's login and spreads the server's answer over the stores that the game reads.
 * LoginAccount fetches the answer through UserRemoteLogic, a second time if the account has just
 * been created, and then passes one model through the Store methods. Ship, items and interrupted
 * session go in before the account, whose UserId is what IsLoggedIn tests, so on a first login
 * that turns true late in the pass. Sign-in and token updates are merely passed on and touch no
 * store here.
 */
#include "remote/account/AccountManager.h"

#include "data/user/UserDataManager.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserMissions.h"
#include "data/user/UserQuickDigs.h"
#include "data/user/UserRouletteList.h"
#include "data/view/SessionRecords.h"
#include "framework/core/CodeBlockObserver.h"
#include "remote/account/LoginStores.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/account/VersionNoticeData.h"
#include "remote/worldmap/ShipDataRepository.h"

namespace game::remote {

// The repository goes on to UserDataManager, the singleton whose UserItemData a login fills; no
// reference stays here.
void AccountManager::SetInterface(Ref<data::UserItemData::Repository> repositoryUserItemData) {
    data::UserDataManager::GetInstance()->SetInterface(std::move(repositoryUserItemData));
}

// Not a coroutine: the caller gets the task of UserRemoteLogic itself, so a false result or an
// exception reaches it unchanged.
Task<bool> AccountManager::SigninAccount(CancellationToken token) {
    return _userRemoteLogic->SigninPost(std::move(token));
}

Task<> AccountManager::UpdateIdToken(std::string idToken, CancellationToken cancellationToken) {
    return _userRemoteLogic->UpdateIdToken(std::move(idToken), std::move(cancellationToken));
}

// The observer is kept as a raw pointer across the requests, so a caller that passes one must keep
// it alive until the task ends. An exception from the first request leaves before any store has
// been touched.
Task<UserLoginPostDefaultModel> AccountManager::LoginAccount(CodeBlockObserver* codeBlockObserver) {
    const auto mark = [codeBlockObserver](const char* name) {
        if (codeBlockObserver) codeBlockObserver->AddMarker(name);
    };
    mark("0-2-2(2)-0 StartLogin");
    auto model = co_await _userRemoteLogic->UserLoginPost();
    _userFixedLocationQuests->AddAndUpdate(model.UserFixedLocationQuests);
    mark("0-2-2(2)-1 LoginAccount");
    // An answer without a status doesn't equal Register and goes straight on. After Register the
    // second answer replaces the whole model, and its status isn't tested again, so a login makes
    // at most two requests. The flag stays set until CheckedAutoDataLink clears it.
    if (model.ResultStatus == data::EnumLoginResultStatus::Register) {
        model = co_await _userRemoteLogic->UserLoginPost();
        _isCheckAutoDataLink = true;
    }
    _rotationDuelBattle->Setup(model.RotationPvpScheduleParameter);
    _tutorial->UpdateTutorialStatus(model.TutorialStatus);
    // This marker is set on each login, whether or not the second request was made.
    mark("0-2-2(2)-2 Register");
    StoreWorld(model.UserWorldInfo);
    mark("0-2-2(2)-3 SetUserShip");
    data::UserDataManager::GetInstance()->UserItemData.InitializeData(model.UserItems);
    mark("0-2-2(2)-4 InitializeData");
    StoreSession(model);
    mark("0-2-2(2)-6 SetSession");
    _userStoreInfo->Set(model.UserStoreInfo);
    _lotLandmarkInfo->Set(model.LotLandmarks);
    mark("0-2-2(2)-7 SetStoreLandmark");
    StoreAccount(model);
    StoreNotices(model);
    StoreCampaigns(model);
    mark("0-2-2(2)-8 SetAccount");
    co_return model;
}

void AccountManager::StoreWorld(const data::UserWorldInfoModel& world) {
    // Without a ship in the answer a default one is stored, so that a ship from an earlier login
    // doesn't remain.
    _shipDataStorage->SetUserShip(world.UserShip.value_or(data::UserShip()));
    data::UserDataManager::GetInstance()->UserCloudSheetData.ApplyHiddenCloud(world.UserClouds);
    // Takes no argument and can work just from what is stored, so it has to follow SetUserShip.
    _shipDataStorage->AdjustUserShipPositionOnLogin();
}

// Only the first of what was interrupted is taken up again.
void AccountManager::StoreSession(const UserLoginPostDefaultModel& model) {
    // Clears first, because none of the branches may apply and an old session would then survive
    // the login. The order of the branches is the priority: an answer with both an unfinished clue
    // choice and an unread reward scenario stores the clue choice alone.
    _gameSessionStore->Remove();
    if (const auto& play = model.UnfinishedPlayDungeon) {
        _gameSessionStore->SetSession(data::SessionResumeDungeon{
            play->ResumeType.value_or(data::EnumDungeonResumeType::Resumable), play->PlayToken,
            play->UnfinishedUserDungeon.value_or(data::UserDungeon())});
    } else if (const auto& clue = model.UnfinishedSelectClue) {
        // The log arrives serialized in one field; its survey entries and cloud position are moved
        // out of the local result into the session.
        auto log = data::SurveyLogModelSerializer::Deserialize(clue->SurveyLog);
        _gameSessionStore->SetSession(data::SessionResult{.UserDungeonId = clue->UserDungeonId,
                                                          .UserClues = clue->AvailableClues,
                                                          .SurveyLogModels = std::move(log.surveyLogModels),
                                                          .CloudPosition = std::move(log.cloudPosition),
                                                          .IsReDrawClue = clue->IsReDraw});
    } else if (const auto& duel = model.UnfinishedPlayDuelBattle) {
        _gameSessionStore->SetSession(data::SessionResumeDuelBattle{
            duel->ResumeType, duel->AutoNumberingEventId, duel->Name, duel->ResumeCount});
    } else if (!model.UnreadRewardScenarioId.empty()) {
        _gameSessionStore->SetSession(data::SessionRewardScenario{model.UnreadRewardScenarioId,
                                                                  model.UnreadRewardScenarioDungeonId,
                                                                  model.UnreadRewardScenarioDungeonType});
    }
}

// Replaces the whole account, including a name given through SetUserName. Without a user in the
// answer the UserId becomes that of a default User.
void AccountManager::StoreAccount(const UserLoginPostDefaultModel& model) {
    const auto user = model.User.value_or(data::User());
    _userAccount = {.UserId = user.UserId, .UserName = user.Name, .PlayerCode = user.PlayerCode};

    // Stays freshly constructed unless an update is recommended, and is saved either way. With the
    // flag on at logins 1 and 2, off at 3 and on at 4, the stored notice is counted up twice,
    // replaced by a fresh one, then counted up once from there.
    VersionNoticeData notice;
    if (model.RecommendAppVersionUpdate) {
        notice = _versionNotice->Load();
        notice.CountUp();
    }
    _versionNotice->Save(notice);
}

void AccountManager::StoreNotices(const UserLoginPostDefaultModel& model) {
    _notifyWorldMapFlags->SetExistsLoginBonus(model.ExistsLoginBonus);
    _notifyWorldMapFlags->SetIsEndRaidQuest(model.IsEndRaidQuest);
    _notifyWorldMapIds->SetExistsEventSeasonRewardId(model.SeasonRewardRotationPvPAutoNumberingEventId);
    // With no invitees the flag turns false while the names of an earlier login stay in place, so
    // read the flag before the names.
    _notifyInviteFriend->IsInviteFriendClears = !model.InviteeUserNames.empty();
    if (!model.InviteeUserNames.empty()) _notifyInviteFriend->InviteFriendClearNames = model.InviteeUserNames;
    _worldMapBanners->SetBanners(model.Banners);
}

void AccountManager::StoreCampaigns(const UserLoginPostDefaultModel& model) {
    _userFundPasses->SetLastMonthRewardReceivable(model.IsReceiveFundPass);
    _userFixedScheduleContents->Load(model.FixedScheduleContents);
    _sevenDaysMissionParameter->Update(model.SevenDaysMissionParameter);
    _userRouletteList->AddAndUpdate(model.UserRouletteList);
    _userRouletteList->SetReceivePresentCumulativeRewardCount(model.ReceivePresentCumulativeRewardCount);
    _userQuickDigs->Initialize(model.UserQuickDig);
    // An empty id keeps the area that was stored before.
    if (!model.LastPlayAreaId.empty()) _lastChallengedArea->Update(model.LastPlayAreaId);
}

}  // namespace game::remote
