#include "net/api/ServerErrors.h"
#include "remote/economy/RouletteRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/common/Items.h"
#include "usecases/common/LevelUpChecker.h"
#include "usecases/engagement/EngagementBadgeUseCase.h"
#include "usecases/engagement/EngagementDailyRewardUseCase.h"
#include "usecases/engagement/EngagementRouletteUseCase.h"
#include "usecases/login/CollaborationTitle.h"
#include "usecases/login/TitleUseCases.h"
#include "usecases/social/FriendModels.h"
#include "world/map/EngagementUseCase.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::usecases {
namespace {

using namespace data;

struct Till final : Object, Implements<IMarketplaceObtainExecutor> {
    Task<MarketplaceObtainResult> Obtain(MarketplaceObtainOption, CancellationToken) override {
        co_return MarketplaceObtainResult{
            .UserFundPasses = {{.UserId = "me", .FundPassId = "daily", .IsExtraPricePurchased = true}}};
    }
    Task<MarketplaceObtainResult> ObtainIAAProduct(MarketplaceObtainOption, CancellationToken) override {
        throw NotSupportedException();
    }
};

// A roulette with a daily reward pass, in the middle of June.
class EngagementTest : public UseCaseStage {
protected:
    EngagementTest() {
        const DateTime begin(2025, 6, 1), end(2025, 7, 1);
        Master<EngagementMasterData>().SetAll({{.EngagementType = EnumEngagementType::Roulette,
                                                .Id = "e",
                                                .GroupId = "g",
                                                .StartAt = begin,
                                                .EndAt = end,
                                                .MasterFundPassId = "daily"}});
        Master<RouletteMasterData>().SetAll({{.Id = "r", .EngagementGroupId = "g", .TicketId = "rope"}});
        Master<RouletteRewardMasterData>().SetAll(
            {{.Id = "1", .EngagementGroupId = "g", .RewardItemId = "coin", .RewardItemNum = 5},
             {.Id = "2", .EngagementGroupId = "g", .RewardItemId = "coin"}});
        Master<RouletteCumulativeRewardMasterData>().SetAll({{.Id = "late",
                                                              .EngagementGroupId = "g",
                                                              .Count = 20,
                                                              .RewardItemId = "coin",
                                                              .RewardItemNum = 1},
                                                             {.Id = "soon",
                                                              .EngagementGroupId = "g",
                                                              .Count = 10,
                                                              .RewardItemId = "coin",
                                                              .RewardItemNum = 1}});
        Master<FundPassMasterData>().SetAll({{.PassType = EnumFundPassType::DailyReward,
                                              .Id = "daily",
                                              .FundPassLevelGroupId = "days",
                                              .StartAt = begin,
                                              .EndAt = end}});
        Master<FundPassLevelMasterData>().SetAll({{.Id = "d3", .GroupId = "days", .Point = 3},
                                                  {.Id = "d1", .GroupId = "days", .Point = 1},
                                                  {.Id = "d4", .GroupId = "days", .Point = 4}});
        Master<FundPassLevelRewardMasterData>().SetAll(
            {{.RewardType = EnumFundPassRewardType::Free, .Id = "f3", .FundPassLevelId = "d3"},
             {.RewardType = EnumFundPassRewardType::ExtraPrice, .Id = "x1", .FundPassLevelId = "d1"},
             {.RewardType = EnumFundPassRewardType::Free, .Id = "f1", .FundPassLevelId = "d1"},
             {.RewardType = EnumFundPassRewardType::Free2, .Id = "g3", .FundPassLevelId = "d3"},
             {.Id = "untyped", .FundPassLevelId = "d1"},
             {.RewardType = EnumFundPassRewardType::Free, .Id = "f4", .FundPassLevelId = "d4"}});
        _container->BindWithInterfaces<Till>().Cached();
        Bind<remote::ShopRemoteLogic, remote::RouletteRemoteLogic, world::WorldMapBadgeCollection,
             world::EngagementUseCase, ItemIconNameGetter, ExplorerGetEffectModelCreator, GrantReceiver,
             FundPassRewards, EngagementDailyRewardUseCase, EngagementBadgeUseCase, RouletteSettingsStorage,
             RouletteRewardDataUseCase, EngagementRouletteUseCase, CollaborationTitleUseCase,
             TitleInfoStorage, TitleBGMStrategyFactory, TrainingMaterialReinforceExpCalculator,
             LevelUpChecker>();
    }
};

TEST_F(EngagementTest, ReachedDaysGiveTheirRewardsOnce) {
    const auto pass = Get<EngagementDailyRewardUseCase>();
    EXPECT_FALSE(pass->HasReceivableRewards());
    UserFundPass record{.UserId = "me", .FundPassId = "daily", .Point = 3};
    Get<UserFundPasses>()->Set({record});
    EXPECT_EQ(pass->GetReceivableRewardIds(), (std::vector<std::string>{"f1", "f3", "g3"}));

    auto& product = Get<Surroundings>()->products.emplace_back();
    product.MarketplaceItem.MarketplaceItemId = "gold";
    EXPECT_FALSE(test::Await(pass->Obtain("daily", "gold", {}, {})));
    EXPECT_EQ(Get<Analytics>()->told, "");
    Get<Surroundings>()->products[0].CanObtain = true;
    EXPECT_TRUE(test::Await(pass->Obtain("daily", "gold", {}, {}))->IsExtraPricePurchased);
    test::FailureOf(pass->Obtain("other", "gold", {}, {}));

    record.IsExtraPricePurchased = true;
    record.FreeReceiveRewardIds = {"f1"};
    record.Free2ReceiveRewardIds = {"g3"};
    Get<UserFundPasses>()->Update(record);
    EXPECT_EQ(pass->GetReceivableRewardIds(), (std::vector<std::string>{"x1", "f3"}));

    const auto before = Everything();
    test::FailureOf(pass->CollectAll("daily", {"x1"}, {}, {}));  // the server answers nothing
    EXPECT_EQ(Everything(), before);
}

TEST_F(EngagementTest, TheRouletteTurnsForTickets) {
    const auto roulette = Get<EngagementRouletteUseCase>();
    EXPECT_TRUE(roulette->GetRouletteData().Items.empty());  // it doesn't run for this player yet
    Get<UserRouletteList>()->AddAndUpdate(UserRoulette{
        .Id = "u", .RoulettetId = "r", .DrawCount = 9, .RecurringEndDate = DateTime(2025, 6, 20)});
    EXPECT_EQ(roulette->GetRouletteData().Items.size(), 1u);
    EXPECT_EQ(roulette->GetTotalRewardDataAsync().GetNearestTotalReward()->Id, "soon");
    EXPECT_TRUE(Get<EngagementBadgeUseCase>()->CanReceiveRoulette());
    EXPECT_FALSE(Get<EngagementBadgeUseCase>()->CanReceiveCumulativeReward());

    _server->answers["/api/roulette/draw"] =
        R"({"userParameter": {"money": 60}, "receivedRouletteRewardIds": ["1", "1"],
            "userRoulette": {"id": "u", "roulettetId": "r", "drawCount": 10, "recurringEndDate": "2025-06-20T00:00:00Z"}})";
    EXPECT_EQ(test::Await(roulette->SpinRouletteAsync(10, {})).Results.size(), 2u);
    EXPECT_NE(_server->TakeRequests().find("7"), std::string::npos);  // as many as there are tickets
    EXPECT_TRUE(roulette->HasReceivableCumulativeRewards());
    EXPECT_TRUE(Get<EngagementBadgeUseCase>()->CanReceiveCumulativeReward());
}

