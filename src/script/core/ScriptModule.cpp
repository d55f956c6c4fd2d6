/*
 * Runs event scripts and lets outside code call their functions. ScriptSource compiles the text
 * once, with a loop appended if it is to take calls; each ScriptModule runs that code in its own
 * interpreter, a slice per Update. A call goes into the script's own list __i_invoke, or waits in
 * _invokeQueue until the script has created that list. The loop takes it out, reports its start
 * and its end by id, and EndInvoke then runs the callbacks kept under that id.
 */
#include "script/core/ScriptModule.h"

#include "platform/log/Log.h"

namespace game::script {

namespace {

// After the script's own code: each frame the calls from outside, then the script's Update.
constexpr const char* c_invokeLoop = R"(
__i_invoke_loop = true
__i_end_invoke = function(arg)
	globals.__i_invoke_loop = false
end function

__i_update_exists = varexists("Update")

__i_invoke = []
while __i_invoke_loop

    while __i_invoke.len > 0
        __i_current_invoke = __i_invoke.pull
        Internal::StartInvoke(__i_current_invoke[0], __i_current_invoke[1])
        if __i_current_invoke.len > 3 then
            __i_current_invoke[2](__i_current_invoke[3])
        else
            __i_current_invoke[2]
        end if
        Internal::EndInvoke(__i_current_invoke[0], __i_current_invoke[1])
    end while

    if __i_update_exists then
		Update
	end if

    yield

end while)";

// For whoever writes the script.
platform::script::Interpreter::Output WarningsOf(const std::string& name) {
    return [name](const std::string& text) { Log::Warning("The script " + name + ": " + text); };
}

void Call(const std::function<void()>& callback) {
    if (callback) callback();
}

}  // namespace

bool ScriptSource::Initialize(std::string name, const std::string& source, ScriptSourceFlag flags) {
    // A second call changes nothing, not even the name or the flags.
    if (_interpreter) return true;
    _name = std::move(name);
    _flags = flags;
    // The loop is part of the compiled text, so the flag has to be set here; setting it later adds
    // no loop.
    _interpreter = std::make_unique<platform::script::Interpreter>(
        IsAddEventHandler() ? source + c_invokeLoop : source, nullptr, WarningsOf(_name));
    return _interpreter->Compile();
}

ScriptModule::~ScriptModule() {
    RunHook([this] { Dispose(); });
}

bool ScriptModule::Initialize(std::shared_ptr<const ScriptSource> scriptSource,
                              Ptr<IEventHandle> eventHandle) {
    if (_interpreter) return true;
    if (!scriptSource || !scriptSource->IsValid()) return false;
    _source = std::move(scriptSource);
    _name = _source->Name();
    _eventHandle = std::move(eventHandle);
    // A script that fails ends everybody's waiting for it.
    const auto warn = WarningsOf(_name);
    // Starts with an empty text, as the code comes from the source already compiled. An error
    // reported by the interpreter also stops the module, so that pending calls get their OnEnd.
    _interpreter =
        std::make_shared<platform::script::Interpreter>("", nullptr, [this, warn](const std::string& text) {
            warn(text);
            Stop();
        });
    _interpreter->RunCodeOf(*_source->Interpreter());
    _interpreter->Host = Ptr<Object>(this);
    return true;
}

void ScriptModule::Update(float timeLimit) {
    if (!IsRunning()) return;
    const auto kept = Ref<ScriptModule>::Share(this);  // a script may end its own event
    // Before the script runs, so that calls placed now can be taken up in this same frame. Their
    // callbacks may dispose the module, hence the check that follows.
    PlaceQueuedCalls();
    if (const auto running = _interpreter) running->Run(timeLimit);
}

void ScriptModule::Stop() {
    if (!_interpreter) return;
    _interpreter->Stop();
    // Both stores are emptied before a callback runs, because a callback may add a call or stop
    // the module again. Placed calls end first, in the text order of their ids (IF_10 before
    // IF_2), then the queued ones; none gets OnComplete.
    const auto infos = std::exchange(_invokeInfos, {});
    const auto queue = std::exchange(_invokeQueue, {});
    _currentInvoke = {};
    for (const auto& [id, info] : infos) Call(info.OnEnd);
    for (const auto& info : queue) Call(info.OnEnd);
}

void ScriptModule::Dispose() {
    if (!_interpreter) return;
    // Has to precede the reset: Stop does nothing without an interpreter, and the waiting calls
    // would go without their OnEnd.
    Stop();
    _interpreter.reset();
    _eventHandle = nullptr;
    ClearAutoReleaseObject();
}

