#include "screens/duel/LeagueRankUp.h"
#include "screens/routing/DungeonStartErrors.h"
#include "tests/screens/duel/DuelStage.h"
#include "tests/world/map/SilentMarker.h"

namespace game::screens {
namespace {

std::string Opponents(int updates) {
    return R"({"UserParameter": {"FreeDiamond": 7}, "OpponentUpdateCount": )" + std::to_string(updates) +
           R"(, "Opponents": [
    {"OpponentType": 1, "UserId": "u1", "Name": "Mira", "LeagueId": "silver", "Score": 120, "AddScore": 31, "Ranking": 4, "DifficultyLevel": 2,
     "ExplorerPowerRank": 33, "Formation": {"UserCharacters": [{"CharacterId": "witch", "Rank": 3, "Level": 33, "ElementType": 2}, null, {"CharacterId": "fox", "Level": 33, "ElementType": 4}, {"CharacterId": "hare", "Level": 33, "ElementType": 1}]}},
    {"OpponentType": 1, "UserId": "u2", "Name": "Otto", "LeagueId": "gold", "Score": 220, "AddScore": 44,
     "Formation": {"UserCharacters": [{"CharacterId": "fox", "Rank": 2, "Level": 36, "ElementType": 4}]}},
    {"OpponentType": 0, "UserId": "u3", "Name": "Sir Puff", "LeagueId": "bronze", "Score": 20, "AddScore": 18,
     "Formation": {"UserCharacters": [{"CharacterId": "hare", "Rank": 1, "Level": 24, "ElementType": 1}]}}]})";
}

class DuelPlan : public DuelStage {
protected:
    DuelPlan() {
        Set("DUEL_BATTLE_TICKET_COST_RECOVERY_MAX", "2");
        Set("DUEL_BATTLE_TICKET_RECOVERY_NUM", "3");
        Set("DUEL_BATTLE_TICKET_COST_DIA_NUM_1", "30");
        Set("DUEL_BATTLE_OPPONENT_UPDATE_COST_DIA_NUM_2", "10");
        records._server->answers["/api/event/rotation-pvp-opponents"] = Opponents(0);
        records._server->answers["/api/event/rotation-pvp-update-opponents"] = Opponents(1);
        records._server->answers["/api/event/rotation-pvp-start"] =
            R"({"DuelBattleParam": {"UserDungeonId": "arena"}, "UserParameter": {}})";
        GiveTickets(2);
    }
    static void GiveTickets(int64_t count) {
        data::UserItems().AddAndUpdate(data::UserItem("ticket", "t", count));
    }

    void Open() {
        opponents = remote::DuelBattlePvPOponentsHandler::CreateAndStartPost("season", {});
        closed = Get<BattlePlanRoutes>()->ToDuelBattlePlan(
            home,
            {"duel", "season", Ptr<remote::DuelBattlePvPOponentsHandler>(opponents), EnumElementType::Red},
            false);
        player.WaitToSee("Mira");
        player.Wait(1);
    }

    Ref<remote::DuelBattlePvPOponentsHandler> opponents;
    Task<> closed;
};

TEST_F(DuelPlan, TheChosenOpponentIsFoughtWithTheChosenTeam) {
    Open();
    player.TakePicture("build/pictures/duel_plan.png");
    player.Tap("Opponent 2");
    player.WaitToSee("Otto");
    player.Tap("teamLeftArrow");  // from the first team to the last, where nobody is
    player.Tap("startDuelBattleButton");
    EXPECT_NE(company->Told().find("["), std::string::npos);
    player.Wait(0.5f);
    player.Tap("teamLeftArrow");
    player.Tap("startDuelBattleButton");
    player.WaitFor("the battle", [&] { return Get<DuelMap>()->fought == "Otto "; });
    EXPECT_EQ(Get<DuelRoutes>()->led, "closed ");
    EXPECT_EQ(layers->guards, 0);
}

