/*
 * Animates the drawn scale of things that are pressed and let go. ShowPressed puts a spring into
 * one shared list, and a frame step, added on the first use, advances the springs and erases those
 * that have ended. A thing has at most one spring: a new one replaces the old and starts from the
 * scale reached so far, so a quick tap does not jump.
 */
#include "platform/widget/PressSpring.h"

#include <algorithm>
#include <vector>

#include "platform/task/FrameLoop.h"
#include "platform/ui/Rectangle.h"

namespace platform {

namespace {

constexpr float c_pressSeconds = 0.06f, c_releaseSeconds = 0.14f;
constexpr float c_depth = 0.06f, c_overshoot = 0.03f;
constexpr float c_mostUnits = 34;  // that a large thing shrinks by

struct Spring {
    Ptr<Rectangle> thing;
    bool isPressed;
    float from;  // its size when this began
    float passed = 0;

    bool Advance(float seconds);  // true at its end
};

std::vector<Spring>& Springs() {
    static auto* springs = new std::vector<Spring>;  // widgets may outlive static objects
    return *springs;
}

// The same share of the way in and out for things of any size.
float DepthOf(const Rectangle& thing) {
    // Up to about 566 units the share is 0.06; a thing 1000 wide gets 34 / 1000 = 0.034. The 1
    // keeps an empty rectangle from dividing by zero.
    return std::min(c_depth, c_mostUnits / std::max({thing.Width(), thing.Height(), 1.0f}));
}

bool Spring::Advance(float seconds) {
    if (!thing) return true;
    passed += seconds;
    const float depth = DepthOf(*thing);
    if (isPressed) {
        const float share = std::min(passed / c_pressSeconds, 1.0f);
        thing->parts.drawnScale = Maths::Lerp(from, 1 - depth, share);
        return share >= 1;
    }
    // The overshoot keeps its ratio to the depth: 0.06 gives a top of 1.03, 0.034 gives 1.017.
    const float half = c_releaseSeconds / 2, top = 1 + depth * c_overshoot / c_depth;
    thing->parts.drawnScale =
        passed < half ? Maths::Lerp(from, top, passed / half) : Maths::Lerp(top, 1.0f, passed / half - 1);
    if (passed < c_releaseSeconds) return false;
    // The last step seldom lands on the end exactly, so the full size is set outright.
    thing->parts.drawnScale = 1;
    return true;
}

}  // namespace

void ShowPressed(Rectangle& thing, bool isPressed) {
    auto& springs = Springs();
    const auto running = std::ranges::find(springs, &thing, [](const Spring& s) { return s.thing.Get(); });
    if (running != springs.end() && running->isPressed == isPressed) return;
    const float scale = thing.parts.drawnScale;
    // With no spring running, a scale below 1 means held down. Repeated calls for the same state,
    // such as a release of a thing at rest, therefore start nothing.
    if (running == springs.end() && (scale < 1) == isPressed) return;
    if (running != springs.end()) springs.erase(running);
    static const int step = FrameLoop::AddStep(LoopTiming::Update, 0, [] {
        std::erase_if(Springs(), [](Spring& spring) { return spring.Advance(Time::UnscaledDelta()); });
    });
    (void)step;
    springs.push_back({&thing, isPressed, scale});
}

void ShowUntouched(Rectangle& thing) {
    std::erase_if(Springs(), [&](const Spring& spring) { return spring.thing.Get() == &thing; });
    thing.parts.drawnScale = 1;
}

}  // namespace platform
