#pragma once

#include "battle/skills/ISkillContext.h"

namespace game::battle {

// Runs one execution of a behaviour. The context knows it by name as long as it runs.
struct ISkillBehaviorController : Implements<ISkillContextVariable> {
    virtual std::string Name() const = 0;
    virtual Task<> Execute(SkillBehaviorPlayerResult triggerResult, CancellationToken token,
                           std::shared_ptr<SkillOwnerLocker> ownerLock) = 0;
};

struct SkillBehaviorUtility {
    // What ends by a cancellation or a failure stays with the context, whose end disposes it.
    static Task<> ExecuteControllerAsync(Ptr<ISkillContext> skillContext,
                                         Ref<ISkillBehaviorController> controller,
                                         SkillBehaviorPlayerResult triggerResult,
                                         std::shared_ptr<SkillOwnerLocker> ownerLock,
                                         CancellationToken token);
    // Until the behaviour's end condition holds. Completed means its own work, WithId what has fired it.
    static Task<> WaitForEndCondition(Ptr<ISkillContext> skillContext,
                                      data::SkillBehaviorEndConditionDefinition endCondition, Task<> work,
                                      SkillBehaviorPlayerInstanceId triggerId, CancellationToken token);
    // Lets the executor hear that the skill is about to be cancelled, until the handle ends.
    [[nodiscard]] static AutoReleaseHandle PassOnPreCancel(ISkillContext& skillContext,
                                                           Ptr<ISkillBehaviorExecutor> executor);
};

}  // namespace game::battle
