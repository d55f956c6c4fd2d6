/*
 * Answers the player's taps on the world map: people, those who tell of quests, dungeons, free
 * ground, event symbols and landmarks. The taps arrive through the listener registered in
 * OnInjected. Dungeons and free quests both end in SelectedDungeon of the map's manager. A
 * landmark visit can lead to a free quest, too, when the player agrees and a place to dig is found
 * nearby. Free quests share one marker, whose place and data are written anew for each tap.
 */
#include "screens/worldmap/WorldMapPresenter.h"

#include <algorithm>

#include "assets/loader/ResourceLoader.h"
#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserManager.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/BackButton.h"
#include "net/serialize/TimeProvider.h"
#include "platform/camera/Camera.h"
#include "platform/navigation/NavMesh.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "screens/battle/ILandmarkMission.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/title/WorldMapInitializer.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "screens/worldmap/WorldActors.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/map/WorldMapUseCase.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapContracts.h"
#include "world/map/WorldMapNpcController.h"
#include "world/map/WorldMapRegions.h"

namespace game::screens {

void WorldMapPresenter::OnInjected() { _selectObservable->RegisterListener(this); }

void WorldMapPresenter::OnInitialize(CancellationToken token) {
    AsyncFlow::Run(_worldMapInitializer->Initialize(std::move(token)));
}
void WorldMapPresenter::OnUpdate() { _worldActorPresenter->UpdateByFrame(); }
void WorldMapPresenter::OnViewDidUnload() { _worldMapUseCase->StopWorldInfoPolling(); }

void WorldMapPresenter::OnSelectNpc(Ptr<world::INpcController> npc) { npc->Trigger(); }

// Whoever tells of a quest

void WorldMapPresenter::OnSelectQuestDiscoverer(
    Ptr<world::IWorldMapQuestDiscovererPresenter> questDiscoverer) {
    const auto controller = Cast<world::QuestDiscovererController>(questDiscoverer);
    if (!controller) return;
    ui::PlaySystemSe("sys_tap_01");
    AsyncFlow::Run(_wireFrame->ToEnemyEvent(controller, [self = Ptr<WorldMapPresenter>(this)] {
        // Runs when the event screen calls back, so both lessons are asked about then and not at
        // the tap.
        if (!self || self->_tutorialTrigger->IsMain01_01_01()) return;
        if (self->_tutorialFreeTrigger->IsActiveAutoPopup()) AsyncFlow::Run(self->PlayAutoPopupTutorial());
    }));
}

Task<> WorldMapPresenter::PlayAutoPopupTutorial() {
    const auto token = _viewController->GetViewCancellationToken();
    co_await _tutorialStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/free_auto_popup_01.story", {},
                                             token);
    // Comes after the story, so the lesson counts only when the story has been played.
    co_await _tutorialFreeSetter->CompleteFreeTutorial(data::EnumTutorialFree::AutoPopup, false, token);
}

// Dungeons

void WorldMapPresenter::OnSelectDungeon(Ptr<world::IWorldMapDungeonPresenter> dungeonPresenter) {
    if (dungeonPresenter->UserDungeon()->IsDisappear()) return;  // it is just vanishing
    ui::PlaySystemSe(dungeonPresenter->IsRaidDungeon() ? "event_suppression_tap" : "sys_tap_01");
    const Vector3 place = dungeonPresenter->Transform()->Position();
    auto& dungeon = *dungeonPresenter->UserDungeon();
    // A zero position stands for one that is not set yet. The marker's place is then taken over,
    // and it must be set before biome and section are worked out.
    if (dungeon.VPosition() == Vector3::Zero) {
        dungeon.SetVPosition(place);
        dungeon.SetupDungeonBiomeAndSection();
    }
    // Under a cloud the tap ends here, with nothing but the sound.
    if (_cloudManager->IsValidCloudView(place)) return;
    // Opens without delay and without a callback, as there is no pin to take away, unlike with a
    // free quest.
    if (dungeon.IsPlayable()) return _worldMapManager->SelectedDungeon(dungeonPresenter, 0, nullptr);

    AsyncFlow::Run(_confirmDialogPlayer->PlayConfirmDialogAsync(_viewController,
                                                                Localization::Get("dig_mes_prev_dungeon"),
                                                                {.flag = ui::CreateDialogFlag::BackBlur}));
}

