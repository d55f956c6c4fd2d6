#pragma once

#include "platform/event/PointerEvent.h"
#include "platform/object/Event.h"
#include "platform/record/Enum.h"
#include "platform/record/Fields.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"

namespace platform {

enum class SelectionState { Normal, Highlighted, Pressed, Selected, Disabled };
ENUM(StateTransition, None, Color);

// Tints for the states of a widget.
struct ColorBlock {
    Color normal = Color::White;
    Color highlighted{0.96f, 0.96f, 0.96f};
    Color pressed{0.78f, 0.78f, 0.78f};
    Color selected = Color::White;
    Color disabled{0.78f, 0.78f, 0.78f, 0.5f};
    float multiplier = 1;  // of them all
    float fadeSeconds = 0.1f;
    FIELDS(ColorBlock, normal, highlighted, pressed, selected, disabled, multiplier, fadeSeconds)

    Color Of(SelectionState state) const;
};

// A widget that can be touched and shows its state on a graphic.
class Selectable : public Component,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler,
                   public ISelectHandler,
                   public IDeselectHandler,
                   public ICanvasGroupListener {
public:
    // Its own switch; groups around it may forbid it too.
    bool IsInteractableItself() const { return _isInteractable; }
    void SetInteractable(bool interactable);
    bool IsInteractable() const;

    SelectionState State() const;
    // Looks disabled, whatever it is.
    void SetDisabledLook(bool disabled);

    Ptr<Graphic> TargetGraphic() const;  // the one on its own object unless set
    void SetTargetGraphic(Ptr<Graphic> graphic);
    const ColorBlock& Colors() const { return _colors; }
    void SetColors(const ColorBlock& colors);
    StateTransition Transition() const { return _transition; }
    void SetTransition(StateTransition transition);
    void Select();

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnCanvasGroupChanged() override { UpdateLook(false); }
    void CopyState(const Component& original) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    virtual bool GivesWay() const { return false; }  // under the finger, like a button

    // Called whenever the state may have changed.
    virtual void ShowState(SelectionState state, bool isInstant);
    void UpdateLook(bool isInstant) { ShowState(State(), isInstant); }

private:
    Serialized<bool> _isInteractable{"interactable", true};
    Serialized<StateTransition> _transition{"transition", StateTransition::Color};
    Serialized<ColorBlock> _colors{"colors"};
    Serialized<Graphic> _targetGraphic{"targetGraphic", Optional};
    bool _hasDisabledLook = false;
    bool _isPressed = false, _isUnderPointer = false, _isSelected = false;
};

}  // namespace platform
