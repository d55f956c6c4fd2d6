#include "screens/book/UILayoutPictureBookVignetteList.h"

#include <algorithm>
#include <cmath>

#include "framework/core/TimeEx.h"
#include "framework/localization/Localization.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/animation/Timeline.h"
#include "platform/draw/Texture.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UILayoutCmnBtnBack.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using VignetteLayout = UILayoutPictureBookVignetteList;

static const ComponentType<UIPictureBookVignetteConditions> s_conditions;
static const ComponentType<UIPictureBookVignetteIcon> s_vignetteIcon;
static const ComponentType<UIPictureBookVignetteRateSlider> s_rateSlider;
static const ComponentType<UIPictureBookRegistrationSettings> s_registrationSettings;
static const Template<VignetteLayout> s_vignetteList{
    "Prefabs/UIEffect/OutGame/PictorialBook/UI_Layout_PictureBook_VignetteList"};

static void PlayListSound(ui::SystemSeCue cue) { ui::PlaySystemSe(std::string(EnumText(cue))); }

// ---- small parts

void UIPictureBookVignetteConditions::Setup(std::optional<EnumElementType> elementType,
                                            std::string_view conditionText) {
    _elementIcon->GetSceneObject()->SetActive(!elementType || conditionText.empty());
    _conditionText->SetText(std::string(conditionText));
    if (elementType && *elementType != EnumElementType::Unknown) _elementIcon->Set(*elementType);
}

void UIPictureBookVignetteIcon::ChangeSelectedIcon(bool isSelected) {
    _isSelected = isSelected;
    _enableDot->SetActive(isSelected);
    _disableDot->SetActive(!isSelected);
}

void UIPictureBookVignetteRateSlider::Show(float rate, int percent) {
    _rateSlider->SetFillAmount(rate);
    _rateText->SetText(Format("{0}%", percent));
}
void UIPictureBookVignetteRateSlider::SetSurveyRate(int beforeSurveyRate, int afterSurveyRate) {
    _afterSurveyRate = afterSurveyRate;
    Show(static_cast<float>(beforeSurveyRate) / 100, beforeSurveyRate);
}
void UIPictureBookVignetteRateSlider::SetAfterSurveyRate() {
    Show(static_cast<float>(_afterSurveyRate) / 100, _afterSurveyRate);
}

// In each frame a part of what is left, so that the bar slows down before it is there.
Task<> UIPictureBookVignetteRateSlider::PlayRateSliderUp(float rate, float duration,
                                                         CancellationToken token) {
    constexpr float c_near = 0.01f;
    static const auto s_course = Curve::EaseInOut(0, 0, 1, 1);
    const float start = TimeEx::GameTime();
    while (TimeEx::GameTime() < start + duration) {
        if (token.IsCancellationRequested()) co_return SetAfterSurveyRate();
        const float passed = std::clamp((TimeEx::GameTime() - start) / duration, 0.0f, 1.0f);
        const float shown = _rateSlider->FillAmount();
        float next = shown + (rate - shown) * s_course.Evaluate(passed);
        if (std::abs(next - rate) < c_near) next = rate;
        if (shown < next) Show(next, static_cast<int>(next * 100));
        co_await wait::Yield(LoopTiming::Update, GetCancellationToken());
    }
}

// ---- the layout

Task<Ptr<VignetteLayout>> VignetteLayout::Create(Ptr<SceneObject> parent) {
    const auto layout =
        co_await ui::CreateWidget<VignetteLayout>(s_vignetteList.Address(), std::move(parent));
    if (layout) co_await layout->SetUpBackButton();
    co_return layout;
}

void VignetteLayout::Setup() {
    const auto bind = [this](ui::UIButton& button, std::function<void()> action) {
        button.SetButtonEvent({this, std::move(action)});
    };
    bind(*_survetRateButton, [this] {
        if (OnSurveyRateSelected) OnSurveyRateSelected();
    });
    bind(*_pagerPrevButton, [this] { SelectNeighbour(-1); });
    bind(*_pagerNextButton, [this] { SelectNeighbour(1); });
    _rewardIcon->OnClickUp = [this] {
        if (OnRewardIconSelected) OnRewardIconSelected();
    };
    _vignetteIconPrefab->GetSceneObject()->SetActive(false);
    const Vector2 size = RectangleOf(*_dioramaPhoto)->Area().Size();
    _dioramaTexture =
        New<RenderTexture>(static_cast<int>(size.x), static_cast<int>(size.y), "PictureBookVignette");
    _dioramaPhoto->SetTexture(_dioramaTexture);
    GetSceneObject()->SetActive(false);
}

