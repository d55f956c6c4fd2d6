#pragma once

#include <cstdint>
#include <functional>

#include "framework/Platform.h"

namespace game {

// The game's clocks. Game time stops while the game is paused and runs at the game speed; gameplay time also
// stops while the event function says so. They take one step a frame, before the components' updates; until
// SetGameTimeFunc was called they stand still.
class TimeEx {
public:
    // Of this frame, in seconds. Delta follows the engine's time scale, ClampUnscaledDelta doesn't and is
    // never above the engine's maximum.
    static float GameFixedDeltaTime() { return s_game.fixedDelta; }
    static float GameUnscaledDeltaTime() { return s_game.unscaledDelta; }
    static float GameDeltaTime() { return s_game.delta; }
    static float GameClampUnscaledDeltaTime() { return s_game.clampUnscaledDelta; }
    static float GamePlayFixedDeltaTime() { return s_gamePlay.fixedDelta; }
    static float GamePlayUnscaledDeltaTime() { return s_gamePlay.unscaledDelta; }
    static float GamePlayDeltaTime() { return s_gamePlay.delta; }
    static float GamePlayClampUnscaledDeltaTime() { return s_gamePlay.clampUnscaledDelta; }

    // Totals: the game speed counts, the engine's time scale doesn't. The unscaled ones run without the
    // speed.
    static float GameTime() { return static_cast<float>(s_game.time); }
    static float GameUnscaledTime() { return static_cast<float>(s_game.unscaledTime); }
    static float GamePlayTime() { return static_cast<float>(s_gamePlay.time); }
    static float GamePlayUnscaledTime() { return static_cast<float>(s_gamePlay.unscaledTime); }
    static int GameFrameCount() { return static_cast<int>(s_game.frameCount); }
    static int GamePlayFrameCount() { return static_cast<int>(s_gamePlay.frameCount); }

    // The engine's own, read at the call.
    static float ClampUnscaledDeltaTime();
    static float ClampUnscaledDeltaSystemTime() { return ClampUnscaledDeltaTime(); }
    static float RawDeltaTime();

    static bool IsGameTimeFuncExists();
    static bool IsInvalidGameTime();
    static bool IsInvalidGamePlayTime_EventOnly();
    static bool IsInvalidGamePlayTime() { return IsInvalidGameTime() || IsInvalidGamePlayTime_EventOnly(); }
    static float GameTimeRate();

    // Without any function the clocks stand still.
    static void SetGameTimeFunc(std::function<bool()> pauseFunc = nullptr,
                                std::function<bool()> eventFunc = nullptr,
                                std::function<float()> timeRateFunc = nullptr);
    static void UpdateGameTime();

private:
    struct Clock {
        float fixedDelta = 0, unscaledDelta = 0, delta = 0, clampUnscaledDelta = 0;
        double time = 0, unscaledTime = 0;
        int64_t frameCount = 0;

        void Stop() { fixedDelta = unscaledDelta = delta = clampUnscaledDelta = 0; }
        void Step(float rate);
    };
    static Clock s_game;
    static Clock s_gamePlay;
};

// Measures real time and tells its progress, upwards or downwards; a reversal goes on from where it is.
class TimerObject {
public:
    explicit TimerObject(float time, bool down = false, bool timeScale = false);

    void Reset(float time, bool down = false);
    float Time() const { return _time; }
    bool IsDown() const { return _down; }

    void Update();
    double ElapsedTime();  // seconds, never above Time
    double Current();      // 0 to 1, or 1 to 0
    bool IsCompleted();
    void Reverse(float time);
    void Reverse() { Reverse(_time); }

    bool EnableTimeScale;

private:
    float _time = 0;
    double _startTime = 0;
    double _offset = 0;  // progress covered before the last reversal
    bool _down = false;
    double _elapsedTime = 0;
};

}  // namespace game
