#pragma once

#include <optional>

#include "platform/draw/Painter.h"
#include "platform/draw/Sprite.h"
#include "platform/record/Enum.h"
#include "platform/ui/Graphic.h"

namespace platform {

ENUM(ImageKind, Simple, Sliced, Tiled);

// What an image without a sprite looks like: a plain plate.
struct PlateStyle {
    float cornerRadius = 0;
    float borderWidth = 0;
    Color borderColor = Color::Black;
    float shadow = 0;                   // how far it reaches
    Color color = Color::White;         // times the image's
    std::optional<Color> bottom;        // its colour at the lower edge, where it differs
    std::optional<Color> borderBottom;  // the same of the border; for opaque plates
    std::optional<Color> shadowColor;
    float shine = 0;  // how white the upper half gleams, 0 to 1
    float edge = 0;   // a line around all of it; like the border it lies inside of the rectangle
    float lip = 0;    // how much thicker the edge is below, like a toy's
    Color edgeColor = Color::Black;
    bool operator==(const PlateStyle&) const = default;
};

// Shows a sprite, or a plate of its colour.
class Image final : public Graphic {
public:
    Ref<Sprite> GetSprite() const { return _sprite; }
    void SetSprite(Ref<Sprite> sprite);
    // Shown instead while it is set.
    Ref<Sprite> OverrideSprite() const { return _overrideSprite; }
    void SetOverrideSprite(Ref<Sprite> sprite) { _overrideSprite = std::move(sprite); }

    ImageKind Kind() const { return _kind; }
    void SetKind(ImageKind kind) { _kind = kind; }
    float FillAmount() const { return _fill.amount; }  // 0 to 1
    void SetFillAmount(float amount);
    const ImageFill& Fill() const { return _fill; }
    void SetFill(const ImageFill& fill) { _fill = fill; }
    bool KeepsAspect() const { return _keepsAspect; }
    void SetKeepsAspect(bool keeps) { _keepsAspect = keeps; }
    const PlateStyle& Plate() const { return _plate; }
    void SetPlate(const PlateStyle& plate) { _plate = plate; }

    void Draw(Painter& painter, Vector2 size) override;
    LayoutSize Measure(LayoutAxis axis) const override;
    void SetNativeSize() override;
    void CopyState(const Component& original) override;

private:
    ImageFill DrawnFill() const;  // a gauge's shader sets it too
    void DrawPlate(Painter& painter, Vector2 size) const;
    void DrawPlate(Painter& painter, Vector2 size, const ImageFill& fill) const;

    Serialized<ImageKind> _kind{"kind", ImageKind::Sliced};
    Serialized<bool> _keepsAspect{"keepsAspect"};
    Ref<Sprite> _sprite;
    Ref<Sprite> _overrideSprite;
    ImageFill _fill;
    PlateStyle _plate;
};

// Shows any texture, also one that a camera draws into.
class RawImage final : public Graphic {
public:
    Ptr<Texture> GetTexture() const { return _texture; }
    void SetTexture(Ptr<Texture> texture);     // owned by somebody else
    void SetOwnTexture(Ref<Texture> texture);  // kept until it is replaced
    bool KeepsAspect() const { return _keepsAspect; }
    void SetKeepsAspect(bool keeps) { _keepsAspect = keeps; }
    // Also keeps it, but leaves no room free: what reaches beyond is cut off.
    void SetCovers(bool covers) { _covers = covers; }
    // Shown without a texture, and beside one that keeps its aspect.
    void SetBackground(const Color& color) { _background = color; }

    void Draw(Painter& painter, Vector2 size) override;
    LayoutSize Measure(LayoutAxis axis) const override;
    void SetNativeSize() override;
    void CopyState(const Component& original) override;

private:
    Vector2 ShownSize() const;  // of the texture's part

    Serialized<Rect> _uvRect{"uvRect", Rect{0, 0, 1, 1}};
    Serialized<bool> _keepsAspect{"keepsAspect"}, _covers{"covers"};
    Serialized<Color> _background{"background", Color::White};
    Ptr<Texture> _texture;
    Ref<Texture> _own;
};

// Covers its rectangle but for a hole, through which the screen behind is seen and touched.
class HoledCover final : public Graphic {
public:
    Ptr<Rectangle> Hole() const { return _hole; }
    void SetHole(Ptr<Rectangle> hole) { _hole = std::move(hole); }

    void Draw(Painter& painter, Vector2 size) override;
    bool IsHit(Vector2 point) const override;

private:
    Rect HoleArea() const;  // in this rectangle's own space

    Serialized<Rectangle> _hole{"hole"};
};

}  // namespace platform
