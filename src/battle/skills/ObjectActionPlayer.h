/*
 * Plays an object action from rows that are read once, at construction. Each Execute takes its
 * root from ResolveSpawnRoot, builds a controller of its own and gets the touches back through
 * OnCollided, while TryToGetRegisteredData reports from the same rows.
 */
#pragma once

#include "battle/skills/ObjectActionController.h"
#include "data/rows/SkillBehaviorRows.h"

namespace game::battle {

// Puts an object action into the field each time that its node fires, and brings what it touched to the
// skill's owner and to the nodes that wait for a hit.
class SkillObjectActionBehaviorPlayer final : public AbstractSkillBehaviorPlayer {
public:
    SkillObjectActionBehaviorPlayer(const std::string& behaviorId,
                                    Ptr<ISkillBehaviorMasterManager> skillBehaviorMasterManager,
                                    Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver);

    bool IsNeedOwnerLock() const override { return _skillObjectActionBehavior.Common.IsCharacterLocked; }
    bool Prepare(const Ptr<ISkillContext>& skillContext,
                 const data::SkillSequenceStartConditionDefinition& startConditionDefinition,
                 const data::SkillSequenceEndConditionDefinition& endConditionDefinition) override;
    // Keeps the state of a run in its parameters, its locals and its controller and changes no
    // field; instanceId marks the hits and the result as belonging to this run.
    Task<SkillBehaviorPlayerResult> Execute(Ptr<ISkillContext> skillContext,
                                            SkillBehaviorPlayerResult triggerResult,
                                            SkillBehaviorPlayerInstanceId instanceId,
                                            std::shared_ptr<SkillOwnerLocker> ownerLock,
                                            std::string checkTriggerId,
                                            std::string endCheckTriggerId) override;
    bool TryToGetRegisteredData(RegisteredSkillSequenceData& skillSequenceData, int preloadCount) override;

private:
    Ref<ISkillBehaviorPositionRootTracker> ResolveSpawnRoot(const Ptr<ISkillContext>& skillContext,
                                                            SkillBehaviorPlayerResult triggerResult) const;
    // Called through the controller's subscription while Execute is suspended, so it is given the
    // context and the id of its run.
    void OnCollided(const Ptr<ISkillContext>& skillContext, const SkillBehaviorPlayerInstanceId& instanceId,
                    const SkillObjectActionController::Collision& collision) const;

    const data::SkillObjectActionBehavior _skillObjectActionBehavior;
    const data::SkillBehaviorVisualDefinition _visual;
    std::vector<SkillObjectActionHitCheckParam> _hitCheckParams;  // one for each effect
    Ptr<ISkillBehaviorExternalDependencyResolver> _dependencyResolver;
    // Has to stay below _visual: fields are initialised in the order of their declaration, and the
    // constructor moves its manager argument in here after it has looked up the visual through it.
    Ptr<ISkillBehaviorMasterManager> _skillBehaviorMasterManager;
};

}  // namespace game::battle
