#include "platform/draw/Painter.h"

#include <array>
#include <numbers>
#include <vector>

#include "platform/draw/Bitmap.h"
#include "platform/draw/Scan.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/Texture.h"

namespace platform {

namespace {

constexpr int c_chunk = 256;  // pixels that are computed before they are blended

// Calls part(offset, count) for a row's pixels in pieces that fit a buffer.
template <class Part>
void InChunks(int count, Part&& part) {
    for (int done = 0; done < count; done += c_chunk) part(done, std::min(c_chunk, count - done));
}

std::array<Vector2, 4> CornersOf(const Transform2D& t, const Rect& r) {
    return {t.Apply(r.Min()), t.Apply({r.x + r.width, r.y}), t.Apply(r.Max()),
            t.Apply({r.x, r.y + r.height})};
}

// Pictures for layers, kept from frame to frame.
std::vector<std::unique_ptr<Bitmap>>& SpareLayers() {
    static thread_local std::vector<std::unique_ptr<Bitmap>> spare;
    return spare;
}

std::unique_ptr<Bitmap> TakeLayer(int width, int height) {
    auto& spare = SpareLayers();
    if (spare.empty()) return std::make_unique<Bitmap>(width, height);
    auto bitmap = std::move(spare.back());
    spare.pop_back();
    bitmap->Resize(width, height);
    return bitmap;
}

}  // namespace

// Lists of layers, kept as well.
std::vector<std::vector<Painter::Layer>>& Painter::SpareLists() {
    static thread_local std::vector<std::vector<Layer>> spare;
    return spare;
}

float Transform2D::Scale() const { return std::sqrt(std::abs(right.x * down.y - right.y * down.x)); }

Painter::Area Painter::Area::And(const Area& o) const {
    return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right),
            std::min(bottom, o.bottom)};
}

Painter::Painter(Bitmap& target) : _width(target.Width()), _height(target.Height()) {
    SetPlane(target, 0, 0);
    _clip = {0, 0, _width, _height};
}
Painter::Painter(RenderTexture& target) : _width(target.Width()), _height(target.Height()) {
    _onCard = target.CanvasOnCard();
    if (!_onCard) SetPlane(target.Canvas(), 0, 0);
    _clip = {0, 0, _width, _height};
}
Painter::~Painter() {
    if (_layers.capacity() > 0) SpareLists().push_back(std::move(_layers));
}

void Painter::SetPlane(Bitmap& bitmap, int left, int top) {
    _pixels = bitmap.Row(0);
    _pitch = bitmap.Width();
    _left = left;
    _top = top;
}

Painter::Area Painter::PixelsOf(const Rect& area) const {
    const Vector2 min = _transform.Apply(area.Min()), max = _transform.Apply(area.Max());
    return {FirstPixel(min.x), FirstPixel(min.y), FirstPixel(max.x), FirstPixel(max.y)};
}

Painter::Area Painter::AreaAround(const Rect& area) const {
    if (_transform.IsUpright()) return PixelsOf(area);
    const auto corners = CornersOf(_transform, area);
    Vector2 min = corners[0], max = corners[0];
    for (const auto corner : corners) {
        min = Vector2::Min(min, corner);
        max = Vector2::Max(max, corner);
    }
    return {FirstPixel(min.x), FirstPixel(min.y), FirstPixel(max.x), FirstPixel(max.y)};
}

Pixel Painter::Tint(const Color& color) const { return ToPixel(color.WithAlpha(color.a * _opacity)); }

Painter::Clip::Clip(Painter& painter, const Rect& area) : _painter(painter), _outer(painter._clip) {
    painter._clip = _outer.And(painter.AreaAround(area));
}

bool Painter::IsVisible(const Rect& area) const { return !AreaAround(area).And(_clip).IsEmpty(); }

void Painter::Clear(const Color& color) {
    if (_onCard) return ClearOnCard(ToPixel(color));
    for (int y = _clip.top; y < _clip.bottom; ++y) {
        std::fill_n(At(_clip.left, y), std::max(_clip.right - _clip.left, 0), ToPixel(color));
    }
}

void Painter::FillRect(const Rect& area, const Color& color) {
    if (_onCard) return FillOnCard(area, QuadShape::Solid, 0, 0, color, color);
    if (!_transform.IsUpright()) return FillPolygon(CornersOf(_transform, area), Tint(color));
    const Area to = PixelsOf(area).And(_clip);
    const Pixel pixel = Tint(color);
    if (to.IsEmpty() || pixel == 0) return;
    for (int y = to.top; y < to.bottom; ++y) FillSpan(At(to.left, y), pixel, to.right - to.left, _blend);
}

