/*
 * Prepares ships, dungeon markers and landmarks as they come onto the map, and records for each
 * what its label on the screen needs. Ships get their interface and are dropped from the list
 * again when they are destroyed. Dungeon markers are dressed once and sorted into up to three
 * lists by the kind of dungeon.
 */
#include "scenes/worldmap/MainWorldMapManager.h"

#include "platform/template/Template.h"
#include "screens/staging/ObjectMotionPresenter.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "usecases/map/HarvestFestivalGetter.h"
#include "world/map/DungeonController.h"
#include "world/map/LandmarkController.h"
#include "world/map/ShipController.h"
#include "world/map/WorldMapEventItemSymbolModel.h"

namespace game::scenes {

using world::ShipController;

static const ComponentType<MainWorldMapManager> s_mainWorldMapManager;

Ptr<world::WorldMapCameraController> MainWorldMapManager::WorldMapCameraController() const {
    return _sceneViewController->GetWorldMapCameraController();
}

// Ships

static Ptr<Transform> TopOf(const Ptr<ShipController>& ship) {
    // Falls back step by step: the top locator of the model, then the character point, then the
    // transform of the ship itself.
    if (const auto top = ship->ModelEffectTopLocator()) return top;
    const auto character = ship->CharacterPoint();
    return character ? character : ship->GetTransform();
}

void MainWorldMapManager::ShipInitialize(const world::ShipInitializerNotificationParam& param) {
    const auto ship = param.Controller;
    // The top is looked up when the getter is read, not now, because the character model may still
    // be absent at this point.
    _arkInformationCreationParams.push_back(
        {LazyGetter<Ptr<Transform>>([ship] { return TopOf(ship); }), param});
    ship->SetInterface(ShipController::MotionPresenterGetterType([ship]() -> Ptr<world::IMotionPresenter> {
                           const auto model = ship->CharacterModel();
                           if (!model) return nullptr;
                           return model->GetOrAddComponent<screens::CharacterMotionPresenter>();
                       }),
                       param.InitializeParam, _cloudMediator);
    // Without this, OnShipDestroy would not be called and the entry added above would outlive its
    // ship.
    ship->AddDestroyListener(this);
}

void MainWorldMapManager::OnShipDestroy(world::IShip& ship) {
    // The controller is cast to IShip before comparing, since the address of a base can differ
    // from that of the whole object. Each entry of that ship goes.
    std::erase_if(_arkInformationCreationParams, [&](const auto& entry) {
        const auto* controller = entry.shipParam.Controller.Get();
        return static_cast<const world::IShip*>(controller) == &ship;
    });
}

std::vector<screens::UILayoutArkInformationCreationParam> MainWorldMapManager::GetArkInformationCreate()
    const {
    return _arkInformationCreationParams;
}

// Markers

void MainWorldMapManager::DungeonInitialize(const world::DungeonInitializerNotificationParam& param) {
    const auto marker = param.Controller;
    const auto dungeon = param.InitializeParam.UserDungeon;
    // A marker turned away here stays uninitialized, so a later call that brings a dungeon can
    // still succeed.
    if (marker->IsInitialized() || !dungeon || dungeon->IsEmpty()) return;
    marker->SetUserDungeon(dungeon);
    marker->SetupVisual(dungeon, {_harvestFestivalGetter->GetEventItemModelName(*dungeon)},
                        _cloudManager->IsValidCloudView(marker->GetTransform()->Position()), _resourceSource);

    const screens::UILayoutDungeonViewModel label{marker, param};
    // The three tests are independent: a main dungeon that is also shared lands in two lists.
    if (dungeon->IsMainDungeon()) _layoutDungeonViewModels.push_back(label);
    if (dungeon->IsSearchQuest()) _layoutSearchQuestViewModels.push_back(label);
    if (dungeon->IsShareQuest) _layoutShareQuestViewModels.push_back(label);
    marker->SetUIPresenter(nullptr);
    // Set last; it makes a repeated call return early and keeps the labels from being listed
    // twice.
    marker->SetInitialized(true);
}

void MainWorldMapManager::LandmarkInitialize(const Ptr<world::LandmarkController>& landmark,
                                             const DateTimeOffset& limit) {
    _layoutLandmarkViewModels.push_back({this, landmark, limit});
}

}  // namespace game::scenes
