#include "server/game/Player.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

class FirstHour : public PlayerServerTest {
protected:
    FirstHour() {
        _api = SignIn(_server);  // somebody new
        _id = Login()["user"]["userId"].ToText();
    }
    Value Catch(const char* quest) {
        return Post(_api, "/api/tutorial/end-in-game-tutorial-quest",
                    R"({"Id":")" + std::string(quest) + "\"}");
    }
    void GoOnTo(const char* step) {
        Post(_api, "/api/tutorial/set-progress", R"({"Progress":")" + std::string(step) + "\"}");
    }
};

TEST_F(FirstHour, WhoIsCaughtJoinsOnceAndLeadsToTheFirstIsland) {
    GoOnTo("MAIN_START_WORLD");
    EXPECT_ANY_THROW(Catch("FT_Nobody"));
    const auto answer = Catch("FT_CinderFox");
    EXPECT_EQ(answer["tutorialStatus"]["tutorialProgress"].ToText(), "MAIN_DUNGEON_1_1_VERSION_2");
    const auto joined = answer["addFormationUserCharacterId"].ToText();
    EXPECT_EQ(Catch("FT_CinderFox")["addFormationUserCharacterId"].ToText(), joined) << "the answer was lost";
    EXPECT_ANY_THROW(Catch("FT_SunPuff"));
    ASSERT_EQ(Remembered().Characters.size(), 3u);
    EXPECT_EQ(Remembered().Characters.back().CharacterId, "CH_CinderFox");

    Survey(_api, "MD_001_001");
    EXPECT_EQ(Remembered().Tutorial.TutorialProgress, "MAIN03_END_TUTORIAL_STORY_VERSION_2");
}

TEST_F(FirstHour, NobodyWhoPassesOverTheFirstQuestsIsLeftAlone) {
    GoOnTo("MAIN_START_WORLD");
    EXPECT_EQ(Remembered().Characters.size(), 2u);
    PassOverFirstQuests(_api);
    EXPECT_EQ(Remembered().Characters.size(), 3u);
    EXPECT_EQ(Remembered().Formations.front().UserCharacterIds.at(2), Remembered().Characters.back().Id);
}

TEST_F(FirstHour, AStepThatComesLateLeadsNobodyBack) {
    GoOnTo("MAIN_START_WORLD");
    Catch("FT_CinderFox");
    for (const char* step : {"MAIN_START_WORLD", "INTRO_ENTER_NAME", "NOWHERE"}) {
        GoOnTo(step);
        EXPECT_EQ(Remembered().Tutorial.TutorialProgress, "MAIN_DUNGEON_1_1_VERSION_2") << step;
    }
}

// As the game decides it from what the server tells.
TEST_F(FirstHour, BetweenTwoSurveysThePlayerLearnsOneThingAtMost) {
    using Lesson = data::EnumTutorialFree;
    PassOverFirstQuests(_api);
    const auto learn = [&](const std::string& furthest) {
        const auto status =
            test::Await(_api->Request<data::UserLoginPostDefaultResponse>(
                            {}, "/api/user/login", HTTPMethods::Post, Payload{MimeTypes::Json, {'{', '}'}}))
                .TutorialStatus;
        const auto knows = [&](Lesson lesson) {
            return std::ranges::count(status->ConfirmedFreeTutorials, lesson) > 0;
        };
        const std::pair<Lesson, bool> lessons[] = {
            {Lesson::RankUp, furthest == "MD_001_005"},
            {Lesson::Gacha, furthest == "MD_001_003"},
            {Lesson::FreeFormationEnd, knows(Lesson::FreeFormationStart)},
            {Lesson::AddTeamMenuOrnament, furthest == "MD_001_003" && knows(Lesson::Gacha)},
            {Lesson::TeamMenu, knows(Lesson::AddTeamMenuOrnament)},
            {Lesson::Review, furthest == "MD_002_001"},
            {Lesson::ExplorerPowerEnd, knows(Lesson::ExplorerPowerStart)},
            {Lesson::FreeQuestArea1CloudEnd, furthest == "MD_001_004"},
            {Lesson::OpenRotationPvp, furthest >= "MD_001_005"},
            {Lesson::InvitationBonus, knows(Lesson::TeamMenu)}};
        std::string learnt;
        for (const auto& [lesson, isDue] : lessons) {
            if (!isDue || knows(lesson)) continue;
            learnt += platform::EnumText(lesson) + " ";
            Post(_api, "/api/tutorial/set-progress-free",
                 R"({"Progress":")" + platform::EnumText(lesson) + "\"}");
        }
        return learnt;
    };

    const std::pair<const char*, const char*> way[] = {{"MD_001_001", "FreeFormationEnd "},
                                                       {"MD_001_002", ""},
                                                       {"MD_001_003", "Gacha "},
                                                       {"MD_001_004", "FreeQuestArea1CloudEnd "},
                                                       {"", "ExplorerPowerEnd "},
                                                       {"MD_001_005", "RankUp "},
                                                       {"", "OpenRotationPvp "},
                                                       {"", "TeamMenu "},
                                                       {"", ""}};
    std::string furthest;
    for (const auto& [island, lesson] : way) {
        if (*island) furthest = island;
        *island ? Survey(_api, island) : SurveyAtSea(_api);
        EXPECT_EQ(learn(furthest), lesson) << furthest;
    }
    EXPECT_EQ(Remembered().Ornaments.back().OrnamentId, "OR_PaperLantern") << "for the second team";
}

