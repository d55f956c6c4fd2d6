/*
 * Teaches three things on the sea map: a place found through a clue, a landmark, and a cloud to
 * open. The first two tell a story, point at a spot and pass the player's tap on to the usual
 * selection, or go on as usual when there is no such spot. The cloud lesson spans several visits:
 * two tutorial steps and the presence of the cloud decide what happens at each start. Its _guide
 * source connects the hand on the cloud with the start of a battle, which takes the hand away.
 */
#include "screens/lessons/SeaLessons.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/user/UserDungeons.h"
#include "framework/async/AsyncFlow.h"
#include "platform/task/Waits.h"
#include "screens/home/HomeLessons.h"
#include "screens/home/HomePresenter.h"
#include "screens/lessons/HomeGuides.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/tutorial/MissionTapShower.h"
#include "screens/worldmap/WorldActors.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "ui/common/UILayers.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/widgets/InteractionLocks.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/LandmarkController.h"

namespace game::screens {

using data::EnumTutorialFree;

// A place from a clue

Task<> HomePresenter_FreeClue_02::Teach(CancellationToken token) {
    constexpr float c_cameraSeconds = 0.75f;
    co_await PlayStory("free_clue_02_start");
    const auto place = NewestPlace();
    const auto marker = place ? _worldMapManager->GetDungeonPresenter(*place) : nullptr;
    // Both a missing place and a place without a presenter on the map lead here, after the opening
    // story has been told.
    if (!marker) co_return co_await GoOnAsUsual(token);
    co_await _worldMapManager->PlayCameraMoveDungeon(*place, c_cameraSeconds);
    const auto guide = co_await _guides->WaitForTapOnMap(marker->Transform()->Position(), token);
    _base->OnSelectDungeon(
        marker, [] {}, [] {});
    // The camera returns to its default once the selection has been handed over; the tap guide is
    // held until then.
    co_await _worldMap->GetWorldMapCameraController()->FocusToDefaultAsync();
}

std::shared_ptr<data::UserDungeon> HomePresenter_FreeClue_02::NewestPlace() const {
    auto places = _userDungeons->GetAllDungeons();
    // Filters a local list, so the stored dungeons are untouched. What remains are playable search
    // quests; the newest of them wins, and null is returned when none is left.
    std::erase_if(places, [](const auto& place) { return !place->IsSearchQuest() || !place->IsPlayable(); });
    const auto newest =
        std::ranges::max_element(places, {}, [](const auto& place) { return place->CreatedAt(); });
    return newest == places.end() ? nullptr : *newest;
}

// A landmark

Task<> HomePresenter_TutorialFreeClueLandmark::Teach(CancellationToken token) {
    const auto landmark = _worldMap->GetTutorialNearFreeClueLandmark(_shipPosition->Position());
    if (!landmark) co_return co_await GoOnAsUsual(token);
    // The position is read once, before the waits, and serves the actor, the camera, the tap and
    // the selection alike.
    const Vector3 place = landmark->GetTransform()->Position();
    {
        const auto actor = New<world::PositionActor>(place, "landmark");
        _worldActors->Add(actor);
    }
    // The actor is needed for the story alone. It is removed by hand before the camera moves, or
    // by the scope if the story is broken off.
    const auto removeActor = OnRelease([actors = Ptr<world::IWorldActorPresenter>(_worldActors)] {
        if (actors) actors->Delete("landmark");
    });
    co_await PlayStory("free_clue_landmark");
    removeActor->Dispose();
    co_await _worldMap->GetWorldMapCameraController()->FocusToDefaultAsync();
    co_await _guides->LookAt(place, token);
    const auto guide = co_await _guides->WaitForTapOnMap(place, token);
    // The selection follows the tap, and the notices are started after it without being awaited.
    _selection->OnSelectLandmark(landmark->IsFixed(), landmark->AssetKey().Value, place);
    _base->PlayAsyncStartNotification(token, false);
}

// A cloud. The usual start runs first, with all that it tells.

Task<> HomePresenter_TutorialFreeOpenCloud::OnStart() {
    // OnStart returns at once and leaves the rest running. StartAndTeach waits for
    // IsOnStartCompleted, and that wait must not hold up OnStart itself.
    Run(StartAndTeach(ViewToken()));
    return {};
}
Task<> HomePresenter_TutorialFreeOpenCloud::StartAndTeach(CancellationToken token) {
    // The usual start, the two home flags and the results and discoveries must all be through
    // before the lesson speaks, so that it doesn't talk over them.
    co_await _base->OnStartCoreWithoutScreenControl();
    co_await wait::Until([this] { return _homeWaiter->IsPrepareHome && _homeWaiter->IsOnStartCompleted; },
                         LoopTiming::Update, token);
    co_await _resultAndDiscovery->WaitFinishPlaying();
    co_await Teach(token);
}

Task<> HomePresenter_TutorialFreeOpenCloud::Teach(CancellationToken token) {
    const auto cloud = CloudPlace();
    const bool hasBegun = !_tutorialFreeTrigger->IsActiveFreeOpenCloud();
    if (!cloud) co_return;
    // While the cloud is there and the first step is open, nothing happens here: the lesson begins
    // in OnSelectDungeon. If it has begun and the end is still open, the player is led to the
    // cloud again. If the cloud has gone, an unbegun lesson is completed silently and a begun one
    // gets its closing story.
    if (IsThere(*cloud)) {
        if (hasBegun && _tutorialFreeTrigger->IsActiveFreeOpenCloudEnd()) co_await LeadToCloud(*cloud, token);
    } else if (!hasBegun) {
        co_await CompleteSilently(token);
    } else if (_tutorialFreeTrigger->IsActiveFreeOpenCloudEnd()) {
        co_await End(*cloud, token);
    }
}

std::optional<Vector3> HomePresenter_TutorialFreeOpenCloud::CloudPlace() const {
    const auto* place = data::MstConstKeyDef::TUTORIAL_CLOUD_POSITION;
    // An empty entry means that there is no cloud lesson; Teach and OnSelectDungeon both respect
    // that.
    if (_mstConst->GetValueString(place).empty()) return std::nullopt;
    return _mstConst->GetLtoV3(place);
}
bool HomePresenter_TutorialFreeOpenCloud::IsThere(const Vector3& cloud) const {
    return _cloudChecker->IsValidCloud(cloud);
}

void HomePresenter_TutorialFreeOpenCloud::OnSelectDungeon(Dungeon dungeon, Action onBack,
                                                          Action onBattleStart) {
    const auto cloud = CloudPlace();
    // The lesson takes over the selection when the trigger dungeon is chosen, the cloud is still
    // there and the first step is open. The story then replaces the opening of the dungeon, so the
    // battle action isn't passed on.
    if (dungeon->UserDungeon()->MainDungeonId == TriggerDungeonID && cloud && IsThere(*cloud) &&
        _tutorialFreeTrigger->IsActiveFreeOpenCloud())
        return Run(Begin(std::move(dungeon), *cloud, std::move(onBack), ViewToken()));
    _base->OnSelectDungeon(std::move(dungeon), std::move(onBack),
                           [guide = _guide, start = std::move(onBattleStart)]() mutable {
                               guide.Cancel();
                               if (start) start();
                           });
}
Task<> HomePresenter_TutorialFreeOpenCloud::OnSelectEventPortal(std::string id) {
    return _base->OnSelectEventPortal(std::move(id));
}

AutoReleaseHandle HomePresenter_TutorialFreeOpenCloud::PutActors(const Vector3& cloud, Dungeon dungeon) {
    if (dungeon) {
        const auto actor = New<DungeonActorPresenter>(dungeon, "dungeon");
        _worldActors->Add(actor);
    }
    const auto actor = New<world::PositionActor>(cloud, "tutorial_cloud");
    _worldActors->Add(actor);
    // Remembers whether a dungeon was added, so that the release deletes just what was put there.
    // Begin passes the dungeon, End passes none.
    return OnRelease([actors = Ptr<world::IWorldActorPresenter>(_worldActors), hasDungeon = !!dungeon] {
        if (!actors) return;
        actors->Delete("tutorial_cloud");
        if (hasDungeon) actors->Delete("dungeon");
    });
}

Task<> HomePresenter_TutorialFreeOpenCloud::Begin(Dungeon dungeon, Vector3 cloud, Action onBack,
                                                  CancellationToken token) {
    const auto noMission = _missionTapShower->SuspendGuideVisible();
    const auto actors = PutActors(cloud, std::move(dungeon));
    co_await PlayStory("free_open_cloud_01_start");
    // Recorded between the two stories. If the lesson is broken off later, the next visit finds it
    // begun and can lead to the cloud again through Teach.
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::FreeQuestArea1Cloud, false, token);
    if (onBack) onBack();
    co_await PlayStory("free_open_cloud_01_world_map");
    co_await LeadToCloud(cloud, token);
}

