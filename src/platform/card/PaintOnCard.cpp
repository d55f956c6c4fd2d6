#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/card/Card.h"
#include "platform/draw/PaintSteps.h"
#include "platform/draw/Scan.h"
#include "platform/draw/Texture.h"

namespace platform {

// The placement of an area in whole pixels, as in memory. What is turned has smooth edges.
CardQuad Painter::QuadAt(const Rect& area) const {
    CardQuad quad;
    if (_transform.IsUpright()) {
        const Area to = PixelsOf(area);
        quad.place = {float(to.left), float(to.top)};
        quad.right = {float(to.right - to.left), 0};
        quad.down = {0, float(to.bottom - to.top)};
    } else {
        quad.place = _transform.Apply(area.Min());
        quad.right = _transform.right * area.width;
        quad.down = _transform.down * area.height;
        quad.margin = 1;
    }
    return quad;
}

std::array<int16_t, 4> Painter::ClipOnCard() const {
    return {int16_t(_clip.left), int16_t(_clip.top), int16_t(_clip.right), int16_t(_clip.bottom)};
}

void Painter::AddQuad(const CardQuad& quad, unsigned texture, unsigned mask) {
    if (!_layers.empty() && _layers.back().isMasked) {
        Layer& layer = _layers.back();
        const bool isPlate = quad.shape == QuadShape::Solid && quad.source == QuadSource::None &&
                             quad.margin == 0 && _blend == BlendMode::Normal;
        if (isPlate && !layer.isInverted && !layer.maskOnCard && !layer.plateAsMask) {
            layer.plateAsMask = quad;
            return;
        }
        OpenMaskOnCard();
    }
    CardQuad& added = Card::Current()->quads.Add(*_onCard, BlendOnCard(), texture, mask);
    added = quad;
    if (_blend == BlendMode::Add) added.flags |= CardQuad::c_addsLight;
    added.clip = ClipOnCard();
}

void Painter::ClearOnCard(Pixel color) {
    OpenMaskOnCard();
    if (_clip.IsEmpty()) return;
    Card::Current()->Clear(*_onCard, _clip.left - _onCard->left, _clip.top - _onCard->top,
                           _clip.right - _clip.left, _clip.bottom - _clip.top, color);
}

// Also in memory, where the area is turned.
void Painter::FillOnCard(const Rect& area, QuadShape shape, float radius, float width, const Color& top,
                         const Color& bottom) {
    const Pixel first = Tint(top), last = &top == &bottom ? first : Tint(bottom);
    const float scale = _transform.Scale();
    if ((first | last) == 0 || scale == 0 || !std::isfinite(scale + radius + width)) return;
    CardQuad quad = QuadAt(area);
    quad.shape = shape;
    quad.color = quad.rightColor = first;
    quad.downColor = last;
    quad.radius = radius * scale;
    if (shape == QuadShape::Outline) quad.width = std::max(1.0f, std::round(width * scale));
    if (shape == QuadShape::Shadow) {
        quad.width = std::max(width * scale, 0.5f);
        quad.radius = std::max(quad.radius, quad.width);
        quad.margin = uint8_t(std::min(std::ceil(quad.width), 255.0f));
    }
    const float limit = std::min(quad.right.Magnitude(), quad.down.Magnitude()) * 0.5f;
    quad.radius = std::min(quad.radius, limit);
    if (limit <= 0) return;
    const float reach = float(quad.margin);
    const Vector2 least = Vector2::Min(quad.right, Vector2::Zero) + Vector2::Min(quad.down, Vector2::Zero),
                  most = Vector2::Max(quad.right, Vector2::Zero) + Vector2::Max(quad.down, Vector2::Zero);
    const Area around{FirstPixel(quad.place.x + least.x - reach), FirstPixel(quad.place.y + least.y - reach),
                      FirstPixel(quad.place.x + most.x + reach), FirstPixel(quad.place.y + most.y + reach)};
    if (around.And(_clip).IsEmpty()) return;
    _onCard ? AddQuad(quad) : Put(RoundStep::Turned{quad}, around);
}

void Painter::DrawPartOnCard(Texture& texture, const Rect& to, const Rect& texels, float texelsPerPixel,
                             Pixel tint) {
    CardQuad quad = QuadAt(to);
    const bool isUpright = quad.margin == 0;
    if (quad.right.SqrMagnitude() == 0 || quad.down.SqrMagnitude() == 0) return;
    Rect part = texels;
    const auto [picture, onCard, halvings] = texture.Choose(
        part, texelsPerPixel, isUpright ? int(quad.right.x) : 0, isUpright ? int(quad.down.y) : 0);
    const bool isSmaller = std::abs(part.width) > 1.3f * quad.right.Magnitude() ||
                           std::abs(part.height) > 1.3f * quad.down.Magnitude();  // along one side at least
    const auto place = Card::Current()->Show(onCard, picture, texture.wrap == TextureWrap::Repeat, isSmaller);
    quad.left = part.x + float(place.left);
    quad.top = part.y + float(place.top);
    quad.wide = part.width;
    quad.high = part.height;
    quad.source = place.texture == 0                    ? QuadSource::Atlas
                  : texture.wrap == TextureWrap::Repeat ? QuadSource::Repeated
                                                        : QuadSource::Own;
    quad.color = quad.rightColor = quad.downColor = tint;
    AddQuad(quad, place.texture);
}

void Painter::DrawMeshOnCard(std::span<const DrawVertex> vertices, std::span<const uint16_t> triangles,
                             Texture* texture) {
    CardPlace place;
    Vector2 size;
    if (texture) {
        Rect all{0, 0, 1, 1};
        const auto [picture, onCard, halvings] = texture->Choose(all, 1);
        place = Card::Current()->Show(onCard, picture, false, false);
        size = {float(picture.Width()), float(picture.Height())};
    }
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const DrawVertex &a = vertices[triangles[i]], &b = vertices[triangles[i + 1]],
                         &c = vertices[triangles[i + 2]];
        CardQuad quad;
        quad.shape = QuadShape::Triangle;
        quad.place = _transform.Apply(a.position);
        quad.right = _transform.Apply(b.position) - quad.place;
        quad.down = _transform.Apply(c.position) - quad.place;
        quad.color = Tint(a.color);
        quad.rightColor = Tint(b.color);
        quad.downColor = Tint(c.color);
        if ((quad.color | quad.rightColor | quad.downColor) == 0) continue;
        if (texture) {
            const Vector2 first = a.uv * size, right = b.uv * size - first, down = c.uv * size - first;
            quad.left = first.x + float(place.left);
            quad.top = first.y + float(place.top);
            quad.wide = right.x;
            quad.high = right.y;
            quad.radius = down.x;
            quad.width = down.y;
            // Never from a smaller copy.
            quad.source = place.texture == 0 ? QuadSource::Atlas : QuadSource::Repeated;
        }
        AddQuad(quad, place.texture);
    }
}

