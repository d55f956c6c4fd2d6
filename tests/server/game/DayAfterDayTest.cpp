#include <map>
#include <set>

#include "data/requests/EventRequests.h"
#include "data/requests/MarketplaceRequests.h"
#include "data/requests/MissionRequests.h"
#include "data/requests/UserRequests.h"
#include "data/rows/EventRows.h"
#include "platform/text/ShiftedClock.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "server/game/Belongings.h"
#include "server/game/crew/PictureBooks.h"
#include "server/game/events/Events.h"
#include "server/game/rewards/Missions.h"
#include "server/game/survey/Prizes.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

class DayAfterDay : public PlayerServerTest {
protected:
    ~DayAfterDay() override { platform::ShiftClock({}); }
    static void GoTo(int day) { platform::ShiftClock(TimeSpan::FromDays(day)); }
    Value Pay(const std::string& storeProduct, const std::string& transaction) {
        const auto receipt =
            WriteJson(Value(PropertyMap{{"TransactionId", transaction}, {"ProductId", storeProduct}}));
        return Post(_api, "/api/shop/purchase",
                    WriteJson(Value(
                        PropertyMap{{"Receipt", receipt}, {"ProductId", storeProduct}, {"Price", "160"}})));
    }
};

TEST_F(DayAfterDay, WhoStandsOnTheShellsPageComesWithAsManyStars) {
    Change([](Player& player) {
        player.Wallet.FreeDiamond = 1'000'000;
        player.Wallet.CharacterExtensionPurchasedCount = 1000;
        player.Tutorial.ConfirmedFreeTutorials = {data::EnumTutorialFree::Gacha};
    });
    std::map<std::string, std::set<int>> ranks;
    for (int i = 0; i < 40; ++i) {
        const auto draw = Post(_api, "/api/gacha/draw", R"({"GachaId":"Kite","GachaButtonId":"Kite_Right"})");
        const auto results = draw["drawResults"];
        for (const auto& each : *results.As<Value::List>())
            ranks[each["userCharacter"]["characterId"].ToText()].insert(
                std::atoi(each["userCharacter"]["rank"].ToText().c_str()));
    }
    const auto list = Get<data::GachaListGetDefaultResponse>(_api, "/api/gacha/list");
    for (const auto& gacha : list.Gachas) {
        auto shown = gacha.Vignette->VignetteItems;
        shown.insert(shown.end(), gacha.SelectableVignetteItems.begin(), gacha.SelectableVignetteItems.end());
        for (const auto& item : shown) {
            const auto& real = ranks[item.VignetteItemId];
            EXPECT_TRUE(real.empty() || real.contains(item.VignetteItemRank))
                << gacha.GachaId << " shows " << item.VignetteItemId << " with " << item.VignetteItemRank
                << " stars, but comes with " << *real.begin();
        }
    }
}

TEST_F(DayAfterDay, OtherOpponentsComeAgainTomorrow) {
    const auto replace = [this] { Post(_api, "/api/event/rotation-pvp-update-opponents", "{}"); };
    Change([](Player& player) { player.Wallet.FreeDiamond = 1000; });
    const auto monday = 7 - (static_cast<int>(DateTime::UtcNow().DayOfWeek()) + 6) % 7;
    GoTo(monday);
    Login();
    Post(_api, "/api/event/rotation-pvp-info", "{}");
    for (int i = 0; i < 3; ++i) replace();
    EXPECT_ANY_THROW(replace());
    for (int day = 1; day < 7; ++day) {
        GoTo(monday + day);
        Login();
        Post(_api, "/api/event/rotation-pvp-info", "{}");
        const auto plan = Post(_api, "/api/event/rotation-pvp-opponents", "{}");
        EXPECT_EQ(plan["opponentUpdateCount"].ToText(), "0") << day << " days later: \"No others today\"";
    }
}

// The game hears of it when it signs in.
TEST_F(DayAfterDay, NobodyPaysForWhatANewDayBringsToDuellists) {
    Change([](Player& player) {
        player.Wallet.FreeDiamond = 100;
        player.Duels.Tickets = 0;
        player.Duels.TicketRecoveries = 3;
    });
    GoTo(1);
    const auto duels = New<remote::DuelBattleRemoteLogic>();
    const auto season = Post(_api, "/api/event/rotation-pvp-info", "{}")["autoNumberingEventId"].ToText();
    test::Await(duels->EventDuelBattleOpponentsPost(season));  // the result of a duel may still be seen
    EXPECT_THROW(test::Await(duels->EventDuelBattleUpdateOpponentsPost(season)), ChangeDateErrorException);
    EXPECT_THROW(test::Await(duels->EventTicketRecoverPost(season)), ChangeDateErrorException);
    EXPECT_EQ(Remembered().Wallet.FreeDiamond, 100);
    const auto items = Login()["userItems"];
    EXPECT_TRUE(std::ranges::any_of(*items.As<Value::List>(), [](const Value& item) {
        return item["itemId"].ToText() == "Item_11_duel_ticket" && item["itemNum"].ToInteger() >= 3;
    }));
    test::Await(duels->EventDuelBattleUpdateOpponentsPost(season));
}

