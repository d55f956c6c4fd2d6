#include "platform/draw/SolidPainter.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <deque>
#include <tuple>
#include <utility>

#include "platform/card/Card.h"
#include "platform/draw/Bitmap.h"
#include "platform/draw/PaintQueue.h"
#include "platform/draw/Scan.h"
#include "platform/draw/SolidShape.h"
#include "platform/draw/Texture.h"

namespace platform {

// Vectors never cross a call to another library, so how a processor passes them is no concern.
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wpsabi"

namespace {

constexpr int c_group = 8;  // pixels that are drawn together
using Floats = float __attribute__((vector_size(4 * c_group)));
using Ints = int32_t __attribute__((vector_size(4 * c_group)));
using Pixels = Pixel __attribute__((vector_size(4 * c_group)));
using Shorts = uint16_t __attribute__((vector_size(4 * c_group)));
constexpr Ints c_places{0, 1, 2, 3, 4, 5, 6, 7};

template <class T, class From>
T LoadGroup(const From* from) {
    T group;
    std::memcpy(&group, from, sizeof group);
    return group;
}

constexpr float c_leastW = 1e-5f;

// How bright a side is: between the shadow's colour at 0 and the full one at 1.
// The card's shaders say the same.
constexpr float c_evenLight = 0.6f, c_sunLight = 0.54f;
constexpr float c_dimming = 0.1f;  // for each unit nearer to the ground, below two
// Where the sun falls straight onto something round, it gleams: from this brightness on towards white.
constexpr float c_gleamFrom = 256, c_gleam = 5;
// The line round things. How much of it lies on a pixel, of 256 parts, follows from the edges around, of
// which a straight one counts 128 on its pixels and 64 beside them.
constexpr Pixel c_ink = 0xff2e1510;
struct Line {
    int perEdge, perSquare;  // of 16384 parts
    int most;
};
// Twice as wide when it is seen.
constexpr Line c_fineLine{0, 200, 210}, c_boldLine{47 << 10, 0, 225}, c_halvedLine{0, 130, 140};
// Sides that turn away from the eye catch some of the sky.
template <class T>
T RimLight(T away) {
    const T square = away * away;
    return square * square * 0.3f;
}

// One of a point's four numbers after the transform.
float Along(const float (&row)[4], const Vector3& point) {
    return row[0] * point.x + row[1] * point.y + row[2] * point.z + row[3];
}
Vector4 Transformed(const Matrix4x4& transform, const Vector3& point) {
    const auto& m = transform.m;
    return {Along(m[0], point), Along(m[1], point), Along(m[2], point), Along(m[3], point)};
}

// Lighter and darker spots some units wide, the same at the same place.
float Mottling(float x, float z) {
    return std::sin(x * 0.55f + 1.7f * std::sin(z * 0.31f)) *
               std::sin(z * 0.62f + 1.3f * std::sin(x * 0.27f)) +
           0.5f * std::sin(x * 1.9f + z * 0.7f) * std::sin(z * 2.1f - x * 0.9f);
}

// Each part of four colours times a share of 256 parts.
Pixels Scaled(Pixels colors, Pixels shares) {
    const Pixels halves = Pixels{} + 0xff00ff;
    const auto both = reinterpret_cast<Shorts>(shares | shares << 16);
    const auto times = [&](Pixels parts) {
        return reinterpret_cast<Pixels>(reinterpret_cast<Shorts>(parts) * both);
    };
    return ((times(colors & halves) >> 8) & halves) | (times((colors >> 8) & halves) & ~halves);
}
Pixels Scaled(Pixels colors, Floats shares) {
    const Floats least = {}, most = least + 256;
    return Scaled(colors,
                  (Pixels) __builtin_convertvector(
                      __builtin_elementwise_min(__builtin_elementwise_max(shares, least), most), Ints));
}
// Colours multiplied by their alpha over others.
Pixels Over(Pixels below, Pixels colors) { return colors + Scaled(below, 256 - (colors >> 24)); }

// Calls draw(first, ahead, mask) for each group of a row's pixels, with their distances from the left one. Of
// the last group only those in the mask belong to it.
template <class Draw>
void EachGroup(int left, int right, int width, Draw&& draw) {
    constexpr Floats steps = {0, 1, 2, 3, 4, 5, 6, 7};
    int x = left;
    for (Floats ahead = steps; x + c_group <= right; x += c_group, ahead += c_group) draw(x, ahead, ~Ints{});
    if (x >= right) return;
    const int first = std::min(x, width - c_group);
    const Ints places = c_places + first;
    draw(first, steps + float(first - left), (places >= x) & (places < right));
}
bool IsNone(Ints mask) { return __builtin_reduce_or(mask) == 0; }

// How clearly something nearer begins beside the pixels of a row, from 0 to 16.
class EdgeRow {
public:
    void Begin(int width) {
        _edges.assign(size_t(width) + 2 * c_margin + c_group, 0);
        _touched.assign(size_t(width) / (64 * c_group) + 2, 0);  // with those before and behind the row
        _found.clear();
    }
    void Clear() {
        for (const int group : _found) Put(group, {});
        _found.clear();
        std::ranges::fill(_touched, 0);
    }
    void Add(int group, Ints edges) {
        Put(group, edges);
        _found.push_back(group);
        for (int i = group - (edges[0] != 0); i <= group + (edges[c_group - 1] != 0); ++i)
            _touched[size_t(i + 1) / 64] |= uint64_t(1) << (i + 1) % 64;
    }
    // Groups that lie on an edge or beside one, each a bit; the first one is that before the row.
    const std::vector<uint64_t>& Touched() const { return _touched; }
    // For a group: how much of an edge lies on them, twice, and beside them.
    Ints Around(int x) const {
        const int32_t* edges = _edges.data() + x + c_margin;
        return LoadGroup<Ints>(edges - 1) + 2 * LoadGroup<Ints>(edges) + LoadGroup<Ints>(edges + 1);
    }

private:
    static constexpr int c_margin = c_group;
    void Put(int group, Ints edges) {
        std::memcpy(_edges.data() + group * c_group + c_margin, &edges, sizeof edges);
    }