TEST_F(DuelPlan, OtherOpponentsAreFreeOnceAndThenPaidFor) {
    Open();
    player.Tap("reloadButton");
    player.WaitFor("the others",
                   [&] { return data::UserManager::GetInstance()->Parameter->FreeDiamond == 7; });
    player.Wait(1);
    EXPECT_EQ(Get<DuelWindows>()->shown, "");
    records._server->answers["/api/event/rotation-pvp-update-opponents"] = Opponents(3);
    player.Tap("reloadButton");
    player.Wait(1);
    EXPECT_EQ(Get<DuelWindows>()->shown, "pay 10 ");
    EXPECT_FALSE(player.CanTap("reloadButton"));

    player.PressBack();
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

TEST_F(DuelPlan, WhoHasNoTicketsIsOfferedSomeAndStartsAgainHimself) {
    GiveTickets(0);
    data::UserManager::GetInstance()->Parameter->FreeDiamond = 30;
    records._server->answers["/api/event/rotation-pvp-ticket-recover"] =
        R"({"UserParameter": {"FreeDiamond": 0}, "UserItems": [{"Id": "t", "ItemId": "ticket", "ItemNum": 3}]})";
    Open();
    player.Tap("startDuelBattleButton");
    player.WaitToSee("Agree");
    player.Wait(0.5f);
    player.TakePicture("build/pictures/duel_tickets.png");
    player.Tap("Agree");
    player.WaitFor("the end of the window", [&] { return !player.Sees("Agree"); });
    EXPECT_EQ(data::UserItems().GetByItemId("ticket")->ItemNum, 3);
    EXPECT_EQ(Get<DuelMap>()->fought, "");
}

TEST_F(DuelPlan, ARefusalIsToldAndThePlanStays) {
    records._server->failures["/api/event/rotation-pvp-start"] =
        std::make_exception_ptr(net::EventOpponentDeleteException());
    Open();
    player.Tap("startDuelBattleButton");
    player.WaitFor("the dialog", [&] { return !company->told.empty(); });
    EXPECT_EQ(company->told.find("reboot"), std::string::npos);
    player.Wait(0.2f);
    EXPECT_TRUE(player.CanTap("startDuelBattleButton"));
}

// ---- Friends

class FriendPlan : public DuelStage {
protected:
    FriendPlan() {
        args.OtherShip.Name = "Ada";
        args.OtherShip.UserId = "ada";
        args.OtherShip.Detail.Formation.emplace().UserCharacters = {data::UserFriendCharacter{
            .ElementType = EnumElementType::Blue, .CharacterId = "witch", .Rank = 3, .Level = 40}};
        args.FriendBattleStartInfoModel.FriendBattleChallengerReward.emplace(
            data::FriendBattleChallengerReward{
                .ItemType = data::EnumItemType::Character, .Id = "r", .ItemId = "fox"});
        args.OnBack = [this] { hasLeft = true; };
    }
    Task<> Open() {
        const auto closed = Get<BattlePlanRoutes>()->ToFriendBattlePlan(home, args);
        player.WaitToSee("Ada");
        player.Wait(0.5f);
        return closed;
    }

    FriendBattlePlanViewController::Args args;
    bool hasLeft = false;
};

TEST_F(FriendPlan, WithoutAnAnswerThePlanStaysOpen) {
    const auto closed = Open();
    player.TakePicture("build/pictures/friend_plan.png");
    records._server->answers["/api/friend-battle/start"] = R"({"UserParameter": {}})";
    player.Tap("startFriendBattleButton");
    player.Wait(0.5f);
    EXPECT_EQ(Get<DuelMap>()->fought, "");
    records._server->answers["/api/friend-battle/start"] =
        R"({"FriendBattleParam": {"UserDungeonId": "meadow"}, "UserParameter": {}})";
    player.Tap("startFriendBattleButton");
    player.WaitFor("the battle", [&] { return Get<DuelMap>()->fought == "Ada "; });
    EXPECT_FALSE(hasLeft);
    player.Wait(0.5f);
    player.PressBack();
    player.WaitFor("the end", [&] { return closed.IsCompleted() && hasLeft; });
}

// ---- Raids

struct RaidMarker final : Object, Implements<world::SilentMarker> {
    bool IsRaidDungeon() const override { return true; }
};

class RaidPlan : public DuelStage {
protected:
    RaidPlan() {
        auto& dungeon = *marker->dungeon;
        dungeon.UserDungeonId = "snow";
        dungeon.SetType(data::EnumDungeonType::RaidQuest);
        dungeon.UseStamina = 12;
        dungeon.Level = 60;
        dungeon.Rank = 5;
        Set("USE_SHARE_TICKET_NUM", "1");
        Set("CHARACTER_INVENTORY_LIMIT", "9");
        Set("ORNAMENT_INVENTORY_LIMIT", "9");
        Answer(R"("MaxHp": 12600, "RemainingHp": 4812, "UserCount": 218, "DiscoveryUserName": "Mira")");
    }
    void Answer(const std::string& raid) {
        records._server->answers["/api/dungeon/raid-info"] = R"({"UserRaidDungeon": {)" + raid + "}}";
    }
    void Open() {
        closed = Get<BattlePlanRoutes>()->ToRaidSurveyPlan(
            home, {.WorldMapDungeonPresenter = Ptr<world::IWorldMapDungeonPresenter>(marker),
                   .OnBack = [this] { hasLeft = true; }});
        player.Wait(1.5f);
    }

    Ref<RaidMarker> marker = New<RaidMarker>();
    Task<> closed;
    bool hasLeft = false;
};

TEST_F(RaidPlan, StaminaIsNeededAndTheBossKeepsItsWounds) {
    Get<Stamina>()->stamina = 11;
    Open();
    player.TakePicture("build/pictures/raid_plan.png");
    player.Tap("startButton");
    EXPECT_EQ(Get<DuelRoutes>()->led, "stamina ");
    Get<Stamina>()->stamina = 12;
    player.Wait(0.2f);
    player.Tap("startButton");
    player.WaitFor("the battle", [&] { return Get<DuelMap>()->fought == "snow with 4812 "; });
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
    EXPECT_FALSE(hasLeft);
    EXPECT_EQ(map->ships, 1);
}

TEST_F(RaidPlan, WhoJoinsASharedRaidForTheFirstTimePaysNothing) {
    marker->dungeon->IsShareQuest = true;
    Open();
    player.Tap("startButton");
    player.WaitFor("the battle", [&] { return !Get<DuelMap>()->fought.empty(); });
}

TEST_F(RaidPlan, WhoHasJoinedItNeedsATicket) {
    marker->dungeon->IsShareQuest = true;
    Answer(R"("MaxHp": 10, "RemainingHp": 5, "IsJoinRaidQuest": true)");
    Open();
    player.Tap("startButton");
    EXPECT_EQ(company->Told(), "cmn_dungeon_non_enough_share_ticket ");
}

TEST_F(RaidPlan, ARaidThatHasEndedLeadsToItsResultOnce) {
    Answer(R"("IsDefeat": true)");
    Open();
    player.WaitFor("the end", [&] { return closed.IsCompleted() && hasLeft; });
    EXPECT_EQ(Get<DuelRoutes>()->led, "results ");
    EXPECT_EQ(map->gone, "snow");
}

TEST_F(RaidPlan, NobodyIsLeftBeforeAnEmptyPlan) {
    SetUnobservedFailureHandler([](std::exception_ptr) {});
    records._server->failures["/api/dungeon/raid-info"] =
        std::make_exception_ptr(InvalidOperationException("no answer"));
    Open();
    player.WaitFor("the end", [&] { return closed.IsCompleted() && hasLeft; });
    SetUnobservedFailureHandler(nullptr);
}

TEST_F(RaidPlan, ARaidThatEndsAtTheStartLeadsToItsResult) {
    Get<DuelMap>()->refusal = std::make_exception_ptr(DungeonExpiredException());
    Open();
    player.Tap("startButton");
    player.WaitFor("the end", [&] { return closed.IsCompleted() && Get<DuelRoutes>()->led == "results "; });
    EXPECT_EQ(layers->guards, 0);
}

// ---- Leagues

TEST_F(DuelStage, ANewLeagueIsCelebratedAndGoesByItself) {
    container->BindFactory<LeagueRankUpViewController>();
    const auto window = Get<Factory<LeagueRankUpViewController>>()->Create({"bronze", "gold"});
    const auto closed = PresentAndWait(home, window);
    player.Wait(1.5f);
    player.TakePicture("build/pictures/league.png");
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

TEST(LeagueRankUp, IsAStepToABetterPlace) {
    using data::EnumEventLeagueRank;
    const auto league = [](EnumEventLeagueRank rank, std::optional<int> level, std::optional<int> topN = {}) {
        data::EventLeague row;
        row.Id = "league";
        row.Rank = rank;
        row.Class = level;
        row.TopN = topN;
        return row;
    };
    const auto silver = league(EnumEventLeagueRank::Silver, 1), gold1 = league(EnumEventLeagueRank::Gold, 1),
               gold2 = league(EnumEventLeagueRank::Gold, 2), top20 = league(EnumEventLeagueRank::Top, {}, 20),
               top10 = league(EnumEventLeagueRank::Top, {}, 10);
    const data::EventLeague* const rising[] = {
        &data::EventLeague::Empty, &silver, &gold2, &gold1, &top20, &top10};
    for (size_t i = 0; i < std::size(rising); ++i) {
        for (size_t j = 0; j < std::size(rising); ++j)
            EXPECT_EQ(LeagueRankUpViewController::IsRankUp(*rising[i], *rising[j]), i < j) << i << j;
    }
}

}  // namespace
}  // namespace game::screens
