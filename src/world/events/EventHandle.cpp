#include "world/events/EventHandle.h"

#include "platform/object/AllSteps.h"
#include "ui/effects/EffectInfo.h"

namespace game::world {

void EventManagedCollector::AddObject(const std::string& name, std::function<void()> disposeAction) {
    auto group = std::ranges::find(_groups, name, &Group::name);
    if (group == _groups.end()) group = _groups.insert(group, Group{name, {}});
    group->actions.push_back(std::move(disposeAction));
}

void EventManagedCollector::Dispose(const std::string& name) {
    const auto group = std::ranges::find(_groups, name, &Group::name);
    if (group == _groups.end()) return;
    const auto ending = std::move(group->actions);
    _groups.erase(group);
    AllSteps steps;
    for (const auto& action : ending) steps.Run(action);
    steps.PassOnFailure();
}

void EventManagedCollector::Dispose() {
    AllSteps steps;
    for (const auto& group : std::exchange(_groups, {})) {
        for (const auto& action : group.actions) steps.Run(action);
    }
    steps.PassOnFailure();
}

EventHandle::EventHandle(world::EventId eventId, world::EventType eventType, EventEntryParam entryParam,
                         Ptr<IEventOwner> owner, Ptr<IEventAction> eventAction)
    : _eventId(eventId),
      _eventKey{owner, entryParam.EventName},
      _eventType(eventType),
      _entryParam(std::move(entryParam)),
      _owner(std::move(owner)),
      _eventAction(std::move(eventAction)) {
    if (!IsNullOrInvalidEventOwner(_owner)) {
        _bootOwnerPosition = _owner->EventOwnerPosition();
        _bootOwnerRotation = _owner->EventOwnerRotation();
    }
    SetFlags(EventHandleFlag::AllowInvalidOwner,
             HasAny(_entryParam.EventFlags, EventFlag::AllowInvalidOwner));
}

std::optional<Vector3> EventHandle::OwnerPosition() const {
    return IsNullOrInvalidEventOwner(_owner) ? _bootOwnerPosition : _owner->EventOwnerPosition();
}
std::optional<Quaternion> EventHandle::OwnerRotation() const {
    return IsNullOrInvalidEventOwner(_owner) ? _bootOwnerRotation : _owner->EventOwnerRotation();
}

void EventHandle::OnEntry() {
    if (_eventState != EventState::None) return;
    _eventState = EventState::Entry;
    if (_eventAction) _eventAction->OnEntry(*this);
}

void EventHandle::Setup(Ref<script::ScriptModule> scriptModule) {
    if (_eventState != EventState::Entry || _isEnding) return;
    _scriptModule = std::move(scriptModule);
    _eventState = EventState::Setuped;
    if (_eventAction) _eventAction->OnSetup(*this);
}

void EventHandle::OnActive() {
    if (_eventState != EventState::Setuped || _isEnding) return;
    _eventState = EventState::Active;
    if (_eventAction) _eventAction->OnActive(*this);
}

void EventHandle::Dispose() {
    OnDestroyed();
    if (std::exchange(_isEnding, true)) return;
    AllSteps steps;
    steps.Run([this] {
        if (_eventAction) _eventAction->OnDispose(*this);
    });
    const auto module = std::exchange(_scriptModule, nullptr);
    steps.Run([&] {
        if (module) module->Dispose();
    });
    _owner = nullptr;
    steps.Run([this] { _managedCollector.Dispose(); });
    _eventState = EventState::Disposed;
    steps.PassOnFailure();
}

bool EventHandle::RegisterManaged(const std::string& managedName, std::function<void()> disposeAction) {
    if (!_isEnding) {
        _managedCollector.AddObject(managedName, std::move(disposeAction));
    } else {
        disposeAction();
    }
    return true;
}

bool EventHandle::RegisterManagedEffect(const EffectInfoRef& effect, script::PlayEffectFlag flags,
                                        const std::string& managedName) {
    using enum script::PlayEffectFlag;
    if (!effect || !HasAny(flags, WithFlags(Managed, ManagedImmediate))) return false;
    const bool immediate = HasAny(flags, ManagedImmediate);
    return RegisterManaged(managedName, [effect, immediate] { effect->Stop(immediate); });
}

bool EventHandle::RegisterManagedDisposableObject(std::shared_ptr<platform::IDisposable> object,
                                                  const std::string& managedName) {
    return object && RegisterManaged(managedName, [object] { object->Dispose(); });
}

Task<bool> EventHandle::WaitInvokeFunction(script::IFInfo info, CancellationToken cancellationToken) {
    co_await GetAppTask().WaitWhile([this] { return IsBooting(); }, cancellationToken);
    if (!_scriptModule) co_return false;

    struct Progress {
        bool isCompleted = false, isEnded = false;
    };
    const auto progress = std::make_shared<Progress>();
    const auto marking = [progress](bool Progress::*mark, std::function<void()> callersAction) {
        return [progress, mark, callersAction = std::move(callersAction)] {
            const auto marked = OnRelease([&] { (*progress).*mark = true; });  // also when the action fails
            if (callersAction) callersAction();
        };
    };
    info.OnComplete = marking(&Progress::isCompleted, std::move(info.OnComplete));
    info.OnEnd = marking(&Progress::isEnded, std::move(info.OnEnd));
    if (!_scriptModule->AddInvokeFunction(std::move(info))) co_return false;
    co_await GetAppTask().FastWaitUntil([progress] { return progress->isEnded; }, cancellationToken);
    co_return progress->isCompleted;
}

Task<std::optional<script::Value>> EventHandle::GetWaitInvokeFunction(script::IFInfo info,
                                                                      std::string resultKey, bool keepResult,
                                                                      CancellationToken cancellationToken) {
    if (resultKey.empty()) resultKey = info.FunctionName;
    const bool isCompleted = co_await WaitInvokeFunction(std::move(info), cancellationToken);
    if (!isCompleted || !_scriptModule) co_return std::nullopt;
    co_return _scriptModule->GetResultMap(resultKey, keepResult);
}

}  // namespace game::world
