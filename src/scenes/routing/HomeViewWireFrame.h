/*
 * Declares the object that opens portals, missions, notices and the engagement from the home view.
 * Each window has its own factory, and the other fields give what the windows are opened with:
 * remote requests, cached handlers, season dates and the clock. The object keeps nothing between
 * calls itself; what outlives a call sits in the injected caches.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/IHomeViewWireFrame.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class MstEventSummaries;
}
namespace game::net {
struct ITimeProvider;
}
namespace game::remote {
class EventRemoteLogic;
}
namespace game::usecases {
class DuelBattleHandlerCache;
}
namespace game::screens {
class DuelBattlePortalViewController;
class EngagementViewOpener;
class HarvestFestivalPortalViewController;
class HomeContentMissionDataCache;
class HomeViewController;
class InGameNoticeViewController;
class MissionViewController;
class RaidPortalViewController;
class SevenDayMissionViewController;
class QuickDigRootViewController;
}  // namespace game::screens
namespace game::world {
class EngagementUseCase;
class RotationDuelBattleHeldInfo;
}  // namespace game::world

namespace game::scenes {

// Its methods can be called in any order, since none depends on a result stored by another.
class HomeViewWireFrame final : public Object, public Implements<screens::IHomeViewWireFrame> {
public:
    Task<> ToDuelBattlePortal(Parent parent) override;
    Task<> ToRaidPortal(Parent parent, std::string eventSummaryId) override;
    // hasLeague decides whether a ranking is requested along with the festival.
    Task<> ToHarvestFestivalPortal(Parent parent, std::string eventSummaryId, bool hasLeague) override;
    // Takes no parent, as it opens on _home. Fails with an exception when no engagement type is
    // active; with several, the first one is opened.
    Task<> ToEngagement() override;
    Task<> ToMission(Parent parent, screens::EnumMissionTabType tabType,
                     std::function<void()> onTransitWorldMap) override;
    // The token governs the list request, so its owner decides how long the request may run.
    Task<> ToSevenDayMission(Parent parent, CancellationToken token) override;
    Task<> ToQuickDigRoot(Parent parent) override;
    Task<> ToInGameNotice(Parent parent) override;

private:
    Inject<IFactory<screens::InGameNoticeViewController>> _inGameNoticeFactory;
    Inject<IFactory<screens::MissionViewController>> _missionFactory;
    Inject<IFactory<screens::DuelBattlePortalViewController>> _duelPortalFactory;
    Inject<IFactory<screens::RaidPortalViewController>> _raidPortalFactory;
    Inject<IFactory<screens::HarvestFestivalPortalViewController>> _harvestPortalFactory;
    Inject<remote::EventRemoteLogic> _eventRemoteLogic;
    // Holds the portal and ranking handlers, which are shared with the portal and not made for
    // each opening.
    Inject<usecases::DuelBattleHandlerCache> _duelBattleHandlers;
    Inject<world::RotationDuelBattleHeldInfo> _duelSeason;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<IFactory<screens::SevenDayMissionViewController>> _sevenDayMissionFactory;
    Inject<IFactory<screens::QuickDigRootViewController>> _quickDigRootFactory;
    // ToMission takes its list handler out of here, so a prepared one serves a single opening.
    Inject<screens::HomeContentMissionDataCache> _missions;
    Inject<world::EngagementUseCase> _engagementUseCase;
    Inject<screens::EngagementViewOpener> _engagementViewOpener;
    Inject<screens::HomeViewController> _home;
};

}  // namespace game::scenes
