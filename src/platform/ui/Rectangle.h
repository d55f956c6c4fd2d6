#pragma once

#include <array>
#include <optional>

#include "platform/math/Rect.h"
#include "platform/scene/Transform.h"
#include "platform/ui/LayoutSize.h"

namespace platform {

class AspectFitter;
class Camera;
class Canvas;
class CanvasGroup;
class ContentSizeFitter;
class Graphic;
class LayoutElement;
class LayoutGroup;
class Mask;

// The place of a screen element, relative to the rectangle around it. Anchors are shares of that one's sides:
// where they lie together the size is fixed, where they lie apart it follows. y goes up.
class Rectangle final : public Transform {
public:
    ~Rectangle() override;

    // From the pivot, which is the point that the transform places.
    const Rect& Area() const { return _area; }
    Vector2 Size() const { return _area.Size(); }
    float Width() const { return _area.width; }
    float Height() const { return _area.height; }
    void SetWidth(float width);  // whatever the anchors are
    void SetHeight(float height);
    void SetSize(Vector2 size);

    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 Pivot() const { return _pivot; }
    void SetPivot(Vector2 pivot);

    Vector2 AnchoredPosition() const { return _anchoredPosition; }  // of the pivot, from between the anchors
    void SetAnchoredPosition(Vector2 position);
    Vector2 SizeDelta() const {
        return _sizeDelta;
    }  // how much larger it is than the space between the anchors
    void SetSizeDelta(Vector2 delta);
    Vector2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }  // from the lower anchor
    Vector2 OffsetMax() const { return _anchoredPosition + _sizeDelta * (Vector2::One - _pivot); }
    void SetOffsetMin(Vector2 offset) { SetOffsets(offset, OffsetMax()); }
    void SetOffsets(Vector2 min, Vector2 max);
    // All of the rectangle around it, but for a margin.
    void Stretch(float left = 0, float right = 0, float top = 0, float bottom = 0);

    using Corners = std::array<Vector3, 4>;  // bottom left, top left, top right, bottom right
    Corners LocalCorners() const;
    Corners WorldCorners() const;

    // A screen point on this rectangle's plane, as seen by the camera; without one, as an overlay canvas has
    // it. None when the view runs along the plane or looks away from it.
    std::optional<Vector3> ScreenToWorldPoint(Vector2 screen, const Ptr<Camera>& camera) const;
    std::optional<Vector2> ScreenToLocalPoint(Vector2 screen, const Ptr<Camera>& camera) const;
    bool ContainsScreenPoint(Vector2 screen, const Ptr<Camera>& camera) const;

    Ptr<Rectangle> ParentRectangle() const { return OuterRectangle(); }
    Ptr<Canvas> GetCanvas() const;      // the nearest one around it, or its own
    Ptr<Canvas> GetRootCanvas() const;  // the outermost one

    void CopyState(const Component& original) override;

    // The screen elements on this object while they are on; canvases find them here when they draw and are
    // touched.
    struct Parts {
        Graphic* graphic = nullptr;
        CanvasGroup* group = nullptr;
        Canvas* canvas = nullptr;
        Mask* mask = nullptr;
        LayoutGroup* layout = nullptr;
        LayoutElement* element = nullptr;
        ContentSizeFitter* fitter = nullptr;
        AspectFitter* aspect = nullptr;
        float drawnScale = 1;  // of it and all below it around its middle; touches don't notice
    };
    Parts parts;

    // Where a layout puts it: from the left or from the top of the rectangle around it.
    void SetInset(LayoutAxis axis, float distance, float size);

    // The canvas sets its own rectangle.
    void SetFree(const Vector3& position, const Quaternion& rotation, const Vector3& scale, Vector2 size);

protected:
    void OnPlaced() override;
    void OnAdopted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Layout;

    Rectangle* OuterRectangle() const;
    Vector2 AnchorPoint() const;  // of the pivot, in the space of the rectangle around it
    void Place();
    void PlaceChildren();

    Vector2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f};
    Vector2 _pivot{0.5f, 0.5f};
    Vector2 _anchoredPosition;
    Vector2 _sizeDelta{100, 100};
    Rect _area;
    Ptr<Rectangle> _layoutOuter;  // whose layout counts on it
    bool _isPlacing = false;
    bool _isFree = false;
    bool _isLayoutDirty = false;
};

// The object's rectangle; a plain transform is replaced, below it as well.
Ptr<Rectangle> RectangleOf(SceneObject& object);
inline Ptr<Rectangle> RectangleOf(const Component& component) {
    return RectangleOf(*component.GetSceneObject());
}

}  // namespace platform
