#include "battle/units/InGameTimer.h"

#include "framework/core/TimeEx.h"

namespace game::battle {

namespace {
float Now() { return TimeEx::GamePlayUnscaledTime(); }
}  // namespace

float InGameTimer::NowOrPause() const { return IsPausedTimer() ? _pauseStart : Now(); }

float InGameTimer::ElapsedTime() const { return NowOrPause() - _start - _totalPause; }

float InGameTimer::TimeLimitElapsedTime() const {
    if (!IsStartedTimer()) return 0;
    const float until = IsEndedTimer() ? _end : NowOrPause();
    const float since = IsContinueTimer() ? _continue : _start;
    return until - since - (_totalPause - _pauseBeforeContinue);
}

void InGameTimer::Start() { _start = Now(); }

void InGameTimer::Pause() {
    if (!IsPausedTimer()) _pauseStart = Now();
}

void InGameTimer::Resume() {
    if (!IsPausedTimer()) return;
    _totalPause += Now() - _pauseStart;
    _pauseStart = 0;
}

void InGameTimer::End() {
    Resume();
    _end = Now();
}

void InGameTimer::StartBossBattle() { _bossStart = Now() - _totalPause; }
void InGameTimer::EndBossBattle() { _bossEnd = Now() - _totalPause; }

void InGameTimer::Retry() {
    _continue = Now();
    if (IsPausedTimer()) {
        Resume();
        Pause();
    }
    _pauseBeforeContinue = _totalPause;
}

}  // namespace game::battle
