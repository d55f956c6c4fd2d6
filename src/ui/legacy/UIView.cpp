#include "ui/legacy/UIView.h"

#include "platform/log/Log.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"

namespace game::ui::legacy {

static const ComponentType<UIView> s_viewType;

void UIAnimatorObserver::Animate(std::string_view trigger, std::function<void()> completion) {
    const auto animator = AnimatorReference();
    if (!animator || !animator->HasParameter(trigger)) {
        Log::Warning("There is no trigger in the animator.");
        if (completion) completion();
        return;
    }
    if (completion) {
        _completion = std::move(completion);
        SetEnabled(true);
    }
    _currentStateInfo = animator->CurrentState();
    animator->SetTrigger(trigger);
}

void UIAnimatorObserver::OnUpdate() {
    const auto animator = AnimatorReference();
    if (!animator || !_completion) return SetEnabled(false);
    const auto now = animator->CurrentState();
    const bool isSameRun = now.shortNameHash == _currentStateInfo.shortNameHash &&
                           now.normalizedTime >= _currentStateInfo.normalizedTime;
    if (isSameRun || !now.IsTag("Complete")) return;
    SetEnabled(false);
    std::exchange(_completion, nullptr)();
}

void UIView::ExecuteInitialize() {
    if (GetComponent<Animator>())
        _animatorObserver = GetSceneObject()->GetOrAddComponent<UIAnimatorObserver>();
}

void UIView::Animate(std::string_view name, std::function<void()> completion) {
    if (_animatorObserver) return _animatorObserver->Animate(name, std::move(completion));
    if (completion) completion();
}

bool UIView::IsAnimateAvailable() const {
    if (!_animatorObserver || !_animatorObserver->IsEnabled()) return false;
    const auto animator = _animatorObserver->AnimatorReference();
    return animator && animator->Controller();
}

Subscription ButtonClickEventExtension::AddListenerAsExclusive(Event<>& clicked, Ptr<Object> owner,
                                                               std::function<void()> action) {
    static int64_t lastClickedFrame = 0;
    return clicked.Subscribe(std::move(owner), [action = std::move(action)] {
        if (std::exchange(lastClickedFrame, Time::FrameCount()) != Time::FrameCount()) action();
    });
}

}  // namespace game::ui::legacy
