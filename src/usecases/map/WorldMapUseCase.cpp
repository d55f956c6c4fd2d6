/*
 * Keeps the local state of the world map in step with the server and starts the dungeons on it.
 * Initialize takes the map's news from the caches or the server and passes them through UpdateData
 * and UpdateDungeons into the records. StartSurvey chooses between StartDungeon and
 * StartFreeQuest. Both share TakeStart for what their answers have in common, and
 * CreateExceptionResultData, which turns known refusals into results while other errors reach the
 * caller. Sharing, scenarios, landmark missions and friend battles are separate requests that
 * don't depend on a start.
 */
#include "usecases/map/WorldMapUseCase.h"

#include "data/master/ProgressionAccessors.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserHolders.h"
#include "data/user/UserManager.h"
#include "data/view/SurveyLog.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "remote/account/LoginStores.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/home/MissionRemoteLogic.h"
#include "remote/home/PresentRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "world/manager/DungeonCluePrepareInfo.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/QuestUpdates.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::usecases {

using data::UserDungeon;

void WorldMapUserDungeonRemover::Remove(const std::vector<UserDungeon>& dungeons) const {
    for (const auto& dungeon : dungeons) {
        // Deleting the record and hiding the marker are two separate steps, and the marker is only
        // set inactive, so each dungeon needs both.
        _userDungeons->Remove(dungeon.UserDungeonId);
        _worldMapVisualizer->SetActiveDungeon(dungeon.WorldMapAreaId, dungeon.UserDungeonId, false);
    }
}

// ---- News

Task<> WorldMapUseCase::Initialize(CancellationToken token) {
    // Without the cache nothing is loaded here, but the two closing steps at the end still run.
    if (_worldMapInfoRequester->IsUseCache()) {
        // There are two caches. If the general one is empty, the world info is requested and the
        // dungeons' cache isn't even asked; if only the dungeons' cache is empty, just the secret
        // areas are requested.
        if (const auto info = co_await _worldMapInfoRequester->GetLatestCache(token)) {
            if (const auto secret = co_await _worldMapInfoRequester->GetDungeonsCache(token)) {
                UpdateDungeons(secret->UserDungeons, secret->RemoveUserQuestDungeonIds);
                _userPictureBooks->AddAndUpdate(secret->UpdateUserPictureBooks);
            } else {
                co_await PostWorldSecretAreaInfoAndUpdateData(token);
            }
            // Runs after the dungeons are stored, so that its search for outgrown main dungeons
            // covers those as well.
            UpdateData(info);
        } else {
            co_await PostWorldInfoAndUpdateData(token);
        }
    }
    // An error in one of the requests above leaves the function before this line, so the requester
    // isn't marked complete then.
    _worldMapInfoRequester->Complete();
    _shipRepository->FlushOtherShipData(_tutorialFreeTrigger->IsActiveQuestShare1() ||
                                        _tutorialFreeTrigger->IsActiveQuestShare2());
}

Task<> WorldMapUseCase::PostWorldInfoAndUpdateData(CancellationToken token) {
    UpdateData(co_await _worldInfoGetRemoteLogic->WorldInfoPost(true, std::move(token)));
}

Task<> WorldMapUseCase::PostWorldSecretAreaInfoAndUpdateData(CancellationToken token) {
    const auto info = co_await _worldSecretAreaInfoRequester->PostSecretAreaInfo({}, std::move(token));
    UpdateDungeons(info.UserDungeons, info.RemoveUserQuestDungeonIds);
    _userPictureBooks->AddAndUpdate(info.UpdateUserPictureBooks);
}

void WorldMapUseCase::UpdateData(const std::optional<remote::WorldInfoPostDefaultModel>& info) {
    constexpr float c_radiusAroundShip = 20;
    if (!info) return;
    _notifyWorldMapFlags->SetExistsLoginBonus(info->ExistsLoginBonus);

    std::vector<std::string> outgrownIds;
    const auto& parameter = data::UserManager::GetInstance()->Parameter;
    // A main dungeon below the player's difficulty level is outgrown: at level 3, one of level 2
    // goes and one of level 3 stays. Without a user parameter none goes. The ids are only
    // collected here, so the list doesn't change while it is walked.
    for (const auto& dungeon : _userDungeons->GetUserMainDungeonList()) {
        if (parameter && dungeon->DifficultyLevel < parameter->DifficultyLevel)
            outgrownIds.push_back(dungeon->UserDungeonId);
    }
    UpdateDungeons(info->UserDungeons, outgrownIds);

    const auto& lottery = info->PositionLotteryParameter;
    // A position needs three coordinates. With fewer, or without a lottery, the search is centred
    // on the player's ship with a radius of 20.
    if (lottery && lottery->CenterPosition.size() >= 3) {
        _popUpDungeonSearchSetter->SetDungeonSearchPosAndCenter(
            data::LtoV3::ToVector3(lottery->CenterPosition), static_cast<float>(lottery->Radius));
    } else {
        _popUpDungeonSearchSetter->SetDungeonSearchPosAndCenter(_userShipPositionGetter->Position(),
                                                                c_radiusAroundShip);
    }
}

