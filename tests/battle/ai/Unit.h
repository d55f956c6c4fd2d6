/*
 * Provides a scene character for AI tests which is target, agent and attack receiver in one. A
 * test sets its public fields, and the queries of the AI and the target search answer from them,
 * while the requests of the AI are collected in lists for the test to read. Creating a unit also
 * creates its AI controller and binds the two, after which a step of the AI can be run by hand.
 */
#pragma once

#include "battle/ai/CharacterAIControllers.h"
#include "battle/ai/TargetSearch.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "platform/scene/SceneObject.h"

namespace game::battle {

// Somebody in the scene who has an AI and can be aimed at. He writes down what his AI asks of him.
class Unit final : public Component, public Implements<ITarget, IPartyAIAgent, IAttackReceiver> {
public:
    Ptr<BaseAIController> ai;
    bool isValid = true, isDead = false, isMoving = false, hasContinuationMove = true;
    float radius = 0.5f;
    // Empty until a test sets it, in which case the AI gets no remaining distance.
    std::optional<float> remainingDistance;
    Ptr<ITarget> found;  // by a search
    int searches = 0;
    // Without a collector the unit can still be entered as a target, but gives out an empty
    // handle.
    std::unique_ptr<TargetHolderCollector> holders;
    PartyMoveStateType partyState = PartyMoveStateType::Stop;  // when it is a party's pivot
    std::vector<AIMoveAction> moves;
    std::vector<AttackAction> attacks;
    // One common list for events of different kinds: "left", "battle", "peace", "idle" and changes
    // of the move strategy as "old>new". It isn't cleared by a step, so it keeps the order over
    // several of them.
    std::vector<std::string> told;
    Ptr<world::IBuffModule> buffs;
    InGameNavMeshPathSamplingParam sampling{0, 1, {}};

    // A test can choose another controller class. The agent is bound only after both components
    // are on the object, since the controller works through the unit it is given.
    template <class Controller = BaseAIController>
    static Ptr<Unit> Create(const Vector3& position) {
        const auto object = SceneObject::Create("Unit");
        object->GetTransform()->SetPosition(position);
        const auto unit = object->AddComponent<Unit>();
        unit->ai = object->AddComponent<Controller>();
        unit->ai->BindAgent(unit);
        return unit;
    }
    void Place(const Vector3& position) { GetTransform()->SetPosition(position); }
    void LookAt(const Vector3& point) {
        // The point has to differ from the unit's own position, because a zero vector has no
        // direction to look in.
        GetTransform()->SetRotation(Quaternion::LookRotation(point - TargetPosition()));
    }
    // What one step of the AI makes him do; a unit that stands still for it has no move.
    AIMoveAction Step() {
        // The earlier moves are dropped first, so the answer can't be one from a previous step. If
        // the AI asks for several moves in one step, the last one counts.
        moves.clear();
        ai->UpdateAI();
        return moves.empty() ? AIMoveAction() : moves.back();
    }

    // Also used for the agent and the receiver below, so clearing isValid switches the unit off in
    // all three roles.
    bool IsValidTarget() const override { return isValid && IsAlive(); }
    battle::TargetState TargetState() const override { return {isDead, true}; }
    battle::TargetOwnerInfo TargetOwnerInfo() const override { return {}; }
    Vector3 TargetPosition() const override { return GetTransform()->Position(); }
    // Made anew for each query from the radius and the transform, so a test may change either
    // between two searches.
    world::Range TargetRange() const override { return world::RangeSphere(radius, GetTransform()); }
    Ptr<ITargetPositionProvider> TargetPositionProvider() const override { return nullptr; }
    std::shared_ptr<const IAttacker> QueryAttacker() const override { return nullptr; }
    // The query is const but has to give out a mutable pointer to the unit itself. The cast is
    // sound because the unit was created as a mutable component.
    Ptr<IAttackReceiver> QueryAttackReceiver() const override { return const_cast<Unit*>(this); }
    Ptr<world::IEventListenerController> QueryEventListener() const override { return nullptr; }
    Ptr<IAIController> QueryAIController() const override { return ai; }
    Ptr<world::IEventOwner> QueryEventOwner() const override { return nullptr; }
    TargetHolderHandle OnEnterTarget(Ptr<ITargetHolder> holder) override {
        return holders ? holders->Add(std::move(holder)) : TargetHolderHandle();
    }
    void OnLeaveTarget(const Ptr<ITargetHolder>& holder) override {
        // The collector is told only if there is one, but the leaving is written down in either
        // case.
        if (holders) holders->Remove(holder);
        told.push_back("left");
    }

    bool IsValidAgent() const override { return IsValidTarget(); }
    bool IsMoving() const override { return isMoving; }
    bool HasContinuationMove() const override { return hasContinuationMove; }
    Ptr<ITarget> AIOwner() const override { return const_cast<Unit*>(this); }
    std::optional<float> NavMeshRemainingDistance() const override { return remainingDistance; }
    // Returned by reference to the field, so it must not be kept longer than the unit lives.
    const InGameNavMeshPathSamplingParam& PathSamplingParam() const override { return sampling; }
    float AgentMoveSpeed() const override { return 2; }
    // Nothing is created on demand here: both queries give the field, which is null until a test
    // fills it.
    Ptr<world::IBuffModule> BuffModule() override { return buffs; }
    Ptr<world::IBuffModule> BuffModuleIfCreated() const override { return buffs; }
    void OnMoveAction(const AIMoveAction& action) override { moves.push_back(action); }
    void OnAttackAction(const AttackAction& action) override { attacks.push_back(action); }
    void OnChangeInBattle(bool isInBattle) override { told.push_back(isInBattle ? "battle" : "peace"); }
    void OnAIAction(AIActionType) override { told.push_back("idle"); }
    Ptr<ITarget> SearchTarget(const TargetSearchParam*) override {
        // The parameters are ignored. A test sets the answer in advance and reads from the counter
        // how often the AI searched.
        ++searches;
        return found;
    }
    PartyMoveStateType PartyMoveState() const override { return partyState; }
    Ptr<IAIQueryState> QueryAIQueryState() const override { return ai; }
    void OnChangeMoveStrategy(const std::string& currentName, const std::string& newName) override {
        told.push_back(currentName + ">" + newName);
    }
    void OnChangeAttackStrategy(const std::string&, const std::string&) override {}

    const data::IBaseObjectStatus* QueryObjectStatus() const override { return nullptr; }
    Ptr<world::IBuffModule> QueryBuffModule() const override { return buffs; }
    Ptr<ISkillOwnerBuff> SkillOwnerBuff() const override { return nullptr; }
    SkillObjectActionCollisionTargetType SkillCollisionTargetType() const override { return {}; }
    bool IsApplicable(const Ptr<IReadOnlySkillOwner>&, const SkillObjectActionHitCheckParam&) const override {
        return true;
    }
    Ptr<ICoveringOwner> TryGetCoveringOwner() const override { return nullptr; }
    bool IsValidReceiver() const override { return IsValidTarget(); }
    DamageResult OnDamage(const AttackerInfo&, const DamageParam&, const AttackAction&,
                          const Ptr<IDamageUIPresenter>&) override {
        return {};
    }
};

}  // namespace game::battle
