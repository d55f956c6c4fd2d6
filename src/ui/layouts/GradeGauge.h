#pragma once

#include <string>
#include <vector>

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Label;
}  // namespace platform

namespace game::ui {

class UISimpleBar;

// The totals at which grades begin, rising.
struct GradeGaugeThresholdInfo {
    std::vector<int> GradeThresholds;

    // With one more grade, as long as the last.
    static GradeGaugeThresholdInfo CreateGradeInfoAddMax(std::vector<int> gradeThresholds);
};

// A bar for each grade and the total, which counts up a point in every frame. Past the last grade the last
// bar fills anew, lap by lap.
class UIPartsGradeGauge final : public CancellationComponent {
public:
    struct Place {
        int Index = 0;   // of the bar
        float Rate = 0;  // how full it is
        int Extend = 0;  // laps past the last grade
        bool operator==(const Place&) const = default;
    };

    void SetupThreshold(GradeGaugeThresholdInfo thresholdInfo) { _thresholdInfo = std::move(thresholdInfo); }
    void SetGaugePoint(int point);                  // at once
    void SetPointAndPlayGaugeAnimation(int point);  // never down
    Place GetGradeGaugeIndexRate(int point) const;
    void SetGaugeRate(int index, float rate);

protected:
    void OnCreated() override;

private:
    Task<> CountUp();
    void Show(int point, Place& before);

    Serialized<Label> _pointText{"pointText"};
    Serialized<std::vector<UISimpleBar>> _bars{"gradeGaugeDatas"};
    Serialized<Animator> _gaugeAnimator{"gaugeAnimator"};
    GradeGaugeThresholdInfo _thresholdInfo;
    int _currentPoint = 0;  // that is shown
    int _nextPoint = 0;     // that the count runs to
    bool _isCounting = false;
};

}  // namespace game::ui
