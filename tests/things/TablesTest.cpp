#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "data/rows/ProgressionRows.h"
#include "data/rows/SkillBehaviorRows.h"
#include "framework/settings/ModelResources.h"
#include "platform/file/File.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/check/ContentCheck.cpp"
#include "tools/check/Distances.cpp"
#include "tools/check/NeverMet.cpp"
#include "tools/check/Spelling.cpp"

namespace content {
namespace {

using game::EnumElementType;
using testing::ElementsAre;

TEST(Tables, NameOnlyWhatThereIs) { EXPECT_THAT(FindMistakes("content"), ElementsAre()); }

TEST(Texts, AreSpeltAsTheirReadersDo) { EXPECT_THAT(FindMisspelt("content"), ElementsAre()); }

TEST(Tables, NothingOnTheSeaStandsInAnother) { EXPECT_THAT(FindCollisions("content"), ElementsAre()); }

TEST(Tables, WhoPlaysLongEnoughMeetsWhatTheGameCanShow) { EXPECT_THAT(FindNeverMet("."), ElementsAre()); }

TEST(Tables, TheMapHasTheFiguresThatNoRowNames) {
    std::vector<std::string> models{game::ModelResources::Itm_Coin_base};
    for (const auto element : {EnumElementType::Green, EnumElementType::Blue, EnumElementType::Brown,
                               EnumElementType::Red, EnumElementType::Yellow, EnumElementType::Purple}) {
        models.push_back(game::WorldMapResources::SearchQuestModelPath(element));
        models.push_back(game::WorldMapResources::RewardQuestModelPath(element));
    }
    for (const auto& model : models)
        EXPECT_TRUE(platform::File::Exists("content/" + model + ".json")) << model;
}

// Or a mission that is done seems to come again.
TEST(Tables, NoTwoMissionsHaveTheSameWords) {
    std::set<std::string> titles;
    for (const auto& mission :
         game::ReadJsonFile<std::vector<game::data::Mission>>("content/master/master_missions.json"))
        EXPECT_TRUE(titles.insert(mission.TitleTextId).second) << mission.Id;
}

// Who is healed would be seen struck.
TEST(Tables, SkillsThatHealShowNoBlow) {
    const auto effects = game::ReadJsonFile<std::vector<game::data::SkillObjectActionEffect>>(
        "content/master/master_skill_object_action_effects.json");
    const auto visuals = game::ReadJsonFile<std::vector<game::data::SkillBehaviorVisual>>(
        "content/master/master_skill_behavior_visuals.json");
    for (const auto& action : game::ReadJsonFile<std::vector<game::data::SkillObjectActionBehavior>>(
             "content/master/master_skill_object_action_behaviors.json")) {
        const auto effect = std::ranges::find(effects, action.ActionEffectId0,
                                              &game::data::SkillObjectActionEffect::ActionEffectId);
        const auto visual =
            std::ranges::find(visuals, action.VisualId, &game::data::SkillBehaviorVisual::VisualId);
        if (effect == effects.end() || visual == visuals.end() || !effect->IsHeal || effect->Power <= 0)
            continue;
        EXPECT_EQ(visual->HitEffectSmallName + visual->CriticalEffectSmallName, "") << visual->VisualId;
    }
}

TEST(Tables, EachMistakeTellsFileRowAndField) {
    const test::TemporaryFolder folder;
    const auto write = [&](const std::string& path, const std::string& text) {
        std::filesystem::create_directories(std::filesystem::path(folder / path).parent_path());
        platform::File::WriteAllBytes(folder / path, platform::BytesOf(text));
    };
    write("strings/locales.json", R"([{"Code": "ja"}, {"Code": "en"}])");
    write("strings/DebugLocalization/ja.json", R"({"greeting": "やあ"})");
    write("strings/DebugLocalization/en.json", "{}");
    write("master/master_texts.json", R"([{"Id": "name", "Text_jp": "カニ", "Text_en": ""}])");
    write("master/master_biomes.json", R"([{"Id": "Meadow", "BiomeName": "Meadow"}])");
    write("master/master_characters.json",
          R"([{"CharacterId": "CH_Crab", "NameTextId": "greeting", "DescriptionTextId": "name",
               "Rarity": 3, "ModelName": "crab"},
              {"CharacterId": "CH_Whale", "Rarity": 3, "ModelName": "whale"}])");
    const std::string small = R"(<svg width="12" height="12"></svg>)",
                      wide = R"(<svg width="24" height="12"></svg>)";
    write("Image/Card/whale_BG.svg", wide);
    write("Image/Card/whale_BM.svg", wide);
    write("Image/Card/whale_MM.svg", small);
    for (const char* file :
         {"Prefabs/Characters/crab.json", "Prefabs/Characters/whale.json", "Image/CharacterIcon/crab.svg",
          "Image/CharacterIcon/whale.svg", "Image/Card/crab_BG.svg", "Image/Card/crab_BM.svg"})
        write(file, "{}");
    write("master/master_skill_object_action_behaviors.json",
          R"([{"ObjectActionId": "OA_Snap", "ShapeType": "Circle", "ShapeValue0": 3, "MoveType": "Fixed"}])");
    write("master/master_skill_sequence_groups.json",
          R"([{"SkillSequenceId": "SQ_Snap", "TriggerId": "start", "FireBehaviorId": "OA_Snap"}])");
    write("master/master_skill_sequences.json", R"([{"SkillSequenceId": "SQ_Snap"}])");
    write(
        "master/master_skills.json",
        R"([{"SkillId": "SK_Snap", "SkillSequenceId": "SQ_Snap", "RangeType": "Circle", "VariableMax": 4.5}])");
    write("master/master_enemies.json",
          R"([{"EnemyId": "EN_Crab", "CharacterId": "CH_Crab", "SkillId": "SK_Pinch", "HpMultiplyer": 2,
               "AiName": "Crab", "PopBiomeRate": "{\"Meadow\": 3, \"Sea\": 1}"}])");
    write("EventScript/AI/Crab.script", "");
    write("Prefabs/Greeting.json", R"({"children": [{"text": "や\nあ", "values": {"entry": "greeting"}},
                                                    {"text": "おい", "values": {"entry": "greeting"}}]})");
    EXPECT_THAT(
        FindMistakes(folder.Path()),
        ElementsAre(
            "master_texts.json: name: Text_en: there is no text in this language",
            "Prefabs/Greeting.json: greeting: \"おい\" must be \"やあ\"",
            "master_characters.json: CH_Crab: NameTextId: there is no text \"greeting\" in en",
            "master_characters.json: CH_Crab: ModelName: there is no \"crab\" in Image/Card/*_MM.svg",
            "master_characters.json: CH_Whale: ModelName: the mask of the card has another size than its "
            "picture",
            "master_enemies.json: EN_Crab: SkillId: there is no \"SK_Pinch\" in skills",
            "master_enemies.json: EN_Crab: HpMultiplyer: nobody reads this field",
            "master_enemies.json: EN_Crab: PopBiomeRate: there is no \"Sea\" in biomes.BiomeName",
            "master_skills.json: SK_Snap: VariableMax: the player aims as far as 4.5, and the skill's "
            "action reaches 3"));
}

