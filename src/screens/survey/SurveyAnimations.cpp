/*
 * Paces the result of a survey: clues that open at intervals, then the gauge, the medal and the
 * evaluation stamp. Both components take their data through Setting, which has to run before their
 * animation is played. Their pauses go through WaitUnlessSkipped, which a skip ends early and the
 * end of the component cancels.
 */
#include "screens/survey/SurveyAnimations.h"

#include "framework/settings/UIResources.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "screens/survey/SurveyResultViewModel.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/layouts/GradeGauge.h"
#include "ui/widgets/TimelineHelper.h"

namespace game::screens {

static const ComponentType<UILogTextAnimation> s_logTextAnimation;
static const ComponentType<UISurveyResultGaugeAnimation> s_gaugeAnimation;

Task<> WaitUnlessSkipped(float seconds, CancellationToken token, CancellationToken skipToken) {
    // Either token ends the wait, and the cancellation is swallowed. The check afterwards throws
    // again for the owner's token, so that a skip returns normally while a component that goes
    // away still stops its caller.
    const auto either = CreateOptimizedLinkedToken(token, skipToken);
    co_await wait::IgnoringCancellation(wait::Seconds(seconds, false, LoopTiming::Update, either));
    token.ThrowIfCancellationRequested();
}

void UILogTextAnimation::Setting(int count) {
    _count = count;
    _opened = 0;
}

Task<> UILogTextAnimation::PlayAllLogTextAnimation(std::function<void(int index)> onAppear,
                                                   CancellationToken skipToken) {
    // With 3 clues and 0.75 seconds they appear at 0, 0.75 and 1.5, and the task ends at 2.25.
    // After a skip the rest appear at once. The count moves on before the wait, so a further call
    // doesn't open a clue twice.
    while (_opened < _count) {
        onAppear(_opened++);
        if (!skipToken.IsCancellationRequested())
            co_await WaitUnlessSkipped(_logTextAppearIntervalSeconds, GetCancellationToken(), skipToken);
    }
}

void UISurveyResultGaugeAnimation::Setting(const SurveyResultViewModel& viewModel) {
    _gradeGauge->SetupThreshold(
        ui::GradeGaugeThresholdInfo::CreateGradeInfoAddMax(viewModel.SurveyPointGrade));
    _gradeGauge->SetGaugePoint(viewModel.SurveyPoint);
    for (const auto& track : _medalTracks) track->SetActive(viewModel.ObtainSurveyMedal);

    struct Stamp {
        const char* name;
        Ptr<Timeline> timeline;
    };
    // Indexed by the value of the stamp type, so the order here must match the enum. The first
    // entry means no stamp.
    const Stamp stamps[] = {{"", nullptr},
                            {"Good", _stampTimelineGood},
                            {"Great", _stampTimelineGreat},
                            {"Excellent", _stampTimelineExcellent}};
    // The cast turns a negative value into a huge one, so one comparison catches both ends.
    const auto index = static_cast<size_t>(viewModel.SurveyPointEvaluationStampType);
    if (index >= std::size(stamps))
        throw ArgumentOutOfRangeException("viewModelSurveyPointEvaluationStampType");
    _stampTimeline = stamps[index].timeline;
    if (!_stampTimeline) return;
    AsyncFlow::Run(_stampPicture.Load(_evaluationStampImage,
                                      UIResources::IconHelper::GetResultItemIconPath(
                                          std::string("UI_ResultEvaluationStamp") + stamps[index].name),
                                      GetCancellationToken()));
}

Task<> UISurveyResultGaugeAnimation::PlayStampAnimation(CancellationToken skipToken) {
    if (!_stampTimeline) co_return;
    _stampTimeline->Play();
    ui::PlaySystemSe("result_stamp");
    // Ends the wait, not the timeline; IsStampPlaying tells whether that still runs.
    co_await WaitUnlessSkipped(_stampWaitTime, GetCancellationToken(), skipToken);
}

bool UISurveyResultGaugeAnimation::IsStampPlaying() const {
    return ui::TimelineHelper::IsPlayingTimeline(_stampTimeline);
}

}  // namespace game::screens