Task<> VignetteLayout::SetUpBackButton() {
    _backUI = co_await ui::UILayoutCmnBtnBack::Create(_backPlace);
    _backUI->SetButtonEvent({this,
                             [this] {
                                 if (OnBack) OnBack();
                             }},
                            "PictureBookVignetteListBack");
    _backUI->Show();
}
void VignetteLayout::HideBack() {
    if (const auto back = std::exchange(_backUI, nullptr)) back->Dispose();
}
void VignetteLayout::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    if (_dioramaPhoto) _dioramaPhoto->SetTexture(nullptr);
    _dioramaTexture = nullptr;
}

void VignetteLayout::SetAreaName(std::string_view areaName) { _areaName->SetText(std::string(areaName)); }

void VignetteLayout::ShowVignette(const Model& model) {
    const bool isDifficult =
        model.Difficulty == static_cast<int>(data::EnumPictureBookVignetteCategory::Difficult);
    _vignetteTitle->SetText(Localization::Get(model.VignetteTextId));
    _tipsText->SetText(model.TipsText);
    _completeStamp->SetAlpha(model.IsCompleted ? 1 : 0);
    _difficultFrame->SetActive(isDifficult);
    _difficultTitleBg->SetActive(isDifficult);
    _normalTitleBg->SetActive(!isDifficult);
    _uiVignetteConditions->Setup(model.ElementType, model.ConditionText);
    SetReward(model);
}

void VignetteLayout::SetReward(const Model& model) {
    const auto& reward = model.UIPlacementIconModel;
    _rewardIcon->GetSceneObject()->SetActive(reward.Amount >= 1);
    _rewardGetMark->SetActive(reward.Amount >= 1 && model.IsCompleted);
    if (reward.Amount < 1) return;
    _rewardIcon->Setup(false, true);
    _rewardIcon->SetIcon(reward.UIIconType, reward.IconName);
    if (reward.UIIconType != UIIconType::Item)
        _rewardIcon->SetStatus(true, true, TextIcon::GetRarity(reward.Rarity), {});
    _rewardIcon->SetAmount(reward.Amount);
    _rewardIcon->SetAmountVisible(!model.IsCompleted);
    _rewardIcon->SetRank(reward.Rank);
    _rewardIcon->SetElementColor(reward.Element, true);
    _rewardIcon->SetColorDiff(reward.IsColorDiff);
}

Task<> VignetteLayout::PlayVignetteBackLight() {
    PlayListSound(ui::SystemSeCue::collection_flash);
    return ui::TimelineHelper::PlayTimeline(_vignetteFullSlotDirector, GetCancellationToken());
}

// ---- the pager

void VignetteLayout::AddVignetteIcon(const Model& model) {
    const auto has = [&model](const auto& icon) { return icon->VignetteId() == model.VignetteId; };
    if (std::ranges::any_of(_vignetteIconList, has)) return;
    const auto object = Clone(*_vignetteIconPrefab->GetSceneObject(), _pagerParent);
    object->SetActive(true);
    const auto icon = object->GetComponent<UIPictureBookVignetteIcon>();
    icon->Setup(model.VignetteId);
    icon->ChangeSelectedIcon(false);
    _vignetteIconList.push_back(icon);
    const bool isAlone = _vignetteIconList.size() < 2;
    _pagerPrevDisaBleButton->SetActive(isAlone);
    _pagerNextDisaBleButton->SetActive(isAlone);
}

void VignetteLayout::SetIcon(const Models& models, const std::string& selectedId) {
    for (const auto& icon : std::exchange(_vignetteIconList, {})) Destroy(icon->GetSceneObject());
    for (const auto& model : models) {
        if (model.IsPagerVisible) AddVignetteIcon(model);
    }
    for (const auto& icon : _vignetteIconList) icon->ChangeSelectedIcon(icon->VignetteId() == selectedId);
}

void VignetteLayout::ChangeSelectedIcon(const std::string& vignetteId, const Models& models) {
    const auto selected = std::ranges::find(models, vignetteId, &Model::VignetteId);
    for (const auto& model : models) {
        if (selected != models.end() && model.PriorityAsc <= selected->PriorityAsc) AddVignetteIcon(model);
    }
    for (const auto& icon : _vignetteIconList) icon->ChangeSelectedIcon(icon->VignetteId() == vignetteId);
}

// Around the ends.
void VignetteLayout::SelectNeighbour(int step) {
    const auto count = static_cast<int>(_vignetteIconList.size());
    if (count < 2) return;
    PlayListSound(ui::SystemSeCue::sys_tab);
    const auto selected =
        std::ranges::find_if(_vignetteIconList, [](const auto& icon) { return icon->IsSelected(); });
    const int index = static_cast<int>(selected - _vignetteIconList.begin()) % count;
    if (OnVignetteSelected)
        OnVignetteSelected(_vignetteIconList[(index + step + count) % count]->VignetteId());
}

}  // namespace game::screens
