/*
 * Checks what a player earns and how it reaches him, from missions and presents to the wheel,
 * friendships, the pass and stamina. A test brings the stored player into some state with Change,
 * asks the server through its paths, and reads the answer or the stored player afterwards. Days go
 * by in two ways: stored dates are set back, or the whole clock is shifted, which must be undone
 * before the next test. Some refusals come as exceptions, while missions that can't be taken are
 * just left out of the answer.
 */
#include "data/requests/MissionRequests.h"
#include "data/requests/NoticeRequests.h"
#include "platform/text/ShiftedClock.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

class RewardsServer : public PlayerServerTest {
protected:
    // "M_Daily_Login 1/1", with a tick once it was taken.
    std::string StateOf(const std::string& mission) {
        const auto list = Get<Value>(_api, "/api/mission/list")["missionGroupList"];
        for (const auto& group : *list.As<Value::List>()) {
            const auto missions = group["missionList"];
            for (const auto& own : *missions.As<Value::List>()) {
                if (own["missionId"].ToText() != mission) continue;
                return own["progressValue"].ToText() + "/" + own["targetValue"].ToText() +
                       (own["isReceived"].ToText() == "True" ? " taken" : "");
            }
        }
        // Also the answer for a mission that the server doesn't offer at present, which the test
        // of the month's last days relies on.
        return "unknown";
    }
    // Counts what the server says was received. A mission that is unfinished or already taken
    // gives 0, not an exception.
    size_t Take(const std::string& mission) {
        return Post(_api, "/api/mission/receive",
                    R"({"MissionIds": [")" + mission + R"("]})")["receivedMissionIds"]
            .As<Value::List>()
            ->size();
    }
    // Asks without an Id and so gets the first page only, which holds 20 at most. Its size is the
    // true number of presents only below that.
    Value::List Presents() {
        return *Post(_api, "/api/present/list", "{}")["userPresents"].As<Value::List>();
    }
    Value Open(const std::string& present) {
        return Post(_api, "/api/present/receive", R"({"Ids": [")" + present + R"("]})");
    }
};

TEST_F(RewardsServer, AMissionCountsWhatIsDoneInItsPeriodAndBringsItsRewardOnce) {
    Login();
    EXPECT_EQ(StateOf("M_Daily_Login"), "1/1") << "a day counts once";
    EXPECT_EQ(StateOf("M_Month_Train"), "0/20");
    EXPECT_EQ(Take("M_Month_Train"), 0u);
    EXPECT_EQ(Take("M_Daily_Login"), 1u);
    EXPECT_EQ(Take("M_Daily_Login"), 0u);
    EXPECT_EQ(StateOf("M_Daily_Login"), "1/1 taken");
    Change([](Player& player) {  // a day goes by
        // The deeds move back and the clock stays, so yesterday's login no longer counts for
        // today.
        for (auto& deeds : player.Deeds) deeds.Day = deeds.Day - platform::TimeSpan::FromDays(1);
        // A receipt carries the date of its period. One from 2020 shows that an old receipt
        // doesn't stop today's reward.
        player.ReceivedMissions = {"M_Daily_Login@2020-01-01"};
    });
    EXPECT_EQ(StateOf("M_Daily_Login"), "0/1");
    Login();
    EXPECT_EQ(Take("M_Daily_Login"), 1u);
}

TEST_F(RewardsServer, NobodyIsAskedForMoreDaysThanTheMonthStillHas) {
    const auto today = DateTime::UtcNow().Date();
    const auto nextMonth = today.AddMonths(1) - platform::TimeSpan::FromDays(today.Day() - 1);
    // On the 28th at most four days are left, that day included, too few for a target of ten, so
    // the mission isn't listed at all.
    for (const auto& [day, state] : {std::pair(20, "1/10"), {28, "unknown"}}) {
        // The shift below is worked out from UtcNow, which must be the real time again. In the
        // second round it would still be the 20th of the first.
        platform::ShiftClock({});
        platform::ShiftClock(nextMonth + platform::TimeSpan::FromDays(day - 0.5) - DateTime::UtcNow());
        // Without this the login of the first round could count in the second.
        Change([](Player& player) { player.Deeds.clear(); });
        Login();
        EXPECT_EQ(StateOf("M_Month_Login"), state) << day;
    }
    platform::ShiftClock({});
}