void Painter::FillPolygon(std::span<const Vector2> points, Pixel color) {
    ScanConvex(points, _clip.top, _clip.bottom, [&](int y, int left, int right) {
        left = std::max(left, _clip.left);
        right = std::min(right, _clip.right);
        if (left < right) FillSpan(At(left, y), color, right - left, _blend);
    });
}

// A rounded rectangle in whole pixels, and how opaque it is at a distance from its outline (negative inside).
struct Painter::RoundShape {
    enum class Kind { Solid, Outline, Shadow } kind;
    Area area;
    float radius;
    float width;  // of the outline, or the shadow's softness

    int Reach() const { return kind == Kind::Shadow ? int(std::ceil(width)) : 0; }
    float Depth() const { return kind == Kind::Solid ? 1 : width + 1; }  // from here inwards nothing changes

    int OpacityAt(float distance) const {
        float share = std::clamp(0.5f - distance, 0.0f, 1.0f);
        if (kind == Kind::Outline) share -= std::clamp(0.5f - distance - width, 0.0f, 1.0f);
        if (kind == Kind::Shadow) {
            const float t = std::clamp(0.5f - distance / (2 * width), 0.0f, 1.0f);
            share = t * t * (3 - 2 * t);
        }
        return int(share * 255 + 0.5f);
    }

    // Positions count from the shape's middle.
    float DistanceAt(float x, float y) const {
        const float toSide = std::abs(x) - (area.right - area.left) * 0.5f + radius;
        const float toEnd = std::abs(y) - (area.bottom - area.top) * 0.5f + radius;
        if (toSide <= 0 || toEnd <= 0) return std::max(toSide, toEnd) - radius;
        return std::sqrt(toSide * toSide + toEnd * toEnd) - radius;
    }

    // How far from the middle of a row nothing changes; below 0 when that isn't known.
    float EvenReach(float y) const {
        const float even = radius - Depth();
        const float toEnd = std::max(std::abs(y) - (area.bottom - area.top) * 0.5f + radius, 0.0f);
        if (toEnd > even) return -1;
        return (area.right - area.left) * 0.5f - radius + std::sqrt(even * even - toEnd * toEnd);
    }
};

void Painter::FillRound(RoundShape shape, const Color& top, const Color& bottom) {
    constexpr float farthest = 1e6f;  // as for pixels; what is no number counts as that too
    if (!(shape.radius < farthest)) shape.radius = farthest;
    if (!(shape.width < farthest)) shape.width = farthest;
    const Area& inner = shape.area;
    const int reach = shape.Reach();
    const Area all{inner.left - reach, inner.top - reach, inner.right + reach, inner.bottom + reach};
    const Area to = all.And(_clip);
    if (to.IsEmpty()) return;

    const float middleX = (inner.left + inner.right) * 0.5f, middleY = (inner.top + inner.bottom) * 0.5f;
    const int height = std::max(inner.bottom - inner.top, 1);
    const Pixel first = Tint(top), last = Tint(bottom);
    // Left of it and right of it the outline's distance matters; in between a row has one colour.
    const int side = std::min(int(std::ceil(reach + std::max(shape.radius, shape.Depth()))) + 1,
                              (all.right - all.left + 1) / 2);
    const auto drawSide = [&](int y, int from, int until, Pixel color) {
        from = std::max(from, to.left);
        until = std::min(until, to.right);
        for (int x = from; x < until; x += c_chunk) {
            Pixel row[c_chunk];
            const int count = std::min(c_chunk, until - x);
            for (int i = 0; i < count; ++i) {
                row[i] = Fade(color,
                              shape.OpacityAt(shape.DistanceAt(x + i + 0.5f - middleX, y + 0.5f - middleY)));
            }
            BlendSpan(At(x, y), row, count, _blend);
        }
    };
    for (int y = to.top; y < to.bottom; ++y) {
        const int share = std::clamp((2 * (y - inner.top) + 1) * 255 / (2 * height), 0, 255);
        const Pixel color = first == last ? first : Mix(first, last, share);
        int left = all.left + side, right = std::max(all.right - side, left);
        if (const float even = shape.EvenReach(y + 0.5f - middleY); even > 0) {
            left = std::min(left, int(std::ceil(middleX - even)));
            right = std::max(right, int(std::floor(middleX + even)));
        }
        drawSide(y, all.left, left, color);
        drawSide(y, right, all.right, color);

        const int from = std::max(left, to.left), until = std::min(right, to.right);
        if (from >= until) continue;
        const int opacity = shape.OpacityAt(std::abs(y + 0.5f - middleY) - height * 0.5f);
        if (opacity > 0) FillSpan(At(from, y), Fade(color, opacity), until - from, _blend);
    }
}

