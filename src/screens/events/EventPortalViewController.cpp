/*
 * Answers the taps that event portals have in common and opens the screen behind each. Enter
 * stores the event and fills the callbacks, so it has to run before the methods that read _event,
 * which is null until then. A tap may come after the screen has gone, so the callbacks check that
 * it still exists before doing anything.
 */
#include "screens/events/EventPortalViewController.h"

#include "data/rows/EventRows.h"
#include "framework/localization/Localization.h"
#include "net/api/ExternalHost.h"
#include "screens/events/EventPortalWireFrame.h"
#include "screens/missions/MissionList.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IHomeViewWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::screens {

void EventPortalViewController::PlayTapSound() { ui::PlaySystemSe("sys_tap_01"); }

void EventPortalViewController::Enter(const data::EventSummary& event, DateTimeOffset endAt,
                                      EventPortalTaps& taps) {
    // Only the address is kept: the event must live as long as this screen uses it.
    _event = &event;
    _endAt = endAt;
    const Ptr<EventPortalViewController> self = this;
    taps.OnBack = [self] {
        if (self) self->Leave();
    };
    taps.OnInfo = [self](const std::string& url) {
        if (self) self->RunBlocking(self->ShowRules(url));
    };
    taps.OnExchange = [self] {
        if (self) self->Exchange();
    };
    // The bare this is reached only after TappedWithSound has tested its own pointer to the
    // screen.
    taps.OnRanking = TappedWithSound([this] { return ShowRanking(); });
    taps.OnMission = TappedWithSound([this] { return ShowMissions(); });
    taps.OnReward = TappedWithSound([this] { return ShowRewards(); });
}

Task<> EventPortalViewController::ShowRules(std::string infoUrl) {
    return _commonWireFrame->ToCommonWebViewWindow(this, Localization::Get("dlg_event_web_title"),
                                                   net::WebPageAddress(infoUrl), {.isSwitchWindow = true});
}

Task<> EventPortalViewController::ShowRanking() {
    return _eventPortalWireFrame->ToRanking(
        this,
        {.Title = _event->NameTextId, .RestData = RestData(), .RankingListHandler = _rankingListHandler});
}

void EventPortalViewController::Exchange() {
    PlayTapSound();
    // The button is only greyed out when there is no trade, so the tap still arrives and is
    // answered with a dialog.
    if (_event->HasTrade()) return RunBlocking(ToTrade());
    AsyncFlow::Run(_dialogs->PlayConfirmDialogAsync(this, Localization::Get("dlg_mes_not_found_trade")));
}

Task<> EventPortalViewController::ToTrade() {
    // Taken before the wait, since this screen may close while the trade is open. The local copy
    // can still be read then, and UpdateItems is skipped.
    const auto token = ViewToken();
    co_await _homeWireFrame->ToTrade(this, _event->OprTradeId, true);
    if (!token.IsCancellationRequested()) UpdateItems();
}

Task<> EventPortalViewController::ShowMissions() {
    const auto token = ViewToken();
    // Lets the mission screen make this portal leave as well, if it still exists.
    const auto leave = [self = Ptr<EventPortalViewController>(this)] {
        if (self) self->Leave();
    };
    co_await _homeViewWireFrame->ToMission(this, EnumMissionTabType::Limited, leave);
    if (!token.IsCancellationRequested()) co_await UpdateMissionBadge(token);
}

Task<> EventPortalViewController::ShowRewards() {
    // The end date is the one given to Enter, which need not be the event's own.
    return _eventPortalWireFrame->ToEventRewardList(this, {.Title = _event->NameTextId,
                                                           .GroupId = _event->LeagueGroupId,
                                                           .EndAt = _endAt,
                                                           .RankingListHandler = _rankingListHandler});
}

}  // namespace game::screens
