#pragma once

#include <functional>
#include <source_location>
#include <string>
#include <string_view>

#include "platform/math/Vector2.h"
#include "platform/object/Object.h"
#include "tests/support/ErrorWatch.h"

namespace platform {
class SceneObject;
}

namespace test {

// Plays as a person does: looks for something on the screen, touches it, waits. Time is virtual, so a minute
// takes a moment. Everything goes through the fingers: what can't be touched fails the test, and so does an
// error in the log.
//
// Things are called by an object's name, by a path of names ("Panel/startButton"), or by what can be read on
// them. A name counts before a text, the whole text before a part of one, and a button before a label.
class Player {
public:
    using Line = std::source_location;  // of the test, named in its failures

    // Seconds for what other threads have a part in; so long a wait also lasts three minutes of the clock.
    static constexpr float Patience = 120;

    Player();   // switches virtual time on
    ~Player();  // lets go of everything

    // None unless it can be seen now.
    platform::Ptr<platform::SceneObject> Find(std::string_view nameOrText) const;
    bool Sees(std::string_view nameOrText) const { return Find(nameOrText) != nullptr; }
    bool CanTap(std::string_view nameOrText) const { return CanTapBeside({}, nameOrText); }
    bool CanTapBeside(std::string_view neighbour, std::string_view nameOrText) const;

    // Each waits for up to ten seconds of the game's time until there is something that takes the touch.
    void Tap(std::string_view nameOrText, Line line = Line::current());
    void TapAt(platform::Vector2 point);  // where nothing has a name
    // In the same row, card or panel: player.TapBeside("Three days at sea", "Claim").
    void TapBeside(std::string_view neighbour, std::string_view nameOrText, Line line = Line::current());
    void Hold(std::string_view nameOrText, float seconds, Line line = Line::current());
    void Drag(std::string_view nameOrText, platform::Vector2 way, float seconds = 0.3f,
              Line line = Line::current());
    void DragAt(platform::Vector2 from, platform::Vector2 to);
    void Type(std::string_view nameOrText, std::string text, Line line = Line::current());
    void PressBack();        // as soon as the game would take a tap, or after ten seconds
    void PressBackAtOnce();  // whatever the game is doing

    void Wait(float seconds);
    // False, and a failed test, when it did not happen in time.
    bool WaitFor(std::string_view what, const std::function<bool()>& condition, float seconds = 10,
                 Line line = Line::current());
    bool WaitToSee(std::string_view nameOrText, float seconds = 10, Line line = Line::current());

    // An error that the test provokes; it fails when none comes that mentions this.
    void ExpectError(std::string mention, Line line = Line::current()) {
        _errors.Expect(std::move(mention), line);
    }

    void TakePicture(const std::string& path) const;

    // Says whether the game lets taps through at the moment; a tap waits for that.
    static void SetGate(std::function<bool()> isOpen);

private:
    struct Target {
        std::string_view name, neighbour;
        std::string Text() const;
    };
    struct Touchable {
        platform::Vector2 point;
        std::string hindrance;  // empty when it takes the touch
    };

    static platform::Ptr<platform::SceneObject> Find(const Target& target);
    static Touchable Touch(const Target& target, bool isTap);
    bool Reach(const Target& target, bool isTap, platform::Vector2& point, Line line);
    void Press(const Target& target, float seconds, Line line);

    ErrorWatch _errors;
    int64_t _lastTap = 0;  // the frame
};

}  // namespace test
