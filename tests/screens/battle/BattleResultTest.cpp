#include "net/api/ServerErrors.h"
#include "screens/battle/DefeatAttributeTipsViewController.h"
#include "screens/battle/InGameResultViewController.h"
#include "tests/screens/battle/ResultStage.h"

namespace game::screens {
namespace {

// The server's word on the battle, when the test lets it come.
struct SlowReport final : Object, Implements<usecases::IInGameResultUseCase> {
    CompletionSource<remote::InGameResultModel> answer;
    std::optional<data::InGameLog> log;
    int retreats = 0;

    Task<remote::InGameResultModel> RequestGameClear(data::UserDungeon, int, data::SurveyPoint,
                                                     std::vector<std::string>, data::InGameLog inGameLog,
                                                     std::string, std::vector<data::UserCloud>,
                                                     data::BattleLog, std::vector<std::string>) override {
        log = std::move(inGameLog);
        return answer.Task();
    }
    Task<> RequestGameOver(std::shared_ptr<const data::UserDungeon>) override {
        ++retreats;
        co_return;
    }
};

class BattleResult : public ResultStage {
protected:
    BattleResult() {
        container->BindWithInterfaces<SlowReport>().Cached();
        report = container->Resolve<SlowReport>();
    }
    void Open(GameOverType type, bool resetTimeLimit = false) {
        battle::SceneCustom_InGameResultParam param;
        param.Type = type;
        param.UserDungeon = dungeon;
        param.InGameLogger = logger;
        param.ResetTimeLimit = resetTimeLimit;
        BattleScreenStage::Open<InGameResultViewController, InGameResultPresenter>({param, "id"});
    }

    Ref<battle::InGameLogger> logger = New<battle::InGameLogger>();
    Ptr<SlowReport> report;
};

TEST_F(BattleResult, AVictoryIsReportedWhileItIsCelebratedAndWaitsForTheServer) {
    Open(GameOverType::Win);
    ASSERT_TRUE(report->log);
    EXPECT_EQ(report->log->ClearTime, 83) << "the battle had only paused its clock";
    player.WaitFor("the end of the announcement", [&] { return witness->told == "cover "; });
    player.Wait(1);
    EXPECT_FALSE(witness->result);

    remote::InGameResultModel result;
    result.AddUserCharacters = {{.Id = "1", .CharacterId = "wolf"}};
    report->answer.TrySetResult(result);
    player.WaitFor("the result", [&] { return witness->result.has_value(); });
    EXPECT_EQ(witness->result->UserDungeonId, "id");
    EXPECT_FLOAT_EQ(witness->result->BattleEndTime, 83.7f);
    EXPECT_TRUE(witness->result->EffectModel.AcquiredNewCharacterIds().contains("wolf"));
    EXPECT_EQ(container->Resolve<data::GameResultHolder>()->CurrentClearedUserDungeonId(), "here");
}

TEST_F(BattleResult, AQuestThatHasClosedMeanwhileLeadsBackToTheTitle) {
    Open(GameOverType::Win);
    report->answer.TrySetException(std::make_exception_ptr(net::QuestNotOpenException("closed")));
    player.WaitFor("the title", [&] { return witness->told.ends_with("reboot "); });
    player.Wait(3);
    EXPECT_EQ(witness->told, "'" + Localization::Get("dlg_mes_already_invalid_quest") + "' uncover reboot ")
        << "nothing covers the screen afterwards";
    EXPECT_FALSE(witness->result);
}

TEST_F(BattleResult, AfterADefeatThePlayerGoesOnOrGivesUp) {
    dungeon->MaxContinueCount = 1;
    const struct {
        bool canContinue, isContinued, isGivenUp, resetTimeLimit;
        const char* told;
    } cases[] = {{true, true, true, true, "jingle continue? retry resume continue "},
                 {true, true, true, false, "jingle continue? resume continue "},
                 {true, false, false, false, "jingle continue? retire? resume continue "},
                 {true, false, true, false, "jingle continue? retire? end "},
                 {false, true, false, false, "jingle end "}};
    witness->advice = ui::GlobalUICategory::Training;
    for (const auto& each : cases) {
        dungeon->PlayStatus = data::DungeonPlayStatus{.CurrentContinueCount = each.canContinue ? 0 : 1};
        witness->isContinued = each.isContinued;
        witness->isGivenUp = each.isGivenUp;
        Open(GameOverType::Lose, each.resetTimeLimit);
        player.WaitFor("the end", [&] { return witness->told.size() >= std::string_view(each.told).size(); });
        EXPECT_EQ(witness->Take(), each.told);
    }
    EXPECT_EQ(report->retreats, 2);
    EXPECT_EQ(witness->result->ResultType, usecases::InGameResultType::Retire);
    EXPECT_EQ(witness->result->MoveGlobalUICategory, ui::GlobalUICategory::Training);
}

TEST_F(BattleResult, WhoseElementDoesNotSuitTheDungeonIsSentToTheFormation) {
    container->BindFactory<DefeatAttributeTipsViewController>();
    container->Bind<assets::IBannerSource>().Instance(Ptr<assets::IBannerSource>());
    const auto sequence = container->Make<InGameResultMainDungeonDefeatSequence>();
    const auto ask = [&](auto answer) {
        const auto category = sequence->DoSequence(screens->RootViewController(), {});
        player.WaitToSee("Crew");
        player.Wait(0.5f);
        answer();
        player.WaitFor("the answer", [&] { return category.IsCompleted(); });
        return category.GetResult();
    };
    EXPECT_EQ(ask([&] { player.Tap("Crew"); }), ui::GlobalUICategory::Formation);
    EXPECT_EQ(ask([&] { player.PressBack(); }), std::nullopt);
}

}  // namespace
}  // namespace game::screens
