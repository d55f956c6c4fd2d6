#pragma once

#include "battle/ai/MoveStrategy.h"

// Moves after the AI's current target. All of them answer to "Chase".
namespace game::battle {

struct MoveStrategyParam_Chase : MoveStrategyParam_Basic {
    // For the way to the unit's place around the target: the chaser's range and the place's. Unset ones are
    // those of the chase itself.
    RangeGetter Getter_OffsetEndChaseRange;
    RangeGetter Getter_OffsetEndTargetRange;
    std::optional<float> RaycastOffsetPositionY;  // how high obstacles are looked for; 0.2 when unset
};

// First goes to the unit's place around the target, then to the target itself.
class MoveStrategy_Chase : public StrategyOf<BaseMoveStrategy, MoveStrategyParam_Chase> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::Chase; }
    AIStrategyExecute_Move Execute() override;

protected:
    virtual world::Range GetEndRange() const { return GetRangeFallback(Param); }
    virtual void OnEndChaseRange() { SetCompleted(); }
    AIStrategyExecute_Move Arrive();  // with a stop
    AIStrategyExecute_Move RunTo(const Ptr<ITarget>& target, const Vector3& offset = {});

private:
    // How near the place can be reached, seen from the target.
    Vector3 CalcSafeOffset(const Vector3& targetPosition, const Vector3& offset) const;

    Ptr<ITarget> _oldTarget;
    Vector3 _oldTargetOffset;
    bool _movedByTargetOffset = false;  // it has been there
};

struct MoveStrategyParam_ChaseFollow : MoveStrategyParam_Chase {
    std::function<void(std::vector<Ptr<BaseCharacterController>>&)> Getter_PartyMembers;  // the leader first
    std::function<Vector3()> Getter_VignetteCenter;  // where the party's pivot stands
};

enum class MoveStrategyState_ChaseFollow { None, Running, End_Completed, End_Stuck };

// Follows until the party can reach its leader's target. Its parameters must be set.
class MoveStrategy_ChaseFollow final : public StrategyOf<MoveStrategy_Chase, MoveStrategyParam_ChaseFollow> {
public:
    AIStrategyExecute_Move Execute() override;
    void OnExitStrategy() override;

    MoveStrategyState_ChaseFollow MoveStrategyState = MoveStrategyState_ChaseFollow::None;

protected:
    void OnClearCompleted() override;
    void OnEndChaseRange() override;
    virtual void OnEndChaseRangeStuck();

private:
    bool CanPartyReachTarget() const;
};

struct MoveStrategyParam_ChaseParty : MoveStrategyParam_Chase {
    // Fills the list with waypoints as seen from the target, the first one first; false without a way.
    std::function<bool(const Ptr<ITarget>&, const Ptr<IAIAgent>&, std::vector<Vector3>&)>
        Getter_DynamicTargetOffsets;
    std::function<void(const Ptr<ITarget>&)> OnDynamicTargetOffsetReachFailed;
};

// Walks around obstacles to the target and faces it.
class MoveStrategy_ChaseToParty final : public StrategyOf<MoveStrategy_Chase, MoveStrategyParam_ChaseParty> {
public:
    static constexpr float PositionEpsilon = 1;  // squared way of the target that asks for new waypoints

    AIStrategyExecute_Move Execute() override;

private:
    struct TargetPositionCache {
        Ptr<ITarget> Target;  // none: no way was asked for
        Vector3 Position;
        size_t Index = 0;  // the waypoint that it walks to
    };

    void UpdateWay(const Ptr<ITarget>& target);
    Vector3 NextOffset(const Ptr<ITarget>& target, const world::Range& chaseRange);
    bool CheckTargetOffset(const Ptr<ITarget>& target, const Vector3& offset) const;
    void LoseWay(const Ptr<ITarget>& target);

    TargetPositionCache _targetPositionCache;
    std::vector<Vector3> _offsets;
};

}  // namespace game::battle
