#include "framework/async/AsyncFlow.h"
#include "platform/record/Records.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "platform/text/Text.h"
#include "script/story/StoryPresenters.h"
#include "script/story/StoryRunner.h"

// The words that every story knows. The line that calls a command fills its fields.
namespace game::script {

class StoryStep : public Object, public Implements<ICommand> {
public:
    Task<bool> Execute(Ptr<CallStack> callStack, Ptr<StoryContext> context, StoryRunnerMode) override {
        Act(*callStack, *context);
        co_return false;
    }

protected:
    virtual void Act(CallStack& story, const StoryContext& context) = 0;
};

// ---- the way through the story

struct LabelCommand final : StoryStep {
    std::string name;
    FIELDS(LabelCommand, name)
    void Act(CallStack&, const StoryContext&) override {}
};
struct JumpCommand final : StoryStep {
    std::string label, src;
    FIELDS(JumpCommand, label, src)
    void Act(CallStack& story, const StoryContext&) override {
        if (!src.empty()) story.JumpToScenario(src);
        story.JumpToLabel(label);
    }
};
struct CallCommand final : StoryStep {
    std::string src;
    FIELDS(CallCommand, src)
    void Act(CallStack& story, const StoryContext&) override {
        story.CallScenario(src.empty() ? std::string(story.ScenarioName()) : src);
    }
};
struct ReturnCommand final : StoryStep {
    FIELDS(ReturnCommand)
    void Act(CallStack& story, const StoryContext&) override { story.Return(); }
};
struct ExitCommand final : Object, Implements<ICommand> {
    FIELDS(ExitCommand)
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext>, StoryRunnerMode) override { co_return true; }
};

struct MacroCommand final : StoryStep {
    std::string name;
    FIELDS(MacroCommand, name)
    void Act(CallStack& story, const StoryContext&) override;
};
struct EndmacroCommand final : StoryStep {
    FIELDS(EndmacroCommand)
    void Act(CallStack& story, const StoryContext&) override { story.Return(); }
};
struct MacrostartCommand final : StoryStep {
    std::string name;
    FIELDS(MacrostartCommand, name)
    void Act(CallStack& story, const StoryContext&) override { story.CallMacro(name); }
};
void MacroCommand::Act(CallStack& story, const StoryContext&) {
    story.RecordMacro(name);
    const auto& scenario = story.CurrentScenario();
    size_t end = story.CommandIndex();
    while (end < scenario.Size() && !Cast<EndmacroCommand>(scenario.At(end))) ++end;
    story.JumpToCommand(static_cast<int>(end));
}

// ---- what it remembers

struct EvalCommand final : StoryStep {
    std::string exp;  // name = value
    FIELDS(EvalCommand, exp)
    void Act(CallStack& story, const StoryContext&) override {
        const auto end = std::min(exp.find('='), exp.size());
        const auto value = Trim(std::string_view(exp).substr(std::min(end + 1, exp.size())));
        story.Memory.Set(std::string(Trim(std::string_view(exp).substr(0, end))), Calculate(value));
    }
};
struct ClearvarCommand final : StoryStep {
    std::string name;
    FIELDS(ClearvarCommand, name)
    void Act(CallStack& story, const StoryContext&) override { story.Memory.Remove(name); }
};

// ---- what is said

class MessageStep : public StoryStep {
    void Act(CallStack& story, const StoryContext& context) final {
        if (const auto message = context.Resolve<IMessagePresenter>()) Say(*message, story);
    }
    virtual void Say(IMessagePresenter& message, CallStack& story) = 0;
};

