#include "platform/draw/SolidShape.h"

#include <algorithm>
#include <cmath>
#include <deque>

namespace platform {

namespace {

struct Detail {
    int sides;
    int rings;  // of half a sphere
};
constexpr Detail c_finest{40, 10}, c_fine{20, 6}, c_coarse{8, 3}, c_tiny{6, 2};
constexpr float c_softest = 0.64f;  // the cosine of the sharpest turn that looks round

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
    if (shape.points.empty()) return shape;
    Vector3 min = shape.points[0], max = min;
    for (const Vector3& point : shape.points) {
        shape.radius = std::max(shape.radius, point.Magnitude());
        min = Vector3::Min(min, point);
        max = Vector3::Max(max, point);
    }
    shape.box = Bounds::FromMinMax(min, max);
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
    spot.box = Bounds::FromSize({}, {1, 0, 1});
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

constexpr float c_nearby = 130;  // pixels across, where twenty sides are seen
SolidShape WithCoarse(SolidShape shape, const SolidShape& coarse, float below = 45) {
    shape.coarse = &coarse;
    shape.coarseBelow = below;
    return shape;
}
SolidShape ForNearby(SolidShape shape, const SolidShape& coarse) {
    shape.isForNearby = true;
    return WithCoarse(std::move(shape), coarse, c_nearby);
}
SolidShape TurnedInSteps(const std::vector<Profile>& profile) {
    static std::deque<SolidShape> others;
    const SolidShape& coarse = others.emplace_back(TurnedShape(profile, c_coarse.sides));
    const SolidShape& fine = others.emplace_back(WithCoarse(TurnedShape(profile, c_fine.sides), coarse));
    return ForNearby(TurnedShape(profile, c_finest.sides), fine);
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
                            fine = WithCoarse(RoundShape(0.5f, c_fine), coarse),
                            capsule = ForNearby(RoundShape(0.5f, c_finest), fine);
    return capsule;
}

const SolidShape& SolidShape::Cylinder() {
    static const std::vector<Profile> profile = {{0, 1, 0, 1},     {0.5f, 1, 0, 1},   {0.5f, 1, 1, 0},
                                                 {0.5f, -1, 1, 0}, {0.5f, -1, 0, -1}, {0, -1, 0, -1}};
    static const SolidShape cylinder = TurnedInSteps(profile);
    return cylinder;
}

const SolidShape& SolidShape::Cone() {
    const float out = 2 / std::sqrt(5.0f), up = 1 / std::sqrt(5.0f);
    static const std::vector<Profile> profile = {
        {0, 0.5f, out, up}, {0.5f, -0.5f, out, up}, {0.5f, -0.5f, 0, -1}, {0, -0.5f, 0, -1}};
    static const SolidShape cone = TurnedInSteps(profile);
    return cone;
}

const SolidShape& SolidShape::Plane() {
    static const SolidShape plane = [] {
        SolidShape shape;
        AddFace(shape, Vector3::Zero, Vector3::Right * 5, Vector3::Forward * 5, Vector3::Up);
        return Measured(std::move(shape));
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
        return Measured(std::move(shape));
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
        const bool isEnd = i == 0 || i + 1 == profile.size();
        if (isEnd && profile[i].x == 0 && std::abs(above.y) > c_softest) {
            add({0, above.y > 0 ? 1.0f : -1.0f});  // round also on the axis
        } else if (Vector2::Dot(above, below) > c_softest) {
            add((above + below).Normalized());
        } else {
            add(above);
            add(below);
        }
    }
    return TurnedShape(rings, sides);
}

std::vector<Vector2> SolidShape::Curved(const std::vector<Vector2>& line, bool isClosed) {
    constexpr int c_steps = 4;
    std::vector<Vector2> curved;
    const size_t count = line.size();
    for (size_t i = 0; i < count; ++i) {
        const Vector2 &here = line[i], &last = line[(i + count - 1) % count], &next = line[(i + 1) % count];
        const bool isEnd = !isClosed && (i == 0 || i + 1 == count);
        if (isEnd || Vector2::Dot((here - last).Normalized(), (next - here).Normalized()) <= c_softest) {
            curved.push_back(here);
            continue;
        }
        // From the middle of one side to the middle of the other.
        const Vector2 from = (last + here) / 2, to = (here + next) / 2;
        for (int step = 0; step < c_steps; ++step) {
            const float t = (float(step) + 0.5f) / c_steps;
            curved.push_back(from * ((1 - t) * (1 - t)) + here * (2 * t * (1 - t)) + to * (t * t));
        }
    }
    return curved;
}

SolidShape SolidShape::Sawn(const std::vector<Vector2>& points, float rounding) {
    SolidShape shape;
    std::vector<Vector2> outline = points;
    const size_t count = outline.size();
    const auto after = [&](size_t i) { return i + 1 == count ? 0 : i + 1; };
    Vector2 middle;
    float area = 0;
    for (size_t i = 0; i < count; ++i) {
        const Vector2 a = outline[i], b = outline[after(i)];
        middle += a / float(count);
        area += a.x * b.y - a.y * b.x;
    }
    if (area > 0) std::ranges::reverse(outline);  // with the clock, seen from the front

    // Where each side faces, and each corner seen from both of its sides.
    std::vector<Vector2> facing(count), starts(count), ends(count), inner(count);
    for (size_t i = 0; i < count; ++i) {
        const Vector2 way = outline[after(i)] - outline[i];
        facing[i] = Vector2{-way.y, way.x}.Normalized();
        rounding = std::min(rounding, Vector2::Dot(outline[i] - middle, facing[i]) * 0.4f);
    }
    rounding = std::max(rounding, 0.0f);
    for (size_t i = 0; i < count; ++i) {
        const size_t next = after(i);
        const Vector2 both = (facing[i] + facing[next]).Normalized();
        const bool isSoft = Vector2::Dot(facing[i], facing[next]) > c_softest;
        ends[i] = isSoft ? both : facing[i];
        starts[next] = isSoft ? both : facing[next];
        inner[next] = outline[next] - both * (rounding / std::max(Vector2::Dot(both, facing[i]), 0.4f));
    }

    struct Corner {
        Vector2 at;
        float z;
        Vector3 normal;
    };
    const auto add = [&](const Corner& a, const Corner& b, const Corner& c) {
        for (const Corner* corner : {&a, &b, &c}) {
            shape.triangles.push_back(uint32_t(shape.points.size()));
            shape.points.push_back({corner->at.x, corner->at.y, corner->z});
            shape.normals.push_back(corner->normal);
        }
    };
    const float side = rounding > 0 ? 0.2f : 0.5f;
    for (size_t i = 0; i < count; ++i) {
        const size_t next = after(i);
        const Vector3 start{starts[i].x, starts[i].y, 0}, end{ends[i].x, ends[i].y, 0};
        const Corner front{outline[i], -side, start}, back{outline[i], side, start};
        const Corner nextFront{outline[next], -side, end}, nextBack{outline[next], side, end};
        const Corner top{inner[i], -0.5f, Vector3::Back}, nextTop{inner[next], -0.5f, Vector3::Back};
        const Corner bottom{inner[i], 0.5f, Vector3::Forward},
            nextBottom{inner[next], 0.5f, Vector3::Forward};
        add({middle, -0.5f, Vector3::Back}, top, nextTop);
        add({middle, 0.5f, Vector3::Forward}, nextBottom, bottom);
        add(front, back, nextBack);
        add(front, nextBack, nextFront);
        if (rounding == 0) continue;
        add(top, front, nextFront);
        add(top, nextFront, nextTop);
        add(back, bottom, nextBottom);
        add(back, nextBottom, nextBack);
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
