/*
 * Steps all agents of the navigation meshes: each is put on a mesh, gets a path, steers along it,
 * dodges others and is then moved. Update runs this as separate passes, so that Avoid sees what
 * its neighbours want before any of them has moved. The passes talk through each mover's state:
 * Steer writes desiredVelocity, Avoid turns it into chosenVelocity, PushApart works out a push,
 * and Follow spends both along the corridor. Path searches share a budget per step, and a request
 * that finds it used up waits its turn in _waiting.
 */
#include "platform/navigation/NavMeshCrowd.h"

#include <DetourCommon.h>

#include <algorithm>

#include "platform/navigation/NavMeshMoverState.h"
#include "platform/navigation/NavMeshWorld.h"

namespace platform::detail {
namespace {

// That searches for paths may look at; a count, so that every run plans alike.
constexpr int c_polygonsPerStep = 8000;
constexpr float c_neighbourRadii = 12;  // how far an agent looks around, in its radii
constexpr float c_sightRadii = 30;      // how far it looks for a shortcut
constexpr float c_tidyInterval = 0.5f;
constexpr int c_maxBystanders = 8;
constexpr int c_maxWalls = 8;
// The push is worked out in several small rounds, so that each agent can react to how far its
// neighbours have been pushed already.
constexpr int c_pushRounds = 4;
constexpr float c_pushShare = 0.7f;
constexpr float c_arrival = 0.01f;

constexpr dtObstacleAvoidanceParams AvoidanceParams(unsigned char directions, unsigned char rings,
                                                    unsigned char refinements) {
    return {.velBias = 0.5f,
            .weightDesVel = 2,
            .weightCurVel = 0.75f,
            .weightSide = 0.75f,
            .weightToi = 2.5f,
            .horizTime = 2.5f,
            .gridSize = 33,
            .adaptiveDivs = directions,
            .adaptiveRings = rings,
            .adaptiveDepth = refinements};
}
// Indexed by the avoidance setting of the agent, so the order here has to match that enumeration.
constexpr dtObstacleAvoidanceParams c_avoidance[] = {
    AvoidanceParams(0, 0, 0), AvoidanceParams(5, 2, 1), AvoidanceParams(5, 2, 2),
    AvoidanceParams(7, 2, 3), AvoidanceParams(7, 3, 3),
};

Vector3 Flat(const Vector3& v) { return {v.x, 0, v.z}; }

// Leaves out the bends of a way where one sees straight on past a corner, at least as far as given.
void TakeShortcut(dtPathCorridor& corridor, const Vector3& corner, float sight, NavMeshTiles& tiles,
                  const dtQueryFilter& filter) {
    const float* point = corridor.getPos();
    const Vector3 position{point[0], point[1], point[2]}, way = corner - position;
    const float distance = Flat(way).Magnitude();
    if (distance < c_arrival) return;
    // The ray reaches at least the corner and goes on to the sight distance if that is farther:
    // with a corner at 4 and a sight of 10 the way is stretched by 2.5, with a corner at 20 it
    // stays as it is. The check above keeps the division away from zero.
    const auto ray = tiles.CastRay({corridor.getFirstPoly(), position},
                                   position + way * std::max(sight / distance, 1.0f), filter);
    // Something stands in the way, or the ray never left its first polygon and there is nothing to
    // shorten.
    if (ray.share < 0.99f || ray.polygons.size() < 2) return;

    // The merge rewrites the path in place and the corridor only lends a constant one, so it works
    // on a copy. The array holds as many polygons as the corridor was made for.
    dtPolyRef path[NavMeshCrowd::c_corridorPolygons];
    std::copy_n(corridor.getPath(), corridor.getPathCount(), path);
    const int count =
        dtMergeCorridorStartShortcut(path, corridor.getPathCount(), NavMeshCrowd::c_corridorPolygons,
                                     ray.polygons.data(), static_cast<int>(ray.polygons.size()));
    corridor.setCorridor(corridor.getTarget(), path, count);
}

// From where an agent that lost its ground still finds back.
float ReachOf(const NavMeshMover& mover) { return std::max(mover.Radius() * 2, mover.Height()); }

}  // namespace

NavMeshCrowd::NavMeshCrowd() {
    // Room for the neighbours and a few bystanders; Detour ignores circles and segments beyond
    // these limits.
    _avoidance.init(State::c_maxNeighbours + c_maxBystanders, c_maxWalls);
    // Filled here too, so that a path asked for before the first Update can be planned at once.
    _budget = c_polygonsPerStep;
}

void NavMeshCrowd::Add(NavMeshMover& mover) {
    // Numbers are unique and rise in the order of joining; PushApart uses them to part two agents
    // on one spot.
    mover._state->number = ++_lastNumber;
    _movers.push_back(&mover);
}

void NavMeshCrowd::Remove(NavMeshMover& mover) {
    // The entry is blanked rather than erased, because Update may be going through the list when
    // an agent leaves in OnMoved. The next Update clears the gaps.
    std::replace(_movers.begin(), _movers.end(), &mover, static_cast<NavMeshMover*>(nullptr));
    std::replace(_walking.begin(), _walking.end(), &mover, static_cast<NavMeshMover*>(nullptr));
    ForgetPath(mover);
}

void NavMeshCrowd::ForgetPath(NavMeshMover& mover) { std::erase(_waiting, &mover); }

void NavMeshCrowd::Update(float delta) {
    _budget = c_polygonsPerStep;
    std::erase(_movers, nullptr);
    _walking.clear();
    for (auto* mover : _movers) {
        Settle(*mover);
        if (mover->_state->mesh) _walking.push_back(mover);
    }
    PlanWaiting();
    // Without time there is nothing to move, though agents have been settled and paths planned.
    // The passes below divide by delta and rely on it being positive.
    if (delta <= 0) return;

    for (auto* mover : _walking) Steer(*mover, delta);
    FindNeighbours();
    for (auto* mover : _walking) Avoid(*mover);
    PushApart(delta);
    for (auto* mover : _walking) Follow(*mover, delta);
    // Goes by index and asks for the size each time, since a mover that joins in OnMoved can make
    // the vector grow and move its contents.
    for (size_t i = 0; i < _movers.size(); ++i) {
        if (_movers[i]) _movers[i]->OnMoved(delta);
    }
}

void NavMeshCrowd::Settle(NavMeshMover& mover) {
    State& state = *mover._state;
    const bool isOnMesh = state.mesh && NavMeshWorld::Get().Has(state.mesh.Get()) &&
                          state.mesh->AgentTypeId() == mover._settings.agentTypeId;
    if (!isOnMesh) {
        // Noted before FindMesh clears hasPath, so that the path is asked for again as soon as a
        // mesh is found.
        state.isStale |= state.hasPath;
        return FindMesh(mover);
    }
    const auto& filter = state.Filter(mover._settings.areaMask);
    // The rest is needed only when the mesh has changed. SetAreaMask sets the version to 0 to get
    // here with an unchanged mesh.
    if (state.meshVersion == state.mesh->Version()) return;

    state.meshVersion = state.mesh->Version();
    // These were gathered from the old mesh.
    state.walls.reset();
    auto& tiles = state.Tiles();
    // Remembered because finding new ground can cost the agent its path.
    const bool hadPath = state.hasPath;
    if (!tiles.Mesh().isValidPolyRef(state.corridor.getFirstPoly()) && !FindGround(mover, filter)) {
        // Without ground the agent leaves the mesh, and the next Settle looks for any mesh within
        // reach. The stale mark makes it plan again there.
        state.mesh = nullptr;
        state.isStale = hadPath;
        return;
    }
    // A partial path is planned again even if it is still valid, since the changed mesh may now
    // lead all the way.
    if (hadPath && (!state.hasPath || state.isPartial ||
                    !state.corridor.isValid(state.corridor.getPathCount(), &tiles.Query(), &filter))) {
        state.isStale = true;
        RequestPath(mover);
    }
}

// The nearest one within reach, if any.
void NavMeshCrowd::FindMesh(NavMeshMover& mover) {
    State& state = *mover._state;
    state.mesh = nullptr;
    state.hasPath = false;
    state.walls.reset();
    // The search narrows with each find: with a reach of 2 and a first mesh at 1.5, the next one
    // has to have ground within 1.5.
    float nearest = ReachOf(mover);
    NavMeshTiles::Place place;
    NavMeshWorld::Get().EachMesh(mover._settings.agentTypeId, [&](NavMeshData& data) {
        auto& tiles = data.Tiles();
        const auto found = tiles.FindNearest(state.position, nearest, tiles.Filter(mover._settings.areaMask));
        if (!found) return;
        nearest = Vector3::Distance(found.point, state.position);
        place = found;
        state.mesh = &data;
    });
    if (!state.mesh) return;
    state.StandAt(place);
    state.meshVersion = state.mesh->Version();
    state.Filter(mover._settings.areaMask);
    if (state.isStale) RequestPath(mover);
}

// It stands where it stood, on new ground; an agent on a link goes on to its end.
bool NavMeshCrowd::FindGround(NavMeshMover& mover, const dtQueryFilter& filter) {
    State& state = *mover._state;
    const auto passage = state.passage;
    const Vector3 position = state.position;
    // An agent on a link is between two places, so the search starts from where its corridor
    // stands instead of from its position.
    const auto place =
        state.Tiles().FindNearest(passage ? state.Standing().point : position, ReachOf(mover), filter);
    if (!place) return false;
    state.StandAt(place);
    if (passage) {
        // The passage and the position are put back after StandAt, so that the crossing goes on
        // from where it was.
        state.passage = passage;
        state.position = position;
    }
    return true;
}

void NavMeshCrowd::RequestPath(NavMeshMover& mover) {
    // Someone already waiting goes first, even while there is budget left; otherwise a newcomer
    // could overtake the queue.
    if (_budget > 0 && _waiting.empty()) {
        Plan(mover);
        return;
    }
    if (std::find(_waiting.begin(), _waiting.end(), &mover) == _waiting.end()) _waiting.push_back(&mover);
    // While a way is only being renewed, the old one goes on.
    if (!mover._state->isStale && !mover._state->isCutShort) mover._state->plan = State::Plan::Waiting;
}

void NavMeshCrowd::PlanWaiting() {
    size_t done = 0;
    while (done < _waiting.size() && _budget > 0) {
        NavMeshMover& mover = *_waiting[done++];
        // A mover that lost its mesh is taken off the queue unplanned; FindMesh asks again for one
        // whose path is stale.
        if (mover._state->mesh) Plan(mover);
    }
    _waiting.erase(_waiting.begin(), _waiting.begin() + static_cast<std::ptrdiff_t>(done));
}

void NavMeshCrowd::Plan(NavMeshMover& mover) {
    State& state = *mover._state;
    auto& tiles = state.Tiles();
    // The destination is looked up anew on each plan, because the mesh may have changed since it
    // was set.
    const auto target =
        tiles.FindNearest(state.destination, c_targetReach, tiles.Filter(mover._settings.areaMask));
    const auto& filter = state.Filter(mover._settings.areaMask);
    state.plan = State::Plan::Known;
    const auto route = target ? tiles.FindRoute(state.Standing(), target, filter) : NavMeshTiles::Route{};
    // The cost is known only afterwards, so the budget may fall below zero: with 100 left, a route
    // that costs 500 leaves -400, and further requests wait for the next Update.
    _budget -= route.cost;
    state.DropPath();
    state.isStale = route.count == 0;
    if (route.count == 0) return;

    // A route of 300 polygons keeps its first 256 and is marked as cut short; Steer asks for more
    // as the agent nears the end of them.
    const int kept = std::min(route.count, c_corridorPolygons);
    state.hasPath = true;
    state.isPartial = !route.isComplete;
    state.isCutShort = kept < route.count;
    Vector3 end = target.point;
    if (state.isPartial || state.isCutShort) {
        // The last polygon kept doesn't hold the target, so the corridor ends at the point of it
        // that is closest to the target.
        tiles.Query().closestPointOnPoly(route.polygons[kept - 1], &target.point.x, &end.x, nullptr);
    }
    state.corridor.setCorridor(&end.x, route.polygons, kept);
}

void NavMeshCrowd::Steer(NavMeshMover& mover, float delta) {
    State& state = *mover._state;
    // Cleared before the returns below, so that an agent on a link, without a path, stopped or
    // arrived wants to stand still.
    state.desiredVelocity = {};
    state.cornerCount = 0;
    if (state.passage || !state.hasPath) return;
    auto* query = &state.Tiles().Query();
    auto& corridor = state.corridor;
    // With fewer than 64 of the 256 polygons left, the next stretch is asked for. The old corridor
    // serves until it is there.
    if (state.isCutShort && corridor.getPathCount() < c_corridorPolygons / 4) RequestPath(mover);

    state.cornerCount = corridor.findCorners(state.corners, state.cornerFlags, state.cornerPolygons,
                                             State::c_maxCorners, query, &state.filter);
    if (state.isStopped || state.cornerCount == 0) return;
    // Aims past the first corner at the second if there is one, since the bend at the first is
    // what may be saved. The corners found above still steer this step; a changed corridor shows
    // in the next.
    TakeShortcut(corridor, state.Corner(std::min(1, state.cornerCount - 1)),
                 mover._settings.radius * c_sightRadii, state.Tiles(), state.filter);
    state.sinceTidied += delta;
    if (state.sinceTidied >= c_tidyInterval) {
        state.sinceTidied = 0;
        corridor.optimizePathTopology(query, &state.filter);
    }

    const int last = state.cornerCount - 1;
    const Vector3 next = state.Corner(0);
    // Detour ends the list of corners at a link, so looking at the last one is enough.
    if (state.cornerFlags[last] & DT_STRAIGHTPATH_OFFMESH_CONNECTION) {
        // At least as long as one step, so that a fast agent doesn't run past the start: radius
        // 0.5, speed 10 and a delta of 0.05 give 0.5 instead of 0.25.
        const float trigger = std::max(mover._settings.radius / 2, mover._settings.speed * delta);
        if (Flat(state.Corner(last) - state.position).SqrMagnitude() <= trigger * trigger) {
            dtPolyRef polygons[2];
            State::Passage passage;
            // On success the corridor already stands at the far end of the link, while the agent's
            // position still has to cross. Follow or the user of the mover closes that gap.
            if (corridor.moveOverOffmeshConnection(state.cornerPolygons[last], polygons, &passage.start.x,
                                                   &passage.end.x, query)) {
                const auto* link = state.Tiles().Mesh().getOffMeshConnectionByRef(polygons[1]);
                passage.link = link ? link->userId : 0;
                state.passage = passage;
                return;
            }
        }
    }

    float limit = mover._settings.speed;
    // The end of a path that was cut short is only a stage on the way, so the agent doesn't slow
    // down for it.
    if (state.cornerFlags[last] & DT_STRAIGHTPATH_END && !state.isCutShort) {
        // Uphill too, it stops where RemainingDistance says that it has arrived.
        const Vector3 leg = next - state.position;
        // The way from the next corner to the end, added to the leg that leads to that corner.
        float beyond = 0;
        for (int i = 0; i < last; ++i) beyond += Vector3::Distance(state.Corner(i), state.Corner(i + 1));
        const float remaining = Flat(leg).Magnitude() + beyond;
        const float stoppingDistance = mover._settings.stoppingDistance;
        const float rest = stoppingDistance > 0 ? leg.Magnitude() + beyond - stoppingDistance : remaining;
        if (rest <= (stoppingDistance > 0 ? 0 : c_arrival)) return;
        // The speed from which this acceleration can still stop within the rest: with 8 and a rest
        // of 1 it is 4.
        if (mover._settings.isBraking)
            limit = std::min(limit, std::sqrt(2 * mover._settings.acceleration * rest));
        // Keeps the step from overshooting: 0.05 to go in 0.02 seconds allows a speed of 2.5.
        limit = std::min(limit, remaining / delta);
    }
    state.desiredVelocity = Flat(next - state.position).Normalized() * limit;
}

// Sorted along x, an agent's neighbours are next to it:
// the cost of one stays the same however many there are.
void NavMeshCrowd::FindNeighbours() {
    _columns.clear();
    float largest = 0;
    for (size_t i = 0; i < _walking.size(); ++i) {
        const Vector3& place = _walking[i]->_state->position;
        _columns.push_back({place.x, place.z, static_cast<int>(i)});
        largest = std::max(largest, _walking[i]->_settings.radius);
    }
    // Equal x is settled by the index, so that the order is the same in every run.
    std::sort(_columns.begin(), _columns.end(),
              [](const Column& a, const Column& b) { return a.x != b.x ? a.x < b.x : a.index < b.index; });

    for (size_t i = 0; i < _columns.size(); ++i) {
        NavMeshMover& mover = *_walking[static_cast<size_t>(_columns[i].index)];
        State& state = *mover._state;
        state.neighbourCount = 0;
        state.isCrowded = false;
        if (mover._settings.avoidance == NavMeshAvoidance::None || state.passage) continue;

        const float range = mover._settings.radius * c_neighbourRadii;
        // False ends the walk in this direction, true goes on, whether the agent was taken or not.
        // As the columns are sorted by x, whoever follows one that is too far is too far as well.
        // The largest radius stands in for that of the other agent: a range of 6 and a largest
        // radius of 1 stop the walk at 7.
        const auto consider = [&](const Column& column) {
            if (std::abs(column.x - _columns[i].x) > range + largest) return false;
            if (std::abs(column.z - _columns[i].z) > range + largest) return true;
            NavMeshMover& other = *_walking[static_cast<size_t>(column.index)];
            // A higher number gives way to a lower one, so an agent looks only at those with its
            // own number or less. Those on a link are off the ground.
            if (other._settings.avoidancePriority > mover._settings.avoidancePriority ||
                other._state->passage)
                return true;
            const Vector3 offset = other._state->position - state.position;
            const float reach = range + other._settings.radius;
            // This is the square of the distance, as are the distances kept with the neighbours.
            const float distance = Flat(offset).SqrMagnitude();
            if (distance > reach * reach ||
                std::abs(offset.y) > (mover._settings.height + other._settings.height) / 2)
                return true;
            // The neighbours stay sorted with the nearest first. If the list is full, a new one
            // that is nearer pushes out the last, and one that is no nearer than all of them is
            // passed over.
            int place = state.neighbourCount;
            while (place > 0 && state.neighbours[place - 1].distance > distance) --place;
            if (place == State::c_maxNeighbours) return true;
            state.neighbourCount = std::min(state.neighbourCount + 1, State::c_maxNeighbours);
            // Makes room at the place: with 2 neighbours and place 1, the second moves to the
            // third slot.
            std::copy_backward(state.neighbours + place, state.neighbours + state.neighbourCount - 1,
                               state.neighbours + state.neighbourCount);
            state.neighbours[place] = {&other, distance};
            const float apart = mover._settings.radius + other._settings.radius;
            state.isCrowded = state.isCrowded || distance < apart * apart;
            return true;
        };
        for (size_t left = i; left > 0 && consider(_columns[left - 1]);) --left;
        for (size_t right = i + 1; right < _columns.size() && consider(_columns[right]);) ++right;
    }
}

void NavMeshCrowd::Avoid(NavMeshMover& mover) {
    State& state = *mover._state;
    state.chosenVelocity = state.desiredVelocity;
    const float speed = state.desiredVelocity.Magnitude();
    if (speed == 0 || mover._settings.avoidance == NavMeshAvoidance::None) return;

    _avoidance.reset();
    for (int i = 0; i < state.neighbourCount; ++i) {
        const NavMeshMover& other = *state.neighbours[i].mover;
        _avoidance.addCircle(&other._state->position.x, other._settings.radius, &other._state->velocity.x,
                             &other._state->desiredVelocity.x);
    }
    const float range = mover._settings.radius * c_neighbourRadii;
    for (const auto* bystander : bystanders) {
        // A bystander without a radius takes no room.
        if (bystander->radius <= 0) continue;
        const float reach = range + bystander->radius;
        const Vector3 offset = bystander->position - state.position;
        const float halfHeight = mover._settings.height / 2;
        // A bystander's position is its middle while an agent's is at its feet, hence the half
        // height. For an agent of height 2 and a bystander of half height 0.5, the middles may lie
        // 1.5 apart.
        if (Flat(offset).SqrMagnitude() > reach * reach ||
            std::abs(offset.y - halfHeight) > halfHeight + bystander->halfHeight)
            continue;
        // What a bystander wants isn't known, so its velocity is passed as its wish too.
        _avoidance.addCircle(&bystander->position.x, bystander->radius, &bystander->velocity.x,
                             &bystander->velocity.x);
    }
    // With nobody near, the wish stands and the walls needn't be looked up.
    if (_avoidance.getObstacleCircleCount() == 0) return;

    const float* known = state.walls.getCenter();
    const Vector3 moved = state.position - Vector3{known[0], known[1], known[2]};
    // The walls are gathered again after a quarter of the range, 1.5 for a range of 6. After a
    // reset the centre lies so far off that its square overflows; the negated comparison gathers
    // then too, even if the result is not a number.
    if (!(Flat(moved).SqrMagnitude() < range * range / 16)) {
        state.walls.update(state.corridor.getFirstPoly(), &state.position.x, range, &state.Tiles().Query(),
                           &state.filter);
    }
    for (int i = 0; i < state.walls.getSegmentCount(); ++i) {
        const float* wall = state.walls.getSegment(i);
        // Takes only walls whose front faces the agent.
        if (dtTriArea2D(&state.position.x, wall, wall + 3) >= 0) _avoidance.addSegment(wall, wall + 3);
    }
    _avoidance.sampleVelocityAdaptive(&state.position.x, mover._settings.radius, speed, &state.velocity.x,
                                      &state.desiredVelocity.x, &state.chosenVelocity.x,
                                      &c_avoidance[static_cast<size_t>(mover._settings.avoidance)]);
}

// Agents that overlap drift apart, no faster than they walk. The one that gives way moves, equals share it.
void NavMeshCrowd::PushApart(float delta) {
    _crowded.clear();
    for (auto* mover : _walking) {
        mover->_state->push = {};
        if (mover->_state->isCrowded) _crowded.push_back(mover);
    }
    for (int round = 0; round < c_pushRounds; ++round) {
        for (auto* mover : _crowded) {
            State& state = *mover->_state;
            for (int i = 0; i < state.neighbourCount; ++i) {
                NavMeshMover& other = *state.neighbours[i].mover;
                // Such an agent isn't pushed itself, and nobody is pushed away from it.
                if (other._settings.avoidance == NavMeshAvoidance::None) continue;
                const float apart = mover->_settings.radius + other._settings.radius;
                Vector3 offset =
                    Flat(state.position + state.push - other._state->position - other._state->push);
                const float distance = offset.Magnitude();
                if (distance >= apart) continue;
                // Two on one spot part along x.
                if (distance < 1e-4f)
                    offset = state.number < other._state->number ? Vector3::Left : Vector3::Right;
                const float share =
                    other._settings.avoidancePriority == mover->_settings.avoidancePriority ? 0.5f : 1.0f;
                // Two equals of radius 0.5 at a distance of 0.6 overlap by 0.4, and each moves 0.4
                // * 0.5 * 0.7 / 4 = 0.035 in the first round.
                state.push += offset.Normalized() * ((apart - distance) * share * c_pushShare / c_pushRounds);
            }
            state.push = Vector3::ClampMagnitude(state.push, mover->_settings.speed * delta / 2);
        }
    }
}

void NavMeshCrowd::Follow(NavMeshMover& mover, float delta) {
    State& state = *mover._state;
    if (state.passage) {
        state.velocity = {};
        // Otherwise somebody else carries the agent across and calls CompleteLink.
        if (!mover._settings.isCrossingLinks || state.isStopped) return;
        const Vector3 before = state.position;
        state.position = Vector3::MoveTowards(before, state.passage->end, mover._settings.speed * delta);
        state.velocity = (state.position - before) / delta;
        // MoveTowards lands exactly on the end, so comparing for equality is enough.
        if (state.position == state.passage->end) mover.CompleteLink();
        return;
    }
    const Vector3 change = state.chosenVelocity - state.velocity;
    state.velocity += Vector3::ClampMagnitude(change, mover._settings.acceleration * delta);
    // The push goes into the step and not into the velocity, so it doesn't build up from step to
    // step.
    const Vector3 step = state.velocity * delta + state.push;
    if (step.SqrMagnitude() < 1e-12f) return;
    const Vector3 target = state.position + step;
    // The corridor keeps the step on the mesh and gives up the polygons left behind, so the
    // position is read back from it instead of taken from the target.
    state.corridor.movePosition(&target.x, &state.Tiles().Query(), &state.filter);
    state.position = state.Standing().point;
}

}  // namespace platform::detail
