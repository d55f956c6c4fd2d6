/*
 * Ends a raid battle: shows how it was decided, reports it to the server and hands the combined
 * result to the wire frame. OnInitialize stops the timer and starts ShowResult, which picks an
 * effect by the judge type and gives it, covered by a transition, to Report. Report sends the
 * request, and waits for the covering before it hands over, so the result needs both the server's
 * answer and the finished effect.
 */
#include "screens/battle/InGameRaidResultViewController.h"

#include "battle/enemies/EnemyController.h"
#include "battle/enemies/EnemyGroupController.h"
#include "battle/parties/Party.h"
#include "battle/units/BattleManager.h"
#include "data/user/OwnedCopies.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/ServiceLocator.h"
#include "screens/battle/Announcement.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/routing/InGameWireFrames.h"
#include "ui/input/IGameInputService.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/battles/InGameResultUseCase.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::screens {

Task<> InGameRaidResultViewController::ViewDidLoad() {
    co_await RZUIViewController::ViewDidLoad();
    // The presenter plays its effects on this layout, so it has to be there before OnInitialize.
    _layout = co_await UILayoutRaidBattleResult::Create();
    _viewDelegate->OnInitialize();
}

Task<> InGameRaidResultViewController::PlayClear(CancellationToken token) {
    return _layout->PlayWin(std::move(token));
}
Task<> InGameRaidResultViewController::PlayGameOver(CancellationToken token) {
    return _layout->PlayLose(std::move(token));
}
Task<> InGameRaidResultViewController::PlayTimeUp(CancellationToken token) {
    return _layout->PlayTimeUp(std::move(token));
}

