#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIPartsGradeGauge;
}

// What the result of a survey shows step by step. Skipping shortens the waits; nothing that plays is cut off.
namespace game::screens {

struct SurveyResultViewModel;

Task<> WaitUnlessSkipped(float seconds, CancellationToken token, CancellationToken skipToken);

// Opens one clue after the other.
class UILogTextAnimation final : public CancellationComponent {
public:
    void Setting(int count);  // closes all of them
    Task<> PlayAllLogTextAnimation(std::function<void(int index)> onAppear, CancellationToken skipToken);

private:
    Serialized<float> _logTextAppearIntervalSeconds{"logTextAppearIntervalSeconds", 0.75f};
    int _count = 0, _opened = 0;
};

// The survey points, the medal, and the stamp that tells how good they are.
class UISurveyResultGaugeAnimation final : public CancellationComponent {
public:
    void Setting(const SurveyResultViewModel& viewModel);
    Task<> PlayStampAnimation(CancellationToken skipToken);
    bool IsStampPlaying() const;

private:
    Serialized<Timeline> _stampTimelineGood{"stampTimelineGood"}, _stampTimelineGreat{"stampTimelineGreat"};
    Serialized<Timeline> _stampTimelineExcellent{"stampTimelineExcellent"};
    Serialized<std::vector<SceneObject>> _medalTracks{"medalTracks"};
    Serialized<Image> _evaluationStampImage{"evaluationStampImage"};
    Serialized<float> _stampWaitTime{"stampWaitTime", 1.0f};  // seconds
    Serialized<ui::UIPartsGradeGauge> _gradeGauge{"gradeGauge"};
    ui::PictureSlot _stampPicture;
    Ptr<Timeline> _stampTimeline;  // none without an evaluation
};

}  // namespace game::screens
