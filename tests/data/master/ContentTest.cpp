#include <gtest/gtest.h>

#include <regex>
#include <set>

#include "data/master/CharacterAccessors.h"
#include "data/master/ConstAccessors.h"
#include "data/master/EnemyAccessors.h"
#include "data/master/TableInfo.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/AllRows.h"
#include "platform/file/Directory.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/text/Text.h"
#include "server/game/TableFile.h"
#include "tests/data/master/ReleaseFolder.h"

namespace game::data {
namespace {

// Collects every row that refers to nothing.
class References {
public:
    // The texts that a row's field holds are keys of the target.
    template <class Target, class Source, class Field>
    References& Check(Field field) {
        for (const auto& row : Master<Source>().GetAll()) {
            for (const auto& id : Texts(std::invoke(field, row))) {
                if (!id.empty() && !Master<Target>().ContainsKey(id)) Report<Source>(row, id);
            }
        }
        return *this;
    }
    template <class Source, class Field>
    References& CheckAmong(Field field, const std::set<std::string>& known) {
        for (const auto& row : Master<Source>().GetAll()) {
            for (const auto& id : Texts(std::invoke(field, row))) {
                if (!id.empty() && !known.contains(id)) Report<Source>(row, id);
            }
        }
        return *this;
    }
    template <class Source>
    void Report(const typename Source::Row& row, const std::string& what) {
        std::ostringstream text;
        text << row;
        broken += std::string(TypeOf<typename Source::Row>().Name()) + " refers to \"" + what +
                  "\": " + text.str().substr(0, 160) + "\n";
    }

    std::string broken;

private:
    static std::vector<std::string> Texts(const std::string& id) { return {id}; }
    static std::vector<std::string> Texts(const std::vector<std::string>& ids) { return ids; }
};

class ContentTest : public testing::Test {
protected:
    ContentTest() { _failedFiles = _release->LoadTables("content/master"); }
    ~ContentTest() override { MasterDataManager::Destroy(); }

