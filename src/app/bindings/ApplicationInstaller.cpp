/*
 * Fills the dependency container with the objects that the application shares, from user data and
 * remote logic to use cases, map state and services. Two installers do this: a small one for the
 * project and a large one that runs its groups in a fixed order. Objects that already exist as
 * global instances are bound as they are, while the others are described by type and lifetime for
 * the container to make. The global UI manager is queued for injection midway, and the account and
 * network managers are injected at the very end, when the bindings they may ask for are in place.
 */
#include "app/bindings/ApplicationInstaller.h"

#include "app/downloads/AssetDownloader.h"
#include "app/downloads/MasterDataDownloader.h"
#include "app/errors/ExceptionErrorCodeGetter.h"
#include "app/services/ConnectionEnvRetrySetter.h"
#include "app/services/DeepLinkReceiver.h"
#include "app/services/ServerTimeProvider.h"
#include "app/startup/AppInterface.h"
#include "assets/font/FontController.h"
#include "assets/image/BannerManager.h"
#include "data/master/MasterAccessorInstaller.h"
#include "data/user/GameSettings.h"
#include "data/user/InGameNoticeDataCache.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserFormations.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserItems.h"
#include "data/user/UserManager.h"
#include "data/user/UserMissions.h"
#include "data/user/UserPictureBooks.h"
#include "data/user/UserPlacements.h"
#include "data/user/UserQuickDigs.h"
#include "data/user/UserRouletteList.h"
#include "data/view/GameSessionStore.h"
#include "framework/memory/MemoryCleaner.h"
#include "framework/scenes/FpsKeepRateObserver.h"
#include "net/api/GameAPI.h"
#include "net/api/NetworkManager.h"
#include "net/storage/LocalFileManager.h"
#include "net/storage/MasterDataDownloadPathGetter.h"
#include "net/storage/MasterDataLocalFileStorage.h"
#include "platform/container/Container.h"
#include "remote/account/AccountManager.h"
#include "remote/account/DeviceLinkRemoteLogic.h"
#include "remote/account/GameRemoteLogic.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/account/VersionNoticeData.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "remote/economy/GachaRemoteLogic.h"
#include "remote/economy/RouletteRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "remote/home/InformationRemoteLogic.h"
#include "remote/home/MissionRemoteLogic.h"
#include "remote/home/PresentRemoteLogic.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "remote/social/EventRemoteLogic.h"
#include "remote/social/FriendRemoteLogic.h"
#include "remote/worldmap/QuickDigRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "scenes/base/DefaultCameraRemover.h"
#include "scenes/bindings/CanvasInstallers.h"
#include "scenes/bindings/TitleInstallers.h"
#include "scenes/tutorial/TutorialProgressModule.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/formation/FormationBuffSetter.h"
#include "screens/formation/FormationInventory.h"
#include "screens/formation/FormationTeamPowerCalculator.h"
#include "screens/power/ExplorerBuffs.h"
#include "screens/power/SearchBonusViewModels.h"
#include "screens/status/StatusDetailAssetPreloader.h"
#include "screens/title/DownloadSequenceNotifier.h"
#include "screens/title/UserDataLoadSequence.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "services/analyzers/ApiHeaderGetterFromThinkingEngine.h"
#include "services/analyzers/BasicAnalyzer.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "services/analyzers/EcosystemAnalyzer.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "services/analyzers/PurchaseAnalyzers.h"
#include "services/device/PerformanceEstimation.h"
#include "services/observability/ProcessMeasurementModule.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "ui/dialogs/VignetteSortFilterSettingDialogPlayer.h"
#include "ui/resources/LocalResourceSource.h"
#include "ui/resources/RemoteResourceSource.h"
#include "ui/tutorial/DragGuideController.h"
#include "ui/tutorial/TutorialButtonController.h"
#include "ui/tutorial/TutorialGlobalMenuMask.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/TutorialTapInterrupter.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/ads/AdvertisingCore.h"
#include "usecases/ads/GdprConsentHandler.h"
#include "usecases/ads/UnreceivedRewards.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/common/FormationCheckers.h"
#include "usecases/common/Items.h"
#include "usecases/common/LevelUpChecker.h"
#include "usecases/common/TrainingMaterialReinforceExpCalculator.h"
#include "usecases/common/VignetteHabitGetter.h"
#include "usecases/common/VignetteItemDiscoveredAreaGetter.h"
#include "usecases/engagement/DigMileageUseCase.h"
#include "usecases/engagement/EngagementBadgeUseCase.h"
#include "usecases/home/FormationUseCase.h"
#include "usecases/login/LoginSequencer.h"
#include "usecases/login/TitleUseCases.h"
#include "usecases/map/LatestMainDungeon.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/settings/GameSettingUseCase.h"
#include "usecases/shop/MarketplaceItemCreator.h"
#include "usecases/shop/MarketplaceModule.h"
#include "usecases/shop/ShopCoreModule.h"
#include "usecases/social/EventUseCases.h"
#include "world/common/MemoryCleanerScheduler.h"
#include "world/common/PlacementCreator.h"
#include "world/common/UserDungeonDataAccessor.h"
#include "world/map/DungeonImageUploader.h"
#include "world/map/EngagementUseCase.h"
#include "world/map/NavMeshSurfaces.h"
#include "world/map/QuestUpdates.h"
#include "world/map/RotationDuelBattleHeldInfo.h"
#include "world/map/WorldMapBadgeCollection.h"
#include "world/map/WorldMapBadgeRequesters.h"
#include "world/map/WorldMapInfoRequester.h"
#include "world/map/WorldMapNotices.h"
#include "world/map/WorldMapPlaces.h"

