/*
 * Runs the map scene from its start to its end and moves between it and the scenes around it. The
 * start prepares effects and the UI, opens the title or a lesson if the entry parameter asks for
 * one, pushes the map page, and otherwise opens the global menu once the map is ready. The scene
 * lying over the map is kept in _subScene, which decides whether the next one replaces it or
 * enters afresh. Battles are left for in two ways: static methods notify the root scene and
 * OnNotification does the leaving, while the member overloads exit directly and can be awaited.
 */
#include "scenes/worldmap/WorldMap.h"

#include "data/user/UserManager.h"
#include "data/view/SessionRecords.h"
#include "framework/core/LifeComponents.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/container/Factory.h"
#include "scenes/base/EntryParams.h"
#include "scenes/bindings/CommonInstallers.h"
#include "scenes/bindings/WorldMapInstallers.h"
#include "scenes/ingame/BattleEntryParams.h"
#include "scenes/title/Title.h"
#include "scenes/transitions/SceneTransitions.h"
#include "scenes/worldmap/GlobalMenu.h"
#include "scenes/worldmap/WorldMapEnemyEvent.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/worldmap/WorldMapViewController.h"
#include "services/IAppService.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/MainEffectManager.h"
#include "ui/effects/UIBlur.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/viewkit/ModalPresentationDelegates.h"
#include "ui/viewkit/PageNavigationController.h"
#include "usecases/battles/InGameResultInfos.h"
#include "world/common/EntrySceneController.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IInitializeWaiter.h"

