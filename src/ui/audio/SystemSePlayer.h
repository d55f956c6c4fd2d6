#pragma once

#include <string>

#include "framework/core/ServiceLocator.h"
#include "platform/record/Enum.h"

namespace game::ui {

// Sounds of the screens, by their number in the cue list.
ENUM(SystemSeCue, sys_tab = 5, sys_pop_close = 7, sys_tap_01 = 23);

struct SystemSePlayOption {
    bool OverrideLoopSetting = false;
    bool OverrideLoop = false;
};

// Plays the short sounds of buttons, tabs and windows. Whoever does also binds itself to the service slot.
struct ISystemSePlayer {
    virtual ~ISystemSePlayer() = default;
    virtual void PlaySe(const std::string& cueName, SystemSePlayOption option = {}) = 0;
    void PlaySe(SystemSeCue cue, SystemSePlayOption option = {}) { PlaySe(std::string(EnumText(cue)), option); }
};

// For widgets that no container fills.
inline void PlaySystemSe(const std::string& cueName) {
    if (const auto player = ServiceLocator<ISystemSePlayer>::Instance()) player->PlaySe(cueName);
}

}  // namespace game::ui
