#include "platform/draw/Painter.h"

#include <array>
#include <numbers>
#include <vector>

#include "platform/draw/Bitmap.h"
#include "platform/draw/PaintSteps.h"
#include "platform/draw/Scan.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/Texture.h"

namespace platform {

namespace {

std::array<Vector2, 4> CornersOf(const Transform2D& t, const Rect& r) {
    return {t.Apply(r.Min()), t.Apply({r.x + r.width, r.y}), t.Apply(r.Max()),
            t.Apply({r.x, r.y + r.height})};
}

PixelArea AreaOf(std::span<const Vector2> points) {
    Vector2 min = points[0], max = points[0];
    for (const auto point : points) {
        min = Vector2::Min(min, point);
        max = Vector2::Max(max, point);
    }
    return {FirstPixel(min.x), FirstPixel(min.y), FirstPixel(max.x), FirstPixel(max.y)};
}

// Lists of layers, kept from frame to frame.
template <class T>
std::vector<std::vector<T>>& SpareLists() {
    static thread_local std::vector<std::vector<T>> spare;
    return spare;
}
template <class T>
void Reuse(std::vector<T>& list) {
    auto& spare = SpareLists<T>();
    if (list.capacity() > 0 || spare.empty()) return;
    list.swap(spare.back());
    spare.pop_back();
}
template <class T>
void Spare(std::vector<T>& list) {
    list.clear();
    if (list.capacity() > 0) SpareLists<T>().push_back(std::move(list));
}

// Pictures for layers.
std::vector<std::unique_ptr<Bitmap>>& SparePictures() {
    static thread_local std::vector<std::unique_ptr<Bitmap>> spare;
    return spare;
}

std::unique_ptr<Bitmap> TakePicture(int width, int height) {
    auto& spare = SparePictures();
    if (spare.empty()) return std::make_unique<Bitmap>(width, height);
    auto bitmap = std::move(spare.back());
    spare.pop_back();
    bitmap->Resize(width, height);
    return bitmap;
}

}  // namespace

float Transform2D::Scale() const { return std::sqrt(std::abs(right.x * down.y - right.y * down.x)); }

PixelArea PixelArea::And(const PixelArea& o) const {
    return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right),
            std::min(bottom, o.bottom)};
}

Painter::Painter(Bitmap& target) : Painter(target, {0, 0, target.Width(), target.Height()}) {
    _queue = PaintQueue::Of(target);
}
Painter::Painter(RenderTexture& target) : _width(target.Width()), _height(target.Height()) {
    _clip = {0, 0, _width, _height};
    _onCard = target.CanvasOnCard();
    if (_onCard) return;
    Bitmap& picture = target.Canvas();
    SetPlane(picture, 0, 0);
    _queue = PaintQueue::Of(picture);
}
Painter::Painter(Bitmap& target, const Area& clip)
    : _width(target.Width()), _height(target.Height()), _clip(clip) {
    SetPlane(target, 0, 0);
}
Painter::~Painter() {
    Spare(_layers);
    Spare(_layersInMemory);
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
    return AreaOf(CornersOf(_transform, area));
}

Pixel Painter::Tint(const Color& color) const { return ToPixel(color.WithAlpha(color.a * _opacity)); }

Painter::Clip::Clip(Painter& painter, const Rect& area) : _painter(painter), _outer(painter._clip) {
    painter._clip = _outer.And(painter.AreaAround(area));
}

bool Painter::IsVisible(const Rect& area) const { return !AreaAround(area).And(_clip).IsEmpty(); }

void Painter::Clear(const Color& color) {
    if (_onCard) return ClearOnCard(ToPixel(color));
    Put(FillStep{_clip, ToPixel(color), true}, _clip, true);
    if (_queue && _layers.empty()) _queue->BeginAbove();
}

void Painter::FillRect(const Rect& area, const Color& color) {
    if (_onCard) return FillOnCard(area, QuadShape::Solid, 0, 0, color, color);
    const Pixel pixel = Tint(color);
    if (pixel == 0) return;
    if (!_transform.IsUpright()) return FillPolygon(CornersOf(_transform, area), pixel);
    const Area to = PixelsOf(area);
    Put(FillStep{to, pixel, false}, to, pixel >> 24 == 255 && _blend == BlendMode::Normal);
}

void Painter::FillPolygon(std::span<const Vector2> points, Pixel color) {
    PolygonStep step{{}, int(points.size()), color};
    std::ranges::copy(points, step.points);
    Put(step, AreaOf(points));
}

void Painter::FillRound(RoundStep shape, const Color& top, const Color& bottom) {
    constexpr float farthest = 1e6f;  // as for pixels; what is no number counts as that too
    if (!(shape.radius < farthest)) shape.radius = farthest;
    if (!(shape.width < farthest)) shape.width = farthest;
    shape.first = Tint(top);
    shape.last = Tint(bottom);
    const bool isHiding = shape.kind == RoundStep::Kind::Solid && (shape.first & shape.last) >> 24 == 255 &&
                          _blend == BlendMode::Normal;
    if ((shape.first | shape.last) != 0) Put(shape, shape.All(), isHiding);
}

