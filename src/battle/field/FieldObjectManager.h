#pragma once

#include "assets/loader/ResourceContent.h"
#include "battle/ai/TargetSearchServiceHelper.h"
#include "battle/field/FieldObject.h"
#include "battle/field/HideGroups.h"
#include "battle/mapgen/MapManager.h"
#include "framework/collections/SequencedDictionary.h"
#include "platform/container/Inject.h"

namespace game::battle {

class FieldBreakableController;
class FieldItemController;
class GameClearItemController;
struct IndividualSetting;
struct IInGameFxPreLoader;
struct InstallationFieldObject;

struct FieldObjectInitializerNotificationParam {
    Ptr<FieldObjectController> Controller;
    FieldObjectInitializeParam InitializeParam;
};

// Equips an object with what the battle's scene knows, initialises it, and tells that it is ready.
struct IFieldObjectInitializer {
    virtual ~IFieldObjectInitializer() = default;
    virtual Task<> FieldObjectInitialize(FieldObjectInitializerNotificationParam param) = 0;
};

// How an object comes to the floor.
struct FieldObjectCreateParam {
    using SetupFunction = std::function<Task<>(Ptr<FieldObjectController>)>;

    FieldObjectType ObjectType = FieldObjectType::None;
    Ptr<SceneObject> Object;
    std::optional<Vector3> Position;  // absent: where it is
    std::optional<Quaternion> Rotation;
    float Range = 3;                                         // times the object's own scale
    std::shared_ptr<const mapgen::FieldObject> FieldObject;  // what it was laid out from; may be none
    SetupFunction PreSetup, Setup;                           // before and after it is initialised
};

// All objects on the battle's floor, in the order in which they came: those that the floor brings, and those
// that its plan lists. The in-game manager steps it through each frame; the map manager takes it as a source
// of changes. The battle's scene has a kind of its own, which initialises the objects.
class FieldObjectManager
    : public SingletonGO<FieldObjectManager>,
      public Implements<ITargetSearchServiceMediator, IUpdateNavMesh, IHideObjectCollection> {
public:
    using ControllerPair = std::pair<std::string, Ptr<FieldObjectController>>;
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot").ResetOn("ExitInGame"); }

    // At the battle's start, in this order.
    void SetInterface(Ptr<IBattleCameraMediator> battleCameraMediator) {
        _battleCameraMediator = std::move(battleCameraMediator);
    }
    Task<> Initialize(GeneratedInfo generatedInfo);
    void InitializeAfterFixedMap() { SetupGroupHideController(); }
    Task<> PostInitialize();

    void UpdateScene();
    void PostUpdateScene();
    void LateUpdateScene();
    virtual void OnGamePause() {}
    virtual void OnGameResume() {}
    virtual void OnUpdateGameSpeed() {}

    Event<const FieldObjectInitializerNotificationParam&>& OnInitializedFieldObject() {
        return _onInitializedFieldObject;
    }
    const Ptr<IBattleCameraMediator>& BattleCameraMediator() const { return _battleCameraMediator; }

    // Objects that come during the battle, too. The object gets the controller when it has none.
    template <class T>
    Task<Ptr<T>> CreateController(FieldObjectCreateParam param) {
        SetupObject(param);
        const auto controller = param.Object->GetOrAddComponent<T>();
        if (param.PreSetup) co_await param.PreSetup(controller);
        co_await SetupController(controller, std::move(param), true);
        co_return controller;
    }
    virtual void SetupObject(const FieldObjectCreateParam& param);
    // It may be inactive until it is ready.
    virtual Task<> SetupController(Ptr<FieldObjectController> controller, FieldObjectCreateParam param,
                                   bool setupInactive);
    // False when the id is taken. From now on its changes count.
    bool AddController(const std::string& id, const Ptr<FieldObjectController>& controller);

    CachedLinkedListEnumeratorGetter<ControllerPair> CachedEnumerateObject(bool includeNull = false) const;
    // These append to the list.
    void GetObjectList(std::vector<Ptr<FieldObjectController>>& list, bool includeNull = false) const;
    void GetTargetList(std::vector<Ptr<ITarget>>& list, TargetCandidateFlag flag,
                       bool includeNull = false) const;
    void GetMatchLabelList(std::vector<Ptr<FieldObjectController>>& list,
                           const data::ObjectLabelParam& labels) const;

    Ptr<ITargetSearchServiceMediator> QuerySearchService() { return this; }
    void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                const TargetSearchParam& param, float ownRadius) override {
        _searchServiceHelper.Search(results, ownInfo, param, ownRadius);
    }