// It brings tickets, too.
TEST_F(DayAfterDay, NobodyPaysForWhatANewSeasonBringsToDuellists) {
    const auto now = DateTime::UtcNow();
    const auto next = Parse<DateTime>(Login()["rotationPvpScheduleParameter"]["nextStartAt"].ToText()) - now;
    platform::ShiftClock(next - TimeSpan::FromMinutes(5));
    Login();
    Change([](Player& player) {
        player.Wallet.FreeDiamond = 100;
        player.Duels.Tickets = 0;
    });
    platform::ShiftClock(next + TimeSpan::FromMinutes(5));
    const auto season = Post(_api, "/api/event/rotation-pvp-info", "{}")["autoNumberingEventId"].ToText();
    EXPECT_THROW(test::Await(New<remote::DuelBattleRemoteLogic>()->EventTicketRecoverPost(season)),
                 ChangeDateErrorException);
    EXPECT_EQ(Remembered().Wallet.FreeDiamond, 100);
}

TEST_F(DayAfterDay, WhoHasChosenHisOpponentWhenASeasonEndsHearsOfTheNewDay) {
    const auto next =
        Parse<DateTime>(Login()["rotationPvpScheduleParameter"]["nextStartAt"].ToText()) - DateTime::UtcNow();
    platform::ShiftClock(next - TimeSpan::FromMinutes(5));
    Login();
    const auto duels = New<remote::DuelBattleRemoteLogic>();
    const auto season = Post(_api, "/api/event/rotation-pvp-info", "{}")["autoNumberingEventId"].ToText();
    const auto opponent = test::Await(duels->EventDuelBattleOpponentsPost(season)).Opponents.front();
    platform::ShiftClock(next + TimeSpan::FromMinutes(5));
    EXPECT_THROW(test::Await(duels->EventDuelBattleStartPost(season, {}, "Dummy", *opponent.OpponentType,
                                                             opponent.UserId, "1", "Dummy")),
                 ChangeDateErrorException);
}

// The first duel of all counts for two.
TEST_F(DayAfterDay, ASeasonsRewardIsNotLostToTheNextOne) {
    Post(_api, "/api/event/rotation-pvp-info", "{}");
    Change([](Player& player) {
        player.Duels.HasFought = true;
        player.Duels.FinishedSeason = player.Duels.Season - 1;
        player.Duels.FinishedScore = player.Duels.Score;
    });
    const auto rewards = [this] {
        const auto player = Remembered();
        return std::ranges::count(player.Presents, "present_for_duels", &data::UserPresent::Message);
    };
    GoTo(7);
    const auto season = Login()["seasonRewardRotationPvPAutoNumberingEventId"].ToText();
    const auto first = rewards();
    EXPECT_GT(first, 0);
    Post(_api, "/api/event/rotation-pvp-receive-season-reward",
         data::EventRotationPvpReceiveSeasonRewardPostRequest{.AutoNumberingEventId = season});
    EXPECT_EQ(rewards(), 2 * first);
}

// The map lets go of whatever a victory takes away.
TEST_F(DayAfterDay, WhoHearsOfYesterdaysGiantKeepsTodaysOne) {
    Change([](Player& player) {
        player.ClearedDungeons = {{"MD_001_005", 1}};
        player.Wallet.Stamina = 100;
    });
    const auto start = Post(_api, "/api/dungeon/start",
                            data::DungeonStartPostRequest{.Id = "Raid_Whale", .UserFormationId = "1"});
    Post(_api, "/api/dungeon/raid-end",
         data::DungeonRaidEndPostRequest{.PlayToken = start["playToken"].ToText(), .Damage = 5000});
    EXPECT_EQ(CountDeeds(Remembered(), static_cast<int>(Trigger::FellGiant), "", {}, 9), 1)
        << "for the missions, at once";
    GoTo(1);  // he had closed the game before his treasure came
    EXPECT_EQ(Login()["isEndRaidQuest"].ToText(), "True");
    const auto dungeons = Post(_api, "/api/world/info", "{}")["userDungeons"];
    const auto isThere = [&](const Value& id) {
        return std::ranges::any_of(*dungeons.As<Value::List>(), [&](const Value& dungeon) {
            return dungeon["userDungeonId"].ToText() == id.ToText();
        });
    };
    EXPECT_TRUE(isThere(Value("Raid_Whale")));
    const auto beaten = Post(_api, "/api/dungeon/raid-results", "{}")["userDungeons"];
    ASSERT_EQ(beaten.As<Value::List>()->size(), 1u);
    EXPECT_FALSE(isThere(beaten.As<Value::List>()->front()["userDungeonId"]));
}