TEST(Texts, EachMistakeTellsTextAndLanguage) {
    const test::TemporaryFolder folder;
    const auto write = [&](const std::string& path, const std::string& text) {
        std::filesystem::create_directories(std::filesystem::path(folder / path).parent_path());
        platform::File::WriteAllBytes(folder / path, platform::BytesOf(text));
    };
    write("strings/DebugLocalization/ja.json", R"({"same": "おなじ船"})");
    write("strings/DebugLocalization/zh-hant.json", R"({"this": "这艘船"})");
    write("strings/DebugLocalization/ko.json",
          R"({"level": "레벨 {0}이에요", "more": "{0}이상, {0}도, {0}의 배"})");
    write("master/master_texts.json",
          R"([{"Id": "ship", "Text_jp": "船", "Text_zh": "船", "Text_ko": "배"},
              {"Id": "shipPlus", "Text_jp": "船＋", "Text_zh": "舟＋", "Text_ko": "배 +"}])");
    write("StoryTellerScenario/Map/ship.story", "船！ [w]同じ船です。");
    write("StoryTellerScenario/Map/ship_ko.story", "<color=#c23a1c>${ShipName}</color>가 왔어.");
    EXPECT_THAT(FindMisspelt(folder.Path()),
                ElementsAre("same (ja): \"おなじ\" is \"同じ\" elsewhere",
                            "ship.story (ja): a wide sign needs no blank behind it",
                            "this (zh-hant): \"这\" is another country's letter",
                            "shipPlus (zh-hant): says it otherwise than ship",
                            "level (ko): a particle follows a value, and nobody knows its form",
                            "ship_ko.story (ko): a particle follows a value, and nobody knows its form"));
}

}  // namespace
}  // namespace content
