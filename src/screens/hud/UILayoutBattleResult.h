/*
 * Separates what a caller needs at the end of a battle, three announcements to await and a way to
 * remove them, from the layout that plays them.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Timeline;
}  // namespace platform

namespace game::screens {

// Announces how a battle has ended; each ends with its announcement.
struct IBattleResultUIPresenter {
    virtual ~IBattleResultUIPresenter() = default;
    virtual Task<> ShowGameClear() = 0;
    virtual Task<> ShowGameOver() = 0;
    virtual Task<> ShowTimeOver() = 0;
    virtual void DestroyResult() = 0;
};

class UILayoutBattleResult final : public CancellationComponent, public Implements<IBattleResultUIPresenter> {
public:
    static Task<Ptr<UILayoutBattleResult>> Create();

    // Clear and game over share Show() and differ only in the animator and the state they play;
    // time over runs a timeline and needs a body of its own.
    Task<> ShowGameClear() override { return Show(_gameClearAnimator, "Clear"); }
    Task<> ShowGameOver() override { return Show(_gameOverAnimator, "GameOver"); }
    Task<> ShowTimeOver() override;
    void DestroyResult() override;

private:
    Task<> Show(Ptr<Animator> animator, std::string_view state);
    void ComeToFront();

    // A layout may leave out each of these three, and only the announcement that needs it is
    // skipped.
    Serialized<Animator> _gameOverAnimator{"gameOverAnimator", Optional};
    Serialized<Animator> _gameClearAnimator{"gameClearAnimator", Optional};
    Serialized<Timeline> _timeUpTimeline{"timeUpTimeline", Optional};
};

}  // namespace game::screens
