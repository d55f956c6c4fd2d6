#pragma once

#include "data/records/Events.h"
#include "platform/container/Inject.h"
#include "screens/events/EventPortals.h"

namespace game::data {
class MstEventLeague;
struct EventSummary;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::screens {

class LeagueRankTranslator;

// What is known of an event without asking the server.
struct EventPortalViewModel {
    std::string Title;
    std::string BannerUrl;
    std::string RuleUrl;  // in the player's language
    std::string EventDates;
    std::string AggregateDates;
    bool HasTrade = false, HasLeague = false;
    bool IsAggregateDate = false, IsTradeDate = false;  // at this moment
};

// Puts events and the player's way through their leagues into words.
class EventPortalTranslator final : public Object {
public:
    EventPortalViewModel CreateEventPortalViewModel(const data::EventSummary& event,
                                                    DateTimeOffset shownEnd) const;
    EventPortalLeagueProgressViewModel CreateLeaguePortalGaugeViewModel(
        const std::string& eventSummaryId, const std::string& leagueId, int score, int nextGoalScore,
        const std::vector<data::EventScore>& topScores) const;
    static std::string GetAggregateDates(DateTimeOffset aggregateEndAt);

private:
    Inject<data::MstEventLeague> _mstEventLeagues;
    Inject<LeagueRankTranslator> _leagueRankTranslator;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
