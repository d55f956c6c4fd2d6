/*
 * Answers questions about an attacker from two sources: the fixed identity given at creation, and
 * the owner, who may become invalid at some point. Team and character comparisons use the identity
 * and work without the owner. Status and controller are fetched from the owner after a validity
 * check, and position and forward are read through that controller.
 */
#include "battle/units/AttackerInfo.h"

#include "battle/units/Character.h"

namespace game::battle {

AttackerInfo AttackerInfoFactory::CreateAttackerInfo(Ptr<IAttackerOwner> owner, Identity identity) {
    return std::make_shared<RuntimeAttacker>(std::move(owner), std::move(identity));
}

// Compares the type of target and not the character, so it is also true for the attacker himself.
bool AttackerInfoFactory::BaseAttacker::IsSameTeam(
    const Ptr<BaseCharacterController>& characterController) const {
    return characterController &&
           characterController->TargetOwnerInfo().IsSameTargetType(_identity.TargetType);
}
bool AttackerInfoFactory::BaseAttacker::IsSameTeam(const Ptr<ITarget>& target) const {
    // The null or invalid target is ruled out first, since its controller is looked up next; a
    // target without a controller then counts as not of the team.
    return !IsNullOrInvalidTarget(target) && IsSameTeam(battle::GetCharacterController(target));
}
bool AttackerInfoFactory::BaseAttacker::IsSameCharacter(
    const Ptr<BaseCharacterController>& characterController) const {
    return characterController && characterController->UniqueCharacterId() == _identity.UniqueCharacterId;
}

const data::IBaseObjectStatus* AttackerInfoFactory::RuntimeAttacker::Status() const {
    return IsValidInfo() ? _owner->QueryObjectStatus() : nullptr;
}
Ptr<BaseCharacterController> AttackerInfoFactory::RuntimeAttacker::GetCharacterController() const {
    return IsValidInfo() ? _owner->GetCharacterController() : nullptr;
}
std::optional<Vector3> AttackerInfoFactory::RuntimeAttacker::AttackerPosition() const {
    const auto controller = GetCharacterController();
    return controller ? std::optional(controller->GetTransform()->Position()) : std::nullopt;
}
std::optional<Vector3> AttackerInfoFactory::RuntimeAttacker::AttackerForward() const {
    const auto controller = GetCharacterController();
    return controller ? std::optional(controller->GetTransform()->Forward()) : std::nullopt;
}
AttackerInfo AttackerInfoFactory::RuntimeAttacker::ToCachedInfo() const {
    // With the owner gone, status, position and forward are all absent, and the cached description
    // that comes out is invalid.
    return std::make_shared<CachedAttackerInfo>(_identity, Status(), AttackerPosition(), AttackerForward());
}

}  // namespace game::battle
