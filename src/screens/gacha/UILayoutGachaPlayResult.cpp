#include "screens/gacha/UILayoutGachaPlayResult.h"

#include "framework/settings/SpriteTagDef.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/gacha/GachaParts.h"
#include "ui/tutorial/UIPartsScreenButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UIPartsGachaPlacementIcon> s_gachaIcon{
    "Prefabs/UI/OutGame/Gacha/UI_Parts_GachaCharacterIcon"};
static const Template<UILayoutGachaPlayResult> s_gachaResult{
    "Prefabs/UI/OutGame/Gacha/UI_Layout_GachaResult"};

// One icon

Task<Ptr<UIPartsGachaPlacementIcon>> UIPartsGachaPlacementIcon::Create(Ptr<SceneObject> parent,
                                                                       CancellationToken token) {
    return ui::CreateWidget<UIPartsGachaPlacementIcon>(s_gachaIcon.Address(), std::move(parent),
                                                       std::move(token));
}

void UIPartsGachaPlacementIcon::SetIcon(const Icon& model) {
    _rarity = model.Rarity;
    _superRareEffect->SetActive(false);
    _placementIcon->Setup(false, true);
    _placementIcon->SetElementColor(model.Element, true);
    _placementIcon->SetIcon(model.UIIconType, model.IconName);
    _placementIcon->SetRank(model.Rank);
    _placementIcon->SetAmount(model.Amount);
    _placementIcon->SetAmountVisible(model.IconViewType == data::IconViewType::Amount);
    _placementIcon->SetNew(model.IsDiscovery);
    _placementIcon->SetStatus(true, false, {}, {});
    _appearTimeline->GetSceneObject()->SetActive(false);
}
void UIPartsGachaPlacementIcon::Appear() {
    _appearTimeline->GetSceneObject()->SetActive(true);
    _appearTimeline->Play();
}
void UIPartsGachaPlacementIcon::ShowIconEffect(std::function<void()> onTap) {
    _superRareEffect->SetActive(_rarity >= static_cast<int>(data::EnumRarity::SuperRare));
    _placementIcon->SetStatus(true, true, TextIcon::GetRarity(_rarity), {});
    _placementIcon->SelectEvent().Subscribe(this, std::move(onTap));
}

// All of them

Task<Ptr<UILayoutGachaPlayResult>> UILayoutGachaPlayResult::Create(Ptr<SceneObject> parent) {
    return ui::CreateWidget<UILayoutGachaPlayResult>(s_gachaResult.Address(), std::move(parent));
}
void UILayoutGachaPlayResult::Setup() { _buttonGroup->SetActive(false); }

static Task<Ptr<UIPartsGachaPlacementIcon>> CreateIcon(Ptr<SceneObject> parent,
                                                       data::UIPlacementIconModel model,
                                                       CancellationToken token) {
    const auto icon = co_await UIPartsGachaPlacementIcon::Create(std::move(parent), std::move(token));
    if (icon) icon->SetIcon(model);
    co_return icon;
}

Task<> UILayoutGachaPlayResult::SetUpDrawResultIcons(std::vector<Icon> results, std::map<int, Icon> bonuses,
                                                     CancellationToken token) {
    constexpr float c_alone = 2.5f;  // who comes alone fills the picture
    const size_t count = std::max(results.size(), bonuses.size());
    if (count == 1) _drawResultIconRoot->GetTransform()->SetLocalScale({c_alone, c_alone, 1});
    for (size_t i = 0; i < count; ++i) {
        Place place;
        if (i < results.size()) {
            place.Result = results[i];
            place.ResultIcon = co_await CreateIcon(_drawResultIconRoot, results[i], token);
        }
        if (const auto bonus = bonuses.find(static_cast<int>(i)); bonus != bonuses.end()) {
            place.Bonus = bonus->second;
            place.BonusIcon = co_await CreateIcon(_drawBonusIconRoot, bonus->second, token);
        }
        _drawIcons.push_back(std::move(place));
    }
}

void UILayoutGachaPlayResult::ShowIcons(size_t index) {
    for (const auto& icon : {_drawIcons[index].ResultIcon, _drawIcons[index].BonusIcon}) {
        if (icon) icon->Appear();
    }
}
Vector3 UILayoutGachaPlayResult::GetIconPosition(size_t index) const {
    const auto icon = index < _drawIcons.size() ? _drawIcons[index].ResultIcon : nullptr;
    return icon ? icon->GetTransform()->Position() : Vector3();
}

Task<> UILayoutGachaPlayResult::WaitResultIconPlayTime(CancellationToken token) {
    if (_resultIconWaitPlayTime.Get() <= 0) return {};
    return wait::Seconds(_resultIconWaitPlayTime, false, LoopTiming::Update, std::move(token));
}
Task<> UILayoutGachaPlayResult::WaitShowButtonDelayTime(CancellationToken token) {
    return wait::Seconds(_waitShowButtonDelayTime, false, LoopTiming::Update, std::move(token));
}
void UILayoutGachaPlayResult::SkipResultIcons() {
    screenButton->GetSceneObject()->SetActive(false);
    _resultIconWaitPlayTime = 0;
}

void UILayoutGachaPlayResult::PlayIconEffects(
    std::function<void(DioramaPlacementType type, std::string uniqueId)> onTap) {
    const auto show = [&onTap](const Ptr<UIPartsGachaPlacementIcon>& icon, const Icon& model) {
        if (!icon) return;
        icon->ShowIconEffect(
            [onTap, type = model.DioramaPlacementType(), id = model.UniqueId] { onTap(type, id); });
    };
    for (const auto& place : _drawIcons) {
        show(place.ResultIcon, place.Result);
        show(place.BonusIcon, place.Bonus);
    }
}
void UILayoutGachaPlayResult::PlayShowButton() {
    _buttonGroup->SetActive(true);
    _buttonAppearTimeline->Play();
}

// The buttons

void UILayoutGachaPlayResult::SetRemaining(const std::string& text, bool isGrayOut) {
    _remainingBalloon->SetActive(!text.empty());
    _remainingFadeBalloon->SetActive(isGrayOut);
    _remainingTxt->SetText(text);
}
void UILayoutGachaPlayResult::SetEnableDrawButton(bool enable) {
    drawButton->SetInteractable(enable);
    drawButton->SetGrayOut(!enable);
}
void UILayoutGachaPlayResult::SetGachaMileage(bool enable, int value, int maxValue, const std::string& text) {
    gachaMileage->Set(enable, value, maxValue, text);
    for (const auto& effect : _buttonMileageMaxEffects) effect->SetActive(enable && value >= maxValue);
}

}  // namespace game::screens