TEST_F(DayAfterDay, AFriendsPrizeIsTheOneThatWasShownAlsoWhenANewDayHasBegun) {
    const auto friends = New<remote::FriendBattleRemoteLogic>();
    const auto win = [&](const char* userId, const std::function<void()>& meanwhile) {
        const auto shown = test::Await(friends->FriendBattleInfoPost(userId)).FriendBattleChallengerReward;
        test::Await(friends->FriendBattleStartPost(userId, {}, "Area_000_001", "Meadow", ""));
        meanwhile();
        const auto end = test::Await(
            friends->FriendBattleEndPost(userId, data::EnumFriendBattleResultType::ChallengerWin, shown->Id));
        EXPECT_EQ(end.FriendBattleChallengerReward->Id, shown->Id) << userId;
    };
    win("captain0", [] {});
    win("captain1", [] { GoTo(1); });
    const auto next = test::Await(friends->FriendBattleInfoPost("captain1"));
    EXPECT_FALSE(next.IsReceivedReward) << "today he may be beaten again";
    EXPECT_EQ(next.FriendBattleChallengerReward->Id, "1");
}

// Its page has counted anew by itself.
TEST_F(DayAfterDay, WhoseGameStaysOpenDigsAgain) {
    Change([](Player& player) {
        player.Wallet.Stamina = 100;
        player.Digs.StaminaQuickDigCount = 5;
        player.LastDig = DateTime::UtcNow();
    });
    EXPECT_ANY_THROW(Post(_api, "/api/quick-dig/execute", "{}"));
    GoTo(1);
    const auto finds = Post(_api, "/api/quick-dig/execute", "{}");
    EXPECT_EQ(finds["userQuickDig"]["staminaQuickDigCount"].ToText(), "1");
}

// The map would go on showing it, and nobody could go there.
TEST_F(DayAfterDay, AFriendsGiantIsGoneForWhoComesBackToItsFightADayLater) {
    Change([](Player& player) { player.ClearedDungeons = {{"MD_001_005", 1}}; });
    for (const char* end : {"/api/dungeon/raid-end", "/api/dungeon/quest-retire"}) {
        std::string giant;
        int day = 1;
        for (; giant.empty(); ++day) {  // they find one every few days
            GoTo(day);
            Login();
            const auto ships = Get(_api, "/api/world/get-ships")["otherShips"];
            for (const auto& ship : *ships.As<Value::List>()) {
                const auto offer = ship["autoShareableDungeon"]["shareableId"].ToText();
                if (!offer.starts_with("giant")) continue;
                Post(_api, "/api/dungeon/auto-share",
                     data::DungeonAutoSharePostRequest{.FriendUserId = ship["userId"].ToText(),
                                                       .ShareableId = offer});
                giant = offer;
            }
        }
        Post(_api, "/api/dungeon/start", data::DungeonStartPostRequest{.Id = giant, .UserFormationId = "1"});
        GoTo(day);
        const auto token = Login()["unfinishedPlayDungeon"]["playToken"].ToText();
        const auto answer =
            Post(_api, end, data::DungeonRaidEndPostRequest{.PlayToken = token, .Damage = 100});
        const auto left = ReadJson<data::UserDungeon>(WriteJson(answer["userDungeon"]));
        EXPECT_EQ(left.UserDungeonId, giant);
        EXPECT_TRUE(left.IsDisappear()) << end;
        Change([](Player& player) { player.Encounters.clear(); });
    }
}

