#include "script/story/StoryRunner.h"

#include "platform/log/Log.h"
#include "platform/task/Waits.h"

namespace game::script {

void CallStack::AddScenario(const std::string& name, std::string_view text) {
    _scenarios.insert_or_assign(name, Scenario(text));
}
const Scenario& CallStack::CurrentScenario() const {
    const auto found = _scenarios.find(_place.scenario);
    if (found == _scenarios.end()) throw ArgumentException("There is no scenario " + _place.scenario);
    return found->second;
}

void CallStack::JumpToLabel(const std::string& label) {
    const auto& scenario = CurrentScenario();
    const int index = scenario.IndexOf(label);
    _place.index = index >= 0 ? index : static_cast<int>(scenario.Size());
}
bool CallStack::Pop() {
    if (_calls.empty()) return false;
    _place = std::move(_calls.back());
    _calls.pop_back();
    return true;
}
void CallStack::CallMacro(const std::string& name) {
    const auto found = _macros.find(name);
    if (found == _macros.end()) return;
    Push();
    _place = found->second;
}

// Keeps the command while it runs, even when nobody waits for it any more.
static Task<bool> Execute(Ref<ICommand> command, Ptr<CallStack> callStack, Ptr<StoryContext> context,
                          StoryRunnerMode mode) {
    co_return co_await command->Execute(callStack, context, mode);
}

Task<> StoryRunner::Run(std::string scenario, CancellationToken token) {
    constexpr int commandsPerFrame = 1000;  // so that a story that runs in a circle stops nothing else
    _skip = CancellationTokenSource::Linked(token, {});
    const auto end = _skip.Token();
    _callStack->JumpToScenario(scenario);
    for (int count = 1; !end.IsCancellationRequested(); ++count) {
        const int next = _callStack->CommandIndex() + 1;
        if (next >= static_cast<int>(_callStack->CurrentScenario().Size())) {
            if (_callStack->Pop()) continue;
            co_return;
        }
        _callStack->JumpToCommand(next);
        auto execution = Execute(_callStack->CurrentScenario().At(next), _callStack, _context, Mode);
        const auto failure = co_await wait::Outcome(wait::WithToken(wait::WithoutResult(execution), end));
        if (failure && !end.IsCancellationRequested())
            Log::Warning("A command of a story failed: " + LogEntry{.exception = failure}.Text());
        else if (!failure && execution.GetResult())
            co_return;
        if (count % commandsPerFrame == 0) co_await wait::Yield();
    }
    token.ThrowIfCancellationRequested();
}

}  // namespace game::script
