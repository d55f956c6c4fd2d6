#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "script/core/ScriptModule.h"
#include "script/functions/FunctionEffect.h"
#include "world/events/EventTypes.h"

namespace game::ui {
class EffectInfo;
}

namespace game::world {

ENUM(EventState, None, Entry, Setuped, Active, Disposed);
ENUM(EventHandleFlag, AllowInvalidOwner = 1);

// What an event's script made, in groups by name. Everything ends once; when that fails, the rest ends too
// and the first failure is passed on.
class EventManagedCollector {
public:
    void AddObject(const std::string& name, std::function<void()> disposeAction);
    void Dispose(const std::string& name);
    void Dispose();

private:
    struct Group {
        std::string name;
        std::vector<std::function<void()>> actions;
    };
    std::vector<Group> _groups;
};

// One entered event: its owner, its script, and what ends with it. The manager of the events owns it.
class EventHandle : public CancellationObject, public Implements<script::IEventHandle> {
public:
    using EffectInfoRef = std::shared_ptr<ui::EffectInfo>;

    EventHandle(world::EventId eventId, world::EventType eventType, EventEntryParam entryParam,
                Ptr<IEventOwner> owner, Ptr<IEventAction> eventAction = nullptr);
    ~EventHandle() override {
        RunHook([this] { Dispose(); });
    }

    world::EventId EventId() const { return _eventId; }
    const EventHandleKey& EventKey() const { return _eventKey; }
    world::EventType EventType() const { return _eventType; }
    const EventEntryParam& EntryParam() const { return _entryParam; }
    const std::string& EventName() const { return _entryParam.EventName; }
    const data::DynamicId& DynamicId() const { return _entryParam.DynamicId; }
    Ptr<script::ScriptModule> ScriptModule() const { return _scriptModule; }
    Ptr<IEventOwner> Owner() const { return _owner; }

    world::EventState EventState() const { return _eventState; }
    bool IsValid() const { return _eventState != EventState::Disposed; }
    bool IsActive() const { return _eventState == EventState::Active; }
    bool IsBooting() const { return _eventState == EventState::Entry || _eventState == EventState::Setuped; }
    bool HasEvent(const EventHandleKey& key) const { return IsValid() && _eventKey == key; }
    bool HasSameEventName(const std::string& name) const { return IsValid() && EventName() == name; }

    bool IsFlag(EventHandleFlag flags) const { return HasAny(_flags, flags); }
    void SetFlags(EventHandleFlag flags, bool isSet) { _flags = WithFlags(_flags, flags, isSet); }
    bool IsAllowInvalidOwner() const { return IsFlag(EventHandleFlag::AllowInvalidOwner); }

    // Of a living owner where he is now, else where he was at entry; none without one.
    std::optional<Vector3> OwnerPosition() const;
    std::optional<Quaternion> OwnerRotation() const;
    const std::optional<Vector3>& BootOwnerPosition() const { return _bootOwnerPosition; }
    const std::optional<Quaternion>& BootOwnerRotation() const { return _bootOwnerRotation; }

    // Each does something only in the state before. A module that comes too late ends.
    void OnEntry();
    void Setup(Ref<script::ScriptModule> scriptModule);
    void OnActive();
    virtual void Dispose();

    // What is registered after the event's end, ends at once. False for nothing, and for effects that
    // nobody manages.
    bool RegisterManagedEffect(const EffectInfoRef& effect, script::PlayEffectFlag flags,
                               const std::string& managedName = {});
    bool RegisterManagedDisposableObject(std::shared_ptr<platform::IDisposable> object,
                                         const std::string& managedName = {});
    void DisposeManagedCollector(const std::string& managedName) { _managedCollector.Dispose(managedName); }
    void DisposeManagedCollector() { _managedCollector.Dispose(); }

    // Calls a function of the event's script once that runs. False when it can't be called or didn't finish.
    Task<bool> WaitInvokeFunction(script::IFInfo info, CancellationToken cancellationToken = {});
    // The call's result, by the function's name unless there is a key.
    Task<std::optional<script::Value>> GetWaitInvokeFunction(script::IFInfo info, std::string resultKey = {},
                                                             bool keepResult = false,
                                                             CancellationToken cancellationToken = {});

private:
    bool RegisterManaged(const std::string& managedName, std::function<void()> disposeAction);

    const world::EventId _eventId;
    const EventHandleKey _eventKey;
    const world::EventType _eventType;
    const EventEntryParam _entryParam;
    Ref<script::ScriptModule> _scriptModule;
    EventHandleFlag _flags{};
    Ptr<IEventOwner> _owner;
    Ptr<IEventAction> _eventAction;
    world::EventState _eventState = world::EventState::None;
    bool _isEnding = false;
    std::optional<Vector3> _bootOwnerPosition;
    std::optional<Quaternion> _bootOwnerRotation;
    EventManagedCollector _managedCollector;
};

inline bool IsNullOrInvalid(const Ptr<EventHandle>& handle) { return !handle || !handle->IsValid(); }

}  // namespace game::world