TEST_F(RewardsServer, MissionsTellOfAllTheirRewardsInOneAnswerAndNothingHasToBeFetched) {
    Login();
    Change([](Player& player) { player.ClearedDungeons = {{"MD_001_003", 1}, {"MD_001_004", 1}}; });
    // Counted before the missions are taken, to show below that their rewards went straight to the
    // player and added no present.
    const auto presents = Presents().size();
    const auto answer =
        Post(_api, "/api/mission/receive", R"({"MissionIds": ["M_Clear_3", "M_Clear_4", "M_Daily_Login"]})");
    std::string told;
    const auto gains = answer["displayObtainInfos"];
    for (const auto& gain : *gains.As<Value::List>())
        told += gain["masterId"].ToText() + " " + gain["itemNum"].ToText() + " ";
    // Three missions but two entries: the same item from several missions is told as one sum.
    EXPECT_EQ(told, "Item_02_coin 5500 Item_06_medal 5 ");
    EXPECT_EQ(answer["addPresentNum"].ToText(), "0");
    EXPECT_EQ(Presents().size(), presents);
}

TEST_F(RewardsServer, AMissionsLinkCountsWhenItIsFollowed) {
    // Another link leaves this mission as it was. Only CP_Help moves it, and following that twice
    // still gives 1/1.
    Post(_api, "/api/mission/sns", R"({"ClientPathId": "CP_Shop"})");
    EXPECT_EQ(StateOf("M_Week_Help"), "0/1");
    const auto follow = [this] { return Post(_api, "/api/mission/sns", R"({"ClientPathId": "CP_Help"})"); };
    EXPECT_EQ(follow()["userMissionList"].As<Value::List>()->size(), 1u);
    follow();
    EXPECT_EQ(StateOf("M_Week_Help"), "1/1");
    EXPECT_EQ(Take("M_Week_Help"), 1u);
    EXPECT_EQ(Take("M_Week_Help"), 0u);
}

TEST_F(RewardsServer, WhatTheTablesNoLongerHaveBecomesCoinsAndBlocksNothing) {
    Change([](Player& player) {
        const auto later = DateTime::UtcNow() + platform::TimeSpan::FromDays(3);
        const auto add = [&](const char* id, data::EnumItemType type, const char* what) {
            player.Presents.push_back(
                {.PresentType = type, .Id = id, .PresentId = what, .PresentNum = 1, .ExpireAt = later});
        };
        // Leaves only what is added here, so that the count of three below is exact.
        player.Presents.clear();
        add("friend", data::EnumItemType::Character, "Nobody");
        add("thing", data::EnumItemType::Ornament, "Nothing");
        // A purchase of a product that the tables don't have. It brings the third present in the
        // list, beside the two added above.
        player.Purchases.push_back({.ProductId = "shop_former_pass", .Count = 1, .DaysToCome = 9});
    });
    // Read before the presents are listed, so that the sum of 600 covers all that listing and
    // opening them bring.
    const auto money = Remembered().Wallet.Money;
    const auto presents = Presents();
    ASSERT_EQ(presents.size(), 3u);
    for (const auto& present : presents) {
        EXPECT_EQ(present["message"].ToText(), "For something that no longer exists");
        Open(present["id"].ToText());
    }
    EXPECT_EQ(Remembered().Wallet.Money, money + 600);
    EXPECT_EQ(Presents().size(), 0u);
}

