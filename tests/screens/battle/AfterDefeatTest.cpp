#include "screens/battle/InGameContinueViewController.h"
#include "screens/battle/InGamePvPPauseViewController.h"
#include "screens/battle/InGameRetireViewController.h"
#include "tests/screens/battle/BattleScreenStage.h"

namespace game::screens {
namespace {

class AfterDefeat : public BattleScreenStage {
protected:
    AfterDefeat() {
        dungeon->DungeonType = data::EnumDungeonType::Main;
        dungeon->PlayStatus = {.NextContinueCost = 20};
        dungeon->MaxContinueCount = 3;
        data::Master<data::ConstMasterData>().SetAll({{.Key = "DISPLAY_LIMIT_DIAMOND", .Value = "999999"}});
        logger->AddCoin(1234);
    }
    static void Own(int64_t diamonds) {
        data::UserManager::GetInstance()->Parameter = data::UserParameter{.FreeDiamond = diamonds};
    }
    void Open() {
        screen =
            BattleScreenStage::Open<InGameRetireViewController, InGameRetirePresenter>({dungeon, logger});
        screen->OnUnLoad([this] { hasGone = true; });
        player.WaitFor("the offer", [this] { return player.Sees("1,234"); });
        player.Wait(0.3f);
    }

    std::shared_ptr<data::UserDungeon> dungeon = std::make_shared<data::UserDungeon>();
    Ref<battle::InGameLogger> logger = New<battle::InGameLogger>();
    Ref<InGameRetireViewController> screen;
    bool hasGone = false;
};

TEST_F(AfterDefeat, OnlyWhoHasPaidGoesOn) {
    Own(30);
    Open();
    EXPECT_TRUE(GameSceneManager::GetInstance()->IsPauseScene());
    player.Tap("Go on");
    player.Wait(0.5f);
    EXPECT_FALSE(hasGone) << "the server has given nothing";
    EXPECT_NE(server->TakeRequests(), "");

    server->answers["/api/dungeon/main-continue"] =
        R"({"PlayStatus":{"CurrentContinueCount":1,"NextContinueCost":40},"UserParameter":{"FreeDiamond":10}})";
    player.Tap("Go on");
    player.WaitFor("the end", [this] { return hasGone; });
    EXPECT_EQ(server->requests.size(), 1u);
    EXPECT_FALSE(screen->ResultInfo.IsRetire);
    EXPECT_FALSE(GameSceneManager::GetInstance()->IsPauseScene());
}

TEST_F(AfterDefeat, WhoIsShortOfDiamondsCanBuySomeFirst) {
    Own(5);
    Open();
    player.TakePicture("build/pictures/retire.png");
    EXPECT_TRUE(player.Sees("15")) << "that are missing";
    witness->inShop = [] { Own(25); };
    player.Tap("Go on");
    player.WaitFor("the new offer", [this] { return player.Sees("20"); });
    EXPECT_EQ(witness->Take(), "yes? shop ");
    EXPECT_EQ(server->TakeRequests(), "");

    player.Tap("Give up");
    player.WaitFor("the end", [this] { return hasGone; });
    EXPECT_TRUE(screen->ResultInfo.IsRetire);
}

TEST(RetireQuestion, NamesWhatIsLost) {
    using Model = InGameRetireViewModel;
    EXPECT_STREQ((Model{.CubeC = 3, .CubeUC = 1}.QuestionText()), "ui_retire_lost_cube");
    EXPECT_STREQ((Model{.CubeSR = 1}.QuestionText()), "ui_retire_lost_rare");
    EXPECT_STREQ((Model{.WillRemove = true}.QuestionText()), "ui_retire_remove_quest");
    EXPECT_STREQ((Model{.WillRemove = true, .CubeR = 1}.QuestionText()), "ui_retire_remove_quest_and_rare");
}

TEST_F(AfterDefeat, ThePriceIsTakenFromFreeDiamondsFirst) {
    const auto layout =
        Instantiate<UILayoutInGameContinueDialog>("Prefabs/UI/InGame/Battle/UI_Layout_Continue", canvas);
    const data::UserParameter parameter{.FreeDiamond = 30, .PaidDiamond = 100};
    layout->SetupDisplayContents({.ContinueCost = 50,
                                  .ContinueCount = 1,
                                  .MaxContinueCount = 3,
                                  .LimitDiamond = 99999,
                                  .DiamondDiff = parameter.CalcRemainFreeDiamond(50),
                                  .RequiredDiamond = 50});
    for (const char* text : {"30", "0", "100", "80", "50 diamonds", "Tries left: 2"})
        EXPECT_TRUE(player.Sees(text)) << text;
    EXPECT_FALSE(player.Sees("Legal notice"));
}

class PvPPause : public BattleScreenStage {};

TEST_F(PvPPause, TheBattleIsGivenUpOnlyAfterBothQuestions) {
    const std::pair<int, const char*> cases[] = {
        {0, "which? "}, {2, "which? "}, {1, "which? yes? pvpResult "}};
    for (const auto& [answer, told] : cases) {
        witness->answer = answer;
        bool hasGone = false;
        const auto pause = Open<InGamePvPPauseViewController, InGamePvPPausePresenter>(
            {{.Type = GameOverType::Lose, .JudgeType = GameOverJudgeType::Retire}});
        pause->OnUnLoad([&] { hasGone = true; });
        player.WaitFor("the end", [&] { return hasGone; });
        EXPECT_EQ(witness->Take(), told);
        EXPECT_FALSE(GameSceneManager::GetInstance()->IsPauseScene());
    }
    EXPECT_EQ(witness->pvpParam->JudgeType, GameOverJudgeType::Retire);
}

}  // namespace
}  // namespace game::screens
