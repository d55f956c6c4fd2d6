/*
 * Shows the quick dig window, where the player pays with stamina or an ad. The creator turns the
 * use case's status into texts and flags, and the layout applies them in full at each refresh, so
 * nothing has to be remembered between two of them. Refreshes follow loading, stamina updates and
 * the return from the stamina or shop screens. The window doesn't dig by itself: it stores the
 * chosen way of paying in ExecuteType and closes.
 */
#include "screens/quickdig/QuickDig.h"

#include "data/master/ConstAccessors.h"
#include "data/view/MarketplaceModels.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/survey/Shown.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/home/Stamina.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/shop/Marketplace.h"

namespace game::screens {

using usecases::QuickDigExecuteType;

// What is seen

QuickDigViewModel QuickDigViewModelCreator::CreateQuickDigViewModel(
    const usecases::QuickDigStatusResult& status) const {
    // Either pass is enough to hide the offer, but only IsMonthlyPassActive makes the remaining
    // count unlimited in the text below and in PayWithStamina.
    const bool hasPass = status.IsMonthlyPassActive || status.IsOldMonthlyPassActive;
    // The banner leads to a purchase, so it is also left out where payment is disabled.
    const bool isPassOffered = !hasPass && !_paymentDisableChecker->IsPaymentDisabled();
    // The stamina button can be clickable without being payable. With CanExecuteWithStamina false
    // and no free count left it still takes the tap, which can then explain why; with a count of 2
    // it takes none. The ad controls depend on the remaining count alone, so with one ad left that
    // can't be used now they stay visible, with a gray button and no badge. The illustration is
    // centered exactly when the banner is missing.
    return {.CanExecuteWithStamina = status.CanExecuteWithStamina,
            .CanClickStaminaButton = status.CanExecuteWithStamina || status.RemainingFreeCount == 0,
            .CanExecuteWithAd = status.CanExecuteWithAd,
            .TitleText = Localization::Get("quickdig_title"),
            .DescriptionText = Localization::Get("quick_dig_description"),
            .StaminaCostText = Localization::Get("quick_dig_stamina_cost") + ToText(status.StaminaCost),
            .RemainingCountText = status.IsMonthlyPassActive ? Localization::Get("txt_unlimited")
                                                             : Localization::Get("quick_dig_today_remaining",
                                                                                 status.RemainingFreeCount),
            .RemainingAdCount = Localization::Get("quick_dig_today_remaining_count", status.RemainingAdCount),
            .ShowMonthlyPassBanner = isPassOffered,
            .MonthlyPassBannerPath = _mstConst->GetValueString("QUICK_DIG_MONTHLY_PASS_BANNER_PATH"),
            .CenterIllustration = !isPassOffered,
            .ShowAdButtonBadge = status.CanExecuteWithAd,
            .ShowAdControls = status.RemainingAdCount > 0};
}

// The buttons are public because the window attaches their events. Members marked Optional may be
// absent from the prefab and need a check before they are dereferenced.
class UILayoutQuickDig final : public CancellationComponent {
public:
    void UpdateView(const QuickDigViewModel& viewModel, const Ptr<assets::IBannerSource>& bannerSource);

