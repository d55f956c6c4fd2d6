/*
 * Plays a scenario one command at a time and keeps track of where it stands. A place holds the
 * index of the command already taken, so Play fetches the one behind it, and a command jumps,
 * calls or returns simply by changing the place in the call stack it is given. Run wraps Play: it
 * links the caller's token with the one that Skip cancels, and has the context undo its changes
 * when the play is broken off.
 */
#include "script/story/StoryRunner.h"

#include "platform/log/Log.h"
#include "platform/task/Waits.h"

namespace game::script {

const Scenario& CallStack::AddScenario(const std::string& name, std::string_view text) {
    return _scenarios.insert_or_assign(name, Scenario(text)).first->second;
}
std::vector<StoryAsset> CallStack::Assets() const {
    std::vector<StoryAsset> assets;
    for (const auto& [name, scenario] : _scenarios) {
        const auto more = scenario.Assets();
        assets.insert(assets.end(), more.begin(), more.end());
    }
    return assets;
}

void CallStack::JumpToScenario(const std::string& name) {
    if (!_scenarios.contains(name)) throw ArgumentException("There is no scenario " + name);
    _place = {name, -1};
}
void CallStack::JumpToLabel(const std::string& label) {
    _place.index = CurrentScenario().IndexOf(label);
    if (_place.index >= 0) return;
    // Without the label the story ends: in a scenario of 10 commands the index becomes 10, Play
    // computes 11, finds it past the end, and with the calls cleared Return has nowhere to go back
    // to.
    _calls.clear();
    _place.index = static_cast<int>(CurrentScenario().Size());
}

void CallStack::CallScenario(const std::string& name) {
    auto caller = _place;
    JumpToScenario(name);
    // Pushed only after the jump, so that an unknown name throws and leaves both the place and the
    // calls as they were.
    _calls.push_back(std::move(caller));
}
void CallStack::CallMacro(const std::string& name) {
    const auto found = _macros.find(name);
    if (found != _macros.end()) _calls.push_back(std::exchange(_place, found->second));
}
bool CallStack::Return() {
    if (_calls.empty()) return false;
    // The place of the calling command comes back, not the one behind it: after a call from
    // command 7 the index is 7 again, and Play goes on with 8.
    _place = std::move(_calls.back());
    _calls.pop_back();
    return true;
}

static void Warn(const std::exception_ptr& failure) {
    if (failure && !IsCancellation(failure))
        Log::Warning("A command of a story failed: " + LogEntry{.exception = failure}.Text());
}
Task<> WithWarning(Task<> action) { Warn(co_await wait::Outcome(std::move(action))); }

// What can't be undone holds up nothing else.
void StoryContext::UndoAll() {
    // The list is emptied before the first entry runs, so a second UndoAll doesn't run the same
    // entries again.
    for (const auto& [name, undo] : std::exchange(_undo, {})) {
        try {
            if (undo) undo();
        } catch (const Exception&) {
            Warn(std::current_exception());
        }
    }
}

// Keeps the command while it runs, even when nobody waits for it any more.
static Task<bool> Execute(Ref<ICommand> command, Ptr<CallStack> callStack, Ptr<StoryContext> context,
                          StoryRunnerMode mode) {
    co_return co_await command->Execute(callStack, context, mode);
}

StoryRunner::StoryRunner() {
    _context->Bind(Ptr<StoryRunner>(this));
    _context->Bind(Ptr<StoryTime>(_time));
}

Task<> StoryRunner::Run(std::string scenario, CancellationToken token) {
    _skip = CancellationTokenSource();
    const auto skip = _skip.Token();
    const auto end = CancellationTokenSource::Linked(token, skip);
    const auto failure = co_await wait::Outcome(Play(std::move(scenario), end.Token()));
    if (!failure) co_return;
    _context->UndoAll();
    // A failure that comes with Skip alone counts as a normal end. With the caller's own
    // cancellation, or without a skip, it goes on to the caller.
    if (token.IsCancellationRequested() || !skip.IsCancellationRequested()) std::rethrow_exception(failure);
}

Task<> StoryRunner::Play(std::string scenario, CancellationToken token) {
    constexpr int commandsPerFrame = 1000;  // so that a story that runs in a circle stops nothing else
    _callStack->JumpToScenario(scenario);
    for (int count = 1;; ++count) {
        const int next = _callStack->CommandIndex() + 1;
        if (next >= static_cast<int>(_callStack->CurrentScenario().Size())) {
            if (_callStack->Return()) continue;
            co_return;
        }
        _callStack->JumpToCommand(next);
        auto execution = Execute(_callStack->CurrentScenario().At(next), _callStack, _context, _mode);
        const auto failure = co_await wait::Outcome(wait::WithToken(wait::WithoutResult(execution), token));
        // Checked before the failure is looked at: a cancelled run leaves the loop here instead of
        // being taken for a failed command and going on with the next.
        token.ThrowIfCancellationRequested();
        Warn(failure);
        // A command that returns true ends the whole play, even from within a called scenario or
        // macro.
        if (!failure && execution.GetResult()) co_return;
        if (count % commandsPerFrame == 0) co_await wait::Yield();
    }
}

void StoryRunner::Skip() { _skip.Cancel(); }

void StoryRunner::SetMode(StoryRunnerMode mode) {
    if (_mode == mode) return;
    _mode = mode;
    _time->SetTime(mode == StoryRunnerMode::Fast ? FastModeTimeScale : 1);
    _onChangeRunnerMode.Raise(mode);
}

}  // namespace game::script
