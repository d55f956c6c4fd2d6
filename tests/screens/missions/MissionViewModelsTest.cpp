#include "data/user/UserMissions.h"
#include "screens/missions/MissionGroupViewModelCreator.h"
#include "screens/missions/SevenDayMissionViewModels.h"
#include "tests/screens/battle/BattleScreenStage.h"
#include "usecases/battles/SevenDayMissionUseCase.h"
#include "usecases/common/Items.h"
#include "world/map/WorldMapContracts.h"

namespace game::screens {
namespace {

using namespace data;

struct DuelSeason final : Object, Implements<world::IRotationDuelBattleHeldInfoGetter> {
    std::string AutoNumberingEventId() const override { return {}; }
    DateTimeOffset StartAt() const override { return {}; }
    DateTimeOffset EndAt() const override { return {}; }
    DateTimeOffset AggregateStartAt() const override { return Utc(DateTime(2025, 6, 17, 12, 0, 0)); }
    DateTimeOffset AggregateEndAt() const override { return {}; }
};

// It is noon of June 15th, 2025.
class MissionModels : public BattleScreenStage {
protected:
    MissionModels() {
        container->BindWithInterfaces<DuelSeason>().Cached();
        Bind<usecases::ItemIconNameGetter, UserMissionGroups, MissionGroupViewModelCreator>();
    }
    static DateTime Day(int day) { return {2025, 6, day, 12, 0, 0, DateKind::Utc}; }
    template <class Row>
    static Row Mission(const char* id, const char* path = "") {
        Row row;
        row.Id = id;
        row.ClientPathId = path;
        row.VignetteVariant = VignetteVariant{.ItemType = EnumItemType::Coin, .ItemId = "coin"};
        return row;
    }
};

TEST_F(MissionModels, TellWhatIsOpenAndForHowLong) {
    Master<MissionMasterData>().SetAll({Mission<data::Mission>("a"), Mission<data::Mission>("b")});
    Master<EventSummaryMasterData>().SetAll({{.Id = "duels", .Type = "rotation-pvp"}});
    Master<MissionGroupMasterData>().SetAll(
        {{.Id = "usual", .MissionListType = 1, .StartAt = Day(1), .EndAt = Day(30)},
         {.Id = "season", .StartAt = Day(1), .EndAt = Day(30), .EventSummaryId = "duels"},
         {.Id = "over", .StartAt = Day(1), .EndAt = Day(2)}});
    const auto groups = container->Resolve<UserMissionGroups>();
    groups->Put({{.Id = "usual", .MissionList = {{"a", false, 3, 5}, {"unknown"}}, .ResetAt = Day(20)},
                 {.Id = "season", .MissionList = {{"b", false, 5, 5}}, .ResetAt = Day(20)},
                 {.Id = "over", .MissionList = {{"b", false, 1, 5}}, .ResetAt = Day(20)}});
    const auto creator = container->Resolve<MissionGroupViewModelCreator>();
    const auto missions = creator->CreateUIMissionGroupModels().Missions;
    ASSERT_EQ(missions.size(), 2u);
    EXPECT_EQ(missions[0].Id, "b") << "what can be taken comes first";
    EXPECT_EQ(missions[0].RemainTime, "2 d left") << "until the duels are counted";
    EXPECT_EQ(missions[1].RemainTime, "5 d left");
    EXPECT_EQ(missions[1].ProgressText, "3/5");
    EXPECT_FLOAT_EQ(missions[1].ProgressValue, 0.6f);
    EXPECT_EQ(missions[1].MissionTabType, EnumMissionTabType::Limited);
    EXPECT_EQ(creator->GetRemainTimeString({.Id = "season", .ResetAt = Day(14)}), "0 min left");
}

TEST_F(MissionModels, OnlyWhatLeadsSomewhereCanBeTried) {
    Master<ClientPathMasterData>().SetAll({{"shop", "Shop", ""},
                                           {"web", "Web", ""},
                                           {"page", "Web", "news"},
                                           {"map", "WorldMap", ""},
                                           {"island", "WorldMap", "1,2"},
                                           {"event", "Event", "x"}});
    struct Describing : Object {
        MissionDescriber describer;
    };
    Bind<Describing>();
    const auto& describer = container->Resolve<Describing>()->describer;
    std::string open;
    for (const char* path : {"shop", "web", "page", "map", "island", "event", "unknown"})
        if (describer.CheckChallengeButtonEnable(path)) open += std::string(path) + " ";
    EXPECT_EQ(open, "shop page island ");
}

TEST_F(MissionModels, EachOfSevenDaysIsATabAndTheFirstNamesItsBestReward) {
    auto first = Mission<SevenDaysMission>("1"), third = Mission<SevenDaysMission>("3");
    third.Day = 3;
    for (auto* row : {&first, &third}) {
        row->SevenDaysMissionGroupId = "week";
        row->RewardItemNum = 5;
        row->IsChallengeMedalMission = true;
    }
    Master<SevenDaysMissionMasterData>().SetAll({first, third});
    Master<ItemMasterData>().SetAll(
        {{.ItemType = EnumItemType::Coin, .Id = "coin", .NameTextId = "cmn_mes_ok"}});
    Bind<UserItems, UserCharacters, UserOrnaments, UserPictureBookCharacters, UserPictureBookOrnaments,
         UserPictureBooks, UserFundPasses, SeasonFundPassManager, SevenDaysMissionParameterStore,
         UserSevenDaysMissions, remote::MissionRemoteLogic, usecases::ExplorerGetEffectModelCreator,
         usecases::GrantReceiver, usecases::SevenDayMissionUseCase, SevenDayMissionGroupViewModelCreator>();
    container->Resolve<SevenDaysMissionParameterStore>()->Update(
        SevenDaysMissionParameter{.SevenDaysMissionGroupId = "week", .StartAt = Day(14), .EndAt = Day(21)});
    const auto own = container->Resolve<UserSevenDaysMissions>();
    own->Put(UserSevenDaysMission{.Id = "x", .MissionId = "3", .TargetValue = 1, .IsReceived = true});
    own->Put(UserSevenDaysMission{.Id = "y", .MissionId = "1", .TargetValue = 1});
    const auto page =
        container->Resolve<SevenDayMissionGroupViewModelCreator>()->CreateSevenDayMissionGroupModel();
    ASSERT_EQ(page.Missions.SelectMissionByTabType(2).size(), 1u);
    EXPECT_EQ(page.Missions.Missions[0].Id, "1") << "what was taken is at the end";
    EXPECT_EQ(page.Description, "To be won: OK×5!");
    EXPECT_EQ(page.ChallengeMedalDays, std::vector{3});
    EXPECT_NE(page.Deadline, "");
}

}  // namespace
}  // namespace game::screens
