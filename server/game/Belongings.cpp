#include "server/game/Belongings.h"

#include <algorithm>

#include "data/rows/OrnamentRows.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/text/Guid.h"
#include "server/game/survey/Surveys.h"

namespace server {

using namespace game::data;

void AddShown(std::vector<DisplayObtainInfo>& shown, EnumItemType type, const std::string& id, int count) {
    const auto same = std::ranges::find_if(shown, [&](const DisplayObtainInfo& other) {
        return other.ItemType == type && other.MasterId == id && other.UniqueId.empty();
    });
    if (same != shown.end()) {
        same->ItemNum += count;
    } else {
        shown.push_back({.ItemType = type, .MasterId = id, .ItemNum = count});
    }
}

bool HasRoomFor(Visit& visit, int stamina) {
    return CurrentStamina(visit) + stamina <= NumberOf(visit, "STAMINA_LIMIT_VALUE");
}

void Give(Visit& visit, Gifts& gifts, EnumItemType type, const std::string& id, int count,
          const std::string& state) {
    auto& wallet = visit.player.Wallet;
    switch (type) {
        case EnumItemType::FreeDiamond:
            wallet.FreeDiamond += count;
            break;
        case EnumItemType::PaidDiamond:
            wallet.PaidDiamond += count;
            break;
        case EnumItemType::Coin:
            wallet.Money += count;
            break;
        case EnumItemType::Stamina:  // what is too much waits
            if (!HasRoomFor(visit, count)) return SendPresent(visit, gifts, type, id, count, state);
            CurrentStamina(visit) += count;
            break;
        default:
            return SendPresent(visit, gifts, type, id, count, state);
    }
    AddShown(gifts.Shown, type, id, count);
}

void SendPresent(Visit& visit, Gifts& gifts, EnumItemType type, const std::string& id, int count,
                 const std::string& state) {
    const auto now = platform::DateTime::UtcNow();
    visit.player.Presents.push_back({.PresentType = type,
                                     .Id = ToText(platform::Guid::New(), "N"),
                                     .PresentId = id,
                                     .PresentNum = count,
                                     .VignetteDeliveryParameterId = state,
                                     .Message = gifts.Note,
                                     .SendAt = now,
                                     .ExpireAt = now + platform::TimeSpan::FromDays(gifts.DaysToWait)});
    ++gifts.Presents;
    gifts.PresentIds.push_back(visit.player.Presents.back().Id);
}

bool IsFull(const Visit& visit, EnumItemType type) {
    using Numbers = game::InventoryLimitNumbers;
    const auto& player = visit.player;
    const auto isUsed = [&](const char* limit, int extensions, size_t count) {
        return static_cast<int>(count) >=
               NumberOf(visit, limit) + Numbers::DefaultLimitExtenstionCount * extensions;
    };
    return type == EnumItemType::Ornament
               ? isUsed(Numbers::LimitOrnament, player.Wallet.OrnamentExtensionPurchasedCount,
                        player.Ornaments.size())
               : isUsed(Numbers::LimitCharacter, player.Wallet.CharacterExtensionPurchasedCount,
                        player.Characters.size());
}

UserItem& ItemOf(Visit& visit, const std::string& itemId) {
    auto& items = visit.player.Items;
    const auto own = std::ranges::find(items, itemId, &UserItem::ItemId);
    if (own != items.end()) return *own;
    const auto rows = visit.Table<Item>("items");
    const auto row = std::ranges::find(rows, itemId, &Item::Id);
    return items.emplace_back(itemId, itemId, 0, row == rows.end() ? std::nullopt : row->ItemType);
}

void PayDiamonds(UserParameter& wallet, int64_t cost) {
    if (!wallet.CanConsumeDiamond(cost)) Refuse<game::net::GachaNotEnoughCostException>();
    const auto payment = wallet.CalcRemainFreeDiamond(cost);
    wallet.FreeDiamond = payment.AfterFree;
    wallet.PaidDiamond = payment.AfterPaid;
}

}  // namespace server
