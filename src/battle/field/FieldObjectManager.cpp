/*
 * Keeps the list of the floor's objects and steps them through each frame. Objects from the scene
 * and from the plan both pass through SetupController, which initialises them, applies obstacle
 * locks that are in force and registers them with AddController. From then on, their events raise
 * the mesh counter or mark the list as changed, which makes the search cache invalid for a frame.
 * Initialize must come before InitializeAfterFixedMap, because the hide controllers are built from
 * the groups that the layout has registered.
 */
#include "battle/field/FieldObjectManager.h"

#include "battle/field/FieldBreakable.h"
#include "battle/field/FieldItem.h"
#include "battle/skills/InGameFxPreLoader.h"
#include "battle/units/BattleUtility.h"
#include "framework/async/AsyncFlow.h"

namespace game::battle {

static constexpr int c_breakableLayer = 30;

// ---- Set-up

static FieldObjectType KindOf(const Ptr<FieldObjectController>& controller) {
    // A GameClearItemController is also a FieldItemController, so it must be tested first;
    // otherwise it would count as a coin.
    if (Cast<GameClearItemController>(controller)) return FieldObjectType::GameClearItem;
    if (Cast<FieldItemController>(controller)) return FieldObjectType::Coin;
    if (Cast<FieldBreakableController>(controller)) return FieldObjectType::Breakable;
    return FieldObjectType::None;
}

Task<> FieldObjectManager::Initialize(GeneratedInfo generatedInfo) {
    _fieldObjectControllers.Clear();
    const auto& floor = generatedInfo.BattleField;
    _dynamicFieldObjectRoot = floor->Find("FieldObjectRoot");
    if (!_dynamicFieldObjectRoot) {
        _dynamicFieldObjectRoot = SceneObject::Create("FieldObjectRoot");
        _dynamicFieldObjectRoot->SetParent(floor);
    }

    std::vector<Task<>> setups;
    for (const auto& controller : floor->GetComponentsInChildren<FieldObjectController>(true)) {
        // These objects already lie in the scene, so SetupObject is left out and only the kind is
        // passed on. They also stay active while they are set up.
        if (controller->IsEnabled())
            setups.push_back(SetupController(controller, {KindOf(controller)}, false));
    }
    // floor refers into generatedInfo, so the move has to come after its last use.
    setups.push_back(GenerateFromGeneratedParam(std::move(generatedInfo)));
    co_await GetAppTask().WhenAll(std::move(setups));
    // The preloading isn't awaited and doesn't hold up the start. It comes after all set-ups,
    // because it asks the registered controllers for their effects.
    AsyncFlow::Run(PreloadFieldObjectFx(30));
}

Task<> FieldObjectManager::PostInitialize() {
    _searchServiceHelper.SetCacheOrigin(MapManager::GetInstance()->MapOrigin);
    co_return;
}

Task<> FieldObjectManager::PreloadFieldObjectFx(int maxCount) {
    if (!_inGameFxPreLoader) co_return;
    std::vector<std::string> names;
    for (const auto& [id, controller] : CachedEnumerateObject()) controller->GetNeedPreloadEffectNames(names);
    HashMap<std::string, int> counts;
    for (const auto& name : names) {
        // Each mention counts: if 40 objects name the same effect once and maxCount is 30, the
        // count is 40 and 30 are preloaded.
        int* count = counts.Find(name);
        counts.Set(name, count ? *count + 1 : 1);
    }
    for (const auto& [name, count] : counts)
        co_await _inGameFxPreLoader->PreLoadCommonFx(name, std::min(count, maxCount), GetCancellationToken());
}

void FieldObjectManager::SetupObject(const FieldObjectCreateParam& param) {
    param.Object->SetParent(_dynamicFieldObjectRoot);
    if (param.ObjectType == FieldObjectType::Breakable) {
        param.Object->SetTag("Breakable");
        param.Object->SetLayer(c_breakableLayer);
    }
    if (param.Position) param.Object->GetTransform()->SetPosition(*param.Position);
    if (param.Rotation) param.Object->GetTransform()->SetRotation(*param.Rotation);
}

Task<> FieldObjectManager::SetupController(Ptr<FieldObjectController> controller,
                                           FieldObjectCreateParam param, bool setupInactive) {
    // The handle lives until this coroutine ends, so an object created during the battle becomes
    // active again only after it has been registered.
    const auto inactive = setupInactive ? controller->AutoReleaseInactive() : nullptr;
    if (const auto initializer = QueryFieldObjectInitializer()) {
        const auto transform = controller->GetTransform();
        // Only the x scale counts, so an even scale is assumed: a range of 3 on an object with
        // scale 2 gives a radius of 6.
        const world::RangeSphere range(param.Range * transform->LocalScale().x, transform);
        co_await initializer->FieldObjectInitialize(
            {controller,
             {"FO_" + std::to_string(GenerateId()), param.ObjectType, range, std::move(param.FieldObject)}});
    }
    if (param.Setup) co_await param.Setup(controller);

    // An object may arrive while somebody holds a handle, and the provider has then already gone
    // through the list without it. No wait lies between these checks and AddController, so a
    // handle can't be taken or released unnoticed in between.
    const auto isDisabled = [](const auto& provider) { return provider && provider->HasEnter(); };
    if (isDisabled(_autoReleaseProvider_DisableObstacle)) controller->DisableObstacle();
    if (isDisabled(_autoReleaseProvider_DisableObstacleCarving)) controller->DisableObstacleCarving();
    AddController(controller->ObjectId(), controller);
}

bool FieldObjectManager::AddController(const std::string& id, const Ptr<FieldObjectController>& controller) {
    // If the id is taken, the controller gets no listeners and isn't stepped by the manager.
    if (!_fieldObjectControllers.Add(id, controller)) return false;
    const auto listen = [&](world::EventSubscribeType type, auto&& listener) {
        controller->AddEventListener({type, {}}, std::forward<decltype(listener)>(listener));
    };
    // The listeners belong to the controller and may outlive the manager, so they hold a Ptr and
    // test it before each use.
    const Ptr<FieldObjectManager> self = this;
    listen(world::EventSubscribeType::BattleObject_Destory,
           world::EventListenerHelper::OnceFunc([self, controller] {
               if (self) self->OnDestroyController(controller);
           }));
    listen(world::EventSubscribeType::FieldObject_UpdateDynamicNavMesh,
           world::EventListenerHelper::Func([self, controller] {
               if (self) self->OnUpdateDynamicNavMesh(controller);
               return static_cast<bool>(self);
           }));
    OnUpdateController();
    // An object with a part in the mesh changes it just by appearing. The counter starts at -1, so
    // the first such object brings it to 0.
    if (controller->HasRealTimeNavMeshObject()) OnUpdateDynamicNavMesh(controller);
    return true;
}

// ---- Each frame

void FieldObjectManager::UpdateScene() {
    // The ids are collected first, so that the dictionary isn't changed while it is being walked.
    std::vector<std::string> gone;
    for (const auto& [id, controller] : _fieldObjectControllers) {
        if (!controller) gone.push_back(id);
    }
    for (const auto& id : gone) _fieldObjectControllers.Remove(id);
    if (!gone.empty()) OnUpdateController();
    for (const auto& [id, controller] : CachedEnumerateObject()) controller->UpdateScene();
    // The hide controllers come after the objects, so they work with what the objects have become
    // in this frame.
    UpdateHideObjectControllers();
}

void FieldObjectManager::PostUpdateScene() {
    for (const auto& [id, controller] : CachedEnumerateObject()) controller->PostUpdateScene();
    // The flag is read and cleared in one step. After a change the cache is declared invalid once;
    // if the next frame brings no change, it is valid again.
    _searchServiceHelper.SetCacheValidity(!std::exchange(_isDirtyController, false));
}

void FieldObjectManager::LateUpdateScene() {
    for (const auto& [id, controller] : CachedEnumerateObject()) controller->LateUpdateScene();
}

// ---- Lists

CachedLinkedListEnumeratorGetter<FieldObjectManager::ControllerPair>
FieldObjectManager::CachedEnumerateObject(bool includeNull) const {
    // Without a filter, destroyed controllers that UpdateScene hasn't removed yet are listed as
    // null. The plus sign turns the lambda into a plain function pointer, so that both branches of
    // the choice have a common type.
    return _fieldObjectControllers.CachedEnumerator(
        includeNull ? nullptr : +[](const ControllerPair& pair) { return static_cast<bool>(pair.second); });
}

void FieldObjectManager::GetObjectList(std::vector<Ptr<FieldObjectController>>& list,
                                       bool includeNull) const {
    for (const auto& [id, controller] : CachedEnumerateObject(includeNull)) list.push_back(controller);
}
// The flag isn't looked at: every field object is listed, whichever candidates are asked for.
void FieldObjectManager::GetTargetList(std::vector<Ptr<ITarget>>& list, TargetCandidateFlag,
                                       bool includeNull) const {
    for (const auto& [id, controller] : CachedEnumerateObject(includeNull)) list.push_back(controller);
}
void FieldObjectManager::GetMatchLabelList(std::vector<Ptr<FieldObjectController>>& list,
                                           const data::ObjectLabelParam& labels) const {
    const WorkList<Ptr<FieldObjectController>> all;
    GetObjectList(*all);
    BattleObjectControllerHelper::GetMatchLabelList(list, *all, labels);
}

// ---- Obstacles

std::shared_ptr<AutoReleaseProvider<>> FieldObjectManager::MakeObstacleProvider(
    void (FieldObjectController::*disable)(), void (FieldObjectController::*restore)()) {
    // The list is read when the action runs, not when the provider is made. An object that arrives
    // while a handle is held is therefore restored with the others.
    const auto each = [this](auto change) {
        return [this, change] {
            for (const auto& [id, controller] : CachedEnumerateObject()) ((*controller).*change)();
        };
    };
    return std::make_shared<AutoReleaseProvider<>>(AutoValidationAdapter(this), each(disable), each(restore));
}

AutoReleaseHandle FieldObjectManager::AutoReleaseDisableObstacle() {
    auto& provider = _autoReleaseProvider_DisableObstacle;
    // The provider is made at the first request. Until then it is null, which SetupController
    // takes as not disabled.
    if (!provider) {
        provider = MakeObstacleProvider(&FieldObjectController::DisableObstacle,
                                        &FieldObjectController::RestoreDisableObstacle);
    }
    return provider->CreateAutoRelease();
}
AutoReleaseHandle FieldObjectManager::AutoReleaseDisableObstacleCarving() {
    auto& provider = _autoReleaseProvider_DisableObstacleCarving;
    if (!provider) {
        provider = MakeObstacleProvider(&FieldObjectController::DisableObstacleCarving,
                                        &FieldObjectController::RestoreDisableObstacleCarving);
    }
    return provider->CreateAutoRelease();
}

// ---- Hidden things

void FieldObjectManager::SetupGroupHideController() {
    for (const auto& group : _hideGroupControllers) {
        // Groups that have been destroyed or have nothing to hide get no hide controller.
        if (!group || !group->IsHideTarget()) continue;
        const auto object = SceneObject::Create("HideController");
        object->SetParent(group->EffectParent()->GetSceneObject());
        SetupAndRegisterHideObjectController(group, object, group->HideValueObject());
        object->GetTransform()->SetPosition(group->GetDiscoverEffectPos());
    }
}

Ptr<HideObjectController> FieldObjectManager::SetupAndRegisterHideObjectController(
    Ptr<IHideStatusUpdateDelegate> statusUpdateDelegate, const Ptr<SceneObject>& object,
    const HideValueObject& hideValueObject) {
    // An object that already has such a component keeps it and is set up anew with the given
    // delegate and values.
    const auto controller = object->GetOrAddComponent<HideObjectController>();
    controller->Setup(std::move(statusUpdateDelegate), _hideStatusChecker, hideValueObject);
    _hideObjectControllers.push_back(controller);
    return controller;
}

void FieldObjectManager::UpdateHideObjectControllers() {
    // Null entries must go first, since the loop below calls each controller without a check.
    // Discovered ones aren't updated any more.
    RemoveInvalidOrDiscoveredHideObject();
    for (const auto& controller : _hideObjectControllers) controller->UpdateByFrame(false);
}

void FieldObjectManager::RemoveInvalidOrDiscoveredHideObject() {
    std::erase_if(_hideObjectControllers,
                  [](const auto& controller) { return !controller || controller->IsDiscovered(); });
}
void FieldObjectManager::GetHideObjects(std::vector<Ptr<IHideObjectController>>& hides) {
    hides.insert(hides.end(), _hideObjectControllers.begin(), _hideObjectControllers.end());
}

}  // namespace game::battle
