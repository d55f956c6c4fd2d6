#pragma once

#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Cancellation.h"
#include "ui/viewkit/RZUIView.h"

namespace game::ui {

// Plays how a view, or a part of it, comes and goes.
struct IRZViewTransitionSchema {
    virtual ~IRZViewTransitionSchema() = default;
    virtual Task<> AppearanceTransition(bool isAppearing) = 0;
};

// All that are on in the view and below it.
std::vector<Ptr<IRZViewTransitionSchema>> GetTransitionSchemas(const RZUIView& view);
std::vector<Task<>> StartTransitionSchemas(const RZUIView& view, bool isAppearing);

// The latest transition wins: it ends the wait for the one before with a cancellation.
class ViewTransitionBase : public Component, public IRZViewTransitionSchema {
public:
    Task<> AppearanceTransition(bool isAppearing) override;

protected:
    virtual Task<> Run(bool isAppearing, CancellationToken token) = 0;
    void OnDestroyed() override { _cancellationTokenSource.Cancel(); }

private:
    CancellationTokenSource _cancellationTokenSource;
};

// Sets the trigger "appear" or "disappear" on the animator beside it and waits for a state tagged "Complete".
class ViewTransitionSchema final : public ViewTransitionBase {
protected:
    Task<> Run(bool isAppearing, CancellationToken token) override;
};

// Plays one of two timelines on the director beside it.
class RZViewTransitionTimeLineSchema final : public ViewTransitionBase {
protected:
    void OnCreated() override;
    Task<> Run(bool isAppearing, CancellationToken token) override;

private:
    Serialized<TimelineData> _appearTimeLine{"appearTimeLine"};
    Serialized<TimelineData> _disappearTimeLine{"disappearTimeLine"};
};

// Tells when the animator beside it has answered a trigger.
class RZUIAnimatorObserver final : public Component {
public:
    Ptr<Animator> AnimatorReference();
    // The completion runs once the animator has moved on and stands in a state tagged "Complete"; at once
    // when it doesn't know the trigger.
    void Animate(std::string_view trigger, std::function<void()> completion);
    bool IsWaiting() const { return static_cast<bool>(_completion); }

protected:
    void OnCreated() override { SetUpdating(false); }
    void OnUpdate() override;

private:
    static constexpr int32_t c_completeTag = NameHash("Complete");

    Ptr<Animator> _animator;
    std::function<void()> _completion;
    AnimatorStateInfo _currentStateInfo;
};

}  // namespace game::ui
