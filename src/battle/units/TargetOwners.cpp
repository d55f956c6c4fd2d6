/*
 * Leads from a target to the controller that stands behind it, cast to the kind the caller wants.
 * The free functions check the target, ask it for its TargetOwnerInfo and leave the cast to that
 * type's members. They answer null for a null or invalid target, so callers must check the result.
 */
#include "battle/field/FieldObject.h"
#include "battle/units/UserCharacter.h"

// Who stands behind a target.
namespace game::battle {

Ptr<BaseCharacterController> TargetOwnerInfo::GetCharacterController() const {
    return Cast<BaseCharacterController>(BattleObjectController);
}
Ptr<UserCharacterController> TargetOwnerInfo::GetUserCharacterController() const {
    return Cast<UserCharacterController>(BattleObjectController);
}
Ptr<FieldObjectController> TargetOwnerInfo::GetFieldObjectController() const {
    return Cast<FieldObjectController>(BattleObjectController);
}
bool TargetOwnerInfo::IsSameTargetType(const Ptr<ITarget>& target) const {
    // The validity test comes first because the right side dereferences the target. An invalid
    // target therefore matches no type.
    return !IsNullOrInvalidTarget(target) && target->TargetOwnerInfo().TargetType == TargetType;
}

Ptr<BaseBattleObjectController> GetBattleObjectController(const Ptr<ITarget>& target) {
    // No cast here: the controller comes back as the target reported it, whatever its kind.
    return IsNullOrInvalidTarget(target) ? nullptr : target->TargetOwnerInfo().BattleObjectController;
}
Ptr<BaseCharacterController> GetCharacterController(const Ptr<ITarget>& target) {
    return IsNullOrInvalidTarget(target) ? nullptr : target->TargetOwnerInfo().GetCharacterController();
}
Ptr<UserCharacterController> GetPlayerController(const Ptr<ITarget>& target) {
    return IsNullOrInvalidTarget(target) ? nullptr : target->TargetOwnerInfo().GetUserCharacterController();
}
Ptr<FieldObjectController> GetFieldObjectController(const Ptr<ITarget>& target) {
    return IsNullOrInvalidTarget(target) ? nullptr : target->TargetOwnerInfo().GetFieldObjectController();
}

}  // namespace game::battle
