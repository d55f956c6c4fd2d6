#pragma once

#include <string>

#include "framework/pooling/AutoReleaseObject.h"

namespace game::ui {

// The music. Its names are asset paths.
struct IBgmPlayer {
    virtual ~IBgmPlayer() = default;
    // What was played before returns when the handle is released.
    [[nodiscard]] virtual AutoReleaseHandle DisposablePlayBgm(const std::string& bgm) = 0;
    [[nodiscard]] virtual AutoReleaseHandle DisposableStopBgm() = 0;
    virtual void PlayBgm(const std::string& bgm, bool resetBgmScale = true, bool isForcePlay = false) = 0;
    virtual void StopBgm() = 0;
    virtual std::string GetCurrentBgm() const = 0;  // or what is about to play; empty without

    virtual void SetBgmVolume(float volume) = 0;
    // Softer for a while, beside what the player has set.
    virtual void SetBgmVolumeScale(float rate) = 0;
    virtual void ResetBgmVolumeScale() = 0;
};

}  // namespace game::ui
