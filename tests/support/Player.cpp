#include "tests/support/Player.h"

#include <gtest/gtest.h>

#include "platform/camera/Camera.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/event/EventSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "platform/window/Input.h"
#include "platform/window/Screen.h"

namespace test {

using namespace platform;

namespace {

constexpr float c_frame = 1.0f / 60;

bool EndsWithPath(const SceneObject& object, std::string_view path) {
    const auto slash = path.rfind('/');
    const auto name = slash == path.npos ? path : path.substr(slash + 1);
    if (object.Name() != name && object.Name() != std::string(name) + "(Clone)") return false;
    if (slash == path.npos) return true;
    const auto parent = object.Parent();
    return parent && EndsWithPath(*parent, path.substr(0, slash));
}

bool IsShown(const SceneObject& object) {
    const auto* rectangle = dynamic_cast<const Rectangle*>(object.GetTransform().Get());
    if (!rectangle) return true;
    for (const SceneObject* outer = &object; outer; outer = outer->Parent().Get()) {
        const auto group = outer->GetComponent<CanvasGroup>();
        if (group && group->IsActiveAndEnabled() && group->Alpha() <= 0.01f) return false;
    }
    return rectangle->Width() > 0 && rectangle->Height() > 0;
}

Ptr<SceneObject> FindBelow(const std::vector<Ref<SceneObject>>& objects,
                           const std::function<bool(const SceneObject&)>& isWanted) {
    // The last one lies on top.
    for (auto object = objects.rbegin(); object != objects.rend(); ++object) {
        if (!(*object)->IsActiveInHierarchy()) continue;
        if (auto found = FindBelow((*object)->Children(), isWanted)) return found;
        if (isWanted(**object) && IsShown(**object)) return *object;
    }
    return nullptr;
}

Vector2 ScreenPointOf(const SceneObject& object) {
    const auto transform = object.GetTransform();
    const auto* rectangle = dynamic_cast<const Rectangle*>(transform.Get());
    Vector3 middle = transform->Position();
    Ptr<Camera> camera = Camera::Main();
    if (rectangle) {
        const auto corners = rectangle->WorldCorners();
        middle = (corners[0] + corners[2]) * 0.5f;
        const auto canvas = rectangle->GetCanvas();
        camera = canvas ? canvas->GetCamera() : nullptr;
    }
    return camera ? camera->WorldToScreenPoint(middle).XY() : middle.XY();
}

}  // namespace

Player::Player() { Time::UseVirtualTime(true); }

Player::~Player() {
    Input::ReleaseAll();
    FrameLoop::RunFrames(3, c_frame);
    Time::UseVirtualTime(false);
}

Ptr<SceneObject> Player::Find(std::string_view nameOrText) const {
    const auto& scenes = EngineScene::All();
    const auto search = [&](const std::function<bool(const SceneObject&)>& isWanted) -> Ptr<SceneObject> {
        for (auto scene = scenes.rbegin(); scene != scenes.rend(); ++scene) {
            if (auto found = FindBelow((*scene)->Roots(), isWanted)) return found;
        }
        return nullptr;
    };
    if (auto named = search([&](const SceneObject& object) { return EndsWithPath(object, nameOrText); }))
        return named;
    return search([&](const SceneObject& object) {
        const auto label = object.GetComponent<Label>();
        return label && label->IsActiveAndEnabled() && label->Text().find(nameOrText) != std::string::npos;
    });
}

bool Player::WaitFor(std::string_view what, const std::function<bool()>& condition, float seconds) {
    for (float waited = 0; waited <= seconds; waited += c_frame) {
        if (condition()) return true;
        FrameLoop::RunFrame(c_frame);
    }
    ADD_FAILURE() << "After " << seconds << " seconds there was still no " << what;
    return false;
}

bool Player::WaitToSee(std::string_view nameOrText, float seconds) {
    return WaitFor(
        "'" + std::string(nameOrText) + "'", [&] { return Sees(nameOrText); }, seconds);
}

void Player::Wait(float seconds) { FrameLoop::RunFrames(int(seconds / c_frame + 0.5f), c_frame); }

// Waits until a touch in the middle of the thing gets to it, or to something on it or around it.
bool Player::Reach(std::string_view nameOrText, Vector2& point) {
    std::string covering = "nothing";
    const auto isReached = [&] {
        const auto object = Find(nameOrText);
        if (!object || !EventSystem::Current()) return false;
        point = ScreenPointOf(*object);
        const auto hits = EventSystem::HitsAt(point);
        if (hits.empty()) return false;
        covering = hits.front().object->Name();
        return hits.front().object->IsChildOf(*object) || object->IsChildOf(*hits.front().object);
    };
    const bool reached = WaitFor("'" + std::string(nameOrText) + "' that can be touched", isReached);
    if (!reached) ADD_FAILURE() << "At its place lies " << covering;
    return reached;
}

void Player::Tap(std::string_view nameOrText) { Hold(nameOrText, c_frame); }

void Player::Hold(std::string_view nameOrText, float seconds) {
    Vector2 point;
    if (!Reach(nameOrText, point)) return;
    Input::TouchDown(0, point);
    Wait(std::max(seconds, c_frame));
    Input::TouchUp(0, point);
    Wait(2 * c_frame);
}

void Player::Drag(std::string_view nameOrText, Vector2 way, float seconds) {
    Vector2 point;
    if (!Reach(nameOrText, point)) return;
    const int steps = std::max(int(seconds / c_frame), 2);
    Input::TouchDown(0, point);
    FrameLoop::RunFrame(c_frame);
    for (int i = 1; i <= steps; ++i) {
        Input::TouchMove(0, point + way * (float(i) / float(steps)));
        FrameLoop::RunFrame(c_frame);
    }
    Input::TouchUp(0, point + way);
    Wait(2 * c_frame);
}

void Player::Type(std::string_view nameOrText, std::string text) {
    Tap(nameOrText);
    Input::Type(std::move(text));
    Wait(2 * c_frame);
}

void Player::PressBack() {
    Input::KeyDown(Key::Escape);
    Wait(c_frame);
    Input::KeyUp(Key::Escape);
    Wait(2 * c_frame);
}

void Player::TakePicture(const std::string& path) const {
    Bitmap picture(Screen::Width(), Screen::Height(), Color::Gray);
    ScenePicture::Draw(picture);
    picture.Save(path);
}

}  // namespace test
