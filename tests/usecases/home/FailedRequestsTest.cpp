#include "framework/core/ServiceLocator.h"
#include "net/api/Endpoints.h"
#include "net/api/ServerErrors.h"
#include "platform/crypto/Hash.h"
#include "remote/account/AccountManager.h"
#include "remote/account/DeviceLinkRemoteLogic.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "remote/economy/RouletteRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "remote/home/MissionRemoteLogic.h"
#include "remote/home/PresentRemoteLogic.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/social/EventRemoteLogic.h"
#include "remote/social/FriendRemoteLogic.h"
#include "remote/social/InviteRemoteLogic.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "remote/worldmap/QuickDigRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/battles/BattleEndUseCases.h"
#include "usecases/battles/DuelBattlePlanUseCase.h"
#include "usecases/battles/SevenDayMissionUseCase.h"
#include "usecases/common/Items.h"
#include "usecases/engagement/EngagementRouletteUseCase.h"
#include "usecases/engagement/FundPassRewards.h"
#include "usecases/home/FormationUseCase.h"
#include "usecases/home/HomeNotices.h"
#include "usecases/home/HomeUseCase.h"
#include "usecases/home/QuickDigUseCases.h"
#include "usecases/home/Stamina.h"
#include "usecases/home/TutorialOrnamentRequest.h"
#include "usecases/login/DeviceLinkUseCases.h"
#include "usecases/login/InviteUseCases.h"
#include "usecases/login/MembershipFormUseCase.h"
#include "usecases/login/ResumeUseCases.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/settings/InformationUseCases.h"
#include "usecases/social/EventUseCases.h"
#include "usecases/social/FriendUseCases.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/map/EngagementUseCase.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::usecases {
namespace {

struct NoDeepLink final : Object, Implements<IDeepLinkReceiver> {
    std::optional<std::string> GetInviteCode() const override { return std::nullopt; }
    Task<std::string> CreateInviteCodeUrl(std::string code, CancellationToken) override { co_return code; }
};

struct NoPurchases final : Object, Implements<IMarketplaceObtainExecutor> {
    Task<MarketplaceObtainResult> Obtain(MarketplaceObtainOption, CancellationToken) override {
        throw NotSupportedException();
    }
    Task<MarketplaceObtainResult> ObtainIAAProduct(MarketplaceObtainOption, CancellationToken) override {
        throw NotSupportedException();
    }
};

class FailedRequests : public UseCaseStage {
protected:
    FailedRequests() {
        using namespace remote;
        Bind<UserRemoteLogic, DeviceLinkRemoteLogic, DungeonRemoteLogic, FormationRemoteLogic,
             RouletteRemoteLogic, ShopRemoteLogic, MissionRemoteLogic, LoginBonusRemoteLogic,
             TutorialRemoteLogic, DuelBattleRemoteLogic, EventRemoteLogic, FriendRemoteLogic,
             InviteEntryRemoteLogic, InviteFriendRemoteLogic, FriendBattleRemoteLogic, QuickDigRemoteLogic,
             WorldMapRaidResultRemoteLogic, WorldMapAreaRemoteLogic>();
        Bind<world::WorldMapBadgeCollection, world::EngagementUseCase, ItemIconNameGetter,
             ExplorerGetEffectModelCreator, GrantReceiver, ShowInviteDataStorageController>();
        _container->BindWithInterfaces<NoDeepLink, NoPurchases, StaminaModule, ItemNumGetter>().Cached();
        Bind<MembershipFormUseCase, SearchResultUseCase, InviteFriendUseCase, ResumeInGameUseCase,
             ResumeDuelBattleUseCase, AgeConfirmUseCase, StaminaRecoverUseCase, QuickDigUseCase,
             QuickDigRootUseCase, LoginBonusUseCase, FormationUseCase, FreeTeamMenuTutorialOrnamentRequest,
             RouletteRewardDataUseCase, RouletteSettingsStorage, EngagementRouletteUseCase,
             HistoryFriendRecordUseCase, FriendRequestSuggestUseCase, RankingUseCase, WorldMapAreaUseCase,
             InGamePvPResultUseCase, InGameRaidResultUseCase, WorldMapRaidResultUseCase,
             SevenDayMissionUseCase, DuelTicketRecovery, FundPassRewards>();
    }
    template <class... T>
    void BindToNothing() {
        (_container->Bind<T>().Instance(Ptr<T>()), ...);
    }
};

template <class T>
Task<> Plain(Task<T> task) {
    co_await std::move(task);
}

TEST_F(FailedRequests, ChangeNothing) {
    const auto error = std::make_exception_ptr(net::DefaultApplicationErrorException(1, "refused"));
    for (const auto& endpoint : net::AllEndpoints()) _server->failures[std::string(endpoint.path)] = error;
    data::UserDataManager::GetInstance()->UserFormationData.CurrentIndex = 1;
    const auto play = std::make_shared<data::SessionResumeDungeon>();
    play->PlayToken = "token";
    play->UserDungeon.UserDungeonId = "1";

    using Call = std::function<Task<>()>;
    const std::pair<const char*, Call> cases[] = {
        {"name", [&] { return Get<MembershipFormUseCase>()->ChangeUserName("Ann", {}); }},
        {"link", [&] { return Get<SearchResultUseCase>()->RequestPasswordLink("1", "2", {}, {}); }},
        {"invitation", [&] { return Get<InviteFriendUseCase>()->RequestInviteInfo({}); }},
        {"resume", [&] { return Plain(Get<ResumeInGameUseCase>()->Resume("token", {})); }},
        {"retire", [&] { return Get<ResumeInGameUseCase>()->Retire(play, {}); }},
        {"resume duel", [&] { return Plain(Get<ResumeDuelBattleUseCase>()->Resume("1", {})); }},
        {"retire duel", [&] { return Plain(Get<ResumeDuelBattleUseCase>()->Retire("1", {})); }},
        {"age", [&] { return Plain(Get<AgeConfirmUseCase>()->ChangeAgeLimit({})); }},
        {"stamina", [&] { return Plain(Get<StaminaRecoverUseCase>()->StaminaRecovery({}, {})); }},
        {"dig", [&] { return Plain(Get<QuickDigRootUseCase>()->ExecuteQuickDigAsync({}, "", "", {}, {})); }},
        {"login bonus", [&] { return Plain(Get<LoginBonusUseCase>()->ReceiveLoginBonus({})); }},
        {"team", [&] { return Get<FormationUseCase>()->RequestSaveFormation(false); }},
        {"ornaments",
         [&] { return Get<FreeTeamMenuTutorialOrnamentRequest>()->RequestGetTutorialOrnament({}); }},
        {"pass", [&] { return Plain(Get<FundPassRewards>()->Collect("p", {"1"}, {}, {})); }},
        {"spin", [&] { return Plain(Get<EngagementRouletteUseCase>()->SpinRouletteAsync(1, {})); }},
        {"spun", [&] { return Plain(Get<EngagementRouletteUseCase>()->ReadRewardAsync({})); }},
        {"spins", [&] { return Plain(Get<EngagementRouletteUseCase>()->ReceiveCumulativeRewardAsync({})); }},
        {"friend", [&] { return Plain(Get<HistoryFriendRecordUseCase>()->RequestFriendInfo("1", "2", {})); }},
        {"suggestion",
         [&] { return Plain(Get<FriendRequestSuggestUseCase>()->RequestFriendRequest("1", {})); }},
        {"ranking", [&] { return Plain(Get<RankingUseCase>()->Fetch(std::string("1"), {})); }},
        {"areas", [&] { return Plain(Get<WorldMapAreaUseCase>()->GetWorldMapAreas({})); }},
        {"duel",
         [&] { return Plain(Get<InGamePvPResultUseCase>()->EndDuelBattle("1", "2", {}, {}, {}, {})); }},
        {"battle", [&] { return Plain(Get<InGamePvPResultUseCase>()->EndFriendBattle("1", {}, "2", {})); }},
        {"raid",
         [&] { return Plain(Get<InGameRaidResultUseCase>()->RaidEnd("t", 1, 2, {}, {}, {}, {}, "", {})); }},
        {"raids", [&] { return Plain(Get<WorldMapRaidResultUseCase>()->RequestRaidResultList()); }},
        {"missions", [&] { return Plain(Get<SevenDayMissionUseCase>()->RequestReceiveMission({"1"})); }},
        {"tickets", [&] { return Plain(Get<DuelTicketRecovery>()->EventTicketRecoverPost("1", {})); }},
    };
    const auto before = Everything();
    for (const auto& [name, call] : cases) {
        SCOPED_TRACE(name);
        _server->requests.clear();
        test::FailureOf(call());
        EXPECT_EQ(_server->requests.size(), 1u);
        EXPECT_EQ(Everything(), before);
    }
    // What the server refuses about friends comes in the list when there is a text for it.
    test::FailureOf(Get<HistoryFriendRecordUseCase>()->RequestFriendList({}));
    const auto isFull = std::make_exception_ptr(net::FriendSelfCountLimitedException("full"));
    for (const auto& endpoint : net::AllEndpoints()) _server->failures[std::string(endpoint.path)] = isFull;
    EXPECT_TRUE(test::Await(Get<HistoryFriendRecordUseCase>()->RequestFriendList({})).HasError);
    EXPECT_EQ(Everything(), before);

    // The team that could not be saved goes out with the next attempt.
    _server->failures.clear();
    _server->requests.clear();
    test::Await(Get<FormationUseCase>()->RequestSaveFormation(false));
    test::Await(Get<FormationUseCase>()->RequestSaveFormation(false));
    EXPECT_EQ(_server->requests.size(), 1u);
    EXPECT_EQ(data::UserDataManager::GetInstance()->UserFormationData.ActiveIndex, 1);
}

TEST_F(FailedRequests, AGrantReachesThePlayerAndIsReported) {
    _server->answers["/api/quick-dig/execute"] =
        R"({"userParameter": {"money": 80}, "userItems": [{"id": "1", "itemId": "rope", "itemNum": 9}],
            "addUserCharacters": [{"id": "5", "characterId": "wolf", "rank": 1, "level": 1}],
            "displayObtainCoin": 30})";
    const auto result = test::Await(Get<QuickDigRootUseCase>()->ExecuteQuickDigAsync({}, "", "", {}, {}));
    EXPECT_EQ(result.CoinAmount, 30);
    EXPECT_TRUE(result.EffectModel.AcquiredNewCharacterIds().contains("wolf"));
    EXPECT_EQ(data::UserManager::GetInstance()->Parameter->Money, 80);
    EXPECT_EQ(Get<data::UserItems>()->GetByItemId("rope")->ItemNum, 9);
    EXPECT_TRUE(Get<data::UserCharacters>()->Get("5"));
    EXPECT_EQ(Get<Analytics>()->told, "assets characters:1 rope:7-9 coins:50-80 ");
    EXPECT_EQ(Get<QuickDigRootUseCase>()->CreateProgressReactiveProperty().Get(), 1);
}