void InGameRaidResultPresenter::OnInitialize() {
    // Ended before EndTime is read, so that the log and the result get a time that no longer runs.
    _timer->End();
    Param().InGameLog.ClearTime = static_cast<int>(_timer->EndTime());
    AsyncFlow::Run(ShowResult(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

// Nobody acts any more while a defeat is shown.
Task<> InGameRaidResultPresenter::ShowResult() {
    // Declared outside the if, so the handles last until the coroutine ends. For other outcomes
    // they stay empty and nothing is locked here.
    AutoReleaseHandle directing, noSkills, noControl;
    if (Param().JudgeType == GameOverJudgeType::PlayerPartyEliminated ||
        Param().JudgeType == GameOverJudgeType::TimeUpEscape) {
        directing = Param().InGameMediator->AutoReleaseBattleDirecting(
            battle::InGameMediatorBattleDirectingType::GameOver);
        noSkills = Param().InGameMediator->AutoReleaseIgnoreSkillExecution();
        noControl = ServiceLocator<ui::IGameInputService>::Instance()->AutoReleaseDisableControll();
    }
    // The arguments are evaluated from the inside out: PlayEffect is called before Report, so the
    // immediate part of an effect comes before the request.
    co_await RunWhileOpen(Report(CoverAfter(PlayEffect())));
}

Task<> InGameRaidResultPresenter::Report(Task<> covered) {
    // Read before the request goes out, so that they are the ids known before this battle's
    // rewards.
    auto knownIds = _userCharacters->GetAcquiredCharacterIds();
    // merge takes nodes out of its source, hence the temporary set. Characters and ornaments share
    // one set from here on.
    knownIds.merge(std::set(_userOrnaments->GetAcquiredOrnamentIds()));
    // Made once and used twice, for the request and for the analyzer, so both tell of the same
    // logs.
    const auto surveyLogModels = data::SurveyLogModelCreator::CreateSurveyLogModels(Param().UserStageDrops);
    const auto result = co_await Answer(RequestEnd(surveyLogModels));
    std::vector<data::EventScore> eventScores;
    // Scores are fetched just for a raid with a league and a score both before and after; if one
    // of the four is missing, the list stays empty.
    if (!result.BeforeLeagueId.empty() && !result.AfterLeagueId.empty() && result.BeforeEventRaidScore &&
        result.AfterEventRaidScore)
        eventScores = co_await FetchEventScores(result.BeforeLeagueId);
    // The latest point at which to wait: the request has had the time of the effect to finish, and
    // what follows must not be seen before the screen is covered.
    co_await std::move(covered);

    const auto& dungeon = usecases::Needed(result.UserDungeon);
    const auto& raid = usecases::Needed(result.UserRaidDungeon);
    _dungeonAnalyzer->RaidResult(raid.IsDefeat, IsAutoMode(), dungeon, raid, Param().UserStageDrops,
                                 CurrentFormation(), Param().InGameLog, surveyLogModels);
    // Detached and with the global token, as it may outlast this screen.
    AsyncFlow::Run(_worldMapInfoRequester->Cache(false, GlobalTask::GetCancellationToken()));
    // After a game over PlayGameOver has paused the battle already, so this must bear a second
    // call.
    PauseBattle();
    _wireFrame->EndResult(usecases::InGameRaidResultInfo{
        .Transition = _transition,
        .UserDungeon = dungeon,
        .DisplayObtainInfos = result.DisplayObtainInfos,
        .GameOverJudgeType = Param().JudgeType,
        .BeforeScore = result.BeforeEventRaidScore,
        .AfterScore = result.AfterEventRaidScore,
        .NextGoalScore = result.NextGoalScore,
        .BeforeLeagueId = result.BeforeLeagueId,
        .AfterLeagueId = result.AfterLeagueId,
        .EventItemBaseCount = result.EventItemBaseCount,
        .EventItemObtainCount = result.EventItemObtainCount,
        .EndTime = std::min(_timer->EndTime(), Param().InGameModeParam.RaidParam->TimeLimit),
        .CoinItemId = CoinItemId(*Param().UserDungeon),
        .Coin = Param().Coin,
        .Damage = Param().TotalDamage,
        .NewAcquiredIds = NewAcquiredIds(result.DisplayObtainInfos, std::move(knownIds)),
        .EventScores = std::move(eventScores),
        .LazyDiscoveryPlayer = CreateLazyDiscoveryPlayer()});
    // Last, so it isn't reached if the request or the handover throws.
    _homeContentMissionDataCache->UpdateIfMissionTriggerIsBattle();
}

Task<usecases::InGameRaidEndResultModel> InGameRaidResultPresenter::RequestEnd(
    std::vector<data::SurveyLogModel> surveyLogModels) {
    // Survey points and dropped items are both worked out from these drops.
    const auto& drops = Param().UserStageDrops;
    const auto damage = static_cast<int>(Param().TotalDamage);  // the server takes the lowest 32 bits
    return _useCase->RaidEnd(Param().UserDungeon->PlayToken, Param().Coin, damage,
                             _requestInfoTranslator->CreateSurveyPoint(drops),
                             _requestInfoTranslator->FindDropItemIds(drops), Param().InGameLog,
                             Param().BattleLog,
                             _requestInfoTranslator->LoadSurveyLog(surveyLogModels, nullptr), ScreenToken());
}

std::vector<std::string> InGameRaidResultPresenter::NewAcquiredIds(
    const std::vector<data::DisplayObtainInfo>& obtained, std::set<std::string> knownIds) const {
    std::vector<std::string> ids;
    for (const auto& info : obtained) {
        // Other kinds of items don't enter the comparison, as knownIds holds characters and
        // ornaments.
        const bool canBeNew =
            info.ItemType == data::EnumItemType::Character || info.ItemType == data::EnumItemType::Ornament;
        // Compares by MasterId but returns the UniqueId. insert also remembers what it has seen:
        // if two copies of an unknown character are obtained, the first is listed as new and the
        // second isn't.
        if (canBeNew && knownIds.insert(info.MasterId).second) ids.push_back(info.UniqueId);
    }
    return ids;
}

// What is seen

Task<> InGameRaidResultPresenter::PlayEffect() {
    // Other ways to end, such as giving up, show no effect, and Report goes on without one.
    switch (Param().JudgeType) {
        case GameOverJudgeType::PlayerPartyEliminated:
            return PlayGameOver();
        case GameOverJudgeType::DestroyBossOrItem:
            return PlayGameClear();
        case GameOverJudgeType::TimeUpEscape:
            return PlayTimeUp();
        default:
            return {};
    }
}

// Camera and gauges are dealt with at the call, before the returned task is waited for.
Task<> InGameRaidResultPresenter::PlayGameClear() {
    StopCamera();
    HideHPGauges();
    return _viewController->PlayClear(ScreenToken());
}

Task<> InGameRaidResultPresenter::PlayGameOver() {
    // The falls are waited for before the battle is paused, as a pause could hold them up; the
    // announcement then plays over the standing scene.
    co_await WaitUntilAllHaveFallen();
    PauseBattle();
    co_await _viewController->PlayGameOver(ScreenToken());
}

// Nothing is waited for before the announcement, so the bosses run off while it plays.
Task<> InGameRaidResultPresenter::PlayTimeUp() {
    Param().BattleNotification->NoticeInGameEnd();
    Param().BattlePresentationMediator->QuitBattleUI();
    HideHPGauges();
    LetBossesEscape();
    return _viewController->PlayTimeUp(ScreenToken());
}

void InGameRaidResultPresenter::HideHPGauges() const {
    for (const auto& character : Param().InGameMediator->GetPlayerParty()->PlayerMember()) {
        // A character may have no status display, so the pointer is checked.
        if (const auto gauge = character->CharacterStatusUIPresenter()) gauge->HideHPGauge();
    }
}

// Away from the party.
void InGameRaidResultPresenter::LetBossesEscape() const {
    const auto& party = Param().InGameMediator->GetPlayerParty()->PlayerMember();
    // With an empty party this is the zero vector, which the loop takes as having no base: then
    // each enemy flees from where it stands itself.
    const auto base = party.empty() ? Vector3() : party.front()->GetTransform()->Position();
    for (const auto& group : Param().EnemyMediator->EnumerateEnemyGroup()) {
        // Groups without a boss stay where they are.
        if (!group || !group->IsBossGroup()) continue;
        for (const auto& enemy : group->GetControllers()) {
            if (!enemy) continue;
            const auto origin = base == Vector3() ? enemy->GetTransform()->Position() : base;
            // Children and parent are both started without waiting, so they flee at the same time
            // and from the same origin.
            AsyncFlow::Run(enemy->ChildrenEscapeFromMap(origin, EscapeDistance, EscapeVelocity));
            AsyncFlow::Run(enemy->EscapeFromMap(origin, EscapeDistance, EscapeVelocity));
        }
    }
}

}  // namespace game::screens