static std::string NameKey(const std::string& id) { return "talk_name_" + id; }
struct Chara_NewCommand final : StoryStep {
    std::string id, name;
    FIELDS(Chara_NewCommand, id, name)
    void Act(CallStack& story, const StoryContext&) override { story.Memory.Set(NameKey(id), name); }
};
struct Talk_NameCommand final : MessageStep {
    std::string val;  // the id of a character, or any name
    FIELDS(Talk_NameCommand, val)
    void Say(IMessagePresenter& message, CallStack& story) override {
        const auto name = story.Memory.Get(NameKey(val));
        message.SetTokenName(name.empty() ? story.Memory.Replace(val) : name);
    }
};
struct StoryCommand final : MessageStep {
    std::string val;
    FIELDS(StoryCommand, val)
    void Say(IMessagePresenter& message, CallStack& story) override {
        message.AppendMessage(story.Memory.Replace(val));
    }
};
struct EmbCommand final : MessageStep {
    std::string exp;
    FIELDS(EmbCommand, exp)
    void Say(IMessagePresenter& message, CallStack& story) override {
        message.AppendMessage(story.Memory.Get(exp));
    }
};
struct RCommand final : MessageStep {
    FIELDS(RCommand)
    void Say(IMessagePresenter& message, CallStack&) override { message.AppendMessage("\n"); }
};
struct CmCommand final : StoryStep {
    FIELDS(CmCommand)
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto message = context.Resolve<IMessagePresenter>()) message->ClearMessage();
        if (const auto audio = context.Resolve<IAudioPlayer>()) audio->Stop(StorySound::Voice);
    }
};
struct Message_SpeedCommand final : MessageStep {
    float rate = 1;
    FIELDS(Message_SpeedCommand, rate)
    void Say(IMessagePresenter& message, CallStack&) override { message.SetMessageSpeedRate(rate); }
};
struct Change_Message_ViewCommand final : MessageStep {
    int num = 0;
    FIELDS(Change_Message_ViewCommand, num)
    void Say(IMessagePresenter& message, CallStack&) override { message.ChangeContext(num); }
};

// ---- what is waited for

struct WCommand final : Object, Implements<ICommand> {  // the letters
    FIELDS(WCommand)
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext> context, StoryRunnerMode) override {
        const auto message = context->Resolve<IMessagePresenter>();
        while (message && message->IsTyping()) co_await wait::Yield();
        co_return false;
    }
};
struct LCommand final : Object, Implements<ICommand> {  // the reader
    static constexpr float AutoModeWait = 2;

    FIELDS(LCommand)
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext> context, StoryRunnerMode) override {
        const auto message = context->Resolve<IMessagePresenter>();
        const auto runner = context->Resolve<StoryRunner>();
        while (message && message->IsTyping()) co_await wait::Yield();
        if (!message || !runner) co_return false;
        const auto isClicked = std::make_shared<bool>(false);
        message->AwaitClick([isClicked] { *isClicked = true; });
        float waited = 0;
        while (message && runner && !*isClicked && runner->Mode != StoryRunnerMode::Fast &&
               waited < AutoModeWait) {
            co_await wait::Yield();
            waited = runner && runner->Mode == StoryRunnerMode::Auto ? waited + Time::Delta() : 0;
        }
        if (message) message->AwaitClick(nullptr);
        co_return false;
    }
};
struct WaitCommand final : Object, Implements<ICommand> {
    float duration = .2f;
    FIELDS(WaitCommand, duration)
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext> context, StoryRunnerMode) override {
        const auto runner = context->Resolve<StoryRunner>();
        for (float waited = 0; runner && waited <= duration; waited += Time::Delta() * runner->TimeScale())
            co_await wait::Yield();
        co_return false;
    }
};
struct Auto_StopCommand final : StoryStep {
    FIELDS(Auto_StopCommand)
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto runner = context.Resolve<StoryRunner>()) runner->Mode = StoryRunnerMode::Manual;
    }
};

// ---- motions, which are waited for when the line says so

template <class Presenter>
class Motion : public Object, public Implements<ICommand>, public IAsyncCommand {
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext> context, StoryRunnerMode) final {
        const auto presenter = context->Resolve<Presenter>();
        if (!presenter) co_return false;
        auto motion = Play(*presenter);
        if (ProceedInSameFrame)
            AsyncFlow::Run(std::move(motion));
        else
            co_await std::move(motion);
        co_return false;
    }
    virtual Task<> Play(Presenter& presenter) = 0;
};
using MessageMotion = Motion<IMessagePresenter>;
using CameraMotion = Motion<IScenePresenter>;

