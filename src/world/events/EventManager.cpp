#include "world/events/EventManager.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/async/AsyncFlow.h"
#include "framework/collections/WorkList.h"
#include "framework/core/ServiceLocator.h"
#include "platform/content/Asset.h"
#include "platform/task/Time.h"
#include "ui/input/IGameInputService.h"
#include "world/events/EventPreprocessor.h"

namespace game::world {

using data::ScriptSourceFlag;
using script::ExParam_ModeType;
using script::ExParam_ParamType;

static bool IsEnded(const Ptr<script::ScriptModule>& module) { return !module || !module->IsRunning(); }

void EventManager::OnAwake() { script::FunctionHelper::ResetIntrinsic(); }

void EventManager::OnDestroyed() {
    Singleton::OnDestroyed();
    _scriptModules.clear();
    _invokeFunctions.clear();
    // Each one ends here: whoever waits for it keeps it in memory.
    for (auto* events : {&_entryEvents, &_activeEvents}) {
        for (const auto& handle : std::exchange(*events, {})) RunHook([&] { handle->Dispose(); });
    }
    _scriptSources.clear();
    _fallbackArgument.reset();
    script::FunctionHelper::ResetIntrinsic();
    _functions.clear();
    _disableControl = nullptr;
    _functionImplimentation = nullptr;
    _isInitialized = false;
}

// ---- Functions

Task<> EventManager::Initialize() {
    if (std::exchange(_isInitialized, true)) co_return;
    SetFunctionsFromImplimentation(CreateFunctionImplementation());
    for (const auto& [name, function] : _functions) function->Register();
    _fallbackArgument = std::make_unique<script::FallbackArgument>();
    _fallbackArgument->Setup();
    _fallbackArgument->SetKVExParamGetter("", [this] { return GetKVExParam(ExParam_ParamType::Static); });
    _fallbackArgument->SetKVExParamGetter(KVExParamDynamicKey,
                                          [this] { return GetKVExParam(ExParam_ParamType::Dynamic); });
}

Ref<FunctionImplimentation> EventManager::CreateFunctionImplementation() {
    return New<FunctionImplimentation>(Ptr<EventManager>(this));
}

void EventManager::SetFunctionsFromImplimentation(Ref<FunctionImplimentation> implementation) {
    _functionImplimentation = std::move(implementation);
    const Ptr<FunctionImplimentation> listener = _functionImplimentation;
    const Ptr<script::IFunctionListener_Core> core = listener;
    AddFunction(std::make_unique<script::Function_Internal>(core));
    AddFunction(std::make_unique<script::Function_Core>(core));
    AddFunction(std::make_unique<script::Function_Math>(core));
    AddFunction(std::make_unique<script::Function_Event>(listener));
    AddFunction(std::make_unique<script::Function_Effect>(listener));
    AddFunction(std::make_unique<script::Function_ExParam>(listener));
}

void EventManager::AddFunction(std::unique_ptr<script::IFunction_Base> function) {
    const auto name = function->Name();
    _functions[name] = std::move(function);
}

Ptr<script::ScriptModule> EventManager::GetInvokeFunctionModule(const std::string& functionName) const {
    const auto found = _invokeFunctions.find(functionName);
    return found == _invokeFunctions.end() ? nullptr : found->second;
}

bool EventManager::SetInvokeFunctionModule(const std::string& functionName,
                                           const Ptr<script::ScriptModule>& module) {
    if (!module || !module->IsAddEventHandler() || functionName.empty()) return false;
    _invokeFunctions[functionName] = module;
    return true;
}

world::EventKVExParam& EventManager::EventKVExParam() {
    if (!_eventKVExParam) _eventKVExParam = std::make_unique<world::EventKVExParam>();
    return *_eventKVExParam;
}

const data::KVExParam* EventManager::GetKVExParam(ExParam_ParamType type) {
    if (type == ExParam_ParamType::Dynamic) return GetKVDynamicExParam(ExParam_ModeType::ReadOnly);
    return _eventKVExParam && _eventKVExParam->Param ? &*_eventKVExParam->Param : nullptr;
}

data::KVExParam* EventManager::GetKVDynamicExParam(ExParam_ModeType mode) {
    if (mode == ExParam_ModeType::Write) return &EventKVExParam().DynamicParam;
    return _eventKVExParam ? &_eventKVExParam->DynamicParam : nullptr;
}

// ---- Entering

template <class Match>
Ptr<EventHandle> EventManager::FindLive(Match&& match) const {
    for (const auto* events : {&_entryEvents, &_activeEvents}) {
        for (const auto& handle : *events) {
            if (handle->IsValid() && match(*handle)) return handle;
        }
    }
    return nullptr;
}

Ptr<EventHandle> EventManager::FindEventFirst(const EventHandleKey& key) const {
    return FindLive([&](const EventHandle& handle) { return handle.HasEvent(key); });
}

std::vector<Ptr<EventHandle>> EventManager::EnumerateEvent(const EventHandleKey& key) const {
    std::vector<Ptr<EventHandle>> found;
    FindLive([&](EventHandle& handle) {
        if (handle.HasEvent(key)) found.emplace_back(&handle);
        return false;
    });
    return found;
}

bool EventManager::IsRefused(const EventEntryParam& entryParam, const EventHandleKey& key) const {
    const auto has = [&](EventFlag flag) { return HasAny(entryParam.EventFlags, flag); };
    if (has(EventFlag::DenySameEventName) &&
        FindLive([&](const EventHandle& handle) { return handle.HasSameEventName(key.Name); })) {
        return true;
    }
    if (has(EventFlag::DenySameEventDynamicId)) return bool(FindEventFirst(key));
    return !has(EventFlag::AllowSame) && FindLive([&](const EventHandle& handle) {
        return handle.HasEvent(key) && handle.DynamicId() == entryParam.DynamicId;
    });
}

Ref<EventHandle> EventManager::CreateEventHandle(EventId eventId, EventType type,
                                                 const EventEntryParam& entryParam, Ptr<IEventOwner> owner,
                                                 Ptr<IEventAction> eventAction) {
    return New<EventHandle>(eventId, type, entryParam, std::move(owner), std::move(eventAction));
}

Ptr<EventHandle> EventManager::EntryEvent(EventType type, const EventEntryParam& entryParam,
                                          Ptr<IEventOwner> owner, Ptr<IEventAction> eventAction) {
    if (entryParam.EventName.empty() || IsRefused(entryParam, {owner, entryParam.EventName})) return nullptr;
    const auto handle =
        CreateEventHandle({++_eventIdCounter}, type, entryParam, std::move(owner), std::move(eventAction));
    OnEntryEvent(*handle);
    handle->OnEntry();
    _entryEvents.push_back(handle);
    if (handle->EntryParam().StopFlags != StopFlag{}) UpdateStopState();
    AsyncFlow::Run(SetupEventHandle(handle));
    return handle;
}

void EventManager::StopEvent(const Ptr<EventHandle>& handle) {
    if (!IsNullOrInvalid(handle)) handle->Dispose();
}

Task<> EventManager::SetupEventHandle(Ptr<EventHandle> handle) {
    const auto& entry = handle->EntryParam();
    if (HasAny(entry.ScriptSourceFlags, ScriptSourceFlag::NoScript)) {
        handle->Setup(nullptr);
        co_return;
    }
    // Whatever went wrong: an event that can't begin doesn't hold up those behind it.
    const auto failing = OnRelease([handle] {
        if (handle && handle->EventState() == EventState::Entry) handle->Dispose();
    });
    auto module = co_await CreateScriptModule(entry.EventName, handle, entry.ScriptSourceFlags);
    if (module && handle) handle->Setup(std::move(module));
}

// ---- Scripts

Task<std::optional<std::string>> EventManager::LoadText(std::string address) {
    const auto content =
        co_await assets::ResourceLoader::GetAsset<TextAsset>(std::move(address), GetCancellationToken());
    const auto text = content ? content->GetOriginal(assets::HolderCollectionType::NoCollection) : nullptr;
    co_return text ? std::optional(std::string(text->Text())) : std::nullopt;
}

Task<std::optional<std::string>> EventManager::LoadInclude(std::string name, std::string path) {
    return LoadText(GetScriptAssetKeyFromEventName(path));
}

Task<> EventManager::LoadScriptSource(ScriptSourceKey key, ScriptSourceRef source) {
    // The next one who asks tries again when this fails.
    const auto ending = OnRelease([this, key, source] {
        const auto found = _scriptSources.find(key);
        if (!source->IsValid() && found != _scriptSources.end() && found->second == source)
            _scriptSources.erase(found);
    });
    auto text = co_await LoadText(GetScriptAssetKeyFromEventName(key.first));
    if (!text) co_return;
    const auto preprocessor = New<EventPreprocessor>(key.first, Ptr<EventManager>(this));
    const auto expanded = co_await preprocessor->Preprocess(std::move(*text));
    if (!source->Initialize(key.first, expanded, key.second)) source->Dispose();
}

Task<Ref<script::ScriptModule>> EventManager::CreateScriptModule(std::string eventName,
                                                                 Ptr<EventHandle> handle,
                                                                 ScriptSourceFlag flags) {
    const ScriptSourceKey key{std::move(eventName), flags};
    auto& place = _scriptSources[key];
    const bool isNew = !place;
    if (isNew) place = std::make_shared<script::ScriptSource>();
    const ScriptSourceRef source = place;
    if (isNew) {
        co_await LoadScriptSource(key, source);
    } else {
        co_await GetAppTask().FastWaitUntil([this, key, source] {
            const auto found = _scriptSources.find(key);
            return source->IsValid() || found == _scriptSources.end() || found->second != source;
        });
    }
    if (!source->IsValid()) co_return nullptr;
    auto module = New<script::ScriptModule>();
    if (!module->Initialize(source, handle)) co_return nullptr;
    co_return module;
}

// ---- Each frame

void EventManager::UpdateScene() {
    ActivateEntries();
    UpdateActiveEvents();
    UpdateScriptModules();
    UpdateStopState();
}

void EventManager::ActivateEntries() {
    std::erase_if(_entryEvents, [](const auto& handle) { return !handle->IsValid(); });
    while (!_entryEvents.empty() && _entryEvents.front()->EventState() == EventState::Setuped) {
        const Ref<EventHandle> handle = _entryEvents.front();
        _entryEvents.erase(_entryEvents.begin());
        _activeEvents.push_back(handle);
        handle->OnActive();
        if (const auto module = handle->ScriptModule()) _scriptModules.push_back(module);
    }
}

bool EventManager::IsActiveEventHandle(const EventHandle& handle) const {
    if (!handle.IsValid()) return false;
    const auto module = handle.ScriptModule();
    if (module && !module->IsRunning()) return false;
    return handle.IsAllowInvalidOwner() || !handle.EventKey().Owner.GetLife() ||
           !IsNullOrInvalidEventOwner(handle.Owner());
}

void EventManager::UpdateActiveEvents() {
    const WorkList<Ref<EventHandle>> events;
    events->assign(_activeEvents.begin(), _activeEvents.end());
    for (const auto& handle : events) {
        if (handle->IsValid() && !IsActiveEventHandle(*handle)) handle->Dispose();
    }
    std::erase_if(_activeEvents, [](const auto& handle) { return !handle->IsValid(); });
}

void EventManager::UpdateScriptModules() {
    std::erase_if(_scriptModules, IsEnded);
    std::erase_if(_invokeFunctions, [](const auto& function) { return IsEnded(function.second); });
    if (_scriptModules.empty()) return;

    // All scripts together get about one frame.
    const int rate = Time::TargetFrameRate() >= 1 ? Time::TargetFrameRate() : 60;
    _scriptTimeLimit = 1.0f / static_cast<float>(rate) / static_cast<float>(_scriptModules.size());
    for (size_t i = 0; i < _scriptModules.size(); ++i) {
        if (const auto module = _scriptModules[i])
            module->Update(module->ScriptTimeLimit.value_or(_scriptTimeLimit));
    }
    std::erase_if(_scriptModules, IsEnded);
}

void EventManager::UpdateStopState() {
    const bool stopsInput = bool(FindLive(
        [](const EventHandle& handle) { return HasAny(handle.EntryParam().StopFlags, StopFlag::Input); }));
    const auto input = stopsInput ? ServiceLocator<ui::IGameInputService>::Instance() : nullptr;
    // The new one is taken before the old one is given back, so the player doesn't get control in between.
    const auto before = std::exchange(_disableControl, input ? input->AutoReleaseDisableControll() : nullptr);
    if (before) before->Dispose();
}

}  // namespace game::world
