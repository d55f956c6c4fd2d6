/*
 * Answers ray, sphere and box queries against a triangle mesh that is scaled as its collider. The
 * search tree holds the unscaled mesh and is shared, so a query divides its input by the scale,
 * lets the tree pick candidate triangles, and tests those at full scale. Casts are first cut to
 * the stretch near the mesh, and the distance skipped is added back to the hit.
 */
#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>

#include <unordered_map>

#include "platform/physics/BulletMath.h"
#include "platform/physics/Overlap.h"
#include "platform/physics/Sweep.h"

namespace platform {

namespace {

// The search tree over a mesh's triangles, shared by all colliders of the mesh.
struct MeshTree {
    // The order of these members matters: triangles points into the mesh's arrays and shape points
    // to triangles, so each must be built after the one it leans on.
    Ref<Mesh> mesh;
    btTriangleIndexVertexArray triangles;
    btBvhTriangleMeshShape shape;

    // Bullet reads the mesh's arrays in place, so they must neither move nor change while the tree
    // lives. Three indices make a triangle: 36 of them give 12.
    explicit MeshTree(Ref<Mesh> source)
        : mesh(std::move(source)),
          triangles(static_cast<int>(mesh->Indices().size() / 3), const_cast<int*>(mesh->Indices().data()),
                    3 * sizeof(int), static_cast<int>(mesh->Vertices().size()),
                    const_cast<float*>(&mesh->Vertices().data()->x), sizeof(Vector3)),
          shape(&triangles, true) {}

    static std::shared_ptr<MeshTree> Of(Ref<Mesh> mesh) {
        // Weak entries let a tree go with the last shape that uses it; the dead ones are swept out
        // at the next request.
        static std::unordered_map<int, std::weak_ptr<MeshTree>> s_trees;
        std::erase_if(s_trees, [](const auto& entry) { return entry.second.expired(); });
        auto& known = s_trees[mesh->GetInstanceId()];
        auto tree = known.lock();
        if (!tree) known = tree = std::make_shared<MeshTree>(std::move(mesh));
        return tree;
    }
};

struct Triangle {
    Vector3 a, b, c;

