/*
 * Carries out what scripts ask of their event, of other events and of effects. Where a call
 * concerns the calling script's own event, the module is first turned into its EventHandle, and
 * without one the call gives an empty result or false. Lookups by name, entries and extra
 * parameters go on to the bridge. Effects are checked at once but made in a separate asynchronous
 * flow, which registers them with the event and then reports their id.
 */
#include "world/events/FunctionImplimentation.h"

#include "framework/async/AsyncFlow.h"
#include "platform/scene/Transform.h"
#include "ui/effects/EffectManager.h"

namespace game::world {

using script::InPreparationState;
using script::PlayEffectFlag;

// Null for a null module as well, so callers need to test only the handle.
Ptr<EventHandle> FunctionImplimentation::HandleOf(Module module) {
    return module ? module->GetEventHandle<EventHandle>() : nullptr;
}

// Empty both when the module has no event and when the event itself has no position to give; the
// three getters after it work alike.
std::optional<Vector3> FunctionImplimentation::GetBootOwnerPosition(Module module) {
    const auto handle = HandleOf(module);
    return handle ? handle->BootOwnerPosition() : std::nullopt;
}
std::optional<Quaternion> FunctionImplimentation::GetBootOwnerRotation(Module module) {
    const auto handle = HandleOf(module);
    return handle ? handle->BootOwnerRotation() : std::nullopt;
}
std::optional<Vector3> FunctionImplimentation::GetOwnerPosition(Module module) {
    const auto handle = HandleOf(module);
    return handle ? handle->OwnerPosition() : std::nullopt;
}
std::optional<Quaternion> FunctionImplimentation::GetOwnerRotation(Module module) {
    const auto handle = HandleOf(module);
    return handle ? handle->OwnerRotation() : std::nullopt;
}
std::optional<data::DynamicId> FunctionImplimentation::GetDynamicId(Module module) {
    const auto handle = HandleOf(module);
    return handle ? std::optional(handle->DynamicId()) : std::nullopt;
}

// The result tells whether the module has an event, not whether anything was held under the name.
bool FunctionImplimentation::DisposeManaged(Module module, const std::string& managedName) {
    const auto handle = HandleOf(module);
    if (handle) handle->DisposeManagedCollector(managedName);
    return bool(handle);
}
bool FunctionImplimentation::DisposeManaged(Module module) {
    const auto handle = HandleOf(module);
    if (handle) handle->DisposeManagedCollector();
    return bool(handle);
}

// Returns the setting from before the call, and changes nothing when allow is empty. Passing false
// to an event that allowed it returns true. Without an event the answer is false, the same as for
// one that does not allow it.
bool FunctionImplimentation::AllowInvalidOwner(Module module, std::optional<bool> allow) {
    const auto handle = HandleOf(module);
    if (!handle) return false;
    const bool before = handle->IsAllowInvalidOwner();
    if (allow) handle->SetFlags(EventHandleFlag::AllowInvalidOwner, *allow);
    return before;
}

Ptr<script::ScriptModule> FunctionImplimentation::GetInvokeScriptModule(const std::string& functionName) {
    return _bridge->GetInvokeFunctionModule(functionName);
}
bool FunctionImplimentation::RegisterInvoke(Module module, const std::string& functionName) {
    return _bridge->SetInvokeFunctionModule(functionName, module);
}

// The new event takes over the type and dynamic id of the calling one, but neither its owner nor
// its event and stop flags. Being without an owner, it matches the key that the lookups by name
// below use. The result tells only that the entry was accepted.
bool FunctionImplimentation::EntryEvent(Module module, const std::string& name,
                                        data::ScriptSourceFlag flags) {
    const auto handle = HandleOf(module);
    if (!handle) return false;
    const EventEntryParam entry{name, handle->DynamicId(), {}, {}, flags};
    return bool(_bridge->EntryEvent(handle->EventType(), entry, nullptr));
}

// The key has no owner, so it does not match an event of this name that was entered with one.
InPreparationState FunctionImplimentation::GetInPreparationState(const std::string& name) {
    return GetInPreparationState(EventHandleKey::Create_NoOwner(name));
}
InPreparationState FunctionImplimentation::GetInPreparationState(const EventHandleKey& key) const {
    const auto handle = _bridge->FindEventFirst(key);
    if (!handle) return InPreparationState::NotFound;
    // Asked before the module, because a booting event may not have one yet and would otherwise
    // count as NotFound. An event that has booted and still has no module does count as NotFound.
    if (handle->IsBooting()) return InPreparationState::InPreparation;
    const auto module = handle->ScriptModule();
    if (!module) return InPreparationState::NotFound;
    return module->IsInPreparation() ? InPreparationState::InPreparation : InPreparationState::Completed;
}
// Null also when the event exists but has no module at the moment.
Ptr<script::ScriptModule> FunctionImplimentation::FindEventFirst(const std::string& name) {
    const auto handle = _bridge->FindEventFirst(EventHandleKey::Create_NoOwner(name));
    return handle ? handle->ScriptModule() : nullptr;
}

// True means that the effect was requested, not that it exists: completedAction later gets its id,
// or an empty string if none could be made. When the result is false, completedAction is not
// called.
bool FunctionImplimentation::PlayEffect(Module module, const script::EffectRequest& request,
                                        std::function<void(const std::string& id)> completedAction) {
    const auto handle = HandleOf(module);
    if (!handle || request.Path.empty()) return false;
    const auto owner = handle->Owner();
    const bool hasOwner = !IsNullOrInvalidEventOwner(owner);
    // Only attached effects need a valid owner. The owner can refuse by answering false; no answer
    // lets the effect through, and IgnoreState skips the question.
    if (HasAny(request.Flags, PlayEffectFlag::Attach)) {
        if (!hasOwner) return false;
        if (!HasAny(request.Flags, PlayEffectFlag::IgnoreState)) {
            const auto answer = owner->QueryEventOwer(QueryEventOwerType::IsValidPlayEffect);
            if (answer && !answer->BooleanValue) return false;
        }
    }
    // The owner's target is taken now, while the owner is known to be valid, as the flow may go on
    // after this call.
    AsyncFlow::Run(PlayAndTell(handle,
                               hasOwner ? std::optional(owner->EventOwnerEffectTarget()) : std::nullopt,
                               request, std::move(completedAction)));
    return true;
}

// The parameters are taken by value because the coroutine can outlive the caller's request and
// action; references would dangle after the first wait.
Task<> FunctionImplimentation::PlayAndTell(Ptr<EventHandle> handle, std::optional<ui::EffectTarget> target,
                                           script::EffectRequest request,
                                           std::function<void(const std::string& id)> completedAction) {
    const auto effect = co_await PlayEffectInternal(handle, std::move(target), std::move(request));
    if (completedAction) completedAction(effect ? effect->Id : "");
}

// Gives null when there is no manager, path, valid target for an attached effect, or position for
// a free one.
Task<EventHandle::EffectInfoRef> FunctionImplimentation::PlayEffectInternal(
    Ptr<EventHandle> handle, std::optional<ui::EffectTarget> target, script::EffectRequest request) {
    const auto manager = ui::EffectManager::GetInstance();
    if (!manager || request.Path.empty()) co_return nullptr;
    const auto event = Ref<EventHandle>::Share(handle);  // it may end while the effect is made
    constexpr auto c_type = ui::EffectType::Game;
    EventHandle::EffectInfoRef effect;
    if (HasAny(request.Flags, PlayEffectFlag::Attach)) {
        if (!ui::EffectTargetHelper::IsValidTarget(target)) co_return nullptr;
        effect = co_await manager->Create(c_type, request.Path, target);
        if (!effect) co_return nullptr;
        // The parent comes first, since the local position and rotation are relative to it, and
        // Play comes last so that the effect starts in its place. A missing position becomes the
        // default Vector3; a missing rotation leaves the node's own.
        effect->SetParent(ui::EffectTargetHelper::GetTarget(target));
        effect->NodeAction([&](SceneObject& node) {
            node.GetTransform()->SetLocalPosition(request.Position.value_or(Vector3()));
            if (request.Rotation) node.GetTransform()->SetLocalRotation(*request.Rotation);
        });
        effect->Play();
    } else {
        // Position and rotation fall back to the owner's separately: a request with only a
        // position plays there, turned as the owner is. A rotation may be missing from both, but a
        // position may not.
        const auto position = request.Position ? request.Position : event->OwnerPosition();
        const auto rotation = request.Rotation ? request.Rotation : event->OwnerRotation();
        if (!position) co_return nullptr;
        effect = rotation ? co_await manager->Play(c_type, request.Path, *position, *rotation, target)
                          : co_await manager->Play(c_type, request.Path, *position, target);
    }
    // Registered under ManagedName with the event, which the shared reference has kept alive
    // through the waits above.
    event->RegisterManagedEffect(effect, request.Flags, request.ManagedName);
    co_return effect;
}

// An empty list gives false without asking for the manager, and so does a missing manager.
bool FunctionImplimentation::StopEffect(const std::vector<std::string>& ids, bool immediate) {
    const auto manager = ids.empty() ? nullptr : ui::EffectManager::GetInstance();
    return manager && manager->StopEffect(ids, immediate);
}

const data::KVExParam* FunctionImplimentation::GetKVExParam(script::ExParam_ParamType type) {
    return _bridge->GetKVExParam(type);
}
data::KVExParam* FunctionImplimentation::GetKVDynamicExParam(script::ExParam_ModeType mode) {
    return _bridge->GetKVDynamicExParam(mode);
}

}  // namespace game::world
