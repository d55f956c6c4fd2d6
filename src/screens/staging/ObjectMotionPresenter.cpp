/*
 * Turns requests to play, trigger or wait into calls to one MotionController, which looks after
 * the animator. Play and trigger requests must get past the held locks, need an animator, and may
 * carry a condition; the result tells how far they came. The waits share one path: Wait takes a
 * lock and the slot of the cancellable id, then runs a body that polls the controller until the
 * motion is far enough. _lockPriority ties the two sides together, since a running wait raises it
 * and so keeps weaker requests out until it ends.
 */
#include "screens/staging/ObjectMotionPresenter.h"

#include <algorithm>
#include <cmath>

namespace game::screens {

using world::PlayMotionInfo;
using world::PlayMotionInfos;
using world::PlayMotionResult;

void ObjectMotionPresenter::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    // The slots are moved out first, so the loop runs over a map of its own even if a cancelled
    // wait leads to a new entry in _cancellableTasks.
    for (const auto& [id, slot] : std::exchange(_cancellableTasks, {})) slot.Cancel();
    // Not through Motions(), which would make a controller only to destroy it.
    if (_motionController) _motionController->Destroy();
}

MotionController& ObjectMotionPresenter::Motions() const {
    // A controller first made after the object's end gets no owner. It then finds no animator, and
    // the checks for one turn the requests away.
    if (!_motionController) _motionController = New<MotionController>(IsAlive() ? GetSceneObject() : nullptr);
    return *_motionController;
}

bool ObjectMotionPresenter::IsActive() const {
    const auto animator = Motions().Animator();
    return animator && animator->IsEnabled();
}
void ObjectMotionPresenter::SetActive(bool active) {
    if (const auto animator = Motions().Animator()) animator->SetEnabled(active);
}
bool ObjectMotionPresenter::UpdateMotionSpeed(float speed) {
    const auto animator = Motions().Animator();
    return animator && animator->IsActiveAndEnabled() && Motions().SetSpeed(speed);
}

AutoReleaseHandle ObjectMotionPresenter::AutoReleaseLock(Priority priority) {
    if (!_autoReleaseProvider_Lock) {
        _autoReleaseProvider_Lock = std::make_shared<AutoReleaseStackProvider<int>>(
            AutoValidationAdapter(this), nullptr, nullptr, [this](const int&, auto& locks) {
                // The maximum is rebuilt from the locks handed in, not adjusted, so they may be
                // released in any order: 2 and 5 give 5, 2 alone gives 2, and none leaves it
                // empty, which IsAllowed reads as 0.
                _lockPriority.reset();
                for (const int lock : locks.CachedEnumerateValue())
                    _lockPriority = std::max(lock, _lockPriority.value_or(lock));
            });
    }
    return _autoReleaseProvider_Lock->CreateAutoRelease(priority.value_or(0));
}

// ---- Playing

// The last requested motion counts, also before it shows.
bool ObjectMotionPresenter::CheckMotionCondition(const Condition& condition, int layer) const {
    if (!condition) return true;
    const bool isWanted = condition->Type == MotionConditionType::Allow;
    const auto& [type, names, triggers] = *condition;
    // Each list that isn't empty must agree with the type. If the last motion is among the names,
    // Allow compares true with true and goes on, while another type compares true with false and
    // refuses.
    return (names.empty() || Motions().CheckPlay(names, layer) == isWanted) &&
           (triggers.empty() || Motions().CheckTrigger(triggers) == isWanted);
}

int ObjectMotionPresenter::GetLayerIndex(const PlayMotionInfo& info) const {
    return info.Layer ? *info.Layer : Motions().GetLayerIndexFromName(info.LayerName);
}

// Checks neither the lock nor the animator: the callers have done both by now.
PlayMotionResult ObjectMotionPresenter::PlayAnimator(const PlayMotionInfo& info) {
    const int layer = GetLayerIndex(info);
    if (layer < 0) return PlayMotionResult::Failed_InvalidLayer;
    if (info.NameHash == 0) return PlayMotionResult::Unexecuted;
    if (!CheckMotionCondition(info.ConditionParam, layer)) return PlayMotionResult::BadCondition;
    // An offset alone is enough to go this way, because Play takes none: Duration 0 with
    // TimeOffset 0.5 is still a cross-fade.
    if (info.Duration > 0 || info.TimeOffset > 0) {
        Motions().CrossFadeInFixedTime(info.NameHash, info.Duration, layer, info.TimeOffset);
    } else {
        Motions().Play(info.NameHash, layer);
    }
    return PlayMotionResult::Executed;
}