    Vector3 Normal() const { return Vector3::Cross(b - a, c - a); }  // not of length 1
    Vector3 ClosestPoint(const Vector3& point) const;
};

// Tries the corners first, then the edges, then the face. With a = (0,0,0), b = (4,0,0), c =
// (0,4,0), the point (1,1,5) passes all the early exits and gets weights 64/256 for both ab and
// ac, thus (1,1,0).
Vector3 Triangle::ClosestPoint(const Vector3& p) const {
    const Vector3 ab = b - a, ac = c - a;
    const Vector3 ap = p - a, bp = p - b, cp = p - c;
    const float ab1 = Vector3::Dot(ab, ap), ac1 = Vector3::Dot(ac, ap);
    if (ab1 <= 0 && ac1 <= 0) return a;
    const float ab2 = Vector3::Dot(ab, bp), ac2 = Vector3::Dot(ac, bp);
    if (ab2 >= 0 && ac2 <= ab2) return b;
    const float ab3 = Vector3::Dot(ab, cp), ac3 = Vector3::Dot(ac, cp);
    if (ac3 >= 0 && ab3 <= ac3) return c;

    // Each of these three products is, up to a common factor, the weight of the corner opposite
    // the edge; zero or less puts the point on or beyond that edge. For (1,-2,0) in the triangle
    // above it is -128, and 4 / (4 + 12) along ab gives (1,0,0).
    const float outsideAb = ab1 * ac2 - ab2 * ac1;
    if (outsideAb <= 0 && ab1 >= 0 && ab2 <= 0) return a + ab * (ab1 / (ab1 - ab2));
    const float outsideAc = ab3 * ac1 - ab1 * ac3;
    if (outsideAc <= 0 && ac1 >= 0 && ac3 <= 0) return a + ac * (ac1 / (ac1 - ac3));
    const float outsideBc = ab2 * ac3 - ab3 * ac2;
    const float towardsC = ac2 - ab2, towardsB = ab3 - ac3;
    if (outsideBc <= 0 && towardsC >= 0 && towardsB >= 0)
        return b + (c - b) * (towardsC / (towardsC + towardsB));

    const float whole = outsideAb + outsideAc + outsideBc;
    return a + ab * (outsideAc / whole) + ac * (outsideAb / whole);
}

// Calls f for each triangle that a search finds, scaled as the collider is.
template <class F>
class EachTriangle final : public btTriangleCallback {
public:
    EachTriangle(const Vector3& scale, F f) : _scale(scale), _f(std::move(f)) {}
    void processTriangle(btVector3* corners, int part, int index) override {
        // The shared tree hands out unscaled corners, so the scale is applied here, before any
        // distance is measured.
        _f(Triangle{Vector3::Scale(FromBullet(corners[0]), _scale),
                    Vector3::Scale(FromBullet(corners[1]), _scale),
                    Vector3::Scale(FromBullet(corners[2]), _scale)});
    }

private:
    Vector3 _scale;
    F _f;
};

// Edges belong to both of their triangles, so that no ray slips through between them.
bool HitTriangle(const Triangle& triangle, const Ray& ray, float& distance) {
    const Vector3 ab = triangle.b - triangle.a, ac = triangle.c - triangle.a;
    const Vector3 p = Vector3::Cross(ray.direction, ac);
    // Zero when the ray runs parallel to the triangle or the triangle has no area; dividing by it
    // would be meaningless.
    const float volume = Vector3::Dot(ab, p);
    if (volume == 0) return false;
    constexpr float edge = -1e-5f;
    const Vector3 start = ray.origin - triangle.a;
    const float u = Vector3::Dot(start, p) / volume;
    const Vector3 q = Vector3::Cross(start, ab);
    const float v = Vector3::Dot(ray.direction, q) / volume;
    // Written as a negated test so that NaN is refused too. The distance set below may be
    // negative, for a triangle behind the start; the caller has to check.
    if (!(u >= edge && v >= edge && u + v <= 1 - edge)) return false;
    distance = Vector3::Dot(ac, q) / volume;
    return true;
}

class SurfaceShape final : public ColliderShape {
public:
    // The base is built before the members, so tree still holds the shape when its address is
    // taken. Keeping _tree then keeps that shape alive.
    SurfaceShape(std::shared_ptr<MeshTree> tree, const Vector3& scale)
        : ColliderShape(std::make_unique<btScaledBvhTriangleMeshShape>(&tree->shape, ToBullet(scale))),
          _tree(std::move(tree)),
          _scale(scale),
          _front(scale.x * scale.y * scale.z > 0 ? 1.0f : -1.0f) {
        const auto& bounds = _tree->mesh->GetBounds();
        // A negative scale moves the center but must not make a size negative: scale (-2,1,1)
        // turns center (3,0,0) into (-6,0,0) and extents (1,1,1) into (2,1,1).
        _bounds = {Vector3::Scale(bounds.center, scale), Absolute(Vector3::Scale(bounds.extents, scale))};
    }

    bool IsConvex() const override { return false; }

    bool Raycast(const Ray& ray, float maxDistance, bool hitBackfaces, ShapeHit& hit) const override {
        Ray part = ray;
        float start, length;
        if (!Clip(0, maxDistance, part, start, length)) return false;
        float nearest = Maths::Infinity;
        EachTriangle visitor(_scale, [&](const Triangle& triangle) {
            // Mirroring reverses the winding of the corners and with it the normal; _front turns
            // it back.
            const Vector3 normal = triangle.Normal() * _front;
            const bool isFront = Vector3::Dot(normal, ray.direction) < 0;
            float distance;
            if ((!isFront && !hitBackfaces) || !HitTriangle(triangle, part, distance)) return;
            // Distances count from the cut start, the limits from the original one: start 40 and
            // distance 2.5 make 42.5. The tree promises no order, so the nearest hit so far is
            // kept.
            if (start + distance < 0 || start + distance > maxDistance || distance >= nearest) return;
            nearest = distance;
            hit = {start + distance, part.GetPoint(distance), isFront ? Unit(normal) : -Unit(normal)};
        });
        _tree->shape.performRaycast(&visitor, Unscaled(part.origin), Unscaled(part.GetPoint(length)));
        return nearest < Maths::Infinity;
    }

