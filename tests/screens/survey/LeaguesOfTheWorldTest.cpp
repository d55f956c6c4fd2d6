#include <gtest/gtest.h>

#include "data/master/EventAccessors.h"
#include "data/master/MasterDataManager.h"
#include "data/rows/AllRows.h"
#include "framework/core/Singleton.h"
#include "remote/social/EventModels.h"
#include "screens/survey/LeagueProgress.h"
#include "server/game/events/Duels.h"
#include "server/game/events/Events.h"

namespace game::screens {
namespace {

// What the server tells of somebody with so many points.
struct Standing {
    std::string leagueId;
    int nextGoal = 0;
    remote::RankingPostDefaultModel ranking;
};
Standing Tell(const auto& event, data::EventRankingInfoPostDefaultResponse ranking) {
    return {event.LeagueId, event.NextGoalScore, {std::move(ranking.TopScores), std::move(ranking.MyScore)}};
}

struct Event {
    const char* leagueGroup;
    Standing (*standWith)(server::Visit& visit, int score);
};
constexpr Event c_events[] = {{"league_strand",
                               [](server::Visit& visit, int score) {
                                   visit.player.Duels.Score = score;
                                   return Tell(GetSeason(visit, {}), GetSeasonRanking(visit, {}));
                               }},
                              {"league_giant", [](server::Visit& visit, int score) {
                                   visit.player.Contests.RaidScore = score;
                                   return Tell(GetRaidEvent(visit, {}), GetRanking(visit, {"Raid_Whale"}));
                               }}};

class LeaguesOfTheWorld : public testing::TestWithParam<Event> {
protected:
    LeaguesOfTheWorld() {
        player.User.UserId = "me";
        player.ClearedDungeons = {{"MD_001_005", 1}};
        data::Master<data::EventLeagueMasterData>().SetAll(visit.Table<data::EventLeague>("event_leagues"));
    }
    ~LeaguesOfTheWorld() override { SingletonHelper::CallEvent_DestroyAndReset("Reboot"); }

    server::Player player;
    const std::string folder = "content";
    server::Visit visit{player, folder};
    const data::MstEventLeague table;
};

TEST_P(LeaguesOfTheWorld, TheGaugeRunsWithoutAJumpToTheGoalThatTheServerNames) {
    const auto leagues = table.GetLeaguesByGroupId(GetParam().leagueGroup);
    const auto stand = [&](int score) { return GetParam().standWith(visit, score); };
    int best = 0;
    while (const int goal = stand(best).nextGoal) {
        ASSERT_GT(goal, best);
        EXPECT_NE(stand(goal).leagueId, stand(goal - 1).leagueId)
            << goal << " points were promised to matter";
        best = goal;
    }
    const int step = best / 12 + 1;
    for (int before = 0; before < best + step; before += step) {
        const auto from = stand(before);
        for (int after = 7; after < best + step; after += step) {
            const auto to = stand(after);
            auto ways = RankProgressViewModelCreator::CreateRankProgressViewModels(
                leagues, before, after, to.ranking.Others(), from.leagueId, to.leagueId, table);
            SCOPED_TRACE(testing::Message() << before << " to " << after);
            if (from.nextGoal == 0) continue;  // at the very top no gauge runs
            ASSERT_FALSE(ways.empty());
            float points = static_cast<float>(before);
            for (const auto& way : ways) {
                EXPECT_EQ(way.TotalBeginPoint, points);
                EXPECT_LE(way.TotalMinPoint, std::min(points, way.TotalReachedPoint));
                EXPECT_GE(way.TotalMaxPoint, std::max(points, way.TotalEndPoint()));
                points = way.TotalEndPoint();
            }
            EXPECT_EQ(points, after);
            if (before < after && to.nextGoal != 0) EXPECT_EQ(ways.back().TotalMaxPoint, to.nextGoal);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, LeaguesOfTheWorld, testing::ValuesIn(c_events));

}  // namespace
}  // namespace game::screens