    std::vector<int32_t> _edges;
    std::vector<int> _found;
    std::vector<uint64_t> _touched;
};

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
    _onCard = {};
    _pixels = target.Row(0);
    _width = target.Width();
    Begin({viewport, worldToPicture, light}, target.Height());
    _queue = PaintQueue::Of(target);
    if (_queue && _queue->IsWhole()) return KeepView({viewport, worldToPicture, light});
    _queue = nullptr;
    PaintQueue::DrawNow(target);
    _ownTop = 0;
    _ownBottom = target.Height();
    _depthTop = 0;
    _depths.assign(size_t(_width) * target.Height() + 2 * c_margin, 0.0f);
}

void SolidPainter::Begin(const View& view, int height) {
    const Rect& viewport = view.viewport;
    _viewport = viewport;
    _left = std::clamp(FirstPixel(viewport.x), 0, _width);
    _top = std::clamp(FirstPixel(viewport.y), 0, height);
    _right = std::clamp(FirstPixel(viewport.x + viewport.width), _left, _width);
    if (_width < c_group) _right = _left;  // a whole one is drawn at a time
    _bottom = std::clamp(FirstPixel(viewport.y + viewport.height), _top, height);
    _worldToPicture = view.worldToPicture;
    SetLight(view.light);
}

void SolidPainter::SetLight(const SolidLight& light) {
    _light = light;
    _light.direction = light.direction.Normalized();
    const auto& depth = _worldToPicture.m[2];  // it grows towards the eye
    _towardsEye = Vector3{depth[0], depth[1], depth[2]}.Normalized();
    const auto& up = _worldToPicture.m[1];
    _pixelsOfUnit = Vector3{up[0], up[1], up[2]}.Magnitude() * _viewport.height / 2;
}

// For as long as the queue lives.
void SolidPainter::KeepView(const View& view) {
    static std::deque<View> views;
    static uint32_t queue = 0;
    if (std::exchange(queue, PaintQueue::Current()) != PaintQueue::Current()) views.clear();
    _view = &views.emplace_back(view);
    _viewHash = PaintQueue::HashOf(_view, sizeof view);
}

void SolidPainter::BeginRows(Pixel* pixels, int width, const View& view, const PixelArea& rows) {
    if (view.background != 0) return BeginHalvedRows(width, view, rows);
    _firstRow = 0;
    _pixels = pixels;
    _width = width;
    Begin(view, rows.bottom + c_rowsAround);
    _ownTop = rows.top;
    _ownBottom = rows.bottom;
    _top = std::max(_top, rows.top - c_rowsAround);
    _left = std::max(_left, rows.left - c_columnsAround);
    _right = std::max(std::min(_right, rows.right + c_columnsAround), _left);
    _depthTop = _top;
    _depths.assign(size_t(_width) * (_bottom - _top) + 2 * c_margin, 0.0f);
    _unseen.resize(size_t(_width));
}

// With those beside them, of which some colour comes into the outermost ones.
void SolidPainter::BeginHalvedRows(int width, const View& view, const PixelArea& rows) {
    const Rect& whole = view.viewport;
    const View half{
        {whole.x / 2, whole.y / 2, whole.width / 2, whole.height / 2}, view.worldToPicture, view.light};
    const int left = rows.left / 2 - 1, top = std::max(rows.top / 2 - 1, 0), right = (rows.right + 1) / 2 + 1,
              bottom = (rows.bottom + 1) / 2 + 1;
    width = (width + 1) / 2;
    _halved.assign(size_t(width) * size_t(bottom - top), view.background);
    BeginRows(_halved.data(), width, half, {left, top, right, bottom});
    _firstRow = top;
}

// Each pixel's colour lies between those of the nearest four.
void SolidPainter::Enlarge(Painter& painter) const {
    const PixelArea& to = painter._clip;
    const int first = to.left / 2, last = _right - 1;
    // A quarter of the way from some colours to others, rounded once up and once down.
    const auto towards = [](Pixels from, Pixels other) {
        const Pixels low = Pixels{} + 0x7f7f7f7f, middle = (from | other) - (((from ^ other) >> 1) & low);
        return (from & middle) + (((from ^ middle) >> 1) & low);
    };
    static thread_local std::vector<Pixel> row, wide;
    row.resize(size_t(_width + 2 * c_group));
    wide.resize(size_t(2 * _width + 2 * c_group));
    for (int y = to.top; y < to.bottom; ++y) {
        const auto rowAt = [&](int place) {
            const int row = std::clamp(place, std::max(_ownTop, _top), std::min(_ownBottom, _bottom) - 1);
            return _pixels + size_t(row - _firstRow) * _width;
        };
        const Pixel *near = rowAt(y / 2), *other = rowAt(y / 2 + (y % 2 == 0 ? -1 : 1));
        Pixel* between = row.data() + 1;
        for (int x = std::max(first - 1, 0); x <= last; x += c_group) {
            const int from = std::min(x, _width - c_group);
            const Pixels mixed = towards(LoadGroup<Pixels>(near + from), LoadGroup<Pixels>(other + from));
            std::memcpy(between + from, &mixed, sizeof mixed);
        }
        if (first <= _left) between[first - 1] = between[first];
        between[last + 1] = between[last];
        for (int x = first; 2 * x < to.right; x += c_group) {
            const Pixels here = LoadGroup<Pixels>(between + x),
                         before = towards(here, LoadGroup<Pixels>(between + x - 1)),
                         behind = towards(here, LoadGroup<Pixels>(between + x + 1));
            const Pixels pairs[] = {__builtin_shufflevector(before, behind, 0, 8, 1, 9, 2, 10, 3, 11),
                                    __builtin_shufflevector(before, behind, 4, 12, 5, 13, 6, 14, 7, 15)};
            std::memcpy(wide.data() + 2 * x, pairs, sizeof pairs);
        }
        std::copy(wide.data() + to.left, wide.data() + to.right, painter.At(to.left, y));
    }
}

// On each thread that draws rows, one painter that goes on as long as the shapes belong to the same view.
SolidPainter& SolidPainter::OfRows(const Painter& painter, const View& view) {
    static thread_local SolidPainter own;
    static thread_local std::tuple<uint32_t, int, int> rows;
    const std::tuple wanted(PaintQueue::Drawing(), painter._clip.top, painter._clip.left);
    if (own._view != &view || rows != wanted) {
        own.BeginRows(painter._pixels, painter._pitch, view, painter._clip);
        own._view = &view;
        rows = wanted;
    }
    return own;
}

// What was drawn before it needn't be.
struct SolidPainter::CoverStep {
    void Draw(Painter&) const {}
};

struct SolidPainter::ShapeStep {
    uint64_t viewHash;
    const SolidShape* shape;
    const Vector3* points;  // another shape may lie in the memory of one that is gone
    Matrix4x4 placement;
    Color color;
    float glow;
    int count;
    static constexpr size_t c_comparedSize = 24 + 64 + 16 + 8;
    const View* view;

