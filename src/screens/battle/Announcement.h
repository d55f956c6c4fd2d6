#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Timeline;
}  // namespace platform

namespace game::screens {

// Says in one big word how a raid or a battle between players has ended. Each ends with its announcement, and
// with the token.
class UILayoutAnnouncement : public CancellationComponent {
public:
    Task<> PlayWin(CancellationToken token) { return Play(_gameClearAnimator, "Clear", std::move(token)); }
    Task<> PlayLose(CancellationToken token) { return Play(_gameOverAnimator, "GameOver", std::move(token)); }
    Task<> PlayTimeUp(CancellationToken token);
    Task<> WaitRetireDelay(CancellationToken token);

private:
    static Task<> Play(Ptr<Animator> animator, std::string_view state, CancellationToken token);

    Serialized<Animator> _gameClearAnimator{"gameClearAnimator", Optional},
        _gameOverAnimator{"gameOverAnimator", Optional};
    Serialized<Timeline> _timeUpTimeline{"timeUpTimeline", Optional};
    Serialized<float> _retireDelay{"retireDelay", 1.0f};  // seconds
};

class UILayoutRaidBattleResult final : public UILayoutAnnouncement {
public:
    static Task<Ptr<UILayoutRaidBattleResult>> Create();
};
class UILayoutPvPBattleResult final : public UILayoutAnnouncement {
public:
    static Task<Ptr<UILayoutPvPBattleResult>> Create();
};

}  // namespace game::screens
