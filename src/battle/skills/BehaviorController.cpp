/*
 * Holds the steps that skill behaviors share when they run a controller. ExecuteControllerAsync
 * keeps the controller listed in the skill context for as long as it runs, WaitForEndCondition
 * decides when a run may end, and PassOnPreCancel lets an executor hear of a coming cancel.
 */
#include "battle/skills/BehaviorController.h"

#include "platform/task/Waits.h"

namespace game::battle {

Task<> SkillBehaviorUtility::ExecuteControllerAsync(Ptr<ISkillContext> skillContext,
                                                    Ref<ISkillBehaviorController> controller,
                                                    SkillBehaviorPlayerResult triggerResult,
                                                    std::shared_ptr<SkillOwnerLocker> ownerLock,
                                                    CancellationToken token) {
    // Remembered to notice whether the context has been put to another use while the controller
    // was running.
    const auto uuid = skillContext->UUID();
    skillContext->AddVariable(controller->Name(), controller);
    co_await controller->Execute(std::move(triggerResult), std::move(token), std::move(ownerLock));
    // Only the same use of the context may remove the entry. If the UUID has changed, the
    // variables belong to someone else, so they are left alone and the mismatch is reported.
    if (skillContext->UUID() == uuid) {
        skillContext->RemoveVariable<ISkillBehaviorController>(controller->Name(), true);
    } else {
        skillContext->SystemError("UUID " + std::to_string(uuid) +
                                  " != " + std::to_string(skillContext->UUID()) +
                                  " is mismatch, previous calling is not completed.");
    }
}

Task<> SkillBehaviorUtility::WaitForEndCondition(Ptr<ISkillContext> skillContext,
                                                 data::SkillBehaviorEndConditionDefinition endCondition,
                                                 Task<> work, SkillBehaviorPlayerInstanceId triggerId,
                                                 CancellationToken token) {
    switch (endCondition.EndConditionType) {
        case data::SkillBehaviorEndConditionType::Immediately:
            // Even an immediate end lets one Update pass. The work is not awaited in this case,
            // nor for WithId, so the caller has to stop it.
            co_await wait::Yield(LoopTiming::Update, token);
            break;
        case data::SkillBehaviorEndConditionType::Completed:
            co_await std::move(work);
            break;
        case data::SkillBehaviorEndConditionType::WithId:
            co_await skillContext->WaitForPlayerState(triggerId, SkillBehaviorPlayerStateType::Completed,
                                                      token);
            break;
        default:
            throw ArgumentOutOfRangeException("EndConditionType");
    }
    // Added to whichever condition was met: with Completed and a delay of 0.5, the wait ends half
    // a second after the work. A cancel or an exception above skips it.
    co_await skillContext->DelaySecond(endCondition.AfterDelayTime, token);
}

AutoReleaseHandle SkillBehaviorUtility::PassOnPreCancel(ISkillContext& skillContext,
                                                        Ptr<ISkillBehaviorExecutor> executor) {
    auto subscription =
        skillContext.OnPreCancel().Subscribe([executor = std::move(executor)](bool immediately) {
            if (executor) executor->PreCancel(immediately);
        });
    // The caller must hold on to the returned handle, because releasing it ends the subscription
    // and the executor then hears of no further cancels.
    return OnRelease([subscription]() mutable { subscription.Dispose(); });
}

}  // namespace game::battle
