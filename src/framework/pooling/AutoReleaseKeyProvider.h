/*
 * Hands out counted handles for keys and, while the validation holds, turns the first take and the
 * last release of a key value into an enter and an exit action. CreateAutoRelease splits the key
 * into key values, raises the count of each and stamps the handle with the current generation.
 * When the handle is disposed, the base class compares that stamp and passes a current handle on,
 * which lowers the same counts again. Raising the generation clears the counts, so older handles
 * no longer matter. A provider has to be owned by a std::shared_ptr, because handles and running
 * actions keep it through shared_from_this.
 */
#pragma once

#include <functional>

#include "framework/math/EnumFlag.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "framework/pooling/ValidationAdapter.h"
#include "platform/collection/HashMap.h"

namespace game {

// What the keyed providers share: a handle is taken for a key, and the enter and exit actions run for a value
// of it.
template <class Key, class Value>
class AutoReleaseKeyProviderBase
    : public IAutoReleaseProvider<Key>,
      public std::enable_shared_from_this<AutoReleaseKeyProviderBase<Key, Value>> {
public:
    using Action = std::function<void(const Value&)>;
    using Handle = std::shared_ptr<AutoReleaseObject<Key>>;

    bool IsValid() const { return _validation.IsValid(); }
    int Generation() const { return _generation; }

    [[nodiscard]] virtual Handle CreateAutoRelease(Key key) = 0;

    // Ends all live handles at once without an exit action, or with one that gets the caller's value.
    virtual void IncrementGeneration() {
        // The number changes before the hook runs, so handles of the old generation are already
        // refused while a derived class clears its state.
        ++_generation;
        OnIncrementGeneration();
    }
    virtual void IncrementGeneration(const Value& exitValue) {
        const auto kept = this->shared_from_this();  // an action may end the owner
        // Runs once with the caller's value, not once per key value still taken, and also when
        // nothing is taken. Generation and counts are still the old ones meanwhile.
        Run(_exitAction, exitValue);
        IncrementGeneration();
    }
    virtual void Invalidate() {
        IncrementGeneration();
        DropActions();
    }
    virtual void Invalidate(const Value& exitValue) {
        // The call below lets go of its own reference when it returns, and DropActions still
        // touches members after that.
        const auto kept = this->shared_from_this();
        IncrementGeneration(exitValue);
        DropActions();
    }

protected:
    AutoReleaseKeyProviderBase(Validation validation, Action enterAction, Action exitAction)
        : _enterAction(std::move(enterAction)),
          _exitAction(std::move(exitAction)),
          _validation(std::move(validation)) {}

    virtual void OnIncrementGeneration() {}
    virtual void OnInvalidate() {}
    virtual void OnValidDisposeObject(AutoReleaseObject<Key>& autoRelease) = 0;

    Handle MakeHandle(Key key) {
        // The handle shares ownership of the provider, so the provider lives at least until the
        // handle is disposed.
        return std::make_shared<AutoReleaseObject<Key>>(this->shared_from_this(), _generation,
                                                        std::move(key));
    }
    // Validity is asked here, before each action, and not where counts change; without the owner,
    // handles go on counting silently.
    void Run(const Action& action, const Value& value) {
        if (!action || !IsValid()) return;
        const auto running = action;  // the action may invalidate this provider
        running(value);
    }

    Action _enterAction;
    Action _exitAction;

private:
    void OnDisposeObject(AutoReleaseObject<Key>& autoRelease) override {
        // A handle made in generation 0 and disposed after one increment compares 0 with 1 and
        // changes nothing. AutoReleaseObject::Dispose holds the provider in a local during this
        // call, so no extra reference is taken here.
        if (autoRelease.Generation() == _generation) OnValidDisposeObject(autoRelease);
    }
    void DropActions() {
        _enterAction = _exitAction = nullptr;
        OnInvalidate();
    }

    int _generation = 0;
    Validation _validation;
};

// Counts per key value: a key stands for a set of them. The first live handle of a key value enters it, the
// last one's end leaves it. While an action runs, the count is still the old one.
template <class Key, class KeyValue, class CounterKey>
class AutoReleaseMultiKeyProvider : public AutoReleaseKeyProviderBase<Key, KeyValue> {
    using Base = AutoReleaseKeyProviderBase<Key, KeyValue>;

public:
    using typename Base::Action;
    using KeyToValues = std::function<std::vector<KeyValue>(const Key&)>;
    using ToCounterKey = std::function<CounterKey(const KeyValue&)>;

    AutoReleaseMultiKeyProvider(Validation validation, Action enterAction, Action exitAction,
                                KeyToValues keyToEnumFunc, ToCounterKey keyValueToCounterKeyFunc,
                                Action createKeyValueAction = nullptr, Action disposeKeyValueAction = nullptr)
        : Base(std::move(validation), std::move(enterAction), std::move(exitAction)),
          _keyToEnumFunc(std::move(keyToEnumFunc)),
          _keyValueToCounterKeyFunc(std::move(keyValueToCounterKeyFunc)),
          _createKeyValueAction(std::move(createKeyValueAction)),
          _disposeKeyValueAction(std::move(disposeKeyValueAction)) {
        // Enter, exit and the other actions may be empty, as Run skips those, but the two
        // functions are called without a check.
        if (!_keyToEnumFunc || !_keyValueToCounterKeyFunc) {
            throw platform::ArgumentNullException("A provider of several keys needs both functions");
        }
    }

