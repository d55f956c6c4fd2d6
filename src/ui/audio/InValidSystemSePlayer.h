#pragma once

#include "ui/audio/SystemSePlayer.h"

namespace game::ui {

// For places without sound.
class InValidSystemSePlayer final : public Object, public Implements<ISystemSePlayer> {
public:
    Task<PlaybackSeHandlerRef> PlaySe(std::string, SystemSePlayOption) override {
        co_return EmptyPlaybackSeHandler::Shared();
    }
    void SetSeVolume(float) override {}
    void StopSe() override {}
};

}  // namespace game::ui
