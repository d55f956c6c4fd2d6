#include "data/rows/DungeonObjectRows.h"
#include "screens/routing/DungeonStartErrors.h"
#include "screens/survey/SurveyResultViewModel.h"
#include "screens/survey/UILayoutSurveyPlan.h"
#include "tests/screens/survey/SurveyStage.h"
#include "tests/world/map/SilentMarker.h"

namespace game::screens {
namespace {

// The marker that was tapped.
struct Marker final : Object, Implements<world::SilentMarker> {};

struct PlanHome final : SilentHomeRoutes {
    int recoveries = 0;
    Task<> ToStaminaRecover(Parent, CancellationToken, bool) override {
        ++recoveries;
        return {};
    }
};
struct PlanWindows final : SilentCommonRoutes {
    int limits = 0;
    Task<> ToInventoryLimitDialog(Parent, std::function<void()>, std::function<void()>, bool) override {
        ++limits;
        return {};
    }
};
struct PlanMap final : SilentMapRoutes {
    std::string started;
    Task<> ToTutorialInGame(data::UserDungeon, SurveyPointComboRates, CancellationToken) override {
        started += "tutorial ";
        return {};
    }
    std::exception_ptr refusal;
    Task<> ToInGameForAdventure(data::UserDungeon dungeon, SurveyPointComboRates, int level,
                                CancellationToken) override {
        started += dungeon.UserDungeonId + std::to_string(level) + " ";
        if (refusal) std::rethrow_exception(refusal);
        return {};
    }
};

class SurveyPlanPage : public SurveyStage {
protected:
    SurveyPlanPage() {
        using namespace data;
        container->BindWithInterfaces<PlanHome, PlanWindows, PlanMap, SilentMenuRoutes>().Cached();
        container
            ->BindPageFactory<WorldMapSurveyPlanViewController, scenes::WorldMapSurveyPlanViewInstaller>();
        LoadLayout("Prefabs/UI/OutGame/WorldMap/UI_Layout_SurveyPlan");
        Master<CharacterMasterData>().SetAll({{.CharacterId = "hare",
                                               .ElementType = 1,
                                               .DioramaId = "board",
                                               .ModelName = "character_MossHare"},
                                              {.CharacterId = "fox",
                                               .ElementType = 4,
                                               .DioramaId = "board",
                                               .ModelName = "character_CinderFox"}});
        Master<DioramaMasterData>().SetAll({{.DioramaId = "board"}});
        Master<ConstMasterData>().SetAll({{.Key = "CHARACTER_INVENTORY_LIMIT", .Value = "3"},
                                          {.Key = "ORNAMENT_INVENTORY_LIMIT", .Value = "3"},
                                          {.Key = "DEFAULT_DIORAMA_ID", .Value = "board"}});
        UserManager::GetInstance()->Parameter->DifficultyLevel = 1;
        auto& player = *UserDataManager::GetInstance();
        player.UserCharacterData.Add({.Id = "1", .CharacterId = "hare", .Rank = 1, .Level = 12});
        player.UserCharacterData.Add({.Id = "2", .CharacterId = "fox", .Rank = 2, .Level = 20});
        UserFormation empty;
        empty.FormationNo = 3;
        player.UserFormationData.SetAll({TeamOf("1", 1), TeamOf("2", 2), empty});
        auto& dungeon = *marker->dungeon;
        dungeon.SetType(EnumDungeonType::BossQuest);
        dungeon.UseStamina = 12;
        dungeon.DifficultyLevel = 1;
        dungeon.Level = 8;
        dungeon.Rank = 3;
        dungeon.IsManualRemovable = true;
    }

    Ptr<WorldMapSurveyPlanViewController> Open() {
        const auto page = container->Resolve<IFactory<WorldMapSurveyPlanViewController>>()->Create(
            {{.WorldMapDungeonPresenter = Ptr<world::IWorldMapDungeonPresenter>(marker),
              .OnBack = [this] { events += "back "; },
              .OnBattleStart = [this] { events += "start "; }}});
        ::test::Await(home->PresentModally(page));
        page->OnUnLoad([this] { events += "gone "; });
        player.Wait(1);
        return page;
    }

