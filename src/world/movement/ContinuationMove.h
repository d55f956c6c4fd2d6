#pragma once

#include <array>
#include <functional>
#include <memory>
#include <vector>

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/math/Vector3.h"
#include "platform/record/Enum.h"
#include "world/movement/NavMeshMoveTypes.h"

namespace game::world {

enum class ContinuationMoveStopType {
    Completed = 0,
    Cancel,   // cancelled, or replaced by another move
    Disable,  // never begun
};

// CallStopEvenDisable: also a refused move tells its end. VelocityByDeltaTime: the vector is a speed per
// second, not the whole way. WithoutLink: it never enters a link.
ENUM(ContinuationMoveFlag, None, CallStopEvenDisable = 1, VelocityByDeltaTime = 2, WithoutLink = 4);
constexpr ContinuationMoveFlag operator|(ContinuationMoveFlag a, ContinuationMoveFlag b) {
    return static_cast<ContinuationMoveFlag>(static_cast<int>(a) | static_cast<int>(b));
}

// Moves that go on by themselves and fade out: knock-backs, drops, steps.
class ContinuationMove {
public:
    using OnStop = std::function<void(ContinuationMoveStopType)>;
    class ActiveParam;

    // False while moves are disabled. Set cancels the others first.
    bool Set(const Vector3& velocity, float stopTime = 0.1f, float stopAmount = 0.1f, OnStop onStop = nullptr,
             ContinuationMoveFlag flags = ContinuationMoveFlag::None);
    bool Add(const Vector3& velocity, float stopTime = 0.1f, float stopAmount = 0.1f, OnStop onStop = nullptr,
             ContinuationMoveFlag flags = ContinuationMoveFlag::None);
    void CancelAll();
    void Clear();  // also what this frame has summed up

    void Update();
    const Vector3& GetVelocity(MoveVelocityType type) const {
        return _velocities.at(static_cast<size_t>(type));
    }
    bool HasVelocity() const;

    // Refuses new moves while the handle lives; those that run go on.
    [[nodiscard]] AutoReleaseHandle AutoReleaseDisable();

private:
    bool Refuse(const OnStop& onStop, ContinuationMoveFlag flags) const;

    std::array<Vector3, static_cast<size_t>(MoveVelocityType::_Max)> _velocities{};  // of this frame
    std::vector<std::shared_ptr<ActiveParam>> _activeList;
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseProvider_Disable;
};

// One of them, until it has come to rest.
class ContinuationMove::ActiveParam {
public:
    ActiveParam(const Vector3& velocity, float stopTime, float stopAmount, OnStop onStop,
                ContinuationMoveFlag flags)
        : Flags(flags),
          _velocity(velocity),
          _stopTime(stopTime),
          _stopAmount(stopAmount),
          _onStop(std::move(onStop)) {}

    const ContinuationMoveFlag Flags;

    bool Update(Vector3& outVector);  // false when it has ended
    void End(ContinuationMoveStopType type);
    void Cancel() { End(ContinuationMoveStopType::Cancel); }

private:
    Vector3 _velocity;
    float _stopTime;
    float _stopAmount;
    OnStop _onStop;  // called once
    Vector3 _internalVelocity;
};

}  // namespace game::world
