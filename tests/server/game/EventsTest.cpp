#include "server/game/events/Events.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "platform/file/File.h"
#include "platform/record/Json.h"
#include "platform/text/Text.h"
#include "server/game/events/Duellists.h"
#include "server/game/events/Duels.h"
#include "server/game/friends/Captains.h"
#include "server/game/rewards/Shops.h"
#include "server/game/survey/Dungeons.h"
#include "tests/support/TemporaryFolder.h"

namespace server {
namespace {

using namespace game::data;

struct Events : testing::Test {
    Player player;
    std::string folder = "content";
    Visit visit{player, folder};

    test::TemporaryFolder otherContent;

    Events() { player.ClearedDungeons = {{"MD_001_005", 1}}; }
    void HoldFeast(int day) {  // of those that it takes: 14, and 5 to trade
        const auto table = otherContent / "master/master_event_summaries.json";
        std::filesystem::copy(
            "content/master", otherContent / "master",
            std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
        auto rows = platform::File::ReadAllText(table);
        const std::pair<const char*, int> dates[] = {
            {"2026-01-12", 0}, {"2026-01-26", 14}, {"2026-01-31", 19}, {"2026-02-02", 21}};
        for (const auto& [date, since] : dates) {
            const auto now = platform::DateTime::UtcNow() + platform::TimeSpan::FromDays(since - day);
            rows = platform::Replace(rows, date, ToText(now, "yyyy-MM-dd"));
        }
        platform::File::WriteAllBytes(table, platform::BytesOf(rows));
        folder = otherContent.Path();
    }
    int Strike(int damage) {  // gives what the giant has left
        DungeonRaidEndPostDefaultResponse end;
        StrikeGiant(visit, "1", damage, end);
        return end.UserRaidDungeon->RemainingHp;
    }
    Play CoinQuest() {  // that begins now
        Play play{.FormationId = "1"};
        play.Dungeon.SetType(EnumDungeonType::LotCoinQuest);
        play.Dungeon.WorldMapAreaId = "Area_000_002";
        play.Dungeon.WorldMapSectionId = "Section_002";
        play.Dungeon.MapGenerateParam.emplace().CoinCount = 40;
        LayFeast(visit, play.Dungeon);
        return play;
    }
};

TEST_F(Events, AGiantIsBeatenTogetherAndComesBackTheNextDay) {
    ASSERT_TRUE(GiantFor(visit));
    const int left = Strike(1000);
    EXPECT_EQ(Strike(1000), left - 1000);
    EXPECT_EQ(player.Contests.RaidScore, 200);
    EXPECT_FALSE(HasRaidResult(visit));
    EXPECT_EQ(Strike(1'000'000), 0);
    const int score = player.Contests.RaidScore;
    EXPECT_EQ(score, (2000 + left - 1000) / 10) << "the last blow counts as far as there was health";
    EXPECT_FALSE(GiantFor(visit));
    EXPECT_TRUE(HasRaidResult(visit));
    player.Contests.GiantDay = player.Contests.GiantDay - platform::TimeSpan::FromDays(1);
    EXPECT_TRUE(GiantFor(visit));
    Strike(0);
    EXPECT_TRUE(HasRaidResult(visit)) << "the next giant doesn't take it away";
    player.Contests.GiantDamage = 1'002'000;

    const auto results = GetRaidResults(visit, {});
    ASSERT_EQ(results.UserRaidDungeons.size(), 1u);
    EXPECT_TRUE(results.UserRaidDungeons.front().IsDefeat);
    EXPECT_EQ(results.UserRaidDungeons.front().Damage, 1'002'000) << "as the fights' own pages have said";
    EXPECT_FALSE(HasRaidResult(visit));
    EXPECT_FALSE(results.DisplayObtainInfos.empty());
}

TEST_F(Events, NoStrangerOfALaterRoundBringsHisCloudOverAnIslandOrAGiant) {
    std::vector<game::Vector3> places{GiantFor(visit)->VPosition(),
                                      ShowFriendsGiant(visit, "captain1").VPosition()};
    for (const auto& island : visit.Table<MainDungeon>("main_dungeons"))
        places.push_back(LtoV3::ToVector3(island.Position));
    for (const auto& event : visit.Table<LotWorldMapPosition>("lot_world_map_positions"))
        places.push_back(LtoV3::ToVector3(event.Position));
    for (const auto& stranger : visit.Table<FixedLocationQuest>("fixed_location_quests")) {
        const auto cloud = CellOf(stranger.VPosition());
        EXPECT_EQ(std::ranges::count(places, cloud, CellOf), 0) << stranger.Id;
    }
}

TEST_F(Events, TheGiantGivesWhatTheFeastIsAboutWhileItIsHeld) {
    const auto strike = [this](int damage) {
        DungeonRaidEndPostDefaultResponse end{.UserDungeon = GiantFor(visit)};
        LayFeast(visit, *end.UserDungeon);
        StrikeGiant(visit, "1", damage, end);
        return end.EventItemObtainCount;
    };
    HoldFeast(3);
    EXPECT_EQ(strike(600), 10);
    EXPECT_EQ(GetFestival(visit, {"Harvest_Kiln"}).Score, 10);
    EXPECT_EQ(strike(59), 0)
        << "without a count the result would show the fallen giant's coins as such items";
    HoldFeast(16);
    EXPECT_EQ(strike(600), std::nullopt);
}

TEST_F(Events, TheGiantIsWilderInTheSecondRound) {
    const int level = GiantFor(visit)->Level;
    player.Wallet.DifficultyLevel = 2;
    EXPECT_EQ(GiantFor(visit)->DifficultyLevel, 2);
    EXPECT_GT(GiantFor(visit)->Level, level);
    EXPECT_EQ(GiantFor(visit)->MapGenerateParam->MapGenerateEnemyGroups.front().Spawns.front().DropItemId, "")
        << "who isn't beaten on his island yet would promise to join";
}

TEST_F(Events, OpenOnlyToWhoHasComeThatFar) {
    player.ClearedDungeons.clear();
    EXPECT_FALSE(GiantFor(visit));
    EXPECT_FALSE(IsFeastOpen(visit));
}

TEST_F(Events, WhoseWayOpensTheFeastKnowsItsStallAlready) {
    player.ClearedDungeons.clear();
    for (const auto& [day, isThere] : {std::pair(2, true), {16, true}, {20, false}}) {
        HoldFeast(day);
        EXPECT_EQ(std::ranges::count(TradesFor(visit), "t003", &Trade::Id) > 0, isThere) << "day " << day;
    }
    try {
        server::Trade(visit, {.OprTradeProductId = "trade_feast_light"});
        FAIL() << "It has closed.";
    } catch (const RuleBroken& refusal) {
        EXPECT_EQ(refusal.errorCode, game::net::ShopProductOutOfTermException::Code);
    }
}

TEST_F(Events, TheMapOffersTheChestUntilItIsBought) {
    HoldFeast(2);
    const auto isOffered = [this] {
        const auto shops = ShopsFor(visit);
        const auto& wares = shops.front().ShopProducts;
        return std::ranges::find(wares, "shop_chest", &ShopProduct::Id)->IsDisplayWorldMapTimer;
    };
    EXPECT_TRUE(isOffered());
    player.Purchases = {{"shop_chest", 1, platform::DateTime::UtcNow()}};
    EXPECT_FALSE(isOffered()) << "the shop's own button would say how long it is still there";
}

TEST_F(Events, TheFeastPutsItsItemsInThePlaceOfCoins) {
    HoldFeast(2);
    auto play = CoinQuest();
    auto& quest = play.Dungeon;
    auto& chest = quest.MapGenerateParam->MapGenerateEnemyGroups.emplace_back().Spawns.emplace_back();
    chest.DropItemType = EnumDropItemType::Item;
    chest.DropItemId = "Item_02_coin";
    auto& jar = quest.MapGenerateParam->MapGenerateFieldBreakables.emplace_back();
    jar.DropItemType = EnumDropItemType::Coin;
    jar.DropItemId = "Item_02_coin";
    LayFeast(visit, quest);
    EXPECT_EQ(chest.DropItemId, "Item_13_pumpkin") << "what flies out is what is counted";
    EXPECT_EQ(jar.DropItemId, "Item_13_pumpkin");
    EXPECT_EQ(jar.DropItemType, EnumDropItemType::Item);
    ASSERT_TRUE(quest.MapGenerateParam->InGameItem);
    EXPECT_EQ(quest.MapGenerateParam->InGameItem->ItemId, "Item_13_pumpkin");
    EXPECT_EQ(quest.MapGenerateParam->InGameItem->Amount, 40);
    DungeonMainEndPostDefaultResponse end;
    EXPECT_TRUE(Gather(visit, play, 40, end));
    EXPECT_EQ(GetFestival(visit, {"Harvest_Kiln"}).EventUserItems.front().Amount, 40);

    quest.WorldMapAreaId = "Area_000_001";
    quest.WorldMapSectionId = "Section_001";
    quest.MapGenerateParam->InGameItem.reset();
    EXPECT_FALSE(Gather(visit, play, 40, end));
}

// The plan of a survey shows the bonus of each team, and tells the server only which one sets out.
TEST_F(Events, WhoKnowsTheFeastHelpsTheTeamThatHeSailsWith) {
    HoldFeast(2);
    player.Characters = {{.Id = "1", .CharacterId = "CH_CloudCook", .Rank = 1},
                         {.Id = "2", .CharacterId = "CH_ReedPiper", .Rank = 2}};
    player.Formations.resize(2);
    for (size_t i = 0; i < 2; ++i) {
        player.Formations[i].Id = std::to_string(i + 1);
        player.Formations[i].UserCharacterIds = {std::to_string(i + 1)};
    }
    player.Formations[0].IsActive = true;
    auto play = CoinQuest();
    for (const auto& [team, found] : {std::pair("1", 60), std::pair("2", 44)}) {
        play.FormationId = team;
        DungeonMainEndPostDefaultResponse end;
        Gather(visit, play, 40, end);
        EXPECT_EQ(end.EventItemObtainCount, found);
        DungeonRaidEndPostDefaultResponse raid{.UserDungeon = GiantFor(visit)};
        LayFeast(visit, *raid.UserDungeon);
        StrikeGiant(visit, team, 600, raid);
        EXPECT_EQ(raid.EventItemObtainCount, found / 4);
    }
}

TEST_F(Events, EachSurveyInItsWatersBringsSomeBesidesItsCoins) {
    HoldFeast(2);
    Play island;
    island.Dungeon.SetType(EnumDungeonType::Main);
    island.Dungeon.WorldMapAreaId = "Area_000_001";
    island.Dungeon.WorldMapSectionId = "Section_001_cliffs";
    DungeonMainEndPostDefaultResponse end;
    EXPECT_FALSE(Gather(visit, island, 40, end)) << "the coins stay coins";
    EXPECT_FALSE(end.EventItemObtainCount) << "the result would show them for coins";
    ASSERT_EQ(end.DisplayObtainInfos.size(), 1u);
    const int found = end.DisplayObtainInfos.front().ItemNum;
    EXPECT_EQ(end.UserItems.front().ItemNum, found);
    EXPECT_EQ(end.EventRanking->AfterScore, found);

    player.ClearedDungeons.clear();
    DungeonMainEndPostDefaultResponse early;
    Gather(visit, island, 40, early);
    EXPECT_EQ(early.UserItems.front().ItemNum, 2 * found) << "his plan has promised them as well";
    EXPECT_FALSE(early.EventRanking) << "he doesn't know of the feast's leagues yet";
}

TEST_F(Events, AFeastEndsWithItsRewardAndSomeDaysToTrade) {
    DungeonMainEndPostDefaultResponse end;
    UserLoginPostDefaultResponse login;
    HoldFeast(2);
    EXPECT_TRUE(Gather(visit, CoinQuest(), 40, end));
    TellOfEvents(visit, login);
    EXPECT_EQ(player.Presents.size(), 0u);

    player.Contests.FestivalEnd = player.Contests.FestivalEnd - platform::TimeSpan::FromDays(14);
    HoldFeast(16);
    for (int visits = 0; visits < 2; ++visits) TellOfEvents(visit, login);
    EXPECT_EQ(player.Presents.size(), 2u);
    EXPECT_EQ(GetFestival(visit, {"Harvest_Kiln"}).Score, 40);
    EXPECT_FALSE(Gather(visit, CoinQuest(), 40, end));
    EXPECT_TRUE(EndOfFeastTrade(visit));

    HoldFeast(20);
    EXPECT_FALSE(EndOfFeastTrade(visit));
    HoldFeast(22);  // the next one
    EXPECT_TRUE(Gather(visit, CoinQuest(), 10, end));
    EXPECT_EQ(GetFestival(visit, {"Harvest_Kiln"}).Score, 10);
}

// A survey may be interrupted and go on the next day. What was seen to be picked up is given.
TEST_F(Events, AFeastThatEndsDuringASurveyTakesNothingBack) {
    UserLoginPostDefaultResponse login;
    HoldFeast(2);
    const auto play = CoinQuest();
    DungeonMainEndPostDefaultResponse end, late, early;
    Gather(visit, play, 40, end);
    player.Contests.FestivalEnd = player.Contests.FestivalEnd - platform::TimeSpan::FromDays(14);
    HoldFeast(16);
    TellOfEvents(visit, login);
    const auto presents = player.Presents.size();
    const auto before = CoinQuest();
    EXPECT_TRUE(Gather(visit, play, 40, late));
    EXPECT_EQ(late.UserItems.front().ItemNum, 80);
    EXPECT_FALSE(late.EventRanking) << "the ranking is over";
    TellOfEvents(visit, login);
    EXPECT_EQ(player.Presents.size(), presents) << "its reward comes once";

    HoldFeast(22);
    EXPECT_FALSE(Gather(visit, before, 40, early)) << "he has picked up coins";
    EXPECT_FALSE(early.EventItemBaseCount);
}

TEST_F(Events, AHuntBringsTheRewardOfItsLeagueWhenTheNextBegins) {
    UserLoginPostDefaultResponse login;
    HoldFeast(2);
    TellOfEvents(visit, login);
    Strike(1000);
    EXPECT_EQ(player.Contests.RaidScore, 100);
    HoldFeast(20);
    player.Contests.RaidEnd = player.Contests.RaidEnd - platform::TimeSpan::FromDays(21);
    for (int visits = 0; visits < 2; ++visits) TellOfEvents(visit, login);
    EXPECT_EQ(player.Contests.RaidScore, 0);
    EXPECT_EQ(player.Presents.size(), 2u);
}

TEST_F(Events, TheRankingHasThePlayerWhereHisPointsPutHim) {
    player.User.UserId = "me";
    player.Contests.RaidScore = 300 * 38 + 150;
    const auto ranking = GetRanking(visit, {"Raid_Whale"});
    EXPECT_EQ(ranking.MyScore->Ranking, 2);
    EXPECT_EQ(ranking.TopScores.at(1).UserId, "me");
    EXPECT_EQ(ranking.MyScore->LeagueId, "giant_top_3");
    EXPECT_EQ(GetRaidEvent(visit, {"Raid_Whale"}).Ranking, 2);
    player.Contests.RaidScore = 300 * 38;  // as many as a captain
    EXPECT_EQ(GetRanking(visit, {"Raid_Whale"}).MyScore->Ranking,
              GetRaidEvent(visit, {"Raid_Whale"}).Ranking);
    EXPECT_THROW(GetRanking(visit, {"unknown"}), RuleBroken);
}

TEST_F(Events, TheBestOfASeasonWearTheirSignInTheNextOne) {
    UserLoginPostDefaultResponse login;
    const auto& sign = player.Wallet.RotationPvpRankingIconLeagueId;
    TellOfEvents(visit, login);
    for (const auto& [score, league] : {std::pair(1600, "league_top_10"), std::pair(400, "")}) {
        player.Duels.HasFought = true;
        player.Duels.Score = score;
        --player.Duels.Season;
        TellOfEvents(visit, login);
        EXPECT_EQ(sign, league);
    }
}

TEST_F(Events, WhoHasFoughtInASeasonGetsItsRewardOnce) {
    UserLoginPostDefaultResponse login;
    TellOfEvents(visit, login);
    EXPECT_EQ(login.SeasonRewardRotationPvPAutoNumberingEventId, "") << "he hasn't fought yet";
    const auto now = login.RotationPvpScheduleParameter->AutoNumberingEventId;
    StartDuel(visit, {.AutoNumberingEventId = now, .OpponentUserId = "captain1"});
    EndDuel(visit, {.AutoNumberingEventId = now,
                    .OpponentUserId = "captain1",
                    .ResultType = EnumFriendBattleResultType::ChallengerWin});
    TellOfEvents(visit, login);
    EXPECT_EQ(login.SeasonRewardRotationPvPAutoNumberingEventId, "") << "the season still runs";

    --player.Duels.Season;  // the next one begins
    player.Duels.Tickets = 9;
    TellOfEvents(visit, login);
    EXPECT_EQ(player.Duels.Score, Duels().Score);
    EXPECT_EQ(player.Duels.Tickets, 9) << "he has paid for them";
    const auto season = login.SeasonRewardRotationPvPAutoNumberingEventId;
    EXPECT_NE(season, "");
    EXPECT_EQ(ReceiveSeasonReward(visit, {season}).ReceivedEventSeasonReward->LeagueId, "league_bronze");
    EXPECT_EQ(player.Presents.size(), 3u);
    EXPECT_THROW(ReceiveSeasonReward(visit, {season}), RuleBroken);
}

TEST_F(Events, WhatAFriendsDefeatBringsIsInTheAnswerWhateverItIs) {
    HoldFeast(2);  // in tables of its own
    const auto table = otherContent / "master/master_friend_battle_challenger_rewards.json";
    platform::File::WriteAllBytes(table, platform::BytesOf(R"([
        {"Id": "1", "ItemType": 7, "ItemId": "CH_ClayTwin", "ItemNum": 1},
        {"Id": "2", "ItemType": 8, "ItemId": "OR_TwoCups", "ItemNum": 1}])"));
    const auto beat = [this](const char* userId) {
        StartFriendBattle(visit, {.FriendUserId = userId});
        return EndFriendBattle(
            visit, {.FriendUserId = userId, .ResultType = EnumFriendBattleResultType::ChallengerWin});
    };
    EXPECT_EQ(beat("captain0").UserCharacters.size(), 1u);
    EXPECT_EQ(beat("captain1").UserOrnaments.size(), 1u);
}

TEST_F(Events, ADuellistIsAboutAsStrongAsThePlayerAndWorthWhatHePromises) {
    UserLoginPostDefaultResponse login;
    TellOfEvents(visit, login);
    const auto now = login.RotationPvpScheduleParameter->AutoNumberingEventId;
    AddCompanion(visit, visit.Table<Character>("characters").front());
    for (auto& companion : player.Characters) companion.Level = 40;
    const auto offered = GetOpponents(visit, {now}).Opponents;
    ASSERT_EQ(offered.size(), 3u);
    for (const auto& each : offered) {
        EXPECT_NEAR(each.Formation->CalculateTeamLv(), &each == &offered.front() ? 28 : 40, 6);
        EXPECT_NE(each.Formation->Leader()->SkillId, "") << "he would only strike";
    }
    EXPECT_LT(offered.front().AddScore, offered.back().AddScore);
    for (int number = 0; number < 30; ++number) {
        for (const auto& each : DuellistCrew(visit, number).UserCharacters) {
            EXPECT_NE(each->CharacterId, "CH_LampWhale") << "no giant sails with the player either";
            EXPECT_NE(each->CharacterId, "CH_RunawayKettle") << "it has no board to stand on";
        }
    }

    const auto& strongest = offered.back();
    const auto start = StartDuel(visit, {.AutoNumberingEventId = now, .OpponentUserId = strongest.UserId});
    EXPECT_EQ(start.DuelBattleParam->MapGenerateParam->CoinCount, 0);
    const auto end = EndDuel(visit, {.AutoNumberingEventId = now,
                                     .OpponentUserId = strongest.UserId,
                                     .ResultType = EnumFriendBattleResultType::ChallengerWin});
    EXPECT_EQ(end.AfterScore, end.BeforeScore + strongest.AddScore);
    EXPECT_NE(GetOpponents(visit, {now}).Opponents.front().UserId, offered.front().UserId) << "others come";
}

// So says the page of the duels, in each language.
TEST_F(Events, ASeasonBeginsOneVictoryBelowTheNextLeague) {
    UserLoginPostDefaultResponse login;
    TellOfEvents(visit, login);
    const auto season = GetSeason(visit, {});
    for (const auto& each : GetOpponents(visit, {season.AutoNumberingEventId}).Opponents)
        EXPECT_GE(season.Score + each.AddScore, season.NextGoalScore) << each.Name;
    for (const auto& file : std::filesystem::directory_iterator("content/strings/DebugLocalization")) {
        auto texts = platform::ReadJson<platform::PropertyMap>(platform::File::ReadAllText(file.path()));
        const auto text = texts["duel_portal_explanation"].ToText();
        EXPECT_NE(text.find(std::to_string(season.Score)), std::string::npos) << file.path();
    }
}

// Whoever stands on a ring of its colour strikes harder there: the plans mark the teams that can.
TEST_F(Events, AFightHasTheElementThatItsPlanHasShown) {
    UserLoginPostDefaultResponse login;
    TellOfEvents(visit, login);
    const auto season = GetSeason(visit, {});
    for (const auto& each : GetOpponents(visit, {season.AutoNumberingEventId}).Opponents) {
        player.Duel.reset();
        const auto start = StartDuel(
            visit, {.AutoNumberingEventId = season.AutoNumberingEventId, .OpponentUserId = each.UserId});
        EXPECT_EQ(start.DuelBattleParam->ElementType, season.ElementType) << each.Name;
        EXPECT_EQ(ResumeDuel(visit, {season.AutoNumberingEventId}).DuelBattleParam->ElementType,
                  season.ElementType);
    }
    for (const auto& biome : visit.Table<Biome>("biomes")) {
        const auto start = StartFriendBattle(
            visit, {.AreaId = biome.AreaId, .BiomeName = biome.BiomeName, .FriendUserId = "captain0"});
        EXPECT_EQ(start.FriendBattleParam->ElementType, biome.BaseElementType) << biome.BiomeName;
    }
}

TEST_F(Events, DuellistsAreAsManyAsThePlayersLargestTeam) {
    const auto kinds = visit.Table<Character>("characters");
    for (int i = 0; i < 5; ++i) AddCompanion(visit, kinds[i]);
    player.Formations.resize(3);
    player.Formations[0].UserCharacterIds = {"1", "2", "3", ""};
    player.Formations[1].UserCharacterIds = {"1", "2", "3", "4", "5"};
    EXPECT_EQ(DuellistCrew(visit, 1).UserCharacters.size(), 5u);
}

TEST_F(Events, DuellistsHaveTheSkillsOfTheirRank) {
    AddCompanion(visit, visit.Table<Character>("characters").front());
    for (const auto& [rank, hasBetterOnes] : {std::pair{4, false}, {5, true}}) {
        for (auto& companion : player.Characters) companion.Rank = rank;
        for (const auto& each : DuellistCrew(visit, 0).UserCharacters)
            EXPECT_EQ(each->SkillId.ends_with("Plus"), hasBetterOnes) << each->SkillId;
    }
}

TEST_F(Events, DuellistsStandInTheRankingAsTheyWereOffered) {
    UserLoginPostDefaultResponse login;
    TellOfEvents(visit, login);
    const auto season = login.RotationPvpScheduleParameter->AutoNumberingEventId;
    for (const int score : {1000, 1548, 1950, 2600}) {
        player.Duels.Score = score;
        std::set<std::string> met;
        for (int offer = 0; offer < 3; ++offer, ++player.Duels.Offer) {
            const auto ranking = GetSeasonRanking(visit, {});
            for (const auto& each : GetOpponents(visit, {season}).Opponents) {
                EXPECT_TRUE(met.insert(each.UserId).second) << each.Name << " comes again at once";
                EXPECT_EQ(each.Ranking < ranking.MyScore->Ranking, each.Score >= score) << each.Name;
                const auto& all = ranking.TopScores;
                const auto shown = std::ranges::find(all, each.UserId, &EventScore::UserId);
                if (shown == all.end()) continue;  // he isn't among the best
                EXPECT_EQ(each.Name, shown->Name);
                EXPECT_EQ(each.Score, shown->Score) << each.Name;
                EXPECT_EQ(each.Ranking, shown->Ranking) << each.Name;
            }
        }
    }
}

TEST_F(Events, DuellistsBringGiantsToWhoeverSailsWithOne) {
    const auto kinds = visit.Table<Character>("characters");
    const auto giant = *std::ranges::find(kinds, "CH_LampWhale", &Character::CharacterId);
    const auto own = AddCompanion(visit, giant);
    for (auto& companion : player.Characters) companion.Level = 40;
    const auto captainsWithGiants = [&] {
        std::vector<int> numbers;
        for (int number = 0; number < 60; ++number) {
            const auto crew = DuellistCrew(visit, number);
            const auto giants = std::ranges::count_if(crew.UserCharacters, [&](const auto& each) {
                return IsGiant(*std::ranges::find(kinds, each->CharacterId, &Character::CharacterId));
            });
            EXPECT_LE(giants, 1);
            if (giants > 0) numbers.push_back(number);
        }
        return numbers;
    };
    EXPECT_TRUE(captainsWithGiants().empty()) << "his stays at home";
    player.Formations.emplace_back().UserCharacterIds = {own.Id};
    const auto some = captainsWithGiants();
    EXPECT_FALSE(some.empty());
    EXPECT_TRUE(std::ranges::none_of(some, [](int number) { return number % c_duellists == 0; }))
        << "the weakest one on offer";
}

}  // namespace
}  // namespace server
