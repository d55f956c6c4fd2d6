#include "platform/draw/SolidShape.h"

#include <cmath>

namespace platform {

namespace {

struct Detail {
    int sides;
    int rings;  // of half a sphere
};
constexpr Detail c_fine{20, 6}, c_coarse{8, 3};

void AddFace(SolidShape& shape, const Vector3& middle, const Vector3& right, const Vector3& up,
             const Vector3& normal) {
    const auto first = uint32_t(shape.points.size());
    for (const auto& corner :
         {middle - right - up, middle - right + up, middle + right + up, middle + right - up}) {
        shape.points.push_back(corner);
        shape.normals.push_back(normal);
    }
    for (const int i : {0, 1, 2, 0, 2, 3}) shape.triangles.push_back(uint32_t(first + i));
}

// The profile goes from the top to the bottom: distance from the axis, height, and the normal's parts.
struct Profile {
    float radius, height, outwards, upwards;
};
SolidShape Turned(const std::vector<Profile>& profile, int sides) {
    SolidShape shape;
    for (const auto& [radius, height, outwards, upwards] : profile) {
        for (int side = 0; side <= sides; ++side) {
            const float angle = 2 * Maths::PI * float(side) / float(sides);
            const float x = std::cos(angle), z = std::sin(angle);
            shape.points.push_back({x * radius, height, z * radius});
            shape.normals.push_back({x * outwards, upwards, z * outwards});
        }
    }
    const int row = sides + 1;
    for (int ring = 0; ring + 1 < int(profile.size()); ++ring) {
        const auto &upper = profile[ring], &lower = profile[ring + 1];
        if (upper.radius == lower.radius && upper.height == lower.height) continue;
        for (int side = 0; side < sides; ++side) {
            const int a = ring * row + side, b = a + row;
            if (upper.radius > 0)
                for (const int i : {a, a + 1, b + 1}) shape.triangles.push_back(uint32_t(i));
            if (lower.radius > 0)
                for (const int i : {a, b + 1, b}) shape.triangles.push_back(uint32_t(i));
        }
    }
    return shape;
}

SolidShape RoundShape(float straight, Detail detail) {
    const int rings = detail.rings;
    std::vector<Profile> profile;
    for (int half = 0; half < 2; ++half) {
        for (int ring = 0; ring <= rings; ++ring) {
            const float angle = Maths::PI / 2 * float(half * rings + ring) / rings;
            const bool isPole = half * rings + ring == 0 || half * rings + ring == 2 * rings;
            const float out = isPole ? 0 : std::sin(angle), up = std::cos(angle);
            profile.push_back({out * 0.5f, up * 0.5f + (half == 0 ? straight : -straight), out, up});
        }
    }
    return Turned(profile, detail.sides);
}

SolidShape WithCoarse(SolidShape shape, const SolidShape& coarse) {
    shape.coarse = &coarse;
    return shape;
}

}  // namespace

const SolidShape& SolidShape::Box() {
    static const SolidShape box = [] {
        SolidShape shape;
        const Vector3 x = Vector3::Right * 0.5f, y = Vector3::Up * 0.5f, z = Vector3::Forward * 0.5f;
        AddFace(shape, -z, x, y, Vector3::Back);
        AddFace(shape, z, -x, y, Vector3::Forward);
        AddFace(shape, x, z, y, Vector3::Right);
        AddFace(shape, -x, -z, y, Vector3::Left);
        AddFace(shape, y, x, z, Vector3::Up);
        AddFace(shape, -y, x, -z, Vector3::Down);
        return shape;
    }();
    return box;
}

const SolidShape& SolidShape::Sphere() {
    static const SolidShape coarse = RoundShape(0, c_coarse),
                            sphere = WithCoarse(RoundShape(0, c_fine), coarse);
    return sphere;
}

const SolidShape& SolidShape::Capsule() {
    static const SolidShape coarse = RoundShape(0.5f, c_coarse),
                            capsule = WithCoarse(RoundShape(0.5f, c_fine), coarse);
    return capsule;
}

const SolidShape& SolidShape::Cylinder() {
    static const std::vector<Profile> profile = {{0, 1, 0, 1},     {0.5f, 1, 0, 1},   {0.5f, 1, 1, 0},
                                                 {0.5f, -1, 1, 0}, {0.5f, -1, 0, -1}, {0, -1, 0, -1}};
    static const SolidShape coarse = Turned(profile, c_coarse.sides);
    static const SolidShape cylinder = WithCoarse(Turned(profile, c_fine.sides), coarse);
    return cylinder;
}

const SolidShape& SolidShape::Cone() {
    const float out = 2 / std::sqrt(5.0f), up = 1 / std::sqrt(5.0f);
    static const std::vector<Profile> profile = {
        {0, 0.5f, out, up}, {0.5f, -0.5f, out, up}, {0.5f, -0.5f, 0, -1}, {0, -0.5f, 0, -1}};
    static const SolidShape coarse = Turned(profile, c_coarse.sides);
    static const SolidShape cone = WithCoarse(Turned(profile, c_fine.sides), coarse);
    return cone;
}

const SolidShape& SolidShape::Plane() {
    static const SolidShape plane = [] {
        SolidShape shape;
        AddFace(shape, Vector3::Zero, Vector3::Right * 5, Vector3::Forward * 5, Vector3::Up);
        return shape;
    }();
    return plane;
}

const SolidShape& SolidShape::Disc() {
    static const SolidShape disc = Turned({{0, 0, 0, 1}, {0.5f, 0, 0, 1}}, c_fine.sides);
    return disc;
}

const SolidShape& SolidShape::Quad() {
    static const SolidShape quad = [] {
        SolidShape shape;
        AddFace(shape, Vector3::Zero, Vector3::Right * 0.5f, Vector3::Up * 0.5f, Vector3::Back);
        shape.isTwoSided = true;
        return shape;
    }();
    return quad;
}

SolidShape SolidShape::FromTriangles(const std::vector<Vector3>& points) {
    SolidShape shape;
    shape.isTwoSided = true;
    for (size_t i = 0; i + 2 < points.size(); i += 3) {
        const Vector3 normal =
            Vector3::Cross(points[i + 1] - points[i], points[i + 2] - points[i]).Normalized();
        for (size_t k = i; k < i + 3; ++k) {
            shape.triangles.push_back(uint32_t(shape.points.size()));
            shape.points.push_back(points[k]);
            shape.normals.push_back(normal);
        }
    }
    return shape;
}

}  // namespace platform
