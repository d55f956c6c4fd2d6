#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/survey/WorldMapEnemyEventParam.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::data {
class UserDungeons;
}
namespace game::ui {
struct ITapGuard;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class WorldMapEnemyEventUseCase;
}
namespace game::world {
class DungeonController;
class WorldMapCameraController;
class WorldMapDungeonPositionAdjuster;
class WorldMapInputController;
class WorldMapManager;
struct IWorldMapQuestGrid;
struct IWorldMapQuestGridRegister;
}  // namespace game::world

// Somebody who was tapped on the sea shows where his quest is.
namespace game::screens {

struct IWorldMapEnemyEventViewDelegate {
    virtual ~IWorldMapEnemyEventViewDelegate() = default;
    virtual void OnInitialize() = 0;
};

// Keeps the player's hands from the map, and has the steps of which such an event is made.
class WorldMapEnemyEventViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        WorldMapEnemyEventParam EnemyEventParam;
    };

    const Ptr<world::QuestDiscovererController>& CurrentQuestDiscoverer() const {
        return _args->EnemyEventParam.QuestDiscoverer;
    }
    void EndScene() const;

    Task<> PlayZoomCamera();
    Task<> PlayFlowCamera();  // to him; it follows him from then on
    void DisposeCamera();     // as it was before
    Task<> PlayJump();
    Task<> PlayRunToDungeon();  // as near as he gets in a few seconds
    Task<> PlayPreChangeDungeon();
    Task<> PlayDiscovery();  // the marker appears in his place
    void PlayRandomMove();
    void StopRandomMove();

protected:
    Task<> ViewDidLoad() override;
    void ViewDidUnload() override;

private:
    Ptr<world::WorldMapCameraController> Camera() const;
    CancellationToken Token() { return ViewToken(); }

    Inject<Args> _args;
    Inject<IWorldMapEnemyEventViewDelegate> _viewDelegate;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::WorldMapInputController> _inputController;
    Inject<ui::ITapGuard> _tapGuard;
    AutoReleaseHandle _taps, _input, _fov, _target;
};

// An ordinary quest has its marker already, which comes to lie where he has stopped. A dependent one gets its
// marker from the server's answer.
class WorldMapEnemyEventPresenter final : public Object, public Implements<IWorldMapEnemyEventViewDelegate> {
public:
    void OnInitialize() override;

private:
    Task<> Play();
    Task<> DoPopupSequence();
    Task<> DoDependentPopupQuestPopupSequence();
    Task<> Approach();  // a character runs to the place, an ornament vanishes
    Task<> ZoomAndVanish();

    void DecideDungeonPosition();
    Task<> PostPopupQuestPosition();
    Task<> PostDependentPopupQuestInfo();
    void CreateDependentPopupQuest();
    void MakeRoom(const Ptr<world::DungeonController>& marker);  // others there move aside
    Ptr<world::DungeonController> Marker() const;

    Inject<WorldMapEnemyEventViewController> _viewController;
    Inject<usecases::WorldMapEnemyEventUseCase> _useCase;
    Inject<data::UserDungeons> _userDungeons;
    Inject<world::IWorldMapQuestGrid> _questGrid;
    Inject<world::IWorldMapQuestGridRegister> _questGridRegister;
    Inject<world::WorldMapDungeonPositionAdjuster> _positionAdjuster;
    Inject<ui::IUILoading> _uiLoading;
};

}  // namespace game::screens
