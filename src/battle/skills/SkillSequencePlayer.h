#pragma once

#include "battle/skills/SkillContext.h"
#include "data/rows/SkillBehaviorRows.h"

namespace game::battle {

// One node of a sequence: when it fires, and what it does then.
struct BehaviorPlayerHolder {
    data::SkillSequenceStartConditionDefinition StartCondition;
    data::SkillSequenceEndConditionDefinition EndCondition;
    Ref<ISkillBehaviorPlayer> BehaviorPlayer;

    const std::string& Id() const { return StartCondition.TriggerId; }
    bool IsStartNode() const {
        return StartCondition.TriggerType == data::SkillSequenceStartConditionTriggerType::AllWays;
    }
    // A node that begins by itself and needs no lock of its own keeps the owner while it fires.
    bool IsLockedWhileFiring() const { return IsStartNode() && !BehaviorPlayer->IsNeedOwnerLock(); }
};

// Plays one sequence, a graph whose nodes start each other, for everybody who has registered it. The state of
// a run is in its context, so several may be under way at once.
class SkillSequencePlayer final : public Object {
public:
    SkillSequencePlayer(data::SkillSequence skillSequence,
                        const std::vector<const data::SkillSequenceGroup*>& sequenceGroups,
                        battle::SkillSequenceType skillSequenceType,
                        Ptr<ISkillBehaviorMasterManager> behaviorMasterManager,
                        Ptr<ISkillBehaviorPlayerFactory> behaviorPlayerFactory,
                        const SkillSystemLogger& logger);

    // Builds the graph; false, after a warning, when nodes wait for what will never come. Throws when two
    // have one id or a behaviour is unknown.
    bool SetUp();
    SkillFlag CollectSkillFlags() const;

    bool Prepare(const Ptr<SkillContext>& context);
    // Lets the run go on by itself. False when the context is finished already.
    bool Execute(const Ptr<SkillContext>& context);
    std::shared_ptr<const RegisteredSkillSequenceData> GetRegisteredData() const;

    const std::string& Id() const { return _skillSequence.SkillSequenceId; }
    battle::SkillSequenceType SkillSequenceType() const { return _skillSequenceType; }
    const SkillSystemLogger& Logger() const { return _logger; }

private:
    using Node = const BehaviorPlayerHolder*;

    const BehaviorPlayerHolder* Find(const std::string& triggerId) const;
    bool Refuse(const std::string& reason) const;

    Task<> Play(Ptr<SkillContext> context);
    Task<> PlayNode(Node node, Ptr<SkillContext> context);
    AsyncSequence<SkillBehaviorPlayerResult> Triggers(Node node, Ptr<SkillContext> context);
    Task<> Fire(Node node, Ptr<SkillContext> context, SkillBehaviorPlayerResult trigger, bool isLucky,
                SkillBehaviorPlayerInstanceId instanceId, CancellationToken token);

    data::SkillSequence _skillSequence;
    battle::SkillSequenceType _skillSequenceType;
    Ptr<ISkillBehaviorMasterManager> _behaviorMasterManager;
    Ptr<ISkillBehaviorPlayerFactory> _behaviorPlayerFactory;
    SkillSystemLogger _logger;
    std::vector<BehaviorPlayerHolder> _nodes;  // in the order of the table
};

}  // namespace game::battle
