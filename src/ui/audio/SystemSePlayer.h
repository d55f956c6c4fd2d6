#pragma once

namespace game::ui {

// Sounds of the screens, by their number in the cue list.
enum class SystemSeCue { sys_pop_close = 7 };

struct ISystemSePlayer {
    virtual ~ISystemSePlayer() = default;
    virtual void PlaySe(SystemSeCue cue) = 0;
};

}  // namespace game::ui
