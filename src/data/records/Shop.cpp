/*
 * Builds the strings that shop and gacha records derive from their fields: info URLs for the
 * player's language and an id for a vignette item.
 */
#include "data/records/Shop.h"

#include "framework/localization/Localization.h"
#include "platform/record/Records.h"
#include "platform/text/Format.h"

namespace game::data {

RECORDS(ShopProductItem, ShopProductPassItem, ShopProductPass, ShopProductBanner, ShopProduct, Shop,
        ShopAgeLimit, SalesAmountBonuses, StaminaItem, TradeProductItem, TradeProduct, Trade, GachaButton,
        GachaVignetteItem, GachaVignette, Gacha, GachaDrawResult)

const Gacha Gacha::Empty;

// Reads the locale at each call, so a stored result goes stale when the language changes.
std::string ShopProduct::InfoUrlWithSuffix() const {
    return LocalizeUtility::CreateFilePathWithLanguageSuffix(InfoUrl, Localization::GetCurrentLocaleCode());
}
std::string Gacha::InfoUrlWithSuffix() const {
    return LocalizeUtility::CreateFilePathWithLanguageSuffix(GachaInfoUrl,
                                                             Localization::GetCurrentLocaleCode());
}

std::string GachaVignetteItem::DioramaPickupUniqueId() const {
    // Type 2, id "c7", rank 3 and level 10 give "2_c7_3_10". Element, hole and direction do not
    // enter, so items that differ just in those share an id.
    return Format("{0}_{1}_{2}_{3}", VignetteItemType, VignetteItemId, VignetteItemRank, VignetteItemLevel);
}

}  // namespace game::data
