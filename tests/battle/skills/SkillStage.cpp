/*
 * Runs a SkillManager on tables kept in memory and turns what happens into one line of text.
 * Define fills the tables and Execute starts a skill, for which the manager reads the sequence
 * through Masters and gets its players from Factory. Players wait in virtual time, so a wait goes
 * on only while RunFrames is called. Recorder, the owner's locks and the result callbacks report
 * to Note. The helpers hold plain pointers to the stage, which has to outlive their work.
 */
#include "tests/battle/skills/SkillStage.h"

namespace game::battle {

using State = SkillBehaviorPlayerStateType;

class SkillStage::Masters final
    : public Object,
      public Implements<ISkillSequenceMasterManager, ISkillRandomizer, ISkillManagerLogger> {
public:
    explicit Masters(SkillStage* stage) : _stage(stage) {}
    const data::SkillSequence* GetSkillSequence(const std::string& id) override {
        const auto found = _stage->_sequences.find(id);
        return found == _stage->_sequences.end() ? nullptr : &found->second;
    }
    // The pointers lead into the stage's own tables. Defining the same sequence again clears its
    // groups, so it must not happen while a run still uses them. An unknown id gives an empty
    // list.
    std::vector<const data::SkillSequenceGroup*> GetSkillSequenceGroups(const std::string& id) override {
        std::vector<const data::SkillSequenceGroup*> groups;
        for (const auto& group : _stage->_groups[id]) groups.push_back(&group);
        return groups;
    }
    float GetRandom() override {
        // With {0.9, 0.2} the first call gives 0.2, the second 0.9 and later ones 0.
        if (_stage->randomValues.empty()) return 0;
        const float value = _stage->randomValues.back();
        _stage->randomValues.pop_back();
        return value;
    }
    void Log(SkillSystemLogCategoryType, SkillSystemLogLevelType, const std::string& prefix,
             const std::string& log) override {
        _stage->warnings.push_back(prefix + ": " + log);
    }
    void LifeCycleLog(SkillSystemLogLifeCycleType, const std::string&, const std::string&) override {}

private:
    SkillStage* _stage;
};

class SkillStage::Recorder final : public Object, public Implements<ISkillContextAutoExecutor> {
public:
    explicit Recorder(SkillStage* stage) : _stage(stage) {}
    void OnChangeState(const SkillBehaviorPlayerResult& result, CancellationToken) override {
        // Indexed by the state's number, so the order has to match the enum. Trigger a with
        // execution 2 gives "a2.hit", while execution 0 is left out: "a.hit".
        static const char* names[] = {"made", "start", "hit", "trace", "done", "cancel", "end"};
        const auto& id = result.PlayerInstanceId;
        _stage->Note(id.TriggerId + (id.ExecutionId ? std::to_string(id.ExecutionId) : "") + "." +
                     names[static_cast<int>(result.PlayerState)]);
    }

private:
    SkillStage* _stage;
};

class SkillStage::Player final : public AbstractSkillBehaviorPlayer {
public:
    Player(SkillStage* stage, Behavior behavior) : _stage(stage), _behavior(std::move(behavior)) {}

    bool IsNeedOwnerLock() const override { return _behavior.needsLock; }
    bool Prepare(const Ptr<ISkillContext>& context, const data::SkillSequenceStartConditionDefinition&,
                 const data::SkillSequenceEndConditionDefinition&) override {
        _stage->contexts.insert(context.GetLife());
        // A context can be shared by several players; a second recorder in it would write every
        // event twice.
        if (!context->GetVariable<Recorder>("Recorder")) {
            context->AddAutoExecutor("Recorder", New<Recorder>(_stage));
        }
        return !_behavior.refuses;
    }
    Task<SkillBehaviorPlayerResult> Execute(Ptr<ISkillContext> context, SkillBehaviorPlayerResult,
                                            SkillBehaviorPlayerInstanceId instanceId,
                                            std::shared_ptr<SkillOwnerLocker>, std::string,
                                            std::string endCheckTriggerId) override {
        CancellationToken token;
        context->TryGetCancellationToken(token);
        ++_stage->openHandles;
        // Captures the stage and not the player, which may be gone when the context lets go of its
        // handles.
        context->AddDisposable(OnRelease([stage = _stage] { --stage->openHandles; }));
        const auto traces = context->GetHitTraceObjectFactory(instanceId);

        int time = 0;
        // Times count from the start of the behaviour, so only the difference is waited for: hits
        // at 2 and 5 and a duration of 8 give waits of 2, 3 and 3 frames. Hits have to be listed
        // in order of time.
        const auto until = [&](int next) {
            const int frames = next - std::exchange(time, next);
            return frames > 0 ? context->DelaySecond(frames * c_frame, token) : Task<>();
        };
        for (const auto& hit : _behavior.hits) {
            co_await until(hit.time);
            context->AddHitTargets({_stage->target});
            // The trace runs beside the behaviour and is waited for further down, so a slow one
            // delays the end but not the next hit.
            if (traces) Trace(hit, traces->CreateTraceObject(_stage->target, {})).Forget();
            context->Publish({instanceId, State::Hit});
        }
        co_await until(_behavior.duration);
        if (_behavior.fails) throw InvalidOperationException("The behaviour fails");
        if (!endCheckTriggerId.empty()) {
            co_await context->WaitForPlayerState(endCheckTriggerId, State::Completed, token);
        }
        if (traces) co_await traces->WaitForCompletion(token);
        co_return SkillBehaviorPlayerResult(instanceId, State::Completed);
    }
    bool TryToGetRegisteredData(RegisteredSkillSequenceData& data, int preloadCount) override {
        data::SkillBehaviorVisualDefinition visual;
        visual.Effect.EffectName = "Fire";
        visual.HitEffectSmallName = "Spark";
        data.EffectNames.insert(data.EffectNames.end(), {"Fire", "Spark"});
        SetPreloadFxCount(visual, data, preloadCount);
        return true;
    }

private:
    // The battle resolves the attack; what it never gets to is dropped.
    static Task<> Trace(Hit hit, std::shared_ptr<SkillHitTraceObject> trace) {
        if (!trace) co_return;
        for (int i = 0; i < hit.traceTime; ++i) co_await wait::Yield();
        if (hit.isDead) trace->RecordDead();
        if (hit.isCritical) trace->RecordCritical();
    }

