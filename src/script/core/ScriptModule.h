#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/definition/ScriptSourceFlag.h"
#include "framework/math/Flags.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Object.h"
#include "platform/script/Interpreter.h"

// Event scripts: a text compiled once, and its runs, each for one event.
namespace game::script {

using data::ScriptSourceFlag;
using platform::script::Value;

// The event that a script belongs to.
struct IEventHandle {
    virtual ~IEventHandle() = default;
};

class ScriptSource final {
public:
    // Ends the loop that runs calls from outside.
    static constexpr const char* EndFunctionName = "__i_end_invoke";

    // False: can't be used.
    bool Initialize(std::string name, const std::string& source, ScriptSourceFlag flags);
    void Stop() {
        if (_interpreter) _interpreter->Stop();
    }
    void Dispose() { _interpreter.reset(); }

    bool IsValid() const { return _interpreter != nullptr; }
    bool IsAddEventHandler() const { return HasAny(_flags, ScriptSourceFlag::AddEventHandler); }
    const std::string& Name() const { return _name; }
    ScriptSourceFlag Flags() const { return _flags; }
    void SetFlags(ScriptSourceFlag flags, bool val) { _flags = WithFlags(_flags, flags, val); }
    const platform::script::Interpreter* Interpreter() const { return _interpreter.get(); }

private:
    std::unique_ptr<platform::script::Interpreter> _interpreter;
    std::string _name;
    ScriptSourceFlag _flags{};
};

// A call of a script's function from outside. OnStart comes when it has its place in the script, OnComplete
// when the function has returned, OnEnd in every case, last.
struct IFInfo {
    std::string FunctionName;
    std::vector<std::pair<std::string, Value>> Arguments;  // reach the function as one map
    std::optional<Value> Argument;                         // reaches it as it is
    std::function<void()> OnStart;
    std::function<void()> OnComplete;
    std::function<void()> OnEnd;

    bool HasArgument() const { return !Arguments.empty() || Argument; }
    bool IsEmpty() const { return FunctionName.empty(); }
};
enum class IFResult {
    Succeeded = 0,
    InPreparation = 1,  // the script has not come to its loop yet
    Failed_Invalid = -1,
    Failed_NotFoundHandler = -2,
    Failed_NotFoundFunction = -3
};

class ScriptModule final : public Object {
public:
    struct CurrentInvokeInfo {
        std::string Id;
        std::string FunctionName;
        bool IsEmpty() const { return Id.empty(); }
    };

    ~ScriptModule() override;
    bool Initialize(std::shared_ptr<const ScriptSource> scriptSource, Ptr<IEventHandle> eventHandle);
    void Update(float timeLimit);  // one frame, in seconds of running
    void Stop();                   // calls that still run end
    void Dispose();

    bool IsValid() const { return _interpreter != nullptr; }
    bool IsRunning() const { return _interpreter && _interpreter->IsRunning(); }
    bool IsAddEventHandler() const { return _source && _source->IsAddEventHandler(); }
    bool IsInPreparation() const;
    const std::string& Name() const { return _name; }
    Ptr<IEventHandle> EventHandle() const { return _eventHandle; }
    template <class T>
    Ptr<T> GetEventHandle() const {
        return Cast<T>(_eventHandle);
    }

    // False, and only OnEnd runs, for a call that can't be made.
    bool AddInvokeFunction(IFInfo info);
    const CurrentInvokeInfo& CurrentInvoke() const { return _currentInvoke; }
    void StartInvoke(const std::string& id, const std::string& functionName) {
        _currentInvoke = {id, functionName};
    }
    void EndInvoke(const std::string& id);

    // What the script reports.
    const std::optional<Value>& Result() const { return _result; }
    void SetResult(std::optional<Value> result) { _result = std::move(result); }
    void SetResultMap(const std::string& key, Value value) { _resultMap[key] = std::move(value); }
    // Taken out unless it is kept.
    std::optional<Value> GetResultMap(const std::string& key, bool keepResult);
    bool HasResultMap(const std::string& key) const { return _resultMap.contains(key); }
    bool RemoveResultMap(const std::string& key) { return _resultMap.erase(key) > 0; }
    void ClearResultMap() { _resultMap.clear(); }

    // Handles that end with the script at the latest. A new one, or none, ends the one of the same name.
    bool SetAutoReleaseObject(const std::string& name, AutoReleaseHandle object);
    bool ClearAutoReleaseObject(const std::string& name);
    void ClearAutoReleaseObject();

    std::optional<float> ScriptTimeLimit;  // of its own, in place of the common slice

private:
    IFResult InvokeFunction(const IFInfo& info);
    void PlaceQueuedCalls();

    std::shared_ptr<const ScriptSource> _source;
    std::shared_ptr<platform::script::Interpreter> _interpreter;  // a frame that disposes us ends first
    std::string _name;
    Ptr<IEventHandle> _eventHandle;
    std::optional<Value> _result;
    std::map<std::string, Value> _resultMap;
    int64_t _lastInvokeId = 0;
    std::map<std::string, IFInfo> _invokeInfos;
    std::deque<IFInfo> _invokeQueue;
    CurrentInvokeInfo _currentInvoke;
    std::map<std::string, AutoReleaseHandle> _autoReleaseObjects;
};

}  // namespace game::script
