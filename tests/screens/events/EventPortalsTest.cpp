#include "scenes/bindings/EventInstallers.h"
#include "screens/events/DuelBattlePortalViewController.h"
#include "screens/events/EventRewardDialog.h"
#include "screens/events/HarvestFestivalPortalViewController.h"
#include "screens/events/InformationEventListWindow.h"
#include "screens/events/RaidPortalViewController.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/routing/IHomeViewWireFrame.h"
#include "tests/screens/duel/DuelStage.h"
#include "tests/support/TimeZone.h"
#include "world/map/WorldMapBadgeCollection.h"
#include "world/map/WorldMapNotices.h"

namespace game::screens {
namespace {

// The missions, from which the player comes back or is led to the map.
struct PortalRoutes final : Object, Implements<IHomeViewWireFrame> {
    std::string led;
    bool leadsToMap = false;
    Task<> ToDuelBattlePortal(Parent) override { return {}; }
    Task<> ToRaidPortal(Parent, std::string) override { return {}; }
    Task<> ToHarvestFestivalPortal(Parent, std::string, bool) override { return {}; }
    Task<> ToEngagement() override { return {}; }
    Task<> ToMission(Parent, EnumMissionTabType, std::function<void()> onTransitWorldMap) override {
        led += "missions ";
        if (leadsToMap) onTransitWorldMap();
        return {};
    }
    Task<> ToSevenDayMission(Parent, CancellationToken) override { return {}; }
    Task<> ToQuickDigRoot(Parent) override { return {}; }
    Task<> ToInGameNotice(Parent) override { return {}; }
};

class Portals : public DuelStage {
protected:
    Portals() {
        using namespace data;
        container->BindWithInterfaces<PortalRoutes>().Cached();
        BindToNothing<HomeViewController, MissionTapShower, assets::IBannerSource>();
        BindAll<CommonMissionPresenter, world::NotifyWorldMapInfo, world::WorldMapBadgeCollection>();
        BindAll<UserMissionGroups>();
        ui::UIKitInitializer::Initialize(nullptr, container->Resolve<ui::IUILayerRoot>(),
                                         container->Resolve<ui::ITopBGPresenter>());
        container->Install<scenes::EventPortalInstaller>();
        container->Install<scenes::EventNoticeInstaller>();

        auto raid = Event("raid", "raid");
        auto festival = Event("festival", "harvest-festival");
        festival.LeagueGroupId = "";
        festival.OprTradeId = "stall";
        auto duel = Event("duel", "rotation-pvp");
        duel.CostSymbolItemId = "ticket";
        Master<EventSummaryMasterData>().SetAll({raid, festival, duel});
        auto gold = League("gold", EnumEventLeagueRank::Gold, 200);
        gold.RewardItemType1 = static_cast<int>(EnumItemType::Coin);
        gold.RewardItemId1 = "coin";
        gold.RewardItemNum1 = 4321;
        auto best = League("top", EnumEventLeagueRank::Top, 0);
        best.TopN = 10;
        best.NameTextId = "survey_event_bonus";
        auto elsewhere = League("other", EnumEventLeagueRank::Iron, 77);
        elsewhere.GroupId = "lake";
        Master<EventLeagueMasterData>().SetAll(
            {League("silver", EnumEventLeagueRank::Silver, 150), gold, elsewhere, best});

        records._server->answers["/api/event/raid-info"] =
            R"({"Score": 160, "LeagueId": "silver", "NextGoalScore": 200})";
        records._server->answers["/api/event/ranking-info"] = R"({"TopScores": [
            {"Name": "Alba", "Score": 900, "IconCharacterId": "fox", "Ranking": 1, "LeagueId": "gold"},
            {"Name": "Bo", "Score": 800, "IconCharacterId": "hare", "Ranking": 2, "LeagueId": "gold"},
            {"Name": "Cy", "Score": 700, "IconCharacterId": "hare", "Ranking": 3, "LeagueId": "gold"},
            {"Name": "Dee", "Score": 650, "IconCharacterId": "witch", "Ranking": 4, "LeagueId": "gold"}],
            "MyScore": {"Name": "Me", "Score": 160, "IconCharacterId": "hare", "LeagueId": "silver"}})";
        records._server->answers["/api/event/rotation-pvp-ranking-info"] =
            records._server->answers["/api/event/ranking-info"];
    }

    ~Portals() override { ui::RZUIViewController::DefaultPresentationDelegate = nullptr; }

    // Runs for a month; results and exchange follow.
    data::EventSummary Event(const char* id, const char* type) const {
        data::EventSummary event;
        event.Id = id;
        event.Type = type;
        event.NameTextId = "tips_raid_title";
        event.LeagueGroupId = "sea";
        event.RuleUrl = "events/rules.html";
        event.StartAt = Day(1);
        event.EndAt = event.AggregateStartAt = Day(30);
        event.AggregateEndAt = event.TradeStartAt = Day(31);
        event.TradeEndAt = Day(40);
        return event;
    }
    static DateTime Day(int day) {
        return DateTime(2025, 6, 1, 0, 0, 0, DateKind::Utc) + TimeSpan::FromDays(day - 1);
    }
    void SetToday(int day) { container->Resolve<test::StandingClock>()->now = Day(day); }

    template <class Portal>
    Task<> Open(typename Portal::Args args) {
        auto portal = container->Resolve<IFactory<Portal>>()->Create(std::move(args));
        opened = portal;
        auto closed = PresentAndWait(home, std::move(portal));
        player.Wait(0.5f);
        return closed;
    }
    Task<> OpenRaid() {
        const auto events = Get<remote::EventRemoteLogic>();
        return Open<RaidPortalViewController>(
            {"raid", events->FetchRaidEvent("raid"), events->FetchRankingList("raid")});
    }
    int Asked(std::string_view path) const {
        return static_cast<int>(std::ranges::count_if(
            records._server->requests, [&](const auto& request) { return request.starts_with(path); }));
    }

    Ptr<ui::RZUIViewController> opened;
};

