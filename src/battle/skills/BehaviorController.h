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
};

}  // namespace game::battle
