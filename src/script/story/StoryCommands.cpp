/*
 * Turns the words of a scenario into actions on the story that runs them. Commands that finish at
 * once do their work in Act, on the call stack with its memory and log; those that may wait or end
 * the story implement Execute themselves as coroutines. Presenters are resolved from the context
 * at the moment of use, and a command passes over one that is missing. What is said goes through
 * the message presenter first, and the chunks it returns go into the log.
 */
#include "platform/record/Records.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "platform/text/Text.h"
#include "script/story/StoryPresenters.h"
#include "script/story/StoryStep.h"

// The words that every story knows. The line that calls a command fills its fields.
namespace game::script {

// ---- the way through the story

struct LabelCommand final : StoryStep, ILabelCommand {
    std::string name;
    FIELDS(LabelCommand, name)
    const std::string& Label() const override { return name; }
    // Running over a label does nothing; it is only a place that others find through Label().
    void Act(CallStack&, const StoryContext&) override {}
};
struct JumpCommand final : StoryStep, IScenarioSourceCommand {
    std::string label, src;
    FIELDS(JumpCommand, label, src)
    const std::string& Src() const override { return src; }
    void Act(CallStack& story, const StoryContext&) override {
        // The scenario changes first, so that the label is jumped to in the new one. With an empty
        // src the jump stays in the current scenario.
        if (!src.empty()) story.JumpToScenario(src);
        story.JumpToLabel(label);
    }
};
struct CallCommand final : StoryStep, IScenarioSourceCommand {
    std::string src;
    FIELDS(CallCommand, src)
    const std::string& Src() const override { return src; }
    void Act(CallStack& story, const StoryContext&) override {
        // An empty src calls the scenario that is already running, by its own name.
        story.CallScenario(src.empty() ? std::string(story.ScenarioName()) : src);
    }
};
struct ReturnCommand final : StoryStep {
    FIELDS(ReturnCommand)
    void Act(CallStack& story, const StoryContext&) override { story.Return(); }
};
// The true it returns ends the whole story, while ReturnCommand only goes back to the caller.
struct ExitCommand final : Object, Implements<ICommand> {
    FIELDS(ExitCommand)
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext>, StoryRunnerMode) override { co_return true; }
};

struct MacroCommand final : StoryStep {
    std::string name;
    FIELDS(MacroCommand, name)
    void Act(CallStack& story, const StoryContext&) override;
};
// Returns just as a called scenario does, which is how a macro begun by MacrostartCommand gets
// back to its caller.
struct EndmacroCommand final : StoryStep {
    FIELDS(EndmacroCommand)
    void Act(CallStack& story, const StoryContext&) override { story.Return(); }
};
struct MacrostartCommand final : StoryStep {
    std::string name;
    FIELDS(MacrostartCommand, name)
    void Act(CallStack& story, const StoryContext&) override { story.CallMacro(name); }
};
// Records the macro where it stands and then skips its body, so that defining it doesn't play it.
// With the macro at 4 and the nearest EndmacroCommand at 9, the jump goes to 9. The first end
// found counts, so macros can't be nested. The body stands down here because the cast needs
// EndmacroCommand to be defined.
void MacroCommand::Act(CallStack& story, const StoryContext&) {
    story.RecordMacro(name);
    const auto& scenario = story.CurrentScenario();
    size_t end = story.CommandIndex();
    while (end < scenario.Size() && !Cast<EndmacroCommand>(scenario.At(end))) ++end;
    // The name has been recorded by the time this throws.
    if (end == scenario.Size()) throw InvalidOperationException("The macro " + name + " has no end");
    story.JumpToCommand(static_cast<int>(end));
}

// ---- what it remembers

struct EvalCommand final : StoryStep {
    std::string exp;  // name = value
    FIELDS(EvalCommand, exp)
    void Act(CallStack& story, const StoryContext&) override {
        // Only the first "=" divides: "ok = a == b" sets "ok" to what Calculate makes of "a == b",
        // here "False", since it compares the words themselves and looks up no names. Without any
        // "=" the whole text is the name and the value is empty; both minimums keep substr within
        // the text, which would throw beyond its end.
        const auto end = std::min(exp.find('='), exp.size());
        const auto value = Trim(std::string_view(exp).substr(std::min(end + 1, exp.size())));
        story.Memory.Set(std::string(Trim(std::string_view(exp).substr(0, end))), Calculate(value));
    }
};
// Afterwards the name reads as empty, just like one that was never set.
struct ClearvarCommand final : StoryStep {
    std::string name;
    FIELDS(ClearvarCommand, name)
    void Act(CallStack& story, const StoryContext&) override { story.Memory.Remove(name); }
};

// ---- what is said

