#pragma once

#include <optional>
#include <vector>

#include "platform/draw/Span.h"
#include "platform/math/Color.h"
#include "platform/math/Rect.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "platform/ui/LayoutSize.h"
#include "platform/ui/Rectangle.h"

namespace platform {

class Material;
class Painter;
struct PictureEffect;

// Beside a graphic: changes the material that the graphic is drawn with.
struct IMaterialModifier {
    IMaterialModifier() { ++s_count; }
    virtual ~IMaterialModifier() { --s_count; }
    virtual Ptr<Material> GetModifiedMaterial(Ptr<Material> base) = 0;  // none is a plain look
    static inline int s_count = 0;
};

// Something that a canvas draws in its rectangle. An object has one at most.
class Graphic : public Component {
public:
    Ptr<Rectangle> GetRectangle() const;
    Ptr<Canvas> GetCanvas() const { return GetRectangle()->GetCanvas(); }

    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color) { _color = color; }
    float Alpha() const { return _color->a; }
    void SetAlpha(float alpha) { _color = _color->WithAlpha(alpha); }

    // Whether it takes touches; one that doesn't lets them through to what lies behind.
    bool IsTouchable() const { return _isTouchable; }
    void SetTouchable(bool touchable) { _isTouchable = touchable; }

    // A tint on top of the colour, set by the widget that it belongs to.
    const Color& StateTint() const { return _stateTint; }
    void SetStateTint(const Color& tint) { FadeStateTint(tint, 0); }
    void FadeStateTint(const Color& tint, float seconds);  // of real time; a later call takes over

    BlendMode Blend() const { return _blend; }  // Add for light
    void SetBlend(BlendMode blend) { _blend = blend; }

    Ptr<Material> GetMaterial() const { return _material; }
    void SetMaterial(Ptr<Material> material) { _material = std::move(material); }
    Ptr<Material> DrawnMaterial() const;  // after the modifiers beside it

    // In a space that begins at the rectangle's top left, y down.
    virtual void Draw(Painter& painter, Vector2 size) = 0;
    // Whether it is there at a point of its rectangle, in the rectangle's own space.
    virtual bool IsHit(Vector2 point) const { return true; }
    virtual LayoutSize Measure(LayoutAxis axis) const { return {}; }
    virtual void SetNativeSize() {}

    void CopyState(const Component& original) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void LayoutChanged() const;                        // its measures did
    Color DrawnColor() const;                          // with the tint, and the material's "_Color"
    std::optional<PictureEffect> DrawnEffect() const;  // what the material does to its picture

private:
    struct TintFade;
    static std::vector<TintFade>& TintFades();
    static void AdvanceTintFades();
    bool HasModifier() const;

    Serialized<Color> _color{"color", Color::White};
    Serialized<bool> _isTouchable{"touchable", true};
    Serialized<BlendMode> _blend{"blend"};
    Color _stateTint = Color::White;
    Ptr<Material> _material;
};

}  // namespace platform
