#pragma once

#include <map>

#include "data/rows/PictureBookRows.h"
#include "server/game/Visit.h"

namespace server {

// How much somebody has of everything, by its name: coins, lamps, friends and ornaments with their rank. What
// waits in the present box is his as well.
class Estate {
public:
    Estate() = default;
    explicit Estate(const Player& player) {
        _counts["Item_02_coin"] = player.Wallet.Money;
        _counts["Item_00_free_dia"] = player.Wallet.AllDiamond();
        for (const auto& item : player.Items) _counts[item.ItemId] += item.ItemNum;
        for (const auto& each : player.Characters) ++_counts[NameOf(each.CharacterId, each.Rank)];
        for (const auto& each : player.Ornaments) ++_counts[NameOf(each.OrnamentId, each.Rank)];
        for (const auto& present : player.Presents)
            Add(present.PresentType.value_or(game::data::EnumItemType::Coin), present.PresentId,
                present.PresentNum, present.VignetteDeliveryParameterId);
    }

    Estate& Add(game::data::EnumItemType type, const std::string& id, int64_t count,
                const std::string& deliveryId = {}) {
        using enum game::data::EnumItemType;
        if (type == Stamina) return *this;  // it comes and goes by itself
        if (type == PaidDiamond) return Add(FreeDiamond, "Item_00_free_dia", count);
        _counts[type == Character || type == Ornament ? NameOf(id, RankOf(deliveryId)) : id] += count;
        return *this;
    }
    Estate& Add(const Estate& other, int sign = 1) {
        for (const auto& [name, count] : other._counts) _counts[name] += sign * count;
        return *this;
    }
    Estate& Pay(const std::string& itemId, int64_t cost) {
        _counts[itemId] -= cost;
        return *this;
    }
    int64_t CountOf(const std::string& name) const {
        const auto found = _counts.find(name);
        return found == _counts.end() ? 0 : found->second;
    }
    // "Item_02_coin 400, CH_SunPuff with 2 stars 1"; only what isn't nothing.
    std::string Text() const {
        std::string text;
        for (const auto& [name, count] : _counts) {
            if (count != 0) text += (text.empty() ? "" : ", ") + name + " " + std::to_string(count);
        }
        return text;
    }

private:
    static std::string NameOf(const std::string& id, int rank) {
        return id + " with " + std::to_string(rank) + " stars";
    }
    static int RankOf(const std::string& deliveryId) {
        Player nobody;
        const std::string folder = "content";
        const auto rows = Visit{nobody, folder}.Table<game::data::VignetteDeliveryParameter>(
            "vignette_delivery_parameters");
        const auto row = std::ranges::find(rows, deliveryId, &game::data::VignetteDeliveryParameter::Id);
        return row == rows.end() ? 1 : std::max(row->Rank, 1);
    }

    std::map<std::string, int64_t> _counts;
};

}  // namespace server
