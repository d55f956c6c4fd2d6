#pragma once

#include <optional>
#include <string>

#include "data/definition/MultiValue.h"
#include "data/definition/ObjectLabel.h"
#include "data/definition/ScriptSourceFlag.h"
#include "framework/math/Flags.h"
#include "platform/math/Quaternion.h"
#include "platform/object/Object.h"
#include "platform/record/Enum.h"

namespace platform {
class Transform;
}
namespace game::data {
struct EventEntryParamMaster;
}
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

}  // namespace game::world
