#pragma once

#include <map>

#include "data/definition/ExParam.h"
#include "framework/core/Singleton.h"
#include "world/events/FunctionImplimentation.h"

namespace game::world {

// The extra parameters of all events: those of the game's data, and those that scripts write.
struct EventKVExParam {
    std::optional<data::KVExParam> Param;
    data::KVExParam DynamicParam;
};

// Runs the events. Their scripts load beside the game; events begin in the order in which they were entered,
// share one frame's time, and end with their script or their owner.
class EventManager
    : public Singleton<EventManager>,
      public Implements<ISingleton, IFunctionImplimentationBridge, IEventPreprocessorExecutor> {
public:
    static constexpr const char* KVExParamDynamicKey = "DYN";
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    void OnAwake() override;
    void OnDestroyed() override;

    virtual Task<> Initialize();
    bool IsInitialized() const override { return _isInitialized; }

    // None for an event without a name and for one that the flags refuse.
    Ptr<EventHandle> EntryEvent(EventType type, const EventEntryParam& entryParam, Ptr<IEventOwner> owner,
                                Ptr<IEventAction> eventAction = nullptr) override;
    virtual void StopEvent(const Ptr<EventHandle>& handle);
    Ptr<EventHandle> FindEventFirst(const EventHandleKey& key) const override;
    std::vector<Ptr<EventHandle>> EnumerateEvent(const EventHandleKey& key) const;
    virtual void UpdateScene();  // once a frame

    Ptr<script::ScriptModule> GetInvokeFunctionModule(const std::string& functionName) const override;
    bool SetInvokeFunctionModule(const std::string& functionName,
                                 const Ptr<script::ScriptModule>& module) override;
    float ScriptTimeLimit() const { return _scriptTimeLimit; }  // of one script in one frame, in seconds

    world::EventKVExParam& EventKVExParam();
    const data::KVExParam* GetKVExParam(script::ExParam_ParamType type) override;
    data::KVExParam* GetKVDynamicExParam(script::ExParam_ModeType mode) override;  // made for writing

    Task<std::optional<std::string>> LoadInclude(std::string name, std::string path) override;

protected:
    virtual Ref<FunctionImplimentation> CreateFunctionImplementation();
    virtual void SetFunctionsFromImplimentation(Ref<FunctionImplimentation> implementation);
    void AddFunction(std::unique_ptr<script::IFunction_Base> function);  // in place of one of the same name
    virtual Ref<EventHandle> CreateEventHandle(EventId eventId, EventType type,
                                               const EventEntryParam& entryParam, Ptr<IEventOwner> owner,
                                               Ptr<IEventAction> eventAction);
    virtual void OnEntryEvent(EventHandle& handle) {}
    virtual bool IsActiveEventHandle(const EventHandle& handle) const;
    virtual std::string GetScriptAssetKeyFromEventName(const std::string& name) const {
        return "EventScript/" + name;
    }
    // From a source that is compiled once for all events of the name; none when there is no such script.
    Task<Ref<script::ScriptModule>> CreateScriptModule(std::string eventName, Ptr<EventHandle> handle,
                                                       data::ScriptSourceFlag flags);

private:
    using ScriptSourceKey = std::pair<std::string, data::ScriptSourceFlag>;
    using ScriptSourceRef = std::shared_ptr<script::ScriptSource>;

    template <class Match>
    Ptr<EventHandle> FindLive(Match&& match) const;
    bool IsRefused(const EventEntryParam& entryParam, const EventHandleKey& key) const;
    Task<> SetupEventHandle(Ptr<EventHandle> handle);
    Task<> LoadScriptSource(ScriptSourceKey key, ScriptSourceRef source);
    Task<std::optional<std::string>> LoadText(std::string address);
    void ActivateEntries();
    void UpdateActiveEvents();
    void UpdateScriptModules();
    void UpdateStopState();

    bool _isInitialized = false;
    std::map<std::string, std::unique_ptr<script::IFunction_Base>> _functions;
    std::vector<Ref<EventHandle>> _entryEvents, _activeEvents;  // in the order of entry
    std::vector<Ptr<script::ScriptModule>> _scriptModules;      // that run
    uint64_t _eventIdCounter = 0;
    AutoReleaseHandle _disableControl;
    std::map<std::string, Ptr<script::ScriptModule>> _invokeFunctions;
    Ref<FunctionImplimentation> _functionImplimentation;
    std::map<ScriptSourceKey, ScriptSourceRef> _scriptSources;  // also those that are being loaded
    std::unique_ptr<script::FallbackArgument> _fallbackArgument;
    float _scriptTimeLimit = 0;
    std::unique_ptr<world::EventKVExParam> _eventKVExParam;
};

}  // namespace game::world
