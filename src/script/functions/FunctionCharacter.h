/*
 * Declares the listeners that do the work of battle functions and the groups that offer them to
 * scripts. Each group derives from Function_Base with its own listener type, takes the listener
 * through the inherited constructor and adds its entries when Register first calls OnRegister.
 * Listeners get the calling module first and then arguments already read from the call, with
 * optionals left empty where nothing could be read. Answers return to the script directly, or
 * through a callback when the call waits.
 */
#pragma once

#include "script/functions/FunctionEvent.h"

namespace platform {
class Transform;
}

// What scripts do with characters and enemies of a battle.
namespace game::script {

// Function_Character registers script names for Move and Attack; Escape gets none there.
enum class StrategyType { Move, Attack, Escape };
// The text of each value ends a script name, as in "Character::GetTransformPosition".
ENUM(TransformType, Forward, Position, Rotation);

// As scripts name it; the battle's own has other numbers.
ENUM(StatusType, Level, HP, MaxHP, Attack, Defense, HPRate, Wisdom, Luck, Speed);

// Most calls act on a selection of flags and label; GetStatus and ClearIgnoreMoveRotation take
// none.
struct IFunctionListener_Character : IFunctionListener_Base {
    using Selection = const ObjectSelection&;

    virtual bool IsInBattle(Module module, Selection characters) = 0;
    virtual bool SetFieldElement(Module module, const std::string& element, Selection characters,
                                 const std::string& managedName) = 0;
    virtual bool IsMoving(Module module, Selection characters) = 0;
    // The position may be none, as the entry passes on whatever could be read.
    virtual bool SetHomeAndSpawnPosition(Module module, std::optional<Vector3> position,
                                         Selection characters) = 0;
    // None reaches the script as an empty value, not as 0. raw is true when the script used the
    // name Character::RawStatus.
    virtual std::optional<double> GetStatus(Module module, const std::string& statusType, bool raw) = 0;
    virtual std::vector<double> GetStatusOL(Module module, const std::string& statusType, bool raw,
                                            Selection characters) = 0;
    // completedAction is empty unless the script waits, so test it before the call: an empty
    // std::function throws. Return false if nothing was started; after true, a waiting script
    // stays until completedAction runs.
    virtual bool AddPriorityStrategy(Module module, StrategyType type, const std::string& typeName,
                                     const std::string& param, Selection characters,
                                     const std::string& skillId, std::function<void()> completedAction) = 0;
    virtual bool StopDefaultStrategy(Module module, StrategyType type, Selection characters,
                                     const std::string& managedName) = 0;
    virtual bool CancelPriorityStrategy(Module module, StrategyType type, Selection characters,
                                        const std::string& strategyName) = 0;
    virtual bool HasPriorityStrategy(Module module, StrategyType type, Selection characters,
                                     const std::string& strategyName) = 0;
    virtual bool SetContinuationMove(Module module, std::optional<Vector3> velocity, float stopTime,
                                     float stopAmount, const std::string& flags, Selection characters) = 0;
    virtual bool HasContinuationMove(Module module, Selection characters) = 0;
    // Null entries are allowed and skipped by the caller.
    virtual std::vector<Ptr<Transform>> GetTransform(Module module, Selection characters) = 0;
    // An empty entry is kept in the script's list, so places still match this vector.
    virtual std::vector<std::optional<Vector3>> GetCurrentTargetPosition(Module module,
                                                                         Selection characters) = 0;
    // The texts returned go to the script as a list.
    virtual std::vector<std::string> SetIgnoreMoveRotation(Module module, const std::string& name,
                                                           Selection characters) = 0;
    virtual bool ClearIgnoreMoveRotation(Module module, const std::vector<std::string>& names) = 0;
    virtual bool IsExistOL(Module module, Selection characters) = 0;
};

class Function_Character final : public Function_Base<IFunctionListener_Character> {
public:
    using Function_Base::Function_Base;
    std::string Name() const override { return "Function_Character"; }

private:
    void OnRegister() override;
    void RegisterStrategies();
    void RegisterTransforms();
};

// Built with a braced list in Function_Enemy::OnRegister that follows the order of these fields,
// so a field added or moved here needs the same change there.
struct EnemyCreation {
    // Never empty when it comes from the script entries, which answer 0 before calling the
    // listener.
    std::string EnemyId;
    // Also 0 when the script gives no level.
    int Level = 0;
    std::optional<Vector3> Position;
    std::optional<Quaternion> Rotation;
    std::optional<Vector3> Scale;
    std::optional<data::ObjectLabelParam> ObjectLabel;
    std::string GroupId;
    std::optional<data::ObjectLabelParam> ObjectGroupLabel;
    std::string ExParam;
    std::string Flags;
};

// Without a label the event's owner is meant, else every enemy that has it.
struct IFunctionListener_Enemy : IFunctionListener_Base {
    using Label = const std::optional<data::ObjectLabelParam>&;
    using Completed = std::function<void(bool isSuccess)>;