PlayMotionResult ObjectMotionPresenter::PlayMotion(int nameHash, const Condition& conditionParam, int layer,
                                                   Priority lockPriority) {
    if (!Motions().IsValidAnimator()) return PlayMotionResult::Failed_InvalidMotionController;
    if (nameHash == 0 || !IsAllowed(lockPriority)) return PlayMotionResult::Unexecuted;
    if (!CheckMotionCondition(conditionParam, layer)) return PlayMotionResult::BadCondition;
    Motions().Play(nameHash, layer);
    return PlayMotionResult::Executed;
}

PlayMotionResult ObjectMotionPresenter::PlayMotion(const PlayMotionInfos& info, Priority lockPriority) {
    // The lock comes before the animator here, and after it in the overload for one state. A
    // refused request on an object without an animator is therefore Unexecuted here, but
    // Failed_InvalidMotionController there.
    if (!info || !IsAllowed(lockPriority)) return PlayMotionResult::Unexecuted;
    if (!Motions().IsValidAnimator()) return PlayMotionResult::Failed_InvalidMotionController;
    auto last = PlayMotionResult::Unexecuted_Multi;
    bool hasExecuted = false;
    for (const auto& each : *info) {
        // An entry that is turned down doesn't stop those after it. The order counts, since a
        // condition already sees what earlier entries asked for on its layer.
        last = PlayAnimator(each);
        hasExecuted |= last == PlayMotionResult::Executed;
    }
    // A single entry keeps its exact result, such as BadCondition. Several are summed up: one
    // Executed and one BadCondition give Executed_Multi. An empty list gives the initial
    // Unexecuted_Multi.
    if (info->Size() < 2) return last;
    return hasExecuted ? PlayMotionResult::Executed_Multi : PlayMotionResult::Unexecuted_Multi;
}

PlayMotionResult ObjectMotionPresenter::SetMotionTrigger(int triggerId, const Condition& conditionParam,
                                                         Priority lockPriority) {
    if (!IsAllowed(lockPriority)) return PlayMotionResult::Unexecuted;
    if (!Motions().IsValidAnimator()) return PlayMotionResult::Failed_InvalidMotionController;
    if (triggerId == 0) return PlayMotionResult::Unexecuted;
    // A trigger is set without a layer, so the names in its condition are compared with layer 0.
    if (!CheckMotionCondition(conditionParam, 0)) return PlayMotionResult::BadCondition;
    Motions().SetTrigger(triggerId);
    return PlayMotionResult::Executed;
}

// ---- Waiting

Task<> ObjectMotionPresenter::Wait(std::string cancellableId, Priority lockPriority,
                                   AsyncFlow::CancellableFunction body) {
    // Leaves before the slot is touched, so a refused wait doesn't cancel the running one with the
    // same id.
    if (!IsAllowed(lockPriority)) co_return;
    // Lives in the coroutine's frame, so it is held until the body has ended. It is taken before
    // an older wait with this id is cancelled, which leaves no gap between the two locks.
    const auto lock = AutoReleaseLock(lockPriority);
    co_await AsyncFlow::CancellableTask(cancellableId.empty() ? nullptr : _cancellableTasks[cancellableId],
                                        std::move(body));
}

Task<> ObjectMotionPresenter::UntilEnd(int nameHash, int layer, float normalizedTime,
                                       CancellationToken token) {
    if (nameHash == 0 || !Motions().IsValidAnimator()) co_return;
    co_await GetAppTask().WaitUntil(
        [=, this] { return Motions().CheckPlayEnd(nameHash, layer, normalizedTime); }, token);
}

