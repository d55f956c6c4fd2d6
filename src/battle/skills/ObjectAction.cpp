/*
 * Works out what a touch means for the object of an action: whether it ends it, whether targets
 * must be remembered and whether walls count. The answers come from a list of collision types
 * indexed by target type, with Default standing in for entries that the list lacks. A separate
 * collection ends groups of handles together.
 */
#include "battle/skills/ObjectAction.h"

#include <algorithm>

#include "framework/math/Flags.h"

namespace game::battle {

using Collision = SkillObjectActionCollisionType;

bool SkillObjectActionHitCheckParam::IsSelfDamage() const {
    return Damage().IsHeal && Damage().Power < 0 &&
           Damage().DamageCalculateType == data::SkillObjectActionEffectDamageCalculateType::MaxHpRate &&
           HasAny(TargetFlag(), data::SkillObjectActionEffectTargetFlag::Self);
}

Collision SkillObjectActionColliderData::GetCollisionType(
    SkillObjectActionCollisionTargetType targetType) const {
    const auto index = static_cast<size_t>(targetType);
    return index < CollisionTypes.size() ? CollisionTypes[index] : Collision::Default;
}

bool SkillObjectActionColliderData::IsDisposeOnHit(SkillObjectActionCollisionTargetType targetType) const {
    const auto type = GetCollisionType(targetType);
    return type == Collision::Default || type == Collision::Single;
}

bool SkillObjectActionColliderData::HasContinuousType() const {
    return std::ranges::any_of(CollisionTypes, [](auto type) {
        return type == Collision::Continuous || type == Collision::Penetration;
    });
}

bool SkillObjectActionColliderData::HasDisposeOnHitType() const {
    return std::ranges::any_of(
        CollisionTypes, [](auto type) { return type == Collision::Default || type == Collision::Single; });
}

bool SkillObjectActionColliderData::SkipWallDetection() const {
    // A list of two types has no entry for walls, which then count as Default and are looked for,
    // unless one of the two is Single.
    return GetCollisionType(SkillObjectActionCollisionTargetType::Wall) == Collision::None ||
           std::ranges::find(CollisionTypes, Collision::Single) != CollisionTypes.end();
}

void SkillDisposableCollection::Add(AutoReleaseHandle handle) {
    if (!handle) return;
    if (_isDisposed) return handle->Dispose();
    _handles.push_back(std::move(handle));
}

void SkillDisposableCollection::Dispose() {
    // Set first, so that a handle added from within another's Dispose ends at once in Add.
    _isDisposed = true;
    while (!_handles.empty()) {
        // Taken out before it is disposed, so that a nested Dispose cannot meet it again.
        const auto handle = std::move(_handles.front());
        _handles.erase(_handles.begin());
        handle->Dispose();
    }
}

}  // namespace game::battle
