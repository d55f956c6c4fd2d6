/*
 * Decides what a tap on the map leads to. WorldMapPresenter is both the delegate that
 * WorldMapViewController calls on load, on each frame and on unload, and the listener that gets a
 * separate callback for each kind of thing selected. Work around landmarks runs in tasks, whose
 * parameters carry the id, the position and the handle of the line on the sea, so that a visit
 * needs no state of its own among the fields.
 */
#pragma once

#include "assets/loader/ResourceContent.h"
#include "platform/container/Inject.h"
#include "screens/worldmap/WorldMapViewController.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/map/WorldMapSelectDispatcher.h"

namespace game::data {
// Declared by name only, so that including this header doesn't pull in master data and managers.
// Code that calls into them needs their own headers.
class MstConst;
class MstLandmarkClues;
class MstLandmarks;
class MstWorldMapAreas;
class MstWorldMapSections;
class UserManager;
struct Landmark;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
class GameUIManager;
struct ICommonConfirmDialogPlayer;
struct IScreenInteractionControl;
struct ITapGuard;
struct ITutorialFreeSetter;
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
}  // namespace game::ui
namespace game::usecases {
class WorldMapUseCase;
}
namespace game::world {
class CloudManager;
class WorldMapAreaList;
class WorldMapManager;
struct IWorldMapFreeQuestInfoGetter;
}  // namespace game::world

namespace game::screens {

class WorldActorPresenter;
class WorldMapInitializer;
struct ILandmarkMission;
struct ITutorialStoryPlayer;
struct IWorldMapWireFrame;

// What follows when the player taps something on the map.
class WorldMapPresenter final : public Object,
                                public Implements<IWorldMapViewDelegate, world::IWorldMapSelectListener> {
public:
    // Comes from ViewDidLoad once the view is set, and before the capture setup. The caller
    // doesn't wait for anything, so longer work has to run on its own under this token, which is
    // the view's.
    void OnInitialize(CancellationToken token) override;
    void OnUpdate() override;
    // Comes last in the controller's unload: the blur has been stopped and the tap pin disposed by
    // then, so nothing here may rely on the pin.
    void OnViewDidUnload() override;

    void OnSelectQuestDiscoverer(Ptr<world::IWorldMapQuestDiscovererPresenter> questDiscoverer) override;
    void OnSelectDungeon(Ptr<world::IWorldMapDungeonPresenter> dungeonPresenter) override;
    void OnSelectShip(Ptr<world::IShip>) override {}
    void OnSelectFreeQuest(const Vector3& freeDungeonPos) override;  // a place on the open sea
    void OnSelectNpc(Ptr<world::INpcController> npc) override;
    void OnSelectLandmark(bool isFixed, const std::string& id, const Vector3& pos) override;
    void OnSelectEventSymbol(const std::string& id, const Vector3& pos) override;
    void OnSelectCloud(const world::CloudTouchResult&) override {}

    // The nearest place before a landmark that ships can reach.
    static std::optional<Vector3> GetLandmarkDigPosition(const Vector3& pos);

protected:
    void OnInjected() override;

private:
    // The same two values that CreateLandmarkEffectRange takes. There the scale goes to x and z
    // alone, so 2 doubles width and depth against the default 1 and leaves the height as it is.
    struct AreaLine {  // around a landmark
        Vector3 position;
        float scale = 1;
    };

    Task<> PlayAutoPopupTutorial();
    Ptr<world::IWorldMapQuestDiscovererPresenter> WandererMeantAt(const Vector3& place) const;
    void SetUpFreeQuest(data::UserDungeon& quest, const Vector3& pos, bool inCloud) const;
    int FreeQuestLevel(const data::UserDungeon& quest) const;

    // The id is a copy because the task can outlive the caller's string; a reference such as
    // OnSelectLandmark receives could dangle after the first suspension.
    Task<> VisitLandmark(bool isFixed, std::string id, Vector3 pos);
    Task<bool> AskAtLandmark(bool isFixed, std::string id, Vector3 pos,
                             std::shared_ptr<AutoReleaseHandle> line,
                             assets::ResourceContentRef<SceneObject> lineAsset);
    // The weak pointer doesn't keep the handle alive, so a task that has been waiting can tell
    // through lock() that its owners have let go.
    Task<> ShowAreaLine(AreaLine line, assets::ResourceContentRef<SceneObject> lineAsset,
                        std::weak_ptr<AutoReleaseHandle> place);
    // A null result has to be caught before LandmarkMessage, which takes a reference.
    const data::Landmark* FindLandmark(bool isFixed, const std::string& id) const;
    std::string LandmarkMessage(const data::Landmark& landmark) const;
    Task<> CompleteLandmarkMission(std::string landmarkId);
    AreaLine AreaLineAround(const Vector3& landmark) const;

    Inject<world::CloudManager> _cloudManager;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::WorldMapAreaList> _worldMapAreaList;
    Inject<world::IWorldMapFreeQuestInfoGetter> _freeQuestInfoGetter;
    Inject<world::IWorldMapSelectObservable> _selectObservable;
    Inject<WorldActorPresenter> _worldActorPresenter;
    // The tie runs both ways, as the controller calls back through IWorldMapViewDelegate. Injected
    // fields allow such a circle, which constructor arguments couldn't.
    Inject<WorldMapViewController> _viewController;
    Inject<WorldMapInitializer> _worldMapInitializer;
    Inject<IWorldMapWireFrame> _wireFrame;
    Inject<ITutorialStoryPlayer> _tutorialStoryPlayer;
    Inject<ILandmarkMission> _landmarkMission;
    Inject<usecases::WorldMapUseCase> _worldMapUseCase;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<ui::ICommonConfirmDialogPlayer> _confirmDialogPlayer;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<ui::GameUIManager> _gameUIManager;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::UserManager> _userManager;
    Inject<data::MstLandmarks> _mstLandmarks;
    Inject<data::MstLandmarkClues> _mstLandmarkClues;
    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
    Inject<data::MstWorldMapSections> _mstWorldMapSections;
    Inject<data::MstConst> _mstConst;
};

}  // namespace game::screens