TEST_F(DayAfterDay, WhatTheMissionsPageStillShowsIsGivenAfterItsDay) {
    const auto take = [this] {
        return Post(_api, "/api/mission/receive",
                    data::MissionReceivePostRequest{.MissionIds = {"M_Daily_Login", "M_Daily_Survey"}});
    };
    const auto money = Remembered().Wallet.Money;
    GoTo(1);
    EXPECT_EQ(WriteJson(take()["receivedMissionIds"]), R"(["M_Daily_Login"])");
    EXPECT_EQ(Remembered().Wallet.Money, money + 500);
    take();
    EXPECT_EQ(Remembered().Wallet.Money, money + 500) << "once";
    Login();
    take();
    EXPECT_EQ(Remembered().Wallet.Money, money + 1000) << "that of the new day";
}

TEST_F(DayAfterDay, WhatMissionsHaveBroughtWaitsInTheBoxWhenTheyAreOver) {
    const auto sent = [this](const std::string& item) {
        int count = 0;
        for (const auto& present : Remembered().Presents)
            if (present.Message == "present_for_mission" && present.PresentId == item)
                count += present.PresentNum;
        return count;
    };
    constexpr int c_gatherFeast = 80, c_feastsEvery = 21, c_firstWeek = 7;
    const int sinceFeast = (DateTime::UtcNow() - DateTime(2026, 1, 12, 4)).Days() % c_feastsEvery;
    int feast = c_feastsEvery - sinceFeast + 1;
    if (feast < c_firstWeek) feast += c_feastsEvery;
    GoTo(feast);
    Change([](Player& player) { player.Deeds.push_back({c_gatherFeast, DateTime::UtcNow(), 200}); });
    Login();
    EXPECT_EQ(sent("Item_02_coin"), 1000) << "500 of the first day, 500 of the first week";
    GoTo(feast + 1);
    Login();
    EXPECT_EQ(sent("Item_02_coin"), 1500) << "and of this day";
    Post(_api, "/api/mission/receive", data::MissionReceivePostRequest{.MissionIds = {"M_Daily_Login"}});
    GoTo(feast + 15);
    Login();
    EXPECT_EQ(sent("Item_02_coin"), 2500) << "of the feast";
    EXPECT_EQ(Remembered().EarnedRewards.size(), 1u) << "today's";
    Login();
    EXPECT_EQ(sent("Item_02_coin"), 2500) << "once";
}

TEST_F(DayAfterDay, WhoComesBackAfterALongTimeGetsNoMissionsRewardTwice) {
    const auto mission =
        Post(_api, "/api/mission/receive", data::MissionReceivePostRequest{.MissionIds = {"M_Daily_Login"}});
    ASSERT_EQ(mission["receivedMissionIds"].As<Value::List>()->size(), 1u);
    GoTo(150);
    Login();
    int coins = 0;
    for (const auto& present : Remembered().Presents) {
        if (present.Message == "present_for_mission") coins += present.PresentNum;
    }
    EXPECT_EQ(coins, 500) << "of the first week alone";
}

TEST_F(DayAfterDay, OfWhoHasDeletedHisGameNoDayIsKept) {
    for (int day = 1; day < 3; ++day) {
        GoTo(day);
        Login();
    }
    EXPECT_EQ(_server.LatestDays(_id).size(), 2u);
    Post(_api, "/api/user/delete", "{}");
    EXPECT_TRUE(_server.LatestDays(_id).empty());
    EXPECT_EQ(Remembered().SavedOn, DateTime::UtcNow().Date());
}

TEST_F(DayAfterDay, WhoComesWithALevelHasLearntForIt) {
    Change([](Player& player) {
        player.Presents = {{.PresentType = data::EnumItemType::Character,
                            .Id = "friend",
                            .PresentId = "CH_PearlWitch",
                            .PresentNum = 1,
                            .VignetteDeliveryParameterId = "VDP_Second_Rank",
                            .ExpireAt = DateTime::UtcNow() + TimeSpan::FromDays(1)}};
        player.Wallet.Money = 100000;
    });
    Post(_api, "/api/present/receive", R"({"Ids": ["friend"]})");
    const auto witch = Remembered().Characters.back();
    EXPECT_EQ(witch.Level, 5);
    EXPECT_GE(witch.Exp, 422) << "the training ground reckons with it";
    Change([&](Player& player) {
        player.Characters.push_back({.Id = "99", .CharacterId = "CH_StrawKnight", .Rank = 1, .Level = 1});
    });
    const auto answer = Post(_api, "/api/training/level-up",
                             R"({"Type":0,"BaseId":")" + witch.Id + R"(","MaterialIds":["99"]})");
    EXPECT_NE(answer["addLevel"].ToText(), "0") << "600 and 422 are enough for level 6";
}

