/*
 * Turns reports about start-up steps into two moving bars and passes them to a listener.
 * StartSequence sets the target of the overall bar and resets the phase; starting, reporting and
 * ending a step recalculate the target of the phase, and Tick moves the shown values towards both.
 * A sequence has to be started before its steps, as a step without a definition is ignored. Only
 * UpdateSubStepProgress moves itself to the main thread.
 */
#include "screens/title/DownloadSequenceNotifier.h"

#include <algorithm>
#include <cmath>

#include "framework/localization/Localization.h"
#include "platform/math/Maths.h"
#include "platform/task/Time.h"
#include "platform/text/Format.h"
#include "platform/thread/MainThread.h"

namespace game::screens {

AutoReleaseHandle DownloadSequenceNotifier::SetListener(Listener onProgressUpdate) {
    _onProgressUpdate = std::move(onProgressUpdate);
    return OnRelease([self = Ptr<DownloadSequenceNotifier>(this)] {
        if (self) self->ClearListener();
    });
}

AutoReleaseHandle DownloadSequenceNotifier::StartSequence(DownloadSequenceDefinition definition) {
    _needStateProgressAnimation = true;
    // Login gives 0 / 5 and Loading 2 / 5 = 0.4. The overall bar glides there from where it
    // stands, while the phase bar starts again at 0.
    _targetStateProgress =
        static_cast<float>(definition.State) / static_cast<float>(DownloadSequenceState::Max);
    _currentDefinition = std::move(definition);
    _completedWeight = 0;
    _subStepProgress.clear();
    _visualProgress = _targetProgress = 0;
    _isRunning = true;
    _currentSubStepKey.clear();
    UpdateView();
    // Releasing the handle fills the phase bar at once and stops its animation; the overall bar
    // still moves on in Tick.
    return OnRelease([self = Ptr<DownloadSequenceNotifier>(this)] {
        if (!self) return;
        self->_isRunning = false;
        self->_visualProgress = 1;
        self->UpdateView();
    });
}

AutoReleaseHandle DownloadSequenceNotifier::StartSubStep(std::string stepKey) {
    if (!_currentDefinition) return OnRelease(nullptr);
    _currentSubStepKey = stepKey;
    _subStepProgress[stepKey] = 0;
    CalculateTarget();
    UpdateView();
    return OnRelease([self = Ptr<DownloadSequenceNotifier>(this), stepKey] {
        if (self) self->EndSubStep(stepKey);
    });
}

void DownloadSequenceNotifier::EndSubStep(const std::string& stepKey) {
    _subStepProgress[stepKey] = 1;
    // In Loading, the end of marketplace adds 2, but the target waits because the key is cleared
    // next. When iaa starts, it becomes 2 / 4 = 0.5.
    if (const auto* step = _currentDefinition->Find(stepKey)) _completedWeight += step->Weight;
    _currentSubStepKey.clear();
    CalculateTarget();
    UpdateView();
}

void DownloadSequenceNotifier::UpdateSubStepProgress(const std::string& stepKey, float progress) {
    if (!IsMainThread()) {
        // The key and the progress are copied for the later call, and the notifier may be gone by
        // then.
        PostToMain([self = Ptr<DownloadSequenceNotifier>(this), stepKey, progress] {
            if (self) self->UpdateSubStepProgress(stepKey, progress);
        });
        return;
    }
    _subStepProgress[stepKey] = std::clamp(progress, 0.0f, 1.0f);
    CalculateTarget();
    UpdateView();
}

// It moves only while a step runs: what a step has brought shows when the next one starts.
void DownloadSequenceNotifier::CalculateTarget() {
    if (!_currentDefinition) return;
    const auto* step = _currentDefinition->Find(_currentSubStepKey);
    if (!step) return;
    _targetProgress = (_completedWeight + _subStepProgress[_currentSubStepKey] * step->Weight) /
                      _currentDefinition->TotalWeight();
    // A phase that shows a percentage skips the animation, so the number is what was reported.
    if (!_currentDefinition->UseVisualProgress) _visualProgress = _targetProgress;
}

void DownloadSequenceNotifier::Tick() {
    if (!_currentDefinition) return;
    const float deltaTime = Time::Delta();
    bool hasMoved = _needStateProgressAnimation && AnimateState(deltaTime);
    if (_isRunning) hasMoved |= AnimatePart(deltaTime);
    if (hasMoved) UpdateView();
}

bool DownloadSequenceNotifier::AnimateState(float deltaTime) {
    const float before = _visualStateProgress;
    const float distance = _targetStateProgress - before;
    if (std::abs(distance) < 0.001f) {
        _visualStateProgress = _targetStateProgress;
        _needStateProgressAnimation = false;
    } else {
        // Covers a share of the remaining gap, so the bar slows down near its target: after 0.1 s
        // it has gone 40%, from 0 to 0.16 on the way to 0.4. The cap of 1 keeps a long frame from
        // overshooting.
        _visualStateProgress += distance * std::min(deltaTime * STATE_ANIM_SPEED, 1.0f);
    }
    return !Maths::Approximately(before, _visualStateProgress);
}

bool DownloadSequenceNotifier::AnimatePart(float deltaTime) {
    if (!_currentDefinition->UseVisualProgress) return false;
    const float before = _visualProgress;
    const float distance = _targetProgress - before;
    float step = 0;
    // With a target of 0.5, a bar at 0.2 and a frame of 0.05 s, the fast step is 0.15 and leads to
    // 0.35. At or past its target the bar creeps on until about 0.95, and it never runs back when
    // the target is behind it.
    if (distance > 0.05f) {
        step = deltaTime * PART_ANIM_SPEED_FAST;
    } else if (distance > 0) {
        step = deltaTime * PART_ANIM_SPEED_NORMAL;
    } else if (before < PART_MAX_AUTO_PROGRESS) {
        step = deltaTime * PART_AUTO_PROGRESS_RATE;
    }
    // Limits the step only where there is a gap to close; applied to the creeping, it would stop
    // or reverse the bar.
    if (distance > 0) step = std::min(step, distance);
    _visualProgress = std::clamp(before + step, 0.0f, 1.0f);
    return !Maths::Approximately(before, _visualProgress);
}

void DownloadSequenceNotifier::UpdateView() const {
    if (!_currentDefinition || !_onProgressUpdate) return;
    // A progress of 0.256 reads "25.6%".
    const auto text = _currentDefinition->UseVisualProgress
                          ? Localization::Get(_currentDefinition->DisplayTextKey)
                          : Format("{0:F1}%", _visualProgress * 100);
    _onProgressUpdate(_currentDefinition->State, _visualStateProgress, _visualProgress, text);
}

}  // namespace game::screens
