#pragma once

#include "battle/flow/BattleCameraController.h"
#include "framework/async/AsyncFlow.h"

namespace game::battle {

// Holds the battle's camera still: a moment after a touch, and while a menu is open.
class BattleCameraStopProcessor final : public CancellationComponent {
public:
    void Initialize(Ptr<BattleCameraController> controller) { _controller = std::move(controller); }

    void Pause(int delayTime);  // milliseconds of game time
    void Resume();
    void PauseFromMenu() { _menuStop = _controller->AutoReleaseStop(); }
    void ResumeFromMenu() { _menuStop = nullptr; }

protected:
    void OnDestroyed() override;

private:
    Ptr<BattleCameraController> _controller;
    AutoReleaseHandle _stop, _menuStop;
    AsyncFlow::CancellableTaskTokenSource _delay;
};

}  // namespace game::battle
