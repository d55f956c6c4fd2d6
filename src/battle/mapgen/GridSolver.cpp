/*
 * Covers the floor around a root with a square grid of nodes and keeps a route over them that
 * grows and shrinks as positions are reported. The grid spreads breadth first in the four straight
 * directions, then diagonal links join the nodes that exist. Ground is looked up in the triangular
 * mesh, while walls are found by raycasts over the walkable area. A floor must be set before a
 * root, and a root before a route. The route points into the node list, so both are emptied
 * together.
 */
#include "battle/mapgen/GridSolver.h"

#include <algorithm>
#include <cmath>

#include "battle/mapgen/InGameNavMesh.h"
#include "battle/mapgen/TriangularNavmesh.h"

namespace game::battle {

namespace {

constexpr double c_minimumWallThickness = 4.5;  // no wall stands between nodes that are nearer
// With nodes at 0 and 4, a position at 1.4 touches the first, one at 2.6 the second, and one at 2
// neither.
constexpr double c_nodeNearByRadius = 1.5;
constexpr double c_minimumNodeDistance = 1.6;

constexpr InGameNavMeshPathSamplingParam OnWalkable() { return {0, NavMeshAreaMaskName::WALKABLE, {}}; }

}  // namespace

// The order must match LinkDirection, whose values index this table.
Vector2Int PathGridNode::GetDirectionIndexOffset(int direction) {
    constexpr Vector2Int c_offsets[]{{0, 1}, {1, 0}, {0, -1}, {-1, 0}, {1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
    return c_offsets[direction];
}
// Both groups of four run clockwise, so the opposite lies two places on within its group: Left, 3,
// gives (3 + 2) % 4 = 1, Right; FrontLeft, 7, gives 4 + (3 + 2) % 4 = 5, BackRight.
int PathGridNode::GetReverseLinkDirection(int direction) {
    const int first = direction < FrontRight ? Front : FrontRight;
    return first + (direction - first + 2) % 4;
}
bool PathGridNode::HasLinks() const {
    return std::ranges::any_of(Links, [](const auto* link) { return link; });
}

void GridSolver::Clear(bool clearAll) {
    if (clearAll) _triangularNavmesh = nullptr;
    _routeList.clear();
    _nodes.clear();
    _nodeList.clear();
}

// ---- The grid

void GridSolver::SetRootPosition(const Vector3& position, float maxDistance, float nodeDistance) {
    // A position off the floor leaves the former grid and route as they were.
    if (!_triangularNavmesh || !_triangularNavmesh->HitTest(position)) return;
    _maxDistance = std::max(maxDistance, 0.0f);
    // The spacing never exceeds the greatest distance unless that is below 1.6: with a greatest
    // distance of 3, a wanted 4 becomes 3 and a wanted 1 becomes 1.6.
    _nodeDistance = nodeDistance < c_minimumNodeDistance
                        ? c_minimumNodeDistance
                        : static_cast<double>(std::min(nodeDistance, std::max(maxDistance, 1.6f)));
    // 20 and 4 give 6 steps. The extra one admits corners such as (3, 3), which takes 6 straight
    // steps but measures only about 17 diagonally.
    _maxLinkDistance = static_cast<int>(_maxDistance / _nodeDistance) + 1;
    _skewNodeDistance = std::sqrt(2 * _nodeDistance * _nodeDistance);
    CreateNodeGraph(position);
    if (_nodeList.size() >= 2) ++_nodeListUpdateCount;
}

void GridSolver::CreateNodeGraph(const Vector3& position) {
    // Must be asked before Clear, which empties the route.
    if (HasRoute()) ++_routeUpdateCount;
    Clear(false);
    if (!HasGround(position)) return;
    AddNode(position, {}, 0);
    // An index stays valid while AddNode lengthens the list, and references to nodes survive
    // because each has its own allocation. Taking them in order makes LinkDistance the fewest
    // straight steps from the root.
    for (size_t i = 0; i < _nodeList.size(); ++i)  // those that it adds come later
        ScanStraight(*_nodeList[i], _nodeDistance >= c_minimumWallThickness);
    // Comes last because it adds no nodes and can only link finished ones. At a spacing of 4 the
    // diagonal is about 5.66, so these links are tested for walls while the straight ones are not.
    ScanSkew(_skewNodeDistance > c_minimumWallThickness);
}

GridSolver::Node& GridSolver::AddNode(const Vector3& position, Vector2Int index, int linkDistance) {
    auto& node = *_nodeList.emplace_back(std::make_unique<Node>());
    node.NodeNo = static_cast<int>(_nodeList.size()) - 1;
    node.LinkDistance = linkDistance;
    node.Position = position;
    node.IndexPos = index;
    _nodes[{index.x, index.y}] = &node;
    return node;
}

GridSolver::Node* GridSolver::FindNode(Vector2Int index) const {
    const auto found = _nodes.find({index.x, index.y});
    return found == _nodes.end() ? nullptr : found->second;
}

bool GridSolver::HasGround(const Vector3& position) const {
    return _triangularNavmesh->HitTest(position, true);
}

// Keeps the node's height, so the whole grid is laid level with the root.
Vector3 GridSolver::Beside(const Node& node, int direction) const {
    const Vector2 offset = Node::GetDirectionIndexOffset(direction);
    return node.Position + Vector3{offset.x, 0, offset.y} * static_cast<float>(_nodeDistance);
}

bool GridSolver::IsBlocked(const Node& node, int direction) const {
    NavMeshHit hit;
    return OnWalkable().Raycast(node.Position, Beside(node, direction), hit);
}

// Settles the direction at both ends even when a wall stands between, so the neighbour doesn't
// cast the same ray again. Links are set in pairs and can be followed either way.
void GridSolver::LinkOrBlock(Node& node, Node& neighbour, int direction, bool checkVisible) {
    const int back = Node::GetReverseLinkDirection(direction);
    if (!checkVisible || !IsBlocked(node, direction)) {
        node.Links[direction] = &neighbour;
        neighbour.Links[back] = &node;
    }
    node.LinkMask |= 1 << direction;
    neighbour.LinkMask |= 1 << back;
}

void GridSolver::ScanStraight(Node& node, bool checkVisible) {
    for (int direction = Node::Front; direction <= Node::Left; ++direction) {
        if (node.DirectionIsChecked(direction)) continue;
        const auto index = node.IndexPos + Node::GetDirectionIndexOffset(direction);
        // At a spacing of 4 and a greatest distance of 20, (5, 0) measures 20 and is allowed, (6,
        // 0) measures 24 and is not.
        const bool isTooFar = node.LinkDistance + 1 > _maxLinkDistance || Distance(index) > _maxDistance;
        auto* neighbour = isTooFar ? nullptr : FindNode(index);
        if (!neighbour && !isTooFar && HasGround(Beside(node, direction)) &&
            (!checkVisible || !IsBlocked(node, direction)))
            neighbour = &AddNode(Beside(node, direction), index, node.LinkDistance + 1);
        if (neighbour) {
            LinkOrBlock(node, *neighbour, direction, checkVisible);
        } else {
            // Only this end is settled, since the place may still get a node from another side,
            // which then looks back here.
            node.LinkMask |= 1 << direction;
        }
    }
}

void GridSolver::ScanSkew(bool checkVisible) {
    for (const auto& node : _nodeList) {
        for (int direction = Node::FrontRight; direction < Node::Directions; ++direction) {
            if (node->DirectionIsChecked(direction)) continue;
            // Two nodes can only be straight neighbours, so a diagonal needs at least three.
            auto* neighbour = _nodeList.size() < 3
                                  ? nullptr
                                  : FindNode(node->IndexPos + Node::GetDirectionIndexOffset(direction));
            if (neighbour) {
                LinkOrBlock(*node, *neighbour, direction, checkVisible);
            } else {
                node->LinkMask |= 1 << direction;
            }
        }
    }
}

// Goes diagonally for the shorter side and straight for the rest: at a spacing of 4, (3, 1) is 2 *
// 4 + 5.66, about 13.66.
double GridSolver::Distance(Vector2Int step) const {
    const int a = std::abs(step.x), b = std::abs(step.y);
    return _nodeDistance * std::abs(a - b) + _skewNodeDistance * std::min(a, b);
}

// Rounds the offset from the root to a grid index: at a spacing of 4, 5.9 gives 1 and 6 gives 2. A
// node at that index decides alone, so one beyond the radius gives null even with findMost. A
// radius of 0 sets no limit.
GridSolver::Node* GridSolver::FindNearByPosition(const Vector3& position, double checkRadius,
                                                 bool findMost) const {
    if (_nodeList.empty()) return nullptr;
    const auto way = position - _nodeList.front()->Position;
    const auto round = [&](float length) {
        return static_cast<int>(std::floor(length / _nodeDistance + 0.5));
    };
    if (auto* node = FindNode({round(way.x), round(way.z)})) {
        const bool isNear = checkRadius == 0 || Vector3::Distance(node->Position, position) <= checkRadius;
        return isNear ? node : nullptr;
    }
    Node* nearest = nullptr;
    for (const auto& node : _nodeList) {
        // Only outer nodes compete: with a limit of 6 steps, those at least 5 from the root.
        if (!findMost || node->LinkDistance < _maxLinkDistance - 1) continue;
        const auto distance = [&](const Node& each) { return (each.Position - position).SqrMagnitude(); };
        if (!nearest || distance(*node) < distance(*nearest)) nearest = node.get();
    }
    return nearest;
}

// ---- The way

bool GridSolver::SetRouteStart(const Vector3& position, bool ignoreGridArea) {
    _lastRouteNodeNo = -1;
    if (!_routeList.empty()) ++_routeUpdateCount;
    _routeList.clear();
    // The radius stays just under half the spacing, 1.99 for 4.
    auto* node =
        FindNearByPosition(position, ignoreGridArea ? 0 : _nodeDistance * 0.5 - 0.01, ignoreGridArea);
    if (!node) return false;
    SetFirstWaypoint(node);
    ++_routeUpdateCount;
    return true;
}

// The route begins at the root even when the node lies elsewhere; FindRoute fills in the steps
// between.
void GridSolver::SetFirstWaypoint(Node* node) {
    auto* root = _nodeList.front().get();
    _lastRouteLength = 0;
    if (node == root) {
        _routeList = {root};
    } else if (!AddRouteRange(FindRoute(root, node))) {
        return;
    }
    // Taken from the route, which the length limit may have cut short of the node.
    _lastRouteNodeNo = _routeList.back()->NodeNo;
}

// Acts once for each visit: while _lastRouteNodeNo names the node that is touched, further calls
// return false, and a position near no node resets it.
bool GridSolver::CheckAndSetWaypoint(const Vector3& position, bool isLeaveHit) {
    if (isLeaveHit) _lastRouteNodeNo = -1;
    auto* node = FindNearByPosition(position, c_nodeNearByRadius);
    if (!node) {
        _lastRouteNodeNo = -1;
        return false;
    }
    if (node->NodeNo == _lastRouteNodeNo) return false;

    auto* last = _routeList.empty() ? nullptr : _routeList.back();
    auto* before = _routeList.size() < 2 ? nullptr : _routeList[_routeList.size() - 2];
    if (!last) {
        SetFirstWaypoint(node);
    } else if (node == last || node == before) {
        // Stepping back to the node before drops the last waypoint, and so does touching the last
        // one anew after leaving it. From A B C, either B or C leaves A B.
        _routeList.pop_back();
        // The far end of the dropped step, or null when the route held a single node.
        const auto* other = node == last ? before : last;
        _lastRouteLength =
            other ? std::max(0.0, _lastRouteLength - Distance(node->IndexPos - other->IndexPos)) : 0;
        _lastRouteNodeNo = node->NodeNo;
    } else {
        if (std::ranges::find(last->Links, node) != last->Links.end()) {
            const double length = _lastRouteLength + Distance(node->IndexPos - last->IndexPos);
            // Nothing is remembered here, so the next call tries the node again. After five
            // straight steps of 4, a sixth would make 24 and is refused at a limit of 20.
            if (length > _maxDistance) return false;
            _lastRouteLength = length;
            _routeList.push_back(node);
        } else if (!AddRouteRange(FindRoute(last, node))) {
            return false;
        }
        _lastRouteNodeNo = node->NodeNo;
    }
    ++_routeUpdateCount;
    return true;
}

// A found route starts with the node the present one ends on, which is skipped here. False means
// that nothing was appended; after true the route may still have been shortened by RemoveOverlap.
bool GridSolver::AddRouteRange(const Route& route) {
    const size_t count = _routeList.size();
    for (auto* node : route) {
        if (_routeList.empty() || _routeList.back() != node) _routeList.push_back(node);
    }
    if (_routeList.size() == count) return false;
    RemoveOverlap();
    return true;
}

// Who goes somewhere and straight back has not been there.
void GridSolver::RemoveOverlap() {
    Route kept;
    for (auto* node : _routeList) {
        // In A B C B A, the second B removes C and the second A removes B, which leaves A.
        if (kept.size() >= 2 && kept[kept.size() - 2] == node) {
            kept.pop_back();
        } else if (kept.empty() || kept.back() != node) {
            kept.push_back(node);
        }
    }
    // Dropped steps make the old length stale, so it is summed anew, and the route ends before the
    // first waypoint beyond the limit.
    _lastRouteLength = 0;
    for (size_t i = 1; i < kept.size(); ++i) {
        const double length = _lastRouteLength + Distance(kept[i]->IndexPos - kept[i - 1]->IndexPos);
        if (length > _maxDistance) {
            kept.resize(i);
            break;
        }
        _lastRouteLength = length;
    }
    _routeList = std::move(kept);
}

std::vector<Vector3> GridSolver::GetRouteWaypoints() const {
    std::vector<Vector3> waypoints;
    if (!HasRoute()) return waypoints;
    for (const auto* node : _routeList) waypoints.push_back(node->Position);
    return waypoints;
}

Vector3 GridSolver::LatestWaypointPosition() const {
    if (!_routeList.empty()) return _routeList.back()->Position;
    return _nodeList.empty() ? Vector3() : _nodeList.front()->Position;
}

// Towards the goal, the most promising node first. Where that can't be reached, as far as the search came.
GridSolver::Route GridSolver::FindRoute(Node* from, Node* to) {
    if (!from || !to || from == to || !from->HasLinks() || !to->HasLinks()) return {};
    struct RouteNode {
        float cost = 0;  // of the step to it
        float hCost = 0;
        float totalCost = 0;
        Node* parent = nullptr;
        bool isOpen = false;
        float Score() const { return cost + totalCost + hCost; }
    };
    std::map<int, std::pair<Node*, RouteNode>> records;
    // An existing record is returned unchanged, so the cost counts only for a new one. The
    // estimate is the squared index distance, 10 for (3, 1), which pulls hard towards the goal and
    // doesn't promise the shortest way.
    const auto recordOf = [&](Node* node, float cost) -> RouteNode& {
        const auto way = Vector2(to->IndexPos - node->IndexPos);
        return records.try_emplace(node->NodeNo, node, RouteNode{cost, way.SqrMagnitude()})
            .first->second.second;
    };
    recordOf(from, 0);
    Node* current = from;
    Node* picked = nullptr;
    while (picked != to) {
        const auto own = recordOf(current, 0);
        for (int direction = 0; direction < Node::Directions; ++direction) {
            auto* node = current->Links[direction];
            if (!node || node == own.parent || node == from) continue;
            // Must be asked before recordOf, which adds the missing record.
            const bool isNew = !records.contains(node->NodeNo);
            auto& record = recordOf(node, direction < Node::FrontRight ? 1 : 2);
            // A node that was already picked is closed and keeps its parent.
            if (!isNew && (!record.isOpen || own.Score() <= own.totalCost + record.Score())) continue;
            record.parent = current;
            record.totalCost = own.totalCost + record.cost;
            record.isOpen = true;
        }
        RouteNode* best = nullptr;
        for (auto& [number, entry] : records) {
            auto& [node, record] = entry;
            // Records are ordered by node number and a tie replaces nothing, so the lower number
            // wins.
            if (!record.isOpen || (best && record.Score() >= best->Score())) continue;
            best = &record;
            current = node;
        }
        if (!best) break;
        best->isOpen = false;
        picked = current;
    }
    Route route;
    // The start never gets a parent, which ends the walk back.
    for (Node* node = picked; node; node = records.at(node->NodeNo).second.parent) route.push_back(node);
    std::ranges::reverse(route);
    return route;
}

}  // namespace game::battle
