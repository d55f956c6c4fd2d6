/*
 * Gives scripts the functions by which they store results, call functions of other script modules,
 * start events and listen for them. A call finds its target module through the listener and adds
 * an invocation there; a waiting call returns a Pending that completes with the value stored under
 * the called function's name. Event starts wait in another way: the script function is called
 * again with its Pending and polls the listener's state until there is an answer.
 */
#include "script/functions/FunctionEvent.h"

namespace game::script {

using EventListeners = IFunctionListener_Event;

namespace {

// Adds an invocation to the target. The plain form returns the target's answer at once, the
// waiting form a Pending that completes when the invocation ends. A missing target fails here, so
// callers pass on their lookup unchecked.
ScriptResult CallModule(const Ptr<ScriptModule>& caller, const Ptr<ScriptModule>& target,
                        const std::string& function, const Value& argument, bool waits) {
    const Value failure = waits ? Value() : Value(0);
    // Whoever waits for a function of his own script would wait for ever.
    if (!target || (waits && target == caller)) return failure;
    IFInfo info{.FunctionName = function};
    if (!argument.IsNull()) info.Argument = argument;
    if (!waits) return target->AddInvokeFunction(std::move(info));

    const auto pending = std::make_shared<Pending>();
    // Shared by both callbacks, which may run after this function has returned. OnComplete fills
    // it and OnEnd passes it on, so an invocation that ends without completing gives null.
    const auto result = std::make_shared<Value>();
    info.OnComplete = [target, function, result] {
        *result = target->GetResultMap(function, false).value_or(Value());
    };
    info.OnEnd = [pending, result] { pending->Complete(*result); };
    // A refused invocation must not hand out the Pending, or the script would wait for the
    // callbacks of a call that was not taken.
    if (!target->AddInvokeFunction(std::move(info))) return failure;
    return PendingRef(pending);
}

}  // namespace

void Function_Event::OnRegister() {
    RegisterResults();
    RegisterCalls();
    RegisterEntries();
}

void Function_Event::RegisterResults() {
    // These functions need no listener: they find the module through the context, and without one
    // they store nothing.
    const auto store = [](const char* name, const char* parameters, auto put) {
        Create(name, parameters, [put](Context c, const PendingRef&) -> ScriptResult {
            if (const auto module = FunctionHelper::GetScriptModule(c)) put(*module, c);
            return {};
        });
    };
    store("Event::Result", "value", [](ScriptModule& m, Context c) { m.SetResult(c.Get("value")); });
    store("Event::ResultMap", "key value", [](ScriptModule& m, Context c) {
        const auto key = c.Get("key");
        // A null key stands for the running function's name, the key under which CallModule looks.
        // In function Foo, a null key with the value 5 stores 5 under Foo, and a waiting CallFunc
        // of Foo gets 5.
        m.SetResultMap(key.IsNull() ? m.CurrentInvoke().FunctionName : key.Text(), c.Get("value"));
    });
    store("Event::ResultFunc", "value",
          [](ScriptModule& m, Context c) { m.SetResultMap(m.CurrentInvoke().FunctionName, c.Get("value")); });
    Create("Event::CurrentFunc", "", [](Context c, const PendingRef&) -> ScriptResult {
        const auto module = FunctionHelper::GetScriptModule(c);
        return module && !module->CurrentInvoke().IsEmpty() ? Value(module->CurrentInvoke().FunctionName)
                                                            : Value();
    });
}

void Function_Event::RegisterCalls() {
    Add("Event::RegisterFunc", "name", [](EventListeners& l, Module m, Context c) {
        return !c.Text("name").empty() && l.RegisterInvoke(m, c.Text("name"));
    });
    for (const bool waits : {true, false}) {
        const std::string wait = waits ? "Wait" : "";
        const Value failure = waits ? Value() : Value(0);
        Add(
            "Event::" + wait + "CallFunc", "name argument",
            [waits](EventListeners& l, Module m, Context c) {
                const auto name = c.Text("name");
                return CallModule(m, l.GetInvokeScriptModule(name), name, c.Get("argument"), waits);
            },
            failure);
        Add(
            "Event::" + wait + "EndFunc", "name immediate",
            [waits](EventListeners& l, Module m, Context c) -> ScriptResult {
                const auto name = c.Get("name");
                // A null name means the calling script's own module. With immediate set it is
                // stopped and both forms answer 1; otherwise the waiting form fails with null in
                // CallModule, as the script would wait for itself.
                const auto target = name.IsNull() ? m : l.GetInvokeScriptModule(name.Text());
                if (target && c.Get("immediate").Truth()) {
                    target->Stop();
                    return 1;
                }
                return CallModule(m, target, ScriptSource::EndFunctionName, {}, waits);
            },
            failure);
    }
    Add("Event::HasFunc", "name", [](EventListeners& l, Module, Context c) {
        return l.GetInvokeScriptModule(c.Text("name")) != nullptr;
    });
}

void Function_Event::RegisterEntries() {
    constexpr auto c_plain = ScriptSourceFlag{};
    constexpr auto c_handler = ScriptSourceFlag::AddEventHandler;

    // One name serves twice: it finds the module and is the event to start in it. Without a module
    // the answer is false and EntryEvent is not called.
    const auto enter = [](EventListeners& l, Context c, ScriptSourceFlag flag) {
        const auto name = c.Text("name");
        const auto module = l.GetInvokeScriptModule(name);
        return module && l.EntryEvent(module, name, flag);
    };
    Add("Event::Entry", "name", [=](EventListeners& l, Module, Context c) { return enter(l, c, c_plain); });
    Add("Event::EntryHandler", "name",
        [=](EventListeners& l, Module, Context c) { return enter(l, c, c_handler); });

    // Starts at the first call, and asks at each later one.
    const auto addWaiting = [this](const std::string& name, const char* parameters, auto start, auto ask) {
        // The registered function keeps this listener, so its validity is checked at each call; a
        // wait ends with 0 once the listener is no longer valid.
        const auto listener = GetListener();
        Create(name, parameters,
               [listener, start, ask](Context c, const PendingRef& pending) -> ScriptResult {
                   if (!listener || !listener->IsValidListener()) return 0;
                   const auto module = FunctionHelper::GetScriptModule(c);
                   // The first call has no Pending yet. If the start succeeds it returns a fresh
                   // one, which nothing here completes: its presence marks the later calls as
                   // polls. A failed start answers 0 without a wait.
                   if (!pending)
                       return start(*listener, module, c) ? ScriptResult(std::make_shared<Pending>())
                                                          : ScriptResult(0);
                   const std::optional<bool> answer = ask(*listener, module, c);
                   return answer ? ScriptResult(*answer) : ScriptResult(pending);
               });
    };
    addWaiting(
        "Event::WaitEntryHandler", "name",
        [=](EventListeners& l, Module, Context c) { return enter(l, c, c_handler); },
        [](EventListeners& l, Module, Context c) -> std::optional<bool> {
            const auto state = l.GetInPreparationState(c.Text("name"));
            // Only this state keeps the wait going. NotFound is an answer too and ends it with
            // false.
            if (state == InPreparationState::InPreparation) return std::nullopt;
            return state == InPreparationState::Completed;
        });
    Add("Event::HasEvent", "name",
        [](EventListeners& l, Module, Context c) { return l.FindEventFirst(c.Text("name")) != nullptr; });
    Add("Event::IsInPreparation", "name", [](EventListeners& l, Module, Context c) {
        return l.GetInPreparationState(c.Text("name")) == InPreparationState::InPreparation;
    });

    for (const bool isOwner : {false, true}) {
        const std::string ending = isOwner ? "Owner" : "OL";
        const char* parameters = isOwner ? "name" : "objectFlags objectLabel name";
        const auto select = [isOwner](Context c) {
            // The empty selection means the script's owner, so both endings can share the calls
            // below.
            return isOwner ? ObjectSelection() : ObjectSelection{c.Text("objectFlags"), Label(c)};
        };
        const auto enterOn = [select](ScriptSourceFlag flag) {
            return [select, flag](EventListeners& l, Module m, Context c) {
                return l.EntryEventOL(m, select(c), c.Text("name"), flag);
            };
        };
        Add("Event::Entry" + ending, parameters, enterOn(c_plain));
        Add("Event::EntryHandler" + ending, parameters, enterOn(c_handler));
        addWaiting("Event::WaitEntryHandler" + ending, parameters, enterOn(c_handler),
                   [select](EventListeners& l, Module m, Context c) -> std::optional<bool> {
                       const auto state = l.GetEntryEventStateOL(m, select(c), c.Text("name"));
                       if (state == EntryEventState::Waiting) return std::nullopt;
                       return state == EntryEventState::Completed;
                   });
    }
    for (const bool once : {false, true}) {
        Add(once ? "Event::AddListenerOnce" : "Event::AddListener",
            "keyType subType functionName objectFlags objectLabel ?managedName",
            [once](EventListeners& l, Module m, Context c) {
                const auto keyType = c.Text("keyType");
                const auto function = c.Text("functionName");
                // Only keyType and functionName are required; an empty subType or managedName goes
                // to the listener as it is.
                return !keyType.empty() && !function.empty() &&
                       l.AddEventListener(m, keyType, c.Text("subType"), function,
                                          {c.Text("objectFlags"), Label(c)}, c.Text("managedName"), once);
            });
    }
}

}  // namespace game::script
