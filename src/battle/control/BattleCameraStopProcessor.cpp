/*
 * Two separate handles hold the camera, one taken after a delay and one for the menu, so clearing
 * one leaves the other held.
 */
#include "battle/control/BattleCameraStopProcessor.h"

namespace game::battle {

void BattleCameraStopProcessor::Pause(int delayTime) {
    const auto stopLater = [this, delayTime](CancellationToken token) -> Task<> {
        co_await GetAppTask().Delay(delayTime, token);
        _stop = _controller->AutoReleaseStop();
    };
    AsyncFlow::CancellableTaskRun(_delay, stopLater, GetCancellationToken());
}

void BattleCameraStopProcessor::Resume() {
    // Cancelled first, or a wait still running could set the handle again after it is cleared.
    _delay.Cancel();
    _stop = nullptr;
}

void BattleCameraStopProcessor::OnDestroyed() {
    Resume();
    ResumeFromMenu();
    CancellationComponent::OnDestroyed();
}

}  // namespace game::battle
