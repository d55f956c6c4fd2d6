/*
 * Works out where a rectangle lies from its anchors, pivot, size delta and anchored position. The
 * setters store their values and call Place(), which reads the outer rectangle and passes a
 * changed area on to the children. A position set from elsewhere comes back through OnPlaced() and
 * is turned into an anchored position. SetFree() leaves this path, taking place and size from its
 * caller. The remaining functions convert points between screen, world and rectangle, and find the
 * canvases around it.
 */
#include "platform/ui/Rectangle.h"

#include "platform/camera/Camera.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Layout.h"

namespace platform {

static const ComponentType<Rectangle> s_rectangleType;

Rectangle::~Rectangle() = default;

Rectangle* Rectangle::OuterRectangle() const {
    const auto object = GetSceneObject();
    if (!object) return nullptr;
    const auto parent = object->Parent();
    // A parent with a plain transform counts as no outer rectangle, just like having no parent.
    return parent ? dynamic_cast<Rectangle*>(parent->GetTransform().Get()) : nullptr;
}

Vector2 Rectangle::AnchorPoint() const {
    const auto* outer = OuterRectangle();
    if (!outer) return {};
    // The pivot picks the point between the anchors. With anchors 0 and 1 and pivot 0.5 the share
    // is 0.5, so an outer area from -100 with width 200 gives 0.
    const Vector2 share = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
    return outer->_area.Position() + outer->_area.Size() * share;
}

void Rectangle::Place() {
    if (_isFree) return;
    const auto* outer = OuterRectangle();
    // The delta adds to the span of the anchors: in an outer width of 200, anchors 0 and 1 with
    // delta -20 give 180. With equal anchors, or no outer rectangle, the delta is the size itself.
    const Vector2 size = (outer ? outer->Size() * (_anchorMax - _anchorMin) : Vector2{}) + _sizeDelta;
    const Rect area = Rect::From(-(size * _pivot), size);
    const Vector2 position = AnchorPoint() + _anchoredPosition;
    const Vector3 before = LocalPosition();
    if (before.x != position.x || before.y != position.y) {
        // Keeps OnPlaced() from working the anchored position out again from a move that was
        // itself made from it.
        _isPlacing = true;
        SetLocalPosition({position.x, position.y, before.z});
        _isPlacing = false;
    }
    // Children are placed within this area in local space, so a mere move of this rectangle needs
    // no work on them.
    if (area == _area) return;
    const bool isResized = area.width != _area.width || area.height != _area.height;
    _area = area;
    PlaceChildren();
    // A new pivot shifts the area without changing its size: the children are placed again, but no
    // resize is told.
    if (isResized) TellResized();
}

void Rectangle::PlaceChildren() {
    const auto object = GetSceneObject();
    for (size_t i = 0; i < object->ChildCount(); ++i) {
        if (auto* child = dynamic_cast<Rectangle*>(object->Children()[i]->GetTransform().Get()))
            child->Place();
    }
}

void Rectangle::OnPlaced() {
    if (_isPlacing || _isFree) return;
    // The reverse of the sum in Place(), so a position set directly survives the next placing.
    _anchoredPosition = LocalPosition().XY() - AnchorPoint();
}

void Rectangle::OnAdopted() {
    Place();
    if (!IsActiveAndEnabled()) return;
    // Compared before OnEnabled() below overwrites the remembered outer rectangle. OnDisabled()
    // marks the old one for layout, OnEnabled() the new one.
    const bool isMoved = _layoutOuter != OuterRectangle();
    OnDisabled();
    OnEnabled();
    if (isMoved) CanvasGroup::TellListeners(*GetSceneObject());
}

// The layouts around it count on it, or no longer do.
void Rectangle::OnEnabled() {
    _layoutOuter = OuterRectangle();
    if (_layoutOuter) Layout::MarkDirty(*_layoutOuter);
}
void Rectangle::OnDisabled() {
    if (_layoutOuter) Layout::MarkDirty(*_layoutOuter);
}

void Rectangle::SetFree(const Vector3& position, const Quaternion& rotation, const Vector3& scale,
                        Vector2 size) {
    // From here on Place() and OnPlaced() return at once, so anchors and the outer rectangle no
    // longer move this one.
    _isFree = true;
    const auto parent = Transform::Parent();
    const Vector3 around = parent ? parent->LossyScale() : Vector3::One;
    const Vector3 localPosition = parent ? parent->InverseTransformPoint(position) : position;
    const Quaternion localRotation = parent ? parent->Rotation().Inverse() * rotation : rotation;
    // Divides out the parent's scale: a wanted 1 under a parent scaled by 2 becomes 0.5.
    const Vector3 localScale{scale.x / around.x, scale.y / around.y, scale.z / around.z};
    if (!LocalPosition().Equals(localPosition)) SetLocalPosition(localPosition);
    if (!LocalRotation().Equals(localRotation)) SetLocalRotation(localRotation);
    if (!LocalScale().Equals(localScale)) SetLocalScale(localScale);
    const Rect area = Rect::From(-(size * _pivot), size);
    if (area == _area) return;
    _sizeDelta = size;
    _area = area;
    PlaceChildren();
    TellResized();
}

void Rectangle::SetAnchors(Vector2 min, Vector2 max) {
    _anchorMin = min;
    _anchorMax = max;
    Place();
}

void Rectangle::SetPivot(Vector2 pivot) {
    _pivot = pivot;
    Place();
}

void Rectangle::SetAnchoredPosition(Vector2 position) {
    _anchoredPosition = position;
    Place();
}

void Rectangle::SetSizeDelta(Vector2 delta) {
    _sizeDelta = delta;
    Place();
}

// Changes the delta by what the width lacks, so it works for stretched anchors too. With delta -20
// and width 180, asking for 150 gives delta -50.
void Rectangle::SetWidth(float width) { SetSizeDelta({_sizeDelta.x + width - Width(), _sizeDelta.y}); }
void Rectangle::SetHeight(float height) { SetSizeDelta({_sizeDelta.x, _sizeDelta.y + height - Height()}); }
void Rectangle::SetSize(Vector2 size) { SetSizeDelta(_sizeDelta + size - Size()); }

void Rectangle::SetInset(LayoutAxis axis, float distance, float size) {
    const Vector2 anchor{0, 1};
    Vector2 min = _anchorMin, max = _anchorMax, delta = _sizeDelta, position = _anchoredPosition;
    if (axis == LayoutAxis::Horizontal) {
        // Both anchors go to the left edge, so the outer width no longer affects the size.
        // Distance 10, size 100 and pivot 0.5 put the pivot at 60.
        min.x = max.x = anchor.x;
        delta.x = size;
        position.x = distance + size * _pivot.x;
    } else {
        min.y = max.y = anchor.y;
        delta.y = size;
        // Measured down from the top edge, hence negative: distance 10, size 100 and pivot 0.25
        // give -85.
        position.y = -distance - size * (1 - _pivot.y);
    }
    if (min.Equals(_anchorMin) && max.Equals(_anchorMax) && delta.Equals(_sizeDelta) &&
        position.Equals(_anchoredPosition)) {
        return;
    }
    _anchorMin = min;
    _anchorMax = max;
    _sizeDelta = delta;
    _anchoredPosition = position;
    Place();
}

void Rectangle::SetOffsets(Vector2 min, Vector2 max) {
    // The offsets are the lower left and upper right corners, seen from their anchors. From 10 to
    // -10 the delta is -20, and with pivot 0.5 the position is 0.
    _sizeDelta = max - min;
    _anchoredPosition = min + _sizeDelta * _pivot;
    Place();
}

void Rectangle::Stretch(float left, float right, float top, float bottom) {
    _anchorMin = Vector2::Zero;
    _anchorMax = Vector2::One;
    // Right and top are margins inward, while offsets count to the right and up, so these two
    // change sign.
    SetOffsets({left, bottom}, {-right, -top});
}

Rectangle::Corners Rectangle::LocalCorners() const {
    const Vector2 min = _area.Min(), max = _area.Max();
    // Clockwise from the lower left, with y up.
    return {Vector3{min.x, min.y, 0}, {min.x, max.y, 0}, {max.x, max.y, 0}, {max.x, min.y, 0}};
}

Rectangle::Corners Rectangle::WorldCorners() const {
    auto corners = LocalCorners();
    for (auto& corner : corners) corner = TransformPoint(corner);
    return corners;
}

std::optional<Vector3> Rectangle::ScreenToWorldPoint(Vector2 screen, const Ptr<Camera>& camera) const {
    const Ray ray =
        camera ? camera->ScreenPointToRay(screen) : Ray{{screen.x, screen.y, -1000}, Vector3::Forward};
    const Plane plane = Plane::Through(Position(), Rotation() * Vector3::Back);
    float distance = 0;
    // A failed raycast still counts if the ray starts on the plane itself; otherwise there is no
    // point to give.
    if (!plane.Raycast(ray, distance) && plane.GetDistanceToPoint(ray.origin) != 0) return {};
    return ray.GetPoint(distance);
}

std::optional<Vector2> Rectangle::ScreenToLocalPoint(Vector2 screen, const Ptr<Camera>& camera) const {
    const auto world = ScreenToWorldPoint(screen, camera);
    if (!world) return {};
    return InverseTransformPoint(*world).XY();
}

bool Rectangle::ContainsScreenPoint(Vector2 screen, const Ptr<Camera>& camera) const {
    const auto point = ScreenToLocalPoint(screen, camera);
    return point && _area.Contains(*point);
}

Ptr<Canvas> Rectangle::GetCanvas() const { return GetSceneObject()->GetComponentInParent<Canvas>(true); }

Ptr<Canvas> Rectangle::GetRootCanvas() const {
    auto canvas = GetCanvas();
    while (canvas) {
        // Searches from the parent of the canvas, as a search from its own object would find the
        // same canvas again and never end.
        const auto parent = canvas->GetSceneObject()->Parent();
        const auto outer = parent ? parent->GetComponentInParent<Canvas>(true) : nullptr;
        if (!outer) break;
        canvas = outer;
    }
    return canvas;
}

void Rectangle::CopyState(const Component& original) {
    if (const auto* rectangle = dynamic_cast<const Rectangle*>(&original)) {
        _anchorMin = rectangle->_anchorMin;
        _anchorMax = rectangle->_anchorMax;
        _pivot = rectangle->_pivot;
        _sizeDelta = rectangle->_sizeDelta;
        Transform::CopyState(original);
        // Copied after the transform, whose new position can reach OnPlaced() and overwrite this
        // value. Place() then applies it.
        _anchoredPosition = rectangle->_anchoredPosition;
        Place();
    } else {
        Transform::CopyState(original);
    }
}

Ptr<Rectangle> RectangleOf(SceneObject& object) {
    const auto there = Cast<Rectangle>(object.GetTransform());
    if (there.Get()) return there;  // also while the object ends
    const auto rectangle = object.AddComponent<Rectangle>();
    // The children need rectangles as well to be placed in this one. The descent stops at a child
    // that already has one.
    for (size_t i = 0; i < object.ChildCount(); ++i) RectangleOf(*object.Child(i));
    return rectangle;
}

}  // namespace platform