TEST_F(RewardsServer, AClockThatWasAheadTakesNothingAway) {
    Login();
    Post(_api, "/api/event/rotation-pvp-info", "{}");
    // Everything stored from here on is dated a month ahead. When the clock is back, those dates
    // lie in the future, and the next login has to cope with them.
    platform::ShiftClock(platform::TimeSpan::FromDays(30));
    Login();
    Change([](Player& player) {
        player.Wallet.Stamina = 10;
        player.Wallet.StaminaUpdatedAt = DateTime::UtcNow();
        player.Duels.Score = 400;
    });
    platform::ShiftClock({});
    Login();
    EXPECT_LE(Remembered().Wallet.StaminaUpdatedAt, DateTime::UtcNow()) << "the client counts on from there";
    Post(_api, "/api/user/recovery-stamina", R"({"RecoveryType": 0})");
    // Not an exact number, as the recovery may add to the 10. What matters is that nothing was
    // lost.
    EXPECT_GE(Remembered().Wallet.Stamina, 10);
    EXPECT_EQ(Remembered().Duels.Score, 400);
}

TEST_F(RewardsServer, EachDayBringsTheNextPresentOfTheLoginBonus) {
    // Takes the bonus and draws its days, '+' for a received one and '-' for one to come. With
    // nothing to receive there are no bonuses in the answer, and the text is empty.
    const auto receive = [this] {
        const auto bonuses = Post(_api, "/api/login-bonus/receive", "{}")["receivedUserLoginBonuses"];
        std::string days;
        for (const auto& bonus : *bonuses.As<Value::List>()) {
            const auto shown = bonus["userLoginBonusItems"];
            for (const auto& day : *shown.As<Value::List>())
                days += day["isReceived"].ToText() == "True" ? '+' : '-';
        }
        return days;
    };
    const auto nextDay = [this] {
        // Only the day of the last receipt is set back. The place in the row stays, so the next
        // receipt goes on from there.
        Change([](Player& player) { player.LoginBonuses[0].LastDay = platform::DateTime::MinValue; });
    };
    EXPECT_EQ(Login()["existsLoginBonus"].ToText(), "True");
    EXPECT_EQ(receive(), "+------");
    EXPECT_EQ(Login()["existsLoginBonus"].ToText(), "False");
    EXPECT_EQ(receive(), "");
    nextDay();
    EXPECT_EQ(receive(), "++-----");
    EXPECT_EQ(Presents().size(), 2u);
    // Days 1 and 2 are taken above. The comma lets each day pass before its present is received,
    // and the seventh ends the row.
    for (int day = 3; day <= 7; ++day) nextDay(), receive();
    EXPECT_EQ(Remembered().Presents.back().VignetteDeliveryParameterId, "VDP_Second_Rank")
        << "as it was shown";
    nextDay();
    EXPECT_EQ(receive(), "+------") << "after the last day it begins anew";
}

TEST_F(RewardsServer, APresentIsTakenOnceAndStaysWhileThereIsNoRoom) {
    const auto later = platform::DateTime::UtcNow() + platform::TimeSpan::FromDays(1);
    Change([&](Player& player) {
        using enum game::data::EnumItemType;
        player.Presents = {{.PresentType = Coin, .Id = "coins", .PresentNum = 5, .ExpireAt = later},
                           {.PresentType = Character,
                            .Id = "friend",
                            .PresentId = "CH_SunPuff",
                            .PresentNum = 1,
                            .VignetteDeliveryParameterId = "VDP_Second_Rank",
                            .ExpireAt = later}};
    });
    Open("coins");
    EXPECT_ANY_THROW(Open("coins"));
    // Fills the crew to 200 with copies of its first member, which leaves no room for a friend.
    Change([](Player& player) { player.Characters.resize(200, player.Characters[0]); });
    EXPECT_ANY_THROW(Open("friend"));
    // The refusal must not use up the present, or the friend would be lost. It opens once there is
    // room again.
    ASSERT_EQ(Presents().size(), 1u);
    Change([](Player& player) { player.Characters.resize(3); });
    const auto joined = Open("friend")["userCharacters"].As<Value::List>()->at(0);
    // The rank comes from the delivery parameter of the present, not from a default of 1.
    EXPECT_EQ(joined["rank"].ToText(), "2");
    EXPECT_TRUE(Presents().empty());
}

