/*
 * Declares the narrow interfaces through which code inside a battle asks for its state, holds
 * modes on, runs skills and reports events, so that a caller depends on one small interface and
 * not on the class behind it. Skills are registered, executed and cancelled by owner, and outcomes
 * come back through callbacks, not return values. Modes that last for a while are given out as
 * handles and end with them.
 */
#pragma once

#include <functional>
#include <memory>

#include "battle/skills/Skill.h"
#include "battle/units/Attack.h"
#include "data/rows/Gimmick.h"
#include "world/events/EventTypes.h"
#include "world/models/ModelObjectComponent.h"

namespace game::data {
struct NormalAttackSkill;
struct UserStageDrop;
}  // namespace game::data

// What units, skills, field objects and staging ask of the running battle. Its manager answers all of it.
namespace game::battle {

class BattleCameraController;
class EnemyGroupController;
class PartyBaseController;
struct CreateEnemyGroupParam;
// A reference to a vector of this type compiles with the declaration alone; whoever fills or reads
// the vector needs the full definition.
struct CreateEnemyUnitParam;
struct IPartyCollection;

// What is staged while nobody acts.
ENUM(InGameMediatorBattleDirectingType, InGameStart, BossAppear, BossDefeated, PvpEnd, GameOver);

struct IInGameMediator {
    virtual ~IInGameMediator() = default;
    // The effect lasts as long as the handle, so the caller has to store it; a discarded result
    // would end it at once.
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseIgnoreSkillExecution() = 0;
    // The first one also ends what skills and attacks are running.
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseBattleDirecting(
        InGameMediatorBattleDirectingType directingType) = 0;
    // A plain switch without a handle: nothing turns it back by itself, so whoever enables it also
    // has to disable it.
    virtual void SetAutoModeBossMode(bool enable) = 0;
    virtual void KillAllNormalEnemy() = 0;
    virtual Ptr<PartyBaseController> GetPlayerParty() const = 0;
    virtual Ptr<IPartyCollection> GetPartyCollection() const = 0;
};

struct IInGameStatus {
    virtual ~IInGameStatus() = default;
    virtual bool IsCharacterMovableState() const = 0;
    virtual bool IsInBattleState() const = 0;
    virtual bool IsUseSkillAvailableState() const = 0;
};

struct IBattleCameraMediator {
    virtual ~IBattleCameraMediator() = default;
    // The return type is qualified because the method bears the name of the class, and inside this
    // struct the plain name means the method.
    virtual Ptr<battle::BattleCameraController> BattleCameraController() const = 0;  // may be none
};

// Through it units have, use and lose their skills.
struct ISkillMediator {
    using SkillData = std::shared_ptr<const RegisteredSkillData>;
    using Completed = std::function<void(const SkillExecutionResult&)>;

    virtual ~ISkillMediator() = default;
    // The result is shared and read-only: a holder keeps the data alive but cannot change them
    // through it.
    virtual SkillData RegisterSkill(const Ptr<ISkillOwner>& owner, const data::Skill& skill) = 0;
    virtual SkillData RegisterNormalSkill(const Ptr<ISkillOwner>& owner,
                                          const data::NormalAttackSkill& normalAttackSkill) = 0;
    virtual SkillData RegisterSpecialSkill(const Ptr<ISkillOwner>& owner, const data::Skill& skill) = 0;
    // Takes the owner alone, so it cannot single out one of several skills.
    virtual void UnregisterSkill(const Ptr<ISkillOwner>& owner) = 0;
    // Takes the skill itself, where Execute takes a sequence type. Completion and hit are reported
    // by two separate callbacks, each with its own flag.
    virtual void ExecuteSkillFromScript(const Ptr<ISkillOwner>& owner, const data::Skill& skill,
                                        const Vector3& wayPoint, float timingRate,
                                        std::function<void(bool completed)> onCompletedAction,
                                        std::function<void(bool hit)> onHitCompletedAction,
                                        int sequenceIndex) = 0;
    virtual void Execute(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                         const SkillRangeResult& skillRangeResult, Completed onCompleted,
                         int sequenceIndex) = 0;
    // Has neither a callback nor a result, so the caller does not learn from this call how the
    // attack went.
    virtual void ExecuteNormalAttackSkill(const Ptr<ISkillOwner>& owner, const Vector3& targetPosition) = 0;
    virtual void CancelSkill(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                             bool lockContextOnly) = 0;
    virtual void CancelAll(bool immediately) = 0;
    virtual bool IsIgnoreSkillExecution() const = 0;
};

struct IBattleAttackNotification {
    virtual ~IBattleAttackNotification() = default;
    // The entry is const before and after the attack: listeners can observe it but not alter it
    // through this reference.
    virtual void OnPreAttack(const AttackEntry& entry) = 0;
    virtual void OnPostAttack(const AttackEntry& entry) = 0;
};
struct IBattleDropItemNotification {
    virtual ~IBattleDropItemNotification() = default;
    virtual void OnTakeDropItem(const data::UserStageDrop& drop) = 0;
};
struct IBattlePresentationMediator {
    virtual ~IBattlePresentationMediator() = default;
    virtual void QuitBattleUI() = 0;
};
struct IFrustumCullingMediator {
    virtual ~IFrustumCullingMediator() = default;
    // Returns a reference to data the implementer holds, so copy what has to outlast it. The
    // default argument is taken from the type the call is made through, so an override should
    // repeat the same value.
    virtual const world::FrustumCullingInfo& GetFrustumCullingInfo(bool force = false) = 0;
};
struct IGlobalGimmickNotification {
    virtual ~IGlobalGimmickNotification() = default;
    // The parameters are only borrowed for the call; a receiver that spawns later has to copy
    // them.
    virtual void OnSpawnEnemy(data::SpawnEnemyType type, const std::vector<CreateEnemyUnitParam>& unitParams,
                              const CreateEnemyGroupParam& groupParam) = 0;
    virtual void OnBootWithScript(const std::string& eventName, const data::DynamicId& dynamicId,
                                  const Ptr<world::IEventOwner>& owner) = 0;
};
struct IBattleContinueNotification {
    virtual ~IBattleContinueNotification() = default;
    virtual void OnContinue() = 0;
};

}  // namespace game::battle
