/*
 * Opens the windows that can be reached from the home view, all but the engagement over a parent
 * given by the caller. Where a window shows server data, the request is started or taken from a
 * cache first and its handler is passed along, so the window can open without waiting for the
 * answer. The returned task lasts as long as the window does.
 */
#include "scenes/routing/HomeViewWireFrame.h"

#include "data/master/EventAccessors.h"
#include "data/rows/EventRows.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/TimeUtility.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Factory.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/engagement/EngagementRoulette.h"
#include "screens/events/DuelBattlePortalViewController.h"
#include "screens/events/HarvestFestivalPortalViewController.h"
#include "screens/events/RaidPortalViewController.h"
#include "screens/home/HomeViewController.h"
#include "screens/missions/MissionViewController.h"
#include "screens/missions/SevenDayMission.h"
#include "screens/quickdig/QuickDigRoot.h"
#include "screens/routing/Windows.h"
#include "screens/windows/InGameNoticeWindow.h"
#include "usecases/social/EventUseCases.h"
#include "world/map/EngagementUseCase.h"
#include "world/map/RotationDuelBattleHeldInfo.h"

namespace game::scenes {

// The portal opens with what is known already. When the next season has begun, that is its dates.
Task<> HomeViewWireFrame::ToDuelBattlePortal(Parent parent) {
    // Taken from GlobalTask and not from the parent, so the set-up isn't tied to the view that
    // opens the portal.
    const auto token = GlobalTask::GetCancellationToken();
    // Read before the set-up is started, and used both for the choice of set-up and for the
    // aggregate check.
    const bool isNextOpen = _duelSeason->IsNextOpen();
    const auto endAt = _duelSeason->RunningEndAt(), aggregateEndAt = _duelSeason->RunningAggregateEndAt();
    // Started but not awaited. When the next season has begun the handlers are set up in any case,
    // otherwise only if the cache finds it necessary.
    AsyncFlow::Run(isNextOpen ? _duelBattleHandlers->SetupHandler(token)
                              : _duelBattleHandlers->SetupHandlerIfNecessary(token));
    const auto* event = _mstEventSummaries->GetRotationDuelBattle();
    // True when there is an event, the next season hasn't begun, and the time lies between the
    // season's aggregate start and the event's aggregate end. The null check must stay first, as
    // the period reads event. With isNextOpen true the result is false whatever the time.
    const bool isAggregate =
        event && !isNextOpen &&
        TimeUtility::IsInPeriod(_timeProvider->TimeOffset(), _duelSeason->AggregateStartAt(),
                                event->AggregateEndAtOffset());
    return screens::PresentAndWait(
        std::move(parent),
        _duelPortalFactory->Create(
            {endAt, aggregateEndAt, isAggregate,
             Ref<remote::IDuelBattlePortalHandler>::Share(_duelBattleHandlers->DuelBattlePortalHandler()),
             Ref<remote::IRankingListHandler>::Share(_duelBattleHandlers->RankingListHandler())}));
}
Task<> HomeViewWireFrame::ToRaidPortal(Parent parent, std::string eventSummaryId) {
    // Both requests need the id before it's moved into the arguments below; after the move its
    // content can't be relied on.
    auto raid = _eventRemoteLogic->FetchRaidEvent(eventSummaryId);
    auto ranking = _eventRemoteLogic->FetchRankingList(eventSummaryId);
    return screens::PresentAndWait(
        std::move(parent),
        _raidPortalFactory->Create({std::move(eventSummaryId), std::move(raid), std::move(ranking)}));
}
Task<> HomeViewWireFrame::ToHarvestFestivalPortal(Parent parent, std::string eventSummaryId, bool hasLeague) {
    auto festival = _eventRemoteLogic->FetchHarvestFestival(eventSummaryId);
    // Without a league no ranking is requested, and the portal gets null in its place.
    auto ranking = hasLeague ? _eventRemoteLogic->FetchRankingList(eventSummaryId) : nullptr;
    return screens::PresentAndWait(
        std::move(parent),
        _harvestPortalFactory->Create({std::move(eventSummaryId), std::move(festival), std::move(ranking)}));
}
Task<> HomeViewWireFrame::ToEngagement() {
    const auto types = _engagementUseCase->GetActiveEngagementTypes();
    // Must come before front(), which is undefined on an empty list. As this is a coroutine, the
    // exception reaches the caller through the task.
    if (types.empty()) throw net::ChangeDateErrorException("エンゲージメントが開催されていません。");
    co_await _engagementViewOpener->Open(_home, types.front());
}
Task<> HomeViewWireFrame::ToMission(Parent parent, screens::EnumMissionTabType tabType,
                                    std::function<void()> onTransitWorldMap) {
    // A handler prepared earlier is taken out of the cache; if there is none, a new request starts
    // under the parent's token. This has to happen before parent is moved below.
    auto list = _missions->DequeueMissionListHandler();
    if (!list) list = remote::MissionListHandler::CreateAndStartGet(parent->ViewToken());
    return screens::PresentAndWait(
        std::move(parent), _missionFactory->Create({tabType, std::move(list), std::move(onTransitWorldMap)}));
}
Task<> HomeViewWireFrame::ToSevenDayMission(Parent parent, CancellationToken token) {
    // Starts a new request on each call, unlike ToMission, and under the caller's token.
    auto list = remote::SevenDayMissionListHandler::CreateAndStartGet(std::move(token));
    return screens::PresentAndWait(std::move(parent), _sevenDayMissionFactory->Create({std::move(list)}));
}
Task<> HomeViewWireFrame::ToQuickDigRoot(Parent parent) {
    return screens::PresentAndWait(std::move(parent), _quickDigRootFactory->Create());
}
Task<> HomeViewWireFrame::ToInGameNotice(Parent parent) {
    return screens::PresentAndWait(std::move(parent), _inGameNoticeFactory->Create());
}

}  // namespace game::scenes
