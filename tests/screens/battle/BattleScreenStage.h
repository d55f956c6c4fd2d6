#pragma once

#include "battle/flow/BattleResults.h"
#include "battle/parties/Party.h"
#include "battle/units/InGameTimer.h"
#include "data/master/MasterAccessorInstaller.h"
#include "data/user/InGameNoticeDataCache.h"
#include "framework/core/TimeEx.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/GameSceneManager.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "screens/battle/DefeatSequences.h"
#include "screens/battle/DiamondDialog.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/routing/InGameWireFrames.h"
#include "services/IAppService.h"
#include "services/observability/ProcessMeasurementModule.h"
#include "tests/framework/scenes/TestRoot.h"
#include "tests/services/analyzers/SilentDungeonAnalyzer.h"
#include "tests/services/support/SilentApp.h"
#include "tests/ui/UIStage.h"
#include "tests/usecases/UseCaseStage.h"
#include "ui/audio/AudioPlayers.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/battles/InGameMenuUseCase.h"
#include "usecases/battles/InGameResultInfos.h"
#include "usecases/battles/InGameResultUseCase.h"

namespace game::screens {

class BattleRoot : public TestRoot<SceneBase> {};

// The routes, the clock and the questions around a battle's screens:
// notes what it is told, and answers as prepared.
struct Witness final
    : Object,
      Implements<IInGameWireFrame, IInGameResultWireFrame, IInGamePvPResultWireFrame,
                 IInGameResultSceneTransitionWireFrame, battle::IInGameTimer, ui::ICommonConfirmDialogPlayer,
                 ui::IJinglePlayer, ui::ITutorialFreeTrigger, services::SilentApp,
                 services::SilentDungeonAnalyzer, IInGameResultMainDungeonDefeatSequence> {
    std::string told;
    int answer = 0;  // the button that is tapped in dialogs
    std::function<void()> inShop;
    bool isContinued = false, isGivenUp = true;  // in the screens after a defeat
    std::optional<ui::GlobalUICategory> advice;
    std::optional<usecases::InGameResultInfo> result;
    std::optional<usecases::InGameRaidResultInfo> raidResult;
    std::optional<usecases::InGameFriendBattleResultInfo> friendResult;
    std::optional<usecases::InGameDuelBattleResultInfo> duelResult;
    std::optional<battle::InGamePvPResultParam> pvpParam;

    void Note(const std::string& line) { told += line + " "; }
    std::string Take() { return std::exchange(told, {}); }

    // Routes
    void ShowInGameStart(usecases::SceneParam_InGameStart) override { Note("start"); }
    void ShowInGameResult(battle::SceneCustom_InGameResultParam) override { Note("result"); }
    void ShowRaidResult(battle::InGameRaidResultParam) override { Note("raidResult"); }
    void ShowPvPResult(battle::InGamePvPResultParam param) override {
        Note("pvpResult");
        pvpParam = std::move(param);
    }
    void ShowInGameMenu(IInGameWireFrame::Parent, InGameMenuArgs, bool) override { Note("menu"); }
    void ShowInGamePause(IInGameWireFrame::Parent, battle::InGamePvPResultParam) override { Note("pause"); }
    void EndInGameMenu(bool, const usecases::InGameResultInfo*) override {}
    void ToGlobalMenu(usecases::BattleResult info) override {
        Note(std::array{"map", "map:raid", "map:friend", "map:duel"}.at(info.index()));
    }
    Task<> ToShop() override {
        Note("shop");
        if (inShop) inShop();
        co_return;
    }
    Task<> ToIntroductionTutorial_BattleStart() override { return {}; }
    Task<> ToIntroductionTutorial_BattleEnd() override { return {}; }
    void EndResult(usecases::BattleResult info) override {
        if (auto* survey = std::get_if<usecases::InGameResultInfo>(&info)) {
            Note("end");
            result = std::move(*survey);
        }
        if (auto* raid = std::get_if<usecases::InGameRaidResultInfo>(&info)) raidResult = std::move(*raid);
        if (auto* visit = std::get_if<usecases::InGameFriendBattleResultInfo>(&info))
            friendResult = std::move(*visit);
        if (auto* duel = std::get_if<usecases::InGameDuelBattleResultInfo>(&info))
            duelResult = std::move(*duel);
    }
    void ToContinue() override { Note("continue"); }
    Task<bool> ShowContinueDialog(std::shared_ptr<data::UserDungeon>) override {
        Note("continue?");
        co_return isContinued;
    }
    Task<bool> ShowRetireDialog(std::shared_ptr<data::UserDungeon>, Ptr<battle::InGameLogger>) override {
        Note("retire?");
        co_return isGivenUp;
    }
    Task<Ptr<ISceneTransition>> CreateResultTransition(float) override {
        Note("cover");
        co_return nullptr;
    }
    Task<Ptr<ISceneTransition>> CreateFailedTransition() override { co_return nullptr; }
    Task<> RemoveResultTransition(Ptr<ISceneTransition>) override {
        Note("uncover");
        co_return;
    }
    Task<Category> DoSequence(IInGameResultMainDungeonDefeatSequence::Parent, CancellationToken) override {
        co_return advice;
    }

    // The clock
    float endTime = 0;
    bool IsStartedTimer() const override { return true; }
    float ElapsedTime() const override { return 0; }
    float TimeLimitElapsedTime() const override { return 0; }
    float BossBattleTime() const override { return 0; }
    float EndTime() const override { return endTime; }
    void Start() override {}
    void End() override { endTime = 83.7f; }
    void Pause() override {}
    void Resume() override { Note("resume"); }
    void StartBossBattle() override {}
    void EndBossBattle() override {}
    void Retry() override { Note("retry"); }

    // Questions
    Task<> PlayConfirmDialogAsync(ui::ICommonConfirmDialogPlayer::Parent, data::UIDialogModel model,
                                  Options) override {
        Note("'" + model.Message + "'");
        co_return;
    }
    Task<bool> PlayConfirmYesNoDialogAsync(ui::ICommonConfirmDialogPlayer::Parent, data::UIDialogModel,
                                           Options) override {
        Note("yes?");
        co_await wait::Seconds(0.5f);
        co_return answer == 0;
    }
    Task<YesYesNoResultType> PlayConfirmYesYesNoDialogAsync(ui::ICommonConfirmDialogPlayer::Parent,
                                                            data::UIDialogModel, Options) override {
        Note("which?");
        co_await wait::Seconds(0.5f);
        co_return static_cast<YesYesNoResultType>(std::exchange(answer, 0));
    }

    // The program
    void Reboot(std::string, std::string) override { Note("reboot"); }
    void PlayJingle(const std::string&) override { Note("jingle"); }
    void StopJingle() override {}
    bool IsActiveFreeTutorial(Free) const override { return false; }
    bool IsCompleteFreeTutorial(Free) const override { return false; }

    // Analytics
    using Dungeon = data::UserDungeon;
    using Formation = data::UserFormation;
    using Drops = std::vector<data::UserStageDrop>;
    using Logs = std::vector<data::SurveyLogModel>;
};

// A root scene with nothing in it, a canvas, a server that answers as prepared, and a player.
class BattleScreenStage : public ui::PaintedStage {
protected:
    BattleScreenStage() {
        TimeEx::SetGameTimeFunc([] { return false; });
        test::Await(Localization::InitializeLocalization({}));
        ApplicationContainer::Set(container);
        test::Await(GameSceneManager::GetInstance()->CreateRootScene(DescribedType<BattleRoot>()));
        screens = MakePlace("Screens")->AddComponent<ui::RZUICanvas>();
        layers = New<ui::StageLayers>(MakePlace("Post"));
        ui::GameUIManager::GetInstance()->SetLayers(layers, nullptr);
        container->Install<data::MasterAccessorInstaller>();
        container
            ->BindWithInterfaces<Witness, test::StandingClock, usecases::Analytics, usecases::Surroundings>()
            .Cached();
        container->Bind<ui::ITapGuard>().Instance(Ptr<ui::StageLayers>(layers));
        container->Bind<data::UserManager>().Instance(data::UserManager::GetInstance());
        Bind<remote::ContinueRemoteLogic, usecases::InGameContinueUseCase, DiamondDialog>();
        witness = container->Resolve<Witness>();
    }
    ~BattleScreenStage() override {
        test::Await(GameSceneManager::GetInstance()->DestroyRootScene());
        GameSceneManager::Destroy();
        ApplicationContainer::Set(nullptr);
        TimeEx::SetGameTimeFunc();
        SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    }

    template <class... T>
    void Bind() {
        (container->Bind<T>().Cached(), ...);
    }
    // With its presenter, in a container of its own.
    template <class Screen, class Presenter>
    Ref<Screen> Open(typename Screen::Args args) {
        const auto page = New<Container>("Page", Ptr<Container>(container));
        page->BindPageFactory<Screen>([](Container& page) {
            page.BindWithInterfaces<Presenter>().Single();
            page.BindWithInterfaces<Screen>().Single();
        });
        const auto screen = page->Resolve<IFactory<Screen>>()->Create(std::move(args));
        pages.push_back(page);
        test::Await(screens->RootViewController()->PresentModally(screen));
        return screen;
    }

    Ref<test::PreparedServer> server = New<test::PreparedServer>();
    Ref<Container> container = New<Container>("Test");
    std::vector<Ref<Container>> pages;
    Ptr<ui::RZUICanvas> screens;
    Ref<ui::StageLayers> layers;
    Ptr<Witness> witness;
};

}  // namespace game::screens
