/*
 * Runs one server through more than two months and asks, every third day, for most of what a game
 * shows, to find days on which something fails. Feasts and seasons are gathered in sets, so one
 * seen on several visits counts once.
 */
#include "platform/text/ShiftedClock.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

// A server that runs on while the days pass, with a player who looks at everything.
class LongSeason : public PlayerServerTest {
protected:
    // Puts the clock back even when an exception ends the test early.
    ~LongSeason() override { platform::ShiftClock({}); }

    // Notes a refusal as a failure with its path and day and goes on with an empty answer, so that
    // one bad day doesn't hide the later ones.
    std::string Ask(const char* path, const std::string& json = "{}") {
        try {
            return WriteJson(Post(_api, path, json));
        } catch (const std::exception& error) {
            ADD_FAILURE() << path << " on " << ToText(DateTime::UtcNow(), "yyyy-MM-dd") << ": "
                          << error.what();
            return {};
        }
    }
    Value Look(const char* path) {
        try {
            return Get(_api, path);
        } catch (const std::exception& error) {
            ADD_FAILURE() << path << " on " << ToText(DateTime::UtcNow(), "yyyy-MM-dd") << ": "
                          << error.what();
            return {};
        }
    }
};

TEST_F(LongSeason, BringsEachFeastAndEachSeasonOfDuels) {
    Change([](Player& player) {
        for (const char* dungeon : {"MD_001_001", "MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005"})
            player.ClearedDungeons.push_back({dungeon, 1});
    });
    std::set<std::string> feasts, seasons;
    // Days 0 to 63, 22 visits. Steps of three days can't jump over something that lasts three
    // weeks.
    for (int day = 0; day < 66; day += 3) {
        platform::ShiftClock(TimeSpan::FromDays(day));
        Ask("/api/user/login");
        Look("/api/user/data-all");
        Ask("/api/login-bonus/receive");
        Look("/api/user/data");
        Look("/api/gacha/list");
        Look("/api/world/get-ships");
        Ask("/api/world/info");
        Ask("/api/action-log/get-action-log");
        seasons.insert(Post(_api, "/api/event/rotation-pvp-info", "{}")["autoNumberingEventId"].ToText());
        const auto missions = Look("/api/mission/list");
        const auto presents = Post(_api, "/api/present/list", "{}");
        Value::List ids;
        for (const auto& present : *presents["userPresents"].As<Value::List>()) ids.push_back(present["id"]);
        // Takes the listed presents on each visit, so they don't pile up, and asks nothing when
        // there are none.
        if (!ids.empty()) Ask("/api/present/receive", WriteJson(Value(PropertyMap{{"Ids", ids}})));
        for (const auto& group : *missions["missionGroupList"].As<Value::List>()) {
            // All feasts share this id. The time of their reset tells one from the next.
            if (group["id"].ToText() == "MG_Feast") feasts.insert(group["resetAt"].ToText());
        }
    }
    EXPECT_GE(feasts.size(), 3u) << "one each three weeks";
    EXPECT_GE(seasons.size(), 9u);
}

}  // namespace
}  // namespace server