void Painter::FillRounded(const Rect& area, float radius, const Color& top, const Color& bottom) {
    if (_onCard) return FillOnCard(area, QuadShape::Solid, radius, 0, top, bottom);
    if (!_transform.IsUpright()) {
        radius = std::min({radius, area.width / 2, area.height / 2});
        constexpr int steps = 6;
        Vector2 points[4 * (steps + 1)];
        for (int i = 0; i < 4 * (steps + 1); ++i) {
            const int corner = i / (steps + 1);
            const float angle = (corner * steps + i % (steps + 1)) * std::numbers::pi_v<float> / (2 * steps);
            const float x = corner == 0 || corner == 3 ? area.x + area.width - radius : area.x + radius;
            const float y = corner < 2 ? area.y + area.height - radius : area.y + radius;
            points[i] = _transform.Apply({x + radius * std::cos(angle), y + radius * std::sin(angle)});
        }
        return FillPolygon(points, Tint(Color::Lerp(top, bottom, 0.5f)));
    }
    const Area to = PixelsOf(area);
    const float limit = std::min(to.right - to.left, to.bottom - to.top) * 0.5f;
    FillRound({RoundShape::Kind::Solid, to, std::min(radius * _transform.Scale(), limit), 0}, top, bottom);
}

void Painter::StrokeRounded(const Rect& area, float radius, float width, const Color& color) {
    if (_onCard) return FillOnCard(area, QuadShape::Outline, radius, width, color, color);
    const Area to = AreaAround(area);
    const float limit = std::min(to.right - to.left, to.bottom - to.top) * 0.5f;
    const float pixels = std::max(1.0f, std::round(width * _transform.Scale()));
    FillRound({RoundShape::Kind::Outline, to, std::min(radius * _transform.Scale(), limit), pixels}, color,
              color);
}

void Painter::DrawShadow(const Rect& area, float radius, float softness, const Color& color) {
    if (_onCard) return FillOnCard(area, QuadShape::Shadow, radius, softness, color, color);
    const Area to = AreaAround(area);
    const float limit = std::min(to.right - to.left, to.bottom - to.top) * 0.5f;
    const float pixels = std::max(softness * _transform.Scale(), 0.5f);
    const float round = std::min(std::max(radius * _transform.Scale(), pixels), limit);
    FillRound({RoundShape::Kind::Shadow, to, round, pixels}, color, color);
}

void Painter::DrawTexture(Texture& texture, const Rect& to, const Color& tint) {
    DrawPart(texture, to, {0, 0, float(texture.Width()), float(texture.Height())}, Tint(tint));
}

void Painter::DrawTexture(Texture& texture, const Rect& to, const Rect& uv, const Color& tint) {
    const float width = float(texture.Width()), height = float(texture.Height());
    DrawPart(texture, to, {uv.x * width, uv.y * height, uv.width * width, uv.height * height}, Tint(tint));
}

