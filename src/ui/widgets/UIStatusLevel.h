#pragma once

#include "data/view/StatusModels.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Image;
class Label;
class Rectangle;
}  // namespace platform

namespace game::data {
struct FriendshipRank;
}

namespace game::ui {

// A gauge of what there is, in front, and of what there will be, behind it. Rates are 0 to 1.
class UIStatusBar final : public CancellationComponent {
public:
    void Setup(float rate = 0);
    float FrontRate() const;
    void SetFrontRate(float rate);
    float BackRate() const;
    void SetBackRate(float rate);  // the light at its tip goes with it
    void ShowTipLight();
    void HideTipLight();

private:
    Serialized<Image> _frontGauge{"frontGauge"};
    Serialized<Image> _backGauge{"backGauge"};
    Serialized<Rectangle> _tipLight{"tipLight", Optional};
    float _tipLightRange = 0;  // the bar's width
};

// A level and the experience within it. It runs to another level step by step.
class UIStatusLevel final : public CancellationComponent {
public:
    void Setup(const data::UIStatusLevelModel& info);
    void Overwrite(const data::UIStatusLevelModel& info);  // runs there
    void Skip();                                           // is there at once
    bool IsMoving() const { return _isMoving; }
    void ShowTipLight() { _bar->ShowTipLight(); }
    void HideTipLight() { _bar->HideTipLight(); }

    std::function<void()> OnChangeLevel;  // after each step

protected:
    void OnUpdate() override;

private:
    static constexpr float GaugeSpeed = 5;  // levels in a second of game time

    void MoveDown(float share);
    void MoveUp(float share);
    void MoveWithinLevel(float share);
    void StepLevel(int level);
    void BeginSegment();

    Serialized<Label> _current{"current"}, _max{"max"};
    Serialized<UIStatusBar> _bar{"bar"};
    data::UIStatusLevelModel _info;  // as stored; the way is compared with it
    float _targetRate = 0;
    int _targetLevel = 0;
    int _currentLevel = 0;
    float _time = 0;                 // of the present segment, 0 to 1
    std::optional<float> _baseRate;  // where the segment began; none before its first frame
    bool _isMoving = false;
};

struct FriendshipRateTranslator {
    // How far the friendship is from its rank to the next one, 0 to 1; at the top of what that rank asks.
    static float CalcFriendshipRate(int64_t totalPoint, const data::FriendshipRank* currentFriendshipRank,
                                    const data::FriendshipRank* nextFriendshipRank);
};

}  // namespace game::ui