TEST_F(RewardsServer, EachTicketTurnsTheWheelOnceAndEveryTenthSpinBringsTheGreatReward) {
    const auto turn = [this](int times) {
        return Post(_api, "/api/roulette/draw",
                    R"({"RouletteId": "wheel_compass", "TicketCount": )" + std::to_string(times) + "}");
    };
    // Sets the tickets and the spins made so far. The ticket item and a first wheel must already
    // be in the stored player, as both are used without a check.
    const auto change = [this](int tickets, int spins) {
        Change([=](Player& player) {
            std::ranges::find(player.Items, "Item_13_wheel_ticket", &game::data::UserItem::ItemId)->ItemNum =
                tickets;
            player.Roulettes[0].DrawCount = spins;
        });
    };
    EXPECT_EQ(turn(3)["receivedRouletteRewardIds"].As<Value::List>()->size(), 3u);
    EXPECT_ANY_THROW(turn(1));
    // Nine spins are done, so the next is the tenth and its reward is certain. With one ticket it
    // is also the only one.
    change(1, 9);
    const auto great = turn(1);
    EXPECT_EQ(great["receivedRouletteRewardIds"].As<Value::List>()->at(0).ToText(), "wheel_gem");
    EXPECT_EQ(great["displayObtainInfos"].As<Value::List>()->size(), 1u);

    const auto take = [this] {
        return Post(_api, "/api/roulette/received-cumulative-reward",
                    R"({"RouletteId": "wheel_compass"})")["displayObtainInfos"]
            .As<Value::List>()
            ->size();
    };
    // Ten spins have reached three of the rewards for the number of spins. They come together, and
    // a second call finds none left.
    EXPECT_EQ(take(), 3u);
    EXPECT_EQ(take(), 0u);

    // 25 spins reach one more such reward, which isn't taken. With both dates set back, the login
    // closes the week: it sends that reward as a present and starts the spins at 0.
    change(0, 25);
    Change([](Player& player) {
        player.Roulettes[0].RecurringEndDate = player.LastWheelDay = platform::DateTime::MinValue;
    });
    const auto login = Login();
    EXPECT_EQ(login["receivePresentCumulativeRewardCount"].ToText(), "1") << "what was left last week";
    EXPECT_EQ(login["userRoulettes"].As<Value::List>()->at(0)["drawCount"].ToText(), "0");
    EXPECT_EQ(Presents().size(), 1u);
    // The tickets were set to 0 above, so these three came with the login.
    turn(3);

    // What finds no room waits as a present, and is unread until the player has been told.
    change(0, 5);
    Change([](Player& player) {
        // So much stamina that no more fits. Of the two rewards for five spins, one therefore has
        // to wait as a present.
        player.Wallet.Stamina = 9999;
        player.Presents.clear();
    });
    EXPECT_EQ(take(), 2u);
    EXPECT_EQ(Presents().size(), 1u);
    const auto unread = [this] {
        const auto wheel = Login()["userRoulettes"].As<Value::List>()->at(0);
        return wheel["unreadRewards"].As<Value::List>()->size();
    };
    EXPECT_EQ(unread(), 1u);
    Post(_api, "/api/roulette/read-reward", R"({"RouletteId": "wheel_compass"})");
    EXPECT_EQ(unread(), 0u);
}

TEST_F(RewardsServer, AFriendshipRisesWithAdventuresAndBringsAPresentForEachRankOnce) {
    // Two digits: the rank celebrated last, then the rank reached. "13" means that ranks 2 and 3
    // still have their presents to bring, and "33" that none is left.
    const auto ranks = [this] {
        const auto first = Get<Value>(_api, "/api/friend/list")["userFriends"].As<Value::List>()->at(0);
        return first["beforeFriendshipRank"].ToText() + first["friendshipRank"].ToText();
    };
    const auto celebrate = [this] {
        return Post(_api, "/api/friend/rankup-bonus-receive",
                    R"({"FriendIds": ["captain0"]})")["addPresentNum"]
            .ToText();
    };
    EXPECT_EQ(ranks(), "11");
    Change([](Player& player) { player.Surveys = 15; });
    EXPECT_EQ(ranks(), "13");
    EXPECT_EQ(celebrate(), "2");
    EXPECT_EQ(ranks(), "33");
    EXPECT_EQ(celebrate(), "0");
    Post(_api, "/api/friend-battle/start", R"({"FriendUserId": "captain0", "UserFormationId": "1"})");
    Post(_api, "/api/friend-battle/end", R"({"FriendUserId": "captain0", "ResultType": 0})");
    Change([](Player& player) { player.Surveys = 30; });
    // 710 points in all reach rank 4. Rank 3 was celebrated before, so the first digit stays at 3.
    EXPECT_EQ(ranks(), "34") << "610 points of surveys and 100 of a battle";

    const auto accept = [this] { Post(_api, "/api/friend/approve", R"({"RequestId": "captain4"})"); };
    accept();
    EXPECT_ANY_THROW(accept()) << "nobody else has asked";
    const auto list = Get<Value>(_api, "/api/friend/list");
    const auto& friends = *list["userFriends"].As<Value::List>();
    ASSERT_EQ(friends.size(), 3u);
    // 30 surveys are stored by now, yet the friend who has just joined starts at rank 1.
    EXPECT_EQ(friends[2]["friendshipRank"].ToText(), "1") << "earlier surveys belong to earlier friends";
}

