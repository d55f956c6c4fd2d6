/*
 * Runs the master data manager against a release folder that the tests write themselves. A test
 * writes JSON files, loads them and then reads the rows back through the global tables. Loading
 * answers with the names of the files that failed, so an empty list means success, even when
 * single rows were left out. Finish runs a manager task to its end, which lets the later tests
 * load again, reload one table or change the release between two loads. The last test needs no
 * manager and checks only how row types and file names map to each other.
 */
#include <gtest/gtest.h>

#include "data/master/Mst.h"
#include "data/rows/AllRows.h"
#include "tests/data/master/ReleaseFolder.h"

namespace game::data {
namespace {

class MasterDataManagerTest : public testing::Test {
protected:
    // A destructor's body runs before the members go, so the manager is destroyed while the
    // release folder is still held.
    ~MasterDataManagerTest() override { MasterDataManager::Destroy(); }

    // Asks for the instance on each call, so no test keeps a reference past Destroy.
    MasterDataManager& Manager() { return *MasterDataManager::GetInstance(); }
    Ref<test::ReleaseFolder> _release = New<test::ReleaseFolder>();
};

TEST_F(MasterDataManagerTest, LoadsEncryptedFilesIntoTheirTables) {
    // Three rows go in and two are counted, because a row with an empty key is left out. The
    // lower-case trainingtype must still reach its field, and the Unknown key must not spoil the
    // row.
    _release->Write("master_characters.json", R"([
        {"CharacterId": "hare", "ElementType": 4, "trainingtype": 1, "Unknown": [1]},
        {"CharacterId": "", "ElementType": 1}, {"CharacterId": "fox"}])");
    // The Json field holds a second document as text. Its MapPath ends up on the row, but its Id
    // "x" does not replace the outer "meadow".
    _release->Write("master_map_resources.json",
                    R"([{"Id": "meadow", "Json": "{\"Id\":\"x\",\"MapPath\":\"Maps\"}"}])");
    // The key of this table joins both fields: "a" and "b" are found as "ab".
    _release->Write("master_override_map_resources.json",
                    R"([{"Id": "a", "SubBiomeName": "b", "Json": "{}"}])");
    // Rows are keyed by MainDungeonId here, not by Id, so both have the key "d" and the later one,
    // with level 2, wins.
    _release->Write(
        "master_main_dungeon_parameters.json",
        R"([{"Id": "1", "MainDungeonId": "d", "Level": 1}, {"Id": "2", "MainDungeonId": "d", "Level": 2}])");
    // The number Count serves as the key in text form, "3"; the row without it is dropped.
    _release->Write("master_paid_recovery_staminas.json",
                    R"([{"Count": 3, "DiamondNum": 50}, {"DiamondNum": 9}])");
    EXPECT_EQ(_release->Load(), std::vector<std::string>());

    const auto& characters = Master<CharacterMasterData>();
    EXPECT_EQ(characters.Count(), 2);
    EXPECT_EQ(characters.Get("hare")->Element(), EnumElementType::Red);
    EXPECT_TRUE(characters.Get("hare")->IsExpCharacter());
    // A missing character gives the shared Empty row, so callers may read it without a null check.
    // Skill sequences, checked at the end of this test, give nullptr instead.
    EXPECT_EQ(characters.Get("wolf"), &Character::Empty);
    EXPECT_EQ(Master<MapResourceMasterData>().Get("meadow")->MapPath, "Maps");
    EXPECT_FALSE(Master<OverrideMapResourceMasterData>().Get("ab")->IsEmpty());
    EXPECT_EQ(Master<MainDungeonParamMasterData>().Get("d")->Level, 2);
    EXPECT_EQ(Master<PaidRecoveryStaminaMasterData>().Get("3")->DiamondNum, 50);
    EXPECT_EQ(Master<PaidRecoveryStaminaMasterData>().Count(), 1);
    EXPECT_EQ(Master<SkillSequenceMasterData>().Get("none"), nullptr);
}

TEST_F(MasterDataManagerTest, ABrokenFileIsNamedAndTriedAgain) {
    _release->Write("master_items.json", R"([{"Id": "coin"}])");
    // These bytes go in as they are, so the file exists but can't be decrypted.
    _release->WriteEncrypted("master_skills.json", BytesOf("not encrypted"));
    const std::vector<std::string> broken{"master_skills.json"};
    EXPECT_EQ(_release->Load(), broken);
    // One broken file doesn't hold back the others.
    EXPECT_EQ(Master<ItemMasterData>().Count(), 1);
    // The failed file isn't marked as loaded: a plain LoadAsync tries it again and names it again
    // until its content is mended.
    EXPECT_EQ(_release->Finish(Manager().LoadAsync()), broken);

    _release->Write("master_skills.json", R"([{"SkillId": "pounce"}])");
    EXPECT_EQ(_release->Finish(Manager().LoadAsync()), std::vector<std::string>());
    EXPECT_FALSE(Master<SkillMasterData>().Get("pounce")->IsEmpty());
}

