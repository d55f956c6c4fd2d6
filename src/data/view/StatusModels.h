#pragma once

#include "data/view/DetailEntries.h"
#include "data/view/UIPlacementIconModel.h"

// What the status panels show.
namespace game::data {

struct UIStatusModel {
    int Rarity = 0;
    int Rank = 0;
    int64_t Exp = 0;
    int64_t LevelUpExp = 0;  // for the next level
    int Level = 0;
    int MaxLevel = 0;  // at this rank
    std::string Name;
    int64_t HP = 0;  // ornaments have no status of their own
    int Attack = 0;
    int Defense = 0;
    int Speed = 0;
    int Wisdom = 0;
    int Luck = 0;
    bool Favorite = false;
    bool IsDifferentColor = false;
    std::string Skill;  // of a character; what an ornament adds beside the right one
    DioramaPlacementType Type = DioramaPlacementType::Character;
    EnumTrainingType MaterialType = EnumTrainingType::Normal;
    std::vector<Buff> Buffs;  // of an ornament
    HabitResult Habit;
    std::string FlavorText;

    UIStatusModel() = default;
    UIStatusModel(const UserCharacter& character, bool skillDetail);
    UIStatusModel(const CharacterDetailEntryModel& model, bool skillDetail);
    explicit UIStatusModel(const UserOrnament& ornament);
    explicit UIStatusModel(const OrnamentDetailEntryModel& ornament);

private:
    void Describe(const Character& character);
    void Describe(const Ornament& ornament);
};

struct UIStatusLevelModel {
    int Level = 0;
    int MaxLevel = 0;
    int64_t Exp = 0;
    int64_t LevelUpExp = 0;

    float ExpRate() const;  // 0 to 1
    bool IsMax() const { return MaxLevel >= 1 && Level >= MaxLevel; }
    bool IsEmpty() const { return Level < 1; }
};

struct StatusParamSet {
    int64_t HP = 0;
    int Attack = 0;
    int Defense = 0;
    int Wisdom = 0;
    int Speed = 0;
    int Luck = 0;

    StatusParamSet() = default;
    explicit StatusParamSet(const UserCharacter& value);
    explicit StatusParamSet(const CharacterStatusCalculator& calc);
    bool IsEmpty() const { return HP + Attack + Defense + Wisdom + Speed + Luck == 0; }
};

// The head of a panel that compares two.
struct UIDiffStatusModel {
    std::string Name;
    std::string SkillName;
    UIPlacementIconModel IconModel;
    std::vector<Buff> Buffs;
    bool IsDifferentColor = false;

    bool IsEmpty() const { return Name.empty(); }
};

}  // namespace game::data
