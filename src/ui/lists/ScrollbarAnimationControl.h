#pragma once

#include "framework/Platform.h"
#include "platform/ui/Canvas.h"
#include "platform/widget/Slider.h"

namespace game::ui {

// Fades a list's scrollbar in while the list moves and out a moment later.
class ScrollbarAnimationControl {
public:
    ScrollbarAnimationControl(const Ptr<ScrollBar>& scrollbar, bool shown);

    bool Shown() const { return _shown; }
    bool HideTrigger() const { return _triggerHide; }  // it goes soon
    void Show();
    void TriggerHide();
    void Update();  // once a frame

private:
    static constexpr float c_delayHide = 1;  // second
    static constexpr float c_fadeSeconds = 0.1f;

    Ptr<CanvasGroup> _group;
    bool _shown;
    bool _triggerHide = false;
    float _triggerTime = 0;
    float _alpha, _targetAlpha;
    float _velocity = 0;
};

}  // namespace game::ui