    Ref<test::ReleaseFolder> _release = New<test::ReleaseFolder>();
    std::vector<std::string> _failedFiles;
};

TEST_F(ContentTest, EveryFileHasATableThatKeepsAllOfItsRows) {
    EXPECT_EQ(_failedFiles, std::vector<std::string>());
    const std::set<std::string> theServersAlone = {"master_friend_battle_challenger_rewards.json",
                                                   "master_map_gimmicks.json", "master_shops.json",
                                                   "master_trades.json"};
    std::map<std::string, int> kept;
    for (const auto& table : MasterTableInfos())
        kept[MasterFineNameGetter::GetFileName(table.row.Name())] =
            MasterDataManager::GetInstance()->Find(table.row).Count();
    for (const auto& path : Directory::GetFiles("content/master", "*.json")) {
        const std::string name(Path::FileName(path));
        if (theServersAlone.contains(name)) continue;
        EXPECT_EQ(kept[name], static_cast<int>(ReadJson<Value::List>(server::ReadTable(path)).size()))
            << name;
    }
}

TEST_F(ContentTest, NoRowRefersToNothing) {
    References references;
    // Characters and ornaments
    references.Check<CharacterParameterMasterData, CharacterMasterData>(&Character::ParameterId)
        .Check<StageDropMasterData, CharacterMasterData>(&Character::StageDropId)
        .Check<DioramaMasterData, CharacterMasterData>(&Character::DioramaId)
        .Check<CharacterMasterData, ElementCharacterMasterData>(&ElementCharacter::CharacterId)
        .Check<DioramaMasterData, ElementCharacterMasterData>(&ElementCharacter::DioramaId)
        .Check<NormalAttackSkillMasterData, CharacterParameterMasterData>(&CharacterParameter::NormalAttackId)
        .Check<SkillMasterData, CharacterParameterMasterData>(&CharacterParameter::DefaultSkillId)
        .Check<SkillMasterData, CharacterParameterMasterData>(&CharacterParameter::SkillId)
        .Check<SkillMasterData, CharacterParameterMasterData>(&CharacterParameter::EnhancedSkillId)
        .Check<SkillMasterData, CharacterParameterMasterData>(&CharacterParameter::SpecialSkillId)
        .Check<BuffMasterData, OrnamentMasterData>(&Ornament::BuffIds)
        .Check<BuffMasterData, OrnamentMasterData>(&Ornament::EnhancedBuffIdsRank2)
        .Check<BuffMasterData, OrnamentMasterData>(&Ornament::EnhancedBuffIdsRank7)
        .Check<ItemMasterData, AmountConvertItemMasterData>(&AmountConvertItem::ItemId)
        .Check<ItemMasterData, AmountConvertItemMasterData>(&AmountConvertItem::BaseItemId);

    // Skills
    std::set<std::string> sequences;
    for (const auto& group : Master<SkillSequenceGroupMasterData>().GetAll()) {
        sequences.insert(group.SkillSequenceId);
        if (!Master<SkillSequenceMasterData>().ContainsKey(group.SkillSequenceId))
            references.Report<SkillSequenceGroupMasterData>(group, group.SkillSequenceId);
        if (!Master<SkillObjectActionBehaviorMasterData>().ContainsKey(group.FireBehaviorId) &&
            !Master<SkillCharacterMoveBehaviorMasterData>().ContainsKey(group.FireBehaviorId) &&
            !Master<SkillAdditionalVisualBehaviorMasterData>().ContainsKey(group.FireBehaviorId))
            references.Report<SkillSequenceGroupMasterData>(group, group.FireBehaviorId);
    }
    const auto sequencesOf = [](const Skill& skill) {
        std::vector<std::string> ids;
        for (const auto& each : skill.Sequences) ids.push_back(each.SkillSequenceId);
        return ids;
    };
    references.CheckAmong<SkillMasterData>(sequencesOf, sequences)
        .CheckAmong<NormalAttackSkillMasterData>(&NormalAttackSkill::SkillSequenceId, sequences)
        .Check<SkillObjectActionEffectMasterData, SkillObjectActionBehaviorMasterData>(
            &SkillObjectActionBehavior::ActionEffectId0)
        .Check<SkillBehaviorVisualMasterData, SkillObjectActionBehaviorMasterData>(
            &SkillObjectActionBehavior::VisualId)
        .Check<BuffMasterData, SkillObjectActionEffectMasterData>(&SkillObjectActionEffect::Buffid0)
        .Check<BuffMasterData, BuffMasterData>(&Buff::ChildBuffIds)
        .Check<BuffMasterData, BuffMasterData>(&Buff::ChainBuffIds)
        .Check<BuffVFXMasterData, BuffMasterData>(&Buff::VfxId)
        .Check<BuffMasterData, LeaderSkillMasterData>([](const LeaderSkill& skill) {
            std::vector<std::string> ids;
            for (const auto& effect : skill.EffectArray) ids.push_back(effect.BuffId);
            return ids;
        });

    // Enemies, breakables and what they drop
    std::set<std::string> biomes{""};
    for (const auto& biome : Master<BiomeMasterData>().GetAll()) biomes.insert(biome.BiomeName);
    const auto biomesOf = [](const auto& row) {
        std::vector<std::string> names;
        for (const auto& [name, rate] : row.BI.PopBiomeRateMap) names.push_back(name);
        return names;
    };
    references.Check<CharacterMasterData, EnemyMasterData>(&Enemy::CharacterId)
        .Check<SkillMasterData, EnemyMasterData>(&Enemy::SkillId)
        .CheckAmong<EnemyMasterData>(biomesOf, biomes)
        .CheckAmong<FieldBreakableMasterData>(biomesOf, biomes)
        .Check<StageDropMasterData, FieldBreakableMasterData>(&FieldBreakable::StageDropGroupId)
        .Check<OrnamentMasterData, FieldBreakableMasterData>(&FieldBreakable::OrnamentId)
        .Check<WorldMapAreaMasterData, FieldBreakableMasterData>(&FieldBreakable::PopArea);
    for (const auto& drop : Master<StageDropMasterData>().GetAll()) {
        const bool isKnown = drop.DropItemType == DropItemType::Character
                                 ? Master<CharacterMasterData>().ContainsKey(drop.DropItemId)
                             : drop.DropItemType == DropItemType::Ornament
                                 ? Master<OrnamentMasterData>().ContainsKey(drop.DropItemId)
                                 : Master<ItemMasterData>().ContainsKey(drop.DropItemId);
        if (!isKnown) references.Report<StageDropMasterData>(drop, drop.DropItemId);
    }

    // The world
    references.Check<WorldMapAreaMasterData, AreaListMasterData>(&AreaList::AreaId)
        .Check<WorldMapAreaMasterData, WorldMapSectionMasterData>(&WorldMapSection::AreaId)
        .Check<WorldMapAreaMasterData, BiomeMasterData>(&Biome::AreaId)
        .Check<WorldMapAreaMasterData, MainDungeonMasterData>(&MainDungeon::AreaId)
        .Check<WorldMapSectionMasterData, MainDungeonMasterData>(&MainDungeon::SectionId)
        .Check<MainDungeonParamMasterData, MainDungeonMasterData>(&MainDungeon::Id)
        .Check<MainDungeonMasterData, MainDungeonParamMasterData>(&MainDungeonParameter::MainDungeonId)
        .Check<MainDungeonMasterData, MainDungeonParamMasterData>(
            &MainDungeonParameter::NextMainDungeonParameterId)
        .Check<EnemyMasterData, MainDungeonParamMasterData>(&MainDungeonParameter::MasterEnemyId)
        .Check<MapResourceMasterData, MainDungeonParamMasterData>(&MainDungeonParameter::MapResourceIds)
        .Check<MapGenerateConfigMasterData, MainDungeonParamMasterData>(&MainDungeonParameter::ConfigId)
        .CheckAmong<MainDungeonParamMasterData>(&MainDungeonParameter::BiomeName, biomes)
        .Check<MapResourceMasterData, MapBgmMasterData>(&MapBgm::MapResourceId);

    // Texts
    references.Check<TextMasterData, CharacterMasterData>(&Character::NameTextId)
        .Check<TextMasterData, CharacterMasterData>(&Character::DescriptionTextId)
        .Check<TextMasterData, OrnamentMasterData>(&Ornament::NameTextId)
        .Check<TextMasterData, OrnamentMasterData>(&Ornament::DescriptionTextId)
        .Check<TextMasterData, ItemMasterData>(&Item::NameTextId)
        .Check<TextMasterData, ItemMasterData>(&Item::DescriptionTextId)
        .Check<TextMasterData, SkillMasterData>(&Skill::SkillNameTextId)
        .Check<TextMasterData, SkillMasterData>(&Skill::SkillDescriptionTextId)
        .Check<TextMasterData, BuffMasterData>(&Buff::BuffDescriptionTextId)
        .Check<TextMasterData, MainDungeonMasterData>(&MainDungeon::LocalizeId)
        .Check<TextMasterData, AreaListMasterData>(&AreaList::AreaNameTextId)
        .Check<TextMasterData, ClueMasterData>(&Clue::NameTextId)
        .Check<TextMasterData, ClueMasterData>(&Clue::DetailTextId)
        .Check<TextMasterData, SurveyPointGradeMasterData>(&SurveyPointGrade::Description_text_id)
        .Check<TextMasterData, CharacterRankContentReleaseMasterData>(
            &CharacterRankContentRelease::ContentNameTextId);
    EXPECT_EQ(references.broken, "");
}

// The places for values and the marks in a text, as "{0}" and "<b>", in their alphabetical order.
std::vector<std::string> PlacesIn(const std::string& text) {
    static const std::regex place("\\{\\d|<[^>]*>");
    std::vector<std::string> places;
    for (std::sregex_iterator found(text.begin(), text.end(), place), end; found != end; ++found)
        places.push_back(found->str());
    std::ranges::sort(places);
    return places;
}

TEST(Languages, EachHasEveryTextWithItsPlaces) {
    const auto rows = ReadJson<std::vector<Text>>(File::ReadAllText("content/master/master_texts.json"));
    const auto table = [&](const std::string& code) {
        auto texts =
            ReadJson<PropertyMap>(File::ReadAllText("content/strings/DebugLocalization/" + code + ".json"));
        for (const auto& row : rows) texts["row " + row.Id] = row.In(code);
        return texts;
    };
    const auto english = table("en");
    for (const auto& locale : ReadJson<Value::List>(File::ReadAllText("content/strings/locales.json"))) {
        const auto code = locale["Code"].ToText();
        const auto texts = table(code);
        EXPECT_EQ(texts.Count(), english.Count()) << code;
        for (const auto& [key, text] : english) {
            const auto* own = texts.Find(key);
            if (!own || own->ToText().empty() != text.ToText().empty()) {
                ADD_FAILURE() << code << " lacks " << key;
            } else {
                EXPECT_EQ(PlacesIn(own->ToText()), PlacesIn(text.ToText())) << code << ": " << key;
            }
        }
    }
}

// The string table hides the row of the same name.
TEST(Languages, NoTextStandsInBothTables) {
    const auto texts = ReadJson<PropertyMap>(File::ReadAllText("content/strings/DebugLocalization/en.json"));
    for (const auto& row : ReadJson<std::vector<Text>>(File::ReadAllText("content/master/master_texts.json")))
        EXPECT_FALSE(texts.Contains(row.Id)) << row.Id;
}

// "4 h left", not "0 d 4 h left".
TEST(Languages, NoTimeBeginsWithNoDays) {
    for (const auto& locale : ReadJson<Value::List>(File::ReadAllText("content/strings/locales.json"))) {
        auto texts = ReadJson<PropertyMap>(
            File::ReadAllText("content/strings/DebugLocalization/" + locale["Code"].ToText() + ".json"));
        for (const char* key : {"txt_dig_mileage_remain_time", "txt_daily_reward_remain_time",
                                "cmn_rotation_pvp_rest_day_time", "cmn_simple_time_remaining_days"}) {
            const auto text = texts[key].ToText();
            EXPECT_EQ(Format(text, 0, 4).find('0'), std::string::npos) << text;
            EXPECT_NE(Format(text, 12, 4).find("12"), std::string::npos) << text;
        }
    }
}

// What the game takes for granted.
TEST_F(ContentTest, TheWorldCanBePlayed) {
    const MstConst constants;
    EXPECT_GT(constants.GetValue("CHARACTER_INVENTORY_LIMIT"), 0);
    EXPECT_GT(constants.GetValue("ORNAMENT_INVENTORY_LIMIT"), 0);
    EXPECT_TRUE(Master<BiomeMasterData>().ContainsKey(constants.GetValueString("DEFAULT_BIOME_ID")));
    EXPECT_TRUE(
        Master<WorldMapSectionMasterData>().ContainsKey(constants.GetValueString("DEFAULT_SECTION_ID")));
    EXPECT_TRUE(Master<DioramaMasterData>().ContainsKey(
        constants.GetValueString(MstConstKeyDef::DEFAULT_DIORAMA_ID)));
    EXPECT_TRUE(
        Master<MainDungeonMasterData>().ContainsKey(constants.GetValueString("LAST_MAIN_DUNGEON_ASSET_KEY")));
    EXPECT_TRUE(Master<MainDungeonMasterData>().ContainsKey(
        constants.GetValueString(MstConstKeyDef::EVENT_AREA_TRIGGER_MAINDUNGEON_ID)));
    EXPECT_FALSE(
        (constants.GetValueConvertedJson<std::map<int, double>>(MstConstKeyDef::SURVEY_POINT_COMBO_RATE))
            .empty());
    EXPECT_NE(constants.GetLtoV3(MstConstKeyDef::TUTORIAL_CLOUD_POSITION), Vector3());

    for (const auto& row : Master<CharacterParameterMasterData>().GetAll()) {
        EXPECT_TRUE(row.MinHP && row.MinAttack && row.MinDefense && row.MinWisdom && row.MinSpeed &&
                    row.MinLuck)
            << row.ParameterId;
    }
    for (const auto& row : Master<GrowthGroupMasterData>().GetAll()) EXPECT_EQ(row.GrowthRates.size(), 4u);
    for (const auto& row : Master<WorldMapAreaMasterData>().GetAll()) EXPECT_TRUE(row.StartAt && row.EndAt);
    for (const auto& row : Master<MainDungeonParamMasterData>().GetAll())
        EXPECT_EQ(row.Id, row.MainDungeonId);
    for (const auto& row : Master<MapResourceMasterData>().GetAll()) EXPECT_TRUE(row.BI) << row.Id;

    // Every level that a character can reach has its experience and its growth.
    const int highest = MstMaxLevels().GetMaxLevel(EnumVignetteItemType::Character, 3);
    EXPECT_GT(MstLevelGroups().GetNeedExp(DioramaPlacementType::Character, highest), 0);
    EXPECT_EQ(Master<GrowthGroupMasterData>().GetRate(StatusCurveType::Slow, 3, highest), 1);
    // Beyond the table's end an enemy would be as weak as a newcomer.
    constexpr int c_mostFloorsBelow = 2;
    for (const auto& row : Master<MainDungeonParamMasterData>().GetAll()) {
        const int level = row.MasterEnemyLevel + c_mostFloorsBelow;
        EXPECT_GT(Master<GrowthGroupMasterData>().GetRate(StatusCurveType::Slow, 0, level), 0) << row.Id;
    }
    EXPECT_EQ(MstMainDungeons().GetLatestNormalMainDungeon()->Id, "MD_303_003");
}

// Whoever adds a round needs all of them.
TEST_F(ContentTest, EachRoundOfTheSeaHasItsIslandsLevelsAndSigns) {
    std::set<int> rounds, known;
    std::set<std::string> islands;
    std::set<std::pair<std::string, int>> visits;
    for (const auto& island : Master<MainDungeonMasterData>().GetAll()) {
        const int round = static_cast<int>(island.DifficultyLevel);
        rounds.insert(round);
        islands.insert(island.AssetKey);
        visits.emplace(island.AssetKey, round);
    }
    for (const auto& level : Master<DifficultyLevelMasterData>().GetAll()) known.insert(int(level.Level));
    EXPECT_EQ(known, rounds);
    EXPECT_EQ(visits.size(), islands.size() * rounds.size()) << "each island is there in each round";
    const auto buttons =
        File::ReadAllText("content/Prefabs/UI/OutGame/WorldMap/UI_Parts_DifficultySelectionTab.json");
    for (const int round : rounds) {
        const auto number = std::to_string(round);
        EXPECT_TRUE(buttons.find("\"sea_danger_" + number + "\"") != std::string::npos) << number;
        EXPECT_TRUE(round == 1 ||
                    File::Exists("content/Image/SeaDangerLevel/UI_SeaDangerLevel0" + number + ".svg"))
            << number;
        for (const auto& section : Master<WorldMapSectionMasterData>().GetAll())
            EXPECT_TRUE(section.AddDungeonLevelList.find("\"" + number + "\"") != std::string::npos)
                << section.Id << " in round " << number;
    }
}

// Plans look there for the element of the sea, and an opened cloud for its name.
TEST_F(ContentTest, EachWaterHasItsBiomesInTheTable) {
    for (const auto& area : Master<WorldMapAreaMasterData>().GetAll()) {
        const auto water = ReadJsonFile<Value>("content/Prefabs/World/" + area.ModelName + ".json");
        int count = 0;
        for (const auto& part : *water["children"].As<Value::List>()) {
            if (part["name"].ToText() != "Biomes") continue;
            for (const auto& biome : *part["children"].As<Value::List>()) {
                const auto id = biome["values"]["_id"].ToText();
                EXPECT_TRUE(MstBiomes().Get(id, area.WorldMapAreaId)) << area.WorldMapAreaId << ": " << id;
                ++count;
            }
        }
        EXPECT_GT(count, 0) << area.ModelName;
    }
}

}  // namespace
}  // namespace game::data
