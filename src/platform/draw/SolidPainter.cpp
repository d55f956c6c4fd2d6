#include "platform/draw/SolidPainter.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "platform/draw/Bitmap.h"
#include "platform/draw/Scan.h"
#include "platform/draw/SolidShape.h"

namespace platform {

namespace {

constexpr float c_brightest = 63;  // the last shade
constexpr float c_leastW = 1e-5f;
constexpr float c_smallUnit = 40;  // pixels

using Floats = float __attribute__((vector_size(16)));
using Ints = int32_t __attribute__((vector_size(16)));

template <class T, class From>
T LoadFour(const From* from) {
    T four;
    std::memcpy(&four, from, sizeof four);
    return four;
}

}  // namespace

Matrix4x4 PerspectiveProjection(float fieldOfView, float aspect, float near, float far) {
    const float up = 1 / std::tan(fieldOfView * Maths::Deg2Rad / 2);
    return {{{up / aspect, 0, 0, 0},
             {0, up, 0, 0},
             {0, 0, -near / (far - near), near * far / (far - near)},
             {0, 0, 1, 0}}};
}

Matrix4x4 OrthographicProjection(float halfHeight, float aspect, float near, float far) {
    return {{{1 / (halfHeight * aspect), 0, 0, 0},
             {0, 1 / halfHeight, 0, 0},
             {0, 0, -1 / (far - near), far / (far - near)},
             {0, 0, 0, 1}}};
}

void SolidPainter::Begin(Bitmap& target, const Matrix4x4& worldToPicture, const SolidLight& light) {
    Begin(target, {0, 0, float(target.Width()), float(target.Height())}, worldToPicture, light);
}

void SolidPainter::Begin(Bitmap& target, const Rect& viewport, const Matrix4x4& worldToPicture,
                         const SolidLight& light) {
    _target = &target;
    _viewport = viewport;
    _left = std::clamp(FirstPixel(viewport.x), 0, target.Width());
    _top = std::clamp(FirstPixel(viewport.y), 0, target.Height());
    _right = std::clamp(FirstPixel(viewport.x + viewport.width), _left, target.Width());
    _bottom = std::clamp(FirstPixel(viewport.y + viewport.height), _top, target.Height());
    _worldToPicture = worldToPicture;
    _light = light;
    _light.direction = light.direction.Normalized();
    _depths.assign(size_t(target.Width()) * target.Height(), 0.0f);
}

// Whether one unit of a shape takes few pixels.
bool SolidPainter::IsSmall(const Matrix4x4& toPicture) const {
    const auto& up = toPicture.m[1];
    const float unit = std::max({std::abs(up[0]), std::abs(up[1]), std::abs(up[2])}) * _viewport.height / 2;
    return unit < c_smallUnit * toPicture.m[3][3];
}

SolidPainter::Corner SolidPainter::ToPicture(const Vector4& clip, float light) const {
    const float share = 0.5f / clip.w;
    return {_viewport.x + _viewport.width * (0.5f + clip.x * share),
            _viewport.y + _viewport.height * (0.5f - clip.y * share), clip.z / clip.w, light};
}

void SolidPainter::Draw(const SolidShape& wanted, const Matrix4x4& placement, const Color& color) {
    if (!_target || color.a <= 0) return;
    const Matrix4x4 toPicture = _worldToPicture * placement;
    const SolidShape& shape = wanted.coarse && IsSmall(toPicture) ? *wanted.coarse : wanted;
    const auto column = [&](int i) {
        return Vector3{placement.m[0][i], placement.m[1][i], placement.m[2][i]};
    };
    // Normals turn with the planes that they stand on, also where the scale is uneven.
    const Vector3 x = Vector3::Cross(column(1), column(2)), y = Vector3::Cross(column(2), column(0)),
                  z = Vector3::Cross(column(0), column(1));
    _isMirrored = Vector3::Dot(column(0), x) < 0;
    const float sign = _isMirrored ? -1.0f : 1.0f;

    _projected.resize(shape.points.size());
    int outsideAll = ~0;
    for (size_t i = 0; i < shape.points.size(); ++i) {
        const Vector3 &point = shape.points[i], &n = shape.normals[i];
        const Vector4 clip = toPicture * Vector4{point.x, point.y, point.z, 1};
        const Vector3 normal = (x * n.x + y * n.y + z * n.z) * sign;
        const float towards = -Vector3::Dot(normal, _light.direction) / std::max(normal.Magnitude(), 1e-12f);
        // A little light comes round the corner, so that no side is flat.
        const float light =
            std::clamp(shape.isTwoSided ? std::abs(towards) : towards * 0.85f + 0.15f, 0.0f, 1.0f);
        _projected[i] = {clip, light * c_brightest, {}};
        const bool isBehind = clip.z > clip.w || clip.w < c_leastW;
        if (!isBehind) _projected[i].corner = ToPicture(clip, light * c_brightest);
        outsideAll &= int(clip.x < -clip.w) | int(clip.x > clip.w) << 1 | int(clip.y < -clip.w) << 2 |
                      int(clip.y > clip.w) << 3 | int(isBehind) << 4 | int(clip.z < 0) << 5;
    }
    if (outsideAll != 0) return;

    const Color shadow = shape.isShining ? color : color * _light.ambient;
    const Color lit = shape.isShining ? color : color * (_light.ambient + _light.color * 0.57f);
    for (int i = 0; i < 64; ++i) {
        _shades[i] = ToPixel(Color::Lerp(shadow, lit, float(i) / c_brightest).WithAlpha(color.a));
    }
    _isOpaque = color.a >= 1;
    for (size_t i = 0; i + 2 < shape.triangles.size(); i += 3) {
        DrawClipped(_projected[shape.triangles[i]], _projected[shape.triangles[i + 1]],
                    _projected[shape.triangles[i + 2]], shape.isTwoSided);
    }
}

// Cuts off what lies before the near plane.
void SolidPainter::DrawClipped(const Projected& a, const Projected& b, const Projected& c, bool isTwoSided) {
    const auto room = [](const Projected& p) { return std::min(p.clip.w - p.clip.z, p.clip.w - c_leastW); };
    const Projected* const corners[] = {&a, &b, &c};
    const float rooms[] = {room(a), room(b), room(c)};
    if (rooms[0] >= 0 && rooms[1] >= 0 && rooms[2] >= 0)
        return DrawTriangle(a.corner, b.corner, c.corner, isTwoSided);
    if (rooms[0] < 0 && rooms[1] < 0 && rooms[2] < 0) return;

    Corner cut[4];
    int count = 0;
    for (int i = 0; i < 3; ++i) {
        const int next = (i + 1) % 3;
        if (rooms[i] >= 0) cut[count++] = corners[i]->corner;
        if ((rooms[i] >= 0) == (rooms[next] >= 0)) continue;
        const float share = rooms[i] / (rooms[i] - rooms[next]);
        const Vector4 &from = corners[i]->clip, &to = corners[next]->clip;
        const auto between = [&](float f, float t) { return f + (t - f) * share; };
        const Vector4 clip{between(from.x, to.x), between(from.y, to.y), between(from.z, to.z),
                           std::max(between(from.w, to.w), c_leastW)};
        cut[count++] = ToPicture(clip, between(corners[i]->light, corners[next]->light));
    }
    for (int i = 2; i < count; ++i) DrawTriangle(cut[0], cut[i - 1], cut[i], isTwoSided);
}

void SolidPainter::DrawTriangle(const Corner& a, const Corner& b, const Corner& c, bool isTwoSided) {
    const Vector2 toB{b.x - a.x, b.y - a.y}, toC{c.x - a.x, c.y - a.y};
    const float area = toB.x * toC.y - toB.y * toC.x;  // positive for corners that go round with the clock
    if (!(std::abs(area) > 0) || !std::isfinite(area)) return;
    if (!isTwoSided && (area < 0) != _isMirrored) return;

    const auto perX = [&](float atB, float atC) { return (atB * toC.y - atC * toB.y) / area; };
    const auto perY = [&](float atB, float atC) { return (atC * toB.x - atB * toC.x) / area; };
    const float depthX = perX(b.depth - a.depth, c.depth - a.depth),
                depthY = perY(b.depth - a.depth, c.depth - a.depth);
    const float lightX = perX(b.light - a.light, c.light - a.light),
                lightY = perY(b.light - a.light, c.light - a.light);
    const Floats steps = {0, 1, 2, 3};

    ScanTriangle({a.x, a.y}, {b.x, b.y}, {c.x, c.y}, _top, _bottom, [&](int y, int left, int right) {
        left = std::max(left, _left);
        right = std::min(right, _right);
        if (left >= right) return;
        Pixel* pixels = _target->Row(y);
        float* depths = _depths.data() + size_t(y) * _target->Width();
        const float fromX = float(left) + 0.5f - a.x, fromY = float(y) + 0.5f - a.y;
        float depth = a.depth + fromX * depthX + fromY * depthY,
              light = a.light + fromX * lightX + fromY * lightY;
        const auto shade = [&](float value) { return _shades[int(std::clamp(value, 0.0f, c_brightest))]; };

        const auto shadesOf = [&](Floats values) {
            const Floats least = {}, most = least + c_brightest;
            const Ints numbers = __builtin_convertvector(
                __builtin_elementwise_min(__builtin_elementwise_max(values, least), most), Ints);
            return Ints{int32_t(_shades[numbers[0]]), int32_t(_shades[numbers[1]]),
                        int32_t(_shades[numbers[2]]), int32_t(_shades[numbers[3]])};
        };

        int x = left;
        for (; _isOpaque && x + 4 <= right; x += 4, depth += 4 * depthX, light += 4 * lightX) {
            const Floats there = LoadFour<Floats>(depths + x), here = depth + steps * depthX;
            const Ints isNearer = here > there;
            if (!(isNearer[0] | isNearer[1] | isNearer[2] | isNearer[3])) continue;
            const Ints colors = shadesOf(light + steps * lightX);
            const Ints mixed = (colors & isNearer) | (LoadFour<Ints>(pixels + x) & ~isNearer);
            const Ints kept =
                (reinterpret_cast<Ints>(here) & isNearer) | (reinterpret_cast<Ints>(there) & ~isNearer);
            std::memcpy(pixels + x, &mixed, sizeof mixed);
            std::memcpy(depths + x, &kept, sizeof kept);
        }
        for (; x < right; ++x, depth += depthX, light += lightX) {
            if (depth <= depths[x]) continue;
            const Pixel color = shade(light);
            if (_isOpaque) {
                pixels[x] = color;
                depths[x] = depth;
            } else {
                FillSpan(pixels + x, color, 1, BlendMode::Normal);
            }
        }
    });
}

}  // namespace platform