void Painter::DrawPart(Texture& texture, const Rect& to, const Rect& texels, Pixel tint) {
    if (tint == 0 || texture.Width() == 0 || to.width <= 0 || to.height <= 0 || !IsVisible(to)) return;
    if (!texture.IsReady()) return;

    const float area = to.width * to.height * _transform.Scale() * _transform.Scale();
    const float texelArea = std::abs(texels.width * texels.height);
    const float texelsPerPixel = std::sqrt(texelArea / std::max(area, 1e-6f));
    if (_onCard) return DrawPartOnCard(texture, to, texels, texelsPerPixel, tint);
    Rect part = texels;
    const Area pixels = _transform.IsUpright() ? PixelsOf(to) : Area{};
    PixelSource source =
        texture.Source(part, texelsPerPixel, pixels.right - pixels.left, pixels.bottom - pixels.top);
    if (!source.repeat) {  // neighbours on a sheet don't shine through
        source.left = std::max(int(std::floor(std::min(part.x, part.x + part.width) + 0.01f)), 0);
        source.top = std::max(int(std::floor(std::min(part.y, part.y + part.height) + 0.01f)), 0);
        source.right = std::min(int(std::ceil(std::max(part.x, part.x + part.width) - 0.01f)), source.right);
        source.bottom =
            std::min(int(std::ceil(std::max(part.y, part.y + part.height) - 0.01f)), source.bottom);
        if (source.left >= source.right || source.top >= source.bottom) return;
    }

    if (_transform.IsUpright()) {
        const Area visible = pixels.And(_clip);
        if (visible.IsEmpty()) return;
        const float xStep = part.width / (pixels.right - pixels.left),
                    yStep = part.height / (pixels.bottom - pixels.top);
        const float u = part.x + (visible.left - pixels.left + 0.5f) * xStep;
        const int count = visible.right - visible.left;
        const bool isPlain = xStep == 1 && yStep == 1 && part.x == std::floor(part.x) &&
                             part.y == std::floor(part.y) && !source.repeat;
        for (int y = visible.top; y < visible.bottom; ++y) {
            const float v = part.y + (y - pixels.top + 0.5f) * yStep;
            if (isPlain) {
                BlendSpan(At(visible.left, y), source.pixels + ptrdiff_t(v) * source.pitch + int(u), tint,
                          count, _blend);
                continue;
            }
            InChunks(count, [&](int done, int some) {
                Pixel row[c_chunk];
                SampleSpan(row, source, u + done * xStep, v, xStep, 0, some);
                BlendSpan(At(visible.left + done, y), row, tint, some, _blend);
            });
        }
        return;
    }

    const auto corners = CornersOf(_transform, to);
    const Vector2 right = _transform.right * to.width, down = _transform.down * to.height;
    const float size = right.x * down.y - right.y * down.x;
    if (size == 0) return;
    const float uPerX = part.width * down.y / size, uPerY = -part.width * down.x / size;
    const float vPerX = -part.height * right.y / size, vPerY = part.height * right.x / size;
    ScanConvex(corners, _clip.top, _clip.bottom, [&](int y, int from, int until) {
        from = std::max(from, _clip.left);
        until = std::min(until, _clip.right);
        InChunks(until - from, [&](int done, int some) {
            Pixel row[c_chunk];
            const Vector2 at = Vector2{from + done + 0.5f, y + 0.5f} - corners[0];
            SampleSpan(row, source, part.x + at.x * uPerX + at.y * uPerY,
                       part.y + at.x * vPerX + at.y * vPerY, uPerX, vPerX, some);
            BlendSpan(At(from + done, y), row, tint, some, _blend);
        });
    });
}

void Painter::DrawSprite(const Sprite& sprite, const Rect& to, const Color& color, float borderScale,
                         const ImageFill& fill) {
    const Ref<Texture>& texture = sprite.GetTexture();
    if (!texture) return;
    const Rect& part = sprite.Part();
    const float amount = std::clamp(fill.amount, 0.0f, 1.0f);
    if (fill.method != FillMethod::None && amount == 0) return;
    if (fill.method == FillMethod::Radial && amount < 1) return DrawPie(sprite, to, color, fill);
    if (fill.method == FillMethod::Horizontal || fill.method == FillMethod::Vertical) {
        const bool isAcross = fill.method == FillMethod::Horizontal;
        const float width = isAcross ? amount : 1, height = isAcross ? 1 : amount;
        const float x = isAcross && fill.fromEnd ? 1 - amount : 0,
                    y = isAcross || fill.fromEnd ? 0 : 1 - amount;
        return DrawPart(
            *texture, {to.x + x * to.width, to.y + y * to.height, width * to.width, height * to.height},
            {part.x + x * part.width, part.y + y * part.height, width * part.width, height * part.height},
            Tint(color));
    }
    if (sprite.Border().IsEmpty()) return DrawPart(*texture, to, part, Tint(color));

    const SpriteBorder& border = sprite.Border();
    // Edges that don't fit shrink together.
    const float across = std::min(borderScale, to.width / std::max(border.left + border.right, 1e-3f));
    const float down = std::min(borderScale, to.height / std::max(border.top + border.bottom, 1e-3f));
    const float scale = std::min(across, down);
    const float x[] = {to.x, to.x + border.left * scale, to.x + to.width - border.right * scale,
                       to.x + to.width};
    const float y[] = {to.y, to.y + border.top * scale, to.y + to.height - border.bottom * scale,
                       to.y + to.height};
    const float u[] = {part.x, part.x + border.left, part.x + part.width - border.right, part.x + part.width};
    const float v[] = {part.y, part.y + border.top, part.y + part.height - border.bottom,
                       part.y + part.height};
    const Pixel tint = Tint(color);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            DrawPart(*texture, Rect::FromMinMax({x[column], y[row]}, {x[column + 1], y[row + 1]}),
                     Rect::FromMinMax({u[column], v[row]}, {u[column + 1], v[row + 1]}), tint);
        }
    }
}

