#include "data/user/UserFundPasses.h"
#include "data/user/UserQuickDigs.h"
#include "data/user/UserRouletteList.h"
#include "platform/scene/EngineScene.h"
#include "remote/economy/RouletteRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "scenes/bindings/EngagementInstallers.h"
#include "scenes/bindings/TitleInstallers.h"
#include "screens/engagement/EngagementRoulette.h"
#include "screens/engagement/RouletteNotifier.h"
#include "screens/engagement/RouletteTotalRewardDetail.h"
#include "screens/engagement/RouletteWheel.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/routing/IHomeViewWireFrame.h"
#include "tests/scenes/bindings/MenuStage.h"
#include "tests/screens/SilentRoutes.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/common/Items.h"
#include "usecases/common/VignetteHabitGetter.h"
#include "usecases/engagement/EngagementBadgeUseCase.h"
#include "usecases/engagement/EngagementRouletteUseCase.h"
#include "usecases/login/TitleUseCases.h"
#include "world/map/EngagementUseCase.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::scenes {
namespace {

using namespace data;

struct Nowhere final : Object, Implements<usecases::ICharacterHabitGetter, usecases::IOrnamentHabitGetter> {
    HabitResult GetHabit(const std::string&, const std::string&) override { return {}; }
};

class RouletteWindows : public MenuStage {
protected:
    RouletteWindows() {
        const DateTime begin(2026, 6, 1), end(2026, 7, 1);
        Master<EngagementMasterData>().SetAll({{.EngagementType = EnumEngagementType::Roulette,
                                                .Id = "e",
                                                .GroupId = "g",
                                                .StartAt = begin,
                                                .EndAt = end}});
        Master<RouletteMasterData>().SetAll({{.Id = "wheel", .EngagementGroupId = "g"}});
        Master<ItemMasterData>().SetAll(
            {{.ItemType = EnumItemType::Coin, .Id = "coin", .IconId = "item_coin"}});
        std::vector<RouletteCumulativeReward> rewards;
        for (const int count : {10, 20, 30, 40, 50, 60, 70, 80}) {
            rewards.push_back({.RewardItemType = EnumItemType::Coin,
                               .Id = std::to_string(count),
                               .EngagementGroupId = "g",
                               .Count = count,
                               .RewardItemId = "coin",
                               .RewardItemNum = count + 1});
        }
        Master<RouletteCumulativeRewardMasterData>().SetAll(rewards);
        container
            ->BindWithInterfaces<UserRouletteList, UserCharacters, UserOrnaments, UserItems,
                                 world::EngagementUseCase, Nowhere, usecases::ItemNumGetter,
                                 usecases::ItemIconNameGetter, usecases::DetailEntryModelCreator,
                                 usecases::DisplayObtainInfoTranslator>()
            .Cached();
        container->Install<EngagementInstaller>();
        container->Resolve<UserRouletteList>()->AddAndUpdate(
            {{.Id = "1",
              .RoulettetId = "wheel",
              .DrawCount = 55,
              .ReceivedCumulativeRewardIds = {"10", "20", "30", "40"},
              .RecurringEndDate = end}});
    }
};

TEST_F(RouletteWindows, TheNextRewardIsSeenFirst) {
    shown = container->Resolve<screens::RouletteTotalRewardDetailViewOpener>()->Open(home);
    player.WaitToSee("55");
    player.Wait(0.5f);
    Picture("roulette_rewards");
    EXPECT_TRUE(player.Sees("51"));
    EXPECT_FALSE(player.Sees("11"));
    Back();
    EXPECT_TRUE(shown.IsCompleted());
}

// Each spin brings what its turn has; the second one isn't on the wheel.
struct RouletteServer final : remote::RouletteRemoteLogic {
    UserRoulette record{
        .Id = "1", .RoulettetId = "wheel", .DrawCount = 17, .RecurringEndDate = DateTime(2026, 7, 1)};