// It fills the second team with the newest companion, who may have his place there already.
TEST_F(FirstHour, WhoHasASecondTeamNeedsNoLessonForIt) {
    using Lesson = data::EnumTutorialFree;
    PassOverFirstQuests(_api);
    for (const bool hasTeam : {false, true}) {
        Change([&](Player& player) {
            for (const char* island : {"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005"})
                player.ClearedDungeons.push_back({island, 1});
            player.Tutorial.ConfirmedFreeTutorials = {Lesson::FreeFormationEnd, Lesson::RankUp,
                                                      Lesson::ExplorerPowerEnd, Lesson::OpenRotationPvp};
            if (hasTeam) player.Formations.at(1).UserCharacterIds = {player.Characters.back().Id};
        });
        SurveyAtSea(_api);
        const auto learnt = Remembered().Tutorial.ConfirmedFreeTutorials;
        EXPECT_EQ(std::ranges::count(learnt, Lesson::AddTeamMenuOrnament), 1);
        EXPECT_EQ(std::ranges::count(learnt, Lesson::TeamMenu), hasTeam ? 1 : 0);
    }
}

// Every plan says so until the lesson about clouds has begun.
TEST_F(FirstHour, BeforeTheLessonAboutCloudsSurveysTakeNoStamina) {
    PassOverFirstQuests(_api);
    Change([](Player& player) {
        for (const char* island : {"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004"})
            player.ClearedDungeons.push_back({island, 1});
    });
    const auto costOf = [this](const char* what, const auto& request) {
        const int before = Remembered().Wallet.Stamina;
        Post(_api, what, request);
        return before - Remembered().Wallet.Stamina;
    };
    auto atSea = AtSea();
    atSea.UseStamina = 0;
    EXPECT_EQ(costOf("/api/dungeon/free-start", atSea), 0);
    EXPECT_EQ(costOf("/api/dungeon/start", data::DungeonStartPostRequest{.Id = "MD_001_004"}), 0);
    Post(_api, "/api/tutorial/set-progress-free", R"({"Progress": "FreeQuestArea1Cloud"})");
    EXPECT_EQ(costOf("/api/dungeon/free-start", AtSea()), 5);
}

// The captain says so whenever somebody plans to survey there, whatever he has learnt, opened or paid before.
TEST_F(FirstHour, TheCloudOfTheLessonIsFreeUntilItIsOpen) {
    using Lesson = data::EnumTutorialFree;
    const struct {
        const char* name;
        std::vector<Cleared> cleared;
        std::vector<Lesson> learnt;
        int difficultyLevel = 1;
    } players[] = {
        {"who has just begun", {}, {}},
        {"in the lesson", {{"MD_001_004", 1}}, {Lesson::FreeQuestArea1Cloud}},
        {"who has sailed past it", {{"MD_001_004", 1}, {"MD_001_005", 1}}, {Lesson::FreeQuestArea1Cloud}},
        {"under a new cloud",
         {{"MD_001_004", 1}, {"MD_001_005", 1}},
         {Lesson::FreeQuestArea1Cloud, Lesson::FreeQuestArea1CloudEnd},
         2}};
    PassOverFirstQuests(_api);
    const auto costOf = [this](std::vector<float> place, int said) {
        auto request = AtSea();
        request.Position = std::move(place);
        request.UseStamina = said;
        request.ExistsCloud = false;  // no other one is beside it
        const int before = Remembered().Wallet.Stamina;
        Post(_api, "/api/dungeon/free-start", request);
        return before - Remembered().Wallet.Stamina;
    };
    for (const auto& each : players) {
        Change([&](Player& player) {
            player.ClearedDungeons = each.cleared;
            player.Tutorial.ConfirmedFreeTutorials = each.learnt;
            player.Wallet.DifficultyLevel = each.difficultyLevel;
            player.Clouds = {{5, 5}};
        });
        EXPECT_EQ(costOf({50, 0, -50}, 0), 0) << each.name;
        EXPECT_EQ(costOf({110, 0, 30}, 5), 5) << each.name;
        Change([](Player& player) { player.Clouds.push_back({2, -3}); });
        EXPECT_EQ(costOf({50, 0, -50}, 5), 5) << each.name;
    }
}

}  // namespace
}  // namespace server
