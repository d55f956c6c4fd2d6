#include "scenes/ingame/InGameResultScene.h"

#include "platform/container/Factory.h"
#include "scenes/bindings/InGameInstallers.h"
#include "scenes/ingame/BattleEntryParams.h"
#include "scenes/transitions/SceneTransitions.h"
#include "screens/battle/InGameContinueViewController.h"
#include "screens/battle/InGamePvPResultViewController.h"
#include "screens/battle/InGameRaidResultViewController.h"
#include "screens/battle/InGameResultViewController.h"
#include "screens/battle/InGameRetireViewController.h"
#include "screens/routing/Windows.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/BackKeyCover.h"
#include "ui/viewkit/PageNavigationController.h"
#include "usecases/battles/InGameResultInfos.h"

namespace game::scenes {

using namespace battle;
using namespace usecases;

static const SceneType<InGameResultScene> s_inGameResultScene;

std::vector<Ref<IInstaller>> InGameResultScene::Installers() { return {New<InGameResultInstaller>()}; }

Task<> InGameResultScene::StartScene() {
    const auto screen = CreateScreen();
    ui::BackKeyCover::Put(screen->View()->GetSceneObject());  // nobody pauses a battle that is over
    co_await PageNavigationController()->Push(screen, true);
}

Ref<ui::RZUIViewController> InGameResultScene::CreateScreen() {
    const auto* entry = std::any_cast<BattleResultEntry>(&EntryParam());
    if (!entry) throw ArgumentException("A result's scene has been entered without a result");
    return std::visit([this](const auto& result) { return Create(result); }, *entry);
}
Ref<ui::RZUIViewController> InGameResultScene::Create(const SceneCustom_InGameResultParam& result) {
    return _resultFactory->Create({result, std::any_cast<const std::string&>(Arguments().front())});
}
Ref<ui::RZUIViewController> InGameResultScene::Create(const InGameRaidResultParam& result) {
    return _raidResultFactory->Create({result});
}
Ref<ui::RZUIViewController> InGameResultScene::Create(const PvPResultEntryParam& result) {
    const auto type = result.PvPResultParam.InGameModeParam.Type;
    if (!IsPvPBattle(type))
        throw ArgumentException("There is no such battle between players: " + EnumText(type));
    return _pvpResultFactory->Create(
        {result.PvPResultParam, result.FriendBattleResultParam, result.DuelBattleResultParam});
}

// ---- Over the result

Task<bool> InGameResultScene::ShowContinueDialog(std::shared_ptr<data::UserDungeon> userDungeon) {
    const auto dialog = _continueFactory->Create({userDungeon});
    co_await screens::PresentAndWait(PageNavigationController(), dialog);
    co_return dialog->ResultInfo.IsContinued;
}
Task<bool> InGameResultScene::ShowRetireDialog(std::shared_ptr<data::UserDungeon> userDungeon,
                                               Ptr<InGameLogger> inGameLogger) {
    const auto dialog = _retireFactory->Create({userDungeon, inGameLogger});
    co_await screens::PresentAndWait(PageNavigationController(), dialog);
    co_return dialog->ResultInfo.IsRetire;
}

Task<Ptr<ISceneTransition>> InGameResultScene::CreateResultTransition(float delayTime) {
    co_await wait::Seconds(delayTime, false, LoopTiming::Update, GetCancellationToken());
    const auto transition =
        co_await CreateTransition(DescribedType<AnimationTransition>(), "ResultTransition");
    if (!transition) co_return nullptr;
    co_await transition->OnTransition_Begin(this);
    ui::PlaySystemSe(std::string(EnumText(ui::SystemSeCue::result_transition_01)));
    co_return transition;
}
Task<Ptr<ISceneTransition>> InGameResultScene::CreateFailedTransition() {
    const auto transition = co_await CreateTransition(DescribedType<MaskTransition>());
    if (transition) co_await transition->OnTransition_Begin(this);
    co_return transition;
}
Task<> InGameResultScene::RemoveResultTransition(Ptr<ISceneTransition> transition) {
    return transition ? transition->OnTransition_End(this) : Task<>();
}

// ---- The end

void InGameResultScene::End(InGameSubSceneTransitionInfo info) {
    if (!std::exchange(_hasEnded, true)) ExitForget(std::move(info));
}
void InGameResultScene::EndResult(BattleResult result) {
    End({.SceneFrom = SceneFrom::Result, .Result = std::move(result)});
}
void InGameResultScene::ToContinue() {
    ExitForget(InGameSubSceneTransitionInfo{.SceneFrom = SceneFrom::Continued});
}

}  // namespace game::scenes
