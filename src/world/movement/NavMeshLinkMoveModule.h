#pragma once

#include <optional>

#include "platform/scene/Layers.h"
#include "world/movement/INavMeshLinkMoveProcessor.h"

namespace platform {
class Collider;
}

namespace game::world {

// Takes a mover across links so that one sees it: its scene object travels along the link, while its agent
// waits at the far end already.
class NavMeshLinkMoveModule {
public:
    static constexpr int MoveAheadFrame = 3;

    explicit NavMeshLinkMoveModule(INavMeshLinkMoveProcessor& processor) : _processor(processor) {}

    // Each frame: Update first, PostUpdate once the agent's own move is measured.
    void Update();
    void PostUpdate() { NextPosition = PostNextPosition; }

    // A move of this frame beside the agent's own. Towards a link, it enters it; on a link, it steers.
    void MoveWithLink(const Vector3& offset);
    void MoveWithoutLink(const Vector3& offset);
    void Cancel();  // puts the agent to the end

    bool IsLinkMove() const { return _endPosition || NextPosition; }
    bool IsLinkMove_StopAgent() const { return IsLinkMove() && !_isMoveAhead; }  // the end is still far
    float ElapsedTime() const;                                                   // -1 off links

    std::optional<Vector3> NextPosition;  // where the scene object goes in this frame
    std::optional<Vector3> PostNextPosition;
    Ptr<NavMeshLink> CurrentLink;
    Ptr<CustomNavMeshLink> CurrentCustomLink;
    int LinkLayerMask = Layers::MaskOf(Layers::NavigationLink);
    // How long a link that was entered by a move waits with the early position.
    float PostMoveElapsedTime = 1;

private:
    struct FindResult {
        bool IsSucceeded = false;
        Vector3 StartPoint, EndPoint;
        std::optional<Vector3> HitPoint;
        Ptr<NavMeshLink> Link;

        static FindResult Create_Succeeded(NavMeshLink& link, std::optional<Vector3> hitPoint);
    };

    void StartLink(const Ptr<NavMeshLink>& link, const Vector3& endPosition, bool onLink);
    void EndWarp();
    void EndLink();
    void Clear();
    FindResult FindLink(const Vector3& move) const;
    static Ptr<NavMeshLink> FindNearLink(const Ptr<Collider>& collider, const Vector3& point,
                                         int agentTypeID);

    INavMeshLinkMoveProcessor& _processor;
    std::optional<Vector3> _endPosition;
    Vector3 _velocity;          // moves beside the travel, since the last update
    bool _isMoveAhead = false;  // the end is less than MoveAheadFrame steps away
    bool _isOnLink = false;     // the agent itself came to the link
    bool _isEndWarped = false;
    float _startTime = -1;
};

}  // namespace game::world
