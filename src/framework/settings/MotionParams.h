#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "framework/math/MathUtility.h"
#include "framework/math/Ranges.h"
#include "platform/record/Fields.h"

// Motions of characters, shakes of the camera, and how things brake and speed up.
namespace game {

enum class MotionIdType { None, Name, Trigger };

// An animator's state or trigger.
struct MotionId {
    MotionIdType IdType = MotionIdType::None;
    int Id = 0;  // the name's hash

    static const MotionId Empty;
    static constexpr MotionId Create_Name(int nameHash) { return {MotionIdType::Name, nameHash}; }
    static constexpr MotionId Create_Trigger(int triggerId) { return {MotionIdType::Trigger, triggerId}; }
    constexpr bool IsEmpty() const { return IdType == MotionIdType::None; }
    constexpr bool operator==(const MotionId&) const = default;
    size_t GetHashCode() const { return static_cast<size_t>(static_cast<int>(IdType) ^ Id); }
};
inline constexpr MotionId MotionId::Empty{};

enum class MotionConditionType { Allow, Deny };

struct MotionConditionParam {
    MotionConditionType Type = MotionConditionType::Allow;
    std::vector<int> NameHashs;
    std::vector<int> TriggerIds;
};

// When a motion may begin: by the motions that play.
struct MotionCondition {
    MotionId Id;
    MotionConditionParam Param;
};

// A smaller number ranks higher.
struct MotionPriorityParam {
    int TriggerId = 0;
    int NameHash = 0;
    int Priority = 0;

    static MotionPriorityParam Of(std::string_view name, int priority);
};

struct MotionParamList {
    static const std::vector<MotionCondition>& ConditionList();
    static const std::vector<MotionPriorityParam>& PriorityParamList();
};

enum class CameraShakeType { None = -1, OnUnitSphere, InsideUnitSphere, TimeEasing };
enum class CameraShakeFlag { None = 0, FadeOutPower = 1, FadeInPower = 2, FadeWithEasing = 4 };
ENUM(CameraShakeCreateType, None = -1, Explosion, ContinuationExplosion);

struct CameraShakeTimeEasingParam {
    EasingType Type = EasingType::EaseInOutSine;
    float LoopTime = 0;  // seconds
    float LoopOffsetTime = 0;
    constexpr bool operator==(const CameraShakeTimeEasingParam&) const = default;
};

struct CameraShakeParam {
    Vector3 Power;
    float Time = 0;
    CameraShakeType Type = CameraShakeType::None;
    std::optional<CameraShakeTimeEasingParam> TimeEasingParam = {};
    std::optional<CameraShakeTimeEasingParam> FadeTimeEasingParam = {};
    CameraShakeFlag Flags = CameraShakeFlag::None;

    static const CameraShakeParam Empty;
    static constexpr CameraShakeParam Create(const Vector3& power, float time,
                                             CameraShakeType type = CameraShakeType::OnUnitSphere,
                                             CameraShakeFlag flags = CameraShakeFlag::None) {
        return {power, time, type, {}, {}, flags};
    }
    static constexpr CameraShakeParam Create(float power, float time,
                                             CameraShakeType type = CameraShakeType::OnUnitSphere,
                                             CameraShakeFlag flags = CameraShakeFlag::None) {
        return Create(Vector3{power, power, power}, time, type, flags);
    }
    static constexpr CameraShakeParam Create_TimeEasing(const CameraShakeTimeEasingParam& timeEasing,
                                                        const Vector3& power, float time,
                                                        CameraShakeFlag flags = CameraShakeFlag::None) {
        return {power, time, CameraShakeType::TimeEasing, timeEasing, {}, flags};
    }
    static constexpr CameraShakeParam Create_FadeEasing(
        const Vector3& power, float time, const CameraShakeTimeEasingParam& fadeEasing,
        CameraShakeType type = CameraShakeType::OnUnitSphere) {
        return {power, time, type, {}, fadeEasing, CameraShakeFlag::FadeWithEasing};
    }

    constexpr bool IsValid() const { return Type != CameraShakeType::None; }
    // Whether the other one may take this one's place: it is no weaker.
    constexpr bool IsOverwrite(const CameraShakeParam& other) const {
        return other.Power.SqrMagnitude() >= Power.SqrMagnitude();
    }
};
inline constexpr CameraShakeParam CameraShakeParam::Empty{};

enum class MoveBrakingType { Linear, Exponential };

struct MoveBrakingParam {
    float Distance = 0;  // where braking begins
    float MinSpeed = 0;  // rates
    float MaxSpeed = 0;
    MoveBrakingType Type = MoveBrakingType::Linear;
    float Power = 0;  // the slope, or the exponent
    int Priority = 0;
    float StopDistance = 0;

    float CalcSpeedRate(const WrappedFloat& currentDistance, float thresholdDistance,
                        float valueWithoutDistance = 0) const;
};

enum class MoveStuskCheckerOptionFlag { None = 0, UseRealTime = 1, UsePositionY = 2 };

// Who stays within the range for so long is stuck.
struct MoveStuckCheckerParam {
    float StuckRange = 0;
    float Timeout = 0;
    MoveStuskCheckerOptionFlag Flags = MoveStuskCheckerOptionFlag::None;
};

struct MoveAccelerationParam {
    float StopToMoveSpeed = 0;
    float MoveToMoveSpeed = 0;
    float StopSpeed = 0;
    float MaximizeSpeed = 0;
    float MoveSpeedMax = 0;
    float MoveSpeedMaxTime = 0;
};

struct MoveSpeedRaiseParam {
    float MinSpeed = 0;
    float MaxSpeed = 0;
    float RaiseRate = 0;
};

struct CameraParam {
    float FOV = 0;
    Vector3 Position;
    Vector3 Rotaion;
    FIELDS(CameraParam, FOV, Position, Rotaion)
};

struct FrustumCullingConfigParam {
    Vector3 ExpandBounds;
    float ExpandBoundsRate = 0;
};

}  // namespace game