bool ScriptModule::IsInPreparation() const {
    // The list comes into being when the script's own code is through, which may take several
    // frames if that code yields.
    return _interpreter && IsAddEventHandler() && !_interpreter->GetGlobal("__i_invoke").AsList();
}

IFResult ScriptModule::InvokeFunction(const IFInfo& info) {
    if (!_interpreter) return IFResult::Failed_Invalid;
    if (!IsAddEventHandler()) return IFResult::Failed_NotFoundHandler;
    const auto calls = _interpreter->GetGlobal("__i_invoke").AsList();
    if (!calls) return IFResult::InPreparation;
    const auto function = _interpreter->GetGlobal(info.FunctionName);
    if (function.IsNull()) return IFResult::Failed_NotFoundFunction;

    const auto id = "IF_" + std::to_string(++_lastInvokeId);
    // Kept under its id before the script can see the call, so that EndInvoke finds it.
    _invokeInfos[id] = info;
    // The loop reads these by position: id, name, function, and a fourth element only if there is
    // an argument. The function is fixed here, so a later change of the global does not affect
    // this call.
    platform::script::List call{id, info.FunctionName, function};
    if (!info.Arguments.empty()) {
        const auto argument = std::make_shared<platform::script::Map>();
        for (const auto& [key, value] : info.Arguments) argument->entries.Set(Value(key), value);
        call.emplace_back(argument);
    } else if (info.Argument) {
        call.push_back(*info.Argument);
    }
    calls->emplace_back(std::move(call));
    return IFResult::Succeeded;
}

bool ScriptModule::AddInvokeFunction(IFInfo info) {
    const bool isPossible = _interpreter && !info.IsEmpty() && IsAddEventHandler();
    // A script that isn't running counts as in preparation, so the call is queued. True thus does
    // not promise that the function exists; for a queued call that is found out when it is placed.
    const auto result = !isPossible   ? IFResult::Failed_Invalid
                        : IsRunning() ? InvokeFunction(info)
                                      : IFResult::InPreparation;
    if (result == IFResult::Succeeded) {
        Call(info.OnStart);
    } else if (result == IFResult::InPreparation) {
        _invokeQueue.push_back(std::move(info));
    } else {
        Call(info.OnEnd);
        return false;
    }
    return true;
}

void ScriptModule::PlaceQueuedCalls() {
    while (!_invokeQueue.empty()) {
        const auto result = InvokeFunction(_invokeQueue.front());
        // The call stays at the front, with the others behind it, and keeps its turn.
        if (result == IFResult::InPreparation) return;
        const auto info = std::move(_invokeQueue.front());
        // Taken out before its callback runs, as that may change the queue.
        _invokeQueue.pop_front();
        Call(result == IFResult::Succeeded ? info.OnStart : info.OnEnd);
    }
}

void ScriptModule::EndInvoke(const std::string& id) {
    _currentInvoke = {};
    // Taken out first, so that callbacks run once at most, even if one of them stops the module.
    // After a Stop the id is unknown and nothing happens.
    const auto node = _invokeInfos.extract(id);
    if (!node) return;
    Call(node.mapped().OnComplete);
    Call(node.mapped().OnEnd);
}

std::optional<Value> ScriptModule::GetResultMap(const std::string& key, bool keepResult) {
    const auto found = _resultMap.find(key);
    if (found == _resultMap.end()) return std::nullopt;
    // A copy, since erasing the entry would destroy the value.
    const auto value = found->second;
    if (!keepResult) _resultMap.erase(found);
    return value;
}

bool ScriptModule::SetAutoReleaseObject(const std::string& name, AutoReleaseHandle object) {
    if (name.empty()) return false;
    // The old handle is disposed before the new one is stored; an empty handle just clears the
    // name.
    ClearAutoReleaseObject(name);
    if (object) _autoReleaseObjects[name] = std::move(object);
    return true;
}

bool ScriptModule::ClearAutoReleaseObject(const std::string& name) {
    // Out of the map before Dispose, so that a call back into here finds no entry to dispose
    // twice.
    const auto node = _autoReleaseObjects.extract(name);
    if (node) node.mapped()->Dispose();
    return !node.empty();
}

void ScriptModule::ClearAutoReleaseObject() {
    for (const auto& [name, object] : std::exchange(_autoReleaseObjects, {})) object->Dispose();
}

}  // namespace game::script