    void Draw(Painter& painter) const { OfRows(painter, *view).Draw(*shape, placement, color, glow); }
};

struct SolidPainter::EnlargeStep {
    uint64_t viewHash;
    static constexpr size_t c_comparedSize = 8;
    const View* view;

    void Draw(Painter& painter) const { OfRows(painter, *view).Enlarge(painter); }
};

struct SolidPainter::EdgeStep {
    uint64_t viewHash;
    int64_t isBold;
    static constexpr size_t c_comparedSize = 16;
    const View* view;

    void Draw(Painter& painter) const { OfRows(painter, *view).DrawEdges(isBold != 0); }
};

void SolidPainter::Halve(const Color& background) {
    if (!_queue || _width < 2 * c_group) return;
    View view = *_view;
    view.background = ToPixel(background.WithAlpha(1));
    KeepView(view);
    const PixelArea all{_left, _top, _right, _bottom};
    _queue->Add(CoverStep{}, all, all, BlendMode::Normal, all);
    _queue->BeginHalved();
}

void SolidPainter::End() {
    if (!_queue || _view->background == 0) return;
    const PixelArea all{_left, _top, _right, _bottom};
    _queue->Add(EnlargeStep{_viewHash, _view}, all, all, BlendMode::Normal);
}

// The pixels that it may touch with its line follow from the corners of its box.
PixelArea SolidPainter::AreaOf(const SolidShape& shape, const Matrix4x4& toPicture) const {
    const PixelArea all{_left, _top, _right, _bottom};
    if (shape.radius == 0) return all;
    const Vector3 low = shape.box.Min(), high = shape.box.Max();
    Vector2 min = Vector2::One * Maths::Infinity, max = -min;
    for (int i = 0; i < 8; ++i) {
        const Vector3 end{i & 1 ? low.x : high.x, i & 2 ? low.y : high.y, i & 4 ? low.z : high.z};
        const Vector4 clip = Transformed(toPicture, end);
        if (clip.w < c_leastW) return all;
        const Corner corner = ToPicture(clip, 0);
        min = Vector2::Min(min, {corner.x, corner.y});
        max = Vector2::Max(max, {corner.x, corner.y});
    }
    const int around = _view->background != 0 ? 2 * c_rowsAround + 4 : c_rowsAround + 1;
    return all.And({FirstPixel(min.x) - around, FirstPixel(min.y) - around, FirstPixel(max.x) + around,
                    FirstPixel(max.y) + around});
}

void SolidPainter::PutShape(const SolidShape& shape, const Matrix4x4& placement, const Matrix4x4& toPicture,
                            const Color& color, float glow) {
    const PixelArea area = AreaOf(shape, toPicture);
    if (area.IsEmpty()) return;
    const ShapeStep step{_viewHash, &shape, shape.points.data(),         placement,
                         color,     glow,   int(shape.triangles.size()), _view};
    _queue->Add(step, area, {_left, _top, _right, _bottom}, BlendMode::Normal);
}

void SolidPainter::Begin(RenderTexture& target, const Rect& viewport, const Matrix4x4& worldToPicture,
                         const SolidLight& light) {
    CardPlane* plane = target.CanvasOnCard();
    if (!plane) return Begin(target.Canvas(), viewport, worldToPicture, light);
    _pixels = nullptr;
    _queue = nullptr;
    _viewport = viewport;
    _worldToPicture = worldToPicture;
    SetLight(light);
    _onCard = CardSolids::ViewOf(*plane, viewport, worldToPicture, _light.direction, _towardsEye);
    Card::Current()->solids.Begin(_onCard);
}

// Whether a ball around the shape's origin lies beyond a border of the picture.
bool SolidPainter::IsOutside(const Matrix4x4& toPicture, float radius) {
    const auto& m = toPicture.m;
    const auto isBeyond = [&](int row, float sign) {
        const Vector3 border{m[3][0] + sign * m[row][0], m[3][1] + sign * m[row][1],
                             m[3][2] + sign * m[row][2]};
        const float room = m[3][3] + sign * m[row][3];
        return room < 0 && room * room > border.SqrMagnitude() * radius * radius;
    };
    return isBeyond(0, 1) || isBeyond(0, -1) || isBeyond(1, 1) || isBeyond(1, -1) || isBeyond(2, -1);
}

// About so many pixels a ball around the shape's origin takes.
float SolidPainter::PixelsAcross(const Matrix4x4& toPicture, float radius) const {
    const auto& up = toPicture.m[1];
    const float unit = std::max({std::abs(up[0]), std::abs(up[1]), std::abs(up[2])}) * _viewport.height / 2;
    return toPicture.m[3][3] > 0 ? 2 * radius * unit / toPicture.m[3][3] : Maths::Infinity;
}

SolidPainter::Corner SolidPainter::ToPicture(const Vector4& clip, float light) const {
    const float share = 0.5f / clip.w;
    return {_viewport.x + _viewport.width * (0.5f + clip.x * share),
            _viewport.y + _viewport.height * (0.5f - clip.y * share), clip.z / clip.w, light};
}

void SolidPainter::Draw(const SolidShape& wanted, const Matrix4x4& placement, const Color& color,
                        float glow) {
    if ((!_pixels && !_onCard.plane) || color.a <= 0) return;
    const Matrix4x4 toPicture = _worldToPicture * placement;
    if (wanted.radius > 0 && IsOutside(toPicture, wanted.radius)) return;
    if (_queue) return PutShape(wanted, placement, toPicture, color, glow);
    SetColor(color, wanted.isShining ? 1 : glow);
    const float nearness = Vector3{toPicture.m[3][0], toPicture.m[3][1], toPicture.m[3][2]}.Magnitude();
    const bool isBall = wanted.isBall && nearness * 4 < toPicture.m[3][3];
    const SolidShape* detailed = &wanted;
    const float size =
        isBall || wanted.sharpness > 0 ? Maths::Infinity : PixelsAcross(toPicture, wanted.radius);
    const bool isNearby = _pixelsOfUnit > 50 * toPicture.m[3][3];
    while (detailed->coarse && (size < detailed->coarseBelow || (detailed->isForNearby && !isNearby)))
        detailed = detailed->coarse;
    const SolidShape& shape = *detailed;
    if (_onCard.plane) {
        return Card::Current()->solids.Add(_onCard, shape, placement, _darkest, _toBrightest, _isOpaque,
                                           isBall);
    }
    if (shape.sharpness > 0) return DrawSpot(shape, toPicture);
    if (isBall) return DrawBall(placement, toPicture);
    const auto column = [&](int i) {
        return Vector3{placement.m[0][i], placement.m[1][i], placement.m[2][i]};
    };
    // Normals turn with the planes that they stand on, also where the scale is uneven.
    const Vector3 x = Vector3::Cross(column(1), column(2)), y = Vector3::Cross(column(2), column(0)),
                  z = Vector3::Cross(column(0), column(1));
    _isMirrored = Vector3::Dot(column(0), x) < 0;
    const float sign = _isMirrored ? -1.0f : 1.0f;

    // Sides are darker towards the ground, where less of the sky is seen.
    const auto lightAt = [&](const Vector3& point, const Vector3& n) {
        const Vector3 normal = ((x * n.x + y * n.y + z * n.z) * sign).Normalized();
        const float towards = -Vector3::Dot(normal, _light.direction);
        if (shape.isTwoSided) return std::abs(towards);
        float light = c_evenLight + c_sunLight * towards;
        const float height = Along(placement.m[1], point);
        if (height < 2.0f)
            light -= c_dimming * (2.0f - std::max(height, 0.0f)) * (1 - std::max(normal.y, 0.0f));
        if (shape.isMottled)
            return light + 0.09f * Mottling(Along(placement.m[0], point), Along(placement.m[2], point));
        return light + RimLight(1 - std::max(Vector3::Dot(normal, _towardsEye), 0.0f));
    };

    _projected.resize(shape.points.size());
    int outsideAll = ~0;
    for (size_t i = 0; i < shape.points.size(); ++i) {
        const Vector3& point = shape.points[i];
        Vector4 clip = Transformed(toPicture, point);
        if (shape.isMottled) clip.z *= 0.99999f;  // what lies flat on the ground hides it
        // Flat sides don't gleam.
        const float light = std::clamp(lightAt(point, shape.normals[i]), 0.0f, 1.0f) * 256;
        _projected[i] = {clip, light, {}};
        const bool isBehind = clip.z > clip.w || clip.w < c_leastW;
        if (!isBehind) _projected[i].corner = ToPicture(clip, light);
        outsideAll &= int(clip.x < -clip.w) | int(clip.x > clip.w) << 1 | int(clip.y < -clip.w) << 2 |
                      int(clip.y > clip.w) << 3 | int(isBehind) << 4 | int(clip.z < 0) << 5;
    }
    if (outsideAll != 0) return;

    for (size_t i = 0; i + 2 < shape.triangles.size(); i += 3) {
        DrawClipped(_projected[shape.triangles[i]], _projected[shape.triangles[i + 1]],
                    _projected[shape.triangles[i + 2]], shape.isTwoSided);
    }
}

// How far a point lies behind the near plane; below 0 it can't be seen.
static float BehindNearPlane(const Vector4& clip) { return std::min(clip.w - clip.z, clip.w - c_leastW); }
static Vector4 Between(const Vector4& from, const Vector4& to, float share) {
    const auto between = [&](float f, float t) { return f + (t - f) * share; };
    return {between(from.x, to.x), between(from.y, to.y), between(from.z, to.z),
            std::max(between(from.w, to.w), c_leastW)};
}

namespace {

// The way back from the picture to a spot on the ground: x and z there are quotients of what changes evenly.
class WayToSpot {
public:
    WayToSpot(const Matrix4x4& toPicture, const Rect& viewport) {
        const auto& m = toPicture.m;
        const Vector3 x{m[0][0], m[1][0], m[3][0]}, z{m[0][2], m[1][2], m[3][2]},
            middle{m[0][3], m[1][3], m[3][3]};
        const auto evenly = [&](const Vector3& way) {
            const float perX = way.x * 2 / viewport.width, perY = way.y * -2 / viewport.height;
            return Even{perX, perY, way.z - way.x + way.y - perX * viewport.x - perY * viewport.y};
        };
        const Vector3 toX = Vector3::Cross(z, middle), toZ = Vector3::Cross(middle, x),
                      toOne = Vector3::Cross(x, z);
        _size = Vector3::Dot(x, toX);
        _toX = evenly(toX * 2);
        _toZ = evenly(toZ * 2);
        _toOne = evenly(toOne);
        _toDepth = evenly((toX * m[2][0] + toZ * m[2][2] + toOne * m[2][3]) / _size);
    }
    bool IsFromEdge() const { return !(std::abs(_size) > 0); }