struct Message_ShowCommand final : MessageMotion {
    float duration = .2f;
    FIELDS(Message_ShowCommand, duration)
    Task<> Play(IMessagePresenter& message) override { return message.ShowMessage(duration); }
};
struct Message_HideCommand final : MessageMotion {
    float duration = .2f;
    FIELDS(Message_HideCommand, duration)
    Task<> Play(IMessagePresenter& message) override { return message.HideMessage(duration); }
};
struct Message_AnimCommand final : MessageMotion {
    std::string name;
    FIELDS(Message_AnimCommand, name)
    Task<> Play(IMessagePresenter& message) override { return message.PlayAnimation(name, true); }
};
struct Message_Anim_PlayCommand final : MessageMotion {
    std::string name;
    bool oneshot = false;
    FIELDS(Message_Anim_PlayCommand, name, oneshot)
    Task<> Play(IMessagePresenter& message) override { return message.PlayAnimation(name, oneshot); }
};
struct Message_Anim_StopCommand final : MessageMotion {
    FIELDS(Message_Anim_StopCommand)
    Task<> Play(IMessagePresenter& message) override { return message.StopAnimation(); }
};
struct Message_ShakeCommand final : MessageMotion {
    FIELDS(Message_ShakeCommand)
    Task<> Play(IMessagePresenter& message) override { return message.PlayAnimation("shake", true); }
};
struct Camera_AnimCommand final : CameraMotion {
    std::string name;
    FIELDS(Camera_AnimCommand, name)
    Task<> Play(IScenePresenter& scene) override { return scene.PlayCameraAnimation(name, true); }
};
struct Camera_Anim_PlayCommand final : CameraMotion {
    std::string name;
    bool oneshot = false;
    FIELDS(Camera_Anim_PlayCommand, name, oneshot)
    Task<> Play(IScenePresenter& scene) override { return scene.PlayCameraAnimation(name, oneshot); }
};
struct Camera_Anim_StopCommand final : CameraMotion {
    FIELDS(Camera_Anim_StopCommand)
    Task<> Play(IScenePresenter& scene) override { return scene.StopCameraAnimation(); }
};
struct Camera_ShakeCommand final : CameraMotion {
    FIELDS(Camera_ShakeCommand)
    Task<> Play(IScenePresenter& scene) override { return scene.PlayCameraAnimation("shake", true); }
};

// ---- sounds

template <StorySound Kind>
struct SoundNew : StoryStep {
    std::string id, src;
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto audio = context.Resolve<IAudioPlayer>()) audio->Register(Kind, id, src);
    }
};
template <StorySound Kind>
struct SoundPlay : StoryStep {
    std::string id;
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto audio = context.Resolve<IAudioPlayer>()) audio->Play(Kind, id);
    }
};
template <StorySound Kind>
struct SoundStop : StoryStep {
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto audio = context.Resolve<IAudioPlayer>()) audio->Stop(Kind);
    }
};
struct Sound_NewCommand final : SoundNew<StorySound::Effect> {
    FIELDS(Sound_NewCommand, id, src)
};
struct Sound_PlayCommand final : SoundPlay<StorySound::Effect> {
    FIELDS(Sound_PlayCommand, id)
};
struct Voice_NewCommand final : SoundNew<StorySound::Voice> {
    FIELDS(Voice_NewCommand, id, src)
};
struct Voice_PlayCommand final : SoundPlay<StorySound::Voice> {
    FIELDS(Voice_PlayCommand, id)
};
struct Bgm_NewCommand final : SoundNew<StorySound::Music> {
    FIELDS(Bgm_NewCommand, id, src)
};
struct Bgm_PlayCommand final : SoundPlay<StorySound::Music> {
    FIELDS(Bgm_PlayCommand, id)
};
struct Bgm_StopCommand final : SoundStop<StorySound::Music> {
    FIELDS(Bgm_StopCommand)
};
struct Ambient_NewCommand final : SoundNew<StorySound::Surroundings> {
    FIELDS(Ambient_NewCommand, id, src)
};
struct Ambient_PlayCommand final : SoundPlay<StorySound::Surroundings> {
    FIELDS(Ambient_PlayCommand, id)
};
struct Ambient_StopCommand final : SoundStop<StorySound::Surroundings> {
    FIELDS(Ambient_StopCommand)
};

RECORDS(LabelCommand, JumpCommand, CallCommand, ReturnCommand, ExitCommand, MacroCommand, EndmacroCommand,
        MacrostartCommand, EvalCommand, ClearvarCommand, Chara_NewCommand, Talk_NameCommand, StoryCommand,
        EmbCommand, RCommand, CmCommand, Message_SpeedCommand, Change_Message_ViewCommand, WCommand, LCommand,
        WaitCommand, Auto_StopCommand, Message_ShowCommand, Message_HideCommand, Message_AnimCommand,
        Message_Anim_PlayCommand, Message_Anim_StopCommand, Message_ShakeCommand, Camera_AnimCommand,
        Camera_Anim_PlayCommand, Camera_Anim_StopCommand, Camera_ShakeCommand, Sound_NewCommand,
        Sound_PlayCommand, Voice_NewCommand, Voice_PlayCommand, Bgm_NewCommand, Bgm_PlayCommand,
        Bgm_StopCommand, Ambient_NewCommand, Ambient_PlayCommand, Ambient_StopCommand)

}  // namespace game::script
