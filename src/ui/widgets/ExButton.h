#pragma once

#include "platform/animation/Animator.h"
#include "platform/widget/Button.h"
#include "ui/viewkit/UIEvent.h"

namespace game::ui {

// The button of the game's templates. Its animator shows its states, and it tells of long presses, presses
// and releases as well; those pass the same gate as all taps. Greyed out it looks disabled but still works.
class ExButton : public Button {
public:
    Event<>& OnLongPressed() { return _onLongPressed; }
    Event<>& OnDown() { return _onDown; }
    Event<>& OnClickUp() { return _onClickUp; }  // wherever the finger leaves the screen
    void RemoveButtonEvents();

    bool IsActiveDisable() const { return _isActiveDisable; }  // greyed out
    void SetIsActiveDisable(bool isGrayOut);
    bool IsTouch() const { return _isDown; }
    bool IsEntered() const { return _isEntered; }  // the pointer is over it

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void ShowState(SelectionState state, bool isInstant) override;

    // The looks of its states.
    virtual void OnPressed();
    virtual void OnReleased();
    virtual void OnDefault();

    Ptr<Animator> GetAnimator() const { return GetComponent<Animator>(); }
    void PlayAnim(int32_t hash);

private:
    static constexpr float c_longPressSeconds = 0.2f;  // of the game's time

    bool InitIfNecessary();

    Serialized<bool> _isActiveDisable{"isActiveDisable"};
    Event<> _onLongPressed, _onDown, _onClickUp;
    std::function<void()> _longPressTrigger, _downTrigger, _clickUpTrigger;  // through the gate
    std::optional<float> _longPressStart;
    bool _isDown = false;
    bool _isEntered = false;
};

// Tells how the finger moves on it.
class ExDragButton final : public ExButton, public IDragHandler {
public:
    Vector2 CurrentInputVelocity() const { return _currentInputVelocity; }  // pixels in this frame
    Vector2 CurrentTouchPos() const { return _currentTouchPos; }

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

protected:
    void OnLateUpdate() override;

private:
    Vector2 _currentInputVelocity;
    Vector2 _currentTouchPos;
    bool _isDragging = false;
};

// A button with two states. Whoever handles its taps changes the state.
class ExSwitchButton final : public ExButton {
public:
    void Setup(bool enable);
    void Clear() { Setup(false); }
    void ChangeState(bool enable, bool immediate = false, bool needAnimationIfSame = true);
    bool IsExSwitchButtonEnable() const { return _enable; }

protected:
    void OnPressed() override;
    void OnReleased() override;
    void OnDefault() override;

private:
    void PlayState(std::string_view state);  // "Normal" becomes "NormalOn" or "NormalOff"

    bool _enable = false;
};

// A plain button whose animator shows whether its tab is open.
class TabButton final : public Button {
public:
    void InitializeState(bool enable);
    void ChangeState(bool enable);

protected:
    void OnCreated() override;

private:
    void SetTrigger(std::string_view set, std::string_view reset);
};

}  // namespace game::ui
