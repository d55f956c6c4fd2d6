#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "platform/object/Object.h"
#include "platform/thread/MainThread.h"

namespace platform {

class CancellationToken;

// Ends a subscription. Letting the handle go keeps it.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::function<void()> end) : _end(std::move(end)) {}
    void Dispose() {
        if (auto end = std::exchange(_end, nullptr)) end();
    }
    void EndWith(const CancellationToken& token) const;  // ends it when the token is cancelled

private:
    std::function<void()> _end;
};

// Tells subscribers, in the order of subscription, with the list as it was when the call began. One whose
// owner was destroyed is skipped. Subscribing, unsubscribing and destroying the event are allowed inside a
// call.
template <class... Args>
class Event {
public:
    using Handler = std::function<void(Args...)>;

    Subscription Subscribe(Handler handler) { return Add({std::move(handler), {}, false, ++_lastId}); }
    Subscription Subscribe(Ptr<Object> owner, Handler handler) {
        return Add({std::move(handler), std::move(owner), true, ++_lastId});
    }
    void Clear() { _entries = nullptr; }
    bool HasSubscribers() const { return _entries && !_entries->empty(); }

    void Raise(Args... args) const {
        const auto entries = _entries;
        if (!entries) return;
        for (const auto& entry : *entries) {
            if (!entry.owned || entry.owner) entry.handler(args...);
        }
    }

private:
    struct Entry {
        Handler handler;
        Ptr<Object> owner;
        bool owned;
        int id;
    };
    using Entries = std::vector<Entry>;

    Subscription Add(Entry entry) {
        const int id = entry.id;
        auto entries = Copy();
        std::erase_if(*entries, [](const Entry& e) { return e.owned && !e.owner; });
        entries->push_back(std::move(entry));
        _entries = std::move(entries);
        return Subscription([id, alive = std::weak_ptr<Event*>(_self)] {
            if (const auto event = alive.lock()) (*event)->Remove(id);
        });
    }
    void Remove(int id) {
        auto entries = Copy();
        std::erase_if(*entries, [id](const Entry& e) { return e.id == id; });
        _entries = std::move(entries);
    }
    std::shared_ptr<Entries> Copy() const {
        return _entries ? std::make_shared<Entries>(*_entries) : std::make_shared<Entries>();
    }

    std::shared_ptr<const Entries> _entries;
    std::shared_ptr<Event*> _self = std::make_shared<Event*>(this);
    int _lastId = 0;

public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
};

// A value that tells its subscribers at once and on every change, on the main thread. A worker may set it as
// well; that counts from the next frame on. Whoever may only read and subscribe gets it as const.
template <class T>
class ObservableValue {
public:
    explicit ObservableValue(T value = T()) : _value(std::make_shared<T>(std::move(value))) {}

    const T& Get() const { return *_value; }
    void Set(T value) {
        if (!IsMainThread()) {
            return PostToMain([self = std::weak_ptr<ObservableValue*>(_self), value = std::move(value)] {
                if (const auto alive = self.lock()) (*alive)->Set(value);
            });
        }
        if (value == *_value) return;
        *_value = std::move(value);
        const auto kept = _value;  // a subscriber may end this object, or set the next value
        _changed.Raise(*kept);
    }
    Subscription Subscribe(Ptr<Object> owner, std::function<void(const T&)> handler) const {
        return Tell(handler, _changed.Subscribe(std::move(owner), handler));
    }
    Subscription Subscribe(std::function<void(const T&)> handler) const {
        return Tell(handler, _changed.Subscribe(handler));
    }

private:
    // A first call that fails ends the subscription.
    Subscription Tell(const std::function<void(const T&)>& handler, Subscription subscription) const {
        const auto kept = _value;
        try {
            handler(*kept);
        } catch (...) {
            subscription.Dispose();
            throw;
        }
        return subscription;
    }

    std::shared_ptr<T> _value;
    mutable Event<const T&> _changed;
    std::shared_ptr<ObservableValue*> _self = std::make_shared<ObservableValue*>(this);
};

}  // namespace platform
