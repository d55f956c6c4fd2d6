#include "platform/draw/SolidShape.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

struct Detail {
    int sides;
    int rings;  // of half a sphere
};
constexpr Detail c_fine{20, 6}, c_coarse{8, 3}, c_tiny{6, 2};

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
SolidShape Measured(SolidShape shape) {
    for (const Vector3& point : shape.points) shape.radius = std::max(shape.radius, point.Magnitude());
    return shape;
}

SolidShape TurnedShape(const std::vector<Profile>& profile, int sides) {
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
    return Measured(std::move(shape));
}

SolidShape Spot(float sharpness, float core) {
    SolidShape spot;
    spot.radius = 0.71f;
    spot.sharpness = sharpness;
    spot.core = core;
    return spot;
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
    return TurnedShape(profile, detail.sides);
}

SolidShape WithCoarse(SolidShape shape, const SolidShape& coarse, float below = 45) {
    shape.coarse = &coarse;
    shape.coarseBelow = below;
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
        return Measured(std::move(shape));
    }();
    return box;
}

const SolidShape& SolidShape::Sphere() {
    static const SolidShape sphere = [] {
        SolidShape shape = RoundShape(0, c_fine);
        shape.isBall = true;
        return shape;
    }();
    return sphere;
}

const SolidShape& SolidShape::Capsule() {
    static const SolidShape tiny = RoundShape(0.5f, c_tiny),
                            coarse = WithCoarse(RoundShape(0.5f, c_coarse), tiny, 30),
                            capsule = WithCoarse(RoundShape(0.5f, c_fine), coarse);
    return capsule;
}

const SolidShape& SolidShape::Cylinder() {
    static const std::vector<Profile> profile = {{0, 1, 0, 1},     {0.5f, 1, 0, 1},   {0.5f, 1, 1, 0},
                                                 {0.5f, -1, 1, 0}, {0.5f, -1, 0, -1}, {0, -1, 0, -1}};
    static const SolidShape coarse = TurnedShape(profile, c_coarse.sides);
    static const SolidShape cylinder = WithCoarse(TurnedShape(profile, c_fine.sides), coarse);
    return cylinder;
}

