#include "screens/home/HomeMapTaps.h"

#include "data/master/EventAccessors.h"
#include "data/rows/EventRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/settings/GameEnums.h"
#include "net/serialize/TimeProvider.h"
#include "platform/task/Waits.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/home/FriendShipActions.h"
#include "screens/home/HomeViewController.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/IHomeViewWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/worldmap/DungeonScenarios.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/widgets/InteractionLocks.h"
#include "world/common/GameUtility.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/DungeonController.h"
#include "world/map/IShip.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/WorldMapCameraController.h"
#include "world/map/WorldMapSelectDispatcher.h"

namespace game::screens {

using world::EnumOpenSpaceAroundCloud;

void HomeMapTaps::Run(Task<> task) {
    AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

void HomeMapTaps::OnSelectShip(Ptr<world::IShip> ship) {
    if (ship->IsPlayer()) return Run(_homeWireFrame->ToPlayerInfo(_viewController));
    _friendShipActions->TouchFriendAction(std::move(ship), _viewController->ViewToken());
}

// Dungeons

void HomeMapTaps::OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) {
    Run(EnterDungeon(std::move(dungeon), std::move(onBack), std::move(onBattleStart)));
}

Task<> HomeMapTaps::EnterDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) {
    // From afar, the camera is there before those who stand there: the picture waits for them.
    const auto marker = Cast<world::DungeonController>(dungeon);
    if (marker) marker->UpdateAnimatorsState(_worldMapManager->WorldMapCameraController()->AtPos());
    co_await wait::While([marker] { return marker && marker->IsLoadingModel(); }, LoopTiming::Update,
                         _viewController->ViewToken());
    _worldMapManager->UpdateDungeonScreenshot(dungeon);
    co_await _dungeonScenarioPlayer->Play(dungeon, dungeon->UserDungeon(), _viewController, true,
                                          _viewController->ViewToken());
    co_await OpenSurveyWindow(dungeon, std::move(onBack), std::move(onBattleStart));
}
Task<> HomeMapTaps::OpenSurveyWindow(Dungeon dungeon, Action onBack, Action onBattleStart) {
    return dungeon->IsRaidDungeon()
               ? _homeWireFrame->ToRaidSurveyPlan(_viewController, dungeon, std::move(onBack),
                                                  std::move(onBattleStart))
               : _homeWireFrame->ToSurveyPlan(_viewController, dungeon, std::move(onBack),
                                              std::move(onBattleStart));
}

// Events. The portal's row and that of the event have the same id.

Task<> HomeMapTaps::OnSelectEventPortal(std::string id) {
    const auto token = _viewController->ViewToken();
    const auto* summary = _mstEventLandmarkSymbols->Get(id) ? _mstEventSummaries->Get(id) : nullptr;
    if (!summary || summary->IsEmpty()) co_return;
    if (summary->IsEventNotOpenDate(_timeProvider->TimeOffset())) {
        co_await _dialogs->PlayConfirmDialogAsync(_viewController,
                                                  Localization::Get("dlg_duel_mes_error_event_not_found"));
        AsyncFlow::Run(_globalMenuWireFrame->ToHome());
        co_return;
    }
    co_await OpenPortal(*summary);
    co_await _missions->HandleMissionDisplay(token);
}

Task<> HomeMapTaps::OpenPortal(const data::EventSummary& summary) {
    using Type = data::EnumEventSummaryType;
    switch (summary.EventSummaryType()) {
        case Type::Raid:
            return _homeViewWireFrame->ToRaidPortal(_viewController, summary.Id);
        case Type::Harvest:
            return _homeViewWireFrame->ToHarvestFestivalPortal(_viewController, summary.Id,
                                                               summary.HasLeague());
        default:
            return {};
    }
}

// Clouds

void HomeMapTaps::OnSelectCloud(const world::CloudTouchResult& cloud) { Run(TouchCloud(cloud)); }

Task<> HomeMapTaps::TouchCloud(world::CloudTouchResult cloud) {
    if (!_tutorialTrigger->IsTargetTutorialAchieved(ui::TutorialEvent::MAIN03_END_TUTORIAL_VERSION_2))
        co_return;
    if (_cloudChecker->IsValidNormalCloud(cloud.W, cloud.H)) {
        DigBeside(cloud);
    } else if (!_cloudGuide->Load().IsReadRestrictedCloud &&
               _cloudChecker->IsValidRestrictCloud(cloud.W, cloud.H)) {
        co_await ExplainClosedSea();
    }
}

// Where ships come near the cloud, or else the nearest one that they come near.
void HomeMapTaps::DigBeside(const world::CloudTouchResult& cloud) {
    auto place = _cloudCalculator->ToCloudPos(cloud.W, cloud.H);
    auto space = _cloudChecker->GetSpaceAroundCloud(cloud.W, cloud.H);
    if (space == EnumOpenSpaceAroundCloud::None) {
        if (const auto nearest = _cloudManager->GetNearestCloudFromOpenedCloud(place)) {
            place = *nearest;
            space = _cloudChecker->GetSpaceAroundCloud(_cloudCalculator->ToWideHeightValue(place.x),
                                                       _cloudCalculator->ToWideHeightValue(place.z));
        }
    }
    DoDigToSpaceAroundCloud(space, place);
}
void HomeMapTaps::DoDigToSpaceAroundCloud(EnumOpenSpaceAroundCloud spaceAroundCloud, const Vector3& pos) {
    if (spaceAroundCloud != EnumOpenSpaceAroundCloud::None) SelectFreeQuest({pos.x, 0, pos.z}, true);
}
void HomeMapTaps::SelectFreeQuest(const Vector3& freeDungeonPos, bool ignoreNavMesh) {
    const auto reachable = world::GameUtility::GetNavMeshSamplePosition_Index(
        NavMeshAgentTypeIndex::FREE_QUEST, freeDungeonPos, _cloudCalculator->WorldMapCellHalfSize);
    if (reachable || ignoreNavMesh) _selection->OnSelectFreeQuest(reachable.value_or(freeDungeonPos));
}

Task<> HomeMapTaps::ExplainClosedSea() {
    CheckBoxWindowModel model{.Message = Localization::Get("dlg_resticted_cloud_guide_contents"),
                              .CheckBoxText = Localization::Get("dlg_cloud_guide_check_box"),
                              .BackButtonText = Localization::Get("cmn_mes_close"),
                              .AddButtonText = Localization::Get("survey_start_btn_txt")};
    const auto answer = co_await _homeWireFrame->ToCloudGuide(_viewController, std::move(model),
                                                              _viewController->ViewToken());
    _cloudGuide->Edit([&](auto& data) { data.IsReadRestrictedCloud = answer.IsChecked; });
}

}  // namespace game::screens
