/*
 * Gathers the changes of a frame into one event at its end. Initialize adds the step, and a second
 * call does nothing until Dispose has removed it.
 */
#include "data/user/DataChangeNotifier.h"

#include "framework/async/Cancellation.h"

namespace game::data {

void ThrottledDataChangeNotifier::Initialize() {
    if (_frameStep >= 0) return;
    // The step shares ownership of the flag, so the flag can outlive this notifier.
    _frameStep = FrameLoop::AddStep(
        LoopTiming::EndOfFrame, 0,
        [this, hasChanged = _hasChangedThisFrame, restart = GlobalTask::GetCancellationToken()] {
            if (!*hasChanged || restart.IsCancellationRequested()) return;
            struct Told {
                bool& isPending;
                ~Told() { isPending = false; }  // also when an observer fails, or ends this notifier
            } told{*hasChanged};
            _throttledChanged.Raise();
        });
}

void ThrottledDataChangeNotifier::Dispose() {
    if (_frameStep >= 0) FrameLoop::RemoveStep(std::exchange(_frameStep, -1));
    _throttledChanged.Clear();
}

void ThrottledDataChangeNotifier::ResumeAndNotify() {
    _pauseNotification = false;
    // Without a change during the pause, nothing is raised on its account.
    if (std::exchange(_pendingNotify, false)) *_hasChangedThisFrame = true;
}

}  // namespace game::data