    // Where the pixels of a row lie: for the left one, and for each step to the right.
    struct Row {
        float x, z, depth;
        float perX, perZ, perDepth;
    };
    // Cameras stand upright, so all of a row is equally far away.
    Row RowAt(int y, int left, int right) const {
        const float px = float(left) + 0.5f, py = float(y) + 0.5f,
                    one = 1 / _toOne.At(float(left + right) / 2, py);
        return {_toX.At(px, py) * one, _toZ.At(px, py) * one, _toDepth.At(px, py),
                _toX.perX * one,       _toZ.perX * one,       _toDepth.perX};
    }

private:
    struct Even {
        float perX, perY, start;
        float At(float px, float py) const { return start + perX * px + perY * py; }
    };
    Even _toX, _toZ, _toOne, _toDepth;
    float _size;
};

// How much of a spot there is on its places, of 256 parts.
struct SpotShare {
    float core, toBorder = 1 / (1 - core), sharpness;

    Floats At(Floats x, Floats z) const {
        const Floats none = {},
                     u = __builtin_elementwise_max(__builtin_elementwise_abs(x) - core, none) * toBorder,
                     v = __builtin_elementwise_max(__builtin_elementwise_abs(z) - core, none) * toBorder;
        return (1 - u * u - v * v) * sharpness;
    }
};

}  // namespace

// The corners of a spot as they are seen. A wide one reaches beneath the eye; what lies before the near plane
// is cut off.
size_t SolidPainter::FindOutline(const Matrix4x4& toPicture, Vector2 (&outline)[8]) const {
    size_t count = 0;
    const auto add = [&](const Vector4& clip) {
        const Corner corner = ToPicture(clip, 0);
        outline[count++] = {corner.x, corner.y};
    };
    const auto cornerAt = [&](int i) {
        return Transformed(toPicture, {i == 0 || i == 3 ? -0.5f : 0.5f, 0, i < 2 ? -0.5f : 0.5f});
    };
    for (int i = 0; i < 4; ++i) {
        const Vector4 from = cornerAt(i), to = cornerAt((i + 1) % 4);
        const float room = BehindNearPlane(from), nextRoom = BehindNearPlane(to);
        if (room >= 0) add(from);
        if ((room >= 0) != (nextRoom >= 0)) add(Between(from, to, room / (room - nextRoom)));
    }
    return count;
}

void SolidPainter::DrawSpot(const SolidShape& spot, const Matrix4x4& toPicture) {
    Vector2 outline[8];
    const size_t count = FindOutline(toPicture, outline);
    const WayToSpot way(toPicture, _viewport);
    if (count < 3 || way.IsFromEdge()) return;

    const Pixel pixel =
        (Pixels{_darkest} +
         Scaled(Pixels{_toBrightest}, Floats{} + (c_evenLight - c_sunLight * _light.direction.y) * 256))[0];
    const Pixels full = Pixels{} + pixel;
    const bool isOpaque = pixel >> 24 == 255;
    const SpotShare share{.core = spot.core, .sharpness = spot.sharpness * 256};
    ScanConvex({outline, count}, _top, _bottom, [&](int y, int left, int right) {
        left = std::max(left, _left);
        right = std::min(right, _right);
        if (left >= right) return;
        Pixel* pixels = RowOf(y);
        const float* depths = DepthsOf(y);
        const auto row = way.RowAt(y, left, right);
        EachGroup(left, right, _width, [=](int first, Floats ahead, Ints mask) {
            mask &= row.depth + ahead * row.perDepth > LoadGroup<Floats>(depths + first);
            if (IsNone(mask)) return;
            const Floats shares = share.At(row.x + ahead * row.perX, row.z + ahead * row.perZ);
            mask &= shares > 0;
            if (IsNone(mask)) return;
            if (isOpaque && IsNone(~(mask & (shares >= 256)))) {
                std::memcpy(pixels + first, &full, sizeof full);
                return;
            }
            const Pixels color = Scaled(full, shares) & reinterpret_cast<Pixels>(mask),
                         mixed = Over(LoadGroup<Pixels>(pixels + first), color);
            std::memcpy(pixels + first, &mixed, sizeof mixed);
        });
    });
}

// Cuts off what lies before the near plane.
void SolidPainter::DrawClipped(const Projected& a, const Projected& b, const Projected& c, bool isTwoSided) {
    const Projected* const corners[] = {&a, &b, &c};
    const float rooms[] = {BehindNearPlane(a.clip), BehindNearPlane(b.clip), BehindNearPlane(c.clip)};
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
        const float light = corners[i]->light + (corners[next]->light - corners[i]->light) * share;
        cut[count++] = ToPicture(Between(corners[i]->clip, corners[next]->clip, share), light);
    }
    for (int i = 2; i < count; ++i) DrawTriangle(cut[0], cut[i - 1], cut[i], isTwoSided);
}

