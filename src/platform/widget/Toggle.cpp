#include "platform/widget/Toggle.h"

#include <algorithm>

#include "platform/template/Template.h"

namespace platform {

static const ComponentType<Toggle> s_toggleType;
static const ComponentType<ToggleGroup> s_toggleGroupType;

void Toggle::SetMark(Ptr<Graphic> mark) {
    _mark = std::move(mark);
    ShowMark();
}

void Toggle::ShowMark() {
    if (_mark) _mark->SetEnabled(_isOn);
}

void Toggle::SetGroup(Ptr<ToggleGroup> group) {
    if (_group) std::erase(_group->_toggles, Ptr<Toggle>(this));
    _group = std::move(group);
    if (_group && IsActiveAndEnabled()) _group->_toggles.emplace_back(this);
    if (_isOn) Change(true, false);
}

void Toggle::OnEnabled() {
    Selectable::OnEnabled();
    ShowMark();
    if (!_group) return;
    _group->_toggles.emplace_back(this);
    const auto others = _group->_toggles;
    const bool isOtherOn = std::ranges::any_of(others, [&](const auto& t) { return t != this && t->IsOn(); });
    if (_isOn && isOtherOn) Change(false, true);
}

void Toggle::OnDisabled() {
    Selectable::OnDisabled();
    if (_group) std::erase(_group->_toggles, Ptr<Toggle>(this));
}

void Toggle::Change(bool on, bool isTold) {
    const bool isListed = _group && IsActiveAndEnabled();
    // The last one stays on, unless the group allows none.
    if (!on && _isOn && isListed && !_group->AllowsNone()) {
        const auto& all = _group->_toggles;
        if (std::ranges::none_of(all, [&](const auto& t) { return t != this && t->IsOn(); })) return;
    }
    const bool isChanged = _isOn != on;
    _isOn = on;
    ShowMark();
    if (on && isListed) {
        const auto others = _group->_toggles;
        for (const auto& other : others) {
            if (other && other != this && other->IsOn()) other->Change(false, isTold);
        }
    }
    if (isChanged && isTold) _changed.Raise(on);
}

void Toggle::OnPointerClick(PointerEvent&) {
    if (IsInteractable()) SetOn(!_isOn);
}

Ptr<Toggle> ToggleGroup::ActiveToggle() const {
    const auto found =
        std::ranges::find_if(_toggles, [](const auto& toggle) { return toggle && toggle->IsOn(); });
    return found == _toggles.end() ? nullptr : *found;
}

void ToggleGroup::SetAllOff(bool isTold) {
    const bool allowed = _allowsNone;
    _allowsNone = true;
    const auto toggles = _toggles;
    for (const auto& toggle : toggles) isTold ? toggle->SetOn(false) : toggle->SetOnSilently(false);
    _allowsNone = allowed;
}

}  // namespace platform
