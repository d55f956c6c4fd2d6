#pragma once

#include "battle/skills/HitTrace.h"

// A behaviour player carries out one node of a sequence, once for each time that the node fires. Players talk
// to each other through the results that they publish on the skill's context.
namespace game::battle {

struct ISkillContext;
class SkillOwnerLocker;

// In the order in which an execution reaches them; waits compare them by number. HitTrace tells what became
// of a hit, Canceled comes also when the dice were against the execution, Terminated says that the node as a
// whole fires no more.
ENUM(SkillBehaviorPlayerStateType, Created, Start, Hit, HitTrace, Completed, Canceled, Terminated);

// One execution of a node. Its number is unique within the run and alone decides equality; 0 is the node as a
// whole.
struct SkillBehaviorPlayerInstanceId {
    std::string TriggerId;
    int ExecutionId = 0;

    bool IsValid() const { return !TriggerId.empty(); }
    std::string ToString() const { return TriggerId + "_" + std::to_string(ExecutionId); }
    bool operator==(const SkillBehaviorPlayerInstanceId& other) const {
        return ExecutionId == other.ExecutionId;
    }
};

struct SkillBehaviorPlayerResult {
    SkillBehaviorPlayerInstanceId PlayerInstanceId;
    SkillBehaviorPlayerStateType PlayerState = SkillBehaviorPlayerStateType::Created;
    Vector3 LastPoint;  // where the execution is or acted last
    SkillHitTraceData HitTraceData;

    SkillBehaviorPlayerResult() = default;
    SkillBehaviorPlayerResult(SkillBehaviorPlayerInstanceId instanceId, SkillBehaviorPlayerStateType state,
                              const Vector3& lastPoint = Vector3::Zero)
        : PlayerInstanceId(std::move(instanceId)), PlayerState(state), LastPoint(lastPoint) {}
    SkillBehaviorPlayerResult(SkillBehaviorPlayerInstanceId instanceId, SkillBehaviorPlayerStateType state,
                              SkillHitTraceData hitTraceData)
        : PlayerInstanceId(std::move(instanceId)),
          PlayerState(state),
          LastPoint(hitTraceData.HitPosition),
          HitTraceData(std::move(hitTraceData)) {}
};

// Holds nothing of a run: several may be under way at the same time.
struct ISkillBehaviorPlayer {
    virtual ~ISkillBehaviorPlayer() = default;
    // Whether the skill's owner stays locked as long as the node lives.
    virtual bool IsNeedOwnerLock() const = 0;
    // Before each run; false, or an exception, refuses it.
    virtual bool Prepare(const Ptr<ISkillContext>& skillContext,
                         const data::SkillSequenceStartConditionDefinition& startConditionDefinition,
                         const data::SkillSequenceEndConditionDefinition& endConditionDefinition) = 0;
    // One execution, up to its last result, which the caller publishes. The trigger's result tells where and
    // whom the node before it hit; the node named last ends the behaviour early, and may be none.
    virtual Task<SkillBehaviorPlayerResult> Execute(Ptr<ISkillContext> skillContext,
                                                    SkillBehaviorPlayerResult triggerResult,
                                                    SkillBehaviorPlayerInstanceId instanceId,
                                                    std::shared_ptr<SkillOwnerLocker> ownerLock,
                                                    std::string checkTriggerId,
                                                    std::string endCheckTriggerId) = 0;
    // Adds what the behaviour contributes; the count is how many of its effects may live at once.
    virtual bool TryToGetRegisteredData(RegisteredSkillSequenceData& skillSequenceData, int preloadCount) = 0;
};

class AbstractSkillBehaviorPlayer : public Object, public Implements<ISkillBehaviorPlayer> {
protected:
    static void SetPreloadFxCount(const data::SkillBehaviorVisualDefinition& visual,
                                  RegisteredSkillSequenceData& skillSequenceData, int preloadCount);
    // Without an id nothing is shown; an unknown one throws.
    static data::SkillBehaviorVisualDefinition FindVisual(ISkillBehaviorMasterManager& masters,
                                                          const std::string& visualId);
    // Throws when there is no such row.
    template <class Row>
    static const Row& Require(const Row* row, const std::string& id) {
        if (!row || row->IsEmpty()) throw ArgumentException("There is no row " + id);
        return *row;
    }
    static void RegisterVisual(const data::SkillBehaviorVisualDefinition& visual,
                               RegisteredSkillSequenceData& skillSequenceData, int preloadCount);
};

struct ISkillBehaviorPlayerFactory {
    virtual ~ISkillBehaviorPlayerFactory() = default;
    // Throws when there is no such behaviour.
    virtual Ref<ISkillBehaviorPlayer> Create(
        data::SkillBehaviorType skillBehaviorType, const std::string& behaviorId,
        const Ptr<ISkillBehaviorMasterManager>& skillBehaviorMasterManager) = 0;
};

class SkillBehaviorPlayerFactoryImpl final : public Object, public Implements<ISkillBehaviorPlayerFactory> {
public:
    explicit SkillBehaviorPlayerFactoryImpl(Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver)
        : _dependencyResolver(std::move(dependencyResolver)) {}
    Ref<ISkillBehaviorPlayer> Create(
        data::SkillBehaviorType skillBehaviorType, const std::string& behaviorId,
        const Ptr<ISkillBehaviorMasterManager>& skillBehaviorMasterManager) override;

private:
    Ptr<ISkillBehaviorExternalDependencyResolver> _dependencyResolver;
};

}  // namespace game::battle
