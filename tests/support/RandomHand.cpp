#include "tests/support/RandomHand.h"

#include <optional>

#include "platform/camera/Camera.h"
#include "platform/event/EventSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Canvas.h"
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

struct Place {
    Ptr<Selectable> widget;
    Vector2 point;
};

// What a finger in its middle gets to.
std::vector<Place> TappablePlaces() {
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
            places.push_back({widget, sight.middle});
    }
    return places;
}

}  // namespace

std::string RandomHand::TapSomething() {
    const auto places = TappablePlaces();
    if (places.empty()) return {};
    const auto& [widget, point] = OneOf(places);
    const auto object = widget->GetSceneObject();
    const bool isField = Cast<InputField>(widget) != nullptr;
    const std::string name =
        object->Parent() ? object->Parent()->Name() + "/" + object->Name() : object->Name();
    Touch(point, {}, c_moment);
    if (isField) Input::Type("Kai");
    return name;
}

void RandomHand::TapAnywhere() { Touch(Anywhere(), {}, 0.1f); }

void RandomHand::DragSomething() {
    const auto places = TappablePlaces();
    if (!places.empty()) Drag(OneOf(places).point, Anywhere());
}

// The picture flies there again and again, and its jump back tells both ends.
bool RandomHand::DragAsShown(std::string_view guide) {
    const auto isMeant = [guide](const SceneObject& object) {
        const auto around = object.Parent();
        return around && around->Name().starts_with(guide) && object.IsActiveInHierarchy();
    };
    const Ptr<SceneObject> shown = Screenful::FindAnywhere(isMeant);
    const auto canvas = shown ? shown->GetComponentInParent<Canvas>() : nullptr;
    if (!canvas) return false;
    constexpr float c_jump = 100;
    constexpr int c_frames = 300;
    std::optional<Vector2> before;
    for (int i = 0; i < c_frames && shown; ++i) {
        const Vector3 position = shown->GetTransform()->Position();
        const auto camera = canvas->GetCamera();
        const Vector3 seen = camera ? camera->WorldToScreenPoint(position) : position;
        const Vector2 now{seen.x, seen.y};
        if (before && Vector2::Distance(*before, now) > c_jump) return Drag(now, *before), true;
        before = now;
        Run(c_moment);
    }
    return false;
}

void RandomHand::Drag(Vector2 from, Vector2 to) {
    constexpr float c_held = 0.4f;  // before it follows the finger
    constexpr int c_steps = 10;
    Input::TouchDown(0, from);
    Run(c_held);
    for (int i = 1; i <= c_steps; ++i) {
        Input::TouchMove(0, Vector2::Lerp(from, to, float(i) / c_steps));
        Run(2 * c_moment);
    }
    Run(c_held);
    Input::TouchUp(0, to);
    Run(2 * c_moment);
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
