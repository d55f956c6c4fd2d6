/*
 * Declares the two executors that a skill can be aimed for. The party agent derives from the
 * character agent and overrides just what differs, so a call through ISkillSettingAgent reaches
 * the pivot or the character without the caller knowing which.
 */
#pragma once

#include "battle/control/SkillSettingAgent.h"
#include "platform/object/Implements.h"

namespace game::battle {

class PartyBaseController;
class PivotController;
class UserCharacterController;

class UserCharacterSkillSettingAgent : public Object, public Implements<ISkillSettingAgent> {
public:
    explicit UserCharacterSkillSettingAgent(Ptr<UserCharacterController> character)
        : _character(std::move(character)) {}

    AutoReleaseHandle PlaySkillReadyEffect() override;
    Vector3 ExecutorPosition() const override;
    Quaternion ExecutorRotation() const override;
    world::Range ExecutorRange() const override;
    void SetExecutorRotation(const Vector3& direction) override;
    bool IsValid() const override;
    AutoReleaseHandle StartCharacterSkillSettingReady() override;

protected:
    // The character that is turned and plays the ready effect, also when the party's pivot
    // supplies the position.
    Ptr<UserCharacterController> _character;
};

// For a skill that moves the whole party: it begins at the party's pivot.
class PartySkillSettingAgent final : public UserCharacterSkillSettingAgent {
public:
    PartySkillSettingAgent(Ptr<PartyBaseController> party, Ptr<PivotController> pivot,
                           Ptr<UserCharacterController> character);

    Vector3 ExecutorPosition() const override;
    Quaternion ExecutorRotation() const override;
    world::Range ExecutorRange() const override;
    bool IsValid() const override;
    AutoReleaseHandle StartCharacterSkillSettingReady() override;

private:
    // Asked for its members when the ready state starts.
    Ptr<PartyBaseController> _party;
    // Source of position, rotation and range in place of the character's.
    Ptr<PivotController> _pivot;
};

}  // namespace game::battle
