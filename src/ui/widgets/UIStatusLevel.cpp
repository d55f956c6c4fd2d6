/*
 * Draws a level with its experience gauge and runs it to another level. Overwrite only sets the
 * target; OnUpdate then moves the back gauge in segments, one for each level crossed and a last
 * one within the target level. StepLevel ends a crossing, tells OnChangeLevel and begins the next
 * segment. The stored model in _info stays as it is throughout, since colours, the front gauge and
 * the tip light depend on how the run compares with it. A separate function works out the rate of
 * a friendship.
 */
#include "ui/widgets/UIStatusLevel.h"

#include <algorithm>

#include "data/rows/ProgressionRows.h"
#include "data/view/UIUtility.h"
#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"

namespace game::ui {

static const Template<UIStatusBar> s_statusBar{"Prefabs/UI/Common/UI_Parts_StatusBar"};
static const Template<UIStatusLevel> s_statusLevel{"Prefabs/UI/Common/UI_Parts_StatusLevel"};

// Bar

void UIStatusBar::Setup(float rate) {
    // Measured before the rates are set, because SetBackRate places the light by it: with a width
    // of 200, a rate of 0.25 puts it at 50.
    _tipLightRange = RectangleOf(*this)->Width();
    SetFrontRate(rate);
    SetBackRate(rate);
    if (_frontGauge) _frontGauge->GetSceneObject()->SetActive(rate > 0);
    if (_backGauge) _backGauge->GetSceneObject()->SetActive(true);
}

float UIStatusBar::FrontRate() const { return _frontGauge->FillAmount(); }
void UIStatusBar::SetFrontRate(float rate) {
    if (_frontGauge) _frontGauge->SetFillAmount(rate);
}
float UIStatusBar::BackRate() const { return _backGauge->FillAmount(); }
void UIStatusBar::SetBackRate(float rate) {
    if (_backGauge) _backGauge->SetFillAmount(rate);
    if (_tipLight) _tipLight->SetAnchoredPosition({_tipLightRange * rate, _tipLight->AnchoredPosition().y});
}
void UIStatusBar::ShowTipLight() {
    if (_tipLight) _tipLight->GetSceneObject()->SetActive(true);
}
void UIStatusBar::HideTipLight() {
    if (_tipLight) _tipLight->GetSceneObject()->SetActive(false);
}

// Level

void UIStatusLevel::Setup(const data::UIStatusLevelModel& info) {
    _isMoving = false;
    if (info.IsEmpty()) {
        data::UIUtility::SetText(_current, "-");
        data::UIUtility::SetText(_max, "-");
        _bar->Setup(0);
        return;
    }
    _info = info;
    data::UIUtility::SetText(_current, data::UIUtility::NumToString(info.Level), UIParam::NormalColor);
    data::UIUtility::SetText(_max, data::UIUtility::NumToString(info.MaxLevel));
    _bar->Setup(info.ExpRate());
    _currentLevel = info.Level;
    HideTipLight();
}

void UIStatusLevel::Overwrite(const data::UIStatusLevelModel& info) {
    if (info.IsEmpty()) return;
    _targetRate = info.ExpRate();
    _targetLevel = info.Level;
    ShowTipLight();
    _isMoving = true;
    BeginSegment();
}

void UIStatusLevel::BeginSegment() {
    _time = 0;
    _baseRate.reset();
}

void UIStatusLevel::OnUpdate() {
    if (!_isMoving) return;
    // At a speed of 5 a segment takes about 0.2 seconds of game time. Going from level 3 to 5
    // takes two upward segments and one within level 5, so about 0.6 seconds.
    _time = std::min(_time + TimeEx::GameDeltaTime() * GaugeSpeed, 1.0f);
    // Read on the segment's first frame and not in BeginSegment, because MoveUp puts the gauge
    // back to 0 only after StepLevel has begun the new segment.
    if (!_baseRate) _baseRate = _bar->BackRate();
    const float share = MathUtility::Easing(_time, 1, EasingType::EaseInOutQuad);
    if (_targetLevel < _currentLevel) {
        MoveDown(share);
    } else if (_targetLevel > _currentLevel) {
        MoveUp(share);
    } else {
        MoveWithinLevel(share);
    }
}

void UIStatusLevel::MoveDown(float share) {
    _bar->SetBackRate(*_baseRate * (1 - share));
    const bool isFull = _currentLevel == _info.MaxLevel;  // the highest level has nothing to drain
    if (share < 1 && !isFull) return;
    // The lower level is entered from its full end, so the next segment drains from 1.
    _bar->SetBackRate(1);
    StepLevel(_currentLevel - 1);
}

void UIStatusLevel::MoveUp(float share) {
    _bar->SetBackRate(*_baseRate + share * (1 - *_baseRate));
    if (share < 1) return;
    StepLevel(_currentLevel + 1);
    if (!_isMoving) return;  // whoever heard of it has ended it
    // The highest level ends the run with a full gauge, without a segment towards _targetRate;
    // other levels start empty.
    _isMoving = _currentLevel != _info.MaxLevel;
    _bar->SetBackRate(_isMoving ? 0 : 1);
}

void UIStatusLevel::MoveWithinLevel(float share) {
    _bar->SetBackRate(*_baseRate + share * (_targetRate - *_baseRate));
    if (share < 1) return;
    _bar->SetBackRate(_targetRate);
    // The light goes out only when the run has come back to the stored state; at a previewed one
    // it stays on.
    if (_info.ExpRate() == _targetRate && _info.Level == _targetLevel) HideTipLight();
    _isMoving = false;
}

void UIStatusLevel::StepLevel(int level) {
    _currentLevel = level;
    const bool isRaised = level > _info.Level;
    data::UIUtility::SetText(_current, data::UIUtility::NumToString(level),
                             isRaised ? UIParam::LevelUpColor : UIParam::NormalColor);
    // Above the stored level the front gauge is empty, since the stored experience belongs to a
    // lower level. At the highest level it keeps its rate.
    if (level != _info.MaxLevel) _bar->SetFrontRate(isRaised ? 0 : _info.ExpRate());
    if (OnChangeLevel) OnChangeLevel();
    BeginSegment();
}

void UIStatusLevel::Skip() {
    if (!_isMoving || !IsValidAppTask()) return;
    // Cleared before StepLevel, so that a listener calling Skip again returns at once, and MoveUp,
    // if it is the caller, sees that the run has ended.
    _isMoving = false;
    _bar->SetBackRate(_targetRate);
    if (_targetLevel != _currentLevel) StepLevel(_targetLevel);
}

// Friendship

float FriendshipRateTranslator::CalcFriendshipRate(int64_t totalPoint,
                                                   const data::FriendshipRank* currentFriendshipRank,
                                                   const data::FriendshipRank* nextFriendshipRank) {
    if (totalPoint == 0 || !currentFriendshipRank) return 0;
    // With a rank at 100 points and the next at 300, a total of 150 gives 50 / 200 = 0.25. Without
    // a next rank it counts from 0 up to what the present one asks.
    const int begin = nextFriendshipRank ? currentFriendshipRank->TotalPoint : 0;
    const int end = nextFriendshipRank ? nextFriendshipRank->TotalPoint : currentFriendshipRank->TotalPoint;
    // Two equal bounds would divide by zero.
    if (begin == end) return 0;
    return std::clamp(static_cast<float>(totalPoint - begin) / static_cast<float>(end - begin), 0.0f, 1.0f);
}

}  // namespace game::ui
