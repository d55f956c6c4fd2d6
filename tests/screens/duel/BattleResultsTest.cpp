#include "framework/localization/Localization.h"
#include "screens/duel/BattleResultScreens.h"
#include "screens/duel/PvpResultDamageReport.h"
#include "screens/duel/WorldMapRaidResult.h"
#include "tests/screens/duel/DuelStage.h"
#include "usecases/battles/ResultParams.h"

namespace game::screens {
namespace {

using Characters = std::vector<usecases::InGamePvPResultCharacterInfo>;

Characters Party(std::initializer_list<const char*> ids, int64_t hp) {
    Characters party;
    for (const char* id : ids) {
        const int place = static_cast<int>(party.size());
        party.push_back({.ElementType = EnumElementType::Blue,
                         .CharacterId = id,
                         .Rank = 2,
                         .Hp = place == 1 ? 0 : hp,
                         .MaxHp = 100,
                         .Rarity = 2,
                         .DamageRank = {.AttackRank = 2 - place, .AttackScore = 12345678 * place}});
    }
    return party;
}

class BattleResults : public DuelStage {
protected:
    template <class Param>
    void Open(Param param) {
        param.FinishSequenceAction = [this] { events += "finished "; };
        const auto screen = Get<IBattleResultScreens>()->Create(std::make_shared<Param>(std::move(param)));
        ::test::Await(home->PresentModally(screen));
        screen->OnUnLoad([this] { events += "gone "; });
    }
    void WaitForTheEndOfAll() {
        player.WaitFor(
            "the button", [&] { return player.CanTap("backButton"); }, 30);
        player.Wait(0.5f);
    }
    void LeaveWhenHomeIsReady() {
        player.Tap("backButton");
        player.Wait(0.5f);
        player.PressBackAtOnce();  // must not leave a second time
        EXPECT_EQ(events, "");
        waiter->IsPrepareHome = true;
        player.WaitFor("the end", [&] { return events == "finished gone "; });
    }