// While the first lesson waits for a tap on one of those who hop about there, one beside them is for them.
Ptr<world::IWorldMapQuestDiscovererPresenter> WorldMapPresenter::WandererMeantAt(const Vector3& place) const {
    constexpr float c_reach = 9;
    Ptr<world::IWorldMapQuestDiscovererPresenter> meant;
    if (!_tutorialTrigger->IsMain01_01_01()) return meant;
    // Starts at the reach and shrinks with each find, so the nearest wins and one at exactly 9 is
    // out. Height is ignored: a wanderer 3 away in x and 4 in z is 5 away, however high it stands.
    float nearest = c_reach;
    const auto map = _worldMapManager->WorldMapRoot();
    for (const auto& wanderer : map->GetComponentsInChildren<world::IWorldMapQuestDiscovererPresenter>()) {
        const Vector3 way = wanderer->Transform()->Position() - place;
        const float distance = Vector3{way.x, 0, way.z}.Magnitude();
        if (distance >= nearest) continue;
        nearest = distance;
        meant = wanderer;
    }
    return meant;
}

void WorldMapPresenter::OnSelectFreeQuest(const Vector3& freeDungeonPos) {
    if (const auto wanderer = WandererMeantAt(freeDungeonPos)) return OnSelectQuestDiscoverer(wanderer);

    Vector3 pos = freeDungeonPos;
    const bool inCloud = _cloudManager->IsValidCloudView(pos);
    // Lifts the pin out of the cloud: with an offset of 30, y = 2 becomes 30, while y = 35 stays.
    if (inCloud) pos.y = std::max(pos.y, _cloudManager->GetYOffsetOnCloud());

    const auto marker = _worldMapManager->FreeQuestPresenter();
    marker->Transform()->SetPosition(pos);
    // Must come before PlayPutOnPin, which is given the element that is worked out here.
    SetUpFreeQuest(*marker->UserDungeon(), pos, inCloud);
    AsyncFlow::Run(_viewController->PlayPutOnPin(pos, marker->UserDungeon()->Element()),
                   Ptr<IAsyncActivityControl>(_screenInteractionControl));

    constexpr float c_surveyPlanOpenDelay = 0.15f;  // seconds after the camera has come
    // The first lesson is asked about when the callback runs, not now. Only during that lesson
    // does the pin go with an animation.
    const auto takePinAway = [self = Ptr<WorldMapPresenter>(this)] {
        if (!self) return;
        const bool withoutAnimation = !self->_tutorialTrigger->IsMain01_01_01();
        AsyncFlow::Run(self->_viewController->HidePutOnPin(withoutAnimation),
                       Ptr<IAsyncActivityControl>(self->_screenInteractionControl));
    };
    _worldMapManager->SelectedDungeon(marker, c_surveyPlanOpenDelay, takePinAway);
}

// Fills the shared quest in an order that counts: the position comes before biome and section, the
// section may replace the area, and level, stamina and text are then looked up with the final
// area.
void WorldMapPresenter::SetUpFreeQuest(data::UserDungeon& quest, const Vector3& pos, bool inCloud) const {
    const auto area = _worldMapAreaList->UpdateCurrentWorldMapArea(pos);
    quest.SetVPosition(pos);
    quest.WorldMapAreaId = area ? area->WorldMapAreaId() : "";
    quest.InCloud = inCloud;
    if (inCloud) quest.DifficultyLevel = 1;
    quest.SetupDungeonBiomeAndSection();
    const auto* biome = quest.BiomeMasterData();
    // Cleared when there is no biome row, as the element of the last free quest would otherwise
    // stay.
    quest.ElementType = biome ? biome->BaseElementType : std::nullopt;

    const auto* section = _mstWorldMapSections->Get(quest.WorldMapSectionId);
    // A section that names an area of its own overrules the one found by position.
    if (section && !section->AreaId.empty()) quest.WorldMapAreaId = section->AreaId;
    quest.Level = FreeQuestLevel(quest);
    std::tie(quest.UseStamina, quest.LocalizeID) =
        _freeQuestInfoGetter->GetFreeQuestParam(quest.WorldMapAreaId, quest.BiomeName);
}

