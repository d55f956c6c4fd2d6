#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "platform/math/Bounds.h"
#include "platform/navigation/NavMeshParticipant.h"
#include "platform/navigation/NavMeshSource.h"

class rcContext;
struct rcCompactHeightfield;
struct rcHeightfield;
struct rcPolyMesh;
struct rcPolyMeshDetail;

// Turns geometry into polygons, tile by tile. Everything here is a value, so that workers can do it.
//
// The engine's axes go to the libraries as they are: both have y up, and a triangle that is clockwise from
// its front in left-handed axes has the normal that they expect.
namespace platform::detail {

// A source as the workers see it.
struct NavMeshPiece {
    explicit NavMeshPiece(const NavMeshSource& source);

    NavMeshShape shape;
    Matrix4x4 transform;
    Vector3 size;
    Ref<Mesh> mesh;
    int area;
    Bounds bounds;
};

Bounds WorldBoundsOf(const NavMeshCut& cut);
// Whether it is in the way of an agent that stands there.
bool IsBlocking(const NavMeshCut& cut, const Vector3& ground, float radius, float height);

struct NavMeshInput {
    NavMeshBuildSettings settings;
    std::vector<NavMeshPiece> pieces;
    Bounds localBounds;
    Vector3 position;
    Quaternion rotation;

    // A tile of the settings is built in parts, since an obstacle has to be cut out within a frame. Fewer
    // parts in a large world.
    int TileVoxels() const;
    float TileLength() const { return settings.voxelSize * static_cast<float>(TileVoxels()); }
    Vector3 Origin() const;  // the corner of the first tile
    Bounds WorldBounds() const;
};

struct TileKey {
    int x = 0;
    int z = 0;
    auto operator<=>(const TileKey&) const = default;
};

// The ground of a tile before it is cut up into polygons.
struct NavMeshVoxels {
    struct Delete {
        void operator()(rcCompactHeightfield* field) const;
    };
    std::unique_ptr<rcCompactHeightfield, Delete> field;
    std::vector<unsigned char> areas;  // as they are without cuts
};

// Finished, and then shared by all who have the same ground.
struct NavMeshPolygons {
    std::shared_ptr<const rcPolyMesh> mesh;
    std::shared_ptr<const rcPolyMeshDetail> detail;

    int Count() const;
};

// A crossing between two points of the mesh that the ground doesn't connect.
struct NavMeshCrossing {
    Vector3 start;
    Vector3 end;
    int area = 0;
    bool bidirectional = false;
    unsigned link = 0;  // the id of the link that it belongs to
};

struct TileBytes {
    struct Delete {
        void operator()(unsigned char* data) const;
    };
    std::unique_ptr<unsigned char, Delete> data;
    int size = 0;
};

class NavMeshTileBuilder {
public:
    explicit NavMeshTileBuilder(const NavMeshInput& input);

    // The tiles that something reaches into, each with a value that changes when that does.
    std::map<TileKey, uint64_t> HashTiles() const;

    NavMeshVoxels Voxelize(TileKey key);
    NavMeshPolygons Polygonize(NavMeshVoxels& voxels, const std::vector<NavMeshCut>& cuts) const;

    static TileBytes Pack(const NavMeshInput& input, TileKey key, const NavMeshPolygons& polygons,
                          const std::vector<NavMeshCrossing>& crossings);
    static uint64_t HashOf(const std::vector<NavMeshCut>& cuts);
    static uint64_t HashOf(const std::vector<NavMeshCrossing>& crossings);

private:
    struct Triangles {
        std::vector<Vector3> vertices;
        std::vector<int> indices;
        std::vector<unsigned char> areas;
    };
    struct TileRange {
        int x0, z0, x1, z1;
    };
    // How a tile, with its border, is cut up into voxels.
    struct Grid {
        int cells;
        float rise;  // how high one is
        Vector3 min, max;
        int height, climb;  // the agent's, in voxels
    };
    TileRange TilesOf(const NavMeshPiece& piece, float length) const;
    std::vector<size_t> PiecesIn(TileKey key) const;
    std::optional<Grid> GridOf(TileKey key, const std::vector<size_t>& pieces) const;
    void AddPiece(size_t index, int climb, rcContext& context, rcHeightfield& field);
    void LeaveOutside(rcCompactHeightfield& ground, const Grid& grid) const;
    const Triangles& TrianglesOf(size_t piece);
    float Clearance() const;  // between the mesh and what ends it
    int BorderCells() const;

    const NavMeshInput& _input;
    const Bounds _bounds;
    std::vector<TileRange> _ranges;  // that each piece reaches into
    std::map<size_t, Triangles> _triangles;
};

}  // namespace platform::detail
