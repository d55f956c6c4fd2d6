#include "data/user/DataChangeNotifier.h"

#include "framework/async/Cancellation.h"

namespace game::data {

void ThrottledDataChangeNotifier::Initialize() {
    if (_frameStep >= 0) return;
    _frameStep =
        FrameLoop::AddStep(LoopTiming::EndOfFrame, 0, [this, restart = GlobalTask::GetCancellationToken()] {
            if (!_hasChangedThisFrame || restart.IsCancellationRequested()) return;
            struct Told {
                bool& isPending;
                ~Told() { isPending = false; }  // also when an observer fails
            } told{_hasChangedThisFrame};
            _throttledChanged.Raise();
        });
}

void ThrottledDataChangeNotifier::Dispose() {
    if (_frameStep >= 0) FrameLoop::RemoveStep(std::exchange(_frameStep, -1));
    _throttledChanged.Clear();
}

void ThrottledDataChangeNotifier::ResumeAndNotify() {
    _pauseNotification = false;
    if (std::exchange(_pendingNotify, false)) _hasChangedThisFrame = true;
}

}  // namespace game::data
