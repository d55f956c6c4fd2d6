/*
 * Raises a scroll bar's handle to the minimum size, both when the bar reports a change and at each
 * late update.
 */
#include "ui/common/ScrollbarMinSize.h"

#include "platform/template/Template.h"
#include "platform/widget/Slider.h"

namespace game::ui {

static const ComponentType<ScrollbarMinSize> s_scrollbarMinSize;

void ScrollbarMinSize::OnCreated() {
    if (_scrollbar) _changed = _scrollbar->Changed().Subscribe(this, [this](float) { EnsureMinSize(); });
}

void ScrollbarMinSize::EnsureMinSize() {
    if (_scrollbar && _scrollbar->HandleSize() < _minSize) _scrollbar->SetHandleSize(_minSize);
}

}  // namespace game::ui
