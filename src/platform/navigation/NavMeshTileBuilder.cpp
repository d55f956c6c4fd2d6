/*
 * Turns pieces of geometry into the bytes of Detour tiles. The constructor works out which tiles a
 * piece can touch, and HashTiles sums up their input so that changes show. For one tile, Voxelize
 * fills a Recast height field and makes ground of it, Polygonize takes the cuts out and traces
 * polygons, and Pack adds the crossings and writes the bytes. Voxelize keeps the areas from before
 * the cutting, so Polygonize can run again on the same voxels with other cuts. A tile without
 * ground passes through as an empty result.
 */
#include "platform/navigation/NavMeshTileBuilder.h"

#include <DetourAlloc.h>
#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <Recast.h>

#include <algorithm>
#include <cmath>
#include <optional>

namespace platform::detail {
namespace {

// Recast keeps the highest number where two surfaces meet: so a higher area wins, and what is not walkable
// beats all.
constexpr unsigned char c_blocked = RC_WALKABLE_AREA;
// The 1 added keeps area 0 apart from RC_NULL_AREA: Walkable becomes 1, Jump 3, and the last area,
// 31, becomes 32, still below c_blocked. Polygonize takes the 1 off again.
unsigned char VoxelArea(int area) {
    return area == NavMeshArea::NotWalkable ? c_blocked : static_cast<unsigned char>(area + 1);
}

constexpr int c_smallTileVoxels = 64;
constexpr float c_manyTiles = 4000;  // for Detour's references
constexpr int c_vertsPerPolygon = 6;
constexpr float c_maxContourError = 1.1f;  // in voxels
constexpr int c_mergeRegionVoxels = 60;
constexpr float c_heightSampleVoxels = 8;

// Takes in bytes one by one, so the same values in another order give another result. What lies in
// memory counts: a pointer would go in as its address, and gaps between members with whatever they
// hold.
class Hash {
public:
    void Add(const void* data, size_t size) {
        const auto* bytes = static_cast<const unsigned char*>(data);
        for (size_t i = 0; i < size; ++i) _value = (_value ^ bytes[i]) * 1099511628211ull;
    }
    template <class T>
    void Add(const T& value) {
        static_assert(std::is_trivially_copyable_v<T>);
        Add(&value, sizeof(value));
    }
    uint64_t Value() const { return _value; }

private:
    uint64_t _value = 14695981039346656037ull;
};

// A mesh counts by its contents, so an equal one elsewhere in memory gives the same hash. The
// bounds are left out, as they follow from the rest.
uint64_t HashOfPiece(const NavMeshPiece& piece) {
    Hash hash;
    hash.Add(piece.shape);
    hash.Add(piece.transform);
    hash.Add(piece.size);
    hash.Add(piece.area);
    if (piece.mesh) {
        const auto& vertices = piece.mesh->Vertices();
        const auto& indices = piece.mesh->Indices();
        hash.Add(vertices.data(), vertices.size() * sizeof(Vector3));
        hash.Add(indices.data(), indices.size() * sizeof(int));
    }
    return hash.Value();
}

struct Shape {
    std::vector<Vector3> vertices;
    std::vector<int> indices;
};

// Rings around the y axis from the top to the bottom, for spheres and capsules.
Shape RoundShape(float radius, float halfHeight) {
    constexpr int c_sides = 16;
    constexpr int c_rings = 8;  // an even number: half of them belong to each end
    const float middle = std::max(halfHeight - radius, 0.0f);
    Shape shape;
    // The widest ring comes twice, as rings 4 and 5: once lifted and once lowered by half of the
    // straight part, so that the band between them is the side of a capsule. In a sphere the two
    // coincide and the band has no area.
    for (int ring = 0; ring <= c_rings + 1; ++ring) {
        const bool isUpper = ring <= c_rings / 2;
        const float angle = static_cast<float>(isUpper ? ring : ring - 1) * Maths::PI / c_rings;
        const float y = std::cos(angle) * radius + (isUpper ? middle : -middle);
        for (int side = 0; side < c_sides; ++side) {
            const float turn = static_cast<float>(side) * 2 * Maths::PI / c_sides;
            shape.vertices.push_back(
                {std::sin(turn) * std::sin(angle) * radius, y, std::cos(turn) * std::sin(angle) * radius});
        }
    }
    for (int ring = 0; ring <= c_rings; ++ring) {
        for (int side = 0; side < c_sides; ++side) {
            const int a = ring * c_sides + side, b = ring * c_sides + (side + 1) % c_sides;
            for (const int index : {a, a + c_sides, b, b, a + c_sides, b + c_sides})
                shape.indices.push_back(index);
        }
    }
    return shape;
}

Shape BoxShape(const Vector3& size) {
    Shape shape;
    // The bits of the number say where a corner lies: 1 for x, 2 for y, 4 for z, so corner 6 is
    // low in x and high in y and z. The indices below rely on it and wind so that normals point
    // outwards.
    for (int i = 0; i < 8; ++i) {
        shape.vertices.push_back({i & 1 ? size.x / 2 : -size.x / 2, i & 2 ? size.y / 2 : -size.y / 2,
                                  i & 4 ? size.z / 2 : -size.z / 2});
    }
    shape.indices = {2, 6, 7, 2, 7, 3, 0, 1, 5, 0, 5, 4, 0, 2, 3, 0, 3, 1,
                     4, 5, 7, 4, 7, 6, 0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5};
    return shape;
}

// Solids fill the voxels whose middle they cover. So that none slips through between the middles, they are at
// least a voxel wide, and a little wider than they are, since ground is often made of boxes side by side.
Vector3 WidthInVoxels(const NavMeshPiece& piece, float voxel) {
    Vector3 size = piece.size;
    for (int axis = 0; axis < 3; ++axis) {
        Vector3 unit;
        unit[axis] = 1;
        const Vector3 side = piece.transform.MultiplyVector(unit);
        const float scale = side.Magnitude();
        if (scale == 0 || std::abs(side.y) > 0.7f * scale) continue;  // its height stays
        // The additions are world lengths, hence the division by the scale. With a voxel of 0.2
        // and a scale of 2, a size of 3 becomes 3.02, which is 6.04 in the world, and a size of
        // 0.05 becomes 0.1, just one voxel wide.
        size[axis] = std::max(size[axis] + 0.2f * voxel / scale, voxel / scale);
    }
    return size;
}

Shape ShapeOf(const NavMeshPiece& piece, float voxel) {
    if (piece.shape == NavMeshShape::Mesh) {
        return piece.mesh ? Shape{piece.mesh->Vertices(), piece.mesh->Indices()} : Shape{};
    }
    const Vector3 size = WidthInVoxels(piece, voxel);
    if (piece.shape == NavMeshShape::Box) return BoxShape(size);
    return RoundShape(size.x / 2, (piece.shape == NavMeshShape::Sphere ? size.x : piece.size.y) / 2);
}

Vector3 Absolute(const Vector3& v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }

Bounds BoxAround(const Matrix4x4& transform, const Vector3& center, const Vector3& extents) {
    const Vector3 x = transform.MultiplyVector({extents.x, 0, 0}),
                  y = transform.MultiplyVector({0, extents.y, 0}),
                  z = transform.MultiplyVector({0, 0, extents.z});
    return {transform.MultiplyPoint3x4(center), Absolute(x) + Absolute(y) + Absolute(z)};
}

// A convex shape is filled from its lowest to its highest point, so that there is no ground inside it.
void AddSolid(rcContext& context, rcHeightfield& field, const std::vector<Vector3>& vertices,
              const std::vector<int>& indices, const std::vector<unsigned char>& areas, int mergeHeight) {
    Vector3 min = vertices.front(), max = min;
    for (const auto& vertex : vertices) {
        min = Vector3::Min(min, vertex);
        max = Vector3::Max(max, vertex);
    }
    const auto cellOf = [&field](float place, float start) {
        return Maths::FloorToInt((place - start) / field.cs);
    };
    const int x0 = std::max(cellOf(min.x, field.bmin[0]), 0), z0 = std::max(cellOf(min.z, field.bmin[2]), 0);
    const int x1 = std::min(cellOf(max.x, field.bmin[0]), field.width - 1);
    const int z1 = std::min(cellOf(max.z, field.bmin[2]), field.height - 1);
    if (x0 > x1 || z0 > z1) return;

    // What the solid spans over the middle of one cell. It starts upside down, so a cell that no
    // triangle covers still has its low above its high and gets no span.
    struct Column {
        float low = Maths::Infinity;
        float high = -Maths::Infinity;
        unsigned char area = RC_NULL_AREA;
    };
    const int width = x1 - x0 + 1;
    std::vector<Column> columns(static_cast<size_t>(width * (z1 - z0 + 1)));
    for (size_t t = 0; t < areas.size(); ++t) {
        const Vector3& a = vertices[static_cast<size_t>(indices[t * 3])];
        const Vector3 ab = vertices[static_cast<size_t>(indices[t * 3 + 1])] - a;
        const Vector3 ac = vertices[static_cast<size_t>(indices[t * 3 + 2])] - a;
        // Twice the area seen from above, signed by the winding. Upright walls can be left out,
        // because the top and bottom of a closed solid already cover the cells inside its outline.
        const float area = ab.x * ac.z - ab.z * ac.x;
        if (std::abs(area) < 1e-9f) continue;  // seen from above, a line
        const float left = a.x + std::min({0.0f, ab.x, ac.x}), right = a.x + std::max({0.0f, ab.x, ac.x});
        const float near = a.z + std::min({0.0f, ab.z, ac.z}), far = a.z + std::max({0.0f, ab.z, ac.z});
        for (int z = std::max(cellOf(near, field.bmin[2]), z0); z <= std::min(cellOf(far, field.bmin[2]), z1);
             ++z) {
            const float pz = field.bmin[2] + (static_cast<float>(z) + 0.5f) * field.cs - a.z;
            for (int x = std::max(cellOf(left, field.bmin[0]), x0);
                 x <= std::min(cellOf(right, field.bmin[0]), x1); ++x) {
                const float px = field.bmin[0] + (static_cast<float>(x) + 0.5f) * field.cs - a.x;
                // The shares of the second and third corner in the cell's middle; the signed area
                // makes them right for either winding. The tolerance keeps a middle on the edge
                // between two triangles from being lost to both.
                const float u = (px * ac.z - pz * ac.x) / area, v = (ab.x * pz - ab.z * px) / area;
                if (u < -1e-4f || v < -1e-4f || u + v > 1.0002f) continue;
                const float height = a.y + ab.y * u + ac.y * v;
                Column& column = columns[static_cast<size_t>((z - z0) * width + x - x0)];
                column.low = std::min(column.low, height);
                // The highest triangle decides the area, while the underside merely sets the low
                // end. At equal heights the first one stays.
                if (height <= column.high) continue;
                column.high = height;
                column.area = areas[t];
            }
        }
    }
    for (int z = z0; z <= z1; ++z) {
        for (int x = x0; x <= x1; ++x) {
            const Column& column = columns[static_cast<size_t>((z - z0) * width + x - x0)];
            if (column.low > column.high) continue;
            // Rounded outwards to whole steps, and at least one step high. With steps of 0.1, a
            // solid from 0.43 to 0.98 above the field's floor takes 4 to 10, and a flat one on
            // that floor takes 0 to 1.
            const int bottom = Maths::Clamp(Maths::FloorToInt((column.low - field.bmin[1]) / field.ch), 0,
                                            RC_SPAN_MAX_HEIGHT - 1);
            const int top = Maths::Clamp(Maths::CeilToInt((column.high - field.bmin[1]) / field.ch),
                                         bottom + 1, RC_SPAN_MAX_HEIGHT);
            rcAddSpan(&context, field, x, z, static_cast<unsigned short>(bottom),
                      static_cast<unsigned short>(top), column.area, mergeHeight);
        }
    }
}

// From the middle of a capsule to the middle of its upper end.
Vector3 AxisOf(const NavMeshCut& capsule) {
    return capsule.rotation * Vector3{0, std::max(capsule.extents.y - capsule.extents.x, 0.0f), 0};
}

// Calls f with the number of a span and the world place of its floor, in the middle of its cell.
// The height of the bounds isn't looked at, so the caller has to sort out floors that are too high
// or too low.
template <class F>
void EachSpan(const rcCompactHeightfield& field, const Bounds& bounds, F&& f) {
    const Vector3 min = bounds.Min(), max = bounds.Max();
    const int x0 = std::max(Maths::FloorToInt((min.x - field.bmin[0]) / field.cs), 0);
    const int z0 = std::max(Maths::FloorToInt((min.z - field.bmin[2]) / field.cs), 0);
    const int x1 = std::min(Maths::FloorToInt((max.x - field.bmin[0]) / field.cs), field.width - 1);
    const int z1 = std::min(Maths::FloorToInt((max.z - field.bmin[2]) / field.cs), field.height - 1);
    for (int z = z0; z <= z1; ++z) {
        for (int x = x0; x <= x1; ++x) {
            const rcCompactCell& cell = field.cells[x + z * field.width];
            for (unsigned i = cell.index; i < cell.index + cell.count; ++i) {
                f(i, Vector3{field.bmin[0] + (static_cast<float>(x) + 0.5f) * field.cs,
                             field.bmin[1] + static_cast<float>(field.spans[i].y) * field.ch,
                             field.bmin[2] + (static_cast<float>(z) + 0.5f) * field.cs});
            }
        }
    }
}

bool Inside(const Bounds& bounds, const Vector3& point, float heightTolerance) {
    const Vector3 offset = Absolute(point - bounds.center);
    return offset.x <= bounds.extents.x && offset.z <= bounds.extents.z &&
           offset.y <= bounds.extents.y + heightTolerance;
}

// Where several modifiers overlap, the highest area wins, and what is not walkable beats all.
void ApplyModifiers(rcCompactHeightfield& field, const std::vector<const NavMeshPiece*>& modifiers,
                    bool blocking) {
    // Voxelize calls this twice. Blocking modifiers come before Shrink, so that the ground ends at
    // them as at a wall and agents keep their distance; the others merely renumber ground that is
    // there. A 0 in this list means that no modifier covers the span, as VoxelArea gives at least
    // 1.
    std::vector<unsigned char> given;
    for (const auto* piece : modifiers) {
        const unsigned char area = VoxelArea(piece->area);
        if ((area == c_blocked) != blocking) continue;
        const Matrix4x4 toLocal = piece->transform.Inverse();
        const Bounds box{Vector3::Zero, piece->size * 0.5f};
        if (given.empty()) given.resize(static_cast<size_t>(field.spanCount));
        EachSpan(field, piece->bounds, [&](unsigned span, const Vector3& point) {
            if (field.areas[span] != RC_NULL_AREA && Inside(box, toLocal.MultiplyPoint3x4(point), field.ch)) {
                // Collected apart from the field, so that modifiers compete with each other but
                // not with the area of the source: ground of area 4 under a modifier of area 0
                // becomes 0, though that is the lower number.
                given[span] = std::max(given[span], area);
            }
        });
    }
    for (size_t i = 0; i < given.size(); ++i) {
        if (given[i]) field.areas[i] = blocking ? RC_NULL_AREA : given[i];
    }
}

// Takes away the ground that is nearer than this to where it ends, in voxels. Each span learns where the
// nearest end lies from its neighbours, so that a slanted wall keeps the same distance as a straight one.
void Shrink(rcCompactHeightfield& field, float distance) {
    struct Offset {
        short x = 0;
        short z = 0;
        int Square() const { return x * x + z * z; }
    };
    struct Place {
        int x, z;
        unsigned span;
    };
    // Stands for no end found yet. Accepted offsets are shorter than the distance, so none can be
    // mistaken for this while the distance is at most 100 voxels.
    constexpr Offset c_far{100, 100};
    // The ground next to a span on one side. There is none at a wall, a drop or the edge of the
    // field, nor where the floor there isn't walkable; all of these count as an end.
    const auto neighbour = [&field](const Place& place, int side) -> std::optional<Place> {
        const rcCompactSpan& span = field.spans[place.span];
        const int level = rcGetCon(span, side);
        if (level == RC_NOT_CONNECTED) return {};
        const int x = place.x + rcGetDirOffsetX(side), z = place.z + rcGetDirOffsetY(side);
        const unsigned index = field.cells[x + z * field.width].index + static_cast<unsigned>(level);
        if (field.areas[index] == RC_NULL_AREA) return {};
        return Place{x, z, index};
    };
    std::vector<Offset> ends(static_cast<size_t>(field.spanCount), c_far);
    std::vector<Place> changed;
    // Takes an end that is nearer than the known one, and lists the span so that it passes the
    // news on. Known distances can only shrink, so the spreading comes to a stop.
    const auto offer = [&](const Place& place, Offset end) {
        Offset& known = ends[place.span];
        // Compared as squares. With a radius of 0.5 and voxels of a sixth, the distance is 2.15
        // and its square 4.62: an end 2 cells away (4) is taken, one at 2 and 1 (5) isn't.
        if (end.Square() >= known.Square() || static_cast<float>(end.Square()) >= distance * distance) return;
        known = end;
        changed.push_back(place);
    };
    for (int z = 0; z < field.height; ++z) {
        for (int x = 0; x < field.width; ++x) {
            const rcCompactCell& cell = field.cells[x + z * field.width];
            for (unsigned i = cell.index; i < cell.index + cell.count; ++i) {
                if (field.areas[i] == RC_NULL_AREA) continue;
                for (int side = 0; side < 4; ++side) {
                    if (neighbour({x, z, i}, side)) continue;
                    offer({x, z, i}, {static_cast<short>(rcGetDirOffsetX(side)),
                                      static_cast<short>(rcGetDirOffsetY(side))});
                }
            }
        }
    }
    // The list grows while it is read, so the loop goes by index and copies the place: offer may
    // move the list's memory. A span changed again since it was listed hands on its newest end.
    for (size_t i = 0; i < changed.size(); ++i) {
        const Place place = changed[i];
        const Offset end = ends[place.span];
        for (int side = 0; side < 4; ++side) {
            if (const auto next = neighbour(place, side)) {
                // The same end as the neighbour sees it: a step to the right of a span whose end
                // lies at -1, it lies at -2.
                offer(*next, {static_cast<short>(end.x - rcGetDirOffsetX(side)),
                              static_cast<short>(end.z - rcGetDirOffsetY(side))});
            }
        }
    }
    // Not before all ends are known: ground taken away earlier would count as an end itself, and
    // the shrinking would go on from there.
    for (int i = 0; i < field.spanCount; ++i) {
        if (ends[static_cast<size_t>(i)].x != c_far.x) field.areas[i] = RC_NULL_AREA;
    }
}

void Check(bool done) {
    if (!done) throw Exception("A tile of the navigation mesh can't be built");
}

}  // namespace

// Brings the source into a form that the rest relies on: sizes without a sign, a sphere measured
// by its x, a capsule at least as high as wide, and an area from 0 to 31, so that VoxelArea stays
// below c_blocked. The bounds are in the world and decide which tiles the piece belongs to.
NavMeshPiece::NavMeshPiece(const NavMeshSource& source)
    : shape(source.shape),
      transform(source.transform),
      size(Absolute(source.size)),
      mesh(source.mesh),
      area(Maths::Clamp(source.area, 0, NavMeshArea::Count - 1)) {
    if (shape == NavMeshShape::Sphere) size = Vector3::One * size.x;
    if (shape == NavMeshShape::Capsule) size = {size.x, std::max(size.x, size.y), size.x};
    Bounds local{Vector3::Zero, size * 0.5f};
    if (shape == NavMeshShape::Mesh) local = mesh ? mesh->GetBounds() : Bounds{};
    bounds = BoxAround(transform, local.center, local.extents);
}

Bounds WorldBoundsOf(const NavMeshCut& cut) {
    if (!cut.isCapsule) {
        return BoxAround(Matrix4x4::TRS(cut.center, cut.rotation, Vector3::One), Vector3::Zero, cut.extents);
    }
    return {cut.center, Absolute(AxisOf(cut)) + Vector3::One * cut.extents.x};
}

// Tells whether somebody of this radius and height, standing upright on the ground point, reaches
// into the cut. Mere touching at the side doesn't count.
bool IsBlocking(const NavMeshCut& cut, const Vector3& ground, float radius, float height) {
    if (cut.isCapsule) {
        const Vector3 axis = AxisOf(cut);
        const float reach = std::abs(axis.y) + cut.extents.x;
        if (ground.y > cut.center.y + reach || ground.y + height < cut.center.y - reach) return false;
        const Vector2 offset = (ground - cut.center).XZ(), line = axis.XZ();
        const float length = line.SqrMagnitude();
        // The nearest point of the capsule's axis seen from above, from -1 at one end to 1 at the
        // other. An upright capsule has no length there, so its middle serves.
        const float share = length > 0 ? Maths::Clamp(Vector2::Dot(offset, line) / length, -1.0f, 1.0f) : 0;
        const float apart = cut.extents.x + radius;
        return (offset - line * share).SqrMagnitude() < apart * apart;
    }
    const Quaternion back = cut.rotation.Inverse();
    const Vector3 foot = back * (ground - cut.center), up = back * Vector3{0, height, 0}, head = foot + up;
    // A box that is merely turned about the vertical gets a finer test, with round corners: at
    // half sides of 1 and a radius of 0.4, a foot at 1.3 and 1.3 is free, as 0.09 + 0.09 is more
    // than 0.16.
    const bool isUpright = std::abs(up.y) > height * 0.999f;
    if (isUpright) {
        const float besideX = std::max(std::abs(foot.x) - cut.extents.x, 0.0f);
        const float besideZ = std::max(std::abs(foot.z) - cut.extents.z, 0.0f);
        return std::max(foot.y, head.y) >= -cut.extents.y && std::min(foot.y, head.y) <= cut.extents.y &&
               besideX * besideX + besideZ * besideZ < radius * radius;
    }
    // The agent's axis against the box, grown by the radius on every side.
    float from = 0, to = 1;
    for (int axis = 0; axis < 3; ++axis) {
        const float half = cut.extents[axis] + radius;
        if (std::abs(up[axis]) < 1e-6f) {
            if (std::abs(foot[axis]) >= half) return false;
            continue;
        }
        // The shares of the agent's height at which its axis passes the two sides; what is inside
        // on all three axes remains between from and to. With half 1, a foot at -3 and 4 upwards
        // they are 0.5 and 1, so the upper half is inside.
        const float a = (-half - foot[axis]) / up[axis], b = (half - foot[axis]) / up[axis];
        from = std::max(from, std::min(a, b));
        to = std::min(to, std::max(a, b));
    }
    return from < to;
}

// Splits the wished tile size into small tiles, and makes them larger again while the bounds would
// hold too many. 256 voxels give 4 parts of 64; for bounds of 6000 by 6000 voxels that makes some
// 8800 tiles, so 2 parts of 128 are used, with about 2200. With one part left the wished size
// stands. Other bounds can therefore change the size of all tiles.
int NavMeshInput::TileVoxels() const {
    const Vector3 voxels = WorldBounds().Size() / settings.voxelSize;
    int parts = (settings.tileSize + c_smallTileVoxels - 1) / c_smallTileVoxels;
    const auto length = [&] { return (settings.tileSize + parts - 1) / parts; };
    while (parts > 1 &&
           voxels.x / static_cast<float>(length()) * voxels.z / static_cast<float>(length()) > c_manyTiles) {
        parts = (parts + 1) / 2;
    }
    return length();
}

Bounds NavMeshInput::WorldBounds() const {
    return BoxAround(Matrix4x4::TRS(position, rotation, Vector3::One), localBounds.center,
                     Absolute(localBounds.extents));
}

Vector3 NavMeshInput::Origin() const {
    const Vector3 min = WorldBounds().Min();
    return {min.x, 0, min.z};
}

void NavMeshVoxels::Delete::operator()(rcCompactHeightfield* field) const { rcFreeCompactHeightfield(field); }
void TileBytes::Delete::operator()(unsigned char* data) const { dtFree(data); }
int NavMeshPolygons::Count() const { return mesh ? mesh->npolys : 0; }

NavMeshTileBuilder::NavMeshTileBuilder(const NavMeshInput& input)
    : _input(input), _bounds(input.WorldBounds()) {
    const auto& settings = input.settings;
    // Written as negations, so that a size that is not a number fails too.
    if (!(settings.voxelSize > 0) || settings.tileSize < 1 || !(settings.agentHeight > 0) ||
        !(settings.agentRadius >= 0)) {
        throw ArgumentException("The navigation mesh needs voxels, tiles and an agent with a size");
    }
    const float length = input.TileLength();
    for (const auto& piece : input.pieces) _ranges.push_back(TilesOf(piece, length));
}

// The tiles whose voxels the piece can touch. Tiles are built with a border around them, so a
// piece near an edge counts for the neighbour too: with tiles 10 long and a border of 1, one from
// 10.5 to 12 belongs to tiles 0 and 1. Outside the bounds the range starts beyond its end and
// holds no tile.
NavMeshTileBuilder::TileRange NavMeshTileBuilder::TilesOf(const NavMeshPiece& piece, float length) const {
    const Vector3 origin = _bounds.Min(), size = _bounds.Size();
    const float border = static_cast<float>(BorderCells()) * _input.settings.voxelSize;
    const auto last = [length](float side) {
        // The last tile in a row. The small amount taken off keeps rounding from opening another
        // one: bounds of 20 with tiles of 10 end at tile 1, even when the division gives a hair
        // over 2.
        return std::max(Maths::CeilToInt(side / length - 0.001f) - 1, 0);
    };
    const Vector3 min = piece.bounds.Min() - origin, max = piece.bounds.Max() - origin;
    return {std::max(Maths::FloorToInt((min.x - border) / length), 0),
            std::max(Maths::FloorToInt((min.z - border) / length), 0),
            std::min(Maths::FloorToInt((max.x + border) / length), last(size.x)),
            std::min(Maths::FloorToInt((max.z + border) / length), last(size.z))};
}

// The number of a tile changes with what Voxelize builds it from: the settings, the bounds and the
// pieces in reach, in their order. Tiles that no piece reaches are missing from the result. Cuts
// and crossings have hashes of their own.
std::map<TileKey, uint64_t> NavMeshTileBuilder::HashTiles() const {
    Hash common;
    common.Add(_input.settings);
    common.Add(_input.localBounds);
    common.Add(_input.position);
    common.Add(_input.rotation);
    std::map<TileKey, Hash> hashes;
    for (size_t i = 0; i < _input.pieces.size(); ++i) {
        const TileRange& range = _ranges[i];
        if (range.x0 > range.x1 || range.z0 > range.z1) continue;
        const uint64_t hash = HashOfPiece(_input.pieces[i]);
        for (int x = range.x0; x <= range.x1; ++x) {
            for (int z = range.z0; z <= range.z1; ++z)
                hashes.try_emplace({x, z}, common).first->second.Add(hash);
        }
    }
    std::map<TileKey, uint64_t> result;
    for (const auto& [key, hash] : hashes) result.emplace(key, hash.Value());
    return result;
}

// A little less than the radius, so that rounding to voxels closes no way that is just wide enough.
float NavMeshTileBuilder::Clearance() const {
    return std::max(_input.settings.agentRadius - 0.85f * _input.settings.voxelSize, 0.0f);
}
// The field's edge looks like an end of the ground, and Shrink eats into it from there. The border
// is wider than that, so the tile itself stays untouched: a clearance of 2.15 voxels gives 3, and
// 3 more make 6.
int NavMeshTileBuilder::BorderCells() const {
    return Maths::CeilToInt(Clearance() / _input.settings.voxelSize) + 3;
}

// Made on first use and kept, as a piece may reach into many tiles. The pieces must not change
// afterwards.
const NavMeshTileBuilder::Triangles& NavMeshTileBuilder::TrianglesOf(size_t index) {
    const auto [found, isNew] = _triangles.try_emplace(index);
    Triangles& triangles = found->second;
    if (!isNew) return triangles;

    const NavMeshPiece& piece = _input.pieces[index];
    const Shape shape = ShapeOf(piece, _input.settings.voxelSize);
    for (const auto& vertex : shape.vertices)
        triangles.vertices.push_back(piece.transform.MultiplyPoint3x4(vertex));

    const auto& m = piece.transform;
    // A transform that mirrors turns the winding round, and normals would point inwards; swapping
    // two corners sets that right.
    const bool isMirrored =
        Vector3::Dot(Vector3::Cross(m.MultiplyVector(Vector3::Right), m.MultiplyVector(Vector3::Up)),
                     m.MultiplyVector(Vector3::Forward)) < 0;
    // At 45 degrees this is 0.707, so a normal of length 2 needs a y above 1.41 to be ground.
    // Triangles without an area fail, as 0 isn't more than 0.
    const float minUp = std::cos(_input.settings.agentSlope * Maths::Deg2Rad);
    const int count = static_cast<int>(triangles.vertices.size());
    for (size_t i = 0; i + 2 < shape.indices.size(); i += 3) {
        int a = shape.indices[i], b = shape.indices[i + 1], c = shape.indices[i + 2];
        if (std::min({a, b, c}) < 0 || std::max({a, b, c}) >= count) continue;
        if (isMirrored) std::swap(b, c);
        const Vector3& corner = triangles.vertices[static_cast<size_t>(a)];
        const Vector3 normal = Vector3::Cross(triangles.vertices[static_cast<size_t>(b)] - corner,
                                              triangles.vertices[static_cast<size_t>(c)] - corner);
        triangles.indices.insert(triangles.indices.end(), {a, b, c});
        triangles.areas.push_back(normal.y > minUp * normal.Magnitude() ? VoxelArea(piece.area)
                                                                        : RC_NULL_AREA);
    }
    return triangles;
}

std::vector<size_t> NavMeshTileBuilder::PiecesIn(TileKey key) const {
    std::vector<size_t> pieces;
    for (size_t i = 0; i < _ranges.size(); ++i) {
        const TileRange& range = _ranges[i];
        if (key.x >= range.x0 && key.x <= range.x1 && key.z >= range.z0 && key.z <= range.z1)
            pieces.push_back(i);
    }
    return pieces;
}

// From the lowest solid piece to the highest; none without any.
std::optional<NavMeshTileBuilder::Grid> NavMeshTileBuilder::GridOf(TileKey key,
                                                                   const std::vector<size_t>& pieces) const {
    float low = Maths::Infinity, high = -Maths::Infinity;
    for (const size_t index : pieces) {
        const auto& piece = _input.pieces[index];
        if (piece.shape == NavMeshShape::ModifierBox) continue;
        low = std::min(low, piece.bounds.Min().y);
        high = std::max(high, piece.bounds.Max().y);
    }
    if (!(low <= high)) return std::nullopt;

    const auto& settings = _input.settings;
    const float length = _input.TileLength(), cell = settings.voxelSize;
    const int border = BorderCells(), cells = _input.TileVoxels() + border * 2;
    const Vector3 origin = _input.Origin();
    // A voxel is half as high as wide, unless the pieces span more steps than Recast can hold;
    // then it gets higher. The 16 leaves room for the steps added below and above.
    const float rise = std::max(cell / 2, (high - low) / (RC_SPAN_MAX_HEIGHT - 16));
    // The grid starts a border before the tile's own corner. Its floor is a multiple of the rise,
    // so that tiles with the same rise round heights alike: with a rise of 0.5 and a lowest point
    // of 1.2 it lies at 0.5.
    const Vector3 min{origin.x + static_cast<float>(key.x) * length - static_cast<float>(border) * cell,
                      std::floor(low / rise - 1) * rise,
                      origin.z + static_cast<float>(key.z) * length - static_cast<float>(border) * cell};
    const float side = static_cast<float>(cells) * cell;
    // Height is rounded up and climb down, so that the agent isn't led where it doesn't fit: with
    // a rise of 0.1, a height of 1.95 counts as 20 steps and a climb of 0.45 as 4. Recast needs a
    // height of at least 3.
    return Grid{.cells = cells,
                .rise = rise,
                .min = min,
                .max = {min.x + side, high + rise * 2, min.z + side},
                .height = Maths::Clamp(Maths::CeilToInt(settings.agentHeight / rise), 3, 255),
                .climb = Maths::FloorToInt(settings.agentClimb / rise)};
}

NavMeshVoxels NavMeshTileBuilder::Voxelize(TileKey key) {
    const auto pieces = PiecesIn(key);
    const auto grid = GridOf(key, pieces);
    if (!grid) return {};
    const float cell = _input.settings.voxelSize;

    rcContext context(false);
    rcHeightfield field;
    Check(rcCreateHeightfield(&context, field, grid->cells, grid->cells, &grid->min.x, &grid->max.x, cell,
                              grid->rise));
    std::vector<const NavMeshPiece*> modifiers;
    for (const size_t index : pieces) {
        const NavMeshPiece& piece = _input.pieces[index];
        if (piece.shape == NavMeshShape::ModifierBox) {
            modifiers.push_back(&piece);
        } else {
            AddPiece(index, grid->climb, context, field);
        }
    }
    // The first filter lets agents step onto low things such as kerbs. The other two come later,
    // so that they have the last word on ledges and on places without headroom.
    rcFilterLowHangingWalkableObstacles(&context, grid->climb, field);
    rcFilterLedgeSpans(&context, grid->height, grid->climb, field);
    rcFilterWalkableLowHeightSpans(&context, grid->height, field);

    NavMeshVoxels voxels;
    voxels.field.reset(rcAllocCompactHeightfield());
    auto& ground = *voxels.field;
    Check(rcBuildCompactHeightfield(&context, grid->height, grid->climb, field, ground));
    // Until now what blocks had a number of its own, to win where surfaces meet; as RC_NULL_AREA
    // it would have lost.
    for (int i = 0; i < ground.spanCount; ++i) {
        if (ground.areas[i] == c_blocked) ground.areas[i] = RC_NULL_AREA;
    }
    ApplyModifiers(ground, modifiers, true);
    Shrink(ground, Clearance() / cell);
    ApplyModifiers(ground, modifiers, false);
    // After Shrink, so that the ground reaches right up to the bounds, which are no wall.
    LeaveOutside(ground, *grid);
    ground.borderSize = BorderCells();
    // Polygonize overwrites the field's areas and starts from this copy each time.
    voxels.areas.assign(ground.areas, ground.areas + ground.spanCount);
    return voxels;
}

void NavMeshTileBuilder::AddPiece(size_t index, int climb, rcContext& context, rcHeightfield& field) {
    const Triangles& triangles = TrianglesOf(index);
    if (triangles.indices.empty()) return;
    // A mesh is a mere surface, closed or not, so its triangles go in one by one and nothing is
    // filled between them. The other shapes are convex solids.
    if (_input.pieces[index].shape != NavMeshShape::Mesh)
        return AddSolid(context, field, triangles.vertices, triangles.indices, triangles.areas, climb);
    Check(rcRasterizeTriangles(&context, &triangles.vertices.front().x,
                               static_cast<int>(triangles.vertices.size()), triangles.indices.data(),
                               triangles.areas.data(), static_cast<int>(triangles.areas.size()), field,
                               climb));
}

// Nobody walks outside of the bounds that the mesh was given.
void NavMeshTileBuilder::LeaveOutside(rcCompactHeightfield& ground, const Grid& grid) const {
    const Bounds local{_input.localBounds.center, Absolute(_input.localBounds.extents)};
    const Quaternion back = _input.rotation.Inverse();
    const Bounds whole = Bounds::FromMinMax(grid.min, grid.max);
    // The tile's grid in the space of the bounds, by the inverse of their position and rotation.
    // If this box lies inside, so do all spans, and the walk over them is saved.
    const Bounds wholeLocal =
        BoxAround(Matrix4x4::TRS(back * -_input.position, back, Vector3::One), whole.center, whole.extents);
    if (local.Contains(wholeLocal.Min()) && local.Contains(wholeLocal.Max())) return;
    EachSpan(ground, whole, [&](unsigned span, const Vector3& point) {
        if (!Inside(local, back * (point - _input.position), grid.rise)) ground.areas[span] = RC_NULL_AREA;
    });
}

NavMeshPolygons NavMeshTileBuilder::Polygonize(NavMeshVoxels& voxels,
                                               const std::vector<NavMeshCut>& cuts) const {
    if (!voxels.field) return {};
    auto& ground = *voxels.field;
    const auto& settings = _input.settings;
    std::copy(voxels.areas.begin(), voxels.areas.end(), ground.areas);
    const float radius = std::max(Clearance(), settings.voxelSize / 2);
    for (const auto& cut : cuts) {
        Bounds bounds = WorldBoundsOf(cut);
        bounds.Expand(radius * 2);
        EachSpan(ground, bounds, [&](unsigned span, const Vector3& point) {
            if (ground.areas[span] != RC_NULL_AREA && IsBlocking(cut, point, radius, settings.agentHeight)) {
                ground.areas[span] = RC_NULL_AREA;
            }
        });
    }
    if (std::all_of(ground.areas, ground.areas + ground.spanCount,
                    [](auto area) { return area == RC_NULL_AREA; })) {
        return {};
    }

    rcContext context(false);
    const int border = BorderCells();
    const float cellArea = settings.voxelSize * settings.voxelSize;
    // The regions grow along the distance field, so that comes first. The smallest region is told
    // in voxels: 2 square units with voxels of a sixth make 72. The border stays out of the
    // regions, so polygons end at the tile's edge.
    Check(rcBuildDistanceField(&context, ground) &&
          rcBuildRegions(&context, ground, border, Maths::RoundToInt(settings.minRegionArea / cellArea),
                         c_mergeRegionVoxels));
    rcContourSet contours;
    Check(rcBuildContours(&context, ground, c_maxContourError, 0, contours));
    if (contours.nconts == 0) return {};

    const std::shared_ptr<rcPolyMesh> mesh(rcAllocPolyMesh(), rcFreePolyMesh);
    const std::shared_ptr<rcPolyMeshDetail> detail(rcAllocPolyMeshDetail(), rcFreePolyMeshDetail);
    Check(rcBuildPolyMesh(&context, contours, c_vertsPerPolygon, *mesh));
    if (mesh->npolys == 0) return {};
    Check(rcBuildPolyMeshDetail(&context, *mesh, ground, settings.voxelSize * c_heightSampleVoxels, ground.ch,
                                *detail));
    for (int i = 0; i < mesh->npolys; ++i) {
        // Back from VoxelArea's numbers to those of NavMeshArea. The flag is there because
        // Detour's filter turns away polygons that have none.
        mesh->areas[i] = static_cast<unsigned char>(mesh->areas[i] - 1);
        mesh->flags[i] = 1;
    }
    return {mesh, detail};
}

// Puts polygons and crossings together in Detour's format. The parameters merely point into the
// polygons and the lists below, which have to live until dtCreateNavMeshData has copied them.
// Without polygons there are no bytes, even when crossings were handed in.
TileBytes NavMeshTileBuilder::Pack(const NavMeshInput& input, TileKey key, const NavMeshPolygons& polygons,
                                   const std::vector<NavMeshCrossing>& crossings) {
    if (polygons.Count() == 0) return {};
    const rcPolyMesh& mesh = *polygons.mesh;
    const rcPolyMeshDetail& detail = *polygons.detail;
    dtNavMeshCreateParams params = {};
    params.verts = mesh.verts;
    params.vertCount = mesh.nverts;
    params.polys = mesh.polys;
    params.polyFlags = mesh.flags;
    params.polyAreas = mesh.areas;
    params.polyCount = mesh.npolys;
    params.nvp = mesh.nvp;
    params.detailMeshes = detail.meshes;
    params.detailVerts = detail.verts;
    params.detailVertsCount = detail.nverts;
    params.detailTris = detail.tris;
    params.detailTriCount = detail.ntris;

    std::vector<float> ends, radii;
    std::vector<unsigned short> flags;
    std::vector<unsigned char> areas, directions;
    std::vector<unsigned> links;
    for (const auto& crossing : crossings) {
        for (const auto& end : {crossing.start, crossing.end}) ends.insert(ends.end(), {end.x, end.y, end.z});
        radii.push_back(std::max(input.settings.agentRadius, input.settings.voxelSize));
        flags.push_back(1);
        areas.push_back(static_cast<unsigned char>(crossing.area));
        directions.push_back(crossing.bidirectional ? DT_OFFMESH_CON_BIDIR : 0);
        links.push_back(crossing.link);
    }
    params.offMeshConVerts = ends.data();
    params.offMeshConRad = radii.data();
    params.offMeshConFlags = flags.data();
    params.offMeshConAreas = areas.data();
    params.offMeshConDir = directions.data();
    params.offMeshConUserID = links.data();
    params.offMeshConCount = static_cast<int>(crossings.size());

    params.tileX = key.x;
    params.tileY = key.z;
    std::copy_n(mesh.bmin, 3, params.bmin);
    std::copy_n(mesh.bmax, 3, params.bmax);
    params.walkableHeight = input.settings.agentHeight;
    params.walkableRadius = input.settings.agentRadius;
    // Detour joins the edges of neighbouring tiles within this height. It is at least one step, as
    // rounding alone can set them that far apart.
    params.walkableClimb = std::max(input.settings.agentClimb, mesh.ch);
    params.cs = mesh.cs;
    params.ch = mesh.ch;
    params.buildBvTree = true;

    unsigned char* data = nullptr;
    TileBytes bytes;
    Check(dtCreateNavMeshData(&params, &data, &bytes.size));
    // From here on TileBytes owns the memory and gives it back with dtFree.
    bytes.data.reset(data);
    return bytes;
}

// An empty list gives 0. The members go in one by one, because the struct has a gap after its
// bool, whose bytes could differ between equal cuts.
uint64_t NavMeshTileBuilder::HashOf(const std::vector<NavMeshCut>& cuts) {
    if (cuts.empty()) return 0;
    Hash hash;
    for (const auto& cut : cuts) {
        hash.Add(cut.isCapsule);
        hash.Add(cut.center);
        hash.Add(cut.rotation);
        hash.Add(cut.extents);
    }
    return hash.Value();
}

uint64_t NavMeshTileBuilder::HashOf(const std::vector<NavMeshCrossing>& crossings) {
    if (crossings.empty()) return 0;
    Hash hash;
    for (const auto& crossing : crossings) {
        hash.Add(crossing.start);
        hash.Add(crossing.end);
        hash.Add(crossing.area);
        hash.Add(crossing.bidirectional);
        hash.Add(crossing.link);
    }
    return hash.Value();
}

}  // namespace platform::detail