// The function gives the depths and the lights, 0 to 256, at distances from the left pixel.
template <bool canGleam>
void SolidPainter::DrawRow(int y, int left, int right, const auto& depthAndLight) {
    Pixel* pixels = RowOf(y);
    float* depths = DepthsOf(y);
    const Pixels dark = Pixels{} + _darkest, toBright = Pixels{} + _toBrightest;
    const bool isOpaque = _isOpaque;
    EachGroup(left, right, _width, [&](int first, Floats ahead, Ints mask) {
        const auto [here, light] = depthAndLight(ahead);
        const Floats there = LoadGroup<Floats>(depths + first);
        mask &= here > there;
        if (IsNone(mask)) return;
        Pixels color = dark + Scaled(toBright, light);
        if constexpr (canGleam) {
            const Floats gleam = light - c_gleamFrom;
            if (!IsNone(gleam > 0)) color += Scaled(~color, gleam * c_gleam);
        }
        if (isOpaque && IsNone(~mask)) {
            std::memcpy(pixels + first, &color, sizeof color);
            std::memcpy(depths + first, &here, sizeof here);
            return;
        }
        const Pixels isNearer = reinterpret_cast<Pixels>(mask), old = LoadGroup<Pixels>(pixels + first);
        const Pixels mixed = isOpaque ? (color & isNearer) | (old & ~isNearer) : Over(old, color & isNearer);
        std::memcpy(pixels + first, &mixed, sizeof mixed);
        if (!isOpaque) return;
        const Ints kept = (reinterpret_cast<Ints>(here) & mask) | (reinterpret_cast<Ints>(there) & ~mask);
        std::memcpy(depths + first, &kept, sizeof kept);
    });
}

