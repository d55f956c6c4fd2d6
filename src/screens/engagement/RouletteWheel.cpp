#include "screens/engagement/RouletteWheel.h"

#include <algorithm>
#include <cmath>

#include "data/view/UIUtility.h"
#include "platform/animation/Timeline.h"
#include "platform/particle/ParticleGraphic.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPartsIcon.h"
#include "usecases/engagement/RouletteData.h"

namespace game::screens {

static const Template<UIPartsRouletteItem> s_rouletteItem{
    "Prefabs/UI/OutGame/EngagementRoulette/UI_Parts_RouletteItem"};
static const Template<UIPartsRouletteWheel> s_rouletteWheel{
    "Prefabs/UI/OutGame/EngagementRoulette/UI_Parts_RouletteWheel"};

// ---- a reward

void UIPartsRouletteItem::Setup(const RouletteItemViewModel& viewModel) {
    _icon->SetIcon(viewModel.UIIconType, viewModel.IconName);
    if (_amountText) _amountText->SetText("x " + data::UIUtility::NumToString(viewModel.Amount));
    if (_background)
        _background->SetColor(usecases::RouletteItemColorExtension::ToColor(viewModel.BackgroundColor));
    SetHighlight(false);
    _selectItem->SetTime(0);  // whatever was won before has been taken
    _selectItem->Evaluate();
    _iconButton->SetButtonEvent({this, [this] {
                                     if (OnRewardIconSelect) OnRewardIconSelect();
                                 }});
}

void UIPartsRouletteItem::SetHighlight(bool isOn) {
    if (_highlightObject) _highlightObject->SetActive(isOn);
}

Task<> UIPartsRouletteItem::PlaySelectedAnimation() {
    _animation.Cancel();
    _animation = {};
    if (_particle) _particle->Stop();
    SetHighlight(true);
    GetSceneObject()->SetAsLastSibling();
    if (_particle) _particle->Play();
    return ui::TimelineHelper::PlayTimeline(_selectItem, _animation.Token());
}
void UIPartsRouletteItem::PlayUnSelectAnimation() {
    _animation.Cancel();
    SetHighlight(false);
}
void UIPartsRouletteItem::OnDestroyed() {
    _animation.Cancel();
    CancellationComponent::OnDestroyed();
}

// ---- the wheel

void UIPartsRouletteWheel::Initialize(const std::vector<RouletteItemViewModel>& rewards) {
    const auto& items = _rouletteItems;
    _count = static_cast<int>(std::min(items.size(), rewards.size()));
    for (int i = 0; i < static_cast<int>(items.size()); ++i) {
        items[i]->GetSceneObject()->SetActive(i < _count);
        if (i >= _count) continue;
        items[i]->Setup(rewards[i]);
        items[i]->OnRewardIconSelect = [this, i] {
            if (OnRouletteItemTapped) OnRouletteItemTapped(i);
        };
    }
}

// Skipped spins leave their rewards lit, so that all of them can be seen in the end.
Task<int> UIPartsRouletteWheel::Spin(int resultIndex, bool skipAnimation, bool isFirstSpin) {
    if (_count == 0) co_return 0;
    const int stop = std::clamp(resultIndex, 0, _count - 1);
    if (isFirstSpin || !skipAnimation) ClearHighlights();
    if (!skipAnimation) co_await FixedStepHighlightAnimation(stop, isFirstSpin);
    ui::PlaySystemSe("present");
    auto selection = _rouletteItems[stop]->PlaySelectedAnimation();
    if (skipAnimation) _placesPassed += (_count + stop - _lastHighlightIndex) % _count;
    _lastHighlightIndex = stop;
    if (skipAnimation) {
        std::move(selection).Forget();
        co_await wait::Seconds(_selectedAnimationDuration, false, LoopTiming::Update, GetCancellationToken());
    } else {
        co_await std::move(selection);
    }
    co_return stop;
}

Task<> UIPartsRouletteWheel::FixedStepHighlightAnimation(int resultIndex, bool isFirstSpin) {
    const auto token = GetCancellationToken();
    const int turns = static_cast<int>(std::floor(isFirstSpin ? _firstSpinRotationCount : _rotationCount));
    int current = std::min(_lastHighlightIndex, _count - 1);
    const int steps = (_count + resultIndex - current) % _count + _count * turns;
    if (const auto player = ServiceLocator<ui::ISystemSePlayer>::Instance()) {
        _spinningSeHandler = co_await player->PlaySe(ui::SystemSeCue::collection_rankup_stamp,
                                                     {.OverrideLoopSetting = true, .OverrideLoop = true});
        if (token.IsCancellationRequested()) StopSpinningSe();
    }
    _rouletteItems[current]->SetHighlight(true);
    for (int step = 0; step < steps; ++step) {
        co_await wait::Seconds(_stepDuration, false, LoopTiming::Update, token);
        _rouletteItems[current]->SetHighlight(false);
        current = (current + 1) % _count;
        ++_placesPassed;
        _rouletteItems[current]->SetHighlight(true);
    }
    StopSpinningSe();
}

// The light runs evenly and stops at once; the needle follows it like something heavy, and swings in.
void UIPartsRouletteWheel::OnUpdate() {
    constexpr float c_pull = 170, c_friction = 17, c_atRest = 0.01f, c_mostSeconds = 0.05f;
    const float behind = static_cast<float>(_placesPassed) - _needleTurn;
    if (!_needle || _count == 0 || std::abs(behind) + std::abs(_needleSpeed) < c_atRest) return;
    const float seconds = std::min(Time::Delta(), c_mostSeconds);
    _needleSpeed += (behind * c_pull - _needleSpeed * c_friction) * seconds;
    _needleTurn += _needleSpeed * seconds;
    _needle->GetTransform()->SetLocalEulerAngles({0, 0, -360 * _needleTurn / static_cast<float>(_count)});
}

void UIPartsRouletteWheel::ClearHighlights() {
    for (const auto& item : _rouletteItems) item->SetHighlight(false);
}
void UIPartsRouletteWheel::StopSpinningSe() {
    const auto sound = std::exchange(_spinningSeHandler, nullptr);
    if (!sound) return;
    sound->EndLoop();
    sound->Dispose();
}
void UIPartsRouletteWheel::StopRouletteEffect() {
    StopSpinningSe();
    for (const auto& item : _rouletteItems) item->PlayUnSelectAnimation();
}
void UIPartsRouletteWheel::OnDestroyed() {
    StopSpinningSe();
    CancellationComponent::OnDestroyed();
}

}  // namespace game::screens
