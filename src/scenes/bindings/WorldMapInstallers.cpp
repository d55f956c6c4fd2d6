/*
 * Fills the containers of the world map's scene, of the home that lies over it, of the global menu
 * and of the start sequence. WorldMapInstaller works in five steps: objects serialized in the
 * scene, managers, clouds, the player's data and use cases, then screens. HomeInstaller adds its
 * own classes and runs a row of smaller installers into the same container.
 * WorldMapInitializeInstaller picks the start sequence by the type of the entry parameter. Larger
 * pages are bound with an installer of their own, simple windows with a plain factory.
 */
#include "scenes/bindings/WorldMapInstallers.h"

#include "data/master/MasterDataManager.h"
#include "data/user/UserHolders.h"
#include "platform/animation/Timeline.h"
#include "platform/camera/Renderer.h"
#include "platform/container/Container.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/dungeon/SetDungeonInfoRemoteLogic.h"
#include "remote/home/InformationRemoteLogic.h"
#include "remote/home/InformationRequester.h"
#include "remote/home/PresentRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/social/InviteRemoteLogic.h"
#include "remote/social/ScenarioConductors.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "scenes/base/EntryParams.h"
#include "scenes/bindings/DuelInstallers.h"
#include "scenes/bindings/EventInstallers.h"
#include "scenes/bindings/FriendInstallers.h"
#include "scenes/bindings/HomeInstallers.h"
#include "scenes/bindings/MileageInstallers.h"
#include "scenes/bindings/MissionInstallers.h"
#include "scenes/bindings/SeaInstallers.h"
#include "scenes/bindings/SettingInstallers.h"
#include "scenes/bindings/SurveyInstallers.h"
#include "scenes/bindings/WorldMapViewInstallers.h"
#include "scenes/routing/GlobalMenuWireFrame.h"
#include "scenes/routing/InviteFriendDialog.h"
#include "scenes/routing/WorldMapSceneWireFrame.h"
#include "scenes/worldmap/HomeWireFrame.h"
#include "scenes/worldmap/MainWorldMapManager.h"
#include "scenes/worldmap/WorldMapInGameResultParamCreator.h"
#include "scenes/worldmap/WorldMapResultAndDiscoveryController.h"
#include "screens/account/TitleMenu.h"
#include "screens/home/DungeonScenarioPlayer.h"
#include "screens/home/EventStories.h"
#include "screens/home/HomeLessons.h"
#include "screens/home/HomeViewController.h"
#include "screens/home/RaidDiscovery.h"
#include "screens/home/SeaDangerLevelUpScenarioPlayer.h"
#include "screens/resume/ResumeDuelBattleSequencer.h"
#include "screens/resume/ResumeInGameSequencer.h"
#include "screens/survey/WorldMapInGameResultViewController.h"
#include "screens/survey/WorldMapSurveyPlanViewController.h"
#include "screens/title/WorldMapInitializeSequenceFromInGame.h"
#include "screens/title/WorldMapInitializeSequenceFromTitle.h"
#include "screens/training/TrainingExplorerBadgeService.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "screens/windows/InformationWindow.h"
#include "screens/windows/StaminaRecoverWindow.h"
#include "screens/worldmap/DungeonLabels.h"
#include "screens/worldmap/DungeonStaminaCost.h"
#include "screens/worldmap/HomeMapLabels.h"
#include "screens/worldmap/LandmarkDialog.h"
#include "screens/worldmap/QuestDeleteWindow.h"
#include "screens/worldmap/ReDrawClueWindow.h"
#include "screens/worldmap/ReachLatestMainDungeonPlayer.h"
#include "screens/worldmap/TapPinPlayer.h"
#include "screens/worldmap/WorldActors.h"
#include "screens/worldmap/WorldMapDiscoveryPlayer.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "screens/worldmap/WorldMapViewController.h"
#include "screens/worldmap/WorldStoryPlayer.h"
#include "services/analyzers/DungeonAnalyzer.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "ui/common/ObjectPoolService.h"
#include "ui/effects/MainEffectManager.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/battles/SevenDayMissionUseCase.h"
#include "usecases/common/Grants.h"
#include "usecases/home/HomeNotices.h"
#include "usecases/home/Stamina.h"
#include "usecases/login/InviteUseCases.h"
#include "usecases/login/LoginSequencer.h"
#include "usecases/login/ResumeUseCases.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "usecases/map/WorldMapUseCase.h"
#include "usecases/settings/InformationUseCases.h"
#include "usecases/social/EventUseCases.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/manager/CloudPositionSearcher.h"
#include "world/manager/DungeonCandidateListCreator.h"
#include "world/manager/DungeonCluePrepareInfo.h"
#include "world/manager/InputFlaggers.h"
#include "world/manager/NewDifficultyCloudUpdateSequence.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapCurrentAreaGetter.h"
#include "world/manager/WorldMapDungeonPositionAdjuster.h"
#include "world/manager/WorldMapInputController.h"
#include "world/manager/WorldMapQuestGridModule.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/CloudGetter.h"
#include "world/map/OtherShipTracker.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/QuestUpdates.h"
#include "world/map/UserShipPosition.h"
#include "world/map/WorldMapCameraMoveRestriction.h"
#include "world/map/WorldMapNotices.h"
#include "world/map/WorldMapPositionSearcher.h"
#include "world/map/WorldMapSelectDispatcher.h"
#include "world/movement/NavMeshManager.h"

