/*
 * Checks the player's records: the values they derive from their fields, and the JSON they are
 * written to and read from. Most tests fill one record by hand and need nothing else. The one on
 * training materials also reads rows from the shared master tables, so it sets them first and
 * destroys the singletons at its end.
 */
#include <gtest/gtest.h>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/records/BattleLog.h"
#include "data/records/Notices.h"
#include "data/records/PictureBook.h"
#include "data/records/Shop.h"
#include "data/records/User.h"
#include "data/records/UserFormation.h"
#include "data/requests/DungeonRequests.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserDataManager.h"
#include "platform/record/Json.h"

using namespace game;
using namespace game::data;

TEST(UserParameter, FreeDiamondsGoFirst) {
    UserParameter wallet;
    wallet.FreeDiamond = 30;
    wallet.PaidDiamond = 50;
    // The 30 free diamonds go first and the remaining 10 are paid ones: 50 - 10 = 40.
    const auto affordable = wallet.CalcRemainFreeDiamond(40);
    EXPECT_EQ(affordable.AfterFree, 0);
    EXPECT_EQ(affordable.AfterPaid, 40);
    // The wallet holds 80 in all, so a price of 90 lacks 10. The shortfall shows as a negative
    // free amount while the paid amount stops at 0.
    const auto tooMuch = wallet.CalcRemainFreeDiamond(90);
    EXPECT_EQ(tooMuch.AfterFree, -10);
    EXPECT_EQ(tooMuch.AfterPaid, 0);
    EXPECT_TRUE(tooMuch.IsOverConst(90));
    // Paying with paid diamonds only leaves the free ones alone, even when the 50 paid ones do not
    // cover 60.
    EXPECT_EQ(wallet.CalcRemainPaidDiamond(60).AfterFree, 30);
}

TEST(UserFundPass, IsOpenUntilItsEnd) {
    const platform::DateTimeOffset now(2024, 5, 1, 0, 0, 0, {});
    UserFundPass pass;
    // A pass without an end time is closed, not open for ever.
    EXPECT_FALSE(pass.IsWithinEndTime(now));
    pass.PassEndAt = now.UtcDateTime();
    // The end time itself still counts as open; one step later does not.
    EXPECT_TRUE(pass.IsWithinEndTime(now));
    EXPECT_FALSE(pass.IsWithinEndTime(now + platform::TimeSpan(1)));
}

TEST(UserCharacter, WhatACopyIsWorthAsAMaterial) {
    Master<CharacterMasterData>().SetAll(
        {{.CharacterId = "plain", .Rarity = 1},
         {.TrainingType = EnumTrainingType::LevelUp, .CharacterId = "book", .TrainingExpAmount = 800}});
    Master<TrainingExpMasterData>().SetAll({{.Type = EnumTrainingExpType::Character,
                                             .Id = "1",
                                             .Rarity = 1,
                                             .Rank = 2,
                                             .TrainingExpAmount = 50}});
    // Only rank 2 has an experience row here; ranks 1 and 7 show what a plain copy is worth
    // without one. The book takes the 800 of its own character row instead of the 50 for its rank.
    const struct {
        const char* id;
        int rank;
        int64_t exp;
        int coins;
    } cases[] = {{"plain", 1, 0, 0}, {"plain", 2, 50, 60}, {"plain", 7, 90, 110}, {"book", 2, 800, 1000}};
    for (const auto& [id, rank, exp, coins] : cases) {
        UserCharacter copy;
        copy.Id = "copy";
        copy.CharacterId = id;
        copy.Rank = rank;
        EXPECT_EQ(copy.TrainingExp(), exp) << id << rank;
        EXPECT_EQ(copy.TrainingCoin(), coins) << id << rank;
        // Before it is a favorite, a copy is barred from ranking up only if it is experience
        // material; a favorite is barred in either case.
        EXPECT_EQ(copy.CannotUseMaterialForRankUp(), copy.IsExpMaterial()) << id;
        copy.SetFavorite(true);
        EXPECT_TRUE(copy.CannotUseMaterialForRankUp()) << id;
    }
    // There is no fixture here, so the singletons are dropped by hand. The checks above are
    // EXPECTs, which let a failing test get this far.
    UserDataManager::Destroy();
    MasterDataManager::Destroy();
}

TEST(UserFormation, PlacesAndListsStayTheSame) {
    UserFormation team;
    team.UserCharacterIds = {"a", "", "c"};
    team.UserOrnamentIds = {"x", ""};
    team.Build();
    EXPECT_FALSE(team.IsDirty());
    // Places run through both lists: characters have 0 to 2 and ornaments start at 3.
    EXPECT_EQ(team.GetIndex("x"), 3);
    EXPECT_EQ(team.CharacterPlacements().size(), 2u);

    team.Set(4, DioramaPlacementType::Ornament, "y");
    // Three characters and two ornaments give places 0 to 4, so place 5 does not exist and z is
    // dropped.
    team.Set(5, DioramaPlacementType::Ornament, "z");
    team.Clear(0);
    EXPECT_EQ(team.UserOrnamentIds, (std::vector<std::string>{"x", "y"}));
    // Clearing leaves an empty text in the list, so c keeps its place.
    EXPECT_EQ(team.UserCharacterIds, (std::vector<std::string>{"", "", "c"}));
    EXPECT_TRUE(team.IsDirty());
    EXPECT_TRUE(team.Get(-1).IsEmpty());
    EXPECT_FALSE(team.Equals({}));
}

