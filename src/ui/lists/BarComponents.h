#pragma once

#include "platform/ui/Image.h"
#include "platform/widget/Slider.h"
#include "ui/viewkit/UIComponentBase.h"

namespace game::ui {

// A platform's scroll bar or slider, made when the object has none.
template <class Bar>
class BarComponent : public UIComponentBase {
public:
    using BarDirection = platform::BarDirection;

    Ptr<Bar> GetBar() const { return _bar; }
    BarDirection Direction() const { return _bar ? _bar->Direction() : BarDirection::LeftToRight; }
    void SetDirection(BarDirection direction) {
        if (_bar) _bar->SetDirection(direction);
    }
    float Value() const { return _bar ? _bar->Value() : 0; }
    void SetValue(float value) {
        if (_bar) _bar->SetValue(value);
    }

protected:
    void InitializeObject() override { _bar = CheckComponent<Bar>(true); }

private:
    Ptr<Bar> _bar;
};

class ScrollBarBase final : public BarComponent<ScrollBar> {
public:
    // The image below this object that becomes the handle; an unknown path leaves none.
    void SetBarSprite(std::string_view barPath);

protected:
    void InitializeObject() override {
        BarComponent::InitializeObject();
        SetDirection(BarDirection::TopToBottom);
    }
};
using ScrollBarBase_UI = ScrollBarBase;

class SliderBase final : public BarComponent<Slider> {
public:
    bool Interactable() const { return GetBar() && GetBar()->IsInteractableItself(); }
    void SetInteractable(bool interactable) {
        if (GetBar()) GetBar()->SetInteractable(interactable);
    }
};
using SliderBase_UI = SliderBase;

}  // namespace game::ui
