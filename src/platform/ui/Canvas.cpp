/*
 * Draws trees of rectangles under canvases and finds the graphics under a touch. Enabled canvases
 * stand in one list; a step of the frame loop fits the root ones to the screen or their camera,
 * then updates the layout. Drawing and touch each walk down from a canvas with a matrix from world
 * to pixels, and both leave out inactive objects and inner canvases that have their own order.
 * Canvases and groups enter themselves in the parts of their rectangle while enabled, and the
 * walks read them there.
 */
#include "platform/ui/Canvas.h"

#include <algorithm>
#include <optional>

#include "platform/camera/Camera.h"
#include "platform/collection/ScratchList.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Layout.h"
#include "platform/window/Screen.h"

namespace platform {

static const ComponentType<Canvas> s_canvasType;
static const ComponentType<CanvasScaler> s_canvasScalerType;
static const ComponentType<CanvasGroup> s_canvasGroupType;
static const ComponentType<Mask> s_maskType;

namespace {

std::vector<Canvas*>& ActiveCanvases() {
    static std::vector<Canvas*> canvases;
    return canvases;
}

// Tells that a canvas is drawn at this moment.
struct Drawing {
    // Counted, not flagged, so that a canvas drawn during another's drawing does not end the state
    // early.
    Drawing() { ++s_count; }
    ~Drawing() { --s_count; }
    static inline int s_count = 0;
};

// Calls f for the groups that hold for an object, the innermost first.
template <class F>
void EachGroup(const SceneObject* object, F&& f) {
    // Begins with the object itself; who wants only the groups around it passes the parent. A
    // group that ignores outer ones still counts, but is the last.
    for (; object; object = object->Parent().Get()) {
        const auto* rectangle = dynamic_cast<const Rectangle*>(object->GetTransform().Get());
        const auto* group = rectangle ? rectangle->parts.group : nullptr;
        if (!group) continue;
        f(*group);
        if (group->IgnoresOuterGroups()) return;
    }
}

// One walk over the tree, with what holds for all below.
struct CanvasWalk {
    Painter& painter;
    const Matrix4x4& worldToPixels;
    const Canvas& canvas;