TEST_F(DayAfterDay, EachFeastHasItsOwnStall) {
    Change([](Player& player) { player.ClearedDungeons = {{"MD_001_005", 1}}; });
    std::string last;
    for (int day = 0; day < 150; ++day) {
        GoTo(day);
        Login();
        Change([](Player& player) {
            for (auto& item : player.Items)
                if (item.ItemId == "Item_13_pumpkin") item.ItemNum = 100000;
            if (std::ranges::count(player.Items, "Item_13_pumpkin", &data::UserItem::ItemId) == 0)
                player.Items.push_back({"Item_13_pumpkin", "Item_13_pumpkin", 100000});
        });
        const auto all = Get<data::UserDataAllGetDefaultResponse>(_api, "/api/user/data-all");
        for (const auto& trade : all.Trades) {
            if (trade.Id != "t003") continue;
            const auto end = ToText(trade.EndAt, "yyyy-MM-dd");
            const auto& light = trade.TradeProducts.front();
            if (end != last) {
                EXPECT_EQ(light.PurchaseCount, 0)
                    << "feast until " << end << ", on " << ToText(DateTime::UtcNow(), "yyyy-MM-dd");
                last = end;
            }
            for (int i = light.PurchaseCount; i < light.PurchasableAmount; ++i)
                Post(_api, "/api/trade/purchase", R"({"OprTradeProductId":"trade_feast_light"})");
        }
    }
}

TEST_F(DayAfterDay, AFeastsStoryIsToldWhileItIsHeld) {
    const std::string content = "content";
    Player player;
    player.ClearedDungeons = {{"MD_001_005", 1}};
    for (int day = 0; day < 21; ++day) {
        GoTo(day);
        const Visit visit{player, content};
        const auto now = data::Utc(DateTime::UtcNow());
        const auto isTold = [&now](const auto& story) {
            return data::IsInPeriod(now, story.StartAt, story.EndAt);
        };
        const auto stories = visit.Table<data::EventScenario>("event_scenarios");
        EXPECT_EQ(std::ranges::any_of(stories, isTold), IsFeastOpen(visit)) << "in " << day << " days";
    }
}

TEST_F(DayAfterDay, WhatIsSoldOutTellsWhenItComesAgain) {
    Change([](Player& player) {
        std::ranges::find(player.Items, "Item_06_medal", &data::UserItem::ItemId)->ItemNum = 1000;
    });
    const auto answer = Post(_api, "/api/trade/purchase", R"({"OprTradeProductId":"trade_boots"})");
    const auto trades = answer["trades"];
    for (const auto& trade : *trades.As<Value::List>())
        if (trade["id"].ToText() == "t001") EXPECT_NE(trade["nextResetAt"].ToText(), "");
}

// The shop shows the days until a pass can be had again in place of those that it brings.
TEST_F(DayAfterDay, APassThatIsOverIsOfferedAsAtFirst) {
    const auto pass = [this] {
        for (const auto& shop : Get<data::UserDataAllGetDefaultResponse>(_api, "/api/user/data-all").Shops) {
            for (const auto& ware : shop.ShopProducts) {
                if (ware.Id == "shop_pass") return ware.ShopProductPasses.at(0);
            }
        }
        return data::ShopProductPass();
    };
    Login();
    Pay("com.pellmoor.captainspass", "1");
    EXPECT_TRUE(pass().RepurchasableAt);
    GoTo(32);
    Login();
    EXPECT_FALSE(pass().RepurchasableAt) << "\"0 days\"";
}

// The game asks for stalls and shops when it starts, as on each new day.
TEST_F(DayAfterDay, WhatIsSoldByTheWeekComesAgainWithANewDay) {
    Change([](Player& player) {
        std::ranges::find(player.Items, "Item_06_medal", &data::UserItem::ItemId)->ItemNum = 1000;
        player.Wallet.FreeDiamond = 1000;
    });
    const auto stall = [this] {
        const auto all = Get<data::UserDataAllGetDefaultResponse>(_api, "/api/user/data-all");
        return *std::ranges::find(all.Trades, "t001", &data::Trade::Id);
    };
    Post(_api, "/api/trade/purchase", R"({"OprTradeProductId":"trade_boots"})");
    const auto again = stall().NextResetAt.value();
    const auto now = DateTime::UtcNow();
    EXPECT_EQ(again.TimeOfDay(), TimeSpan::FromHours(4));
    platform::ShiftClock(again - now - TimeSpan::FromMinutes(5));
    EXPECT_EQ(stall().TradeProducts.front().PurchaseCount, 1);
    platform::ShiftClock(again - now + TimeSpan::FromMinutes(5));
    EXPECT_EQ(stall().TradeProducts.front().PurchaseCount, 0);
}

