/*
 * Runs the menu scene that lies over the map: it builds the footer, opens a sub-scene for the
 * chosen tab and keeps the training badges up to date. A tap on the footer goes to ToSubScene,
 * which either asks the wire frame or calls ChangeSubScene. Both forms of ChangeSubScene end in
 * SwitchTo, where a semaphore lets one change run at a time and _currentSubScene tells a first
 * entry from a replacement. SetUpFooter has to finish before a tab is opened, because
 * ChangeSubScene uses _footerUI without a test.
 */
#include "scenes/worldmap/GlobalMenu.h"

#include "data/master/ProgressionAccessors.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFormations.h"
#include "data/view/MarketplaceModels.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "scenes/base/EntryParams.h"
#include "scenes/bindings/WorldMapInstallers.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/routing/Windows.h"
#include "screens/training/TrainingExplorerBadgeService.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UILayoutCmnFooter.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::scenes {

using ui::GlobalUICategory;

class ExplorerTraining;
class Formation;
class Gacha;
class Home;
class Shop;
class Training;

static const SceneType<GlobalMenu> s_globalMenu;

// Both forms of ChangeSubScene pass these flags, but SwitchTo uses them only when it replaces a
// scene. The first sub-scene gets the flags the menu itself was entered with.
constexpr auto c_flags = EntrySceneFlag::TakeOverTransition | EntrySceneFlag::AutoEndTransition;

// The scene classes are merely declared above, so a type returned here may have no description
// yet. Callers test IsDescribed before they enter it. The footer's index is cast to the enum
// without a check, so a number that fits no tab ends in the exception below.
static const Type& SceneOf(GlobalUICategory category) {
    switch (category) {
        case GlobalUICategory::Formation:
            return TypeOf<Formation>();
        case GlobalUICategory::Training:
            return TypeOf<Training>();
        case GlobalUICategory::Home:
            return TypeOf<Home>();
        case GlobalUICategory::ExplorerTraining:
            return TypeOf<ExplorerTraining>();
        case GlobalUICategory::Gacha:
            return TypeOf<Gacha>();
        case GlobalUICategory::Shop:
            return TypeOf<Shop>();
    }
    throw ArgumentOutOfRangeException("There is no such tab");
}

std::vector<Ref<IInstaller>> GlobalMenu::Installers() { return {New<GlobalMenuInstaller>()}; }

Task<> GlobalMenu::StartScene() {
    co_await GameSceneBase::StartScene();
    auto category = GlobalUICategory::Home;
    Ptr<ISceneTransition> transition;
    const auto* result = EndedBattle<usecases::InGameResultInfo>(EntryParam());
    if (result && result->MoveGlobalUICategory) {
        // A tab whose scene isn't described leaves the category at Home. The battle's transition
        // is still taken over in that case, and _endsFirstTransition is set as well.
        if (SceneOf(*result->MoveGlobalUICategory).IsDescribed()) category = *result->MoveGlobalUICategory;
        transition = result->Transition;
        _endsFirstTransition = true;
    }
    co_await SetUpFooter(category);
    RegisterBadgeUpdateEvents();
    UpdateBadges();
    if (category != GlobalUICategory::Home) _worldMap->SetEnableWorldMap(false);  // it would lie in the tab
    co_await ToSubScene(category, transition);
}

