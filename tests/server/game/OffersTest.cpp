#include "platform/text/ShiftedClock.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/social/FriendRemoteLogic.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/QuickDigRemoteLogic.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

using namespace game::data;

// What the game was offered at one time and does at another.
class Offers : public PlayerServerTest {
protected:
    ~Offers() override { platform::ShiftClock({}); }

    void ClearIslands(int count) {
        Change([count](Player& player) {
            for (int i = 1; i <= count; ++i)
                player.ClearedDungeons.push_back({"MD_001_00" + std::to_string(i), 1});
            player.Wallet.Stamina = 500;
        });
    }
    std::optional<UserDungeon> OnMap(const std::string& id) {
        const auto dungeons = test::Await(_world->WorldInfoPost(true)).UserDungeons;
        const auto found = std::ranges::find(dungeons, id, &UserDungeon::UserDungeonId);
        return found == dungeons.end() ? std::nullopt : std::optional(*found);
    }
    std::string OfferOf(const std::string& friendId) {
        for (const auto& ship : test::Await(_map->WorldGetShipsGet()).OtherShips) {
            if (ship.UserId == friendId && ship.AutoShareableDungeon)
                return ship.AutoShareableDungeon->ShareableId;
        }
        return {};
    }
    Task<remote::DungeonAutoSharePostDefaultModel> Accept(const std::string& friendId,
                                                          const std::string& offer) {
        return _dungeons->DungeonAutoSharePost(friendId, friendId, offer, false);
    }
    int64_t Medals() {
        const auto items = Remembered().Items;
        return std::ranges::find(items, "Item_06_medal", &UserItem::ItemId)->ItemNum;
    }

    const Ref<remote::DungeonRemoteLogic> _dungeons = New<remote::DungeonRemoteLogic>();
    const Ref<remote::WorldInfoGetRemoteLogic> _world = New<remote::WorldInfoGetRemoteLogic>();
    const Ref<remote::WorldMapRemoteLogic> _map = New<remote::WorldMapRemoteLogic>();
    const Ref<remote::ActionLogRemoteLogic> _logs = New<remote::ActionLogRemoteLogic>();
    const Ref<remote::FriendRemoteLogic> _friends = New<remote::FriendRemoteLogic>();
};

// The game shows such a place by itself. If the map called it new as well, it would hide it until the next
// survey, and show it then in place of what is really new.
TEST_F(Offers, APlaceThatIsFoundAgainIsNoNews) {
    ClearIslands(3);
    test::Await(_world->WorldInfoPost(true));
    const auto haunt = Remembered().Quests.front();
    test::Await(_dungeons->DungeonOpenPopupQuestPost(haunt.UserDungeonId, {60, 0, 20}));
    Survey(_api, haunt.UserDungeonId);
    platform::ShiftClock(TimeSpan::FromDays(1));
    const auto own = test::Await(_logs->ActionLogRememberMyQuest(Remembered().Journal.front().Id));
    EXPECT_TRUE(own.AddUserDungeon->IsPlayable());
    EXPECT_GE(own.AddUserDungeon->PlayableAt, DateTime::UtcNow() - TimeSpan::FromMinutes(1))
        << "its name and what lies there go by today's events";
    EXPECT_FALSE(OnMap(haunt.UserDungeonId)->IsNeedDiscoveryEffect());

    const auto place = OfferOf("captain1");
    test::Await(Accept("captain1", place));
    const auto medals = Medals();
    for (int i = 0; i < 2; ++i) {
        test::Await(_dungeons->DungeonRemovePost(place));
        const auto friends = test::Await(_logs->ActionLogRememberSharedQuest(place));
        EXPECT_TRUE(friends.AddUserDungeon->IsPlayable());
    }
    EXPECT_EQ(Medals(), medals) << "its plan says that it leaves nothing";
}

