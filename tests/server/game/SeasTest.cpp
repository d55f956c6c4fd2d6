/*
 * Checks what happens at sea: digs and their daily limit, the pass that replaces films, the waters
 * reached, and the quests of those who lie in wait. Cleared islands are written into the stored
 * player, and asking for the world then lets the server add what they open. Those quests wait as
 * PopupReady until a request gives them a position.
 */
#include "data/records/UserDungeon.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

class SeaServer : public PlayerServerTest {
protected:
    void ClearIslands(int count) {
        Change([&](Player& player) {
            // The number is put behind "MD_001_00" as it is, so this fits for one digit only, up
            // to 9.
            for (int i = 1; i <= count; ++i)
                player.ClearedDungeons.push_back({"MD_001_00" + std::to_string(i), 1});
        });
    }
};

TEST_F(SeaServer, ADigCostsStaminaAndOnlySoManyAreLeftEachDay) {
    const auto dig = [this] { return Post(_api, "/api/quick-dig/execute", R"({"IsAdExecute": false})"); };
    // More than five digs need: 5 x 25 is 125, which leaves 75. The sixth is therefore refused for
    // the day's limit and not for lack of stamina.
    Change([](Player& player) { player.Wallet.Stamina = 200; });
    const auto crew = Remembered().Characters.size();
    const auto finds = dig();
    EXPECT_EQ(finds["displayObtainInfos"].As<Value::List>()->size(), 3u);
    EXPECT_EQ(Remembered().Characters.size(), crew + 1);
    EXPECT_EQ(Remembered().Wallet.Stamina, 175);
    for (int i = 0; i < 4; ++i) dig();
    EXPECT_ANY_THROW(dig());
    EXPECT_EQ(Remembered().Wallet.Stamina, 75) << "what is refused costs nothing";
    EXPECT_ANY_THROW(Post(_api, "/api/quick-dig/execute", R"({"IsAdExecute": true, "AdSkipped": true})"))
        << "nobody has bought the pass for it";
    // Sets the last dig back, so that a new day begins with its digs, and the 75 left pay for this
    // one.
    Change([](Player& player) { player.LastDig = platform::DateTime::MinValue; });
    dig();
}

TEST_F(SeaServer, WhoHasThePassForItNeedNotWatchAFilm) {
    SurveyAtSea(_api);
    for (const char* path : {"/api/dungeon/clue-re-draw-ad", "/api/quick-dig/execute"}) {
        const auto ask = [&] { Post(_api, path, R"({"IsAdExecute": true, "AdSkipped": true})"); };
        Change([](Player& player) { player.Wallet.IsEternalAdSkip = false; });
        EXPECT_ANY_THROW(ask()) << path;
        Change([](Player& player) { player.Wallet.IsEternalAdSkip = true; });
        EXPECT_NO_THROW(ask()) << path;
    }
}

TEST_F(SeaServer, KnowsTheWatersThatAPlayerHasReached) {
    const auto count = [this] {
        return Get<Value>(_api, "/api/world/area-list")["userAreaList"].As<Value::List>()->size();
    };
    EXPECT_EQ(count(), 1u);
    ClearIslands(5);
    EXPECT_EQ(count(), 2u);
}

TEST_F(SeaServer, WhoLiesInWaitOpensHisQuestWhenHeIsFound) {
    const auto ask = [this] { Post(_api, "/api/world/info", "{}"); };
    ask();
    EXPECT_TRUE(Remembered().Quests.empty());
    ClearIslands(3);
    ask();
    // Asked twice on purpose: the second time must not add the same quests again.
    ask();
    const auto quests = Remembered().Quests;
    ASSERT_EQ(quests.size(), 2u) << "one of each kind";
    EXPECT_FALSE(quests[0].IsDependentPopupQuest());
    EXPECT_TRUE(quests[1].IsDependentPopupQuest());
    for (const auto& quest : quests) {  // whoever it is named after is won at its end
        // The keeper is the first of the last group of enemies, and what he drops has to be the
        // one the quest is named after.
        const auto& keeper = quest.MapGenerateParam->MapGenerateEnemyGroups.back().Spawns.front();
        EXPECT_EQ(keeper.DropItemId, quest.WanderingObjectId);
    }

    const auto put = [](const char* path, const std::string& id) {
        return std::pair(std::string(path),
                         R"({"Id": ")" + id + R"(", "Position": [1, 0, 2], "AreaId": "Area_000_001"})");
    };
    // The two kinds are opened through different paths, the dependent one by the second. Both end
    // playable at the given position.
    for (const auto& [path, question] : {put("/api/dungeon/open-popup-quest", quests[0].UserDungeonId),
                                         put("/api/dungeon/set-pop-quest-info", quests[1].UserDungeonId)})
        Post(_api, path, question);
    for (const auto& quest : Remembered().Quests) {
        EXPECT_TRUE(quest.IsPlayable());
        EXPECT_EQ(quest.Position, (std::vector<float>{1, 0, 2}));
    }
}

TEST_F(SeaServer, APlaceThatIsFoundAgainHoldsNobodyBack) {
    // Asking for the world is what fills the empty places, so each count also tries to bring new
    // quests.
    const auto waiting = [this] {
        Post(_api, "/api/world/info", "{}");
        return std::ranges::count(Remembered().Quests, game::data::EnumDungeonStatus::PopupReady,
                                  &game::data::UserDungeon::Status);
    };
    ClearIslands(3);
    ASSERT_EQ(waiting(), 2);
    const auto old = Remembered().Quests;
    Change([](Player& player) {
        for (auto& quest : player.Quests) {
            quest.SetStatus(game::data::EnumDungeonStatus::Playable);
            // The old quests are now under way and remembered in the journal. Neither may keep new
            // ones from appearing.
            player.Journal.push_back(
                {quest.UserDungeonId, platform::DateTime::UtcNow(), quest, /*IsRemembered*/ true});
        }
    });
    EXPECT_EQ(waiting(), 2);
    for (const auto& quest : old)
        Post(_api, "/api/dungeon/remove", R"({"Id": ")" + quest.UserDungeonId + R"("})");
    // Empties the quests but not the journal, so two new ones show that a remembered quest doesn't
    // block its place.
    Change([](Player& player) { player.Quests.clear(); });
    EXPECT_EQ(waiting(), 2) << "nobody was sent away";
}

}  // namespace
}  // namespace server
