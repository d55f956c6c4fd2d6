/*
 * Stands in for a sound player: each request ends with the shared empty handler, so callers can
 * use the result without a null check, and volume and stop calls do nothing.
 */
#pragma once

#include "ui/audio/SystemSePlayer.h"

namespace game::ui {

// For places without sound.
class InValidSystemSePlayer final : public Object, public Implements<ISystemSePlayer> {
public:
    using ISystemSePlayer::PlaySe;
    Task<PlaybackSeHandlerRef> PlaySe(std::string, SystemSePlayOption = {}) override {
        co_return EmptyPlaybackSeHandler::Shared();
    }
    Task<PlaybackSeHandlerRef> PlaySe2(std::string cueName, SystemSePlayOption option = {}) {
        return PlaySe(std::move(cueName), option);
    }
    Task<PlaybackSeHandlerRef> PlaySe2(SystemSeCue cue, SystemSePlayOption option = {}) {
        return PlaySe(cue, option);
    }
    void SetSeVolume(float) override {}
    void StopSe() override {}
};

}  // namespace game::ui