void Painter::FillRounded(const Rect& area, float radius, const Color& top, const Color& bottom) {
    if (_onCard || !_transform.IsUpright()) return FillOnCard(area, QuadShape::Solid, radius, 0, top, bottom);
    const Area to = PixelsOf(area);
    const float limit = std::min(to.right - to.left, to.bottom - to.top) * 0.5f;
    FillRound({RoundStep::Kind::Solid, to, std::min(radius * _transform.Scale(), limit), 0, 0, 0}, top,
              bottom);
}

void Painter::StrokeRounded(const Rect& area, float radius, float width, const Color& color) {
    if (_onCard || !_transform.IsUpright())
        return FillOnCard(area, QuadShape::Outline, radius, width, color, color);
    const Area to = PixelsOf(area);
    const float limit = std::min(to.right - to.left, to.bottom - to.top) * 0.5f;
    const float pixels = std::max(1.0f, std::round(width * _transform.Scale()));
    FillRound({RoundStep::Kind::Outline, to, std::min(radius * _transform.Scale(), limit), pixels, 0, 0},
              color, color);
}

void Painter::DrawShadow(const Rect& area, float radius, float softness, const Color& color) {
    if (_onCard || !_transform.IsUpright())
        return FillOnCard(area, QuadShape::Shadow, radius, softness, color, color);
    const Area to = PixelsOf(area);
    const float limit = std::min(to.right - to.left, to.bottom - to.top) * 0.5f;
    const float pixels = std::max(softness * _transform.Scale(), 0.5f);
    const float round = std::min(std::max(radius * _transform.Scale(), pixels), limit);
    FillRound({RoundStep::Kind::Shadow, to, round, pixels, 0, 0}, color, color);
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

    const SourceStep step(source, texture.Version());
    if (_transform.IsUpright()) {
        if (pixels.IsEmpty()) return;
        const bool isPlain = part.width == float(pixels.right - pixels.left) &&
                             part.height == float(pixels.bottom - pixels.top) &&
                             part.x == std::floor(part.x) && part.y == std::floor(part.y) && !source.repeat;
        const bool isHiding = tint == 0xFFFFFFFF && source.isOpaque && _blend == BlendMode::Normal;
        return Put(PictureStep{step, part, pixels, tint, isPlain}, pixels, isHiding);
    }
    const auto corners = CornersOf(_transform, to);
    const Vector2 right = _transform.right * to.width, down = _transform.down * to.height;
    const float size = right.x * down.y - right.y * down.x;
    if (size == 0) return;
    TurnedPictureStep turned{step, {}, part.Position(), {}, {}, tint};
    std::ranges::copy(corners, turned.corners);
    turned.perX = Vector2{part.width * down.y, -part.height * right.y} / size;
    turned.perY = Vector2{-part.width * down.x, part.height * right.x} / size;
    Put(turned, AreaOf(corners));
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
    // One that turns slowly needn't be drawn anew for each picture.
    constexpr float c_step = 2;  // degrees
    const float sense = fill.fromEnd ? 1 : -1,
                turn = std::round(360 * std::clamp(fill.amount, 0.0f, 1.0f) / c_step) * c_step;
    const Texture& texture = *sprite.GetTexture();
    const Vector2 textureSize{float(texture.Width()), float(texture.Height())};
    static constexpr uint16_t c_fan[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6};
    DrawVertex points[7];  // the middle, both ends and at most four corners
    size_t count = 0;
    const auto add = [&](Vector2 share) {  // from -1 to 1 around the middle
        const Vector2 at = (share + Vector2::One) * 0.5f;
        points[count++] = {to.Position() + at * to.Size(),
                           (sprite.Part().Position() + at * sprite.Part().Size()) / textureSize, color};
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
    DrawMesh({points, count}, {c_fan, 3 * (count - 2)}, sprite.GetTexture().Get());
}

void Painter::DrawMesh(std::span<const DrawVertex> vertices, std::span<const uint16_t> triangles,
                       Texture* texture) {
    Rect all{0, 0, 1, 1};
    if (texture && (texture->Width() == 0 || !texture->IsReady())) return;
    if (_onCard) return DrawMeshOnCard(vertices, triangles, texture);
    const SourceStep source(texture ? texture->Source(all, 1) : PixelSource{},
                            texture ? texture->Version() : 0);
    const Vector2 size = texture ? Vector2{float(texture->Width()), float(texture->Height())} : Vector2::One;
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const DrawVertex* corners[3];
        for (int k = 0; k < 3; ++k) corners[k] = &vertices[triangles[i + k]];
        DrawTriangle(corners, source, size);
    }
}

