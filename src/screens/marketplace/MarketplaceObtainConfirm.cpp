/*
 * Asks the player to confirm one product: it shows the contents, the price and what would be left
 * after paying. ViewDidLoad creates the layout, connects its callbacks and fills in the product,
 * then the payment. Both answers go through End, which leaves the result in IsOk; the purchase
 * itself isn't made here. Taps on rewards and gachas open further pages through the wire frames,
 * and _isItemDetailOpening keeps a second detail page from opening over the first.
 */
#include "screens/marketplace/MarketplaceObtainConfirm.h"

#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/user/UserItems.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "framework/settings/GameConfigParam.h"
#include "framework/settings/SpriteTagDef.h"
#include "net/serialize/TimeProvider.h"
#include "screens/marketplace/MarketplaceItemViewModelCreator.h"
#include "screens/marketplace/MarketplaceObtainConfirmLayout.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IGachaDetailWireFrame.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/Items.h"
#include "usecases/shop/Marketplace.h"
#include "usecases/shop/MarketplaceListUseCase.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

using namespace data;
using Icon = ui::CmnItemIconListViewModel;
using Layout = UILayoutMarketplaceObtainConfirm;

// What spares the player ads is a pass, but has nothing for each day.
bool MarketplaceObtainConfirmViewController::IsPass() const {
    // ViewDidLoad chooses the layout by this and ShowProduct the parts to fill, so both must keep
    // asking the same question. An ad-skip pass gets the one-time parts.
    return Item().IsStoreProduct() && Item().IsPass() && !Item().IsValidAdSkipPass();
}

Task<> MarketplaceObtainConfirmViewController::ViewDidLoad() {
    _ui = co_await Layout::Create(View()->GetSceneObject(), IsPass());
    Bind();
    ShowProduct();
    ShowPayment();
}
Task<> MarketplaceObtainConfirmViewController::ViewDidAppear() {
    // The pages were set up with their address during loading, but are shown only once the dialog
    // has appeared.
    _ui->Tabs()->ShowPages();
    return {};
}

void MarketplaceObtainConfirmViewController::Bind() {
    const auto tellGacha = [this](const MarketplaceGachaModel& gacha) { RunBlocking(OnGachaInfo(gacha)); };
    _ui->OnOk = [this] { End(false); };
    _ui->OnPurchase = [this] { End(true); };
    // The two sets of parts are checked separately, as either may be absent from the layout.
    if (_ui->OneTimeParts) {
        _ui->OneTimeParts->OnSelect = [this](int index) { Select(Item().Rewards, index); };
        _ui->OneTimeParts->OnGachaInfo = tellGacha;
    }
    if (_ui->PassParts) {
        // The lists are dereferenced when an icon is tapped, not while binding, so here they
        // needn't exist yet.
        _ui->PassParts->OnSelectFirstday = [this](int index) { Select(*Item().PassItemsFirstDay, index); };
        _ui->PassParts->OnSelectEveryday = [this](int index) { Select(*Item().PassItemsEveryDay, index); };
        _ui->PassParts->OnGachaInfo = tellGacha;
    }
}

void MarketplaceObtainConfirmViewController::End(bool isBought) {
    // The answer is stored before the dialog closes, so whoever waited for the closing can read
    // it.
    IsOk = isBought;
    _ui->Tabs()->ClosePage();
    Close();
}

// ---- what it is

static std::vector<Icon> IconsOf(const std::vector<MarketplaceObtainItemEntryModel>& entries) {
    std::vector<Icon> icons;
    for (const auto& entry : entries) {
        // An icon is added before the kind is known, so an entry of no known kind still gets a
        // blank one. Icons and entries thus share their indices, which Select relies on: of three
        // entries with an unknown second, a tap on the last icon still sends 2 and finds the third
        // entry.
        auto& icon = icons.emplace_back();
        if (entry.IsCharacter()) {
            icon =
                Icon::CreateForCharacter(entry.IconName(), entry.ElementType(), entry.Rarity(), entry.Rank(),
                                         entry.Level(), entry.ItemCount, entry.IsColorDiff());
        } else if (entry.IsOrnament()) {
            icon = Icon::CreateForOrnament(entry.IconName(), entry.Rarity(), entry.Rank(), entry.Level(),
                                           entry.ItemCount);
        } else if (entry.IsItem()) {
            icon = Icon::CreateForItem(entry.IconName(), entry.ItemCount, entry.GachaModel);
        }
    }
    return icons;
}

