/*
 * Defines what passes between the aiming of a skill and its display. The owner info joins the
 * executor, which may be a whole party, to the character who owns the skill. A visualizer is
 * initialized once, shown the skill when aiming starts, updated with one info per frame, and told
 * at the end how to hide. The selecting range and the effect range are shown and hidden
 * separately.
 */
#pragma once

#include "battle/control/SkillSettingAgent.h"
#include "battle/skills/Skill.h"
#include "data/rows/SkillRows.h"
#include "framework/async/AppTask.h"
#include "platform/scene/SceneObject.h"

namespace game::ui {
struct IBattleResourceSource;
struct ISystemSePlayer;
}  // namespace game::ui

namespace game::battle {

class UserCharacterController;
struct ITargetRelationChecker;

// Whose skill is aimed.
class SkillSettingOwnerInfo {
public:
    // Also the state between two aimings, when SettingAgent must not be used.
    SkillSettingOwnerInfo() = default;  // nobody's
    SkillSettingOwnerInfo(Ref<ISkillSettingAgent> settingAgent,
                          Ptr<UserCharacterController> skillOwnerController, int selectingIndex)
        : SettingAgent(std::move(settingAgent)),
          SelectingIndex(selectingIndex),
          _skillOwnerController(std::move(skillOwnerController)) {}

    // Where the skill starts from; for a party skill this is the pivot and not the owner's own
    // place.
    Ref<ISkillSettingAgent> SettingAgent;
    int SelectingIndex = -1;  // his place in the party

    bool IsInvalidSkillOwner() const;  // gone, dead, or without his skill now
    Ptr<IReadOnlySkillOwner> SkillOwner() const;
    std::shared_ptr<const ITargetRelationChecker> RelationChecker() const;

private:
    Ptr<UserCharacterController> _skillOwnerController;
};

// Hide is used when there is nothing to aim at, Fade on a cancel, Execute when the fired skill
// begins.
enum class EffectRangeHideType { Hide, Fade, Execute };

// One frame of aiming.
struct SkillSettingUpdateVisualInfo {
    // A reference, as is OwnerInfo, so the struct must not be kept beyond the call.
    const data::Skill& Skill;
    std::shared_ptr<const RegisteredSkillSequenceData> SkillSequenceData;
    const SkillSettingOwnerInfo& OwnerInfo;
    Vector3 SkillTargetPosition;   // where it will land
    // Can lie outside the ring or on unreachable ground, unlike SkillTargetPosition.
    Vector3 SettingTouchPosition;  // below the finger
    // May run slightly above 1 while the gauge stands full, and is 0 for a skill without timing.
    float TimingRate = 0;
    bool IsInvokable = true;
};

// Shows the aiming of a skill. Meanwhile the game is slow.
struct ISkillSettingProcessorVisualizer {
    virtual ~ISkillSettingProcessorVisualizer() = default;
    virtual Task<> Initialize(Ptr<Transform> rootObj, Ptr<ui::IBattleResourceSource> battleResourceSource,
                              Ptr<ui::ISystemSePlayer> systemSePlayer, CancellationToken token) = 0;
    virtual void ShowSkillSelectingRange(const Vector3& position, float rangeRadius, float holeRadius) = 0;
    virtual void HideSkillSelectingRange() = 0;
    virtual void ShowSkillEffectRange(const data::Skill& skill, const SkillSettingOwnerInfo& ownerInfo) = 0;
    virtual void UpdateSkillEffectRange(const SkillSettingUpdateVisualInfo& info) = 0;
    virtual void HideSkillEffectRange(EffectRangeHideType hideType) = 0;
    // Called when the processor is destroyed, so a slowed game is released even in the middle of
    // an aiming.
    virtual void Dispose() = 0;
};

}  // namespace game::battle