TEST_F(RewardsServer, ManyPresentsComeInPages) {
    Change([](Player& player) {
        for (int i = 0; i < 25; ++i)
            player.Presents.push_back(
                {.Id = std::to_string(i),
                 .ExpireAt = platform::DateTime::UtcNow() + platform::TimeSpan::FromDays(1)});
        // One of the 25 has expired and isn't listed, which leaves 24: a page of 20 and one of 4.
        player.Presents[3].ExpireAt = platform::DateTime::MinValue;
    });
    const auto first = Post(_api, "/api/present/list", "{}");
    EXPECT_EQ(first["userPresents"].As<Value::List>()->size(), 20u);
    EXPECT_EQ(first["isLast"].ToText(), "False");
    // The id at the end of one page asks for the next.
    const auto last =
        Post(_api, "/api/present/list", R"({"Id": ")" + first["lastPresentId"].ToText() + R"("})");
    EXPECT_EQ(last["userPresents"].As<Value::List>()->size(), 4u);
    EXPECT_EQ(last["isLast"].ToText(), "True");
}

// The game asks with the last one that it has.
TEST_F(RewardsServer, NoPresentIsListedTwiceWhenTheLastOneExpiresMeanwhile) {
    Change([](Player& player) {
        for (int i = 0; i < 25; ++i)
            player.Presents.push_back(
                {.Id = std::to_string(i),
                 .ExpireAt = platform::DateTime::UtcNow() + platform::TimeSpan::FromDays(1 + i)});
    });
    const auto first = Post(_api, "/api/present/list", "{}")["lastPresentId"].ToText();
    Change([&](Player& player) {
        // Lets them expire from the front up to and including the one that the game will ask with,
        // so that the server no longer lists the place to go on from.
        for (auto& present : player.Presents) {
            present.ExpireAt = platform::DateTime::UtcNow() - platform::TimeSpan::FromMinutes(1);
            if (present.Id == first) break;
        }
    });
    const auto next = Post(_api, "/api/present/list", R"({"Id": ")" + first + R"("})");
    // An empty last page. Starting again from the top would show the game presents that it already
    // has.
    EXPECT_EQ(next["userPresents"].As<Value::List>()->size(), 0u);
    EXPECT_EQ(next["isLast"].ToText(), "True");
}