// Seen from afar, a point's place in the picture, its depth and its light all change evenly with its place on
// the ball. So each pixel tells them, and no outline has corners.
void SolidPainter::DrawBall(const Matrix4x4& placement, const Matrix4x4& toPicture) {
    const auto& m = toPicture.m;
    const Corner middle = ToPicture({m[0][3], m[1][3], m[2][3], m[3][3]}, 0);
    const auto change = [&](int i) {
        const float there = m[i][3] / m[3][3];
        return Vector3{m[i][0] - there * m[3][0], m[i][1] - there * m[3][1], m[i][2] - there * m[3][2]} /
               m[3][3];
    };
    const Vector3 right = change(0) * (_viewport.width / 2), down = change(1) * (-_viewport.height / 2),
                  depth = change(2);
    Vector3 towardsEye = Vector3::Cross(right, down).Normalized();
    if (Vector3::Dot(towardsEye, depth) < 0) towardsEye = -towardsEye;
    const float rr = right.SqrMagnitude(), dd = down.SqrMagnitude(), rd = Vector3::Dot(right, down),
                area = rr * dd - rd * rd;
    if (!(area > 1e-6f)) return;
    const Vector3 perX = (right * dd - down * rd) / area, perY = (down * rr - right * rd) / area;

    Vector3 lit;
    const float dimness = c_dimming * (2 - std::clamp(placement.m[1][3], 0.0f, 2.0f));
    for (int i = 0; i < 3; ++i) {
        const Vector3 axis = Vector3{placement.m[0][i], placement.m[1][i], placement.m[2][i]}.Normalized();
        lit[i] = (dimness * axis.y - c_sunLight * Vector3::Dot(axis, _light.direction)) * 512;
    }
    const float lightX = Vector3::Dot(lit, perX), lightY = Vector3::Dot(lit, perY),
                lightOut = Vector3::Dot(lit, towardsEye);
    const float depthX = Vector3::Dot(depth, perX), depthY = Vector3::Dot(depth, perY),
                depthOut = Vector3::Dot(depth, towardsEye);
    const float xx = dd / area, xy = -rd / area, yy = rr / area, height = std::sqrt(dd) / 2;
    const bool canGleam = _isOpaque && (c_evenLight - dimness) * 256 + lit.Magnitude() / 2 > c_gleamFrom;

    const int bottom = std::min(FirstPixel(middle.y + height), _bottom);
    for (int y = std::max(FirstPixel(middle.y - height), _top); y < bottom; ++y) {
        const float v = float(y) + 0.5f - middle.y, center = middle.x - xy * v / xx;
        const float half = std::sqrt(std::max((0.25f - (yy - xy * xy / xx) * v * v) / xx, 0.0f));
        const int left = std::max(FirstPixel(center - half), _left),
                  end = std::min(FirstPixel(center + half), _right);
        if (left >= end) continue;
        const float u = float(left) + 0.5f - middle.x, room = 0.25f - yy * v * v, perU = 2 * xy * v;
        const float depthHere = middle.depth + depthY * v,
                    lightHere = (c_evenLight - dimness) * 256 + lightY * v;
        const auto depthAndLight = [=](Floats ahead) {
            const Floats x = ahead + u, none = {};
            const Floats out =
                __builtin_elementwise_sqrt(__builtin_elementwise_max(room - x * (x * xx + perU), none));
            return std::pair{depthHere + x * depthX + out * depthOut,
                             lightHere + x * lightX + out * lightOut + RimLight(1 - 2 * out) * 256};
        };
        canGleam ? DrawRow<true>(y, left, end, depthAndLight) : DrawRow<false>(y, left, end, depthAndLight);
    }
}