Task<> ObjectMotionPresenter::UntilEnd(Infos infos, float normalizedTime, CancellationToken token) {
    if (!Motions().IsValidAnimator()) co_return;
    const auto hasEnded = [this, normalizedTime](const PlayMotionInfo& info) {
        const int layer = GetLayerIndex(info);
        // An entry without a valid layer counts as ended, as PlayAnimator can't have started it;
        // it must not hold up the others.
        return layer < 0 || Motions().CheckPlayEnd(info.NameHash, layer, normalizedTime);
    };
    co_await GetAppTask().WaitUntil([&] { return std::ranges::all_of(infos, hasEnded); }, token);
}

Task<> ObjectMotionPresenter::UntilShortlyBeforeEnd(int nameHash, float timeout, int layer,
                                                    CancellationToken token) {
    if (nameHash == 0 || !Motions().IsValidAnimator()) co_return;
    const auto state = [this, layer] { return Motions().GetCurrentAnimatorStateInfo(layer); };
    // The length may be read only once the state shows; until then the info can be that of another
    // state.
    co_await GetAppTask().FastWaitUntil([&] { return state().shortNameHash == nameHash; }, token);
    // A length of 2 and a timeout of 0.5 leave a delay of 1.5 seconds. An infinite rest becomes 0,
    // so that the wait can end.
    const float rest = state().length - timeout;
    co_await GetAppTask().DelaySecond(std::isinf(rest) ? 0 : rest, TimeMode::GameTime, token);
}

Task<> ObjectMotionPresenter::WaitMotion(int nameHash, int layer, float normalizedTime,
                                         std::string cancellableId, Priority lockPriority) {
    return Wait(std::move(cancellableId), lockPriority, [=, this](CancellationToken token) {
        return UntilEnd(nameHash, layer, normalizedTime, std::move(token));
    });
}

Task<> ObjectMotionPresenter::WaitMotion(const PlayMotionInfos& info, float normalizedTime,
                                         std::string cancellableId, Priority lockPriority) {
    Infos infos;
    // Copied, because the body may run when the caller's list is gone. No list becomes an empty
    // one, for which the body has nothing to wait for.
    if (info) infos.assign(info->begin(), info->end());
    return Wait(std::move(cancellableId), lockPriority, [=, this](CancellationToken token) {
        return infos.empty() ? Task<>() : UntilEnd(infos, normalizedTime, std::move(token));
    });
}

Task<> ObjectMotionPresenter::WaitMotionCompletionWithTimeout(int nameHash, float timeout, int layer,
                                                              std::string cancellableId,
                                                              Priority lockPriority) {
    return Wait(std::move(cancellableId), lockPriority, [=, this](CancellationToken token) {
        return UntilShortlyBeforeEnd(nameHash, timeout, layer, std::move(token));
    });
}

Task<PlayMotionResult> ObjectMotionPresenter::WaitPlayMotion(int nameHash, const Condition&, int layer,
                                                             float normalizedTime, std::string cancellableId,
                                                             Priority lockPriority) {
    // Stays like this when Wait refuses the lock and never runs the body. The body may write to it
    // by reference, since this coroutine's frame outlives the awaited Wait.
    auto result = PlayMotionResult::Unexecuted;
    co_await Wait(std::move(cancellableId), lockPriority, [&](CancellationToken token) -> Task<> {
        if (!Motions().IsValidAnimator()) {
            result = PlayMotionResult::Failed_InvalidMotionController;
            return {};
        }
        if (nameHash == 0) return {};
        Motions().Play(nameHash, layer);
        result = PlayMotionResult::Executed;
        return UntilEnd(nameHash, layer, normalizedTime, std::move(token));
    });
    co_return result;
}

Task<> ObjectMotionPresenter::WaitPlayMotion(const PlayMotionInfos& info, float normalizedTime,
                                             std::string cancellableId, Priority lockPriority) {
    const auto infos = info;
    return Wait(std::move(cancellableId), lockPriority, [=, this](CancellationToken token) -> Task<> {
        if (!infos || !Motions().IsValidAnimator()) return {};
        Infos started;
        for (const auto& each : *infos) {
            // Only what was started is waited for: if one of three entries has a bad condition,
            // the wait is for the other two. If none started, it ends at the first check.
            if (PlayAnimator(each) == PlayMotionResult::Executed) started.push_back(each);
        }
        return UntilEnd(std::move(started), normalizedTime, std::move(token));
    });
}

}  // namespace game::screens