const SolidShape& SolidShape::Cone() {
    const float out = 2 / std::sqrt(5.0f), up = 1 / std::sqrt(5.0f);
    static const std::vector<Profile> profile = {
        {0, 0.5f, out, up}, {0.5f, -0.5f, out, up}, {0.5f, -0.5f, 0, -1}, {0, -0.5f, 0, -1}};
    static const SolidShape coarse = TurnedShape(profile, c_coarse.sides);
    static const SolidShape cone = WithCoarse(TurnedShape(profile, c_fine.sides), coarse);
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
    static const SolidShape disc = TurnedShape({{0, 0, 0, 1}, {0.5f, 0, 0, 1}}, c_fine.sides);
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

const SolidShape& SolidShape::Block() {
    static const SolidShape block = [] {
        constexpr float c_edge = 0.12f, c_flat = 0.5f - c_edge;
        SolidShape shape;
        // Four corners for each face; between them strips and small corners that the light goes round.
        const auto corner = [&](int axis, const Vector3& signs) {
            Vector3 point = signs * c_flat, normal;
            point[axis] = signs[axis] * 0.5f;
            normal[axis] = signs[axis];
            for (size_t i = 0; i < shape.points.size(); ++i) {
                if ((shape.points[i] - point).SqrMagnitude() < 1e-6f) return uint32_t(i);
            }
            shape.points.push_back(point);
            shape.normals.push_back(normal);
            return uint32_t(shape.points.size() - 1);
        };
        const auto triangle = [&](uint32_t a, uint32_t b, uint32_t c) {
            const auto &p = shape.points[a], &q = shape.points[b], &r = shape.points[c];
            if (Vector3::Dot(Vector3::Cross(q - p, r - p), p + q + r) < 0) std::swap(b, c);
            for (const auto i : {a, b, c}) shape.triangles.push_back(i);
        };
        for (int axis = 0; axis < 3; ++axis) {
            const int u = (axis + 1) % 3, v = (axis + 2) % 3;
            for (const float side : {-1.0f, 1.0f}) {
                const auto at = [&](float a, float b) {
                    Vector3 signs;
                    signs[axis] = side, signs[u] = a, signs[v] = b;
                    return signs;
                };
                const uint32_t a = corner(axis, at(-1, -1)), b = corner(axis, at(1, -1)),
                               c = corner(axis, at(1, 1)), d = corner(axis, at(-1, 1));
                triangle(a, b, c), triangle(a, c, d);
                for (const float next : {-1.0f, 1.0f}) {  // the edge to the face along u
                    const uint32_t e = corner(axis, at(next, -1)), f = corner(axis, at(next, 1)),
                                   g = corner(u, at(next, -1)), h = corner(u, at(next, 1));
                    triangle(e, f, h), triangle(e, h, g);
                    if (axis == 0) {
                        triangle(e, g, corner(v, at(next, -1)));
                        triangle(f, h, corner(v, at(next, 1)));
                    }
                }
            }
        }
        return WithCoarse(Measured(std::move(shape)), Box(), 18);
    }();
    return block;
}

const SolidShape& SolidShape::Ground() {
    static const SolidShape ground = [] {
        constexpr int c_cells = 6;
        SolidShape shape;
        for (int z = 0; z <= c_cells; ++z) {
            for (int x = 0; x <= c_cells; ++x) {
                shape.points.push_back({float(x) / c_cells - 0.5f, 0, float(z) / c_cells - 0.5f});
                shape.normals.push_back(Vector3::Up);
                if (x == c_cells || z == c_cells) continue;
                const int a = z * (c_cells + 1) + x, b = a + c_cells + 1;
                for (const int i : {a, b, b + 1, a, b + 1, a + 1}) shape.triangles.push_back(uint32_t(i));
            }
        }
        shape.isMottled = true;
        return Measured(std::move(shape));
    }();
    return ground;
}

const SolidShape& SolidShape::Shade() {
    static const SolidShape shade = Spot(1, 0);
    return shade;
}
const SolidShape& SolidShape::Patch() {
    static const SolidShape patch = Spot(5, 0);
    return patch;
}
const SolidShape& SolidShape::SquarePatch() {
    static const SolidShape patch = Spot(1.6f, 0.7f);
    return patch;
}

SolidShape SolidShape::Turned(const std::vector<Vector2>& profile, int sides) {
    constexpr float c_softest = 0.64f;  // the cosine of the sharpest turn that looks round
    std::vector<Profile> rings;
    const auto facing = [&](size_t i) {  // of the stretch from one point to the next
        const Vector2 way = profile[i + 1] - profile[i];
        return Vector2{-way.y, way.x}.Normalized();
    };
    for (size_t i = 0; i < profile.size(); ++i) {
        const Vector2 above = facing(i > 0 ? i - 1 : 0), below = facing(i + 1 < profile.size() ? i : i - 1);
        const auto add = [&](Vector2 normal) {
            rings.push_back({profile[i].x, profile[i].y, normal.x, normal.y});
        };
        if (Vector2::Dot(above, below) > c_softest) {
            add((above + below).Normalized());
        } else {
            add(above);
            add(below);
        }
    }
    return TurnedShape(rings, sides);
}

SolidShape SolidShape::Sawn(const std::vector<Vector2>& outline) {
    SolidShape shape;
    Vector2 middle;
    for (const Vector2& point : outline) middle += point / float(outline.size());
    const auto add = [&](const Vector2& a, float az, const Vector2& b, float bz, const Vector2& c, float cz,
                         const Vector3& normal) {
        for (const Vector3& point : {Vector3{a.x, a.y, az}, Vector3{b.x, b.y, bz}, Vector3{c.x, c.y, cz}}) {
            shape.triangles.push_back(uint32_t(shape.points.size()));
            shape.points.push_back(point);
            shape.normals.push_back(normal);
        }
    };
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vector2 a = outline[i], b = outline[(i + 1) % outline.size()];
        area += a.x * b.y - a.y * b.x;
    }
    for (size_t i = 0; i < outline.size(); ++i) {
        Vector2 a = outline[i], b = outline[(i + 1) % outline.size()];
        if (area > 0) std::swap(a, b);  // with the clock, seen from the front
        const Vector2 way = b - a, out = Vector2{-way.y, way.x}.Normalized();
        add(middle, -0.5f, a, -0.5f, b, -0.5f, Vector3::Back);
        add(middle, 0.5f, b, 0.5f, a, 0.5f, Vector3::Forward);
        add(a, -0.5f, a, 0.5f, b, 0.5f, {out.x, out.y, 0});
        add(a, -0.5f, b, 0.5f, b, -0.5f, {out.x, out.y, 0});
    }
    return Measured(std::move(shape));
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
    return Measured(std::move(shape));
}

}  // namespace platform