TEST_F(EngagementTest, GuestsAreOnTheTitleUntilTheLastSecondOfTheirPeriod) {
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"2025/06/15 21:00:00", "2025/06/16 0:00:00", true},
        {"2025/06/15 21:00:01", "2025/06/16 0:00:00", false},
        {"2025/06/01 4:00:00", "2025/06/15 21:00:00", true},
        {"2025/06/01 4:00:00", "2025/06/15 20:59:59", false},
        {"", "2025/06/16 0:00:00", false},
        {"soon", "2025/06/16 0:00:00", false}};
    for (const auto& [start, end, isActive] : cases) {
        Master<ConstMasterData>().SetAll({{.Key = "COLLAB_TITLE_START_DATE", .Value = start},
                                          {.Key = "COLLAB_TITLE_END_DATE", .Value = end}});
        EXPECT_EQ(Get<CollaborationTitleUseCase>()->GetCurrentTitleData().IsCollaboration, isActive) << start;
    }

    // Before the tables are loaded, what they said last counts.
    Master<ConstMasterData>().SetAll({});
    EXPECT_TRUE(Get<CollaborationTitleUseCase>()->IsCollaborationPeriodActive());  // in June, unless told
    _files->Register<TitleInfo>("title");
    Get<TitleInfoStorage>()->Save(
        {.CollaborationStart = "2025/06/16 0:00:00", .CollaborationEnd = "2025/06/17 0:00:00"});
    EXPECT_FALSE(Get<CollaborationTitleUseCase>()->IsCollaborationPeriodActive());
}

