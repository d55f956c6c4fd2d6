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

}  // namespace
}  // namespace server
