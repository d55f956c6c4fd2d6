/*
 * Maps an enemy type to its optional multiplier. Normal, Strong and Boss give null when unset,
 * Unknown and Raid always do, and a value outside the enum throws.
 */
#include "data/model/EnemyMultiplierStatus.h"

#include "platform/object/Exception.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(EnemyMultiplierValue)

const EnemyMultiplierValue* EnemyMultiplierStatus::GetStatus(EnumEnemyType enumEnemyType) const {
    // Takes the optional by reference, as the returned pointer must lead into this object and not
    // a copy.
    const auto find = [](const std::optional<EnemyMultiplierValue>& value) {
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
    throw platform::ArgumentOutOfRangeException("enumEnemyType");
}

}  // namespace game::data
