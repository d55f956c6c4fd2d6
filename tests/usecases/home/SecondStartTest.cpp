#include "data/user/GameSettings.h"
#include "framework/core/CodeBlockObserver.h"
#include "net/http/EngineWebRequest.h"
#include "remote/account/AccountManager.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/account/VersionNoticeData.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "server/game/GameServer.h"
#include "server/game/PlayerData.h"
#include "tests/usecases/UseCaseStage.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "usecases/home/FormationUseCase.h"
#include "usecases/login/LoginSequencer.h"
#include "usecases/login/MembershipFormUseCase.h"
#include "usecases/settings/GameSettingUseCase.h"

namespace game::usecases {
namespace {

using test::Await;

// What a login tells screens, and the volume that their sliders set.
struct Screens final : Object,
                       Implements<remote::INotifyWorldMapIds, remote::IWorldMapBannerHolder,
                                  remote::IRotationDuelBattleHeldInfoSetupper, remote::ITutorialStatusSetter,
                                  ILoginCompleteDelegate, ui::IAudioVolumeControl> {
    float volume = 1;

    void SetExistsEventSeasonRewardId(std::string) override {}
    void SetBanners(std::vector<data::Banner>) override {}
    void Setup(const std::optional<data::RotationPvpScheduleParameter>&) override {}
    void UpdateTutorialStatus(const std::optional<data::TutorialStatus>&) override {}
    void OnLoginComplete(const DateTimeOffset&) override {}

    float MasterVolume() const override { return volume; }
    float VoiceVolume() const override { return volume; }
    float BgmVolume() const override { return volume; }
    float SeVolume() const override { return volume; }
    void SetMasterVolume(float value) override { volume = value; }
    void SetVoiceVolume(float value) override { volume = value; }
    void SetBgmVolume(float value) override { volume = value; }
    void SetSeVolume(float value) override { volume = value; }
};

// The game on one device, with a server on this machine. Each start has objects of its own.
class SecondStart : public UseCaseStage {
protected:
    SecondStart() {
        _server = nullptr;
        server::ServePlayerData(_gameServer, "content");
        const auto host = New<net::HostResolver>(Uri(_gameServer.Url()));
        net::ExternalHostHolder::SetExternalHostInfo(
            std::make_shared<net::ExternalHostInfo>("test", host, host, host, host, host, host, host, false));
        net::ExternalHostHolder::Initialized = true;
    }
    ~SecondStart() override { CloseGame(); }

    void CloseGame() {
        if (_network) {
            FrameLoop::RemoveStep(_meter);
            _network->OnDestroyed();
        }
        SingletonHelper::CallEvent_DestroyAndReset("Reboot");
        _container = nullptr;
        _network = nullptr;
    }

    void StartGame() {
        CloseGame();
        _files = New<net::LocalFileManager>();
        _container = New<Container>("Test");
        BindPlayer();
        _files->Register<data::GameSettingData>("test");
        _files->Register<remote::VersionNoticeData>("test");
        _container->BindWithInterfaces<Screens, remote::ShipDataRepository, data::GameSessionStore>()
            .Cached();
        _container->Bind<remote::VersionNoticeDataLocal>().WithArguments(std::cref(*_files)).Cached();
        Bind<remote::UserRemoteLogic, remote::FormationRemoteLogic, data::UserStoreInfoStore,
             data::LotLandmarkInfo, data::UserFixedLocationQuestses, data::UserFixedScheduleContents,
             data::LastChallengedAreaHolder, data::GameSettingLocal, LoginSequencer, MembershipFormUseCase,
             FormationUseCase, GameSettingUseCase>();

        _network = New<net::MainNetworkManager>();
        _network->Initialize(New<net::EngineWebRequestFactory>(), nullptr);
        _meter = FrameLoop::AddStep(LoopTiming::Update, 0, [this] { _network->UpdateFrameCounter(); });
        const auto account = remote::AccountManager::GetInstance();
        _container->InjectNow(account);
        account->SetInterface(New<net::UserDataRepository<data::UserItemData, data::UserItem>>());
        CodeBlockObserver observer("Login");
        Await(Get<LoginSequencer>()->DoLoginSequence(observer, {}));
        LoadPlayer();
    }

    void LoadPlayer() {
        using namespace data;
        const auto all = Await(Get<remote::UserRemoteLogic>()->UserDataAllGet({}));
        const auto& units = all.UserGetVignetteItemsGetDefaultModel;
        auto& player = *UserDataManager::GetInstance();
        player.SetInterface({New<net::UserDataRepository<UserCharacterData, UserCharacter>>(),
                             New<net::UserFormationRepository<UserFormationData, UserFormation>>(),
                             New<net::UserDataRepository<UserOrnamentData, UserOrnament>>()});
        UserCharacters().InitializeData(units.UserCharacters, units.AcquiredCharacterIds);
        UserOrnaments().InitializeData(units.UserOrnaments, units.AcquiredOrnamentIds);
        UserFormations().InitializeData(all.FormationGetDefaultModel.UserFormations);
        player.Load();
    }

    server::GameServer _gameServer;
    Ref<net::MainNetworkManager> _network;
    int _meter = 0;
};

TEST_F(SecondStart, ThePlayerFindsHisGameAsHeLeftIt) {
    StartGame();
    const auto userId = remote::AccountManager::GetInstance()->UserAccount().UserId;
    EXPECT_FALSE(userId.empty());
    Await(Get<MembershipFormUseCase>()->ChangeUserName("Ann", {}));
    const auto team = data::UserFormations().GetCurrentFormation();
    ASSERT_FALSE(team->Get(1).IsEmpty());
    team->Clear(1);
    Get<FormationUseCase>()->CopyFormation(*team);  // into itself
    const auto members = team->UserCharacterIds;
    EXPECT_FALSE(members[0].empty());
    Await(Get<FormationUseCase>()->RequestSaveFormation(true));
    const auto settings = Get<GameSettingUseCase>();
    settings->ChangeGraphicsSetting(GraphicsQuality::Low);
    settings->ChangeAutoModeContinue();
    Get<Screens>()->SetBgmVolume(0.25f);
    settings->UpdateGameSettingLocal();

    StartGame();
    const auto& account = remote::AccountManager::GetInstance()->UserAccount();
    EXPECT_EQ(account.UserId + account.UserName, userId + "Ann");
    EXPECT_EQ(data::UserFormations().GetCurrentFormation()->UserCharacterIds, members);
    const auto model = Get<GameSettingUseCase>()->CreateGameSettingModel();
    EXPECT_EQ(model.GraphicsQuality, GraphicsQuality::Low);
    EXPECT_FALSE(model.IsAutoModeContinue);
    const auto control = Get<GameSettingUseCase>()->GetGameSettingControl();
    EXPECT_EQ(control->GameSettingData.GameSettingContent.BgmVolume, 0.25f);
}

}  // namespace
}  // namespace game::usecases