    Task<remote::RouletteDrawPostDefaultModel> DrawRoulette(std::string, int count,
                                                            CancellationToken) override {
        Notes::told += "draw:" + std::to_string(count) + " ";
        record.DrawCount += count;
        remote::RouletteDrawPostDefaultModel answer;
        answer.UserParameter.emplace();
        answer.UserItems.emplace_back("ticket", "t", 0, EnumItemType::EventTicket);
        answer.UserRoulette = record;
        answer.ReceivedRouletteRewardIds = {"r3", "gone", "r7"};
        for (int i = 0; i < count; ++i)
            answer.DisplayObtainInfos.push_back(
                {.ItemType = EnumItemType::Coin, .MasterId = "coin", .ItemNum = 5 + i});
        co_return answer;
    }
    Task<remote::RouletteReadRewardPostDefaultModel> ReadReward(std::string id, CancellationToken) override {
        Notes::told += "read:" + id + " ";
        record.UnreadRewards.clear();
        co_return {record};
    }
    Task<remote::RouletteReceivedCumulativeRewardPostDefaultModel> ReceiveCumulativeReward(
        std::string, CancellationToken) override {
        Notes::told += "take ";
        record.ReceivedCumulativeRewardIds = {"10", "20"};
        remote::RouletteReceivedCumulativeRewardPostDefaultModel answer;
        answer.UserParameter.emplace();
        answer.UserRoulette = record;
        answer.DisplayObtainInfos = {{.ItemType = EnumItemType::Coin, .MasterId = "coin", .ItemNum = 11}};
        co_return answer;
    }
};

struct RouletteWays final : Object, Implements<screens::IHomeViewWireFrame> {
    Task<> ToDuelBattlePortal(Parent) override { return {}; }
    Task<> ToRaidPortal(Parent, std::string) override { return {}; }
    Task<> ToHarvestFestivalPortal(Parent, std::string, bool) override { return {}; }
    Task<> ToEngagement() override { return {}; }
    Task<> ToMission(Parent, screens::EnumMissionTabType, std::function<void()> onTransitWorldMap) override {
        onTransitWorldMap();
        co_await wait::Seconds(100);  // longer than the wheel is seen
    }
    Task<> ToSevenDayMission(Parent, CancellationToken) override { return {}; }
    Task<> ToQuickDigRoot(Parent) override { return {}; }
    Task<> ToInGameNotice(Parent) override { return {}; }
};

struct WheelTexts final : ITextMaster {
    const std::string coin = "Coin", wheel = "The compass wheel";
    const std::string* FindText(std::string_view key) const override {
        return key == "coin_name" ? &coin : key == "wheel_name" ? &wheel : nullptr;
    }
};

class RouletteScreen : public RouletteWindows {
protected:
    ~RouletteScreen() override { Localization::SetTextMaster(nullptr); }
    RouletteScreen() {
        Master<ItemMasterData>().SetAll(
            {{.ItemType = EnumItemType::Coin, .Id = "coin", .NameTextId = "coin_name", .IconId = "item_coin"},
             {.ItemType = EnumItemType::EventTicket, .Id = "ticket", .IconId = "item_wheel_ticket"}});
        Localization::SetTextMaster(&texts);
        Master<RouletteMasterData>().SetAll({{.Id = "wheel",
                                              .EngagementGroupId = "g",
                                              .TitleTextId = "wheel_name",
                                              .TicketId = "ticket",
                                              .MinGuaranteedCount = 10}});
        std::vector<RouletteReward> rewards;
        for (int i = 0; i < 10; ++i) {
            rewards.push_back({.Color = static_cast<EnumRouletteRewardBgColor>(1 + i % 5),
                               .RewardItemType = EnumItemType::Coin,
                               .Id = "r" + std::to_string(i),
                               .EngagementGroupId = "g",
                               .Priority = i,
                               .IsFixedReward = i == 0,
                               .RewardItemId = i == 9 ? "unknown" : "coin",
                               .RewardItemNum = 100 * (i + 1),
                               .Weight = i == 0 ? 1.0f : 2.0f});
        }
        Master<RouletteRewardMasterData>().SetAll(rewards);
        auto& bindings = *container;
        bindings
            .BindWithInterfaces<usecases::Surroundings, usecases::Analytics, screens::SilentHomeRoutes,
                                RouletteWays>()
            .Cached();
        bindings.Bind<remote::RouletteRemoteLogic, RouletteServer>().Cached();
        bindings.Bind<screens::CommonMissionPresenter>().Instance(Ptr<screens::CommonMissionPresenter>());
        bindings
            .BindWithInterfaces<remote::ShopRemoteLogic, SeasonFundPassManager, UserFundPasses,
                                UserPictureBooks, UserPictureBookCharacters, UserPictureBookOrnaments,
                                world::WorldMapBadgeCollection, usecases::GrantReceiver,
                                usecases::EngagementBadgeUseCase>()
            .Cached();
        bindings.Bind<usecases::IMarketplaceObtainExecutor>().Instance(
            Ptr<usecases::IMarketplaceObtainExecutor>());
        bindings.Install<CollaborationTitleInstaller>();
        bindings.Bind<usecases::TitleInfoStorage>().Single();
        files->Register<usecases::TitleInfo>("title");
        files->Register<usecases::RouletteSettingsData>("password");
        container->Resolve<UserRouletteList>()->AddAndUpdate(
            {{.Id = "1", .RoulettetId = "wheel", .DrawCount = 17, .RecurringEndDate = DateTime(2026, 7, 1)}});
        Give(3);
    }
    WheelTexts texts;

