/*
 * Checks the lookups behind the survey screens: which league a score belongs to and what it needs
 * for the next one, which enemies a plan lists, and what the second page of a result is about. The
 * league and enemy tests fill the global master tables with a few rows and then ask the real
 * finders and translators. Expected results are mostly short strings, so order, ranges and
 * omissions are compared in one go.
 */
#include <gtest/gtest.h>

#include "data/master/EventAccessors.h"
#include "data/master/MasterDataManager.h"
#include "data/records/UserDungeon.h"
#include "data/rows/AllRows.h"
#include "framework/core/Singleton.h"
#include "screens/survey/LeagueRankTranslator.h"
#include "screens/survey/SurveyPlanTranslator.h"
#include "screens/survey/SurveyResultViewModelCreator.h"

namespace game::screens {
namespace {

using data::EnumEventLeagueRank, data::EventLeague, data::EventScore;

class SurveyTables : public testing::Test {
protected:
    // The master tables are reached globally and would outlive a test, so the singletons are reset
    // after each one. Otherwise rows set here could still answer in the next test.
    ~SurveyTables() override { SingletonHelper::CallEvent_DestroyAndReset("Reboot"); }
};

class Leagues : public SurveyTables {
protected:
    Leagues() {
        std::vector<EventLeague> rows{
            {.Rank = EnumEventLeagueRank::Bronze, .Id = "bronze", .RequirePoint = 500},
            {.Rank = EnumEventLeagueRank::Silver, .Id = "silver", .RequirePoint = 1000},
            {.Rank = EnumEventLeagueRank::Gold, .Id = "gold", .RequirePoint = 2000}};
        // The places go from worst to best, so the whole list climbs from bronze to top1.
        for (const int place : {100, 40, 1})
            rows.push_back(
                {.Rank = EnumEventLeagueRank::Top, .Id = "top" + std::to_string(place), .TopN = place});
        data::Master<data::EventLeagueMasterData>().SetAll(rows);
        // The pointers come from the filled table, not from the local rows, which are gone once
        // the constructor ends. SetAll therefore has to run first.
        for (const auto& row : rows) all.push_back(table.Get(row.Id));
    }

    // From the best one on, two points apart.
    static std::vector<EventScore> Ranking(int count, double last) {
        std::vector<EventScore> scores;
        // Ranking(50, 1500) gives 1598 to place 1, 1520 to place 40 and 1500 to place 50.
        for (int place = 1; place <= count; ++place)
            scores.push_back({.Ranking = place, .Score = last + 2 * (count - place)});
        return scores;
    }

    // "gold 1000-1200 of 1000-2000", and "!" where the league changes.
    std::string Ways(int before, int after) const {
        // Only the first three entries, bronze to gold, are passed on. The Top leagues go by TopN
        // and set no RequirePoint, so they have no part in a gauge of points.
        const LeagueFinder::Leagues byPoints(all.data(), 3);
        const auto leagueOf = [&](int point) { return LeagueFinder::FindCurrentLeague(byPoints, point)->Id; };
        std::string text;
        for (const auto& way : RankProgressViewModelCreator::CreateRankProgressViewModels(
                 byPoints, before, after, {}, leagueOf(before), leagueOf(after), table)) {
            const auto number = [](float value) { return std::to_string(static_cast<int>(value)); };
            text += (text.empty() ? "" : ", ") + way.EndEventLeagueId + " " + number(way.TotalBeginPoint) +
                    "-" + number(way.TotalEndPoint()) + " of " + number(way.TotalMinPoint) + "-" +
                    number(way.TotalMaxPoint) + (way.IsRankChange ? "!" : "");
        }
        return text;
    }