Task<> GlobalMenu::SetUpFooter(GlobalUICategory category) {
    _footerUI = co_await ui::UILayoutCmnFooter::Create();
    _lockRegister->RegisterGlobalUI(_footerUI->GlobalMenuItemLockableList());
    ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter = _footerUI;
    // The index is the number of the enum value, here and in the call to Change, so the footer's
    // items must keep the numbering of GlobalUICategory. The callbacks hold a plain this and count
    // on the scene being alive when they are called.
    _footerUI->OnSelected = [this](int index) {
        AsyncFlow::Run(ToSubScene(static_cast<GlobalUICategory>(index)));
    };
    _footerUI->IsActiveCampaign = [this](data::EnumCampaignType type) { return IsActiveCampaign(type); };
    _footerUI->GetCampaignText = [] { return Localization::Get("campaign_footer_text"); };
    _footerUI->GetTutorialUnlockText = [](GlobalUICategory tab) {
        return tab == GlobalUICategory::Gacha ? Localization::Get("footer_gacha_release_conditions") : "";
    };
    _footerUI->IsTutorialCompleted = [this] { return _tutorialTrigger->IsTutorialCompleted(); };
    // True from the end of that story until the free gacha becomes active. With the story achieved
    // and the gacha neither active nor complete it gives true; as soon as one of the two holds,
    // false.
    _footerUI->IsGachaTutorialAwaited = [this] {
        const auto story = ui::TutorialEvent::MAIN03_END_TUTORIAL_STORY_VERSION_2;
        return _tutorialTrigger->IsTargetTutorialAchieved(story) &&
               !_tutorialFreeTrigger->IsCompleteFreeGacha() && !_tutorialFreeTrigger->IsActiveFreeGacha();
    };
    _footerUI->SetActiveTab(category);
    _footerUI->SetupCampaignPop();
    _footerUI->SetupLockedPop();
}

Task<> GlobalMenu::DestroyScene(DestroySceneType type) {
    co_await GameSceneBase::DestroyScene(type);
    // The list is emptied before its events are disposed, so a second call would find nothing left
    // to dispose.
    for (auto& event : std::exchange(_badgeUpdateEvents, {})) event.Dispose();
    // The manager may be gone already when the program ends, hence the test. Clearing the
    // presenter matters because other code tests it before it uses the footer.
    if (const auto ui = ui::GameUIManager::GetInstance(false)) ui->GlobalMenuUIPresenter = nullptr;
}

// Tabs

// Some need more than their scene.
Task<> GlobalMenu::ToSubScene(GlobalUICategory category, Ptr<ISceneTransition> transition) {
    // Home and Formation take the default way, and so does a number that is no tab, which SceneOf
    // then refuses. The wire frame's calls take no transition.
    switch (category) {
        case GlobalUICategory::Training:
            return _wireFrame->ToTraining();
        case GlobalUICategory::ExplorerTraining:
            return _wireFrame->ToExplorerTraining();
        case GlobalUICategory::Gacha:
            return _wireFrame->ToGacha();
        case GlobalUICategory::Shop:
            return _wireFrame->ToShop(std::nullopt);
        default:
            return ChangeSubScene(category, {}, std::move(transition));
    }
}

Task<> GlobalMenu::ChangeSubScene(GlobalUICategory globalUICategory, SceneArguments arguments,
                                  Ptr<ISceneTransition> transition) {
    const auto& scene = SceneOf(globalUICategory);
    // Leaves before the footer is touched, so the tab that was open stays marked.
    if (!scene.IsDescribed()) co_return co_await screens::NotThereYet(scene.Name());
    // This comes before SwitchTo waits for its turn: the footer changes at once, even if another
    // scene is still loading.
    _footerUI->Change(static_cast<int>(globalUICategory), true);
    co_await SwitchTo(scene, {c_flags, Ptr<ui::UILayoutCmnFooter>(_footerUI), std::move(arguments)},
                      std::move(transition));
    // A shop over the map shows it again when it goes, also when another tab comes.
    if (globalUICategory != GlobalUICategory::Home) _worldMap->SetEnableWorldMap(false);
    if (globalUICategory == GlobalUICategory::Gacha || globalUICategory == GlobalUICategory::Shop) {
        _bgmPlayer->PlayBgm("Audio/BGM/bgm_shop_01");
    } else {
        // Not awaited, as the result of a battle may stay open long after the tab's scene has
        // started.
        PlayWorldMapBGM().Forget();
    }
    _footerUI->UpdateBadgeEnableAll();
}

Task<> GlobalMenu::ChangeSubScene(const Type& sceneType, EntrySubSceneParam entrySceneParam) {
    // Of the parameter just EntryParam is passed on; the flags are always c_flags.
    if (!sceneType.IsDescribed()) return screens::NotThereYet(sceneType.Name());
    _footerUI->Init(-1);  // none of the tabs is open, and each leads away
    return SwitchTo(sceneType, {c_flags, std::move(entrySceneParam.EntryParam)}, nullptr);
}

