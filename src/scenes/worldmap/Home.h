/*
 * Declares the home scene, which joins the world map's managers with the home screen. StartScene
 * and DestroyScene frame its life; in between HomeWireFrame calls the public methods to refresh
 * the map, show labels and play results. The private methods mostly settle where the ship and the
 * camera are placed.
 */
#pragma once

#include "scenes/base/GameSceneBase.h"

namespace platform {
class Timeline;
template <class T>
class IFactory;
}  // namespace platform
namespace game::data {
class MstConst;
class MstMainDungeons;
class UserDungeons;
struct IGameSessionStore;
struct UserDungeon;
}  // namespace game::data
namespace game::remote {
struct IShipRepository;
}
namespace game::screens {
class HomeMapLabels;
class HomeViewController;
class WorldMapSceneViewController;
struct IHomeWaiter;
struct IWorldMapResultAndDiscoveryController;
struct IWorldMapWireFrame;
}  // namespace game::screens
namespace game::ui {
class RZUIViewController;
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
}  // namespace game::ui
namespace game::usecases {
class WorldMapUseCase;
}
namespace game::world {
class CloudManager;
class OtherShipsGetter;
class UserShipPosition;
class WorldMapAreaList;
class WorldMapManager;
}  // namespace game::world

namespace game::scenes {

// The map around the player's ship, with the home screen over it.
class Home final : public GameSceneBase {
public:
    // Posts the world's state first and then redraws ships, clouds and dungeons.
    Task<> GetAndUpdateWorldView();
    // Renews the other ships alone; clouds and dungeons stay as they are.
    Task<> GetAndUpdateOtherShips();
    void SetUpWorldMapIndicatorUI();
    // Plays one thing per call: a survey's result, else a duel's, else a discovery if the scene
    // wasn't entered from a battle. A result leaves the store once it has been played.
    Task<> PlayDiscoveryIfInGameResultExists(Ptr<ui::RZUIViewController> parent);
    void InitialWipe();  // the camera comes a little nearer

protected:
    std::string LoadSceneName() const override { return "Scenes/OutGame/Home"; }
    Task<> StartScene() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    void InitializeCamera();
    Task<> UpdateWorldView();
    bool IsSharing() const;
    void SetupCameraAndShipPosition();
    void BringShipIntoView();
    // The offset is added in the map's x and z, not in height.
    void PutCameraAndShip(const Vector3& place, Vector2 shipOffset);
    // True when a free place on the sea was found and the ship was put there.
    bool PutShipBesideLand(const Vector3& place);
    bool IsTaken(const Vector3& place) const;
    // Empty when there is no new main dungeon, or when the dungeon to start from has no marker on
    // the map.
    std::optional<Vector3> PlaceBeforeDiscovery() const;
    Task<> PushHomeView();
    // Runs beside StartScene and ends when the playing is reported as finished.
    Task<> HideMenusUntilPlayed();

    // Asked for by name as well as by type, like the timeline below, so the name has to match the
    // one it is bound under.
    Inject<Camera> _homeCamera{"HomeCamera"};
    Inject<ui::IUICameraProvider> _uiCameraProvider;
    Inject<screens::WorldMapSceneViewController> _worldMap;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::WorldMapAreaList> _worldMapAreaList;
    Inject<world::CloudManager> _cloudManager;
    Inject<world::UserShipPosition> _userShipPosition;
    Inject<remote::IShipRepository> _shipRepository;
    Inject<screens::IHomeWaiter> _homeWaiter;
    Inject<screens::IWorldMapResultAndDiscoveryController> _resultAndDiscovery;
    Inject<screens::IWorldMapWireFrame> _wireFrame;
    Inject<IFactory<screens::HomeViewController>> _homeViewControllerFactory;
    Inject<Timeline> _fromTitleTimeline{"FromTitleTimeline"};
    Inject<screens::HomeMapLabels> _labels;
    Inject<usecases::WorldMapUseCase> _worldMapUseCase;
    Inject<world::OtherShipsGetter> _otherShipsGetter;
    // Carries a battle's result across the change of scenes, until this scene has shown it.
    Inject<data::IGameSessionStore> _gameSessionStore;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstMainDungeons> _mstMainDungeons;
    Inject<data::MstConst> _mstConst;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

}  // namespace game::scenes
