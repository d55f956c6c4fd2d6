/*
 * Declares how gains, losses and changes of a player's characters, ornaments, items and parameters
 * are reported, with a reason on every send but SendShop. Single items come with their counts
 * before and after, while lists of items come with a map of old counts that CollectCurrentItemNums
 * has returned. That map has to be taken before the player's data changes, since the current data
 * no longer tells the old counts afterwards. Callers can work with the interface alone, and the
 * final class joins it to the common Analyzer base.
 */
#pragma once

#include <unordered_map>
#include <vector>

#include "services/analyzers/Analyzer.h"

namespace game::data {
// These types stay incomplete here, which is enough for references and for naming the vector
// aliases below. Code that fills or walks such a vector must include the record's own header.
class UserItems;
struct MarketplaceModel;
struct UserCharacter;
struct UserItem;
struct UserMarketplaceItemModel;
struct UserOrnament;
struct UserParameter;
}  // namespace game::data

namespace game::services {

ENUM(EcosystemChangeReason, Undefined, InGame, Gacha, Present, Raid, Sale, Training, Duel, Marketplace,
     Stamina, Mission, Tutorial, Ads, RankUpBonus, Mileage, QuestRemove, DailyReward, Roulette, QuickDig);

// How to call it around a change: CollectCurrentItemNums, then the change of the player's data, then the
// others with what has changed.
struct IEcosystemAnalyzer {
    // The caller holds this between the two steps, so changes that overlap can each keep their own
    // counts.
    struct BeforeItemNums {
        std::unordered_map<std::string, int64_t> BeforeNums;  // by item id
    };
    using IBeforeItemNums = BeforeItemNums;
    using Characters = std::vector<data::UserCharacter>;
    using Ornaments = std::vector<data::UserOrnament>;
    using Items = std::vector<data::UserItem>;

    virtual ~IEcosystemAnalyzer() = default;
    virtual void SendCharaGet(const Characters& characters, EcosystemChangeReason reason) = 0;
    virtual void SendOrnamentGet(const Ornaments& ornaments, EcosystemChangeReason reason) = 0;
    virtual void SendItemGet(const data::UserItem& item, int64_t before, int64_t after,
                             EcosystemChangeReason reason) = 0;
    virtual void SendCharaConsume(const Characters& characters, EcosystemChangeReason reason) = 0;
    virtual void SendOrnamentConsume(const Ornaments& ornaments, EcosystemChangeReason reason) = 0;
    virtual void SendItemConsume(const data::UserItem& item, int64_t before, int64_t after,
                                 EcosystemChangeReason reason) = 0;
    virtual void SendShop(const data::MarketplaceModel& shopModel,
                          const data::UserMarketplaceItemModel& marketItem,
                          const data::UserParameter& userParameter) = 0;  // as it is after the purchase
    // Both states are references, so the caller must copy the old one before the change. Passing
    // the same live object twice would show no difference.
    virtual void SendUserPropertyItemChangeLog(const data::UserParameter& before,
                                               const data::UserParameter& after,
                                               EcosystemChangeReason reason) = 0;
    virtual void SendItemChangeLog(const Items& items, const BeforeItemNums& beforeItemNums,
                                   EcosystemChangeReason reason) = 0;
    // Returned by value, so the counts stay as they were when the player's items change later.
    virtual BeforeItemNums CollectCurrentItemNums(const Items& targetItems) = 0;
};

// Every gain and loss of characters, ornaments, items and money, with its reason.
class EcosystemAnalyzer final : public Implements<Analyzer, IEcosystemAnalyzer> {
public:
    void SendCharaGet(const Characters& characters, EcosystemChangeReason reason) override;
    void SendOrnamentGet(const Ornaments& ornaments, EcosystemChangeReason reason) override;
    void SendItemGet(const data::UserItem& item, int64_t before, int64_t after,
                     EcosystemChangeReason reason) override;
    void SendCharaConsume(const Characters& characters, EcosystemChangeReason reason) override;
    void SendOrnamentConsume(const Ornaments& ornaments, EcosystemChangeReason reason) override;
    void SendItemConsume(const data::UserItem& item, int64_t before, int64_t after,
                         EcosystemChangeReason reason) override;
    void SendShop(const data::MarketplaceModel& shopModel, const data::UserMarketplaceItemModel& marketItem,
                  const data::UserParameter& userParameter) override;
    void SendUserPropertyItemChangeLog(const data::UserParameter& before, const data::UserParameter& after,
                                       EcosystemChangeReason reason) override;
    void SendItemChangeLog(const Items& items, const BeforeItemNums& beforeItemNums,
                           EcosystemChangeReason reason) override;
    BeforeItemNums CollectCurrentItemNums(const Items& targetItems) override;

private:
    // Takes the same arguments as SendItemGet and SendItemConsume, but isn't part of the
    // interface, so callers can't reach it.
    void SendChange(const data::UserItem& item, int64_t before, int64_t after, EcosystemChangeReason reason);

    Inject<data::UserItems> _userItems;
};

}  // namespace game::services
