#pragma once

#include "remote/social/EventRemoteLogic.h"
#include "screens/events/EventPortals.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstEventSummaries;
struct EventSummary;
}  // namespace game::data
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}

namespace game::screens {

class EventPortalTranslator;
class EventPortalWireFrame;
struct ICommonWireFrame;
struct IHomeViewWireFrame;
struct IHomeWireFrame;

// The page through which the player enters an event. It leads to the event's rules, ranking, exchange,
// missions and rewards. All screens show the ranking that was asked for when the portal opened.
class EventPortalViewController : public CommonWindow {
protected:
    explicit EventPortalViewController(Ref<remote::IRankingListHandler> rankingListHandler)
        : _rankingListHandler(std::move(rankingListHandler)) {}

    void Enter(const data::EventSummary& event, DateTimeOffset endAt, EventPortalTaps& taps);
    const data::EventSummary& Event() const { return *_event; }
    DateTimeOffset EndAt() const { return _endAt; }
    const Ref<remote::IRankingListHandler>& RankingListHandler() const { return _rankingListHandler; }

    virtual std::string RestData() const { return {}; }  // what the ranking says of the time that is left
    virtual void Leave() { Close(); }
    virtual Task<> UpdateMissionBadge(CancellationToken token) = 0;  // after a visit to the missions
    virtual void UpdateItems() {}                                    // after one to the trade
    template <class Action>
    std::function<void()> TappedWithSound(Action action) {
        return [self = Ptr<EventPortalViewController>(this), action] {
            if (!self) return;
            PlayTapSound();
            self->RunBlocking(action());
        };
    }

    Inject<EventPortalTranslator> _translator;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<IHomeWireFrame> _homeWireFrame;

private:
    static void PlayTapSound();
    Task<> ShowRules(std::string infoUrl);
    Task<> ShowRanking();
    void Exchange();
    Task<> ToTrade();
    Task<> ShowMissions();
    Task<> ShowRewards();

    Inject<EventPortalWireFrame> _eventPortalWireFrame;
    Inject<IHomeViewWireFrame> _homeViewWireFrame;
    Inject<ICommonWireFrame> _commonWireFrame;
    const Ref<remote::IRankingListHandler> _rankingListHandler;  // none without a league
    const data::EventSummary* _event = nullptr;
    DateTimeOffset _endAt;
};

}  // namespace game::screens