    // While somebody holds a handle, nothing on the floor stands in anybody's way, or cuts into the mesh.
    [[nodiscard]] AutoReleaseHandle AutoReleaseDisableObstacle();
    [[nodiscard]] AutoReleaseHandle AutoReleaseDisableObstacleCarving();
    int64_t UpdateDynamicNavMeshCounter() const override { return _updateDynamicNavMeshCounter; }

    void RemoveInvalidOrDiscoveredHideObject() override;
    void GetHideObjects(std::vector<Ptr<IHideObjectController>>& hides) override;
    Ptr<HideObjectController> SetupAndRegisterHideObjectController(
        Ptr<IHideStatusUpdateDelegate> statusUpdateDelegate, const Ptr<SceneObject>& object,
        const HideValueObject& hideValueObject);

    // At most so many of each effect.
    Task<> PreloadFieldObjectFx(int maxCount);

protected:
    using Model = assets::ResourceContentRef<SceneObject>;

    virtual Ptr<IFieldObjectInitializer> QueryFieldObjectInitializer() { return nullptr; }
    virtual Task<> GenerateFromGeneratedParam(GeneratedInfo generatedInfo);
    // With a parent, the object lies there as it lay before.
    virtual Task<Ptr<FieldItemController>> CreateFieldObject_Coin(
        FieldObjectCreateParam param, Ptr<SceneObject> parent,
        std::shared_ptr<const IndividualSetting> setting);
    virtual Task<Ptr<FieldBreakableController>> CreateFieldObject_Breakable(FieldObjectCreateParam param,
                                                                            Ptr<SceneObject> parent);
    virtual void CreateFieldObject_Decoration(const FieldObjectCreateParam& param) { SetupObject(param); }
    virtual Task<Ptr<GameClearItemController>> CreateFieldObject_GameClearItem(FieldObjectCreateParam param);

    virtual int64_t GenerateId() { return ++_generateIdCounter; }
    virtual void OnDestroyController(const Ptr<FieldObjectController>& controller) {}
    virtual void OnUpdateDynamicNavMesh(const Ptr<FieldObjectController>& controller) {
        ++_updateDynamicNavMeshCounter;
    }
    virtual void OnUpdateController() { _isDirtyController = true; }

    Event<const FieldObjectInitializerNotificationParam&> _onInitializedFieldObject;
    Inject<IHideStatusChecker> _hideStatusChecker{Optional};
    Inject<IInGameFxPreLoader> _inGameFxPreLoader{Optional};

private:
    // The models of a floor by their addresses; none for one that can't be loaded.
    using Models = HashMap<std::string, Model>;
    class Layout;

    Task<Models> LoadModels(std::shared_ptr<const Installations> installations);
    Task<> CreateGroupBreakable(FieldObjectCreateParam param, Ptr<SceneObject> group,
                                HideValueObject hideValueObject);

    void SetupGroupHideController();
    void UpdateHideObjectControllers();
    std::shared_ptr<AutoReleaseProvider<>> MakeObstacleProvider(void (FieldObjectController::*disable)(),
                                                                void (FieldObjectController::*restore)());

    SequencedDictionary<std::string, Ptr<FieldObjectController>> _fieldObjectControllers;
    std::vector<Ptr<IHideGroupController>> _hideGroupControllers;
    std::vector<Ptr<HideObjectController>> _hideObjectControllers;
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseProvider_DisableObstacle;
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseProvider_DisableObstacleCarving;
    Ptr<IBattleCameraMediator> _battleCameraMediator;
    int64_t _generateIdCounter = 0;
    Ptr<SceneObject> _dynamicFieldObjectRoot;
    TargetSearchServiceHelper _searchServiceHelper{
        [this](auto& list, TargetCandidateFlag flag) { GetTargetList(list, flag); }};
    int64_t _updateDynamicNavMeshCounter = -1;
    bool _isDirtyController = false;
};

}  // namespace game::battle
