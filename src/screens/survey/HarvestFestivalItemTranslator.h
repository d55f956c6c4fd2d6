#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"

namespace game::data {
class MstEventHarvestFestivalItemDrop;
class MstEventSummaries;
class MstItems;
class UserFormations;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::usecases {
class HarvestFestivalGetter;
}

namespace game::screens {

struct HarvestFestivalItemBonusViewModel {
    std::string ModelName;  // empty for coins
    std::string Name;
    std::string BaseNum, BonusNum, BonusRate;
};

// What a battle's result tells of its coins, in whose place a harvest festival puts an item of its own.
class HarvestFestivalItemTranslator final : public Object {
public:
    HarvestFestivalItemBonusViewModel Create(const std::string& itemId, int baseNum, int totalNum) const;

private:
    std::string GetBonusRateText() const;  // of the team that has fought

    Inject<data::MstItems> _mstItems;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<data::MstEventHarvestFestivalItemDrop> _mstEventHarvestFestivalItemDrop;
    Inject<data::UserFormations> _userFormations;
    Inject<usecases::HarvestFestivalGetter> _harvestFestivalGetter;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
