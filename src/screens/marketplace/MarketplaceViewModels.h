#pragma once

#include <variant>

#include "data/view/MarketplaceModels.h"
#include "platform/draw/Texture.h"
#include "ui/widgets/UICmnItemIconList.h"

// What the marketplace shows. A text that is empty isn't there.
namespace game::screens {

using MarketplaceItemIconViewModel = ui::CmnItemIconListViewModel;

// A product, as all its cards tell of it.
struct MarketplaceProductViewModel {
    std::string TitleText;
    std::string SaleLimitText;
    std::string PriceText;
    std::string DateLimitText;
    std::string ConditionText;
    std::string BannerURL;
    std::string PurchaseButtonText;
    std::string RepurchasableAt;
    bool IsSoldOut = false;
    bool IsOverCost = false;  // for this player
    bool IsPass = false;
    bool IsAd = false;
    bool IsFree = false;
    int SectionIndex = 0;

    bool IsDateIndefinitely() const { return DateLimitText.empty(); }
};

// A small card; up to three of them stand side by side.
struct MarketplaceItemViewModel : MarketplaceProductViewModel {
    std::string PriceIcon;  // of an event's item
    std::optional<screens::MarketplaceItemIconViewModel> MarketplaceItemIconViewModel;

    bool HasPriceIcon() const { return !PriceIcon.empty(); }
    bool HasBanner() const { return !BannerURL.empty(); }
};
struct MarketplaceItemGroupViewModel {
    std::vector<MarketplaceItemViewModel> Items;
    int SectionIndex = 0;
};

struct MarketplaceBannerViewModel : MarketplaceProductViewModel {
    bool IsCmSkipProduct = false;  // spares the player all ads
    std::string CmSkipRemainingTime;
};

enum class EnumPassRewardType { FirstDay, Everyday };

struct MarketplaceDetailedBannerIconViewModel {
    MarketplaceItemIconViewModel Icon;
    std::optional<data::EnumBannerIconBadgeType> BadgeType;
    std::optional<EnumPassRewardType> PassRewardType;
    std::shared_ptr<data::IDetailEntryModel> EntryModel;
    bool IsIconButtonActive = true;
};
struct MarketplaceDetailedBannerItemsViewModel {
    std::vector<MarketplaceDetailedBannerIconViewModel> Items;
};

struct MarketplaceDetailedBannerViewModel : MarketplaceBannerViewModel {
    static constexpr int EternalPassDay = -1;

    std::string BackgroundImage;
    std::string Icon;
    data::EnumItemType IconType{};
    int Rarity = 0;
    std::string RenderTextureName;  // of a model that is seen in place of the icon
    std::string ModelName;
    std::string FlavorText;
    int PassDays = 0;
    bool IsGachaTicket = false;
    std::string GachaTicketDetailButtonText;
    bool IsUseSBannerToLBannerIcon = false;
    std::optional<MarketplaceDetailedBannerItemsViewModel> Items;
    Ptr<platform::RenderTexture> RenderTexture;  // once there is one
    data::EnumBannerEffectType BannerEffectType{};

    const std::string& SaleLimitOrRemainingTime() const {
        return IsDateIndefinitely() ? SaleLimitText : DateLimitText;
    }
};

// A row of the list.
using MarketplaceContentViewModel = std::variant<MarketplaceItemGroupViewModel, MarketplaceBannerViewModel,
                                                 MarketplaceDetailedBannerViewModel>;

struct HeaderResourceViewModel {
    int64_t Value = 0;
    int64_t Limit = 0;
    std::string Icon;  // a picture within a text, of an event's item the picture's address
    std::string ItemId;
    bool IsEventItem = false;
};
struct MarketplaceHeaderViewModel {
    std::vector<HeaderResourceViewModel> Resources;
};

struct MarketplaceViewModel {
    std::vector<std::vector<MarketplaceContentViewModel>> ContentsBySection;
    std::string TitleText;
    std::string IconName;
    std::string DateLimitText;
    screens::MarketplaceHeaderViewModel MarketplaceHeaderViewModel;
    bool IsLawPaymentVisible = false;
    data::MarketplaceType MarketplaceType{};
    std::string NextReset;
    bool IsListTabVisible = false;
    bool IsMenuButtonVisible = false;
    bool IsBgBlue = false;
    bool IsUseSection = false;

    bool IsEmpty() const { return ContentsBySection.empty(); }
};

}  // namespace game::screens