// From the cool shadow, into which things throw some of their own colour, to the full light, as bright as the
// colour can be without another hue.
void SolidPainter::SetColor(const Color& color, float glow) {
    const Color shadow = color * (_light.ambient + color * 0.12f),
                lit = color * (_light.ambient + _light.color * 0.57f);
    const Color full = glow < 1 ? lit * std::min(1.15f, 1 / std::max({lit.r, lit.g, lit.b, 0.1f})) : color;
    const Color darkest = Color::Lerp(shadow, full, glow);
    _darkest = ToPixel(darkest.WithAlpha(color.a));
    _toBrightest = ToPixel({std::max(full.r, darkest.r), std::max(full.g, darkest.g),
                            std::max(full.b, darkest.b), color.a}) -
                   _darkest;
    _isOpaque = color.a >= 1;
}

void SolidPainter::DrawTriangle(const Corner& a, const Corner& b, const Corner& c, bool isTwoSided) {
    const auto isBeside = [](float a, float b, float c, int from, int to) {
        return std::max({a, b, c}) < float(from) || std::min({a, b, c}) > float(to);
    };
    if (isBeside(a.y, b.y, c.y, _top, _bottom) || isBeside(a.x, b.x, c.x, _left, _right)) return;
    // A wide ground's corners lie far from the picture, where floats are too coarse: neighbours would differ.
    const double toBX = double(b.x) - a.x, toBY = double(b.y) - a.y, toCX = double(c.x) - a.x,
                 toCY = double(c.y) - a.y;
    const double area = toBX * toCY - toBY * toCX;  // positive for corners that go round with the clock
    if (!(std::abs(area) > 0) || !std::isfinite(area)) return;
    if (!isTwoSided && (area < 0) != _isMirrored) return;

    const auto perX = [&](double atB, double atC) { return (atB * toCY - atC * toBY) / area; };
    const auto perY = [&](double atB, double atC) { return (atC * toBX - atB * toCX) / area; };
    const double toBDepth = double(b.depth) - a.depth, toCDepth = double(c.depth) - a.depth;
    const double depthX = perX(toBDepth, toCDepth), depthY = perY(toBDepth, toCDepth);
    const double lightX = perX(b.light - a.light, c.light - a.light),
                 lightY = perY(b.light - a.light, c.light - a.light);

    ScanTriangle({a.x, a.y}, {b.x, b.y}, {c.x, c.y}, _top, _bottom, [&](int y, int left, int right) {
        left = std::max(left, _left);
        right = std::min(right, _right);
        if (left >= right) return;
        const double fromX = left + 0.5 - a.x, fromY = y + 0.5 - a.y;
        const float depth = float(a.depth + fromX * depthX + fromY * depthY),
                    light = float(a.light + fromX * lightX + fromY * lightY);
        DrawRow<false>(y, left, right, [=, depthX = float(depthX), lightX = float(lightX)](Floats ahead) {
            return std::pair{depth + ahead * depthX, light + ahead * lightX};
        });
    });
}

