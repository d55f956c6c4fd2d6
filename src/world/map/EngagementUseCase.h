#pragma once

#include <vector>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/text/DateTime.h"

namespace game::data {
class MstRoulette;
class UserRouletteList;
struct Engagement;
enum class EnumEngagementType : int32_t;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::world {

// Offers for a time, such as a roulette. A roulette runs for as long as the player's own record says.
class EngagementUseCase final : public Object {
public:
    bool HasActiveEngagement() const;
    std::vector<data::EnumEngagementType> GetActiveEngagementTypes() const;
    const data::Engagement& GetActiveEngagement() const;  // the running roulette's; else the empty row
    DateTimeOffset GetEngagementEndDate() const;

private:
    std::vector<const data::Engagement*> Running() const;
    std::optional<DateTimeOffset> RouletteEnd(const data::Engagement& engagement) const;

    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstRoulette> _mstRoulette;
    Inject<data::UserRouletteList> _userRouletteList;
};

}  // namespace game::world
