/*
 * Keeps a Detour mesh made of tiles in step with the geometry and answers searches on it.
 * BuildTiles works apart from any mesh: it compares the hash of each tile's ground with a state
 * and hands over what differs, which Apply puts in. Cut and Connect then alter the tiles in place,
 * and do nothing before the first Apply. Each tile keeps separate values for its ground, cuts and
 * crossings, so that only what differs is done again. Whatever changes tiles ends in Changed,
 * which starts the query anew; searches share its nodes and a few buffers, so a result lasts only
 * until the next one.
 */
#include "platform/navigation/NavMeshTiles.h"

#include <DetourCommon.h>
#include <DetourNode.h>

#include <algorithm>
#include <bit>
#include <deque>
#include <mutex>
#include <optional>

#include "platform/log/Log.h"
#include "platform/thread/InParallel.h"

namespace platform::detail {
namespace {

constexpr int c_maxMasks = 16;
// Detour's 32-bit references need at least 10 bits for the salt, which leaves 32 - 10 = 22.
constexpr int c_referenceBits = 22;  // what Detour leaves for the tile and the polygon
// Detour counts nodes with an unsigned short, and its query refuses to start with more than this.
constexpr int c_maxNodes = 65535;
constexpr int c_crossingsPerTile = 64;  // at least; a crossing counts as a polygon

using TileCuts = std::map<TileKey, std::vector<NavMeshCut>>;

// Which cuts reach into which tile.
TileCuts Distribute(const NavMeshInput& input, const std::vector<NavMeshCut>& cuts) {
    const float length = input.TileLength();
    const Bounds all = input.WorldBounds();
    TileCuts tiles;
    for (const auto& cut : cuts) {
        Bounds bounds = WorldBoundsOf(cut);
        // The margin grows with the agent's radius and the voxel size, so a tile beside the cut
        // gets it too when no more than the margin reaches in.
        bounds.Expand((input.settings.agentRadius + input.settings.voxelSize) * 2);
        // Clipped, so that a huge cut doesn't run through endless tiles, and measured from the
        // world's corner: with tiles 10 long, a cut from 12 to 27 along x falls into columns 1 and
        // 2. Height plays no part. A key without a tile does no harm, since lists are looked up
        // only for tiles that exist.
        const Vector3 min = Vector3::Max(bounds.Min(), all.Min()) - all.Min();
        const Vector3 max = Vector3::Min(bounds.Max(), all.Max()) - all.Min();
        for (int x = Maths::FloorToInt(min.x / length); x <= Maths::FloorToInt(max.x / length); ++x) {
            for (int z = Maths::FloorToInt(min.z / length); z <= Maths::FloorToInt(max.z / length); ++z) {
                tiles[{x, z}].push_back(cut);
            }
        }
    }
    return tiles;
}

// A tile without cuts gets one shared empty list, so that a reference can be returned either way.
// Other lists live only as long as the map.
const std::vector<NavMeshCut>& CutsIn(const TileCuts& tiles, TileKey key) {
    static const std::vector<NavMeshCut> s_none;
    const auto found = tiles.find(key);
    return found == tiles.end() ? s_none : found->second;
}

// The polygons of the grounds built last: whoever comes back from a fight finds the sea as he left it, and
// doesn't wait for it to be measured again.
class KnownGrounds {
public:
    std::optional<NavMeshPolygons> Find(TileKey key, uint64_t hash) {
        const std::lock_guard hold(_lock);
        const auto found = _polygons.find({key, hash});
        if (found == _polygons.end()) return std::nullopt;
        // A copy, but only of shared pointers: the polygons outlive their entry here for as long
        // as a tile holds them.
        return found->second;
    }
    void Add(TileKey key, uint64_t hash, const NavMeshPolygons& polygons) {
        const std::lock_guard hold(_lock);
        // Two workers may have built the same ground at once. The second is ignored, so that each
        // entry stands in the order just once.
        if (!_polygons.emplace(std::pair(key, hash), polygons).second) return;
        _order.emplace_back(key, hash);
        if (_order.size() <= c_kept) return;
        _polygons.erase(_order.front());
        _order.pop_front();
    }

private:
    // The entry after the 4000th pushes out the one that was added first. Finding an entry doesn't
    // make it younger.
    static constexpr size_t c_kept = 4000;

