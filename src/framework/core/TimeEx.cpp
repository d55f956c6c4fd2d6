#include "framework/core/TimeEx.h"

#include <algorithm>

#include "platform/task/Waits.h"

namespace game {

TimeEx::Clock TimeEx::s_game;
TimeEx::Clock TimeEx::s_gamePlay;

namespace {

std::function<bool()> s_pauseFunc;
std::function<bool()> s_eventFunc;
std::function<float()> s_timeRateFunc;
CancellationTokenSource s_clockLoop(nullptr);

Task<> RunClocks(CancellationToken token) {
    while (true) {
        co_await wait::Yield(LoopTiming::PreUpdate, token);
        TimeEx::UpdateGameTime();
    }
}

}  // namespace

float TimeEx::ClampUnscaledDeltaTime() {
    return std::clamp(Time::UnscaledDelta(), 0.0f, Time::MaximumDelta());
}
float TimeEx::RawDeltaTime() { return Time::UnscaledDelta(); }

bool TimeEx::IsGameTimeFuncExists() { return s_pauseFunc || s_eventFunc; }
bool TimeEx::IsInvalidGameTime() { return s_pauseFunc && s_pauseFunc(); }
bool TimeEx::IsInvalidGamePlayTime_EventOnly() { return s_eventFunc && s_eventFunc(); }
float TimeEx::GameTimeRate() { return s_timeRateFunc ? s_timeRateFunc() : 1.0f; }

void TimeEx::SetGameTimeFunc(std::function<bool()> pauseFunc, std::function<bool()> eventFunc,
                             std::function<float()> timeRateFunc) {
    if (s_clockLoop) std::exchange(s_clockLoop, nullptr).Cancel();
    s_pauseFunc = std::move(pauseFunc);
    s_eventFunc = std::move(eventFunc);
    s_timeRateFunc = std::move(timeRateFunc);
    if (!s_pauseFunc && !s_eventFunc && !s_timeRateFunc) return;
    s_clockLoop = CancellationTokenSource();
    RunClocks(s_clockLoop.Token()).Forget();
}

void TimeEx::Clock::Step(float rate) {
    const float clamped = ClampUnscaledDeltaTime();
    fixedDelta = rate * platform::Time::FixedDelta();
    unscaledDelta = platform::Time::UnscaledDelta();
    delta = rate * platform::Time::Delta();
    clampUnscaledDelta = clamped;
    ++frameCount;
    time += static_cast<double>(rate * clamped);
    unscaledTime += static_cast<double>(clamped);
}

void TimeEx::UpdateGameTime() {
    if (IsInvalidGameTime()) {
        s_game.Stop();
        s_gamePlay.Stop();
        return;
    }
    const float rate = GameTimeRate();
    s_game.Step(rate);
    if (IsInvalidGamePlayTime_EventOnly()) {
        s_gamePlay.Stop();
    } else {
        s_gamePlay.Step(rate);
    }
}

TimerObject::TimerObject(float time, bool down, bool timeScale) : EnableTimeScale(timeScale) {
    Reset(time, down);
}

void TimerObject::Reset(float time, bool down) {
    _time = time;
    _startTime = platform::Time::SinceStart();
    _elapsedTime = 0;
    _down = down;
}

void TimerObject::Update() {
    const double now = platform::Time::SinceStart();
    double passed = now - _startTime;
    if (EnableTimeScale) passed *= platform::Time::Scale();
    _startTime = now;
    _elapsedTime += passed;
}

double TimerObject::ElapsedTime() {
    Update();
    return std::min<double>(_elapsedTime, _time);
}

double TimerObject::Current() {
    Update();
    const double progress = _time > 0 ? std::min(_offset + _elapsedTime / _time, 1.0) : 1.0;
    return _down ? 1 - progress : progress;
}

bool TimerObject::IsCompleted() {
    Update();
    return _elapsedTime >= _time - _offset * _time;
}

void TimerObject::Reverse(float time) {
    const double current = Current();
    _offset = _down ? current : 1 - current;
    Reset(time, !_down);
}

}  // namespace game
