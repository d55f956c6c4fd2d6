#include "battle/ai/AutoMode.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/flow/BattleResults.h"
#include "battle/flow/InGameLogger.h"
#include "battle/units/InGameTimer.h"
#include "data/master/ProgressionAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/user/GameSettings.h"
#include "data/user/UserDungeons.h"
#include "framework/scenes/GameSceneManager.h"
#include "net/storage/LocalFileManager.h"
#include "platform/container/Container.h"
#include "screens/hud/InGameMenuViewController.h"
#include "tests/screens/hud/HudStage.h"
#include "tests/support/PreparedServer.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/RZUICanvas.h"
#include "usecases/battles/InGameMenuUseCase.h"
#include "usecases/battles/InGameResultInfos.h"
#include "world/map/WorldMapContracts.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::screens {
namespace {

// What a battle's menu reaches of the battle.
class TestBattle final
    : public Object,
      public Implements<battle::IAutoModeOptionControl, battle::IInGameTimer, battle::IInGameTimeLimitTimer,
                        ui::IAudioVolumeControl, world::IWorldMapCheckBadgeRequesterReset, IInGameWireFrame> {
public:
    using Flag = battle::AutoModeOptionFlag;
    bool IsOptionFlag(Flag flags) const override {
        return (static_cast<int>(options) & static_cast<int>(flags)) != 0;
    }
    void SetOptionFlag(Flag flags, bool val) override {
        options = static_cast<Flag>(val ? static_cast<int>(options) | static_cast<int>(flags)
                                        : static_cast<int>(options) & ~static_cast<int>(flags));
    }

    bool IsStartedTimer() const override { return true; }
    float ElapsedTime() const override { return 65; }
    float TimeLimitElapsedTime() const override { return 65; }
    float BossBattleTime() const override { return 0; }
    float EndTime() const override { return 0; }
    void Start() override {}
    void End() override {}
    void Pause() override {}
    void Resume() override {}
    void StartBossBattle() override {}
    void EndBossBattle() override {}
    void Retry() override {}
    void Setup(float) override {}
    float RemainTime() const override { return 42; }
    bool HasTimeLimit() const override { return hasTimeLimit; }

    float MasterVolume() const override { return 1; }
    float VoiceVolume() const override { return 1; }
    float BgmVolume() const override { return music; }
    float SeVolume() const override { return 0.5f; }
    void SetMasterVolume(float) override {}
    void SetVoiceVolume(float) override {}
    void SetBgmVolume(float volume) override { music = volume; }
    void SetSeVolume(float) override {}

    void ResetSkipCounter() override {}

    using Parent = IInGameWireFrame::Parent;
    void ShowInGameStart(usecases::SceneParam_InGameStart) override {}
    void ShowInGameResult(battle::SceneCustom_InGameResultParam) override {}
    void ShowRaidResult(battle::InGameRaidResultParam) override {}
    void ShowPvPResult(battle::InGamePvPResultParam) override {}
    void ShowInGameMenu(Parent, InGameMenuArgs, bool) override {}
    void ShowInGamePause(Parent, battle::InGamePvPResultParam) override {}
    void EndInGameMenu(bool isRetire, const usecases::InGameResultInfo*) override {
        ends.push_back(isRetire);
    }
    void ToGlobalMenu(usecases::BattleResult) override {}
    Task<> ToShop() override { return {}; }
    Task<> ToIntroductionTutorial_BattleStart() override { return {}; }
    Task<> ToIntroductionTutorial_BattleEnd() override { return {}; }

    Flag options = Flag::UseSkill;
    bool hasTimeLimit = false;
    float music = 0.7f;
    std::vector<bool> ends;  // of the menu: whether the player gave up
};

class BattleMenu : public HudStage {
protected:
    BattleMenu() {
        systemCanvas = MakePlace("System")->AddComponent<ui::RZUICanvas>();
        files->SetEnv("test");
        files->Register<data::GameSettingData>("settings");
        container->Bind<net::LocalFileManager>().Instance(Ptr<net::LocalFileManager>(files));
        container->Bind<data::GameSettingLocal>().Cached();
        settings = New<data::GameSettingControl>(container->Resolve<data::GameSettingLocal>());
        camera = SceneObject::CreateInactive("Camera")->AddComponent<battle::BattleCameraController>();
        useCase = New<usecases::InGameMenuUseCase>(camera, settings, battle, battle, dungeons);

        container->BindFactory<ui::CommonDialogViewController>();
        container->Bind<ui::RZUICanvas>().Instance(systemCanvas);
        container->Bind<ui::IUILayerRoot>().Instance(Ptr<ui::StageLayers>(layers));
        container->BindWithInterfaces<ui::CommonConfirmDialogPlayer>().Cached();
        container->BindInterfaces<TestBattle>().Instance(Ptr<TestBattle>(battle));
        container->Bind<usecases::InGameMenuUseCase>().Instance(Ptr<usecases::InGameMenuUseCase>(useCase));
        container->Bind<data::MstItems>().Cached();
        container->Bind<remote::WorldInfoGetRemoteLogic>().Instance(nullptr);  // nothing is asked of the map
        container->Bind<world::OtherShipsGetter>().Instance(nullptr);
        container->Bind<world::WorldMapQuestFlagsUpdater>().Instance(nullptr);
        container->Bind<world::IWorldSecretAreaInfoRequester>().Instance(nullptr);
        container->Bind<world::WorldMapInfoRequester>().Instance(
            Ptr<world::WorldMapInfoRequester>(requester));
        container->BindFactory<InGameMenuViewController>();
        GameSceneManager::GetInstance();
    }
    ~BattleMenu() override { GameSceneManager::Destroy(); }