Task<> HomePresenter_TutorialFreeOpenCloud::LeadToCloud(Vector3 cloud, CancellationToken token) {
    // A fresh source for each lead, as one cancelled by an earlier battle would end the new guide
    // at once. Linked with the view's token, either of the two ends the waits below.
    _guide = CancellationTokenSource();
    const auto both = CancellationTokenSource::Linked(_guide.Token(), token);
    const auto noMission = _missionTapShower->SuspendGuideVisible();
    co_await _guides->LookAt(cloud, both.Token());

    const auto guard = _tapGuard->PostCanvasTapGuard();
    const CompletionSource<> tapped;
    const auto open = [this, cloud, tapped] {
        // The first tap wins; a quick second one finds the result set and doesn't open the cloud
        // twice.
        if (!tapped.TrySetResult()) return;
        // The cloud is chosen by its x and z on the map; its height plays no part.
        _base->OnSelectCloud(
            {_cloudCalculator->ToWideHeightValue(cloud.x), _cloudCalculator->ToWideHeightValue(cloud.z)});
    };
    // Computed after the camera has turned to the cloud, since the screen position depends on the
    // view. It isn't followed afterwards.
    const auto point = _uiPositions->GetUIPosition(cloud);
    const auto hand = co_await _guideIconProvider->AppearWithMessage(
        "Prefabs/UI/Common/UI_Layout_Tapset", "", {.Offset = {point.x, point.y, 0}, .OnClick = open},
        both.Token());
    const auto removeHand = OnRelease([hand] {
        if (hand) hand->Dispose();
    });
    // A tap that comes before this line isn't lost, because the source keeps its result. On a tap
    // or a cancellation the hand and the guard go with the scope.
    co_await wait::WithToken(tapped.Task(), both.Token());
}

Task<> HomePresenter_TutorialFreeOpenCloud::End(Vector3 cloud, CancellationToken token) {
    const auto guard = _tapGuard->CanvasTapGuard();  // the story lies on the post canvas
    const auto noMission = _missionTapShower->SuspendGuideVisible();
    const auto actors = PutActors(cloud, nullptr);
    co_await PlayStory("free_open_cloud_01_end");
    // Recorded after the story, so a closing that is broken off can be told again on the next
    // visit.
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::FreeQuestArea1CloudEnd, false,
                                                       token);
}

// He has found out by himself.
Task<> HomePresenter_TutorialFreeOpenCloud::CompleteSilently(CancellationToken token) {
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::FreeQuestArea1Cloud, false, token);
    // Asked again after the first completion, because completing one step may change whether the
    // other is active.
    if (_tutorialFreeTrigger->IsActiveFreeOpenCloudEnd())
        co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::FreeQuestArea1CloudEnd, false,
                                                           token);
}

}  // namespace game::screens