void WorldMapUseCase::UpdateDungeons(const std::vector<UserDungeon>& dungeons,
                                     const std::vector<std::string>& removeDungeonIds) {
    // Updates come before removals, so an id that is in both lists ends up removed.
    if (!dungeons.empty()) _userDungeons->UpdateUserDungeons(dungeons);
    for (const auto& id : removeDungeonIds) _userDungeons->Remove(id);
}

Task<std::optional<remote::DungeonAutoSharePostDefaultModel>> WorldMapUseCase::DiscoveryDungeonAutoShare(
    data::OtherShip info, CancellationToken token) {
    // Checked before anything is sent; the manager is checked again further down, because it may
    // be gone once the answer arrives.
    if (!_worldMapManager || !data::UserDataManager::IsInstance()) co_return std::nullopt;
    auto answer = co_await _dungeonRemoteLogic->DungeonAutoSharePost(
        info.FriendId, info.UserId, info.AutoShareableDungeon ? info.AutoShareableDungeon->ShareableId : "",
        info.IsNonPlayableUser, std::move(token));
    // Without a dungeon nothing else in the answer is applied, not even its removals.
    if (!answer.UserDungeon) co_return std::nullopt;
    _userDungeons->Add(*answer.UserDungeon);
    _userDungeonRemover->Remove(answer.RemoveUserDungeons);
    // Changes this function's own copy of the ship, which then carries the answer's shareable
    // dungeon to the map.
    info.AutoShareableDungeon = answer.AutoShareableDungeon;
    if (_worldMapManager) _worldMapManager->UpdateOtherShip(info);
    co_return answer;
}

Task<std::vector<data::DisplayObtainInfo>> WorldMapUseCase::ReadDungeonScenario(
    std::string scenarioId, std::string dungeonId, data::EnumDungeonType dungeonType,
    Ptr<world::IWorldMapDungeonPresenter> presenter, CancellationToken token) {
    auto answer =
        co_await _scenarioRemoteLogic->ScenarioReadPost(scenarioId, dungeonId, dungeonType, std::move(token));
    if (!answer.UserDungeon) co_return {};
    // Copied because the dungeon is moved away below, while its id is still needed for the
    // presenter.
    const auto id = answer.UserDungeon->UserDungeonId;
    // Asked after the wait, since the record may have gone in the meantime. Then nothing is
    // updated and no bonuses are returned, as is the case without a dungeon in the answer.
    if (_userDungeons->GetDungeonByUserDungeonId(id)->IsEmpty()) co_return {};
    _userDungeons->UpdateUserDungeon(std::move(*answer.UserDungeon));
    // The presenter gets the stored record, not the answer's, so the update above has to come
    // first. One that shows an empty dungeon is left alone.
    if (presenter && !presenter->UserDungeon()->IsEmpty())
        presenter->SetUserDungeon(_userDungeons->GetDungeonByUserDungeonId(id));
    co_return std::move(answer.ReceivedScenarioBonuses);
}

Task<> WorldMapUseCase::CompleteLandmarkMission(std::string landmarkId) {
    return _missionRemoteLogic->CompleteLandmarkMission(std::move(landmarkId));
}

// ---- Starts

static data::UserFormation CurrentFormation() {
    const auto formation = data::UserDataManager::GetInstance()->UserFormationData.CurrentFormation();
    // Falls back to the empty formation, so that callers can read its id without a check. The
    // result is a copy that later changes to the team don't touch.
    return formation ? *formation : data::UserFormation::Empty;
}

// What a start costs after campaigns. A dungeon with a cost below 1 is free, any other costs at
// least 1. Until the tutorial is completed campaigns are ignored and the full price holds.
int WorldMapUseCase::StaminaCost(const UserDungeon& userDungeon) const {
    if (userDungeon.UseStamina < 1) return 0;
    const int fraction = _tutorialTrigger->IsTutorialCompleted()
                             ? _mstCampaign->GetStaminaDiscountFraction(_timeProvider->TimeOffset(),
                                                                        userDungeon.WorldMapAreaId)
                             : 1;
    // The fraction is a divisor and the division rounds down: 15 with a fraction of 2 costs 7, and
    // 1 with a fraction of 2 would cost 0 but is raised to 1. A fraction of 0 is caught before the
    // division and also gives 1.
    return fraction == 0 ? 1 : std::max(1, userDungeon.UseStamina / fraction);
}

