/*
 * Declares the singleton that ties the map's areas, ships, dungeon markers, landmarks, clouds and
 * pictures together. Loading tasks fill its tables and the frame methods read them, so an entry
 * can be missing while a load is under way. Other code can reach it through the interfaces it
 * implements, and it reaches the rest of the game through the injected members at the end. The
 * base answers null for the camera and the initializers, and a derived class supplies them. Static
 * members carry pictures and the list of appeared dungeons from one visit to the next.
 */
#pragma once

#include "data/records/User.h"
#include "framework/core/Singleton.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector2Int.h"
#include "ui/common/UILayers.h"
#include "world/manager/IWorldMapRoot.h"
#include "world/manager/SetDungeonInfoExecutor.h"
#include "world/manager/SetupQuestResult.h"
#include "world/manager/UnderCloudObject.h"
#include "world/map/DungeonControllerCreator.h"
#include "world/map/EventSymbolController.h"
#include "world/map/IShipInitializer.h"
#include "world/map/IWorldMapLandmarkPresenter.h"
#include "world/map/IWorldMapPositionSearcher.h"
#include "world/map/OtherShipTracker.h"
#include "world/map/WorldMapCameraController.h"
#include "world/map/WorldMapScreenContracts.h"

namespace game {
class CodeBlockObserver;
}
namespace game::data {
class LotLandmarkInfo;
class MstDifficultyLevels;
class MstEventLandmarkSymbols;
class MstEventSummaries;
class MstFixedLocationQuests;
class MstLandmarks;
class MstLotWorldMapPositions;
class MstMainDungeons;
class MstWorldMapAreas;
class UserDungeons;
class UserFixedLocationQuestses;
struct CharacterVariant;
struct EventLandmarkSymbol;
struct FixedLocationQuest;
struct Landmark;
struct LotLandmark;
struct OtherShip;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::remote {
struct IShipDataStorage;
struct IShipRepository;
}  // namespace game::remote
namespace game::ui {
struct IDioramaResourceSource;
struct IGlobalResourceSource;
struct IWorldMapResourceSource;
}  // namespace game::ui

namespace game::world {

// These are only declared, since the class below holds them behind Ref, Ptr or Inject or takes
// them by pointer. A source file that calls into one of them has to include its header.
class ActionLogHolder;
class CloudCalculator;
class CloudChecker;
class CloudGetter;
class CloudManager;
class DungeonPositionTracker;
class LightEffectInfo;
class NewDifficultyCloudUpdateSequence;
class ShipController;
class UserShipMover;
class WorldMapAreaList;
class WorldMapDungeonPositionAdjuster;
class WorldMapNpcController;
class WorldMapPlaces;
struct IPlacementCreator;
struct IUserShipPositionGetter;
struct IUserShipTracker;
struct IWorldMapCurrentAreaUpdater;
struct IWorldMapQuestGrid;
struct IWorldMapQuestGridRegister;

// Which cells a pillar of light stands on.
struct IWorldMapLightpillarCloudMap {
    virtual ~IWorldMapLightpillarCloudMap() = default;
    // Both arguments are cell indices, as CloudCalculator makes them from a world x and z, and not
    // world coordinates.
    virtual bool IsLightpillarCloud(int w, int h) const = 0;
};

// The balloon of an event's symbol.
struct UILayoutEventSymbolViewModel {
    Ptr<EventSymbolController> Controller;
    std::string EventStatus;
    Ptr<IWorldMapCameraMediator> WorldMapCameraMediator;
};
struct IEventSymbolSource {
    virtual ~IEventSymbolSource() = default;
    virtual const std::vector<UILayoutEventSymbolViewModel>& GetEventSymbolViewModels() const = 0;
};

// Owns what is on the map and drives it frame by frame. Each group of operations has a source file of its
// own. The game's scene derives from it and says who has the camera and who dresses markers.
class WorldMapManager
    : public SingletonGO<WorldMapManager>,
      public Implements<IWorldMapCameraMediator, IWorldMapRoot, IWorldMapLightpillarCloudMap,
                        IOtherShipHolder, ILandmarkUIViewRegister, IWorldMapVisualizer, IEventSymbolSource> {
public:
    // Initialize searches the scene for this name before it creates the object, so a root placed
    // in the scene must bear exactly this name.
    static constexpr const char* RootObjName = "WorldMapRoot";
    static constexpr const char* FirstWorldMapAreaId = "Area_000_001";
    // Serves as the name of the marker's object, as the id of the record and as the key to read
    // that record back, so the three always agree.
    static constexpr const char* FreeQuestID = "FreeQuest";
    static SingletonPolicy Declare() {
        return SingletonPolicy().DenyCreate().NeedCreator().ResetOn("ExitWorldMap");
    }

    // They outlive the map: the latest pictures to share, and the dungeons whose markers have appeared.
    static inline Ref<Texture> TempShareCapture, DefaultFriendShareCapture;
    // A dungeon in this list is not set up again by UpdateUserDungeonsView. That method also drops
    // entries the player no longer has, so a dungeon that comes back later is set up anew.
    static inline std::vector<UserDungeonRef> AppearedUserDungeonList;

    // The start, in this order.
    void Initialize(Ptr<IPlacementCreator> placementCreator);
    // Needs the places and the camera that Initialize has prepared, and has to finish before
    // quests are put into the areas.
    Task<> GenerateObject();
    // Fills the empty ones of the two static pictures as its last step.
    Task<> PostInitialize(CodeBlockObserver& observer, CancellationToken token);

    void UpdateScene();
    void LateUpdateScene();
    // These three hooks do nothing here; a derived class overrides the ones it has a use for.
    virtual void OnGamePause() {}
    virtual void OnGameResume() {}
    virtual void OnUpdateGameSpeed() {}
    void SetGameSpeed(float speed) {}

    // With null, FreeQuestSetup still makes its marker and stores its record, but nothing dresses
    // the marker.
    virtual Ptr<IDungeonInitializer> QueryDungeonInitializer() { return nullptr; }
    virtual Ptr<IShipInitializer> QueryShipInitializer() { return nullptr; }  // needed before the first ship
    virtual Ptr<ILandmarkInitializer> QueryLandmarkInitializer() { return nullptr; }
    // Initialize, UpdateScene and the camera moves use the result without a check, so a derived
    // class must return a camera by the time Initialize runs. GetFrustumCullingInfo alone copes
    // with null and then gives no planes.
    Ptr<world::WorldMapCameraController> WorldMapCameraController() const override { return nullptr; }
    // Null until Initialize has found or created the root.
    Ptr<SceneObject> WorldMapRoot() const override { return _rootObj; }
    // Returns a copy, so a caller may keep it after the next frame has replaced the kept one. Pass
    // true for force when the camera has moved since the first call of the frame.
    FrustumCullingInfo GetFrustumCullingInfo(bool force) override;
    // Gathers a new list from the areas on each call, so keep the result instead of asking again
    // inside a loop.
    std::vector<Ptr<WorldMapNpcController>> GetAllNpc() const;

    // What stories show and hide.
    void SetActiveDungeon(const std::string& areaId, const std::string& dungeonId, bool isActive) override;
    void SetVisibleDungeons(bool isVisible, bool isIgnoreMainDungeon) override;
    // Areas know a main dungeon by its asset key and others by their id, so pass the key that
    // GetMainDungeonAssetKey would give. False means either that the marker is inactive or that
    // there is none.
    bool IsActiveDungeon(const std::string& dungeonId) const override;
    void SetVisibleWorldMapUI(bool isVisible) override;
    void SetVisibleCloud(bool isVisible) override;
    // Hiding stops the pillars and forgets them. Showing builds them afresh from the quests that
    // clouds hide at that moment, so the result can differ from what was there before.
    void SetVisibleLightpillar(bool isVisible) override;
    void SetVisibleOtherShips(bool isVisible) override;
    void SetVisibleUserShip(bool isVisible) override;
    void SetVisibleLotLandmarks(bool isVisible) override;

    // Ships.
    virtual Task<> ReInitializeShip();                      // a new one for the player
    Task<> UpdateOtherShips(CancellationToken token = {});  // as the newest records say
    void UpdateOtherShip(const data::OtherShip& otherShip);
    void RemoveOtherShip(const data::OtherShip& otherShip);  // it goes with the next update
    std::vector<Ptr<ShipController>> GetValidOtherShips() const override;
    void SetPosition(std::optional<Vector3> position);
    void StartMoveTo(const Vector3& target, float thresholdDistance = -1);

    // Symbols of events, and landmarks. Those that are drawn by lot come and go.
    Task<> UpdateEventSymbols();
    // Hands out the member itself and not a copy, so don't hold on to references or iterators into
    // it while the list may change.
    const std::vector<UILayoutEventSymbolViewModel>& GetEventSymbolViewModels() const override {
        return _eventSymbolViewModels;
    }
    Task<> UpdateLandmarks();
    Vector3 GetLandmarkPosition(const std::string& landmarkId) const;  // zero for one that isn't there
    // Afterwards ContainsLandmarkUIView is false for each landmark until it is registered again.
    void ClearAllLandmarkUIView() override { _landmarkPresenter.Clear(); }
    void RegisterLandmarkUIView(const Ptr<LandmarkController>& landmark,
                                const Ptr<IWorldMapLandmarkPresenter>& presenter) override;
    // Looks up the controller object and not the landmark's id, so a controller made anew for the
    // same landmark counts as unregistered.
    bool ContainsLandmarkUIView(const Ptr<LandmarkController>& landmark) const override {
        return _landmarkPresenter.Contains(landmark);
    }

    // Markers.
    using DungeonSelectedFunc =
        std::function<void(const Ptr<IWorldMapDungeonPresenter>&, const std::function<void()>& onCompleted)>;
    // Null when the area isn't there or has no marker for the dungeon, so check the result before
    // using it.
    Ptr<IWorldMapDungeonPresenter> GetDungeonPresenter(const data::UserDungeon& userDungeon) const;
    // Needs a presenter that still has its record, because the area and the key are read from it.
    // When the area isn't found nothing is removed, not even from the quest grid.
    virtual void DestroyDungeonPresenter(const Ptr<IWorldMapDungeonPresenter>& dungeonPresenter);
    // Empty when the area isn't there. The search starts from the place stored in baseDungeon,
    // whether or not it has a marker.
    std::vector<SearchCloudSubset> SearchSurroundCloudGrid(const std::string& areaId,
                                                           const std::string& sectionId,
                                                           const data::UserDungeon& baseDungeon, int gridNumW,
                                                           int gridNumH) const;
    Task<> UpdateUserDungeonsView(CancellationToken token = {});  // as the player's dungeons come and go
    // Handles main dungeons in event areas whose markers already exist and are clear of clouds.
    // UpdateUserDungeonsView handles the dungeons that are not main ones.
    Task<> UpdateEventDungeonsView(CancellationToken token = {});
    // Takes its own copy of the record, because the task can go on after the caller's record is
    // gone.
    virtual Task<> PlayDisappearDungeon(data::UserDungeon userDungeon, bool immediate = false);
    // Starts the disappearing of those records that are marked for it and returns at once, so they
    // play together and the caller can't wait for the end.
    void PlayDisappearDungeons(const std::vector<data::UserDungeon>& userDungeons, bool immediate = false);
    // Searches the box of one cloud grid and groups what it finds by area. The Area field of an
    // entry repeats its key.
    HashMap<Ptr<WorldMapAreaController>, UnderCloudObject> FindUnderCloudObjects(
        const CloudGrid& cloudGrid) const;
    // Null until FreeQuestSetup has run once.
    Ptr<IWorldMapDungeonPresenter> FreeQuestPresenter() const;

    // Pillars of light stand over quests that clouds still hide.
    void CreateLightpillar();
    // For use after clouds have opened: it removes the pillars whose own cell has no valid cloud
    // left and keeps the rest.
    void StopNoUnderCloudLightpillar();
    // Takes the id of a player's dungeon, while pillars are stored by fixed quest id. The player's
    // quest records give the way from one to the other.
    void StopLightpillar(const std::string& userDungeonId);
    void AllStopLightpillar();
    bool IsLightpillarCloud(int w, int h) const override;

    // The selection frames the dungeon first.
    void SelectedDungeon(Ptr<IWorldMapDungeonPresenter> dungeonPresenter, float delay,
                         std::function<void()> onCompleted);
    // Empty until somebody assigns it, and calling an empty std::function throws, so check it
    // first.
    std::function<Task<>(std::string eventId)> EventPortalSelected;  // for whoever shows portals
    // Holds one function, so a later call replaces the earlier one. It is read after the camera
    // has arrived, which means a function set during the move still gets the selection.
    void SetDungeonSelected(DungeonSelectedFunc dungeonSelected) {
        _dungeonSelected = std::move(dungeonSelected);
    }
    // The caller owns the handle that TapPinPlayer returns and has to keep it for as long as the
    // request should hold.
    [[nodiscard]] AutoReleaseHandle ShowTapPin(const Vector3& position, EnumElementType element);
    [[nodiscard]] AutoReleaseHandle HideTapPin();

    // Pictures.
    [[nodiscard]] AutoReleaseHandle HideDungeonsForCapture(const Ptr<IWorldMapDungeonPresenter>& keptDungeon);
    // Replaces the picture of the selected dungeon, with other markers and the ships hidden while
    // it is taken.
    void UpdateDungeonScreenshot(const Ptr<IWorldMapDungeonPresenter>& dungeonPresenter);
    // An empty record gives two blank textures instead of null ones, so callers needn't check for
    // null in that case.
    std::pair<Ref<Texture>, Ref<Texture>> SetResult(const data::UserDungeon& userDungeon);  // plain, to share
    // Empties the selected picture by moving it. Calling it again without a new screenshot moves
    // that emptiness along and clears the battle picture as well.
    void MoveDungeonCaptureToBattle();
    // Null before the first screenshot and again once the picture was moved or disposed of. The
    // reference follows the member, so copy the Ref to keep a certain picture.
    const Ref<Texture>& SelectedDungeonCapture() const { return selectedDungeonCapture; }
    const Ref<Texture>& SelectedDungeonCaptureForBattle() const { return selectedDungeonCaptureForBattle; }
    // Lets go of a picture if it is one of the two held here, and ignores other textures.
    void DisposeCapture(const Ptr<Texture>& texture);
    // Leaves the default friend picture alone. PostInitialize takes a new temporary one when it
    // next finds this empty.
    static void DisposeTempShareCapture() { TempShareCapture = nullptr; }

    void MoveCameraToPosition(const Vector3& position, std::optional<EasingType> easing = {});
    // Ends when the given seconds have passed.
    Task<> PlayCameraMoveDungeon(Vector3 position, float seconds);
    // Finishes at once when the dungeon has no marker, without moving the camera.
    Task<> PlayCameraMoveDungeon(data::UserDungeon userDungeon, float seconds);
    // Without a marker the camera goes to the place stored in the record, and for an empty record
    // it stays where it is.
    void MoveCameraToDungeonImmediate(const data::UserDungeon& userDungeon);
    void MoveCameraToPositionImmediate(const Vector3& position);
    void MoveCameraToShipImmediate();

    // Brings dungeons of the player onto the map, each with its place and its clouds.
    Task<> InitializeQuestAll(CodeBlockObserver& observer, CancellationToken token);
    Task<SetupQuestResult> SetupQuestForInitializeAndAdjustPosition(UserDungeonRef userDungeon,
                                                                    Ref<ISetDungeonInfoExecutor> executor,
                                                                    CancellationToken token);
    Task<SetupQuestResult> SetupQuestForDiscovery(UserDungeonRef userDungeon, CancellationToken token);
    Task<SetupQuestResult> SetupQuestForRemember(UserDungeonRef userDungeon, CancellationToken token);
    Task<SetupQuestResult> SetupTutorialPopupQuest(UserDungeonRef userDungeon, CancellationToken token) {
        return SetupQuestForRemember(std::move(userDungeon), std::move(token));
    }
    void AdjustDungeonPosition(std::vector<UserDungeonRef> userDungeons, const CancellationToken& token);
    void HideQuestUnderCloud();
    Vector3 SearchPopupQuestPosition(const Ptr<DungeonController>& dungeonController) const;

protected:
    void OnDestroyed() override;

private:
    Task<> InitializeAreas();
    void UpdateNearCamera();

    void RemoveShip();
    Ptr<ShipController> CreateShipObject(const std::optional<data::CharacterVariant>& variant,
                                         const Vector3& position);
    Task<> PutOnBoard(Ptr<ShipController> ship, std::optional<data::CharacterVariant> variant);
    static void LaunchShip(const Ptr<ShipController>& ship);
    Task<> InitializeOtherShips();
    void ClearAllOtherShips();
    Task<> LoadOtherShip(data::OtherShip record, bool followsLog, CancellationToken token);
    void SetupActionLog(const std::string& userId, const Ptr<ShipController>& ship);
    void SetupActionLogOtherShips();

    std::optional<WorldMapEventAreaSymbolModel> NewSymbolModel(const data::EventLandmarkSymbol& symbol) const;
    Task<> CreateEventSymbols(std::vector<WorldMapEventAreaSymbolModel> models);
    Task<Ptr<EventSymbolController>> CreateEventSymbol(std::string id, std::string assetKey,
                                                       Vector3 centerPosition);
    Task<> InitializeLandmark();
    std::vector<Ptr<LandmarkController>> FixedLandmarks() const;
    void UpdateFixedLandmarks();
    void UpdateFixedLandmark(const Ptr<LandmarkController>& landmark);
    void CreateLandmarkUIViewIfNecessary(const Ptr<LandmarkController>& landmark, const data::Landmark& row);
    Task<> UpdateLotLandmarks();
    Task<> UpdateLotLandmark(data::LotLandmark lot);
    void RemoveLotLandmark(const std::string& landmarkId);
    Task<Ptr<LandmarkController>> CreateLandmark(data::Landmark row, Vector3 position);
    void UpdateLandmarkUILimit();
    void UpdateLandmarkUIPosition();

    std::string GetMainDungeonAssetKey(const data::UserDungeon& userDungeon) const;
    void FreeQuestSetup();
    void PlayLightpillarWithLimit(const data::FixedLocationQuest& quest);
    bool IsHiddenForNow(const data::FixedLocationQuest& quest) const;
    std::string GetLightPillarName(int difficultyLevel) const;
    Task<> FrameDungeon(Ptr<IWorldMapDungeonPresenter> dungeonPresenter, float delay,
                        std::function<void()> onCompleted);
    Ref<Texture> Capture(const Vector3& position, CaptureType type) const;

    Task<SetupQuestResult> SetupQuest(UserDungeonRef userDungeon, bool isNeedSetDungeonInfo,
                                      Ref<ISetDungeonInfoExecutor> executor, CancellationToken token);
    Task<SetupQuestResult> SetupQuestForInitialize(UserDungeonRef userDungeon,
                                                   Ref<ISetDungeonInfoExecutor> executor,
                                                   CancellationToken token);
    Task<SetupQuestResult> SetupQuestApart(UserDungeonRef userDungeon, bool isNeedSetDungeonInfo,
                                           CancellationToken token);
    Task<UserDungeonRef> PostSetDungeonInfo(UserDungeonRef userDungeon, Ref<ISetDungeonInfoExecutor> executor,
                                            std::vector<data::UserCloud> userClouds, CancellationToken token);
    Ptr<WorldMapAreaController> PlaceQuest(data::UserDungeon& userDungeon,
                                           const Ptr<WorldMapAreaController>& area);
    Task<CloudList> OpenMainDungeonClouds(std::string mainDungeonId, CancellationToken token);
    void AssignAreas(std::vector<UserDungeonRef>& userDungeons);
    UserDungeonRef Store(const data::UserDungeon& userDungeon);
    Task<> SetupAll(std::vector<UserDungeonRef> userDungeons, CancellationToken token);
    Task<> SetupPending(UserDungeonRef userDungeon, Ref<ISetDungeonInfoExecutor> executor,
                        std::shared_ptr<std::vector<std::string>> pending, CancellationToken token);

    struct Lightpillar {
        // The cell in the cloud grid, used to ask whether a cloud still covers the pillar and to
        // work out its world place again.
        Vector2Int cloudPos;
        Ref<LightEffectInfo> info;
    };
    // Stored by the id of the fixed location quest, which keeps it to one pillar per quest. A
    // tutorial pillar can sit here under a key of its own until CreateLightpillar takes it out.
    HashMap<std::string, Lightpillar> _lightpillarDic;
    // The first is filled by UpdateDungeonScreenshot. The second gets it by a move, so one picture
    // is not held in both.
    Ref<Texture> selectedDungeonCapture, selectedDungeonCaptureForBattle;
    // HideDungeonsForCapture searches below this object, so a marker or ship placed elsewhere
    // would stay in the pictures.
    Ptr<SceneObject> _rootObj;
    FrustumCullingInfo _cullingParam;  // of a frame
    // Starts at -1, which no frame count equals, so the first call fills the planes.
    int64_t _cullingParamCacheFrameCount = -1;
    // Also tells FreeQuestSetup that its work is done.
    Ptr<DungeonController> _freeQuestPresenter;
    DungeonSelectedFunc _dungeonSelected;

    Ptr<IPlacementCreator> _placementCreator;
    // Can be null, so the frame methods check it before each use.
    Ptr<ShipController> _shipController;
    // The camera's scroll callback checks this, since scrolling can be reported while there is no
    // mover.
    Ref<UserShipMover> _userShipMover;
    // By their players' ids, as the next two.
    HashMap<std::string, Ptr<ShipController>> _otherShipControllers;
    HashMap<std::string, data::OtherShip> _clonedOtherShips;
    HashMap<std::string, Ref<ActionLogHolder>> _actionLogHolders;
    // Null until GenerateObject has finished loading the areas.
    Ref<DungeonPositionTracker> _dungeonPositionGetter;
    // Made in Initialize and let go in OnDestroyed.
    Ref<WorldMapPlaces> _places;

    std::vector<UILayoutEventSymbolViewModel> _eventSymbolViewModels;
    HashMap<std::string, Ptr<LandmarkController>> _lotLandmarks;  // by landmark id; none while one is made
    HashMap<Ptr<LandmarkController>, Ptr<IWorldMapLandmarkPresenter>> _landmarkPresenter;
    float _elapsedLandmarkLimitUpdateTime = 0;

    // Asked for by name, because the type SceneObject alone doesn't say which object is meant.
    Inject<SceneObject> _worldCanvasContentParent{"WorldCanvasContentRoot"};
    Inject<IUserShipPositionGetter> _userShipPositionGetter;
    Inject<IUserShipTracker> _userShipTracker;
    Inject<remote::IShipRepository> _shipRepository;
    Inject<remote::IShipDataStorage> _shipDataStorage;
    Inject<ui::IDioramaResourceSource> DioramaResourceSource;
    Inject<IWorldMapObjectCollection> WorldMapObjectCollection;
    Inject<data::UserDungeons> _userDungeons;
    Inject<net::ITimeProvider> TimeProvider;
    // FrameDungeon holds a guard from this until its task ends.
    Inject<ui::ITapGuard> _tapGuard;
    Inject<IWorldMapQuestGrid> _worldMapQuestGrid;
    // Has to be told about a marker before the area removes it.
    Inject<IWorldMapQuestGridRegister> WorldMapQuestGridRegister;
    // The type is written with its namespace because the member has the same name. Inside this
    // class the plain name means the member, and this holds for the similar declarations below.
    Inject<world::WorldMapDungeonPositionAdjuster> WorldMapDungeonPositionAdjuster;
    Inject<IPopUpDungeonSearchGetter> _popUpDungeonSearchGetter;
    Inject<IShareDungeonViewCreator> ShareDungeonUICreator;
    Inject<ui::IWorldMapResourceSource> WorldMapResourceSource;
    Inject<ui::IGlobalResourceSource> GlobalResourceSource;
    Inject<ITapPinPlayer> TapPinPlayer;
    Inject<world::CloudManager> CloudManager;
    Inject<world::CloudGetter> CloudGetter;
    Inject<world::CloudChecker> CloudChecker;
    // Converts one coordinate at a time, a world x or z into a cell index and back.
    Inject<world::CloudCalculator> CloudCalculator;
    Inject<world::NewDifficultyCloudUpdateSequence> NewDifficultyCloudUpdateSequence;
    // Loops over its controller map check each controller for null; keep that check in new loops.
    Inject<world::WorldMapAreaList> WorldMapAreaList;
    Inject<IDungeonControllerCreator> DungeonControllerCreator;
    Inject<IWorldMapCaptureController> WorldMapCaptureController;
    Inject<remote::SetDungeonInfoRemoteLogic> SetDungeonInfoRemoteLogic;
    // Tells what the player has cleared, while MstFixedLocationQuests tells where a quest lies,
    // when it runs and which quest comes before it.
    Inject<data::UserFixedLocationQuestses> UserFixedLocationQuests;
    Inject<IInitializeWaiter> InitializeWaiter;
    Inject<IWorldMapCurrentAreaUpdater> WorldMapCurrentAreaUpdater;
    Inject<IWorldMapCameraMoveRestriction> CameraMoveRestriction;
    Inject<data::MstFixedLocationQuests> MstFixedLocationQuests;
    Inject<data::LotLandmarkInfo> LotLandmarkInfoGetter;
    Inject<data::MstEventLandmarkSymbols> MstEventLandmarkSymbols;
    Inject<data::MstEventSummaries> MstEventSummaries;
    Inject<data::MstLandmarks> MstLandmarks;
    Inject<data::MstLotWorldMapPositions> MstLotWorldMapPositions;
    Inject<data::MstWorldMapAreas> MstWorldMapAreas;
    Inject<data::MstConst> MstConst;
    // Gives the pillar's effect for a difficulty level.
    Inject<data::MstDifficultyLevels> MstDifficultyLevels;
    // Gives the asset key under which an area keeps the marker of a main dungeon.
    Inject<data::MstMainDungeons> MstMainDungeons;
};

}  // namespace game::world
