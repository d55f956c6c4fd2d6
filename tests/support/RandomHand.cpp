#include "tests/support/RandomHand.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "platform/camera/Camera.h"
#include "platform/event/EventSystem.h"
#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "platform/widget/InputField.h"
#include "platform/widget/Selectable.h"
#include "platform/window/Input.h"
#include "platform/window/Screen.h"
#include "tests/support/Sight.h"

namespace test {

using namespace platform;

namespace {

constexpr float c_moment = 1.0f / 60;

void Run(float seconds) { FrameLoop::RunFrames(std::max(int(seconds / c_moment), 1), c_moment); }

// A picture flies from one place to another again and again, and its jump back tells both.
struct Flight {
    Vector2 from, to;
};
std::optional<Flight> Watch(const Ptr<SceneObject>& picture) {
    constexpr float c_jump = 100;
    constexpr int c_frames = 300;
    std::optional<Vector2> before;
    for (int i = 0; i < c_frames && picture; ++i) {
        const auto canvas = picture->GetComponentInParent<Canvas>();
        if (!canvas) break;
        const Vector3 position = picture->GetTransform()->Position();
        const auto camera = canvas->GetCamera();
        const Vector2 now = (camera ? camera->WorldToScreenPoint(position) : position).XY();
        if (before && Vector2::Distance(*before, now) > c_jump) return Flight{now, *before};
        before = now;
        Run(c_moment);
    }
    return std::nullopt;
}

constexpr float c_held = 0.4f;  // before a thing follows the finger, and before it lies

void Grasp(Vector2 point) {
    Input::TouchDown(0, point);
    Run(c_held);
}
void Pull(Vector2 from, Vector2 to) {
    constexpr int c_steps = 10;
    for (int i = 1; i <= c_steps; ++i) {
        Input::TouchMove(0, Vector2::Lerp(from, to, float(i) / c_steps));
        Run(2 * c_moment);
    }
}
void Release(Vector2 point) {
    Run(c_held);
    Input::TouchUp(0, point);
    Run(2 * c_moment);
}

// With those around it, for things of one name are many. Numbers that stand on it change.
std::string NameOf(const SceneObject& object) {
    constexpr int c_depth = 4;
    const auto label = object.GetComponentInChildren<Label>();
    std::string name = TextOn(label ? *label->GetSceneObject() : object);
    std::erase_if(name, [](char letter) { return letter >= '0' && letter <= '9'; });
    const SceneObject* each = &object;
    for (int depth = 0; each && depth < c_depth; ++depth, each = each->Parent().Get())
        name.insert(0, each->Name() + "/");
    return name;
}

// The one that shows things of its layer on the screen.
const Camera* SeeingCamera(const SceneObject& object) {
    const auto sees = [&](const Camera* camera) {
        return !camera->TargetTexture() && !camera->IsOrthographic() &&
               (camera->CullingMask() >> object.Layer() & 1) != 0;
    };
    const auto camera = std::ranges::find_if(Camera::All(), sees);
    return camera == Camera::All().end() ? nullptr : *camera;
}

bool IsFlat(const SceneObject& object) { return Cast<Rectangle>(object.GetTransform()) != nullptr; }

}  // namespace

struct RandomHand::Place {
    Ptr<SceneObject> object;
    Vector2 point;
};

// What a finger in its middle gets to: widgets, and things that stand in the scene behind them.
std::vector<RandomHand::Place> RandomHand::TappablePlaces() {
    std::vector<Place> places;
    if (!EventSystem::Current()) return places;
    const Screenful screen;
    for (const auto& widget : FindAll<Selectable>()) {
        const auto object = widget->GetSceneObject();
        if (!widget->IsInteractable()) continue;
        const auto sight = screen.Look(*object);
        if (!sight.IsSeen()) continue;
        const auto hits = EventSystem::HitsAt(sight.middle);
        if (!hits.empty() && hits.front().object->IsChildOf(*object))
            places.push_back({object, sight.middle});
    }
    const Rect all = Rect::From({}, Screen::Size());
    for (const auto& thing : FindAll<Collider>()) {
        const auto object = thing->GetSceneObject();
        if (!thing->IsEnabled() || Cast<MeshCollider>(thing) || IsFlat(*object)) continue;
        const auto* camera = SeeingCamera(*object);
        const Vector3 seen = camera ? camera->WorldToScreenPoint(thing->WorldBounds().center) : Vector3();
        if (seen.z <= 0 || !all.Contains(seen.XY())) continue;
        const auto hits = EventSystem::HitsAt(seen.XY());
        if (hits.empty() || !IsFlat(*hits.front().object)) places.push_back({object, seen.XY()});
    }
    return places;
}

const RandomHand::Place& RandomHand::Choose(const std::vector<Place>& places) {
    constexpr float c_curiosity = 0.7f;
    const Place* chosen = &OneOf(places);
    if (Happens(c_curiosity)) {
        std::vector<const Place*> newest;
        int least = std::numeric_limits<int>::max();
        for (const auto& place : places) {
            const int taps = _taps[NameOf(*place.object)];
            if (taps < least) newest.clear();
            least = std::min(least, taps);
            if (taps == least) newest.push_back(&place);
        }
        chosen = OneOf(newest);
    }
    ++_taps[NameOf(*chosen->object)];
    return *chosen;
}

std::string RandomHand::TapSomething() {
    const auto places = TappablePlaces();
    if (places.empty()) return {};
    const auto [object, point] = Choose(places);
    const bool isField = object->GetComponent<InputField>() != nullptr;
    const std::string name =
        object->Parent() ? object->Parent()->Name() + "/" + object->Name() : object->Name();
    Touch(point, {}, c_moment);
    if (isField) Input::Type("Kai");
    return name;
}

void RandomHand::TapAnywhere() { Touch(Anywhere(), {}, 0.1f); }

void RandomHand::HoldSomething() {
    const auto places = TappablePlaces();
    if (!places.empty()) Touch(Choose(places).point, {}, 1);
}

void RandomHand::DragSomething() {
    const auto places = TappablePlaces();
    const auto point = [&] { return places.empty() || Happens(0.5f) ? Anywhere() : OneOf(places).point; };
    const Vector2 from = point();
    Drag(from, point());
}

bool RandomHand::TapAsShown(std::string_view guide) {
    for (const auto& [object, point] : TappablePlaces()) {
        if (!object->Parent() || !object->Parent()->Name().starts_with(guide)) continue;
        Touch(point, {}, c_moment);
        return true;
    }
    return false;
}

bool RandomHand::DragAsShown(std::string_view guide) {
    const auto isMeant = [guide](const SceneObject& object) {
        const auto around = object.Parent();
        return around && around->Name().starts_with(guide) && object.IsActiveInHierarchy();
    };
    const Ptr<SceneObject> shown = Screenful::FindAnywhere(isMeant);
    const auto flight = shown ? Watch(shown) : std::nullopt;
    if (!flight) return false;
    Grasp(flight->from);
    Pull(flight->from, flight->to);
    const auto now = Watch(shown);  // the view may have given way to what is pulled
    const Vector2 end = now ? now->to : flight->to;
    Pull(flight->to, end);
    Release(end);
    return true;
}

void RandomHand::Drag(Vector2 from, Vector2 to) {
    Grasp(from);
    Pull(from, to);
    Release(to);
}

void RandomHand::Push(float seconds) {
    const Vector2 start{float(Screen::Width()) / 2, float(Screen::Height()) / 4};
    Touch(start, {Between(-120, 120), Between(-40, 180)}, seconds);
}

void RandomHand::PressBack() {
    Input::KeyDown(Key::Escape);
    Run(c_moment);
    Input::KeyUp(Key::Escape);
    Run(c_moment);
}

Vector2 RandomHand::Anywhere() {
    return {Between(0, float(Screen::Width())), Between(0, float(Screen::Height()))};
}

void RandomHand::Touch(Vector2 point, Vector2 way, float seconds) {
    Input::TouchDown(0, point);
    Run(c_moment);
    if (way != Vector2()) Input::TouchMove(0, point + way);
    Run(seconds);
    Input::TouchUp(0, point + way);
    Run(2 * c_moment);
}

}  // namespace test