    const data::MstEventLeague table;
    std::vector<const EventLeague*> all;
};

TEST_F(Leagues, TheGaugeRunsLeagueByLeague) {
    // RequirePoint is the upper end of a league: 900 lies in silver's 500-1000, and what goes
    // beyond 1000 is a second step in gold's 1000-2000. Only the step that reaches the border is
    // marked as a change.
    EXPECT_EQ(Ways(900, 1200), "silver 900-1000 of 500-1000!, gold 1000-1200 of 1000-2000");
    // On the way down each step carries the id of the league below the range it crosses: silver
    // for 1000-2000, bronze for 500-1000.
    EXPECT_EQ(Ways(1050, 980), "silver 1050-1000 of 1000-2000!, bronze 1000-980 of 500-1000!");
    EXPECT_EQ(Ways(700, 700), "");
}

TEST_F(Leagues, AboveThePointsWaitsTheRanking) {
    const auto next = [&](int point, const std::vector<EventScore>& ranking) {
        const auto* league = LeagueFinder::FindAfterLeague(all, point, ranking);
        return league ? league->Id : "";
    };
    // The border itself still counts as the lower league: exactly 1000 points are silver.
    EXPECT_EQ(LeagueFinder::FindCurrentLeague(all, 1000)->Id, "silver");
    EXPECT_EQ(next(1000, {}), "gold");
    EXPECT_EQ(next(1200, Ranking(120, 1500)), "top100");
    // With 50 players down to 1500 points, 1200 would come 51st and so already be within the first
    // 100, which leaves top40 as the next goal. With 120 players it would be outside, so top100
    // comes first.
    EXPECT_EQ(next(1200, Ranking(50, 1500)), "top40");

    const auto& top100 = *table.Get("top100");
    struct Case {
        int places, required, below;
    };
    // Among 150 players place 100 has 1500 + 2 * 50 = 1600, so 1601 is required, and the value
    // below is the 1598 of place 101. Among 80 nobody holds place 100, so both values lie one
    // point around the last score, 1500.
    for (const auto& [places, required, below] : {Case{150, 1601, 1598}, Case{80, 1501, 1499}}) {
        EXPECT_EQ(LeagueFinder::FindRankerRequirePoint(&top100, Ranking(places, 1500)), required);
        EXPECT_EQ(LeagueFinder::FindRankerBeforeRequirePoint(&top100, Ranking(places, 1500)), below);
    }
}

TEST_F(SurveyTables, ThePlanShowsTheBossAndWhoIsMostFrequent) {
    using namespace data;
    const auto living = [](const char* id, int rate, int type = 0) {
        return Enemy{.EnemyId = id,
                     .CharacterId = id,
                     .EnemyType = type,
                     .PopArea = {"all"},
                     .PopBiomeRate = "{\"Meadow\":" + std::to_string(rate) + "}",
                     .StageDropWeight = 1};
    };
    // Each enemy has its own reason to be in or out: shy has the highest rate but is listed in
    // AbsentCharacters, far has a rate of 0, and late, added below, needs difficulty 2.
    std::vector<Enemy> enemies{living("hare", 5), living("fox", 9), living("imp", 3), living("shy", 99),
                               living("far", 0)};
    auto late = living("late", 50);
    late.DifficultyLevel = 2;
    enemies.push_back(late);
    Master<CharacterMasterData>().SetAll({{.CharacterId = "hare", .Rarity = 1},
                                          {.CharacterId = "fox", .Rarity = 1},
                                          {.CharacterId = "imp", .Rarity = 1},
                                          {.CharacterId = "shy", .Rarity = 1}});
    for (auto& enemy : enemies) enemy.Buildup();
    Master<EnemyMasterData>().SetAll(enemies);
    PopEnemySearch search{.SectionId = "1",
                          .AreaId = "area",
                          .BiomeName = "Meadow",
                          .SeaDifficultyLevel = 1,
                          .Boss = SurveyPlanPopEnemyViewModel{"whale"},
                          .MaxViewCount = 5,
                          .AbsentCharacters = {"shy"}};
    // The search is captured by reference, so changes to its fields between the calls take effect.
    const auto found = [&] {
        std::string ids;
        for (const auto& enemy : search.Find()) ids += enemy.TargetId + " ";
        return ids;
    };
    // The boss comes first, then the two highest rates, although MaxViewCount is 5: imp with 3 is
    // left out. At difficulty 2 late enters with 50 and pushes out hare.
    EXPECT_EQ(found(), "whale fox hare ");
    search.SeaDifficultyLevel = 2;
    EXPECT_EQ(found(), "whale late fox ");
    search.BiomeName = "";
    EXPECT_EQ(found(), "whale ");
}

TEST_F(SurveyTables, WhatTheSecondPageOfAResultIsAbout) {
    using Creator = SurveyResultViewModelCreator;
    data::UserDungeon quest("area", "isle");
    quest.SetType(data::EnumDungeonType::BossQuest);
    // Both are copied before anything is changed, so each differs from the boss quest in just one
    // property.
    auto below = quest, main = quest;
    below.InCloud = true;
    main.SetType(data::EnumDungeonType::Main);
    const auto& none = data::UserDungeon::Empty;
    EXPECT_EQ(Creator::ConvertResultDungeonType(below, true, false), ResultDungeonType::OpenCloud);
    EXPECT_EQ(Creator::ConvertResultDungeonType(none, true, true), ResultDungeonType::OpenCloud);
    // The same two flags opened the cloud for the empty dungeon above, so the dungeon matters as
    // well. With both flags off, the type decides between history and main map.
    EXPECT_EQ(Creator::ConvertResultDungeonType(quest, true, true), ResultDungeonType::SelectClue);
    EXPECT_EQ(Creator::ConvertResultDungeonType(quest, false, false), ResultDungeonType::ShowHistory);
    EXPECT_EQ(Creator::ConvertResultDungeonType(main, false, false), ResultDungeonType::ObtainMainMap);
}

}  // namespace
}  // namespace game::screens
