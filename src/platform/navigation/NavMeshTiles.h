#pragma once

#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

#include <array>
#include <functional>
#include <map>
#include <span>
#include <utility>

#include "platform/navigation/NavMeshRay.h"
#include "platform/navigation/NavMeshTileBuilder.h"

namespace platform::detail {

using AreaCosts = std::array<float, NavMeshArea::Count>;

// A link as the meshes of its agent type see it.
struct NavMeshBridge {
    unsigned id = 0;
    Vector3 start;
    Vector3 end;
    float width = 0;
    int area = 0;
    bool bidirectional = false;
};

// What a worker hands over: the tiles that changed, ready to be put in.
struct NavMeshResult {
    struct Tile {
        uint64_t hash = 0;
        uint64_t cut = 0;
        NavMeshVoxels voxels;  // only when something is cut out
        NavMeshPolygons polygons;
        TileBytes bytes;
    };
    std::shared_ptr<const NavMeshInput> input;
    std::map<TileKey, Tile> changed;
    std::vector<TileKey> removed;
};

// The tiles that a mesh has, each with the value of what it was built from.
using NavMeshState = std::map<TileKey, uint64_t>;

// Builds what differs from the state. Stops between two tiles when it's told to.
NavMeshResult BuildTiles(std::shared_ptr<const NavMeshInput> input, const std::vector<NavMeshCut>& cuts,
                         const NavMeshState& state, const std::function<bool()>& isCanceled = {});

// A finished mesh with its queries. Main thread only.
class NavMeshTiles {
public:
    NavMeshTiles();

    uint32_t Version() const { return _version; }  // grows whenever polygons changed
    bool IsEmpty() const { return _polygonCount == 0; }
    int PolygonCount() const { return _polygonCount; }
    const NavMeshBuildSettings& Settings() const;
    NavMeshState State() const;

    void Apply(NavMeshResult result);
    void Cut(const std::vector<NavMeshCut>& cuts);
    void Connect(const std::vector<NavMeshBridge>& bridges);

    // Filters by area. Detour's polygons have room for 16 flags, so each flag stands for a mask that was
    // asked for.
    const dtQueryFilter& Filter(int areaMask);
    dtQueryFilter Filter(int areaMask, const AreaCosts& costs);  // a cost of 0 leaves the mesh's own

    struct Place {
        dtPolyRef polygon = 0;
        Vector3 point;
        explicit operator bool() const { return polygon != 0; }
    };
    Place FindNearest(const Vector3& position, float distance, const dtQueryFilter& filter);
    // Where somebody stands: at most the agent's size away.
    Place FindGround(const Vector3& position, const dtQueryFilter& filter);

    struct Route {
        const dtPolyRef* polygons = nullptr;  // valid until the next search
        int count = 0;
        bool isComplete = false;
        int cost = 0;  // how many polygons were looked at
    };
    Route FindRoute(const Place& from, const Place& to, const dtQueryFilter& filter);
    // The straightened way through the polygons, both ends included. Valid until the next one.
    std::span<const Vector3> Straighten(const Vector3& from, const Vector3& to, const dtPolyRef* polygons,
                                        int count, int maxCorners = 65535);

    // Straight on towards a point. Its polygons are valid until the next ray or search.
    NavMeshRay CastRay(const Place& from, const Vector3& to, const dtQueryFilter& filter);

    dtNavMeshQuery& Query() { return *_query; }
    const dtNavMesh& Mesh() const { return *_mesh; }
    int AreaOf(dtPolyRef polygon) const;

    void AppendTriangles(std::vector<Vector3>& vertices, std::vector<int>& indices,
                         std::vector<int>& areas) const;

private:
    struct Tile {
        uint64_t hash = 0;
        uint64_t cut = 0;
        uint64_t connected = 0;
        NavMeshVoxels voxels;
        NavMeshPolygons polygons;
        dtTileRef ref = 0;
    };
    struct FreeMesh {
        void operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }
        void operator()(dtNavMeshQuery* query) const { dtFreeNavMeshQuery(query); }
    };

    void TakeStraightWay(const Place& from, const Place& to, const dtQueryFilter& filter, Route& route);
    void Reserve();
    void Put(TileKey key, Tile& tile, TileBytes bytes);
    void Changed();
    int FlagOf(int areaMask);
    void WriteFlags(const dtMeshTile& tile) const;

    std::shared_ptr<const NavMeshInput> _input;
    std::map<TileKey, Tile> _tiles;
    std::unique_ptr<dtNavMesh, FreeMesh> _mesh;
    std::unique_ptr<dtNavMeshQuery, FreeMesh> _query;
    Bounds _bounds;
    int _polygonCount = 0;
    uint32_t _version = 0;

    struct Mask {
        int areas = 0;
        uint32_t lastUse = 0;
        dtQueryFilter filter;
    };
    std::vector<Mask> _masks;
    uint32_t _uses = 0;

    std::vector<dtPolyRef> _route, _ray;
    std::vector<Vector3> _corners;
};

// What the ground costs where nobody says otherwise.
AreaCosts& DefaultAreaCosts();

}  // namespace platform::detail
