#pragma once

#include "battle/ai/AIController.h"
#include "battle/skills/Skill.h"
#include "battle/units/Character.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "framework/settings/GameConfigParam.h"
#include "world/movement/NavMeshController.h"

namespace game::battle {

// What it means for a character that skills hold it: it does nothing by itself and keeps its target. The
// first lock takes control, the end of the last one gives it back.
class SkillExecutorController final : public Object {
public:
    // Both get the parameter of the first lock.
    using ControlHandler = std::function<void(const SkillOwnerLockParam&)>;

    SkillExecutorController(Ptr<BaseAIController> aiController,
                            Ptr<BaseCharacterController> characterController, ControlHandler onControlStart,
                            ControlHandler onControlEnd);

    [[nodiscard]] AutoReleaseHandle TryToControl(const SkillOwnerLockParam& param);
    bool IsInControlAsOwner() const { return _control->HasEnter() && _isOwner; }
    bool IsInControlAsFollower() const { return _control->HasEnter() && !_isOwner; }

private:
    void StartControl(const SkillOwnerLockParam& param);
    void EndControl(const SkillOwnerLockParam& param);

    Ptr<BaseAIController> _aiController;
    Ptr<BaseCharacterController> _characterController;
    ControlHandler _onControlStart;
    ControlHandler _onControlEnd;
    std::shared_ptr<AutoReleaseProvider<SkillOwnerLockParam>> _control;
    AutoReleaseObjectBinder _held;  // in the order of their end
    bool _isOwner = false;          // not one who follows another's skill
};

inline SkillExecutorController::SkillExecutorController(Ptr<BaseAIController> aiController,
                                                        Ptr<BaseCharacterController> characterController,
                                                        ControlHandler onControlStart,
                                                        ControlHandler onControlEnd)
    : _aiController(std::move(aiController)),
      _characterController(std::move(characterController)),
      _onControlStart(std::move(onControlStart)),
      _onControlEnd(std::move(onControlEnd)),
      _control(std::make_shared<AutoReleaseProvider<SkillOwnerLockParam>>(
          AutoValidationAdapter(this), [this](const auto& param) { StartControl(param); },
          [this](const auto& param) { EndControl(param); })) {}

inline AutoReleaseHandle SkillExecutorController::TryToControl(const SkillOwnerLockParam& param) {
    return _control->CreateAutoRelease(param);
}

inline void SkillExecutorController::StartControl(const SkillOwnerLockParam& param) {
    if (!_characterController || !_characterController->IsValidTarget() || !_aiController) return;
    if (_onControlStart) _onControlStart(param);

    auto& character = *_characterController;
    auto& ai = *_aiController;
    auto stateFlag = character.AutoReleaseCharacterStateFlag(CharacterStateFlag::Skill);
    auto defaultMove = ai.AutoReleaseStopDefaultMoveStrategy();
    auto aiFlags = ai.AutoReleaseSetAIStateFlag(
        WithFlags(AIStateFlag::FixedTarget, AIStateFlag::IgnoreIdleAction, true));
    auto defaultAttack = ai.AutoReleaseStopDefaultAttackStrategy();
    auto superArmor =
        HasAny(param.SkillFlag, SkillFlag::SuperArmor) ? character.AutoReleaseSuperArmor() : nullptr;
    ai.SetCurrentTarget(nullptr, true);
    AutoReleaseHandle avoidance;
    if (const auto navigation = character.NavMeshController()) {
        avoidance = navigation->AutoReleaseAvoidancePriority(
            param.IsOwner ? GameConfigParam::NavMeshAvoidancePriority_SkillMove_Executor
                          : GameConfigParam::NavMeshAvoidancePriority_SkillMove_Member);
    }
    _held = AutoReleaseObjectBinder({superArmor, aiFlags, defaultAttack, avoidance, defaultMove, stateFlag});
    _isOwner = param.IsOwner;
}

inline void SkillExecutorController::EndControl(const SkillOwnerLockParam& param) {
    _held.Dispose();
    _isOwner = false;
    if (_onControlEnd) _onControlEnd(param);
}

}  // namespace game::battle
