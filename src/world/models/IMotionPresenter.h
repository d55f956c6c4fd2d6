/*
 * An interface through which other code plays animator motions, waits on them and fires triggers.
 * A request can be a bare name hash, one PlayMotionInfo or a PlayMotionInfos. The pure overloads
 * are the core that an implementer must supply; the others have bodies of their own and may be
 * left as they are. A class that overrides one overload of a name hides the rest of that name in
 * its own scope, unless it brings them in with a using declaration.
 */
#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/animation/Animator.h"
#include "platform/task/Task.h"
#include "world/models/PlayMotionInfo.h"

namespace game::world {

// Only the two failures are negative: a test for less than zero lets Unexecuted and BadCondition
// through, so compare with the exact value.
enum class PlayMotionResult {
    Failed_InvalidLayer = -2,
    Failed_InvalidMotionController = -1,
    Executed = 0,
    Unexecuted = 1,
    Executed_Multi = 2,
    Unexecuted_Multi = 3,
    BadCondition = 100,
};

// Plays a model's motions, for everybody who wants it to move. Waits end when the motion is that far, 1 being
// its end. A caller who holds a lock plays with its priority.
class IMotionPresenter {
public:
    using Condition = std::optional<MotionConditionParam>;
    using Priority = std::optional<int>;

    virtual ~IMotionPresenter() = default;

    virtual PlayMotionResult PlayMotion(int nameHash, const Condition& conditionParam, int layer,
                                        Priority lockPriority) = 0;
    // A second plain number is the layer, not the priority: PlayMotion(hash, 1) asks for layer 1
    // without a priority.
    virtual PlayMotionResult PlayMotion(int nameHash, int layer = 0, Priority lockPriority = {});
    virtual PlayMotionResult PlayMotion(const PlayMotionInfo& info, Priority lockPriority = {});
    virtual PlayMotionResult PlayMotion(const PlayMotionInfos& info, Priority lockPriority = {}) = 0;

    // WaitMotion(hash, 0, 0.5f) ends halfway through the motion. The id is taken by value, so a
    // wait that outlives the call has its own text.
    virtual Task<> WaitMotion(int nameHash, int layer = 0, float normalizedTime = 1,
                              std::string cancellableId = {}, Priority lockPriority = {}) = 0;
    // The second number here is the timeout, where WaitMotion has the layer: 2 means a timeout of
    // 2 and leaves the layer at 0.
    virtual Task<> WaitMotionCompletionWithTimeout(int nameHash, float timeout, int layer = 0,
                                                   std::string cancellableId = {},
                                                   Priority lockPriority = {}) = 0;
    virtual Task<> WaitMotion(const PlayMotionInfo& info, float normalizedTime = 1,
                              std::string cancellableId = {}, Priority lockPriority = {});
    virtual Task<> WaitMotion(const PlayMotionInfos& info, float normalizedTime = 1,
                              std::string cancellableId = {}, Priority lockPriority = {}) = 0;

    // The one WaitPlayMotion whose task carries a result; a caller who must know whether the
    // motion was played needs this overload.
    virtual Task<PlayMotionResult> WaitPlayMotion(int nameHash, const Condition& conditionParam, int layer,
                                                  float normalizedTime, std::string cancellableId,
                                                  Priority lockPriority) = 0;
    virtual Task<> WaitPlayMotion(int nameHash, int layer = 0, float normalizedTime = 1,
                                  std::string cancellableId = {}, Priority lockPriority = {});
    virtual Task<> WaitPlayMotion(const PlayMotionInfo& info, float normalizedTime = 1,
                                  std::string cancellableId = {}, Priority lockPriority = {});
    virtual Task<> WaitPlayMotion(const PlayMotionInfos& info, float normalizedTime = 1,
                                  std::string cancellableId = {}, Priority lockPriority = {}) = 0;

    virtual PlayMotionResult SetMotionTrigger(int triggerId, const Condition& conditionParam,
                                              Priority lockPriority) = 0;
    virtual PlayMotionResult SetMotionTrigger(int triggerId, Priority lockPriority = {});
    virtual void ResetMotionTrigger(int triggerNameHash) = 0;
    virtual bool UpdateMotionSpeed(float speed) = 0;

    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseAlwaysAnimate() = 0;  // also where nobody looks
    // Keep the handle for as long as the lock is needed, and pass the same priority to the calls
    // made meanwhile.
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseLock(Priority priority) = 0;
    virtual bool IsActive() const = 0;
    virtual void SetActive(bool active) = 0;
    virtual AnimatorStateInfo GetCurrentMotionStateInfo(int layer = 0, int priorityNameHash = 0) const = 0;
};

}  // namespace game::world
