#pragma once

#include <functional>
#include <map>
#include <optional>

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Kernel.h"
#include "screens/title/DownloadSequenceDefinition.h"

namespace game::screens {

// Told how far the start-up is; one phase runs at a time, and one step of it. Each ends with its handle.
struct IDownloadSequenceNotifier {
    // The overall bar and the one of the phase, both from 0 to 1, and the text below them.
    using Listener = std::function<void(DownloadSequenceState state, float stateProgress, float progress,
                                        const std::string& displayText)>;

    virtual ~IDownloadSequenceNotifier() = default;
    [[nodiscard]] virtual AutoReleaseHandle SetListener(Listener onProgressUpdate) = 0;
    virtual void ClearListener() = 0;
    [[nodiscard]] virtual AutoReleaseHandle StartSequence(DownloadSequenceDefinition definition) = 0;
    [[nodiscard]] virtual AutoReleaseHandle StartSubStep(std::string stepKey) = 0;
    virtual void UpdateSubStepProgress(const std::string& stepKey, float progress) = 0;  // on any thread
};

// Moves both bars towards what was reported, so that they always run and never jump.
class DownloadSequenceNotifier final : public Object,
                                       public Implements<IDownloadSequenceNotifier, ITickable> {
public:
    static constexpr float STATE_ANIM_SPEED = 4.0f;
    static constexpr float PART_ANIM_SPEED_FAST = 3.0f;  // bar widths a second
    static constexpr float PART_ANIM_SPEED_NORMAL = 1.0f;
    static constexpr float PART_AUTO_PROGRESS_RATE = 0.03f;  // while nothing is reported
    static constexpr float PART_MAX_AUTO_PROGRESS = 0.95f;

    AutoReleaseHandle SetListener(Listener onProgressUpdate) override;
    void ClearListener() override { _onProgressUpdate = nullptr; }
    AutoReleaseHandle StartSequence(DownloadSequenceDefinition definition) override;
    AutoReleaseHandle StartSubStep(std::string stepKey) override;
    void UpdateSubStepProgress(const std::string& stepKey, float progress) override;

    void Tick() override;

private:
    void EndSubStep(const std::string& stepKey);
    void CalculateTarget();
    bool AnimateState(float deltaTime);  // true when the bar has moved
    bool AnimatePart(float deltaTime);
    void UpdateView() const;

    std::optional<DownloadSequenceDefinition> _currentDefinition;
    std::string _currentSubStepKey;
    float _completedWeight = 0;
    std::map<std::string, float> _subStepProgress;
    float _visualStateProgress = 0;
    float _targetStateProgress = 0;
    bool _needStateProgressAnimation = true;
    float _visualProgress = 0;
    float _targetProgress = 0;
    bool _isRunning = false;
    Listener _onProgressUpdate;
};

}  // namespace game::screens
