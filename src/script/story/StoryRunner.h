#pragma once

#include "platform/math/Color.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "script/story/MessageLog.h"
#include "script/story/Scenario.h"
#include "script/story/StoryMemory.h"
#include "script/story/StoryTime.h"

namespace game::script {

// Where a story stands and what it remembers. The story goes on behind the command that it jumps to.
class CallStack final : public Object {
public:
    StoryMemory Memory;
    MessageLogRepository MessageLog;
    Color ScreenFadeColor = Color::White, GraphicsFadeColor = Color::White;  // where a line names none

    // In place of one of that name.
    const Scenario& AddScenario(const std::string& name, std::string_view text);
    bool HasScenario(const std::string& name) const { return _scenarios.contains(name); }
    std::vector<StoryAsset> Assets() const;  // of all scenarios
    const std::string& ScenarioName() const { return _place.scenario; }
    const Scenario& CurrentScenario() const { return _scenarios.at(_place.scenario); }
    int CommandIndex() const { return _place.index; }

    void JumpToScenario(const std::string& name);  // to its beginning; one that isn't loaded throws
    void JumpToLabel(const std::string& label);    // the story ends without it
    void JumpToCommand(int index) { _place.index = index; }

    // Places to come back to, after a scenario or a macro.
    void CallScenario(const std::string& name);
    void CallMacro(const std::string& name);  // nothing for an unknown one
    void RecordMacro(const std::string& name) { _macros[name] = _place; }
    bool Return();

private:
    struct Place {
        std::string scenario;
        int index = -1;
    };
    std::map<std::string, Scenario> _scenarios;
    std::map<std::string, Place> _macros;
    std::vector<Place> _calls;
    Place _place;
};

// Plays a story, one command after the other. Those that fail are reported, and the story goes on.
class StoryRunner final : public Object {
public:
    StoryRunner();

    CallStack& Story() { return *_callStack; }
    StoryContext& Context() { return *_context; }  // what the story's commands find

    // Until the story ends. Whoever calls it keeps the runner meanwhile.
    Task<> Run(std::string scenario, CancellationToken token = {});
    void Skip();  // to the end, whatever is going on; what the story has changed around it is undone

    StoryRunnerMode Mode() const { return _mode; }
    void SetMode(StoryRunnerMode mode);  // also how fast the clock runs
    Event<StoryRunnerMode>& OnChangeRunnerMode() { return _onChangeRunnerMode; }
    Ptr<StoryTime> Time() const { return _time; }

    float FastModeTimeScale = 5;

private:
    Task<> Play(std::string scenario, CancellationToken token);

    Ref<StoryContext> _context = New<StoryContext>();
    Ref<CallStack> _callStack = New<CallStack>();
    Ref<StoryTime> _time = New<StoryTime>();
    StoryRunnerMode _mode = StoryRunnerMode::Manual;
    Event<StoryRunnerMode> _onChangeRunnerMode;
    CancellationTokenSource _skip;
};

}  // namespace game::script
