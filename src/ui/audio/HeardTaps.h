#pragma once

#include <cstdint>

namespace game::ui {

// Each tap that does something is heard: with a sound that its button brings or its handler plays, or else
// with the usual one.
class HeardTaps {
public:
    static void NoteSound() { ++s_sounds; }  // a sound of the screens was asked for
    static int64_t Sounds() { return s_sounds; }

private:
    static int64_t s_sounds;
};

}  // namespace game::ui