// The map stays open overnight. Each of these errors has its own words there; all others lead to the title.
TEST_F(Offers, WhatFriendsOfferedYesterdayIsOver) {
    ClearIslands(5);
    std::string place, giant;
    for (int day = 0; place.empty() || giant.empty(); ++day) {
        ASSERT_LT(day, 20);
        platform::ShiftClock(TimeSpan::FromDays(day));
        for (const char* friendId : {"captain0", "captain1"}) {
            const auto offer = OfferOf(friendId);
            if (!offer.empty()) (offer.starts_with("giant") ? giant : place) = offer;
        }
    }
    platform::ShiftClock(TimeSpan::FromDays(25));
    test::Await(ActionLogApi().ActionLogGetActionLogPost({.FriendId = "captain1"}));  // he has been elsewhere
    EXPECT_THROW(test::Await(Accept("captain1", place)), QuestShareOutOfTimeException);
    EXPECT_THROW(test::Await(Accept("captain1", giant)), EventRaidQuestTimeOutException);
}

// The game asks whether he shall become a friend once the player has seen the place.
TEST_F(Offers, EveryDayOneOfTheStrangersShowsAPlace) {
    ClearIslands(5);
    std::set<std::string> met;
    for (int day = 0; day < 3; ++day) {
        platform::ShiftClock(TimeSpan::FromDays(day));
        std::vector<std::string> offering;
        for (const char* stranger : {"captain2", "captain3", "captain4"}) {
            if (!OfferOf(stranger).empty()) offering.push_back(stranger);
        }
        ASSERT_EQ(offering.size(), 1u);
        met.insert(offering.front());
        const auto shown = test::Await(Accept(offering.front(), OfferOf(offering.front())));
        EXPECT_TRUE(shown.UserDungeon->IsShareQuest);
        EXPECT_FALSE(shown.UserDungeon->IsShareFriend) << "its plan would call him a friend";
        EXPECT_EQ(OfferOf(offering.front()), "");
    }
    EXPECT_EQ(met.size(), 3u);
    EXPECT_TRUE(test::Await(Accept("captain1", OfferOf("captain1"))).UserDungeon->IsShareFriend);
}

// He has told what he brings before the server hears of it.
TEST_F(Offers, AFriendsGiftIsGivenAlsoWhenTheWeekHasEnded) {
    ClearIslands(1);
    const auto gift = [this] {
        const auto ships = test::Await(_map->WorldGetShipsGet()).OtherShips;
        const auto ship = std::ranges::find(ships, "captain0", &OtherShip::UserId);
        return ship->UserRewardReactions.empty() ? "" : ship->UserRewardReactions.front().Id;
    };
    const auto old = gift();
    platform::ShiftClock(TimeSpan::FromDays(7));
    EXPECT_EQ(test::Await(_logs->ActionLogGetReward(old)).AddPresentNum, 1);
    EXPECT_EQ(test::Await(_logs->ActionLogGetReward(old)).AddPresentNum, 0);
    EXPECT_EQ(test::Await(_logs->ActionLogGetReward(gift())).AddPresentNum, 1) << "that of the new week";
    EXPECT_EQ(gift(), "");
    EXPECT_EQ(test::Await(_logs->ActionLogGetReward(old)).AddPresentNum, 0) << "again";
}

TEST_F(Offers, AGiantIsAsWoundedAsBeforeForWhoComesBackToTheFight) {
    ClearIslands(5);
    const auto start = test::Await(
        _dungeons->DungeonStartPost("Raid_Whale", EnumDungeonType::RaidQuest, "1", {}, false, 0, {}, ""));
    const auto plan = test::Await(_dungeons->DungeonRaidInfoPost("Raid_Whale")).UserRaidDungeon.value();
    const auto resumed = test::Await(_dungeons->DungeonResumePost(start.PlayToken));
    EXPECT_EQ(resumed.PlayStatus->MaxHp, plan.MaxHp);
    EXPECT_EQ(resumed.PlayStatus->RemainingHp, plan.RemainingHp);
}

TEST_F(Offers, AGiantFallsAlsoWhenTheDayEndsDuringTheFight) {
    ClearIslands(5);
    const auto begin = [this] {
        return test::Await(_dungeons->DungeonStartPost("Raid_Whale", EnumDungeonType::RaidQuest, "1", {},
                                                       false, 0, {}, ""))
            .PlayToken;
    };
    const auto end = [this](const std::string& token, int damage) {
        return test::Await(_dungeons->DungeonRaidEndPost(token, 0, damage, {}, {}, {}, {}, ""))
            .UserRaidDungeon.value();
    };
    const int left = end(begin(), 4000).RemainingHp;
    const auto fight = begin();
    platform::ShiftClock(TimeSpan::FromDays(1));
    EXPECT_TRUE(end(fight, left).IsDefeat);
    Login();
    EXPECT_GT(test::Await(_dungeons->DungeonRaidInfoPost("Raid_Whale")).UserRaidDungeon->RemainingHp, left)
        << "the next one";
    EXPECT_TRUE(OnMap("Raid_Whale"));
}

