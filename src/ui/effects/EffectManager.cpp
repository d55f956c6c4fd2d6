/*
 * Turns an effect name into a living, registered effect and later reaches it by its id. The Play
 * forms differ in their placement function: PlayPlaced hands it to Create as a setup step and
 * starts the effect once that returns. MakeEffect does the building under a guard that undoes
 * half-made work. The entry in _playInfos stays until the setupper's stop callback leads to
 * OnStopEffect or Dispose clears the map. Calls that touch many effects walk a snapshot of the
 * map, because stopping one can remove its entry.
 */
#include "ui/effects/EffectManager.h"

#include "framework/async/AsyncFlow.h"
#include "framework/async/ExceptionHelper.h"
#include "platform/scene/Transform.h"
#include "platform/text/Format.h"

namespace game::ui {

namespace {

// _Max is a bound and no type, so a type that passes can index the layer table, which has _Max
// entries.
bool IsEffectType(EffectType type) { return type >= EffectType::None && type < EffectType::_Max; }

// An effect that isn't finished leaves nothing behind.
class UnfinishedEffect {
public:
    // The guard holds two things that end separately: the release of what was loaded, given up by
    // HandOverRelease, and the root object, given up by Finish.
    explicit UnfinishedEffect(Ptr<SceneObject> root, std::function<void()> release)
        : _root(std::move(root)), _release(std::move(release)) {}
    UnfinishedEffect(const UnfinishedEffect&) = delete;
    ~UnfinishedEffect() {
        if (_release) RunHook(_release);
        if (_root) platform::Destroy(_root);
    }
    void HandOverRelease() { _release = nullptr; }
    void Finish() { _root = nullptr; }

private:
    Ptr<SceneObject> _root;
    std::function<void()> _release;
};

}  // namespace

// The counter is raised first, so the ids run Effect@1, Effect@2 and so on.
std::string EffectManager::GenerateUniqueId() { return Format("Effect@{0}", ++_uniqueIdCounter); }

Task<EffectInfoRef> EffectManager::Create(EffectType type, std::string effectName, Target target,
                                          SetupParam setupParam, CancellationToken token) {
    return CreateInternal(type, std::move(effectName), std::move(target), std::move(setupParam), {},
                          std::move(token));
}

// Only a cancellation reaches the caller; an effect that fails is one that isn't seen.
Task<EffectInfoRef> EffectManager::CreateInternal(EffectType type, std::string effectName, Target target,
                                                  SetupParam setupParam, EffectProviderParam providerParam,
                                                  CancellationToken token) {
    try {
        // Awaited inside the try, since a task handed back unawaited would throw past the catch.
        // The arguments are copied, not moved, because the warning still needs the name.
        co_return co_await MakeEffect(type, effectName, target, setupParam, providerParam, token);
    } catch (...) {
        if (!ExceptionHelper::IsFatalException(std::current_exception())) throw;
        Log::Warning("The effect " + effectName + " can't be made: " + MessageOf(std::current_exception()));
    }
    co_return nullptr;
}

// The parameters are values, so they still exist when the coroutine goes on after the load. Each
// early exit gives null, and once the guard stands it also takes the root down.
Task<EffectInfoRef> EffectManager::MakeEffect(EffectType type, std::string effectName, Target target,
                                              SetupParam setupParam, EffectProviderParam providerParam,
                                              CancellationToken token) {
    if (effectName.empty()) co_return nullptr;
    const std::string path = CreateFxParamPath(effectName, providerParam, setupParam);
    if (path.empty()) co_return nullptr;
    const auto created = co_await CreateEffectObject(path, false, token);
    const auto root = created.EffectRoot;
    if (!root) co_return nullptr;

    UnfinishedEffect unfinished(root, [created] { created.ReleaseFx(); });
    const auto [controller, setupper, module] =
        AttachController(root, path, effectName, target, providerParam);
    if (!controller || !setupper) co_return nullptr;
    controller->OnDestroyEvent().Subscribe([created] { created.ReleaseFx(); });
    // Runs before Setup, so a placement has already set the position or the parent when the
    // setupper starts.
    if (setupParam && setupParam->PreSetupFunc) setupParam->PreSetupFunc({controller, module});

    const auto info = std::make_shared<EffectInfo>(GenerateUniqueId(), type, controller, effectName);
    const bool isReady = setupper->Setup(
        info->Id, created.LoadCount > 1,
        [manager = Ptr<EffectManager>(this)](const std::string& uniqueId) {
            // The manager is held as a Ptr and tested, since an effect may outlast it.
            if (manager) manager->OnStopEffect(uniqueId);
        },
        [info] { return info->CheckAliveDeep(); },  // also once the manager has forgotten it
        module);
    if (!isReady) co_return nullptr;
    // From here on the destroy event does the release, and the guard keeps only the root.
    unfinished.HandOverRelease();
    root->SetName(controller->UniqueId());
    // A type outside the range has no layer speed and counts as 1.
    const float layerSpeed = GetLayerSpeed(type).value_or(1);
    if (layerSpeed != 1) controller->SetSpeed(EffectSpeedType::Layer, layerSpeed);
    if (_masterSpeed != 1 && type != EffectType::UI)
        controller->SetSpeed(EffectSpeedType::Master, _masterSpeed);
    // PlayAttach may have set a parent by now; an effect without one goes below the common root.
    if (!root->Parent()) root->SetParent(GetEffectRoot(), false);
    // OnStopEffect looks the entry up by the id that the stop callback passes, so the key has to
    // be that same id.
    _playInfos[controller->UniqueId()] = info;
    // Comes last, so that an exception in the steps above still destroys the root.
    unfinished.Finish();
    co_return info;
}

// Play

Task<EffectInfoRef> EffectManager::PlayPlaced(EffectType type, std::string effectName, Placement placement,
                                              Target target, SetupParam setupParam, CancellationToken token) {
    // The placement becomes part of PreSetupFunc, so it runs inside Create, after the load and
    // before the setup. PostAction follows only after Play, and not at all when there is no
    // effect.
    const auto combined = EffectSetupParam::PreAdd_PreSetupFunc(
        setupParam,
        [placement](const EffectSetupParam::PreSetupParam& param) { placement(*param.EffectController); });
    const auto info = co_await Create(type, effectName, target, combined, token);
    if (info) {
        info->Play(true, token);
        if (setupParam && setupParam->PostAction) setupParam->PostAction(info);
    }
    co_return info;
}

Task<EffectInfoRef> EffectManager::PlayTarget(EffectType type, std::string effectName, Target target,
                                              SetupParam setupParam, CancellationToken token) {
    // The target is looked up when this runs, after the load, so the effect appears where the
    // target is by then. Without a node it keeps the position it has.
    const auto place = [target](IEffectController& controller) {
        const auto node = EffectTargetHelper::GetTarget(target);
        if (node) controller.Node()->GetTransform()->SetPosition(node->GetTransform()->Position());
    };
    return PlayPlaced(type, std::move(effectName), place, target, std::move(setupParam), std::move(token));
}
Task<EffectInfoRef> EffectManager::PlayAttach(EffectType type, std::string effectPath, EffectTarget parent,
                                              SetupParam setupParam, CancellationToken token) {
    const auto place = [node = parent.Target](IEffectController& controller) {
        controller.SetParent(node ? node : nullptr, false);
    };
    return PlayPlaced(type, std::move(effectPath), place, parent, std::move(setupParam), std::move(token));
}
Task<EffectInfoRef> EffectManager::Play(EffectType type, std::string effectPath, Vector3 position,
                                        Target target, SetupParam setupParam, CancellationToken token) {
    const auto place = [position](IEffectController& controller) {
        controller.Node()->GetTransform()->SetPosition(position);
    };
    return PlayPlaced(type, std::move(effectPath), place, std::move(target), std::move(setupParam),
                      std::move(token));
}
Task<EffectInfoRef> EffectManager::Play(EffectType type, std::string effectPath, Vector3 position,
                                        Quaternion rotation, Target target, SetupParam setupParam,
                                        CancellationToken token) {
    const auto place = [position, rotation](IEffectController& controller) {
        controller.Node()->GetTransform()->SetPositionAndRotation(position, rotation);
    };
    return PlayPlaced(type, std::move(effectPath), place, std::move(target), std::move(setupParam),
                      std::move(token));
}

// An empty name ends here without starting a flow.
void EffectManager::PlayTargetForget(EffectType type, const std::string& effectName, const Target& target,
                                     const SetupParam& setupParam, CancellationToken token) {
    if (!effectName.empty()) AsyncFlow::Run(PlayTarget(type, effectName, target, setupParam, token));
}
void EffectManager::PlayAttachForget(EffectType type, const std::string& effectPath,
                                     const EffectTarget& parent, const SetupParam& setupParam,
                                     CancellationToken token) {
    if (!effectPath.empty()) AsyncFlow::Run(PlayAttach(type, effectPath, parent, setupParam, token));
}
void EffectManager::PlayForget(EffectType type, const std::string& effectPath, const Vector3& position,
                               const Target& target, const SetupParam& setupParam, CancellationToken token) {
    if (!effectPath.empty()) AsyncFlow::Run(Play(type, effectPath, position, target, setupParam, token));
}
void EffectManager::PlayForget(EffectType type, const std::string& effectPath, const Vector3& position,
                               const Quaternion& rotation, const Target& target, const SetupParam& setupParam,
                               CancellationToken token) {
    if (!effectPath.empty())
        AsyncFlow::Run(Play(type, effectPath, position, rotation, target, setupParam, token));
}

// What lives

void EffectManager::OnStopEffect(const std::string& uniqueId) {
    // This shared pointer keeps the handle alive while its entry goes. An id that isn't listed, as
    // after Dispose, is ignored.
    const auto info = GetPlayingEffectInfo(uniqueId);
    if (!info) return;
    info->OnStop();
    _playInfos.Remove(uniqueId);
}

EffectInfoRef EffectManager::GetPlayingEffectInfo(const std::string& uniqueId) const {
    const auto* info = _playInfos.Find(uniqueId);
    return info ? *info : nullptr;
}

// The result shares ownership of the handles and is separate from the map, so a caller may stop
// effects while walking it.
std::vector<EffectInfoRef> EffectManager::EnumerateEffect(bool includeInvalid) const {
    std::vector<EffectInfoRef> effects;
    for (const auto& [id, info] : _playInfos) {
        if (includeInvalid || info->Main_IsValid()) effects.push_back(info);
    }
    return effects;
}

bool EffectManager::StopEffect(const std::string& uniqueId, bool immediate, bool deep) {
    const auto info = GetPlayingEffectInfo(uniqueId);
    if (info) info->Stop(immediate, deep);
    return info != nullptr;
}
bool EffectManager::StopEffect(const std::vector<std::string>& uniqueIds, bool immediate, bool deep) {
    bool isAny = false;
    // With |= the remaining ids are stopped too after a first hit.
    for (const auto& id : uniqueIds) isAny |= StopEffect(id, immediate, deep);
    return isAny;
}
void EffectManager::StopAll(bool immediate) {
    // Not deep, as a bound effect made by this manager has its own entry and is reached through
    // that.
    for (const auto& info : EnumerateEffect(true)) info->Stop(immediate, false);
}
void EffectManager::PauseAll() {
    for (const auto& info : EnumerateEffect(true)) info->Pause(false);
}
void EffectManager::ResumeAll() {
    for (const auto& info : EnumerateEffect(true)) info->Play(false);
}

// Speed

void EffectManager::SetMasterSpeed(float speed) {
    if (speed == _masterSpeed) return;
    _masterSpeed = speed;
    for (const auto& info : EnumerateEffect(true)) info->SetSpeed(EffectSpeedType::Master, speed, false);
}
std::optional<float> EffectManager::GetLayerSpeed(EffectType type) const {
    if (!IsEffectType(type)) return std::nullopt;
    return _speedLayer ? (*_speedLayer)[size_t(type)] : 1;
}
bool EffectManager::SetLayerSpeed(EffectType type, float speed) {
    if (!IsEffectType(type)) return false;
    // No table means 1 for every type. The first other speed creates it: 0.5 for one type fills
    // the table with 1, stores 0.5 at that type's index and passes it to the listed effects of
    // that type.
    if (!_speedLayer) {
        if (speed == 1) return true;
        _speedLayer.emplace().fill(1);
    }
    // The exchange stores the new speed and gives back the old one, so an equal speed ends here
    // without a walk.
    if (std::exchange((*_speedLayer)[size_t(type)], speed) == speed) return true;
    for (const auto& info : EnumerateEffect(true)) {
        if (info->Type == type) info->SetSpeed(EffectSpeedType::Layer, speed, false);
    }
    return true;
}

// The scene

Ptr<SceneObject> EffectManager::GetEffectRoot() {
    if (!_effectRoot) _effectRoot = SceneObject::Create(EffectRootName);
    return _effectRoot;
}
Ptr<SceneObject> EffectManager::SetupEffectRoot() {
    if (_effectRoot) platform::Destroy(_effectRoot);
    // Cleared so that GetEffectRoot makes a new object.
    _effectRoot = nullptr;
    return GetEffectRoot();
}

void EffectManager::Dispose(bool clearCache) {
    // No effect is stopped here. Handles that callers hold keep their controllers, and a later
    // OnStopEffect finds no entry, so it is the validity check in Main_Controller that shows them
    // the end.
    _playInfos.Clear();
    if (!clearCache) return;
    // The keys are copied, so the loop doesn't walk a map that RemoveCache may change.
    const std::vector<std::string> paths(_assetCaches.Keys().begin(), _assetCaches.Keys().end());
    for (const auto& path : paths) RemoveCache(path);
}

void EffectManager::OnDestroyed() {
    SingletonGO::OnDestroyed();
    Dispose(true);
    if (_effectRoot) platform::Destroy(_effectRoot);
    _effectRoot = nullptr;
}

}  // namespace game::ui
