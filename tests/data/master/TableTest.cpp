/*
 * Checks the master data tables and the lookups built on them, from keys and run-time rows to
 * levels, campaigns and constants. Most tests fill shared tables with SetAll and then ask either
 * the table itself or an accessor object that reads it. Because those tables belong to the
 * MasterDataManager singleton, the fixture destroys it after each test. Many rows are listed out
 * of order or lack a field on purpose, so that sorting and fallbacks are exercised too.
 */
#include <gtest/gtest.h>

#include "data/master/MasterAccessors.h"
#include "data/records/UserCharacter.h"
#include "data/rows/AllRows.h"
#include "framework/async/ExceptionHelper.h"

namespace game::data {
namespace {

class TableTest : public testing::Test {
protected:
    // Runs after a failed test as well, so rows set by one test do not reach the next, whatever
    // the order.
    ~TableTest() override { MasterDataManager::Destroy(); }
};

// Keeps the order of the walk, so comparing the result checks the order as well as the ids.
template <class Row>
std::vector<std::string> Ids(const Rows<Row>& rows) {
    std::vector<std::string> ids;
    for (const auto& row : rows) ids.push_back(row.Id);
    return ids;
}

TEST_F(TableTest, RowsAddedAtRunTimeHideTheLoadedOnes) {
    auto& items = Master<ItemMasterData>();
    // The row with an empty id is not kept: only a and b remain once the added rows are gone.
    items.SetAll({{.Id = "a", .IconId = "loaded"}, {.Id = "b"}, {.Id = ""}});
    const auto before = items.GetAll();
    items.AddDynamic({.Id = "a", .IconId = "added"});
    items.AddDynamic({.Id = "c"});
    EXPECT_EQ(items.Get("a")->IconId, "added");
    // The added a takes the place of the loaded a at the front, and the new key c follows the
    // loaded rows.
    EXPECT_EQ(Ids(items.GetAll()), (std::vector<std::string>{"a", "b", "c"}));
    EXPECT_EQ(items.GetAll()[0].IconId, "added");
    EXPECT_EQ(before[0].IconId, "loaded") << "a walk goes on over the rows that it began with";

    EXPECT_TRUE(items.RemoveDynamic("a"));
    // The loaded row was only hidden, so removing the added one brings it back.
    EXPECT_EQ(items.Get("a")->IconId, "loaded");
    MasterDataManager::GetInstance()->RemoveDynamicAll();
    EXPECT_EQ(items.GetAll().size(), 2u);
    items.SetAll({});
    EXPECT_TRUE(items.GetAll().empty());
}

TEST_F(TableTest, RowsAddedAtRunTimeLiveUntilTheNextOnesGo) {
    // Each living copy of a row holds one count of the mark, so use_count tells how many rows
    // still exist.
    struct Marked {
        std::string Id;
        std::shared_ptr<int> Mark;
    };
    // The key is a view into the row's own Id, so the text buffer that is passed in stays unused.
    const RowTraits traits{.tableName = "Marked", .key = [](const void* row, std::string&) {
                               return std::string_view(static_cast<const Marked*>(row)->Id);
                           }};
    BaseData<Marked> table(traits);
    const auto mark = std::make_shared<int>();
    for (int floor = 0; floor < 5; ++floor) {
        table.RemoveDynamicAll();
        // The second call finds nothing to remove and must not let go of the rows that the first
        // call set aside for readers.
        table.RemoveDynamicAll();
        table.AddDynamic({std::to_string(floor), mark});
    }
    // After five rounds the row of floor 4 is in the table and that of floor 3 is set aside.
    // Floors 0 to 2 are gone, otherwise the count would be higher.
    EXPECT_EQ(mark.use_count(), 3) << "one here, one in the table, one that somebody may still read";
}

TEST_F(TableTest, OnlyAMissingKeyIsReported) {
    // Collects the messages so that the test can compare the whole list, which also proves that
    // nothing else was logged.
    struct Center final : Object, Implements<ICrashReportCenter> {
        void Log(const std::string& message) override { messages.push_back(message); }
        void LogException(const std::exception_ptr&) override {}
        std::vector<std::string> messages;
    };
    const auto center = New<Center>();
    CrashReporter::Initialize(center);
    // Of these five lookups only the second is reported. An empty key quietly gives the empty row,
    // and the two true arguments turn the reported empty row into a silent null. The gimmick table
    // gives an empty row and the group table a null, both without a message.
    EXPECT_TRUE(Master<CharacterMasterData>().Get("")->IsEmpty());
    EXPECT_TRUE(Master<CharacterMasterData>().Get("wolf")->IsEmpty());
    EXPECT_EQ(Master<CharacterMasterData>().Get("wolf", true, true), nullptr);
    EXPECT_TRUE(Master<GimmickMasterData>().Get("spikes")->IsEmpty());
    EXPECT_EQ(Master<SkillSequenceGroupMasterData>().Get(-1), nullptr);
    // Detaches the center before it goes out of scope with this test; the local pointer keeps its
    // messages readable.
    CrashReporter::Dispose();
    EXPECT_EQ(center->messages, std::vector<std::string>{"NotFound CharacterMasterData [wolf]"});
}

TEST_F(TableTest, KeysOfSeveralFieldsFindTheirRows) {
    // The key of this table is Id and SubBiomeName joined, so "Meadow" and "Wood" are found as
    // "MeadowWood".
    auto& rows = Master<OverrideMapResourceMasterData>();
    rows.SetAll({{.Id = "Meadow", .SubBiomeName = "Wood"}});
    rows.AddDynamic({.Id = "Meadow", .SubBiomeName = "Lake", .ModelName_Out = "added"});
    // Has the same joined key as the loaded row and replaces it instead of adding a second one.
    rows.Add({.Id = "Meadow", .SubBiomeName = "Wood", .ModelName_Out = "again"});
    EXPECT_EQ(rows.Get("MeadowWood")->ModelName_Out, "again");
    EXPECT_EQ(rows.Get("MeadowLake")->ModelName_Out, "added");
    EXPECT_TRUE(rows.Remove("MeadowWood"));
    // Removing the loaded row leaves only the one for Lake, which was added at run time.
    EXPECT_EQ(rows.GetAll().size(), 1u);
}

TEST_F(TableTest, EnemiesAreIndexedByWhomTheyAreMadeFrom) {
    Master<EnemyMasterData>().SetAll({{.EnemyId = "a", .CharacterId = "wolf", .DifficultyLevel = 4},
                                      {.EnemyId = "b", .CharacterId = "wolf", .DifficultyLevel = 2},
                                      {.EnemyId = "c", .CharacterId = "fox", .OrnamentId = "jar"},
                                      {.EnemyId = "d", .OrnamentId = "lamp", .DifficultyLevel = 3}});
    const MstEnemies enemies;
    // Two enemies come from the wolf, with levels 4 and 2, and the lower one counts. The lamp is
    // found through OrnamentId. The jar's enemy sets no level and the owl has no enemy, and both
    // give 1.
    const std::pair<const char*, int> lowest[] = {{"wolf", 2}, {"lamp", 3}, {"jar", 1}, {"owl", 1}};
    for (const auto& [id, level] : lowest) EXPECT_EQ(enemies.GetMinEncounterDifficultyLevel(id), level) << id;
}

TEST_F(TableTest, LevelsFollowExperienceRarityAndRank) {
    // The levels are listed as 3, 1, 2, so the lookup cannot rely on the order in which rows
    // arrive.
    Master<LevelGroupMasterData>().SetAll(
        {{"character", 3, 100}, {"character", 1, 10}, {"character", 2, 30}, {"ornament", 1, 0}});
    const auto& levels = Master<LevelGroupMasterData>();
    // A level is reached exactly at its experience: 29 is still level 1 and 30 is level 2.
    // Experience 0 gives level 1 although that row asks for 10, and 5000 stays at the highest
    // level, 3.
    const std::pair<int, int> reached[] = {{0, 1}, {29, 1}, {30, 2}, {99, 2}, {100, 3}, {5000, 3}};
    for (const auto& [exp, level] : reached)
        EXPECT_EQ(levels.GetLevel(DioramaPlacementType::Character, exp), level) << exp;
    EXPECT_EQ(levels.GetNeedExp(DioramaPlacementType::Character, 2), 30);
    // A missing level needs 0 experience, but a kind that has no levels at all, such as Coin,
    // throws.
    EXPECT_EQ(levels.GetNeedExp(DioramaPlacementType::Ornament, 2), 0);
    EXPECT_THROW(levels.GetNeedExp(DioramaPlacementType::Coin, 1), ArgumentOutOfRangeException);

    const auto type = EnumVignetteItemType::Character;
    std::vector<MaxLevel> rows;
    // Rank 3 stands in the middle, so taking the first or the last row as the highest would fail.
    // The caps are 20, 30 and 40 for ranks 1, 2 and 3.
    for (const int rank : {2, 3, 1})
        rows.push_back(
            {.Type = type, .Id = std::to_string(rank), .Rarity = 3, .Rank = rank, .Level = 10 + 10 * rank});
    Master<MaxLevelMasterData>().SetAll(rows);
    const MstMaxLevels caps;
    EXPECT_EQ(caps.GetMaxRank(type, 3), 3);
    EXPECT_EQ(caps.GetMaxLevel(type, 3), 40);
    EXPECT_EQ(caps.GetMaxLevelWithRank(type, 2), 30);
    // Rank 2 is capped at 10 + 10 * 2 = 30, so 30 is the maximum and 29 is not.
    EXPECT_TRUE(caps.IsLevelMax(type, 2, 3, 30));
    EXPECT_FALSE(caps.IsLevelMax(type, 2, 3, 29));
    // Without matching rows the highest rank and the highest level are both 1, not 0.
    EXPECT_EQ(caps.GetMaxRank(type, 1), 1);
    EXPECT_EQ(caps.GetMaxLevel(EnumVignetteItemType::Ornament, 3, 2), 1);
}

TEST_F(TableTest, PictureBooksListTheirContentsByKind) {
    const auto character = EnumVignetteItemType::Character, ornament = EnumVignetteItemType::Ornament;
    Master<PictureBookContentMasterData>().SetAll({{character, "1", "book", "wolf"},
                                                   {ornament, "2", "book", "lamp"},
                                                   {character, "3", "other", "owl"},
                                                   {character, "4", "book", "fox"},
                                                   {std::nullopt, "5", "book", "none"}});
    const MstPictureBookContents contents;
    // The ids come in table order, so wolf precedes fox; the owl belongs to another book.
    EXPECT_EQ(contents.GetCharacterIdsByPictureBookId("book"), (std::vector<std::string>{"wolf", "fox"}));
    std::vector<std::string> ids;
    for (const auto* row : contents.GetFilteredByPictureBookIds({"other", "book"})) ids.push_back(row->Id);
    // Row 3 comes from the book that is asked for first. Within the second book the characters 1
    // and 4 precede the ornament 2, and row 5, which has no kind, is left out.
    EXPECT_EQ(ids, (std::vector<std::string>{"3", "1", "4", "2"}));
    EXPECT_TRUE(contents.GetOrnamentIdsByPictureBookId("other").empty());
}

TEST_F(TableTest, ADiscoveryIsTheAreasOwnOrTheFirstAreas) {
    Master<WorldMapAreaMasterData>().SetAll(
        {{.WorldMapAreaId = "far", .AreaNo = 5}, {.WorldMapAreaId = "near", .AreaNo = 2}});
    Master<VignetteItemDiscoveryDataMasterData>().SetAll(
        {{.VignetteItemId = "lamp", .AreaId = "far"}, {.VignetteItemId = "lamp", .AreaId = "near"}});
    // The area with the lowest AreaNo wins: near has 2 and far has 5, although far is listed
    // first.
    EXPECT_EQ(MstVignetteItemDiscoveryDataList().GetYoungestAreaData("lamp")->AreaId, "near");
    // Here an area without its own row gives null, unlike the overrides below.
    EXPECT_EQ(MstVignetteItemDiscoveryDataList().GetFilteredByAreaId("lamp", "home"), nullptr);

    // The first row names no area and serves areas that have no row of their own: far gets its own
    // row, near gets this one.
    Master<OverrideVignetteItemDiscoveryDataMasterData>().SetAll(
        {{.VignetteItemId = "lamp"}, {.VignetteItemId = "lamp", .AreaId = "far"}});
    const MstOverrideVignetteItemDiscoveryData overrides;
    EXPECT_EQ(overrides.GetFilteredByAreaId("lamp", "far")->AreaId, "far");
    EXPECT_EQ(overrides.GetFilteredByAreaId("lamp", "near")->AreaId, "");

    Master<CharacterMasterData>().SetAll({{.CharacterId = "wolf", .ElementType = 4}});
    Master<VignetteDeliveryParameterMasterData>().SetAll({{.Id = "gift"}});
    const MstVignetteDeliveryParameters deliveries;
    // For a character the element is taken from its row, here 4. The ornament request with the
    // same id keeps 0, and the last check shows that the stored row was not changed.
    EXPECT_EQ(deliveries.Get("gift", EnumItemType::Character, "wolf").ElementType, 4);
    EXPECT_EQ(deliveries.Get("gift", EnumItemType::Ornament, "wolf").ElementType, 0);
    EXPECT_EQ(deliveries.Get("gift")->ElementType, 0);
}

TEST_F(TableTest, ItemsAreFoundOnlyUnderTheirKind) {
    // The row "untold" sets no kind and counts as FreeDiamond. The id "lost" has no row and must
    // not pass as that default.
    Master<ItemMasterData>().SetAll(
        {{.ItemType = EnumItemType::Ticket, .Id = "ticket", .IconId = "icon"}, {.Id = "untold"}});
    const MstItems items;
    EXPECT_EQ(items.GetIconName(EnumItemType::Ticket, "ticket"), "icon");
    EXPECT_FALSE(items.CheckItemType(EnumItemType::Coin, "ticket"));
    EXPECT_FALSE(items.CheckItemType(EnumItemType::FreeDiamond, "lost"));
    EXPECT_TRUE(items.CheckItemType(EnumItemType::FreeDiamond, "untold"));

    Master<TutorialMasterData>().SetAll({{.Id = "early", .Order = 10}, {.Id = "late", .Order = 20}});
    const MstTutorials tutorials;
    // Tutorials are compared by Order: early with 10 is achieved once late with 20 is reached, but
    // not the other way round. An id without a row is never achieved.
    EXPECT_TRUE(tutorials.IsAchieved("early", "late"));
    EXPECT_FALSE(tutorials.IsAchieved("late", "early"));
    EXPECT_FALSE(tutorials.IsAchieved("lost", "late"));
    EXPECT_TRUE(tutorials.IsFinished("early", "late"));
    // A tutorial is not finished while it is itself the one reached; the order must have moved
    // past it.
    EXPECT_FALSE(tutorials.IsFinished("late", "late"));
}

TEST_F(TableTest, ConstantsReadAsTheTypeThatIsAskedFor) {
    // The values show the forms that have to be read: spaces around a number, a list inside
    // quotes, and a map whose quotes are escaped by backslashes.
    Master<ConstMasterData>().SetAll({{"int", " 12 "},
                                      {"fraction", "1.5"},
                                      {"list", "\"[1.0,2,3]\""},
                                      {"map", R"({\"1\":1.5,\"10\":2})"},
                                      {"short", "[1,2]"},
                                      {"word", "abc"},
                                      {"nothing", ""}});
    const MstConst constants;
    EXPECT_EQ(constants.GetValue("int", 1), 12);
    // A fraction is not cut to an int; the given default 7 is returned, just as for a missing row.
    EXPECT_EQ(constants.GetValue("fraction", 7), 7);
    EXPECT_EQ(constants.GetValue("missing", 7), 7);
    EXPECT_EQ(constants.GetValueFloat("fraction", 0), 1.5f);
    // A row with an empty text is still a row, so its empty text wins over the default.
    EXPECT_EQ(constants.GetValueString("nothing", "x"), "");
    EXPECT_EQ(constants.GetValueString("missing", "x"), "x");
    EXPECT_EQ(constants.GetLtoV3("list"), Vector3(1, 2, 3));
    // Two numbers are too few for a vector, so the result is the zero vector rather than a partly
    // filled one.
    EXPECT_EQ(constants.GetLtoV3("short"), Vector3());
    EXPECT_EQ((constants.GetList<std::map<int, double>>("map")), (std::map<int, double>{{1, 1.5}, {10, 2}}));
    EXPECT_FALSE(constants.GetList<std::vector<int>>("word"));
}

TEST_F(TableTest, TheRowOfARankIsTheHighestReached) {
    std::vector<LeaderSkill> rows;
    for (const int rank : {1, 3, 5})
        rows.push_back({.Id = std::to_string(rank), .LeaderSkillId = "bell", .Rank = rank});
    Master<LeaderSkillMasterData>().SetAll(rows);
    const MstLeaderSkills skills;
    // Rows exist for ranks 1, 3 and 5. Rank 4 falls back to 3 and rank 9 to 5, while rank 0 is
    // below them all and gets a row with an empty id.
    const std::pair<int, std::string> usable[] = {{0, ""}, {1, "1"}, {4, "3"}, {5, "5"}, {9, "5"}};
    for (const auto& [rank, id] : usable) EXPECT_EQ(skills.GetUsable("bell", rank)->Id, id) << rank;
    // This lookup wants the exact rank, so 4 gives null although GetUsable finds the row of rank
    // 3.
    EXPECT_EQ(skills.GetSpecificLeaderSKillText("bell", 4), nullptr);
    EXPECT_EQ(skills.GetNextObtainableLeaderSkillRank("bell", 3), 5);
    // Nothing lies above the highest rank, 5, which is told by an empty optional and not by a
    // number.
    EXPECT_EQ(skills.GetNextObtainableLeaderSkillRank("bell", 5), std::nullopt);
    EXPECT_FALSE(skills.CanObtainLeaderSkill("drum"));
}

TEST_F(TableTest, EnemiesAreStrengthenedByDungeonElseQuestElseSection) {
    Master<EnemyMultiplierTargetMasterData>().SetAll({
        {.Id = "a", .MainDungeonId = "d", .MultiplierValueIdForNormal = "weak", .DifficultyLevel = 3},
        {.Id = "b", .MainDungeonId = "d", .MultiplierValueIdForNormal = "strong", .DifficultyLevel = 6},
        {.Id = "c", .SectionId = "s", .MultiplierValueIdForBoss = "strong", .DifficultyLevel = 1},
    });
    Master<EnemyMultiplierValueMasterData>().SetAll(
        {{.Id = "weak", .HpMultiplier = 2}, {.Id = "strong", .HpMultiplier = 5}});
    const MstEnemyMultiplierTarget targets;
    const auto pick = [&](const char* dungeon, const char* section, int level) {
        const auto* row =
            EnemyMultiplierTargetPicker::PickEnemyMultiplierTarget(&targets, dungeon, "", section, level);
        return row ? row->Id : "none";
    };
    // Among the rows of the dungeon the highest level not above the given one is taken: 5 gives a
    // (3) and 6 gives b (6).
    EXPECT_EQ(pick("d", "s", 5), "a");
    EXPECT_EQ(pick("d", "s", 6), "b");
    // Level 2 is below both dungeon rows, so the search goes on to the section, whose row starts
    // at 1.
    EXPECT_EQ(pick("d", "s", 2), "c");
    EXPECT_EQ(pick("", "x", 9), "none");

    const auto status = EnemyMultiplierStatus::CreateParam("d", "", "", 4);
    // Level 4 picks row a, which leads to "weak" for normal enemies. It names no value for a boss,
    // hence the null below.
    EXPECT_EQ(status.GetStatus(EnumEnemyType::Normal)->HpMultiplier, 2);
    EXPECT_EQ(status.GetStatus(EnumEnemyType::Boss), nullptr);
}

TEST_F(TableTest, FestivalBonusesAddUpAtTheBestRank) {
    const DateTime start(2024, 5, 1), end(2024, 5, 31);
    using Row = EventHarvestFestivalSpecialCharacter;
    Master<EventHarvestFestivalSpecialCharacterMasterData>().SetAll({
        Row{.Id = "1",
            .EventSummaryId = "e",
            .CharacterId = "c",
            .ItemCountBonusRate = 1.1,
            .Rank = 1,
            .StartAt = start,
            .EndAt = end},
        Row{.Id = "2",
            .EventSummaryId = "e",
            .CharacterId = "c",
            .ItemCountBonusRate = 1.3,
            .Rank = 3,
            .StartAt = start,
            .EndAt = end},
        Row{.Id = "3",
            .EventSummaryId = "e",
            .CharacterId = "f",
            .ItemCountBonusRate = 1.125,
            .StartAt = start,
            .EndAt = end},
    });
    // Builds a team from pairs of character id and rank and asks for its rate at the given time.
    const auto rate = [&](std::vector<std::pair<std::string, int>> team, DateTime when) {
        std::vector<UserCharacter> characters;
        for (const auto& [id, rank] : team) characters.push_back({.CharacterId = id, .Rank = rank});
        return MstEventHarvestFestivalSpecialCharacters().GetItemCountBonusRate(characters, Utc(when), "e");
    };
    // Rank 2 has reached the row of rank 1 but not that of rank 3, so the rate is 1.1.
    EXPECT_DOUBLE_EQ(rate({{"c", 2}}, start), 1.1);
    // Only the part above 1 is added for each member: 1 + 0.3 + 0.3 = 1.6, not 1.3 * 1.3. The end
    // time itself still counts.
    EXPECT_DOUBLE_EQ(rate({{"c", 3}, {"c", 3}}, end), 1.6);
    EXPECT_DOUBLE_EQ(rate({{"c", 0}}, start), 1);
    // The stored 1.125 comes out with two decimals, as 1.12 and not 1.13.
    EXPECT_DOUBLE_EQ(rate({{"f", 1}}, start), 1.12);
    EXPECT_DOUBLE_EQ(rate({{"c", 3}}, DateTime(2024, 6, 1)), 1);
}

TEST_F(TableTest, StaminaCampaignsCountInTheirAreas) {
    const DateTime start(2024, 5, 1), end(2024, 5, 31);
    Master<CampaignMasterData>().SetAll({{.CampaignType = EnumCampaignType::Stamina,
                                          .Id = "s",
                                          .CampaignTarget1 = "A, B,C",
                                          .CampaignValue = "2",
                                          .StartAt = start,
                                          .EndAt = end},
                                         {.CampaignType = EnumCampaignType::Stamina,
                                          .Id = "t",
                                          .CampaignTarget1 = "D",
                                          .CampaignValue = "half",
                                          .StartAt = start,
                                          .EndAt = end}});
    const MstCampaign campaigns;
    // A fraction of 1 means no discount. B gets none because its entry in the list begins with a
    // space, D because "half" is no number, and E because no campaign names it.
    const std::pair<std::string, int> fractions[] = {{"A", 2}, {"B", 1}, {"C", 2}, {"D", 1}, {"E", 1}};
    for (const auto& [area, fraction] : fractions) {
        EXPECT_EQ(campaigns.GetStaminaDiscountFraction(Utc(end), area), fraction) << area;
    }
    // This lookup does find the campaign for B, in contrast to the discount above.
    EXPECT_EQ(campaigns.GetByAreaId("B", Utc(start)).size(), 1u);
    // The campaign still runs at its end time, as the discounts show; the smallest step after it
    // is too late.
    EXPECT_FALSE(campaigns.NowCampaign(EnumCampaignType::Stamina, Utc(end) + TimeSpan(1)));
}

}  // namespace
}  // namespace game::data
