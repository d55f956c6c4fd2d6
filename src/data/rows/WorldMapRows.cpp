/*
 * Defines the Empty rows of the world map, looks up area and dungeon names, and works out which
 * start rules a quest row sets. Rules tests the columns of a constraint, AllRules folds the
 * outcome into one value, and GetConstraintName gives the text for a single rule. All of it is
 * computed on each call, so edited fields take effect at once.
 */
#include "data/rows/WorldMapRows.h"

#include "framework/localization/Localization.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(WorldMapArea, WorldMapSection, AreaList, SecretAreaCondition, RestrictCloud, Biome, BiomeMapResource,
        BiomeOverrideMapResource, MapBgm, MainDungeon, MainDungeonParameter, QuestDungeon,
        QuestDungeonParameter, QuestStartConstraint, AdvanceQuestLottery, RewardQuestLottery,
        RewardQuestLotterie, HardBossQuest, HardBossQuestVariadic, FixedLocationQuest, InGameTutorialQuest,
        Landmark, LandmarkClue, LotLandmark, LotLandmarkPosition, FixedLandmarkPosition, LotWorldMapPosition)

const WorldMapArea WorldMapArea::Empty;
const WorldMapSection WorldMapSection::Empty;
const AreaList AreaList::Empty;
const SecretAreaCondition SecretAreaCondition::Empty;
const RestrictCloud RestrictCloud::Empty;
const Biome Biome::Empty;
const BiomeOverrideMapResource BiomeOverrideMapResource::Empty;
const MapBgm MapBgm::Empty;
const MainDungeon MainDungeon::Empty;
const MainDungeonParameter MainDungeonParameter::Empty;
const QuestDungeon QuestDungeon::Empty;
const QuestDungeonParameter QuestDungeonParameter::Empty;
const QuestStartConstraint QuestStartConstraint::Empty;
const HardBossQuest HardBossQuest::Empty;
const FixedLocationQuest FixedLocationQuest::Empty;
const InGameTutorialQuest InGameTutorialQuest::Empty;
const Landmark Landmark::Empty;
const LandmarkClue LandmarkClue::Empty;
const FixedLandmarkPosition FixedLandmarkPosition::Empty;
const LotWorldMapPosition LotWorldMapPosition::Empty;

// The text key is made from the id, so area "x" looks up "name_x". A main dungeon stores its key
// in full instead.
std::string WorldMapArea::LocalizeName() const { return Localization::Get("name_" + WorldMapAreaId); }
std::string MainDungeon::LocalizeName() const { return Localization::Get(LocalizeId); }

std::vector<QuestStartConstraintRuleFlag> QuestStartConstraint::Rules() const {
    using Flag = QuestStartConstraintRuleFlag;
    // The order of this table is the order of the result. A list counts as set when it has
    // entries, a number when it is above 0.
    const std::pair<Flag, bool> all[] = {
        {Flag::Rarity, !CharacterRarities.empty()},
        {Flag::ElementType, !ElementTypes.empty()},
        {Flag::AttackDistanceType, !AttackDistanceTypes.empty()},
        {Flag::MinLevel, MinCharacterLevel > 0},
        {Flag::MaxLevel, MaxCharacterLevel > 0},
        {Flag::MinCharacterCount, MinCharacterCount > 0},
        {Flag::MaxCharacterCount, MaxCharacterCount > 0},
    };
    std::vector<Flag> rules;
    for (const auto& [rule, isSet] : all) {
        if (isSet) rules.push_back(rule);
    }
    return rules;
}

QuestStartConstraintRuleFlag QuestStartConstraint::AllRules() const {
    // Each rule is a bit of its own: Rarity (1) and MinLevel (8) give 9, and a row without rules
    // gives 0.
    int all = 0;
    for (const auto rule : Rules()) all |= static_cast<int>(rule);
    return static_cast<QuestStartConstraintRuleFlag>(all);
}

std::string QuestStartConstraint::GetConstraintName(QuestStartConstraintRuleFlag flag) {
    using Flag = QuestStartConstraintRuleFlag;
    switch (flag) {
        case Flag::Rarity:
            return Localization::Get("quest_start_constraint_rule_rarity");
        case Flag::ElementType:
            return Localization::Get("quest_start_constraint_rule_element");
        case Flag::AttackDistanceType:
            return Localization::Get("quest_start_constraint_rule_attack_range");
        // Lower and upper bounds share one name, so a row that sets both yields the same text
        // twice if each rule is named in turn.
        case Flag::MinLevel:
        case Flag::MaxLevel:
            return Localization::Get("quest_start_constraint_rule_character_lv");
        case Flag::MinCharacterCount:
        case Flag::MaxCharacterCount:
            return Localization::Get("quest_start_constraint_rule_character_num");
        // None ends here, and so does a combination such as the result of AllRules, since the
        // cases match single flags.
        default:
            return {};
    }
}

}  // namespace game::data