void WorldMapUseCase::HideMarker(const UserDungeon& userDungeon) const {
    _worldMapVisualizer->SetActiveDungeon(userDungeon.WorldMapAreaId, userDungeon.UserDungeonId, false);
}

template <class... Errors>
static bool IsAnyOf(const std::exception& exception) {
    // The casts work on pointers, so a type that doesn't match gives null and doesn't throw.
    // Classes derived from a listed error match too.
    return (dynamic_cast<const Errors*>(&exception) || ...);
}

// Sorts a failed start into the results that the caller can show. Five errors about a closed,
// removed, mismatched or unplayable quest share one result, and lack of stamina has its own.
// Nullopt means that the error is none of these and has to be thrown on.
std::optional<StartDungeonModel> WorldMapUseCase::CreateExceptionResultData(const std::exception& exception,
                                                                            const UserDungeon& userDungeon) {
    using Result = StartDungeonModel::Result;
    if (IsAnyOf<net::QuestNotOpenException, net::QuestAlreadyRemovedException,
                net::QuestDungeonTypeNonMatchException, net::QuestDungeonIdNotMatchException,
                net::QuestDungeonStatusNotPlayableException>(exception))
        return StartDungeonModel{Result::InValidByOverDueDate, userDungeon, std::nullopt};
    if (IsAnyOf<net::QuestNotEnoughStamina>(exception))
        return StartDungeonModel{Result::InValidByNotEnoughStamina, userDungeon, std::nullopt};
    return std::nullopt;
}

// What both kinds of starts bring. Gives the dungeon that is played.
template <class Response>
UserDungeon WorldMapUseCase::TakeStart(const Response& response, const UserDungeon& asked) {
    if (!response.LastPlayAreaId.empty()) _lastChallengedAreaHolder->Update(response.LastPlayAreaId);
    if (response.UserParameter) data::UserManager::GetInstance()->Parameter = response.UserParameter;
    _userFundPasses->Set(response.UserFundPasses);
    // Read without a check, so callers must have made sure that the answer holds a dungeon; both
    // return early if it doesn't.
    UserDungeon dungeon = *response.StartDungeon;
    // The server's dungeon is completed from two sources: these parts come from the dungeon that
    // was asked for, the token and the status from the answer around it.
    dungeon.LocalizeIdParts = asked.LocalizeIdParts;
    dungeon.PlayToken = response.PlayToken;
    dungeon.PlayStatus = response.PlayStatus;
    dungeon.SetupMapGenerateParam();  // nobody waits there without it
    return dungeon;
}

WorldMapUseCase::StartTask WorldMapUseCase::StartSurvey(UserDungeon userDungeon,
                                                        world::DungeonCluePrepareInfo dungeonCluePrepareInfo,
                                                        int selectedDifficultyLevel,
                                                        CancellationToken token) {
    const auto& places = dungeonCluePrepareInfo;
    auto surveyLog = data::SurveyLogModelSerializer::Serialize(places.CloudPositionList());
    // Only a free quest uses the chosen difficulty level; for all others it is dropped here.
    if (!userDungeon.IsFreeQuest())
        return StartDungeon(std::move(userDungeon), places.ExistsCloud(), places.PositionSamplingResults(),
                            std::move(surveyLog), std::move(token));
    // Copied in a statement of its own because the order in which arguments are evaluated isn't
    // fixed: read inside the call, the id could come from a dungeon that was already moved from.
    auto areaId = userDungeon.WorldMapAreaId;
    return StartFreeQuest(std::move(userDungeon), std::move(areaId), places.ExistsCloud(),
                          places.PositionSamplingResults(), std::move(surveyLog), selectedDifficultyLevel,
                          std::move(token));
}