TEST_F(Portals, ARaidShowsTheRankingThatItHasAskedForOnce) {
    const auto closed = OpenRaid();
    EXPECT_TRUE(player.Sees("160 pt") && player.Sees("40 to go"));
    player.TakePicture("build/pictures/portal_raid.png");
    player.Tap("ranking");
    player.WaitToSee("Alba");
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("No. 4") && player.Sees("No league")) << "the player has no place yet";
    EXPECT_FALSE(player.Sees("timeLimit"));
    player.PressBack();
    player.Wait(0.5f);
    player.Tap("reward");
    player.WaitToSee("4,321");
    player.Wait(0.5f);
    player.TakePicture("build/pictures/portal_rewards.png");
    const auto best = player.Find("Event bonus!"), gold = player.Find("200"), silver = player.Find("150");
    ASSERT_TRUE(best && gold && silver);
    const auto heightOf = [](const auto& object) { return object->GetTransform()->Position().y; };
    EXPECT_TRUE(heightOf(best) > heightOf(gold) && heightOf(gold) > heightOf(silver));
    EXPECT_FALSE(player.Sees("77"));
    player.PressBack();
    player.Wait(0.5f);
    EXPECT_EQ(Asked("/api/event/ranking-info"), 1);
    player.PressBack();
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

TEST_F(Portals, TheMissionsLeadBackToTheRaidOrToTheMap) {
    records._server->answers["/api/event/raid-info"] = R"({"Score": 12345678, "LeagueId": "lost"})";
    const auto closed = OpenRaid();
    EXPECT_TRUE(player.Sees("No league") && player.Sees("No score yet"));
    EXPECT_FALSE(player.Sees("missionBadge"));
    records._server->answers["/api/event/raid-info"] = R"({"Score": 900, "MissionBadge": true})";
    player.Tap("mission");
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("missionBadge") && player.Sees("12,345,678 pt")) << "only the badge is new";

    Get<PortalRoutes>()->leadsToMap = true;
    player.Tap("mission");
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

// Duels

class DuelPortal : public Portals {
protected:
    DuelPortal() {
        Set("DUEL_BATTLE_TICKET_COST_RECOVERY_MAX", "3");
        Answer(2);
        SetToday(15);
        data::UserDataManager::GetInstance()->UserItemData.Initialize();  // it tells of changes from now on
    }
    void Answer(int recoveries, int ban = 0) {
        records._server->answers["/api/event/rotation-pvp-info"] =
            R"({"Score": 160, "LeagueId": "silver", "NextGoalScore": 200, "AutoNumberingEventId": "season7", "ElementType": 4,
                "Ranking": 1234, "TicketRecoverCount": )" +
            std::to_string(recoveries) + R"(, "CheatBanStatus": )" + std::to_string(ban) + "}";
    }
    Task<> OpenDuels(TimeSpan rest) {
        const auto events = Get<remote::EventRemoteLogic>();
        const auto end = container->Resolve<test::StandingClock>()->TimeOffset() + rest;
        return Open<DuelBattlePortalViewController>({end, end, false, events->FetchDuelBattle(),
                                                     events->FetchRotationDuelBattleRankingList("season7")});
    }
};

