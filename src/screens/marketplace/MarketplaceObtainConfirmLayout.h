/*
 * Declares the view side of the purchase confirmation: a layout and two parts, one for ordinary
 * products and one for passes with their first-day and everyday rewards. The owner creates the
 * layout, assigns the callbacks, then hands over finished texts and icons through the setters.
 * Nothing here decides about prices or ownership; the view shows what it is told and reports taps
 * through the std::function members.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "screens/windows/GachaConfirmDiamondDiff.h"
#include "screens/windows/SellerPageTabs.h"
#include "ui/widgets/PictureSlot.h"
#include "ui/widgets/UICmnItemIconList.h"

namespace platform {
class Image;
class Label;
}  // namespace platform
namespace game::ui {
class UIButton;
}  // namespace game::ui

namespace game::screens {

using MarketplaceObtainConfirmDiamondDiff = GachaConfirmDiamondDiff;
using MarketplaceObtainConfirmOtherDiff = GachaConfirmItemDiff;

// Shows what an ordinary product contains, either as a list or as a single icon. Setup has to run
// before taps are reported, and the layout sees to that when it is created.
class UIPartsMarketplaceObtainConfirmOneTime final : public CancellationComponent {
public:
    void Setup();
    void SetItems(const std::vector<ui::CmnItemIconListViewModel>& icons);  // one alone is larger
    // Reaches the single icon only; the cells of the list are not affected.
    void SetIconButtonActive(bool isActive) { _icon->SetIconButtonActive(isActive); }

    // The index counts within the icons last given to SetItems, from 0. An unset handler means
    // that the tap is ignored.
    std::function<void(int index)> OnSelect;
    std::function<void(const data::MarketplaceGachaModel& gachaModel)> OnGachaInfo;

private:
    Serialized<ui::UICmnItemIconList> _cmnItemIconList{"cmnItemIconList"};
    Serialized<ui::UICmnItemIconListCell> _icon{"icon"};
    // Holds the subscription to the single icon's taps that Setup makes.
    Subscription _iconSelected;
};

class UIPartsMarketplaceObtainConfirmPass final : public CancellationComponent {
public:
    void Setup();
    void SetViewModel(std::vector<ui::CmnItemIconListViewModel> firstDay,
                      std::vector<ui::CmnItemIconListViewModel> everyDay, const std::string& duration);

    // Two handlers, because each list counts from 0: index 1 alone would not tell a first-day
    // reward from an everyday one.
    std::function<void(int index)> OnSelectFirstday, OnSelectEveryday;
    std::function<void(const data::MarketplaceGachaModel& gachaModel)> OnGachaInfo;

private:
    Serialized<ui::UICmnItemIconList> _passItemListFirstDay{"passItemListFirstDay"};
    Serialized<ui::UICmnItemIconList> _passItemListEveryday{"passItemListEveryday"};
    Serialized<SceneObject> _firstDayTitle{"firstDayTitle"}, _everydayTitle{"everydayTitle"};
    Serialized<Label> _durationText{"durationText"};
};

// Two layouts, of which the one for passes has other contents.
class UILayoutMarketplaceObtainConfirm final : public CancellationComponent {
public:
    // The only way to get a layout that is already bound. isPass chooses the prefab, and with it
    // which of the parts below can be expected.
    static Task<Ptr<UILayoutMarketplaceObtainConfirm>> Create(Ptr<SceneObject> parent, bool isPass);

    void SetHeading(const std::string& name, const std::string& endDate);
    void SetPrice(const std::string& price, const std::string& iconName);
    // isForNothing only matters while isOffered is true. canPay greys out the purchase button
    // without hiding it.
    void SetPurchasable(bool isOffered, bool isForNothing, bool canPay);
    void SetPaymentWarning(const std::string& text);  // empty for none

    Ptr<SellerPageTabs> Tabs() const { return GetComponent<SellerPageTabs>(); }

    // Test these two before use, as a prefab may lack either. The other serialized members are not
    // marked optional.
    Serialized<UIPartsMarketplaceObtainConfirmOneTime> OneTimeParts{"oneTimeParts", Optional};
    Serialized<UIPartsMarketplaceObtainConfirmPass> PassParts{"passParts", Optional};
    Serialized<MarketplaceObtainConfirmDiamondDiff> DiamondDiff{"diamondDiff"};
    Serialized<MarketplaceObtainConfirmOtherDiff> OtherDiff{"otherDiff"};
    // OnOk belongs to the button that becomes "close" when nothing is offered, OnPurchase to the
    // one that buys.
    std::function<void()> OnOk, OnPurchase;

private:
    void Bind();

    Serialized<Image> _priceIcon{"priceIcon"};
    Serialized<Label> _question{"question"}, _itemPrice{"itemPrice"}, _title{"title"}, _endDate{"endDate"};
    Serialized<SceneObject> _paymentWarningRoot{"paymentWarningRoot"};
    Serialized<Label> _paymentWarningText{"paymentWarningText"};
    Serialized<ui::UIButton> _okButton{"okButton"}, _purchaseButton{"purchaseButton"};
    ui::PictureSlot _pricePicture;
};

}  // namespace game::screens
