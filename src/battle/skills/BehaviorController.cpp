#include "battle/skills/BehaviorController.h"

namespace game::battle {

Task<> SkillBehaviorUtility::ExecuteControllerAsync(Ptr<ISkillContext> skillContext,
                                                    Ref<ISkillBehaviorController> controller,
                                                    SkillBehaviorPlayerResult triggerResult,
                                                    std::shared_ptr<SkillOwnerLocker> ownerLock,
                                                    CancellationToken token) {
    const auto uuid = skillContext->UUID();
    skillContext->AddVariable(controller->Name(), controller);
    co_await controller->Execute(std::move(triggerResult), std::move(token), std::move(ownerLock));
    if (skillContext->UUID() == uuid) {
        skillContext->RemoveVariable<ISkillBehaviorController>(controller->Name(), true);
    } else {
        skillContext->SystemError("UUID " + std::to_string(uuid) +
                                  " != " + std::to_string(skillContext->UUID()) +
                                  " is mismatch, previous calling is not completed.");
    }
}

}  // namespace game::battle