auto MarketplaceObtainConfirmViewController::CreateIcons() const -> Icons {
    const auto alone = [this](const char* icon, int count) {
        return Icons{Icon::CreateForItem(_mstConst->GetValueString(icon), count)};
    };
    // An inventory extension and an ad-skip pass show a single icon named by a master constant
    // instead of their rewards. The extension shows ExtensionCount as its number, the ad-skip pass
    // 1.
    if (Item().IsInventoryExtension()) {
        return alone("INVENTORY_CHARACTER_EXTENSION_SHOP_PROD_ICON_ID",
                     usecases::MarketplaceInventoryObtainConfirmUseCase::ExtensionCount);
    }
    return Item().IsValidAdSkipPass() ? alone("AD_SKIP_ICON_ID", 1) : IconsOf(Item().Rewards);
}

std::string MarketplaceObtainConfirmViewController::CreateEndDate() const {
    // A product that is sold indefinitely gets no end date in its heading.
    if (TimeUtility::IsIndefinitely(_timeProvider->TimeOffset(), Item().EndDate)) return {};
    const auto what =
        Localization::Get(_args.Type == MarketplaceType::Trade ? "marketplace_purchase_button_trade"
                                                               : "marketplace_purchase_button_shop");
    // The date is converted to the player's local time only for display.
    return LocalizeUtility::FormatDateToStringWithPlaceholder(
        Localization::Get("marketplace_obtain_confirm_end_date"), what, Item().EndDate.ToLocalTime());
}

std::string MarketplaceObtainConfirmViewController::CreatePassDuration() const {
    return Item().IsEternalPass ? Localization::Get("pass_duration_eternal")
                                : Localization::Get("pass_duration", Item().PassDuration);
}

void MarketplaceObtainConfirmViewController::ShowProduct() {
    _ui->SetHeading(Item().Title, CreateEndDate());
    _ui->Tabs()->Setup(Item().DetailUrl);
    if (_ui->PassParts && IsPass()) {
        // Both lists are dereferenced here, so a product that counts as a pass must have them,
        // even if they are empty.
        _ui->PassParts->SetViewModel(IconsOf(*Item().PassItemsFirstDay), IconsOf(*Item().PassItemsEveryDay),
                                     CreatePassDuration());
    } else if (_ui->OneTimeParts) {
        _ui->OneTimeParts->SetItems(CreateIcons());
        // The lone icon of an extension or an ad-skip pass doesn't stand for an entry of Rewards,
        // so a tap on it would have no matching index. Its button is therefore off.
        _ui->OneTimeParts->SetIconButtonActive(!Item().IsInventoryExtension() && !Item().IsValidAdSkipPass());
    }
}

// ---- what it costs

std::string MarketplaceObtainConfirmViewController::CreateShortage() const {
    // The result is dereferenced at once, so the lookup has to give an object for a price without
    // an item too. Such an empty item is named as diamonds.
    const auto& item = *_mstItems->Get(Item().PriceValue.ItemId);
    return Localization::Get(
        "marketplace_cost_over_description",
        item.IsEmpty() ? Localization::Get("marketplace_cost_type_diamond") : item.LocalizeName());
}

std::string MarketplaceObtainConfirmViewController::CreatePaymentWarning() const {
    // Trades carry no warning. In the shop the two kinds of ad-skip pass have texts of their own,
    // and everything else falls through to the general one.
    if (_args.Type != MarketplaceType::Shop) return {};
    if (Item().IsThirtyDaysAdSkipPass) return Localization::Get("marketplace_obtain_confirm_warning_ad_skip");
    if (Item().IsEternalAdSkipPass)
        return Localization::Get("marketplace_obtain_confirm_warning_ad_skip_eternal");
    return Localization::Get("marketplace_obtain_confirm_warning");
}

