#include "platform/ui/Image.h"

#include <algorithm>

#include "platform/camera/Material.h"
#include "platform/draw/Texture.h"
#include "platform/effect/PictureEffect.h"
#include "platform/effect/Sheen.h"
#include "platform/template/Template.h"

namespace platform {

static const ComponentType<Image> s_imageType;
static const ComponentType<RawImage> s_rawImageType;
static const ComponentType<HoledCover> s_holedCoverType;

namespace {

// For what has a colour and no picture.
const Ref<Texture>& WhiteTexture() {
    static const auto white = New<Texture>(Bitmap(1, 1, Color::White));
    return white;
}

// A picture as large as has room, in the middle.
Rect Fitted(Vector2 picture, Vector2 room) {
    const float scale = std::min(room.x / std::max(picture.x, 1.0f), room.y / std::max(picture.y, 1.0f));
    return Rect::From((room - picture * scale) * 0.5f, picture * scale);
}

}  // namespace

void Image::SetSprite(Ref<Sprite> sprite) {
    _sprite = std::move(sprite);
    LayoutChanged();
}

void Image::SetFillAmount(float amount) {
    _fill.amount = std::clamp(amount, 0.0f, 1.0f);
    if (_fill.method == FillMethod::None) _fill.method = FillMethod::Horizontal;
}

ImageFill Image::DrawnFill() const {
    static const int gauge = PropertyId("_Gauge");
    const auto material = GetMaterial();
    if (!material || !material->Has(gauge)) return _fill;
    ImageFill fill = _fill;
    fill.amount = Maths::Clamp01(material->GetFloat(gauge));
    if (fill.method == FillMethod::None) fill.method = FillMethod::Horizontal;
    return fill;
}

void Image::DrawPlate(Painter& painter, Vector2 size) const {
    const ImageFill fill = DrawnFill();
    if (fill.method != FillMethod::Radial || fill.amount >= 1) return DrawPlate(painter, size, fill);
    static const Ref<Sprite> white = New<Sprite>(WhiteTexture());
    const Rect all{0, 0, size.x, size.y};
    painter.BeginLayer(all);
    DrawPlate(painter, size, {});
    painter.BeginMask();
    painter.DrawSprite(*white, all, Color::White, 1, fill);
    painter.EndLayer();
}

void Image::DrawPlate(Painter& painter, Vector2 size, const ImageFill& fill) const {
    Rect area{0, 0, size.x, size.y};
    if (fill.method == FillMethod::Horizontal) area.width *= fill.amount;
    if (fill.method == FillMethod::Vertical) area.height *= fill.amount;
    (fill.fromEnd ? area.x : area.y) = fill.fromEnd ? size.x - area.width : size.y - area.height;
    if (area.width <= 0 || area.height <= 0) return;
    const Color color = DrawnColor() * _plate.color;
    const auto tinted = [&](const Color& own) {
        const Color seen = own * StateTint();
        return seen.WithAlpha(seen.a * GetColor().a);
    };
    float radius = _plate.cornerRadius;
    const float width = _plate.borderWidth, edge = _plate.edge;
    if (_plate.shadow > 0) {
        const Rect below{area.x, area.y + _plate.shadow * 0.35f, area.width, area.height};
        const Color shadow = _plate.shadowColor.value_or(Color::Black.WithAlpha(0.28f));
        painter.DrawShadow(below, radius, _plate.shadow, shadow.WithAlpha(shadow.a * color.a));
    }
    if (edge > 0 || _plate.lip > 0) {
        painter.FillRounded(area, radius, tinted(_plate.edgeColor));
        area = {area.x + edge, area.y + edge, area.width - 2 * edge, area.height - 2 * edge - _plate.lip};
        radius = std::max(radius - edge, 0.0f);
    }
    const Color border = tinted(_plate.borderColor);
    Rect inner = area;
    const bool isRaised = width > 0 && _plate.borderBottom;
    if (isRaised) {
        painter.FillRounded(area, radius, border, tinted(*_plate.borderBottom));
        inner = {area.x + width, area.y + width, area.width - 2 * width, area.height - 2 * width};
    }
    const float innerRadius = isRaised ? std::max(radius - width, 0.0f) : radius;
    if (radius > 0 || _plate.bottom) {
        painter.FillRounded(inner, innerRadius, color, _plate.bottom ? tinted(*_plate.bottom) : color);
    } else {
        painter.FillRect(inner, color);
    }
    if (_plate.shine > 0) {
        const float rim = std::max(inner.height * 0.06f, 2.0f) + (isRaised ? 0 : width);
        const Rect gleam{inner.x + rim, inner.y + rim, inner.width - 2 * rim, inner.height * 0.44f - rim};
        painter.FillRounded(gleam, std::min(std::max(innerRadius - rim, 0.0f), gleam.height / 2),
                            Color::White.WithAlpha(_plate.shine * color.a),
                            Color::White.WithAlpha(_plate.shine * 0.3f * color.a));
    }
    if (width > 0 && !isRaised) painter.StrokeRounded(area, radius, width, border);
}

void Image::Draw(Painter& painter, Vector2 size) {
    const Ref<Sprite>& sprite = _overrideSprite ? _overrideSprite : _sprite;
    const Rect area = sprite && _keepsAspect ? Fitted(sprite->Size(), size) : Rect{0, 0, size.x, size.y};
    const auto material = DrawnMaterial();
    if (const auto effect = material ? PictureEffect::Of(*material) : std::nullopt) {
        Texture& texture = sprite ? *sprite->GetTexture() : *WhiteTexture();
        const Vector2 texels{float(texture.Width()), float(texture.Height())};
        const Rect part = sprite ? sprite->Part() : Rect{0, 0, 1, 1};
        return painter.DrawTexture(texture, area, Rect::From(part.Position() / texels, part.Size() / texels),
                                   DrawnColor(), *effect);
    }

    const auto drawPicture = [&] {
        if (!sprite) return DrawPlate(painter, size);
        if (_kind == ImageKind::Tiled) return painter.DrawTiled(*sprite, area, DrawnColor());
        if (_kind == ImageKind::Simple) {
            const Sprite whole(sprite->GetTexture(), {}, sprite->Part());
            return painter.DrawSprite(whole, area, DrawnColor(), 1, DrawnFill());
        }
        painter.DrawSprite(*sprite, area, DrawnColor(), 1, DrawnFill());
    };
    drawPicture();
    const auto sheen = material ? Sheen::Of(*material) : std::nullopt;
    if (sheen) sheen->Draw(painter, area, std::ref(drawPicture));
}

LayoutSize Image::Measure(LayoutAxis axis) const {
    const Ref<Sprite>& sprite = _overrideSprite ? _overrideSprite : _sprite;
    if (!sprite) return {};
    const SpriteBorder& border = sprite->Border();
    if (!border.IsEmpty())
        return {0, axis == LayoutAxis::Horizontal ? border.left + border.right : border.top + border.bottom,
                0};
    return {0, axis == LayoutAxis::Horizontal ? sprite->Size().x : sprite->Size().y, 0};
}

void Image::SetNativeSize() {
    const Ref<Sprite>& sprite = _overrideSprite ? _overrideSprite : _sprite;
    if (!sprite) return;
    const auto rectangle = GetRectangle();
    rectangle->SetAnchors(rectangle->AnchorMin(), rectangle->AnchorMin());
    rectangle->SetSizeDelta(sprite->Size());
}

void Image::CopyState(const Component& original) {
    Graphic::CopyState(original);
    const auto& image = static_cast<const Image&>(original);
    _sprite = image._sprite;
    _overrideSprite = image._overrideSprite;
    _fill = image._fill;
    _plate = image._plate;
}

void RawImage::SetTexture(Ptr<Texture> texture) {
    _texture = std::move(texture);
    _own = nullptr;
    LayoutChanged();
}

void RawImage::SetOwnTexture(Ref<Texture> texture) {
    _texture = texture;
    _own = std::move(texture);
    LayoutChanged();
}

void RawImage::Draw(Painter& painter, Vector2 size) {
    const Rect all{0, 0, size.x, size.y}, &part = _uvRect;
    const bool isFitted = _keepsAspect && !_covers;
    if (!_texture || isFitted) painter.FillRect(all, DrawnColor() * _background.Get());
    if (!_texture) return;
    const Rect area = isFitted ? Fitted(ShownSize(), size) : all;
    Rect shown{part.x, 1 - part.y - part.height, part.width, part.height};
    if (_covers) {
        const Vector2 room = Fitted(size, ShownSize()).Size() / ShownSize();
        shown =
            Rect::From(shown.Position() + (Vector2::One - room) * shown.Size() * 0.5f, room * shown.Size());
    }
    if (const auto effect = DrawnEffect())
        return painter.DrawTexture(*_texture, area, shown, DrawnColor(), *effect);
    painter.DrawTexture(*_texture, area, shown, DrawnColor());
}

LayoutSize RawImage::Measure(LayoutAxis axis) const {
    if (!_texture) return {};
    return {0, float(axis == LayoutAxis::Horizontal ? _texture->Width() : _texture->Height()), 0};
}

Vector2 RawImage::ShownSize() const {
    return {_texture->Width() * _uvRect->width, _texture->Height() * _uvRect->height};
}

void RawImage::SetNativeSize() {
    if (!_texture) return;
    const auto rectangle = GetRectangle();
    rectangle->SetAnchors(rectangle->AnchorMin(), rectangle->AnchorMin());
    rectangle->SetSizeDelta(ShownSize());
}

void RawImage::CopyState(const Component& original) {
    Graphic::CopyState(original);
    _texture = static_cast<const RawImage&>(original)._texture;
    _own = static_cast<const RawImage&>(original)._own;
}

Rect HoledCover::HoleArea() const {
    if (!_hole) return {};
    const auto rectangle = GetRectangle();
    const auto corners = _hole->WorldCorners();
    Vector2 min = rectangle->InverseTransformPoint(corners[0]).XY(), max = min;
    for (const auto& corner : corners) {
        const Vector2 point = rectangle->InverseTransformPoint(corner).XY();
        min = Vector2::Min(min, point);
        max = Vector2::Max(max, point);
    }
    return Rect::FromMinMax(min, max);
}

void HoledCover::Draw(Painter& painter, Vector2 size) {
    constexpr float c_buttonRadius = 40;
    const Rect all{0, 0, size.x, size.y}, hole = HoleArea(), area = GetRectangle()->Area();
    if (hole.width <= 0 || hole.height <= 0) return painter.FillRect(all, DrawnColor());
    const float cornerRadius = std::min({c_buttonRadius, hole.width / 2, hole.height / 2});
    painter.BeginLayer(all);
    painter.FillRect(all, DrawnColor());
    painter.BeginMask(true);
    painter.FillRounded(
        {hole.x - area.x, area.y + area.height - hole.y - hole.height, hole.width, hole.height}, cornerRadius,
        Color::White);
    painter.EndLayer();
}

bool HoledCover::IsHit(Vector2 point) const { return !HoleArea().Contains(point); }

}  // namespace platform