// The first one comes with what the menu itself was entered with. Who taps another tab while one still loads
// comes to that one afterwards.
Task<> GlobalMenu::SwitchTo(const Type& sceneType, EntrySubSceneParam param,
                            Ptr<ISceneTransition> transition) {
    // The turn is held to the end of the coroutine, so the loading below is covered too.
    // _currentSubScene is read after the wait and is therefore the scene the change before this
    // one has left.
    const auto turn = co_await _turn.GetWaitSemaphoreAutoEntry(1, LoopTiming::Update, GetCancellationToken());
    ui::GameUIManager::Base()->ClearCancel();
    if (_currentSubScene) {
        // Looks the manager up again when it is called, since the footer may have gone while the
        // transition ran. It is passed only together with a transition.
        const auto showFooter = [] {
            const auto ui = ui::GameUIManager::GetInstance(false);
            if (ui && ui->GlobalMenuUIPresenter) ui->GlobalMenuUIPresenter->Show(true);
        };
        _currentSubScene =
            co_await GameSceneBase::ChangeSubScene(sceneType, _currentSubScene, std::move(param), nullptr, {},
                                                   transition, transition ? SceneCall(showFooter) : nullptr);
        co_return;
    }
    // The first sub-scene inherits the menu's own entry, through which Home learns of a battle's
    // result. From param just the arguments are taken, and only if there are some.
    auto own = CreateCurrentEntrySubSceneParam();
    if (!param.Arguments.empty()) own.Arguments = std::move(param.Arguments);
    if (_endsFirstTransition) own.Flags = own.Flags | EntrySceneFlag::AutoEndTransition;
    // The menu gives its running transition away to the sub-scene. The transition parameter has no
    // part in a first entry.
    const auto ownTransition = AbandonCurrentTransition();
    _currentSubScene = co_await EntrySubScene(sceneType, std::move(own), ownTransition);
}

// The music of a battle's result goes on until the result is closed.
Task<> GlobalMenu::PlayWorldMapBGM() {
    co_await wait::Until([this] { return _homeWaiter->IsFinishBattleResultEnd; }, LoopTiming::Update,
                         GetCancellationToken());
    _bgmPlayer->PlayBgm("Audio/BGM/bgm_worldmap_01");
}

// Badges

void GlobalMenu::RegisterBadgeUpdateEvents() {
    // The pointer is tested at each call, so a notice that comes after the scene's end does
    // nothing.
    const auto update = [self = Ptr<GlobalMenu>(this)] {
        if (self) self->UpdateBadges();
    };
    _badgeUpdateEvents = {_userCharacters->Subscribe(update), _userOrnaments->Subscribe(update),
                          _userFormations->Subscribe(update)};
}

// Each state is read once and given both to the map's badges and to the footer's, so the two can't
// disagree.
void GlobalMenu::UpdateBadges() {
    using ui::GlobalMenuBadgeManager, ui::TrainingBadgeType;
    const auto type = _badgeService->GetTrainingBadgeType();
    GlobalMenuBadgeManager::ReplaceBadgeObject(GlobalUICategory::Training, type);
    _worldMapBadges->TrainingBadge = type != TrainingBadgeType::None;
    GlobalMenuBadgeManager::UpdateTrainingBadge(type != TrainingBadgeType::None);
    const bool canReceive = _badgeService->CanReceiveExplorerTraining();
    _worldMapBadges->ExplorerTrainingBadge = canReceive;
    GlobalMenuBadgeManager::UpdateExplorerTrainingBadge(canReceive);
}

// While the tutorial isn't completed the answer is false, and the campaigns aren't asked.
bool GlobalMenu::IsActiveCampaign(data::EnumCampaignType type) const {
    return _tutorialTrigger->IsTutorialCompleted() &&
           _mstCampaign->NowCampaign(type, _timeProvider->TimeOffset());
}

}  // namespace game::scenes
