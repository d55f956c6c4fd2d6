#pragma once

#include <optional>
#include <string>

#include "platform/record/Enum.h"
#include "platform/record/Fields.h"

namespace game::data {

ENUM(EnumEnemyType, Unknown, Normal, Strong, Boss, Raid);

struct EnemyMultiplierValue {
    std::string Id;
    int64_t ReleaseKey = 0;
    float HpMultiplier = 0;
    float AttackMultiplier = 0;
    float DefenseMultiplier = 0;
    float WisdomMultiplier = 0;
    float LuckMultiplier = 0;
    float SpeedMultiplier = 0;

    bool IsEmpty() const { return Id.empty(); }
    FIELDS(EnemyMultiplierValue, Id, ReleaseKey, HpMultiplier, AttackMultiplier, DefenseMultiplier,
           WisdomMultiplier, LuckMultiplier, SpeedMultiplier)
};

// How much stronger the enemies of a place are, by their kind.
struct EnemyMultiplierStatus {
    std::optional<EnemyMultiplierValue> Normal;
    std::optional<EnemyMultiplierValue> Strong;
    std::optional<EnemyMultiplierValue> Boss;

    // What the fixed tables say of the place; nothing for a place that they don't name.
    static EnemyMultiplierStatus CreateParam(const std::string& mainDungeonId,
                                             const std::string& fixedLocationQuestId,
                                             const std::string& sectionId, int difficultyLevel);
    const EnemyMultiplierValue* GetStatus(EnumEnemyType enumEnemyType) const;  // none for other kinds
};

}  // namespace game::data
