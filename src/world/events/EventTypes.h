#pragma once

#include <optional>
#include <string>

#include "data/definition/MultiValue.h"
#include "data/definition/ObjectLabel.h"
#include "data/definition/ScriptSourceFlag.h"
#include "framework/math/Flags.h"
#include "platform/math/Quaternion.h"
#include "platform/object/Implements.h"
#include "platform/record/Enum.h"
#include "platform/task/Task.h"

namespace platform {
class Transform;
}
namespace game::data {
struct EventEntryParamMaster;
struct KVExParam;
}  // namespace game::data
namespace game::script {
class ScriptModule;
enum class ExParam_ModeType;
enum class ExParam_ParamType;
}  // namespace game::script
namespace game::ui {
struct EffectTarget;
}

namespace game::world {

class EventHandle;

ENUM(EventType, None, Object, Gimmick);  // who entered the event

// AllowInvalidOwner: the event outlives its owner. AllowSame: beside a live one of the same owner, name and
// dynamic id. The other two refuse while any live event has the name, or the owner and the name.
ENUM(EventFlag, AllowInvalidOwner = 1, AllowSame = 2, DenySameEventName = 4, DenySameEventDynamicId = 8);
ENUM(StopFlag, Input = 1);  // what the event stops while it lives
using data::ScriptSourceFlag;

struct EventEntryParam {
    std::string EventName;  // of its script as well
    data::DynamicId DynamicId;
    EventFlag EventFlags{};
    StopFlag StopFlags{};
    ScriptSourceFlag ScriptSourceFlags{};

    static EventEntryParam FromMaster(const data::EventEntryParamMaster& row);
    bool IsAddEventHandler() const { return HasAny(ScriptSourceFlags, ScriptSourceFlag::AddEventHandler); }
};

enum class QueryEventOwerType { IsValidPlayEffect };

// Whoever enters events: battle objects, gimmicks, hidden objects.
struct IEventOwner {
    virtual ~IEventOwner() = default;
    virtual bool IsValidEventOwner() const = 0;
    virtual Vector3 EventOwnerPosition() const = 0;
    virtual Quaternion EventOwnerRotation() const = 0;
    virtual Ptr<Transform> EventOwnerNode() const = 0;
    virtual ui::EffectTarget EventOwnerEffectTarget() const = 0;
    // No answer means no objection.
    virtual std::optional<data::MultiValue> QueryEventOwer(QueryEventOwerType type) const = 0;
};
inline bool IsNullOrInvalidEventOwner(const Ptr<IEventOwner>& owner) {
    return !owner || !owner->IsValidEventOwner();
}

// Counted from 1 in the order of entry.
struct EventId {
    uint64_t Raw = 0;
    bool IsEmpty() const { return Raw == 0; }
    bool operator==(const EventId&) const = default;
};

// By which the events of an owner are found. Owners are told apart by their identity, also after their end.
struct EventHandleKey {
    Ptr<IEventOwner> Owner;
    std::string Name;

    static EventHandleKey Create_NoOwner(std::string name) { return {nullptr, std::move(name)}; }
    bool operator==(const EventHandleKey& other) const {
        return Owner.GetLife() == other.Owner.GetLife() && Name == other.Name;
    }
};

// Watches the states of one event.
struct IEventAction {
    virtual ~IEventAction() = default;
    virtual void OnEntry(EventHandle& handle) = 0;
    virtual void OnSetup(EventHandle& handle) = 0;
    virtual void OnActive(EventHandle& handle) = 0;
    virtual void OnDispose(EventHandle& handle) = 0;
};

// Through it game objects enter events.
struct IEventMediator {
    virtual ~IEventMediator() = default;
    virtual Ptr<EventHandle> EntryEvent(EventType type, const EventEntryParam& entryParam,
                                        Ptr<IEventOwner> owner, Ptr<IEventAction> eventAction = nullptr) = 0;
};

// What the functions of scripts need of the events.
struct IFunctionImplimentationBridge : Implements<IEventMediator> {
    virtual bool IsInitialized() const = 0;
    // Functions that scripts publish for others.
    virtual Ptr<script::ScriptModule> GetInvokeFunctionModule(const std::string& functionName) const = 0;
    virtual bool SetInvokeFunctionModule(const std::string& functionName,
                                         const Ptr<script::ScriptModule>& module) = 0;
    virtual Ptr<EventHandle> FindEventFirst(const EventHandleKey& key) const = 0;
    virtual const data::KVExParam* GetKVExParam(script::ExParam_ParamType type) = 0;
    virtual data::KVExParam* GetKVDynamicExParam(script::ExParam_ModeType mode) = 0;
};

// Finds the texts that scripts include.
struct IEventPreprocessorExecutor {
    virtual ~IEventPreprocessorExecutor() = default;
    virtual Task<std::optional<std::string>> LoadInclude(std::string name, std::string path) = 0;
};

}  // namespace game::world
