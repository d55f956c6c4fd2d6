#include "ui/layouts/GradeGauge.h"

#include "data/view/UIUtility.h"
#include "framework/async/AsyncFlow.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/ReadOuts.h"

namespace game::ui {

static const ComponentType<UIPartsGradeGauge> s_gradeGauge;

GradeGaugeThresholdInfo GradeGaugeThresholdInfo::CreateGradeInfoAddMax(std::vector<int> gradeThresholds) {
    const size_t count = gradeThresholds.size();
    if (count >= 2) gradeThresholds.push_back(2 * gradeThresholds[count - 1] - gradeThresholds[count - 2]);
    return {std::move(gradeThresholds)};
}

void UIPartsGradeGauge::OnCreated() { _pointText->SetText("0"); }

UIPartsGradeGauge::Place UIPartsGradeGauge::GetGradeGaugeIndexRate(int point) const {
    const auto& thresholds = _thresholdInfo.GradeThresholds;
    const int last = static_cast<int>(thresholds.size()) - 1;
    if (last < 1) return {};
    int index = 0;
    while (index < last && thresholds[index + 1] <= point) ++index;
    if (index < last) {
        const int length = thresholds[index + 1] - thresholds[index];
        return {index, static_cast<float>(point - thresholds[index]) / length, 0};
    }
    const int lap = thresholds[last] - thresholds[last - 1];
    if (lap <= 0) return {index, 1, 0};
    const int extend = (point - thresholds[last] + lap - 1) / lap;
    return {index, static_cast<float>(point - extend * lap - thresholds[last - 1]) / lap, extend};
}

// The full bar of the grade before lies behind the one that fills.
void UIPartsGradeGauge::SetGaugeRate(int index, float rate) {
    for (int i = 0; i < static_cast<int>(_bars.size()); ++i) {
        const bool isShown = i == index || i == index - 1;
        _bars[i]->GetSceneObject()->SetActive(isShown);
        if (isShown) _bars[i]->SetRate(i == index ? rate : 1);
    }
}

void UIPartsGradeGauge::SetGaugePoint(int point) {
    const auto place = GetGradeGaugeIndexRate(point);
    SetGaugeRate(place.Index, place.Rate);
    _pointText->SetText(data::UIUtility::NumToString(point));
    _currentPoint = _nextPoint = point;
}

void UIPartsGradeGauge::SetPointAndPlayGaugeAnimation(int point) {
    _gaugeAnimator->SetTrigger(AnimationParam::TriggerHash_GradeGauge_Bounce);
    if (_nextPoint >= point) return;
    _nextPoint = point;
    if (!std::exchange(_isCounting, true)) AsyncFlow::Run(CountUp());
}

Task<> UIPartsGradeGauge::CountUp() {
    auto before = GetGradeGaugeIndexRate(_currentPoint);
    while (_currentPoint < _nextPoint) {
        Show(++_currentPoint, before);
        co_await GetAppTask().Yield();
    }
    _isCounting = false;
}

void UIPartsGradeGauge::Show(int point, Place& before) {
    const auto place = GetGradeGaugeIndexRate(point);
    SetGaugeRate(place.Index, place.Rate);
    if (place.Index > before.Index || place.Extend > before.Extend)
        _gaugeAnimator->SetTrigger(AnimationParam::TriggerHash_GradeGauge_GaugeGlow);
    _pointText->SetText(data::UIUtility::NumToString(point));
    before = place;
}

}  // namespace game::ui
