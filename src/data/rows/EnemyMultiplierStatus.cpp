/*
 * Finds the stat multipliers for the enemies of one place and hands them out by enemy type.
 * CreateParam picks a target row for the place and difficulty, then follows its three ids to value
 * rows and copies them into the result. GetStatus later reads only these copies and does no
 * further lookup.
 */
#include "data/rows/EnemyMultiplierStatus.h"

#include "data/master/EnemyAccessors.h"
#include "data/rows/EnemyRows.h"
#include "platform/object/Exception.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(EnemyMultiplierValue)

EnemyMultiplierStatus EnemyMultiplierStatus::CreateParam(const std::string& mainDungeonId,
                                                         const std::string& fixedLocationQuestId,
                                                         const std::string& sectionId, int difficultyLevel) {
    const MstEnemyMultiplierTarget targets;
    const auto* target = EnemyMultiplierTargetPicker::PickEnemyMultiplierTarget(
        &targets, mainDungeonId, fixedLocationQuestId, sectionId, difficultyLevel);
    if (!target) return {};
    const auto find = [](const std::string& id) {
        const auto* value = Master<EnemyMultiplierValueMasterData>().Get(id, true);
        // An id without a row leaves just that kind empty; the other two are still filled.
        return value ? std::optional(*value) : std::nullopt;
    };
    return {find(target->MultiplierValueIdForNormal), find(target->MultiplierValueIdForStrong),
            find(target->MultiplierValueIdForBoss)};
}

const EnemyMultiplierValue* EnemyMultiplierStatus::GetStatus(EnumEnemyType enumEnemyType) const {
    const auto find = [](const std::optional<EnemyMultiplierValue>& value) {
        // Points into this object, so the pointer must not outlive it.
        return value ? &*value : nullptr;
    };
    switch (enumEnemyType) {
        case EnumEnemyType::Normal:
            return find(Normal);
        case EnumEnemyType::Strong:
            return find(Strong);
        case EnumEnemyType::Boss:
            return find(Boss);
        case EnumEnemyType::Unknown:
        case EnumEnemyType::Raid:
            return nullptr;
    }
    // Reached only by a number outside the enum, since every named type returns above.
    throw platform::ArgumentOutOfRangeException("enumEnemyType");
}

}  // namespace game::data