    // completedAction is empty for Enemy::Create and set for Enemy::WaitCreate. After true, the
    // waiting script goes on once it runs, with isSuccess as the value; after false it isn't
    // waited for.
    virtual bool CreateEnemy(Module module, const EnemyCreation& creation, Completed completedAction) = 0;
    virtual bool RemoveEnemy(Module module, Label label) = 0;
    virtual bool SetEscapeCompletedFlag(Module module, Label label) = 0;
    virtual bool SetSearchTargetAndInBattle(Module module, Label label) = 0;
    // Scripts always wait for this one, so an implementation that returns true must see to it that
    // completedAction runs in the end.
    virtual bool UseSkillEnemy(Module module, Label label, const std::string& skillId,
                               const Vector3& position, float timingRate, std::optional<float> preEffectTime,
                               Completed completedAction) = 0;
    virtual bool PrepareSkillEnemy(Module module, Label label, const std::string& skillId) = 0;
    // Asked again at each step while it returns true and leaves isCompleted false; both flags are
    // false at the start of each. Returning false ends the wait with 0, and isHit counts only once
    // isCompleted is true.
    virtual bool GetSkillHitResult(Module module, Label label, const std::string& skillId, bool& isCompleted,
                                   bool& isHit) = 0;
    // None is shown to scripts as 0.
    virtual std::optional<int> GetSkillCoolTime(Module module, Label label) = 0;
    virtual std::optional<float> GetSkillCircleRangeRadius(Module module, Label label) = 0;
    virtual bool SetLockingTarget(Module module, Label label, const Vector3& position) = 0;
    virtual bool ChangeGroupActive(Module module, Label label, bool isActive) = 0;
    // Unlike SetLockingTarget, this is called even without a position.
    virtual bool SetEscapePosition(Module module, Label label, std::optional<Vector3> position) = 0;
    virtual bool SetIgnoreBattle(Module module, Label label, const std::string& managedName) = 0;
};

class Function_Enemy final : public Function_Base<IFunctionListener_Enemy> {
public:
    using Function_Base::Function_Base;
    std::string Name() const override { return "Function_Enemy"; }

private:
    void OnRegister() override;
    void RegisterSkills();
};

// Statuses are asked for by label, with no raw form as characters have.
struct IFunctionListener_EnemyGroup : IFunctionListener_Base {
    virtual std::vector<double> GetStatusOL(const Ptr<ScriptModule>& module, const std::string& statusType,
                                            const std::optional<data::ObjectLabelParam>& label) = 0;
};
class Function_EnemyGroup final : public Function_Base<IFunctionListener_EnemyGroup> {
public:
    using Function_Base::Function_Base;
    std::string Name() const override { return "Function_EnemyGroup"; }

private:
    void OnRegister() override;
};

}  // namespace game::script
