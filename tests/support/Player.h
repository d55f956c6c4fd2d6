#pragma once

#include <functional>
#include <source_location>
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
    using Line = std::source_location;  // of the test, named in its failures

    Player();   // switches virtual time on
    ~Player();  // lets go of everything

    // By an object's name, a path of names ("Panel/startButton"), or a text that is seen on it. None unless
    // it can be seen now.
    platform::Ptr<platform::SceneObject> Find(std::string_view nameOrText) const;
    bool Sees(std::string_view nameOrText) const { return Find(nameOrText) != nullptr; }

    // Each waits for up to ten seconds of the game's time until there is something to touch.
    void Tap(std::string_view nameOrText, Line line = Line::current());
    void Hold(std::string_view nameOrText, float seconds, Line line = Line::current());
    void Drag(std::string_view nameOrText, platform::Vector2 way, float seconds = 0.3f,
              Line line = Line::current());
    void Type(std::string_view nameOrText, std::string text, Line line = Line::current());
    void PressBack();

    void Wait(float seconds);
    // False, and a failed test, when it did not happen in time.
    bool WaitFor(std::string_view what, const std::function<bool()>& condition, float seconds = 10,
                 Line line = Line::current());
    bool WaitToSee(std::string_view nameOrText, float seconds = 10, Line line = Line::current());

    void TakePicture(const std::string& path) const;

private:
    bool Reach(std::string_view nameOrText, platform::Vector2& point, Line line);
};

}  // namespace test