TEST_F(DayAfterDay, ARiseTellsHowTheExplorersPowerHasGrown) {
    for (const char* path : {"rank-up", "bulk-rank-up", "super-bulk-rank-up"}) {
        Change([&](Player& player) {
            player.BookCharacters.clear();
            player.Characters = {{.Id = "1", .CharacterId = "CH_MossHare", .Rank = 1, .Level = 1},
                                 {.Id = "2", .CharacterId = "CH_MossHare", .Rank = 1, .Level = 1},
                                 {.Id = "3", .CharacterId = "CH_TideCub", .Rank = 1, .Level = 1}};
            for (auto& team : player.Formations) team.UserCharacterIds = {"3"};
        });
        const auto power = [this] {
            const auto all = Get<data::UserDataAllGetDefaultResponse>(_api, "/api/user/data-all");
            return std::ranges::find(all.UserFundPasses, "pass_power", &data::UserFundPass::FundPassId)
                ->Point;
        };
        const int before = power();
        const auto rise = std::string(R"("BaseId":"1","MaterialIds":["2"])");
        const auto answer =
            Post(_api, std::string("/api/training/") + path,
                 std::string(path).starts_with("super") ? R"({"RankUpItems":[{"ItemType":0,)" + rise + "}]}"
                                                        : R"({"Type":0,)" + rise + "}");
        EXPECT_EQ(power(), before + 1);
        EXPECT_EQ(answer["userFundPass"]["point"].ToText(), std::to_string(before + 1)) << path;
    }
}

TEST_F(DayAfterDay, WhomAPassBringsIsInTheExplorersPowerAtOnce) {
    Change([](Player& player) {
        player.Surveys = 1000;
        for (auto& pass : player.FundPasses) {
            pass.Point = 10'000;
            pass.IsNormalPricePurchased = pass.IsExtraPricePurchased = true;
        }
    });
    const auto shop = New<remote::ShopRemoteLogic>();
    const auto check = [this](const remote::ShopFundPassReceivePostDefaultModel& answer) {
        EXPECT_EQ(answer.UserCharacters.size(), 1u);
        const auto told =
            std::ranges::find(answer.UserFundPasses, "pass_power", &data::UserFundPass::FundPassId);
        const auto all = Get<data::UserDataAllGetDefaultResponse>(_api, "/api/user/data-all");
        const auto power = all.UserParameter->ExplorerPower;
        EXPECT_EQ(answer.UserParameter->ExplorerPower, power);
        EXPECT_EQ(told->Point, power);
    };
    check(test::Await(shop->ShopFundRankUpPassReceivePost("pass_power", {"power_10_2"}, {})));
    check(test::Await(shop->ShopFundPassReceivePost("pass_miles", {"miles_12_2"}, {})));
}

TEST_F(DayAfterDay, ThePlayersCardHasTheNewPowerAtOnce) {
    const auto end = Survey(_api, "MD_001_001");
    EXPECT_EQ(end["userParameter"]["explorerPower"].ToText(), end["explorerPowerFundPass"]["point"].ToText());
}

TEST_F(DayAfterDay, EachFullPageOfTheBookHelpsToFindGold) {
    std::string folder = "content";
    Player player;
    Visit visit{player, folder};
    double last = GoldenLuck(visit);
    for (const char* page : {"001", "002", "003"}) {
        auto& book = player.Books.emplace_back();
        book.PictureBookId = std::string("PB_") + page;
        book.UserPictureBookRewards.push_back({.PictureBookRewardId = std::string("PBR_") + page + "_50"});
        EXPECT_GT(GoldenLuck(visit), last) << page;
        last = GoldenLuck(visit);
    }
}

TEST_F(DayAfterDay, WhomThePlayerOnceHadIsNotNewAfterAStart) {
    Get<data::UserDataAllGetDefaultResponse>(_api, "/api/user/data-all");
    const auto had = Remembered().Characters.back();
    Change([](Player& player) { player.Characters.pop_back(); });  // used up in training
    const auto all = Get<data::UserDataAllGetDefaultResponse>(_api, "/api/user/data-all");
    EXPECT_EQ(std::ranges::count(all.AcquiredCharacterIds, had.CharacterId), 1) << had.CharacterId;
}

}  // namespace
}  // namespace server
