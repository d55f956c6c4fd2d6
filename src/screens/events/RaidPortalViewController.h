/*
 * Declares the controller of the raid portal. It adds to the shared event portal a view model for
 * what is known at once, another for what the server answers, and a way to the raid itself.
 */
#pragma once

#include "screens/events/EventPortalViewController.h"

namespace game::screens {

class WayToRaid;

// The portal of a raid event.
class RaidPortalViewController final : public EventPortalViewController {
public:
    struct Args {
        std::string EventSummaryId;
        Ref<remote::IRaidPortalHandler> RaidPortalHandler;
        Ref<remote::IRankingListHandler> RankingListHandler;
    };
    // The base class takes its handler before args is moved, as bases are initialised ahead of
    // members.
    explicit RaidPortalViewController(Args args)
        : EventPortalViewController(args.RankingListHandler), _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> UpdateMissionBadge(CancellationToken token) override;

private:
    Task<> ShowStanding();
    UIRaidPortalBeforeViewModel CreateRaidPortalBeforeViewModel() const;
    UIRaidPortalAfterViewModel CreateRaidPortalAfterViewModel(
        const remote::RaidEventPostDefaultModel& raid, const std::vector<data::EventScore>& topScores) const;

    const Args _args;
    Inject<remote::EventRemoteLogic> _eventRemoteLogic;
    Inject<assets::IBannerSource> _bannerSource;
    // Optional: without it the portal still opens and reports the way as closed.
    Inject<WayToRaid> _wayToRaid{Optional};
    Ptr<UILayoutRaidPortal> _layout;
};

}  // namespace game::screens