class MessageStep : public StoryStep {
    // Without a message presenter Say isn't called at all, so such a step leaves nothing in the
    // log either.
    void Act(CallStack& story, const StoryContext& context) final {
        if (const auto message = context.Resolve<IMessagePresenter>()) Say(*message, story);
    }
    virtual void Say(IMessagePresenter& message, CallStack& story) = 0;
};

struct Talk_NameCommand final : StoryStep {
    std::string val;        // the id of an actor, or any name
    std::string highlight;  // who stands in the light instead, separated by commas
    bool h_all = false;
    FIELDS(Talk_NameCommand, val, highlight, h_all)
    void Act(CallStack& story, const StoryContext& context) override {
        // Actors are lit by the raw val, before it is turned into the name to display.
        if (const auto actors = context.Resolve<IActorPresenter>()) Light(*actors);
        // A name remembered under the actor's key wins over val. Either may contain "${...}",
        // which is replaced afterwards. The log learns the speaker even when there is no window.
        const auto actorsName = story.Memory.Get(NameKey(val));
        auto name = story.Memory.Replace(actorsName.empty() ? val : actorsName);
        if (const auto message = context.Resolve<IMessagePresenter>()) message->SetTokenName(name);
        story.MessageLog.SetSpeakerName(std::move(name));
    }
    void Light(IActorPresenter& actors) const {
        // h_all wins over highlight, and highlight over val. "anna, ben" gives the ids "anna" and
        // "ben", trimmed of their blanks.
        if (h_all) return actors.HighlightAll();
        std::vector<std::string> ids;
        for (const auto id : Split(highlight.empty() ? val : highlight, ",")) ids.emplace_back(Trim(id));
        actors.SetFocus(ids);
    }
};
struct StoryCommand final : MessageStep {
    std::string val;
    FIELDS(StoryCommand, val)
    void Say(IMessagePresenter& message, CallStack& story) override {
        // Values are put in before the presenter reads the markup, so markup inside a value counts
        // too.
        story.MessageLog.AppendMessageChunks(message.AppendMessage(story.Memory.Replace(val)));
    }
};
struct EmbCommand final : MessageStep {
    std::string exp;
    FIELDS(EmbCommand, exp)
    void Say(IMessagePresenter& message, CallStack& story) override {
        // Takes exp as the name of one value and doesn't calculate; an unknown name appends an
        // empty text.
        story.MessageLog.AppendMessageChunks(message.AppendMessage(story.Memory.Get(exp)));
    }
};
struct RCommand final : MessageStep {
    FIELDS(RCommand)
    void Say(IMessagePresenter& message, CallStack& story) override {
        story.MessageLog.AppendMessageChunks(message.AppendMessage("\n"));
    }
};
struct CmCommand final : StoryStep {
    FIELDS(CmCommand)
    void Act(CallStack& story, const StoryContext& context) override {
        // The log is flushed and the voice stopped even where there is no window to clear.
        story.MessageLog.FlushBuffer();
        if (const auto message = context.Resolve<IMessagePresenter>()) message->ClearMessage();
        if (const auto audio = context.Resolve<IAudioPlayer>()) audio->Stop(StorySound::Voice);
    }
};
struct FontCommand final : MessageStep {
    std::string color;
    int size = 0;  // that of the window
    bool bold = false, italic = false;
    FIELDS(FontCommand, color, size, bold, italic)
    void Say(IMessagePresenter& message, CallStack&) override {
        // The font is handed over whole: a line with only a size of 30 also passes false for bold
        // and italic, and no colour of its own. A colour that can't be read counts as none, and
        // Clear merely fills the field. Sizes of 0 or less become 0 without an override.
        const auto read = Color::FromHtml(color);
        message.SetFont({.isBold = bold,
                         .isItalic = italic,
                         .isColorOverride = read.has_value(),
                         .isSizeOverride = size > 0,
                         .color = read.value_or(Color::Clear),
                         .size = std::max(size, 0)});
    }
};
struct Font_ResetCommand final : MessageStep {
    FIELDS(Font_ResetCommand)
    void Say(IMessagePresenter& message, CallStack&) override { message.ResetFont(); }
};
struct Message_SpeedCommand final : MessageStep {
    float rate = 1;
    FIELDS(Message_SpeedCommand, rate)
    void Say(IMessagePresenter& message, CallStack&) override { message.SetMessageSpeedRate(rate); }
};
struct Change_Message_ViewCommand final : MessageStep {
    int num = 0;
    FIELDS(Change_Message_ViewCommand, num)
    void Say(IMessagePresenter& message, CallStack& story) override {
        // Naming the window already in use leaves the log's buffer as it is.
        if (message.ChangeContext(num)) story.MessageLog.FlushBuffer(true);
    }
};

// ---- what the player chooses

