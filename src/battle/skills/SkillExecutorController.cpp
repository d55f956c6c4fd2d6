/*
 * Suspends a character's own behavior while skills hold it. Callers get a handle from
 * TryToControl; the provider behind it calls StartControl and EndControl. What StartControl takes
 * from the character, its AI and its navigation is gathered in _held, so that EndControl can give
 * it all back in one step.
 */
#include "battle/skills/SkillExecutorController.h"

#include "battle/ai/AIController.h"
#include "battle/units/Character.h"
#include "framework/settings/GameConfigParam.h"
#include "world/movement/NavMeshController.h"

namespace game::battle {

SkillExecutorController::SkillExecutorController(Ptr<BaseAIController> aiController,
                                                 Ptr<BaseCharacterController> characterController,
                                                 ControlHandler onControlStart, ControlHandler onControlEnd)
    : _aiController(std::move(aiController)),
      _characterController(std::move(characterController)),
      _onControlStart(std::move(onControlStart)),
      _onControlEnd(std::move(onControlEnd)),
      _control(std::make_shared<AutoReleaseProvider<SkillOwnerLockParam>>(
          AutoValidationAdapter(this), [this](const auto& param) { StartControl(param); },
          [this](const auto& param) { EndControl(param); })) {}

AutoReleaseHandle SkillExecutorController::TryToControl(const SkillOwnerLockParam& param) {
    return _control->CreateAutoRelease(param);
}

void SkillExecutorController::StartControl(const SkillOwnerLockParam& param) {
    // Without a valid character or an AI nothing is taken and the start handler isn't told.
    if (!_characterController || !_characterController->IsValidTarget() || !_aiController) return;
    // The handler runs before anything is changed, just as the end handler runs after all has been
    // given back.
    if (_onControlStart) _onControlStart(param);

    auto& character = *_characterController;
    auto& ai = *_aiController;
    auto stateFlag = character.AutoReleaseCharacterStateFlag(CharacterStateFlag::Skill);
    auto defaultMove = ai.AutoReleaseStopDefaultMoveStrategy();
    auto aiFlags = ai.AutoReleaseSetAIStateFlag(
        WithFlags(AIStateFlag::FixedTarget, AIStateFlag::IgnoreIdleAction, true));
    auto defaultAttack = ai.AutoReleaseStopDefaultAttackStrategy();
    // Super armor depends on the skill's flags, so this handle may be null, as avoidance may stay
    // empty without navigation.
    auto superArmor =
        HasAny(param.SkillFlag, SkillFlag::SuperArmor) ? character.AutoReleaseSuperArmor() : nullptr;
    ai.SetCurrentTarget(nullptr, true);
    AutoReleaseHandle avoidance;
    if (const auto navigation = character.NavMeshController()) {
        avoidance = navigation->AutoReleaseAvoidancePriority(
            param.IsOwner ? GameConfigParam::NavMeshAvoidancePriority_SkillMove_Executor
                          : GameConfigParam::NavMeshAvoidancePriority_SkillMove_Member);
    }
    // The order differs from that of taking: the state flag was taken first but ends last, after
    // the AI's strategies and flags.
    _held = AutoReleaseObjectBinder({superArmor, aiFlags, defaultAttack, avoidance, defaultMove, stateFlag});
    // Kept for the IsInControl queries, which have no parameter to look at.
    _isOwner = param.IsOwner;
}

void SkillExecutorController::EndControl(const SkillOwnerLockParam& param) {
    // Must come before the handler, so that whoever is told finds the character already released.
    _held.Dispose();
    _isOwner = false;
    if (_onControlEnd) _onControlEnd(param);
}

}  // namespace game::battle