// The first survey that opens the feast may be one of many on that day, and the game asks for stalls only at
// its start.
TEST_F(Offers, TheFeastsStallIsThereWhenTheFeastOpens) {
    ClearIslands(4);
    const auto users = New<remote::UserRemoteLogic>();
    for (int day = 0; day < 21; ++day) {
        platform::ShiftClock(TimeSpan::FromDays(day));
        const auto stalls = test::Await(users->UserDataAllGet()).UserDataGetDefaultModel.Trades;
        const auto stall = std::ranges::find(stalls, "t003", &Trade::Id);
        if (stall == stalls.end()) continue;
        EXPECT_TRUE(stall->IsHideWithoutItem) << "nobody sees it who has found nothing to trade";
        ClearIslands(5);
        EXPECT_FALSE(test::Await(users->UserDataAllGet()).UserDataGetDefaultModel.Trades.empty());
        return;
    }
    FAIL() << "no feast in three weeks";
}

// Whom the plan shows may have been chosen there, which only the start tells.
TEST_F(Offers, AFriendOfTheFeastHelpsTheTeamThatHeSailsWith) {
    ClearIslands(5);
    Login();
    test::Await(New<remote::UserRemoteLogic>()->UserDataAllGet());  // there are more teams then
    Change([](Player& player) {
        player.Characters.push_back({.Id = "cook", .CharacterId = "CH_CloudCook", .Rank = 1, .Level = 1});
        player.Formations.at(1).UserCharacterIds = {"cook"};
    });
    const auto gather = [this](const char* team) {
        const auto start = test::Await(
            _dungeons->DungeonStartPost("MD_001_005", EnumDungeonType::Main, team, {}, false, 0, {}, ""));
        const auto end =
            test::Await(_dungeons->DungeonMainEndPost(start.PlayToken, 0, {}, {}, {}, "", {}, {}, {}));
        for (const auto& info : end.DisplayObtainInfos) {
            if (info.MasterId == "Item_13_pumpkin") return info.ItemNum;
        }
        return 0;
    };
    for (int day = 0; gather("1") == 0; day += 3) {
        ASSERT_LT(day, 21) << "no feast in three weeks";
        platform::ShiftClock(TimeSpan::FromDays(day));
        Login();
    }
    EXPECT_EQ(gather("2"), gather("1") * 3 / 2);
}

// On the map he is a stranger like others.
TEST_F(Offers, WhoHasAskedForFriendshipCanBeAskedAsWell) {
    const auto asking = test::Await(_friends->FriendListGet()).UserFriendPendings.at(0);
    const auto list = test::Await(_friends->FriendRequestPost(asking.PlayerCode));
    EXPECT_EQ(list.UserFriendRequests.at(0).UserId, asking.UserId);
    EXPECT_TRUE(list.UserFriendPendings.empty());
    Login();
    EXPECT_EQ(test::Await(_friends->FriendListGet()).UserFriends.back().UserId, asking.UserId);
}

TEST_F(Offers, WhoeverLooksForHisOwnCodeFindsHimself) {
    const auto code = Remembered().User.PlayerCode;
    const auto leader = Remembered().Characters.back();
    Change([&](Player& player) {
        auto& team = player.Formations.front().UserCharacterIds;
        std::ranges::iter_swap(team.begin(), std::ranges::find(team, leader.Id));
    });
    const auto found = test::Await(_friends->FriendSearchPost(code)).UserFriend.value();
    EXPECT_EQ(found.UserId, _id);
    EXPECT_EQ(found.LeaderCharacterId, leader.CharacterId);
    EXPECT_THROW(test::Await(_friends->FriendRequestPost(code)), FriendRequestFoundSelfException);
}

}  // namespace
}  // namespace server
