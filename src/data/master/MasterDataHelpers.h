#pragma once

#include <algorithm>

#include "data/rows/EnemyRows.h"
#include "platform/scene/Transform.h"

namespace game::data {

// How much room somebody takes on the ground, in the size in which he is shown.
struct CharacterMasterDataHelper {
    static float GetCharacterScaledRadius(const Character& characterMaster, const Vector3& scale) {
        return characterMaster.CharacterRadius * std::max(scale.x, scale.z);
    }
    static float GetCharacterScaledRadius(const Character& characterMaster, const Transform& transform) {
        return GetCharacterScaledRadius(characterMaster, transform.LocalScale());
    }
};
struct EnemyMasterDataHelper {
    static float GetCharacterScaledRadius(const Enemy& characterMaster, const Vector3& scale) {
        return characterMaster.CharacterRadius * std::max(scale.x, scale.z);
    }
    static float GetCharacterScaledRadius(const Enemy& characterMaster, const Transform& transform) {
        return GetCharacterScaledRadius(characterMaster, transform.LocalScale());
    }
};

}  // namespace game::data
