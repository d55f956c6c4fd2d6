/*
 * Fills the widgets of the purchase confirmation and turns their taps into callbacks. Create picks
 * one of two prefabs, waits for the widget and binds its buttons and its parts before anyone gets
 * it, so the setters work on a layout that is already wired. Handlers are looked up at the moment
 * of the tap, which lets the owner assign them after Create and leave out those it has no use for.
 * An empty text or icon name hides the object that would have shown it.
 */
#include "screens/marketplace/MarketplaceObtainConfirmLayout.h"

#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using Layout = UILayoutMarketplaceObtainConfirm;
using Icons = std::vector<ui::CmnItemIconListViewModel>;

static const ComponentType<UIPartsMarketplaceObtainConfirmOneTime> s_oneTime;
static const ComponentType<UIPartsMarketplaceObtainConfirmPass> s_pass;
static const Template<Layout> s_obtainConfirm{
    "Prefabs/UI/OutGame/Marketplace/UI_Layout_MarketplaceDialogConfirm"};
static const Template<Layout> s_obtainConfirmPass{
    "Prefabs/UI/OutGame/Marketplace/UI_Layout_MarketplaceDialogConfirm_pass"};

// ---- what is in it

void UIPartsMarketplaceObtainConfirmOneTime::Setup() {
    // The list and the single icon share this handler, so a gacha is reported in the same way
    // whichever of them is visible.
    const auto tellGacha = [this](const data::MarketplaceGachaModel& gacha) {
        if (OnGachaInfo) OnGachaInfo(gacha);
    };
    _cmnItemIconList->Setup();
    _cmnItemIconList->OnSelected = [this](int index) {
        if (OnSelect) OnSelect(index);
    };
    _cmnItemIconList->OnGachaInfo = tellGacha;
    _icon->Setup();
    // A lone icon has no index of its own. It reports 0, its place in the vector given to
    // SetItems, so the owner can treat both displays alike.
    _iconSelected = _icon->SelectEvent().Subscribe([this] {
        if (OnSelect) OnSelect(0);
    });
    _icon->OnGachaInfo = tellGacha;
}

// Shows the list or the single icon, never both: 3 icons go to the list, 1 goes to the large icon,
// and with 0 both are hidden. The hidden one keeps its former data.
void UIPartsMarketplaceObtainConfirmOneTime::SetItems(const Icons& icons) {
    const bool isList = icons.size() > 1;
    _cmnItemIconList->GetSceneObject()->SetActive(isList);
    _icon->GetSceneObject()->SetActive(icons.size() == 1);
    if (isList) _cmnItemIconList->SetData(icons);
    if (icons.size() == 1) _icon->SetData(icons.front());
}

void UIPartsMarketplaceObtainConfirmPass::Setup() {
    // onSelect is captured by reference to the member, not copied. At Setup the member may still
    // be empty, and a copy would stay empty after the owner has assigned a handler.
    const auto bind = [this](ui::UICmnItemIconList& list, std::function<void(int)>& onSelect) {
        list.Setup();
        list.OnSelected = [&onSelect](int index) {
            if (onSelect) onSelect(index);
        };
        list.OnGachaInfo = [this](const data::MarketplaceGachaModel& gacha) {
            if (OnGachaInfo) OnGachaInfo(gacha);
        };
    };
    bind(*_passItemListFirstDay, OnSelectFirstday);
    bind(*_passItemListEveryday, OnSelectEveryday);
}
void UIPartsMarketplaceObtainConfirmPass::SetViewModel(Icons firstDay, Icons everyDay,
                                                       const std::string& duration) {
    _durationText->SetText(duration);
    // The titles must be set before the vectors are moved into the lists, since a moved-from
    // vector no longer tells whether there was anything to show.
    _firstDayTitle->SetActive(!firstDay.empty());
    _everydayTitle->SetActive(!everyDay.empty());
    _passItemListFirstDay->SetData(std::move(firstDay));
    _passItemListEveryday->SetData(std::move(everyDay));
}

// ---- the window

Task<Ptr<Layout>> Layout::Create(Ptr<SceneObject> parent, bool isPass) {
    const auto& address = isPass ? s_obtainConfirmPass.Address() : s_obtainConfirm.Address();
    const auto layout = co_await ui::CreateWidget<Layout>(address, std::move(parent));
    // A failed creation comes back as null, so the caller has to check the result too.
    if (layout) layout->Bind();
    co_return layout;
}

void Layout::Bind() {
    _okButton->SetButtonEventWithCancel({this,
                                         [this] {
                                             if (OnOk) OnOk();
                                         }},
                                        "onMarketplaceObtainConfirmOk");
    _purchaseButton->SetButtonEvent({this, [this] {
                                         if (OnPurchase) OnPurchase();
                                     }});
    // Both parts are optional, because the two prefabs differ in their contents; only those
    // present are set up.
    if (OneTimeParts) OneTimeParts->Setup();
    if (PassParts) PassParts->Setup();
}

void Layout::SetHeading(const std::string& name, const std::string& endDate) {
    _title->SetText(name);
    _endDate->GetSceneObject()->SetActive(!endDate.empty());
    _endDate->SetText(endDate);
}

void Layout::SetPrice(const std::string& price, const std::string& iconName) {
    _itemPrice->SetText(price);
    // The old picture goes first, so a product without an icon, or one whose icon is still
    // loading, doesn't show the previous one.
    _pricePicture.Clear(_priceIcon);
    _priceIcon->GetSceneObject()->SetActive(!iconName.empty());
    if (iconName.empty()) return;
    const auto address = UIResources::IconHelper::GetItemIconPath(iconName);
    // The load is started but not awaited, so SetPrice returns before the picture is there. The
    // token ties the load to this component.
    AsyncFlow::Run(wait::WithoutResult(_pricePicture.Load(_priceIcon, address, GetCancellationToken())));
}

void Layout::SetPurchasable(bool isOffered, bool isForNothing, bool canPay) {
    // Not being offered outranks being free: a free product that isn't offered gets the "owned"
    // text, not the "free" one.
    _question->SetText(Localization::Get(!isOffered     ? "marketplace_obtain_confirm_owned"
                                         : isForNothing ? "marketplace_obtain_confirm_free"
                                                        : "marketplace_obtain_confirm_title"));
    if (!isOffered) _okButton->SetText(Localization::Get("cmn_mes_close"));  // there is nothing to decide
    _purchaseButton->GetSceneObject()->SetActive(isOffered);
    // Whoever can't pay still sees the button, but can't press it. Only a product that isn't
    // offered loses it.
    _purchaseButton->SetInteractable(canPay);
}

void Layout::SetPaymentWarning(const std::string& text) {
    _paymentWarningRoot->SetActive(!text.empty());
    _paymentWarningText->SetText(text);
}

}  // namespace game::screens
