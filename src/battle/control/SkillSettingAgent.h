#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/math/Quaternion.h"
#include "world/movement/Range.h"

namespace game::battle {

// Who carries out a skill that the player aims: one character, or his whole party.
struct ISkillSettingAgent {
    virtual ~ISkillSettingAgent() = default;
    [[nodiscard]] virtual AutoReleaseHandle PlaySkillReadyEffect() = 0;
    virtual Vector3 ExecutorPosition() const = 0;
    virtual Quaternion ExecutorRotation() const = 0;
    virtual world::Range ExecutorRange() const = 0;
    virtual void SetExecutorRotation(const Vector3& direction) = 0;
    virtual bool IsValid() const = 0;
    [[nodiscard]] virtual AutoReleaseHandle StartCharacterSkillSettingReady() = 0;
};

}  // namespace game::battle
