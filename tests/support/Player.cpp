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

Vector2 OnScreen(const Vector3& point, const Ptr<Camera>& camera) {
    return camera ? camera->WorldToScreenPoint(point).XY() : point.XY();
}

Rect OnScreen(const Rectangle& rectangle, const Ptr<Camera>& camera) {
    Vector2 min = Vector2::One * Maths::Infinity, max = -min;
    for (const auto& corner : rectangle.WorldCorners()) {
        const Vector2 point = OnScreen(corner, camera);
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    return Rect::FromMinMax(min, max);
}

// Looks at one object: where it is on the screen, or why nobody sees it.
struct Sight {
    explicit Sight(const SceneObject& object);

    Vector2 middle;         // of the part that is seen
    std::string hindrance;  // empty when it is seen
};

Sight::Sight(const SceneObject& object) {
    const auto transform = object.GetTransform();
    const auto* rectangle = dynamic_cast<const Rectangle*>(transform.Get());
    if (!object.IsActiveInHierarchy()) {
        const SceneObject* off = &object;
        while (off->IsActiveSelf() && off->Parent()) off = off->Parent().Get();
        hindrance = "'" + off->Name() + "' is not active";
        return;
    }
    if (!rectangle) {
        middle = OnScreen(transform->Position(), Camera::Main());
        return;
    }
    const auto canvas = rectangle->GetCanvas();
    if (!canvas) {
        hindrance = "there is no canvas around it";
        return;
    }
    const auto camera = canvas->GetCamera();
    Rect seen = OnScreen(*rectangle, camera);
    const auto cut = [&](const Rect& window, const std::string& by) {
        if (!hindrance.empty()) return;
        const Vector2 min{std::max(seen.x, window.x), std::max(seen.y, window.y)};
        const Vector2 max{std::min(seen.Max().x, window.Max().x), std::min(seen.Max().y, window.Max().y)};
        seen = Rect::FromMinMax(min, max);
        if (seen.width <= 0 || seen.height <= 0) hindrance = "it lies outside " + by;
    };
    if (seen.width <= 0 || seen.height <= 0) hindrance = "it has no size";
    for (const SceneObject* outer = &object; outer; outer = outer->Parent().Get()) {
        const auto* around = dynamic_cast<const Rectangle*>(outer->GetTransform().Get());
        if (!around) break;
        if (around->parts.group && around->parts.group->Alpha() <= 0.01f)
            hindrance = "'" + outer->Name() + "' is transparent";
        if (around->parts.mask && outer != &object)
            cut(OnScreen(*around, camera), "what '" + outer->Name() + "' shows");
    }
    cut(Rect::From({}, Screen::Size()), "the screen");
    middle = seen.Center();
}

// The last one lies on top.
Ptr<SceneObject> FindBelow(const std::vector<Ref<SceneObject>>& objects,
                           const std::function<bool(const SceneObject&)>& isWanted) {
    for (auto object = objects.rbegin(); object != objects.rend(); ++object) {
        if (auto found = FindBelow((*object)->Children(), isWanted)) return found;
        if (isWanted(**object)) return *object;
    }
    return nullptr;
}

Ptr<SceneObject> FindInScenes(const std::function<bool(const SceneObject&)>& isWanted) {
    const auto& scenes = EngineScene::All();
    for (auto scene = scenes.rbegin(); scene != scenes.rend(); ++scene) {
        if (auto found = FindBelow((*scene)->Roots(), isWanted)) return found;
    }
    return nullptr;
}

bool HasText(const SceneObject& object, std::string_view text) {
    const auto label = object.GetComponent<Label>();
    return label && label->IsEnabled() && label->Text().find(text) != std::string::npos;
}

// For whoever wonders why a thing isn't found.
std::string WhyUnseen(std::string_view nameOrText) {
    const auto hidden = FindInScenes([&](const SceneObject& object) {
        return EndsWithPath(object, nameOrText) || HasText(object, nameOrText);
    });
    if (hidden) return "It is there, but " + Sight(*hidden).hindrance + ".";
    std::string texts;
    FindInScenes([&](const SceneObject& object) {
        if (HasText(object, "") && Sight(object).hindrance.empty())
            texts = " '" + object.GetComponent<Label>()->Text() + "'" + texts;
        return false;
    });
    return "There is no such thing. What can be read on the screen:" + (texts.empty() ? " nothing" : texts);
}

bool HappensWithin(float seconds, const std::function<bool()>& condition) {
    for (float waited = 0; waited <= seconds; waited += c_frame) {
        if (condition()) return true;
        FrameLoop::RunFrame(c_frame);
    }
    return false;
}

void Fail(const Player::Line& line, const std::string& text) {
    ADD_FAILURE_AT(line.file_name(), int(line.line())) << text;
}

}  // namespace

