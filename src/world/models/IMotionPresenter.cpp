/*
 * Implements the short forms of the motion calls, each by completing its arguments and handing
 * them to another overload of the same name. Those that take a bare hash or trigger id get the
 * condition from GameUtility; those that take a PlayMotionInfo send it through
 * MotionPresenterHelper. None of them keeps any state.
 */
#include "world/models/IMotionPresenter.h"

#include "platform/task/Waits.h"
#include "world/common/GameUtility.h"

namespace game::world {

PlayMotionResult IMotionPresenter::PlayMotion(int nameHash, int layer, Priority lockPriority) {
    // The hash is used twice: as the motion to play and, as a MotionId, to look up its condition.
    return PlayMotion(nameHash, GameUtility::GetAutoMotionConditionParam(MotionId::Create_Name(nameHash)),
                      layer, lockPriority);
}
PlayMotionResult IMotionPresenter::PlayMotion(const PlayMotionInfo& info, Priority lockPriority) {
    // What Create returns selects another overload; passing info itself would call this method
    // again.
    return PlayMotion(MotionPresenterHelper::Create(std::optional(info)), lockPriority);
}
Task<> IMotionPresenter::WaitMotion(const PlayMotionInfo& info, float normalizedTime,
                                    std::string cancellableId, Priority lockPriority) {
    return WaitMotion(MotionPresenterHelper::Create(std::optional(info)), normalizedTime,
                      std::move(cancellableId), lockPriority);
}
Task<> IMotionPresenter::WaitPlayMotion(int nameHash, int layer, float normalizedTime,
                                        std::string cancellableId, Priority lockPriority) {
    // The longer overload's task carries a result, which is dropped here to fit Task<>. Callers
    // who need it have to use that overload.
    return wait::WithoutResult(
        WaitPlayMotion(nameHash, GameUtility::GetAutoMotionConditionParam(MotionId::Create_Name(nameHash)),
                       layer, normalizedTime, std::move(cancellableId), lockPriority));
}
Task<> IMotionPresenter::WaitPlayMotion(const PlayMotionInfo& info, float normalizedTime,
                                        std::string cancellableId, Priority lockPriority) {
    return WaitPlayMotion(MotionPresenterHelper::Create(std::optional(info)), normalizedTime,
                          std::move(cancellableId), lockPriority);
}
PlayMotionResult IMotionPresenter::SetMotionTrigger(int triggerId, Priority lockPriority) {
    // The id is wrapped as a trigger, not as a name, so that the condition is looked up for the
    // right kind.
    return SetMotionTrigger(triggerId,
                            GameUtility::GetAutoMotionConditionParam(MotionId::Create_Trigger(triggerId)),
                            lockPriority);
}

}  // namespace game::world