    void Draw(const SceneObject& object, float alpha) const;
    void DrawPlaced(const SceneObject& object, Rectangle& rectangle, float alpha) const;
    void DrawChildren(const SceneObject& object, float alpha) const;
    void DrawMasked(const SceneObject& object, Rectangle& rectangle, float alpha) const;
    void DrawGraphic(Rectangle& rectangle, float alpha) const;
};

// What is upright but for rounding becomes upright, so that letters stay crisp.
void Straighten(Transform2D& place) {
    // Relative to the other part, so it holds at any scale: of a right of (200, 0.01) the 0.01
    // goes, being less than 0.02. A quarter turn stays, since there the other part is near zero.
    constexpr float slack = 1e-4f;
    if (std::abs(place.right.y) < slack * std::abs(place.right.x)) place.right.y = 0;
    if (std::abs(place.down.x) < slack * std::abs(place.down.y)) place.down.x = 0;
}

// Leads from the space that graphics draw in, with its origin at the top left and y downwards, to
// pixels. The rectangle's own y goes up, hence the top as origin and the negated up.
Transform2D PlaceOf(const Rectangle& rectangle, const Matrix4x4& worldToPixels) {
    const Rect& area = rectangle.Area();
    const float top = area.y + area.height;
    const Matrix4x4& toWorld = rectangle.LocalToWorld();
    const auto& last = worldToPixels.m[3];
    Transform2D place;
    // With this last row w stays 1, so nothing needs dividing and three columns of the product are
    // enough.
    if (last[0] == 0 && last[1] == 0 && last[2] == 0 && last[3] == 1) {
        const auto seen = [&](int column) {
            const auto along = [&](const float(&row)[4]) {
                return row[0] * toWorld.m[0][column] + row[1] * toWorld.m[1][column] +
                       row[2] * toWorld.m[2][column];
            };
            return Vector2{along(worldToPixels.m[0]), along(worldToPixels.m[1])};
        };
        const Vector2 right = seen(0), up = seen(1);
        // Column 3 is a point and needs the translation too; columns 0 and 1 are directions and
        // must not have it.
        const Vector2 pivot = seen(3) + Vector2{worldToPixels.m[0][3], worldToPixels.m[1][3]};
        // For an area of {-50, -20, 100, 40} at the world's origin, without a camera and in a
        // picture 600 high, the pivot is (0, 600), up is (0, -1) and the origin becomes (-50,
        // 580).
        place = {right, -up, pivot + right * area.x + up * top};
    } else {  // with a perspective
        // Transform2D has no perspective, so the place is exact at the top left corner and takes
        // its directions from there.
        const Matrix4x4 toPixels = worldToPixels * toWorld;
        const auto at = [&](float x, float y) {
            const Vector4 p = toPixels * Vector4{x, y, 0, 1};
            return Vector2{p.x, p.y} / (p.w != 0 ? p.w : 1);
        };
        const Vector2 origin = at(area.x, top);
        // A hundred units away, since the difference of neighbours would be all rounding.
        place = {(at(area.x + 100, top) - origin) / 100, (at(area.x, top - 100) - origin) / 100, origin};
    }
    Straighten(place);
    return place;
}

// From the world into the world, for a rectangle that is drawn larger or smaller than it is.
Matrix4x4 ScaledWhereItIs(const Rectangle& rectangle) {
    const float scale = rectangle.parts.drawnScale;
    // Keeps the centre still: at x = 10 with scale 2 the rest is -10, and 10 * 2 - 10 is 10 again.
    const Vector2 rest = rectangle.Area().Center() * (1 - scale);
    const auto scaling = Matrix4x4::TRS(Vector3::From(rest), Quaternion::Identity, {scale, scale, 1});
    return rectangle.LocalToWorld() * scaling * rectangle.WorldToLocal();
}

void CanvasWalk::DrawGraphic(Rectangle& rectangle, float alpha) const {
    Graphic* graphic = rectangle.parts.graphic;
    // Skips this graphic alone; the callers go on to the children, whose groups may ignore the
    // outer alpha.
    if (!graphic || alpha <= 0 || graphic->GetColor().a <= 0) return;
    painter.SetTransform(PlaceOf(rectangle, worldToPixels));
    painter.SetOpacity(alpha);
    painter.SetBlend(graphic->Blend());
    graphic->Draw(painter, rectangle.Size());
    // Transform and opacity are set anew for each graphic, but a mask's shape is drawn without
    // setting the blend, so it must be back to normal.
    painter.SetBlend(BlendMode::Normal);
}

void CanvasWalk::DrawChildren(const SceneObject& object, float alpha) const {
    for (const auto& child : object.Children()) Draw(*child, alpha);
}

void CanvasWalk::DrawMasked(const SceneObject& object, Rectangle& rectangle, float alpha) const {
    const Mask& mask = *rectangle.parts.mask;
    const Rect all{0, 0, rectangle.Width(), rectangle.Height()};
    // Before the clip or layer begins, so the mask does not cut its own visible graphic.
    if (mask.ShowsGraphic()) DrawGraphic(rectangle, alpha);
    const Transform2D place = PlaceOf(rectangle, worldToPixels);
    painter.SetTransform(place);
    const bool isShaped = mask.UsesGraphic() && rectangle.parts.graphic;
    // An upright rectangle without a shape needs only a clip, which saves the layer. The clip
    // lives until the children are drawn, as the return is inside its scope.
    if (place.IsUpright() && !isShaped) {
        const Painter::Clip clip(painter, all);
        return DrawChildren(object, alpha);
    }
    painter.SetOpacity(1);  // the children have theirs
    painter.BeginLayer(all);
    DrawChildren(object, alpha);
    painter.BeginMask();
    // The children have left their own transforms in the painter.
    painter.SetTransform(place);
    if (isShaped) {
        rectangle.parts.graphic->Draw(painter, rectangle.Size());
    } else {
        painter.FillRect(all, Color::White);
    }
    painter.EndLayer();
}

void CanvasWalk::Draw(const SceneObject& object, float alpha) const {
    if (!object.IsActiveInHierarchy()) return;
    auto* rectangle = dynamic_cast<Rectangle*>(object.GetTransform().Get());
    // An object without a rectangle draws nothing itself but passes its alpha on unchanged.
    if (!rectangle) return DrawChildren(object, alpha);

    const auto& parts = rectangle->parts;
    // Such a canvas is listed by CollectInDrawingOrder and drawn on its own; the comparison keeps
    // the walk from skipping the canvas it began with.
    if (parts.canvas && parts.canvas != &canvas && parts.canvas->HasOwnOrder()) return;
    // Under an outer 0.5 a group of 0.5 gives 0.25, or 0.5 when it ignores outer groups.
    if (parts.group) alpha = parts.group->Alpha() * (parts.group->IgnoresOuterGroups() ? 1 : alpha);
    if (parts.drawnScale == 1) return DrawPlaced(object, *rectangle, alpha);
    // The scaled matrix goes down to the children as well, so scales of nested rectangles
    // multiply. HitWalk leaves drawnScale out: touches go by the real size.
    const Matrix4x4 scaled = worldToPixels * ScaledWhereItIs(*rectangle);
    CanvasWalk{painter, scaled, canvas}.DrawPlaced(object, *rectangle, alpha);
}

void CanvasWalk::DrawPlaced(const SceneObject& object, Rectangle& rectangle, float alpha) const {
    if (rectangle.parts.mask) return DrawMasked(object, rectangle, alpha);
    DrawGraphic(rectangle, alpha);
    DrawChildren(object, alpha);
}

// The same walk for a touch.
struct HitWalk {
    const Matrix4x4& worldToPixels;
    const Canvas& canvas;
    Vector2 pixel;
    std::vector<Graphic*>& hits;