void Painter::DrawTriangle(const DrawVertex* const corners[3], const SourceStep& source, Vector2 size) {
    TriangleStep step{source,
                      {_transform.Apply(corners[0]->position), _transform.Apply(corners[1]->position),
                       _transform.Apply(corners[2]->position)},
                      {},
                      {},
                      {},
                      Tint(corners[0]->color),
                      corners[0]->color == corners[1]->color && corners[0]->color == corners[2]->color};
    const Vector2 a = step.points[1] - step.points[0], b = step.points[2] - step.points[0];
    const float area = a.x * b.y - a.y * b.x;
    if (area == 0 || !std::isfinite(area)) return;

    const auto slopeOf = [&](float first, float second, float third) {
        const float toSecond = second - first, toThird = third - first;
        return TriangleStep::Slope{first, (toSecond * b.y - toThird * a.y) / area,
                                   (toThird * a.x - toSecond * b.x) / area};
    };
    if (!step.isOneColor) {
        const Pixel colors[] = {step.tint, Tint(corners[1]->color), Tint(corners[2]->color)};
        for (int k = 0; k < 4; ++k) {
            const auto part = [&](int i) { return float(colors[i] >> (8 * k) & 255); };
            step.parts[k] = slopeOf(part(0), part(1), part(2));
        }
    }
    const auto slopeAlong = [&](float Vector2::*axis) {
        return slopeOf(corners[0]->uv.*axis * size.*axis, corners[1]->uv.*axis * size.*axis,
                       corners[2]->uv.*axis * size.*axis);
    };
    step.u = slopeAlong(&Vector2::x);
    step.v = slopeAlong(&Vector2::y);
    Put(step, AreaOf(step.points));
}

void Painter::BeginLayer(const Rect& area) {
    if (_onCard) OpenMaskOnCard();
    Area to = _clip.And(AreaAround(area));
    if (to.IsEmpty()) to = {_clip.left, _clip.top, _clip.left, _clip.top};
    Reuse(_layers);
    if (!_onCard) Put(LayerStep{to}, to);
    Layer& layer = _layers.emplace_back();
    layer.area = to;
    layer.outerClip = _clip;
    layer.outerOnCard = _onCard;
    layer.outerOpacity = _opacity;
    layer.outerBlend = _blend;
    if (_onCard) layer.contentOnCard = OpenLayerOnCard(to);
    _clip = to;
    _opacity = 1;
    _blend = BlendMode::Normal;
}

void Painter::BeginMask(bool isInverted) {
    Layer& layer = _layers.back();
    layer.isMasked = true;
    layer.isInverted = isInverted;
    if (!_onCard) Put(MaskStep{isInverted}, layer.area);
    _opacity = 1;
    _blend = BlendMode::Normal;
}

void Painter::EndLayer(float opacity) {
    const Layer layer = _layers.back();
    _layers.pop_back();
    _onCard = layer.outerOnCard;
    _clip = layer.outerClip;
    _opacity = layer.outerOpacity;
    _blend = layer.outerBlend;
    const Pixel tint = ToPixel(Color::White.WithAlpha(opacity * _opacity));
    _onCard ? CloseLayerOnCard(layer, tint) : Put(LayerEndStep{tint}, layer.area);
}

void Painter::OpenLayer(const Area& area) {
    Reuse(_layersInMemory);
    _layersInMemory.push_back({TakePicture(area.right - area.left, area.bottom - area.top), nullptr, area,
                               false, _pixels, _pitch, _left, _top});
    SetPlane(*_layersInMemory.back().content, area.left, area.top);
}

void Painter::OpenMask(bool isInverted) {
    auto& layer = _layersInMemory.back();
    layer.mask = TakePicture(layer.content->Width(), layer.content->Height());
    layer.isInverted = isInverted;
    SetPlane(*layer.mask, layer.area.left, layer.area.top);
}

void Painter::CloseLayer(Pixel tint) {
    auto layer = std::move(_layersInMemory.back());
    _layersInMemory.pop_back();
    _pixels = layer.outerPixels;
    _pitch = layer.outerPitch;
    _left = layer.outerLeft;
    _top = layer.outerTop;
    const int width = layer.content->Width();
    for (int y = 0; y < layer.content->Height(); ++y) {
        Pixel* row = layer.content->Row(y);
        if (layer.mask)
            BlendSpan(row, layer.mask->Row(y), width, layer.isInverted ? BlendMode::Cut : BlendMode::Keep);
        BlendSpan(At(layer.area.left, layer.area.top + y), row, tint, width, _blend);
    }
    SparePictures().push_back(std::move(layer.content));
    if (layer.mask) SparePictures().push_back(std::move(layer.mask));
}

}  // namespace platform
