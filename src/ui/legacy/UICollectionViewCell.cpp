/*
 * Turns clicks on a cell and on its accessory buttons into events and calls to the cell's
 * delegate. Each click passes through HeardTaps::Follow, and the callback given there does the
 * reporting. Listeners of the event hear first, and the delegate follows with the index path that
 * was read before they ran.
 */
#include "ui/legacy/UICollectionViewCell.h"

#include "platform/template/Template.h"
#include "ui/audio/HeardTaps.h"

namespace game::ui::legacy {

static const ComponentType<UICollectionViewCell> s_cellType;
static const ComponentType<UICollectionViewSectionHeader> s_headerType;

void UICollectionViewCell::OnCreated() {
    _toggleableImage = GetComponent<UIToggleableImage>();
    _selectionButton = GetComponent<Button>();
    if (_selectionButton)
        ButtonClickEventExtension::AddListenerAsExclusive(_selectionButton->Clicked(), this, [this] {
            HeardTaps::Follow(_selectionButton->GetSceneObject(), [this] { Select(); });
        });
}

void UICollectionViewCell::Select() {
    const auto indexPath = IndexPath;  // a listener may bring the cell to another item
    _selectEvent.Raise();
    if (CellDelegate) CellDelegate->OnCellSelect(indexPath);
}

void UICollectionViewCell::AddButton(const Ptr<Button>& button, std::any identifier) {
    // Kept so that OnDestroyed can reach the button again.
    _accessoryButtons.push_back(button);
    ButtonClickEventExtension::AddListenerAsExclusive(
        button->Clicked(), this, [this, button, identifier = std::move(identifier)] {
            HeardTaps::Follow(button->GetSceneObject(), [&] { TapAccessory(identifier); });
        });
}

void UICollectionViewCell::TapAccessory(const std::any& identifier) {
    const auto indexPath = IndexPath;
    _accessoryButtonEvent.Raise(identifier);
    if (CellDelegate) CellDelegate->AccessoryButtonTap(indexPath, identifier);
}

void UICollectionViewCell::SetToggleOn(bool isOn) {
    // The image is optional; the flag below is kept either way, so IsToggleOn answers without one.
    if (_toggleableImage) _toggleableImage->SetToggleOn(isOn);
    _isToggleOn = isOn;
}

void UICollectionViewCell::OnDestroyed() {
    UICollectionViewItem::OnDestroyed();
    // The click handlers hold a bare this, so they are dropped from the buttons that still exist
    // when the cell goes.
    if (_selectionButton) _selectionButton->Clicked().Clear();
    for (const auto& button : _accessoryButtons) {
        if (button) button->Clicked().Clear();
    }
}

}  // namespace game::ui::legacy
