#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"

namespace game::battle {

// The battle's clock, in seconds. It stands still in a pause; the game's speed doesn't count.
struct IInGameTimer {
    virtual ~IInGameTimer() = default;
    virtual bool IsStartedTimer() const = 0;
    virtual float ElapsedTime() const = 0;           // goes on after the end
    virtual float TimeLimitElapsedTime() const = 0;  // since the last continue; stands still after the end
    virtual float BossBattleTime() const = 0;        // 0 until the boss fight has ended
    virtual float EndTime() const = 0;               // 0 until the battle has ended
    virtual void Start() = 0;
    virtual void End() = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
    virtual void StartBossBattle() = 0;
    virtual void EndBossBattle() = 0;
    virtual void Retry() = 0;  // the player continues after a defeat
};

class InGameTimer final : public Object, public Implements<IInGameTimer> {
public:
    bool IsStartedTimer() const override { return _start > 0; }
    bool IsEndedTimer() const { return _end > 0; }
    bool IsContinueTimer() const { return _continue > 0; }
    bool IsBossBattleEndTimer() const { return _bossEnd > 0; }
    bool IsPausedTimer() const { return _pauseStart > 0; }

    float ElapsedTime() const override;
    float TimeLimitElapsedTime() const override;
    float BossBattleTime() const override { return IsBossBattleEndTimer() ? _bossEnd - _bossStart : 0; }
    float EndTime() const override { return IsEndedTimer() ? _end - _start - _totalPause : 0; }
    void Start() override;
    void End() override;
    void Pause() override;
    void Resume() override;
    void StartBossBattle() override;
    void EndBossBattle() override;
    void Retry() override;

private:
    float NowOrPause() const;

    // Moments of the gameplay clock; 0 is none.
    float _start = 0;
    float _end = 0;
    float _pauseStart = 0;
    float _totalPause = 0;
    float _bossStart = 0;
    float _bossEnd = 0;
    float _continue = 0;
    float _pauseBeforeContinue = 0;
};

// What is left of a battle's time. It falls below 0 once the limit has passed.
struct IInGameTimeLimitTimer {
    virtual ~IInGameTimeLimitTimer() = default;
    virtual void Setup(float timeLimit) = 0;
    virtual float RemainTime() const = 0;  // 0 without a limit
    virtual bool HasTimeLimit() const = 0;
};

class InGameTimeLimitTimer final : public Object, public Implements<IInGameTimeLimitTimer> {
public:
    void Setup(float timeLimit) override { _timeLimit = timeLimit; }
    float RemainTime() const override {
        return _timeLimit ? *_timeLimit - _timer->TimeLimitElapsedTime() : 0;
    }
    bool HasTimeLimit() const override { return _timeLimit.has_value(); }

private:
    Inject<IInGameTimer> _timer;
    std::optional<float> _timeLimit;
};

}  // namespace game::battle
