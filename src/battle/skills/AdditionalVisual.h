/*
 * Declares the three roles behind an additional visual. The behavior player holds the row data and
 * can start many runs; a controller stands for a single run with its own cancellation and
 * position; the executor interface hides the object that displays the visual. Data flows from the
 * player through the controller to the executor as a tracker and visualizer data, and the effect's
 * position flows back the same way.
 */
#pragma once

#include "battle/skills/BehaviorController.h"
#include "battle/skills/ExecutorUtility.h"
#include "battle/skills/RootTracker.h"
#include "data/rows/SkillBehaviorRows.h"

// An additional visual only shows something at a place of the field.
namespace game::battle {

// What an executor needs for one run: the tracker says where the visual goes, the visualizer data
// says what is shown.
struct SkillAdditionalVisualizerData {
    Ptr<ISkillBehaviorPositionRootTracker> RootTracker;
    std::shared_ptr<const SkillBehaviorVisualizerData> VisualizerData;
};

// The order of calls matters: Prepare has to finish before PlayVisualizerAsync is started or
// EffectPosition is read.
struct ISkillAdditionalVisualExecutor : Implements<ISkillBehaviorExecutor, IDisposable> {
    virtual Vector3 EffectPosition() const = 0;  // once it is prepared
    virtual Task<> Prepare(SkillAdditionalVisualizerData additionalVisualizerData,
                           CancellationToken token) = 0;
    virtual Task<> PlayVisualizerAsync(CancellationToken token) = 0;
};

class SkillAdditionalVisualBehaviorPlayer final : public AbstractSkillBehaviorPlayer {
public:
    SkillAdditionalVisualBehaviorPlayer(const std::string& behaviorId,
                                        const Ptr<ISkillBehaviorMasterManager>& skillBehaviorMasterManager,
                                        Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver);

    // Matches Execute, which disposes of the lock it is given as its first step.
    bool IsNeedOwnerLock() const override { return false; }
    // Needs no preparation of its own, so it accepts whatever start and end conditions it is
    // given.
    bool Prepare(const Ptr<ISkillContext>&, const data::SkillSequenceStartConditionDefinition&,
                 const data::SkillSequenceEndConditionDefinition&) override {
        return true;
    }
    Task<SkillBehaviorPlayerResult> Execute(Ptr<ISkillContext> skillContext,
                                            SkillBehaviorPlayerResult triggerResult,
                                            SkillBehaviorPlayerInstanceId instanceId,
                                            std::shared_ptr<SkillOwnerLocker> ownerLock,
                                            std::string checkTriggerId,
                                            std::string endCheckTriggerId) override;
    bool TryToGetRegisteredData(RegisteredSkillSequenceData& skillSequenceData, int preloadCount) override;

private:
    // Held as a copy, and declared before _visual because the constructor reads the VisualId from
    // it to find that visual.
    const data::SkillAdditionalVisualBehavior _skillAdditionalVisualBehavior;
    const data::SkillBehaviorVisualDefinition _visual;
    Ptr<ISkillBehaviorExternalDependencyResolver> _dependencyResolver;
};

// One run of it.
class SkillAdditionalVisualController final : public Object, public Implements<ISkillBehaviorController> {
public:
    SkillAdditionalVisualController(Ptr<ISkillContext> skillContext, SkillBehaviorPlayerInstanceId instanceId,
                                    Ref<ISkillBehaviorPositionRootTracker> rootTracker,
                                    const data::SkillBehaviorEndConditionDefinition& endCondition,
                                    const data::SkillBehaviorVisualDefinition& visual,
                                    Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver,
                                    std::string endCheckTriggerId);

    // Set during Execute once the executor is prepared, and not updated if the effect moves later.
    const Vector3& Position() const { return _position; }  // of the effect

    // Serves as the key under which the run is stored in the skill context. The instance id keeps
    // two runs of the same behavior apart.
    std::string Name() const override { return "SkillAdditionalVisualController_" + _instanceId.ToString(); }
    Task<> Execute(SkillBehaviorPlayerResult triggerResult, CancellationToken token,
                   std::shared_ptr<SkillOwnerLocker> ownerLock) override;
    // Only asks the run to stop and does not wait for it; Execute does its cleanup when it next
    // resumes.
    void Dispose() override { _cancellation.Cancel(); }

private:
    Ptr<ISkillContext> _skillContext;
    SkillBehaviorPlayerInstanceId _instanceId;
    Ref<ISkillBehaviorPositionRootTracker> _rootTracker;
    data::SkillBehaviorEndConditionDefinition _endCondition;
    // Built from _skillContext, not from the constructor's parameter, which has been moved from by
    // then. It therefore has to stay declared after that member.
    std::shared_ptr<const SkillBehaviorVisualizerData> _visualizerData;
    Ptr<ISkillBehaviorExternalDependencyResolver> _dependencyResolver;
    std::string _endCheckTriggerId;

    // Canceled by Dispose as well as at the end of Execute, so more than one cancel per run is
    // normal.
    const CancellationTokenSource _cancellation;  // ends the visual
    Vector3 _position;
};

}  // namespace game::battle
