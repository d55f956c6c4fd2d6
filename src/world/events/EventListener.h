#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/collection/Key.h"
#include "platform/object/Object.h"
#include "platform/record/Enum.h"

namespace game::world {

// What battle objects announce. The kinds that begin with SubType also say what exactly.
ENUM(EventSubscribeType, None, BattleObject_Destory, BattleObject_AnimationEvent, Character_AttackAction,
     Character_ChangeTarget, Character_DeadStart, Character_DeadEnd, Player_HitFieldItem,
     FieldObject_UpdateDynamicNavMesh, FieldBreakable_Break, SubType_Object_AnimationEvent,
     SubType_BuffRegister_Id, SubType_BuffRegister_CreateId, SubType_BuffRegister_EffectType,
     SubType_BuffRegister_UniqueBuff, SubType_BuffUnregister_Id, SubType_BuffUnregister_CreateId,
     SubType_BuffUnregister_EffectType, _Max);
ENUM(EventSubscribeBuffType, Register_Id, Register_CreateId, Register_EffectType, Register_UniqueBuff,
     Unregister_Id, Unregister_CreateId, Unregister_EffectType);

struct EventSubscribeKey {
    EventSubscribeType Subscribe = EventSubscribeType::None;
    std::string SubType_StringValue;

    static EventSubscribeKey CreateFromString(std::string_view subscribe, std::string_view subType);
    static EventSubscribeKey CreateFromParam(EventSubscribeType subscribe, std::string_view subType = {});
    static EventSubscribeKey CreateFromUniqueBuff() {
        return {EventSubscribeType::SubType_BuffRegister_UniqueBuff, {}};
    }
    static EventSubscribeKey CreateFromBuffType(EventSubscribeBuffType type, std::string_view id);

    bool IsEmpty() const { return Subscribe == EventSubscribeType::None; }
    bool operator==(const EventSubscribeKey&) const = default;
    int GetHashCode() const {
        const auto text = SubType_StringValue.empty() ? 0 : HashText(SubType_StringValue);
        return static_cast<int>(Subscribe) ^ static_cast<int>(text);
    }
};

// What comes with an announcement: an object, a value, or nothing. It is seen only during the call.
class EventPayload {
public:
    EventPayload() = default;
    template <class T>
    EventPayload(const T& value) {
        if constexpr (requires { value.GetLife(); }) {
            _object = Ptr<Object>::FromLife(value.GetLife());
        } else {
            _value = &value;
            _type = &typeid(T);
        }
    }

    // None when it is something else.
    template <class T>
    Ptr<T> As() const {
        return Cast<T>(_object);
    }
    template <class T>
    const T* Value() const {
        return _type && *_type == typeid(T) ? static_cast<const T*>(_value) : nullptr;
    }

private:
    Ptr<Object> _object;
    const void* _value = nullptr;
    const std::type_info* _type = nullptr;
};

// A listener stays as long as it answers true. Holders tell listeners apart by their identity.
using EventListenerFunc = std::function<bool(const EventSubscribeKey& key, const EventPayload& payload)>;
using EventListener = std::shared_ptr<const EventListenerFunc>;

// Listeners of callbacks that take nothing, the payload, or key and payload.
struct EventListenerHelper {
    // Stays, unless the callback answers false.
    template <class F>
    static EventListener Func(F callback) {
        return Make(std::move(callback), true);
    }
    template <class F>
    static EventListener OnceFunc(F callback) {
        return Make(std::move(callback), false);
    }

private:
    template <class F>
    static EventListener Make(F callback, bool keeps) {
        return std::make_shared<const EventListenerFunc>(
            [callback = std::move(callback), keeps](const EventSubscribeKey& key,
                                                    const EventPayload& payload) mutable {
                const auto call = [&]() -> decltype(auto) {
                    if constexpr (std::is_invocable_v<F, const EventSubscribeKey&, const EventPayload&>) {
                        return callback(key, payload);
                    } else if constexpr (std::is_invocable_v<F>) {
                        return callback();
                    } else {
                        return callback(payload);
                    }
                };
                if constexpr (std::is_same_v<decltype(call()), bool>) {
                    return call() && keeps;
                } else {
                    call();
                    return keeps;
                }
            });
    }
};

struct IEventListenerRemover {
    virtual ~IEventListenerRemover() = default;
    virtual bool OnRemove(const EventSubscribeKey& key, const EventListener& listener) = 0;
};

// Ends its subscription with its own end.
class AutoEventListener final : public IAutoReleaseObject {
public:
    AutoEventListener(EventSubscribeKey key, Ptr<IEventListenerRemover> remover, EventListener listener)
        : _key(std::move(key)), _remover(std::move(remover)), _listener(std::move(listener)) {}
    AutoEventListener(const AutoEventListener&) = delete;
    ~AutoEventListener() override {
        RunHook([this] { Dispose(); });
    }
    void Dispose() override {
        const auto remover = std::exchange(_remover, nullptr);
        const auto listener = std::exchange(_listener, nullptr);
        if (remover) remover->OnRemove(_key, listener);
    }

private:
    EventSubscribeKey _key;
    Ptr<IEventListenerRemover> _remover;
    EventListener _listener;
};

// Refuses, with false or none, a missing listener, the empty key, and once the holder is gone.
struct IEventListenerController {
    virtual ~IEventListenerController() = default;
    virtual std::shared_ptr<AutoEventListener> AddAutoEventListener(const EventSubscribeKey& key,
                                                                    EventListener listener) = 0;
    virtual bool AddEventListener(const EventSubscribeKey& key, EventListener listener) = 0;
    virtual bool RemoveEventListener(const EventSubscribeKey& key, const EventListener& listener) = 0;
};

// Listeners may come and go while they are called: those that were there before are called.
struct IEventListenerCaller {
    virtual ~IEventListenerCaller() = default;
    virtual void CallEventListener(const EventSubscribeKey& key, const EventPayload& payload = {}) = 0;
};

}  // namespace game::world
