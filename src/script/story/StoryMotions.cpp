/*
 * Lets tweens and animators move at the pace of a story's clock. StoryTime announces changes of
 * its scale, which BindTime passes on to an animator, while Tweener reads the scale anew in each
 * frame. The motions set triggers and wait for tagged states.
 */
#include "script/story/StoryMotions.h"

#include "platform/animation/Animator.h"
#include "platform/log/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "script/story/StoryTime.h"

namespace game::script {

void StoryTime::SetTime(float timeScale) {
    // A scale of 0 becomes 0.01, so the clock never stands still, and listeners hear the limited
    // value.
    if (timeScale == _timeScale) return;
    _timeScale = std::clamp(timeScale, 0.01f, 1000.0f);
    _onTimeChange.Raise(_timeScale);
}

Ptr<Tweener> Tweener::Of(const Component& component) {
    return component.GetSceneObject()->GetOrAddComponent<Tweener>();
}

Task<bool> Tweener::Run(std::string id, float duration, std::function<void(float)> onUpdate) {
    // Taking a new number under the same id makes an older tween end with false at its next check;
    // so does StopTween, by erasing the entry.
    const int number = _running[id] = ++_lastNumber;
    const auto time = _time;
    // A duration below 0 skips the loop, so the final value is set without a yield.
    for (float elapsed = 0; elapsed <= duration; elapsed += Time::Delta() * (time ? time->TimeScale() : 1)) {
        co_await wait::Yield(LoopTiming::EndOfFrame);
        const auto running = _running.find(id);
        if (!IsActiveAndEnabled() || running == _running.end() || running->second != number) co_return false;
        onUpdate(duration > 0 ? elapsed / duration : 1);
    }
    // Erased before the last update, so that a tween begun by onUpdate under this id keeps its
    // entry.
    _running.erase(id);
    onUpdate(1);
    co_return true;
}

namespace {

class BindTime final : public Component {
public:
    void Bind(const Ptr<Animator>& animator, Ptr<StoryTime> time) {
        // The old subscription goes first, or a former clock would still change the speed. The
        // speed is then set directly, as the event comes only with a change.
        _subscription.Dispose();
        animator->SetSpeed(time ? time->TimeScale() : 1);
        if (!time) return;
        _subscription =
            time->OnTimeChange().Subscribe(animator, [animator](float scale) { animator->SetSpeed(scale); });
    }

protected:
    void OnDestroyed() override { _subscription.Dispose(); }

private:
    Subscription _subscription;
};

}  // namespace

void BindTo(const Ptr<Animator>& animator, Ptr<StoryTime> time) {
    if (animator) animator->GetSceneObject()->GetOrAddComponent<BindTime>()->Bind(animator, std::move(time));
}

Task<> PlayToTag(Ptr<Animator> animator, std::string trigger, std::string tag) {
    if (!animator) co_return;
    if (!animator->IsActiveAndEnabled()) {
        Log::Warning("PlayAndWaitForTagState : disable object - " + animator->Name() + " : ");
        co_return;
    }
    if (!animator->HasParameter(trigger)) {
        Log::Warning(animator->Name() + " has no motion " + trigger);
        co_return;
    }
    animator->SetTrigger(trigger);
    // The state is checked only after these yields; until the trigger is heard, the animator may
    // still be in an old state with the same tag.
    co_await wait::Yield();
    do {
        co_await wait::Yield(LoopTiming::PostLateUpdate);  // when animators have heard their triggers
    } while (animator && animator->IsActiveAndEnabled() &&
             (animator->IsInTransition() || !animator->CurrentState().IsTag(tag)));
}
Task<> PlayStoryMotion(Ptr<Animator> animator, std::string name, bool oneshot) {
    if (animator && oneshot) animator->SetTrigger("stop");
    // Played once, a motion is over when the animator is back in "default"; others only have to
    // reach "play".
    return PlayToTag(std::move(animator), std::move(name), oneshot ? "default" : "play");
}

}  // namespace game::script
