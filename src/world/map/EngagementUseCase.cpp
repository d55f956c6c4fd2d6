/*
 * Works out which timed offers run at this moment by comparing master data with the clock. Running
 * does the filtering and the public methods build on it; nothing is cached, so two calls can
 * differ once a limit has passed.
 */
#include "world/map/EngagementUseCase.h"

#include "data/master/ProgressionAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserRouletteList.h"
#include "net/serialize/TimeProvider.h"

namespace game::world {

using data::Engagement;
using data::EnumEngagementType;

std::optional<DateTimeOffset> EngagementUseCase::RouletteEnd(const Engagement& engagement) const {
    const auto* roulette = _mstRoulette->GetByGroupId(engagement.GroupId);
    const auto record =
        roulette && !roulette->IsEmpty() ? _userRouletteList->GetByRouletteId(roulette->Id) : nullptr;
    // Empty if the group has no roulette or the player has no record of it; Running then leaves
    // the offer out.
    return record ? record->RecurringEndDateOffset() : std::nullopt;
}

std::vector<const Engagement*> EngagementUseCase::Running() const {
    std::vector<const Engagement*> running;
    const auto now = _timeProvider->TimeOffset();
    for (const auto& engagement : data::Master<data::EngagementMasterData>().GetAll()) {
        // The start counts, the end doesn't: an offer from 10:00 to 12:00 runs at 10:00 but no
        // longer at 12:00.
        if (now < data::Utc(engagement.StartAt)) continue;
        const auto end = engagement.EngagementType == EnumEngagementType::Roulette
                             ? RouletteEnd(engagement)
                             : std::optional(data::Utc(engagement.EndAt));
        if (end && now < *end) running.push_back(&engagement);
    }
    return running;
}

bool EngagementUseCase::HasActiveEngagement() const { return !Running().empty(); }

std::vector<EnumEngagementType> EngagementUseCase::GetActiveEngagementTypes() const {
    std::vector<EnumEngagementType> types;
    for (const auto* engagement : Running()) {
        // A row without a type can run too, so this list may be empty although HasActiveEngagement
        // is true.
        if (engagement->EngagementType) types.push_back(*engagement->EngagementType);
    }
    return types;
}

const Engagement& EngagementUseCase::GetActiveEngagement() const {
    for (const auto* engagement : Running()) {
        if (engagement->EngagementType == EnumEngagementType::Roulette) return *engagement;
    }
    return Engagement::Empty;
}

DateTimeOffset EngagementUseCase::GetEngagementEndDate() const {
    const auto& engagement = GetActiveEngagement();
    if (engagement.IsEmpty()) return DateTimeOffset::MinValue;
    // EndAt serves only if this second lookup finds no end for the roulette.
    return RouletteEnd(engagement).value_or(data::Utc(engagement.EndAt));
}

}  // namespace game::world
