#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "platform/math/Vector2.h"
#include "platform/object/Object.h"

namespace platform {
class SceneObject;
}

namespace test {

// Plays as a person does: looks for something on the screen, touches it, waits. Time is virtual, so a minute
// takes a moment. Everything goes through the fingers: what can't be touched fails the test.
class Player {
public:
    Player();   // switches virtual time on
    ~Player();  // lets go of everything

    // By an object's name, a path of names ("Panel/startButton"), or a text that is seen on it. None unless
    // it can be seen now.
    platform::Ptr<platform::SceneObject> Find(std::string_view nameOrText) const;
    bool Sees(std::string_view nameOrText) const { return Find(nameOrText) != nullptr; }

    // Each waits for up to ten seconds of the game's time until there is something to touch.
    void Tap(std::string_view nameOrText);
    void Hold(std::string_view nameOrText, float seconds);
    void Drag(std::string_view nameOrText, platform::Vector2 way, float seconds = 0.3f);
    void Type(std::string_view nameOrText, std::string text);
    void PressBack();

    void Wait(float seconds);
    // False, and a failed test, when it did not happen in time.
    bool WaitFor(std::string_view what, const std::function<bool()>& condition, float seconds = 10);
    bool WaitToSee(std::string_view nameOrText, float seconds = 10);

    void TakePicture(const std::string& path) const;

private:
    bool Reach(std::string_view nameOrText, platform::Vector2& point);
};

}  // namespace test
