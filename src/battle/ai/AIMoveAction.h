#pragma once

#include "battle/ai/Target.h"
#include "platform/math/Quaternion.h"

namespace game::battle {

enum class AIMoveActionType { Stop, ToTarget, ToPoint, Step, Warp, Aim };
// MovePending goes to the mover's navigation with the move.
ENUM(AIMoveOptionFlag, MovePending = 1, UseRotation = 2, UseInterpolationToRotation = 4);

// What somebody shall do this frame. While a timed step runs, every action but another step is ignored.
struct AIMoveAction {
    AIMoveActionType ActionType = AIMoveActionType::Stop;
    Ptr<ITarget> Target;  // of ToTarget
    Vector3 Vector;       // offset of ToTarget, point of ToPoint and Warp, velocity of Step
    Quaternion Rotation;  // to turn to, with UseRotation
    float Time = 0;       // of Step, in seconds
    AIMoveOptionFlag OptionFlags{};

    static AIMoveAction Create_Stop() { return {}; }
    static AIMoveAction Create_ToTarget(Ptr<ITarget> target, const Vector3& targetOffset,
                                        AIMoveOptionFlag flags = {}) {
        return {AIMoveActionType::ToTarget, std::move(target), targetOffset, {}, 0, flags};
    }
    static AIMoveAction Create_ToPoint(const Vector3& point, AIMoveOptionFlag flags = {}) {
        return {AIMoveActionType::ToPoint, {}, point, {}, 0, flags};
    }
    static AIMoveAction Create_Step(const Vector3& velocity, float time, AIMoveOptionFlag flags = {}) {
        return {AIMoveActionType::Step, {}, velocity, {}, time, flags};
    }
    static AIMoveAction Create_Warp(const Vector3& point, AIMoveOptionFlag flags = {}) {
        return {AIMoveActionType::Warp, {}, point, {}, 0, flags};
    }
    static AIMoveAction Create_Aim(const Quaternion& rotation, AIMoveOptionFlag flags = {}) {
        return AIMoveAction{AIMoveActionType::Aim, {}, {}, {}, 0, flags}.WithRotation(rotation);
    }

    // The same action, turning as well.
    AIMoveAction WithRotation(const Quaternion& rotation, AIMoveOptionFlag flags = {}) const {
        auto action = *this;
        action.Rotation = rotation;
        action.OptionFlags = WithFlags(WithFlags(OptionFlags, flags), AIMoveOptionFlag::UseRotation);
        return action;
    }
    bool OptionFlags_UseRotation() const { return HasAny(OptionFlags, AIMoveOptionFlag::UseRotation); }
    bool OptionFlags_UseInterpolationToRotation() const {
        return HasAny(OptionFlags, AIMoveOptionFlag::UseInterpolationToRotation);
    }
};

// What one execution of a move strategy yields.
using AIStrategyExecute_Move = AIMoveAction;

}  // namespace game::battle