void Painter::DrawTiled(const Sprite& sprite, const Rect& to, const Color& color, float scale) {
    const Ref<Texture>& texture = sprite.GetTexture();
    const Vector2 size = sprite.Size() * scale;
    if (!texture || size.x < 1 || size.y < 1) return;
    const Pixel tint = Tint(color);
    for (float y = 0; y < to.height; y += size.y) {
        for (float x = 0; x < to.width; x += size.x) {
            const Vector2 rest{std::min(size.x, to.width - x), std::min(size.y, to.height - y)};
            DrawPart(*texture, {to.x + x, to.y + y, rest.x, rest.y},
                     Rect::From(sprite.Part().Position(), rest / scale), tint);
        }
    }
}

// A fan of triangles around the middle: to the start, to the corners on the way, and to the end.
void Painter::DrawPie(const Sprite& sprite, const Rect& to, const Color& color, const ImageFill& fill) {
    const float sense = fill.fromEnd ? 1 : -1, turn = 360 * std::clamp(fill.amount, 0.0f, 1.0f);
    const Texture& texture = *sprite.GetTexture();
    const Vector2 textureSize{float(texture.Width()), float(texture.Height())};
    std::vector<DrawVertex> vertices;
    std::vector<uint16_t> triangles;
    const auto add = [&](Vector2 share) {  // from -1 to 1 around the middle
        const Vector2 at = (share + Vector2::One) * 0.5f;
        vertices.push_back({to.Position() + at * to.Size(),
                            (sprite.Part().Position() + at * sprite.Part().Size()) / textureSize, color});
        const auto last = uint16_t(vertices.size() - 1);
        if (last >= 2) triangles.insert(triangles.end(), {0, uint16_t(last - 1), last});
    };
    const auto addEdge = [&](float turned) {
        const float angle = (fill.startAngle + sense * turned) * Maths::Deg2Rad;
        const Vector2 direction{std::cos(angle), -std::sin(angle)};
        add(direction / std::max(std::abs(direction.x), std::abs(direction.y)));
    };
    add(Vector2::Zero);
    addEdge(0);
    for (float corner = Maths::Repeat(sense * (45 - fill.startAngle), 90); corner < turn; corner += 90) {
        if (corner > 0) addEdge(corner);
    }
    addEdge(turn);
    DrawMesh(vertices, triangles, sprite.GetTexture().Get());
}

void Painter::DrawMesh(std::span<const DrawVertex> vertices, std::span<const uint16_t> triangles,
                       Texture* texture) {
    Rect all{0, 0, 1, 1};
    if (texture && (texture->Width() == 0 || !texture->IsReady())) return;
    if (_onCard) return DrawMeshOnCard(vertices, triangles, texture);
    const PixelSource source = texture ? texture->Source(all, 1) : PixelSource{};
    const Vector2 size = texture ? Vector2{float(texture->Width()), float(texture->Height())} : Vector2::One;
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const DrawVertex* corners[3];
        for (int k = 0; k < 3; ++k) corners[k] = &vertices[triangles[i + k]];
        DrawTriangle(corners, texture ? &source : nullptr, size);
    }
}