namespace game::scenes {

// Declared without a definition, as the scenes are named here just through TypeOf.
class InGame;
class IntroductionTutorial_MembershipForm;
class IntroductionTutorial_WorldMapStart;

static const SceneType<WorldMap> s_worldMap;

// The scene

std::vector<Ref<IInstaller>> WorldMap::Installers() {
    // Calls the override of EntryParam, so the installer receives a switched parameter if there is
    // one.
    return {New<WorldMapInitializeInstaller>(EntryParam()), New<CommonInstaller>(),
            AssetInstaller::Load("Installers/TopBGInstaller"),
            AssetInstaller::Load("Installers/UI_CanvasInstaller")};
}

Task<> WorldMap::StartScene() {
    co_await GameSceneBase::StartScene();
    co_await PrepareEffects();
    ui::UIKitInitializer::Initialize(_uiBlur, _uiLayerRoot, _topBgPresenter);
    // Not awaited: it waits for the assets to load, and the start should go on meanwhile.
    CacheEffects().Forget();
    // The pointer form of any_cast gives null for another type and does not throw, so this is a
    // plain test of how the scene was entered.
    if (std::any_cast<TitleEntryParam>(&EntryParam())) {
        const auto transition = AbandonCurrentTransition();
        _subScene = co_await EntrySubScene<Title>(std::nullopt, transition);
    } else {
        AwakeInactive::ActiveAll();  // without a title to do it
        if (std::any_cast<TutorialWorldMapEntryParam>(&EntryParam()))
            co_await ToIntroductionTutorialWorldMapStart();
    }
    co_await PageNavigationController()->Push(_worldMapFactory->Create(), true);
    // The title or the lesson already lies over the map, so the global menu must not be opened on
    // top of it here.
    if (_subScene) co_return;
    // The menu comes up after the map has finished initializing, not merely after its page was
    // pushed.
    co_await wait::Until([this] { return _initializeWaiter->IsFinishWorldMap; });
    co_await ToGlobalUI();
}

Task<> WorldMap::PrepareEffects() {
    const auto effects = ui::EffectManager::GetInstance();
    co_await effects->Initialize(_globalResourceSource);
    effects->GetEffectRoot();
}

// What the map shows without warning. It is let go of with the scene.
Task<> WorldMap::CacheEffects() {
    constexpr int c_highestRank = 5;
    // Ties the wait and the preloads to the life of the scene, as this task runs on its own.
    const auto token = GetCancellationToken();
    co_await wait::Until([this] { return _initializeWaiter->IsFinishAssetLoad; }, LoopTiming::Update, token);
    const auto effects = ui::EffectManager::GetInstance();
    _effectCaches.push_back(co_await effects->PreloadEffect("WorldMap_QuestAppear", {}, {}, token));
    // Runs through ranks 1 to 5 inclusive, with the rank filled into the path as text. With the
    // one effect before and the one after, a full run leaves 7 caches.
    for (int rank = 1; rank <= c_highestRank; ++rank) {
        const auto ofRank = ui::EffectSetupParam::Create_PathFormat({std::to_string(rank)});
        _effectCaches.push_back(co_await effects->PreloadEffect("Quest_Discovery", {}, ofRank, token));
    }
    _effectCaches.push_back(co_await effects->PreloadEffect("SearchQuest_Discovery", {}, {}, token));
}

void WorldMap::UpdateScene() {
    GameSceneBase::UpdateScene();
    if (!_worldMapManager->WorldMapRoot()) return;  // its start is yet to come
    _worldMapManager->UpdateScene();
    _cloudManager->UpdateScene();
}
void WorldMap::LateUpdateScene() {
    GameSceneBase::LateUpdateScene();
    if (_worldMapManager->WorldMapRoot()) _worldMapManager->LateUpdateScene();
}

Task<> WorldMap::DestroyScene(DestroySceneType type) {
    co_await GameSceneBase::DestroyScene(type);
    // The list is emptied before the caches are disposed of, so a second call finds nothing and no
    // cache is disposed of twice.
    for (const auto& cache : std::exchange(_effectCaches, {})) cache->Dispose();
    SingletonHelper::CallEvent_DestroyAndReset("ExitWorldMap");
}

const SceneArgument& WorldMap::EntryParam() const {
    // Both sides are existing objects, so the reference stays valid after the return. A switched
    // parameter wins for whoever calls this, including StartScene and OwnEntry.
    return _switchedEntryParam.has_value() ? _switchedEntryParam : GameSceneBase::EntryParam();
}

// What lies over the map

EntrySubSceneParam WorldMap::OwnEntry(EntrySceneFlag flags) const { return {flags, EntryParam()}; }

Task<> WorldMap::ToGlobalUI() {
    // With a scene over the map, that one is exchanged and the new one gets the map's own entry
    // parameter. With none, the transition still running from the map's entry is passed on to the
    // menu, which can then finish it.
    if (_subScene) {
        _subScene = co_await ChangeSubScene<GlobalMenu>(DescribedType<TitleTransition>(), _subScene,
                                                        OwnEntry(EntrySceneFlag::TakeOverTransition));
    } else {
        const auto transition = AbandonCurrentTransition();
        _subScene = co_await EntrySubScene<GlobalMenu>(CreateCurrentEntrySubSceneParam(), transition);
    }
}

Task<> WorldMap::ToResultResumeGlobalUI() {
    // With nothing to exchange there is no place for the result transition, so the ordinary way is
    // taken.
    if (!_subScene) co_return co_await ToGlobalUI();
    const auto transition =
        co_await CreateTransition(DescribedType<AnimationTransition>(), "ResultTransition");
    // The sound is not awaited, so it plays while the scenes change.
    _sePlayer->PlaySe(ui::SystemSeCue::result_transition_01).Forget();
    _subScene = co_await ChangeSubScene<GlobalMenu>(_subScene, OwnEntry(EntrySceneFlag::TakeOverTransition),
                                                    transition);
}

// Beside the scene that lies over the map.
Task<> WorldMap::ToEnemyEvent(Ptr<world::QuestDiscovererController> questDiscovererController,
                              std::function<void()> onEndEvent) {
    // The new scene is not stored in _subScene. A later ToGlobalUI therefore still exchanges the
    // scene that lay over the map before the event.
    co_await EntrySubScene<WorldMapEnemyEvent>(EntrySubSceneParam{
        EntrySceneFlag::_Default,
        WorldMapEnemyEvent::CustomEntryParam{std::move(questDiscovererController), std::move(onEndEvent)}});
}

Task<> WorldMap::ToTitle() { _subScene = co_await EntrySubScene<Title>(); }

Task<> WorldMap::ToIntroductionTutorialWorldMapStart() {
    // The lesson is passed as a type object, because its class is only declared in this file.
    const auto& lesson = TypeOf<IntroductionTutorial_WorldMapStart>();
    if (_subScene) {
        _subScene = co_await ChangeSubScene(lesson, _subScene, OwnEntry(EntrySceneFlag::_Default),
                                            &DescribedType<TutorialTransition>(), "TutorialTransition_3",
                                            nullptr, nullptr);
    } else {
        const auto transition = AbandonCurrentTransition();
        _subScene = co_await EntrySubScene(lesson, CreateCurrentEntrySubSceneParam(), transition);
    }
}

void WorldMap::CloseAllModal() { PageNavigationController()->DismissModalAll(); }

// Out of the map

namespace {

// Any scene may ask the map to leave for a battle.
struct SceneCustom_ToBattle {
    // This type lives in the unnamed namespace, so code elsewhere cannot build one and has to use
    // the static methods of WorldMap.
    BattleEntry Battle;
    // Not owned. It must point to a type object that outlives the notification.
    const Type* TransitionType;
    std::string TransitionName;
};

// Just sends the request and returns; the scene change follows from OnNotification. Unless told
// otherwise it uses the dungeon transition with an empty name.
void AskForBattle(BattleEntry battle, const Type& transitionType = DescribedType<IntoDungeonTransition>(),
                  std::string transitionName = {}) {
    GameSceneManager::NotifyRootScene(
        SceneNotificationType::Custom,
        {SceneCustom_ToBattle{std::move(battle), &transitionType, std::move(transitionName)}});
}

// Wraps the target scene and its parameter in the form that Exit takes.
template <class Scene>
SceneArgument NextScene(EntrySubSceneParam param = {}) {
    return New<world::EntrySceneController>(TypeOf<Scene>(), std::move(param));
}

}  // namespace

void WorldMap::ToInGame(InGameEntryParam entry) {
    // Without a player the level that the caller put in stays. For example, an entry with 0 leaves
    // with 3 if the player has 3, and with 0 if there is no player.
    if (const auto& player = data::UserManager::GetInstance()->Parameter)
        entry.ReceiveExplorerPowerFundPassLevel = player->LastReceiveExplorerPowerFundPassLevel;
    AskForBattle(std::move(entry));
}
void WorldMap::ToIntroductionTutorial_BattleStart(InGameEntryParam entry) {
    if (const auto& player = data::UserManager::GetInstance()->Parameter)
        entry.ReceiveExplorerPowerFundPassLevel = player->LastReceiveExplorerPowerFundPassLevel;
    // Whatever the caller set for these two is replaced, so the tutorial battle starts with a
    // default analysis and a new candidate list.
    entry.DungeonEndAnalyzeModel = {};
    entry.DungeonCandidateList = std::make_shared<world::DungeonCandidateList>();
    AskForBattle(std::move(entry), DescribedType<TutorialTransition>(), "TutorialTransition_1");
}
void WorldMap::ToRaid(RaidEntryParam entry) { AskForBattle(std::move(entry)); }
void WorldMap::ToFriendBattle(FriendBattleEntryParam entry) { AskForBattle(std::move(entry)); }
void WorldMap::ToDuelBattle(DuelBattleEntryParam entry) { AskForBattle(std::move(entry)); }

void WorldMap::OnNotification(SceneNotificationType notificationType, const SceneArguments& params) {
    // The check for empty has to come before params[0] is read. Beyond it, the type held in the
    // first argument selects the action, and types not tested for below are ignored.
    if (notificationType != SceneNotificationType::Custom || params.empty()) return;
    if (std::any_cast<SceneCustom_ToTitle>(&params[0])) {
        _appService->Reboot();
    } else if (const auto* battle = std::any_cast<SceneCustom_ToBattle>(&params[0])) {
        // The battle is copied, since the arguments are const. The exit is left to run by itself,
        // because a notification has no task to return.
        Exit(*battle->TransitionType, battle->TransitionName,
             NextScene<InGame>({EntrySceneFlag::_Default, battle->Battle}))
            .Forget();
    }
}

Task<> WorldMap::ToIntroductionTutorial_MembershipForm() {
    const auto transition =
        co_await CreateTransition(DescribedType<TutorialTransition>(), "TutorialTransition_3");
    // The opening part of the transition ends before the map begins to leave. There may be no
    // transition, in which case the exit goes ahead without one.
    if (transition) co_await transition->OnTransition_Begin(this);
    co_await Exit(NextScene<IntroductionTutorial_MembershipForm>(), transition);
}

// Back into a battle

Task<> WorldMap::LeaveForBattle(BattleEntry battle) {
    return Exit(DescribedType<IntoDungeonTransition>(), {},
                NextScene<InGame>({EntrySceneFlag::_Default, std::move(battle)}));
}

// Unlike the static overload, this takes the pass level from the caller and does not look at the
// player. The arguments are moved into the entry before the task is returned, so the task does not
// depend on parameters that are gone by then.
Task<> WorldMap::ToInGame(data::UserDungeon dungeon, services::DungeonEndAnalyzeModel dungeonEndAnalyzeModel,
                          int64_t receiveExplorerPowerFundPassLevel,
                          screens::SurveyPointComboRates surveyPointComboRates, data::MapBgmPath mapBgmPath,
                          std::vector<data::UserCloud> addOpenClouds) {
    return LeaveForBattle(InGameEntryParam{
        .UserDungeon = std::make_shared<data::UserDungeon>(std::move(dungeon)),
        .DungeonEndAnalyzeModel = std::move(dungeonEndAnalyzeModel),
        .ReceiveExplorerPowerFundPassLevel = receiveExplorerPowerFundPassLevel,
        .SurveyPointComboRates = std::move(surveyPointComboRates),
        .MapBgmPath = std::move(mapBgmPath),
        .UserClouds = std::move(addOpenClouds),
    });
}
Task<> WorldMap::ToRaid(data::UserDungeon userDungeon, screens::SurveyPointComboRates surveyPointComboRates,
                        data::MapBgmPath mapBgmPath, screens::RaidBattle battle) {
    return LeaveForBattle(RaidEntryParam{std::make_shared<data::UserDungeon>(std::move(userDungeon)),
                                         std::move(surveyPointComboRates), std::move(mapBgmPath), battle});
}
// Dungeon and formation are moved into shared objects, which keeps them alive for the battle scene
// after this call has ended.
Task<> WorldMap::ToDuelBattle(data::UserDungeon userDungeon, data::UserFriendFormation opponentFormation,
                              screens::DuelBattle battle) {
    return LeaveForBattle(DuelBattleEntryParam{
        std::make_shared<data::UserDungeon>(std::move(userDungeon)),
        std::make_shared<data::UserFriendFormation>(std::move(opponentFormation)), std::move(battle)});
}

// Puts a retire result in place of the parameter that the scene came with. It neither shows the
// result nor leaves the map; the change takes effect when EntryParam is read next, so call it
// before whatever is to see the result.
void WorldMap::SwitchRetireEntry(std::string userDungeonId, data::UserDungeon userDungeon) {
    _switchedEntryParam = EntrySubSceneParam(
        EntrySceneFlags(),
        usecases::BattleResult(usecases::InGameResultInfo::Retire(
            std::move(userDungeonId), std::make_shared<data::UserDungeon>(std::move(userDungeon)))),
        Arguments());
}

}  // namespace game::scenes