    std::string events;
};

usecases::DuelBattleResultParam Duel() {
    usecases::DuelBattleResultParam duel;
    duel.GameOverType = GameOverType::Win;
    duel.FriendName = "Mira";
    duel.PlayerCharacters = Party({"hare", "fox", "witch"}, 60);
    duel.FriendCharacters = Party({"witch", "fox"}, 0);
    duel.BaseEventSummaryId = "duel";
    duel.AutoNumberingEventId = "season";
    duel.BeforeScore = 90;
    duel.AfterScore = 121;
    duel.NextGoalScore = 200;
    duel.BeforeLeagueId = "bronze";
    duel.AfterLeagueId = "silver";
    duel.BeforeRanking = 12;
    duel.AfterRanking = 9;
    duel.ShowDamageReport = true;
    duel.ChallengerReward.emplace(
        data::FriendBattleChallengerReward{.ItemType = data::EnumItemType::Character, .ItemId = "other"});
    duel.UserCharacters = {{.Id = "7", .CharacterId = "fox", .Rank = 1, .Level = 1}, {}};
    return duel;
}

TEST_F(BattleResults, ADuelChangesTheLeagueAndItsRewardsAreThePlayers) {
    Open(Duel());
    WaitForTheEndOfAll();
    player.TakePicture("build/pictures/duel_result.png");
    EXPECT_EQ(Get<DuelWindows>()->shown, "bronze-silver ");
    EXPECT_NE(data::UserCharacters().Get("7"), nullptr);
    EXPECT_TRUE(player.Sees("winStamp"));
    EXPECT_TRUE(player.Sees("121"));
    EXPECT_TRUE(player.Sees(Localization::Get("league_rank_none_name")));

    player.Tap("damageReportButton");
    player.WaitToSee("9,999,999+");
    player.Wait(0.5f);
    player.TakePicture("build/pictures/damage_report.png");
    player.PressBack();
    player.WaitFor("the result", [&] { return !player.Sees("9,999,999+"); });
    player.Wait(0.5f);
    LeaveWhenHomeIsReady();
}

TEST_F(BattleResults, ASkipLeadsToTheEndOfADuelsGaugeAndToItsNews) {
    Open(Duel());
    player.WaitFor("a step", [&] { return player.CanTap("screenButton"); });
    player.Tap("screenButton");
    player.WaitFor(
        "the button", [&] { return player.CanTap("backButton"); }, 4);
    EXPECT_EQ(Get<DuelWindows>()->shown, "bronze-silver ");
    EXPECT_TRUE(player.Sees("121")) << "the points after the duel";
    EXPECT_FALSE(player.Sees("screenButton"));
}

TEST_F(BattleResults, ADuelAfterTheSeasonsEndChangesNoLeague) {
    auto duel = Duel();
    duel.AutoNumberingEventId.clear();
    duel.ChallengerReward.reset();
    duel.ShowDamageReport = false;
    Open(std::move(duel));
    WaitForTheEndOfAll();
    EXPECT_EQ(Get<DuelWindows>()->shown, "");
    EXPECT_TRUE(player.Sees("invalidRankingView"));
    EXPECT_TRUE(player.Sees("receivedRewardTxt"));
    EXPECT_FALSE(player.Sees("damageReportButton"));
}

usecases::FriendBattleResultParam FriendBattle() {
    usecases::FriendBattleResultParam battle;
    battle.GameOverType = GameOverType::Lose;
    battle.FriendName = "Ada";
    battle.PlayerCharacters = Party({"hare", "fox"}, 0);
    battle.FriendCharacters = Party({"witch", "fox", "hare", "fox", "witch"}, 80);
    battle.EndTime = 83.456f;
    battle.Damage = 12345;
    battle.FriendBattleChallengerReward.emplace(
        data::FriendBattleChallengerReward{.ItemType = data::EnumItemType::Ornament});
    battle.UserOrnaments = {{.Id = "o1", .OrnamentId = "lamp", .Rank = 2},
                            {.Id = "o2", .OrnamentId = "kettle", .Rank = 3}};
    data::ExplorerGetEffectModel::Ranks ranks;
    ranks["kettle"] = 1;
    battle.ExplorerGetEffectModel = {{}, {"lamp"}, {}, ranks};
    return battle;
}

TEST_F(BattleResults, WhatAFriendBattleBringsIsCelebratedOneByOneAlsoAfterASkip) {
    data::Master<data::OrnamentMasterData>().SetAll(
        {{.OrnamentId = "lamp", .ModelName = "ornament_PaperLantern"},
         {.OrnamentId = "kettle", .ModelName = "ornament_TinKettle"}});
    Open(FriendBattle());
    player.WaitFor("a step", [&] { return player.CanTap("screenButton"); });
    player.Tap("screenButton");
    WaitForTheEndOfAll();
    player.TakePicture("build/pictures/friend_result.png");
    EXPECT_EQ(waiter->celebrated, "o1 ** ");
    EXPECT_TRUE(ui::GameUIManager::Base()->BackButtonEnabled());
    EXPECT_TRUE(player.Sees("01:23:45"));
    EXPECT_TRUE(player.Sees("Beaten"));
    LeaveWhenHomeIsReady();
}

TEST_F(BattleResults, WhoHasGivenUpGetsNothing) {
    auto battle = FriendBattle();
    battle.GameOverJudgeType = GameOverJudgeType::Retire;
    Open(std::move(battle));
    WaitForTheEndOfAll();
    EXPECT_EQ(data::UserOrnaments().Get("o1"), nullptr);
}

// ---- Raids

usecases::InGameRaidResultInfo Raid() {
    usecases::InGameRaidResultInfo raid;
    raid.UserDungeon = data::UserDungeon("Area_000_001", "snow");
    raid.UserDungeon.SetType(data::EnumDungeonType::RaidQuest);
    raid.UserDungeon.IsShareQuest = raid.UserDungeon.IsShareFriend = true;
    raid.UserDungeon.DiscoveryUserName = "Mira";
    raid.UserDungeon.Level = 60;
    raid.UserDungeon.Rank = 5;
    raid.UserDungeon.ModelName = "snow";
    raid.BeforeScore = 90;
    raid.AfterScore = 230;
    raid.BeforeLeagueId = "bronze";
    raid.AfterLeagueId = "gold";
    raid.GameOverJudgeType = GameOverJudgeType::TimeUpEscape;
    raid.EventItemBaseCount = 100;
    raid.EventItemObtainCount = 120;
    raid.EndTime = 75.5f;
    raid.Damage = 214000;
    raid.CoinItemId = "rope";
    raid.NewAcquiredIds = {"2"};
    raid.DisplayObtainInfos = {
        {.ItemType = data::EnumItemType::Character, .MasterId = "fox", .ItemNum = 1, .UniqueId = "2"},
        {.ItemType = data::EnumItemType::Ticket, .MasterId = "rope", .ItemNum = 3},
        {.ItemType = data::EnumItemType::Character, .MasterId = "hare", .ItemNum = 1, .UniqueId = "1"}};
    return raid;
}

TEST_F(BattleResults, ARaidShowsItsRewardsFromTheCommonestToTheRarest) {
    data::Enemy snow;
    snow.EnemyId = "snow";
    snow.CharacterId = "witch";
    data::Master<data::EnemyMasterData>().SetAll({snow});
    data::Master<data::CharacterMasterData>().SetAll({{.CharacterId = "hare",
                                                       .ElementType = 1,
                                                       .Rarity = 1,
                                                       .DioramaId = "board",
                                                       .ModelName = "character_MossHare"},
                                                      {.CharacterId = "fox",
                                                       .ElementType = 4,
                                                       .Rarity = 3,
                                                       .DioramaId = "board",
                                                       .ModelName = "character_CinderFox"},
                                                      {.CharacterId = "witch",
                                                       .ElementType = 2,
                                                       .Rarity = 3,
                                                       .DioramaId = "board",
                                                       .ModelName = "character_PearlWitch"}});
    auto info = Raid();
    info.LazyDiscoveryPlayer = waiter->CreateLazyPlayer();
    usecases::RaidResultParam param(info);
    Open(std::move(param));
    WaitForTheEndOfAll();
    player.TakePicture("build/pictures/raid_result.png");
    EXPECT_FALSE(player.Sees("beaten"));
    EXPECT_EQ(waiter->celebrated, "2 ");
    EXPECT_EQ(Get<DuelWindows>()->shown, "bronze-gold ");
    EXPECT_EQ(Get<usecases::Surroundings>()->music, "Audio/BGM/stage_clear_excluding");
    LeaveWhenHomeIsReady();
}

TEST_F(BattleResults, WhoeverHasBeatenAGiantReadsItAtOnce) {
    auto info = Raid();
    info.GameOverJudgeType = GameOverJudgeType::DestroyBossOrItem;
    Open(usecases::RaidResultParam(info));
    WaitForTheEndOfAll();
    player.TakePicture("build/pictures/raid_beaten.png");
    EXPECT_TRUE(player.Sees("beaten"));
}

TEST_F(BattleResults, RaidsThatHaveEndedMeanwhileAreToldOnTwoPages) {
    const char* answer =
        R"({"UserDungeons": [{"UserDungeonId": "a", "Level": 60, "Rank": 5}, {"UserDungeonId": "b", "Level": 10, "Rank": 2}],
        "UserRaidDungeons": [{"MaxHp": 100, "IsDefeat": true, "Damage": 61, "CreatedAt": "2025-06-01T00:00:00Z", "RemoveAt": "2025-06-03T00:00:00Z", "DefeatedAt": "2025-06-02T06:00:00Z"},
                             {"MaxHp": 0, "RemainingHp": 5, "Damage": 7, "CreatedAt": "2025-06-01T00:00:00Z", "RemoveAt": "2025-06-01T01:00:00Z"}],
        "DisplayObtainInfos": [{"ItemType": 4, "MasterId": "rope", "ItemNum": 3}],
        "BeforeLeagueId": "bronze", "AfterLeagueId": "silver", "BeforeEventRaidScore": 90, "AfterEventRaidScore": 121, "NextGoalScore": 200, "UserParameter": {}})";
    records._server->answers["/api/dungeon/raid-results"] = answer;
    const auto closed = Get<BattlePlanRoutes>()->ToRaidResult(home);
    player.WaitToSee("30:00:00");
    player.Wait(0.5f);
    player.TakePicture("build/pictures/raids.png");
    player.Tap("backButton");
    player.WaitFor("the gauge", [&] { return player.CanTap("screenButton"); });
    player.PressBackAtOnce();  // must not lead past the news
    player.WaitFor("the news", [&] { return Get<DuelWindows>()->shown == "bronze-silver "; });
    player.Wait(0.2f);
    player.TakePicture("build/pictures/raids2.png");
    EXPECT_TRUE(player.Sees("amountText"));
    EXPECT_FALSE(player.Sees("sortButton"));
    player.Tap("backButton");
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

}  // namespace
}  // namespace game::screens