TEST_F(FailedRequests, ReceivedMissionsAreReportedBeforeWhatTheyBring) {
    _server->answers["/api/mission/seven-days-mission-receive"] =
        R"({"userParameter": {"money": 80}, "userItems": [{"id": "1", "itemId": "rope", "itemNum": 9}]})";
    test::Await(Get<SevenDayMissionUseCase>()->RequestReceiveMission({"1"}));
    EXPECT_EQ(Get<Analytics>()->told, "assets missions rope:7-9 coins:50-80 ");
}

TEST_F(FailedRequests, PlacesAreKnownWhileTheMapIsLoaded) {
    data::Master<data::BiomeMasterData>().SetAll(
        {{.BaseElementType = EnumElementType::Blue, .Id = "1", .AreaId = "area", .BiomeName = "sea"}});
    _container->BindWithInterfaces<remote::ShipDataRepository>().Cached();
    BindToNothing<services::IDungeonAnalyzer, world::IWorldSecretAreaInfoRequester,
                  world::IWorldMapCheckBadgeRequester, remote::ActionLogRemoteLogic>();
    Bind<InformationReadDateTimeStorage, HomeUseCase, DuelBattlePlanUseCase>();
    const auto map = Get<Surroundings>();
    const auto ships = Get<remote::ShipDataRepository>();

    Get<HomeUseCase>()->SetShipPosition();
    EXPECT_EQ(ships->GetUserShipData().VPosition(), Vector3());

    ServiceLocator<data::IWorldMapPlaces>::Bind(map);
    Get<HomeUseCase>()->SetShipPosition();
    EXPECT_EQ(ships->GetUserShipData().VPosition(), map->Position());
    EXPECT_EQ(Get<DuelBattlePlanUseCase>()->GetDungeonElement({}), EnumElementType::Blue);
    ServiceLocator<data::IWorldMapPlaces>::Unbind();
}

TEST_F(FailedRequests, StaminaFollowsTheServersClock) {
    auto& parameter = *data::UserManager::GetInstance()->Parameter;
    const auto stamina = Get<StaminaModule>();
    struct {
        int stamina;
        int secondsAgo;
        int current;
        int secondsToNext;
    } cases[] = {{40, 300, 42, 60},
                 {130, 300, 130, 0},
                 {99, 86400, 100, 0},
                 {99, 0, 99, 0},  // the same again, but of now
                 {40, -60, 40, 0}};
    for (const auto& expected : cases) {
        parameter.Stamina = expected.stamina;
        parameter.StaminaUpdatedAt = Get<test::StandingClock>()->now.AddSeconds(-expected.secondsAgo);
        stamina->Tick();
        EXPECT_EQ(stamina->CurrentStamina(), expected.current);
        EXPECT_EQ(stamina->NextRecoverySpan(), TimeSpan(0, 0, expected.secondsToNext));
    }
}

}  // namespace
}  // namespace game::usecases
