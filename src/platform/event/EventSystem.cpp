/*
 * Turns the touches and the mouse into calls on the objects under them, once a frame. Process
 * finds what each pointer hits, tells objects that it came or went, and then passes on press, drag
 * and release in that order. What a pointer has hit, pressed and dragged is kept in its
 * PointerEvent between frames, and the chain of objects it is over in _entered. Handlers may
 * switch the system off in the middle of this, so state is often copied or stored before they are
 * called.
 */
#include "platform/event/EventSystem.h"

#include <algorithm>

#include "platform/camera/Camera.h"
#include "platform/collection/ScratchList.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Hook.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "platform/window/Input.h"
#include "platform/window/Screen.h"

namespace platform {

static const ComponentType<EventSystem> s_eventSystemType;
static const ComponentType<PointerInput> s_pointerInputType;
static const ComponentType<CanvasRaycaster> s_canvasRaycasterType;
static const ComponentType<ColliderRaycaster> s_colliderRaycasterType;

namespace {

std::vector<EventSystem*>& ActiveEventSystems() {
    static std::vector<EventSystem*> systems;
    return systems;
}

// Canvases and their graphics come in drawing order, so both are walked backwards to put the
// foremost first.
void AddCanvasHits(Vector2 screen, std::vector<TouchHit>& hits) {
    ScratchList<Canvas*> canvases;
    Canvas::CollectInDrawingOrder(canvases);
    ScratchList<Graphic*> graphics;
    for (auto place = canvases.rbegin(); place != canvases.rend(); ++place) {
        const Canvas& canvas = **place;
        const auto raycaster = canvas.GetComponent<CanvasRaycaster>();
        if (raycaster && !raycaster->IsActiveAndEnabled()) continue;
        const auto camera = canvas.GetCamera();
        if (!canvas.IsSeenBy(camera.Get()) || (camera && camera->TargetTexture())) continue;
        graphics.clear();
        // Canvas pixels count from the top and the screen from the bottom: at a height of 1080, y
        // 100 becomes 980.
        canvas.CollectHits(canvas.WorldToPixels(camera.Get(), Screen::Size()),
                           {screen.x, Screen::Height() - screen.y}, graphics);
        for (auto hit = graphics.rbegin(); hit != graphics.rend(); ++hit) {
            hits.push_back({(*hit)->GetSceneObject(), camera, 0, {}});
        }
    }
}

// Unlike a canvas, a camera takes part only if it has a raycaster that is on. A collider must be
// in the layers of both masks, and the hits of one camera stay in the order the raycast gives.
void AddColliderHits(Vector2 screen, std::vector<TouchHit>& hits) {
    const auto& cameras = Camera::All();
    for (auto place = cameras.rbegin(); place != cameras.rend(); ++place) {
        const Camera& camera = **place;
        const auto raycaster = camera.GetComponent<ColliderRaycaster>();
        const bool isCasting = raycaster && raycaster->IsActiveAndEnabled() && !camera.TargetTexture();
        if (!isCasting || !camera.PixelArea().Contains(screen)) continue;
        ScratchList<RaycastHit> found;
        Physics::RaycastAll(camera.ScreenPointToRay(screen), camera.FarPlane(), found,
                            camera.CullingMask() & raycaster->LayerMask());
        for (const auto& hit : found) hits.push_back({hit.GetSceneObject(), *place, hit.distance, hit.point});
    }
}

}  // namespace

void RunPointerHandler(const Component& component, const std::function<void()>& call) {
    // Holds the component while its handler runs, since the handler may destroy it.
    const auto kept = Ref<Component>::Share(const_cast<Component*>(&component));
    RunHook(call);
}

Ptr<EventSystem> EventSystem::Current() {
    const auto& systems = ActiveEventSystems();
    return systems.empty() ? nullptr : systems.front();
}

// Canvases go first, so a graphic wins over a collider however near that is.
void EventSystem::CollectHits(Vector2 screen, std::vector<TouchHit>& hits) {
    AddCanvasHits(screen, hits);
    AddColliderHits(screen, hits);
}

std::vector<TouchHit> EventSystem::HitsAt(Vector2 screen) {
    std::vector<TouchHit> hits;
    CollectHits(screen, hits);
    return hits;
}

void EventSystem::OnEnabled() {
    // The step is added once for the whole program and asks for the current system each time, so
    // it outlives any single one.
    static const int step = FrameLoop::AddStep(LoopTiming::PreUpdate, 0, [] {
        if (const auto current = Current()) current->Process();
    });
    (void)step;
    ActiveEventSystems().push_back(this);
}

// Taken off the list first, so that handlers called by the release no longer find this system as
// the current one.
void EventSystem::OnDisabled() {
    std::erase(ActiveEventSystems(), this);
    ReleaseAll();
    SetSelected(nullptr);
}

void PointerInput::OnEnabled() {}
void PointerInput::OnDisabled() {
    // Process stops while this is off and would never see the pointers end, so they are released
    // here.
    if (const auto system = GetComponent<EventSystem>()) system->ReleaseAll();
}

void EventSystem::SetSelected(Ptr<SceneObject> object) {
    if (object == _selected) return;
    // The new object is stored before the calls, so a handler that asks for the selection already
    // gets it.
    const auto before = std::exchange(_selected, std::move(object));
    if (before) Execute<IDeselectHandler>(before, [](auto& handler) { handler.OnDeselect(); });
    if (_selected) Execute<ISelectHandler>(_selected, [](auto& handler) { handler.OnSelect(); });
}

void EventSystem::Process() {
    const auto input = GetComponent<PointerInput>();
    if (!input || !input->IsActiveAndEnabled()) return;

    // Gives its own reference to the event, which keeps it alive when a handler empties _pointers.
    const auto pointerOf = [&](int id) {
        auto& pointer = _pointers[id];
        if (!pointer) {
            pointer = New<PointerEvent>();
            pointer->pointerId = id;
        }
        return pointer;
    };
    const auto press = [&](PointerEvent& pointer) {
        Press(pointer);
        const auto place = _pointers.find(pointer.pointerId);
        // ReleaseAll swaps the map away, but Press goes on after the handler and sets pressed and
        // dragged again. A pointer that is no longer in the map must therefore be released once
        // more.
        const bool isLetGo = place == _pointers.end() || place->second.Get() != &pointer;
        if (isLetGo) Release(pointer, true);  // the handler has switched the touches off
    };
    const auto& touches = Input::Touches();
    for (const Touch& touch : touches) {
        const auto pointer = pointerOf(touch.fingerId);
        Move(*pointer, touch.position);
        if (touch.phase == TouchPhase::Began) press(*pointer);
        Drag(*pointer);
        // Ended and the phases after it finish a touch; the earlier ones go on to the next frame.
        if (touch.phase < TouchPhase::Ended) continue;
        Release(*pointer, touch.phase == TouchPhase::Canceled);
        Enter(*pointer, nullptr);
        // Forgotten, so that a later touch with the same id starts afresh and has no delta from
        // the old place.
        _entered.erase(touch.fingerId);
        _pointers.erase(touch.fingerId);
    }
    const auto mouse = pointerOf(PointerEvent::c_mouse);
    if (!touches.empty()) return Release(*mouse, true);  // its button may go up unseen
    if (!Input::IsMouseHovering()) return Enter(*mouse, nullptr);
    Move(*mouse, Input::MousePosition());
    mouse->scroll = Input::ScrollDelta();
    if (mouse->scroll.SqrMagnitude() > 0) {
        Execute<IScrollHandler>(mouse->hit.object, [&](auto& handler) { handler.OnScroll(*mouse); });
    }
    // Press, drag and release are asked in this order, so a button that goes down and up within
    // one frame can still click.
    if (Input::IsMousePressed()) press(*mouse);
    Drag(*mouse);
    if (Input::IsMouseReleased()) Release(*mouse, Input::IsMouseCanceled());
}

void EventSystem::Move(PointerEvent& pointer, Vector2 position) {
    // A pointer's first place is no movement: without this its delta would be the whole way from
    // the corner.
    const bool isNew = !pointer.hit.object && !pointer.pressed && pointer.position.Equals({});
    pointer.delta = isNew ? Vector2{} : position - pointer.position;
    pointer.position = position;
    ScratchList<TouchHit> hits;
    CollectHits(position, hits);
    pointer.hit = hits.empty() ? TouchHit{} : hits.front();
    Enter(pointer, pointer.hit.object);
}

void EventSystem::Enter(PointerEvent& pointer, const Ptr<SceneObject>& object) {
    auto& entered = _entered[pointer.pointerId];
    // Comparing the innermost object is enough to see that nothing changed.
    if (entered.empty() ? !object : entered.front() == object) return;
    ScratchList<Ptr<SceneObject>> now, before;
    for (auto at = object; at; at = at->Parent()) now.push_back(at);
    // The new chain is stored and both are kept in local lists before any handler runs, as one may
    // clear _entered.
    before.swap(entered);
    entered.assign(now.begin(), now.end());

    const auto tell = [&]<class Handler>(const Ptr<SceneObject>& at, void (Handler::*call)(PointerEvent&)) {
        // Execute would climb to a parent with a handler, and the parent would be told again for
        // its children.
        if (!at || FindHandler<Handler>(at) != at) return;
        Execute<Handler>(at, [&](Handler& handler) { (handler.*call)(pointer); });
    };
    // From one button to another in the same panel, only the buttons hear of it; the panel is in
    // both lists.
    for (const auto& at : before) {
        if (std::ranges::find(now, at) == now.end()) tell(at, &IPointerExitHandler::OnPointerExit);
    }
    for (const auto& at : now) {
        if (std::ranges::find(before, at) == before.end()) tell(at, &IPointerEnterHandler::OnPointerEnter);
    }
}

void EventSystem::Press(PointerEvent& pointer) {
    pointer.pressPosition = pointer.position;
    pointer.pressHit = pointer.hit;
    pointer.delta = {};
    pointer.isDragging = false;
    // Set before the handlers run, so that they can clear the threshold or the click for this
    // press.
    pointer.usesDragThreshold = true;
    pointer.mayClick = true;
    pointer.isCanceled = false;

    const auto& object = pointer.hit.object;
    // The selection stays only when the press lands on the selected object or below it, with no
    // nearer select handler between.
    if (FindHandler<ISelectHandler>(object) != _selected) SetSelected(nullptr);
    pointer.pressed =
        Execute<IPointerDownHandler>(object, [&](auto& handler) { handler.OnPointerDown(pointer); });
    // An object that only takes clicks counts as pressed too, because Release compares its click
    // target with this.
    if (!pointer.pressed) pointer.pressed = FindHandler<IPointerClickHandler>(object);
    pointer.dragged = FindHandler<IDragHandler>(object);
    if (pointer.dragged && FindHandler<IDragPrepareHandler>(pointer.dragged) == pointer.dragged) {
        Execute<IDragPrepareHandler>(pointer.dragged, [&](auto& handler) { handler.OnDragPrepare(pointer); });
    }
}

void EventSystem::Drag(PointerEvent& pointer) {
    if (!pointer.dragged) return;
    if (!pointer.isDragging) {
        const float moved = Vector2::Distance(pointer.position, pointer.pressPosition);
        // With a threshold of 10, a move by (6, 8) is just enough to begin, while one of 9 waits.
        if (moved == 0 || (pointer.usesDragThreshold && moved < _dragThreshold)) return;
        pointer.isDragging = true;
        if (FindHandler<IBeginDragHandler>(pointer.dragged) == pointer.dragged) {
            Execute<IBeginDragHandler>(pointer.dragged, [&](auto& handler) { handler.OnBeginDrag(pointer); });
        }
        // The press belongs to the drag now: a button inside a list is let go without a click.
        if (pointer.pressed && pointer.pressed != pointer.dragged) {
            Execute<IPointerUpHandler>(pointer.pressed, [&](auto& handler) { handler.OnPointerUp(pointer); });
            pointer.pressed = nullptr;
            pointer.mayClick = false;
        }
    }
    // The frame that begins the drag also gets its OnDrag here; a pointer at rest sends none.
    if (pointer.delta.SqrMagnitude() > 0) {
        Execute<IDragHandler>(pointer.dragged, [&](auto& handler) { handler.OnDrag(pointer); });
    }
}

void EventSystem::Release(PointerEvent& pointer, bool isCanceled) {
    const auto pressed = pointer.pressed;
    pointer.isCanceled = isCanceled;
    // Checked first because Execute would otherwise hand the call to an object above the pressed
    // one.
    if (pressed && FindHandler<IPointerUpHandler>(pressed) == pressed) {
        Execute<IPointerUpHandler>(pressed, [&](auto& handler) { handler.OnPointerUp(pointer); });
    }
    // A click needs the pointer to be still over the object that was pressed, or over a child that
    // leads up to it.
    const bool isClick = pressed && pointer.mayClick && !isCanceled &&
                         FindHandler<IPointerClickHandler>(pointer.hit.object) == pressed;
    if (isClick)
        Execute<IPointerClickHandler>(pressed, [&](auto& handler) { handler.OnPointerClick(pointer); });
    if (pointer.isDragging && pointer.dragged &&
        FindHandler<IEndDragHandler>(pointer.dragged) == pointer.dragged) {
        Execute<IEndDragHandler>(pointer.dragged, [&](auto& handler) { handler.OnEndDrag(pointer); });
    }
    // Once these are cleared, another release calls nobody, so Process can release the mouse in
    // every frame with touches.
    pointer.pressed = pointer.dragged = nullptr;
    pointer.isDragging = pointer.mayClick = false;
}

void EventSystem::ReleaseAll() {
    // Emptied before the handlers run, so that a nested call finds nothing left to release.
    const auto pointers = std::exchange(_pointers, {});
    for (const auto& [id, pointer] : pointers) {
        Release(*pointer, true);
        Enter(*pointer, nullptr);
    }
    _entered.clear();
}

// The event is made for this call alone and never enters _pointers, so no press or release goes
// with it.
bool EventSystem::Click(const Ptr<SceneObject>& object) {
    const auto event = New<PointerEvent>();
    event->hit.object = event->pressHit.object = object;
    return Execute<IPointerClickHandler>(object, [&](auto& handler) { handler.OnPointerClick(*event); }) !=
           nullptr;
}

}  // namespace platform