TEST_F(MasterDataManagerTest, ARowThatCannotBeBuiltUpIsLeftOut) {
    // The first row lacks an item type and a group; only the second reaches the table and its
    // group list.
    _release->Write("master_stage_drops.json",
                    R"([{"Id": "odd"}, {"Id": "coin", "ItemType": 4, "GroupId": "g"}])");
    // Text that doesn't parse costs only the row that has it, so "b" still loads.
    _release->Write("master_enemies.json",
                    R"([{"EnemyId": "a", "PopBiomeRate": "no JSON"}, {"EnemyId": "b"}])");
    // Broken JSON and no JSON at all both drop the row; an empty object is enough to keep it, so
    // one of three remains.
    _release->Write("master_map_resources.json",
                    R"([{"Id": "torn", "Json": "{no"}, {"Id": "none"}, {"Id": "whole", "Json": "{}"}])");
    _release->Write(
        "master_gimmicks.json",
        R"([{"GimmickId": "a", "TriggerParam": "{no"}, {"GimmickId": "b", "TriggerParam": "{\"Label\":\"lever\"}"}])");
    // Rows left out don't make their file a broken one.
    EXPECT_EQ(_release->Load(), std::vector<std::string>());
    EXPECT_TRUE(Master<StageDropMasterData>().Get("odd")->IsEmpty());
    EXPECT_EQ(Master<StageDropMasterData>().GetGroup("g").size(), 1u);
    EXPECT_FALSE(Master<EnemyMasterData>().Get("b")->IsEmpty());
    EXPECT_EQ(Master<EnemyMasterData>().Count(), 1);
    EXPECT_EQ(Master<MapResourceMasterData>().Count(), 1);
    EXPECT_TRUE(Master<GimmickMasterData>().Get("a")->IsEmpty());
    EXPECT_EQ(Master<GimmickMasterData>().Get("b")->STriggerParam(), "lever");
}

TEST_F(MasterDataManagerTest, ReloadsATableByItsFileName) {
    _release->Write("master_tutorial_tipses.json", R"([{"Id": "first"}])");
    _release->Load();
    // Kept across the reloads below to check that the pointer outlives the change of rows.
    const auto* first = Master<TutorialTipsMasterData>().Get("first");
    _release->Write("master_tutorial_tipses.json", R"([{"Id": "second"}])");
    const auto reload = [&](const char* fileName, bool force) {
        _release->Finish(Manager().LoadSingleMasterDataByFileName(fileName, force));
        return Master<TutorialTipsMasterData>().ContainsKey("second");
    };
    // The table is already loaded, so without force the new file isn't read. The forced reload has
    // to come last, as "second" would stay in the table and hide the result of the other two
    // calls.
    EXPECT_FALSE(reload("master_tutorial_tipses.json", false));
    // A name that belongs to no table does no harm, even with force.
    EXPECT_FALSE(reload("master_unknown_things.json", true));
    EXPECT_TRUE(reload("master_tutorial_tipses.json", true));
    EXPECT_EQ(first->Id, "first") << "a row stays readable after the next load";
}

TEST_F(MasterDataManagerTest, RowsOfAnEarlierReleaseDontCountAsTheNewOnes) {
    _release->Write("master_items.json", R"([{"Id": "old"}])");
    _release->Load();
    Manager().Binding(_release->manifest);
    // Begins under the old hash and is left unfinished while the release changes.
    const auto late = Manager().LoadAsync();
    _release->manifest.hash = "123456";
    _release->Write("master_items.json", R"([{"Id": "new"}])");
    // Whatever late still has to do, the loop below lets it do under the new binding.
    Manager().Binding(_release->manifest);
    while (!late.IsCompleted()) FrameLoop::RunFrame(0.01f);
    // If the rows from late counted as loaded for the new release, this load would skip the file
    // and "new" would be missing.
    EXPECT_EQ(_release->Finish(Manager().LoadAsync()), std::vector<std::string>());
    EXPECT_TRUE(Master<ItemMasterData>().ContainsKey("new"));
}

TEST_F(MasterDataManagerTest, ANewManagerBeginsWithEmptyTables) {
    _release->Write("master_items.json", R"([{"Id": "coin"}])");
    _release->Load();
    // This reference keeps the old manager alive past Destroy, so the lookup below proves that
    // tables come from the new one.
    const auto old = Ref<MasterDataManager>::Share(MasterDataManager::GetInstance());  // a task may hold it
    MasterDataManager::Destroy();
    EXPECT_FALSE(Master<ItemMasterData>().ContainsKey("coin"));
}

TEST(MasterFileNames, FollowTheRows) {
    // Names go from camel case to a prefixed snake-case plural, with the prefix depending on the
    // row type. The way back accepts a name without a prefix, and undoes plurals such as "tipses"
    // and "enemies". It isn't a full inverse: LocalizedText is stored as texts, which comes back
    // as "Text".
    const std::pair<std::string, std::string> files[] = {
        {MasterFineNameGetter::GetFileName<LocalizedText>(), "master_texts.json"},
        {MasterFineNameGetter::GetFileName<TitleTheme>(), "opr_title_themes.json"},
        {MasterFineNameGetter::GetFileName<StoreProduct>(), "mst_store_products.json"},
        {MasterFineNameGetter::GetFileName<Enemy>(), "master_enemies.json"},
        {MasterFineNameGetter::GetFileName<BuffVfx>(), "master_buff_vfxes.json"},
        {MasterFineNameGetter::GetFileName<InGameTutorialQuest>(), "master_in_game_tutorial_quests.json"},
        {MasterTypeNameGetter::GetTypeNameFromFileName("master_texts.json"), "Text"},
        {MasterTypeNameGetter::GetTypeNameFromFileName("master_tutorial_tipses.json"), "TutorialTips"},
        {MasterTypeNameGetter::GetTypeNameFromFileName("opr_title_themes.json"), "TitleTheme"},
        {MasterTypeNameGetter::GetTypeNameFromFileName("characters.json"), "Character"},
        {MasterTypeNameGetter::GetTypeNameFromFileName("master_enemies.json"), "Enemy"},
    };
    for (const auto& [made, expected] : files) EXPECT_EQ(made, expected);
}

}  // namespace
}  // namespace game::data