TEST_F(DuelPortal, ATicketOrOneThatCanBeBoughtLeadsToThePlan) {
    records._server->answers["/api/event/rotation-pvp-opponents"] = R"({"Opponents": [{"Name": "Mira"}]})";
    const auto closed = OpenDuels(TimeSpan::FromHours(47.9));
    EXPECT_TRUE(player.Sees("1 d 23 h left") && player.Sees("No. 1234"));
    EXPECT_FALSE(player.Sees("researchPlanBadge"));
    player.TakePicture("build/pictures/portal_duel.png");
    data::UserItems().AddAndUpdate(data::UserItem("ticket", "t", 2));
    player.Wait(0.1f);
    EXPECT_TRUE(player.Sees("researchPlanBadge"));
    EXPECT_FALSE(player.Sees("You have 2"));
    player.Tap("researchPlan");
    player.WaitToSee("startDuelBattleButton");
    EXPECT_EQ(Asked(R"(/api/event/rotation-pvp-opponents)"), 1);
    player.Wait(1);
    player.PressBack();
    player.WaitToSee("You have 2");
    player.Wait(0.5f);
    player.PressBack();
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

TEST_F(DuelPortal, WhoHasPlayedEnoughTodayIsToldSo) {
    Answer(3, 1);
    const auto closed = OpenDuels(TimeSpan::FromHours(5));
    EXPECT_EQ(company->Told(), "[You can't take part this time, since rules were broken.] ");
    player.Tap("researchPlan");
    player.Wait(0.2f);
    EXPECT_EQ(company->Told(), "[The duels of today are over. See you tomorrow!] ");
    EXPECT_FALSE(player.Sees("startDuelBattleButton"));
}

TEST_F(DuelPortal, TicketsAreSoldAnewEachDayInAGameThatStaysOpen) {
    const auto handlers = Get<usecases::DuelBattleHandlerCache>();
    auto& now = container->Resolve<test::StandingClock>()->now;
    const auto recoveries = [&] {
        AsyncFlow::Run(handlers->SetupHandlerIfNecessary({}));
        return test::Await(handlers->DuelBattlePortalHandler()->Get({})).TicketRecoverCount;
    };
    Answer(3);
    EXPECT_EQ(recoveries(), 3);
    Answer(0);
    now = Day(15) + TimeSpan::FromHours(3.9);
    EXPECT_EQ(recoveries(), 3);
    now = Day(15) + TimeSpan::FromHours(4);
    EXPECT_EQ(recoveries(), 0);
}

// Harvest festivals

class FestivalPortal : public Portals {
protected:
    FestivalPortal() {
        using namespace data;
        Master<ItemMasterData>().SetAll(
            {{.Id = "pumpkin", .IconId = "pumpkin"}, {.Id = "corn", .IconId = "corn"}});
        Master<EventHarvestFestivalItemDropMasterData>().SetAll(
            {{.Id = "1", .EventSummaryId = "festival", .EventItemId = "pumpkin"},
             {.Id = "2", .EventSummaryId = "festival", .EventItemId = "pumpkin"},
             {.Id = "3", .EventSummaryId = "festival", .EventItemId = "corn"}});
        Master<EventHarvestFestivalSpecialCharacterMasterData>().SetAll(
            {Helper("1", "hare", 1.2, Day(1), Day(30)), Helper("2", "fox", 1.5, Day(1), Day(15)),
             Helper("3", "nobody", 2, Day(1), Day(30)), Helper("4", "witch", 3, Day(1), Day(14))});
        UserItems().AddAndUpdate(UserItem("corn", "c", 10000));
        SetToday(15);
    }
    static data::EventHarvestFestivalSpecialCharacter Helper(const char* id, const char* character,
                                                             double rate, DateTime start, DateTime end) {
        return {.Id = id,
                .EventSummaryId = "festival",
                .CharacterId = character,
                .ItemCountBonusRate = rate,
                .Rank = 2,
                .StartAt = start,
                .EndAt = end};
    }
    Task<> OpenFestival(Ref<remote::IHarvestFestivalPortalHandler> handler) {
        return Open<HarvestFestivalPortalViewController>({"festival", std::move(handler), nullptr});
    }
};

TEST_F(FestivalPortal, WhatIsGatheredFollowsTheServerAndWhoHelpsTheDay) {
    const test::TimeZone place("UTC");
    const CompletionSource<remote::HarvestFestivalEventPostDefaultModel> answer;
    const auto closed = OpenFestival(remote::IHarvestFestivalPortalHandler::Start(answer.Task()));
    EXPECT_TRUE(player.Sees("9,999+"));
    EXPECT_TRUE(player.Sees("Until 2025/6/30 00:00")) << "its stall stays longer";
    EXPECT_FALSE(player.Sees("League") || player.Sees("ranking") || player.Sees("reward"));
    answer.TrySetResult(remote::HarvestFestivalEventPostDefaultModel{.EventUserItems = {{"pumpkin", 31}},
                                                                     .MissionBadge = true});
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("31") && player.Sees("missionBadge"));
    EXPECT_FALSE(player.Sees("9,999+"));
    player.TakePicture("build/pictures/portal_festival.png");

    player.Tap("defaultBonusInfo");
    player.WaitToSee("+50%");
    player.Wait(0.5f);
    player.TakePicture("build/pictures/portal_helpers.png");
    EXPECT_TRUE(player.Sees("+20%"));
    EXPECT_FALSE(player.Sees("+200%") || player.Sees("+100%"));
    player.PressBack();
    player.Wait(0.5f);
    player.PressBack();
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

TEST_F(FestivalPortal, TheStallTakesFromWhatIsShown) {
    data::UserItems().AddAndUpdate(data::UserItem("corn", "c", 228));
    const auto closed = OpenFestival(remote::IHarvestFestivalPortalHandler::Start(
        Task<remote::HarvestFestivalEventPostDefaultModel>::FromResult({.EventUserItems = {{"corn", 228}}})));
    ASSERT_TRUE(player.WaitToSee("228"));
    container->Resolve<DuelRoutes>()->onTrade = [] {
        data::UserItems().AddAndUpdate(data::UserItem("corn", "c", 148));
    };
    player.Tap("Trade");
    EXPECT_TRUE(player.WaitToSee("148"));
}

TEST_F(FestivalPortal, OneThatHasEndedLeadsToTheTitle) {
    const auto closed = OpenFestival(Get<remote::EventRemoteLogic>()->FetchHarvestFestival("festival"));
    records._server->failures["/api/event/harvest-festival-info"] =
        std::make_exception_ptr(net::EventNotFoundException());
    player.Tap("mission");
    player.Wait(0.5f);
    EXPECT_EQ(company->Told(), "[Something went wrong. The game goes back to the title. (31000)] reboot ");
}

// A season that has ended

class SeasonReward : public Portals {
protected:
    SeasonReward() { Get<world::NotifyWorldMapInfo>()->ExistsEventSeasonRewardId = "season6"; }
    Task<> Show() {
        auto dialog = container->Resolve<IFactory<EventRewardDialogViewController>>()->Create();
        auto closed = PresentAndWait(home, std::move(dialog));
        player.Wait(1);
        return closed;
    }
    std::string Waiting() { return Get<world::NotifyWorldMapInfo>()->ExistsEventSeasonRewardId; }
};

TEST_F(SeasonReward, IsTakenByLookingAtIt) {
    records._server->answers["/api/event/rotation-pvp-receive-season-reward"] =
        R"({"ReceivedEventSeasonReward": {"LeagueId": "top", "Ranking": 7}})";
    const auto closed = Show();
    EXPECT_TRUE(player.Sees("No. 7"));
    player.TakePicture("build/pictures/portal_season.png");
    EXPECT_EQ(Waiting(), "");
    EXPECT_TRUE(Get<world::WorldMapBadgeCollection>()->PresentBadge) << "where it waits";
    player.PressBack();
    player.WaitFor("the end", [&] { return closed.IsCompleted(); });
}

TEST_F(SeasonReward, ThatIsRefusedIsNotOfferedAgain) {
    records._server->failures["/api/event/rotation-pvp-receive-season-reward"] =
        std::make_exception_ptr(net::EventNotRankingRewardException());
    const auto closed = Show();
    EXPECT_EQ(company->Told(), "[There is no reward to claim.] ");
    EXPECT_TRUE(closed.IsCompleted());
    EXPECT_EQ(Waiting(), "");
}

TEST_F(SeasonReward, WaitsForABetterConnection) {
    records._server->failures["/api/event/rotation-pvp-receive-season-reward"] =
        std::make_exception_ptr(Exception("no connection"));
    player.ExpectError("no connection");
    const auto closed = Show();
    EXPECT_EQ(Waiting(), "season6");
}

// News

TEST_F(Portals, NewsOfEventsLieUnderTheirTitle) {
    Get<InformationWindowWireFrame>()
        ->ToInformationEventListWindow(home, "This summer",
                                       {{.Title = "A giant owl"}, {.Title = "The great feast"}})
        .Forget();
    player.WaitToSee("The great feast");
    player.Wait(0.5f);
    EXPECT_TRUE(player.Sees("This summer") && player.Sees("A giant owl"));
    player.TakePicture("build/pictures/portal_news.png");
    player.PressBack();
    player.Wait(0.5f);
    EXPECT_FALSE(player.Sees("This summer"));
}

}  // namespace
}  // namespace game::screens