Player::Player() { Time::UseVirtualTime(true); }

Player::~Player() {
    Input::ReleaseAll();
    FrameLoop::RunFrames(3, c_frame);
    Time::UseVirtualTime(false);
}

Ptr<SceneObject> Player::Find(std::string_view nameOrText) const {
    Canvas::ForceUpdateAll();  // no frame was drawn since the last one changed things
    const auto isSeen = [](const SceneObject& object) { return Sight(object).hindrance.empty(); };
    if (auto named = FindInScenes(
            [&](const SceneObject& object) { return EndsWithPath(object, nameOrText) && isSeen(object); }))
        return named;
    return FindInScenes(
        [&](const SceneObject& object) { return HasText(object, nameOrText) && isSeen(object); });
}

bool Player::WaitFor(std::string_view what, const std::function<bool()>& condition, float seconds,
                     Line line) {
    const bool happened = HappensWithin(seconds, condition);
    if (!happened) Fail(line, "There was no " + std::string(what) + " in time.");
    return happened;
}

bool Player::WaitToSee(std::string_view nameOrText, float seconds, Line line) {
    const bool isSeen = HappensWithin(seconds, [&] { return Sees(nameOrText); });
    if (!isSeen) Fail(line, "'" + std::string(nameOrText) + "' is not seen. " + WhyUnseen(nameOrText));
    return isSeen;
}

void Player::Wait(float seconds) { FrameLoop::RunFrames(int(seconds / c_frame + 0.5f), c_frame); }

// Waits until a touch in the middle of the thing gets to it, or to something on it or around it.
bool Player::Reach(std::string_view nameOrText, Vector2& point, Line line) {
    std::string hindrance;
    const auto isReached = [&] {
        const auto object = Find(nameOrText);
        if (!object) {
            hindrance.clear();
            return false;
        }
        point = Sight(*object).middle;
        const auto hits = EventSystem::HitsAt(point);
        const bool isHit = !hits.empty() && (hits.front().object->IsChildOf(*object) ||
                                             object->IsChildOf(*hits.front().object));
        hindrance = !EventSystem::Current() ? "No event system is on."
                    : hits.empty()          ? "Nothing there takes touches."
                                            : "'" + hits.front().object->Name() + "' lies over it.";
        return isHit && EventSystem::Current();
    };
    if (HappensWithin(10, isReached)) return true;
    Fail(line, "'" + std::string(nameOrText) + "' can't be touched. " +
                   (hindrance.empty() ? WhyUnseen(nameOrText) : hindrance));
    return false;
}

void Player::Tap(std::string_view nameOrText, Line line) { Hold(nameOrText, c_frame, line); }

void Player::Hold(std::string_view nameOrText, float seconds, Line line) {
    Vector2 point;
    if (!Reach(nameOrText, point, line)) return;
    Input::TouchDown(0, point);
    Wait(std::max(seconds, c_frame));
    Input::TouchUp(0, point);
    Wait(2 * c_frame);
}

void Player::Drag(std::string_view nameOrText, Vector2 way, float seconds, Line line) {
    Vector2 point;
    if (!Reach(nameOrText, point, line)) return;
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

void Player::Type(std::string_view nameOrText, std::string text, Line line) {
    Tap(nameOrText, line);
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
