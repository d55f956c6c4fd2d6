/*
 * Keeps a scrollbar's alpha moving towards a target that Show and the end of a hide countdown set.
 * Both the countdown and the fade advance only in Update.
 */
#include "ui/lists/ScrollbarAnimationControl.h"

#include "platform/math/SmoothDamp.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/Time.h"

namespace game::ui {

ScrollbarAnimationControl::ScrollbarAnimationControl(const Ptr<ScrollBar>& scrollbar, bool shown)
    : _group(scrollbar->GetSceneObject()->GetOrAddComponent<CanvasGroup>()),
      _shown(shown),
      _alpha(shown ? 1 : 0),
      _targetAlpha(_alpha) {
    _group->SetAlpha(_alpha);
}

void ScrollbarAnimationControl::Show() {
    _triggerHide = false;
    _targetAlpha = 1;
    _shown = true;
}

void ScrollbarAnimationControl::TriggerHide() {
    // Each call starts the wait again from zero, so calling this every frame would put the hiding
    // off; Show cancels it.
    _triggerTime = 0;
    _triggerHide = true;
}

void ScrollbarAnimationControl::Update() {
    if (_triggerHide) {
        _triggerTime += Time::Delta();
        if (_triggerTime >= c_delayHide) {
            _triggerHide = false;
            _targetAlpha = 0;
            // Shown turns false here, while the bar is still fading out.
            _shown = false;
        }
    }
    if (_alpha == _targetAlpha || !_group) return;
    _alpha = Maths::SmoothDamp(_alpha, _targetAlpha, _velocity, c_fadeSeconds, Time::Delta());
    _group->SetAlpha(_alpha);
}

}  // namespace game::ui
