#include "data/view/StatusModels.h"

#include <algorithm>

#include "data/master/OrnamentBuffs.h"
#include "data/records/UserCharacter.h"
#include "data/rows/BuffRows.h"
#include "data/rows/SkillRows.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"

namespace game::data {

static std::string SkillText(const Skill& skill, bool skillDetail) {
    return skillDetail ? FormatLeniently(skill.LocalizeDesc(), skill.LocalizeName()) : skill.LocalizeName();
}

// "Beside a wolf: attack +25, speed +3"
static std::string AdditionalBuffText(const std::vector<Buff>& buffs, const Ornament& ornament, int rank,
                                      int level) {
    std::string pieces;
    for (const Buff& buff : buffs) {
        if (!pieces.empty()) pieces += ",";
        pieces += FormatLeniently(buff.LocalizeBuffDesc(), UIUtility::GetBuffText(buff, level));
    }
    std::string text;
    if (rank >= 1 && !buffs.empty())
        text = Localization::Get(ornament.TriggerLocalizeKey(), ornament.TriggerTargetLocalizeName(), pieces);
    return text.empty() ? Localization::Get("ornament_additional_buff_empty") : text;
}

void UIStatusModel::Describe(const Character& character) {
    Rarity = character.Rarity;
    Name = character.LocalizeName();
    FlavorText = character.LocalizeDesc();
    MaterialType = character.TrainingType.value_or(EnumTrainingType::Normal);
}
void UIStatusModel::Describe(const Ornament& ornament) {
    Type = DioramaPlacementType::Ornament;
    Rarity = ornament.Rarity;
    Name = ornament.LocalizeName();
    FlavorText = ornament.LocalizeDesc();
    MaterialType = ornament.TrainingType.value_or(EnumTrainingType::Normal);
}

UIStatusModel::UIStatusModel(const UserCharacter& character, bool skillDetail)
    : Rank(character.Rank),
      Exp(character.Exp),
      LevelUpExp(character.LevelUpExp()),
      Level(character.Level),
      MaxLevel(character.MaxLevel()),
      Favorite(character.Favorite()),
      IsDifferentColor(character.ColorFlag),
      Skill(SkillText(character.SkillMasterData(), skillDetail)) {
    const StatusParamSet status(character);
    HP = status.HP;
    Attack = status.Attack;
    Defense = status.Defense;
    Speed = status.Speed;
    Wisdom = status.Wisdom;
    Luck = status.Luck;
    Describe(character.MasterData());
}

UIStatusModel::UIStatusModel(const CharacterDetailEntryModel& model, bool skillDetail)
    : Rank(model.Rank),
      Exp(model.Exp),
      LevelUpExp(model.LevelUpExp),
      Level(model.Level),
      MaxLevel(model.MaxLevel),
      HP(model.HP),
      Attack(model.Attack),
      Defense(model.Defense),
      Speed(model.Speed),
      Wisdom(model.Wisdom),
      Luck(model.Luck),
      Favorite(model.IsFavorite),
      IsDifferentColor(model.CharacterVariant.ColorFlag),
      Skill(model.Skill ? SkillText(*model.Skill, skillDetail) : std::string()),
      Habit(model.Habit) {
    Describe(model.CharacterVariant.GetCharacter());
}

UIStatusModel::UIStatusModel(const UserOrnament& ornament)
    : Rank(ornament.Rank),
      Exp(ornament.Exp),
      LevelUpExp(ornament.LevelUpExp()),
      Level(ornament.Level),
      MaxLevel(ornament.MaxLevel()),
      Favorite(ornament.Favorite()),
      IsDifferentColor(ornament.ColorFlag) {
    const Ornament& master = ornament.MasterData();
    const IUserRawOrnamentBuff copy(ornament);
    std::vector<Buff> additional;
    if (const auto& trigger = master.AdditionalBuffTriggerParam; trigger.IsValid()) {
        additional = OrnamentBuffsExtension::GetAdditionalBuffWithTalent(
            copy, OrnamentAdditionalBuffConditionParamExtension::ToMatchCondition(trigger));
    }
    Describe(master);
    Skill = AdditionalBuffText(additional, master, Rank, Level);
    Buffs = OrnamentBuffsExtension::GetBuffWithTalent(copy);
}

UIStatusModel::UIStatusModel(const OrnamentDetailEntryModel& ornament)
    : Rank(ornament.Rank),
      Exp(ornament.Exp),
      LevelUpExp(ornament.LevelUpExp),
      Level(ornament.Level),
      MaxLevel(ornament.MaxLevel),
      Favorite(ornament.IsFavorite),
      IsDifferentColor(ornament.OrnamentVariant.ColorFlag),
      Buffs(ornament.Buffs),
      Habit(ornament.Habit) {
    Describe(*ornament.Ornament);
    Skill = ornament.IsDetailEntryPictureBook()
                ? FlavorText
                : AdditionalBuffText(ornament.AddtionalBuffs, *ornament.Ornament, Rank, Level);
}

float UIStatusLevelModel::ExpRate() const {
    if (IsMax() || LevelUpExp == 0) return 1;
    return std::min(1.0f, static_cast<float>(Exp) / static_cast<float>(LevelUpExp));
}

StatusParamSet::StatusParamSet(const UserCharacter& value)
    : StatusParamSet(value.CharacterStatusCalculator()) {}
StatusParamSet::StatusParamSet(const CharacterStatusCalculator& calc)
    : HP(calc.CalcMaxHP()),
      Attack(calc.CalcAttack()),
      Defense(calc.CalcDefense()),
      Wisdom(calc.CalcWisdom()),
      Speed(calc.CalcSpeed()),
      Luck(calc.CalcLuck()) {}

}  // namespace game::data