    void Visit(const SceneObject& object, bool isBlocking) const;
};

// The pixel in the rectangle's own space; none when the rectangle is seen from the side.
std::optional<Vector2> LocalPoint(const Rectangle& rectangle, const Matrix4x4& worldToPixels, Vector2 pixel) {
    const Transform2D place = PlaceOf(rectangle, worldToPixels);
    const float area = place.right.x * place.down.y - place.right.y * place.down.x;
    // Written as a negation so that NaN also gives no point.
    if (!(std::abs(area) > 1e-12f)) return {};
    const Vector2 from = pixel - place.origin;
    // Solves from = right * x + down * y. With right (2, 0), down (0, 2) and from (20, 20), area
    // is 4 and both x and y are 10.
    const float x = (from.x * place.down.y - from.y * place.down.x) / area;
    const float y = (from.y * place.right.x - from.x * place.right.y) / area;
    // y was measured down from the top, while the rectangle's own space counts up from area.y.
    return Vector2{rectangle.Area().x + x, rectangle.Area().y + rectangle.Height() - y};
}

void HitWalk::Visit(const SceneObject& object, bool isBlocking) const {
    if (!object.IsActiveInHierarchy()) return;
    if (auto* rectangle = dynamic_cast<Rectangle*>(object.GetTransform().Get())) {
        const auto& parts = rectangle->parts;
        if (parts.canvas && parts.canvas != &canvas && parts.canvas->HasOwnOrder()) return;
        // A group that does not block switches off all below it, until an inner one both blocks
        // and ignores outer groups.
        if (parts.group)
            isBlocking = parts.group->BlocksTouches() && (isBlocking || parts.group->IgnoresOuterGroups());
        const bool isTouchable = isBlocking && parts.graphic && parts.graphic->IsTouchable();
        if (isTouchable || parts.mask) {
            const auto point = LocalPoint(*rectangle, worldToPixels, pixel);
            const bool isInside = point && rectangle->Area().Contains(*point);
            // Outside a mask nothing below can be hit. This goes by the rectangle, even when the
            // mask is drawn with the shape of its graphic.
            if (parts.mask && !isInside) return;
            // A parent is added before its children, as in drawing, so among the hits of one
            // canvas the last lies in front.
            if (isTouchable && isInside && parts.graphic->IsHit(*point)) hits.push_back(parts.graphic);
        }
    }
    for (const auto& child : object.Children()) Visit(*child, isBlocking);
}

}  // namespace

const std::vector<Canvas*>& Canvas::All() { return ActiveCanvases(); }

void Canvas::CollectInDrawingOrder(std::vector<Canvas*>& canvases) {
    // Those of a camera that is drawn later lie in front, and those without one before all.
    const auto placeOf = [](const Canvas* canvas) {
        // Pairs compare by depth first and by sorting order only when depths are equal.
        const auto camera = canvas->GetCamera();
        return std::pair(camera ? camera->Depth() : Maths::Infinity, canvas->SortingOrder());
    };
    const auto isBehind = [&](const Canvas* a, const Canvas* b) { return placeOf(a) < placeOf(b); };
    for (Canvas* canvas : ActiveCanvases()) {
        // Other canvases are drawn within the walk of an outer one. The search needs a list that
        // is empty or already in this order; equals keep the order in which they were enabled.
        if (canvas->IsRoot() || canvas->HasOwnOrder())
            canvases.insert(std::ranges::upper_bound(canvases, canvas, isBehind), canvas);
    }
}

bool Canvas::IsSeenBy(const Camera* camera) const {
    const auto own = GetCamera();
    const bool isInWorld = GetRectangle()->GetRootCanvas()->Kind() == CanvasKind::World;
    // No camera stands for the picture that is drawn without one. A canvas of kind Camera belongs
    // there too while it has no camera.
    if (!camera) return !own && !isInWorld;
    // A canvas in the world shows for each camera whose mask has its layer, not just for its own,
    // but it must have one.
    return (own.Get() == camera || (own && isInWorld)) &&
           Layers::Contains(camera->CullingMask(), GetSceneObject()->Layer());
}

bool Canvas::IsRebuilding() { return Drawing::s_count > 0 || Layout::IsRebuilding(); }

void Canvas::ForceUpdateAll() {
    // By index, so that a canvas enabled meanwhile may join the list. Layout comes after, as it
    // works with the fitted sizes.
    for (size_t i = 0; i < ActiveCanvases().size(); ++i) ActiveCanvases()[i]->Fit();
    Layout::Update();
}

int Canvas::LayerOf(const SceneObject& object) {
    const auto rectangle = Cast<Rectangle>(object.GetTransform());
    // Only an object on the default layer takes that of its canvas; another layer was chosen and
    // stays.
    const auto canvas = object.Layer() == Layers::Default && rectangle ? rectangle->GetCanvas() : nullptr;
    return canvas ? canvas->GetSceneObject()->Layer() : object.Layer();
}

Ptr<Canvas> Canvas::Create(std::string name, Ptr<SceneObject> parent) {
    // Inactive until layer, rectangle and canvas are there, so that the canvas is enabled with all
    // of it in place.
    const auto object = SceneObject::CreateInactive(std::move(name), std::move(parent));
    object->SetLayer(Layers::UI);
    RectangleOf(*object);
    const auto canvas = object->AddComponent<Canvas>();
    object->SetActive(true);
    return canvas;
}

void Canvas::OnCreated() { GetRectangle(); }

void Canvas::OnEnabled() {
    // A local static, so the step is added once, with the first canvas that is enabled.
    static const int step = FrameLoop::AddStep(LoopTiming::PostLateUpdate, 0, &Canvas::ForceUpdateAll);
    (void)step;
    GetRectangle()->parts.canvas = this;
    ActiveCanvases().push_back(this);
    Fit();
}

void Canvas::OnDisabled() {
    GetRectangle()->parts.canvas = nullptr;
    std::erase(ActiveCanvases(), this);
}

bool Canvas::IsRoot() const {
    const auto parent = GetSceneObject()->Parent();
    // Searches from the parent, or the canvas would find itself.
    return !parent || !parent->GetComponentInParent<Canvas>(true);
}

void Canvas::SetKind(CanvasKind kind) {
    _kind = kind;
    if (IsActiveAndEnabled()) Fit();
}

Ptr<Camera> Canvas::GetCamera() const {
    // An inner canvas has the camera of its root, whatever its own fields say.
    if (!IsRoot()) return GetRectangle()->GetRootCanvas()->GetCamera();
    if (_kind == CanvasKind::Overlay) return nullptr;
    if (!_camera && _kind == CanvasKind::World) return Camera::Main();
    return _camera;
}

void Canvas::Fit() {
    // Inner canvases are placed by their parents, and those in the world keep the place they were
    // given.
    if (!IsRoot() || _kind == CanvasKind::World) return;
    const auto camera = _kind == CanvasKind::Camera ? GetCamera() : nullptr;
    const Vector2 screen = camera ? camera->PixelArea().Size() : Screen::Size();
    const auto scaler = GetComponent<CanvasScaler>();
    _scaleFactor = scaler && scaler->IsEnabled() ? scaler->FactorFor(screen) : 1;
    const Vector2 size = screen / _scaleFactor;
    if (!camera) {
        // One unit of the rectangle covers _scaleFactor pixels: a screen of 1920 x 1080 with
        // factor 1.5 gives a size of 1280 x 720, centred at (960, 540).
        return GetRectangle()->SetFree(Vector3::From(screen * 0.5f), Quaternion::Identity,
                                       Vector3::One * _scaleFactor, size);
    }
    const Vector3 bottom = camera->ViewportToWorldPoint({0.5f, 0, _planeDistance});
    const Vector3 top = camera->ViewportToWorldPoint({0.5f, 1, _planeDistance});
    // The view's height in the world at the plane's distance, shared among the canvas units: 10
    // over 720 units gives about 0.0139. The lower bound avoids a division by zero.
    const float scale = Vector3::Distance(bottom, top) / std::max(size.y, 1.0f);
    GetRectangle()->SetFree((bottom + top) * 0.5f, camera->GetTransform()->Rotation(), Vector3::One * scale,
                            size);
}

Matrix4x4 Canvas::WorldToPixels(const Camera* camera, Vector2 pictureSize) const {
    // Here world units are pixels and only y is turned over: in a picture 1080 high, y = 1080
    // becomes 0.
    if (!camera) return {{{1, 0, 0, 0}, {0, -1, 0, pictureSize.y}, {0, 0, 1, 0}, {0, 0, 0, 1}}};
    const Rect area = camera->PixelArea();
    const float x = area.width / 2, y = area.height / 2;
    // Takes -1 to 1 into the camera's area: x = -1 lands on area.x and x = 1 on area.x + width.
    // The offsets are in the column that multiplies w, so PlaceOf may divide afterwards.
    const Matrix4x4 toPixels{
        {{x, 0, 0, area.x + x}, {0, -y, 0, pictureSize.y - area.y - y}, {0, 0, 1, 0}, {0, 0, 0, 1}}};
    return toPixels * camera->Projection() * camera->WorldToCamera();
}

void Canvas::Draw(Painter& painter, const Matrix4x4& worldToPixels) {
    const auto object = GetSceneObject();
    float alpha = 1;  // of the groups around a canvas with its own order
    // From the parent on, since the walk applies the canvas's own group itself and would otherwise
    // count it twice.
    EachGroup(object->Parent().Get(), [&](const CanvasGroup& group) { alpha *= group.Alpha(); });
    const Drawing drawing;
    CanvasWalk{painter, worldToPixels, *this}.Draw(*object, alpha);
    painter.SetTransform({});
    painter.SetOpacity(1);
}

void Canvas::CollectHits(const Matrix4x4& worldToPixels, Vector2 pixel, std::vector<Graphic*>& hits) const {
    const auto object = GetSceneObject();
    bool isBlocking = true;
    EachGroup(object->Parent().Get(),
              [&](const CanvasGroup& group) { isBlocking = isBlocking && group.BlocksTouches(); });
    HitWalk{worldToPixels, *this, pixel, hits}.Visit(*object, isBlocking);
}

void CanvasScaler::SetReferenceResolution(Vector2 resolution) {
    _referenceResolution = resolution;
    if (const auto canvas = GetComponent<Canvas>()) canvas->Fit();
}

void CanvasScaler::SetMatch(ScreenMatch match) {
    _match = match;
    if (const auto canvas = GetComponent<Canvas>()) canvas->Fit();
}

// With a reference of 1280 x 720 and a screen of 1920 x 1440, x is 1.5 and y is 2. Expand takes
// 1.5, so the canvas is 1280 x 960 and holds the whole reference; Shrink takes 2, and at 960 x 720
// it is never larger than the reference.
float CanvasScaler::FactorFor(Vector2 screen) const {
    const float x = screen.x / std::max(_referenceResolution->x, 1.0f);
    const float y = screen.y / std::max(_referenceResolution->y, 1.0f);
    switch (_match) {
        case ScreenMatch::Expand:
            return std::min(x, y);
        case ScreenMatch::Shrink:
            return std::max(x, y);
        case ScreenMatch::Width:
            return x;
        case ScreenMatch::Height:
            return y;
    }
    return 1;
}

void CanvasGroup::SetInteractable(bool interactable) {
    if (_isInteractable == interactable) return;
    _isInteractable = interactable;
    // While disabled the group holds for nobody; OnEnabled tells the listeners later.
    if (IsActiveAndEnabled()) TellListeners(*GetSceneObject());
}

void CanvasGroup::SetIgnoresOuterGroups(bool ignores) {
    _ignoresOuterGroups = ignores;
    if (IsActiveAndEnabled()) TellListeners(*GetSceneObject());
}

void CanvasGroup::OnEnabled() {
    // Entered before the listeners hear of it, because AllowsInteraction finds groups through
    // parts.
    RectangleOf(*this)->parts.group = this;
    if (!IsSilent()) TellListeners(*GetSceneObject());
}
void CanvasGroup::OnDisabled() {
    RectangleOf(*this)->parts.group = nullptr;
    if (!IsSilent()) TellListeners(*GetSceneObject());
}

void CanvasGroup::TellListeners(const SceneObject& object) {
    // Collected first and checked again one by one, since a listener's answer may destroy others.
    ScratchList<Ptr<ICanvasGroupListener>> listeners;
    object.CollectInChildren(listeners, false);
    for (const auto& listener : listeners) {
        if (listener) listener->OnCanvasGroupChanged();
    }
}

// The object's own group counts too, and one that forbids is enough, up to the first that ignores
// outer groups. Without a group it is allowed.
bool CanvasGroup::AllowsInteraction(const SceneObject& object) {
    bool allows = true;
    EachGroup(&object, [&](const CanvasGroup& group) { allows = allows && group.IsInteractable(); });
    return allows;
}

}  // namespace platform
