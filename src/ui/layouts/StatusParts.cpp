#include "ui/layouts/StatusParts.h"

#include <cmath>

#include "data/view/UIUtility.h"
#include "framework/core/TimeEx.h"
#include "framework/localization/Localization.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/UIResources.h"
#include "platform/animation/Animator.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "ui/widgets/UIButton.h"

namespace game::ui {

static const ComponentType<UIPartsRarityColorBG> s_rarityColorBG;
static const ComponentType<UIPartsChangeSwitch> s_changeSwitch;
static const Template<UIPartsCmnLevelUpIcon> s_levelUpIcon{"Prefabs/UI/Common/UI_Parts_CmnLevelUpIcon"};
static const ComponentType<UIPartsHarvestFestivalEventItem> s_eventItem;
static const ComponentType<UIPatsGroupRanking> s_groupRanking;

Task<> UIPartsRarityColorBG::SetRankBG(int rank, bool hideWithLoadingTime) {
    const auto name = UIResources::Rank::GetResName("ChrStatus_bgRarity{0}", rank);
    if (hideWithLoadingTime) _icon->GetSceneObject()->SetActive(false);
    co_await _picture.Load(_icon, UIResources::IconHelper::GetStatusDetailFramePath(name),
                           GetCancellationToken());
    _icon->GetSceneObject()->SetActive(true);
}

void UIPartsChangeSwitch::Setup() {
    _button->SetButtonEvent({this, [this] {
                                 if (OnSwitch) OnSwitch();
                             }});
    SwitchLabel(ChangeSwitchState::Begin);
}

// A language without a label of its own has the one of the others.
static const Ptr<SceneObject>& Choose(bool isFrench, bool isThai, const Ptr<SceneObject>& french,
                                      const Ptr<SceneObject>& thai, const Ptr<SceneObject>& others) {
    return isFrench && french ? french : isThai && thai ? thai : others;
}
void UIPartsChangeSwitch::SwitchLabel(ChangeSwitchState state) {
    SetAllLabelsActive(false);
    const auto language = Localization::GetCurrentLocaleCode();
    const bool isFrench = language == "fr", isThai = language == "th";
    const Ptr<SceneObject>& label = state == ChangeSwitchState::Begin
                                        ? Choose(isFrench, isThai, _beginVisibleLabelFrench,
                                                 _beginVisibleLabelThai, _beginVisibleLabelDefault)
                                        : Choose(isFrench, isThai, _secondVisibleLabelFrench,
                                                 _secondVisibleLabelThai, _secondVisibleLabelDefault);
    if (label) label->SetActive(true);
}

void UIPartsChangeSwitch::SetAllLabelsActive(bool active) {
    for (const auto& label : std::initializer_list<Ptr<SceneObject>>{
             _beginVisibleLabelFrench, _beginVisibleLabelThai, _beginVisibleLabelDefault,
             _secondVisibleLabelFrench, _secondVisibleLabelThai, _secondVisibleLabelDefault}) {
        if (label) label->SetActive(active);
    }
}

void UIPartsCmnLevelUpIcon::OnEnabled() {
    if (!_animator) return;
    _animator->SetEnabled(true);
    _animator->Play(AnimationParam::AnimatorHash_UICampaign_Loop, 0, 0);
    _animationLength = _animator->CurrentState().length;
}
void UIPartsCmnLevelUpIcon::OnUpdate() {
    if (!_animator || _animationLength <= 0) return;
    const float time = std::fmod(TimeEx::GameTime(), _animationLength) / _animationLength;
    _animator->Play(AnimationParam::AnimatorHash_UICampaign_Loop, 0, time);
    _animator->Advance(0);
}

void UIPartsHarvestFestivalEventItem::SetIcon(const std::string& iconName) {
    AsyncFlow::Run(
        _picture.Load(_icon, UIResources::IconHelper::GetItemIconPath(iconName), GetCancellationToken()));
}
void UIPartsHarvestFestivalEventItem::SetAmount(std::string_view amount) {
    data::UIUtility::SetText(_amount, amount);
}

void UIPatsGroupRanking::SetRankingText(std::string_view rankingText, std::string_view upDownText) {
    data::UIUtility::SetText(_rankingText, rankingText);
    if (upDownText.empty()) {
        _upDownText->GetSceneObject()->SetActive(false);
    } else {
        data::UIUtility::SetText(_upDownText, upDownText);
    }
    Layout::RebuildNow(*_rankingRoot);
}

}  // namespace game::ui
