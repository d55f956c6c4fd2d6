#include "ui/widgets/UILayoutCmnHeader.h"

#include <algorithm>

#include "data/view/UIUtility.h"
#include "framework/math/MathUtility.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/layouts/UIStamina.h"
#include "ui/viewkit/BackKeyCover.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/ReadOuts.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UILayoutCmnHeader> s_cmnHeader{"Prefabs/UI/Common/UI_Layout_CmnHeader"};

Task<Ptr<UILayoutCmnHeader>> UILayoutCmnHeader::Create(int64_t money, int64_t limitCoin,
                                                       Ptr<SceneObject> parent) {
    return CreateWidget<UILayoutCmnHeader>(s_cmnHeader.Address(), std::move(parent), {}, money, limitCoin);
}

void UILayoutCmnHeader::Setup(int64_t money, int64_t limitCoin) {
    for (const auto& button : _diamond) {
        if (button)
            button->SetButtonEvent({this, [this] {
                                        if (OnShop) OnShop();
                                    }});
    }
    _coin->Set(money, limitCoin, false, nullptr);
    if (!_stamina) return;
    _stamina->Init();
    _stamina->OnClick = [this] {
        if (OnStaminaRecover) OnStaminaRecover();
    };
}

// Amounts

void UILayoutCmnHeader::UpdateCoin(int64_t coin, int64_t limit) {
    if (_coins.Set(coin, limit)) _coin->Set(coin, limit, false);
}
void UILayoutCmnHeader::UpdateDia(int64_t paidDiamond, int64_t freeDiamond, int64_t limitDiamond) {
    const int64_t diamonds = paidDiamond + freeDiamond;
    if (_diamonds.Set(diamonds, limitDiamond)) ShowDiamonds(diamonds);
}
void UILayoutCmnHeader::ShowDiamonds(int64_t diamonds) {
    data::UIUtility::SetText(_dia, data::UIUtility::NumToString(diamonds, _diamonds.limit));
}
void UILayoutCmnHeader::UpdateStamina(const StaminaViewModel& stamina) {
    _stamina->SetGauge(stamina.StaminaNormalize);
    _stamina->SetTimerTxt(stamina.TimerTxt);
    _stamina->SetCapacityTxt(stamina.CapacityTxt);
}

// Gains

bool UILayoutCmnHeader::Counter::Set(int64_t newAmount, int64_t newLimit) {
    if (newAmount == amount && newLimit == limit) return false;
    const bool isGain = shown != c_unknown && newAmount > shown;
    amount = newAmount;
    limit = newLimit;
    from = shown;
    time = isGain ? 0 : c_runTime;
    if (!isGain) shown = amount;
    return true;
}
int64_t UILayoutCmnHeader::Counter::Next(const Ptr<Timeline>& light) {
    if (BackKeyCover::IsAnyWindowOpen()) return shown;  // it waits until the player sees it
    if (time == 0) {
        if (light) light->Play();
        PlaySystemSe("ing_coin_get");
    }
    time += Time::Delta();
    const float share = MathUtility::Easing(std::min(time, c_runTime), c_runTime, EasingType::EaseOutQuad);
    return shown = from + static_cast<int64_t>(static_cast<double>(amount - from) * share);
}

void UILayoutCmnHeader::OnLateUpdate() {
    if (_coins.IsRunning()) _coin->Set(_coins.Next(_coinGain), _coins.limit, false);
    if (_diamonds.IsRunning()) ShowDiamonds(_diamonds.Next(_diaGain));
}

// What the tutorial allows

void UILayoutCmnHeader::OnUpdate() {
    if (const auto group = GetComponent<CanvasGroup>()) group->SetBlocksTouches(!IsHide());
    const bool canAdd = !_headerPlusButtonLockable->IsLock();
    if (_stamina) _stamina->SetInteractableWithGray(canAdd);
    for (const auto& button : _diamond) {
        if (!button) continue;
        button->SetInteractable(canAdd);
        button->SetGrayOut(!canAdd);
    }
    if (_headerLockable->IsLock()) GetSceneObject()->SetActive(false);
}

// Coming and going

Ptr<Animator> UILayoutCmnHeader::GetAnimator() const {
    return GetSceneObject()->GetComponentInChildren<Animator>(true);
}
void UILayoutCmnHeader::Show() { InOutAnimation::PlayIn(GetAnimator()); }
Task<> UILayoutCmnHeader::Hide(bool immediate) { return InOutAnimation::Hide(GetAnimator(), immediate); }
bool UILayoutCmnHeader::IsHide() const { return InOutAnimation::IsHidden(GetAnimator()); }
Task<> UILayoutCmnHeader::PlayAppear() {
    return InOutAnimation::PlayEntrance(GetAnimator(), _appearTimeline, GetCancellationToken());
}
void UILayoutCmnHeader::Dispose() {
    if (IsAlive()) Destroy(GetSceneObject());
}

}  // namespace game::ui