void MarketplaceObtainConfirmViewController::ShowPayment() {
    const auto& price = Item().PriceValue;
    const auto& player = _userManager->Parameter.value();
    const bool isEventItem = _mstEventHarvestFestivalItemDrop->IsEventItem(price.ItemId);
    // An ad product counts as costing nothing, so its price text is replaced, but by the words for
    // playing an ad and not by those for free.
    const bool isForNothing = Item().IsAdProduct() || Item().IsFree();
    const bool canPay = _consumptionChecker->CanConsume(_args.Product);
    const auto free = Item().IsAdProduct() ? "marketplace_play_ad" : "marketplace_price_free";
    _ui->SetPurchasable(!_args.Product.IsSoldOut(), isForNothing, canPay);
    // Only an event item gets an icon next to the price.
    _ui->SetPrice(isForNothing ? Localization::Get(free) : _viewModelCreator->CreatePriceText(price),
                  isEventItem ? _mstItems->GetIconName(EnumItemType::EventItem, price.ItemId) : "");
    // One line of text serves two ends: a player who can't pay reads what is short, and the
    // warning about the purchase appears only for one who can.
    _ui->SetPaymentWarning(canPay ? CreatePaymentWarning() : CreateShortage());

    // At most one of these two holds, so at most one of the difference displays is active. With
    // any other price type both are hidden and no balance is worked out.
    const bool isDiamond = price.Type == PriceType::PaidDiamond || price.Type == PriceType::FreeDiamond;
    const bool isOther = price.Type == PriceType::Coin || price.Type == PriceType::Item;
    const auto limit = _itemLimitCountGetter->GetLimitCount(price.Type);
    _ui->DiamondDiff->GetSceneObject()->SetActive(isDiamond);
    _ui->OtherDiff->GetSceneObject()->SetActive(isOther);
    if (isDiamond) {
        // Paid and free diamonds are calculated by different methods, so the price type decides
        // which remainder is shown.
        _ui->DiamondDiff->SetAllValue(price.Type == PriceType::PaidDiamond
                                          ? player.CalcRemainPaidDiamond(price.CostValue)
                                          : player.CalcRemainFreeDiamond(price.CostValue),
                                      limit);
    }
    if (isOther) {
        const bool isCoin = price.Type == PriceType::Coin;
        // Coins are kept in the player's parameters, other items in the inventory under the
        // price's item id.
        const auto owned = isCoin ? player.Money : _userItems->GetByItemId(price.ItemId)->ItemNum;
        // Shows the amount before and after: with 500 owned and a cost of 120 the display gets 500
        // and 380, along with the limit for this price type.
        _ui->OtherDiff->SetAllValue(
            isCoin ? SpriteTagDef::SpriteTagCoin() : SpriteTagDef::GetSpriteIcon(price.ItemIconId), owned,
            owned - price.CostValue, limit);
    }
}

// ---- more about it

void MarketplaceObtainConfirmViewController::Select(const Entries& entries, int index) {
    // With three entries the indices 0 to 2 pass, while -1 and 3 are ignored. The size is cast to
    // int so that a negative index is compared as a signed number.
    if (_isItemDetailOpening || index < 0 || index >= static_cast<int>(entries.size())) return;
    // An entry without a detail model has no page to open, so the tap does nothing. ShowDetail
    // takes the entry by value and keeps its own copy while the page is open.
    if (entries[index].DetailEntryModel) RunBlocking(ShowDetail(entries[index]));
}

Task<> MarketplaceObtainConfirmViewController::ShowDetail(ObtainItemEntryModel entry) {
    _isItemDetailOpening = true;
    // Resets the flag on each way out, including the early co_return and an exception. Otherwise
    // one failed page would block all later taps.
    const ScopeEnd end([this] { _isItemDetailOpening = false; });
    if (!entry.IsItem()) {
        // Characters, ornaments and whatever else isn't an item go to the status page with the
        // model they came with.
        co_await _commonWireFrame->ToStatusDetail(this, entry.DetailEntryModel, false, true);
        co_return;
    }
    // How many the player has is asked for anew.
    const bool isKnown = entry.MasterId() != MarketplaceResources::QUICK_DIG_PASS_DUMMY;
    // The dummy id of the quick dig pass isn't looked up; its page uses the model that the entry
    // already carries.
    co_await _commonWireFrame->ToItemDetail(
        this,
        isKnown ? _detailEntryModelCreator->CreateForItemFromItemId(entry.MasterId())
                : entry.DetailEntryModel,
        true);
}

Task<> MarketplaceObtainConfirmViewController::OnGachaInfo(MarketplaceGachaModel gachaModel) {
    // The task is handed straight to RunBlocking, since nothing is left to do here after the page
    // closes.
    return _gachaDetailWireFrame->ToGachaDetail(this, gachaModel.GachaId, gachaModel.GachaTitle,
                                                gachaModel.GachaInfoUrl);
}

}  // namespace game::screens