    Ref<Marker> marker = New<Marker>();
    std::string events;
};

TEST_F(SurveyPlanPage, WhatKeepsASurveyFromBeginningIsToldAndThePlanGoesOn) {
    Open();
    player.TakePicture("build/pictures/survey_plan.png");
    auto& teams = data::UserDataManager::GetInstance()->UserFormationData;

    Get<Stamina>()->stamina = 11;
    player.Tap("startButton");
    EXPECT_EQ(Get<PlanHome>()->recoveries, 1);
    Get<Stamina>()->stamina = 12;

    player.Tap("teamLeftArrow");  // from the first one to the last
    EXPECT_EQ(teams.CurrentIndex, 2);
    player.Tap("startButton");
    EXPECT_NE(company->Told().find("["), std::string::npos);
    player.Tap("teamRightArrow");
    EXPECT_EQ(teams.CurrentIndex, 0);

    data::UserDataManager::GetInstance()->UserCharacterData.Add({.Id = "3", .CharacterId = "fox"});
    player.Tap("startButton");
    EXPECT_EQ(Get<PlanWindows>()->limits, 1);
    data::UserManager::GetInstance()->Parameter->CharacterExtensionPurchasedCount = 1;

    EXPECT_EQ(Get<PlanMap>()->started, "");
    player.Tap("startButton");
    player.WaitFor("the end", [&] { return events == "start gone "; });
    EXPECT_EQ(Get<PlanMap>()->started, "meadow1 ");
    EXPECT_EQ(map->ships, 1);
}

TEST_F(SurveyPlanPage, TheWarningOfStrengthGoesWithTheDanger) {
    marker->dungeon->Level = 40;
    const auto page = Open();
    EXPECT_TRUE(player.Sees("strengthWarning"));
    marker->dungeon->Level = 8;
    page->Layout()->OnDifficultySelected(1);
    EXPECT_FALSE(player.Sees("strengthWarning"));
}

// A crew of several may have only one whom the quest doesn't admit.
TEST_F(SurveyPlanPage, WhoMayNotComeIsCrossed) {
    data::Master<data::QuestStartConstraintMasterData>().SetAll({{.Id = "young", .MaxCharacterLevel = 15}});
    marker->dungeon->QuestStartConstraintId = "young";
    auto& teams = data::UserDataManager::GetInstance()->UserFormationData;
    teams.SetAll({TeamOf("1", 1), TeamOf("2", 2)});
    Open();
    EXPECT_FALSE(player.Sees("Not1"));
    player.Tap("teamRightArrow");
    player.Wait(1);
    EXPECT_TRUE(player.Sees("Not1"));
    EXPECT_FALSE(player.Sees("Not2")) << "nobody is there";
    player.TakePicture("build/pictures/survey_plan_not_admitted.png");
    EXPECT_FALSE(player.CanTap("startButton"));
}

TEST_F(SurveyPlanPage, TwoQuickTapsStartOneSurvey) {
    const auto page = Open();
    const auto layout = page->Layout();
    layout->OnStart();
    layout->OnStart();
    layout->OnClose();
    player.WaitFor("the end", [&] { return events == "start gone "; });
    EXPECT_EQ(Get<PlanMap>()->started, "meadow1 ");
}

TEST_F(SurveyPlanPage, NothingGoesOnForAPlanThatGoesWhileItLeaves) {
    const auto layout = Open()->Layout();
    const auto leaving = layout->Hide();
    Destroy(layout->GetSceneObject());
    player.Wait(1);
    ASSERT_TRUE(leaving.IsCompleted());
    EXPECT_NO_THROW(leaving.GetResult());
}

TEST_F(SurveyPlanPage, WhoLeavesWithAnEmptyTeamKeepsTheOneBefore) {
    Open();
    player.Tap("teamLeftArrow");
    player.Wait(0.5f);
    player.PressBack();
    player.WaitFor("the end", [&] { return events == "back gone "; });
    EXPECT_EQ(data::UserDataManager::GetInstance()->UserFormationData.CurrentIndex, 0);
    EXPECT_EQ(layers->guards, 0);
}

TEST_F(SurveyPlanPage, ARefusalOfTheServerIsToldBeforeTheGameBeginsAnew) {
    Get<PlanMap>()->refusal = std::make_exception_ptr(DungeonExpiredException());
    Open();
    player.Tap("startButton");
    player.WaitFor("the restart", [&] { return company->told.ends_with("reboot "); });
    EXPECT_EQ(company->told[0], '[');
}

TEST_F(SurveyPlanPage, ADungeonGoesOnlyWhenThePlayerAgrees) {
    const auto page = Open();
    company->agrees = false;
    player.Tap("deleteButton");
    player.Wait(0.5f);
    EXPECT_TRUE(records._server->requests.empty());
    EXPECT_TRUE(player.CanTap("startButton"));

    company->agrees = true;
    player.Tap("deleteButton");
    page->Layout()->OnDelete();  // while the plan goes
    player.WaitFor("the end", [&] { return events == "gone "; });
    EXPECT_EQ(records._server->requests.size(), 1u);
    EXPECT_EQ(map->gone, "meadow for good");
}

// The tutorials

TEST_F(SurveyPlanPage, TheFirstSurveyIsCheckedForNothingAndLeadsToTheTutorialsBattle) {
    company->isFirstSurvey = true;
    data::Master<data::InGameTutorialQuestsMasterData>().SetAll(
        {{.Id = "meadow", .CharacterId = "hare", .UserDungeonJson = "{}"}});
    Get<Stamina>()->stamina = 0;
    Open();
    EXPECT_EQ(Get<Teacher>()->told, "main_01_free_quest.story ");
    player.PressBack();
    player.Tap("startButton");
    player.WaitFor("the end", [&] { return events.ends_with("gone "); });
    EXPECT_EQ(events, "start start gone ");
    EXPECT_EQ(Get<PlanMap>()->started, "tutorial ");
    EXPECT_TRUE(ui::GameUIManager::Base()->BackButtonEnabled());
}

TEST_F(SurveyPlanPage, AfterARefusalTheTutorialOffersTheButtonAgain) {
    company->isFirstDungeon = true;
    Get<Stamina>()->stamina = 0;
    Open();
    for (int i = 1; i <= 2; ++i) {
        player.WaitFor("the button", [&] { return player.CanTap("startButton"); });
        player.Tap("startButton");
        player.Wait(0.5f);
        EXPECT_EQ(Get<PlanHome>()->recoveries, i);
    }
    Get<Stamina>()->stamina = 12;
    player.Tap("startButton");
    player.WaitFor("the end", [&] { return events == "start gone "; });
    EXPECT_EQ(Get<PlanMap>()->started, "meadow1 ");
}

TEST_F(SurveyPlanPage, TheWordsOfAFewCluesShareAllTheRoom) {
    const auto layout = Open()->Layout();
    const data::Clue clue;
    const auto widthAmong = [&](size_t clues) {
        layout->SetClueHistories(std::vector(clues, ClueIconViewModel{.Clue = &clue, .Title = "A cave"}));
        player.Wait(0.2f);
        return RectangleOf(*player.Find("Clue 1"))->Size().x;
    };
    const float alone = widthAmong(1);
    EXPECT_GT(alone, 900);
    EXPECT_GT(widthAmong(2), alone * 0.45f);
    EXPECT_NEAR(widthAmong(5), 176, 8);
}

TEST_F(SurveyPlanPage, ASurveyThatLeadsToAClueIsFreeAndNeedsRoomForWhatIsFound) {
    company->dueTutorial = data::EnumTutorialFree::FreeClue02;
    Get<Stamina>()->stamina = 0;
    data::UserDataManager::GetInstance()->UserCharacterData.Add({.Id = "3", .CharacterId = "fox"});
    Open();
    player.WaitFor("the lesson", [&] {
        return Get<Teacher>()->told == "free_clue_02_survey_highlight.story free_clue_02_survey_start.story ";
    });
    player.Tap("startButton");
    player.Wait(0.5f);
    EXPECT_EQ(Get<PlanWindows>()->limits, 1);
    data::UserManager::GetInstance()->Parameter->CharacterExtensionPurchasedCount = 1;
    player.Tap("startButton");
    player.WaitFor("the end", [&] { return events == "start gone "; });
}

TEST_F(SurveyPlanPage, AFestivalIsPromisedOnlyWhereItHasTreats) {
    using namespace data;
    Master<EventSummaryMasterData>().SetAll({{.Id = "feast",
                                              .Type = "harvest-festival",
                                              .StartAt = DateTime(2000, 1, 1),
                                              .EndAt = DateTime(2100, 1, 1)}});
    Master<EventHarvestFestivalItemDropMasterData>().SetAll({{.Id = "drop",
                                                              .EventSummaryId = "feast",
                                                              .AreaId = "cove",
                                                              .SectionId = "reef",
                                                              .EventItemId = "pie"}});
    Master<ItemMasterData>().SetAll({{.Id = "pie", .IconId = "item_pumpkin"}});
    marker->dungeon->WorldMapAreaId = "cove";
    marker->dungeon->WorldMapSectionId = "beach";
    constexpr const char* c_sign = "UI_Parts_SurveyPlanHarvestFestivalItem(Clone)";
    Open();
    EXPECT_FALSE(player.Sees(c_sign)) << "it isn't held there";
    player.PressBack();
    player.WaitFor("the end", [&] { return events == "back gone "; });

    marker->dungeon->WorldMapSectionId = "reef";
    Open();
    EXPECT_TRUE(player.WaitToSee(c_sign)) << "whatever is surveyed";
}

}  // namespace
}  // namespace game::screens
