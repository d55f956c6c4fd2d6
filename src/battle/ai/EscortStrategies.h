#pragma once

#include "battle/ai/MoveStrategy.h"
#include "framework/pooling/AutoReleaseObject.h"

namespace game::battle {

struct MoveStrategyParam_Escape : MoveStrategyParam_Basic {};

// Flees to the AI's escape position.
class MoveStrategy_Escape final : public StrategyOf<MoveStrategy_BaseToPoint, MoveStrategyParam_Escape> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::Escape; }

protected:
    std::optional<Vector3> GetPosition() override { return Controller->EscapePosition(); }
    world::Range GetEndRange() const override { return GetRangeFallback(Param); }
};

struct MoveStrategyParam_Escort : MoveStrategyParam_Basic {
    Ptr<Transform> TargetTransform;  // where to stay, and whither to look
    float StopDistance = 0;          // how far outside the end range still counts as there
    std::function<AutoReleaseHandle()> MoveBreakingParamProvider;  // the unit brakes while the handle lives
};

// Keeps a unit at its place in the formation.
class MoveStrategy_Escort : public StrategyOf<BaseMoveStrategy, MoveStrategyParam_Escort> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::Escort; }
    AIStrategyExecute_Move Execute() override;
    void OnEnterStrategy() override;
    void OnExitStrategy() override;

protected:
    void OnClearCompleted() override;
    void OnEnd(EndStrategyType type) override;
    virtual world::Range GetEndRange() const { return GetRangeFallback(Param); }
    virtual AIMoveOptionFlag GetOptionFlags() const { return AIMoveOptionFlag::MovePending; }
    virtual void OnEndRange() { SetCompleted(); }

private:
    void Brake();
    void ReleaseBrake() { _autoRelease_MoveBrakingParam = nullptr; }

    AutoReleaseHandle _autoRelease_MoveBrakingParam;
};

}  // namespace game::battle
