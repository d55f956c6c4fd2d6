#pragma once

#include <array>
#include <map>
#include <memory>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Vector2Int.h"
#include "platform/math/Vector3.h"
#include "platform/object/Object.h"

namespace game::battle {

class TriangularNavmesh;

// A place on the grid, with ways to those of its eight neighbours that can be walked to.
struct PathGridNode {
    enum LinkDirection { Front, Right, Back, Left, FrontRight, BackRight, BackLeft, FrontLeft, Directions };

    static Vector2Int GetDirectionIndexOffset(int direction);
    static int GetReverseLinkDirection(int direction);

    bool DirectionIsChecked(int direction) const { return LinkMask & 1 << direction; }
    bool HasLinks() const;

    int NodeNo = 0;        // in the order of their making; the root's is 0
    int LinkDistance = 0;  // straight steps from the root
    int LinkMask = 0;      // a bit for each direction that is settled
    Vector3 Position;
    Vector2Int IndexPos;  // from the root: x to the right, y along z
    std::array<PathGridNode*, Directions> Links{};
};

// Lays a grid over the floor around a place, and keeps a way on it that follows somebody from there: without
// detours to and fro, and never longer than the greatest distance.
class GridSolver {
public:
    void Setup(Ptr<TriangularNavmesh> triangularNavmesh) {
        _triangularNavmesh = std::move(triangularNavmesh);
    }
    void Clear(bool clearAll = true);  // all: the floor too

    void SetRootPosition(const Vector3& position, float maxDistance = 20, float nodeDistance = 4);
    // Begins a new way. False when there is no node near; ignoring that, the nearest outer one counts.
    bool SetRouteStart(const Vector3& position, bool ignoreGridArea = false);
    // True when the way has changed. Somebody counts again as having left when that is said.
    bool CheckAndSetWaypoint(const Vector3& position, bool isLeaveHit = false);

    std::vector<Vector3> GetRouteWaypoints() const;  // none before there are two
    Vector3 LatestWaypointPosition() const;
    bool HasRoute() const { return _routeList.size() > 1; }
    const std::vector<PathGridNode*>& RouteList() const { return _routeList; }
    const std::vector<std::unique_ptr<PathGridNode>>& NodeList() const { return _nodeList; }
    bool IsNodeExistsByPosition(const Vector3& position) const { return FindNearByPosition(position); }
    double NodeDistance() const { return _nodeDistance; }
    int NodeListUpdateCount() const { return _nodeListUpdateCount; }  // they grow with each change
    int RouteUpdateCount() const { return _routeUpdateCount; }

private:
    using Node = PathGridNode;
    using Route = std::vector<Node*>;

    void CreateNodeGraph(const Vector3& position);
    void ScanStraight(Node& node, bool checkVisible);
    void ScanSkew(bool checkVisible);
    void LinkOrBlock(Node& node, Node& neighbour, int direction, bool checkVisible);
    Node& AddNode(const Vector3& position, Vector2Int index, int linkDistance);
    Node* FindNode(Vector2Int index) const;
    bool HasGround(const Vector3& position) const;
    bool IsBlocked(const Node& node, int direction) const;
    Vector3 Beside(const Node& node, int direction) const;

    Node* FindNearByPosition(const Vector3& position, double checkRadius = 0, bool findMost = false) const;
    double Distance(Vector2Int step) const;  // as one walks on the grid
    static Route FindRoute(Node* from, Node* to);
    void SetFirstWaypoint(Node* node);
    bool AddRouteRange(const Route& route);
    void RemoveOverlap();

    Ptr<TriangularNavmesh> _triangularNavmesh;
    std::vector<std::unique_ptr<Node>> _nodeList;
    std::map<std::pair<int, int>, Node*> _nodes;  // by index
    Route _routeList;
    int _nodeListUpdateCount = 0;
    int _routeUpdateCount = 0;
    double _maxDistance = 0;
    double _nodeDistance = 0;
    double _skewNodeDistance = 0;
    int _maxLinkDistance = 0;
    int _lastRouteNodeNo = -1;  // the last waypoint
    double _lastRouteLength = 0;
};

}  // namespace game::battle