TEST_F(RewardsServer, EachStaminaOfASurveyIsAMileAndMilesBringTheMonthsRewards) {
    Login();
    const auto take = [this](const char* reward) {
        return Post(
            _api, "/api/shop/fund-pass-receive",
            std::string(R"({"FundPassId": "pass_miles", "FundPassLevelRewardIds": [")") + reward + "\"]}");
    };
    EXPECT_ANY_THROW(take("miles_1_0"));
    Post(_api, "/api/quick-dig/execute", R"({"IsAdExecute": false})");  // 25 of them
    // The 25 stamina of the dig are 25 miles, enough for level 1, while level 4 needs 60. The
    // ending _0 is the free row and _1 the silver one.
    take("miles_1_0");
    EXPECT_ANY_THROW(take("miles_1_0"));
    EXPECT_ANY_THROW(take("miles_1_1")) << "silver isn't bought";
    EXPECT_ANY_THROW(take("miles_4_0")) << "60 miles";
    // Levels 2 and 3 are reached and not taken, but their month still runs. The flag speaks only
    // of rewards left from a month that is over.
    EXPECT_EQ(Login()["isReceiveFundPass"].ToText(), "False");
    const auto passes = Remembered().FundPasses;
    const auto miles = std::ranges::find(passes, "pass_miles", &game::data::UserFundPass::FundPassId);
    // The pass ends on the last day of a month, so a day later is the 1st: 31 March gives 1 April.
    EXPECT_EQ(miles->PassEndAt->AddDays(1).Day(), 1) << "or the game announces the month each time";

    // Ends every pass that the player has. The next login finds the month over and begins a new
    // one.
    const auto passMonth = [this] {
        Change([](Player& player) {
            for (auto& record : player.FundPasses) record.PassEndAt = platform::DateTime::MinValue;
        });
    };
    passMonth();
    EXPECT_EQ(Login()["isReceiveFundPass"].ToText(), "True");
    passMonth();  // before he has taken them
    EXPECT_EQ(Login()["isReceiveFundPass"].ToText(), "True");
    // The new month has no miles yet. What the old one left comes only through the call below.
    EXPECT_ANY_THROW(take("miles_2_0")) << "of the new month";
    Post(_api, "/api/shop/fund-pass-receive-reward", "{}");
    EXPECT_EQ(Presents().size(), 2u) << "levels 2 and 3";
    EXPECT_EQ(Login()["isReceiveFundPass"].ToText(), "False");
}

TEST_F(RewardsServer, StaminaGoesOnGrowingWhileItIsSpent) {
    using platform::DateTime, platform::TimeSpan;
    Change([](Player& player) {
        player.Wallet.Stamina = 50;
        player.Wallet.StaminaUpdatedAt = DateTime::UtcNow() - TimeSpan::FromSeconds(200);
    });
    Post(_api, "/api/quick-dig/execute", R"({"IsAdExecute": false})");
    const auto wallet = Remembered().Wallet;
    // One stamina grows in 120 seconds, so 200 seconds make one and leave 80 over. 50 + 1 - 25 is
    // 26.
    EXPECT_EQ(wallet.Stamina, 50 + 1 - 25);
    // The 80 seconds must outlast the spending. Setting the time to now would lose them with each
    // dig. More may have passed while the test ran.
    EXPECT_GE((DateTime::UtcNow() - wallet.StaminaUpdatedAt).TotalSeconds(), 80) << "of the next one";
}

TEST_F(RewardsServer, TheFirstWeekOpensItsMissionsDayByDay) {
    Login();
    const auto count = [this] {
        return Get<Value>(_api, "/api/mission/seven-days-mission-list")["userSevenDaysMissions"]
            .As<Value::List>()
            ->size();
    };
    // Gives the coins gained, so a mission that is already taken or not yet open shows as 0.
    const auto take = [this](const char* mission) {
        const auto before = Remembered().Wallet.Money;
        Post(_api, "/api/mission/seven-days-mission-receive",
             std::string(R"({"SevenDaysMissionIds": [")") + mission + "\"]}");
        return Remembered().Wallet.Money - before;
    };
    const auto goBy = [this](int days) {
        Change([=](Player& player) {
            // Moves the start back, which opens later days for this player without shifting the
            // clock.
            player.SevenDaysStart = *player.SevenDaysStart - platform::TimeSpan::FromDays(days);
        });
    };
    const auto first = count();
    EXPECT_EQ(take("SD_1_2"), 500);
    EXPECT_EQ(take("SD_1_2"), 0);
    EXPECT_EQ(take("SD_2_2"), 0) << "tomorrow's";
    goBy(1);
    EXPECT_GT(count(), first);
    // With the day before, this makes seven days: the first week is over, its list is refused and
    // the login no longer speaks of it.
    goBy(6);
    EXPECT_ANY_THROW(count());
    EXPECT_EQ(Login()["sevenDaysMissionParameter"].ToText(), "");
}

}  // namespace
}  // namespace server
