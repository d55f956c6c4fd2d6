#include "tests/support/RandomHand.h"

#include "platform/event/EventSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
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
    const auto& [widget, point] = places[std::uniform_int_distribution<size_t>(0, places.size() - 1)(_dice)];
    const auto object = widget->GetSceneObject();
    const bool isField = Cast<InputField>(widget) != nullptr;
    const std::string name =
        object->Parent() ? object->Parent()->Name() + "/" + object->Name() : object->Name();
    Touch(point, {}, c_moment);
    if (isField) Input::Type("Kai");
    return name;
}

void RandomHand::TapAnywhere() {
    Touch({Between(0, float(Screen::Width())), Between(0, float(Screen::Height()))}, {}, 0.1f);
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

void RandomHand::Touch(Vector2 point, Vector2 way, float seconds) {
    Input::TouchDown(0, point);
    Run(c_moment);
    if (way != Vector2()) Input::TouchMove(0, point + way);
    Run(seconds);
    Input::TouchUp(0, point + way);
    Run(2 * c_moment);
}

}  // namespace test