namespace game::app {

// The small set that the splash page and the system canvas are installed with. The application's
// own bindings are not repeated here, so nothing in this method may count on them being made by
// it.
void ProjectInstaller::InstallBindings() {
    BindWithInterfaces<scenes::DefaultCameraRemover>().Single();
    BindWithInterfaces<ui::LocalResourceSource>().Single();
    Install<scenes::SplashPageFactoryInstaller>();
    BindWithInterfaces<net::SwitchWebRequestFactory>().Single();
    // Bound under its own type alone, so it has to be asked for by that type.
    Bind<data::LastChallengedAreaHolder>().Single();
    Install<scenes::SystemCanvasInstaller>();
}

// The order matters at both ends. The global instances come first, because later bindings resolve
// some of them, and the account comes last, because it is injected on the spot. The groups in
// between mostly just register types, so a new group belongs before InstallAccount.
void ApplicationInstaller::InstallBindings() {
    // The application object has to exist and be set up by now: its file manager and error handler
    // are read from it in the next lines, not when somebody first asks for them.
    const auto app = AppInterface::GetInstance();
    BindWithInterfaces<AppInterface>().Instance(app);
    // The same file manager that the application holds, not a second one. VersionNoticeDataLocal
    // is built on it further down.
    Bind<net::LocalFileManager>().Instance(app->LocalFileManager());
    // Server errors and timeouts go to the same handler object under two interfaces. A class that
    // needs just one of them doesn't have to know the handler's type.
    Bind<net::IServerErrorDelegate>().Instance(Ptr<net::IServerErrorDelegate>(app->ErrorHandler()));
    Bind<net::ITimeOutDelegate>().Instance(Ptr<net::ITimeOutDelegate>(app->ErrorHandler()));
    // These three can also be reached through GetInstance. Binding that very instance keeps
    // injected code and code that uses the global access on one object; letting the container make
    // its own would split their state. The network manager is only bound here and gets its own
    // dependencies in InstallAccount.
    BindWithInterfaces<net::NetworkManager>().Instance(net::NetworkManager::GetInstance());
    Bind<data::UserDataManager>().Instance(data::UserDataManager::GetInstance());
    Bind<data::UserManager>().Instance(data::UserManager::GetInstance());

    // The only transient binding here: each request gets a player of its own, so two dialogs don't
    // share one.
    Bind<ui::ICommonConfirmDialogPlayer, ui::CommonConfirmDialogPlayer>().Transient();
    // Dialog view controllers are made through a factory, as one is needed whenever a dialog
    // opens.
    BindFactory<ui::CommonDialogViewController>();
    Install<data::MasterAccessorInstaller>();
    InstallUserData();
    InstallRemoteLogic();
    InstallUseCases();
    InstallWorld();

    // The UI manager already exists, so the container can't fill it while making it and has to be
    // told to inject it. It is queued rather than injected now, because the services and the
    // account are bound only after this point. InstallAccount can use InjectNow since nothing is
    // left to bind by then.
    const auto ui = ui::GameUIManager::GetInstance();
    QueueForInjection(ui);
    BindWithInterfaces<ui::GameUIManager>().Instance(ui);
    InstallServices();
    Install<scenes::CollaborationTitleInstaller>();
    InstallAccount();
}

// Each group imports just the namespace that most of its types come from and names the others in
// full, which keeps equal names in different namespaces from clashing.
void ApplicationInstaller::InstallUserData() {
    using namespace data;
    // One object per type, so all who ask for the user's items or formations see the same data.
    // IfNotBound lets an earlier binding of a type stand instead of adding a second one. The ship
    // repository is in this list because it keeps data too, though it lives among the remote
    // classes.
    BindWithInterfaces<UserCharacters, UserOrnaments, UserItems, UserFormations, UserPictureBooks,
                       UserPictureBookCharacters, UserPictureBookOrnaments, UserFixedLocationQuestses,
                       UserFriendParameters, SeasonFundPassManager, UserFundPasses, UserRouletteList,
                       UserQuickDigs, UserSevenDaysMissions, UserMissionGroups, UserPlacementGetter,
                       UserDungeons, remote::ShipDataRepository>()
        .Single()
        .IfNotBound();
    // Lives on a scene object of its own, and is made without waiting for the first request.
    // Without Eager it would not exist until somebody asked for it.
    BindWithInterfaces<world::UserDungeonDataAccessor>().OnNewSceneObject().Single().Eager();
    // These are cached where the list above is single. Keep that in mind when moving a type from
    // one list to the other, as its lifetime setting changes with it.
    BindWithInterfaces<GameSessionStore, GameResultHolder, UserStoreInfoStore, SevenDaysMissionParameterStore,
                       LotLandmarkInfo, NotifyInviteFriend, InGameNoticeDataCache,
                       UserFixedScheduleContents>()
        .Cached()
        .IfNotBound();
}

// The classes that talk to the server, in one list with one lifetime. A new one goes in here, and
// its header among the includes, because the container needs the complete type to make it.
void ApplicationInstaller::InstallRemoteLogic() {
    using namespace remote;
    BindWithInterfaces<DungeonRemoteLogic, UserRemoteLogic, FriendRemoteLogic, GameRemoteLogic,
                       GooglePlayGamesAuthCheckerRemoteLogic, PictureBookRemoteLogic, ShopRemoteLogic,
                       TradeRemoteLogic, DeviceLinkRemoteLogic, WorldInfoGetRemoteLogic, ResourceRemoteLogic,
                       FormationRemoteLogic, TutorialRemoteLogic, WorldMapAreaRemoteLogic,
                       WorldMapRemoteLogic, MissionRemoteLogic, PresentRemoteLogic, LoginBonusRemoteLogic,
                       GachaRemoteLogic, EventRemoteLogic, IaaRemoteLogic, RouletteRemoteLogic,
                       QuickDigRemoteLogic, InGameNoticeRemoteLogic, WorldMapUpdateQuestInfoRemoteLogic>()
        .Cached()
        .IfNotBound();
}

// Rules and calculations that screens share, along with a few screen and dialog classes that they
// work with. The lists differ in whether an earlier binding is respected, so a type's place
// matters.
void ApplicationInstaller::InstallUseCases() {
    using namespace usecases;
    BindWithInterfaces<PaymentDisableChecker, ui::PaymentDisableDialogPlayer, DigMileageDisableChecker,
                       DetailEntryModelCreator, DisplayObtainInfoTranslator, FormationLeaderChecker,
                       FormationMemberChecker, LevelUpChecker, TrainingMaterialReinforceExpCalculator,
                       ItemIconNameGetter, ItemNumGetter, ItemLimitCountGetter,
                       VignetteItemDiscoveredAreaGetter, CharacterHabitGetter, OrnamentHabitGetter,
                       ExplorerPowerBuffFactory, DuelBattleHandlerCache, FormationLocalStorage, AccountGetter,
                       screens::UserDataLoadSequence, screens::HomeContentMissionDataCache, ShopCoreModule,
                       MarketplaceItemCreator, MarketplaceModule, MarketplaceConsumptionChecker>()
        .Single()
        .IfNotBound();
    // What turns formations and explorers into the values that screens show. They are listed apart
    // from the use cases but have the same lifetime, and also give way to an earlier binding.
    BindWithInterfaces<screens::UserFormationGetter, screens::FormationBuffSetter,
                       screens::FormationTeamPowerCalculator, screens::SearchBonusViewModelCreator,
                       screens::ExplorerTrainingDetailViewModelCreator>()
        .Single()
        .IfNotBound();

    // No IfNotBound here: these are registered whatever was bound before, so binding one of them
    // elsewhere in the same container would not be skipped but come on top.
    BindWithInterfaces<GdprConsentHandler, UnreceivedRewardsStorage,
                       net::LocalDataSaveAndLoader<IAAUnreceivedRewardsData>, IAARestoreShopRewards,
                       ExceptionErrorCodeGetter, ui::IAAPlayFailedDialogPlayer, ui::VignetteSortFilterStorage,
                       ui::VignetteSortFilterSettingDialogPlayer>()
        .Single();
    // Needs a scene object and is made at once, like the dungeon accessor, instead of on first
    // use.
    BindWithInterfaces<AdvertisingCore>().OnNewSceneObject().Single().Eager();
}

// What the map keeps while the player is elsewhere.
void ApplicationInstaller::InstallWorld() {
    using namespace world;
    // The names without a prefix come from the world namespace. The flag and the local store for
    // the latest main dungeon stand beside their checker, so that the three are bound under the
    // same condition.
    BindWithInterfaces<
        usecases::ReachLatestMainDungeonFlag, usecases::ReachLatestMainDungeonLocal,
        usecases::LatestMainDungeonChecker, FixQuestUpdateNotifier, NotifyWorldMapInfo, WorldMapBannerHolder,
        WorldMapBadgeCollection, WorldMapCheckBadgeRequester, WorldMapSetBadgeRequester,
        WorldMapQuestFlagsUpdater, WorldMapFreeQuestInfoGetter, WorldMapInfoRequester, OtherShipsGetter,
        WorldSecretAreaInfoRequester, WorldMapSectionFinder, EngagementUseCase, RotationDuelBattleHeldInfo,
        DungeonImageUploader, NavMeshSurfaces, PlacementCreator, screens::WorldMapCaptureController>()
        .Single()
        .IfNotBound();
}

// Services that run beside the game itself: measurement, downloads, analysis, tutorial and time.
// Some of the lists give way to earlier bindings and others don't, so check the end of a chain
// before adding a type to it.
void ApplicationInstaller::InstallServices() {
    using services::IProcessMeasurementModule, services::ProcessMeasurementModule;
    // Two modules share one interface, and only the id tells them apart: asking for "Home_Battle"
    // gives the one that excludes the display property, "Battle_Home" the normal one. A request
    // without an id names neither. Both are built right here during installation, unlike the types
    // in the lists below. The name is written twice for each, in the constructor and as the id,
    // and both have to be changed together.
    Bind<IProcessMeasurementModule>()
        .Instance(New<ProcessMeasurementModule>("Home_Battle", ObserverDisplayProperty::Exclude))
        .WithId("Home_Battle");
    Bind<IProcessMeasurementModule>()
        .Instance(New<ProcessMeasurementModule>("Battle_Home", ObserverDisplayProperty::Normal))
        .WithId("Battle_Home");

    // Registered without IfNotBound, so none of these may be bound a second time in the same
    // container. The downloader for master data is listed together with its path getter and file
    // storage, and the order within the list is no order of creation.
    BindWithInterfaces<AppServiceConnectionEnvRetrySetter, ApplicationResumeDetector, DeepLinkReceiver,
                       ui::GlobalMenuInputInterrupter, ui::TapInterrupter, net::MasterDataDownloadPathGetter,
                       net::MasterDataLocalFileStorage, MasterDataDownloader, AssetDownloader,
                       ui::RemoteResourceSource, assets::FontController, MemoryCleaner,
                       screens::DownloadSequenceNotifier, screens::StatusDetailAssetPreloader,
                       services::PerformanceEstimation, FpsKeepRateObserver>()
        .Single();
    // One object for each analyzer, so whatever it keeps between two events is shared by all
    // callers. These too are registered without a look at earlier bindings.
    BindWithInterfaces<services::ApiHeaderGetterFromThinkingEngine, services::BasicAnalyzer,
                       services::PurchaseAnalyzer, services::InviteAnalyzer, services::EcosystemAnalyzer,
                       services::CommonUserPropertiesSetter, services::IAAAnalyzer,
                       services::FundPassAnalyzer, services::SevenDaysMissionAnalyzer>()
        .Single();
    // Bound by its interfaces only. Asking for the concrete type finds nothing, which keeps
    // callers on the interfaces.
    BindInterfaces<scenes::TutorialProgressModule>().Single().IfNotBound();
    BindWithInterfaces<ui::TutorialButtonController, ui::TutorialTapInterrupter, ui::TutorialGuideProvider,
                       ui::DragGuideController, ui::TutorialGlobalMenuMask>()
        .Single()
        .IfNotBound();
    // Made at once, so that it is there before the first class asks for the time.
    BindWithInterfaces<ServerTimeProvider>().OnNewSceneObject().Single().Eager();
    // Also gets a scene object, but without Eager it is made only when first needed.
    BindWithInterfaces<assets::BannerManager>().OnNewSceneObject().Single();
    // Built by hand, as it wants the time provider as a Ptr. The function runs when the scheduler
    // is first made, not during installation, so the time provider may be bound before or after
    // this line but must be bound by then. Single keeps the result, so the function doesn't run
    // for each request.
    BindWithInterfaces<world::MemoryCleanerScheduler>()
        .FromMethod([](Container& container) {
            const auto time = container.Resolve<net::ITimeProvider>();
            return New<world::MemoryCleanerScheduler>(Ptr<net::ITimeProvider>(time));
        })
        .Single();

    // Plain Bind registers these three under their own types alone.
    Bind<data::GameSettingLocal>().Single();
    Bind<usecases::GameSettingUseCase>().Single();
    Bind<usecases::TitleInfoStorage>().Single();
    // The constructor takes the file manager itself and not a pointer, hence the dereference. It
    // is the application's file manager, bound at the start of InstallBindings, and it has to
    // outlive this object if a reference is kept.
    Bind<remote::VersionNoticeDataLocal>()
        .FromMethod([](Container& container) {
            return New<remote::VersionNoticeDataLocal>(*container.Resolve<net::LocalFileManager>());
        })
        .Single();
}

// A login fills what is bound above.
void ApplicationInstaller::InstallAccount() {
    // The account manager exists outside the container. It is bound before anything is injected,
    // so that a class filled from here on can be given it.
    const auto account = remote::AccountManager::GetInstance();
    BindWithInterfaces<remote::AccountManager>().Instance(account);
    // Injection happens now and not later, so whatever the account manager asks for must already
    // be bound. A binding added after this line would come too late for it.
    InjectNow(account);
    // Bound first of all but filled last, when the account manager is both bound and injected.
    // Moving this up to its binding would have it resolve against a nearly empty container.
    InjectNow(net::NetworkManager::GetInstance());
}

}  // namespace game::app