CardPlane* Painter::OpenLayerOnCard(const Area& area) {
    const int width = area.right - area.left, height = area.bottom - area.top;
    Card::Current()->Finish();  // the plane may still have been seen in another place
    _onCard = &CardPictures::Instance().Borrow(width, height);
    _onCard->left = area.left;
    _onCard->top = area.top;
    if (!area.IsEmpty()) Card::Current()->Clear(*_onCard, 0, 0, width, height, 0);
    return _onCard;
}

void Painter::OpenMaskOnCard() {
    if (_layers.empty() || !_layers.back().isMasked || _layers.back().maskOnCard) return;
    Layer& layer = _layers.back();
    layer.maskOnCard = OpenLayerOnCard(layer.area);
    if (const auto plate = std::exchange(layer.plateAsMask, std::nullopt)) AddQuad(*plate);
}

// A plate that is the whole mask is drawn itself, with the layer as its picture.
void Painter::CloseLayerOnCard(const Layer& layer, Pixel tint) {
    const Area& area = layer.area;
    const bool isPlate = layer.plateAsMask.has_value();
    if (!area.IsEmpty() && (!layer.isMasked || layer.isInverted || layer.maskOnCard || isPlate)) {
        CardQuad quad;
        quad.place = {float(area.left), float(area.top)};
        quad.right = {float(area.right - area.left), 0};
        quad.down = {0, float(area.bottom - area.top)};
        quad.color = quad.rightColor = quad.downColor = tint;
        if (isPlate) {
            quad = *layer.plateAsMask;
            for (Pixel* color : {&quad.color, &quad.rightColor, &quad.downColor})
                *color = Fade(tint, int(*color >> 24));
        }
        quad.left = quad.place.x - float(area.left);
        quad.top = quad.place.y - float(area.top);
        quad.wide = quad.right.x;
        quad.high = quad.down.y;
        quad.source = QuadSource::Own;
        if (layer.maskOnCard) quad.flags = layer.isInverted ? CardQuad::c_isCut : CardQuad::c_isMasked;
        const Area outer = std::exchange(_clip, area);
        AddQuad(quad, layer.contentOnCard->texture, layer.maskOnCard ? layer.maskOnCard->texture : 0);
        _clip = outer;
    }
    CardPictures::Instance().Return(*layer.contentOnCard);
    if (layer.maskOnCard) CardPictures::Instance().Return(*layer.maskOnCard);
}

}  // namespace platform
