#include "data/user/DataChangeNotifier.h"

namespace game::data {

void ThrottledDataChangeNotifier::Initialize() {
    if (_frameStep >= 0) return;
    _frameStep = FrameLoop::AddStep(LoopTiming::EndOfFrame, 0, [this] {
        if (!_hasChangedThisFrame) return;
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
