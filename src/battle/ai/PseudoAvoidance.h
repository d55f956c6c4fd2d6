#pragma once

#include <functional>
#include <vector>

#include "battle/ai/Target.h"
#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseKeyProvider.h"
#include "platform/math/Vector2.h"

namespace game::world {
class NavMeshController;
}

// Movers that push aside beside what their navigation agent does.
namespace game::battle {

// Done after each move of a navigation agent.
struct INavMeshPostAction {
    virtual ~INavMeshPostAction() = default;
    virtual void DoPostAction() = 0;
};

// A ring of points around somebody's shape, on which others walk past him.
class PseudoAvoidanceRoute final : public Object {
public:
    PseudoAvoidanceRoute(world::Range range, int resolution);  // only of a sphere

    // Fills the list with the way from start to end, around the ring where the straight line meets it. True
    // when it does.
    bool TryGetRoute(const Vector3& start, const Vector3& end, std::vector<Vector3>& routes,
                     float radiusOffset, bool includeStart = true, bool includeEnd = true,
                     bool useOffsetOnly = false) const;
    Vector3 GetNearestPoint(const Vector3& point, float radiusOffset) const;

private:
    Vector3 Center() const;
    int GetIndex(const Vector2& point, float radius) const;
    bool IsIntersect(const Vector3& start, const Vector3& end, float radius) const;

    const world::Range _range;
    std::vector<Vector2> _positionNormals;
};

struct PseudoAvoidanceParam {
    Ptr<world::NavMeshController> NavMeshController;
    std::function<world::Range()> OwnRangeProvider;
    Ptr<ITarget> OwnTarget;
    std::shared_ptr<const ITargetRelationChecker> RelationChecker;
    battle::RelativeTargetFlags RelativeTargetFlags{};  // none: it avoids nobody
    std::function<int()> AvoidanceProvider;             // absent: what the agent has
};

// Keeps a mover out of those who go before it, whom its agent doesn't see.
class PseudoAvoidanceController final : public CancellationComponent, public Implements<INavMeshPostAction> {
public:
    void Initialize(PseudoAvoidanceParam param) { _pseudoAvoidanceParam = std::move(param); }
    void DoPostAction() override { CheckAvoidance(); }
    // How far out of others it has to go when it moves so, and arrives there.
    Vector3 CalcReflectionForce(const Vector3& velocity, std::optional<Vector3> position = {},
                                bool checkPseudoAvoidancePath = false) const;

    bool EnableCheckPseudoAvoidancePath = false;  // also goes on around them

private:
    void CheckAvoidance();
    int AvoidancePriority() const;
    Vector3 AlongNearestRoute(const std::vector<Ptr<ITarget>>& bodies, const Vector3& current,
                              const Vector3& next, float ownRadius, float force, float step) const;

    PseudoAvoidanceParam _pseudoAvoidanceParam;
};

struct RepulsiveForceParam {
    Ptr<world::NavMeshController> NavMeshController;
    world::Range OwnRange;
    Ptr<ITarget> OwnTarget;
    Ptr<IAIController> AiController;
    std::shared_ptr<const ITargetRelationChecker> RelationChecker;
    battle::RelativeTargetFlags RelativeTargetFlags{};
    float Distance = 0;  // around its shape
    float ForcePower = 0;
    float ForcePowerMax = 0;
    bool IsForceOnStop = false;
    std::function<int()> AvoidanceProvider;  // absent: what the agent has
};

// Pushes a unit away from those who are near. Of two equals, the one with the longer way yields.
class RepulsiveForceController final : public CancellationComponent, public Implements<INavMeshPostAction> {
public:
    void Initialize(RepulsiveForceParam param) { _repulsiveForceParam = std::move(param); }
    [[nodiscard]] AutoReleaseHandle AutoReleaseIgnoreRepulsiveForceFlag(RelativeTargetFlags flags);
    void DoPostAction() override { GenerateRepulsiveForce(); }

private:
    void GenerateRepulsiveForce();
    bool CheckValidRepulsiveForceTarget(const Ptr<ITarget>& target) const;

    RepulsiveForceParam _repulsiveForceParam;
    RelativeTargetFlags _ignoreRepulsiveForceFlag{};
    std::shared_ptr<AutoReleaseFlagProvider<RelativeTargetFlags>>
        _autoReleaseProviderIgnoreRepulsiveForceFlag;
};

// Frees an agent that turns to and fro between two corners of its path.
class NavMeshPathResetController final : public CancellationComponent, public Implements<INavMeshPostAction> {
public:
    void Initialize(Ptr<world::NavMeshController> navMeshController) {
        _navMeshController = std::move(navMeshController);
    }
    void DoPostAction() override;

private:
    Ptr<world::NavMeshController> _navMeshController;
    Vector3 _prevSteeringTarget;
    Vector3 _lastSteeringTarget;
    bool _prevFrameChangeTarget = false;
};

}  // namespace game::battle
