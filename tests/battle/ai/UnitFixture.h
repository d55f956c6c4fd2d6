/*
 * Gives tests with units a nav mesh and a virtual clock, which is switched back afterwards.
 */
#pragma once

#include "framework/core/TimeEx.h"
#include "tests/battle/ai/Unit.h"
#include "tests/platform/navigation/NavMeshFixture.h"

namespace game::battle {

// A floor to stand on, and the game's clocks.
class UnitFixture : public platform::test::NavMeshFixture {
protected:
    UnitFixture() {
        Time::UseVirtualTime(true);
        TimeEx::SetGameTimeFunc([] { return false; });
    }
    ~UnitFixture() override {
        TimeEx::SetGameTimeFunc();
        Time::UseVirtualTime(false);
    }
    // Rounds to whole frames of 0.05 s, so 0.1 s are two frames.
    static void Pass(float seconds) { FrameLoop::RunFrames(static_cast<int>(seconds * 20 + 0.5f), 0.05f); }
};

}  // namespace game::battle
