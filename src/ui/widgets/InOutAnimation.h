#pragma once

#include "framework/Platform.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::ui {

// How header, footer, back button and dialogs come and go: their animators have the states "In" and "Out",
// and "Disabled" while nothing was shown yet. Without an animator all of it happens at once.
struct InOutAnimation {
    static void PlayIn(const Ptr<Animator>& animator);
    // Immediate: only its last moment.
    static void PlayOut(const Ptr<Animator>& animator, bool immediate = false);
    static bool IsHidden(const Ptr<Animator>& animator);

    // Until the state has played, or another one plays.
    static Task<> WaitForEnd(Ptr<Animator> animator, int32_t state, CancellationToken token);
    static Task<> In(Ptr<Animator> animator, CancellationToken token);
    static Task<> Out(Ptr<Animator> animator, CancellationToken token);
    // Plays "Out" and waits until its transition is over.
    static Task<> Hide(Ptr<Animator> animator, bool immediate, CancellationToken token = {});
    // Lets a timeline bring it in instead of the animator, which is off afterwards.
    static Task<> PlayEntrance(Ptr<Animator> animator, Ptr<Timeline> timeline, CancellationToken token);
};

}  // namespace game::ui