namespace game::scenes {

static const Template<WorldMapInstaller> s_worldMapScene{"Scenes/OutGame/WorldMap"};
static const Template<HomeInstaller> s_homeScene{"Scenes/OutGame/Home"};

void WorldMapInitializeInstaller::InstallBindings() {
    using namespace usecases;
    // Needed whichever way the map is entered; the choice further down concerns just the sequence.
    BindWithInterfaces<LoginSequencer, remote::InviteEntryRemoteLogic, InviteEntryUseCase,
                       ResumeInGameUseCase, ResumeDuelBattleUseCase, RankingUseCase,
                       services::DungeonAnalyzer>()
        .Single();
    BindWithInterfaces<InviteFriendDialog, screens::VersionNoticeDialog, screens::ResumeInGameSequencer,
                       screens::ResumeDuelBattleSequencer>()
        .Single();
    // any_cast on a pointer returns null instead of throwing when the type does not match. An
    // argument that holds a TitleEntryParam therefore starts the sequence from the title, while an
    // empty one or one of another type falls to the sequence from the in-game. The match is exact:
    // a class derived from TitleEntryParam would not count.
    if (std::any_cast<TitleEntryParam>(&_entryParam)) {
        BindInterfaces<screens::WorldMapInitializeSequenceFromTitle>().Single().IfNotBound();
    } else {
        // Both branches bind by interface, so the code that runs the sequence need not know which
        // was chosen. A sequence bound earlier stays in place.
        BindInterfaces<screens::WorldMapInitializeSequenceFromInGame>().Single().IfNotBound();
    }
}

// The map

void WorldMapInstaller::InstallBindings() {
    // The steps pass nothing to each other directly. They read the serialized fields and global
    // instances and meet in the container.
    InstallScene();
    InstallManagers();
    InstallClouds();
    InstallPlayer();
    InstallScreens();
}

void WorldMapInstaller::InstallScene() {
    // The lighthouse is optional in the scene, so its pointer in the model may be empty, and
    // whoever reads it has to allow for that.
    Bind<usecases::WorldMapSceneModel>().Instance(
        usecases::WorldMapSceneModel{Ptr<Camera>(_worldCamera), Ptr<SceneObject>(_lighthouse)});
    // The inner Ptr takes the view out of the serialized field, the outer one turns it into the
    // interface under which it is bound.
    Bind<world::IWorldMapObjectCollection>().Instance(
        Ptr<world::IWorldMapObjectCollection>(Ptr<screens::WorldMapRootView>(_worldMapRootView)));
    // The controller has no serialized field of its own but is looked up on the world camera, so
    // that camera's object must carry the component.
    Bind<world::IWorldCameraPresenter>().Instance(
        Ptr<world::IWorldCameraPresenter>(_worldCamera->GetComponent<world::WorldMapCameraController>()));
    BindWithInterfaces<usecases::WorldMapSceneUseCase, screens::WorldMapSceneViewController>().Single();

    // The canvas gets the same camera that the scene model carries.
    _worldCanvas->SetCamera(_worldCamera);
    Bind<Canvas>().Instance(Ptr<Canvas>(_worldCanvas)).WithId("WorldCanvas");
    Bind<SceneObject>().Instance(Ptr<SceneObject>(_worldCanvasContentRoot)).WithId("WorldCanvasContentRoot");
    // Two timelines share one type, and the id alone tells them apart: one belongs to a dungeon's
    // intro, the other to the arrival from the title. A class that asks for a Timeline must
    // therefore name the id.
    Bind<Timeline>().Instance(Ptr<Timeline>(_dungeonIntroPlayableDirector)).WithId("DungeonIntroPlayable");
    Bind<Timeline>().Instance(Ptr<Timeline>(_fromTitleTimeline)).WithId("FromTitleTimeline");
    Bind<DirectionalLight>().Instance(Ptr<DirectionalLight>(_worldLight)).WithId("WorldLight");
}

void WorldMapInstaller::InstallManagers() {
    using namespace world;
    // The UI manager was not made by this container, so its injected members would stay unfilled
    // if it were merely bound. Queueing it has them filled from here.
    const auto ui = ui::GameUIManager::GetInstance();
    QueueForInjection(ui);
    BindWithInterfaces<ui::GameUIManager>().Instance(ui);

    // Creation is allowed before the instance is asked for on the next line, so the two must keep
    // this order.
    NavMeshManager::AllowCreate();
    BindInstance(NavMeshManager::GetInstance());
    // The derived effect manager is set up before the instance is fetched through its base class.
    // Code that asks for EffectManager then need not know of MainEffectManager.
    SingletonHelper::SetupDerivedGO<ui::MainEffectManager, ui::EffectManager>();
    BindWithInterfaces<ui::EffectManager>().Instance(ui::EffectManager::GetInstance());

    // The manager lives on a scene object made for it, unlike the plain classes in the list below.
    BindWithInterfaces<MainWorldMapManager>().OnNewSceneObject().Single();
    // Leads the base type to the binding above, so asking for WorldMapManager yields the same
    // manager and not a second one.
    Bind<WorldMapManager>().From<MainWorldMapManager>();
    BindWithInterfaces<WorldMapAreaList, DungeonControllerCreator, QuestDiscovererControllerCreator,
                       UserShipPosition, OtherShipTracker, WorldMapQuestGridModule, WorldMapPositionSearcher,
                       WorldMapDungeonPositionAdjuster, WorldMapCurrentAreaGetter,
                       WorldMapCameraMoveRestriction, WorldMapBannerCollection, PopUpDungeonSearch,
                       FixedPositionQuestUpdateChecker, DungeonCluePrepareInfoCreator,
                       DungeonCandidateListCreator>()
        .Single()
        .IfNotBound();

    // These two handle input together with the flaggers below, whose place in the list is their
    // rank. If a tap meets both a dungeon and a cloud, the dungeon's flagger comes first and the
    // cloud's, at the end, does not get it. A new flagger has to be put in where its rank belongs.
    BindWithInterfaces<WorldMapInputController, WorldMapSelectDispatcher>().Single();
    // The first one that recognises something gets the tap.
    BindWithInterfaces<DungeonInputFlagger, LandmarkInputFlagger, EventSymbolInputFlagger,
                       FreeQuestInputFlagger, NpcInputFlagger, ShipInputFlagger, CloudInputFlagger>()
        .Single();
}

void WorldMapInstaller::InstallClouds() {
    using namespace world;
    // Like the map's manager, this one sits on a scene object of its own; its helpers below do
    // not.
    BindWithInterfaces<CloudManager>().OnNewSceneObject().Single();
    BindWithInterfaces<CloudPositionSearcher, CloudManipulator, CloudCalculator, CloudChecker, CloudGetter,
                       NewDifficultyCloudUpdateSequence>()
        .Single()
        .IfNotBound();

    // Made by hand because the list comes from the scene and not from the container. It is filled
    // before it is bound, so whoever has it injected finds the bounds in place.
    const auto bounds = New<RestrictCloudBoundsGetter>();
    bounds->SetList(_restrictCloudBounds);
    Bind<RestrictCloudBoundsGetter>().Instance(bounds);
    // The locator is optional. Without one the getter is still bound, just with no list set, so
    // classes that have it injected can be built in either case.
    const auto locates = New<RestrictCloudLocatesGetter>();
    if (_restrictCloudLocator) locates->SetList(_restrictCloudLocator->locatorList);
    Bind<RestrictCloudLocatesGetter>().Instance(locates);
}

void WorldMapInstaller::InstallPlayer() {
    using namespace usecases;
    BindWithInterfaces<AccountGetter, data::UserOtherShips, HarvestFestivalGetter>().Single().IfNotBound();
    // Calls and conductors that are already bound are kept, whereas the use cases in the next list
    // are bound regardless.
    BindWithInterfaces<remote::DuelBattleRemoteLogic, remote::FriendBattleRemoteLogic,
                       remote::ScenarioRemoteLogic, remote::SetDungeonInfoRemoteLogic,
                       remote::ActionLogRemoteLogic, remote::ReceiveFriendReactionRewardRemoteLogic,
                       remote::ReactionScenarioLotteryConductor, remote::FriendScenarioConductor>()
        .Single()
        .IfNotBound();
    BindWithInterfaces<WorldMapUseCase, WorldMapUserDungeonRemover, SevenDayMissionUseCase, GrantReceiver>()
        .Single();
    // Bound by its interfaces alone, so it cannot be asked for by its class.
    BindInterfaces<WorldMapResultAndDiscoveryController>().Single();

    // The title scene runs this installer too, so a change to it reaches both places.
    Install<DataLinkInstaller>();
    BindFactory<screens::LandmarkDialogViewController>();
    BindFactory<screens::ReDrawClueWindowViewController>();
    // The result page has an installer because its presenter depends on the page's Args and on the
    // tutorial; the two dialogs above manage with plain factories.
    BindPageFactory<screens::WorldMapInGameResultViewController,
                    WorldMapInGameResultViewControllerInstaller>();
    Bind<WorldMapInGameResultParamCreator>().Single().IfNotBound();
    // Screens ask for the interface, which is declared on their side, and so need not depend on
    // the scene's class that does the routing.
    Bind<screens::IWorldMapWireFrame, WorldMapSceneWireFrame>().Single();
    Install<BattleResultInstaller>();
}

void WorldMapInstaller::InstallScreens() {
    using namespace screens;
    // Bound for the whole scene and not within one page. This matters for the input blocker:
    // WorldAndUIBlockControl has one injected and takes its blocks from it, and with a single
    // blocker, pages that use the control hold back the same map.
    BindWithInterfaces<WorldActorPresenter, TapPinPlayer, WorldMapInputBlocker, ShareDungeonViewCreator,
                       WorldMapReachLatestMainDungeonPlayer, StaminaNotEnoughDialogPlayer,
                       RemoveDungeonYesNoDialogPlayer, WorldStoryPlayer, DungeonScenarioPlayer,
                       EventScenarioStorage, ScheduleScenarioKeyGenerator, LimitedEventScenarioSearcher,
                       FixedScheduleScenarioSearcher, EventScenarioPlayer, SeaDangerLevelUpScenarioPlayer,
                       FormationTapShowerForTutorial>()
        .Single();
    BindFactory<QuestDeleteWindowViewController>();
    // A player and not a window, yet it gets a factory, so that a new one can be made when it is
    // needed.
    BindFactory<WorldMapDiscoveryPlayer>();
    BindPageFactory<WorldMapViewController, WorldMapViewInstaller>();
}

// Over the map

void GlobalMenuInstaller::InstallBindings() {
    BindWithInterfaces<screens::TrainingExplorerBadgeService>().Single();
    // The menu's answer to the general interface for blocking input; pages over the map may use
    // WorldAndUIBlockControl for the same interface.
    Bind<ui::IScreenInteractionControl, ui::PostCanvasInteractionControl>().Cached();
    Bind<screens::IGlobalMenuWireFrame, GlobalMenuWireFrame>().Cached();
}

void HomeInstaller::InstallBindings() {
    BindWithInterfaces<usecases::StaminaModule, screens::HomeMapLabels>().Single();
    // The map binds a camera model of its own, so the home's camera goes by an id.
    Bind<Camera>().Instance(Ptr<Camera>(_homeCamera)).WithId("HomeCamera");
    Bind<screens::IHomeWireFrame, HomeWireFrame>().Cached();
    // The four information classes are also bound by TitleInstaller. Where a container already has
    // one, IfNotBound goes on with it.
    BindWithInterfaces<usecases::StaminaRecoverUseCase, usecases::ShowInviteDataStorageController,
                       usecases::InformationWindowUseCase, usecases::InformationReadDateTimeStorage,
                       remote::InformationRemoteLogic, remote::InformationRequester, services::MenuAnalyzer>()
        .Cached()
        .IfNotBound();
    BindFactory<screens::StaminaRecoverViewController>();
    BindFactory<screens::InformationWindowViewController>();
    // Install runs the other installer against this container, so its bindings lie beside those
    // made here.
    Install<BattlePlanInstaller>();
    Install<EventNoticeInstaller>();
    Install<PlayerInfoInstaller>();
    Install<FriendRecordInstaller>();
    // The plan's installer has CloudChecker and CloudCalculator injected. InstallClouds binds both
    // for the map and nothing here does, so the home relies on the map's bindings being within
    // reach.
    BindPageFactory<screens::WorldMapSurveyPlanViewController, WorldMapSurveyPlanViewInstaller>();
    Install<OtherMenuInstaller>();
    Install<FriendWindowInstaller>();
    Install<PresentInstaller>();
    Install<DigMileageInstaller>();
    Install<SeaWindowInstaller>();
    // The use case, the way to the raid and the window's factory belong together, and are bound
    // here directly instead of through an installer.
    Bind<usecases::RaidDiscoveryUseCase>().Cached();
    Bind<screens::WayToRaid>().Cached();
    BindFactory<screens::RaidDiscoveryViewController>();
    // The home page itself gets HomeViewInstaller, which keeps the page's own classes out of the
    // scene's list.
    BindPageFactory<screens::HomeViewController, HomeViewInstaller>();
}

}  // namespace game::scenes
