#include "platform/container/Factory.h"
#include "scenes/ingame/InGame.h"
#include "scenes/ingame/InGameResultScene.h"
#include "scenes/ingame/InGameStartScene.h"
#include "scenes/ingame/MainBattleManagers.h"
#include "scenes/title/MembershipFormScene.h"
#include "scenes/transitions/SceneTransitions.h"
#include "scenes/tutorial/IntroductionScenes.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/battle/InGamePvPPauseViewController.h"
#include "screens/hud/InGameMenuViewController.h"
#include "screens/marketplace/MarketplaceListViewController.h"
#include "ui/audio/AudioPlayers.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/viewkit/PageNavigationController.h"
#include "usecases/battles/InGameResultInfos.h"
#include "world/common/EntrySceneController.h"

// Where a battle's screens lead.
namespace game::scenes {

using namespace battle;
using namespace usecases;

// ---- The start and the result

void InGame::ShowInGameStart(SceneParam_InGameStart inGameStartParam) {
    EntrySubScene<InGameStartScene>(EntrySubSceneParam(EntrySceneFlag::_Default, std::move(inGameStartParam)))
        .Forget();
}

void InGame::EnterResult(BattleResultEntry param, SceneArguments arguments) {
    EntrySubScene<InGameResultScene>(
        EntrySubSceneParam(EntrySceneFlag::_Default, std::move(param), std::move(arguments)))
        .Forget();
}

void InGame::ShowInGameResult(SceneCustom_InGameResultParam inGameResultParam) {
    _inGameManager->BattleManager()->InGameEnd();
    if (const auto* entry = std::get_if<InGameEntryParam>(&BattleOf(EntryParam()))) {
        inGameResultParam.DungeonEndAnalyzeModel = entry->DungeonEndAnalyzeModel;
        inGameResultParam.DungeonCandidateList = entry->DungeonCandidateList;
        inGameResultParam.UserClouds = entry->UserClouds;
    }
    const auto dungeon = InGameEntryParamBase::Of(EntryParam()).UserDungeon;
    EnterResult(std::move(inGameResultParam), {dungeon->UserDungeonId});
}

void InGame::ShowRaidResult(InGameRaidResultParam inGameResultParam) {
    _inGameManager->BattleManager()->InGameEnd();
    const auto judge = inGameResultParam.JudgeType;
    if (judge == GameOverJudgeType::TimeUpEscape || judge == GameOverJudgeType::PlayerPartyEliminated) {
        _bgmPlayer->SetBgmVolumeScale(0.1f);  // as after each defeat
        _jinglePlayer->PlayJingle("Audio/BGM/jingle_gameover");
    } else {
        _bgmPlayer->PlayBgm("Audio/BGM/stage_clear");
    }
    EnterResult(std::move(inGameResultParam));
}

void InGame::ShowPvPResult(InGamePvPResultParam inGameResultParam) {
    _inGameManager->BattleManager()->InGameEnd();
    PvPResultEntryParam param{std::move(inGameResultParam), {}, {}};
    if (const auto* entry = std::get_if<FriendBattleEntryParam>(&BattleOf(EntryParam()))) {
        param.FriendBattleResultParam = {entry->Battle.FriendBattleChallengerRewardId,
                                         entry->Battle.FriendName};
    } else if (const auto* duel = std::get_if<DuelBattleEntryParam>(&BattleOf(EntryParam()))) {
        param.DuelBattleResultParam = {duel->Battle.BaseEventSummary, duel->Battle.AutoNumberingEventId,
                                       duel->Battle.OpponentUserName, duel->Battle.OpponentType};
    } else {
        throw ArgumentOutOfRangeException("No battle between players has been entered");
    }
    EnterResult(std::move(param));
}

// ---- The first lesson

Task<> InGame::ToIntroductionTutorial_BattleStart() {
    co_await EntrySubScene<IntroductionTutorial_BattleStart>(std::nullopt, AbandonCurrentTransition());
}

Task<> InGame::ToIntroductionTutorial_BattleEnd() {
    if (_inGameManager) _inGameManager->Exit();
    const auto transition =
        co_await CreateTransition(DescribedType<TutorialTransition>(), "TutorialTransition_2");
    if (transition) co_await transition->OnTransition_Begin(this);
    co_await Exit(
        New<world::EntrySceneController>(TypeOf<IntroductionTutorial_MembershipForm>(), EntrySubSceneParam()),
        transition);
}

// ---- Over the battle

void InGame::ShowInGameMenu(Parent modalParentController, screens::InGameMenuArgs args,
                            bool isLockRetireButton) {
    const auto menu = _menuFactory->Create(std::move(args));
    menu->IsLockRetireButton = isLockRetireButton;
    modalParentController->PresentModally(menu).Forget();
}
void InGame::ShowInGamePause(Parent modalParentController, InGamePvPResultParam param) {
    modalParentController->PresentModally(_pauseFactory->Create({std::move(param)})).Forget();
}
void InGame::EndInGameMenu(bool isRetire, const InGameResultInfo* info) {
    if (!isRetire) return;
    const auto dungeon = InGameEntryParamBase::Of(EntryParam()).UserDungeon;
    ToGlobalMenu(info ? *info : InGameResultInfo::Retire(dungeon->UserDungeonId, dungeon));
}
Task<> InGame::ToShop() {
    return _windows.ShowAndWait(PageNavigationController(), _marketplaceFactory->Create({}),
                                screens::WindowPlace::PostBare);
}

// ---- To the world map

static Ptr<ISceneTransition> TransitionOf(const BattleResult& result) {
    return std::visit(
        [](const auto& info) {
            if constexpr (requires { info.InGamePvPResultInfo; })
                return info.InGamePvPResultInfo.Transition;
            else
                return info.Transition;
        },
        result);
}

void InGame::ToGlobalMenu(BattleResult result) {
    const auto* survey = std::get_if<InGameResultInfo>(&result);
    const bool isGivenUp = survey && survey->ResultType == InGameResultType::Retire;
    if (_inGameManager) _inGameManager->Exit();
    if (const auto current = TransitionOf(result)) SetCurrentTransition(current);
    const auto next = world::MakeEntrySceneController<WorldMap>(
        EntrySubSceneParam(EntrySceneFlag::TakeOverTransition, std::move(result)));
    if (isGivenUp)
        Exit(DescribedType<MaskTransition>(), {}, next).Forget();
    else
        Exit(DescribedType<AnimationTransition>(), "ResultTransition", next).Forget();
}

}  // namespace game::scenes
