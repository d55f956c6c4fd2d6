#pragma once

#include <limits>

#include "battle/ai/AutoMode.h"
#include "platform/collection/HashMap.h"
#include "platform/object/Implements.h"

namespace game::battle {

class Terrain;

// Leads a party in auto mode along a generated floor. Targets count by how far along the floor they lie, not
// by how near they are. Those that the party has left far behind count no more.
class AutoModeRouteNavigator final : public Object, public Implements<IAutoModeRouteNavigator> {
public:
    explicit AutoModeRouteNavigator(std::shared_ptr<const Terrain> terrain);

    std::optional<float> CalcTargetDistance(RelativeTargetFlags targetFlags, const Vector3& currentPosition,
                                            const Ptr<ITarget>& target, AutoModeFlag autoModeFlag) override;
    std::optional<Vector3> TryToGetNextTargetPoint(const Vector3&) override { return _lastMapTargetPoint; }
    std::optional<Vector3> TryToGetCurrentTargetPoint(const Vector3&) override { return _lastMapTargetPoint; }
    bool IsValidTargetPosition(const Vector3& position) const override;
    void OnPreUpdateTarget(const Vector3& currentPosition) override;

    static constexpr float SearchLineBackZ = 28;  // how far the back line follows the front line

private:
    struct EnemyDistance {
        Vector3 Position;  // where the enemy stood then
        float Distance = 0;
    };

    float BackLineZ() const;
    std::optional<float> RouteDistance(const Vector3& position, bool allowPartial) const;
    std::optional<float> CalcEnemyDistance(const Ptr<ITarget>& target);
    std::optional<float> CalcFieldObjectDistance(const Ptr<ITarget>& target);

    std::shared_ptr<const Terrain> _terrain;
    Vector3 _lastMapTargetPoint;    // the floor's end
    float _bossMapStartPointZ = 0;  // where the end area begins
    float _inGameMapStartPointZ = 0;
    float _characterFrontLineZ = -std::numeric_limits<float>::infinity();
    HashMap<Ptr<ITarget>, float> _fieldObjectDistanceMap;
    HashMap<Ptr<ITarget>, EnemyDistance> _enemyDistanceMap;
};

}  // namespace game::battle
