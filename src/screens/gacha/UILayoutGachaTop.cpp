#include "screens/gacha/UILayoutGachaTop.h"

#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/widget/Selectable.h"
#include "screens/gacha/GachaParts.h"
#include "screens/gacha/GachaTopViewModels.h"
#include "screens/gacha/IGachaTopViewDelegate.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UICarouselGachaBanner.h"
#include "ui/widgets/UILayoutCmnHeader.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutGachaTop> s_gachaTop{"Prefabs/UI/OutGame/Gacha/UI_Layout_GachaTop"};

Task<Ptr<UILayoutGachaTop>> UILayoutGachaTop::Create(Ptr<SceneObject> parent,
                                                     Ptr<IGachaTopViewDelegate> viewDelegate) {
    return ui::CreateWidget<UILayoutGachaTop>(s_gachaTop.Address(), std::move(parent), {},
                                              std::move(viewDelegate));
}

void UILayoutGachaTop::Setup(Ptr<IGachaTopViewDelegate> viewDelegate) {
    const auto call = [viewDelegate](void (IGachaTopViewDelegate::*event)()) {
        return [viewDelegate, event] {
            if (viewDelegate) (viewDelegate.Get()->*event)();
        };
    };
    const std::pair<Position, void (IGachaTopViewDelegate::*)()> draws[] = {
        {Position::Left, &IGachaTopViewDelegate::OnLeftDraw},
        {Position::Center, &IGachaTopViewDelegate::OnCenterDraw},
        {Position::Right, &IGachaTopViewDelegate::OnRightDraw}};
    for (const auto& [position, event] : draws) {
        if (const auto button = DrawButton(position)) button->Init(call(event));
    }
    _carousel->Init();
    _carousel->OnLeftButtonClicked = call(&IGachaTopViewDelegate::OnLeft);
    _carousel->OnRightButtonClicked = call(&IGachaTopViewDelegate::OnRight);
    _header->Setup(0, 0);
    _header->OnShop = call(&IGachaTopViewDelegate::OnDiamondShop);
    _gachaMileage->Init(call(&IGachaTopViewDelegate::OnMileageClicked));
    _gachaDetailButton->SetButtonEvent({this, call(&IGachaTopViewDelegate::OnGachaDetailClicked)});
    _gachaSelectPickupButton->SetButtonEvent(
        {this, call(&IGachaTopViewDelegate::OnGachaSelectPickupClicked)});

    const auto key = _backKey->GetOrAddComponent<Selectable>();
    ui::GameUIManager::GetInstance()->SetEventWithCancel(
        key, [](const auto&) { return Subscription(); }, call(&IGachaTopViewDelegate::OnBackKey),
        "onBackGacha");
}

Ptr<UIPartsGachaBtn> UILayoutGachaTop::DrawButton(Position position) const {
    if (position == Position::Left) return _leftDrawButton;
    return position == Position::Center ? _centerDrawButton : _rightDrawButton;
}

void UILayoutGachaTop::SetUpBanners(const std::vector<GachaTopViewModel>& gachas,
                                    Ptr<assets::IBannerSource> bannerSource) {
    std::vector<ui::IGachaBannerViewModel> banners;
    for (const auto& gacha : gachas) banners.push_back(gacha.GachaBannerViewModel);
    _carousel->SetUpCells(banners, std::move(bannerSource));
}

// The first button of each place is shown.
void UILayoutGachaTop::Show(const GachaTopViewModel& gacha) {
    // Without a gacha there is nothing to turn to or to read about.
    const bool isOne = !gacha.GachaId.empty();
    if (isOne != std::exchange(_showsGacha, isOne)) {
        _carousel->GetSceneObject()->SetActive(isOne);
        _gachaDetailButton->GetSceneObject()->SetActive(isOne);
        _gachaEndDate->GetTransform()->Parent()->GetSceneObject()->SetActive(isOne);
    }
    _description->SetText(gacha.Description);
    _gachaEndDate->SetText(gacha.EndAtText);
    _gachaSelectPickupButton->GetSceneObject()->SetActive(gacha.IsSelectable);
    _gachaMileage->Set(gacha.EnableMileage, gacha.MileageValue, gacha.MileageMaxValue, gacha.MileageText);
    for (const auto position : {Position::Left, Position::Center, Position::Right}) {
        const auto button = DrawButton(position);
        if (!button) continue;
        const auto& buttons = gacha.GachaButtonViewModels;
        const auto viewModel = std::ranges::find(buttons, position, &GachaDrawButtonViewModel::PositionType);
        button->SetActive(viewModel != buttons.end());
        if (viewModel == buttons.end()) continue;
        button->Show(*viewModel);
        button->SetEnableButton(true);
    }
}

void UILayoutGachaTop::SetEnableButton(Position position, bool enable) {
    if (const auto button = DrawButton(position)) button->SetEnableButton(enable);
}

void UILayoutGachaTop::ShowGuideBalloon(bool isShown) {
    if (isShown != std::exchange(_isGuideBalloonShown, isShown))
        _guideBalloon->Play(isShown ? AnimationParam::AnimatorHash_In : AnimationParam::AnimatorHash_Out, 0);
}
void UILayoutGachaTop::ShowOnlyDraws() {
    for (const auto& button : {_gachaDetailButton.Get(), _gachaSelectPickupButton.Get()})
        button->GetSceneObject()->SetActive(false);
    _gachaMileage->GetSceneObject()->SetActive(false);
    _carousel->HideLeftRightButton();
    _carousel->HidePager();
    AsyncFlow::Run(_header->Hide(false));
}

void UILayoutGachaTop::UpdateHeader(int64_t paidDiamond, int64_t freeDiamond, int64_t money,
                                    int64_t limitMoney, int64_t limitDiamond) {
    _header->UpdateDia(paidDiamond, freeDiamond, limitDiamond);
    _header->UpdateCoin(money, limitMoney);
}

}  // namespace game::screens
