/*
 * Answers the calls an event script makes to the world: where its owner stands, which events it
 * can find or enter, which effects to play or stop, and which parameters it works with. One object
 * implements the four listener interfaces and holds the bridge it was constructed with, so its
 * validity rests on that bridge alone. Derived classes get at the bridge, the handle of a module
 * and the awaitable effect call through the protected part.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "script/functions/FunctionCore.h"
#include "script/functions/FunctionEffect.h"
#include "script/functions/FunctionEvent.h"
#include "script/functions/FunctionParam.h"
#include "world/events/EventHandle.h"

namespace game::ui {
struct EffectTarget;
}

namespace game::world {

// What the functions of every event script do. Battles add characters and labelled objects.
class FunctionImplimentation
    : public CancellationObject,
      public Implements<script::IFunctionListener_Core, script::IFunctionListener_Event,
                        script::IFunctionListener_Effect, script::IFunctionListener_ExParam> {
public:
    using Module = const Ptr<script::ScriptModule>&;

    // A null bridge is accepted here; it only makes IsValidListener answer false.
    explicit FunctionImplimentation(Ptr<IFunctionImplimentationBridge> bridge) : _bridge(std::move(bridge)) {}

    // The null test comes first, so a missing bridge gives false and is not dereferenced.
    bool IsValidListener() const override { return _bridge && _bridge->IsInitialized(); }

    // An empty optional means there is no answer, which differs from a zero position, so test the
    // result before using it.
    std::optional<Vector3> GetBootOwnerPosition(Module module) override;
    std::optional<Quaternion> GetBootOwnerRotation(Module module) override;
    std::optional<Vector3> GetOwnerPosition(Module module) override;
    std::optional<Quaternion> GetOwnerRotation(Module module) override;
    std::optional<data::DynamicId> GetDynamicId(Module module) override;
    bool DisposeManaged(Module module, const std::string& managedName) override;
    bool DisposeManaged(Module module) override;
    bool AllowInvalidOwner(Module module, std::optional<bool> allow) override;

    Ptr<script::ScriptModule> GetInvokeScriptModule(const std::string& functionName) override;
    bool RegisterInvoke(Module module, const std::string& functionName) override;
    // The event has no owner, and the dynamic id of the one that enters it.
    bool EntryEvent(Module module, const std::string& name, data::ScriptSourceFlag flags) override;
    script::InPreparationState GetInPreparationState(const std::string& name) override;
    Ptr<script::ScriptModule> FindEventFirst(const std::string& name) override;

    // A plain bool cannot wait for the effect, so the id is handed over through completedAction
    // and not through the result.
    bool PlayEffect(Module module, const script::EffectRequest& request,
                    std::function<void(const std::string& id)> completedAction) override;
    bool StopEffect(const std::vector<std::string>& ids, bool immediate) override;

    const data::KVExParam* GetKVExParam(script::ExParam_ParamType type) override;
    // Unlike the const set above, this one can be written through the returned pointer.
    data::KVExParam* GetKVDynamicExParam(script::ExParam_ModeType mode) override;

protected:
    const Ptr<IFunctionImplimentationBridge>& Bridge() const { return _bridge; }
    static Ptr<EventHandle> HandleOf(Module module);  // none without a module
    script::InPreparationState GetInPreparationState(const EventHandleKey& key) const;
    // On the target when it is attached, with places relative to it. None when nothing can be played.
    Task<EventHandle::EffectInfoRef> PlayEffectInternal(Ptr<EventHandle> handle,
                                                        std::optional<ui::EffectTarget> target,
                                                        script::EffectRequest request);

private:
    // The arguments are taken by value because the coroutine's frame must own them across a
    // suspension. A reference such as Module could dangle by the time it resumes.
    Task<> PlayAndTell(Ptr<EventHandle> handle, std::optional<ui::EffectTarget> target,
                       script::EffectRequest request,
                       std::function<void(const std::string& id)> completedAction);

    Ptr<IFunctionImplimentationBridge> _bridge;
};

}  // namespace game::world