int WorldMapPresenter::FreeQuestLevel(const data::UserDungeon& quest) const {
    const auto* section = _mstWorldMapSections->Get(quest.WorldMapSectionId);
    const auto* area = _mstWorldMapAreas->GetByAreaId(quest.WorldMapAreaId);
    // Adds up the rank, the area's base and an extra for the player's difficulty; a missing area
    // or list adds nothing. Rank 3, base 20 and the list {"1": 0, "2": 15} at difficulty 2 give
    // 38.
    int64_t level = quest.Rank + (area ? area->BaseDungeonLevel : 0);
    if (section && !section->AddDungeonLevelList.empty()) {
        const auto added = ReadJson<Value>(section->AddDungeonLevelList);  // by difficulty
        level += added[std::to_string(_userManager->Parameter.value().DifficultyLevel)].ToInteger();
    }
    return static_cast<int>(level);
}

// The home screen knows the way into an event.
void WorldMapPresenter::OnSelectEventSymbol(const std::string& id, const Vector3&) {
    // Without a handler the tap is ignored, and there is no sound either.
    if (!_worldMapManager->EventPortalSelected) return;
    ui::PlaySystemSe("sys_tap_01");
    AsyncFlow::Run(_worldMapManager->EventPortalSelected(id),
                   Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

// Landmarks

void WorldMapPresenter::OnSelectLandmark(bool isFixed, const std::string& id, const Vector3& pos) {
    ui::PlaySystemSe("sys_tap_01");
    AsyncFlow::Run(VisitLandmark(isFixed, id, pos), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

Task<> WorldMapPresenter::VisitLandmark(bool isFixed, std::string id, Vector3 pos) {
    // Held for the whole visit, but only while the lesson on landmarks is active.
    std::optional<BackButtonHold> backButton;
    if (_tutorialFreeTrigger->IsActiveFreeClueLandmark()) backButton.emplace();
    const auto lineAsset = co_await assets::ResourceLoader::GetAsset<SceneObject>(
        "Prefabs/World/Wor_LMB_AreaLine", _viewController->GetViewCancellationToken());

    // Filled by ShowAreaLine once the line exists, and let go below after the camera has gone
    // back.
    auto line = std::make_shared<AutoReleaseHandle>();
    const auto answer = AskAtLandmark(isFixed, std::move(id), pos, line, lineAsset);
    // Keeps a failure instead of throwing it here, so that the menus and the camera come back
    // first. It is thrown on after that, before the result is read.
    const auto failure = co_await wait::Outcome(wait::WithoutResult(answer));
    const auto camera = _worldMapManager->WorldMapCameraController();
    if (!camera) co_return;  // the map has ended
    _gameUIManager->Show();
    co_await camera->FocusToDefaultAsync();
    line = nullptr;
    if (failure) std::rethrow_exception(failure);
    if (!answer.GetResult()) co_return;
    if (const auto digPosition = GetLandmarkDigPosition(pos)) OnSelectFreeQuest(*digPosition);
}

Task<bool> WorldMapPresenter::AskAtLandmark(bool isFixed, std::string id, Vector3 pos,
                                            std::shared_ptr<AutoReleaseHandle> line,
                                            assets::ResourceContentRef<SceneObject> lineAsset) {
    constexpr float c_focusFov = 20, c_focusSeconds = 0.5f;
    // Not waited for, so the menus hide while the camera is already moving.
    AsyncFlow::Run(_gameUIManager->Hide());
    const auto guard = _tapGuard->CanvasTapGuard();
    co_await _worldMapManager->WorldMapCameraController()->FocusAsync(c_focusFov, c_focusSeconds, pos);
    const auto* landmark = FindLandmark(isFixed, id);
    // A landmark that isn't found, for instance because it is outside its dates, ends the visit
    // without a dig.
    if (!landmark) co_return false;

    // Runs beside the landmark's screen, which doesn't wait for it.
    AsyncFlow::Run(CompleteLandmarkMission(landmark->Id));
    const bool hasEffect = !landmark->LandmarkClueId.empty();
    // Holds the place weakly, so that a callback the screen still keeps doesn't keep the line on
    // the map.
    const auto onAppear = [this, hasEffect, pos, lineAsset, place = std::weak_ptr(line)] {
        if (hasEffect && lineAsset) AsyncFlow::Run(ShowAreaLine(AreaLineAround(pos), lineAsset, place));
    };
    co_return co_await _wireFrame->ToLandmark(_viewController, Localization::Get(landmark->NameTextId),
                                              LandmarkMessage(*landmark), hasEffect, onAppear);
}

// The place is gone when the player has left the landmark first.
Task<> WorldMapPresenter::ShowAreaLine(AreaLine line, assets::ResourceContentRef<SceneObject> lineAsset,
                                       std::weak_ptr<AutoReleaseHandle> place) {
    const auto handle =
        co_await _viewController->CreateLandmarkEffectRange(line.position, lineAsset, line.scale);
    // When the visit is already over, the handle is not passed on, and its release at the end of
    // this task takes the line away again.
    if (const auto kept = place.lock()) *kept = handle;
}

const data::Landmark* WorldMapPresenter::FindLandmark(bool isFixed, const std::string& id) const {
    const auto now = _timeProvider->TimeOffset();
    const auto type = isFixed ? data::EnumLandmarkType::Fixed : data::EnumLandmarkType::Lot;
    return _mstLandmarks->GetAll().First([&](const data::Landmark& row) {
        // A fixed landmark is known by the id of its position, the others by their own.
        return !row.IsEmpty() && row.LandmarkType == type && row.IsValidDate(now) &&
               (isFixed ? row.FixedPositionId : row.Id) == id;
    });
}

std::string WorldMapPresenter::LandmarkMessage(const data::Landmark& landmark) const {
    const auto* clue = _mstLandmarkClues->Get(landmark.LandmarkClueId);
    return Localization::Get(landmark.FlavorTextId) + "\n\n" +
           (clue ? Localization::Get(clue->HintTextId) : "");
}

Task<> WorldMapPresenter::CompleteLandmarkMission(std::string landmarkId) {
    if (!_landmarkMission->IsTargetLandmarkMission(landmarkId)) co_return;
    if (_landmarkMission->IsClearedLandmarkMission(landmarkId)) co_return;
    // Comes before the local mark, so that a failure leaves the mission open and the next visit
    // tries again.
    co_await _worldMapUseCase->CompleteLandmarkMission(landmarkId);
    _landmarkMission->ClearLandmarkMission(landmarkId);
}

// The line lies on the water, but is to be seen around the foot of a landmark that stands higher: it moves
// away from the camera along the ray and grows with the distance.
WorldMapPresenter::AreaLine WorldMapPresenter::AreaLineAround(const Vector3& landmark) const {
    constexpr float c_onLand = 3.5f, c_onOcean = 5, c_defaultRadius = 13.7f;
    const auto biome = world::BiomeController::GetBiomeName(landmark);
    // Where no biome is found, the landmark counts as standing in the ocean.
    const float height = biome.empty() || biome == "ocean" ? c_onOcean : c_onLand;
    const Vector3 camera =
        _worldMapManager->WorldMapCameraController()->WorldCamera()->GetTransform()->Position();
    const Vector3 foot = landmark - Vector3{0, height, 0};

    AreaLine line{landmark};
    // Finds where the ray from the camera to the foot passes the landmark's height. A camera at y
    // = 45, z = 0 and an ocean landmark at y = 0, z = 30 give a foot at y = -5 and a shift of 30 *
    // 5 / -50 = -3, so the line lies at z = 27, nearer to the camera. Only z is moved. With the
    // camera level with the foot this would divide by zero, so the line stays at the landmark.
    if (foot.y != camera.y) line.position.z += (landmark.z - camera.z) * height / (foot.y - camera.y);
    const float size = _mstConst->GetValueFloat("LANDMARK_EFFECT_LENGTH") / c_defaultRadius;
    // The ratio of distances keeps the apparent size: in the example above the line is 0.9 times
    // as far away as the foot and is scaled by 0.9. The configured length counts from 0.6 to 1.4
    // times the default radius, so 13.7 gives 1 and 27.4 only 1.4.
    line.scale =
        (line.position - camera).Magnitude() / (foot - camera).Magnitude() * std::clamp(size, 0.6f, 1.4f);
    return line;
}

std::optional<Vector3> WorldMapPresenter::GetLandmarkDigPosition(const Vector3& pos) {
    constexpr int c_freeQuestAgent = 7;
    const NavMeshFilter filter{.agentTypeId = NavMesh::SettingsByIndex(c_freeQuestAgent).agentTypeId,
                               .areaMask = 1};
    // Steps away from the landmark towards smaller z, and the first hit wins, so near places are
    // preferred. For a landmark at z = 100 the samples lie at z = 96, 95.5 and so on down to 85.5.
    // Each looks within 5 of a point at height 0, whatever the landmark's own height.
    for (float distance = 4; distance < 15; distance += 0.5f) {
        if (const auto hit = NavMesh::SamplePosition({pos.x, 0, pos.z - distance}, 5, filter))
            return hit->position;
    }
    // No ground for this agent was found, and VisitLandmark then opens no quest.
    return {};
}

}  // namespace game::screens