struct Select_OptionCommand final : StoryStep {
    std::string text, label;
    FIELDS(Select_OptionCommand, text, label)
    void Act(CallStack& story, const StoryContext& context) override {
        // The text shown gets its values now, not when the options appear; the label is passed on
        // as written.
        if (const auto selection = context.Resolve<ISelectionPresenter>())
            selection->AddOption({story.Memory.Replace(text), label});
    }
};
struct Select_ShowCommand final : Object, Implements<ICommand> {
    bool cm = true;  // with an empty window afterwards
    FIELDS(Select_ShowCommand, cm)
    Task<bool> Execute(Ptr<CallStack> story, Ptr<StoryContext> context, StoryRunnerMode) override {
        const auto selection = context->Resolve<ISelectionPresenter>();
        if (!selection) co_return false;
        const auto chosen = co_await selection->ShowOptions();
        // Story and context may have gone while the player was choosing, so they are checked again
        // before use.
        if (!story || !context) co_return true;
        if (cm) New<CmCommand>()->Act(*story, *context);
        // An answer that leads nowhere changes nothing.
        const int label = story->CurrentScenario().IndexOf(chosen.targetLabel);
        // Only the current scenario is searched, so an option can't lead straight into another
        // one.
        if (label >= 0) story->JumpToCommand(label);
        co_return false;
    }
};

// ---- what is waited for

struct WCommand final : Object, Implements<ICommand> {  // the letters
    // The presenter is checked again after every yield, as it may disappear in the middle of a
    // text.
    FIELDS(WCommand)
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext> context, StoryRunnerMode) override {
        const auto message = context->Resolve<IMessagePresenter>();
        while (message && message->IsTyping()) co_await wait::Yield();
        co_return false;
    }
};
struct LCommand final : Object, Implements<ICommand> {  // the reader
    // In seconds of the story's clock: at a time scale of 2 the reader gets one real second.
    static constexpr float AutoModeWait = 2;

    FIELDS(LCommand)
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext> context, StoryRunnerMode) override {
        const auto message = context->Resolve<IMessagePresenter>();
        const auto runner = context->Resolve<StoryRunner>();
        while (message && message->IsTyping()) co_await wait::Yield();
        if (!message || !runner) co_return false;
        // Shared with the callback, so that the flag stays valid for as long as the presenter
        // holds on to it.
        const auto isClicked = std::make_shared<bool>(false);
        message->AwaitClick([isClicked] { *isClicked = true; });
        float waited = 0;
        // Fast mode leaves before the first yield. Otherwise a click ends the wait, or the time
        // limit in Auto mode.
        while (message && runner && !*isClicked && runner->Mode() != StoryRunnerMode::Fast &&
               waited < AutoModeWait) {
            co_await wait::Yield();
            const bool isAuto = runner && runner->Mode() == StoryRunnerMode::Auto;
            // Outside Auto the count goes back to 0, so Manual never runs out, and switching to
            // Auto grants the full time again.
            waited = isAuto ? waited + Time::Delta() * runner->Time()->TimeScale() : 0;
        }
        // Ends the presenter's wait also when it was the mode or the time that ended the loop.
        if (message) message->AwaitClick(nullptr);
        co_return false;
    }
};
struct WaitCommand final : Object, Implements<ICommand> {
    float duration = .2f;
    FIELDS(WaitCommand, duration)
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext> context, StoryRunnerMode) override {
        const auto runner = context->Resolve<StoryRunner>();
        // Reaching the duration exactly isn't enough: for 0.5 with frames of 0.25 the count goes
        // 0.25, 0.5, 0.75 and takes three frames. A duration of 0 still waits a frame, a negative
        // one doesn't. Without a runner there is no clock, and the wait ends after one frame.
        for (float waited = 0; waited <= duration;) {
            co_await wait::Yield();
            if (!runner) break;
            waited += Time::Delta() * runner->Time()->TimeScale();
        }
        co_return false;
    }
};
// Ends Fast mode as well as Auto.
struct Auto_StopCommand final : StoryStep {
    FIELDS(Auto_StopCommand)
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto runner = context.Resolve<StoryRunner>()) runner->SetMode(StoryRunnerMode::Manual);
    }
};

RECORDS(LabelCommand, JumpCommand, CallCommand, ReturnCommand, ExitCommand, MacroCommand, EndmacroCommand,
        MacrostartCommand, EvalCommand, ClearvarCommand, Talk_NameCommand, StoryCommand, EmbCommand, RCommand,
        CmCommand, FontCommand, Font_ResetCommand, Message_SpeedCommand, Change_Message_ViewCommand, WCommand,
        LCommand, WaitCommand, Auto_StopCommand, Select_OptionCommand, Select_ShowCommand)

}  // namespace game::script
