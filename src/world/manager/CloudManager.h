#pragma once

#include <span>

#include "assets/loader/ResourceContent.h"
#include "data/records/User.h"
#include "framework/async/Cancellation.h"
#include "framework/pooling/CachedLinkedList.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "world/map/CloudController.h"
#include "world/map/IWorldMapCloudMediator.h"

namespace game::data {
class MstMainDungeons;
class MstRestrictClouds;
class UserDungeons;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}

namespace game::world {

class CloudCalculator;
class CloudChecker;
class CloudGetter;
class CloudManipulator;
class RestrictCloudBoundsGetter;
class WorldMapManager;
struct INavMeshSurfaces;
struct IUserShipPositionGetter;
struct IWorldMapCameraMediator;
struct IWorldMapDungeonPresenter;

// Owns the clouds over the sea: an object for each cell that is covered, with a model while it is near the
// camera. Opens them as the player gets on, covers them again, and keeps ships out of them.
class CloudManager : public CancellationComponent,
                     public Implements<IWorldMapCloudMediator, ICloudValidator> {
public:
    using DungeonViews = HashMap<std::string, Ptr<IWorldMapDungeonPresenter>>;  // by main dungeon

    // The two halves of the start. The first one is for the player's first visit, and for the way from the
    // title, where the navigation meshes don't exist yet.
    virtual Task<> InitializeFromLoginData(bool isFirst, bool fromTitle);
    Task<> InitializeFromWorldInfoData();
    void SetUserDifficultyLevel(int level);

    void UpdateScene();  // once a frame
    virtual void OnGamePause() {}
    virtual void OnGameResume() {}
    virtual void OnUpdateGameSpeed() {}
    void SetGameSpeed(float speed) {}
    void InvalidUpdate() {}

    // Whether a cloud is there to be seen; IsValidCloud asks the player's data instead.
    bool IsValidCloudView(const Vector3& position) const override {
        return IsValidCloudView(position.x, position.z);
    }
    bool IsValidCloudView(float x, float z) const;
    bool IsValidCloudViewByIndex(int w, int h) const;
    bool IsValidCloud(const Vector3& position) const;
    bool IsValidCountByIndex(int w, int h) const;
    float GetYOffsetOnCloud() const;  // where things stand on top of it
    Bounds GetShowArea() const override;
    const CloudCells& CloudMap() const override { return _cloudMap; }
    Sequence<Ptr<CloudController>> GetCloudEnumerator() const override;
    void SetShowCloud(bool isShow) override;
    void SetCloudOpen(bool isOpen) { _openFlag = isOpen; }
    bool PlayCloudOpen() const { return _openFlag; }
    Ptr<world::CloudChecker> CloudChecker() const { return _cloudChecker; }

    // Opening and covering. What is opened shows it first, and counts as open once it is gone.
    Task<> InvalidCloud(Ptr<CloudController> cloud, bool isHideAnim);
    void InvalidCloud(const Vector3& position, bool isHideAnim);
    Ptr<CloudController> ForceInValidUpdate(float x, float z);  // none when it was open
    void ValidCloud(const Ptr<CloudController>& cloud);
    void ValidRestrictCloud(const Ptr<CloudController>& cloud);
    Task<> ForceValidUpdateByIndex(int w, int h);
    // Only in the player's data.
    void SelectCloudOpen(const Vector3& position);
    void RegisterOpenClouds(const CloudList& clouds);
    static std::vector<data::UserCloud> GetHiddenCloud();  // all that are open there

    Task<> HideCloudFirstPosition();  // around the ship, and on to the first dungeon
    Task<DungeonViews> HideCloudUpperMainDungeon();
    Task<bool> HideCloudToPath(DungeonViews views, CancellationToken token);  // whether there was one
    Task<CloudList> CollectCloud(Vector3 startPos, Vector3 endPos, std::vector<Vector3> locatorList,
                                 bool path, CancellationToken token) override;
    Task<CloudList> CollectCloudOnPath(Vector3 startPos, Vector3 endPos);
    // Follows the seasons of the closed parts of the sea.
    Task<> UpdateRestrictClouds(bool ifNecessaryBuildNavMesh, CancellationToken token);

    // The meshes that ships sail on.
    Task<> BuildNavMesh();
    Task<> UpdateNavMeshDataWhenInValidCloud() {
        return UpdateNavMeshDataWhenInValidCloud(GetCancellationToken());
    }
    Task<> UpdateNavMeshDataWhenInValidCloud(CancellationToken token);
    Task<> UpdateOpenCloudNavMesh(CloudList clouds, CancellationToken token);  // before they have gone

    // Places at the edge of the open sea.
    std::vector<Vector3> GetCloudCentersInRect(const Vector3& center, float width, float height,
                                               bool isValidCloud = true) const override;
    bool ReachablePositionCheck(int w, int h) const;  // a neighbour is open
    std::vector<Vector3> LotteryCloudPositionList(const Vector3& searchPos, float minSearchLength,
                                                  float maxSearchLength, bool isValid) const override;
    std::optional<Vector3> LotteryCloudPosition(const Vector3& searchCenterPos, float minSearchLength,
                                                float maxSearchLength, bool isValid) const override;
    std::optional<Vector3> GetNearestCloudFromOpenedCloud(const Vector3& target) const;

protected:
    void OnDestroyed() override;

private:
    using ModelContent = assets::ResourceContentRef<SceneObject>;
    struct ModelKind {  // of one type of cloud
        ModelContent content;
        std::vector<Ptr<SceneObject>> pool;
    };

    void FindRoots();
    Task<> LoadModels();
    void FillPools();
    Task<ModelContent> LoadTemplate();
    Task<> GenerateCloudObject(ModelContent cloudTemplate);
    Ptr<CloudController> CreateCloudAt(const assets::ResourceContent<SceneObject>& cloudTemplate, int w,
                                       int h);
    Ptr<CloudController> CreateCloudCollider(const assets::ResourceContent<SceneObject>& cloudTemplate,
                                             const Vector3& position, EnumCloudType type);
    void ChangeCloudType(const Ptr<CloudController>& cloud, EnumCloudType type);
    void BindModelEvents(CloudController& cloud, EnumCloudType type);

    ModelKind& KindOf(EnumCloudType type) {
        return type == EnumCloudType::Restrict ? _restrictModels : _normalModels;
    }
    Ptr<SceneObject> CreateModelEvent(const Ptr<CloudController>& cloud, EnumCloudType type);
    void RemoveModelEvent(const Ptr<SceneObject>& model, EnumCloudType type);
    Ptr<SceneObject> GetModel(EnumCloudType type);
    void AddModelPool(EnumCloudType type);
    void AddModelPool(const Ptr<SceneObject>& model, EnumCloudType type);
    Ptr<SceneObject> InstantiateCloudModel(EnumCloudType type);

    void CurrentPosUpdate();
    void ShowUpdate();
    Ptr<CloudController> FindCloud(int w, int h) const;
    CloudList CloudsAt(const Vector3& position) const;  // the covered cell there
    CloudList CloudsOfAreas(const std::vector<std::string>& areaIds) const;
    void OpenAll(const CloudList& clouds);
    Task<bool> HideRestrictClouds();
    Task<bool> ShowRestrictClouds();
    std::vector<Vector3> EdgeCells(const Vector3& center, float halfWidth, float halfHeight,
                                   bool isValid) const;

    CloudCells _cloudMap;
    CachedLinkedList<Ptr<CloudController>> _showControllerList;  // the one that was shown last comes first
    ModelKind _normalModels, _restrictModels;
    Vector3 _currentPos;  // what the camera looks at
    Ptr<SceneObject> _worldMapRootObj, _cloudRootObj;
    bool _openFlag = false;

    Inject<WorldMapManager> _worldMapManager{Optional};
    Inject<IUserShipPositionGetter> _shipPositionGetter;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstMainDungeons> _mstMainDungeons;
    Inject<INavMeshSurfaces> _navMeshSurfaces;
    Inject<RestrictCloudBoundsGetter> _restrictCloudBoundsGetter;
    Inject<CloudCalculator> _cloudCalculator;
    Inject<world::CloudChecker> _cloudChecker;
    Inject<world::CloudManipulator> CloudManipulator;
    Inject<world::CloudGetter> CloudGetter;
    Inject<IWorldMapCameraMediator> WorldMapCameraMediator{Optional};
    Inject<data::MstRestrictClouds> MstRestrictClouds;
    Inject<net::ITimeProvider> TimeProvider;
};

}  // namespace game::world