    SkillStage* _stage;
    Behavior _behavior;
};

class SkillStage::Factory final : public Object, public Implements<ISkillBehaviorPlayerFactory> {
public:
    explicit Factory(SkillStage* stage) : _stage(stage) {}
    Ref<ISkillBehaviorPlayer> Create(data::SkillBehaviorType, const std::string& behaviorId,
                                     const Ptr<ISkillBehaviorMasterManager>&) override {
        const auto found = _stage->_behaviors.find(behaviorId);
        if (found == _stage->_behaviors.end()) throw ArgumentException("There is no behaviour " + behaviorId);
        return New<Player>(_stage, found->second);
    }

private:
    SkillStage* _stage;
};

// The manager is made in the body because it is declared ahead of _masters and would otherwise be
// initialised first. The one Masters object serves in three of its roles.
SkillStage::SkillStage() : _masters(New<Masters>(this)) {
    TimeEx::SetGameTimeFunc([] { return false; });
    Time::UseVirtualTime(true);
    SetUnobservedFailureHandler([this](std::exception_ptr) { ++failures; });
    manager = New<SkillManager>(AppTask({}, battle.Token()), _masters, nullptr, New<Factory>(this), _masters,
                                _masters);
}

SkillStage::~SkillStage() {
    // The order matters: disposing can still free locks and so reach Note, where a test's handler
    // may refer to things already gone. The frames let stopped runs finish while time is virtual
    // and failures are counted; the failure handler holds this, so it has to go before the stage
    // does.
    onEvent = nullptr;
    manager->Dispose();
    RunFrames(3);
    SetUnobservedFailureHandler(nullptr);
    TimeEx::SetGameTimeFunc();
    RunFrames(1);
    Time::UseVirtualTime(false);
}

// Replaces the sequence's nodes. Node a of sequence s gets the behaviour id "s/a", so ids must
// differ within a sequence or the last one's behaviour serves both. Frames become seconds here: a
// delay of 4 is 0.5.
void SkillStage::Define(const std::string& sequenceId, const std::vector<Node>& nodes, int cancelResistant) {
    _sequences[sequenceId] = {sequenceId, cancelResistant, 0};
    auto& groups = _groups[sequenceId];
    groups.clear();
    for (const auto& node : nodes) {
        auto& group = groups.emplace_back();
        const auto behaviorId = sequenceId + "/" + node.id;
        group.StartCondition = {node.id,          node.trigger,         node.watched,
                                node.probability, node.delay * c_frame, data::SkillBehaviorType::ObjectAction,
                                behaviorId,       node.repeat,          node.interval * c_frame};
        group.EndCondition = {node.endWatched};
        _behaviors[behaviorId] = node.behavior;
    }
}

data::Skill SkillStage::SkillOf(const std::string& sequenceId, const std::string& justSequenceId) {
    data::Skill skill;
    skill.SkillId = "skill of " + sequenceId;
    skill.Sequences.push_back({data::SelectSequenceType::None, sequenceId, justSequenceId, "", ""});
    return skill;
}

data::NormalAttackSkill SkillStage::AttackOf(const std::string& sequenceId) {
    data::NormalAttackSkill attack;
    attack.NormalAttackSkillId = "attack of " + sequenceId;
    attack.SkillSequenceId = sequenceId;
    return attack;
}

void SkillStage::Execute(SkillSequenceType type) {
    // Frames in the story count from here; what happens within the call itself is noted under 0.
    _frame = 0;
    manager->Execute(
        owner, type, {}, [this](const auto& result) { Note(EnumText(result.ResultType)); },
        [this](const auto& result) { Note("hits " + std::to_string(result.HitTargets.size())); }, 0);
}

void SkillStage::Execute(const data::Skill& skill) {
    _frame = 0;
    manager->Execute(
        owner, skill, {}, [this](const auto& result) { Note(EnumText(result.ResultType)); },
        [this](const auto& result) { Note("hits " + std::to_string(result.HitTargets.size())); }, 0);
}

Ptr<ISkillManagerLogger> SkillStage::Logger() const { return _masters; }

bool SkillStage::IsAtRest() const { return openHandles == 0 && (!owner || owner->locks == 0); }

void SkillStage::RunFrames(int count) {
    for (; count > 0; --count) {
        ++_frame;
        FrameLoop::RunFrame(c_frame);
    }
}

std::string SkillStage::Play(const std::string& sequenceId) {
    Execute(SkillOf(sequenceId));
    // Forty frames are 5 seconds; what comes later would land in the next story.
    RunFrames(40);
    return TakeStory();
}

std::string SkillStage::TakeStory() {
    _notedFrame = -1;
    return std::exchange(_story, {});
}

// Start and lock in frame 0 and a hit in frame 2 give "|0 a.start lock |2 a.hit".
void SkillStage::Note(const std::string& event) {
    if (!_story.empty()) _story += ' ';
    if (std::exchange(_notedFrame, _frame) != _frame) _story += "|" + std::to_string(_frame) + " ";
    _story += event;
    // Works on a copy and comes last, because a handler may replace onEvent or start something
    // that calls Note again.
    if (const auto handler = onEvent) handler();
}

}  // namespace game::battle