TEST_F(EngagementTest, TheMusicModeOfATitleDecidesWhatIsPlayed) {
    const struct {
        CollaborationTitleData title;
        BGMStrategyType type;
        std::string music, rouletteMusic;
    } cases[] = {{{.BGMAssetPath = "guests", .BGMMode = BGMPlayMode::Unified},
                  BGMStrategyType::Collaboration,
                  "guests",
                  "guests"},
                 {{.BGMAssetPath = "guests", .IsCollaboration = true},
                  BGMStrategyType::Normal,
                  "Audio/BGM/bgm_worldmap_01",
                  "own"}};
    auto& music = Get<Surroundings>()->music;
    for (const auto& expected : cases) {
        const auto strategy = Get<TitleBGMStrategyFactory>()->CreateStrategy(expected.title);
        EXPECT_EQ(strategy->GetStrategyType(), expected.type);
        strategy->PlayTitleBGM();
        EXPECT_EQ(music, expected.music);
        music = "own";
        const auto handle = strategy->DisposablePlayRouletteBgm();
        EXPECT_EQ(music, expected.rouletteMusic);
    }
}

TEST_F(EngagementTest, FriendsComeBeforeRequestsAndRefusalsAreTold) {
    const auto day = [](int day) { return DateTime(2025, 6, day); };
    const auto list = HistoryFriendRecordModelTranslator::TranslateUserFriendListData(
        {{.Name = "old", .LoginAt = day(1)}, {.Name = "new", .LoginAt = day(2)}},
        {{.Name = "asks", .LoginAt = day(9)}}, {{.Name = "asked", .LoginAt = day(8)}}, std::nullopt);
    std::string names;
    for (const auto& model : list.UserFriends) names += model.Name + " ";
    EXPECT_EQ(names, "new old asks asked ");
    EXPECT_EQ(list.UserFriends.back().UserFriendType, UserFriendType::Pending);

    using Translator = HistoryFriendRecordApplicationErrorTranslator;
    using ErrorType = HistoryFriendRecordApplicationErrorType;
    EXPECT_EQ(Translator::Translate(std::make_exception_ptr(net::PlayerNotFoundException(""))),
              ErrorType::PlayerNotFound);
    EXPECT_EQ(Translator::Translate(std::make_exception_ptr(net::DefaultApplicationErrorException(1, ""))),
              ErrorType::Default);
    EXPECT_EQ(Translator::Translate(nullptr), ErrorType::Default);
}

TEST_F(EngagementTest, MaterialsOutsideTheTeamsRaiseItsMembers) {
    Master<CharacterMasterData>().SetAll(
        {{.CharacterId = "wolf", .ElementType = 1},
         {.TrainingType = EnumTrainingType::LevelUp, .CharacterId = "berry", .TrainingExpAmount = 100}});
    Master<ConstMasterData>().SetAll({{.Key = "TRAINING_ELEMENT_MATCH_BONUS", .Value = "1.5"},
                                      {.Key = "RANKUP_EXP_RATE", .Value = R"({"1": 2.0})"}});
    const auto characters = Get<UserCharacters>();
    characters->Add(
        {.ElementType = EnumElementType::Green, .Id = "1", .CharacterId = "wolf", .Rank = 1, .Level = 1});
    characters->Add(
        {.ElementType = EnumElementType::Green, .Id = "2", .CharacterId = "berry", .Rank = 1, .Exp = 50});
    characters->Add({.Id = "3", .CharacterId = "berry", .Rank = 9});  // a rank without a rate counts 1

    const auto checker = Get<LevelUpChecker>();
    const auto materials = checker->GetAllExpMaterialsForCharacter();
    ASSERT_EQ(materials.size(), 2u);
    auto totals = checker->CalcTotalCharacterExpForAllElements(materials);
    EXPECT_EQ(totals.size(), 7u);
    EXPECT_EQ(totals[EnumElementType::Green], 251 + 100);
    EXPECT_EQ(totals[EnumElementType::Red], 201 + 100);
    Master<MaxLevelMasterData>().SetAll({{EnumVignetteItemType::Character, "1", 0, 1, 5}});
    UserDataManager::GetInstance()->UserFormationData.Set(Team("a", 1));  // with 1 in it
    checker->UpdateTotalExp();
    for (const int needed : {351, 352}) {
        Master<LevelGroupMasterData>().SetAll({{.GroupId = "character", .Level = 2, .Exp = needed}});
        EXPECT_EQ(checker->IsShowCharacterLevelUpBadge("1"), needed == 351);
        EXPECT_EQ(checker->IsShowLevelBadgeUpAnyCharacter(), needed == 351);
    }
    EXPECT_FALSE(checker->IsShowCharacterLevelUpBadge("2"));  // stands in no team
    EXPECT_FALSE(checker->IsShowCharacterLevelUpBadge("nobody"));
}

}  // namespace
}  // namespace game::usecases
