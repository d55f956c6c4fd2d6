#include "app/bindings/ApplicationInstaller.h"

#include "app/downloads/AssetDownloader.h"
#include "app/downloads/MasterDataDownloader.h"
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
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "scenes/base/DefaultCameraRemover.h"
#include "scenes/bindings/CanvasInstallers.h"
#include "scenes/bindings/TitleInstallers.h"
#include "screens/title/DownloadSequenceNotifier.h"
#include "services/device/PerformanceEstimation.h"
#include "services/observability/ProcessMeasurementModule.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/resources/LocalResourceSource.h"
#include "ui/resources/RemoteResourceSource.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/login/TitleUseCases.h"
#include "usecases/settings/GameSettingUseCase.h"
#include "world/common/MemoryCleanerScheduler.h"

namespace game::app {

void ProjectInstaller::InstallBindings() {
    BindWithInterfaces<scenes::DefaultCameraRemover>().Single();
    BindWithInterfaces<ui::LocalResourceSource>().Single();
    Install<scenes::SplashPageFactoryInstaller>();
    BindWithInterfaces<net::SwitchWebRequestFactory>().Single();
    Bind<data::LastChallengedAreaHolder>().Single();
    Install<scenes::SystemCanvasInstaller>();
}

void ApplicationInstaller::InstallBindings() {
    const auto app = AppInterface::GetInstance();
    BindWithInterfaces<AppInterface>().Instance(app);
    Bind<net::LocalFileManager>().Instance(app->LocalFileManager());
    Bind<net::IServerErrorDelegate>().Instance(Ptr<net::IServerErrorDelegate>(app->ErrorHandler()));
    Bind<net::ITimeOutDelegate>().Instance(Ptr<net::ITimeOutDelegate>(app->ErrorHandler()));
    BindWithInterfaces<net::NetworkManager>().Instance(net::NetworkManager::GetInstance());
    Bind<data::UserDataManager>().Instance(data::UserDataManager::GetInstance());
    Bind<data::UserManager>().Instance(data::UserManager::GetInstance());

    Bind<ui::ICommonConfirmDialogPlayer, ui::CommonConfirmDialogPlayer>().Transient();
    BindFactory<ui::CommonDialogViewController>();
    Install<data::MasterAccessorInstaller>();
    InstallUserData();
    InstallRemoteLogic();

    const auto ui = ui::GameUIManager::GetInstance();
    QueueForInjection(ui);
    BindWithInterfaces<ui::GameUIManager>().Instance(ui);
    InstallServices();
    Install<scenes::CollaborationTitleInstaller>();
}

void ApplicationInstaller::InstallUserData() {
    using namespace data;
    BindWithInterfaces<UserCharacters, UserOrnaments, UserItems, UserFormations, UserPictureBooks,
                       UserPictureBookCharacters, UserPictureBookOrnaments, UserFixedLocationQuestses,
                       UserFriendParameters, SeasonFundPassManager, UserFundPasses, UserRouletteList,
                       UserQuickDigs>()
        .Single()
        .IfNotBound();
    BindWithInterfaces<GameSessionStore, GameResultHolder, UserStoreInfoStore, SevenDaysMissionParameterStore,
                       LotLandmarkInfo, NotifyInviteFriend, InGameNoticeDataCache,
                       UserFixedScheduleContents>()
        .Cached()
        .IfNotBound();
}

void ApplicationInstaller::InstallRemoteLogic() {
    using namespace remote;
    BindWithInterfaces<DungeonRemoteLogic, UserRemoteLogic, FriendRemoteLogic, GameRemoteLogic,
                       GooglePlayGamesAuthCheckerRemoteLogic, PictureBookRemoteLogic, ShopRemoteLogic,
                       TradeRemoteLogic, DeviceLinkRemoteLogic, WorldInfoGetRemoteLogic, ResourceRemoteLogic,
                       FormationRemoteLogic, TutorialRemoteLogic, WorldMapAreaRemoteLogic,
                       WorldMapRemoteLogic, MissionRemoteLogic, PresentRemoteLogic, GachaRemoteLogic,
                       EventRemoteLogic, IaaRemoteLogic, RouletteRemoteLogic, QuickDigRemoteLogic,
                       InGameNoticeRemoteLogic>()
        .Cached()
        .IfNotBound();
}

void ApplicationInstaller::InstallServices() {
    using services::IProcessMeasurementModule, services::ProcessMeasurementModule;
    Bind<IProcessMeasurementModule>()
        .Instance(New<ProcessMeasurementModule>("Home_Battle", ObserverDisplayProperty::Exclude))
        .WithId("Home_Battle");
    Bind<IProcessMeasurementModule>()
        .Instance(New<ProcessMeasurementModule>("Battle_Home", ObserverDisplayProperty::Normal))
        .WithId("Battle_Home");

    BindWithInterfaces<AppServiceConnectionEnvRetrySetter, ApplicationResumeDetector, DeepLinkReceiver,
                       ui::GlobalMenuInputInterrupter, ui::TapInterrupter, net::MasterDataDownloadPathGetter,
                       net::MasterDataLocalFileStorage, MasterDataDownloader, AssetDownloader,
                       ui::RemoteResourceSource, assets::FontController, MemoryCleaner,
                       screens::DownloadSequenceNotifier, services::PerformanceEstimation,
                       FpsKeepRateObserver>()
        .Single();
    BindWithInterfaces<ServerTimeProvider>().OnNewSceneObject().Single().Eager();
    BindWithInterfaces<assets::BannerManager>().OnNewSceneObject().Single();
    BindWithInterfaces<world::MemoryCleanerScheduler>()
        .FromMethod([](Container& container) {
            const auto time = container.Resolve<net::ITimeProvider>();
            return New<world::MemoryCleanerScheduler>(Ptr<net::ITimeProvider>(time));
        })
        .Single();

    Bind<data::GameSettingLocal>().Single();
    Bind<usecases::GameSettingUseCase>().Single();
    Bind<usecases::TitleInfoStorage>().Single();
    Bind<remote::VersionNoticeDataLocal>()
        .FromMethod([](Container& container) {
            return New<remote::VersionNoticeDataLocal>(*container.Resolve<net::LocalFileManager>());
        })
        .Single();
}

}  // namespace game::app