    Serialized<ui::UIButton> staminaExecuteButton{"staminaExecuteButton"};
    Serialized<ui::UIButton> adExecuteButton{"adExecuteButton"}, closeButton{"closeButton"};
    Serialized<ui::UIButton> monthlyPassBannerButton{"monthlyPassBannerButton", Optional};

private:
    Serialized<SceneObject> _adButtonBadge{"adButtonBadge", Optional};
    Serialized<Label> _titleText{"titleText"}, _descriptionText{"descriptionText"};
    Serialized<Label> _staminaCostText{"staminaCostText"}, _remainingCountText{"remainingCountText"};
    Serialized<Label> _adCountText{"adCountText"};
    Serialized<Image> _illustrationImage{"illustrationImage"};
    Serialized<SceneObject> _monthlyPassBannerObject{"monthlyPassBannerObject"};
    Serialized<ui::CommonBannerLoader> _monthlyPassBannerLoader{"monthlyPassBannerLoader", Optional};
    Serialized<SceneObject> _illustrationCenterTransform{"illustrationCenterTransform"};
    Serialized<SceneObject> _illustrationNormalTransform{"illustrationNormalTransform"};
    Serialized<SceneObject> _adRoot{"adRoot", Optional}, _staminaRoot{"staminaRoot", Optional};
    Serialized<SceneObject> _layoutWithAdRoot{"layoutWithAdRoot"};  // where the payment in stamina stands
    Serialized<SceneObject> _layoutStaminaOnlyRoot{"layoutStaminaOnlyRoot"};
};
static const Template<UILayoutQuickDig> s_quickDig{"Prefabs/UI/OutGame/QuickDig/UI_Layout_QuickDig"};

// Clicking and graying are separate here, because the stamina button may be gray and still react.
static void Show(const Ptr<ui::UIButton>& button, bool canClick, bool isGray) {
    button->SetInteractable(canClick);
    button->SetGrayOut(isGray);
}
static void PutInto(const Ptr<SceneObject>& part, const Ptr<SceneObject>& place) {
    // Refreshes come often, and a part that already stands in the right place is left alone.
    if (part->Parent() == place) return;
    part->SetParent(place, false);
    // Clears the offset from the former place, so the part sits at the anchor of the new one.
    RectangleOf(*part)->SetAnchoredPosition({});
}

void UILayoutQuickDig::UpdateView(const QuickDigViewModel& viewModel,
                                  const Ptr<assets::IBannerSource>& bannerSource) {
    Show(staminaExecuteButton, viewModel.CanClickStaminaButton, !viewModel.CanExecuteWithStamina);
    Show(adExecuteButton, viewModel.CanExecuteWithAd, !viewModel.CanExecuteWithAd);
    _titleText->SetText(viewModel.TitleText);
    _descriptionText->SetText(viewModel.DescriptionText);
    _staminaCostText->SetText(viewModel.StaminaCostText);
    _remainingCountText->SetText(viewModel.RemainingCountText);
    _adCountText->SetText(viewModel.RemainingAdCount);
    SetShown(_monthlyPassBannerObject, viewModel.ShowMonthlyPassBanner);
    SetShown(_adButtonBadge, viewModel.ShowAdButtonBadge);
    SetShown(_adRoot, viewModel.ShowAdControls);
    // PutInto dereferences its part, so a missing root has to be stopped here. With no ads
    // remaining the stamina payment moves to the layout made for it alone.
    if (_staminaRoot)
        PutInto(_staminaRoot, viewModel.ShowAdControls ? _layoutWithAdRoot : _layoutStaminaOnlyRoot);
    PutInto(_illustrationImage->GetSceneObject(),
            viewModel.CenterIllustration ? _illustrationCenterTransform : _illustrationNormalTransform);
    // Nothing but the banner may follow this return. It needs to be offered, to have a path and to
    // have a loader in the prefab.
    if (!viewModel.ShowMonthlyPassBanner || viewModel.MonthlyPassBannerPath.empty() ||
        !_monthlyPassBannerLoader)
        return;
    // The loader gets its source before it is asked to load from it.
    _monthlyPassBannerLoader->Inject(bannerSource);
    _monthlyPassBannerLoader->LoadBannerFromServer(viewModel.MonthlyPassBannerPath);
}

// The window

Task<> QuickDigViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutQuickDig>(s_quickDig.Address(), View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The plan of a quick dig has no layout");
    _layout->staminaExecuteButton->SetButtonEvent({this, Tapped([this] { return PayWithStamina(); })});
    _layout->adExecuteButton->SetButtonEvent(
        {this, Tapped([this] { return Choose(QuickDigExecuteType::Ad); })});
    _layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onCloseQuickDig");
    // The banner button is optional, unlike the three above, which are used unchecked.
    if (_layout->monthlyPassBannerButton)
        _layout->monthlyPassBannerButton->SetButtonEvent({this, Tapped([this] { return ToMonthlyPass(); })});
    // Filled once by hand, because the subscription below reacts only to later updates of stamina.
    RefreshView();
    _staminaUpdateNotifier->OnStaminaUpdated.Subscribe(this, [this] { RefreshView(); });
}

void QuickDigViewController::RefreshView() {
    // Leaves quietly when there is no layout to fill. The status is asked for afresh each time, so
    // callers needn't pass what has changed.
    if (!_layout) return;
    _layout->UpdateView(_viewModelCreator->CreateQuickDigViewModel(_useCase->GetQuickDigStatus()),
                        _bannerSource);
}

Task<> QuickDigViewController::PayWithStamina() {
    const auto status = _useCase->GetQuickDigStatus();
    // Comes before the stamina check, so nobody is sent to recover stamina for a dig that the
    // daily count forbids. With a count of 0 and no monthly pass the notice appears however much
    // stamina there is; with the pass the count is ignored.
    if (status.RemainingFreeCount == 0 && !status.IsMonthlyPassActive) {
        co_return co_await _dialogs->PlayConfirmDialogAsync(
            this, Localization::Get("dlg_quick_dig_stamina_count_zero_msg"));
    }
    // Exactly enough is enough: 20 stamina pays a cost of 20, while 19 leads to the recovery
    // screen.
    if (status.CurrentStamina >= status.StaminaCost) co_return co_await Choose(QuickDigExecuteType::Stamina);
    co_await _homeWireFrame->ToStaminaRecover(this, ViewToken(), true);
    // Recovering doesn't pay by itself. The window shows the new state, and the player taps again
    // to dig.
    RefreshView();
}

Task<> QuickDigViewController::Choose(QuickDigExecuteType type) {
    // Applies to both ways of paying. Without room the offer is made and the window stays open,
    // with ExecuteType unchanged.
    if (!_inventoryRoom.IsThere()) co_return co_await wait::WithoutResult(_inventoryRoom.Offer(this));
    // Set before the window is dismissed, so the choice is already there for whoever waits for it
    // to close.
    ExecuteType = type;
    co_await Dismiss();
}

Task<> QuickDigViewController::ToMonthlyPass() {
    const auto productId =
        _mstConst->GetValueString("QUICK_DIG_MONTHLY_PASS_SHOP_PRODUCT_ID", "shop_03_0022_6");
    // An empty id isn't looked up at all. That case and an id without a shop item both end here
    // without opening the shop.
    const auto pass = productId.empty() ? std::nullopt : _marketplaceGetter->GetShopItemToItem(productId);
    if (!pass) co_return;
    co_await _homeWireFrame->ToShop(this, *pass, false);
    // A pass bought in the shop changes the banner, the count and the place of the illustration.
    RefreshView();
}

}  // namespace game::screens