TEST(UserFriendFormation, TheTeamsLevelIsTheMean) {
    const auto team = platform::ReadJson<UserFriendFormation>(
        R"({"userCharacters": [{"level": 10}, null, {"level": 21}]})");
    // The null member is not counted: (10 + 21) / 2 = 15.5, cut to 15. Counting it would give 10.
    EXPECT_EQ(team.CalculateTeamLv(), 15);
    EXPECT_EQ(UserFriendFormation().CalculateTeamLv(), 0);
    EXPECT_EQ(UserFriendFormation().Leader(), nullptr);
}

TEST(UserDungeon, WithoutATypeItIsAMainDungeon) {
    UserDungeon dungeon;
    EXPECT_TRUE(dungeon.IsMainDungeon() && dungeon.IsFixedPosition());
    dungeon.SetType(EnumDungeonType::TreasureQuest);
    dungeon.SetStatus(EnumDungeonStatus::Selected);
    EXPECT_FALSE(dungeon.IsFixedPosition());
    EXPECT_TRUE(dungeon.IsNeedDiscoveryEffect() && !dungeon.IsDiscovery());
    // The one continue that is allowed has been used, so no further one is left.
    dungeon.PlayStatus = DungeonPlayStatus{.CurrentContinueCount = 1};
    dungeon.MaxContinueCount = 1;
    EXPECT_FALSE(dungeon.CanContinue());
    // An empty id makes the constructor create one of 32 characters.
    EXPECT_EQ(UserDungeon("area", "").UserDungeonId.size(), 32u);
    EXPECT_EQ(dungeon.CreatedAt(), platform::DateTimeOffset::MinValue);
}

TEST(UserPictureBookCharacter, WhatCountsAsSeen) {
    const UserPictureBookCharacter seen{
        .Details = {{.ElementType = EnumElementType::Red, .ColorFlag = 0, .Rank = 3},
                    {.ElementType = EnumElementType::Red, .Rank = 7}}};
    // Rank, color and element are asked together. The first detail answers for rank 3 without
    // color, but the detail of rank 7 does not make rank 4 seen.
    EXPECT_TRUE(seen.IsDiscovered(3, false, EnumElementType::Red));
    EXPECT_FALSE(seen.IsDiscovered(3, true, EnumElementType::Red));
    EXPECT_FALSE(seen.IsDiscovered(4, false, EnumElementType::Red));
    EXPECT_FALSE(seen.IsDiscovered(3, false, std::nullopt));
}

TEST(InGameNotice, SizesAreNames) {
    InGameNotice notice;
    // A text that is no known size, such as "XL", reads as Free, just like "default".
    const std::pair<const char*, EnumBannerSize> sizes[] = {
        {"LL", EnumBannerSize::LL}, {"default", EnumBannerSize::Free}, {"XL", EnumBannerSize::Free}};
    for (const auto& [text, size] : sizes) {
        notice.BannerSize = text;
        EXPECT_EQ(notice.EnumBannerSize(), size) << text;
    }
}

TEST(BattleLog, LinesTravelAsATextOfJson) {
    BattleLog log;
    log.SetSkillEffectLogs({});
    // No lines are written as an empty array, not as an empty text.
    EXPECT_EQ(log.BattleLogs, "[]");

    SkillEffectLog hit;
    hit.timestamp = "1.5";
    hit.AddOption("state", "invincible");
    // Repeating a key and value adds to the list of that key, so the options hold one "state" with
    // the value twice.
    hit.AddOption("state", "invincible");
    log.SetSkillEffectLogs({hit});
    EXPECT_EQ(
        log.BattleLogs,
        R"([{"timestamp":"1.5","side":"","actionUniqueCharacterId":"","actionAtk":0,"actionSkillId":"",)"
        R"("receiveSide":"","receiveUniqueCharacterId":"","receiveDef":0,"damage":0,"afterHp":0,)"
        R"("options":[{"Key":"state","Values":["invincible","invincible"]}]}])");
    // The flag decides whether the side is kept or swapped: true leaves opponent as it is, false
    // turns it into self.
    EXPECT_EQ(BattleLogSideExtension::RelativeOpponent(BattleLogSide::opponent, true),
              BattleLogSide::opponent);
    EXPECT_EQ(BattleLogSideExtension::RelativeOpponent(BattleLogSide::opponent, false), BattleLogSide::self);
}

TEST(RequestRecords, AreWrittenAsTheServerReadsThem) {
    DungeonStartPostRequest request;
    request.Id = "D1";
    request.Position = {1, 2, 3.5f};
    // With these options keys begin in lower case and empty texts become null, as userFormationId
    // shows. Whole floats keep their decimal, so 1 is written as 1.0.
    const std::string body = platform::WriteJson(
        request, {.keys = platform::KeyStyle::LowerFirst, .asciiOnly = true, .emptyTextIsNull = true});
    EXPECT_EQ(
        body,
        R"({"id":"D1","dungeonType":0,"userFormationId":null,"position":[1.0,2.0,3.5],"existsCloud":false,)"
        R"("useStamina":0,"positionSamplingResults":[],"surveyLog":null})");
    // Keys are found with either case of their first letter, an unknown key is skipped, and a null
    // leaves the optional record empty.
    const auto answer = platform::ReadJson<DungeonStartPostDefaultResponse>(
        R"({"playToken": "t", "StartDungeon": {"userDungeonId": "u"}, "userParameter": null, "unknown": 1})");
    EXPECT_EQ(answer.StartDungeon->UserDungeonId, "u");
    EXPECT_FALSE(answer.UserParameter);
}