    void Give(int tickets) {
        container->Resolve<UserItems>()->AddAndUpdate(
            UserItem("ticket", "t", tickets, EnumItemType::EventTicket));
    }
    void OpenWheel() {
        shown = container->Resolve<screens::EngagementViewOpener>()->Open(home, EnumEngagementType::Roulette);
        player.WaitToSee("The compass wheel");
        player.Wait(0.5f);
    }
};

TEST_F(RouletteScreen, TurnsAsOftenAsThereAreTicketsAndShowsWhatCame) {
    OpenWheel();
    Picture("roulette");
    EXPECT_TRUE(player.Sees("3 more"));  // until the next reward that is certain
    EXPECT_TRUE(container->Resolve<screens::EngagementViewOpener>()
                    ->Open(home, EnumEngagementType::Roulette)
                    .IsCompleted());
    player.Tap("Spin × 3");
    player.Wait(1);
    Picture("roulette_turns");
    EXPECT_FALSE(player.CanTap("shopButton"));
    player.WaitToSee("You received");
    player.Wait(0.5f);
    EXPECT_EQ(Notes::Take(), "draw:3 ");
    constexpr float c_place = 36;
    const auto needle =
        FindAll<screens::UIPartsRouletteWheel>().front()->GetSceneObject()->FindDeep("needle");
    EXPECT_NEAR(needle->GetTransform()->LocalEulerAngles().z, 360 - 7 * c_place, 2) << "as the light";
    Back();
    EXPECT_EQ(Notes::Take(), "read:wheel ");
    EXPECT_TRUE(player.Sees("10 more"));
    EXPECT_FALSE(player.CanTap("singleSpinButton"));
    EXPECT_FALSE(player.CanTap("tenSpinButton"));

    Tap("receiveButton");
    EXPECT_EQ(Notes::Take(), "take ");
    Back();
    EXPECT_TRUE(player.Sees("20/30"));
    EXPECT_FALSE(player.CanTap("receiveButton"));
    Back();
    EXPECT_TRUE(shown.IsCompleted());
}

TEST_F(RouletteScreen, SaysWhereAPrizeWentThatFoundNoRoom) {
    auto& server = dynamic_cast<RouletteServer&>(*container->Resolve<remote::RouletteRemoteLogic>());
    OpenWheel();
    for (const char* button : {"Spin × 3", "receiveButton"}) {
        server.record.UnreadRewards = {"r3", "r7"};
        player.Tap(button);
        player.WaitToSee("You received");
        player.Wait(0.5f);
        Back();
        EXPECT_TRUE(player.Sees("Rewards that found no room: 2")) << button;
        Picture("roulette_no_room");
        Tap("OK");
        EXPECT_TRUE(player.CanTap("shopButton"));
    }
}

TEST_F(RouletteScreen, SkippedSpinsLeaveAllTheirRewardsLit) {
    OpenWheel();
    Tap("skipCheckBox");
    player.Tap("Spin × 3");
    player.WaitToSee("You received", 1);
    std::vector<std::string> lit;
    for (const auto& reward : FindAll<screens::UIPartsRouletteItem>()) {
        if (reward->GetSceneObject()->FindDeep("Light")->IsActiveInHierarchy())
            lit.push_back(reward->GetSceneObject()->Name());
    }
    EXPECT_EQ(lit, (std::vector<std::string>{"Reward 4", "Reward 8"}));
}

TEST_F(RouletteScreen, ChancesAreSharesOfAllWeightsAndLeaveUnknownThingsOut) {
    OpenWheel();
    Tap("dropRateButton");
    Picture("roulette_chances");
    EXPECT_TRUE(player.Sees("Coin × 100 : 5.263%"));
    EXPECT_TRUE(player.Sees("Coin × 900 : 10.526%"));
    EXPECT_FALSE(player.Sees("1,000 :"));
}

TEST_F(RouletteScreen, LeavesWithThePlayerWhomAMissionLeadsToTheMap) {
    OpenWheel();
    player.Tap("missionButton");
    player.Wait(2);
    EXPECT_TRUE(shown.IsCompleted());
}

TEST_F(RouletteScreen, UnseenRewardsAreToldOfOnce) {
    const auto notifier = container->Resolve<screens::UserRouletteUnreadRewardNotifier>();
    test::Await(notifier->NotifyIfUnreadAsync(home, {}));
    EXPECT_EQ(Notes::Take(), "");
    const auto wheels = container->Resolve<UserRouletteList>();
    wheels->AddAndUpdate({{.Id = "1", .RoulettetId = "wheel", .UnreadRewards = {"a", "b"}},
                          {.Id = "2", .RoulettetId = "other", .UnreadRewards = {"a", "b", "c"}}});
    shown = notifier->NotifyIfUnreadAsync(home, {});
    player.Wait(0.7f);
    EXPECT_EQ(Notes::Take(), "read:wheel read:other ");
    EXPECT_TRUE(player.Sees("Rewards that found no room: 5"));
    Tap("OK");
    wheels->SetReceivePresentCumulativeRewardCount(4);
    shown = notifier->NotifyIfCumulativeRewardAsync(home, {});
    player.Wait(0.7f);
    EXPECT_TRUE(player.Sees("New presents: 4"));
    Tap("OK");
    EXPECT_TRUE(notifier->NotifyIfCumulativeRewardAsync(home, {}).IsCompleted());
}

}  // namespace
}  // namespace game::scenes