WorldMapUseCase::StartTask WorldMapUseCase::StartDungeon(UserDungeon userDungeon, bool isExistCloud,
                                                         Samples positionSamplingResults,
                                                         std::string surveyLog, CancellationToken token) {
    // Taken once before the request, so that the analyzer is told of the same team that the server
    // got, even if the player changes it during the wait.
    const auto formation = CurrentFormation();
    try {
        const auto response = co_await _dungeonRemoteLogic->DungeonStartPost(
            userDungeon.UserDungeonId, userDungeon.Type(), formation.Id, userDungeon.Position, isExistCloud,
            StaminaCost(userDungeon), std::move(positionSamplingResults), std::move(surveyLog), token);
        // Leaves before the first local write, so a start without a dungeon changes nothing here.
        if (!response.StartDungeon) co_return std::nullopt;

        std::vector<data::UserItem> items;
        if (response.ShareTicket) items.push_back(*response.ShareTicket);
        // Collected before the ticket from the answer is stored, as the log at the end needs the
        // old count. Without a ticket the list is empty.
        const auto before = _ecosystemAnalyzer->CollectCurrentItemNums(items);
        const auto dungeon = TakeStart(response, userDungeon);
        _userItems->AddAndUpdateAll(items);
        _tutorialSetter->UpdateTutorialStatus(response.TutorialStatus);
        if (response.UserParameter) _commonUserPropertiesSetter->UpdateAssetsInfo(*response.UserParameter);
        _userDungeons->UpdateUserDungeon(dungeon);
        _dungeonAnalyzer->StartDungeon(dungeon, formation, response.MasterFixedLocationQuestId);
        _ecosystemAnalyzer->SendItemChangeLog(items, before, services::EcosystemChangeReason::InGame);
        co_return StartDungeonModel{StartDungeonModel::Result::Valid, dungeon,
                                    services::DungeonEndAnalyzeModel{response.MasterFixedLocationQuestId}};
    } catch (const std::exception& exception) {
        // Hiding the marker and making a result are decided apart. A quest that isn't removable
        // loses its marker but the error is still thrown on; one whose status isn't playable gives
        // a result but keeps its marker, as does one that costs too much stamina.
        if (IsAnyOf<net::QuestNotOpenException, net::QuestNotRemovableException,
                    net::QuestDungeonIdNotMatchException, net::QuestDungeonTypeNonMatchException,
                    net::QuestAlreadyRemovedException>(exception))
            HideMarker(userDungeon);
        auto result = CreateExceptionResultData(exception, userDungeon);
        // The bare throw passes on the caught error with its full type; throwing the variable
        // would cut it down to std::exception, and callers could no longer tell the errors apart.
        if (!result) throw;
        co_return result;
    }
}

WorldMapUseCase::StartTask WorldMapUseCase::StartFreeQuest(UserDungeon userDungeon,
                                                           std::string worldMapAreaId, bool isExistCloud,
                                                           Samples positionSamplingResults,
                                                           std::string surveyLog, int selectedDifficultyLevel,
                                                           CancellationToken token) {
    const auto formation = CurrentFormation();
    try {
        // A free quest is described to the server by its area, position, biome and section; its
        // dungeon id isn't sent.
        const auto response = co_await _dungeonRemoteLogic->DungeonFreeStartPost(
            std::move(worldMapAreaId), userDungeon.Position, userDungeon.BiomeName, formation.Id,
            isExistCloud, StaminaCost(userDungeon), userDungeon.WorldMapSectionId,
            std::move(positionSamplingResults), std::move(surveyLog), selectedDifficultyLevel, token);
        if (!response.StartDungeon) co_return std::nullopt;

        auto dungeon = TakeStart(response, userDungeon);
        // Puts back the section that was asked for over the one in the answer, before the dungeon
        // is stored, reported and returned.
        dungeon.WorldMapSectionId = userDungeon.WorldMapSectionId;
        if (response.UserParameter) _commonUserPropertiesSetter->UpdateAssetsInfo(*response.UserParameter);
        _userDungeons->UpdateUserDungeon(dungeon);
        _dungeonAnalyzer->StartDungeon(dungeon, formation, "");
        co_return StartDungeonModel{StartDungeonModel::Result::Valid, std::move(dungeon),
                                    services::DungeonEndAnalyzeModel{}};
    } catch (const std::exception& exception) {
        // Fewer errors hide the marker here than in StartDungeon: only a quest that isn't open
        // does. The other known refusals still give a result.
        if (IsAnyOf<net::QuestNotOpenException>(exception)) HideMarker(userDungeon);
        auto result = CreateExceptionResultData(exception, userDungeon);
        if (!result) throw;
        co_return result;
    }
}

Task<FriendBattleStartInfoModel> WorldMapUseCase::GetFriendBattleStartInfo(std::string friendUserId,
                                                                           CancellationToken token) {
    return _friendBattleRemoteLogic->FriendBattleInfoPost(std::move(friendUserId), std::move(token));
}

Task<StartFriendBattleModel> WorldMapUseCase::StartFriendBattle(std::string friendUserId, Vector3 friendPos,
                                                                std::string worldMapAreaId,
                                                                std::string biomeName, std::string sectionId,
                                                                CancellationToken token) {
    // The friend's id is copied, not moved, because the analyzer needs it after the request.
    auto response = co_await _friendBattleRemoteLogic->FriendBattleStartPost(
        friendUserId, friendPos, std::move(worldMapAreaId), std::move(biomeName), std::move(sectionId),
        std::move(token));
    // Reached only when the request succeeded; errors go to the caller as they are. The formation
    // is read after the wait, so it is the one current at that time.
    _dungeonAnalyzer->StartPvp(CurrentFormation(), false, friendUserId, 0, 0);
    co_return response;
}

}  // namespace game::usecases