void Painter::DrawTriangle(const DrawVertex* const corners[3], const PixelSource* source, Vector2 size) {
    const Vector2 points[] = {_transform.Apply(corners[0]->position), _transform.Apply(corners[1]->position),
                              _transform.Apply(corners[2]->position)};
    const Vector2 a = points[1] - points[0], b = points[2] - points[0];
    const float area = a.x * b.y - a.y * b.x;
    if (area == 0 || !std::isfinite(area)) return;

    // Any value that goes evenly over the triangle: at its first corner, and its steps to the right and down.
    struct Slope {
        float start, x, y;
    };
    const auto slopeOf = [&](float first, float second, float third) {
        const float toSecond = second - first, toThird = third - first;
        return Slope{first, (toSecond * b.y - toThird * a.y) / area, (toThird * a.x - toSecond * b.x) / area};
    };
    const bool isOneColor = corners[0]->color == corners[1]->color && corners[0]->color == corners[2]->color;
    const Pixel tint = Tint(corners[0]->color);
    Slope parts[4];
    if (!isOneColor) {
        const Pixel colors[] = {tint, Tint(corners[1]->color), Tint(corners[2]->color)};
        for (int k = 0; k < 4; ++k) {
            const auto part = [&](int i) { return float(colors[i] >> (8 * k) & 255); };
            parts[k] = slopeOf(part(0), part(1), part(2));
        }
    }
    const Slope u = slopeOf(corners[0]->uv.x * size.x, corners[1]->uv.x * size.x, corners[2]->uv.x * size.x);
    const Slope v = slopeOf(corners[0]->uv.y * size.y, corners[1]->uv.y * size.y, corners[2]->uv.y * size.y);

    ScanConvex(points, _clip.top, _clip.bottom, [&](int y, int from, int until) {
        from = std::max(from, _clip.left);
        until = std::min(until, _clip.right);
        if (from >= until) return;
        if (!source && isOneColor) return FillSpan(At(from, y), tint, until - from, _blend);
        InChunks(until - from, [&](int done, int some) {
            const Vector2 at = Vector2{from + done + 0.5f, y + 0.5f} - points[0];
            const auto valueAt = [&](const Slope& s) { return s.start + at.x * s.x + at.y * s.y; };
            Pixel row[c_chunk], tints[c_chunk];
            if (source) SampleSpan(row, *source, valueAt(u), valueAt(v), u.x, v.x, some);
            if (isOneColor) return BlendSpan(At(from + done, y), row, tint, some, _blend);

            for (int i = 0; i < some; ++i) {
                tints[i] = 0;
                for (int k = 0; k < 4; ++k) {
                    const float part = valueAt(parts[k]) + i * parts[k].x;
                    tints[i] |= Pixel(std::clamp(part, 0.0f, 255.0f) + 0.5f) << (8 * k);
                }
            }
            if (source) TintSpan(row, tints, some);
            BlendSpan(At(from + done, y), source ? row : tints, some, _blend);
        });
    });
}

void Painter::BeginLayer(const Rect& area) {
    if (_onCard) OpenMaskOnCard();
    Area to = _clip.And(AreaAround(area));
    if (to.IsEmpty()) to = {_clip.left, _clip.top, _clip.left, _clip.top};
    if (_layers.capacity() == 0 && !SpareLists().empty()) {
        _layers.swap(SpareLists().back());
        SpareLists().pop_back();
    }
    Layer& layer = _layers.emplace_back();
    layer.area = to;
    layer.outerClip = _clip;
    layer.outerOnCard = _onCard;
    layer.outerPixels = _pixels;
    layer.outerPitch = _pitch;
    layer.outerLeft = _left;
    layer.outerTop = _top;
    layer.outerOpacity = _opacity;
    layer.outerBlend = _blend;
    if (_onCard) {
        layer.contentOnCard = OpenLayerOnCard(to);
    } else {
        layer.content = TakeLayer(to.right - to.left, to.bottom - to.top);
        SetPlane(*layer.content, to.left, to.top);
    }
    _clip = to;
    _opacity = 1;
    _blend = BlendMode::Normal;
}

void Painter::BeginMask(bool isInverted) {
    Layer& layer = _layers.back();
    layer.isMasked = true;
    layer.isInverted = isInverted;
    if (!_onCard) {
        layer.mask = TakeLayer(layer.content->Width(), layer.content->Height());
        SetPlane(*layer.mask, layer.area.left, layer.area.top);
    }
    _opacity = 1;
    _blend = BlendMode::Normal;
}

void Painter::EndLayer(float opacity) {
    auto layer = std::move(_layers.back());
    _layers.pop_back();
    _onCard = layer.outerOnCard;
    _pixels = layer.outerPixels;
    _pitch = layer.outerPitch;
    _left = layer.outerLeft;
    _top = layer.outerTop;
    _clip = layer.outerClip;
    _opacity = layer.outerOpacity;
    _blend = layer.outerBlend;

    const Pixel tint = ToPixel(Color::White.WithAlpha(opacity * _opacity));
    if (_onCard) return CloseLayerOnCard(layer, tint);
    const int width = layer.content->Width();
    for (int y = 0; y < layer.content->Height(); ++y) {
        Pixel* row = layer.content->Row(y);
        if (layer.mask)
            BlendSpan(row, layer.mask->Row(y), width, layer.isInverted ? BlendMode::Cut : BlendMode::Keep);
        BlendSpan(At(layer.area.left, layer.area.top + y), row, tint, width, _blend);
    }
    SpareLayers().push_back(std::move(layer.content));
    if (layer.mask) SpareLayers().push_back(std::move(layer.mask));
}

}  // namespace platform
