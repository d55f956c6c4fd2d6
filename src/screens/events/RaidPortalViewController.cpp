/*
 * Runs the portal of a raid event in two steps. What master data tells is shown as soon as the
 * layout exists; league, score and badge follow when the requests in Args are answered. The badge
 * can later be refreshed with a request of its own.
 */
#include "screens/events/RaidPortalViewController.h"

#include "assets/image/BannerLoader.h"
#include "data/master/EventAccessors.h"
#include "data/rows/EventRows.h"
#include "framework/localization/Localization.h"
#include "screens/events/EventPortalTranslator.h"
#include "screens/home/RaidDiscovery.h"

namespace game::screens {

Task<> RaidPortalViewController::ViewDidLoad() {
    _layout = co_await UILayoutRaidPortal::Create(View()->GetSceneObject());
    if (!_layout) throw InvalidOperationException("The portal of raids has no layout");
    const auto& event = *_mstEventSummaries->Get(_args.EventSummaryId);
    Enter(event, event.EndAtOffset(), *_layout);
    // The way may not be injected at all, which counts as closed.
    _layout->SetWayToRaid(_wayToRaid && _wayToRaid->IsOpen());
    _layout->OnGo = [self = Ptr<RaidPortalViewController>(this)] {
        // Dismiss is called first and its task is handed to Go, so leaving the portal becomes part
        // of going to the raid.
        if (self) AsyncFlow::Run(self->_wayToRaid->Go(self->Dismiss()));
    };
    _layout->SetBannerSource(_bannerSource);
    _layout->SetRaidBeforeData(CreateRaidPortalBeforeViewModel());
    AsyncFlow::Run(ShowStanding());
}

Task<> RaidPortalViewController::ShowStanding() {
    const auto token = ViewToken();
    // The two answers are awaited one after the other and shown together, so nothing of the
    // standing appears until both are there. Args must carry both handlers.
    const auto raid = co_await _args.RaidPortalHandler->Get(token);
    const auto ranking = co_await _args.RankingListHandler->Get(token);
    _layout->SetRaidAfterData(CreateRaidPortalAfterViewModel(raid, ranking.TopScores));
}

UIRaidPortalBeforeViewModel RaidPortalViewController::CreateRaidPortalBeforeViewModel() const {
    const auto event = _translator->CreateEventPortalViewModel(Event(), EndAt());
    // Renames the shared model for the raid layout: the league becomes the ranking, and the title
    // serves twice, as title and as event text.
    return {.Title = event.Title,
            .BannerPath = event.BannerUrl,
            .EventDates = event.EventDates,
            .InfoPath = event.RuleUrl,
            .HasTrade = event.HasTrade,
            .HasRanking = event.HasLeague,
            .IsAggregate = event.IsAggregateDate,
            .AggregateDates = event.AggregateDates,
            .IsTradeDates = event.IsTradeDate,
            .EventText = event.Title};
}
UIRaidPortalAfterViewModel RaidPortalViewController::CreateRaidPortalAfterViewModel(
    const remote::RaidEventPostDefaultModel& raid, const std::vector<data::EventScore>& topScores) const {
    return {_translator->CreateLeaguePortalGaugeViewModel(_args.EventSummaryId, raid.LeagueId, raid.Score,
                                                          raid.NextGoalScore, topScores),
            raid.MissionBadge};
}

Task<> RaidPortalViewController::UpdateMissionBadge(CancellationToken token) {
    // Asks the server anew, since the handler in Args belongs to the request made for the opening.
    // Only the badge is taken from the answer; the gauge stays as it is.
    const auto handler = _eventRemoteLogic->FetchRaidEvent(_args.EventSummaryId, token);
    const auto raid = co_await handler->Get(token);
    _layout->SetMissionBadge(raid.MissionBadge);
}

}  // namespace game::screens
