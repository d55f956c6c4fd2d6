/*
 * Turns clicks on a cell's buttons into events and calls to its delegate. Setup wires the cell's
 * own button and AddButton the further ones; either way the cell's event is raised first and the
 * delegate is told afterwards.
 */
#include "ui/lists/RZUICollectionViewCell.h"

#include "platform/template/Template.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::ui {

static const ComponentType<RZUICollectionViewCell> s_cellType;

void RZUICollectionViewCell::Setup() {
    // The flag is set before the button is looked for, so a cell without a Button is not searched
    // again by a later Setup.
    if (std::exchange(_isInitialize, true)) return;
    _selectionButton = GetComponent<Button>();
    if (!_selectionButton) return;
    GameUIManager::GetInstance()->SetButtonEvent(_selectionButton, {this, [this] { OnSelected(); }});
}

void RZUICollectionViewCell::OnSelected() {
    const auto indexPath = IndexPath;  // a listener may bring the cell to another item
    _selectEvent.Raise();
    if (CellDelegate) CellDelegate->OnCellSelected(indexPath);
}

void RZUICollectionViewCell::AddButton(const Ptr<Button>& button, std::any identifier) {
    _accessoryButtons.push_back(button);
    GameUIManager::GetInstance()->SetButtonEvent(
        button, {this, [this, identifier = std::move(identifier)] { OnAccessoryTapped(identifier); }});
}

void RZUICollectionViewCell::OnAccessoryTapped(const std::any& identifier) {
    const auto indexPath = IndexPath;
    _accessoryButtonEvent.Raise(identifier);
    if (CellDelegate) CellDelegate->OnAccessoryTapped(indexPath, identifier);
}

void RZUICollectionViewCell::SetButtonEnable(bool enable, bool selectionOnly) {
    if (_selectionButton) _selectionButton->SetInteractable(enable);
    if (selectionOnly) return;
    for (const auto& button : _accessoryButtons) {
        if (button) button->SetInteractable(enable);
    }
}

void RZUICollectionViewCell::OnDestroyed() {
    RZUIComponent::OnDestroyed();
    // The click handlers capture a bare this, so a button that outlives the cell must not keep
    // them.
    if (_selectionButton) _selectionButton->Clicked().Clear();
    for (const auto& button : _accessoryButtons) {
        if (button) button->Clicked().Clear();
    }
}

}  // namespace game::ui
