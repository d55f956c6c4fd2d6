#include "usecases/battles/InGameResultUseCase.h"

#include "data/rows/WorldMapRows.h"
#include "data/user/InGameNoticeDataCache.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserHolders.h"
#include "data/user/UserManager.h"
#include "data/user/UserMissions.h"
#include "data/user/UserPictureBooks.h"
#include "data/view/SessionRecords.h"
#include "framework/async/AsyncFlow.h"
#include "platform/log/Log.h"
#include "remote/account/LoginStores.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "usecases/map/LatestMainDungeon.h"
#include "world/manager/DungeonCandidateList.h"
#include "world/map/DungeonImageUploader.h"
#include "world/map/WorldMapContracts.h"

namespace game::usecases {

using services::EcosystemChangeReason;

// ---- A clear

Task<remote::InGameResultModel> InGameResultUseCase::RequestGameClear(
    data::UserDungeon userDungeon, int coin, data::SurveyPoint surveyPoint, std::vector<std::string> dropIds,
    data::InGameLog inGameLog, std::string surveyLog, std::vector<data::UserCloud> userClouds,
    data::BattleLog battleLog, std::vector<std::string> discoverySkillIds) {
    const auto response = userDungeon.IsMainDungeon()
                              ? co_await _dungeonRemoteLogic->DungeonMainEndPost(
                                    userDungeon.PlayToken, coin, std::move(surveyPoint), std::move(dropIds),
                                    std::move(inGameLog), std::move(surveyLog), std::move(userClouds),
                                    std::move(battleLog), std::move(discoverySkillIds))
                              : co_await _dungeonRemoteLogic->DungeonQuestEndPost(
                                    userDungeon.PlayToken, coin, std::move(surveyPoint), std::move(dropIds),
                                    std::move(inGameLog), std::move(surveyLog), std::move(battleLog),
                                    std::move(discoverySkillIds));
    const auto& parameter = Needed(response.UserParameter);
    const auto before = data::UserManager::GetInstance()->Parameter;

    remote::InGameResultModel result;
    FetchRankUpUserIds(response, result);
    ApplyToStores(response);
    ReceiveRewards(response, userDungeon.ClearCount == 0 && userDungeon.IsMainDungeon());
    co_await UploadQuestImage(response.ScreenshotUploadUrl);
    if (!response.InGameNotices.empty()) _inGameNoticeSetter->Add(response.InGameNotices);

    result.AddUserCharacters = response.AddUserCharacters;
    result.AddUserOrnaments = response.AddUserOrnaments;
    result.AvailableClues = response.AvailableClues;
    result.ClueHistories = response.ClueHistories;
    result.DisplayObtainInfos = response.DisplayObtainInfos;
    result.EventItemBaseCount = response.EventItemBaseCount;
    result.EventItemObtainCount = response.EventItemObtainCount;
    result.EventRanking = response.EventRanking;
    result.IsAddShop = response.IsAddShop;
    result.ObtainSurveyMedal = std::ranges::any_of(response.UserItems, [](const data::UserItem& item) {
        return item.ItemType == data::EnumItemType::SurveyMedal;
    });
    result.AddFormationUserCharacterId = response.AddFormationUserCharacterId;
    result.IsUpperSeaDifficultyLevel = before && before->DifficultyLevel != parameter.DifficultyLevel;
    co_return result;
}

// With the ranks before, so ask before the picture book changes.
void InGameResultUseCase::FetchRankUpUserIds(const remote::DungeonEndPostDefaultModel& response,
                                             remote::InGameResultModel& result) const {
    const auto fetch = [](const auto& known, const auto& entries, auto id, auto& ranks) {
        for (const auto& entry : entries) {
            const auto old = known.GetFilteredById(entry.*id);
            const int rank = old ? old->CaptureMaxRank : 0;
            if (rank < entry.CaptureMaxRank) ranks[entry.*id] = rank;
        }
    };
    fetch(*_userPictureBookCharacters, response.UserPictureBookCharacters,
          &data::UserPictureBookCharacter::CharacterId, result.RankUpCharacterUserIds);
    fetch(*_userPictureBookOrnaments, response.UserPictureBookOrnaments,
          &data::UserPictureBookOrnament::OrnamentId, result.RankUpOrnamentUserIds);
}

void InGameResultUseCase::ApplyToStores(const remote::DungeonEndPostDefaultModel& response) {
    if (response.EndDungeon) _userDungeons->UpdateUserDungeon(*response.EndDungeon);
    _userFixedLocationQuests->AddAndUpdate(response.UserFixedLocationQuests);
    _userDungeons->UpdateUserDungeons(response.DiscoveryDungeons);
    _sevenDaysMissionParameterStore->Update(response.SevenDaysMissionParameter);
    _tutorialSetter->UpdateTutorialStatus(response.TutorialStatus);
    if (!response.ExistsNextMainDungeon)
        _reachLatestMainDungeonFlagSetter->SetReachLatestMainDungeonFlag(true);
    _worldMapCheckBadgeRequesterReset->ResetSkipCounter();
}

void InGameResultUseCase::ReceiveRewards(const remote::DungeonEndPostDefaultModel& response,
                                         bool isNewMainDungeon) {
    auto grant = GrantOf(response);
    const auto& hidden = response.HiddenAddUserCharacters;
    grant.UserCharacters.insert(grant.UserCharacters.end(), hidden.begin(), hidden.end());
    if (isNewMainDungeon)
        _commonUserPropertiesSetter->UpdateMaxMainDungeon(response.UserParameter->DifficultyLevel);
    _grantReceiver->Receive(grant, EcosystemChangeReason::InGame);
}

// The clear counts without the picture, too.
Task<> InGameResultUseCase::UploadQuestImage(std::string screenshotUploadUrl) {
    if (screenshotUploadUrl.empty()) co_return;
    const auto game = GlobalTask::GetCancellationToken();
    const auto timeout = AsyncFlow::StartTimeout(UploadTimeout);
    try {
        co_await _dungeonImageUploader->UploadCachedImage(std::move(screenshotUploadUrl),
                                                          timeout.GetCancellationToken());
    } catch (const std::exception& error) {
        Log::Info("<color=red>DungeonImageUploadError: " + std::string(error.what()) + "</color>");
    }
    game.ThrowIfCancellationRequested();  // it has ended meanwhile, or started again
}

// ---- A defeat

Task<> InGameResultUseCase::RequestGameOver(std::shared_ptr<const data::UserDungeon> userDungeon) {
    if (userDungeon) {
        const auto response =
            userDungeon->IsMainDungeon()
                ? co_await _dungeonRemoteLogic->DungeonMainRetirePost(userDungeon->PlayToken)
                : co_await _dungeonRemoteLogic->DungeonQuestRetirePost(userDungeon->PlayToken);
        if (response.UserDungeon) _userDungeons->UpdateUserDungeon(*response.UserDungeon);
    }
    _worldMapCheckBadgeRequesterReset->ResetSkipCounter();
}

// ---- The first quest

Task<remote::InGameResultModel> InGameResultUseCase_TutorialMain01_01_01::RequestGameClear(
    data::UserDungeon userDungeon, int, data::SurveyPoint, std::vector<std::string>, data::InGameLog,
    std::string, std::vector<data::UserCloud>, data::BattleLog, std::vector<std::string>) {
    const auto* quest = _tutorialQuestGetter->FindInGameTutorialQuest(userDungeon);
    if (!quest) throw InvalidOperationException("The quest is none of the tutorial's");
    const auto response = co_await _tutorialRemoteLogic->TutorialEndInGameTutorialQuestPost(quest->Id);
    if (response.AddUserCharacters.empty())
        throw NotImplementedException("The tutorial's quest has brought no character");

    Grant grant;
    grant.UserParameter = Needed(response.UserParameter);
    grant.UserCharacters = response.AddUserCharacters;
    grant.UserPictureBookCharacters = response.UserPictureBookCharacters;
    grant.UserPictureBookOrnaments = response.UserPictureBookOrnaments;
    grant.UserPictureBooks = response.UserPictureBooks;
    if (response.ExplorerPowerFundPass) grant.UserFundPasses = {*response.ExplorerPowerFundPass};
    _tutorialSetter->UpdateTutorialStatus(response.TutorialStatus);
    _worldMapCheckBadgeRequesterReset->ResetSkipCounter();
    if (userDungeon.ClearCount == 0 && userDungeon.IsMainDungeon())
        _commonUserPropertiesSetter->UpdateMaxMainDungeon(grant.UserParameter->DifficultyLevel);
    _grantReceiver->Receive(grant, EcosystemChangeReason::InGame);

    const auto& character = response.AddUserCharacters.front();
    data::DisplayObtainInfo obtained;
    obtained.ItemType = data::EnumItemType::Character;
    obtained.MasterId = character.CharacterId;
    obtained.ItemNum = AddTutorialItemNum;
    obtained.UniqueId = character.Id;
    obtained.VignetteDeliveryParameterId = quest->VignetteDeliveryParameterId;
    remote::InGameResultModel result;
    result.AddUserCharacters = response.AddUserCharacters;
    result.DisplayObtainInfos = {std::move(obtained)};
    result.AddFormationUserCharacterId = response.AddFormationUserCharacterId;
    co_return result;
}

Task<> InGameResultUseCase_TutorialMain01_01_01::RequestGameOver(std::shared_ptr<const data::UserDungeon>) {
    throw NotImplementedException("The first quest can't be lost");
}

// ---- The report

std::vector<std::string> InGameResultRequestInfoTranslator::FindDropItemIds(
    const std::vector<data::UserStageDrop>& userStageDrops) {
    std::vector<std::string> ids;
    for (const auto& drop : userStageDrops) {
        if (drop.IsCube()) ids.push_back(drop.UniqueId);
    }
    return ids;
}

data::SurveyPoint InGameResultRequestInfoTranslator::CreateSurveyPoint(
    const std::vector<data::UserStageDrop>& userStageDrops) {
    data::SurveyPoint points;
    for (const auto& drop : userStageDrops) {
        const auto* found = drop.IsSurveyPoint() ? drop.UserSurveyPoint() : nullptr;
        if (!found || found->Point() <= 0) continue;
        if (found->Kind == data::EnumSurveyKind::ClawMark) points.ClawMark += found->Point();
        if (found->Kind == data::EnumSurveyKind::Sign) points.Sign += found->Point();
        points.Details.push_back(found->Detail);
    }
    return points;
}

std::string InGameResultRequestInfoTranslator::LoadSurveyLog(
    const std::vector<data::SurveyLogModel>& surveyLogModels,
    const world::DungeonCandidateList* dungeonCandidateList) const {
    std::vector<std::vector<float>> clouds;
    if (dungeonCandidateList) {
        clouds = dungeonCandidateList->GetCloudPositionList();
    } else if (const auto session = _gameSessionStore->SessionInGame()) {
        clouds = session->CloudPosition;
    }
    return data::SurveyLogModelSerializer::Serialize(surveyLogModels, std::move(clouds));
}

}  // namespace game::usecases
