#include <gtest/gtest.h>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/AllRows.h"
#include "data/user/StatusCalculators.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/user/UserMissions.h"
#include "data/user/UserPictureBooks.h"
#include "data/user/UserPlacements.h"
#include "framework/async/Cancellation.h"
#include "framework/async/ExceptionHelper.h"
#include "net/storage/UserDataRepository.h"
#include "tests/support/Frames.h"

namespace game::data {
namespace {

class UserStores : public testing::Test {
protected:
    UserStores() {
        Master<CharacterMasterData>().SetAll(
            {{.CharacterId = "wolf", .ParameterId = "wolf", .ElementType = 1, .LibraryNo = 2},
             {.CharacterId = "bear", .LibraryNo = 1}});
        Master<ItemMasterData>().SetAll({{.Id = "rope"}});
        UserDataManager::GetInstance()->UserCharacterData.SetInterface(
            New<net::UserDataRepository<UserCharacterData, UserCharacter>>());
    }
    ~UserStores() override {
        UserDataManager::Destroy();
        MasterDataManager::Destroy();
    }
    static UserCharacter Copy(const char* id, const char* kind = "wolf", int rank = 1) {
        return {.Id = id, .CharacterId = kind, .Rank = rank};
    }
};

TEST_F(UserStores, CopiesComeInTheOrderOfTheBookAndCountForRankUps) {
    UserCharacters characters;
    characters.Put({Copy("1"), Copy("2", "bear"), {}});
    ASSERT_EQ(characters.GetAll().size(), 2u);
    EXPECT_EQ(characters.GetAll()[0]->Id, "2");
    EXPECT_EQ(characters.Get("9"), nullptr);
    EXPECT_FALSE(characters.CanRankUpAny());

    characters.Add(Copy("3"));
    EXPECT_TRUE(characters.CanRankUp("wolf", 1, true));
    characters.Get("3")->SetFavorite(true);
    characters.UpdateAllRankUpAvailability();
    EXPECT_FALSE(characters.CanRankUp("wolf", 1, true));
    EXPECT_TRUE(characters.CanRankUp("wolf", 1, false));

    const auto held = characters.Get("1");
    characters.Remove({"1", "3"});
    EXPECT_EQ(held->CharacterId, "wolf");
    EXPECT_EQ(characters.GetAll().size(), 1u);
}

TEST_F(UserStores, TheFirstMissionIsAskedForWithoutAWordToTheCrashReports) {
    struct Center final : Object, Implements<ICrashReportCenter> {
        void Log(const std::string&) override { ++count; }
        void LogException(const std::exception_ptr&) override {}
        int count = 0;
    };
    const auto center = New<Center>();
    CrashReporter::Initialize(center);
    UserMissionGroups missions;
    missions.Put(UserMissionGroup{.MissionList = {{.MissionId = "Mission_00_Beginner_01_001"}}});
    EXPECT_TRUE(missions.HasStartedFirstTimeMission());
    Master<ConstMasterData>().SetAll({{.Key = "FIRST_TUTORIAL_MISSION_ID", .Value = "other"}});
    EXPECT_FALSE(missions.HasStartedFirstTimeMission());
    CrashReporter::Dispose();
    EXPECT_EQ(center->count, 0);
}

TEST_F(UserStores, AnyOwnedCopyIsFoundByItsKindOfPlace) {
    UserCharacters().Put({Copy("1", "wolf", 2)});
    const auto wolf = UserPlacementGetter().Get("1", DioramaPlacementType::Character);
    ASSERT_TRUE(wolf);
    EXPECT_EQ(wolf->GetRank(), 2);
    EXPECT_FALSE(UserPlacementGetter().Get("1", DioramaPlacementType::Ornament));
    EXPECT_FALSE(UserPlacementGetter().Get("1", DioramaPlacementType::Coin));
}

TEST_F(UserStores, AnObserverThatFailsIsNotToldAgain) {
    ThrottledDataChangeNotifier notifier;
    int told = 0;
    notifier.Subscribe([&] {
        ++told;
        notifier.NotifyChanged();
        throw Exception("broken");
    });
    notifier.NotifyChanged();
    notifier.Initialize();
    platform::FrameLoop::RunFrames(3);
    EXPECT_EQ(told, 1);
}

TEST_F(UserStores, AnObserverMayEndTheStores) {
    UserCharacters characters;
    characters.InitializeData({Copy("1")}, {});
    UserDataManager::GetInstance()->UserCharacterData.Load();
    int told = 0;
    characters.Subscribe([&] {
        ++told;
        UserDataManager::Destroy();
    });
    platform::FrameLoop::RunFrames(2);
    EXPECT_EQ(told, 1);
}

TEST_F(UserStores, ObserversHearNothingOnceARestartHasBegun) {
    ThrottledDataChangeNotifier notifier;
    int told = 0;
    notifier.Subscribe([&] { ++told; });
    notifier.Initialize();
    notifier.NotifyChanged();
    GlobalTask::CancelTask();
    platform::FrameLoop::RunFrames(2);
    GlobalTask::ResetTask();
    platform::FrameLoop::RunFrames(2);
    EXPECT_EQ(told, 0);
}

TEST_F(UserStores, ObserversHearOfAFramesChangesOnce) {
    UserCharacters characters;
    int told = 0;
    const auto subscription = characters.Subscribe([&] { ++told; });
    characters.InitializeData({Copy("1")}, {"wolf"});
    UserDataManager::GetInstance()->UserCharacterData.Load();
    characters.Add(Copy("2"));
    EXPECT_EQ(told, 0);
    platform::FrameLoop::RunFrame(0.05f);
    platform::FrameLoop::RunFrame(0.05f);
    EXPECT_EQ(told, 1);

    characters.PauseNotification();
    characters.Add(Copy("3"));
    platform::FrameLoop::RunFrame(0.05f);
    EXPECT_EQ(told, 1);
    characters.ResumeAndNotify();
    platform::FrameLoop::RunFrame(0.05f);
    EXPECT_EQ(told, 2);
}

TEST_F(UserStores, ATeamWithoutItsLeaderIsEmptied) {
    UserFormations teams;
    UserFormation first, second;
    first.Id = "a", first.FormationNo = 1, first.UserCharacterIds = {"1", "2"};
    second.Id = "b", second.FormationNo = 2, second.UserCharacterIds = {"2", "1"};
    first.Build(), second.Build();
    teams.Put({first, second});
    teams.SetCurrentParty(7);
    EXPECT_EQ(teams.GetCurrentFormation()->Id, "b");

    teams.GetUserFormationData().RemovePlacement("");
    EXPECT_TRUE(teams.IsExist("1"));
    teams.GetUserFormationData().RemovePlacement("1");
    EXPECT_TRUE(teams.Get("a")->IsEmptyPlacement());
    EXPECT_EQ(teams.GetAllFormationCharacterUniqueIds(), std::vector<std::string>{"2"});
    EXPECT_FALSE(teams.IsExist("1"));
}

TEST_F(UserStores, AStackOfItemsMayGetANewId) {
    UserItems items;
    EXPECT_EQ(items.GetByItemId("rope")->ItemNum, 0);
    items.AddAndUpdate({"rope", "1", 5});
    const auto shown = items.Get("1");
    items.AddAndUpdate({"rope", "2", 6});
    EXPECT_EQ(items.Get("1"), nullptr);
    EXPECT_EQ(shown->ItemNum, 6);
    items.AddAndUpdate({"rope", "", 7});  // not every answer names the stack
    EXPECT_EQ(items.Get("2")->ItemNum, 7);
    EXPECT_EQ(items.GetAll().size(), 1u);
    EXPECT_TRUE(items.HasItem("rope"));
}

TEST_F(UserStores, ARebootForgetsThePlayer) {
    UserManager::GetInstance()->Parameter = UserParameter{.Money = 5};
    UserCharacters().Put({Copy("1")});
    SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    EXPECT_EQ(UserPossessMoneyGetter::GetUserPossessMoney(), 0);
    EXPECT_TRUE(UserCharacters().GetAll().empty());
    UserManager::Destroy();
}

TEST_F(UserStores, DungeonsAreFoundByAreaAndByMainDungeon) {
    const auto dungeon = [](const char* id, const char* mainId, int clearCount) {
        UserDungeon made("sea", id);
        made.MainDungeonId = mainId;
        made.ClearCount = clearCount;
        return made;
    };
    Master<WorldMapAreaMasterData>().SetAll({{.AreaType = EnumAreaType::Normal, .WorldMapAreaId = "sea"}});
    UserDungeons dungeons;
    for (const auto& made : {dungeon("1", "m1", 1), dungeon("2", "m2", 1), dungeon("3", "m3", 0)})
        dungeons.Add(made);
    dungeons.Add(dungeon("1", "m1", 2));
    EXPECT_EQ(dungeons.GetUseDungeonList("sea").size(), 3u);
    EXPECT_EQ(dungeons.GetUserMainDungeon("m1")->ClearCount, 2);
    EXPECT_EQ(dungeons.GetMaxClearedDungeon()->MainDungeonId, "m2");

    EXPECT_TRUE(dungeons.Remove("2"));
    EXPECT_EQ(dungeons.GetUseDungeonList("sea").size(), 2u);
    EXPECT_TRUE(dungeons.GetDungeonByUserDungeonId("2")->IsEmpty());
}

TEST_F(UserStores, CloudsThatTheServerDoesNotKnowAsOpenCloseAgain) {
    UserCloudSheetData clouds;
    EXPECT_TRUE(clouds.IsValidCloud(1, 2));
    clouds.InvalidCloud(1, 2);
    clouds.ApplyHiddenCloud({{3, 4}});
    EXPECT_TRUE(clouds.IsDirtyCloud());
    clouds.UpdateHideCloud({});
    EXPECT_FALSE(clouds.IsValidCloud(1, 2));
    clouds.UpdateHideCloud({{3, 4}});
    EXPECT_TRUE(clouds.IsValidCloud(1, 2));
    EXPECT_FALSE(clouds.IsValidCloud(3, 4));
}

TEST_F(UserStores, NewsOfThePictureBookKeepWhatWasKnown) {
    UserPictureBookCharacters characters;
    characters.Put({{.CharacterId = "wolf", .Details = {{}}}});
    characters.AddAndUpdate({{.CharacterId = "wolf", .Details = {{}}, .HasNewBadge = true}});
    EXPECT_EQ(characters.GetFilteredByCharacterId("wolf")->Details.size(), 2u);
    EXPECT_TRUE(characters.HasNewCharacter());
    characters.RemoveNewBadge("wolf");
    EXPECT_FALSE(characters.HasNewCharacter());
}

TEST_F(UserStores, StatusGrowsWithLevelRankTalentAndElement) {
    CharacterParameter parameter{.ParameterId = "wolf", .MinAttack = 100, .MaxAttack = 1100, .MaxLuck = 10};
    const GrowthGroup growth{
        .GrowthType = EnumText(StatusCurveType::Early), .Level = 5, .GrowthRates = {0.5f}};
    parameter.GrowTypeAttack = growth.GrowthType;
    parameter.Buildup();
    Master<CharacterParameterMasterData>().SetAll({parameter});
    Master<GrowthGroupMasterData>().SetAll({growth});
    Master<TalentRankBonusMasterData>().SetAll({{.Id = "1", .Rank = 1, .Rate = 0.35f}});
    Master<VignetteCharacterMultiplierMasterData>().SetAll(
        {{.Id = "1", .Rank = 1, .AttackMultiplier = 1.2f, .LuckMultiplier = 1}});
    Master<ConstMasterData>().SetAll({{"ELEMENT_TYPE_DIFFERENCE_PARAMETER_RATE", "0.8"}});

    const Talent talent{.Attack = 10, .Luck = 10};
    const auto calculator = [&](int element, int level) {
        return CharacterStatusCalculator(1, level, {"wolf", static_cast<EnumElementType>(element), false},
                                         talent);
    };
    EXPECT_EQ(calculator(1, 5).CalcAttack(), 723);
    EXPECT_EQ(calculator(2, 5).CalcAttack(), 579);
    EXPECT_EQ(calculator(2, 5).CalcLuck(), 3);       // a bound of 0 leaves the talent alone
    EXPECT_EQ(calculator(1, 99).CalcAttack(), 123);  // a level without a rate

    const Character& wolf = *Master<CharacterMasterData>().Get("wolf");
    const Enemy enemy{.EnemyId = "e", .AttackMultiplier = 1.5f};
    const EnemyMultiplierValue added{.AttackMultiplier = 2};
    EXPECT_EQ(EnemyStatusCalculator(wolf, enemy, 5, nullptr).CalcAttack(), 900);
    EXPECT_EQ(EnemyStatusCalculator(wolf, enemy, 5, &added).CalcAttack(), 902);
}

TEST(UserManager, ARequestEndsAlsoWhenAnotherOneWasSetMeanwhile) {
    const auto manager = New<UserManager>();
    const CompletionSource<> answer;
    manager->SetRequest([answer, money = std::make_shared<int>(7)]() -> Task<UserInfoModel> {
        co_await answer.Task();
        UserInfoModel info;
        info.UserParameter.emplace().Money = *money;
        co_return info;
    });
    const auto request = manager->GetInfo();
    manager->SetRequest(nullptr);
    answer.TrySetResult();
    request.GetResult();
    EXPECT_EQ(manager->Parameter->Money, 7);
}

}  // namespace
}  // namespace game::data