    int GetCounter(const CounterKey& key) const {
        const auto* count = _counters.Find(key);
        return count ? *count : 0;
    }
    // True when the key was taken in this generation, also when it is free again.
    bool TryGetCounter(const CounterKey& key, int& outCounter) const {
        outCounter = GetCounter(key);
        return _counters.Contains(key);
    }

    [[nodiscard]] typename Base::Handle CreateAutoRelease(Key key) override {
        const auto kept = this->shared_from_this();
        // Take X|Y and then Y|Z, split into single flags: the first handle enters X and Y, the
        // second finds Y at 1, raises it to 2 and enters only Z. Releasing the first exits X and
        // lowers Y to 1; releasing the second exits Y and Z.
        for (const auto& value : _keyToEnumFunc(key)) {
            OnCreateKeyValue(value);
            this->Run(_createKeyValueAction, value);
            const auto counterKey = _keyValueToCounterKeyFunc(value);
            const int count = GetCounter(counterKey);
            if (count == 0) this->Run(this->_enterAction, value);
            _counters.Set(counterKey, count + 1);
        }
        return this->MakeHandle(std::move(key));
    }

protected:
    // Both hooks are called directly and not through Run, so they happen for each key value
    // whatever its count, and also when the owner is gone.
    virtual void OnCreateKeyValue(const KeyValue& keyValue) {}
    virtual void OnDisposeKeyValue(const KeyValue& keyValue) {}

    // Counts and generation have to change together: old handles are refused by their stamp, so
    // counts left over from them would never come down.
    void OnIncrementGeneration() override { _counters.Clear(); }
    void OnInvalidate() override { _createKeyValueAction = _disposeKeyValueAction = nullptr; }

    void OnValidDisposeObject(AutoReleaseObject<Key>& autoRelease) override {
        // The key is split a second time here, so the function has to give the same values for the
        // same key as when the handle was made; otherwise takes and releases don't balance.
        for (const auto& value : _keyToEnumFunc(autoRelease.Value())) {
            OnDisposeKeyValue(value);
            this->Run(_disposeKeyValueAction, value);
            const auto counterKey = _keyValueToCounterKeyFunc(value);
            int count = 0;
            // The dispose action may have begun a new generation, which empties the counters; this
            // value then has nothing left to lower and gets no exit action.
            if (!TryGetCounter(counterKey, count)) continue;
            if (--count <= 0) {
                count = 0;
                this->Run(this->_exitAction, value);
            }
            // The entry stays at 0 instead of being removed, which is how TryGetCounter still
            // knows a key that is free again. Entries therefore pile up per distinct key until the
            // next generation.
            _counters.Set(counterKey, count);
        }
    }

private:
    platform::HashMap<CounterKey, int> _counters;
    KeyToValues _keyToEnumFunc;
    ToCounterKey _keyValueToCounterKeyFunc;
    Action _createKeyValueAction;
    Action _disposeKeyValueAction;
};

// Counts per key.
template <class T>
class AutoReleaseKeyProvider : public AutoReleaseMultiKeyProvider<T, T, T> {
    using Base = AutoReleaseMultiKeyProvider<T, T, T>;

public:
    using typename Base::Action;
    // The key is its own single value and its own counter key, so T itself has to work as a key of
    // the HashMap.
    explicit AutoReleaseKeyProvider(Validation validation, Action enterAction = nullptr,
                                    Action exitAction = nullptr, Action createKeyAction = nullptr,
                                    Action disposeKeyAction = nullptr)
        : Base(
              std::move(validation), std::move(enterAction), std::move(exitAction),
              [](const T& key) { return std::vector<T>{key}; }, [](const T& key) { return key; },
              std::move(createKeyAction), std::move(disposeKeyAction)) {}
};

// Counts per single flag of a flag enumeration: overlapping requests for X|Y and Y|Z set each flag once and
// clear Y last.
template <class T>
class AutoReleaseFlagProvider : public AutoReleaseMultiKeyProvider<T, T, int> {
    using Base = AutoReleaseMultiKeyProvider<T, T, int>;

public:
    using typename Base::Action;
    // Flags are counted under their int value, so they have to stay distinct after the cast.
    explicit AutoReleaseFlagProvider(Validation validation, Action enterAction = nullptr,
                                     Action exitAction = nullptr, Action createKeyValueAction = nullptr,
                                     Action disposeKeyValueAction = nullptr)
        : Base(
              std::move(validation), std::move(enterAction), std::move(exitAction),
              [](const T& flags) { return SplitEnumFlag(flags); },
              [](const T& flag) { return static_cast<int>(flag); }, std::move(createKeyValueAction),
              std::move(disposeKeyValueAction)) {}
};

}  // namespace game
