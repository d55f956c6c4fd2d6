/*
 * Does the work behind the buttons of the suggested mission. Each action starts from the mission
 * that the cache holds at that moment and does nothing if there is none. Collect runs Receive and
 * explains a failure to the player. Receive claims the reward, fetches the new mission list, shows
 * what was obtained and only then updates the badges and moves on to the next mission.
 */
#include "screens/home/GuideMissionActions.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserMissions.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/home/HomeViewController.h"
#include "screens/home/UILayoutHomeContents.h"
#include "screens/missions/OtherPageMover.h"
#include "ui/common/SystemUI_Loading.h"
#include "usecases/home/MissionUseCase.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {

const data::Mission* GuideMissionActions::CurrentMission() const {
    // Null if the cache has no mission, and also if its id finds no row, so callers have to check.
    const auto mission = _cache->GetUIMissionViewModel();
    return mission ? _mstMissions->Get(mission->Id) : nullptr;
}

// The reward

Task<> GuideMissionActions::Collect() {
    // The failure arrives as a value because C++ allows no co_await inside a catch block, and the
    // explanation has to be awaited.
    if (const auto failure = co_await wait::Outcome(Receive()))
        co_await _reward.ExplainInTab(failure, _viewController);
}

Task<> GuideMissionActions::Receive() {
    const auto* mission = CurrentMission();
    if (!mission) co_return;
    const auto contents = _viewController->Contents();
    const auto token = _viewController->ViewToken();
    // Filled inside the block but read after it, hence the optional.
    std::optional<usecases::MissionUseCase::Received> received;
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        received = co_await _missionUseCase->RequestReceiveMission({mission->Id});
        // Started only after the claim has been answered, so that the list already takes it into
        // account.
        const auto handler = remote::MissionListHandler::CreateAndStartGet(token);
        const auto list = co_await handler->Get(token);
        // The user's data and the cache get the same groups, so that they agree. The badges below
        // are asked of the cache and need this done first.
        _userMissionGroups->Put(list.UserMissionGroups);
        _cache->PutUserMissionGroups(list.UserMissionGroups);
        _cache->EnqueueMissionListHandler(handler);  // for the mission screen
    }
    co_await _reward.ShowObtained(_viewController, received->Response.DisplayObtainInfos,
                                  received->EffectModel, received->Response.AddPresentNum);
    co_await contents->HideGuideMission(false, token);
    // The badge collection is updated even if the view is gone; the check that follows protects
    // only the view's own parts.
    _badges->MissionBadge = _cache->HasReceivableMission();
    _badges->TermEventMissionBadge = _cache->HasReceivableLimitedMission();
    token.ThrowIfCancellationRequested();  // the player may have left meanwhile
    contents->SetMissionButtonBadgeActive(_badges->MissionBadge);
    _missions->ShowNext(token);
}

Task<> GuideMissionActions::ShowReward() {
    const auto* mission = CurrentMission();
    return mission ? _reward.ShowDetail(_viewController, mission->VignetteVariant) : Task<>();
}

// The way to it

Task<> GuideMissionActions::Challenge() {
    const auto* mission = CurrentMission();
    const auto* path = mission ? _mstClientPaths->Get(mission->ClientPathId) : nullptr;
    // Covers both a missing mission and one whose client path has no row: the button then leads
    // nowhere.
    if (!path) return {};
    return _otherPageMover->MoveOtherPage(*path, mission->Id, nullptr);
}

}  // namespace game::screens
