#include "battle/flow/HudPorts.h"
#include "battle/flow/InGameManager.h"
#include "data/user/GameSettings.h"
#include "screens/battle/InGameViewController.h"
#include "tests/screens/battle/BattleScreenStage.h"
#include "tests/ui/resources/SilentBattleResources.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::screens {
namespace {

// A battle whose assets never come, so that nothing of it runs but its screen.
struct UnfinishedBattle final
    : Object,
      Implements<IInGameViewDelegate, usecases::IInGameDioramaController, ui::SilentBattleResources> {
    std::string told;

    Task<InitializedResult> OnInitialize(CodeBlockObserver&, battle::InGameModeParam, battle::InGameRuleParam,
                                         CancellationToken) override {
        co_return std::nullopt;
    }
    void OnEndInGameStart() override { told += "begins "; }
    void OnUpdateByFrame() override {}
    void OnLateUpdateByFrame() override {}
    void OnNotification(SceneNotificationType, const SceneArguments&) override { told += "notice "; }
    void OnContinued() override { told += "goes on "; }

    void Setup(const Ptr<Transform>&) override {}
    Task<> CreateDioramaBase(Vector3, Ptr<ui::IBattleResourceSource>) override { return {}; }
    Task<> CallMotion_StartIngame() override { return {}; }
    Ptr<Transform> GetDioramaAnchor(int) const override { return nullptr; }

    bool IsBattleLoadFinished() const override { return false; }
};

class InGameScreen : public BattleScreenStage {
protected:
    InGameScreen() {
        container->BindWithInterfaces<UnfinishedBattle>().Cached();
        container->Bind<battle::IInGameUIUnderWindowPresenter>().Instance(
            Ptr<battle::IInGameUIUnderWindowPresenter>());
        container->Bind<battle::IInGameUIUpperWindowPresenter>().Instance(
            Ptr<battle::IInGameUIUpperWindowPresenter>());
        container->Bind<battle::IInGameUISequenceDelegate>().Instance(
            Ptr<battle::IInGameUISequenceDelegate>());
        container->Bind<ui::IGlobalBattleResourceSource>().Instance(Ptr<ui::IGlobalBattleResourceSource>());
        container->Bind<services::IProcessMeasurementModule>()
            .Instance(New<services::ProcessMeasurementModule>("Home_Battle", ObserverDisplayProperty::Normal))
            .WithId("Home_Battle");
        files->SetEnv("test");
        files->Register<data::GameSettingData>("settings");
        container->Bind<net::LocalFileManager>().Instance(Ptr<net::LocalFileManager>(files));
        Bind<data::GameSettingLocal>();
        setting = New<data::GameSettingControl>(container->Resolve<data::GameSettingLocal>());
        manager = MakePlace("Manager")->AddComponent<battle::InGameManager>();
        manager->SetControl(setting);
        container->Bind<InGameViewController::Args>().Instance(InGameViewController::Args{{}, manager});
        screen = container->Make<InGameViewController>();
        screen->View();
        battle = container->Resolve<UnfinishedBattle>();
    }
    std::string TakeAll() { return witness->Take() + std::exchange(battle->told, {}); }

    test::TemporaryFolder folder;
    test::Environment data{"GAME_DATA_FOLDER", folder.Path()};
    Ref<net::LocalFileManager> files = New<net::LocalFileManager>();
    Ref<data::GameSettingControl> setting;
    Ptr<battle::InGameManager> manager;
    Ref<InGameViewController> screen;
    Ptr<UnfinishedBattle> battle;
};

TEST_F(InGameScreen, ResultsAreShownAndReachTheBattleToo) {
    const std::pair<SceneArgument, const char*> cases[] = {
        {battle::SceneCustom_InGameResultParam(), "result notice "},
        {battle::InGameRaidResultParam(), "raidResult notice "},
        {battle::InGamePvPResultParam(), "pvpResult notice "},
        {std::string("else"), "notice "}};
    for (const auto& [notice, told] : cases) {
        screen->OnNotification(SceneNotificationType::Custom, {notice});
        EXPECT_EQ(TakeAll(), told);
    }
    screen->OnNotification(SceneNotificationType::Custom, {usecases::SceneCustom_InGameRetireParam()});
    EXPECT_TRUE(GameSceneManager::GetInstance()->IsPauseScene());
    DestroyNow(screen->View()->GetSceneObject());
    EXPECT_FALSE(GameSceneManager::GetInstance()->IsPauseScene());
}

TEST_F(InGameScreen, EachPartOfTheBattleLeadsToTheNext) {
    using usecases::InGameSubSceneTransitionInfo, usecases::SceneFrom;
    const std::pair<InGameSubSceneTransitionInfo, const char*> cases[] = {
        {{.SceneFrom = SceneFrom::Start}, "begins "},
        {{.SceneFrom = SceneFrom::Continued}, "goes on "},
        {{.SceneFrom = SceneFrom::Result, .Result = usecases::InGameDuelBattleResultInfo()}, "map:duel "},
        {{.SceneFrom = SceneFrom::Result, .Result = usecases::InGameResultInfo()}, "map "}};
    setting->IsAutoTmp = true;
    for (const auto& [info, told] : cases) {
        EXPECT_FALSE(setting->GameSettingData.GameSettingContent.InitialAutoMode);
        screen->EndSubSceneNotify(nullptr, EndStatus::Exit, info);
        EXPECT_EQ(TakeAll(), told);
    }
    EXPECT_TRUE(setting->GameSettingData.GameSettingContent.InitialAutoMode) << "after the dungeon only";
}

}  // namespace
}  // namespace game::screens