    void Open(data::EnumDungeonType type = data::EnumDungeonType::Main) {
        dungeon->DungeonType = type;
        dungeon->PlayToken = "play";
        auto menu =
            container->Resolve<IFactory<InGameMenuViewController>>()->Create({.UserDungeon = dungeon,
                                                                              .InGameLogger = logger,
                                                                              .GameSettingControl = settings,
                                                                              .Timer = battle});
        menu->IsLockRetireButton = isLocked;
        systemCanvas->RootViewController()->PresentModally(std::move(menu)).Forget();
        player.WaitToSee("Pause");
        player.Wait(0.5f);
    }
    static bool IsPaused() { return GameSceneManager::GetInstance()->IsPauseScene(); }
    bool WaitForEnd() {
        return player.WaitFor("the end of the menu", [&] { return !battle->ends.empty(); });
    }

    Ref<Container> container = New<Container>("Test");
    Ref<TestBattle> battle = New<TestBattle>();
    Ref<net::LocalFileManager> files = New<net::LocalFileManager>();
    Ref<data::UserDungeons> dungeons = New<data::UserDungeons>();
    Ref<world::WorldMapInfoRequester> requester = New<world::WorldMapInfoRequester>();
    Ref<battle::InGameLogger> logger = New<battle::InGameLogger>();
    Ref<data::GameSettingControl> settings;
    Ref<usecases::InGameMenuUseCase> useCase;
    Ptr<battle::BattleCameraController> camera;
    Ptr<ui::RZUICanvas> systemCanvas;
    std::shared_ptr<data::UserDungeon> dungeon = std::make_shared<data::UserDungeon>();
    test::PreparedServer server;
    bool isLocked = false;
};

TEST_F(BattleMenu, GivingUpTellsTheServerOnceAndLeavesNothingPaused) {
    Open();
    EXPECT_TRUE(IsPaused());
    player.Tap("Give up");
    player.WaitToSee("Give up this survey");
    player.Wait(0.5f);
    player.PressBack();
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("Pause") && server.requests.empty());
    player.Tap("Give up");
    player.WaitToSee("Give up this survey");
    player.Wait(0.5f);
    player.Tap("Give up");
    ASSERT_TRUE(WaitForEnd());
    player.Wait(1);
    EXPECT_EQ(battle->ends, std::vector{true});
    EXPECT_EQ(server.requests.size(), 1u);
    EXPECT_FALSE(IsPaused() || player.Sees("Pause"));
}

TEST_F(BattleMenu, TheBattleGoesOnWhenTheServerCantBeTold) {
    server.failures["/api/dungeon/quest-retire"] =
        std::make_exception_ptr(InvalidOperationException("No way"));
    player.ExpectError("No way");
    Open(data::EnumDungeonType::FreeQuest);
    player.Tap("Give up");
    player.WaitToSee("Give up this survey");
    player.Wait(0.5f);
    player.Tap("Give up");
    ASSERT_TRUE(WaitForEnd());
    player.Wait(1);
    EXPECT_EQ(battle->ends, std::vector{false});
    EXPECT_FALSE(IsPaused());
}

TEST_F(BattleMenu, SettingsHoldAtOnceAndAreKept) {
    battle->hasTimeLimit = isLocked = true;
    logger->AddCoin(860);
    Open();
    EXPECT_TRUE(player.Sees("Time left") && player.Sees("00:42") && player.Sees("860"));
    EXPECT_FALSE(player.CanTap("Give up")) << "the tutorial doesn't allow it";
    player.TakePicture("build/pictures/battle_menu.png");
    player.Tap("Settings");
    player.WaitToSee("Automatic mode");
    player.Wait(0.5f);
    EXPECT_FLOAT_EQ(battle->music, 0.7f);
    player.Drag("Music/Value", {-300, 0});
    EXPECT_LT(battle->music, 0.5f);
    player.Tap("Enemies/Value");
    player.Tap("Skills/Value");
    player.Wait(0.5f);
    player.TakePicture("build/pictures/battle_settings.png");
    EXPECT_EQ(battle->options, TestBattle::Flag::TargetEnemy);
    player.PressBack();
    player.Wait(0.5f);
    const auto& kept = settings->GameSettingData.GameSettingContent;
    EXPECT_TRUE(kept.InitialAutoModeEnemy && !kept.InitialAutoModeSkill);
    EXPECT_EQ(kept.BgmVolume, battle->music);
    player.Tap("Close");
    ASSERT_TRUE(WaitForEnd());
    EXPECT_EQ(battle->ends, std::vector{false});
    player.Wait(0.5f);
    EXPECT_FALSE(IsPaused());
}

}  // namespace
}  // namespace game::screens
