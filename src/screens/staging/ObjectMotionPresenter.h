#pragma once

#include <map>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseStackProvider.h"
#include "platform/object/Implements.h"
#include "screens/staging/MotionController.h"
#include "world/models/IMotionPresenter.h"

namespace game::screens {

// Plays the motions of one object. While locks are held, requests below the highest of them are refused: they
// play nothing, and their waits end at once. A wait holds a lock of its own priority. Of several waits with
// one cancellable id the latest goes on, and the others are cancelled.
class ObjectMotionPresenter : public CancellationComponent, public Implements<world::IMotionPresenter> {
public:
    using IMotionPresenter::PlayMotion;
    using IMotionPresenter::SetMotionTrigger;
    using IMotionPresenter::WaitMotion;
    using IMotionPresenter::WaitPlayMotion;

    world::PlayMotionResult PlayMotion(int nameHash, const Condition& conditionParam, int layer,
                                       Priority lockPriority) override;
    world::PlayMotionResult PlayMotion(const world::PlayMotionInfos& info, Priority lockPriority) override;

    Task<> WaitMotion(int nameHash, int layer, float normalizedTime, std::string cancellableId,
                      Priority lockPriority) override;
    Task<> WaitMotion(const world::PlayMotionInfos& info, float normalizedTime, std::string cancellableId,
                      Priority lockPriority) override;
    // Ends so many seconds before the state does.
    Task<> WaitMotionCompletionWithTimeout(int nameHash, float timeout, int layer, std::string cancellableId,
                                           Priority lockPriority) override;
    // Plays in any case: the condition is for those who ask whether a motion may begin.
    Task<world::PlayMotionResult> WaitPlayMotion(int nameHash, const Condition& conditionParam, int layer,
                                                 float normalizedTime, std::string cancellableId,
                                                 Priority lockPriority) override;
    Task<> WaitPlayMotion(const world::PlayMotionInfos& info, float normalizedTime, std::string cancellableId,
                          Priority lockPriority) override;

    world::PlayMotionResult SetMotionTrigger(int triggerId, const Condition& conditionParam,
                                             Priority lockPriority) override;
    void ResetMotionTrigger(int triggerNameHash) override { Motions().ResetTrigger(triggerNameHash); }
    bool UpdateMotionSpeed(float speed) override;

    [[nodiscard]] AutoReleaseHandle AutoReleaseAlwaysAnimate() override {
        return Motions().AutoReleaseAlwaysAnimate();
    }
    [[nodiscard]] AutoReleaseHandle AutoReleaseLock(Priority priority) override;
    bool IsActive() const override;
    void SetActive(bool active) override;
    AnimatorStateInfo GetCurrentMotionStateInfo(int layer, int priorityNameHash) const override {
        return Motions().GetCurrentAnimatorStateInfo(layer, priorityNameHash);
    }

protected:
    void OnLateUpdate() override {
        if (_motionController) _motionController->LateUpdate();
    }
    void OnDestroyed() override;

private:
    using Infos = std::vector<world::PlayMotionInfo>;

    MotionController& Motions() const;  // made at its first use
    bool IsAllowed(Priority lockPriority) const {
        return lockPriority.value_or(0) >= _lockPriority.value_or(0);
    }
    bool CheckMotionCondition(const Condition& condition, int layer) const;
    int GetLayerIndex(const world::PlayMotionInfo& info) const;
    world::PlayMotionResult PlayAnimator(const world::PlayMotionInfo& info);

    Task<> Wait(std::string cancellableId, Priority lockPriority, AsyncFlow::CancellableFunction body);
    Task<> UntilEnd(int nameHash, int layer, float normalizedTime, CancellationToken token);
    Task<> UntilEnd(Infos infos, float normalizedTime, CancellationToken token);
    Task<> UntilShortlyBeforeEnd(int nameHash, float timeout, int layer, CancellationToken token);

    std::map<std::string, AsyncFlow::CancellableTaskTokenSource> _cancellableTasks;
    mutable Ref<MotionController> _motionController;
    Priority _lockPriority;  // of the highest lock
    std::shared_ptr<AutoReleaseStackProvider<int>> _autoReleaseProvider_Lock;
};

class CharacterMotionPresenter final : public ObjectMotionPresenter {};
class CameraMotionPresenter final : public ObjectMotionPresenter {};

}  // namespace game::screens
