#pragma once

#include <map>
#include <set>

#include "battle/skills/SkillManager.h"
#include "data/rows/SkillBehaviorRows.h"
#include "data/rows/SkillRows.h"
#include "framework/core/TimeEx.h"
#include "platform/task/FrameLoop.h"

namespace game::battle {

// Skills without a battle: behaviours do what a table says, and everything that happens goes into one line.
// Times are frames.
class SkillStage {
public:
    static constexpr float c_frame = 0.125f;  // of a second; sums stay exact

    struct Hit {
        int time;
        bool isDead = false;
        bool isCritical = false;
        int traceTime = 0;  // until the battle knows
    };
    struct Behavior {
        bool needsLock = false;
        int duration = 0;
        std::vector<Hit> hits = {};
        bool refuses = false;
        bool fails = false;
    };
    using Trigger = data::SkillSequenceStartConditionTriggerType;
    struct Node {
        std::string id;
        Trigger trigger = Trigger::AllWays;
        std::string watched = {};
        Behavior behavior = {};
        int repeat = 0;
        int interval = 0;
        int delay = 0;
        float probability = 0;
        std::string endWatched = {};
    };

    struct Target final : Object, Implements<ISkillHitTarget> {};

    class Owner final : public Object, public Implements<ISkillOwner> {
    public:
        explicit Owner(SkillStage* stage) : _stage(stage) {}
        int locks = 0;
        Vector3 position;
        float direction = 0;
        SkillOwnerLockParam lastLock;

        Ptr<ISkillOwnerGroup> GetGroup() const override { return nullptr; }
        Vector3 GetPosition() const override { return position; }
        float GetDirection() const override { return direction; }
        Vector3 GetSize() const override { return {1, 1, 2}; }
        const data::IBaseObjectStatus& Status() const override { throw NotSupportedException("no status"); }
        bool IsInSkillExecuting() const override { return locks > 0; }
        bool IsInSkillFollowing() const override { return false; }
        bool IsSkillMoveReady() const override { return true; }
        bool IsDead() const override { return false; }
        std::string DebugName() const override { return "Hero"; }
        Ptr<ISkillOwnerBuff> SkillOwnerBuff() const override { return nullptr; }
        AutoReleaseHandle LockOnExecuting(const SkillOwnerLockParam& param) override {
            ++locks;
            lastLock = param;
            _stage->Note("lock");
            return OnRelease([self = Ptr<Owner>(this), stage = _stage] {
                if (self) --self->locks;
                stage->Note("free");
            });
        }
        AutoReleaseHandle ApplyBuffEffect(const std::vector<std::string>&) override { return nullptr; }
        AutoReleaseHandle OnHitAction(const SkillObjectActionHitResult&) override { return nullptr; }

    private:
        SkillStage* _stage;
    };

    SkillStage();
    ~SkillStage();

    void Define(const std::string& sequenceId, const std::vector<Node>& nodes, int cancelResistant = 0);
    static data::Skill SkillOf(const std::string& sequenceId, const std::string& justSequenceId = "");
    static data::NormalAttackSkill AttackOf(const std::string& sequenceId);

    void Execute(SkillSequenceType type = SkillSequenceType::Skill);
    void Execute(const data::Skill& skill);
    Ptr<ISkillManagerLogger> Logger() const;  // fills the warnings
    bool IsAtRest() const;                    // nobody is locked, and every handle was given back
    void RunFrames(int count);
    // Plays the sequence as a skill to its end and tells what happened.
    std::string Play(const std::string& sequenceId);
    // "2 a1.start lock": what happened since the last call, after the frame in which it did.
    std::string TakeStory();
    void Note(const std::string& event);

    Ref<Owner> owner = New<Owner>(this);
    Ref<Target> target = New<Target>();
    CancellationTokenSource battle;
    Ref<SkillManager> manager;
    std::vector<std::string> warnings;
    std::vector<float> randomValues;  // taken from the end; 0 when there is none
    std::set<const void*> contexts;   // that were ever used
    int openHandles = 0;              // that behaviours have given to their run
    int failures = 0;                 // that nobody awaited
    std::function<void()> onEvent;

private:
    class Masters;
    class Factory;
    class Player;
    class Recorder;

    std::map<std::string, data::SkillSequence> _sequences;
    std::map<std::string, std::vector<data::SkillSequenceGroup>> _groups;
    std::map<std::string, Behavior> _behaviors;
    Ref<Masters> _masters;
    int _frame = 0;
    int _notedFrame = -1;
    std::string _story;
};

}  // namespace game::battle
