#pragma once

#include <algorithm>

#include "battle/ai/Strategy.h"
#include "framework/collections/SequencedDictionary.h"
#include "framework/collections/WorkList.h"

// The two kinds of store that run strategies. Reference says how a store refers to its strategies:
// Ref<IMoveStrategy> owns them, Ptr<PartyStateStrategy> leaves them to their scene object.
namespace game::battle {

// Keeps strategies by name; one at most is current. A strategy that ended stays current as long as its name
// is chosen.
template <class Reference>
class StrategyHolder {
public:
    using Result = decltype(std::declval<const Reference&>()->Execute());
    using NextStrategyName = std::function<std::string_view()>;
    using ChangeEvent = std::function<void(const std::string& oldName, const std::string& newName)>;

    // Without a function, every execution leaves no strategy current.
    void Setup(NextStrategyName nextStrategyNameFunc, ChangeEvent onChangeEvent = nullptr) {
        _nextStrategyNameFunc = std::move(nextStrategyNameFunc);
        _onChangeEvent = std::move(onChangeEvent);
    }

    // Takes the place of one of the same name. False without a name.
    bool AddStrategy(Reference strategy) {
        if (!strategy || strategy->StrategyName().empty()) return false;
        const auto name = strategy->StrategyName();
        _strategies.Set(name, std::move(strategy));
        return true;
    }
    bool RemoveStrategy(const std::string& name) {
        Reference removed;
        if (!_strategies.Remove(name, removed)) return false;
        if (removed.GetLife() == _current.GetLife()) ClearStrategy();
        return true;
    }
    // Nobody is current from now on, and nobody is told.
    void ClearStrategy() {
        _current = nullptr;
        _currentName.clear();
    }

    // An unknown name leaves no strategy current and is kept all the same.
    void ChangeCurrentStrategy(std::string_view name) {
        if (name == _currentName) return;
        const std::string newName(name);
        Reference next;
        const bool isKnown = _strategies.TryGetValue(newName, next);
        if (const auto left = _current; left && (isKnown || newName.empty())) left->OnExitStrategy();
        _current = next;
        if (next) next->OnEnterStrategy();
        if (_onChangeEvent) _onChangeEvent(std::string(_currentName), newName);
        _currentName = newName;
    }

    // Switches to the strategy whose turn it is and runs it.
    Result ExecuteStrategy() {
        ChangeCurrentStrategy(_nextStrategyNameFunc ? _nextStrategyNameFunc() : std::string_view());
        const auto running = _current;  // it may drop itself
        return running ? running->Execute() : Result();
    }

    const std::string& CurrentStrategyName() const { return _currentName; }  // may be of none that is here
    const Reference& CurrentStrategy() const { return _current; }
    template <class T>
    Ptr<T> CastCurrentStrategy() const {
        return Cast<T>(_current);
    }
    // Pairs of name and strategy in the order of their addition.
    const auto& EnumerateStrategy() const { return _strategies; }

private:
    std::string _currentName;
    Reference _current;
    SequencedDictionary<std::string, Reference> _strategies;
    NextStrategyName _nextStrategyNameFunc;
    ChangeEvent _onChangeEvent;
};

enum class PriorityStrategyExecuteResult { EmptyPriority, ExecuteCompleted, ExecuteContinue };

// Runs strategies that others have added, in their order. Each is entered by the execution that starts it and
// exited by the one after its end.
template <class Strategy>
class PriorityStrategy {
    using Reference = Ref<Strategy>;
    using List = std::vector<Reference>;

public:
    using Result = decltype(std::declval<Strategy&>().Execute());
    using Filter = std::function<bool(const Strategy&)>;

    bool HasPriorityStrategy() const { return !_priority.empty(); }
    Ptr<Strategy> PeekPriorityStrategy() const {
        return _priority.empty() ? nullptr : Ptr<Strategy>(_priority.front());
    }
    Ptr<Strategy> FindPriorityStrategyFirst(std::string_view name) const {
        const auto found = std::ranges::find_if(
            _priority, [name](const Reference& each) { return each->StrategyName() == name; });
        return found == _priority.end() ? nullptr : Ptr<Strategy>(*found);
    }

    bool AddPriorityStrategy(Reference strategy) {
        if (!strategy) return false;
        _priority.push_back(std::move(strategy));
        return true;
    }
    void ClearPriorityStrategy() { _priority.clear(); }  // nobody is told

    // Without a filter, all. True when there was any.
    bool CancelPriorityStrategy(const Filter& filter = nullptr) {
        WorkList<Reference> selected;
        for (const auto& each : _priority) {
            if (!filter || filter(*each)) selected->push_back(each);
        }
        for (const auto& each : selected) {
            if (Take(_running, each)) each->OnExitStrategy();
            each->Cancel();
            Take(_priority, each);
        }
        return !selected->empty();
    }

    // Starts those whose turn it is and appends what each running one yields.
    PriorityStrategyExecuteResult ExecuteStrategy(std::vector<Result>& results) {
        const bool isDenied = ExitEnded();
        if (_priority.empty()) return PriorityStrategyExecuteResult::EmptyPriority;
        if (!isDenied) StartWaiting();
        return ExecuteRunning(results);
    }

private:
    static bool Contains(const List& list, const Reference& strategy) {
        return std::ranges::find(list, strategy) != list.end();
    }
    static bool Take(List& list, const Reference& strategy) {
        const auto found = std::ranges::find(list, strategy);
        if (found == list.end()) return false;
        list.erase(found);
        return true;
    }

    // Whether one that goes on allows no others beside it.
    bool ExitEnded() {
        if (_running.empty()) return false;
        bool isDenied = false;
        WorkList<Reference> running;
        *running = _running;
        for (const auto& each : running) {
            if (Contains(_priority, each)) {
                isDenied |= each->IsPriorityDenyParallel();
            } else if (Take(_running, each)) {
                each->OnExitStrategy();
            }
        }
        return isDenied;
    }

    void StartWaiting() {
        WorkList<Reference> candidates;
        for (const auto& each : _priority) {
            const bool isAlone = _running.empty() && candidates->empty();
            if (!Contains(_running, each) && (isAlone || !each->IsPriorityDenyParallel())) {
                candidates->push_back(each);
            }
        }
        for (const auto& each : candidates) {
            if (!Contains(_priority, each)) continue;  // cancelled by one before it
            each->OnEnterStrategy();
            _running.push_back(each);
        }
    }

    PriorityStrategyExecuteResult ExecuteRunning(std::vector<Result>& results) {
        auto result = PriorityStrategyExecuteResult::ExecuteContinue;
        WorkList<Reference> running;
        *running = _running;
        for (const auto& each : running) {
            if (!Contains(_running, each)) continue;  // cancelled by one before it
            results.push_back(each->Execute());
            if (!each->IsEnd()) continue;
            Take(_priority, each);
            result = PriorityStrategyExecuteResult::ExecuteCompleted;
        }
        return result;
    }

    List _running;   // entered
    List _priority;  // to be run, in the order of their addition
};

// A strategy with its parameter.
template <class TStrategy, class TParam>
struct StrategyAndParam {
    TStrategy Strategy;
    TParam Param;
};

}  // namespace game::battle
