#pragma once

#include "framework/Platform.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::ui {

// Plays the timelines of screens and effects. A director that is missing or destroyed ends every wait.
struct TimelineHelper {
    static bool IsPlayingTimeline(const Ptr<Timeline>& director);
    // Always ends normally, also when whoever waits has gone: he looks before he goes on. The token jumps to
    // the last frame; the strict one leaves the timeline as it is. A loop only ends by one of them.
    static Task<> PlayTimeline(Ptr<Timeline> director, CancellationToken cancellationToken,
                               bool isLoopTimeline = false, CancellationToken strictCancellationToken = {});
    static Task<> PlayFinalFrame(Ptr<Timeline> director, CancellationToken cancellationToken);
    static void StopTimeline(const Ptr<Timeline>& director);
    static void ResetTimeline(const Ptr<Timeline>& director);  // stops it, and nothing of it stays to be seen
};

}  // namespace game::ui
