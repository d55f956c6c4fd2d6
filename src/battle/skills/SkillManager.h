#pragma once

#include "battle/skills/SkillSequencePlayer.h"

namespace game::data {
struct NormalAttackSkill;
}

namespace game::battle {

// Where the battle registers the skills of its characters and plays them. One for the whole battle.
class SkillManager final : public Object, public Implements<IDisposable> {
public:
    using CompletedHandler = std::function<void(const SkillExecutionResult&)>;
    using HitHandler = std::function<void(const SkillHitResult&)>;

    SkillManager(AppTask appTask, Ptr<ISkillSequenceMasterManager> sequenceMasterManager,
                 Ptr<ISkillBehaviorMasterManager> behaviorMasterManager,
                 Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver,
                 Ptr<ISkillRandomizer> randomizer, Ptr<ISkillManagerLogger> skillManagerLogger = {});
    SkillManager(AppTask appTask, Ptr<ISkillSequenceMasterManager> sequenceMasterManager,
                 Ptr<ISkillBehaviorMasterManager> behaviorMasterManager,
                 Ref<ISkillBehaviorPlayerFactory> behaviorPlayerFactory, Ptr<ISkillRandomizer> randomizer,
                 Ptr<ISkillManagerLogger> skillManagerLogger = {});

    // False, after a warning, when a sequence can't be played; also when all was registered already.
    bool Register(const Ptr<ISkillOwner>& owner, const data::Skill& skill);
    bool RegisterSpecialSkill(const Ptr<ISkillOwner>& owner, const data::Skill& specialSkill);
    bool Register(const Ptr<ISkillOwner>& owner, const data::NormalAttackSkill& normalAttackSkill);
    // Cancels and forgets everything of the owner.
    bool Unregister(const Ptr<ISkillOwner>& owner);

    // Handlers may be missing. A skill that can't start reports Failed at once; see SkillContext for the
    // rest.
    void Execute(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                 const SkillRangeResult& skillRangeResult, CompletedHandler onCompleted,
                 HitHandler onHitCompleted, int sequenceIndex);
    // Registers the skill if need be.
    void Execute(const Ptr<ISkillOwner>& owner, const data::Skill& skill,
                 const SkillRangeResult& skillRangeResult, CompletedHandler onCompleted,
                 HitHandler onHitCompleted, int sequenceIndex);

    // lockContextOnly spares a skill whose owner is free again while something of it still flies.
    bool CancelBy(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType, bool lockContextOnly,
                  bool immediately);
    void CancelAll(bool immediately);

    // None when nobody has registered the sequence.
    std::shared_ptr<const RegisteredSkillSequenceData> TryToGetRegisteredData(
        const std::string& skillSequenceId) const;
    void Dispose() override;

private:
    enum class InternalSkillSequenceType { Skill, NormalAttack, SpecialSkill, JustSkill };
    struct Registration {
        InternalSkillSequenceType type;
        std::string sequenceId;
        bool operator==(const Registration&) const = default;
    };
    using Filter = std::function<bool(const SkillContext&)>;

    static InternalSkillSequenceType ToInternal(SkillSequenceType skillSequenceType, bool isJustTiming);

    bool RegisterInternal(const Ptr<ISkillOwner>& owner, const std::string& sequenceId,
                          InternalSkillSequenceType type);
    bool IsRegistered(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                      const std::string& sequenceId) const;
    std::string ResolveSequenceId(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                                  bool isJustTiming, int index) const;
    Ref<SkillSequencePlayer> CreatePlayer(const std::string& sequenceId,
                                          SkillSequenceType skillSequenceType) const;

    void ExecuteInternal(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                         const SkillRangeResult& skillRangeResult, const std::string& sequenceId,
                         CompletedHandler onCompleted, HitHandler onHitCompleted);
    Ref<SkillSequencePlayer> FindStartable(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                                           const std::string& sequenceId) const;
    Ref<SkillContext> TakeContext();
    void Abandon(const Ref<SkillContext>& context, const std::string& step);
    bool Cancel(const Filter& filter, bool immediately);
    bool IsReferred(const std::string& sequenceId) const;

    AppTask _rootAppTask;
    Ptr<ISkillSequenceMasterManager> _sequenceMasterManager;
    Ptr<ISkillBehaviorMasterManager> _behaviorMasterManager;
    Ref<ISkillBehaviorPlayerFactory> _skillBehaviorPlayerFactory;
    Ptr<ISkillRandomizer> _skillRandomizer;
    SkillSystemLogger _skillSystemLogger;

    HashMap<std::string, Ref<SkillSequencePlayer>> _players;                // by sequence
    HashMap<Ptr<ISkillOwner>, std::vector<Registration>> _characterSkills;  // in the order of registering
    int64_t _uuid = 0;                                                      // of the last run
    HashMap<int64_t, Ref<SkillContext>> _contexts;                          // in use, by run
    std::vector<Ref<SkillContext>> _usedSkillContexts;                      // free to be used again
};

}  // namespace game::battle
