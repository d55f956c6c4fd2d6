#pragma once

#include <optional>

#include "framework/Platform.h"
#include "framework/settings/MotionParams.h"

namespace game::world {

// Notices a mover that has stayed within a range for too long.
class MoveStuckChecker {
public:
    explicit MoveStuckChecker(const MoveStuckCheckerParam& param) : _param(param) {}
    virtual ~MoveStuckChecker() = default;

    // True when the time is up; then it begins anew.
    bool CheckUpdateStuck(const Vector3& currentPosition);
    void ClearStuck();

    bool IsStuck = false;  // stays set until ClearStuck

protected:
    virtual float GetCurrentTime() const;
    virtual Vector3 GetPositionDifference(const Vector3& from, const Vector3& to) const;

private:
    bool Has(MoveStuskCheckerOptionFlag flag) const {
        return (static_cast<int>(_param.Flags) & static_cast<int>(flag)) != 0;
    }

    std::optional<Vector3> _position;  // where the time began
    float _startTime = -1;
    MoveStuckCheckerParam _param;
};

}  // namespace game::world
