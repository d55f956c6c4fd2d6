/*
 * Plays timelines and lets callers wait until they have stopped. Each wait subscribes to the
 * director's stop before playing it, then polls a flag along with the director's existence and, in
 * PlayTimeline, both tokens. A missing or inactive director ends the wait at once.
 */
#include "ui/widgets/TimelineHelper.h"

#include "platform/task/Waits.h"

namespace game::ui {

namespace {

// Notes that a director has stopped.
class StopWatch {
public:
    // The handler holds the flag itself and not this object.
    explicit StopWatch(Timeline& director)
        : _subscription(
              director.Stopped().Subscribe([isStopped = _isStopped](Timeline&) { *isStopped = true; })) {}
    StopWatch(const StopWatch&) = delete;
    ~StopWatch() { _subscription.Dispose(); }
    bool IsStopped() const { return *_isStopped; }

private:
    // Declared before the subscription, whose initialiser copies this pointer; members are built
    // in the order of their declaration.
    std::shared_ptr<bool> _isStopped = std::make_shared<bool>(false);
    Subscription _subscription;
};

}  // namespace

bool TimelineHelper::IsPlayingTimeline(const Ptr<Timeline>& director) {
    return director && director->State() == PlayState::Playing;
}

Task<> TimelineHelper::PlayTimeline(Ptr<Timeline> director, CancellationToken cancellationToken,
                                    bool isLoopTimeline, CancellationToken strictCancellationToken) {
    if (!director) co_return;
    // Made before Play, so that a stop during that call is noticed too.
    const StopWatch watch(*director);
    director->Play();
    if (!director->IsActiveAndEnabled()) co_return;  // it doesn't play, and would never stop
    co_await wait::Until([&] {
        return !director || watch.IsStopped() || cancellationToken.IsCancellationRequested() ||
               strictCancellationToken.IsCancellationRequested();
    });
    // The strict token wins if both are cancelled. A timeline that simply ran out needs no jump
    // and returns here too.
    if (!director || strictCancellationToken.IsCancellationRequested() ||
        !cancellationToken.IsCancellationRequested())
        co_return;
    director->SetTime(director->Duration());
    // A loop would go on from its last frame, so it has to be stopped.
    if (isLoopTimeline) director->Stop();
}

Task<> TimelineHelper::PlayFinalFrame(Ptr<Timeline> director, CancellationToken cancellationToken) {
    if (!director) co_return;
    const StopWatch watch(*director);
    director->Play();
    if (!director->IsActiveAndEnabled()) co_return;
    director->SetTime(director->Duration());
    // Here the token goes to the wait itself and not into the condition, so cancelling isn't
    // handled as in PlayTimeline.
    co_await wait::Until([&] { return !director || watch.IsStopped(); }, LoopTiming::Update,
                         cancellationToken);
}

void TimelineHelper::StopTimeline(const Ptr<Timeline>& director) {
    if (director) director->Stop();
}

void TimelineHelper::ResetTimeline(const Ptr<Timeline>& director) {
    if (!director) return;
    director->Stop();
    director->Evaluate();  // at its beginning
}

}  // namespace game::ui