    std::mutex _lock;
    std::map<std::pair<TileKey, uint64_t>, NavMeshPolygons> _polygons;
    std::deque<std::pair<TileKey, uint64_t>> _order;  // the oldest first
};

// The bits needed to number so many things from 0: 5 need 3, 8 need 3 as well, and 1 or 0 need
// none.
int BitsFor(int count) { return std::bit_width(static_cast<unsigned>(std::max(count - 1, 0))); }

}  // namespace

// Handed out to be changed. Filter reads the costs at each call, so a change counts from the next
// one on.
AreaCosts& DefaultAreaCosts() {
    static AreaCosts s_costs = [] {
        AreaCosts costs;
        costs.fill(1);
        return costs;
    }();
    return s_costs;
}

NavMeshResult BuildTiles(std::shared_ptr<const NavMeshInput> input, const std::vector<NavMeshCut>& cuts,
                         const NavMeshState& state, const std::function<bool()>& isCanceled) {
    static KnownGrounds s_known;
    NavMeshResult result;
    NavMeshTileBuilder builder(*input);
    const auto hashes = builder.HashTiles();
    const auto tileCuts = Distribute(*input, cuts);
    for (const auto& [key, hash] : hashes) {
        if (isCanceled && isCanceled())
            throw OperationCanceledException("The navigation mesh is no longer wanted");
        const auto known = state.find(key);
        // Only the ground is compared. If nothing but the cuts differ, the tile is left to
        // NavMeshTiles::Cut.
        if (known != state.end() && known->second == hash) continue;
        const auto& inside = CutsIn(tileCuts, key);
        NavMeshResult::Tile tile;
        tile.hash = hash;
        tile.cut = NavMeshTileBuilder::HashOf(inside);
        // The key says nothing about cuts, so only uncut ground may be looked up or added here. A
        // tile found this way has no voxels; Cut makes them when it needs them.
        if (auto known = inside.empty() ? s_known.Find(key, hash) : std::nullopt) {
            tile.polygons = std::move(*known);
        } else {
            tile.voxels = builder.Voxelize(key);
            tile.polygons = builder.Polygonize(tile.voxels, inside);
            if (inside.empty()) {
                tile.voxels = {};
                s_known.Add(key, hash, tile.polygons);
            }
        }
        // Crossings need finished ground at both ends, so the tile goes without them until Connect
        // packs it again.
        tile.bytes = NavMeshTileBuilder::Pack(*input, key, tile.polygons, {});
        result.changed.emplace(key, std::move(tile));
    }
    for (const auto& known : state) {
        if (!hashes.contains(known.first)) result.removed.push_back(known.first);
    }
    result.input = std::move(input);
    return result;
}

NavMeshTiles::NavMeshTiles() : _mesh(dtAllocNavMesh()), _query(dtAllocNavMeshQuery()) {
    _masks.reserve(c_maxMasks);  // filters stay where they are
}

const NavMeshBuildSettings& NavMeshTiles::Settings() const {
    static const NavMeshBuildSettings s_none;
    return _input ? _input->settings : s_none;
}

// A copy, so that a worker can compare against it while the mesh goes on changing.
NavMeshState NavMeshTiles::State() const {
    NavMeshState state;
    for (const auto& [key, tile] : _tiles) state.emplace(key, tile.hash);
    return state;
}

void NavMeshTiles::Apply(NavMeshResult result) {
    _input = std::move(result.input);
    // The new input is kept even so, but the version stays and polygons already handed out remain
    // valid.
    if (result.changed.empty() && result.removed.empty()) return;

    for (const auto& key : result.removed) {
        if (const auto tile = _tiles.find(key); tile != _tiles.end()) {
            if (tile->second.ref) _mesh->removeTile(tile->second.ref, nullptr, nullptr);
            _tiles.erase(tile);
        }
    }
    // The bytes wait until all tiles have their new polygons, because Reserve needs the final
    // counts and may replace the mesh. Tiles that wait have a ref of 0, so Reserve counts them but
    // doesn't put them in itself.
    std::map<TileKey, TileBytes> bytes;
    for (auto& [key, built] : result.changed) {
        Tile& tile = _tiles[key];
        if (tile.ref) _mesh->removeTile(std::exchange(tile.ref, 0), nullptr, nullptr);
        tile.hash = built.hash;
        tile.cut = built.cut;
        tile.connected = 0;
        tile.voxels = std::move(built.voxels);
        tile.polygons = std::move(built.polygons);
        bytes.emplace(key, std::move(built.bytes));
    }
    Reserve();
    for (auto& [key, data] : bytes) Put(key, _tiles[key], std::move(data));
    Changed();
}

// Makes room for all tiles. When there is too little, the mesh starts anew with the same tiles.
void NavMeshTiles::Reserve() {
    int count = 0, largest = 0;
    for (const auto& [key, tile] : _tiles) {
        // Tiles without polygons take no place in the mesh.
        if (tile.polygons.Count() > 0) ++count;
        largest = std::max(largest, tile.polygons.Count() + c_crossingsPerTile);
    }
    const Vector3 origin = _input->Origin();
    const auto* current = _mesh->getParams();
    const bool fits = _mesh->getMaxTiles() >= count && current->maxPolys >= largest &&
                      current->tileWidth == _input->TileLength() && current->orig[0] == origin.x &&
                      current->orig[2] == origin.z;
    // A mesh that was never started has room for 0 tiles, which mustn't pass as enough when the
    // count is 0 too.
    if (fits && _mesh->getMaxTiles() > 0) return;

    // Tiles and polygons share the bits: 300 tiles take 9, which leaves 13, or 8192 polygons for
    // each tile. With 20 tiles 17 bits would be left, but 16 is the most that is used.
    const int tileBits = BitsFor(count);
    const int polygonBits = std::min(c_referenceBits - tileBits, 16);
    if ((1 << polygonBits) < largest)
        throw Exception("The navigation mesh has too many polygons in one tile");
    dtNavMeshParams params = {};
    params.orig[0] = origin.x;
    params.orig[2] = origin.z;
    params.tileWidth = params.tileHeight = _input->TileLength();
    params.maxTiles = 1 << tileBits;
    params.maxPolys = 1 << polygonBits;
    // The query still points to the old mesh until Changed starts it on the new one, so there must
    // be no search in between.
    _mesh.reset(dtAllocNavMesh());
    if (dtStatusFailed(_mesh->init(&params))) throw Exception("There is no memory for the navigation mesh");
    for (auto& [key, tile] : _tiles) {
        // Only tiles that were in the old mesh go into the new one, packed from the polygons they
        // kept. Their crossings are lost, hence the 0 for Connect to notice.
        if (!std::exchange(tile.ref, 0)) continue;
        tile.connected = 0;
        Put(key, tile, NavMeshTileBuilder::Pack(*_input, key, tile.polygons, {}));
    }
}

void NavMeshTiles::Put(TileKey key, Tile& tile, TileBytes bytes) {
    if (tile.ref) _mesh->removeTile(std::exchange(tile.ref, 0), nullptr, nullptr);
    if (!bytes.data) return;
    // With this flag the mesh frees the bytes along with the tile, but only once it has accepted
    // them. After a failure they still belong to the caller's object, and the tile stays out with
    // a ref of 0.
    if (dtStatusFailed(_mesh->addTile(bytes.data.get(), bytes.size, DT_TILE_FREE_DATA, 0, &tile.ref))) {
        Log::Warning("A tile of the navigation mesh can't be added");
        return;
    }
    (void)bytes.data.release();  // the mesh frees it
    // The masks in use have to be written into the new polygons, or filters that exist already
    // wouldn't match them.
    WriteFlags(*_mesh->getTileByRef(tile.ref));
}

void NavMeshTiles::Changed() {
    ++_version;
    _polygonCount = 0;
    Vector3 min = Vector3::One * Maths::Infinity, max = -min;
    for (const auto& [key, tile] : _tiles) {
        if (!tile.ref) continue;
        const auto& header = *_mesh->getTileByRef(tile.ref)->header;
        _polygonCount += header.polyCount;
        min = Vector3::Min(min, {header.bmin[0], header.bmin[1], header.bmin[2]});
        max = Vector3::Max(max, {header.bmax[0], header.bmax[1], header.bmax[2]});
    }
    // Bounds and query stay as they were. FindNearest and FindGround ask IsEmpty before they use
    // them.
    if (_polygonCount == 0) return;
    _bounds = Bounds::FromMinMax(min, max);
    // A polygon on the edge of a tile may be reached from several sides, each with a node of its own.
    const int nodes =
        std::min(static_cast<int>(std::bit_ceil(static_cast<unsigned>(_polygonCount * 2))), c_maxNodes);
    // 300 polygons give 600 and so 1024 nodes, 10 give the least of 256, and 20000 would give
    // 65536, which is capped at 65535.
    if (dtStatusFailed(_query->init(_mesh.get(), std::max(nodes, 256)))) {
        throw Exception("There is no memory for the navigation mesh");
    }
    // This size is also the longest route or ray that can be returned.
    _route.resize(static_cast<size_t>(std::min(_polygonCount * 2, c_maxNodes)));
}

// Several tiles at once, since the frame waits for them.
void NavMeshTiles::Cut(const std::vector<NavMeshCut>& cuts) {
    if (!_input) return;
    const auto tileCuts = Distribute(*_input, cuts);
    struct Job {
        TileKey key;
        Tile* tile;
        const std::vector<NavMeshCut>* inside;
        uint64_t hash;
        std::exception_ptr error;
    };
    // The jobs point into two maps whose entries don't move, and neither map gains or loses any
    // while the jobs run.
    std::vector<Job> jobs;
    for (auto& [key, tile] : _tiles) {
        const auto& inside = CutsIn(tileCuts, key);
        const uint64_t hash = NavMeshTileBuilder::HashOf(inside);
        if (tile.cut != hash) jobs.push_back({key, &tile, &inside, hash, nullptr});
    }
    if (jobs.empty()) return;
    InParallel(static_cast<int>(jobs.size()), [&](int i) {
        auto& [key, tile, inside, hash, error] = jobs[static_cast<size_t>(i)];
        try {
            // A builder keeps triangles as it works, so each job has its own. Apart from that a
            // job touches only its own tile.
            NavMeshTileBuilder builder(*_input);
            // Voxels are made at the first cut and then kept, so a cut that moves costs only new
            // polygons. They go when the last cut has left the tile.
            if (!tile->voxels.field) tile->voxels = builder.Voxelize(key);
            tile->polygons = builder.Polygonize(tile->voxels, *inside);
            if (inside->empty()) tile->voxels = {};
        } catch (...) {
            error = std::current_exception();
        }
    });
    // Detour's mesh is altered only here, one tile after another. If a job failed, its tile and
    // those after it keep their old cut value, so the next call tries them again.
    for (const auto& [key, tile, inside, hash, error] : jobs) {
        if (error) std::rethrow_exception(error);
        tile->cut = hash;
        tile->connected = 0;
        // Cutting can raise the number of polygons in a tile, so the room is checked each time.
        Reserve();
        Put(key, *tile, NavMeshTileBuilder::Pack(*_input, key, tile->polygons, {}));
    }
    Changed();
}

void NavMeshTiles::Connect(const std::vector<NavMeshBridge>& bridges) {
    if (!_input) return;
    std::map<TileKey, std::vector<NavMeshCrossing>> crossings;
    const auto& filter = Filter(NavMeshArea::AllMask);
    const Vector3 origin = _input->Origin();
    const float step = std::max(_input->settings.agentRadius * 2, _input->settings.voxelSize);
    // With an empty mesh there are no crossings, but the loop over the tiles still runs and clears
    // old ones.
    for (const auto& bridge : IsEmpty() ? std::vector<NavMeshBridge>{} : bridges) {
        const Vector3 way = bridge.end - bridge.start;
        const Vector3 side = Vector3{way.z, 0, -way.x}.Normalized() * (bridge.width / 2);
        // A wide bridge becomes several crossings side by side. A width of 3 with a step of 1
        // gives last = 3 and offsets of -1.5, -0.5, 0.5 and 1.5; one narrower than the step gives
        // a single crossing in the middle. There are at most 65.
        const int last = Maths::Clamp(Maths::FloorToInt(bridge.width / step), 0, 64);
        for (int i = 0; i <= last; ++i) {
            const Vector3 offset =
                last == 0 ? Vector3::Zero : side * (static_cast<float>(i) * 2 / static_cast<float>(last) - 1);
            const Place start = FindGround(bridge.start + offset, filter),
                        end = FindGround(bridge.end + offset, filter);
            // Only this crossing is dropped when an end has no ground; the others of the bridge
            // remain.
            if (!start || !end) continue;
            // Detour stores a crossing with the tile that it starts in, so the point found on the
            // ground decides, not the bridge's own end.
            const TileKey key{Maths::FloorToInt((start.point.x - origin.x) / _input->TileLength()),
                              Maths::FloorToInt((start.point.z - origin.z) / _input->TileLength())};
            crossings[key].push_back({start.point, end.point, bridge.area, bridge.bidirectional, bridge.id});
        }
    }
    bool isChanged = false;
    // All tiles are visited, not just those with crossings, so that one that lost its last
    // crossing is packed again too.
    for (auto& [key, tile] : _tiles) {
        const auto found = crossings.find(key);
        const auto& own = found == crossings.end() ? std::vector<NavMeshCrossing>{} : found->second;
        const uint64_t hash = NavMeshTileBuilder::HashOf(own);
        if (tile.connected == hash) continue;
        tile.connected = hash;
        isChanged = true;
        Put(key, tile, NavMeshTileBuilder::Pack(*_input, key, tile.polygons, own));
    }
    if (isChanged) Changed();
}

int NavMeshTiles::FlagOf(int areaMask) {
    ++_uses;
    for (size_t i = 0; i < _masks.size(); ++i) {
        if (_masks[i].areas != areaMask) continue;
        _masks[i].lastUse = _uses;
        return static_cast<int>(i);
    }
    // A new entry has a lastUse of 0, lower than those in use, so the search below picks it. When
    // all 16 are taken, it picks the mask that was unused for longest.
    if (_masks.size() < c_maxMasks) _masks.emplace_back();
    auto oldest = std::min_element(_masks.begin(), _masks.end(),
                                   [](const Mask& a, const Mask& b) { return a.lastUse < b.lastUse; });
    oldest->areas = areaMask;
    oldest->lastUse = _uses;
    // The flag now has another meaning, so all polygons are written again. A filter still held for
    // the replaced mask would from now on let the new mask's areas through; at the earliest this
    // happens after 16 other masks were asked for.
    for (int i = 0; i < _mesh->getMaxTiles(); ++i) {
        const dtMeshTile* tile = std::as_const(*_mesh).getTile(i);
        if (tile->header) WriteFlags(*tile);
    }
    return static_cast<int>(oldest - _masks.begin());
}

void NavMeshTiles::WriteFlags(const dtMeshTile& tile) const {
    const dtPolyRef base = _mesh->getPolyRefBase(&tile);
    for (int i = 0; i < tile.header->polyCount; ++i) {
        // If mask 3 covers areas 0 and 2 (a value of 5), a polygon of area 2 has the bit 4, which
        // is in 5, and gets flag 1 << 3 = 8.
        const unsigned area = 1u << tile.polys[i].getArea();
        unsigned flags = 0;
        for (size_t mask = 0; mask < _masks.size(); ++mask) {
            if (static_cast<unsigned>(_masks[mask].areas) & area) flags |= 1u << mask;
        }
        _mesh->setPolyFlags(base | static_cast<dtPolyRef>(i), static_cast<unsigned short>(flags));
    }
}

const dtQueryFilter& NavMeshTiles::Filter(int areaMask) {
    const int flag = FlagOf(areaMask);
    dtQueryFilter& filter = _masks[static_cast<size_t>(flag)].filter;
    filter.setIncludeFlags(static_cast<unsigned short>(1u << flag));
    const AreaCosts& costs = DefaultAreaCosts();
    for (int i = 0; i < NavMeshArea::Count; ++i) filter.setAreaCost(i, costs[static_cast<size_t>(i)]);
    return filter;
}

dtQueryFilter NavMeshTiles::Filter(int areaMask, const AreaCosts& costs) {
    // A copy, so that these costs don't reach others who use the same mask. It still relies on the
    // shared flag.
    dtQueryFilter filter = Filter(areaMask);
    for (int i = 0; i < NavMeshArea::Count; ++i) {
        const float cost = costs[static_cast<size_t>(i)];
        if (cost > 0) filter.setAreaCost(i, cost);
    }
    return filter;
}

NavMeshTiles::Place NavMeshTiles::FindNearest(const Vector3& position, float distance,
                                              const dtQueryFilter& filter) {
    // Written this way round, the test turns away a distance that is NaN as well.
    if (IsEmpty() || !(distance >= 0) || !std::isfinite(position.SqrMagnitude())) return {};
    const Vector3 inside = _bounds.ClosestPoint(position);
    // The size is the diagonal of the mesh and a bit more. If that is 10, a position 4 away
    // searches 14 far at most; one 50 away searches 10 far from the nearest point of the bounds.
    const float away = Vector3::Distance(inside, position), size = _bounds.extents.Magnitude() * 2 + 1;
    if (away > distance) return {};
    // Nothing lies beyond the mesh, so the search never covers more than that.
    const Vector3 center = away > size ? inside : position;
    const float reach = std::min(distance, away > size ? size : away + size);
    const float extents[] = {reach, reach, reach};
    Place place;
    _query->findNearestPoly(&center.x, extents, &filter, &place.polygon, &place.point.x);
    // The search covers a box, whose corners lie further away than the distance.
    if (!place || (place.point - position).SqrMagnitude() > distance * distance) return {};
    return place;
}

NavMeshTiles::Place NavMeshTiles::FindGround(const Vector3& position, const dtQueryFilter& filter) {
    if (IsEmpty() || !std::isfinite(position.SqrMagnitude())) return {};
    const float radius = std::max(Settings().agentRadius, Settings().voxelSize * 2),
                height = Settings().agentHeight;
    const Vector3 away = _bounds.ClosestPoint(position) - position;
    if (std::abs(away.x) > radius || std::abs(away.z) > radius || std::abs(away.y) > height) return {};
    const float extents[] = {radius, height, radius};
    Place place;
    _query->findNearestPoly(&position.x, extents, &filter, &place.polygon, &place.point.x);
    return place;
}

NavMeshTiles::Route NavMeshTiles::FindRoute(const Place& from, const Place& to, const dtQueryFilter& filter) {
    Route route;
    const auto status = _query->findPath(from.polygon, to.polygon, &from.point.x, &to.point.x, &filter,
                                         _route.data(), &route.count, static_cast<int>(_route.size()));
    if (dtStatusFailed(status)) route.count = 0;
    route.polygons = _route.data();
    // If the goal can't be reached, Detour still succeeds with a way to the polygon closest to it,
    // so the last polygon has to be compared.
    route.isComplete = route.count > 0 && _route[static_cast<size_t>(route.count - 1)] == to.polygon;
    route.cost = _query->getNodePool()->getNodeCount();
    if (route.isComplete && route.count > 2) TakeStraightWay(from, to, filter, route);
    return route;
}

// The search counts from edge to edge of the polygons, and may bend where the straight way costs less.
void NavMeshTiles::TakeStraightWay(const Place& from, const Place& to, const dtQueryFilter& filter,
                                   Route& route) {
    const auto ray = CastRay(from, to.point, filter);
    if (ray.isBlocked || ray.polygons.back() != to.polygon) return;  // it may end below or above
    dtNode* ends[4];
    // These are the nodes of the search that has just ended, so this must come before the next
    // one. The ray doesn't use the query and leaves them alone. If the search got there for less
    // than the ray costs, its route stays.
    const auto count = _query->getNodePool()->findNodes(to.polygon, ends, 4);
    for (unsigned i = 0; i < count; ++i) {
        if (ends[i]->total < ray.cost) return;
    }
    // The ray's polygons become the route, so that the next ray doesn't overwrite them.
    _route.swap(_ray);
    route.polygons = _route.data();
    route.count = static_cast<int>(ray.polygons.size());
}

NavMeshRay NavMeshTiles::CastRay(const Place& from, const Vector3& to, const dtQueryFilter& filter) {
    _ray.resize(_route.size());
    return detail::CastRay(*_mesh, from.polygon, from.point, to, filter, _ray);
}

std::span<const Vector3> NavMeshTiles::Straighten(const Vector3& from, const Vector3& to,
                                                  const dtPolyRef* polygons, int count, int maxCorners) {
    if (count == 0) return {};
    const int most = std::min(count * 2 + 2, maxCorners);
    // The buffer only grows, and the result points into it.
    if (_corners.size() < static_cast<size_t>(most)) _corners.resize(static_cast<size_t>(most));
    int found = 0;
    _query->findStraightPath(&from.x, &to.x, polygons, count, &_corners.front().x, nullptr, nullptr, &found,
                             most);
    return {_corners.data(), static_cast<size_t>(found)};
}

int NavMeshTiles::AreaOf(dtPolyRef polygon) const {
    unsigned char area = 0;
    // Detour also refuses references to tiles that were removed since, which gives -1.
    return dtStatusSucceed(_mesh->getPolyArea(polygon, &area)) ? area : -1;
}

void NavMeshTiles::AppendTriangles(std::vector<Vector3>& vertices, std::vector<int>& indices,
                                   std::vector<int>& areas) const {
    for (const auto& [key, entry] : _tiles) {
        if (!entry.ref) continue;
        const dtMeshTile& tile = *_mesh->getTileByRef(entry.ref);
        // Triangles count from what the lists already hold. The tile's shared vertices come first,
        // then those that only the detail has.
        const int base = static_cast<int>(vertices.size()), shared = tile.header->vertCount;
        for (int i = 0; i < shared; ++i) {
            vertices.push_back({tile.verts[i * 3], tile.verts[i * 3 + 1], tile.verts[i * 3 + 2]});
        }
        for (int i = 0; i < tile.header->detailVertCount; ++i) {
            vertices.push_back(
                {tile.detailVerts[i * 3], tile.detailVerts[i * 3 + 1], tile.detailVerts[i * 3 + 2]});
        }
        // Crossings are polygons too, but stand behind the ground's and have no detail, so they
        // are left out.
        for (int i = 0; i < tile.header->detailMeshCount; ++i) {
            const dtPoly& polygon = tile.polys[i];
            const dtPolyDetail& part = tile.detailMeshes[i];
            for (unsigned t = 0; t < part.triCount; ++t) {
                // Four bytes for each triangle: three corners and then flags for its edges, which
                // aren't needed here.
                const unsigned char* triangle = &tile.detailTris[(part.triBase + t) * 4];
                for (int corner = 0; corner < 3; ++corner) {
                    const unsigned vertex = triangle[corner];
                    // Low numbers mean the polygon's own corners, higher ones the detail's
                    // vertices. With 5 corners and a vertBase of 10, number 6 is detail vertex 10
                    // + 6 - 5 = 11.
                    indices.push_back(
                        base + (vertex < polygon.vertCount
                                    ? polygon.verts[vertex]
                                    : shared + static_cast<int>(part.vertBase + vertex - polygon.vertCount)));
                }
                areas.push_back(polygon.getArea());
            }
        }
    }
}

}  // namespace platform::detail
