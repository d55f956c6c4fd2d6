#pragma once

#include "battle/skills/Skill.h"
#include "framework/pooling/AutoReleaseProvider.h"

namespace game::battle {

class BaseAIController;
class BaseCharacterController;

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

}  // namespace game::battle