    bool SphereCast(const Ray& ray, float radius, float maxDistance, bool hitBackfaces,
                    ShapeHit& hit) const override {
        Ray part = ray;
        float start, length;
        if (!Clip(radius, maxDistance, part, start, length)) return false;
        // Half the radius is the limit, so that a tiny sphere still has a size to cast with:
        // radius 0.001 gives skin 0.0005.
        const float skin = Maths::Min(c_sphereSkin, radius / 2);
        // Shrinks with each hit, which lets Sweep give up early on triangles farther away.
        float nearest = maxDistance - start;
        bool found = false;
        EachTriangle visitor(_scale, [&](const Triangle& triangle) {
            if (!hitBackfaces && Vector3::Dot(triangle.Normal() * _front, ray.direction) >= 0) return;
            ShapeHit next;
            const auto closest = [&](const Vector3& p) { return triangle.ClosestPoint(p); };
            // A touch exactly at the limit counts as long as nothing is found; later only a nearer
            // one replaces it.
            if (!Sweep(part, radius, skin, nearest, closest, next) || (found && next.distance >= nearest))
                return;
            found = true;
            nearest = next.distance;
            hit = next;
            hit.distance += start;
        });
        const btVector3 reach = Reach(radius);
        _tree->shape.performConvexcast(&visitor, Unscaled(part.origin), Unscaled(part.GetPoint(length)),
                                       -reach, reach);
        return found;
    }

    // Works out no nearest spot on the mesh: the caller gets its own point back.
    Vector3 ClosestPoint(const Vector3& point) const override { return point; }

    bool OverlapsSphere(const Vector3& center, float radius) const override {
        bool found = false;
        EachTriangle visitor(_scale, [&](const Triangle& triangle) {
            // Only the surface counts: a sphere inside a closed mesh that reaches no triangle does
            // not overlap.
            found = found || Vector3::Distance(triangle.ClosestPoint(center), center) < radius - c_touching;
        });
        const btVector3 reach = Reach(radius);
        _tree->shape.processAllTriangles(&visitor, Unscaled(center) - reach, Unscaled(center) + reach);
        return found;
    }

    bool OverlapsBox(const Vector3& center, const Quaternion& rotation,
                     const Vector3& halfSize) const override {
        bool found = false;
        const auto box = BoxAt(center, rotation, halfSize);
        EachTriangle visitor(_scale, [&](const Triangle& triangle) {
            if (found) return;
            btTriangleShape shape(ToBullet(triangle.a), ToBullet(triangle.b), ToBullet(triangle.c));
            // Bullet gives convex shapes a margin by default, which would report an overlap before
            // the triangle is reached.
            shape.setMargin(0);
            found = Overlap(shape, box);
        });
        // Half the box's diagonal covers it in any rotation: half sizes (3,4,12) search 13 in each
        // direction.
        const btVector3 reach = Reach(halfSize.Magnitude());
        _tree->shape.processAllTriangles(&visitor, Unscaled(center) - reach, Unscaled(center) + reach);
        return found;
    }

private:
    static Vector3 Absolute(const Vector3& v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }
    static Vector3 Unit(const Vector3& v) { return v / v.Magnitude(); }
    // The divisions rely on Surface refusing a scale with a zero in it.
    btVector3 Unscaled(const Vector3& v) const { return {v.x / _scale.x, v.y / _scale.y, v.z / _scale.z}; }
    // A negative scale would swap the corners of the search box, hence absolute. Radius 1 at scale
    // (2,1,-4) gives (0.5,1,0.25).
    btVector3 Reach(float radius) const { return Unscaled(Vector3::One * radius).absolute(); }

    // Cuts the cast to the part near the mesh: over a long way, rounding would spoil the hits.
    bool Clip(float radius, float maxDistance, Ray& ray, float& start, float& length) const {
        // The fixed part gives even a flat mesh a box with some thickness.
        const float slack = radius + 0.01f;
        const Bounds around{_bounds.center, _bounds.extents + Vector3::One * slack};
        if (!around.IntersectRay(ray, start) || start > maxDistance) return false;
        start = Maths::Max(start, 0.0f);
        // No straight way through the box is longer than its diagonal: half sizes (1,2,2) allow at
        // most 6, however long the cast is.
        length = Maths::Min(maxDistance - start, around.extents.Magnitude() * 2);
        ray.origin = ray.GetPoint(start);
        return true;
    }

    std::shared_ptr<MeshTree> _tree;
    Vector3 _scale;
    float _front;  // -1 for a mirrored mesh: its front stays outside
    Bounds _bounds;
};

}  // namespace

std::unique_ptr<ColliderShape> ColliderShape::Surface(Ref<Mesh> mesh, const Vector3& scale) {
    // Null means that there is no shape: without triangles nothing can be hit, and a scale of zero
    // cannot be divided out again.
    if (mesh->Indices().empty() || scale.x * scale.y * scale.z == 0) return nullptr;
    return std::make_unique<SurfaceShape>(MeshTree::Of(std::move(mesh)), scale);
}

}  // namespace platform
