#pragma once

#include <gtest/gtest.h>

#include <deque>
#include <map>

#include "framework/Platform.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "ui/audio/engine/AudioPlayableEngine.h"

namespace game::play {

// Whatever a test is about: a sound that begins anew in nearly every frame is a hum.
class SoundWatch {
public:
    SoundWatch() : _step(FrameLoop::AddStep(LoopTiming::EndOfFrame, 0, [this] { Follow(); })) {}
    ~SoundWatch() {
        FrameLoop::RemoveStep(_step);
        if (_engine) _engine->SetOnStateChanged(nullptr);
    }
    SoundWatch(const SoundWatch&) = delete;
    SoundWatch& operator=(const SoundWatch&) = delete;

    ui::AudioStateCallback OnChanged;  // of every sound

private:
    // It comes and goes with the root scene.
    void Follow() {
        if (_engine) return;
        _engine = FindFirst<ui::AudioPlayableEngine>();
        if (!_engine) return;
        _engine->SetOnStateChanged(
            [this](const Ptr<ui::AudioTrackInfo>& info, ui::AudioTrackState state, int lane) {
                if (state == ui::AudioTrackState::Playing) Count(info->name);
                if (OnChanged) OnChanged(info, state, lane);
            });
    }
    void Count(const std::string& name) {
        constexpr size_t c_most = 20, c_frames = 30;
        auto& begun = _begun[name];
        begun.push_back(Time::FrameCount());
        while (begun.front() + int64_t(c_frames) < Time::FrameCount()) begun.pop_front();
        if (begun.size() != c_most) return;
        ADD_FAILURE() << name << " hums";
        begun.clear();
    }

    Ptr<ui::AudioPlayableEngine> _engine;
    std::map<std::string, std::deque<int64_t>> _begun;  // in which frames, of the latest
    const int _step;
};

}  // namespace game::play
