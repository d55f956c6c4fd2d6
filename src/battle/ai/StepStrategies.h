#pragma once

#include "battle/ai/MoveStrategy.h"
#include "framework/math/MathUtility.h"

// Moves of skills: by a given way in a given time, whatever the navigation says. Each object serves one move.
namespace game::battle {

struct MoveStrategyParam_Step : MoveStrategyParam_Basic {
    Vector3 Velocity;
    float Time = 0;     // of the step, in seconds
    float EndTime = 0;  // when the strategy ends at the latest; 0 and less: at once
};

// Hands the whole step to the agent.
class MoveStrategy_Step final : public StrategyOf<BaseMoveStrategy, MoveStrategyParam_Step> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::Step; }
    AIStrategyExecute_Move Execute() override;

private:
    float _startTime = -1;
};

// Angles are yaws in degrees; those of the turn count from the default one. Without a time there is no turn.
struct MoveStrategyParam_Turn : MoveStrategyParam_Basic {
    float Time = 0;  // over which the way is eased, in seconds
    float MoveDefaultAngle = 0;
    Vector3 MoveDefaultPosition;
    float MoveStartAngle = 0;
    float MoveRotateTime = 0;
    float MoveTargetAngle = 0;
    EasingType MoveRotateTweenType = EasingType::None;
    EasingType MoveTweenType = EasingType::None;
};
struct MoveStrategyParam_StepWithRotation : MoveStrategyParam_Turn {
    Vector3 Velocity;   // the whole way, as it is for the default angle
    float EndTime = 0;  // of the step; 0 and less: only the turn
};
struct MoveStrategyParam_StraightByStep : MoveStrategyParam_Turn {
    Vector3 TargetPoint;
};

// Feeds the way frame by frame while the unit turns.
class MoveStrategy_BaseTurn : public StrategyOf<BaseMoveStrategy, MoveStrategyParam_Turn> {
public:
    void AsSetup(std::shared_ptr<const StrategyParam_Base> param) override;
    AIStrategyExecute_Move Execute() override;

protected:
    // Moves the clock of the way on, up to its end; true when that is reached.
    bool StepOn(float endTime);
    float Progress() const;  // eased, at most 1

    // The way of this frame, for a unit that looks along the angle.
    virtual Vector3 Move(float angle, bool& isDone) = 0;
    virtual AIMoveOptionFlag GetOptionFlags() const { return {}; }

    float _stepTime = 0;

private:
    float Turn(bool& isDone);

    float _rotateTime = 0;
};

class MoveStrategy_StepWithRotation final
    : public StrategyOf<MoveStrategy_BaseTurn, MoveStrategyParam_StepWithRotation> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::StepWithRotation; }
    void AsSetup(std::shared_ptr<const StrategyParam_Base> param) override;

protected:
    Vector3 Move(float angle, bool& isDone) override;

private:
    float _prevProgress = 0;
};

// To a point, along an arc that is as wide as the turn.
class MoveStrategy_StraightByStep final
    : public StrategyOf<MoveStrategy_BaseTurn, MoveStrategyParam_StraightByStep> {
public:
    const std::string& DefaultStrategyName() const override { return MoveStrategyName::Straight; }

    // On the arc between two points; t from 0 to 1.
    static Vector3 GetPoint(float t, const Vector3& start, const Vector3& end, float height);

protected:
    Vector3 Move(float angle, bool& isDone) override;
    AIMoveOptionFlag GetOptionFlags() const override { return AIMoveOptionFlag::UseInterpolationToRotation; }
};

}  // namespace game::battle
