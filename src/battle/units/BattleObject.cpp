/*
 * Gives battle objects their shared behaviour: listeners, script events, effects, speed, pause and
 * the bookkeeping of those who aim at them. Speed ties several of these together: a pause holds a
 * speed of zero through a handle, the handles are merged into one layer, and the layer's callback
 * passes the result to the effects and the motion. Costly parts such as labels, the speed layer
 * and the holder collector are made on first use, so the per-frame steps test for them and do not
 * create them. Ended effects are dropped in OnUpdate, ended script events in UpdateScene.
 */
#include "battle/units/BattleObject.h"

#include <algorithm>

#include "framework/objects/ObjectUtility.h"
#include "platform/collection/ScratchList.h"
#include "platform/scene/SceneLoop.h"
#include "ui/effects/EffectManager.h"
#include "world/events/EventHandle.h"

namespace game::battle {

using world::EventSubscribeKey;
using world::EventSubscribeType;

// Defaulted here and not in the header, which lets the unique_ptr members there name types that
// are complete only in this file.
BaseBattleObjectController::BaseBattleObjectController() = default;
BaseBattleObjectController::~BaseBattleObjectController() = default;

void BaseBattleObjectController::SetInterface(
    ObjectRendererPresenterGetterType objectRendererPresenterGetter,
    std::optional<MotionPresenterGetterType> motionPresenterGetter,
    std::optional<EventMediatorGetterType> eventMediatorGetter,
    Ptr<ITargetRelationCheckerFactory> targetRelationCheckerFactory) {
    // The base class takes the renderer getter and this class keeps the rest. An empty optional is
    // allowed: MotionPresenter and EntryEvent then answer null.
    ModelObjectComponent::SetInterface(std::move(objectRendererPresenterGetter));
    MotionPresenterGetter = std::move(motionPresenterGetter);
    EventMediatorGetter = std::move(eventMediatorGetter);
    TargetRelationCheckerFactory = std::move(targetRelationCheckerFactory);
}

bool BaseBattleObjectController::IsValidSelf() const {
    // The const_cast is there because a const method passes the object on as a mutable pointer;
    // nothing is changed through it here.
    return IsValidComponent(const_cast<BaseBattleObjectController*>(this));
}

data::ObjectLabel& BaseBattleObjectController::ObjectLabel() {
    // Asking for the labels creates them. Code that only wants to look uses ObjectLabelIfCreated,
    // which leaves an untouched object without any.
    if (!_objectLabel) _objectLabel = std::make_unique<data::ObjectLabel>();
    return *_objectLabel;
}

Ptr<world::IMotionPresenter> BaseBattleObjectController::MotionPresenter() const {
    return MotionPresenterGetter ? MotionPresenterGetter->SafeGet() : nullptr;
}

// ---- Listeners

bool BaseBattleObjectController::AddEventListener(const EventSubscribeKey& key,
                                                  world::EventListener listener) {
    if (!listener || key.IsEmpty() || !IsValidSelf()) return false;
    auto& listeners = _eventListeners[key];
    // A listener is kept once per key, in the order of registration. Adding it again changes
    // nothing and still returns true, so true means that it is registered, not that it is new.
    if (std::ranges::find(listeners, listener) == listeners.end()) listeners.push_back(std::move(listener));
    return true;
}

std::shared_ptr<world::AutoEventListener> BaseBattleObjectController::AddAutoEventListener(
    const EventSubscribeKey& key, world::EventListener listener) {
    // The listener is copied into the list here, because the handle below takes over the original.
    // Where registration is refused there is no handle either.
    if (!AddEventListener(key, listener)) return nullptr;
    return std::make_shared<world::AutoEventListener>(key, this, std::move(listener));
}

bool BaseBattleObjectController::RemoveEventListener(const EventSubscribeKey& key,
                                                     const world::EventListener& listener) {
    if (!listener || key.IsEmpty() || !IsValidSelf()) return false;
    // Find is used and not the index operator, so that a removal does not create an empty list for
    // an unknown key.
    auto* listeners = _eventListeners.Find(key);
    return listeners && std::erase(*listeners, listener) > 0;
}

void BaseBattleObjectController::CallEventListener(const EventSubscribeKey& key,
                                                   const world::EventPayload& payload) {
    // The counter is shared by all keys and stops listeners that keep calling each other. With a
    // limit of 100, a call that finds the count at 99 still runs and one that finds it at 100 is
    // dropped without notice.
    if (key.IsEmpty() || !IsValidSelf() || _callEventListenerNestCount >= CallEventListenerNestMax) return;
    const auto* listeners = _eventListeners.Find(key);
    if (!listeners || listeners->empty()) return;

    ScratchList<world::EventListener> called;
    // Listeners may add or remove others while they run, which would upset a loop over the live
    // list. So the loop walks a copy: one removed halfway is still called this time, one added is
    // not.
    called.assign(listeners->begin(), listeners->end());
    ++_callEventListenerNestCount;
    // Lowers the count on every way out, including an exception from a listener; otherwise the
    // object would slowly use up its nesting limit.
    const auto leave = OnRelease([this] { --_callEventListenerNestCount; });
    for (const auto& listener : called) {
        // A listener that returns true stays registered; false takes it off the list.
        if ((*listener)(key, payload)) continue;
        // Looks the list up again, since the listener just called may have changed the map and the
        // pointer from before the loop may no longer hold.
        if (auto* remaining = _eventListeners.Find(key)) std::erase(*remaining, listener);
    }
}

void BaseBattleObjectController::OnRecieveAnimationEvent_Fallback(const std::string& param) {
    ModelObjectComponent::OnRecieveAnimationEvent_Fallback(param);
    // Tells two groups. For an event "Step", listeners to all animation events get "Step" as the
    // payload, and those who subscribed to "Step" itself get it in the key, with an empty payload.
    CallEventListener({EventSubscribeType::BattleObject_AnimationEvent, {}}, param);
    CallEventListener({EventSubscribeType::SubType_Object_AnimationEvent, param});
}

// ---- Events of scripts

Ptr<world::EventHandle> BaseBattleObjectController::EntryEvent(const world::EventEntryParam& param) {
    const auto mediator = EventMediatorGetter ? EventMediatorGetter->SafeGet() : nullptr;
    if (!mediator) return nullptr;
    auto handle = mediator->EntryEvent(world::EventType::Object, param, this);
    // Kept so that EnumerateEvent can find it. UpdateScene lets go of it once it is no longer
    // valid.
    if (handle) _eventHandles.push_back(handle);
    return handle;
}

std::vector<Ptr<world::EventHandle>> BaseBattleObjectController::EnumerateEvent(
    const std::string& eventName) const {
    std::vector<Ptr<world::EventHandle>> handles;
    for (const auto& handle : _eventHandles) {
        // An empty name matches every event. Only null handles are left out, so an event that
        // ended since the last UpdateScene can still be in the result.
        if (handle && (eventName.empty() || handle->EventName() == eventName)) handles.push_back(handle);
    }
    return handles;
}

// Reads the transform without a check, unlike TargetPosition, so IsValidEventOwner has to hold
// when this is called.
Vector3 BaseBattleObjectController::EventOwnerPosition() const { return GetTransform()->Position(); }
Quaternion BaseBattleObjectController::EventOwnerRotation() const { return GetTransform()->Rotation(); }
ui::EffectTarget BaseBattleObjectController::EventOwnerEffectTarget() const {
    return const_cast<BaseBattleObjectController*>(this)->EffectTarget();
}

std::optional<data::MultiValue> BaseBattleObjectController::QueryEventOwer(
    world::QueryEventOwerType type) const {
    // No value means that the question is not answered here, which a caller can tell apart from
    // the answer false.
    if (type != world::QueryEventOwerType::IsValidPlayEffect) return std::nullopt;
    return data::MultiValue(IsValidPlayEffect());
}

// ---- Effects

Task<ui::EffectInfoRef> BaseBattleObjectController::PlayEffect(std::string effectPath, ui::EffectType type,
                                                               std::optional<ui::EffectSetupParam> setupParam,
                                                               PlayEffectFlag flags) {
    // The object's own target is taken at the time of the call. The token is left at its default,
    // so a caller who wants to cancel uses the longer overload.
    return PlayEffect(std::move(effectPath), EffectTarget(), type, std::move(setupParam), flags);
}

Task<ui::EffectInfoRef> BaseBattleObjectController::PlayEffect(
    std::string effectPath, std::optional<ui::EffectTarget> target, ui::EffectType type,
    std::optional<ui::EffectSetupParam> setupParam, PlayEffectFlag flags, CancellationToken token) {
    const auto effects = ui::EffectManager::GetInstance();
    // IgnoreState skips only the object's own check. Without an effect manager the answer is null
    // whatever the flags say.
    if (!effects || (!HasAny(flags, PlayEffectFlag::IgnoreState) && !IsValidPlayEffect())) co_return nullptr;
    co_return co_await Keep(
        effects->PlayTarget(type, std::move(effectPath), std::move(target), std::move(setupParam), token));
}

Task<ui::EffectInfoRef> BaseBattleObjectController::PlayAttach(std::string effectPath,
                                                               ui::EffectTarget target, ui::EffectType type,
                                                               std::optional<ui::EffectSetupParam> setupParam,
                                                               PlayEffectFlag flags,
                                                               CancellationToken token) {
    const auto effects = ui::EffectManager::GetInstance();
    if (!effects || (!HasAny(flags, PlayEffectFlag::IgnoreState) && !IsValidPlayEffect())) co_return nullptr;
    co_return co_await Keep(
        effects->PlayAttach(type, std::move(effectPath), std::move(target), std::move(setupParam), token));
}

Task<ui::EffectInfoRef> BaseBattleObjectController::Keep(Task<ui::EffectInfoRef> playing) {
    // Loading may take a while, and members are used after the wait, so the object must still
    // exist when it ends.
    auto effect = co_await std::move(playing);
    if (!effect) co_return nullptr;
    // The speed is set after the wait and before the effect joins the list. OnUpdateSpeed reaches
    // only effects in the list, so a change made during loading would otherwise be missed.
    OnCreateEffect(effect);
    _effectList.push_back(effect);
    co_return effect;
}

void BaseBattleObjectController::OnCreateEffect(const ui::EffectInfoRef& info) {
    // Without a speed layer the parameter is None, and the effect gets the fallback of 1.
    info->SetObjectSpeed(ActiveSpeedLayerParam().GetValidEffect(1));
}

int BaseBattleObjectController::StopEffect(const std::string& effectPath) {
    if (effectPath.empty()) return 0;
    int stopped = 0;
    // Walks a copy because the loop erases from the list itself. Effects that have already ended
    // are not counted: of two with the same path, one of them over, the result is 1.
    for (const auto& effect : std::vector(_effectList)) {
        if (!effect->Main_IsValid() || effect->OriginalPath != effectPath) continue;
        effect->Stop();
        std::erase(_effectList, effect);
        ++stopped;
    }
    return stopped;
}

int BaseBattleObjectController::StopEffect() {
    int stopped = 0;
    // The list is emptied before the first Stop, so whatever runs during a Stop already finds no
    // effects here.
    for (const auto& effect : std::exchange(_effectList, {})) {
        if (!effect->Main_IsValid()) continue;
        effect->Stop();
        ++stopped;
    }
    return stopped;
}

// ---- Speed and pause

SpeedLayer& BaseBattleObjectController::SpeedLayer() {
    if (!_speedLayer) {
        // The member function hides the class name in this scope, hence the namespace. The
        // callback holds a bare this, which is sound because the object owns the layer.
        _speedLayer = std::make_unique<battle::SpeedLayer>();
        _speedLayer->SetUpdateFunc([this](const SpeedLayerParam& param) { return OnUpdateSpeed(param); });
    }
    return *_speedLayer;
}

SpeedLayerParam BaseBattleObjectController::ActiveSpeedLayerParam() const {
    // Reading does not create the layer; None stands for no speed set.
    return _speedLayer ? _speedLayer->ActiveSpeedParam() : SpeedLayerParam::None;
}

void BaseBattleObjectController::SetGameSpeed(float speed) {
    // Has a layer type of its own, so a new game speed does not overwrite what the handles of
    // AutoReleaseSpeedLayer have set.
    SpeedLayer().SetSpeed(SpeedLayerType::GameSpeed, SpeedLayerParam::Create(speed));
}

AutoReleaseHandle BaseBattleObjectController::AutoReleaseSpeedLayer(const SpeedLayerParam& param) {
    if (!_autoReleaseProvider_SpeedLayer) {
        _autoReleaseProvider_SpeedLayer = std::make_shared<AutoReleaseStackProvider<SpeedLayerParam>>(
            AutoValidationAdapter(this), nullptr, nullptr,
            [this](const SpeedLayerParam&, const AutoReleaseStackProvider<SpeedLayerParam>& provider) {
                // Merges anew from None each time, so a value that was released leaves no trace,
                // and with no values left the layer is set back to None.
                auto merged = SpeedLayerParam::None;
                for (const auto& each : provider.CachedEnumerateValue()) merged.MergeFrom(each);
                SpeedLayer().SetSpeed(SpeedLayerType::AutoRelease, merged);
            });
    }
    return _autoReleaseProvider_SpeedLayer->CreateAutoRelease(param);
}

world::LayerUpdateResult BaseBattleObjectController::OnUpdateSpeed(const SpeedLayerParam& param) {
    for (const auto& effect : _effectList) {
        if (effect->Main_IsValid()) effect->SetObjectSpeed(param.GetValidEffect(1));
    }
    const auto motion = MotionPresenter();
    // Effects take a speed at once, but the motion may refuse it for now, and NeedUpdate reports
    // that. An object without a motion has nothing to wait for and is Completed.
    return !motion || motion->UpdateMotionSpeed(param.GetValidMotion(1))
               ? world::LayerUpdateResult::Completed
               : world::LayerUpdateResult::NeedUpdate;
}

AutoReleaseHandle BaseBattleObjectController::AutoReleaseGamePause() {
    // The provider calls the virtual methods through lambdas, so overrides in subclasses take part
    // in the pause.
    return TakeHandle(
        _autoReleaseProvider_GamePause, this, [this] { OnGamePause(); }, [this] { OnGameResume(); });
}

BaseBattleObjectController::GamePauseContext BaseBattleObjectController::CreateGamePauseContext() {
    // Pausing means holding a speed of zero. An override that adds handles should keep this one,
    // or effects and motion would run on.
    return {AutoReleaseSpeedLayer(SpeedLayerParam::Zero)};
}

void BaseBattleObjectController::OnGamePause() {
    // Ends a pause that is still on, so its handles are disposed and not just overwritten. The
    // call is virtual: an override of OnGameResume also runs at the start of each pause.
    OnGameResume();
    _gamePauseContext = CreateGamePauseContext();
}

void BaseBattleObjectController::OnGameResume() {
    // The member is emptied first, so IsGamePause is already false while the handles are disposed,
    // and a second resume finds nothing to do.
    for (const auto& handle : std::exchange(_gamePauseContext, {})) {
        if (handle) handle->Dispose();
    }
}

// ---- Life

void BaseBattleObjectController::OnUpdate() {
    // Removes effects that ended by themselves; those stopped by path or all at once have left the
    // list already.
    std::erase_if(_effectList, [](const auto& effect) { return !effect->Main_IsValid(); });
    if (_targetHolderCollector) _targetHolderCollector->CleanupUpdate();
}

void BaseBattleObjectController::UpdateScene() {
    std::erase_if(_eventHandles, [](const auto& handle) { return world::IsNullOrInvalid(handle); });
}

void BaseBattleObjectController::LateUpdateScene() {
    if (_speedLayer) _speedLayer->LateUpdateLayer();
}

void BaseBattleObjectController::OnDestroyed() {
    ModelObjectComponent::OnDestroyed();
    // At shutdown other objects may be gone as well, so listeners are not told.
    if (platform::SceneLoop::IsQuitting()) return;
    CallEventListener({EventSubscribeType::BattleObject_Destory, {}}, *this);
}

// ---- As a target

Vector3 BaseBattleObjectController::TargetPosition() const {
    // An object that is gone answers with a default value, which looks like a real position. Ask
    // IsValidTarget to tell them apart.
    return IsValidSelf() ? GetTransform()->Position() : Vector3();
}
Quaternion BaseBattleObjectController::TargetRotation() const {
    return IsValidSelf() ? GetTransform()->Rotation() : Quaternion();
}
Ptr<ITargetPositionProvider> BaseBattleObjectController::TargetPositionProvider() const {
    return const_cast<BaseBattleObjectController*>(this);
}
Ptr<world::IEventListenerController> BaseBattleObjectController::QueryEventListener() const {
    return const_cast<BaseBattleObjectController*>(this);
}
Ptr<world::IEventOwner> BaseBattleObjectController::QueryEventOwner() const {
    return const_cast<BaseBattleObjectController*>(this);
}

TargetHolderCollector& BaseBattleObjectController::TargetHolders() {
    if (!_targetHolderCollector) {
        _targetHolderCollector = std::make_unique<TargetHolderCollector>([this] {
            // Position and radius are read each time the collector asks, so it follows an object
            // that moves or changes its range.
            return TargetHolderCollector::OwnParam{GetTransform()->Position(), OwnRange.GetSafeRadius()};
        });
    }
    return *_targetHolderCollector;
}

TargetHolderHandle BaseBattleObjectController::OnEnterTarget(Ptr<ITargetHolder> holder) {
    return TargetHolders().Add(std::move(holder));
}
void BaseBattleObjectController::OnLeaveTarget(const Ptr<ITargetHolder>& holder) {
    TargetHolders().Remove(holder);
}

}  // namespace game::battle
