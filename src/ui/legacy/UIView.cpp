/*
 * Lets a view play named animations if its object has an animator, and lets only one of the bound
 * buttons act in a frame.
 */
#include "ui/legacy/UIView.h"

#include "platform/task/Time.h"
#include "platform/template/Template.h"

namespace game::ui::legacy {

static const ComponentType<UIView> s_viewType;

void UIView::ExecuteInitialize() {
    if (GetComponent<Animator>())
        _animatorObserver = GetSceneObject()->GetOrAddComponent<RZUIAnimatorObserver>();
}

void UIView::Animate(std::string_view name, std::function<void()> completion) {
    if (_animatorObserver) return _animatorObserver->Animate(name, std::move(completion));
    // Without an observer the completion runs before Animate returns, so callers must be ready for
    // that.
    if (completion) completion();
}

bool UIView::IsAnimateAvailable() const {
    if (!_animatorObserver || !_animatorObserver->IsWaiting()) return false;
    const auto animator = _animatorObserver->AnimatorReference();
    return animator && animator->Controller();
}

Subscription ButtonClickEventExtension::AddListenerAsExclusive(Event<>& clicked, Ptr<Object> owner,
                                                               std::function<void()> action) {
    static int64_t lastClickedFrame = 0;
    return clicked.Subscribe(std::move(owner), [action = std::move(action)] {
        // The frame is stored before the action runs. Of two clicks in frame 120, the first finds
        // an earlier number and acts; the second finds 120 and doesn't.
        if (std::exchange(lastClickedFrame, Time::FrameCount()) != Time::FrameCount()) action();
    });
}

}  // namespace game::ui::legacy
