/*
 * Answers what aiming asks about the executor, either from one character or, for a party skill,
 * from the party's pivot. The party agent replaces position, rotation, range and the ready state
 * but inherits the ready effect and SetExecutorRotation, so aiming turns the character and not the
 * pivot. Both Play and Start return handles, and what they began lasts until the handle is
 * released.
 */
#include "battle/control/SkillSettingAgents.h"

#include "battle/parties/Party.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/SafeEffect.h"

namespace game::battle {

AutoReleaseHandle UserCharacterSkillSettingAgent::PlaySkillReadyEffect() {
    // Captures a copy of the character pointer, not the agent, so the callback does not depend on
    // the agent's lifetime.
    auto effect = SafeEffectDisposable::CreateSafeEffect([character = _character](CancellationToken token) {
        return BattleUtility::PlaySkillReadyEffect(character, ui::EffectType::None, token);
    });
    return OnRelease([effect] { effect->Dispose(); });
}

Vector3 UserCharacterSkillSettingAgent::ExecutorPosition() const { return _character->TargetPosition(); }
Quaternion UserCharacterSkillSettingAgent::ExecutorRotation() const { return _character->TargetRotation(); }
world::Range UserCharacterSkillSettingAgent::ExecutorRange() const { return _character->TargetRange(); }
void UserCharacterSkillSettingAgent::SetExecutorRotation(const Vector3& direction) {
    // A zero vector has no heading to look along, so it stands for the identity rotation.
    _character->SetRotation(direction == Vector3() ? Quaternion::Identity
                                                   : Quaternion::LookRotation(direction));
}
bool UserCharacterSkillSettingAgent::IsValid() const { return _character && _character->IsValidTarget(); }
AutoReleaseHandle UserCharacterSkillSettingAgent::StartCharacterSkillSettingReady() {
    return _character->AutoReleaseIgnoreDefaultBattleAction();
}

PartySkillSettingAgent::PartySkillSettingAgent(Ptr<PartyBaseController> party, Ptr<PivotController> pivot,
                                               Ptr<UserCharacterController> character)
    : UserCharacterSkillSettingAgent(std::move(character)),
      _party(std::move(party)),
      _pivot(std::move(pivot)) {}

Vector3 PartySkillSettingAgent::ExecutorPosition() const { return _pivot->TargetPosition(); }
Quaternion PartySkillSettingAgent::ExecutorRotation() const { return _pivot->EventOwnerRotation(); }
world::Range PartySkillSettingAgent::ExecutorRange() const { return _pivot->TargetRange(); }
bool PartySkillSettingAgent::IsValid() const {
    // The pointers are tested before IsValidTarget() is called through them, and the character
    // must be valid too.
    return _pivot && _pivot->IsValidTarget() && _party && UserCharacterSkillSettingAgent::IsValid();
}
AutoReleaseHandle PartySkillSettingAgent::StartCharacterSkillSettingReady() {
    std::vector<AutoReleaseHandle> handles;
    for (const auto& member : _party->GetControllers())
        handles.push_back(member->AutoReleaseIgnoreDefaultBattleAction());
    // The binder takes over the members' handles, so the caller holds one handle for the whole
    // party.
    return std::make_shared<AutoReleaseObjectBinder>(std::move(handles));
}

}  // namespace game::battle
