/*
 * Defines a two-state picture that swaps its colour, or its colour and sprite, when toggled.
 */
#pragma once

#include "platform/ui/Image.h"
#include "ui/legacy/UIView.h"

namespace game::ui::legacy {

ENUM(ToggleTransition, ColorSwap = 0, SpriteSwap = 1);

// A picture that shows whether something is on.
class UIToggleableImage : public UIComponent {
public:
    virtual bool IsToggleOn() const { return _isSelected; }
    virtual void SetToggleOn(bool isOn);

private:
    void SpriteInitialize();

    Serialized<Image> _transitionTargetGraphic{"transitionTargetGraphic", Optional};  // else the first below
    Serialized<ToggleTransition> _transition{"transition"};
    Serialized<Color> _selectedColor{"selectedColor", Color::White};
    Serialized<std::string> _selectedSpriteAddress{"selectedSprite"};
    // Filled at the first toggle; the default one is what the picture had then.
    Ref<Sprite> _selectedSprite, _defaultSprite;
    Color _defaultColor;
    bool _isSpriteInitialized = false;
    // Follows SetToggleOn even when there is no picture to change.
    bool _isSelected = false;
};

}  // namespace game::ui::legacy
