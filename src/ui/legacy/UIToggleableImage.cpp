/*
 * Switches a picture between two looks. The off look isn't configured: it is whatever the picture
 * shows at the first SetToggleOn, which reads it before changing anything.
 */
#include "ui/legacy/UIToggleableImage.h"

#include "platform/content/DataAsset.h"
#include "platform/template/Template.h"

namespace game::ui::legacy {

static const ComponentType<UIToggleableImage> s_toggleableImageType;

void UIToggleableImage::SpriteInitialize() {
    // Set even if no image turns up, so the search isn't repeated.
    _isSpriteInitialized = true;
    if (!_transitionTargetGraphic)
        _transitionTargetGraphic = GetSceneObject()->GetComponentInChildren<Image>(true);
    if (!_transitionTargetGraphic) return;
    _defaultSprite = _transitionTargetGraphic->GetSprite();
    _defaultColor = _transitionTargetGraphic->GetColor();
    if (!_selectedSpriteAddress->empty())
        _selectedSprite =
            Ref<Sprite>::Share(Cast<Sprite>(LoadContent(_selectedSpriteAddress, TypeOf<Sprite>())));
}

void UIToggleableImage::SetToggleOn(bool isOn) {
    if (!_isSpriteInitialized) SpriteInitialize();
    _isSelected = isOn;
    if (!_transitionTargetGraphic) return;
    // The colour changes in both modes; SpriteSwap exchanges the sprite as well.
    _transitionTargetGraphic->SetColor(isOn ? _selectedColor.Get() : _defaultColor);
    if (_transition == ToggleTransition::SpriteSwap)
        _transitionTargetGraphic->SetSprite(isOn ? _selectedSprite : _defaultSprite);
}

}  // namespace game::ui::legacy