namespace {

// Depths change evenly over any flat side, however it is turned. Where one lies farther back than those
// beside it let expect, something nearer begins: clearly, if by this share.
constexpr float c_leastStep = 0.0025f, c_clearStep = 0.0065f;

// The depths are one row of several that are as wide.
void FindEdges(const float* depths, int width, int left, int right, EdgeRow& row) {
    const float *above = depths - width, *below = depths + width;
    const auto stepAt = [&](int x) {
        const Floats beside = LoadGroup<Floats>(depths + x - 1) + LoadGroup<Floats>(depths + x + 1),
                     over = LoadGroup<Floats>(above + x) + LoadGroup<Floats>(below + x);
        return __builtin_elementwise_max(beside, over) - LoadGroup<Floats>(depths + x) * (2 + c_leastStep);
    };
    const int firstGroup = left / c_group, lastGroup = (right - 1) / c_group;
    for (int group = firstGroup; group <= lastGroup; ++group) {
        const int x = group * c_group;
        // Most pixels lie on no edge: three groups are looked at together.
        if (group + 2 < lastGroup) {
            const Floats most = __builtin_elementwise_max(
                __builtin_elementwise_max(stepAt(x), stepAt(x + c_group)), stepAt(x + 2 * c_group));
            if (IsNone(most > 0)) {
                group += 2;
                continue;
            }
        }
        const Floats own = LoadGroup<Floats>(depths + x), step = stepAt(x);
        const Ints isEdge = step > 0;
        if (IsNone(isEdge)) continue;
        const Floats clear = own * ((c_clearStep - c_leastStep) / 16) + 1e-20f, most = Floats{} + 16;
        Ints edges = isEdge & __builtin_convertvector(__builtin_elementwise_min(step / clear, most), Ints);
        if (group == firstGroup || group == lastGroup) {
            const Ints places = c_places + x;
            edges &= (places > left) & (places < right - 1);
        }
        row.Add(group, edges);
    }
}

// Draws on one row of a picture what its edges and those of its neighbours put there.
void DrawLine(const Line& line, const EdgeRow& above, const EdgeRow& here, const EdgeRow& below,
              Pixel* pixels, int width, int left, int right) {
    const int firstGroup = left / c_group, lastGroup = (right - 1) / c_group;
    for (size_t word = 0; word < here.Touched().size(); ++word) {
        uint64_t touched = above.Touched()[word] | here.Touched()[word] | below.Touched()[word];
        for (; touched != 0; touched &= touched - 1) {
            const int group = int(word) * 64 + std::countr_zero(touched) - 1;
            const int x = std::min(group * c_group, width - c_group);
            const Ints edges = above.Around(x) + 2 * here.Around(x) + below.Around(x);
            Ints share = __builtin_elementwise_min(edges * (line.perEdge + edges * line.perSquare) >> 14,
                                                   Ints{} + line.most);
            if (group <= firstGroup || group >= lastGroup) {
                const Ints places = c_places + x;
                share &= (places >= std::max(left, group * c_group)) & (places < right);
            }
            const Pixels ink = Scaled(Pixels{} + c_ink, (Pixels)share),
                         mixed = ink + Scaled(LoadGroup<Pixels>(pixels + x), 256 - (Pixels)share);
            std::memcpy(pixels + x, &mixed, sizeof mixed);
        }
    }
}

}  // namespace

void SolidPainter::DrawEdges(bool isBold) {
    if (_onCard.plane) return Card::Current()->solids.DrawEdges(_onCard, isBold);
    if (_queue) {
        const PixelArea all{_left, _top, _right, _bottom};
        return _queue->Add(EdgeStep{_viewHash, isBold, _view}, all, all, BlendMode::Normal);
    }
    if (_right - _left < c_group) return;

    const bool isHalved = _pixels == _halved.data();
    const Line line = isBold ? c_boldLine : isHalved ? c_halvedLine : c_fineLine;
    static thread_local EdgeRow rows[3];
    for (EdgeRow& row : rows) row.Begin(_width);
    EdgeRow *above = &rows[0], *here = &rows[1], *below = &rows[2];
    const auto find = [&](int y, EdgeRow& row) {
        row.Clear();
        const bool isInside = y > _top && y + 1 < _bottom;  // there are no lines at the picture's border
        if (isInside) FindEdges(DepthsOf(y), _width, _left, _right, row);
    };
    const int top = std::max(_top, _ownTop), bottom = std::min(_bottom, _ownBottom);
    find(top - 1, *above);
    find(top, *here);
    for (int y = top; y < bottom; ++y) {
        find(y + 1, *below);
        DrawLine(line, *above, *here, *below, RowOf(y), _width, _left, _right);
        std::swap(above, here);
        std::swap(here, below);
    }
}

#pragma clang diagnostic pop

}  // namespace platform
