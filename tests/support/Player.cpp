#include "tests/support/Player.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <map>

#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/event/EventSystem.h"
#include "platform/file/Directory.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/locale/Locales.h"
#include "platform/record/Value.h"
#include "platform/task/FrameLoop.h"
#include "platform/text/Text.h"
#include "platform/ui/Label.h"
#include "platform/widget/Selectable.h"
#include "platform/window/Input.h"
#include "platform/window/Screen.h"
#include "tests/support/Sight.h"

namespace test {

using namespace platform;

namespace {

constexpr float c_frame = 1.0f / 60;
constexpr int c_framesBetweenTaps = 6;  // no finger is faster, and the game refuses what is

std::function<bool()>& Gate() {
    static std::function<bool()> gate;
    return gate;
}

// Also as a copy of what has that name. Asked about everything on the screen in each frame,
// so it makes no text.
bool IsNamed(const SceneObject& object, std::string_view name) {
    constexpr std::string_view c_copy = "(Clone)";
    std::string_view own = object.Name();
    if (own.size() > name.size() && own.ends_with(c_copy)) own.remove_suffix(c_copy.size());
    return own == name;
}

bool EndsWithPath(const SceneObject& object, std::string_view path) {
    const auto slash = path.rfind('/');
    const auto name = slash == path.npos ? path : path.substr(slash + 1);
    if (!IsNamed(object, name)) return false;
    if (slash == path.npos) return true;
    const auto parent = object.Parent();
    return parent && EndsWithPath(*parent, path.substr(0, slash));
}

// What the game calls a text that a player knows in English, or the longest part of it without values.
std::string InOwnWords(std::string_view english) {
    const auto& language = Locales::Selected().Code;
    if (language == "en") return std::string(english);
    static const auto table = [](const std::string& code) {
        return ReadJsonFile<PropertyMap>(
            Path::Combine(Folders::Content(), "strings/DebugLocalization/" + code + ".json"));
    };
    static const auto known = table("en");
    static std::map<std::string, PropertyMap> texts;
    const auto& own = texts.try_emplace(language, table(language)).first->second;
    const PropertyMap::Entry* beginning = nullptr;
    for (const auto& entry : known) {
        const auto text = entry.value.ToText();
        if (text == english) return own.At(entry.key).ToText();
        if (!beginning && text.starts_with(english) && english.size() > 5) beginning = &entry;
    }
    if (!beginning) return std::string(english);
    std::string longest;
    const auto whole = own.At(beginning->key).ToText();
    for (const auto& part : Split(whole, "{")) {
        const auto words = part.substr(part.find('}') + 1);
        if (words.size() > longest.size()) longest = words;
    }
    return longest;
}

bool IsOnWidget(const SceneObject& object) { return object.GetComponentInParent<Selectable>() != nullptr; }

// From what is meant most likely to what may be meant as well. What is covered is only worked out when there
// is something to look at: a test asks in each frame, mostly for what hasn't come yet.
Ptr<SceneObject> FindCalled(std::string_view called, const SceneObject* around) {
    const std::string words = InOwnWords(called);
    enum { Name, TextOnWidget, Text, PartOnWidget, Part, Count };
    std::array<std::vector<const SceneObject*>, Count> found;
    const auto look = [&](const SceneObject& object) {
        if (around && !object.IsChildOf(*around)) return false;
        if (EndsWithPath(object, called)) found[Name].push_back(&object);
        const auto text = TextOn(object);
        if (text.find(words) == text.npos) return false;
        found[(text == words ? TextOnWidget : PartOnWidget) + !IsOnWidget(object)].push_back(&object);
        return false;
    };
    Screenful::FindAnywhere(look, false);
    if (std::ranges::all_of(found, &std::vector<const SceneObject*>::empty)) return nullptr;
    const Screenful screen;
    for (const auto& alike : found) {
        for (const auto* object : alike) {
            if (screen.Look(*object).IsSeen())
                return Screenful::FindAnywhere([&](const SceneObject& each) { return &each == object; });
        }
    }
    return nullptr;
}

std::string Readable() {
    const Screenful screen;
    std::string texts;
    Screenful::FindAnywhere([&](const SceneObject& object) {
        const auto text = TextOn(object);
        if (!text.empty() && screen.Look(object).IsSeen()) texts = " '" + text + "'" + texts;
        return false;
    });
    return "What can be read on the screen:" + (texts.empty() ? " nothing" : texts);
}

// For whoever wonders why a thing isn't found.
std::string WhyUnseen(std::string_view called) {
    const Screenful screen;
    const auto hidden = Screenful::FindAnywhere([&](const SceneObject& object) {
        return EndsWithPath(object, called) || TextOn(object).find(called) != std::string::npos;
    });
    if (hidden && !screen.Look(*hidden).IsSeen())
        return "It is there, but " + screen.Look(*hidden).hindrance + ".";
    return "There is no such thing. " + Readable();
}

bool HappensWithin(float seconds, const std::function<bool()>& condition) {
    // Frames may run faster than a server answers.
    const auto end = std::chrono::steady_clock::now() +
                     std::chrono::seconds(seconds >= Player::Patience ? 180 : int(seconds));
    for (float waited = 0; waited <= seconds || std::chrono::steady_clock::now() < end; waited += c_frame) {
        if (condition()) return true;
        FrameLoop::RunFrame(c_frame);
    }
    return false;
}

void Fail(const Player::Line& line, const std::string& text) {
    ADD_FAILURE_AT(line.file_name(), int(line.line())) << text;
}

template <class... Handlers>
bool HasHandler(const Ptr<SceneObject>& object) {
    return (EventSystem::FindHandler<Handlers>(object) || ...);
}

}  // namespace

Player::Player() { Time::UseVirtualTime(true); }

Player::~Player() {
    Input::ReleaseAll();
    FrameLoop::RunFrames(3, c_frame);
    Time::UseVirtualTime(false);
}

void Player::SetGate(std::function<bool()> isOpen) { Gate() = std::move(isOpen); }

std::string Player::Target::Text() const {
    return "'" + std::string(name) + "'" +
           (neighbour.empty() ? "" : " beside '" + std::string(neighbour) + "'");
}

Ptr<SceneObject> Player::Find(const Target& target) {
    if (target.neighbour.empty()) return FindCalled(target.name, nullptr);
    const auto neighbour = FindCalled(target.neighbour, nullptr);
    for (auto around = neighbour; around; around = around->Parent()) {
        if (auto found = FindCalled(target.name, around.Get())) return found;
    }
    return nullptr;
}

Ptr<SceneObject> Player::Find(std::string_view nameOrText) const { return Find(Target{nameOrText, {}}); }

// A touch in the middle of the thing must get to it, or to something on it or around it, and be answered.
Player::Touchable Player::Touch(const Target& target, bool isTap) {
    const auto object = Find(target);
    if (!object)
        return {{},
                target.neighbour.empty() || Find({target.neighbour, {}}) ? WhyUnseen(target.name)
                                                                         : WhyUnseen(target.neighbour)};
    const Vector2 point = Screenful().Look(*object).middle;
    if (!EventSystem::Current()) return {point, "No event system is on."};
    if (Gate() && !Gate()()) return {point, "The game takes no taps at the moment."};
    const auto hits = EventSystem::HitsAt(point);
    if (hits.empty()) return {point, "Nothing there takes touches."};
    const auto& hit = hits.front().object;
    if (!hit->IsChildOf(*object) && !object->IsChildOf(*hit))
        return {point, "'" + hit->Name() + "' lies over it."};
    const auto widget = hit->GetComponentInParent<Selectable>();
    if (widget && !(widget->IsActiveAndEnabled() && widget->IsInteractable()))
        return {point, "'" + widget->Name() + "' is disabled."};
    const bool isAnswered = HasHandler<IPointerClickHandler, IPointerDownHandler>(hit) ||
                            (!isTap && HasHandler<IDragHandler, IBeginDragHandler, IEndDragHandler>(hit));
    return {point, isAnswered ? "" : "Nothing there answers a touch."};
}

bool Player::CanTapBeside(std::string_view neighbour, std::string_view nameOrText) const {
    return Touch({nameOrText, neighbour}, true).hindrance.empty();
}

bool Player::Reach(const Target& target, bool isTap, Vector2& point, Line line) {
    Touchable touchable;
    const bool isReached = HappensWithin(10, [&] {
        if (Time::FrameCount() < _lastTap + c_framesBetweenTaps) return false;
        touchable = Touch(target, isTap);
        return touchable.hindrance.empty();
    });
    point = touchable.point;
    if (!isReached) Fail(line, target.Text() + " can't be touched. " + touchable.hindrance);
    return isReached;
}

void Player::Press(const Target& target, float seconds, Line line) {
    Vector2 point;
    if (!Reach(target, true, point, line)) return;
    Input::TouchDown(0, point);
    Wait(std::max(seconds, c_frame));
    Input::TouchUp(0, point);
    _lastTap = Time::FrameCount();
    Wait(2 * c_frame);
}

void Player::Tap(std::string_view nameOrText, Line line) { Press({nameOrText, {}}, c_frame, line); }

void Player::TapAt(Vector2 point) {
    Input::TouchDown(0, point);
    Wait(0.1f);
    Input::TouchUp(0, point);
    Wait(0.1f);
}

void Player::TapBeside(std::string_view neighbour, std::string_view nameOrText, Line line) {
    Press({nameOrText, neighbour}, c_frame, line);
}

void Player::Hold(std::string_view nameOrText, float seconds, Line line) {
    Press({nameOrText, {}}, seconds, line);
}

void Player::Drag(std::string_view nameOrText, Vector2 way, float seconds, Line line) {
    Vector2 point;
    if (!Reach({nameOrText, {}}, false, point, line)) return;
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

void Player::DragAt(Vector2 from, Vector2 to) {
    constexpr int c_steps = 10;
    Input::TouchDown(0, from);
    for (int i = 1; i <= c_steps; ++i) {
        Wait(0.05f);
        Input::TouchMove(0, Vector2::Lerp(from, to, float(i) / c_steps));
    }
    Wait(0.2f);
    Input::TouchUp(0, to);
}

void Player::Type(std::string_view nameOrText, std::string text, Line line) {
    Tap(nameOrText, line);
    Input::Type(std::move(text));
    Wait(2 * c_frame);
}

void Player::PressBack() {
    HappensWithin(
        10, [&] { return Time::FrameCount() >= _lastTap + c_framesBetweenTaps && (!Gate() || Gate()()); });
    PressBackAtOnce();
}

void Player::PressBackAtOnce() {
    Input::KeyDown(Key::Escape);
    Wait(c_frame);
    Input::KeyUp(Key::Escape);
    Wait(2 * c_frame);
}

void Player::Wait(float seconds) { FrameLoop::RunFrames(int(seconds / c_frame + 0.5f), c_frame); }

bool Player::WaitFor(std::string_view what, const std::function<bool()>& condition, float seconds,
                     Line line) {
    const bool happened = HappensWithin(seconds, condition);
    if (!happened) Fail(line, "There was no " + std::string(what) + " in time. " + Readable());
    return happened;
}

bool Player::WaitToSee(std::string_view nameOrText, float seconds, Line line) {
    const bool isSeen = HappensWithin(seconds, [&] { return Sees(nameOrText); });
    if (!isSeen) Fail(line, "'" + std::string(nameOrText) + "' is not seen. " + WhyUnseen(nameOrText));
    return isSeen;
}

void Player::TakePicture(const std::string& path) const {
    Bitmap picture(Screen::Width(), Screen::Height(), Color::Gray);
    ScenePicture::Draw(picture);
    const std::string folder(Path::Folder(path));
    if (!folder.empty()) Directory::Create(folder);
    picture.Save(path);
}

}  // namespace test
